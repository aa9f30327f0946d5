/*
 * Fills polygons on small bitmaps and checks coverage through the alpha of the pixels. Most
 * expected values follow from plain geometry: a whole pixel counts 255, and a partly covered one
 * its share of that. Outlines are first turned into polygons and then go through the same filling.
 * Further tests compare the fill with the coverage callback, and a fill on one core with a fill on
 * all.
 */
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Polygon.h"
#include "platform/graphics/TestPictures.h"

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

// Measures area: the sum divided by 255 is the number of covered pixels, with partly covered ones
// counted by their share.
int Covered(const TBitmap32& bitmap) {
  int sum = 0;
  for (const quint32 pixel : bitmap.Pixels()) sum += TColor32{pixel}.Alpha();
  return sum;
}

TEST(Polygon, EdgesAreSmoothAndTheColourIsWhole) {
  // Pixel x spans x to x + 1, so the right edge at 5.5 covers half of column 5, which gives alpha
  // 128.
  const TBitmap32 bitmap = Filled({Rectangle(2, 3, 5.5, 6)});
  EXPECT_EQ(TColor32{0xFFFF0000}, bitmap.Pixel(2, 3));
  EXPECT_EQ(TColor32{0xFFFF0000}, bitmap.Pixel(4, 5));
  EXPECT_EQ(0, bitmap.Pixel(1, 3).Alpha());
  EXPECT_EQ(0, bitmap.Pixel(2, 6).Alpha());
  EXPECT_NEAR(128, bitmap.Pixel(5, 4).Alpha(), 1);
  EXPECT_EQ(255, bitmap.Pixel(5, 4).Red()) << "transparent ground must not darken the edge";
}

TEST(Polygon, TheRuleDecidesWhereContoursOverlap) {
  // Both contours run the same way round, so the inner square is wound twice: filled under
  // NonZero, empty under EvenOdd.
  const TPolygon twice{Rectangle(1, 1, 9, 9), Rectangle(3, 3, 6, 6)};
  EXPECT_EQ(255, Filled(twice).Pixel(4, 4).Alpha());
  EXPECT_EQ(0, Filled(twice, TFillRule::EvenOdd).Pixel(4, 4).Alpha());
}

TEST(Polygon, WhatLiesOutsideIsCutOff) {
  EXPECT_EQ(100 * 255, Covered(Filled({Rectangle(-30000, -30000, 30000, 30000)})));
  // These corners are far beyond 32-bit integers, so they must be cut before any such conversion.
  EXPECT_EQ(100 * 255, Covered(Filled({Rectangle(-1e12, -1e12, 1e12, 1e12)})));
  EXPECT_EQ(0, Covered(Filled({Rectangle(-20, -20, -1, 30)})));
  EXPECT_EQ(0, Covered(Filled({{}, {{5, 5}}})));
}

TEST(Polygon, TakesAnyNumberOfPoints) {
  constexpr int size = 400;
  TPolygon chequered;
  for (int y = 0; y < size; y += 2)
    for (int x = 0; x < size; x += 2) chequered.push_back(Rectangle(x, y, x + 1, y + 1));
  const TBitmap32 board = Filled(chequered, TFillRule::NonZero, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x)
      ASSERT_EQ(x % 2 == 0 && y % 2 == 0 ? 255 : 0, board.Pixel(x, y).Alpha()) << x << ", " << y;

  TContour comb{{400, 20}, {0, 20}};
  // Neighbouring points lie a hundredth of a pixel apart. Row 15 is below all the teeth and solid;
  // in row 5 the slopes leave about (5.5 - 0.25) / 9.5 of the area, roughly 0.55, or alpha 141.
  for (int i = 0; i < 40000; ++i) comb.push_back({i / 100.0, i % 2 == 0 ? 0.25 : 9.75});
  const TBitmap32 teeth = Filled({comb}, TFillRule::NonZero, size);
  EXPECT_EQ(255, teeth.Pixel(200, 15).Alpha());
  EXPECT_NEAR(128, teeth.Pixel(200, 5).Alpha(), 40) << "a hundred teeth in each pixel";
}

TEST(Polygon, CoverageComesInRuns) {
  TBitmap32 drawn(10, 10);
  const TPolygon triangle{{{1, 1}, {9, 2}, {3, 8.5}}};
  PolygonCoverage(triangle, TFillRule::NonZero, {0, 0, 10, 5},
                  [&](int x, int y, std::span<const uchar> coverage) {
                    // A run holds neighbouring pixels of one row from x on. Pixels never reported
                    // keep alpha 0, which the comparison below relies on, as it does on rows 5 to
                    // 9 being cut off.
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
  // The outline reaches one pixel to each side: 8 by 8 outside, 4 by 4 left free within. The open
  // line below covers 6 by 2, so its ends add nothing.
  EXPECT_EQ((64 - 16) * 255, Covered(frame));
  EXPECT_EQ(255, frame.Pixel(1, 1).Alpha()) << "a right angle stays sharp";
  EXPECT_EQ(12 * 255, Covered(Filled(OutlinePolygon({{{2, 5}, {8, 5}}}, 2, false))));
}

/// The distance from a point to the nearest place of a closed contour.
double DistanceTo(const TContour& contour, QPointF point) {
  double least = 1e9;
  for (size_t i = 0; i < contour.size(); ++i) {
    const QPointF from = contour[i], way = contour[(i + 1) % contour.size()] - from;
    // Where along the edge the point falls, 0 to 1 within it; the clamp moves anything beyond to
    // the nearer end. Neighbouring points must differ, as the squared length of the edge is the
    // divisor.
    const double share = QPointF::dotProduct(point - from, way) / QPointF::dotProduct(way, way);
    const QPointF apart = point - from - way * std::clamp(share, 0.0, 1.0);
    least = std::min(least, std::hypot(apart.x(), apart.y()));
  }
  return least;
}

TEST(Polygon, OutlinesReachHalfTheirWidthEvenWhereTheyAreThickerThanTheShape) {
  for (const double radius : {5.0, 15.0, 30.0})
    for (const double width : {1.0, 8.0, 24.0}) {
      TContour circle;
      for (int i = 0; i < 40; ++i)
        circle.push_back({50 + radius * std::cos(i * M_PI / 20), 50 + radius * std::sin(i * M_PI / 20)});
      const TBitmap32 ring = Filled(OutlinePolygon({circle}, width, true), TFillRule::NonZero, 100);
      for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 100; ++x) {
          // Negative within the outline, positive outside. The 0.8 allows for pixels that the
          // border crosses, since half a pixel's diagonal is about 0.71. With radius 5 and width
          // 24 the middle lies about 5 - 12 = -7, so no hole may remain there.
          const double outside = DistanceTo(circle, {x + 0.5, y + 0.5}) - width / 2;
          const int alpha = ring.Pixel(x, y).Alpha();
          ASSERT_TRUE(outside > -0.8 || alpha == 255) << radius << " " << width << " at " << x << "," << y;
          ASSERT_TRUE(outside < 0.8 || alpha == 0) << radius << " " << width << " at " << x << "," << y;
        }
    }
}

TEST(Polygon, GivesTheSamePixelsOnOneCoreAndOnAll) {
  TPolygon rays;
  for (int i = 0; i < 300; ++i)
    rays.push_back({{600, 500}, {600 + 900 * std::cos(i), 500 + 900 * std::sin(i)}, {0.7 * i, 3.3 * i}});
  for (const TFillRule rule : {TFillRule::EvenOdd, TFillRule::NonZero}) {
    const TBitmap32 all = Filled(rays, rule, 1100);
    // Must be made after the first picture and live through the second. It ends with each pass, so
    // the next rule again starts without it.
    const TSingleCore alone;
    EXPECT_TRUE(SamePixels(all, Filled(rays, rule, 1100)));
  }
}

}  // namespace
