/*
 * Checks how pictures are decoded by format, kept as resources, and released from memory. A
 * resource holds its bytes or knows where they are, in the document, an archive or a file, and
 * makes the decoded object when it is asked for. Dropping the object moves it from active to idle,
 * if the bytes stay in memory, or to stored, if they must be read again. Resources reach the
 * archive and the document's path through places that several of them may share. The last tests
 * let the memory check, which drops what was used longest ago, run alone and beside a painter.
 */
#include "document/storage/dtpBitmapResource.h"
#include "document/storage/dtpRasterFormats.h"
#include "document/storage/dtpResourceClasses.h"
#include "document/storage/dtpResourceThread.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>

namespace {
TBitmap32 Picture(int width = 30, int height = 20) {
  return TBitmap32(width, height, TColor32::FromArgb(255, 200, 100, 50));
}

// Each call makes a new archive, so resources share streams only if they are given the same
// pointer.
std::shared_ptr<TdtpResourcePlaces> PlacesAt(const QString& documentFile) {
  auto places = std::make_shared<TdtpResourcePlaces>();
  places->DocumentFile = documentFile;
  return places;
}

/// Through the file, as a document is saved and opened again.
void Reload(TdtpResource& from, TdtpResource& to) {
  const auto document = TXmlDocument::Create("Image");
  from.SaveToXml(document->Root());
  to.LoadFromXml(TXmlDocument::FromBytes(document->ToBytes())->Root());
}

/// A form that can only be read from its file: a mark, and a byte for each page, which is its width.
class TStripes : public TdtpRaster {
 public:
  QString ClassName() const override { return "TStripes"; }
  bool CanLoad(const QByteArray& bytes) const override { return bytes.startsWith("STRIPES"); }
  // The mark has seven letters, and each byte after it is one page.
  int GetPageCount(const QByteArray& bytes) const override { return static_cast<int>(bytes.size()) - 7; }
  TBitmap32 LoadImageFromFile(const QString& file, int page, QSize) const override {
    // The byte of the page becomes the width: "STRIPES\5\7" has page 0 with 5 pixels and page 1
    // with 7.
    return Picture(ReadFile(file).at(7 + page), 1);
  }
};
}  // namespace

TEST(RasterFormats, GoByContentAndLimitLargePhotos) {
  EXPECT_EQ(RasterClassFromExt("photo.JPG")->Raster->ClassName(), "TdtpJpgFormat");
  EXPECT_EQ(RasterClassFromExt("a.dib")->Raster->ClassName(), "TdtpBmpFormat");
  // An extension has to match as a whole; being the beginning of a known one is not enough.
  EXPECT_EQ(RasterClassFromExt("a.jpe"), nullptr);
  EXPECT_EQ(RasterClassFromExt("photo"), nullptr);
  EXPECT_THROW(TdtpImageFiler::SaveImageToStream(Picture(), ".zqm"), ERasterError);
  EXPECT_THROW(TdtpImageFiler::LoadImageFromStream("nothing", ".jpg"), ERasterError);
  const struct {
    QSize Stored, Loaded;
  } cases[] = {{{90, 60}, {90, 60}}, {{160, 120}, {80, 60}}, {{400, 400}, {50, 50}}, {{160, 79}, {160, 79}}};
  // The size {40, 40} is a lower limit, and the picture is halved while both sides stay at or
  // above it. 160 x 120 stops at 80 x 60, since a quarter would be 30 high. 160 x 79 stays whole,
  // for half of 79 is below 40.
  for (const auto& test : cases) {
    const QByteArray jpeg = EncodeJpeg(Picture(test.Stored.width(), test.Stored.height()));
    // The bytes are JPEG though the extension says .png, so the content decides which decoder
    // runs.
    EXPECT_EQ(TdtpImageFiler::LoadImageFromStream(jpeg, ".png", {40, 40}).Bounds().size(), test.Loaded);
  }
}

TEST(RasterFormats, AFormThatIsOnlyReadFromFilesIsKeptAsPng) {
  RegisterRasterClass(std::make_shared<TStripes>(), "First", ".first;", ofLoadFile);
  // Has the same class name as the registration before and replaces it, so ".first" is no longer
  // found and the options are those given here.
  RegisterRasterClass(std::make_shared<TStripes>(), "Stripes", ".STR;", ofLoadFile | ofMultiPage);
  EXPECT_EQ(nullptr, RasterClassFromExt("a.first"));
  EXPECT_EQ(ofLoadFile | ofMultiPage, GetRasterClassOptions("TStripes"));
  const QTemporaryDir folder;
  const QString file = folder.filePath("a.str");
  WriteFileSafely(file, "STRIPES\5\7");
  EXPECT_EQ(2, TdtpImageFiler::GetPageCount(ReadFile(file), ".str"));
  EXPECT_EQ(7, TdtpImageFiler::LoadDib(file, {}, 1).Width());
  // This format can only read from a path, so bytes alone cannot be decoded.
  EXPECT_THROW(TdtpImageFiler::LoadImageFromStream(ReadFile(file), ".str"), ERasterError);
  EXPECT_THROW(TdtpImageFiler::SaveDib(Picture(), file), ERasterError);

  TdtpBitmapResource picture, stored;
  picture.LoadFromFile(file);
  // With the file gone, the picture can only come from what the resource has kept. That must be a
  // form that decodes from bytes, which the stripes do not.
  ASSERT_TRUE(QFile::remove(file));
  Reload(picture, stored);
  EXPECT_EQ(QSize(5, 1), stored.GetPictureSize());
  EXPECT_EQ(Picture().Pixel(0, 0), stored.GetBitmap()->Pixel(4, 0));
}

TEST(RasterFormats, AJpegHasOnePageAndTheQualityThatIsSet) {
  TBitmap32 rough(64, 64);
  quint32 next = 1;
  // A simple generator fills the picture with noise, as flat areas would be small at any quality.
  // The product wraps at 32 bits, which is defined for unsigned numbers, and the mask keeps each
  // pixel opaque.
  for (quint32& pixel : rough.Pixels()) pixel = 0xFF000000 | (next = next * 1664525 + 1013904223);
  TdtpJpgFormat format;
  const QByteArray usual = format.SaveImageToStream(rough);
  format.CompressionQuality = 0;
  EXPECT_LT(2 * format.SaveImageToStream(rough).size(), usual.size());
  // Pages count from 0, so page 1 would be a second one.
  EXPECT_THROW(TdtpImageFiler::LoadImageFromStream(usual, ".jpg", {}, 1), ERasterError);
}

TEST(Resource, IsRegisteredUnderTheNameThatItStores) {
  RegisterResources();
  // Documents store the class name and readers look it up, so an object made under a name has to
  // report the same name.
  for (const QString name : {"TdtpResource", "TdtpBitmapResource"})
    EXPECT_EQ(name, ResourceClasses().Retrieve(name)()->ClassName());
}

TEST(Resource, AForgottenObjectComesBackFromTheBytes) {
  TdtpBitmapResource picture;
  picture.SetBitmap(Picture());
  // Only the decoded picture goes. The bytes made from it remain, which is the idle mode, and the
  // next request decodes them again.
  picture.ClearObjectRef();
  EXPECT_EQ(rmIdle, picture.GetMode());
  EXPECT_EQ(30, picture.GetBitmap()->Width());
}

TEST(Resource, EqualPicturesAreOneInMemoryWhileTheyAreUsed) {
  const QByteArray png = EncodePng(Picture());
  TBitmap32 changed = Picture();
  changed.SetPixel(29, 19, {0xFF010203});
  // Uncompressed files of equal size that differ in the last pixel only, so equality cannot be
  // judged by length or by the first bytes.
  const QByteArray bmp = EncodeBmp(Picture(), TBmpDepth::Bits32),
                   otherBmp = EncodeBmp(changed, TBmpDepth::Bits32);
  ASSERT_EQ(bmp.size(), otherBmp.size());
  std::vector<std::unique_ptr<TdtpBitmapResource>> resources;
  for (const QByteArray& bytes : {png, png, bmp, otherBmp}) {
    resources.push_back(std::make_unique<TdtpBitmapResource>());
    // Each has bytes of its own, as from files.
    resources.back()->LoadFromStream(QByteArray(bytes.constData(), bytes.size()), ".png");
  }
  // Watches the shared picture without keeping it alive.
  std::weak_ptr<const TBitmap32> mask = resources[0]->GetBitmap();
  EXPECT_EQ(mask.lock(), resources[1]->GetBitmap());
  EXPECT_NE(resources[2]->GetBitmap(), resources[3]->GetBitmap()) << "equal but for one pixel";
  EXPECT_EQ(resources[3]->GetBitmap()->Pixel(29, 19), changed.Pixel(29, 19));
  resources[0].reset();
  EXPECT_FALSE(mask.expired());
  // The last user lets go here, so whatever table finds equal pictures must not own them itself.
  resources[1]->Clear();
  EXPECT_TRUE(mask.expired());
}

TEST(Resource, IsEmptyAtFirst) {
  TdtpBitmapResource resource;
  for (const TdtpResourceStorage storage : {rsEmbedded, rsExternal, rsArchive, rsNone}) {
    resource.SetStorage(storage);
    EXPECT_EQ(resource.GetMode(), rmStored);
    EXPECT_TRUE(resource.IsEmpty());
    EXPECT_EQ(resource.GetBitmap(), nullptr);
  }
  // There was no BeginAccess to match, so the call throws.
  EXPECT_THROW(resource.EndAccess(), EResourceError);
}

TEST(Resource, ComesBackFromWhereverItLives) {
  const QTemporaryDir folder;
  const QString photo = folder.filePath("photo.jpg");
  WriteFileSafely(photo, EncodeJpeg(Picture()));
  for (const TdtpResourceStorage storage : {rsEmbedded, rsExternal, rsArchive}) {
    const auto places = PlacesAt(folder.filePath("book.dat"));
    TdtpBitmapResource resource, reloaded;
    // The casts give both pointers one type, which a braced list in a loop needs.
    for (TdtpResource* each : {static_cast<TdtpResource*>(&resource), static_cast<TdtpResource*>(&reloaded)})
      each->SetPlaces(places);
    resource.SetStorage(storage);
    int loads = 0;
    resource.OnAfterLoadFromFile = [&loads] { ++loads; };
    resource.LoadFromFile(photo);
    EXPECT_EQ(loads, 1);
    // Only archive storage copies the photo into the archive, under the path it was loaded from.
    EXPECT_EQ(places->Archive.StreamExists(photo), storage == rsArchive);

    const TdtpBitmapResource::TBitmapRef held = resource.GetBitmap();
    ASSERT_NE(held, nullptr);
    // While access is open, dropping has no effect and the object stays active. After the matching
    // end the same call works.
    resource.BeginAccess();
    resource.Drop();
    EXPECT_EQ(resource.GetMode(), rmActive);
    resource.EndAccess();
    resource.Drop();
    // Embedded bytes have no other home and stay in memory, so the mode is idle. The other two can
    // be read again from the file or the archive, so nothing has to stay.
    EXPECT_EQ(resource.GetMode(), storage == rsEmbedded ? rmIdle : rmStored);
    EXPECT_EQ(held->Width(), 30) << "whoever holds the picture keeps it";
    EXPECT_EQ(resource.GetBitmap()->Width(), 30);

    Reload(resource, reloaded);
    EXPECT_EQ(reloaded.GetStorage(), storage);
    EXPECT_EQ(reloaded.GetFileName(), photo);
    EXPECT_FALSE(reloaded.IsEmpty());
    ASSERT_NE(reloaded.GetBitmap(), nullptr);
    EXPECT_EQ(reloaded.GetBitmap()->Width(), 30);
  }
  TdtpResource missing;
  EXPECT_THROW(missing.LoadFromFile(folder.filePath("gone.jpg")), EResourceError);
}

TEST(Resource, WritesItsXmlAsDocumentsHoldIt) {
  TdtpResource resource;
  resource.LoadFromStream("abc", ".bin");
  const auto document = TXmlDocument::Create("Image");
  resource.SaveToXml(document->Root());
  QStringList names;
  for (const TXmlNode child : document->Root()) names.append(child.Name());
  // The order of the elements is part of what is checked, not just their presence.
  EXPECT_EQ(names.join(' '), "ClassName Data ArchiveName FileName Storage");
  const TXmlNode data = document->Root().Child("Data");
  EXPECT_EQ(data.Child("Size").Text(), "3");
  EXPECT_EQ(data.Child("Filter").Text(), "Base64");
  EXPECT_EQ(data.Child("Buffer").Text().trimmed(), "YWJj");

  data.Child("Filter").SetText("BinHex");
  // Hexadecimal digits, 61 62 63 for "abc", with blanks and line ends between them that the reader
  // has to skip.
  data.Child("Buffer").SetText("\r\n\t6162 63\r\n");
  // An unknown storage name is tolerated, while an unknown filter below throws, since the bytes
  // cannot be recovered without it.
  document->Root().Child("Storage").SetText("Unknown");
  TdtpResource read;
  read.LoadFromXml(document->Root());
  EXPECT_EQ(read.GetStream(), "abc");
  data.Child("Filter").SetText("Zip");
  EXPECT_THROW(read.LoadFromXml(document->Root()), EResourceError);
}

TEST(Resource, KeepsPicturesThatWereSetByProgram) {
  for (const TdtpResourceStorage storage : {rsEmbedded, rsArchive, rsNone}) {
    TdtpBitmapResource resource;
    resource.SetPlaces(PlacesAt(""));
    resource.SetStorage(storage);
    // No file stands behind this picture, so the resource must encode it itself, as PNG, before a
    // drop may free the decoded one.
    resource.SetBitmap(Picture());
    resource.Drop();
    ASSERT_NE(resource.GetBitmap(), nullptr);
    EXPECT_EQ(resource.GetBitmap()->Pixel(3, 3), Picture().Pixel(3, 3));
    EXPECT_EQ(resource.GetExtension(), ".png");
  }
  TdtpBitmapResource preview;
  // A preview takes the .zqm form, for which encoding is refused, so its stream stays empty. Once
  // dropped, it cannot come back.
  preview.SetIsPreview(true);
  preview.SetBitmap(Picture());
  EXPECT_EQ(preview.GetExtension(), ".zqm");
  EXPECT_EQ(preview.GetStream(), "");
  preview.Drop();
  EXPECT_EQ(preview.GetBitmap(), nullptr);
  EXPECT_TRUE(preview.IsEmpty());
}

TEST(Resource, WritesFilesOnlyBesideItsDocument) {
  const QTemporaryDir project, elsewhere;
  ASSERT_TRUE(CreateFolder(project.filePath("Images")));
  const struct {
    QString Document, File;
    bool IsWritten;
  } cases[] = {
      {project.filePath("book.dat"), project.filePath("Images/new.png"), true},
      {project.filePath("book.dat"), elsewhere.filePath("new.png"), false},
      {project.filePath("book.dat"),
       project.path() + "/../" + QFileInfo(elsewhere.path()).fileName() + "/new.png", false},
      {"", project.filePath("homeless.png"), false},
      {project.filePath("book.dat"), "relative.png", false},
  };
  for (const auto& test : cases) {
    TdtpBitmapResource resource;
    resource.SetPlaces(PlacesAt(test.Document));
    resource.SetStorage(rsExternal);
    resource.SetFileName(test.File);
    // Setting the picture is what writes the file, so places, storage and file name have to be set
    // before.
    resource.SetBitmap(Picture());
    EXPECT_EQ(QFile::exists(test.File), test.IsWritten) << test.File.toStdString();
    // A refused file does not cost the picture, which stays in memory.
    EXPECT_NE(resource.GetBitmap(), nullptr);
  }
}

TEST(Resource, ForgetsOnlyStreamsThatAreGone) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  TnqStorage container;
  container.StreamWrite("TMP0000001.png", EncodePng(Picture()));
  container.SaveToFile(file);
  const auto places = PlacesAt(file);
  places->Archive.LoadFromFile(file);
  TdtpBitmapResource damaged, gone;
  // Points a resource at an archive stream by name and asks for the picture at once.
  const auto load = [&places](TdtpBitmapResource& resource, const char* name) {
    resource.SetPlaces(places);
    resource.SetStorage(rsArchive);
    resource.SetArchiveName(name);
    return resource.GetBitmap();
  };
  EXPECT_EQ(load(gone, "TMP0000002.png"), nullptr);
  // The archive has no such stream, so the name is cleared and will not be looked for again.
  EXPECT_EQ(gone.GetArchiveName(), "");
  QFile(file).resize(90);  // the medium fails below the open document
  EXPECT_EQ(load(damaged, "TMP0000001.png"), nullptr);
  // The stream is listed but cannot be read at the moment. Its name stays, or the next save would
  // lose the link for good.
  EXPECT_EQ(damaged.GetArchiveName(), "TMP0000001.png");
}

TEST(Resource, FallsBackOnThePhotoWhenItsCopyIsDamaged) {
  const QTemporaryDir folder;
  const QString photo = folder.filePath("photo.png");
  WriteFileSafely(photo, "no picture");
  TdtpBitmapResource resource;
  // The resource takes a copy of bytes that are no picture, and remembers the file name.
  resource.LoadFromFile(photo);
  EXPECT_EQ(resource.GetBitmap(), nullptr);
  WriteFileSafely(photo, EncodePng(Picture()));
  // Nothing was loaded anew in between: the copy still cannot be decoded, so the resource turns to
  // the file, which is good by now.
  EXPECT_NE(resource.GetBitmap(), nullptr);
}

TEST(Resource, ShowsPhotosWithoutTheirLastLines) {
  const QByteArray photo = EncodeJpeg(PhotoLike(300, 200));
  TdtpBitmapResource resource;
  // With 3 percent of the bytes missing the photo is still shown, with half of them missing it is
  // not.
  resource.LoadFromStream(photo.first(photo.size() * 97 / 100), ".jpg");
  EXPECT_NE(resource.GetBitmap(), nullptr);
  resource.LoadFromStream(photo.first(photo.size() / 2), ".jpg");
  EXPECT_EQ(resource.GetBitmap(), nullptr) << "better no photo than half of one in print";
}

TEST(Resource, CopiesOwnTheirBytes) {
  const auto places = PlacesAt("");
  // The copy shares the archive of the source, the foreign one has its own, and both must end up
  // with a stream of their own.
  TdtpBitmapResource original, copy, foreign;
  for (TdtpBitmapResource* each : {&original, &copy}) each->SetPlaces(places);
  foreign.SetPlaces(PlacesAt(""));
  original.SetStorage(rsArchive);
  original.LoadFromStream(EncodePng(Picture()), ".png");
  for (TdtpBitmapResource* each : {&copy, &foreign}) {
    each->Assign(original);
    // The name of the source is not taken over. A new one is made only when the copy is saved,
    // which happens next.
    EXPECT_EQ(each->GetArchiveName(), "");
    const auto document = TXmlDocument::Create("Image");
    each->SaveToXml(document->Root());
    EXPECT_NE(each->GetArchiveName(), "");
    EXPECT_NE(each->GetArchiveName(), original.GetArchiveName());
  }
  QStringList names;
  original.AddArchiveResourceNames(names);
  // Takes away the bytes of the source. After the drop the copy has to read its own stream, so a
  // mere reference to the old one would show here.
  places->Archive.StreamDelete(names.value(0));
  copy.Drop();
  EXPECT_NE(copy.GetBitmap(), nullptr);
}

TEST(Resource, TemplatesReadNoOutsideFiles) {
  const QTemporaryDir folder;
  WriteFileSafely(folder.filePath("photo.png"), EncodePng(Picture()));
  TdtpBitmapResource resource;
  resource.SetStorage(rsExternal);
  resource.SetFileName(folder.filePath("photo.png"));
  {
    // Works by scope: while it lives, outside files are not read. The inner object with false
    // lifts that for its own lifetime.
    const TdtpCreateTemplate creating;
    EXPECT_EQ(resource.GetBitmap(), nullptr);
    const TdtpCreateTemplate lifted(false);
    EXPECT_FALSE(TdtpCreateTemplate::IsActive());
  }
  // The refusal inside the block must not be remembered as a lasting failure, so the same resource
  // can read the file now.
  EXPECT_NE(resource.GetBitmap(), nullptr);
}

namespace {
/// Claims to be as large as it is told.
class TSizedResource : public TdtpResource {
 public:
  explicit TSizedResource(qint64 megabytes) : FMegabytes(megabytes) {
    LoadFromStream("bytes", ".bin");
    // Makes the object at once, so the order of construction is also the order of last use.
    GetObjectRef();
  }
  // Has to be called here and not in the base class, since calls to the overrides below no longer
  // reach them once this destructor has ended.
  ~TSizedResource() override { Retire(); }

 protected:
  TObjectRef DefaultObjectFromStream(const QByteArray&) const override { return std::make_shared<int>(1); }
  qint64 GetObjectApproximateSize(const TObjectRef&) const override { return FMegabytes * 1024 * 1024; }

 private:
  qint64 FMegabytes;
};
}  // namespace

TEST(ResourceThread, DropsWhatWasUsedLongAgo) {
  TSizedResource oldest(100), middle(150), latest(300);
  // Sizes are added from the latest use backwards: 300, then 450 with the middle one, which
  // crosses the limit and stays, and the oldest comes after that and goes.
  glCheckAndDropResources();
  EXPECT_EQ(latest.GetMode(), rmActive);
  EXPECT_EQ(middle.GetMode(), rmActive) << "the one that crosses the limit stays";
  EXPECT_EQ(oldest.GetMode(), rmIdle);
  // Using it again makes it the latest. The sum runs 100, then 400, and the middle one now lies
  // beyond the limit. Asking for a mode does not count as use, or the order would differ.
  oldest.GetObjectRef();
  glCheckAndDropResources();
  EXPECT_EQ(oldest.GetMode(), rmActive);
  EXPECT_EQ(middle.GetMode(), rmIdle);
}

TEST(ResourceThread, WorksBesideThePainter) {
  const auto thread = std::make_shared<TdtpResourceThread>();
  thread->Start();
  std::atomic<bool> isDone = false;
  // Runs the check without pause beside the regular thread, so drops may fall between any two
  // steps of the loop below.
  std::thread checker([&isDone] {
    while (!isDone) glCheckAndDropResources();
  });
  std::vector<std::unique_ptr<TdtpBitmapResource>> resources;
  const TSizedResource filler(500);
  const QByteArray png = EncodePng(Picture());
  for (int i = 0; i < 400; ++i) {
    auto resource = std::make_unique<TdtpBitmapResource>();
    resource->LoadFromStream(png, ".png");
    resources.push_back(std::move(resource));
    // Takes one from further down the list, which may have been dropped since. The reference held
    // here keeps the pixels alive while they are compared.
    const auto bitmap = resources[static_cast<size_t>(i / 2)]->GetBitmap();
    ASSERT_NE(bitmap, nullptr);
    ASSERT_EQ(bitmap->Pixel(29, 19), Picture().Pixel(29, 19));
    // Destroys resources while the other threads may be looking at them. The list still grows by
    // two in three rounds, so the index i / 2 stays inside: at i = 4 three are left and index 2 is
    // used.
    if (i % 3 == 0) resources.erase(resources.begin());
  }
  // Comes before the join, as the checker would otherwise loop forever; in the same way the thread
  // is told to end before it is waited for.
  isDone = true;
  checker.join();
  thread->Terminate();
  thread->WaitFor();
}
