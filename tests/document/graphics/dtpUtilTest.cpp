#include "document/graphics/LineLibrary.h"
#include "document/graphics/dtpUtil.h"

#include <gtest/gtest.h>

TEST(dtpGraphics, RectanglesThatTouchOverlap) {
  const struct {
    TFloatRect a, b;
    bool overlaps;
    TFloatRect overlap;
  } cases[] = {
      {{0, 0, 10, 10}, {5, 2, 20, 8}, true, {5, 2, 10, 8}},
      {{0, 0, 10, 10}, {10, 0, 20, 10}, true, {10, 0, 10, 10}},
      {{0, 0, 10, 10}, {11, 0, 20, 10}, false, {}},
  };
  for (const auto& c : cases) {
    TFloatRect overlap{1, 2, 3, 4};
    EXPECT_EQ(IntersectRect(overlap, c.a, c.b), c.overlaps);
    EXPECT_EQ(overlap, c.overlap);
  }
  EXPECT_EQ(InflateRect(OffsetRect({0, 0, 4, 4}, 1, 2), 1, 0.5F), (TFloatRect{0, 1.5F, 6, 6.5F}));
  EXPECT_EQ(RoundPoint({2.5, -3.5}), QPoint(2, -4));
  EXPECT_EQ(SetAlpha({0x80112233}, 300).Value, 0xFF112233u);
  EXPECT_EQ(SetAlpha({0x80112233}, -1).Value, 0x00112233u);
}

TEST(dtpUtil, ShadowsKeepTheirStrengthAndSoftenTheirEdge) {
  TBitmap32 shape(60, 60);
  for (int y = 20; y < 40; ++y)
    for (int x = 20; x < 40; ++x) shape.SetPixel(x, y, {0xFF123456});
  AlphaShr16Intensity(shape, 1);
  EXPECT_EQ(shape.Pixel(30, 30).Value, 65280u);
  BlurRecursive(shape, 4);
  AlphaShl16Color(shape, {0x99ABCDEF});
  EXPECT_EQ(shape.Pixel(30, 30).Value, 0xFFABCDEFu);
  EXPECT_NEAR(shape.Pixel(20, 30).Alpha(), 145, 10) << "half a pixel inside the edge";
  EXPECT_LT(shape.Pixel(12, 30).Alpha(), 10);
  // The soft edge lies around the old one on all sides alike.
  for (int i = 0; i < 60; ++i) {
    EXPECT_NEAR(shape.Pixel(i, 30).Alpha(), shape.Pixel(59 - i, 30).Alpha(), 1) << i;
    EXPECT_NEAR(shape.Pixel(i, 30).Alpha(), shape.Pixel(30, i).Alpha(), 1) << i;
  }
}

TEST(dtpUtil, BlurWidthsFollowTheRoundedRadius) {
  const struct {
    const char* name;
    void (*soften)(TBitmap32&, double);
    double radius;
    int reach;  // pixels in a row that one bright pixel touches
  } cases[] = {
      {"nothing below 2", BlurRecursive, 1.4, 1},
      {"2 counts as 3", BlurRecursive, 2, 9},
      {"5", BlurRecursive, 5, 17},
      {"nothing below 2", Feather, 1.4, 1},
      {"4 becomes 5", Feather, 4, 5},
      {"nonsense", Feather, -1e300, 1},
  };
  for (const auto& c : cases) {
    TBitmap32 bitmap(41, 41);
    bitmap.SetPixel(20, 20, {60000});
    c.soften(bitmap, c.radius);
    const int reach = static_cast<int>(41 - std::count(bitmap.Line(20), bitmap.Line(20) + 41, 0u));
    EXPECT_EQ(reach, c.reach) << c.name;
  }
}

TEST(dtpUtil, RollsAllRowsAsOneLine) {
  const struct {
    int dx, dy;
    std::vector<quint32> expected;
  } cases[] = {
      {0, 0, {1, 2, 3, 4, 5, 6}},  {1, 0, {0, 1, 2, 3, 4, 5}}, {1, 1, {0, 0, 0, 0, 1, 2}},
      {-1, 0, {2, 3, 4, 5, 6, 0}}, {0, 2, {0, 0, 0, 0, 0, 0}}, {0, 9, {1, 2, 3, 4, 5, 6}},
  };
  for (const auto& c : cases) {
    TBitmap32 bitmap(3, 2);
    std::ranges::copy(std::initializer_list<quint32>{1, 2, 3, 4, 5, 6}, bitmap.Pixels().begin());
    Roll(bitmap, c.dx, c.dy);
    EXPECT_TRUE(std::ranges::equal(bitmap.Pixels(), c.expected)) << c.dx << " " << c.dy;
  }
}

TEST(dtpUtil, LayersShowWhereTheUpperIsTransparent) {
  TBitmap32 upper(2, 1, {0xFFFF0000});
  upper.SetPixel(1, 0, {0x00FF0000});
  const TBitmap32 under(2, 1, {0x800000FF});
  MergeLayers(upper, TBitmap32(3, 1), 255);
  EXPECT_EQ(upper.Pixel(1, 0).Value, 0x00FF0000u) << "another size";
  MergeLayers(upper, under, 255);
  EXPECT_EQ(upper.Pixel(0, 0).Value, 0xFFFF0000u);
  EXPECT_EQ(upper.Pixel(1, 0).Value, 0x800000FFu);
  EXPECT_FALSE(IsBitmapSingleColor(upper, {0xFFFF0000}));
  EXPECT_TRUE(IsBitmapSingleColor(under, {0x800000FF}));
  EXPECT_TRUE(IsBitmapSingleColor({}, {}));
}

TEST(dtpUtil, MeasuresToTheNearestPlaceOfALine) {
  EXPECT_EQ(LineDistanceSquared({5, 5}, {0, 0}, {10, 0}), 25);
  EXPECT_EQ(LineDistanceSquared({5, 5}, {0, 0}, {0, 0}), 50);
  EXPECT_EQ(LineDistanceSquared({13, 4}, {0, 0}, {10, 0}), 25);
}

TEST(dtpUtil, SharesWholeUnitsEvenly) {
  EXPECT_EQ(CreateDivision(10, 3), (std::vector{0, 3, 6, 10}));
  EXPECT_EQ(CreateDivision(10, 4), (std::vector{0, 2, 5, 7, 10}));
}

TEST(LineLibrary, APointIsNearBetweenTheEndsAlone) {
  const struct {
    QPoint Point, From, To;
    bool IsNear;
  } cases[] = {{{5, 9}, {0, 5}, {10, 5}, true},   {{5, 10}, {0, 5}, {10, 5}, false},
               {{11, 5}, {0, 5}, {10, 5}, false}, {{5, 5}, {2, 10}, {0, 0}, true},
               {{6, 5}, {2, 10}, {0, 0}, false},  {{2, 11}, {0, 0}, {2, 10}, false},
               {{1, 1}, {1, 1}, {1, 1}, false}};
  for (const auto& c : cases) EXPECT_EQ(c.IsNear, LineLibrary::NearLine(c.Point, c.From, c.To)) << &c - cases;
}
