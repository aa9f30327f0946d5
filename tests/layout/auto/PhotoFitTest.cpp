#include "layout/auto/PhotoFit.h"

#include <gtest/gtest.h>

namespace {

constexpr TPageData SquareCells{.LayoutArea = {},
                                .VisibleArea = {0, 0, 1000, 1000},
                                .RasterWidth = 50,
                                .RasterHeight = 50,
                                .OffsetArea = {},
                                .Dpi = 254};

TPhotoFit FitOf(std::initializer_list<TPhotoFitInfo> infos) {
  TPhotoFit fit;
  for (const TPhotoFitInfo& info : infos) fit.AddPhoto(info);
  return fit;
}

TEST(PhotoFit, ScoresAPhotoInABox) {
  const struct {
    const char* Name;
    TInputImage Photo;
    int Width, Height;
    bool Fits;
    double Measure;
    bool GoodResolution = true;
  } cases[] = {{"upright in upright", {2000, 3000, 0}, 100, 150, true, 1},
               {"upright in a square", {2000, 3000, 0}, 100, 100, false, 2.25},
               {"very tall", {1000, 4000, 0}, 50, 100, true, 4},
               {"square in a wide box", {2000, 2000, 0}, 200, 100, false, 4},
               {"square, a little cut", {2000, 2000, 0}, 125, 100, true, 1.5625},
               {"across in a square", {2400, 2000, 0}, 100, 100, false, 1.44},
               {"across in twice as wide", {3000, 2000, 0}, 200, 100, true, 16.0 / 9},
               {"panorama", {6000, 2000, 0}, 150, 100, true, 4},
               {"just enough pixels", {300, 200, 0}, 300, 200, true, 1},
               {"too few pixels", {297, 198, 0}, 300, 200, true, 1, false},
               {"empty box", {0, 0, -1}, 100, 150, true, 1},
               {"empty sliver", {0, 0, -1}, 100, 400, false, 4},
               {"unreadable photo", {0, 0, 3}, 150, 100, true, 1}};
  for (const auto& c : cases) {
    const TPhotoFitInfo info = TPhotoFit::GetInfo(c.Photo, {0, 0, c.Width, c.Height}, SquareCells, 0);
    EXPECT_EQ(info.IsFitting, c.Fits) << c.Name;
    EXPECT_NEAR(info.AspectRatioMeasure, c.Measure, 1e-9) << c.Name;
    EXPECT_EQ(info.GoodResolution, c.GoodResolution) << c.Name;
  }
}

TEST(PhotoFit, CountsTheVisiblePartOfABox) {
  const auto isVisible = [](int left, int perMille) {
    return TPhotoFit::GetInfo({}, {left, 0, left + 100, 100}, SquareCells, perMille).ValidIntersectionArea;
  };
  EXPECT_TRUE(isVisible(-5, 950));
  EXPECT_FALSE(isVisible(-6, 950));
  EXPECT_FALSE(isVisible(2000, 1));
  EXPECT_TRUE(isVisible(2000, 0));
}

TEST(PhotoFit, WhatIsCutOffAboveIsMissedMost) {
  const QList<TInputImage> photos{{2000, 3000, 7}, {3000, 2000, 8}};
  const struct {
    const char* Name;
    TLayoutBoxInfo Box;
    double Missing;
  } cases[] = {{"whole", {0, {100, 100, 300, 400}, 7}, 0},
               {"a little cut", {0, {100, 100, 300, 350}, 7}, 0},
               {"heads cut off", {0, {100, 100, 300, 250}, 7}, 2 * 0.3},
               {"sides cut off", {0, {100, 100, 250, 300}, 8}, 0.3},
               {"half beyond the upper edge", {0, {100, -150, 300, 150}, 7}, 2 * 0.3},
               {"half beyond a side", {0, {900, 100, 1100, 400}, 7}, 0.3},
               {"beyond a corner", {0, {1100, 1100, 1300, 1400}, 7}, 0.8},
               {"empty box", {0, {0, 0, 1000, 10}, -1}, 0}};
  for (const auto& c : cases) {
    TGentlestLayout layout(photos, {0, 0, 1000, 1000});
    EXPECT_TRUE(layout.Offer({c.Box}));
    EXPECT_FALSE(layout.Offer({})) << "no layout was found";
    EXPECT_NEAR(layout.Missing(), c.Missing, 1e-9) << c.Name;
  }
}

TEST(PhotoFit, JudgesSeveralPhotosTogether) {
  const TPhotoFit muchCut = FitOf({{true, true, true, 1}, {true, true, true, 3}});
  EXPECT_FALSE(muchCut.IsValid(false));
  EXPECT_TRUE(muchCut.IsValid(true));
  EXPECT_FALSE(FitOf({{false, true, true, 3}}).IsValid(true));
  EXPECT_TRUE(TPhotoFit().IsValid(false));

  const TPhotoFit bestFirst[] = {FitOf({{true, true, true, 1}}), FitOf({{true, true, false, 1}}),
                                 FitOf({{false, true, true, 1}}), FitOf({{true, true, true, 1.1}}),
                                 FitOf({{true, false, true, 1}})};
  for (int i = 0; i < 5; ++i)
    for (int j = 0; j < 5; ++j) EXPECT_EQ(bestFirst[i].Compare(bestFirst[j]), (i < j) - (i > j)) << i << j;
}

}  // namespace
