#include "document/drawn/dtpFreehandShape.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

/// Draws on a page whose screen shows 10 pixels for each millimetre.
class Freehand : public testing::Test {
 protected:
  class THost : public TTestShapeHost {
   public:
    float ScreenDpm() const override { return 10; }
    void BeginUndo() override { ++Brackets; }
    void EndUndo() override { --Brackets; }
    int Brackets = 0;
  };

  Freehand() {
    Drawing.SetDocBounds(20, 20, 5, 5);
    Open();
  }
  void Open() {
    Drawing.Edit();
    Host.Edited = &Drawing;
  }
  /// Places in tenths of a millimetre.
  void Stroke(std::initializer_list<QPoint> way) {
    Drawing.MouseDown({.Left = true, .Pos = *way.begin()});
    for (const QPoint place : way) Drawing.MouseMove({.Left = true, .Pos = place});
    Drawing.MouseUp({.Left = true, .Pos = *(way.end() - 1)});
  }
  THost Host;
  TdtpFreehandShape& Drawing = Host.Add<TdtpFreehandShape>();
};

TEST_F(Freehand, TheRectangleHoldsTheStrokes) {
  Stroke({{200, 200}, {204, 200}, {206, 200}, {206, 300}, {100, 150}});
  EXPECT_EQ((TFloatRect{10, 15, 20.6F, 30}), Drawing.DocRect());
  EXPECT_EQ(4U, Drawing.Points().front().size()) << "four tenths of a millimetre are no way";
  Stroke({{100, 150}, {96, 150}, {92, 150}, {92, 160}});
  EXPECT_EQ(3U, Drawing.Points()[1].size()) << "also where the drawing grows to the left";
  EXPECT_FLOAT_EQ(9.2F, Drawing.DocLeft());
  Drawing.KeyDown(13, {});
  EXPECT_EQ(2, Drawing.GetLineCount()) << "the stroke that was never begun is dropped";
  EXPECT_EQ(0, Host.Brackets);
  EXPECT_EQ(1, Host.Page.GetShapeCount());
}

TEST_F(Freehand, WhatIsGivenUpDisappears) {
  Stroke({{200, 200}, {300, 300}});
  Drawing.KeyDown(27, {});
  EXPECT_EQ(0, Host.Page.GetShapeCount());
  EXPECT_EQ(0, Host.Brackets);
}

TEST_F(Freehand, ASingleClickLeavesNothing) {
  Stroke({{200, 200}});
  Drawing.MouseDown({.Right = true, .Pos = {200, 200}});
  EXPECT_EQ(0, Host.Page.GetShapeCount());
  EXPECT_EQ(0, Host.Brackets);
}

TEST_F(Freehand, GivingUpMoreStrokesKeepsTheDrawing) {
  Stroke({{200, 200}, {300, 300}});
  Drawing.KeyDown(13, {});
  const TPolygon before = Drawing.Points();
  Open();
  Stroke({{100, 100}, {400, 300}});
  Drawing.KeyDown(27, {});
  ASSERT_EQ(1, Host.Page.GetShapeCount());
  EXPECT_EQ(before, Drawing.Points());
  EXPECT_EQ((TFloatRect{20, 20, 30, 30}), Drawing.DocRect());
}

}  // namespace
