/*
 * Stops a control's repainting while at least one lock lives; the count is kept on the control
 * itself, so locks can nest and end in any order.
 */
#include "platform/ui/RepaintLock.h"

#include <QVariant>

namespace {
const char* const Property = "repaintLocks";

int ChangeCount(QWidget& control, int change) {
  const int count = control.property(Property).toInt() + change;
  control.setProperty(Property, count);
  return count;
}
}  // namespace

TRepaintLock::TRepaintLock(QWidget& control) : FControl(&control) {
  if (ChangeCount(control, 1) == 1) control.setUpdatesEnabled(false);
}

TRepaintLock::~TRepaintLock() {
  if (FControl && ChangeCount(*FControl, -1) == 0) FControl->setUpdatesEnabled(true);
}
