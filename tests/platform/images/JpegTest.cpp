#include "platform/images/Exif.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Jpeg.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <random>

namespace {
QByteArray Bytes(std::initializer_list<int> values) {
  QByteArray result;
  for (int value : values) result.append(static_cast<char>(value));
  return result;
}
}  // namespace

TEST(Jpeg, ReadsTheColorsOfEveryKind) {
  const struct {
    const char* Name;
    TForeignJpeg Written;
    TJpegColorSpace Space;
    TColor32 Expected;
  } cases[] = {
      {"grey", {.Sample = Bytes({90})}, TJpegColorSpace::Grey, TColor32::FromArgb(255, 90, 90, 90)},
      {"colour",
       {.Sample = Bytes({200, 40, 90})},
       TJpegColorSpace::YCbCr,
       TColor32::FromArgb(255, 200, 40, 90)},
      {"progressive",
       {.Sample = Bytes({200, 40, 90}), .IsProgressive = true},
       TJpegColorSpace::YCbCr,
       TColor32::FromArgb(255, 200, 40, 90)},
      {"inks",
       {.Sample = Bytes({255, 0, 0, 0})},
       TJpegColorSpace::Cmyk,
       TColor32::FromArgb(255, 0, 156, 215)},
      {"missing inks",
       {.Sample = Bytes({0, 255, 255, 255}), .HasAdobeMark = true},
       TJpegColorSpace::Cmyk,
       TColor32::FromArgb(255, 0, 156, 215)},
      {"missing inks, coded",
       {.Sample = Bytes({255, 128, 255, 128}), .IsYcck = true, .HasAdobeMark = true},
       TJpegColorSpace::Ycck,
       TColor32::FromArgb(255, 153, 103, 120)},
  };
  for (const auto& test : cases) {
    const QByteArray file = MakeForeignJpeg(test.Written);
    const TImageFileInfo info = ReadImageInfo(file);
    EXPECT_EQ(info.ColorSpace, test.Space) << test.Name;
    EXPECT_EQ(info.IsProgressive, test.Written.IsProgressive) << test.Name;
    for (const TJpegScale scale :
         {TJpegScale::Full, TJpegScale::Half, TJpegScale::Quarter, TJpegScale::Eighth}) {
      const TBitmap32 read = LoadJpeg(file, scale);
      const int part = static_cast<int>(scale);
      EXPECT_EQ(read.Bounds().size(), QSize(40 / part, 24 / part)) << test.Name;
      EXPECT_LE(LargestDifference(read, TBitmap32(read.Width(), read.Height(), test.Expected)), 3)
          << test.Name;
      EXPECT_EQ(read.Pixel(1, 1).Alpha(), 255) << test.Name;
    }
  }
}

TEST(Jpeg, KeepsWhatTheOptionsSay) {
  const TBitmap32 photo = PhotoLike(301, 203);
  const QByteArray fine = EncodeJpeg(photo, {.Quality = 100, .Dpi = 300}),
                   coarse = EncodeJpeg(photo, {.Quality = 50});
  EXPECT_LT(MeanDifference(LoadJpeg(fine), photo), 1);
  EXPECT_LT(coarse.size() * 3, fine.size());
  EXPECT_EQ(ReadImageInfo(fine).DpiX, 300);
  EXPECT_EQ(ReadImageInfo(coarse).DpiX, 0);
  EXPECT_FALSE(ReadImageInfo(fine).IsProgressive);
  EXPECT_TRUE(ReadImageInfo(EncodeJpeg(photo, {.Progressive = true})).IsProgressive);
  EXPECT_EQ(ReadImageInfo(EncodeJpeg(photo, {.IccProfile = "a profile"})).IccProfile, "a profile");
  EXPECT_THROW(EncodeJpeg(TBitmap32()), EImageError);
}

TEST(Jpeg, RefusesFilesThatEndTooEarly) {
  for (const bool progressive : {false, true}) {
    const QByteArray whole = EncodeJpeg(PhotoLike(400, 300), {.Progressive = progressive});
    EXPECT_NO_THROW(LoadJpeg(whole.chopped(2))) << "only the end mark is missing";
    for (const int percent : {0, 1, 5, 50, 90, 99})
      EXPECT_THROW(LoadJpeg(whole.first(whole.size() * percent / 100)), EImageError)
          << percent << progressive;
    const QByteArray fine = EncodeJpeg(PhotoLike(400, 300), {.Quality = 100, .Progressive = progressive});
    const QByteArray copied = fine.first(fine.size() / 2).leftJustified(fine.size(), '\0');
    for (const auto read : {LoadJpeg, LoadJpegWithoutEnd})
      EXPECT_THROW(read(copied, TJpegScale::Full), EImageError)
          << "half of it is still to come" << progressive;
    EXPECT_NO_THROW(LoadJpeg(fine + QByteArray(4096, '\0'))) << "some cameras fill their files up";
  }
  const QByteArray sky = EncodeJpeg(TBitmap32(200, 150, {0xFF6080C0}), {.Progressive = true});
  for (qsizetype size = sky.size() - 3; size > 0; --size)
    EXPECT_THROW(LoadJpeg(sky.first(size)), EImageError) << size;
}

TEST(Jpeg, CanDoWithoutTheLastLines) {
  const TBitmap32 photo = PhotoLike(400, 300);
  const QByteArray whole = EncodeJpeg(photo), progressive = EncodeJpeg(photo, {.Progressive = true});
  const auto first = [](const QByteArray& bytes, int percent) {
    return bytes.first(bytes.size() * percent / 100);
  };
  const TBitmap32 shortened = LoadJpegWithoutEnd(first(whole, 96));
  ASSERT_EQ(shortened.Bounds(), photo.Bounds());
  const TBitmap32 complete = LoadJpeg(whole);
  EXPECT_TRUE(std::ranges::equal(shortened.Pixels().first(400 * 270), complete.Pixels().first(400 * 270)));
  for (const int percent : {1, 5, 50, 75})
    EXPECT_THROW(LoadJpegWithoutEnd(first(whole, percent)), EImageError) << percent;
  EXPECT_THROW(LoadJpegWithoutEnd(first(progressive, 96)), EImageError);
}

TEST(Jpeg, RefusesHeadsThatPromiseTooMuch) {
  QByteArray file = EncodeJpeg(PhotoLike(16, 16));
  const qsizetype frame = file.indexOf("\xFF\xC0");
  ASSERT_GT(frame, 0);
  file.replace(frame + 5, 4, "\xFF\x00\xFF\x00", 4);
  EXPECT_THROW(LoadJpeg(file), EImageError);
}

TEST(Jpeg, SurvivesDamage) {
  std::mt19937 random(7);
  for (const bool progressive : {false, true}) {
    const QByteArray whole = EncodeJpeg(PhotoLike(64, 48), {.Progressive = progressive, .Exif = MakeExif()});
    for (int round = 0; round < 400; ++round) {
      QByteArray damaged = whole;
      for (int i = 0; i < 1 + round % 5; ++i)
        damaged[static_cast<qsizetype>(random() % static_cast<size_t>(damaged.size()))] =
            static_cast<char>(random());
      try {
        ReadImageInfo(damaged);
        EXPECT_FALSE(LoadJpeg(damaged).IsEmpty());
      } catch (const EImageError&) {
      }
    }
  }
}

TEST(Exif, SurvivesASaveWithANewThumbnail) {
  const QByteArray exif = MakeExif();
  const TBitmap32 photo = PhotoLike(400, 200);
  QByteArray file = EncodeJpeg(photo, {.Exif = exif});
  const TImageFileInfo saved = ReadImageInfo(file);
  EXPECT_EQ(saved.Software, "Picture Mender 7");
  EXPECT_EQ(saved.Orientation, 6);
  const TBitmap32 thumbnail = LoadJpeg(saved.Thumbnail);
  EXPECT_EQ(thumbnail.Bounds().size(), QSize(160, 80));

  // All but the pointer to the thumbnail's directory stays as it was, up to where the old one (30 bytes)
  // began.
  const qsizetype kept = exif.indexOf("\xFF\xD8\xFF") - 30;
  int changed = 0;
  for (qsizetype i = 0; i < kept; ++i) changed += saved.Exif[i] != exif[i];
  EXPECT_LE(changed, 4);

  for (int round = 0; round < 30; ++round) file = EncodeJpeg(photo, {.Exif = ReadImageInfo(file).Exif});
  EXPECT_EQ(ReadImageInfo(file).Exif.size(), saved.Exif.size()) << "grows with every save";
}

TEST(Exif, OfAPngIsLeftOutWhereAJpegHasNoRoomForIt) {
  const QByteArray file = EncodeJpeg(PhotoLike(60, 40), {.Exif = MakeExif() + QByteArray(70000, 'n')});
  EXPECT_TRUE(ReadImageInfo(file).Exif.isEmpty());
  EXPECT_EQ(LoadJpeg(file).Width(), 60);
}

TEST(Exif, LeavesOutTheThumbnailWhereTheBlockIsFull) {
  const QByteArray full = MakeExif() + QByteArray(64000, 'n');
  const TImageFileInfo saved = ReadImageInfo(EncodeJpeg(PhotoLike(400, 200), {.Exif = full}));
  EXPECT_TRUE(saved.Thumbnail.isEmpty()) << "the old one would show another picture";
  EXPECT_EQ(saved.Exif.size(), full.size());
  EXPECT_EQ(saved.Software, "Picture Mender 7");
}

TEST(Exif, ChangesTheOrientationAlone) {
  const QByteArray upright = WithExifOrientation(MakeExif(), 1);
  EXPECT_EQ(ReadImageInfo(EncodeJpeg(PhotoLike(8, 8), {.Exif = upright})).Orientation, 1);
  EXPECT_EQ(WithExifOrientation("nonsense", 1), "nonsense");
  EXPECT_EQ(WithExifThumbnail("nonsense", "jpeg"), "nonsense");
}
