#include "support/Logout.h"

#include <private/qsessionmanager_p.h>
#include <qpa/qplatformsessionmanager.h>

#include <QGuiApplication>
#include <QScopedValueRollback>

namespace {
struct TDesktop : QPlatformSessionManager {
  explicit TDesktop(bool mayAsk) : QPlatformSessionManager({}, {}), MayAsk(mayAsk) {}
  bool allowsInteraction() override { return MayAsk; }
  void release() override { MayEnd = true; }
  void cancel() override { MayEnd = false; }
  const bool MayAsk;
  bool MayEnd = false;
};
}  // namespace

/// Qt does not give out the type information of its private class, for which the sanitizer asks.
[[gnu::no_sanitize("vptr")]] bool MaySessionEnd(bool mayAsk) {
  auto* session = qApp->findChild<QSessionManager*>();
  TDesktop desktop(mayAsk);
  const QScopedValueRollback<QPlatformSessionManager*> takenOver(
      static_cast<QSessionManagerPrivate*>(QObjectPrivate::get(session))->platformSessionManager, &desktop);
  desktop.appCommitData();
  return desktop.MayEnd;
}
