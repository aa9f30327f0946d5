#include "OrderFixture.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/model/dtpPageStreams.h"
#include "document/text/dtpFontManager.h"
#include "document/text/dtpMemoShapes.h"
#include "ordering/generation/OrderFile.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"

#include <QTemporaryDir>

namespace {

template <class T = TdtpShape>
T& AddTagged(TdtpShape& parent, const QString& name, int tag) {
  T& shape = parent.ShapeAddNew(std::make_unique<T>());
  shape.SetName(name);
  shape.SetTag(tag);
  return shape;
}

QStringList ChildNames(const TdtpShape& parent) {
  QStringList names;
  for (int i = 0; i < parent.GetShapeCount(); ++i) names << parent.GetShapes(i)->GetName();
  return names;
}

}  // namespace

using OrderDocuments = TOrderFixture;

TEST_F(OrderDocuments, ProductionGetsOnlyWhatIsPrinted) {
  AddBook();
  const auto document = NewDocument(2);
  TdtpPage& page = *document->GetPages(1);
  for (const int tag : {-1, 9999, 10000, 10001, 10099, 11099, 19999, 20000})
    AddTagged(page, QString::number(tag), tag).SetAllowDelete(false);
  AddTagged(page, "CUTMARK", 1);
  auto& group = AddTagged<TdtpGroupShape>(page, "group", 0);
  AddTagged(group, "fold", 10000);
  AddTagged(group, "lines", 10099);
  const QString photo = PutPhoto(Book, "IMG1.JPG");
  AddBox(group, "grouped", photo);
  AddBox(page, "empty", photo).SetTag(-1);
  Save(*document, Book);
  Generate();

  const TdtpCreateTemplate asStored;
  const auto production = Open(FolderInOrder(Book) + "ALB_1.dat");
  EXPECT_EQ(ChildNames(*production->GetLoadedPages(1)),
            (QStringList{"9999", "10099", "11099", "20000", "group"}));
  const auto& printedGroup = Named<TdtpGroupShape>(*production, "group", 1);
  ASSERT_EQ(ChildNames(printedGroup), (QStringList{"lines", "grouped"}));
  EXPECT_EQ(
      ListFiles(FolderInOrder(Book), "*.jpg"),
      QStringList{dynamic_cast<TdtpCropBitmap&>(*printedGroup.GetShapes(1)).Image().GetFileName().toUpper()});
}

TEST_F(OrderDocuments, TextsTakeTheirLettersAlong) {
  AddBook();
  const auto document = NewDocument();
  document->SetFontEmbedding(true);
  auto& text = AddTagged<TdtpPolygonMemo>(*document->GetPages(0), "text", 1);
  text.SetText(u"Gr\u00F6\u00DFe \u2665 \u2B50 \u2705 20\u00A0\u20AC"_qs);
  TBitmap32 designed = text.ExportToBitmap(400, 60, TStretchFilter::Linear, TDeviceType::dtScreen);
  Save(*document, Book);
  Generate();

  const QString file = FolderInOrder(Book) + "ALB_1.dat";
  TnqStorage archive;
  archive.LoadFromFile(file);
  TdtpFontManager fonts;
  fonts.LoadFromStream(archive.StreamRead("Fonts.dat"));
  const auto font = fonts.FontByNameAndStyle(text.FontName(), text.FontStyle());
  for (const QChar letter : text.Text())
    EXPECT_TRUE(font->Glyphs().contains(letter.unicode())) << int{letter.unicode()};
  const auto production = Open(file);
  EXPECT_EQ(0, MeanDifference(designed,
                              Named<TdtpPolygonMemo>(*production, "text")
                                  .ExportToBitmap(400, 60, TStretchFilter::Linear, TDeviceType::dtPrinter)));
}

TEST_F(OrderDocuments, AProjectThatHasMovedIsOrderedWithoutBeingOpenedAgain) {
  AddBook();
  const auto document = NewDocument();
  TdtpPage& page = *document->GetPages(0);
  const QByteArray picture = EncodePng(Ramps({20, 20}));
  auto& box = AddBox(page, "photo", PutPhoto(Book, "IMG1.JPG"));
  auto& clipart = AddTagged<TdtpBitmapShape>(page, "clipart", 1);
  clipart.Image().LoadFromFile(Put(Book, "Thumbnails/Star.png", picture));
  auto& design = AddTagged<TdtpBitmapShape>(page, "design", 1);
  design.Image().LoadFromFile(ResourcesFolder() + "KeyAccount/LOGO.png");
  auto* mask = &box.EffectAddClass<TdtpMaskEffect>(true).MaskAddClass<TdtpBitmapMask>();
  for (TdtpBitmapShape* each : {&clipart, &design}) each->SetStorage(rsExternal);
  mask->Image().LoadFromFile(Put(Book, "Thumbnails/Oval.png", picture));
  for (TdtpResource* each : {&box.Image(), &clipart.Image(), &mask->Image()})
    each->SetFileName("D:\\Projekte\\ALB_1\\Thumbnails\\" + FileNameOf(each->GetFileName()));
  design.Image().SetFileName("/old/place/Resources/KeyAccount/LOGO.png");
  clipart.Image().SetFileName(Put("ALB_0", "Thumbnails/Star.png", {}));  // it has not come there yet
  {
    const TdtpCreateTemplate asItIs;
    Save(*document, Book);
  }
  const QByteArray before = ReadFile(PageDocumentOf(Settings(), Book));

  Generate();
  ASSERT_EQ(Issues.GetMaxType(), itNoError);
  EXPECT_EQ(ListFiles(FolderInOrder(Book), "*.png"), (QStringList{"LOGO.png", "Oval.png", "Star.png"}));
  ExpectPart(LoadImageFile(FolderInOrder(Book) + FileOfBox("photo").toUpper()), {0, 0, 1, 1});
  EXPECT_EQ(ReadFile(PageDocumentOf(Settings(), Book)), before);
}

TEST_F(OrderDocuments, APhotoThatCameLateToAnotherProjectIsPrintedFromThere) {
  AddBook();
  const auto document = NewDocument();
  TdtpResource& photo = AddBox(*document->GetPages(0), "photo", PutPhoto("ALB_0", "IMG1.JPG")).Image();
  photo.SetFileName(photo.GetFileName().replace("/ALB_0/Thumbnails/", "\\alb_0\\THUMBNAILS\\"));
  Save(*document, Book);
  Generate();
  ASSERT_EQ(Issues.GetMaxType(), itNoError);
  const TBitmap32 printed = LoadImageFile(FolderInOrder(Book) + FileOfBox("photo").toUpper());
  EXPECT_GT(printed.Width(), 200) << "not from the small copy";
  ExpectPart(printed, {0, 0, 1, 1});
}

TEST_F(OrderDocuments, NoPictureFromElsewhereOnTheComputerIsOrdered) {
  const QTemporaryDir computer;
  const QString projects = Settings().GetProjectsPath(), elsewhere = computer.path() + "/Anna/";
  const QByteArray picture = EncodeJpeg(Ramps({200, 150}));
  for (const char* file : {"Pictures/IMG1.JPG", "Images/IMG1.JPG", "Thumbnails/IMG1.JPG"}) {
    CreateFolderFor(elsewhere + file);
    WriteFileSafely(elsewhere + file, picture);
  }
  const QString wayOut = projects + "ALB_0/" + QString("../").repeated(20) + elsewhere.mid(1);
  Put("ALB_0", "Thumbnails/IMG0.JPG", picture);
  const auto show = [](TdtpBitmapShape& shape, const QString& file) {
    shape.SetStorage(rsExternal);
    shape.Image().SetFileName(file);
  };
  const std::pair<const char*, std::function<void(TdtpPage&, const QString&)>> kinds[] = {
      {"photo", [](TdtpPage& page, const QString& file) { AddBox(page, "photo", file); }},
      {"clipart",
       [&](TdtpPage& page, const QString& file) { show(AddTagged<TdtpBitmapShape>(page, "art", 1), file); }},
      {"mask", [&](TdtpPage& page, const QString& file) {
         auto& masked = AddTagged<TdtpBitmapShape>(page, "masked", 1);
         show(masked, Put(Book, "Thumbnails/Star.jpg", EncodeJpeg(Ramps({20, 20}))));
         auto& mask = masked.EffectAddClass<TdtpMaskEffect>(true).MaskAddClass<TdtpBitmapMask>().Image();
         mask.SetStorage(rsExternal);
         mask.SetFileName(file);
       }}};
  AddBook();
  for (const auto& [kind, add] : kinds)
    for (const QString& file : {elsewhere + "Pictures/IMG1.JPG", elsewhere + "Thumbnails/IMG1.JPG",
                                wayOut + "Thumbnails/IMG1.JPG"}) {
      SCOPED_TRACE(testing::Message() << kind << ' ' << qPrintable(file));
      ASSERT_TRUE(FileExists(file));
      const auto document = NewDocument();
      add(*document->GetPages(0), file);
      Save(*document, Book);
      Generate();
      EXPECT_EQ(Issues.GetMaxType(), itFailed) << "it counts as missing";
      EXPECT_LT(Step, 7);
    }
}

TEST_F(OrderDocuments, AnEngravingIsBlackOnWhiteButForItsPhotos) {
  AddDesigned("LAS_1", "LAS000001");
  const auto document = NewDocument();
  TdtpPage& page = *document->GetPages(0);
  AddTagged<TdtpPolygonMemo>(page, "text", 1).SetFontColor(TColor::FromRgb(200, 200, 200));
  TBitmap32 clipart(3, 1, {0xFFFFFFFF});
  clipart.SetPixel(1, 0, {0xFFFEFFFF});
  clipart.SetPixel(2, 0, {0xFF3366CC});
  auto& picture = AddTagged<TdtpBitmapShape>(page, "clipart", 2);
  picture.SetStorage(rsExternal);
  picture.Image().LoadFromFile(Put("LAS_1", "Thumbnails/star.png", EncodePng(clipart)));
  AddBox(page, "photo", PutPhoto("LAS_1", "IMG1.JPG"));
  Save(*document, "LAS_1");
  Generate();

  const QString folder = FolderInOrder("LAS_1");
  EXPECT_EQ(Named<TdtpPolygonMemo>(*Open(folder + "LAS_1.dat"), "text").FontColor(),
            TColor::FromRgb(0, 0, 0));
  const TBitmap32 engraved = LoadImageFile(folder + "star.png");
  EXPECT_EQ(std::vector(engraved.Pixels().begin(), engraved.Pixels().end()),
            (std::vector<quint32>{0xFFFFFFFF, 0xFF000000, 0xFF000000}));
  ExpectPart(LoadImageFile(folder + FileOfBox("photo", 0, "LAS_1")), {0, 0, 1, 1});
}

TEST_F(OrderDocuments, TheElementsOfAWallNameTheirArticleAndPrice) {
  AddWall("PWA_1", {"PWA000002"});
  const auto document = NewDocument();
  AddBox(*document->GetPages(0), "PWA000002", PutPhoto("PWA_1", "IMG1.JPG"));
  Save(*document, "PWA_1");
  Generate();
  const int price = Basket().GetProjectReference("PWA_1").GetItem()->GetArticle(0).GetPrice();
  ASSERT_GT(price, 0);
  EXPECT_EQ(Named(*Open(FolderInOrder("PWA_1") + "PWA_1.dat"), "PWA000002").TagVariant(),
            "FW-30X20;" + QString::number(price));
}

TEST_F(OrderDocuments, ARepairedCropStopsTheOrderOnceAndKeepsThePagesPicture) {
  AddBook();
  const auto document = NewDocument(3);
  const QString photo = PutPhoto(Book, "IMG1.JPG");
  TdtpPage& page = *document->GetPages(1);
  AddBox(page, "beyond", photo, {160, 120}).SetCropRect({0, 0, 201, 150});
  AddBox(page, "backwards", photo).SetCropRect({150, 100, 50, 20});
  TdtpCropBitmap& component = AddBox(*document->GetPages(0), "component", photo);
  component.SetTag(10001);
  component.SetCropRect({0, 0, 999, 999});
  auto& inner =
      AddTagged<TdtpGroupShape>(AddTagged<TdtpGroupShape>(*document->GetPages(2), "outer", 0), "inner", 0);
  AddBox(inner, "nested", photo).SetCropRect({-1, 0, 100, 100});
  Save(*document, Book);
  const TBitmap32 thumbnail = *page.GetThumbnail();
  Generate();

  EXPECT_EQ(Step, 1);
  const TProjectReference* book = &Basket().GetProjectReference(Book);
  EXPECT_EQ(Issues.GetIssues(), (std::vector<TOrderIssue>{{itRepaired, "IMG1.JPG", book, 1, 3},
                                                          {itRepaired, "IMG1.JPG", book, 2, 3}}));
  const auto repaired = Open(PageDocumentOf(Settings(), Book));
  for (const char* name : {"beyond", "backwards"})
    EXPECT_EQ(Named(*repaired, name, 1).CropRect(), (TCropRect{0, 0, 200, 150}));
  EXPECT_EQ(Named(*repaired, "component").CropRect().Right, 999);
  EXPECT_LT(MeanDifference(*repaired->GetPages(1)->GetThumbnail(), thumbnail), 2);

  RunSteps();
  EXPECT_EQ(Step, 7);
}

TEST_F(OrderDocuments, AMissingPhotoIsToldAndTheOthersAreStillChecked) {
  AddBook();
  const auto document = NewDocument(2);
  AddBox(*document->GetPages(0), "gone", PutPhoto(Book, "IMG1.JPG"));
  AddBox(*document->GetPages(1), "torn", PutPhoto(Book, "IMG2.JPG"));
  Save(*document, Book);
  RemoveFile(ProjectFolderOf(Settings(), Book) + "Images/IMG1.JPG");
  Put(Book, "Images/IMG2.JPG", "no picture");
  Generate();
  const TProjectReference* book = &Basket().GetProjectReference(Book);
  EXPECT_EQ(Step, 1);
  EXPECT_EQ(Issues.GetIssues(), (std::vector<TOrderIssue>{{itFailed, "IMG1.JPG", book, 0, 2},
                                                          {itFailed, "IMG2.JPG", book, 1, 2}}));
}

TEST_F(OrderDocuments, APageThatCannotBeReadEndsTheOrderAndRepairsNothing) {
  AddBook();
  const QString file = PageDocumentOf(Settings(), Book);
  const auto document = NewDocument(2);
  AddBox(*document->GetPages(0), "beyond", PutPhoto(Book, "IMG1.JPG")).SetCropRect({0, 0, 201, 150});
  Save(*document, Book);
  document->Archive().StreamWrite(PageStream(1), "<Page");
  document->Archive().SaveToFile(file);
  const QByteArray before = ReadFile(file);

  EXPECT_TRUE(Failure([&] { Generate(); }).value(0).endsWith("when trying to repair Dtp-Document " + file));
  EXPECT_EQ(ReadFile(file), before);
  EXPECT_EQ(Issues.GetCount(), 0);
  EXPECT_FALSE(TdtpCreateTemplate::IsActive());
}

TEST_F(OrderDocuments, TheCutMarkOfAStickerCompletesItsOrderNumber) {
  AddBook();
  const QString file = PageDocumentOf(Settings(), Book);
  EXPECT_THROW(OrderGeneration::GetForeignSuffix(file), EFileException);
  const auto document = NewDocument();
  Save(*document, Book);
  EXPECT_EQ(OrderGeneration::GetForeignSuffix(file), "");
  AddTagged<TdtpBitmapShape>(*document->GetPages(0), "CUTMARK", 1)
      .Image()
      .SetFileName(R"(C:\Marks\STR000001_CUT_07.png)");
  Save(*document, Book);
  EXPECT_EQ(OrderGeneration::GetForeignSuffix(file), "07");
}
