/*
 * Recolours a shape along a gradient while its outline and opacity carry over, and turns opacity
 * into a blend of two colours. TdtpGradientEffect::PaintEffect takes 256 colours from
 * BuildPalette, spreads them over as many steps as the direction needs, and hands ReplacePixels a
 * function that picks a step for each pixel. BuildPalette in turn asks PaletteByMethod for the
 * plain colours and rearranges them by fill method. ReplacePixels reads the source picture, writes
 * into the image and runs over bands of rows in parallel, so the row function may only read what
 * it shares.
 */
#include "document/effects/dtpGradientEffects.h"

#include "document/graphics/dtpUtil.h"
#include "document/storage/dtpDefaults.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/text/Numbers.h"

#include <algorithm>

using enum TdtpReplaceType;
using enum TdtpPaletteMethodType;

void TdtpReplacementEffect::SetReplace(TdtpReplaceType value) {
  if (FReplace == value) return;
  FReplace = value;
  Changed();
}

// Alpha scales the opacity of the new colour and Cover tells how much of it replaces the old one.
// With rtReplaceRed, a pixel of alpha 128 and red 64 gives {128, 64}: a quarter of the new colour
// at half opacity. rtReplaceAny lifts every alpha above 0 to 255, so soft edges become hard.
TdtpReplacementEffect::TAlphaAndCover TdtpReplacementEffect::ReplacementAlphaAndCover(TColor32 pixel) const {
  const int alpha = pixel.Alpha(), whereVisible = alpha != 0 ? 255 : 0;
  switch (FReplace) {
    case rtReplaceRed:
      return {alpha, pixel.Red()};
    case rtReplaceGreen:
      return {alpha, pixel.Green()};
    case rtReplaceBlue:
      return {alpha, pixel.Blue()};
    case rtReplaceAlpha:
      return {alpha, whereVisible};
    case rtReplaceAny:
      return {whereVisible, whereVisible};
  }
  // Reached when LoadFromXml has cast a number that is none of the cases; a cover of 0 makes
  // ReplacePixels leave the pixel as it is.
  return {};
}

void TdtpReplacementEffect::ReplacePixels(TBitmap32& image, const TColorRow& colorRow) const {
  const TBitmap32* source = GetSourceDIB(image);
  if (!source) return;
  ParallelRows(image.Height(), image.Width(), [&](int first, int end) {
    // Each band of rows has its own buffer, as bands run at the same time.
    std::vector<quint32> colors(static_cast<size_t>(image.Width()));
    for (int y = first; y < end; ++y) {
      colorRow(y, colors.data());
      for (int x = 0; x < image.Width(); ++x) {
        const auto [alpha, cover] = ReplacementAlphaAndCover(source->Pixel(x, y));
        if (alpha == 0 || cover == 0) continue;
        const TColor32 color{colors[static_cast<size_t>(x)]};
        const TColor32 covered = cover == 255 ? color : MergeColor(color, image.Pixel(x, y), cover);
        // The opacity comes from the new colour and the source, not from the merge: a colour of
        // alpha 128 on a source alpha of 128 gives 128 * 128 / 255 = 64.
        image.SetPixel(x, y, SetAlpha(covered, color.Alpha() * alpha / 255));
      }
    }
  });
}

void TdtpReplacementEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  FReplace = static_cast<TdtpReplaceType>(ReadInteger(node, "Replace"));
}

void TdtpReplacementEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  WriteInteger(node, "Replace", static_cast<int>(FReplace));
}

// Setters that go through here call Changed() only for a real difference. SetPaletteMethod can't
// use it, since it has to copy colours before the field changes.
template <class T>
void TdtpGradientEffect::Change(T& field, const T& value) {
  if (field == value) return;
  field = value;
  Changed();
}

void TdtpGradientEffect::SetColor1(TColor32 value) { Change(FColor1, value); }
void TdtpGradientEffect::SetColor2(TColor32 value) { Change(FColor2, value); }
void TdtpGradientEffect::SetPreset(int value) { Change(FPreset, value); }
void TdtpGradientEffect::SetDirection(int value) { Change(FDirection, value); }
void TdtpGradientEffect::SetFillMethod(int value) { Change(FFillMethod, value); }
void TdtpGradientEffect::SetStops(const TdtpColorStopList& value) { Change(FStops, value); }

void TdtpGradientEffect::SetPaletteMethod(TdtpPaletteMethodType value) {
  if (value == FPaletteMethod) return;
  // Must run while FPaletteMethod still holds the old method, because PaletteByMethod reads it;
  // after the assignment it would just return the old custom palette.
  if (value == pmCustom) FCustomPalette = PaletteByMethod();
  // Leaving a preset replaces FStops whatever the new method is, not only for pmColorStops.
  if (FPaletteMethod == pmPreset) FStops = GradientPresetStops(FPreset);
  FPaletteMethod = value;
  Changed();
}

// Colours in their plain order, before the fill method. A preset number outside the list, or an
// unknown method, falls back to the blend from FColor1 to FColor2.
TdtpGradientPalette TdtpGradientEffect::PaletteByMethod() const {
  if (FPaletteMethod == pmCustom) return FCustomPalette;
  TdtpGradientPalette palette;
  if (FPaletteMethod == pmPreset && FPreset == RainbowPreset) {
    // Spreads the 256 entries over 380 to 780 nm: entry 0 is 380, entry 51 is 460, entry 255 is
    // 780.
    for (int i = 0; i < 256; ++i) palette[static_cast<size_t>(i)] = WavelengthToRGB(380 + i * 400 / 255.0);
    return palette;
  }
  TdtpColorStopList stops{{FColor1, 0}, {FColor2, 1}};
  if (FPaletteMethod == pmPreset && FPreset >= 0 && FPreset < GradientPresetNames().size())
    stops = GradientPresetStops(FPreset);
  if (FPaletteMethod == pmColorStops) stops = FStops;
  // BuildPaletteFromStops leaves the palette untouched for fewer than two stops, so this fill is
  // then the result; with no stops at all it is FColor1.
  palette.fill(stops.empty() ? FColor1 : stops.front().Color);  // what a single stop makes
  BuildPaletteFromStops(stops, palette);
  return palette;
}

TdtpGradientPalette TdtpGradientEffect::BuildPalette() const {
  const TdtpGradientPalette palette = PaletteByMethod();
  TdtpGradientPalette result;
  for (int i = 0; i < 256; ++i) {
    // Runs from 255 down to 1 at the middle and back up to 255. For i = 0, 127, 128, 255 it is
    // 255, 1, 1, 255, so the third fill method reads entries 0, 254, 254, 0.
    const int thereAndBack = std::abs(255 - 2 * i);
    const int places[] = {i, 255 - i, 255 - thereAndBack, thereAndBack};
    result[static_cast<size_t>(i)] =
        palette[static_cast<size_t>(FFillMethod >= 0 && FFillMethod < 4 ? places[FFillMethod] : i)];
  }
  return result;
}

void TdtpGradientEffect::PaintEffect(TBitmap32& image, const TDeviceContext&) {
  if (image.IsEmpty()) return;
  const int width = image.Width(), height = image.Height(), longer = std::max(width, height);
  const int lastX = width - 1, lastY = height - 1;
  const TdtpGradientPalette palette = BuildPalette();
  // The way from the first colour to the last one, in as many steps as the direction can tell apart.
  const auto steps = [&](int count) {
    std::vector<quint32> colors(static_cast<size_t>(count));
    // Four steps take entries 0, 85, 170 and 255; a single step takes entry 0, which avoids
    // dividing by zero.
    for (int i = 0; i < count; ++i)
      colors[static_cast<size_t>(i)] =
          palette[static_cast<size_t>(count > 1 ? Round(i * 255.0 / (count - 1)) : 0)].Value;
    return colors;
  };
  // These tables stretch the shorter side to the length of the longer one, so that diagonals and
  // corners also fit pictures that aren't square. Their entries have to stay below `longer`, as
  // the lookups in `colors` aren't checked.
  const std::vector<int> across = CreateDivision(longer, width), down = CreateDivision(longer, height);
  const auto dx = [&](int x) { return across[static_cast<size_t>(x)]; };
  const auto dy = [&](int y) { return down[static_cast<size_t>(y)]; };
  const auto paint = [&](const std::vector<quint32>& colors, const auto& stepAt) {
    ReplacePixels(image, [&](int y, quint32* row) {
      for (int x = 0; x < width; ++x) row[x] = colors[static_cast<size_t>(stepAt(x, y))];
    });
  };
  switch (FDirection) {
    case 0:
      return paint(steps(width), [](int x, int) { return x; });
    case 1:
      return paint(steps(height), [](int, int y) { return y; });
    case 2:
      // The sum of two entries below `longer` needs 2 * longer steps.
      return paint(steps(2 * longer), [&](int x, int y) { return dy(y) + dx(x); });
    case 3:
      return paint(steps(2 * longer), [&](int x, int y) { return dy(y) + dx(lastX - x); });
    case 4:
      return paint(steps(longer), [&](int x, int y) { return std::max(dx(x), dy(y)); });
    case 5:
      return paint(steps(longer), [&](int x, int y) { return std::max(dx(lastX - x), dy(y)); });
    case 6:
      return paint(steps(longer), [&](int x, int y) { return std::max(dx(x), dy(lastY - y)); });
    case 7:
      return paint(steps(longer), [&](int x, int y) { return std::max(dx(lastX - x), dy(lastY - y)); });
    case 8:
      // For a width of 5 the distances from the middle are 2, 1, 0, 1, 2, hence 5 / 2 + 1 = 3
      // steps, the first colour lying in the centre.
      return paint(steps(longer / 2 + 1), [&](int x, int y) {
        return std::max(dx(std::abs(x - width / 2)), dy(std::abs(y - height / 2)));
      });
    default:
      // An unknown direction paints FColor1 alone, whatever the palette.
      return paint({FColor1.Value}, [](int, int) { return 0; });
  }
}

// Replaces whole pixels, so the resulting opacity is that of the two colours. With the default
// colours, alpha 0 gives opaque white, 51 the opaque grey 204, and 255 opaque black.
void TdtpAlphaToColorEffect::PaintEffect(TBitmap32& image, const TDeviceContext&) {
  quint32 colors[256];
  for (int alpha = 0; alpha < 256; ++alpha)
    colors[alpha] = InterpolateColor32(BgColor, FgColor, alpha / 255.0).Value;
  for (quint32& pixel : image.Pixels()) pixel = colors[pixel >> 24];
}
