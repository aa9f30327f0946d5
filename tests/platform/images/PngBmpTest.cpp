#include "platform/images/Bmp.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QImage>

#include <algorithm>
#include <random>

namespace {
TBitmap32 Translucent() {
  TBitmap32 bitmap = PhotoLike(37, 21);
  for (int x = 0; x < 37; ++x) bitmap.SetPixel(x, 5, TColor32::FromArgb(x * 6, 10, 200, 30));
  return bitmap;
}

bool SamePixels(const TBitmap32& left, const TBitmap32& right) {
  return left.Bounds() == right.Bounds() && std::ranges::equal(left.Pixels(), right.Pixels());
}

QByteArray SavedByQt(const QImage& image, const char* format) {
  QBuffer target;
  target.open(QIODevice::WriteOnly);
  image.save(&target, format);
  return target.data();
}
}  // namespace

TEST(Png, KeepsEveryPixelAndItsAlpha) {
  for (const TPngCompression compression : {TPngCompression::Fast, TPngCompression::Small}) {
    EXPECT_TRUE(SamePixels(LoadPng(EncodePng(Translucent(), 0, compression)), Translucent()));
    EXPECT_TRUE(SamePixels(LoadPng(EncodePng(PhotoLike(9, 7), 0, compression)), PhotoLike(9, 7)));
  }
  EXPECT_EQ(ReadImageInfo(EncodePng(Translucent())).BitsPerPixel, 32);
  EXPECT_EQ(ReadImageInfo(EncodePng(PhotoLike(9, 7))).BitsPerPixel, 24);
}

TEST(Png, ReadsEveryKind) {
  const QImage image = PhotoLike(20, 10).AsImage();
  for (const QImage::Format format : {QImage::Format_Mono, QImage::Format_Indexed8, QImage::Format_Grayscale8,
                                      QImage::Format_Grayscale16, QImage::Format_RGBA64}) {
    const QImage converted = image.convertToFormat(format);
    EXPECT_LE(LargestDifference(LoadPng(SavedByQt(converted, "PNG")), TBitmap32::FromImage(converted)), 1)
        << format;
  }
}

TEST(Png, StatesItsResolutionWithoutTouchingThePicture) {
  const QByteArray plain = EncodePng(Translucent());
  EXPECT_FALSE(PngHasResolution(plain));
  const QByteArray with300 = WithPngResolution(plain, 300);
  EXPECT_TRUE(PngHasResolution(with300));
  EXPECT_NEAR(ReadImageInfo(with300).DpiX, 300, 0.01);
  EXPECT_EQ(with300.size(), plain.size() + 21);
  EXPECT_EQ(with300.last(plain.size() - 33), plain.last(plain.size() - 33));
  EXPECT_TRUE(SamePixels(LoadPng(with300), Translucent()));
  EXPECT_NEAR(ReadImageInfo(WithPngResolution(with300, 72)).DpiX, 72, 0.02);
  EXPECT_EQ(WithPngResolution(with300, 72).size(), with300.size());
}

TEST(Bmp, KeepsEveryPixel) {
  EXPECT_TRUE(SamePixels(LoadBmp(EncodeBmp(PhotoLike(33, 9), TBmpDepth::Bits24)), PhotoLike(33, 9)));
  EXPECT_TRUE(SamePixels(LoadBmp(EncodeBmp(Translucent(), TBmpDepth::Bits32)), Translucent()));
  const QImage image = PhotoLike(33, 9).AsImage().convertToFormat(QImage::Format_Indexed8);
  EXPECT_TRUE(SamePixels(LoadBmp(SavedByQt(image, "BMP")), TBitmap32::FromImage(image)));
}

TEST(Bmp, TakesAFourthByteOfNothingForOpaque) {
  TBitmap32 bitmap = PhotoLike(6, 4);
  for (quint32& pixel : bitmap.Pixels()) pixel &= 0x00FFFFFF;
  EXPECT_TRUE(SamePixels(LoadBmp(EncodeBmp(bitmap, TBmpDepth::Bits32)), PhotoLike(6, 4)));
}

TEST(PngAndBmp, SurviveDamage) {
  std::mt19937 random(3);
  const QByteArray files[] = {EncodePng(Translucent(), 300), EncodeBmp(Translucent(), TBmpDepth::Bits32),
                              EncodeBmp(Translucent(), TBmpDepth::Bits24)};
  for (const QByteArray& whole : files)
    for (int round = 0; round < 600; ++round) {
      QByteArray damaged =
          round % 3 == 0 ? whole.first(static_cast<qsizetype>(random()) % whole.size()) : whole;
      for (int i = 0; i < round % 4 && !damaged.isEmpty(); ++i)
        damaged[static_cast<qsizetype>(random()) % std::min<qsizetype>(damaged.size(), 80)] =
            static_cast<char>(random());
      try {
        ReadImageInfo(damaged);
        whole.startsWith("BM") ? LoadBmp(damaged) : LoadPng(damaged);
      } catch (const EImageError&) {
      }
    }
  EXPECT_THROW(LoadPng(files[0].chopped(40)), EImageError);
  EXPECT_THROW(LoadBmp(files[1].chopped(1)), EImageError);
}
