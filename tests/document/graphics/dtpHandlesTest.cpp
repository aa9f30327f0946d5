#include "document/graphics/dtpBorders.h"
#include "document/graphics/dtpW2K3Handles.h"
#include "platform/graphics/Draw.h"

#include <gtest/gtest.h>

#include <ranges>

namespace {

using enum THitTestInfo;

/// Two pixels for each millimetre.
class TBox final : public IHandledShape {
 public:
  float DocWidth() const override { return 100; }
  float DocHeight() const override { return 50; }
  bool AllowResize() const override { return Resizes; }
  bool AllowRotate() const override { return Turns; }
  QPointF ShapeToScreen(TFloatPoint point) const override { return QPointF(20, 20) + QPointF(point) * 2; }
  TColor HandleColor() const override { return {0xFFFFFF}; }
  TColor HandleEdgeColor() const override { return {0xA56D53}; }
  bool HasCropHandle() const override { return HasPhoto; }
  const QImage* CropHandlePicture() const override { return HasPhoto ? &Picture : nullptr; }

  bool Resizes = true, Turns = true, HasPhoto = false;
  QImage Picture = TBitmap32(24, 24, {0xFF00A000}).AsImage().copy();
};

using TPaint = void (TdtpHandlePainter::*)(TCanvas&) const;

TBitmap32 Painted(const TdtpHandlePainter& handles, TPaint paint, const QString& name) {
  TBitmap32 view(260, 140, {0xFFC8C8C8});
  FillRectangle(view, {20, 20, 200, 100}, {0xFFE0D0A0});
  QImage image = view.AsImage();
  QPainter painter(&image);
  {
    TCanvas canvas(painter);
    (handles.*paint)(canvas);
  }
  painter.end();
  QDir().mkpath("build/shots");
  EXPECT_TRUE(image.save("build/shots/handles-" + name + ".png"));
  return view;
}

TEST(dtpHandles, StandAtTheCornersAndWhereTheShapeTurns) {
  TBox box;
  TdtpHandlePainter handles(box);
  handles.CreateBlockHandles();
  ASSERT_EQ(handles.Handles().size(), 5u);
  EXPECT_EQ(handles.Handles()[4].HitTest, htRotate);
  EXPECT_EQ(handles.Handles()[4].Pos, (TFloatPoint{103, 25}));
  EXPECT_EQ(handles.GetHandleRect(2), QRect(215, 115, 11, 11));

  box.HasPhoto = true;
  handles.CreateBlockHandles();
  ASSERT_EQ(handles.Handles().size(), 6u);
  EXPECT_EQ(handles.Handles()[5].Pos, (TFloatPoint{50, 25}));
  EXPECT_EQ(handles.GetHandleRect(5), QRect(112, 62, 17, 17)) << "as large as its picture";

  box.Turns = box.HasPhoto = false;
  handles.CreateBlockHandles();
  EXPECT_EQ(handles.Handles().size(), 4u);
}

TEST(dtpHandles, ShowWhatTheShapeAllows) {
  const quint32 edge = ToColor32({0xA56D53}).Value, white = 0xFFFFFFFF, paper = 0xFFE0D0A0;
  TBox box;
  box.HasPhoto = true;
  TdtpHandlePainter handles(box);
  handles.CreateBlockHandles();
  const TBitmap32 shown = Painted(handles, &TdtpHandlePainter::PaintSelectionBorder, "selected");
  EXPECT_EQ(shown.Pixel(20, 20).Value, white);
  EXPECT_EQ(shown.Pixel(15, 15).Value, edge);
  EXPECT_EQ(shown.Pixel(25, 25).Value, edge);
  EXPECT_EQ(shown.Pixel(26, 26).Value, paper) << "the far edge is left out";
  EXPECT_EQ(shown.Pixel(226, 70).Value, white);
  EXPECT_EQ(shown.Pixel(120, 70).Value, 0xFF00A000u);

  box.Resizes = box.Turns = false;
  const TBitmap32 fixed = Painted(handles, &TdtpHandlePainter::PaintSelectionBorder, "fixed");
  EXPECT_NE(fixed.Pixel(15, 15).Value, edge);
  EXPECT_NE(fixed.Pixel(226, 70).Value, white);
  EXPECT_EQ(handles.GetHandleRect(0), QRect(15, 15, 11, 11)) << "the mouse still finds it";
}

TEST(dtpHandles, TheDragOutlineFollowsTheMouse) {
  TBox box;
  TdtpHandlePainter handles(box);
  handles.CreateBlockHandles();
  for (TdtpHandle& handle : handles.Handles()) handle.Drag = {handle.Pos.X + 5, handle.Pos.Y + 5};
  const TBitmap32 dragged = Painted(handles, &TdtpHandlePainter::PaintDragBorder, "dragged");
  EXPECT_EQ(dragged.Pixel(20, 20).Value, 0xFFE0D0A0u);
  EXPECT_NE(dragged.Pixel(30, 60).Value, 0xFFE0D0A0u);
  EXPECT_NE(dragged.Pixel(230, 60).Value, 0xFFC8C8C8u);
}

TEST(dtpW2K3Handles, TurnByAHandleOnAStalk) {
  TBox box;
  TdtpW2K3HandlePainter handles(box);
  handles.CreateBlockHandles();
  ASSERT_EQ(handles.Handles().size(), 9u);
  EXPECT_EQ(handles.Handles()[8].Pos, (TFloatPoint{50, -5}));
  EXPECT_EQ(Painted(handles, &TdtpHandlePainter::PaintSelectionBorder, "round").Pixel(120, 10).Value,
            0xFF00FF00u);
  box.Turns = false;
  handles.CreateBlockHandles();
  EXPECT_EQ(Painted(handles, &TdtpHandlePainter::PaintSelectionBorder, "round-fixed").Pixel(120, 10).Value,
            0xFFC8C8C8u);
}

TEST(dtpBorders, SurroundTheTextAtOneMillimetre) {
  TBox box;
  TBitmap32 view(260, 140, {0xFFFFFFFF});
  QImage image = view.AsImage();
  QPainter painter(&image);
  {
    TCanvas canvas(painter);
    TdtpBorderPainter(box).PaintBorder(canvas);
  }
  painter.end();
  const auto isMarked = [&](int x, int y) { return view.Pixel(x, y).Value != 0xFFFFFFFF; };
  EXPECT_TRUE(isMarked(18, 18));
  EXPECT_GT(std::ranges::count_if(std::views::iota(18, 222), [&](int x) { return isMarked(x, 122); }), 80);
  EXPECT_FALSE(isMarked(20, 20));
}

}  // namespace
