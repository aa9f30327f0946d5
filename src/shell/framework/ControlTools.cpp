/*
 * Freezes the painting of controls and counts the locks on each. LockControl raises the count and
 * returns a token that holds the repaint lock; unlocking or destroying the token lowers the count
 * and lets the lock go.
 */
#include "shell/framework/ControlTools.h"

#include "platform/text/Format.h"
#include "platform/ui/RepaintLock.h"

class TControlTools::TLockToken : public TLoggedInterfacedObject, public ILockToken {
  LOGGED_CLASS(TLockToken)
 public:
  TLockToken(TControlTools& tools, QWidget* control) : FTools(&tools), FControl(control) {
    if (control) FLock.emplace(*control);
  }
  ~TLockToken() override {
    // A null FTools means that UnlockControl has already run, so there is nothing left to release
    // or to report.
    if (!FTools) return;
    GetLogger()->Debug(QualifiedName("Destroy", this),
                       "Fallback for missing call of ILockToken.UnlockControl");
    UnlockControl();
  }

  void UnlockControl() override {
    // The exchange clears FTools first, so a second call cannot lower the count again and take
    // away the lock of another token.
    if (auto* tools = std::exchange(FTools, nullptr)) tools->UnlockControl(FControl);
    FLock.reset();
  }

 private:
  TControlTools* FTools;
  QWidget* FControl;
  std::optional<TRepaintLock> FLock;
};

std::unique_ptr<ILockToken> TControlTools::LockControl(QWidget* control) {
  if (control) {
    LogCall("LockControl");
    ++FLockedControls[control];
  }
  // A null control gets a token too, which spares callers a test. It holds no repaint lock, and
  // its unlocking finds no entry to change.
  return std::make_unique<TLockToken>(*this, control);
}

void TControlTools::UnlockControl(QWidget* control) {
  const auto found = FLockedControls.find(control);
  if (found == FLockedControls.end()) return;
  LogCall("UnlockControl", Format("with Lockcount %d", {qint64(*found)}));
  // With two locks the first call goes from 2 to 1 and keeps the entry; the second reaches 0 and
  // removes it.
  if (--*found <= 0) FLockedControls.erase(found);
}
