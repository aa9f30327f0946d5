/*
 * Checks how bitmaps are drawn on each other: the mixing of colours, the clipping at the edges,
 * and the split of the rows among cores. Small bitmaps are compared with values worked out by
 * hand. Noise serves where a pixel from the wrong place must show.
 */
#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/TestPictures.h"

#include <gtest/gtest.h>

#include <atomic>

TEST(Draw, MixesColoursAsTheModeSays) {
  const struct {
    const char* name;
    TDrawMode mode;
    quint32 source, ground;
    int masterAlpha;
    quint32 expected;
  } cases[] = {
      {"a copy keeps what is transparent", TDrawMode::Opaque, 0x00123456, 0xFFFFFFFF, 128, 0x00123456},
      {"half on opaque ground", TDrawMode::Blend, 0x80FF0000, 0xFF0000FF, 255, 0xFF80007F},
      {"white on white stays white", TDrawMode::Merge, 0x80FFFFFF, 0xFFFFFFFF, 255, 0xFFFFFFFF},
      {"the ground keeps its alpha", TDrawMode::Blend, 0xFFFF0000, 0x400000FF, 255, 0x40FF0000},
      {"on nothing the colour stays pure", TDrawMode::Merge, 0x80FF8000, 0x00FFFFFF, 255, 0x80FF8000},
      {"alphas unite", TDrawMode::Merge, 0x80FF0000, 0x80FF0000, 255, 0xC0FF0000},
      {"half of a half", TDrawMode::Merge, 0x80FF8000, 0x00000000, 128, 0x40FF8000},
      {"nothing changes nothing", TDrawMode::Merge, 0x00FFFFFF, 0x01020304, 255, 0x01020304},
  };
  for (const auto& c : cases) {
    TBitmap32 source(5, 1, {c.source}), ground(5, 1, {c.ground});
    source.SetMasterAlpha(c.masterAlpha);
    DrawBitmap(ground, {0, 0}, source, c.mode);
    // The last of five pixels, so a loop that takes several at once must get its remainder right
    // too.
    EXPECT_EQ(ground.Pixel(4, 0).Value, c.expected) << c.name;
  }
}

TEST(Draw, LeavesOutWhatFallsOutside) {
  const TBitmap32 source = NoiseBitmap(4, 4, 1);
  const struct {
    QPoint place;
    QRect part, covered;
  } cases[] = {
      {{0, 0}, {0, 0, 4, 4}, {0, 0, 4, 4}},   {{-2, -1}, {0, 0, 4, 4}, {0, 0, 2, 3}},
      {{5, 5}, {0, 0, 4, 4}, {5, 5, 1, 1}},   {{1, 1}, {2, 2, 9, 9}, {1, 1, 2, 2}},
      {{1, 1}, {-1, -1, 3, 3}, {2, 2, 2, 2}}, {{7, 0}, {0, 0, 4, 4}, {}},
  };
  for (const auto& c : cases) {
    TBitmap32 ground(6, 6, {42});
    DrawBitmap(ground, c.place, source, c.part, TDrawMode::Opaque);
    for (int y = 0; y < 6; ++y)
      for (int x = 0; x < 6; ++x) {
        // Cutting the part must not shift the picture. In the case with the part at (-1, -1),
        // pixel (2, 2) comes from (2, 2) - (1, 1) + (-1, -1) = (0, 0).
        const QPoint from = QPoint(x, y) - c.place + c.part.topLeft();
        ASSERT_EQ(ground.Pixel(x, y).Value,
                  c.covered.contains(x, y) ? source.Pixel(from.x(), from.y()).Value : 42u)
            << x << "," << y << " of a picture at " << c.place.x() << "," << c.place.y();
      }
  }
  TBitmap32 ground(3, 3, {1});
  FillRectangle(ground, {1, 1, 9, 1}, {2});
  // From x = 1 only two of the nine pixels fit into a width of 3.
  EXPECT_EQ(std::ranges::count(ground.Pixels(), 2u), 2);
}

TEST(ParallelRows, GiveTheSamePixelsOnOneCoreAndOnAll) {
  const TBitmap32 source = NoiseBitmap(700, 900, 1);
  // Both start with the same noise, since Merge also reads the ground.
  TBitmap32 one = NoiseBitmap(700, 900, 2), all = one;
  DrawBitmap(all, {3, 5}, source, TDrawMode::Merge);
  {
    const TSingleCore alone;
    DrawBitmap(one, {3, 5}, source, TDrawMode::Merge);
  }
  EXPECT_TRUE(SamePixels(one, all));
}

TEST(ParallelRows, DoesEachRowOnceAndPassesErrorsOn) {
  // Atomic, because parts may run at the same time. A row done twice would count 2.
  std::vector<std::atomic<int>> done(5000);
  ParallelRows(5000, 5000, [&](int first, int end) {
    for (int row = first; row < end; ++row) ++done[static_cast<size_t>(row)];
  });
  EXPECT_TRUE(std::ranges::all_of(done, [](const auto& times) { return times == 1; }));
  EXPECT_THROW(ParallelRows(5000, 5000,
                            [](int first, int) {
                              // The part that starts at row 0 succeeds. The error comes from a
                              // later one and must still reach the caller.
                              if (first > 99) throw std::runtime_error("full");
                            }),
               std::runtime_error);
}
