#pragma once

/// False while something lays itself out in the main window: handlers of new sizes do nothing meanwhile.
/// True where there is no main window.
bool CanFormResize();

/// As long as it lives CanFormResize is false, and the main window puts back every minimising, maximising and
/// restoring. Locks may be nested.
class TFormResizeLock {
 public:
  TFormResizeLock();
  ~TFormResizeLock();
  TFormResizeLock(const TFormResizeLock&) = delete;
  TFormResizeLock& operator=(const TFormResizeLock&) = delete;

 private:
  bool FCouldResize;
};
