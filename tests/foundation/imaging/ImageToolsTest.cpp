/*
 * Checks thumbnails, format changes, colour conversion, rotation and colour correction on small
 * generated pictures. Most tests write a picture into a temporary folder, call one function and
 * read the result back from disk. Expected sizes and colours are worked out by hand, with
 * tolerances where JPEG coding or interpolation blurs the values.
 */
#include "foundation/imaging/ImageEnTools.h"
#include "foundation/imaging/ImageTools.h"
#include "foundation/imaging/ImagingTypes.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Exif.h"
#include "platform/images/Icc.h"
#include "platform/images/ImageFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

using namespace ImageTools;

namespace {
QString Write(const QTemporaryDir& folder, const QString& name, const QByteArray& bytes) {
  WriteFileSafely(folder.filePath(name), bytes);
  return folder.filePath(name);
}

QSize SizeOf(const QString& file) {
  const TImageFileInfo info = ReadImageInfo(file);
  return {info.Width, info.Height};
}
}  // namespace

// Case is ignored, so .Tif is accepted, but the spelling .tiff is not among the known extensions.
TEST(ImagingTypes, KnowWhatCustomersMayAdd) {
  EXPECT_EQ(ExtensionToInputImageType(".jpeg"), iitJpg);
  EXPECT_EQ(ExtensionToInputImageType(".Tif"), iitTif);
  EXPECT_EQ(ExtensionToInputImageType(".tiff"), iitUnknown);
  EXPECT_EQ(TInputImageExtensionsHelper::ToFileMask(iixJpeg), "*.jpeg");
}

TEST(ImageTools, ConvertsLengths) {
  EXPECT_EQ(GetPixelFromCm({2.54}, {300}), 300);
  // 10 / 2.54 * 72 is 283.46, which is rounded to 283.
  EXPECT_EQ(GetPixelFromCm({10}, {72}), 283);
  EXPECT_DOUBLE_EQ(GetCmFromPixel(300, {300}), 2.54);
}

// Both sides of the reduced photo must still reach the box. Half of 4000 x 3000 is 2000 x 1500:
// too low for 1600, so the full size is decoded, but just enough for 1500. An eighth is 500 x 375,
// which still covers 300.
TEST(ImageTools, DecodesNoSmallerThanTheBox) {
  EXPECT_EQ(ScaleJpegImage({4000, 3000}, 1600, 1600), TJpegScale::Full);
  EXPECT_EQ(ScaleJpegImage({4000, 3000}, 1500, 1500), TJpegScale::Half);
  EXPECT_EQ(ScaleJpegImage({4000, 3000}, 300, 300), TJpegScale::Eighth);
}

TEST(ImageTools, MakesThumbnailsThatFit) {
  const QTemporaryDir folder;
  const QString target = folder.filePath("small.jpg"), png = folder.filePath("small.png");
  // The smaller of the two ratios decides: 900 x 600 in a box of 300 x 100 is divided by 6, giving
  // 150 x 100. For a portrait the width of the box is ignored, so the result can be wider than the
  // box. A photo smaller than its box is not enlarged.
  const struct {
    QSize Photo, Box, Thumbnail;
  } cases[] = {
      {{900, 600}, {300, 300}, {300, 200}},
      {{900, 600}, {300, 100}, {150, 100}},
      {{600, 900}, {300, 300}, {200, 300}},
      {{600, 900}, {100, 300}, {200, 300}},  // only the height of a portrait counts
      {{90, 60}, {300, 300}, {90, 60}},
  };
  for (const auto& test : cases) {
    const QString photo =
        Write(folder, "photo.jpg", EncodeJpeg(PhotoLike(test.Photo.width(), test.Photo.height())));
    const int width = test.Box.width(), height = test.Box.height();
    GetThumbnailFastFromJPG(photo, target, width, height);
    EXPECT_EQ(SizeOf(target), test.Thumbnail);
    GetThumbnailImageEn(photo, png, width, height, TThumbnailFilter::Lanczos);
    EXPECT_EQ(SizeOf(png), test.Thumbnail);
    EXPECT_EQ(ReadImageInfo(png).Format, TImageFormat::Png);
    // Source and target are the same file, so it has to be read completely before it is written.
    // This comes last in the loop because it replaces the photo; the next round writes a new one.
    EXPECT_TRUE(GetThumbnailImageEnAdv(photo, photo, width, height)) << "onto itself";
    EXPECT_EQ(SizeOf(photo), test.Thumbnail);
  }
  // For a missing photo this function returns false, while the next one throws EFileError.
  EXPECT_FALSE(GetThumbnailImageEnAdv(folder.filePath("missing.jpg"), target, 9, 9));
  EXPECT_THROW(GetThumbnailFastFromJPG(folder.filePath("missing.jpg"), target, 9, 9), EFileError);
  // The source exists here, but the folder of the target doesn't, so it is the writing that fails.
  EXPECT_THROW(
      GetThumbnailImageEn(target, folder.path() + "/missing/small.jpg", 9, 9, TThumbnailFilter::None),
      std::runtime_error);
}

TEST(ImageTools, TakesTheCamerasThumbnailForSmallBoxesAlone) {
  const QTemporaryDir folder;
  // Its thumbnail is grey, and 16 x 12 pixels in size.
  QByteArray photo = EncodeJpeg(PhotoLike(800, 600));
  // The length of 6 keeps the two zero bytes that belong to the Exif mark.
  const QByteArray exif = QByteArray("Exif\0\0", 6) + MakeExif();
  // The length field of a JPEG segment counts its own two bytes but not the marker, hence the 2.
  const auto length = static_cast<char16_t>(exif.size() + 2);
  // Position 2 is right after the start marker of the JPEG. The length goes in with its high byte
  // first: 302 would become 01 2E.
  photo.insert(2, QByteArray("\xFF\xE1") + static_cast<char>(length >> 8) + static_cast<char>(length) + exif);
  const QString file = Write(folder, "photo.jpg", photo);
  // A width of 16 gives away that the camera's thumbnail was used, and that it was not enlarged.
  // The larger box below needs the photo itself: 800 x 600 halved to fit a height of 300 is 400
  // wide.
  EXPECT_EQ(GetThumbnailBitmap(file, 300, 300, TThumbnailFilter::Lanczos).Width(), 16);
  EXPECT_EQ(GetThumbnailBitmap(file, 500, 300, TThumbnailFilter::Lanczos).Width(), 400);
  // This function works from the photo even for a small box, so the file is 300 x 225 and not 16 x
  // 12.
  EXPECT_TRUE(GetThumbnailImageEnAdv(file, folder.filePath("small.jpg"), 300, 300));
  EXPECT_EQ(SizeOf(folder.filePath("small.jpg")), QSize(300, 225));
  // The first table marker in the file lies in the thumbnail, since the Exif segment comes before
  // the photo's own tables. Turned into a comment marker, it leaves the thumbnail without tables
  // while the photo stays readable.
  photo.replace(photo.indexOf("\xFF\xDB"), 2, "\xFF\xFE");  // takes its tables from it, not its head
  EXPECT_EQ(GetThumbnailBitmap(Write(folder, "torn.jpg", photo), 300, 300, TThumbnailFilter::Lanczos).Width(),
            300)
      << "a damaged thumbnail is no damaged photo";
  // The program's name comes from the Exif data of the photo, so the thumbnail must have taken
  // that data over.
  EXPECT_EQ(ReadImageInfo(folder.filePath("small.jpg")).Software, "Picture Mender 7");
}

TEST(ImageTools, ChangesTheFormat) {
  const QTemporaryDir folder;
  const QString png = Write(folder, "photo.png", EncodePng(PhotoLike(50, 40)));
  // The new file gets the extension .JPG in capitals, and the source is removed once it is
  // converted.
  const QString jpeg = ChangeFileFormat(png);
  EXPECT_EQ(jpeg, folder.filePath("photo.JPG"));
  EXPECT_EQ(ReadImageInfo(jpeg).Format, TImageFormat::Jpeg);
  EXPECT_FALSE(QFile::exists(png));
  // The name says JPEG but the content is PNG. Source and target differ only in case, so where
  // file names ignore case, removing the source afterwards would remove the result.
  const QString small = Write(folder, "other.jpg", EncodePng(PhotoLike(50, 40)));
  ChangeFileFormat(small);
  EXPECT_TRUE(IsValidBitmapFile(folder.filePath("other.JPG"))) << "the same file but for its case";
}

TEST(ImageTools, ConvertsColorPhotosToSrgb) {
  const QTemporaryDir folder;
  const QString target = folder.filePath("srgb.jpg");
  const QString photo =
      Write(folder, "photo.jpg", EncodeJpeg(PhotoLike(50, 40), {.IccProfile = SrgbProfile()}));
  EXPECT_TRUE(ApplyIccProfile(photo, target));
  // The photo is in sRGB already, so the conversion may change it only by what coding it again
  // costs.
  EXPECT_LT(MeanDifference(LoadImageFile(target), LoadImageFile(photo)), 2);
  // One byte per sample makes a grey photo. It is refused with false, and no target is left
  // behind.
  const QString grey = Write(folder, "grey.jpg", MakeForeignJpeg({.Sample = "\x50"}));
  EXPECT_FALSE(ApplyIccProfile(grey, folder.filePath("none.jpg")));
  EXPECT_FALSE(QFile::exists(folder.filePath("none.jpg")));
}

// IsValidBitmap is content with a readable head, while IsValidBitmapFile needs the whole picture.
// The halved file tells them apart: its head is there, but part of its pixels is gone. Text and a
// missing file give false in both, without an exception.
TEST(ImageTools, TellsDamagedFiles) {
  const QTemporaryDir folder;
  const QByteArray whole = EncodeJpeg(PhotoLike(300, 200));
  const struct {
    QString File;
    bool HasHead, IsWhole;
  } cases[] = {{Write(folder, "whole.jpg", whole), true, true},
               {Write(folder, "half.jpg", whole.first(whole.size() / 2)), true, false},
               {Write(folder, "text.jpg", "a text"), false, false},
               {folder.filePath("missing.jpg"), false, false}};
  for (const auto& test : cases) {
    EXPECT_EQ(IsValidBitmap(test.File), test.HasHead) << test.File.toStdString();
    EXPECT_EQ(IsValidBitmapFile(test.File), test.IsWhole) << test.File.toStdString();
  }
}

TEST(ImageEnTools, TurnsPhotosClockwiseAndUpright) {
  const QTemporaryDir folder;
  TBitmap32 photo(64, 32, TColor32::FromArgb(255, 255, 255, 255));
  // A red patch in the top left corner of a white photo shows which way it was turned.
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 16; ++x) photo.SetPixel(x, y, TColor32::FromArgb(255, 200, 0, 0));
  const QString file = Write(folder, "photo.jpg", EncodeJpeg(photo, {.Quality = 100, .Exif = MakeExif()}));
  const QString target = folder.filePath("photo.los");
  // Red is the centre of the patch after the turn, away from edges that JPEG blurs. Clockwise by
  // 90 degrees, a point (x, y) goes to (31 - y, x), so the centre at about (8, 8) lands near (24,
  // 8).
  const struct {
    float Angle;
    QSize Size;
    QPoint Red;
  } cases[] = {{90, {32, 64}, {24, 8}},
               {180, {64, 32}, {56, 24}},
               {-90, {32, 64}, {8, 56}},
               {270, {32, 64}, {8, 56}},
               {0, {64, 32}, {8, 8}}};
  for (const auto& test : cases) {
    ASSERT_TRUE(ImageEnTools::JpegRotate(file, target, test.Angle));
    const TBitmap32 turned = LoadImageFile(target);
    EXPECT_EQ(turned.Bounds().size(), test.Size) << test.Angle;
    // White has a green value of 255 and the patch one of 0, so a low value means the patch is
    // here.
    EXPECT_LT(turned.Pixel(test.Red.x(), test.Red.y()).Green(), 40) << test.Angle;
    EXPECT_EQ(ReadImageInfo(target).Orientation, 1) << "or the next program turns it again";
  }
  ASSERT_TRUE(ImageEnTools::JpegRotate(file, target, 30));
  // At 30 degrees the picture grows to hold all corners: 64 * 0.866 + 32 * 0.5 is 71.4 and 64 *
  // 0.5 + 32 * 0.866 is 59.7, both rounded up.
  EXPECT_EQ(SizeOf(target), QSize(72, 60));
  EXPECT_FALSE(ImageEnTools::JpegRotate(folder.filePath("missing.jpg"), target, 90));
}

TEST(ImageEnTools, CropsAwayTheEmptyCorners) {
  // The result keeps the shape of the photo, and its centre is given within the turned picture. At
  // 45 degrees that picture is 700 * 0.7071 = 495 wide and high, so the centre is at 247.5. The
  // height limits the scale to 300 / 495 = 0.606, which gives 242.44 x 181.83.
  const struct {
    int Angle;
    double Width, Height, CenterX, CenterY;
  } cases[] = {
      {0, 400, 300, 200, 150},   {90, 300, 225, 150, 200},           {180, 400, 300, 200, 150},
      {-90, 300, 225, 150, 200}, {45, 242.44, 181.83, 247.5, 247.5}, {-45, 242.44, 181.83, 247.5, 247.5}};
  for (const auto& test : cases) {
    const TRotatedSize size = ImageEnTools::ImageSizeAfterRotateAndCrop(test.Angle, 400, 300);
    EXPECT_NEAR(size.Width, test.Width, 0.1) << test.Angle;
    EXPECT_NEAR(size.Height, test.Height, 0.1) << test.Angle;
    EXPECT_NEAR(size.CenterX, test.CenterX, 0.1) << test.Angle;
    EXPECT_NEAR(size.CenterY, test.CenterY, 0.1) << test.Angle;
  }
  TBitmap32 photo(400, 300, TColor32::FromArgb(255, 90, 90, 90));
  // The photo has no red value above 90, so a pixel from the red outside, even a blended one,
  // shows up as 100 or more.
  photo.SetOuterColor(TColor32::FromArgb(255, 255, 0, 0));
  for (int y = 0; y < 300; ++y)
    for (int x = 200; x < 400; ++x) photo.SetPixel(x, y, TColor32::FromArgb(255, 20, 20, 20));
  for (const int angle : {7, 30, 90, 133, -45}) {
    // Positive angles turn counter-clockwise here, the opposite of JpegRotate.
    const TBitmap32 turned = ImageEnTools::RotateAndCrop(angle, photo);
    for (const quint32 pixel : turned.Pixels())
      ASSERT_LT(TColor32{pixel}.Red(), 100) << "a corner at " << angle;
  }
  // Counter-clockwise the right side goes to the top.
  EXPECT_LT(ImageEnTools::RotateAndCrop(90, photo).Pixel(150, 10).Red(), 30);
}

TEST(ImageEnTools, CorrectsColors) {
  TBitmap32 image(3, 1);
  // ApplyAct changes the image in place, so each case has to start from the same three pixels.
  const auto reset = [&image] {
    image.SetPixel(0, 0, TColor32::FromArgb(255, 60, 60, 60));
    image.SetPixel(1, 0, TColor32::FromArgb(255, 100, 100, 100));
    image.SetPixel(2, 0, TColor32::FromArgb(77, 200, 120, 120));
  };
  // Contrast 50 stretches the distance from 100 by half: 60 becomes 40 and 200 becomes 250.
  // Brightness 20 adds a fifth of 255, so 60 becomes 111, and values that would fall below 0 stop
  // there. Without saturation 200, 120, 120 becomes 160, midway between the highest and lowest
  // channel. Alpha stays at 77 throughout.
  const struct {
    const char* Name;
    TImageCorrection Correction;
    TColor32 Expected[3];
  } cases[] = {
      {"none", {0, 0, 0}, {{0xFF3C3C3C}, {0xFF646464}, TColor32::FromArgb(77, 200, 120, 120)}},
      {"contrast", {50, 0, 0}, {{0xFF282828}, {0xFF646464}, TColor32::FromArgb(77, 250, 130, 130)}},
      {"flat", {-100, 0, 0}, {{0xFF646464}, {0xFF646464}, TColor32::FromArgb(77, 100, 100, 100)}},
      {"brightness", {0, 20, 0}, {{0xFF6F6F6F}, {0xFF979797}, TColor32::FromArgb(77, 251, 171, 171)}},
      {"dark", {0, -100, 0}, {{0xFF000000}, {0xFF000000}, TColor32::FromArgb(77, 0, 0, 0)}},
      {"grey", {0, 0, -100}, {{0xFF3C3C3C}, {0xFF646464}, TColor32::FromArgb(77, 160, 160, 160)}},
  };
  for (const auto& test : cases) {
    reset();
    ImageEnTools::ApplyAct(image, test.Correction);
    for (int x = 0; x < 3; ++x) EXPECT_EQ(image.Pixel(x, 0), test.Expected[x]) << test.Name << x;
  }
}

TEST(ImageEnTools, CastsEverythingButWhiteForTheEngraver) {
  TBitmap32 image(4, 1, TColor32::FromArgb(255, 255, 255, 255));
  image.SetPixel(1, 0, TColor32::FromArgb(255, 255, 0, 0));
  image.SetPixel(2, 0, TColor32::FromArgb(255, 254, 255, 255));
  // The range ends one below white, and a colour is compared as one number. Channel by channel,
  // either the red pixel or the nearly white one would fall outside the range and stay as it is.
  ImageEnTools::CastColorRange(image, {0xFFFFFE}, {0}, {0});
  EXPECT_EQ(image.Pixel(0, 0), (TColor32{0xFFFFFFFF}));
  EXPECT_EQ(image.Pixel(1, 0), (TColor32{0xFF000000}));
  EXPECT_EQ(image.Pixel(2, 0), (TColor32{0xFF000000}));
  EXPECT_EQ(image.Pixel(3, 0), (TColor32{0xFFFFFFFF}));
}

TEST(ImageEnTools, TellsEditedPhotos) {
  const QTemporaryDir folder;
  const QString plain = Write(folder, "plain.jpg", EncodeJpeg(PhotoLike(20, 20)));
  const QString changed = Write(folder, "changed.jpg", EncodeJpeg(PhotoLike(20, 20), {.Exif = MakeExif()}));
  // The replacement has the same length as the old date, so offsets inside the Exif data stay
  // right.
  const QString fresh =
      Write(folder, "fresh.jpg",
            EncodeJpeg(PhotoLike(20, 20),
                       {.Exif = MakeExif().replace("2023:07:16 08:00:00", "2023:07:15 18:30:05")}));
  // A photo without Exif data counts as edited, whatever is ignored. With a later date it counts
  // as edited too, unless its program is on the ignored list, which is matched by part of the name
  // and without regard to case. A match in Programs wins over one in Ignored.
  const struct {
    QString File;
    QStringList Programs, Ignored;
    bool IsEdited;
  } cases[] = {
      {plain, {}, {"mender"}, true}, {changed, {}, {}, true},       {changed, {}, {"MENDER"}, false},
      {fresh, {}, {}, false},        {fresh, {"other"}, {}, false}, {fresh, {"picture"}, {"mender"}, true},
  };
  for (const auto& test : cases)
    EXPECT_EQ(ImageEnTools::IsImageEdited(test.File, test.Programs, test.Ignored), test.IsEdited)
        << test.File.toStdString() << test.Programs.join(' ').toStdString();
}
