/*
 * Changes the cursor or a window's state in the constructor and takes that back in the destructor.
 */
#include "platform/forms/Guards.h"

#include <QApplication>

TWaitCursor::TWaitCursor() { QApplication::setOverrideCursor(Qt::WaitCursor); }
TWaitCursor::~TWaitCursor() { QApplication::restoreOverrideCursor(); }

TDisabledOwner::TDisabledOwner(QWidget* owner) : FOwner(owner), FWasEnabled(owner && owner->isEnabled()) {
  if (!FWasEnabled) return;
  FFocused = owner->focusWidget();
  owner->setEnabled(false);
}

TDisabledOwner::~TDisabledOwner() {
  if (!FOwner || !FWasEnabled) return;
  FOwner->setEnabled(true);
  // Focus that has meanwhile been given to another control of the owner stays there.
  if (FFocused && !FOwner->focusWidget()) FFocused->setFocus();
}
