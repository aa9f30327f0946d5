/*
 * Checks operations on whole bitmaps against simple descriptions of their results. Turns are
 * compared pixel by pixel with a formula for the new place, and running averages with a sum taken
 * afresh for each pixel. Averaging down the columns is in turn checked against averaging along
 * rows, with the turns used to exchange the sides. Channel and colour conversions are compared
 * with known values.
 */
#include "platform/graphics/Blur.h"
#include "platform/graphics/ByteMap.h"
#include "platform/graphics/Hsl.h"
#include "platform/graphics/TestPictures.h"
#include "platform/graphics/Turn.h"

#include <gtest/gtest.h>

TEST(Turn, BringsEveryPixelToItsPlace) {
  const struct {
    const char* name;
    void (*turn)(TBitmap32&);
    // Tells where a pixel goes, given the last column and row of the picture before the turn. In a
    // 70 by 33 picture, a left turn takes (0, 0) to (0, 69).
    QPoint (*place)(int x, int y, int lastX, int lastY);
  } cases[] = {
      {"left", TurnLeft, [](int x, int y, int lastX, int) { return QPoint(y, lastX - x); }},
      {"right", TurnRight, [](int x, int y, int, int lastY) { return QPoint(lastY - y, x); }},
      {"around", TurnAround, [](int x, int y, int lastX, int lastY) { return QPoint(lastX - x, lastY - y); }},
      {"mirror", MirrorBitmap, [](int x, int y, int lastX, int) { return QPoint(lastX - x, y); }},
      {"flip", FlipBitmap, [](int x, int y, int, int lastY) { return QPoint(x, lastY - y); }},
  };
  for (const auto& c : cases)
    for (const QSize size : {QSize(70, 33), QSize(1, 5), QSize(0, 0)}) {
      const TBitmap32 before = NoiseBitmap(size.width(), size.height(), 1);
      TBitmap32 after = before;
      c.turn(after);
      ASSERT_EQ(after.Pixels().size(), before.Pixels().size());
      for (int y = 0; y < before.Height(); ++y)
        for (int x = 0; x < before.Width(); ++x) {
          const QPoint place = c.place(x, y, before.Width() - 1, before.Height() - 1);
          // Must come before the pixel is read, as a turn that failed to exchange the sides would
          // lead outside the bitmap.
          ASSERT_TRUE(after.Bounds().contains(place)) << c.name;
          ASSERT_EQ(after.Pixel(place.x(), place.y()), before.Pixel(x, y)) << c.name;
        }
    }
}

TEST(ByteMap, HoldsOneChannelAndLeavesTheOthers) {
  TBitmap32 bitmap(3, 2, {0x01020304});
  // Byte 5 is the last of the 3 by 2 map, which is pixel (2, 1).
  EXPECT_EQ(ReadChannel(bitmap, TChannel::Blue).Bytes[5], 4);
  EXPECT_EQ(ReadChannel(bitmap, TChannel::Alpha).Bytes[5], 1);
  WriteChannel(bitmap, TChannel::Alpha, TByteMap(3, 2, 200));
  WriteChannel(bitmap, TChannel::Green, TByteMap(3, 2, 0));
  // Alpha 200 is 0xC8 and green is now 0, while red 2 and blue 4 are as before.
  EXPECT_EQ(bitmap.Pixel(2, 1).Value, 0xC8020004u);
}

TEST(Blur, RunningAverageIsTheAverageOfItsWindow) {
  std::vector<quint32> source(300);
  for (size_t i = 0; i < source.size(); ++i) source[i] = static_cast<quint32>(i * 7919 % 65281);
  for (const int width : {1, 2, 3, 10, 299, 300, 4000})
    for (const int ahead : {0, width / 2, width - 1}) {
      std::vector<quint32> target(source.size());
      RunningAverage(source, target, width, ahead);
      for (int i = 0; i < 300; ++i) {
        quint64 sum = 0;
        // The window ends ahead places after i and holds width places. Those outside the row count
        // as zero, yet the divisor stays width: for width 3, ahead 1 and i = 0 the sum is 0 +
        // 7919, and the result 2639, rounded down.
        for (int j = std::max(i + ahead - width + 1, 0); j <= std::min(i + ahead, 299); ++j)
          sum += source[static_cast<size_t>(j)];
        ASSERT_EQ(target[static_cast<size_t>(i)], sum / static_cast<quint64>(width))
            << width << " " << ahead << " " << i;
      }
    }
}

TEST(Blur, ColumnsAreAveragedLikeRows) {
  // A right turn moves (x, y) to (lastY - y, x), and the mirror then makes it (y, x), so rows and
  // columns change places. Doing it twice restores the picture.
  const auto exchangeSides = [](TBitmap32& bitmap) { TurnRight(bitmap), MirrorBitmap(bitmap); };
  TBitmap32 source(13, 7);
  for (int i = 0; i < 13 * 7; ++i)
    source.Pixels()[static_cast<size_t>(i)] = static_cast<quint32>(i * 7919 % 65281);
  for (const int width : {1, 3, 6, 7, 20, 200})
    for (const int ahead : {0, width / 2, width - 1}) {
      TBitmap32 down(13, 7), turned = source, expected(7, 13);
      RunningAverageDown(source, down, width, ahead);
      exchangeSides(turned);
      // All 91 pixels go in as one row, so the window runs on from the foot of one column into the
      // top of the next. Averaging down is expected to do the same.
      RunningAverage(turned.Pixels(), expected.Pixels(), width, ahead);
      exchangeSides(expected);
      EXPECT_TRUE(std::ranges::equal(expected.Pixels(), down.Pixels())) << width << " " << ahead;
    }
}

TEST(Hsl, GoesThereAndBack) {
  for (const quint32 color : {0xFF000000u, 0xFFFFFFFFu, 0xFF808080u, 0xFFFF0000u, 0xFF00FF00u, 0xFF0000FFu,
                              0xFF123456u, 0xFFFEDCBAu, 0xFFA56D53u, 0xFF01FF7Fu})
    EXPECT_EQ(FromHsl(ToHsl({color})).Value, color) << std::hex << color;
  const THsl red = ToHsl({0xFFFF0000});
  // Hue goes round once from 0 to 1: half a turn from red is cyan, and a hue of 1 is red again.
  EXPECT_EQ(FromHsl({red.Hue + 0.5f, red.Saturation, red.Lightness}, 9).Value, 0x0900FFFFu);
  EXPECT_EQ(FromHsl({1, 1, 0.5f}).Value, 0xFFFF0000u);
}
