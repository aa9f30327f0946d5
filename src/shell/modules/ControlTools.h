#pragma once

#include "foundation/core/LoggedObject.h"

#include <memory>

class QWidget;

/// Keeps a control frozen until it is unlocked or dropped.
class ILockToken : public IBaseInterface {
 public:
  virtual void UnlockControl() = 0;
};

class IControlTools : public IBaseInterface {
 public:
  /// Locks of one control are counted; the last one to go repaints it. Without a control nothing is locked.
  virtual std::unique_ptr<ILockToken> LockControl(QWidget* control) = 0;
};

class TControlTools : public TLoggedInterfacedObject, public IControlTools {
  LOGGED_CLASS(TControlTools)
 public:
  std::unique_ptr<ILockToken> LockControl(QWidget* control) override;

 private:
  class TLockToken;
};
