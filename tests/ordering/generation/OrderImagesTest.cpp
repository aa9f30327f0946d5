#include "OrderFixture.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "ordering/generation/OrderIssueTexts.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"

#include <QRegularExpression>

using OrderImages = TOrderFixture;

TEST_F(OrderImages, ABoxGetsThePartThatItShowsInTheResolutionOfItsPage) {
  const struct {
    const char* Name;
    int Page;  // the first has 150 dpi; the second lies beyond all sections
    TCropRect Crop;
    QSizeF Box;
    QSize Wanted;
  } cases[] = {
      {"whole photo", 1, {0, 0, 200, 150}, {40, 30}, {472, 354}},
      {"a part", 1, {50, 30, 150, 80}, {20, 10}, {236, 118}},
      {"coarser page", 0, {50, 30, 150, 80}, {20, 10}, {118, 59}},
      {"never enlarged", 1, {100, 75, 200, 150}, {100, 75}, {400, 300}},
      {"one side too small", 1, {0, 0, 200, 100}, {60, 35}, {800, 400}},
      {"no pixel would be left", 0, {0, 70, 200, 71}, {40, 0.05}, {800, 4}},
      {"rounding would distort it", 0, {0, 70, 200, 71}, {40, 0.1}, {800, 4}},
  };
  AddBook();
  ReplaceInProject(Book, R"(dpi="300")", R"(dpi="150")");
  const auto document = NewDocument(2);
  const QString photo = PutPhoto(Book, "photo.jpg");
  for (const auto& test : cases) {
    TdtpCropBitmap& box = AddBox(*document->GetPages(test.Page), test.Name, photo, test.Box);
    box.SetCropRect(test.Crop);
  }
  Save(*document, Book);
  Generate();

  const auto production = Open(FolderInOrder(Book) + "ALB_1.dat");
  const QStringList files = ListFiles(FolderInOrder(Book));
  EXPECT_EQ(files.size(), std::ssize(cases) + 2);
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    const QString name = FileOfBox(test.Name, test.Page);
    EXPECT_TRUE(name.contains(QRegularExpression(R"(^IMG\d{17}_\w{7}\.jpg$)"))) << name.toStdString();
    EXPECT_TRUE(files.contains(name.toUpper()));
    EXPECT_EQ(Named(*production, test.Name, test.Page).CropRect(), test.Crop);
    const TBitmap32 picture = LoadImageFile(FolderInOrder(Book) + name);
    EXPECT_EQ(picture.Bounds().size(), test.Wanted);
    ExpectPart(picture, {test.Crop.Left / 200.0, test.Crop.Top / 150.0, test.Crop.Width() / 200.0,
                         test.Crop.Height() / 150.0});
  }
}

TEST_F(OrderImages, ABoxThatGotOtherProportionsWithoutItsPhotoIsPrintedAsIfThatHadBeenThere) {
  AddBook();
  const auto document = NewDocument();
  const QString photo = PutPhoto(Book, "photo.jpg");
  TdtpCropBitmap& box = AddBox(*document->GetPages(0), "box", photo, {40, 10});
  AddBox(*document->GetPages(0), "chosen without it", photo, {40, 30}).SetCropRect({});
  {
    const TdtpCreateTemplate withoutPhotos;
    box.SetAsBinaryString(box.AsBinaryString());
    box.PlaceKeepingCut(0, 0, 40, 30);
    ASSERT_LT(box.CropRect().Width(), 100);
    Save(*document, Book);
  }
  Generate();
  EXPECT_EQ(Issues.GetCount(), 0);
  const TdtpCreateTemplate asStored;
  for (const char* name : {"box", "chosen without it"}) {
    ExpectPart(LoadImageFile(FolderInOrder(Book) + FileOfBox(name)), {0, 0, 1, 1});
    EXPECT_EQ(Named(*Open(FolderInOrder(Book) + "ALB_1.dat"), name).CropRect(), (TCropRect{0, 0, 200, 150}));
  }
}

TEST_F(OrderImages, BoxesShareAKeptNameOnlyWhenTheyShowTheSame) {
  AddBook();
  const auto document = NewDocument();
  TdtpPage& page = *document->GetPages(0);
  const QString pattern = PutPhoto(Book, "PAT1.JPG"), other = PutPhoto(Book, "sea.jpeg");
  AddBox(page, "first", pattern);
  AddBox(page, "cut", pattern).SetCropRect({100, 75, 200, 150});
  AddBox(page, "same", pattern);
  AddBox(page, "cut again", pattern).SetCropRect({100, 75, 200, 150});
  AddBox(page, "BACKGROUND", pattern);
  AddBox(page, "BACKGROUNDLEFT", pattern).SetTagVariant("img");
  AddBox(page, "sea", other);
  Save(*document, Book);
  Generate();

  const QString folder = FolderInOrder(Book), cut = FileOfBox("cut"), background = FileOfBox("BACKGROUND");
  for (const char* name : {"first", "same", "BACKGROUNDLEFT"}) EXPECT_EQ(FileOfBox(name), "PAT1.JPG") << name;
  EXPECT_EQ(FileOfBox("cut again"), cut);
  EXPECT_TRUE(cut.startsWith("PAT1_") && background.startsWith("PAT1_") && cut != background);
  EXPECT_EQ(FileOfBox("sea"), "sea.jpeg");
  EXPECT_EQ(ListFiles(folder, "*.jpeg"), QStringList{"SEA.JPEG"});
  EXPECT_EQ(ListFiles(folder, "*.jpg").size(), 3);
  ExpectPart(LoadImageFile(folder + "PAT1.JPG"), {0, 0, 1, 1});
  ExpectPart(LoadImageFile(folder + cut), {0.5, 0.5, 0.5, 0.5});
  EXPECT_GT(FileSize(folder + background), FileSize(folder + "PAT1.JPG") * 3 / 2) << "the best quality";
}

TEST_F(OrderImages, OtherPicturesAreCopiedFromTheirBestFile) {
  AddBook();
  const QByteArray large = EncodePng(Ramps({80, 60})), small = EncodePng(Ramps({40, 30}));
  const auto document = NewDocument();
  TdtpPage& page = *document->GetPages(0);
  Put(Book, "Images/logo.png", large);
  Put(Book, "Images/QRCODE1.png", large);
  const QString logo = Put(Book, "Thumbnails/logo.png", small);
  for (const auto& [name, isEnabled] :
       {std::pair{"heart.png", true}, {"heart.png", true}, {"off.png", false}})
    AddBox(page, "logo", logo)
        .EffectAddClass<TdtpMaskEffect>(isEnabled)
        .MaskAddClass<TdtpBitmapMask>()
        .Image()
        .LoadFromFile(Put(Book, QString("Thumbnails/") + name, small));
  for (const char* name : {"Thumbnails/QRCODE1.png", "Thumbnails/clip.png"}) {
    auto& picture = page.ShapeAddNew(std::make_unique<TdtpBitmapShape>());
    picture.SetStorage(rsExternal);
    picture.Image().LoadFromFile(Put(Book, name, small));
  }
  Save(*document, Book);
  Generate();

  const QString folder = FolderInOrder(Book);
  EXPECT_EQ(ListFiles(folder),
            (QStringList{"ALB_1.dat", "ALB_1.prj", "clip.png", "heart.png", "logo.png", "QRCODE1.png"}));
  EXPECT_EQ(FileOfBox("logo"), "logo.png");
  for (const char* name : {"logo.png", "QRCODE1.png"}) EXPECT_EQ(ReadFile(folder + name), large) << name;
  for (const char* name : {"clip.png", "heart.png"}) EXPECT_EQ(ReadFile(folder + name), small) << name;
}

TEST_F(OrderImages, APhotoKeepsItsCameraDataAndMayLackItsLastLines) {
  AddBook();
  const auto document = NewDocument();
  AddBox(*document->GetPages(0), "box", PutPhoto(Book, "IMG1.JPG"));
  Save(*document, Book);
  const QByteArray photo = EncodeJpeg(PhotoLike(800, 600), {.Exif = MakeExif()});
  Put(Book, "Images/IMG1.JPG", photo.left(photo.size() * 97 / 100));
  Generate();

  ASSERT_EQ(Step, 7);
  const TImageFileInfo written = ReadImageInfo(FolderInOrder(Book) + FileOfBox("box"));
  EXPECT_EQ(written.DateTimeOriginal, ReadImageInfo(photo).DateTimeOriginal);
  EXPECT_NE(written.DateTimeOriginal, 0);
  EXPECT_NE(ReadImageInfo(photo).Orientation, 1);
  EXPECT_EQ(written.Orientation, 1) << "it lies as the page shows it";
}

TEST_F(OrderImages, FaultyPicturesAreListedInTheOrderOfThePages) {
  AddBook();
  const auto document = NewDocument(7);
  const QByteArray photo = EncodeJpeg(PhotoLike(800, 600)), png = EncodePng(Ramps({40, 30}));
  AddBox(*document->GetPages(0), "half", PutPhoto(Book, "half.jpg"));
  Put(Book, "Images/half.jpg", photo.left(photo.size() / 2));
  AddBox(*document->GetPages(1), "sound", PutPhoto(Book, "sound.jpg"));
  AddBox(*document->GetPages(2), "gone", Put(Book, "Thumbnails/gone.png", png));
  AddBox(*document->GetPages(3), "empty", Put(Book, "Thumbnails/empty.png", png));
  Put(Book, "Images/empty.png", {});
  AddBox(*document->GetPages(4), "beside", PutPhoto(Book, "beside.jpeg")).SetCropRect({-5, 0, 100, 100});
  for (const auto& [page, isEnabled] : {std::pair{5, true}, {6, false}}) {
    auto& mask = AddBox(*document->GetPages(page), "masked", PutPhoto(Book, "sound.jpg"))
                     .EffectAddClass<TdtpMaskEffect>()
                     .MaskAddClass<TdtpBitmapMask>(isEnabled);
    mask.Image().SetStorage(rsExternal);
    mask.Image().LoadFromFile(Put(Book, "Thumbnails/lost.png", png));
  }
  AddBox(*document->GetPages(5), "small copy lost", PutPhoto(Book, "alone.jpeg"));
  Save(*document, Book);
  for (const char* lost : {"gone.png", "lost.png", "alone.jpeg"})
    RemoveFile(ProjectFolderOf(Settings(), Book) + "Thumbnails/" + lost);
  Generate();

  EXPECT_EQ(Step, 4);
  const TProjectReference* book = &Basket().GetProjectReference(Book);
  EXPECT_EQ(Issues.GetIssues(), (std::vector<TOrderIssue>{{itFailed, "half.jpg", book, 0, 7},
                                                          {itFailed, "gone.png", book, 2, 7},
                                                          {itFailed, "empty.png", book, 3, 7},
                                                          {itFailed, "beside.jpeg", book, 4, 7},
                                                          {itFailed, "lost.png", book, 5, 7},
                                                          {itFailed, "alone.jpeg", book, 5, 7}}));
  EXPECT_EQ(ListFilesDeep(OrderWorkspace(Settings())).size(), 1) << "only the page document";
}

TEST_F(OrderImages, APrintIsTurnedCutAndReducedToItsShorterSide) {
  const struct {
    const char* Name;
    QSize Photo;
    QByteArray Crop;
    QSize Wanted;
    QRectF Part;
  } cases[] = {
      {"across", {800, 600}, R"(left="0" top="0" right="800" bottom="600")", {316, 237}, {0, 0, 1, 1}},
      {"upright",
       {600, 800},
       R"(left="0" top="400" right="300" bottom="800")",
       {237, 316},
       {0, 0.5, 0.5, 0.5}},
      {"small", {300, 200}, R"(left="0" top="0" right="300" bottom="200")", {300, 200}, {0, 0, 1, 1}},
      {"beyond the photo",
       {300, 200},
       R"(left="150" top="0" right="900" bottom="900")",
       {150, 200},
       {0.5, 0, 0.5, 1}},
      {"turned",
       {300, 200},
       R"(angle="180" left="0" top="0" right="150" bottom="100")",
       {150, 100},
       {1, 1, -0.5, -0.5}},
  };
  for (int i = 0; i < std::ssize(cases); ++i) {
    const QString id = QString("PHO_%1").arg(i);
    AddPrints(id, {{"PHO000001", 1}});
    ReplaceInProject(id, R"(height="2000")", R"(height="200")");  // 236.2 pixels
    ReplaceInProject(id, R"(left="0" top="0" right="3000" bottom="2000")", cases[i].Crop);
    PutPhoto(id, "IMG0.JPG", cases[i].Photo);
  }
  Generate();
  for (int i = 0; i < std::ssize(cases); ++i) {
    SCOPED_TRACE(cases[i].Name);
    const TBitmap32 print = LoadImageFile(FolderInOrder(QString("PHO_%1").arg(i)) + "IMG0.JPG");
    EXPECT_EQ(print.Bounds().size(), cases[i].Wanted);
    ExpectPart(print, cases[i].Part);
  }
}

TEST_F(OrderImages, APrintShowsWhatIsFinerThanItsPixels) {
  AddPrints("PHO_1", {{"PHO000001", 1}});
  ReplaceInProject("PHO_1", R"(height="2000")", R"(height="200")");  // 236.2 pixels
  ReplaceInProject("PHO_1", R"(right="3000" bottom="2000")", R"(right="1264" bottom="948")");
  TBitmap32 lines(1264, 948, {0xFFFFFFFF});
  for (int y = 0; y < lines.Height(); ++y)
    for (int x = 0; x < lines.Width(); x += 4) lines.SetPixel(x, y, {0xFF000000});
  Put("PHO_1", "Images/IMG0.JPG", EncodeJpeg(lines));
  Generate();
  const TBitmap32 print = LoadImageFile(FolderInOrder("PHO_1") + "IMG0.JPG");
  EXPECT_EQ(print.Height(), 237);
  for (int x = 100; x < 110; ++x) EXPECT_NEAR(print.Pixel(x, 100).Green(), 191, 20);
}

TEST_F(OrderImages, APrintCarriesItsCorrectionAndTellsWhetherToEnhanceIt) {
  AddPrints("PHO_1", {{"PHO000001", 1}});
  ReplaceInProject("PHO_1", R"(enhance="1")", R"(enhance="0")");
  ReplaceInProject("PHO_1", R"(<brightness value="0"/>)", R"(<brightness value="30"/>)");
  PutPhoto("PHO_1", "IMG0.JPG");
  Generate();
  EXPECT_EQ(ListFiles(FolderInOrder("PHO_1")), (QStringList{"IMG0.OFF", "PHO_1.prj"}));
  EXPECT_GT(LoadJpeg(ReadFile(FolderInOrder("PHO_1") + "IMG0.OFF")).Pixel(400, 300).Blue(), 80);
}

TEST_F(OrderImages, APrintNeedsPixelsAndAPlainName) {
  AddPrints("PHO_1", {{"PHO000001", 1}});
  PutPhoto("PHO_1", "IMG0.JPG");
  ReplaceInProject("PHO_1", R"(left="0")", R"(left="800")");
  const QStringList failure = Failure([&] { Generate(); });
  EXPECT_EQ(failure.value(0), "Error while creating order-images");
  EXPECT_TRUE(failure.value(1).startsWith("Crop-values of shape"));

  ReplaceInProject("PHO_1", R"(file="IMG0")", R"(file="../Images/IMG0")");
  Basket().GetProjectReference("PHO_1").Unload();
  Generate();
  EXPECT_EQ(Step, 4);
  const QString group = Basket().GetProjectReference("PHO_1").GetItem()->GetDescription();
  EXPECT_EQ(GetIssuesAsStrings(Issues, itFailed), QStringList{group + ": IMG0.JPG"});
}
