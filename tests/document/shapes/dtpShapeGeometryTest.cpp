/*
 * Tests how shapes are placed, sized, turned and dragged, alone and inside parents. Positions are
 * in millimetres relative to the parent, while hits are tested in screen pixels, so some tests
 * convert between the two through a test host. A drag takes two calls: CalculateBounds works out
 * the change from the way of the mouse, and an accepting call then applies it to the shape. Groups
 * pass changes both ways, sizes down to their children and shadows up to their parents.
 */
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

using enum THitTestInfo;

// Turned shapes get their corners from sines and cosines in floating point, so exact equality
// would be too strict.
void ExpectRect(const TFloatRect& expected, const TFloatRect& actual) {
  EXPECT_NEAR(expected.Left, actual.Left, 1e-4);
  EXPECT_NEAR(expected.Top, actual.Top, 1e-4);
  EXPECT_NEAR(expected.Right, actual.Right, 1e-4);
  EXPECT_NEAR(expected.Bottom, actual.Bottom, 1e-4);
}

// The child starts with its middle at 25 and 60 mm free on its right. In a parent of 200 mm, locks
// on both sides give a width of 200 - 10 - 60 = 130, and the right lock alone a left of 200 - 60 -
// 30 = 110. In proportion, the middle goes to 50 and the left to 50 - 15 = 35.
TEST(ShapeGeometry, ChildrenFollowTheirParentByTheirAnchors) {
  const struct {
    const char* name;
    TShapeAnchors anchors;
    bool allowResize;
    float left, width;  // after the parent has doubled from 100 mm; before: 10 and 30
  } cases[] = {
      {"by default, in a parent that may be resized", saDefault, true, 20, 60},
      {"by default, in one that may not", saDefault, false, 35, 30},
      {"held on both sides", saLeftLock | saRightLock, true, 10, 130},
      {"held on the left", saLeftLock, true, 10, 30},
      {"held on the left, growing", saLeftLock | saSizeXProp, true, 10, 60},
      {"held on the right", saRightLock, true, 110, 30},
      {"in proportion", saPosXProp, true, 35, 30},
      {"not at all", {}, true, 10, 30},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    TdtpShape parent;
    parent.SetDocBounds(0, 0, 100, 50);
    auto& child = parent.ShapeAddNew(std::make_unique<TdtpShape>());
    child.SetDocBounds(10, 0, 30, 10);
    child.SetAnchors(c.anchors);
    // This does not keep SetDocWidth from widening the parent; here it decides what saDefault
    // means for the child.
    parent.SetAllowResize(c.allowResize);
    parent.SetGrouped(true);
    parent.SetDocWidth(200);
    EXPECT_FLOAT_EQ(c.left, child.DocLeft());
    EXPECT_FLOAT_EQ(c.width, child.DocWidth());
  }
}

TEST(ShapeGeometry, TurnsCounterClockwiseAboutTheMiddle) {
  TdtpShape shape;
  shape.SetDocBounds(0, 0, 40, 20);
  shape.DocRotate(90);
  // Left and top follow the shape's own top left corner, not the rectangle around it. About the
  // middle (20, 10), that corner goes from (0, 0) to (10, 30).
  EXPECT_FLOAT_EQ(10, shape.DocLeft());
  EXPECT_FLOAT_EQ(30, shape.DocTop());
  ExpectRect({10, -10, 30, 30}, shape.ParentRect(false));
  shape.SetDocAngle(-90);
  EXPECT_FLOAT_EQ(270, shape.DocAngle());
  shape.SetDocAngle(360);
  EXPECT_FLOAT_EQ(0, shape.DocAngle());
}

// The group and its child are both turned, and by no right angle, so a parent left out or a wrong
// order of the steps would show in the result.
TEST(ShapeGeometry, CoordinatesLeadThroughAllParentsAndBack) {
  TdtpShape page;
  page.SetDocBounds(5, 7, 200, 100);
  auto& group = page.ShapeAddNew(std::make_unique<TdtpShape>());
  group.SetDocBoundsAndAngle(20, 30, 50, 40, 30);
  auto& child = group.ShapeAddNew(std::make_unique<TdtpShape>());
  child.SetDocBoundsAndAngle(3, 4, 10, 10, 105);
  const QPointF there = child.ShapeToDoc({2, 9}), back = child.DocToShape(there);
  EXPECT_NEAR(2, back.x(), 1e-4);
  EXPECT_NEAR(9, back.y(), 1e-4);
  // A move has no place, only direction and length: the turns of the parents count, their
  // positions must not.
  const QPointF move = child.DocToShapeMove(there - child.ShapeToDoc({0, 0}));
  EXPECT_NEAR(2, move.x(), 1e-4);
  EXPECT_NEAR(9, move.y(), 1e-4);
}

TEST(ShapeGeometry, SizesKeepTheirLimits) {
  const struct {
    const char* name;
    // Runs after the shape got its 60 x 30 mm, since the fixed proportions of 2 : 1 and the size
    // of the shape that may not be resized are taken from there.
    void (*prepare)(TdtpShape&);
    float width, height, expectedWidth, expectedHeight;
  } cases[] = {
      {"large enough to be caught again", [](TdtpShape&) {}, 3, 4, 10, 10},
      {"unless it has a smallest height", [](TdtpShape& s) { s.SetMinDocHeight(1); }, 3, 4, 3, 4},
      {"limits", [](TdtpShape& s) { s.Constraints() = {.MinHeight = 20, .MaxWidth = 50}; }, 80, 5, 50, 20},
      {"proportions, too wide", [](TdtpShape& s) { s.FixAspectRatio(); }, 90, 20, 40, 20},
      {"proportions, too high", [](TdtpShape& s) { s.FixAspectRatio(); }, 30, 40, 30, 15},
      {"not resizable", [](TdtpShape& s) { s.SetAllowResize(false); }, 90, 20, 60, 30},
  };
  // CanResize corrects the wished size in place. With fixed proportions the side that is too long
  // gives way: 90 x 20 becomes 40 x 20, and 30 x 40 becomes 30 x 15.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    TdtpShape shape;
    shape.SetDocBounds(0, 0, 60, 30);
    c.prepare(shape);
    float width = c.width, height = c.height;
    shape.CanResize(width, height);
    EXPECT_FLOAT_EQ(c.expectedWidth, width);
    EXPECT_FLOAT_EQ(c.expectedHeight, height);
  }
}

// The handle lies about 53 mm to the right of the middle. Pulling it down by 19 mm turns the shape
// clockwise by atan(19 / 53.2), some 19.65 degrees, which is 340.35 counted counterclockwise. The
// nearest multiple of 15 is 345.
TEST(ShapeGeometry, TheRotationHandleSnaps) {
  const struct {
    const char* name;
    float step;
    bool alt;
    float expected;
  } cases[] = {{"to the step", 15, false, 345},
               {"freely with Alt", 15, true, 340.3462F},
               {"to 5 with Alt", 0, true, 340}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    TTestShapeHost host;
    auto& shape = host.Add<TdtpShape>();
    shape.SetDocBounds(10, 10, 100, 50);
    shape.SetSelected(true);
    const QPointF handle = [&] {
      shape.CreateHandles();
      for (const TdtpHandle& h : shape.Handles()->Handles())
        if (h.HitTest == htRotate) return shape.ShapeToScreen(h.Pos);
      return QPointF();
    }();
    ASSERT_EQ(htRotate, shape.GetHandleHitTestInfoAt(handle.toPoint()));
    host.Step = c.step;
    shape.CalculateBounds({0, 19}, c.alt, htRotate);
    shape.AcceptDragBorderDrag();
    // The distance of the handle from the side depends on the screen's resolution, so the angle is
    // only known roughly.
    EXPECT_NEAR(c.expected, shape.DocAngle(), 0.5);
    EXPECT_NEAR(60, shape.ShapeToParent({50, 25}).x(), 1e-3) << "the middle stays";
  }
}

// Within 20 pixels the inner half runs from 5 to 15, so (6, 14) moves the shape while (10, 18)
// takes its bottom side. At 48 pixels the middle is no longer claimed and gives htNone.
TEST(ShapeGeometry, WhatIsSmallIsMovedByItsInnerHalf) {
  const struct {
    const char* What;
    QSizeF Size;  ///< in pixels, as the place
    QPointF Place;
    THitTestInfo Hit;
  } cases[] = {
      {"a heart", {20, 20}, {10, 10}, htShape},
      {"where its inner half begins", {20, 20}, {6, 14}, htShape},
      {"its corner", {20, 20}, {2, 3}, htLT},
      {"its nearest side", {20, 20}, {10, 18}, htBottom},
      {"outside its nearest side", {8, 60}, {9, 18}, htRight},
      {"so small that its corners meet", {9, 9}, {4, 5}, htShape},
      {"a garland", {200, 8}, {60, 4}, htShape},
      {"its side", {200, 8}, {60, 8}, htBottom},
      {"its end", {200, 16}, {7, 8}, htLeft},
      {"the side of a QR code", {48, 48}, {8, 24}, htLeft},
      {"its middle is for what lies in front", {48, 48}, {24, 24}, htNone},
      {"the round handle of a caption", {200, 17}, {204, 5}, htRotate},
      {"the corner beside it", {200, 17}, {203, -2}, htRT},
      {"the side of a short caption", {40, 17}, {38, 9}, htRight},
      {"its round handle", {40, 17}, {44, 9}, htRotate},
      {"its side as it is drawn", {39.6, 17}, {40, 9}, htRight},
  };
  // Places are measured along the shape's own sides, so the same table must hold when it is
  // turned.
  for (const float angle : {0.0F, 30.0F})
    for (const auto& [what, size, place, hit] : cases) {
      TTestShapeHost host;
      auto& shape = host.Add<TdtpShape>();
      const QSizeF length = size / shape.ScreenDpm();
      shape.SetDocBoundsAndAngle(50, 50, float(length.width()), float(length.height()), angle);
      shape.SetSelected(true);
      const QPoint pos = shape.ShapeToScreen(dtpPoint(place / shape.ScreenDpm())).toPoint();
      EXPECT_EQ(hit, shape.GetHandleHitTestInfoAt(pos)) << what << ", turned by " << angle;
      // Just the corners and the round handle count as held; a side is hit without one.
      EXPECT_EQ(hit == htRotate || hit == htLT || hit == htRT, shape.HeldHandle() != nullptr) << what;
      shape.SetAllowResize(false);
      // A shape of fixed size can still be turned, so the round handle is the one hit that
      // remains.
      EXPECT_EQ(hit == htRotate ? htRotate : htNone, shape.GetHandleHitTestInfoAt(pos)) << what << ", fixed";
    }
}

TEST(ShapeGeometry, DraggingACornerLeavesTheOppositeOne) {
  TTestShapeHost host;
  auto& shape = host.Add<TdtpShape>();
  shape.SetDocBounds(10, 10, 100, 50);
  shape.CreateHandles();
  // The state of a drag under way is set by hand and has to agree: the start (10, 10) plus the way
  // (5, 10) is the current position (15, 20).
  shape.FOldSize = {100, 50};
  host.Hit = htLT;
  host.DragStart = {10, 10};
  shape.FCurPos = {15, 20};
  shape.CalculateBounds({5, 10}, false, htLT);
  shape.AcceptDragBorderDrag();
  ExpectRect({15, 20, 110, 60}, shape.DocRect());
}

// Writing the field tells nobody, so Refresh has to carry the new shadow through the inner group
// to the outer one.
TEST(ShapeGeometry, AGroupMakesRoomForTheNewShadowOfAShape) {
  class TShaded : public TdtpShape {
   public:
    void ValidateCurbSizes(TFloatRect& curbs) const override { curbs.Right = Shadow; }
    float Shadow = 0;
  };
  TdtpShape group;
  auto& inner = group.ShapeAddNew(std::make_unique<TdtpShape>());
  auto& shape = inner.ShapeAddNew(std::make_unique<TShaded>());
  group.SetGrouped(true);
  inner.SetGrouped(true);
  shape.Shadow = 4;
  shape.Refresh();
  EXPECT_EQ(4, inner.EffectiveCurbs().Right);
  EXPECT_EQ(4, group.EffectiveCurbs().Right);
}

// The group takes the rectangle around both shapes, from (20, 10) to (90, 70). Their positions
// become relative to it, 60 - 20 = 40 for the second, so that they stay in place on the page.
TEST(ShapeGeometry, AGroupKeepsItsShapesWhereTheyAre) {
  TdtpShape group;
  for (const float left : {20.0F, 60.0F})
    group.ShapeAddNew(std::make_unique<TdtpShape>()).SetDocBounds(left, left / 2, 30, 40);
  group.FindFittingBounds();
  ExpectRect({20, 10, 90, 70}, group.DocRect());
  EXPECT_FLOAT_EQ(40, group.GetShapes(1)->DocLeft());
  EXPECT_FALSE(group.GetShapes(0)->AllowSelect());
}

TEST(ShapeGeometry, AGroupTakesItsSizeAlsoWhenAChildFails) {
  TdtpShape group;
  group.DocResize(100, 100);
  TdtpShape& child = group.ShapeAddNew(std::make_unique<TdtpShape>());
  child.SetDocBoundsAndAngle(10, 10, 20, 20, 30);
  group.SetGrouped(true);
  // Set last, so that only the second DocResize meets the exception. It must not leave that call,
  // and the child must keep its angle although its resizing was broken off.
  child.OnResize = [](TdtpShape&) { throw std::runtime_error("no"); };
  group.DocResize(200, 200);
  EXPECT_EQ(200, group.DocWidth());
  EXPECT_EQ(30, child.DocAngle());
}

// The override fills in shift and scale, and what it leaves alone keeps its value: the width
// doubles to 40, the height stays 20, and the shape moves by (3, 4).
TEST(ShapeGeometry, AHandleOfItsOwnKindIsLeftToTheShape) {
  class TStretchy : public TdtpShape {
    void CalculateCustomHittestBounds(THitTestInfo, QPointF way, QPointF& shift, QPointF& scale) override {
      shift = way;
      scale.setX(2);
    }
  } shape;
  shape.DocResize(20, 20);
  shape.CalculateBounds({3, 4}, false, THitTestInfo::htCustom2);
  shape.AcceptDragBorder();
  EXPECT_EQ((TFloatRect{3, 4, 43, 24}), shape.DocRect());
}

}  // namespace
