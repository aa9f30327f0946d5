/*
 * Checks how child controls are placed when their parent changes its size: by alignment to an
 * edge, by anchors, or by their relative place. Each test builds a window, states the rule for a
 * child, resizes and compares exact rectangles. A visible window is laid out as it changes. A
 * hidden one gets no resize events from Qt until it is shown, so there the tests call Arrange.
 */
#include "platform/forms/ControlLayout.h"

#include <gtest/gtest.h>

#include <QWidget>

#include <ostream>

void PrintTo(const QRect& rect, std::ostream* out) {
  *out << rect.x() << "," << rect.y() << " " << rect.width() << "x" << rect.height();
}

namespace {
QWidget* AddChild(QWidget& parent, QRect place) {
  auto* child = new QWidget(&parent);
  child->setGeometry(place);
  return child;
}
}  // namespace

TEST(ControlLayout, AlignedControlsTakeTheRoomInOrderAndHiddenOnesNone) {
  QWidget window;
  window.resize(400, 300);
  auto* client = AddChild(window, {0, 0, 10, 10});
  auto* left = AddChild(window, {0, 0, 50, 10});
  auto* top = AddChild(window, {0, 0, 10, 20});
  auto* second_top = AddChild(window, {0, 5, 10, 30});
  auto* bottom = AddChild(window, {0, 0, 10, 40});
  ControlLayout::SetAlignment(*client, TAlign::Client);
  ControlLayout::SetAlignment(*left, TAlign::Left);
  ControlLayout::SetAlignment(*second_top, TAlign::Top);
  ControlLayout::SetAlignment(*bottom, TAlign::Bottom);
  ControlLayout::SetPadding(window, {1, 2, 3, 4});
  second_top->move(0, 25);
  // Set last, yet top gets the first strip: it lies above second_top, and the order of these calls
  // does not decide.
  ControlLayout::SetAlignment(*top, TAlign::Top);
  EXPECT_EQ(top->geometry(), QRect(1, 2, 396, 20));
  EXPECT_EQ(second_top->geometry(), QRect(1, 22, 396, 30));
  EXPECT_EQ(bottom->geometry(), QRect(1, 256, 396, 40));
  EXPECT_EQ(left->geometry(), QRect(1, 52, 50, 204));
  // What the others leave: x is 1 + 50, the width 400 - 3 - 51 = 346, and the height runs from 2 +
  // 20 + 30 = 52 to 300 - 4 - 40 = 256.
  EXPECT_EQ(client->geometry(), QRect(51, 52, 346, 204));

  window.show();
  top->hide();
  EXPECT_EQ(second_top->geometry(), QRect(1, 2, 396, 30));
  EXPECT_EQ(client->geometry(), QRect(51, 32, 346, 224));
  window.resize(500, 300);
  EXPECT_EQ(client->geometry(), QRect(51, 32, 446, 224));
  // The new width counts, the height does not: a left control fills the height anyway. The client
  // then starts at 1 + 100.
  left->resize(100, 1);
  EXPECT_EQ(client->geometry(), QRect(101, 32, 396, 224));
}

TEST(ControlLayout, AnchorsMoveStretchOrKeepTheRelativePlace) {
  // The parent grows from 100x100 to 200x150. Without anchors the centre keeps its share: (40, 40)
  // becomes (80, 60), which puts the corner at (60, 50).
  const struct {
    const char* Name;
    TAnchors Anchors;
    QRect Expected;
  } cases[] = {
      {"left and top", TAnchors(akLeft) | akTop, {20, 30, 40, 20}},
      {"right and bottom move", TAnchors(akRight) | akBottom, {120, 80, 40, 20}},
      {"all stretch", TAnchors(akLeft) | akTop | akRight | akBottom, {20, 30, 140, 70}},
      {"none keeps its relative place", {}, {60, 50, 40, 20}},
      {"top and right", TAnchors(akTop) | akRight, {120, 30, 40, 20}},
  };
  for (const bool visible : {false, true})
    for (const auto& test : cases) {
      SCOPED_TRACE(test.Name);
      QWidget window;
      window.resize(100, 100);
      auto* child = AddChild(window, {20, 30, 40, 20});
      ControlLayout::SetAnchors(*child, test.Anchors);
      if (visible) window.show();
      // Many small steps must end where one large step ends.
      for (int width = 100; width <= 200; width += 5) window.resize(width, 50 + width / 2);
      if (!visible) ControlLayout::Arrange(window);
      EXPECT_EQ(child->geometry(), test.Expected);
    }
}

TEST(ControlLayout, AColumnInTheMiddleShrinksWithItsPanelAndGrowsBack) {
  QWidget window;
  window.resize(300, 100);
  auto* column = AddChild(window, {50, 0, 200, 50});
  ControlLayout::SetAnchors(*column, akTop);
  window.show();
  // At 150 the column is cut to the width of the panel. At 400 it has its 200 again, centred, so
  // the shrunken width was not taken as the new measure.
  for (const auto& [width, expected] :
       {std::pair(150, QRect(0, 0, 150, 50)), {400, QRect(100, 0, 200, 50)}}) {
    window.resize(width, 100);
    EXPECT_EQ(column->geometry(), expected);
  }
}

TEST(ControlLayout, MeasuresAnewAfterCodeHasMovedTheControlAndFollowsItToANewParent) {
  QWidget window;
  window.resize(100, 100);
  auto* child = AddChild(window, {20, 30, 40, 20});
  ControlLayout::SetAnchors(*child, TAnchors(akTop) | akRight);
  window.show();
  window.resize(150, 100);
  child->move(10, 10);
  window.resize(160, 100);
  // Counted from the moved place: 10 + 10. The first measure would have given 80.
  EXPECT_EQ(child->geometry(), QRect(20, 10, 40, 20));

  QWidget other;
  other.resize(300, 100);
  other.show();
  child->setParent(&other);
  // setParent hides a widget in Qt, so it must be shown again.
  child->show();
  other.resize(310, 100);
  EXPECT_EQ(child->geometry(), QRect(30, 10, 40, 20));
}

TEST(ControlLayout, ReachesIntoHiddenPanelsBeforeTheWindowIsShown) {
  QWidget window;
  window.resize(200, 100);
  auto* panel = AddChild(window, {0, 0, 200, 50});
  auto* button = AddChild(*panel, {160, 10, 30, 20});
  ControlLayout::SetAlignment(*panel, TAlign::Top);
  ControlLayout::SetAnchors(*button, TAnchors(akTop) | akRight);
  window.resize(300, 100);
  ControlLayout::Arrange(window);
  // The panel widens to 300 first, then the button keeps its 10 pixels from the right edge: 300 -
  // 10 - 30.
  EXPECT_EQ(button->geometry(), QRect(260, 10, 30, 20));
}
