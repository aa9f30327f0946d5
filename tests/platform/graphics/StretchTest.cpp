/*
 * Stretches small synthetic pictures with the filters and checks properties that should hold
 * whatever the filter: even colours stay even, nothing shifts, and hidden colours do not bleed.
 * Where filters differ in quality, a table or a condition sets the tolerance. The remaining tests
 * demand that other routes, such as a cut-off target, a single core or a source read row by row,
 * give exactly the pixels of a plain stretch.
 */
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Stretch.h"
#include "platform/graphics/TestPictures.h"

#include <gtest/gtest.h>

namespace {

using enum TStretchFilter;
constexpr TStretchFilter All[] = {Nearest, Draft, Linear, Cosine, Spline, Lanczos, Mitchell};

// The names are looked up by enumerator value, so they must stand in the order of the enumeration.
std::string Name(TStretchFilter filter) {
  return std::array{
      "Nearest", "Draft", "Linear", "Cosine", "Spline", "Lanczos", "Mitchell"}[static_cast<size_t>(filter)];
}

/// The largest difference of any channel.
int Difference(const TBitmap32& a, const TBitmap32& b) {
  int worst = 0;
  for (size_t i = 0; i < a.Pixels().size(); ++i)
    for (int shift = 0; shift < 32; shift += 8)
      worst = std::max(worst, std::abs(static_cast<int>(a.Pixels()[i] >> shift & 255) -
                                       static_cast<int>(b.Pixels()[i] >> shift & 255)));
  return worst;
}

TEST(Stretch, KeepsAnEvenColourInEverySize) {
  for (const TStretchFilter filter : All)
    for (const quint32 color : {0xFF123456u, 0x80FF7F01u, 0x00ABCDEFu, 0xFFFFFFFFu})
      for (const QSize size : {QSize(1, 1), QSize(3, 40), QSize(13, 12), QSize(29, 5), QSize(100, 90)}) {
        const TBitmap32 result = Stretched(TBitmap32(13, 11, {color}), size, filter);
        // Half-transparent colour may be off by one; opaque and wholly transparent colours must
        // come back exactly, even the hidden colour under alpha 0.
        ASSERT_LE(Difference(result, TBitmap32(size.width(), size.height(), {color})),
                  color >> 24 == 128 ? 1 : 0)
            << Name(filter) << " " << std::hex << color << " to " << std::dec << size.width();
      }
}

TEST(Stretch, KeepsASoftPictureInItsPlace) {
  // Enlarged and brought back, it must neither shift nor lose much.
  const TBitmap32 picture = WaveBitmap(60, 50);
  const struct {
    TStretchFilter filter;
    // Three is a whole factor, so Nearest and Draft must restore each value exactly; the smoother
    // filters may lose a little.
    int allowed;
  } cases[] = {{Nearest, 0}, {Draft, 0}, {Linear, 6}, {Cosine, 9}, {Spline, 2}, {Lanczos, 2}, {Mitchell, 6}};
  for (const auto& c : cases)
    EXPECT_LE(Difference(picture, Stretched(Stretched(picture, {180, 150}, c.filter), {60, 50}, c.filter)),
              c.allowed)
        << Name(c.filter);
}

TEST(Stretch, LooksAtEveryPixelWhenReducing) {
  TBitmap32 stripes(64, 64, {0xFF000000});
  for (int y = 0; y < 64; ++y)
    for (int x = y % 2; x < 64; x += 2) stripes.SetPixel(x, y, {0xFFFFFFFF});
  // Half the pixels of the chequered picture are white, so a true average is near 127, while
  // skipping pixels would tend towards 0 or 255. Nearest picks single pixels and is left out. 64 /
  // 7 is no whole number, hence the wider tolerance for 7.
  for (const TStretchFilter filter : {Draft, Linear, Cosine, Spline, Lanczos, Mitchell})
    for (const int size : {32, 16, 7}) {
      const int middle = Stretched(stripes, {size, size}, filter).Pixel(size / 2, size / 2).Green();
      EXPECT_NEAR(middle, 127, size == 7 ? 8 : 1) << Name(filter) << " to " << size;
    }
}

TEST(Stretch, DraftAveragesWholeBlocks) {
  TBitmap32 row(10, 1);
  for (int x = 0; x < 10; ++x) row.SetPixel(x, 0, TColor32::FromArgb(255, 10 * x, 0, 0));
  const TBitmap32 result = Stretched(row, {3, 1}, Draft);  // blocks of 3, 3 and 4
  // (0 + 10 + 20) / 3 = 10, then (30 + 40 + 50) / 3 = 40, then (60 + 70 + 80 + 90) / 4 = 75.
  EXPECT_EQ(result.Pixel(0, 0).Red(), 10);
  EXPECT_EQ(result.Pixel(1, 0).Red(), 40);
  EXPECT_EQ(result.Pixel(2, 0).Red(), 75);
}

TEST(Stretch, LeavesNoFringeAroundWhatIsTransparent) {
  TBitmap32 picture(40, 1, {0x0000FF00});  // hidden green beside visible red
  for (int x = 20; x < 40; ++x) picture.SetPixel(x, 0, {0xFFFF0000});
  for (const TStretchFilter filter : All)
    for (const int width : {13, 90}) {
      const TBitmap32 result = Stretched(picture, {width, 1}, filter);
      // A pixel passes if it is nearly invisible or has hardly any green. Averaging colours
      // without regard to alpha would leave visible green at the border.
      for (const quint32 pixel : result.Pixels())
        EXPECT_TRUE(pixel >> 24 <= 8 || (pixel >> 8 & 255) <= 4) << Name(filter) << " " << std::hex << pixel;
      EXPECT_EQ(result.Pixel(0, 0).Value, 0x0000FF00u) << Name(filter) << ": masks may still need the colour";
    }
}

TEST(Stretch, CutsOffInsteadOfSqueezing) {
  const TBitmap32 source = NoiseBitmap(37, 23, 3);
  for (const TStretchFilter filter : All)
    for (const QSize size : {QSize(20, 20), QSize(80, 61)}) {
      const TBitmap32 whole = Stretched(source, size, filter);
      TBitmap32 window(9, 7), expected(9, 7);
      const QPoint place(-8, -10);
      StretchBitmap(window, QRect(place, size), source, source.Bounds(), filter);
      // The window shows the whole picture from column 8 and row 10 on, so subtracting the
      // negative place finds the matching pixels.
      for (int y = 0; y < 7; ++y) std::copy_n(whole.Line(y - place.y()) - place.x(), 9, expected.Line(y));
      EXPECT_TRUE(SamePixels(window, expected)) << Name(filter) << " " << size.width();
    }
}

TEST(Stretch, DrawsOntoTheGroundAsTheModeSays) {
  TBitmap32 source(4, 4, {0xFFFF0000}), ground(8, 8, {0xFF0000FF});
  source.SetMasterAlpha(128);
  StretchBitmap(ground, {0, 0, 8, 4}, source, source.Bounds(), Lanczos, TDrawMode::Merge);
  // Red at alpha 128 over blue gives 128 red (0x80) and 127 blue (0x7F) on an opaque ground. Row 4
  // lies just below the target and must stay untouched.
  EXPECT_EQ(ground.Pixel(5, 1).Value, 0xFF80007Fu);
  EXPECT_EQ(ground.Pixel(5, 4).Value, 0xFF0000FFu);
}

TEST(Stretch, GivesTheSamePixelsOnOneCoreAndOnAll) {
  const TBitmap32 source = NoiseBitmap(1200, 900, 3);
  for (const TStretchFilter filter : All) {
    const TBitmap32 all = Stretched(source, {500, 700}, filter);
    const TSingleCore alone;
    EXPECT_TRUE(SamePixels(all, Stretched(source, {500, 700}, filter))) << Name(filter);
  }
}

TEST(Stretch, GivesTheSamePixelsWhileThePictureIsRead) {
  const TBitmap32 source = WaveBitmap(301, 203);
  for (const QSize size : {QSize(100, 67), QSize(299, 30), QSize(1, 1), QSize(400, 300)})
    for (const TStretchFilter filter : {TStretchFilter::Linear, TStretchFilter::Lanczos}) {
      int rows = 0;
      std::vector<quint32> row(301);
      const auto next = [&] {
        // Each call overwrites the same buffer, so the stretcher must be done with a row, or have
        // copied it, before asking for the next. Reading beyond the last row would also leave the
        // source.
        std::copy_n(source.Line(rows++), row.size(), row.data());
        return row.data();
      };
      EXPECT_TRUE(SamePixels(StretchedWhileRead(next, source.Bounds().size(), size, filter),
                             Stretched(source, size, filter)))
          << Name(filter) << size.width();
      EXPECT_EQ(rows, 203) << "each row once, and all of them";
    }
}

}  // namespace
