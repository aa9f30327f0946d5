#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/forms/RepaintLock.h"

#include <optional>

/// Keeps a control frozen until it is unlocked or its scope ends.
class TLockToken {
 public:
  explicit TLockToken(QWidget* control);
  void UnlockControl() { FLock.reset(); }

 private:
  std::optional<TRepaintLock> FLock;
};

/// For views that rebuild a part of their window.
class TControlTools : public TLoggedInterfacedObject {
  LOGGED_CLASS(TControlTools)
 public:
  /// Locks of one control are counted; the last one to go repaints it. Without a control nothing is locked.
  [[nodiscard]] TLockToken LockControl(QWidget* control) const;
};
