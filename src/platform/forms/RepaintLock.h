#pragma once

#include <QPointer>
#include <QWidget>

/// Freezes a control while it is rebuilt. Locks of one control are counted: the last one to go repaints it.
class TRepaintLock {
 public:
  explicit TRepaintLock(QWidget& control);
  ~TRepaintLock();
  TRepaintLock(const TRepaintLock&) = delete;
  TRepaintLock& operator=(const TRepaintLock&) = delete;

 private:
  QPointer<QWidget> FControl;
};
