/*
 * Counts the locks in a property of the control, so that separate lock objects share one count and
 * just the first and last switch its updates.
 */
#include "platform/forms/RepaintLock.h"

#include <QVariant>

namespace {
const char* const LocksProperty = "repaintLocks";

int ChangeCount(QWidget& control, int change) {
  const int count = control.property(LocksProperty).toInt() + change;
  control.setProperty(LocksProperty, count);
  return count;
}
}  // namespace

TRepaintLock::TRepaintLock(QWidget& control) : FControl(&control) {
  if (ChangeCount(control, 1) == 1) control.setUpdatesEnabled(false);
}

TRepaintLock::~TRepaintLock() {
  if (FControl && ChangeCount(*FControl, -1) == 0) FControl->setUpdatesEnabled(true);
}
