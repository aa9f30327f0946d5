#include "platform/graphics/Stretch.h"
#include "platform/images/ImageError.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"
#include "platform/images/Thumbnail.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

TEST(Thumbnail, FitsTheLimitsAndNeverGrows) {
  const struct {
    QSize Size, Limits, Fitted;
  } cases[] = {
      {{6000, 4000}, {1024, 1024}, {1024, 683}}, {{4000, 6000}, {1024, 1024}, {683, 1024}},
      {{3000, 1000}, {300, 200}, {300, 100}},    {{800, 600}, {1024, 1024}, {800, 600}},
      {{5000, 2}, {100, 100}, {100, 1}},         {{1000, 3000}, {200, 2000}, {200, 600}},
  };
  for (const auto& test : cases) EXPECT_EQ(FitSize(test.Size, test.Limits), test.Fitted) << test.Size.width();
}

TEST(Thumbnail, LooksLikeTheWholePictureReduced) {
  const TBitmap32 photo = PhotoLike(2400, 1601);
  for (const int side : {1500, 900, 500, 200, 60}) {
    const QSize size = FitSize(photo.Bounds().size(), {side, side});
    const TBitmap32 expected = Stretched(photo, size, TStretchFilter::Lanczos);
    for (const QByteArray& file :
         {EncodeJpeg(photo, {.Quality = 100}), EncodeJpeg(photo, {.Quality = 95, .Progressive = true}),
          EncodePng(photo, 0, TPngCompression::Fast)}) {
      const TBitmap32 thumbnail = LoadThumbnail(file, {side, side});
      ASSERT_EQ(thumbnail.Bounds().size(), size);
      EXPECT_LT(MeanDifference(thumbnail, expected), 2) << side;
    }
  }
}

TEST(Thumbnail, RefusesFilesThatEndTooEarly) {
  for (const bool progressive : {false, true}) {
    const QByteArray whole = EncodeJpeg(PhotoLike(1200, 900), {.Quality = 100, .Progressive = progressive});
    EXPECT_NO_THROW(LoadThumbnail(whole, {200, 200}));
    EXPECT_THROW(LoadThumbnail(whole.chopped(200), {200, 200}), EImageError) << progressive;
    const QByteArray copied = whole.first(whole.size() / 2).leftJustified(whole.size(), '\0');
    EXPECT_THROW(LoadThumbnail(copied, {200, 200}), EImageError) << progressive;
  }
}
