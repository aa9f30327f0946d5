#include "foundation/config/ProxySettings.h"

#include "foundation/core/Exceptions.h"
#include "platform/net/SystemProxy.h"
#include "platform/text/Format.h"

TProxySettings::TProxySettings(TEntity* parent, TProxyMode mode, const TProxyInfoRec& manual)
    : TChildEntity(parent), FManualProxy(manual) {
  SetMode(mode);
}

void TProxySettings::SetMode(TProxyMode value) {
  if (GetMode() == value) return;
  if (value == pmSystem) {
    // All services are called over TLS; desktops keep a proxy of its own for that.
    const TProxy proxy = SystemProxy("https://example.invalid/");
    FSystemProxy.SetValue({proxy.Server, proxy.Port, proxy.User, proxy.Password});
  }
  FMode.SetValue(value);
  Change();
}

TProxyInfoRec TProxySettings::GetProxy() const {
  const TProxyMode mode = GetMode();
  switch (mode) {
    case pmNone:
      return {};
    case pmSystem:
      return FSystemProxy.GetValue();
    case pmManual:
      return FManualProxy.GetValue();
  }
  Raise(EUnexpectedCaselabel(Format("Called with unexpected proxy-mode %d", {qint64{mode}})));
}

void TProxySettings::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TProxySettings&>(source);
  FMode.SetValue(other.FMode.GetValue());
  FManualProxy.SetValue(other.FManualProxy.GetValue());
  FSystemProxy.SetValue(other.FSystemProxy.GetValue());
}
