#pragma once

#include "foundation/core/LoggedObject.h"

#include <QHash>
#include <QPointer>
#include <QWidget>

#include <memory>

/// Keeps a control frozen until it is unlocked or dropped.
class ILockToken : public IBaseInterface {
 public:
  virtual void UnlockControl() = 0;
};

class IControlTools : public IBaseInterface {
 public:
  /// Locks of one control are counted; the last one to go repaints it.
  virtual std::unique_ptr<ILockToken> LockControl(QWidget* control) = 0;
};

/// Its tokens must not outlive it.
class TControlTools : public TLoggedInterfacedObject, public IControlTools {
  LOGGED_CLASS(TControlTools)
 public:
  std::unique_ptr<ILockToken> LockControl(QWidget* control) override;
  void UnlockControl(QWidget* control);

 private:
  class TLockToken;
  QHash<QWidget*, int> FLockedControls;
};
