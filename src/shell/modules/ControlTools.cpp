#include "shell/modules/ControlTools.h"

TLockToken::TLockToken(QWidget* control) {
  if (control) FLock.emplace(*control);
}

TLockToken TControlTools::LockControl(QWidget* control) const {
  LogCall("LockControl");
  return TLockToken(control);
}
