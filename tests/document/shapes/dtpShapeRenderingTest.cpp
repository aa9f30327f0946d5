/*
 * Renders shapes into bitmaps in memory and reads single pixels to see what was painted, where and
 * how often. The test shapes paint flat colours, so one pixel tells which half or which device
 * path produced it. A render call takes a target, the part of the document that the target shows,
 * and a context whose dpm turns document units into pixels. Turned shapes go through a cached
 * bitmap, and a counter of paintings shows whether that cache was used again. Later cases cover
 * the size of the cache, mirrored groups, export margins and hits that depend on alpha.
 */
#include "platform/graphics/Draw.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

#include <QGuiApplication>

namespace {

constexpr TColor32 Red{0xFFFF0000}, Blue{0xFF0000FF};

/// Red on the left half, blue on the right.
class TFlag : public TdtpShape {
 public:
  // Counts real paintings, so a test can tell a repaint from a cache that serves again.
  int Painted = 0;

 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext&) override {
    ++Painted;
    const QRect all = CanvasRect();
    FillRectangle(target, all, Red);
    // Only the left edge moves, by half the width: of 80 pixels, blue takes those from 40 on. It
    // has to come second, since the call before paints the whole area red.
    FillRectangle(target, all.adjusted(all.width() / 2, 0, 0, 0), Blue);
  }
};

TDeviceContext Context(float dpm) {
  TDeviceContext context;
  context.Background = {0x00FFFFFF};
  context.ActualDpm = context.CacheDpm = dpm;
  return context;
}

TEST(ShapeRendering, APenPaintsEverywhereAndScreenElementsOnTheScreenAlone) {
  class TMarked : public TdtpShape {
    bool UseCanvasPainting() const override { return true; }
    void Paint(TCanvas& canvas, const TDeviceContext&) override {
      canvas.Fill(CanvasRect(), TColor::FromRgb(255, 0, 0));
    }
    void RenderScreenElements(TBitmap32& target, const TFloatRect&) override { target.SetPixel(5, 5, Blue); }
  } shape;
  shape.DocResize(10, 10);
  for (const bool isCached : {false, true})
    for (const auto& [device, color] :
         {std::pair(TDeviceType::dtScreen, Blue), {TDeviceType::dtPrinter, Red}}) {
      shape.SetMustCache(isCached);
      // A cache left by the pass before could answer for the other device or setting, so each pass
      // starts without one.
      shape.CacheFree();
      EXPECT_EQ(color, shape.ExportToBitmap(10, 10, TStretchFilter::Linear, device).Pixel(5, 5)) << isCached;
    }
}

TEST(ShapeRendering, TheCursorTellsOfALargeCacheThatIsBuilt) {
  class TWatched : public TTestShapeHost {
    bool HasView() const override { return true; }
  } host;
  class TSlow : public TdtpShape {
   public:
    bool WasBusy = false;

   private:
    // The cursor pointer becomes a bool, true if an override cursor is set while the painting
    // runs.
    void PaintDib(TBitmap32&, const TDeviceContext&) override { WasBusy = QGuiApplication::overrideCursor(); }
  };
  auto& shape = host.Add<TSlow>();
  shape.SetDocBoundsAndAngle(0, 0, 100, 100, 1);
  TBitmap32 paper(10, 10);
  // At 2 dpm the shape is about 200 x 200 pixels, at 12 dpm about 1200 x 1200, and only the second
  // counts as large. The window stays 10 pixels wide in both passes.
  for (const auto& [dpm, isBusy] : {std::pair(2.0F, false), {12.0F, true}}) {
    shape.RenderShape(paper, {0, 0, 10 / dpm, 10 / dpm}, Context(dpm), TShapeSpace::Own);
    EXPECT_EQ(isBusy, shape.WasBusy);
    EXPECT_EQ(nullptr, QGuiApplication::overrideCursor());
  }
}

TEST(ShapeRendering, OnlyTurnedOrChangedPicturesAreCached) {
  TFlag flag;
  flag.SetDocBounds(10, 10, 40, 20);
  TBitmap32 paper(200, 100, {0xFFFFFFFF});
  const TFloatRect page{0, 0, 100, 50};
  flag.RenderShape(paper, page, Context(2), TShapeSpace::Parent);
  EXPECT_FALSE(flag.HasCache());
  // At 2 dpm the bounds 10..50 by 10..30 become pixels 20..99 by 20..59, so the first and last
  // pixel inside are read, then the first one outside.
  EXPECT_EQ(Red, paper.Pixel(20, 20));
  EXPECT_EQ(Blue, paper.Pixel(99, 59));
  EXPECT_EQ(0xFFFFFFFF, paper.Pixel(100, 60).Value);

  // Half a turn keeps the bounds and swaps the halves, so blue now lies on the left.
  flag.DocRotate(180);
  flag.RenderShape(paper, page, Context(2), TShapeSpace::Parent);
  EXPECT_EQ(Blue, paper.Pixel(25, 25));
  EXPECT_EQ(Red, paper.Pixel(95, 55));
  // The direct painting above has counted too, so the checks compare with this value and not with
  // a fixed number.
  const int painted = flag.Painted;
  flag.RenderShape(paper, page, Context(2), TShapeSpace::Parent);
  EXPECT_EQ(painted, flag.Painted) << "the cache serves again";
  flag.RenderShape(paper, page, Context(3), TShapeSpace::Parent);
  EXPECT_EQ(painted + 1, flag.Painted) << "but not at another resolution";
}

TEST(ShapeRendering, HintsOfTurnedShapesStayOutOfPrintAndOnTheScreen) {
  TdtpShape box;
  box.SetDocBounds(0, 0, 40, 20);
  auto& hint = box.ShapeAddNew(std::make_unique<TFlag>());
  hint.SetDocBounds(0, 0, 40, 20);
  hint.SetAutoCreated(true);
  box.DocRotate(180);
  TDeviceContext context = Context(2);
  using enum TDeviceType;
  // The order matters: print comes before and after the screen, so a cache made for one device
  // must not show up on the other. The second screen pass has to reuse the first, which leaves one
  // painting in all four.
  for (const TDeviceType device : {dtPrinter, dtScreen, dtScreen, dtPrinter}) {
    context.DeviceType = device;
    TBitmap32 paper(80, 40, {0xFFFFFFFF});
    box.RenderShape(paper, {0, 0, 40, 20}, context, TShapeSpace::Parent);
    EXPECT_EQ(device == dtScreen ? Blue.Value : 0xFFFFFFFF, paper.Pixel(10, 20).Value);
  }
  EXPECT_EQ(1, hint.Painted);
}

TEST(ShapeRendering, DeepZoomsTakeNoMoreMemoryThanThereIs) {
  TFlag flag;
  flag.SetDocBounds(10, 10, 400, 200);
  flag.DocRotate(180);
  TBitmap32 window(100, 100, {0xFFFFFFFF});
  // The shape starts at 10 and this window ends at 1, so nothing of it is visible.
  flag.RenderShape(window, {0, 0, 1, 1}, Context(100), TShapeSpace::Parent);
  EXPECT_FALSE(flag.HasCache()) << "what lies beside the window costs nothing";
  // The shape spans 10..410, so its middle at 210 falls on pixel 50 of this window. At 100 dpm the
  // whole shape would take 40,000 x 20,000 pixels, far more than the limit checked next.
  flag.RenderShape(window, {209.5F, 100, 210.5F, 101}, Context(100), TShapeSpace::Parent);
  EXPECT_LT(qint64{flag.CacheDIB()->Width()} * flag.CacheDIB()->Height(), 17 * 1024 * 1024);
  EXPECT_EQ(Blue, window.Pixel(20, 50)) << "and the picture stands where it belongs";
  EXPECT_EQ(Red, window.Pixel(80, 50));
  flag.RenderShape(window, {209.5F, 100, 210.5F, 101}, Context(100), TShapeSpace::Parent);
  // One painting covers all three calls: none for the window beside the shape, one for the first
  // view of its middle, and none for the repeat.
  EXPECT_EQ(1, flag.Painted);
}

TEST(ShapeRendering, ChildrenAreMirroredWithTheirParent) {
  TdtpShape group;
  group.SetDocBounds(0, 0, 40, 20);
  group.ShapeAddNew(std::make_unique<TFlag>()).SetDocBounds(0, 0, 20, 20);
  group.SetMirrored(true);
  const TBitmap32 picture = group.ExportToBitmap(40, 20, TStretchFilter::Linear, TDeviceType::dtScreen);
  // The child moves from 0..20 to 20..40 and is mirrored itself, so red ends up on the outer side,
  // 30..40, and blue on 20..30.
  EXPECT_EQ(Red, picture.Pixel(38, 10));
  EXPECT_EQ(Blue, picture.Pixel(22, 10));
  EXPECT_EQ(0, picture.Pixel(10, 10).Alpha());
}

TEST(ShapeRendering, ExportsStretchToTheSizeAndLeaveAMargin) {
  TFlag flag;
  flag.SetDocBounds(5, 5, 100, 50);
  const auto exported = [&](int width, int height, int curb) {
    return flag.ExportToBitmap(width, height, TStretchFilter::Linear, TDeviceType::dtScreen, curb);
  };
  const TBitmap32 margin = exported(200, 100, 10);
  // The margin is added on both sides: 200 + 2 * 10 by 100 + 2 * 10. The picture then fills
  // columns 10 to 209, and its neighbours 9 and 210 stay transparent.
  EXPECT_EQ(QSize(220, 120), margin.Bounds().size());
  EXPECT_EQ(0, margin.Pixel(9, 50).Alpha());
  EXPECT_EQ(Red, margin.Pixel(10, 10));
  EXPECT_EQ(Blue, margin.Pixel(209, 109));
  EXPECT_EQ(0, margin.Pixel(210, 50).Alpha());
  EXPECT_EQ(Blue, exported(100, 100, 0).Pixel(99, 99));
  flag.SetMasterAlpha(254);  // through the cache, which has other proportions than the target
  EXPECT_NEAR(254, exported(100, 100, 0).Pixel(98, 97).Alpha(), 1);
  // A negative margin or a shape without width gives an empty bitmap, not an exception.
  EXPECT_TRUE(exported(100, 100, -1).IsEmpty());
  flag.SetDocWidth(0);
  EXPECT_TRUE(exported(100, 100, 0).IsEmpty());
}

TEST(ShapeRendering, WhatIsNearlyTransparentIsNotHit) {
  class TGlass : public TdtpShape {
   public:
    void PaintDib(TBitmap32& target, const TDeviceContext&) override {
      // The right half keeps alpha 0x28, which is 40 of 255 and too faint to be hit; the left half
      // is filled once more with 0x3C, which is 60, and is hit.
      FillRectangle(target, target.Bounds(), {0x28000000});
      FillRectangle(target, QRect(0, 0, target.Width() / 2, target.Height()), {0x3C000000});
    }
  };
  TTestShapeHost host;
  auto& glass = host.Add<TGlass>();
  glass.SetDocBounds(0, 0, 40, 20);
  glass.SetMustCache(true);
  PaintPage(host.Page, 100, 50, host.ScreenDpm());
  EXPECT_EQ(THitTestInfo::htShape, glass.GetHitTestInfoAt(glass.ShapeToScreen({10, 10}).toPoint()));
  EXPECT_EQ(THitTestInfo::htNone, glass.GetHitTestInfoAt(glass.ShapeToScreen({30, 10}).toPoint()));
  // This point lies beside the shape, which is only 40 wide.
  EXPECT_EQ(THitTestInfo::htNone, glass.GetHitTestInfoAt(glass.ShapeToScreen({50, 10}).toPoint()));
}

}  // namespace
