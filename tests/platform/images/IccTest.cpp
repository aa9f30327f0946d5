#include "platform/images/Icc.h"

#include <gtest/gtest.h>
#include <lcms2.h>

namespace {
QByteArray Saved(cmsHPROFILE profile) {
  cmsUInt32Number size = 0;
  cmsSaveProfileToMem(profile, nullptr, &size);
  QByteArray bytes(static_cast<qsizetype>(size), '\0');
  cmsSaveProfileToMem(profile, bytes.data(), &size);
  cmsCloseProfile(profile);
  return bytes;
}

/// Holds greener greens than ordinary screens, as many cameras write it.
QByteArray WideProfile() {
  const cmsCIExyY white = {0.3127, 0.3290, 1};
  const cmsCIExyYTRIPLE primaries = {{0.64, 0.33, 1}, {0.21, 0.71, 1}, {0.15, 0.06, 1}};
  cmsToneCurve* curve = cmsBuildGamma(nullptr, 2.2);
  cmsToneCurve* curves[] = {curve, curve, curve};
  const QByteArray bytes = Saved(cmsCreateRGBProfile(&white, &primaries, curves));
  cmsFreeToneCurve(curve);
  return bytes;
}
}  // namespace

TEST(Icc, ConvertsColorsAndKeepsAlpha) {
  TBitmap32 bitmap(2, 1, TColor32::FromArgb(77, 128, 128, 128));
  bitmap.SetPixel(1, 0, TColor32::FromArgb(255, 100, 200, 100));
  ASSERT_TRUE(ConvertColors(bitmap, WideProfile(), SrgbProfile()));
  const TColor32 grey = bitmap.Pixel(0, 0), green = bitmap.Pixel(1, 0);
  EXPECT_EQ(grey.Alpha(), 77);
  EXPECT_NEAR(grey.Red(), 128, 2);
  EXPECT_NEAR(grey.Blue(), 128, 2);
  EXPECT_LT(green.Red(), 60);
  EXPECT_NEAR(green.Green(), 201, 4);
}

TEST(Icc, LeavesThePictureWhereAProfileDoesNotFit) {
  const TColor32 color = TColor32::FromArgb(255, 1, 2, 3);
  TBitmap32 bitmap(1, 1, color);
  cmsToneCurve* curve = cmsBuildGamma(nullptr, 2.2);
  const QByteArray grey = Saved(cmsCreateGrayProfile(cmsD50_xyY(), curve));
  cmsFreeToneCurve(curve);
  EXPECT_FALSE(ConvertColors(bitmap, "damaged", SrgbProfile()));
  EXPECT_FALSE(ConvertColors(bitmap, grey, SrgbProfile()));
  EXPECT_EQ(bitmap.Pixel(0, 0), color);
  EXPECT_EQ(IccDescription("damaged"), "");
  EXPECT_TRUE(IccDescription(SrgbProfile()).startsWith("sRGB"));
}
