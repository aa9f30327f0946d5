/*
 * Tests the functions that choose which pixels of a photo a box shows. A cut is given as left,
 * top, right and bottom, the last two exclusive, so that {0, 0, 1000, 800} is the whole of a 1000
 * x 800 photo. Tables of cases hold one function each to its results: a first cut, then moving,
 * zooming, pulling a side and fitting other proportions. The functions share no state; each takes
 * a cut or a photo size and returns a new cut.
 */
#include "PhotoFixture.h"
#include "document/photos/dtpCropRect.h"

using enum THitTestInfo;

// The cut takes the proportions of the box and lies in the middle: 50 x 50 gives 800 x 800 pixels,
// with (1000 - 800) / 2 = 100 left over on both sides. An odd remainder rounds down, 199 / 2 to
// 99. A box without size shows the whole photo.
TEST(CropRect, ShowsAsMuchOfThePhotoAsTheBoxAllows) {
  const struct {
    QSize Photo;
    float Width, Height;
    TCropRect Expected;
  } cases[] = {
      {{1000, 800}, 50, 50, {100, 0, 900, 800}},
      {{1000, 800}, 100, 40, {0, 200, 1000, 600}},
      {{1000, 800}, 125, 100, {0, 0, 1000, 800}},
      {{3, 1000}, 0.1F, 300, {1, 0, 1, 1000}},
      {{1000, 801}, 30, 30, {99, 0, 900, 801}},
      {{600, 400}, 0, 0, {0, 0, 600, 400}},
      {{}, 50, 50, {}},
  };
  for (const auto& each : cases)
    EXPECT_EQ(DefaultCropRect(each.Photo, each.Width, each.Height), each.Expected);
}

// The size must survive a stop at the edge: from left 100, a move by -101 ends at 0 and the cut is
// still 400 wide.
TEST(CropRect, StopsAtTheEdgesOfThePhoto) {
  const QSize photo(1000, 800);
  const TCropRect crop{100, 50, 500, 350};
  const struct {
    int X, Y;
    TCropRect Expected;
  } cases[] = {{10, -20, {110, 30, 510, 330}},
               {-100, 0, {0, 50, 400, 350}},
               {-101, -51, {0, 0, 400, 300}},
               {600, 451, {600, 500, 1000, 800}}};
  for (const auto& each : cases) EXPECT_EQ(MovedCropRect(crop, photo, each.X, each.Y), each.Expected);
}

// Negative steps zoom in, positive ones out, about the middle of the cut: 440 x 330 / 1.1 = 400 x
// 300.
TEST(CropRect, ZoomsByTenthsWithinPhotoAndQuality) {
  const QSize photo(1000, 800);
  const struct {
    const char* Case;
    TCropRect Crop;
    int Steps;
    // Smallest cut that zooming in may leave: 400 pixels would fall short of 401, so the cut
    // stays. A cut already below it may still grow.
    TFloatPoint Least;
    TCropRect Expected;
  } cases[] = {
      {"in", {100, 100, 540, 430}, -1, {}, {120, 115, 520, 415}},
      {"out", {120, 115, 520, 415}, 1, {}, {100, 100, 540, 430}},
      {"out and back in the corner", {0, 0, 400, 300}, 1, {}, {0, 0, 440, 330}},
      {"no further than the photo", {0, 100, 980, 700}, 1, {}, {0, 94, 1000, 706}},
      {"the photo's width is shown", {0, 100, 1000, 700}, 3, {}, {0, 100, 1000, 700}},
      {"smaller steps at the end", {100, 100, 121, 200}, -1, {}, {100, 104, 120, 197}},
      {"20 pixels are the least", {100, 100, 120, 200}, -2, {}, {100, 100, 120, 200}},
      {"not below good quality", {100, 100, 540, 430}, -1, {401, 0}, {100, 100, 540, 430}},
      {"but out of poor quality", {120, 115, 520, 415}, 1, {900, 700}, {100, 100, 540, 430}},
      {"two steps", {500, 400, 510, 410}, 2, {}, {500, 400, 512, 412}},
  };
  for (const auto& each : cases)
    EXPECT_EQ(ZoomedCropRect(each.Crop, photo, each.Steps, each.Least), each.Expected) << each.Case;
}

// Only the new size of the box is passed, so the scale comes from the side that was not pulled:
// 200 pixels on 20 mm are 10 per mm, and 60 mm of width need 600. Where the photo is too small,
// the other side shrinks: 200 mm would need 2000 pixels, so 1000 x 100 are taken.
TEST(CropRect, FollowsAPulledSideOfTheBox) {
  const QSize photo(1000, 800);
  const TCropRect middle{300, 300, 700, 500};  // of a box of 40 x 20 mm
  const struct {
    const char* Case;
    TCropRect Start;
    THitTestInfo Side;
    float Width, Height;
    TCropRect Expected;
  } cases[] = {
      {"wider", middle, htRight, 60, 20, {200, 300, 800, 500}},
      {"narrower", middle, htLeft, 20, 20, {400, 300, 600, 500}},
      {"higher", middle, htBottom, 40, 40, {300, 200, 700, 600}},
      {"at the edge", {600, 300, 1000, 500}, htRight, 60, 20, {400, 300, 1000, 500}},
      {"wider than the photo", middle, htLeft, 200, 20, {0, 350, 1000, 450}},
      {"higher than the photo", middle, htTop, 40, 160, {400, 0, 600, 800}},
      {"from the whole width", {0, 150, 1000, 650}, htRight, 50, 50, {100, 0, 900, 800}},
      {"from the whole height", {0, 0, 400, 800}, htRight, 50, 50, {0, 0, 800, 800}},
      {"a corner changes the scale alone", middle, htRB, 80, 40, middle},
      {"nothing is pulled", middle, htNone, 80, 20, middle},
  };
  for (const auto& each : cases)
    EXPECT_EQ(PulledCropRect(each.Start, photo, each.Side, each.Width, each.Height), each.Expected)
        << each.Case;
  // Without its photo a cut can only give way, but nothing is squeezed.
  EXPECT_EQ(PulledCropRect(middle, {}, htLeft, 20, 20), (TCropRect{400, 300, 600, 500}));
  // 800 x 200 would be needed, but no photo size permits growing, so the width stays and the
  // height drops to 400 / 4 = 100.
  EXPECT_EQ(PulledCropRect(middle, {}, htRight, 80, 20), (TCropRect{300, 350, 700, 450}));
}

// Normally the cut grows, and shifts if it meets an edge. For the slight change from 2 to 2.05 at
// the edge it stays put and loses height instead, 400 / 2.05 = 195.
TEST(CropRect, KeepsWhatWasChosenInABoxOfOtherProportions) {
  const QSize photo(1000, 800);
  const TCropRect middle{300, 300, 700, 500};
  const struct {
    const char* Case;
    TCropRect Cut;
    QSize Photo;
    float Proportions;
    TCropRect Expected;
  } cases[] = {{"wider", middle, photo, 3, {200, 300, 800, 500}},
               {"higher", middle, photo, 1, {300, 200, 700, 600}},
               {"higher than the photo", middle, photo, 0.25F, {400, 0, 600, 800}},
               {"wider at the edge", {600, 300, 1000, 500}, photo, 3, {400, 300, 1000, 500}},
               {"higher at the edge", {300, 400, 900, 800}, photo, 0.8F, {300, 50, 900, 800}},
               {"hardly wider at the edge", {600, 300, 1000, 500}, photo, 2.05F, {600, 302, 1000, 497}},
               {"a photo that is away", middle, {}, 4, {300, 350, 700, 450}},
               {"not cut yet", {}, photo, 3, {}}};
  for (const auto& each : cases)
    EXPECT_EQ(ReshapedCut(each.Cut, each.Photo, each.Proportions), each.Expected) << each.Case;
}
