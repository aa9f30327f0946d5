#include "foundation/net/ProxyTools.h"

TProxy CurrentProxy(const TProxySettings& settings) {
  const TProxyInfoRec proxy = settings.GetProxy();
  const TProxyUse use = settings.GetMode() == pmSystem ? TProxyUse::System : TProxyUse::Manual;
  return {use, proxy.Server, proxy.Port, proxy.User, proxy.Password};
}
