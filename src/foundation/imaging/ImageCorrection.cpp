/*
 * Changes contrast, brightness and saturation of a bitmap in place. The first two are merged into
 * one lookup table per colour channel, built around that channel's median, so that each pixel
 * needs just three lookups. Saturation comes after that and works on the corrected pixels in HSL.
 * Alpha is carried over in both steps.
 */
#include "foundation/imaging/ImageEnTools.h"
#include "platform/graphics/Hsl.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <array>

namespace {
constexpr int ChannelCount = 3;
using TTable = std::array<quint8, 256>;
using TTables = std::array<TTable, ChannelCount>;  // blue, green, red

// Clamps before narrowing, so 280 gives 255 instead of wrapping round to 24.
quint8 Limited(double value) { return static_cast<quint8>(std::clamp<qint64>(Round(value), 0, 255)); }

std::array<int, ChannelCount> Medians(const TBitmap32& image) {
  std::array<std::array<qint64, 256>, ChannelCount> counts = {};
  for (const quint32 pixel : image.Pixels())
    for (size_t channel = 0; channel < ChannelCount; ++channel) ++counts[channel][pixel >> channel * 8 & 255];
  std::array<int, ChannelCount> medians = {};
  const auto half = static_cast<qint64>(image.Pixels().size() / 2);
  // Walks up the histogram until more than half of the pixels are seen. For the values 10, 10, 20,
  // 30 half is 2: at 10 two are seen, which is not enough, so the median is 20.
  for (size_t channel = 0; channel < ChannelCount; ++channel)
    for (qint64 seen = counts[channel][0]; seen <= half && medians[channel] < 255;)
      seen += counts[channel][static_cast<size_t>(++medians[channel])];
  return medians;
}

void Correct(TBitmap32& image, const TTables& tables) {
  for (quint32& pixel : image.Pixels())
    pixel = (pixel & 0xFF000000) | static_cast<quint32>(tables[2][pixel >> 16 & 255]) << 16 |
            static_cast<quint32>(tables[1][pixel >> 8 & 255]) << 8 | tables[0][pixel & 255];
}

void Saturate(TBitmap32& image, float factor) {
  ParallelRows(image.Height(), image.Width(), [&](int first, int end) {
    for (quint32& pixel : std::span(image.Line(first), image.Line(end))) {
      const TColor32 color{pixel};
      THsl hsl = ToHsl(color);
      hsl.Saturation = std::clamp(hsl.Saturation * factor, 0.0F, 1.0F);
      pixel = FromHsl(hsl, color.Alpha()).Value;
    }
  });
}
}  // namespace

void ImageEnTools::ApplyAct(TBitmap32& image, const TImageCorrection& correction) {
  if (image.IsEmpty()) return;
  if (correction.Contrast != 0 || correction.Brightness != 0) {
    const auto medians = Medians(image);
    TTables tables;
    for (size_t channel = 0; channel < ChannelCount; ++channel)
      for (int value = 0; value < 256; ++value) {
        const int median = medians[channel];
        // Contrast moves a value away from the median or towards it. With median 100 and contrast
        // 50, 140 becomes 160, and a brightness of 20 adds 51 to give 211. The spread is limited
        // first: 220 gives 255, not 280, and a brightness of -20 then makes it 204.
        const int spread = Limited(median + (value - median) * (1 + correction.Contrast / 100.0));
        tables[channel][static_cast<size_t>(value)] = Limited(spread + correction.Brightness * 255 / 100.0);
      }
    Correct(image, tables);
  }
  // A setting of 50 gives the factor 1.5; -100 gives 0, which leaves only greys.
  if (correction.Saturation != 0) Saturate(image, 1 + static_cast<float>(correction.Saturation) / 100);
}
