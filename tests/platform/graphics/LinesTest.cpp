/*
 * Draws hairlines, stippled lines and canvas shapes onto tiny white bitmaps and compares them with
 * rows of text, one character for each pixel, so that a wrong picture can be read straight from
 * the failure message. A blended pixel turns into a plus and fails the match, which is how
 * crispness is checked. The last test compares two drawings with each other instead.
 */
#include "platform/graphics/Canvas.h"
#include "platform/graphics/Lines.h"

#include <gtest/gtest.h>

namespace {

constexpr TColor32 White{0xFFFFFFFF}, Black{0xFF000000};

/// One text line for each row: "#" black, "." white, "+" between.
QStringList Shown(const TBitmap32& bitmap) {
  QStringList rows;
  for (int y = 0; y < bitmap.Height(); ++y) {
    rows.append(QString());
    for (int x = 0; x < bitmap.Width(); ++x) {
      const TColor32 pixel = bitmap.Pixel(x, y);
      rows.last() += pixel == White ? u'.' : pixel == Black ? u'#' : u'+';
    }
  }
  return rows;
}

TEST(Lines, HairlinesOnWholeNumbersAreCrisp) {
  TBitmap32 bitmap(6, 5, White);
  DrawHairlines(bitmap, {{{1, 1}, {4, 1}, {4, 3}, {1, 3}}}, true, Black);
  EXPECT_EQ(Shown(bitmap), (QStringList{"......", ".####.", ".#..#.", ".####.", "......"}));
}

TEST(Lines, StipplesFollowTheirPattern) {
  const struct {
    const char* name;
    TContour contour;
    bool closed;
    // Holds pattern, step and offset. The step is in pattern entries for each pixel: at 0.5 each
    // colour fills two pixels, and an offset of 0.5 entries skips one of them. A step of 40 is
    // expected to act like 1. Pixel x reaches from x - 0.5 to x + 0.5, so the lines cover all
    // twelve.
    TStipple stipple;
    QString expected;
  } cases[] = {
      {"two pixels each", {{-0.5, 0}, {11.5, 0}}, false, {{Black, White}, 0.5, 0}, "##..##..##.."},
      {"begun within", {{-0.5, 0}, {11.5, 0}}, false, {{Black, White}, 0.5, 0.5}, "#..##..##..#"},
      {"colours in a row",
       {{-0.5, 0}, {11.5, 0}},
       false,
       {{Black, Black, Black, White}, 1, -1},
       ".###.###.###"},
      {"never finer than a pixel", {{-0.5, 0}, {11.5, 0}}, false, {{Black, White}, 40, 0}, "#.#.#.#.#.#."},
      {"a single point", {{3, 0}}, true, {{Black}, 1, 0}, "...#........"},
      {"no pattern", {{-0.5, 0}, {11.5, 0}}, false, {}, "............"},
  };
  for (const auto& c : cases) {
    TBitmap32 bitmap(12, 1, White);
    DrawStippled(bitmap, {c.contour}, c.closed, c.stipple);
    EXPECT_EQ(Shown(bitmap).first(), c.expected) << c.name;
  }
}

TEST(Canvas, LeavesOutTheLastPixelAndTheFarEdges) {
  const struct {
    const char* name;
    void (*draw)(TCanvas& canvas);
    QStringList expected;
  } cases[] = {
      {"line to the right",
       [](TCanvas& c) {
         c.Line({1, 1}, {4, 1});
       },
       {"......", ".###..", "......", "......"}},
      {"line to the left",
       [](TCanvas& c) {
         c.Line({4, 1}, {1, 1});
       },
       {"......", "..###.", "......", "......"}},
      {"line down",
       [](TCanvas& c) {
         c.Line({1, 0}, {1, 3});
       },
       {".#....", ".#....", ".#....", "......"}},
      {"frame",
       [](TCanvas& c) {
         c.Rectangle({1, 0, 4, 3});
       },
       {".####.", ".#..#.", ".####.", "......"}},
      {"filled without a pen",
       [](TCanvas& c) {
         c.NoPen(), c.SetBrush({0}), c.Rectangle({1, 0, 4, 3});
       },
       {".####.", ".####.", ".####.", "......"}},
      {"plain fill",
       [](TCanvas& c) {
         c.Fill({4, 2, 9, 9}, {0});
       },
       {"......", "......", "....##", "....##"}},
  };
  for (const auto& c : cases) {
    TBitmap32 bitmap(6, 4, White);
    // The image shares the bitmap's pixels, so what the painter draws is read back from the
    // bitmap.
    QImage image = bitmap.AsImage();
    QPainter painter(&image);
    {
      // The inner block ends the canvas before the painter it was given is ended.
      TCanvas canvas(painter);
      canvas.SetPen({0});
      canvas.NoBrush();
      c.draw(canvas);
    }
    painter.end();
    EXPECT_EQ(Shown(bitmap), c.expected) << c.name;
  }
}

}  // namespace

TEST(Lines, AStippleTakesNoTimeForWhatIsNotSeenAndKeepsItsStep) {
  const TStipple stipple{.Pattern = {{0xFFFF0000}, {0xFFFF0000}, {0xFF0000FF}, {0xFF0000FF}}, .Step = 1};
  TBitmap32 near(20, 3), far(20, 3);
  DrawStippled(near, {{{-4, 1}, {24, 1}}}, false, stipple);
  // Both starts are multiples of the four-pixel pattern, so both lines reach column 0 in the same
  // phase. Stepping through billions of unseen pixels would stall the test.
  DrawStippled(far, {{{-4e9, 1}, {4e9, 1}}}, false, stipple);
  EXPECT_TRUE(std::ranges::equal(near.Pixels(), far.Pixels()));
}
