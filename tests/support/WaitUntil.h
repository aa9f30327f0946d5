#pragma once

#include <QTest>

/// Handles events until the condition holds; false when it never does. Patient enough for a machine that is
/// busy with other work.
template <class TCondition>
[[nodiscard]] bool WaitUntil(TCondition holds) {
  return QTest::qWaitFor(holds, 90'000);
}
