#include "WhiteSquare.h"
#include "document/drawn/dtpEffectShape.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpShadowEffects.h"
#include "platform/graphics/Draw.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

TEST(Surroundings, GetTheRoomTheyNeed) {
  const struct {
    const char* Name;
    void (*Prepare)(TdtpEffectShape& shape);
    TFloatRect Curbs;
  } cases[] = {
      {"shadow",
       [](auto& s) { s.template EffectAddClass<TdtpShadowEffect>(); },
       {0.25F, 1.25F, 4.25F, 3.25F}},
      {"frame", [](auto& s) { s.template EffectAddClass<TdtpFrameEffect>(); }, {3.5F, 3.5F, 3.5F, 3.5F}},
      {"the shadow of the frame, whichever came first",
       [](auto& s) {
         s.template EffectAddClass<TdtpShadowEffect>();
         s.template EffectAddClass<TdtpFrameEffect>();
       },
       {3.75F, 4.75F, 7.75F, 6.75F}},
      {"a soft edge grows with the shape",
       [](auto& s) {
         s.template EffectAddClass<TdtpMaskEffect>().template MaskAddClass<TdtpFeatherMask>().SetFeather(
             0.1F);
         s.SetDocBounds(0, 0, 80, 30);
       },
       {12, 12, 12, 12}},
  };
  for (const auto& [name, prepare, curbs] : cases) {
    TWhiteSquare shape;
    shape.SetDocBounds(0, 0, 40, 30);
    prepare(shape);
    EXPECT_EQ(curbs, shape.EffectiveCurbs()) << name;
  }
}

/// Alphas of a square of 20 mm, at places in millimetres from its corner, with 20 pixels each.
std::vector<int> Alphas(TdtpEffectShape& shape, std::initializer_list<QPointF> places) {
  shape.SetDocBounds(0, 0, 20, 20);
  const TBitmap32 picture =
      shape.ExportToBitmap(400, 400, TStretchFilter::Linear, TDeviceType::dtPrinter, 200);
  std::vector<int> alphas;
  for (const QPointF place : places) {
    const QPoint pixel = RoundPoint(place * 20 + QPointF(200, 200));
    alphas.push_back(picture.Pixel(pixel.x(), pixel.y()).Alpha());
  }
  return alphas;
}

TEST(Shadow, FallsWhereItIsTold) {
  TWhiteSquare square;
  auto& shadow = square.EffectAddClass<TdtpShadowEffect>();
  shadow.SetBlur(0), shadow.SetDeltaX(-2), shadow.SetDeltaY(3), shadow.SetIntensity(0.5F);
  EXPECT_EQ(std::vector<int>({127, 0, 127, 0, 255}),
            Alphas(square, {{-1, 10}, {-2.1, 10}, {10, 22}, {19, 22}, {10, 10}}));
  shadow.SetIntensity(0);
  EXPECT_EQ(std::vector<int>({0}), Alphas(square, {{-1, 10}}));
  shadow.SetIntensity(1);
  EXPECT_EQ(std::vector<int>({255}), Alphas(square, {{-1, 10}}));
}

TEST(Shadow, UndoBringsBackEachValue) {
  TTestShapeHost host;
  auto& shadow = host.Add<TWhiteSquare>().EffectAddClass<TdtpShadowEffect>();
  host.UndoOn = true;
  shadow.SetDeltaX(5), shadow.SetDeltaY(5), shadow.SetBlur(5), shadow.SetIntensity(0.1F);
  shadow.SetColor({0x123456});
  shadow.SetColor({0x123456});
  EXPECT_EQ(5U, host.Undos.size());
  while (host.Undo()) {
  }
  const TdtpShadowEffect fresh;
  EXPECT_EQ(fresh.DeltaX(), shadow.DeltaX());
  EXPECT_EQ(fresh.DeltaY(), shadow.DeltaY());
  EXPECT_EQ(fresh.Blur(), shadow.Blur());
  EXPECT_EQ(fresh.Intensity(), shadow.Intensity());
  EXPECT_EQ(fresh.Color(), shadow.Color());
}

TEST(Frame, StandsAroundTheShape) {
  TWhiteSquare square;
  auto& frame = square.EffectAddClass<TdtpFrameEffect>();
  frame.SetFillAlpha(100);
  // Mat, line, outside; the line is 1 mm wide and lies 2 mm away.
  EXPECT_EQ(std::vector<int>({100, 255, 0, 255}), Alphas(square, {{-1, 10}, {-2, 10}, {-3, 10}, {-2, -2}}));
  frame.SetFrameRadius(50);
  EXPECT_EQ(std::vector<int>({255, 0}), Alphas(square, {{-2, 10}, {-2, -2}})) << "as round as it can be";
  frame.SetFrameRadius(0), frame.SetFrameWidth(0), frame.SetFillAlpha(0);
  EXPECT_EQ(std::vector<int>({0, 255, 0}), Alphas(square, {{-1, 10}, {-2, 10}, {-2.2, 10}})) << "a thin line";
}

TEST(Frame, OfADamagedDocumentDoesNotStopItsPage) {
  const auto damaged = TXmlDocument::FromBytes(
      "<effect><Enabled>true</Enabled><FrameWidth>3e38</FrameWidth><FrameSpacing>1</FrameSpacing></effect>");
  TTestShapeHost host;
  auto& square = host.Add<TWhiteSquare>();
  square.SetDocBounds(5, 5, 10, 10);
  auto frame = std::make_unique<TdtpFrameEffect>();
  EXPECT_THROW(frame->LoadFromXml(damaged->Root()), EStorageError);
  damaged->Root().Find("FrameWidth").SetText("no number");
  frame->LoadFromXml(damaged->Root());
  square.EffectAdd(std::move(frame));
  const TBitmap32 page = PaintPage(host.Page, 20, 20, 10);
  EXPECT_EQ(page.Pixel(40, 100).Value, 0xFF000000) << "a thin line";
}

}  // namespace
