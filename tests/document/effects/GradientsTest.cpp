/*
 * Checks how gradients build their palette and lay it over a picture, how the replacement channel
 * weighs the new colour, and how a texture is placed and scaled in print. The palette tests read
 * palette entries without painting; the direction, replacement and alpha tests paint small bitmaps
 * directly. The texture tests go through a whole shape: RedColumns exports a TSquare with a
 * texture effect and reports where the red edge of the tile shows up.
 */
#include "document/drawn/dtpEffectShape.h"
#include "document/effects/dtpTextureEffects.h"
#include "platform/graphics/Draw.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

constexpr TColor32 Red{0xFFFF0000}, Green{0xFF00FF00}, White{0xFFFFFFFF}, Black{0xFF000000};

TEST(GradientPalette, ComesFromItsMethod) {
  const auto at = [](const TdtpGradientEffect& effect, size_t i) { return effect.BuildPalette()[i].Value; };
  TdtpGradientEffect gradient;
  EXPECT_EQ(White.Value, at(gradient, 0));
  // Entry 128 of 0 to 255 is 255 - 128 = 127, or 0x7F.
  EXPECT_EQ(0xFF7F7F7F, at(gradient, 128));
  EXPECT_EQ(Black.Value, at(gradient, 255));
  // This method runs to the second colour and back. The turning point, 127.5, falls between two
  // entries, so both middle ones stop at 1 instead of reaching 0.
  gradient.SetFillMethod(2);
  EXPECT_EQ(0xFF010101, at(gradient, 127)) << "nearly the second colour in the middle";
  EXPECT_EQ(0xFF010101, at(gradient, 128));
  EXPECT_EQ(White.Value, at(gradient, 255)) << "and back";
  gradient.SetFillMethod(0);

  gradient.SetPaletteMethod(TdtpPaletteMethodType::pmPreset);
  gradient.SetPreset(GradientPresetNames().indexOf("Rainbow"));
  EXPECT_EQ(0xFF610061, at(gradient, 0));
  EXPECT_EQ(0xFF610000, at(gradient, 255));
  gradient.SetPreset(GradientPresetNames().indexOf("Ocean"));
  EXPECT_EQ(0xFF03D4A8, at(gradient, 0));
  EXPECT_EQ(0xFF005CBF, at(gradient, 255));
  gradient.SetPreset(99);
  EXPECT_EQ(White.Value, at(gradient, 0)) << "no preset";

  // Ocean is chosen again because 99 left no preset behind. Switching to colour stops copies the
  // stops of the current preset, so the order of these two calls matters.
  gradient.SetPreset(GradientPresetNames().indexOf("Ocean"));
  gradient.SetPaletteMethod(TdtpPaletteMethodType::pmColorStops);
  EXPECT_EQ(3U, gradient.Stops().size()) << "one's own list begins with the preset's";
  gradient.SetStops({{Red, 0.5}});
  // Entry 7 lies well before the stop at 0.5 and still gets its colour: a lone stop fills the
  // palette on both sides.
  EXPECT_EQ(Red.Value, at(gradient, 7)) << "a single stop";
  // The switch copies the palette as it stands, all red. Clearing the stops afterwards must not
  // change that copy.
  gradient.SetPaletteMethod(TdtpPaletteMethodType::pmCustom);
  gradient.SetStops({});
  EXPECT_EQ(Red.Value, at(gradient, 7)) << "one's own palette begins with the one before";
}

// Stops are added out of order. Of two at the same position, the one added later goes behind: Red,
// then Green at 0.5.
TEST(GradientPalette, AddedStopsAreKeptInOrder) {
  TdtpColorStopList stops;
  stops.AddStop(Black, 1);
  stops.AddStop(Red, 0.5);
  stops.AddStop(White, 0);
  stops.AddStop(Green, 0.5);
  EXPECT_EQ((TdtpColorStopList{{White, 0}, {Red, 0.5}, {Green, 0.5}, {Black, 1}}), stops);
}

// The gradient runs from white to black, so the red channel alone tells the place: 255 at the
// first colour, 0 at the last. From a corner, (100, 50) is halfway although it is half the width
// and half the height away; the two distances do not add up.
TEST(Gradient, RunsInItsDirection) {
  // Where the first colour lies, where the last one, and a place between them.
  const struct {
    const char* Direction;
    QPoint First, Last, Between;
  } cases[] = {
      {"Horizontal", {0, 50}, {199, 50}, {100, 0}},      {"Vertical", {50, 0}, {50, 99}, {0, 50}},
      {"DiagonalUp", {0, 0}, {199, 99}, {0, 99}},        {"DiagonalDown", {199, 0}, {0, 99}, {0, 0}},
      {"FromLeftTop", {0, 0}, {199, 0}, {100, 50}},      {"FromRightTop", {199, 0}, {0, 0}, {100, 50}},
      {"FromLeftBottom", {0, 99}, {199, 99}, {100, 50}}, {"FromRightBottom", {199, 99}, {0, 99}, {100, 50}},
      {"FromCenter", {100, 50}, {0, 50}, {50, 50}},
  };
  for (const auto& [direction, first, last, between] : cases) {
    TdtpGradientEffect gradient;
    gradient.SetDirection(TdtpGradientEffect::DirectionNames().indexOf(direction));
    TBitmap32 picture(200, 100, Red);
    gradient.PaintEffect(picture, {});
    const auto red = [&](QPoint place) { return picture.Pixel(place.x(), place.y()).Red(); };
    EXPECT_GE(red(first), 254) << direction;
    EXPECT_LE(red(last), 2) << direction;
    EXPECT_NEAR(red(between), 127, 3) << direction;
  }
  // Runs over ten direction numbers, one more than the table above names. A single pixel has no
  // length to run along and must get the first colour.
  for (int direction = 0; direction < 10; ++direction) {
    TdtpGradientEffect gradient;
    gradient.SetDirection(direction);
    TBitmap32 pixel(1, 1, Red);
    gradient.PaintEffect(pixel, {});
    EXPECT_EQ(White, pixel.Pixel(0, 0)) << "too small for any direction: " << direction;
  }
}

// Both gradient colours are green, so the result depends on the channel's weight alone. For
// 0xFFFF8000 green weighs 128/255: red drops to 127 (0x7F) and green rises from 128 to 192 (0xC0).
// Replacing by alpha keeps the alpha; replacing any pixel makes it opaque, unless its alpha is 0.
TEST(Replacement, HeedsTheChosenChannel) {
  const auto painted = [](TdtpReplaceType replace, TColor32 before) {
    TdtpGradientEffect green;
    green.SetColor1(Green), green.SetColor2(Green);
    green.SetReplace(replace);
    TBitmap32 pixel(1, 1, before);
    green.PaintEffect(pixel, {});
    return pixel.Pixel(0, 0).Value;
  };
  using enum TdtpReplaceType;
  EXPECT_EQ(Green.Value, painted(rtReplaceRed, Red));
  EXPECT_EQ(0xFF0000FF, painted(rtReplaceRed, {0xFF0000FF})) << "nothing red to replace";
  EXPECT_EQ(0xFF7FC000, painted(rtReplaceGreen, {0xFFFF8000})) << "half of it";
  EXPECT_EQ(0x4000FF00U, painted(rtReplaceAlpha, {0x40FF0000}));
  EXPECT_EQ(Green.Value, painted(rtReplaceAny, {0x40FF0000}));
  EXPECT_EQ(0x00FF0000U, painted(rtReplaceAny, {0x00FF0000}));
}

// The grey is 255 minus the alpha, and the result is opaque: 0x80 gives 0x7F.
TEST(AlphaToColor, TellsOpaqueFromTransparent) {
  TdtpAlphaToColorEffect effect;
  TBitmap32 picture(3, 1, Red);
  picture.SetPixel(1, 0, {0x80FF0000}), picture.SetPixel(2, 0, {});
  effect.PaintEffect(picture, {});
  EXPECT_EQ(Black, picture.Pixel(0, 0));
  EXPECT_EQ(0xFF7F7F7F, picture.Pixel(1, 0).Value);
  EXPECT_EQ(White, picture.Pixel(2, 0));
}

class TSquare : public TdtpEffectShape {
 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext&) override {
    FillRectangle(target, CanvasRect(), Black);
  }
};

/// Where, in pixels from the left edge of a square of 100 mm, the texture's red first column appears.
std::vector<int> RedColumns(float dpm, void (*prepare)(TdtpTextureEffect&)) {
  TSquare square;
  square.SetDocBounds(0, 0, 100, 100);
  // Curbs must not shift the texture: the expected columns still begin at 0.
  square.SetCurbSize(3);
  TBitmap32 texture(150, 150, White);
  FillRectangle(texture, {0, 0, 10, 150}, Red);
  auto& effect = square.EffectAddClass<TdtpTextureEffect>();
  effect.Texture().SetBitmap(texture);
  prepare(effect);
  const int length = qRound(100 * dpm);
  const TBitmap32 picture =
      square.ExportToBitmap(length, length, TStretchFilter::Nearest, TDeviceType::dtPrinter);
  std::vector<int> columns;
  // Records the start of each red run, not each red pixel. Stretching by nearest pixel keeps the
  // red exact, so it can be compared for equality.
  for (int x = 0; x < length; ++x)
    if (picture.Pixel(x, 5) == Red && (x == 0 || picture.Pixel(x - 1, 5) != Red)) columns.push_back(x);
  return columns;
}

// The tile of 150 pixels prints 25.4 mm wide, which is 300 pixels at 11.811 per mm and 75 at
// 2.9527559. An offset of 10 mm shifts it by 118 pixels. At 0.01 pixels per mm the ten red columns
// alone cover 1000 mm, so the whole picture is one red run.
TEST(Texture, RepeatsInItsPrintedSizeFromTheCornerOfTheShape) {
  const auto asItIs = [](TdtpTextureEffect&) {};
  EXPECT_EQ(std::vector<int>({0, 300, 600, 900}), RedColumns(11.811F, asItIs)) << "at 300 dpi";
  EXPECT_EQ(std::vector<int>({0, 75, 150, 225}), RedColumns(2.9527559F, asItIs)) << "at 75 dpi";
  EXPECT_EQ(std::vector<int>({118, 418, 718, 1018}),
            RedColumns(11.811F, [](TdtpTextureEffect& effect) { effect.SetOffsetX(10); }));
  EXPECT_EQ(std::vector<int>({0}),
            RedColumns(11.811F, [](TdtpTextureEffect& effect) { effect.SetTiled(false); }));
  EXPECT_EQ(std::vector<int>({0}),
            RedColumns(11.811F, [](TdtpTextureEffect& effect) { effect.SetRenderDpm(0.01F); }))
      << "a tile far larger than the picture";
}

}  // namespace
