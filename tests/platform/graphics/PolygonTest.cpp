#include "platform/graphics/Polygon.h"

#include <gtest/gtest.h>

namespace {

TContour Rectangle(double left, double top, double right, double bottom) {
  return {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
}

TBitmap32 Filled(const TPolygon& polygon, TFillRule rule = TFillRule::NonZero, int size = 10) {
  TBitmap32 bitmap(size, size);
  FillPolygon(bitmap, polygon, rule, {0xFFFF0000});
  return bitmap;
}

int Covered(const TBitmap32& bitmap) {
  int sum = 0;
  for (const quint32 pixel : bitmap.Pixels()) sum += TColor32{pixel}.Alpha();
  return sum;
}

TEST(Polygon, EdgesAreSmoothAndTheColourIsWhole) {
  const TBitmap32 bitmap = Filled({Rectangle(2, 3, 5.5, 6)});
  EXPECT_EQ(TColor32{0xFFFF0000}, bitmap.Pixel(2, 3));
  EXPECT_EQ(TColor32{0xFFFF0000}, bitmap.Pixel(4, 5));
  EXPECT_EQ(0, bitmap.Pixel(1, 3).Alpha());
  EXPECT_EQ(0, bitmap.Pixel(2, 6).Alpha());
  EXPECT_NEAR(128, bitmap.Pixel(5, 4).Alpha(), 1);
  EXPECT_EQ(255, bitmap.Pixel(5, 4).Red()) << "transparent ground must not darken the edge";
}

TEST(Polygon, TheRuleDecidesWhereContoursOverlap) {
  const TPolygon twice{Rectangle(1, 1, 9, 9), Rectangle(3, 3, 6, 6)};
  EXPECT_EQ(255, Filled(twice).Pixel(4, 4).Alpha());
  EXPECT_EQ(0, Filled(twice, TFillRule::EvenOdd).Pixel(4, 4).Alpha());
}

TEST(Polygon, WhatLiesOutsideIsCutOff) {
  EXPECT_EQ(100 * 255, Covered(Filled({Rectangle(-30000, -30000, 30000, 30000)})));
  EXPECT_EQ(100 * 255, Covered(Filled({Rectangle(-1e12, -1e12, 1e12, 1e12)})));
  EXPECT_EQ(0, Covered(Filled({Rectangle(-20, -20, -1, 30)})));
  EXPECT_EQ(0, Covered(Filled({{}, {{5, 5}}})));
}

TEST(Polygon, MorePointsThanTheRasteriserTakesAtOnce) {
  constexpr int size = 400;
  TPolygon chequered;
  for (int y = 0; y < size; y += 2)
    for (int x = 0; x < size; x += 2) chequered.push_back(Rectangle(x, y, x + 1, y + 1));
  const TBitmap32 board = Filled(chequered, TFillRule::NonZero, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x)
      ASSERT_EQ(x % 2 == 0 && y % 2 == 0 ? 255 : 0, board.Pixel(x, y).Alpha()) << x << ", " << y;

  TContour comb{{400, 20}, {0, 20}};
  for (int i = 0; i < 40000; ++i) comb.push_back({i / 100.0, i % 2 == 0 ? 0.25 : 9.75});
  const TBitmap32 teeth = Filled({comb}, TFillRule::NonZero, size);
  EXPECT_EQ(255, teeth.Pixel(200, 15).Alpha());
  EXPECT_NEAR(128, teeth.Pixel(200, 5).Alpha(), 20);
}

TEST(Polygon, CoverageComesInRuns) {
  TBitmap32 drawn(10, 10);
  const TPolygon triangle{{{1, 1}, {9, 2}, {3, 8.5}}};
  PolygonCoverage(triangle, TFillRule::NonZero, {0, 0, 10, 5},
                  [&](int x, int y, std::span<const uchar> coverage) {
                    for (const uchar alpha : coverage)
                      drawn.SetPixel(x++, y, TColor32::FromArgb(alpha, 255, 0, 0));
                  });
  const TBitmap32 expected = Filled(triangle);
  for (int y = 0; y < 10; ++y)
    for (int x = 0; x < 10; ++x)
      ASSERT_EQ(y < 5 ? expected.Pixel(x, y).Alpha() : 0, drawn.Pixel(x, y).Alpha());
}

TEST(Polygon, OutlinesFollowTheCorners) {
  const TBitmap32 frame = Filled(OutlinePolygon({Rectangle(2, 2, 8, 8)}, 2, true));
  EXPECT_EQ((64 - 16) * 255, Covered(frame));
  EXPECT_EQ(255, frame.Pixel(1, 1).Alpha()) << "a right angle stays sharp";
  EXPECT_EQ(12 * 255, Covered(Filled(OutlinePolygon({{{2, 5}, {8, 5}}}, 2, false))));
}

}  // namespace
