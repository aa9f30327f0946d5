/*
 * Encodes pictures in memory or writes them to a temporary folder, then reads their properties and
 * pixels back. Format, size, resolution and camera data must come from the bytes themselves.
 * Broken input has to raise an error, whereas an unusable position only leaves the position empty.
 * Exif blocks for the odd cases are made by replacing bytes in a good one.
 */
#include "platform/files/SafeFile.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <QDataStream>
#include <QTemporaryDir>

TEST(ImageInfo, GoesByTheContentNotTheName) {
  const QTemporaryDir folder;
  const TBitmap32 photo = PhotoLike(50, 30);
  const struct {
    TImageFormat Format;
    QByteArray Bytes;
  } cases[] = {
      {TImageFormat::Jpeg, EncodeJpeg(photo, {.Quality = 100, .Dpi = 150})},
      {TImageFormat::Png, EncodePng(photo, 150)},
      {TImageFormat::Bmp, EncodeBmp(photo, TBmpDepth::Bits24)},
  };
  for (const auto& test : cases) {
    // All formats are written under the same misleading name, so a reader that trusted the ending
    // would fail.
    const QString file = folder.filePath("holiday.tif");
    WriteFileSafely(file, test.Bytes);
    const TImageFileInfo info = ReadImageInfo(file);
    EXPECT_EQ(info.Format, test.Format);
    EXPECT_EQ(QSize(info.Width, info.Height), QSize(50, 30));
    EXPECT_EQ(info.BitsPerPixel, 24);
    // The bitmap file is expected to report no resolution. PNG keeps whole pixels per metre, so
    // 150 dpi comes back slightly changed, hence the tolerance.
    EXPECT_NEAR(info.DpiX, test.Format == TImageFormat::Bmp ? 0 : 150, 0.1);
    EXPECT_LT(MeanDifference(LoadImageFile(file), photo), 1);
  }
}

TEST(ImageInfo, KnowsTheScansThatCustomersAdd) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("scan.tif");
  ASSERT_TRUE(PhotoLike(50, 30).AsImage().save(file, "TIFF"))
      << "is the package qt6-image-formats-plugins there?";
  const TImageFileInfo info = ReadImageInfo(file);
  EXPECT_EQ(info.Format, TImageFormat::Other);
  EXPECT_EQ(QSize(info.Width, info.Height), QSize(50, 30));
  EXPECT_EQ(LargestDifference(LoadImageFile(file), PhotoLike(50, 30)), 0);
}

TEST(ImageInfo, TellsWhatTheCameraWrote) {
  const TImageFileInfo info = ReadImageInfo(EncodeJpeg(PhotoLike(64, 48), {.Exif = MakeExif()}));
  EXPECT_EQ(info.Orientation, 6);
  EXPECT_EQ(info.Software, "Picture Mender 7");
  EXPECT_EQ(FromDateTime(info.DateTime), QDateTime(QDate(2023, 7, 16), QTime(8, 0)));
  EXPECT_EQ(FromDateTime(info.DateTimeOriginal), QDateTime(QDate(2023, 7, 15), QTime(18, 30, 5)));
  // Zero stands for a date that the picture does not give.
  EXPECT_EQ(info.DateTimeDigitized, 0);
  ASSERT_TRUE(info.Gps);
  // 33 degrees, 30 minutes and 36 seconds are 33 + 30/60 + 36/3600 = 33.51, negative because
  // south.
  EXPECT_NEAR(info.Gps->Latitude, -33.51, 1e-9);
  EXPECT_NEAR(info.Gps->Longitude, 151, 1e-9);
}

TEST(ImageInfo, RaisesForWhatIsNoPicture) {
  const QTemporaryDir folder;
  EXPECT_THROW(ReadImageInfo(folder.filePath("missing.jpg")), EFileError);
  // Apart from the empty and the plain text input, these stop within or just after a valid
  // signature, so recognising the format is not enough.
  for (const QByteArray& bytes : {QByteArray(), QByteArray("hello"), QByteArray("\xFF\xD8\xFF"),
                                  QByteArray("BM"), QByteArray("\x89PNG\r\n\x1A\n")}) {
    EXPECT_THROW(ReadImageInfo(bytes), EImageError) << bytes.toHex().constData();
    EXPECT_THROW(LoadImageBytes(bytes), EImageError) << bytes.toHex().constData();
  }
}

TEST(ImageInfo, ReadsPositionsOfBothKindsAndNoneThatCannotBe) {
  const auto numbers = [](std::initializer_list<qint32> values) {
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    // Must match the byte order of the Exif block, or the searches below find nothing to replace.
    stream.setByteOrder(QDataStream::LittleEndian);
    for (const qint32 value : values) stream << value;
    return bytes;
  };
  // The start of an Exif entry: tag 2 in the low half, the format in the high half, then the
  // count. Format 5 gives the bytes 02 00 05 00 03 00 00 00.
  const auto entry = [&](int format) { return numbers({2 | format << 16, 3}); };  // of the latitude
  const struct {
    const char* Name;
    int Format;
    QByteArray Fractions;
    std::optional<double> Latitude;
  } cases[] = {
      {"signed", 10, numbers({33, 1, 30, 1, 36, 1}), -33.51},
      {"signed, and south twice", 10, numbers({-33, 1, 30, 1, 36, 1}), -33.51},
      {"no seconds", 5, numbers({33, 1, 30, 1, 0, 0}), -33.5},
      {"no degrees", 5, numbers({0, 0, 0, 0, 0, 0}), {}},
      {"beyond the pole", 5, numbers({133, 1, 30, 1, 36, 1}), {}},
      {"no fractions", 9, numbers({33, 1, 30, 1, 36, 1}), {}},
  };
  for (const auto& [name, format, fractions, latitude] : cases) {
    // Each replacement is as long as what it replaces, 8 bytes for the entry and 24 for the
    // fractions, so the offsets within the block stay valid.
    const QByteArray exif =
        MakeExif().replace(entry(5), entry(format)).replace(numbers({33, 1, 30, 1, 36, 1}), fractions);
    const auto position = ReadImageInfo(EncodeJpeg(PhotoLike(8, 8), {.Exif = exif})).Gps;
    // 999 is no possible latitude, so a missing position matches only where none is expected.
    EXPECT_NEAR(position ? position->Latitude : 999, latitude.value_or(999), 1e-9) << name;
  }
}
