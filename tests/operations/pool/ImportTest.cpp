// Both ways of import, each held to the same promises.
#include "foundation/core/PlatformTools.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/pool/CorrectedCopy.h"
#include "operations/pool/ImageImport.h"
#include "operations/pool/OutsideConverter.h"
#include "operations/pool/PoolImages.h"
#include "operations/pool/frmCreativeEditorPoolError.h"
#include "platform/graphics/Draw.h"
#include "platform/images/Exif.h"
#include "platform/images/Icc.h"
#include "platform/images/ImageFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Png.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/dialogs/MultilineMessageDialog.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/AppConfiguration.h"
#include "support/FullDisk.h"
#include "support/PoolFixture.h"
#include "support/Profiles.h"
#include "support/Shots.h"

#include <QBuffer>
#include <QColorSpace>
#include <QDataStream>
#include <QImageWriter>
#include <QLabel>
#include <QPlainTextEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QThread>
#include <QtEndian>

namespace {
// MarkedInSrgb is what Marked becomes when its numbers are read with the wide profile and
// converted to sRGB: red falls from 0x64 to 0, because that green lies outside sRGB.
constexpr quint32 Marked = 0xFF64C864, MarkedInSrgb = 0xFF00C95C, Ground = 0xFF808080;

/// 60 x 40, and grey but for its top left quarter.
TBitmap32 MarkedPicture(quint32 mark = Marked) {
  TBitmap32 picture(60, 40, {Ground});
  // A single marked corner is enough to tell the turns apart: orientation 6 brings it to the top
  // right, 3 to the bottom right and 8 to the bottom left.
  FillRectangle(picture, {0, 0, 30, 20}, {mark});
  return picture;
}

// The pixels stay as they are and only the Exif entry claims a turn, so whoever ignores the entry
// shows the picture on its side.
QByteArray TurnedJpeg(int orientation, const QByteArray& profile = {}) {
  return EncodeJpeg(MarkedPicture(), {.Quality = 98,
                                      .Dpi = 240,
                                      .Exif = WithExifOrientation(MakeExif(), orientation),
                                      .IccProfile = profile});
}

QByteArray WrittenByQt(const char* format, const TBitmap32& picture, const QByteArray& profile = {},
                       bool liesOnItsSide = false) {
  // A deep copy, so that the colour space and the writer work on pixels of their own.
  QImage image = picture.AsImage().copy();
  // Only attaches the profile. The pixel numbers stay the same and gain another meaning.
  if (!profile.isEmpty()) image.setColorSpace(QColorSpace::fromIccProfile(profile));
  QBuffer file;
  QImageWriter writer(&file, format);
  // The turn is recorded in the file and not applied to the pixels, as a camera does it.
  if (liesOnItsSide) writer.setTransformation(QImageIOHandler::TransformationRotate90);
  EXPECT_TRUE(writer.write(image));
  return file.data();
}

/// Qt writes no date of taking: its directory is repeated with one more entry, which leads to the date.
QByteArray DatedTiff() {
  QByteArray tiff = WrittenByQt("tiff", MarkedPicture());
  // TIFF wants its directories at even offsets, so an odd length gets one byte more before
  // anything is appended.
  tiff.resize((tiff.size() + 1) / 2 * 2);
  // Bytes 4 to 7 of the header hold the offset of the first directory, which begins with a
  // two-byte count followed by 12 bytes for each entry.
  const auto first = qFromLittleEndian<quint32>(tiff.constData() + 4);
  const auto count = qFromLittleEndian<quint16>(tiff.constData() + first);
  const QByteArray entries = tiff.mid(first + 2, count * 12);
  // Three blocks are appended: the date with 20 bytes including its final zero, the camera
  // directory with 2 + 12 + 4 = 18 bytes, and the repeated picture directory.
  const auto date = quint32(tiff.size()), camera = date + 20, picture = camera + 18;
  QDataStream out(&tiff, QIODevice::Append);
  out.setByteOrder(QDataStream::LittleEndian);
  out.writeRawData("2019:07:14 09:30:05", 20);
  // One entry: tag 0x9003 is the date of taking, type 2 is text, and the 20 characters lie at the
  // offset "date". The zero after it says that no further directory follows.
  out << quint16(1) << quint16(0x9003) << quint16(2) << quint32(20) << date << quint32(0)
      << quint16(count + 1);
  // The entries can be repeated unchanged because their offsets count from the start of the file,
  // and nothing before them has moved.
  out.writeRawData(entries.constData(), int(entries.size()));
  // Tag 0x8769 leads to the camera directory. It comes last because TIFF wants the tags in rising
  // order.
  out << quint16(0x8769) << quint16(4) << quint32(1) << camera << quint32(0);
  // Only now does the header lead to the new directory. The first one stays in the file unused.
  qToLittleEndian(picture, tiff.data() + 4);
  // Without a date here the import test would compare zero with zero and pass.
  EXPECT_NE(ReadImageInfo(tiff).DateTimeOriginal, 0);
  return tiff;
}

/// Of four inks, as scanners of print shops write it: 20 x 20 pixels, all cyan.
QByteArray InkTiffWith(const QByteArray& profile) {
  // The header takes 8 bytes and the directory 2 + 11 * 12 + 4 = 138, so "end" is 146. There
  // follow 8 bytes of sample depths, the profile and the pixels. A change in the number of write
  // calls must go with a change of "entries".
  constexpr int side = 20, entries = 11, start = 8, end = start + 2 + entries * 12 + 4;
  // Rounds the profile up to an even length: 301 bytes take 302, while 300 stay 300.
  const int pixels = end + 8 + int(profile.size() + 1) / 2 * 2;
  QByteArray tiff;
  QDataStream out(&tiff, QIODevice::WriteOnly);
  out.setByteOrder(QDataStream::LittleEndian);
  // Each value is written with 32 bits. For a short (type 3) that works because in little-endian
  // order its two bytes come first.
  const auto write = [&out](int tag, int type, int count, int value) {
    out << quint16(tag) << quint16(type) << quint32(count) << quint32(value);
  };
  out.writeRawData("II*\0", 4);
  out << quint32(start) << quint16(entries);
  // Four sample depths take 8 bytes and do not fit into the 4 bytes of an entry, so tag 258 holds
  // their offset "end" instead.
  write(256, 4, 1, side), write(257, 4, 1, side), write(258, 3, 4, end), write(259, 3, 1, 1);
  // Value 5 in tag 262 means separated inks, and tag 277 gives four samples for each pixel. The
  // whole picture is one strip of 20 * 20 * 4 = 1600 bytes.
  write(262, 3, 1, 5), write(273, 4, 1, pixels), write(277, 3, 1, 4), write(278, 4, 1, side);
  write(279, 4, 1, side * side * 4), write(332, 3, 1, 1), write(34675, 7, int(profile.size()), end + 8);
  out << quint32(0) << quint16(8) << quint16(8) << quint16(8) << quint16(8);
  // From here on the bytes are appended past the stream, whose position does not follow. It must
  // not be written to again.
  tiff += profile;
  tiff.append(pixels - tiff.size(), '\0');
  // The length is given because the zeros would otherwise end the text after its first byte.
  for (int pixel = 0; pixel < side * side; ++pixel) tiff += QByteArray("\xFF\0\0\0", 4);
  return tiff;
}

QByteArray GreyJpegWith(const QByteArray& profile) {
  // The 14 bytes are the name with its final zero, then "part 1 of 1". The length counts its own
  // two bytes too and has to fit into 16 bits, which leaves room for a profile of up to 65519
  // bytes.
  const QByteArray content = QByteArray("ICC_PROFILE\0\1\1", 14) + profile;
  const auto length = content.size() + 2;
  // Position 2 is right behind the start mark of the JPEG, before all other segments.
  return MakeForeignJpeg({.Sample = "\x80"})
      .insert(2, QByteArray("\xFF\xE2") + char(length >> 8) + char(length) + content);
}

/// Copies of photos that were encoded anew did not name their source at first.
void ForgetSource(const QString& copy) {
  const QByteArray content = ReadFile(copy);
  // The label stands behind the picture, so cutting from there to the end leaves the picture
  // whole. Copies without a label, such as those taken over byte for byte, stay untouched.
  const auto label = content.indexOf("\nSource picture: ");
  if (label >= 0) WriteFileSafely(copy, content.first(label));
}

int ColorDistance(TColor32 color, quint32 wanted) {
  // Wraps both colours in bitmaps of one pixel to use the comparison that exists for pictures.
  return LargestDifference(TBitmap32(1, 1, color), TBitmap32(1, 1, {wanted}));
}

struct TWarnings : TUIServices {
  using TUIServices::ShowWarningMessage;
  // Only the caption is kept. The using line above keeps the other overloads reachable, which this
  // override would hide.
  void ShowWarningMessage(const QString&, const QString& caption) override { Captions << caption; }
  QStringList Captions;
};

// The first way enters photos into Images and List, the second into the project's Pool.
enum TWayOfImport { ByEditor, ByProjectPool };

class Import : public TPoolFixture, public testing::WithParamInterface<TWayOfImport> {
 protected:
  // Both pools name their members differently. Copied into this form, their entries can be checked
  // by the same code.
  struct TEntered {
    QString Photo, Copy, Thumbnail;
    QSize Size;
  };

  Import() {
    // The editor's import is given no services as an argument, so it has to find these through
    // MainApp, while the other way gets them passed.
    MainApp.SetUIServices(Warnings);
    Slots.Store<IPlatformTools>(std::make_shared<TVclTools>());
  }

  /// Gives all that is in the pool afterwards.
  QList<TEntered> Add(const QStringList& files) {
    // Besides importing, this checks after every call what must hold in both ways: one copy and
    // one thumbnail for each entry under the same name, an empty Temp folder and no progress
    // window left open.
    QList<TEntered> entered;
    if (GetParam() == ByEditor) {
      WasMissing = AddImagesToPoolNew(files, List, Images);
      EXPECT_EQ(List.Count(), Images.GetItemCount());
      for (int index = 0; const auto& image : Images.GetItems()) {
        entered << TEntered{image->GetOriginalFilename(),
                            image->GetImagesFilename(),
                            image->GetThumbnailsFilename(),
                            {image->GetWidth(), image->GetHeight()}};
        // List and Images run in parallel: the same index must mean the same photo in both.
        EXPECT_EQ(List.Item(index).FileName, image->GetThumbnailsFilename());
        EXPECT_EQ(List.Item(index++).TagText, image->GetOriginalFilename());
      }
    } else {
      // The pool may be filled already, so the number returned is compared with the growth and not
      // with the total.
      const auto before = Pool->GetAllImages().size();
      const int added = Pool->AddNewImages(files, *Warnings, Errors);
      for (const auto& image : Pool->GetAllImages())
        entered << TEntered{image->GetOriginalFilename(),
                            image->GetDuplicateFilename(),
                            image->GetThumbnailFilename(),
                            {image->GetWidth(), image->GetHeight()}};
      EXPECT_EQ(added, entered.size() - before);
      EXPECT_EQ(Design.GetImageCount(), entered.size());
    }
    QStringList names;
    for (const TEntered& each : entered) names << FileNameOf(each.Copy);
    EXPECT_EQ(FilesOf("Images"), names) << "nothing else, and named in the order of the pool";
    EXPECT_EQ(FilesOf("Thumbnails"), names);
    EXPECT_EQ(ListFiles(ProgramFolder() + "Temp"), QStringList());
    EXPECT_FALSE(frmPleaseWaitProgress);
    return entered;
  }

  // Counts downwards, so the order given differs from the order by name. All files have the same
  // content and differ only in their path.
  QStringList WriteMany(int count, const QByteArray& content) const {
    QStringList files;
    for (int number = count; number > 0; --number)
      files << WritePhoto(QString("DSC%1.jpg").arg(number), content);
    return files;
  }

  static QStringList PhotosOf(const QList<TEntered>& entered) {
    QStringList photos;
    for (const TEntered& each : entered) photos << each.Photo;
    return photos;
  }

  const std::shared_ptr<TWarnings> Warnings = std::make_shared<TWarnings>();
  TServiceSlots Slots;
  TThumbnailList List;
  TPoolImages Images;
  TFileErrors Errors;
  // Set by the editor's way alone. Under the other way it stays false.
  bool WasMissing = false;
};

// Runs each test twice, once for each way, and GetParam tells them apart.
INSTANTIATE_TEST_SUITE_P(BothWays, Import, testing::Values(ByEditor, ByProjectPool));

TEST_P(Import, MakesUprightSrgbCopiesOfEveryKindOfPhoto) {
  const bool byEditor = GetParam() == ByEditor;
  const QSize across(60, 40), upright(40, 60), foreign(40, 24);
  // The samples lie three pixels inside the corners, off the outermost rows: in an upright picture
  // 40 wide the right one is at 40 - 1 - 3 = 36.
  const QPoint topLeft(3, 3), topRight(36, 3);
  const QByteArray plain = TurnedJpeg(1);
  // Size, Corner and Color describe the copy, not the photo: where the marked quarter must have
  // gone and what colour it must show in sRGB.
  const struct {
    QString Name;
    QByteArray Content;
    QSize Size;
    QPoint Corner;
    quint32 Color;
    // True where the copy must equal the photo byte for byte, which avoids a second loss by
    // encoding.
    bool KeepsItsBytes = false;
  } cases[] = {
      {"plain.jpg", plain, across, topLeft, Marked, true},
      {"srgb.JPG", TurnedJpeg(1, SrgbProfile()), across, topLeft, Marked, true},
      {"damaged profile.jpg", TurnedJpeg(1, QByteArray(300, 'x')), across, topLeft, Marked, true},
      {"mirrored.jpg", TurnedJpeg(5), across, topLeft, Marked, true},
      {"long.jpeg", plain, across, topLeft, Marked, !byEditor},
      {"3.jpg", TurnedJpeg(3), across, {56, 36}, Marked},
      {"6.jpg", TurnedJpeg(6), upright, topRight, Marked},
      {"8.jpg", TurnedJpeg(8), upright, {3, 56}, Marked},
      {"telephone.jpg", TurnedJpeg(6, WideProfile()), upright, topRight, MarkedInSrgb},
      {"progressive.jpg", EncodeJpeg(MarkedPicture(), {.Quality = 98, .Progressive = true}), across, topLeft,
       Marked},
      {"grey.jpg", MakeForeignJpeg({.Sample = "\x80"}), foreign, topLeft, Ground},
      {"old scan.jpg", GreyJpegWith(GreyProfileOf(1)), foreign, topLeft, 0xFFBCBCBC},
      {"inks.jpg", MakeForeignJpeg({.Sample = "\xFF\xFF\xFF\xFF", .HasAdobeMark = true}), foreign, topLeft,
       0xFFFFFFFF},
      {"scan.tif", WrittenByQt("tiff", MarkedPicture(), WideProfile(), true), upright, topRight,
       MarkedInSrgb},
      {"dated.tif", DatedTiff(), across, topLeft, Marked},
      {"transparent.tiff", WrittenByQt("tiff", MarkedPicture(0)), across, topLeft, 0xFFFFFFFF},
      {"measured.png", EncodePng(MarkedPicture(), 72), across, topLeft, Marked, true},
      {"unmeasured.png", EncodePng(MarkedPicture()), across, topLeft, Marked},
      {"screenshot.png", WrittenByQt("png", MarkedPicture(), WideProfile()), across, topLeft, MarkedInSrgb},
      {"turned.png", EncodePng(MarkedPicture(), 0, TPngCompression::Fast, WithExifOrientation(MakeExif(), 6)),
       upright, topRight, Marked},
      {"really a png.jpg", EncodePng(MarkedPicture()), across, topLeft, Marked},
      {"really a jpeg.png", TurnedJpeg(6), upright, topRight, Marked},
  };
  // A fixed time in the past, which a freshly written copy cannot have by chance.
  const QDateTime changed(QDate(2020, 5, 17), QTime(12, 0));
  QStringList files;
  for (const auto& each : cases) {
    QFile file(files.emplace_back(WritePhoto(each.Name, each.Content)));
    ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(changed, QFile::FileModificationTime));
  }
  const QList<TEntered> entered = Add(files);
  ASSERT_EQ(PhotosOf(entered), files);
  // Nothing may have been written beside the customer's photos.
  EXPECT_EQ(ListFiles(PhotoFolder).size(), files.size());
  for (int index = 0; const auto& each : cases) {
    SCOPED_TRACE(each.Name.toStdString());
    const TEntered& image = entered[index++];
    // The name decides the format of the copy, not the content: "really a png.jpg" becomes a JPEG
    // and "really a jpeg.png" a PNG.
    const bool isPng = each.Name.endsWith(".png");
    const TImageFileInfo photo = ReadImageInfo(each.Content), copy = ReadImageInfo(image.Copy);
    EXPECT_EQ(ReadFile(image.Photo), each.Content);
    // The editor names every JPEG copy ".JPG". The project pool keeps ".jpg" where the photo has
    // it, but "srgb.JPG" and "long.jpeg" end in ".JPG" there too.
    EXPECT_EQ(ExtensionOf(image.Copy), isPng                                     ? ".png"
                                       : !byEditor && each.Name.endsWith(".jpg") ? ".jpg"
                                                                                 : ".JPG");
    // Checks both directions: what may be kept is not encoded again, and what needs a change does
    // not slip through as a plain copy.
    EXPECT_EQ(ReadFile(image.Copy) == each.Content, each.KeepsItsBytes);
    EXPECT_EQ(image.Size, each.Size);
    EXPECT_FALSE(copy.IsProgressive);
    // A mirrored photo keeps its orientation 5 and its bytes. The others are upright afterwards or
    // were so from the start.
    EXPECT_EQ(copy.Orientation, each.Name == "mirrored.jpg" ? 5 : 1);
    // A PNG without a resolution gets 300 dpi, while a JPEG without one is not checked. The
    // tolerance is needed because PNG counts whole pixels per metre.
    if (photo.DpiX > 0 || isPng) {
      EXPECT_NEAR(copy.DpiX, photo.DpiX > 0 ? photo.DpiX : 300, 1);
    }
    for (const QString& file : {image.Copy, image.Thumbnail}) {
      const TImageFileInfo info = ReadImageInfo(file);
      EXPECT_EQ(info.Format, isPng ? TImageFormat::Png : TImageFormat::Jpeg);
      // Grey and four-ink photos must also come out as YCbCr.
      EXPECT_EQ(info.ColorSpace, isPng ? TJpegColorSpace::Unknown : TJpegColorSpace::YCbCr);
      EXPECT_EQ(info.DateTimeOriginal, photo.DateTimeOriginal);
      EXPECT_EQ(QFileInfo(file).lastModified(), changed) << "lists order photos by it";
      // These photos are smaller than the limit for thumbnails, so the thumbnail has the size of
      // the copy.
      ASSERT_EQ(QSize(info.Width, info.Height), each.Size);
      // Allows a difference of 14 in the worst channel for JPEG losses and rounding in the colour
      // conversion.
      EXPECT_LE(ColorDistance(LoadImageFile(file).Pixel(each.Corner.x(), each.Corner.y()), each.Color), 14);
    }
  }
  // Each photo is known from the first import and moreover stands twice in the list.
  EXPECT_EQ(Add(files + files).size(), files.size()) << "each photo enters once";
  for (const TEntered& image : entered) ForgetSource(image.Copy);
  EXPECT_EQ(Add(files).size(), files.size()) << "nor again into a project of former days";
}

TEST_P(Import, KnowsAPhotoWhoseHeadWasWrittenAnewAndTellsItFromAnotherOfItsName) {
  const QByteArray other = EncodeJpeg(MarkedPicture(0xFF3264C8), {.Quality = 98});
  // The wide profile forces a new encoding, so the copy of such a photo never has the photo's
  // bytes and cannot be recognised by them.
  const auto phone = [](quint32 mark, int orientation) {
    return EncodeJpeg(
        MarkedPicture(mark),
        {.Quality = 98, .Exif = WithExifOrientation(MakeExif(), orientation), .IccProfile = WideProfile()});
  };
  const struct {
    QString Name;
    QByteArray First, Second;
    // Tells whether Second is still seen as another photo once the copy no longer names its
    // source. Where this is false, the path decides and no new entry is made.
    bool IsToldInOldProjects = true;
  } cases[] = {
      {"corrected.jpg", TurnedJpeg(1), other},
      {"turned in a viewer.jpg", TurnedJpeg(1), TurnedJpeg(6)},
      {"turned back.jpg", TurnedJpeg(6), TurnedJpeg(1)},
      {"of another camera.jpg", other, phone(Marked, 1)},
      {"second guest.jpg", phone(Marked, 1), phone(MarkedInSrgb, 1), false},
      {"second guest, upright.jpg", phone(Marked, 1), phone(MarkedInSrgb, 6)},
      {"long.jpeg", TurnedJpeg(1), other, GetParam() == ByProjectPool},
      {"screenshot.png", EncodePng(MarkedPicture(), 72), EncodePng(MarkedPicture(MarkedInSrgb), 72)},
      {"turned.png", EncodePng(MarkedPicture(), 0, TPngCompression::Fast, WithExifOrientation(MakeExif(), 6)),
       EncodePng(MarkedPicture(MarkedInSrgb))},
      {"scan.tif", WrittenByQt("tiff", MarkedPicture()), WrittenByQt("tiff", TBitmap32(70, 40, {Marked})),
       false},
  };
  // The pool keeps filling through both rounds. The prefix "old " gives the second round paths of
  // its own, so it does not meet the entries of the first.
  for (const bool isOldProject : {false, true})
    for (const auto& each : cases) {
      SCOPED_TRACE(each.Name.toStdString() + (isOldProject ? " in an old project" : ""));
      const QString file = WritePhoto((isOldProject ? "old " : "") + each.Name, each.First);
      const auto before = Add({file});
      // Picks the copies that belong to this path, since Add returns the whole pool.
      const auto entryOf = [&](const QList<TEntered>& all) {
        QStringList copies;
        for (const TEntered& image : all)
          if (image.Photo == file) copies << image.Copy;
        return copies;
      };
      ASSERT_EQ(entryOf(before).size(), 1);
      const QString firstCopy = entryOf(before)[0];
      if (isOldProject) ForgetSource(firstCopy);
      // Taken after the label was cut off, because the copy must stay exactly like this through
      // all later imports.
      const QByteArray content = ReadFile(firstCopy);
      // Adds a comment of eight bytes to a JPEG, right behind its start mark: the two mark bytes,
      // a length of 6 that counts itself, and "five". The picture data stay the same. A TIFF is
      // written again unchanged.
      QByteArray rated = each.First;
      if (rated.startsWith("\xFF\xD8")) rated.insert(2, QByteArray("\xFF\xFE\0\6five", 8));
      // Behind the picture, before the empty chunk that ends each PNG.
      if (rated.startsWith("\x89PNG"))
        rated.insert(rated.size() - 12, QByteArray("\0\0\0\ntEXtTitle\0five\x97\xAAO\xAA", 22));
      WritePhoto(FileNameOf(file), rated);
      EXPECT_EQ(Add({file}).size(), before.size()) << "a rating makes no other photo of it";
      WritePhoto(FileNameOf(file), each.Second);
      const auto after = Add({file});
      // With the label each Second makes a new entry. In an old project it does so only where the
      // case says it can be told.
      EXPECT_EQ(after.size() - before.size(), !isOldProject || each.IsToldInOldProjects ? 1 : 0);
      EXPECT_EQ(ReadFile(firstCopy), content);
      EXPECT_EQ(Add({file}).size(), after.size());
      if (GetParam() == ByEditor && after.size() > before.size()) {
        // Two entries now share one path, and the lookup gives the one that fits the file as it is
        // on the disk at that moment. Writing First again therefore leads back to the first copy.
        EXPECT_EQ(Images.GetItemByOriginalFilename(file)->GetImagesFilename(), after.last().Copy);
        WritePhoto(FileNameOf(file), each.First);
        EXPECT_EQ(Images.GetItemByOriginalFilename(file)->GetImagesFilename(), firstCopy);
      }
    }
}

TEST_P(Import, KeepsToThePathWhereFileOrCopyCannotBeRead) {
  const QStringList files = {WritePhoto("gone.jpg"), WritePhoto("empty.jpg"), WritePhoto("damaged.jpg"),
                             WritePhoto("copy gone.jpg"), WritePhoto("copy damaged.jpg")};
  const auto entered = Add(files);
  ASSERT_EQ(entered.size(), files.size());
  // Enters each photo with its copy while both are still readable, then one of the two is spoilt
  // in each pair.
  TChosenFiles known;
  for (const TEntered& image : entered) known.Insert(image.Photo, image.Copy);
  RemoveFile(files[0]);
  WritePhoto("empty.jpg", "");
  // A JPEG whose first segment claims 65535 bytes while the file ends right after that length.
  WritePhoto("damaged.jpg", QByteArray("\xFF\xD8\xFF\xE1\xFF\xFF", 6));
  RemoveFile(entered[3].Copy);
  // The first 100 bytes only: it still begins like a JPEG but holds no whole picture.
  WriteFileSafely(entered[4].Copy, EncodeJpeg(MarkedPicture()).first(100));
  for (const QString& file : files) EXPECT_TRUE(known.HasPhoto(file)) << file.toStdString();
  // The counter check: a path that was never entered stays unknown, so the answers above are not
  // given to everything.
  EXPECT_FALSE(known.HasPhoto(PhotoFolder + "unknown.jpg"));
}

TEST_P(Import, LeavesAPhotoOnItsSideWhenTheCustomerWantsSo) {
  // The setting is changed before the pool is opened.
  Parts.Settings().SetPoolImageAutoRotate(false);
  OpenPool();
  const auto entered = Add({WritePhoto("6.jpg", TurnedJpeg(6))});
  ASSERT_EQ(entered.size(), 1);
  // Without the turn nothing is left to correct, so the bytes are taken over and the size stays 60
  // x 40 in spite of orientation 6.
  EXPECT_EQ(ReadFile(entered[0].Copy), TurnedJpeg(6));
  EXPECT_EQ(entered[0].Size, QSize(60, 40));
}

TEST_P(Import, GivesThumbnailsTheSizeOfThoseThatAreMadeAnew) {
  QStringList files;
  // Chosen for their rounding at a limit of 1024: 683 / 2 = 341.5, 1365 * 1024 / 2047 = 682.8 and
  // 30 * 1024 / 1025 = 29.97. The last size lies below the limit.
  for (const QSize size : {QSize(2048, 683), QSize(1365, 2047), QSize(1025, 30), QSize(800, 600)})
    files << WritePhoto(QString("%1.jpg").arg(size.width()),
                        EncodeJpeg(TBitmap32(size.width(), size.height(), {Ground})));
  const auto entered = Add(files);
  ASSERT_EQ(entered.size(), 4);
  for (const TEntered& image : entered) {
    // Made from the copy, as a lost thumbnail would be. The file is overwritten on each round.
    ASSERT_TRUE(ImageTools::GetThumbnailImageEnAdv(image.Copy, PhotoFolder + "anew.jpg", 1024, 1024));
    EXPECT_EQ(LoadImageFile(image.Thumbnail).Bounds(), LoadImageFile(PhotoFolder + "anew.jpg").Bounds());
  }
}

TEST_P(Import, AsksTheOutsideProgramForProfilesThatItCannotApply) {
  const QStringList photos = {WritePhoto("1.tif", InkTiffWith(PrintProfile())),
                              WritePhoto("2.tif", InkTiffWith(PrintProfile()))};
  const auto entered = Add(photos);
  ASSERT_EQ(entered.size(), 2);
  // The wanted colour comes from the same ink values in a JPEG without a profile. A tolerance of 6
  // covers the difference between the two conversions.
  const TBitmap32 cyan = LoadJpeg(MakeForeignJpeg({.Sample = QByteArray("\xFF\0\0\0", 4)}));
  for (const TEntered& image : entered)
    EXPECT_LE(ColorDistance(LoadImageFile(image.Copy).Pixel(3, 3), cyan.Pixel(3, 3).Value), 6);
  EXPECT_EQ(ListFiles(PhotoFolder).size(), 2) << "it writes beside its input";
}

TEST_P(Import, KeepsAPhotoWhoseProfileNobodyCanApply) {
  // This program ends with a failure and writes nothing, so the conversion by profile cannot
  // succeed.
  Parts.Settings().SetImageProgram("/bin/false");
  const auto entered = Add({WritePhoto("inks.tif", InkTiffWith(PrintProfile()))});
  ASSERT_EQ(entered.size(), 1);
  // Plain cyan without any profile: full ink takes all red away and leaves green and blue. The
  // photo enters with this colour, and the failure appears in the log but not among the errors.
  EXPECT_LE(ColorDistance(LoadImageFile(entered[0].Copy).Pixel(3, 3), 0xFF00FFFF), 2);
  EXPECT_EQ(Errors.Count(), 0);
  EXPECT_EQ(Log.Count("Image-Magick failed to convert color-profile"), 1);
}

TEST_P(Import, NamesEveryPhotoThatCannotBeUsedAndTakesTheOthers) {
  QByteArray giant = EncodeJpeg(MarkedPicture());
  // Behind the mark FF C0 come two bytes of length and one of depth, so height and width begin at
  // offset 5. Both become 0xFF01 = 65281, far more than the data hold.
  giant.replace(giant.indexOf("\xFF\xC0") + 5, 4, "\xFF\x01\xFF\x01");
  // Half of a progressive JPEG still has a good head, but it needs a new encoding and fails there.
  const QByteArray progressive = EncodeJpeg(PhotoLike(300, 200), {.Progressive = true});
  const QStringList good = {WritePhoto("first.jpg"), WritePhoto("last.jpg")};
  // The order matters: the error texts below are looked up by index.
  const QStringList bad = {
      WritePhoto("empty.jpg", ""),    WriteCutOffPhoto("cut.jpg"),
      PhotoFolder + "gone.jpg",       WritePhoto("half.jpg", progressive.left(progressive.size() / 2)),
      WritePhoto("giant.jpg", giant), WritePhoto("text.png", "no picture")};
  // The editor reports in two dialogs: one for cut.jpg, half.jpg and giant.jpg, the other for the
  // empty, the missing and the text file. Both handlers are set before the import, which would
  // otherwise wait for a click.
  if (GetParam() == ByEditor) {
    WhenShown<TfrmMultilineDialog>([](TfrmMultilineDialog& form) {
      EXPECT_EQ(form.memMessage->toPlainText(), "cut.jpg\nhalf.jpg\ngiant.jpg");
      EXPECT_TRUE(form.lblTextBelow->text().contains("E-Mail"));
      SaveShot(form, "pool-failed-photos");
      form.btnOK->click();
    });
    WhenShown<TfrmCreativeEditorPoolError>([](TfrmCreativeEditorPoolError& form) {
      EXPECT_TRUE(form.memMessage->toPlainText().startsWith(
          "Folgende 3 Dateien lassen sich nicht öffnen.\nMöglicherweise sind sie beschädigt.\n\nempty.jpg, "
          "gone.jpg, text.png\n\nBitte"));
      SaveShot(form, "pool-unreadable-photos");
      form.btnOK->click();
    });
  }
  // One good photo stands before all bad ones and one behind them, so a failure may neither end
  // the import nor change the order.
  EXPECT_EQ(PhotosOf(Add(QStringList{good[0]} + bad + QStringList{good[1]})), good);
  EXPECT_EQ(WasMissing, GetParam() == ByEditor);
  // The project pool shows no dialogs here and hands its reasons back in Errors, so the texts
  // exist for this way only.
  if (GetParam() == ByEditor) return;
  ASSERT_EQ(Errors.Keys(), bad);
  EXPECT_EQ(Errors.Get(bad[0]), "Bitmap is not valid");
  EXPECT_EQ(Errors.Get(bad[1]), "Thumbnail could not be created");
  EXPECT_EQ(Errors.Get(bad[2]), "File does not exist");
  EXPECT_EQ(Errors.Get(bad[3]), "File could not be corrected");
}

TEST_P(Import, TakesPhotosWhoseNamesDifferInNothingButCaseForTwo) {
  // Needs a file system that tells the two names apart. The different orientations give the copies
  // different bytes.
  const QStringList photos = {WritePhoto("IMG_1.JPG", TurnedJpeg(1)), WritePhoto("IMG_1.jpg", TurnedJpeg(3))};
  // The first photo enters alone, so that the second could be mistaken for it in the next call.
  EXPECT_EQ(PhotosOf(Add({photos[0]})), QStringList(photos[0]));
  const auto entered = Add(photos);
  ASSERT_EQ(entered.size(), 2);
  EXPECT_NE(ReadFile(entered[0].Copy), ReadFile(entered[1].Copy));
  // No file was written in this spelling. The name still finds an entry when case is ignored, so
  // nothing is added or reported.
  EXPECT_EQ(Add(photos + QStringList(PhotoFolder + "img_1.jpg")).size(), 2) << "the same in another spelling";
  if (GetParam() == ByEditor) {
    EXPECT_EQ(Images.GetItemByOriginalFilename(photos[1])->GetOriginalFilename(), photos[1]);
  }
}

TEST_P(Import, KeepsWhatIsCompleteWhenItIsAborted) {
  // Scaled by the number of threads, so that plenty of photos are still waiting when the abort
  // comes, however many are worked on at once. Each needs turning, which takes longer than
  // copying.
  const QStringList files = WriteMany(20 * QThread::idealThreadCount(), TurnedJpeg(6));
  List.show();
  // Looks on every round of the event loop, so that the import cannot slip by.
  QTimer watch;
  watch.callOnTimeout([&] {
    auto* form = qobject_cast<TfrmPleaseWaitProgress*>(QApplication::activeModalWidget());
    // Waits for three finished photos, so that there is something complete to keep.
    if (!form || form->pgbPleaseWait->value() < 3) return;
    // Stopped before the window is drawn and clicked, so the abort happens once and the second
    // import below runs undisturbed.
    watch.stop();
    EXPECT_EQ(form->pgbPleaseWait->maximum(), files.size());
    SaveShot(*form, GetParam() == ByEditor ? "pool-progress-editor" : "pool-progress");
    form->btnAbort->click();
  });
  watch.start(0);
  const QStringList photos = PhotosOf(Add(files));
  EXPECT_GE(photos.size(), 2);
  // How many get through depends on the machine, so only the bounds are checked. Add itself has
  // already verified that no half-finished copy or thumbnail is left.
  EXPECT_LT(photos.size(), files.size());
  EXPECT_EQ(Errors.Count(), 0);
  EXPECT_EQ(Add(files).size(), files.size()) << "the rest follows";
}

TEST_P(Import, StopsWithAWarningWhenACopyOrAThumbnailFindsNoRoom) {
  const QByteArray small = EncodeJpeg(MarkedPicture());
  // Enters while there is still room and has to outlast all three failures.
  ASSERT_EQ(Add({WritePhoto("before.jpg", small)}).size(), 1);
  const TBitmap32 large = PhotoLike(1000, 750);
  // The low quality makes a large picture a small file, which then sets the limit for the full
  // disk.
  const QByteArray coarse = EncodeJpeg(large, {.Quality = 5});
  // Each of the three runs out of room at another step: the first with its plain copy, the second
  // with the new encoding that a progressive photo needs, the third with its thumbnail.
  const QStringList photos = {
      WritePhoto("large copy.jpg", EncodeJpeg(large, {.Quality = 100})),
      WritePhoto("large conversion.jpg", EncodeJpeg(large, {.Quality = 5, .Progressive = true})),
      WritePhoto("large thumbnail.jpg", coarse)};
  const QStringList others = WriteMany(10, small);
  for (const QString& photo : photos) {
    SCOPED_TRACE(photo.toStdString());
    Warnings->Captions.clear();
    // The room is that of the coarse file and 100 bytes more, so the third photo can be copied and
    // only its thumbnail fails. The object goes at the end of each round and ends the shortage.
    const TFullDisk disk(coarse.size() + 100);
    const QStringList entered = PhotosOf(Add(QStringList{photo} + others));
    // Some of the small photos may already be done when the disk fills up, so only the first entry
    // and the absence of the failed photo are certain.
    EXPECT_EQ(entered.front(), PhotoFolder + "before.jpg");
    EXPECT_FALSE(entered.contains(photo));
    // One warning for eleven photos: the first failure ends the import, and a full disk is not
    // held against any single photo.
    EXPECT_EQ(Warnings->Captions, QStringList("Ihre Festplatte ist voll."));
    EXPECT_EQ(Errors.Count(), 0);
  }
}

using EditorImport = TPoolFixture;

TEST_F(EditorImport, PassesOverOtherKindsAndPngsForAPhotoWall) {
  TThumbnailList list;
  TPoolImages images;
  // Set before the import, because the chosen product decides whether a PNG is taken.
  Variables::Select.Product = "PWA";
  // False although two of the three files are left out: kinds that are passed over do not count as
  // missing.
  EXPECT_FALSE(AddImagesToPoolNew(
      {WritePhoto("a.png", EncodePng(MarkedPicture())), WritePhoto("b.bmp"), WritePhoto("c.JPG")}, list,
      images));
  ASSERT_EQ(images.GetItemCount(), 1);
  EXPECT_EQ(list.Item(0).Caption, "c.JPG");
}

TEST_F(EditorImport, BringsBackALostCopyWhileThePhotoIsStillThere) {
  TThumbnailList list;
  TPoolImages images;
  AddImagesToPoolNew({WritePhoto("here.jpg"), WritePhoto("gone.jpg")}, list, images);
  ASSERT_EQ(images.GetItemCount(), 2);
  // Both copies are lost, but only here.jpg still has its photo from which a new one can be made.
  for (const auto& image : images.GetItems()) RemoveFile(image->GetImagesFilename());
  RemoveFile(PhotoFolder + "gone.jpg");
  // An import without new files still looks after the entries that are already there.
  AddImagesToPoolNew({}, list, images);
  // The entry whose photo and copy are both gone stays in the pool and in the list.
  ASSERT_EQ(images.GetItemCount(), 2);
  EXPECT_EQ(list.Count(), 2);
  EXPECT_TRUE(FileExists(images.GetItemByIndex(0)->GetImagesFilename()));
}
}  // namespace
