/*
 * Converts small bitmaps between colour profiles and checks the channels, the untouched alpha and
 * the refusal of profiles that do not fit.
 */
#include "platform/images/Icc.h"
#include "support/Profiles.h"

#include <gtest/gtest.h>
#include <lcms2.h>

TEST(Icc, ConvertsColorsAndKeepsAlpha) {
  TBitmap32 bitmap(2, 1, TColor32::FromArgb(77, 128, 128, 128));
  bitmap.SetPixel(1, 0, TColor32::FromArgb(255, 100, 200, 100));
  ASSERT_TRUE(ConvertColors(bitmap, WideProfile(), SrgbProfile()));
  const TColor32 grey = bitmap.Pixel(0, 0), green = bitmap.Pixel(1, 0);
  EXPECT_EQ(grey.Alpha(), 77);
  EXPECT_NEAR(grey.Red(), 128, 2);
  EXPECT_NEAR(grey.Blue(), 128, 2);
  // The wide profile's green is stronger than the same numbers in sRGB, so red must fall, while
  // neutral grey stays put.
  EXPECT_LT(green.Red(), 60);
  EXPECT_NEAR(green.Green(), 201, 4);
}

TEST(Icc, GivesGreysTheirBrightnessAndKeepsAlpha) {
  TBitmap32 bitmap(256, 40);
  for (int y = 0; y < 40; ++y)
    for (int grey = 0; grey < 256; ++grey)
      bitmap.SetPixel(grey, y, TColor32::FromArgb(200 + y, grey, grey, grey));
  ASSERT_TRUE(ConvertColors(bitmap, GreyProfileOf(1), SrgbProfile()));
  // The source is linear, so the sRGB curve lifts the dark tones: 16 / 255 becomes about 0.278, or
  // 71. Row 30 carries alpha 200 + 30.
  for (const auto& [linear, seen] : {std::pair{0, 0}, {16, 71}, {128, 188}, {255, 255}}) {
    const TColor32 color = bitmap.Pixel(linear, 30);
    EXPECT_EQ(color.Alpha(), 230);
    for (const int channel : {color.Red(), color.Green(), color.Blue()}) EXPECT_NEAR(channel, seen, 1);
  }
}

TEST(Icc, LeavesThePictureWhereAProfileDoesNotFit) {
  const TColor32 color = TColor32::FromArgb(255, 1, 2, 3);
  TBitmap32 bitmap(1, 1, color);
  const QByteArray grey = GreyProfileOf(2.2);
  EXPECT_FALSE(ConvertColors(bitmap, "damaged", SrgbProfile()));
  // The pixel's channels differ, unlike the greys that this kind of profile converts above; a
  // refusal must leave it unchanged.
  EXPECT_FALSE(ConvertColors(bitmap, grey, SrgbProfile()));
  EXPECT_EQ(bitmap.Pixel(0, 0), color);
  EXPECT_EQ(IccDescription("damaged"), "");
  EXPECT_TRUE(IccDescription(SrgbProfile()).startsWith("sRGB"));
}
