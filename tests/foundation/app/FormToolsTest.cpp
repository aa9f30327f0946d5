/*
 * Checks that FormTools::CheckResize shifts a child control left until it fits its parent's width,
 * and leaves a window alone.
 */
#include "foundation/app/FormTools.h"

#include <gtest/gtest.h>

#include <QWidget>

TEST(FormTools, KeepsControlsInsideTheirParent) {
  QWidget parent;
  parent.resize(200, 100);
  QWidget control(&parent);
  // 150 + 80 passes 200, so left becomes 200 - 80 = 120.
  const std::pair<int, int> cases[] = {{150, 120}, {120, 120}, {10, 10}};
  for (const auto& [left, expected] : cases) {
    control.setGeometry(left, 5, 80, 20);
    FormTools::CheckResize(control);
    EXPECT_EQ(control.geometry(), QRect(expected, 5, 80, 20));
  }
  parent.move(5000, 0);
  FormTools::CheckResize(parent);
  EXPECT_EQ(parent.x(), 5000) << "a window has no parent to stay in";
}
