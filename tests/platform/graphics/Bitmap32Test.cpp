/*
 * Checks a bitmap of 32-bit pixels with alpha: its exchange with QImage, its copies and moves, and
 * reading between pixels. Colours of transparent pixels matter throughout and must survive. Reads
 * outside the bitmap give its outer colour.
 */
#include "platform/graphics/Bitmap32.h"

#include <gtest/gtest.h>

TEST(Bitmap32, LendsItselfToAnImageAndComesBack) {
  TBitmap32 bitmap(3, 2, {0x00123456});  // transparent, but with a colour
  bitmap.SetPixel(2, 1, {0x80FF0001});
  const QImage image = bitmap.AsImage();
  EXPECT_EQ(image.pixel(2, 1), 0x80FF0001u);
  // The image uses the bitmap's own memory, so it must not outlive the bitmap.
  EXPECT_EQ(reinterpret_cast<const quint32*>(image.constBits()), bitmap.Line(0));
  const TBitmap32 back = TBitmap32::FromImage(image);
  EXPECT_TRUE(std::ranges::equal(back.Pixels(), bitmap.Pixels()));

  QImage opaque(2, 1, QImage::Format_RGB888);
  opaque.fill(Qt::red);
  EXPECT_EQ(TBitmap32::FromImage(opaque).Pixel(1, 0).Value, 0xFFFF0000u);
  EXPECT_TRUE(TBitmap32::FromImage(QImage()).IsEmpty());
  EXPECT_TRUE(TBitmap32().AsImage().isNull());
}

TEST(Bitmap32, CopiesAndMoves) {
  TBitmap32 one(4, 4, {7});
  one.SetMasterAlpha(12), one.SetOuterColor({9});
  TBitmap32 copy = one;
  copy.Clear({8});
  EXPECT_EQ(one.Pixel(3, 3).Value, 7u);
  EXPECT_EQ(copy.MasterAlpha(), 12);
  const TBitmap32 moved = std::move(copy);
  // x = -1 lies outside, which shows that the outer colour moved along.
  EXPECT_EQ(moved.PixelSafe(-1, 0).Value, 9u);
  EXPECT_TRUE(copy.IsEmpty());  // NOLINT: a moved bitmap must not keep its size without its pixels
  one = moved;
  EXPECT_EQ(one.Pixel(0, 0).Value, 8u);
}

TEST(Bitmap32, ReadsBetweenPixels) {
  TBitmap32 bitmap(2, 1, {0xFF000000});
  bitmap.SetPixel(1, 0, {0xFFFFFFFF});
  bitmap.SetOuterColor({0x00FF0000});
  const struct {
    const char* name;
    double x, y;
    quint32 expected;
  } cases[] = {
      {"middle of a pixel", 0.5, 0.5, 0xFF000000},
      {"between two", 1, 0.5, 0xFF808080},
      {"half across the edge: no red fringe", 0, 0.5, 0x80000000},
      {"beyond the edge", -0.5, 0.5, 0x00FF0000},
      {"far away", 1e300, -1e300, 0x00FF0000},
      {"nowhere", std::numeric_limits<double>::quiet_NaN(), 0, 0x00FF0000},
  };
  for (const auto& c : cases) EXPECT_EQ(bitmap.PixelBilinear(c.x, c.y).Value, c.expected) << c.name;
}
