#include "shell/modules/ControlTools.h"

#include "platform/forms/RepaintLock.h"

#include <optional>

class TControlTools::TLockToken : public TLoggedInterfacedObject, public ILockToken {
  LOGGED_CLASS(TLockToken)
 public:
  explicit TLockToken(QWidget* control) {
    if (control) FLock.emplace(*control);
  }
  ~TLockToken() override {
    if (FLock)
      GetLogger()->Debug(QualifiedName("Destroy", this),
                         "Fallback for missing call of ILockToken.UnlockControl");
  }
  void UnlockControl() override { FLock.reset(); }

 private:
  std::optional<TRepaintLock> FLock;
};

std::unique_ptr<ILockToken> TControlTools::LockControl(QWidget* control) {
  LogCall("LockControl");
  return std::make_unique<TLockToken>(control);
}
