/*
 * Guards that set a state while they live and put it back when destroyed.
 */
#include "platform/ui/Guards.h"

#include <QApplication>

TWaitCursor::TWaitCursor() { QApplication::setOverrideCursor(Qt::WaitCursor); }
TWaitCursor::~TWaitCursor() { QApplication::restoreOverrideCursor(); }

// An owner that was already disabled stays so afterwards.
TDisabledOwner::TDisabledOwner(QWidget* owner) : FOwner(owner), FWasEnabled(owner && owner->isEnabled()) {
  if (FWasEnabled) owner->setEnabled(false);
}

TDisabledOwner::~TDisabledOwner() {
  if (FOwner && FWasEnabled) FOwner->setEnabled(true);
}
