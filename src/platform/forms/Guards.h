#pragma once

#include <QPointer>
#include <QWidget>

/// The hourglass, as long as it lives.
class TWaitCursor {
 public:
  TWaitCursor();
  ~TWaitCursor();
  TWaitCursor(const TWaitCursor&) = delete;
  TWaitCursor& operator=(const TWaitCursor&) = delete;
};

/// A window that takes no input, as long as it lives; one that was disabled before stays so. The keyboard
/// goes back to where it was.
class TDisabledOwner {
 public:
  explicit TDisabledOwner(QWidget* owner);
  ~TDisabledOwner();
  TDisabledOwner(const TDisabledOwner&) = delete;
  TDisabledOwner& operator=(const TDisabledOwner&) = delete;

 private:
  QPointer<QWidget> FOwner, FFocused;
  bool FWasEnabled = false;
};

/// Sets a flag and gives it its old value back at the end of the scope, whatever happens in between.
/// The flag must outlive the guard: hold what owns it.
class TBusyFlag {
 public:
  explicit TBusyFlag(bool& flag, bool value = true) : FFlag(flag), FOld(flag) { flag = value; }
  ~TBusyFlag() { FFlag = FOld; }
  TBusyFlag(const TBusyFlag&) = delete;
  TBusyFlag& operator=(const TBusyFlag&) = delete;

 private:
  bool& FFlag;
  bool FOld;
};
