#include "platform/controls/ControlClass.h"

#include <gtest/gtest.h>

#include <QLabel>
#include <QPushButton>

TEST(ControlClass, QtControlsAnswerWithTheOldNamesAndTheirAncestors) {
  QPushButton button;
  QLabel label;
  EXPECT_TRUE(IsControlClass(button, "TButton"));
  EXPECT_FALSE(IsControlClass(button, "TImage"));
  SetControlClasses(label, {"TImage"});
  EXPECT_FALSE(IsControlClass(label, "TsLabel"));
}
