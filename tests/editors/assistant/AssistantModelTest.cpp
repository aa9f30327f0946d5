#include "editors/creative/dialogs/PriceText.h"
#include "layout/auto/Layouter.h"
#include "layout/auto/PageLayouter.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/images/Png.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/ProjectPrice.h"
#include "support/AssistantBook.h"
#include "support/Shots.h"

#include <QDateTime>
#include <QFile>
#include <QLabel>
#include <QPainter>

#include <ranges>

namespace {

class AssistantModel : public testing::Test, public TAssistantBook {
 protected:
  /// The sample's softcover has no automatic layout; it borrows that of the square book.
  static void LetSoftcoverBeLaidOut() {
    TXmlNode softcover = CatalogueDocuments::DefArticle("DPB", "DPB000002");
    softcover.AppendCopy(CatalogueDocuments::DefArticle("ALB", "ALB000021").Child("veririzadude"));
    for (TXmlNode item : softcover.Child("veririzadude").Child("config"))
      item.SetAttribute("key", item.AttributeOr("key").replace("PHOTOBOOK", "PRINTBOOK"));
    TakeOverCatalogue();
  }

  /// Entries without files, which is enough for counting.
  void BeginWithEntries(const QString& article, int jpgCount, int pngCount = 0) {
    const auto project = DefaultProject(article);
    for (int number = 0; number < jpgCount + pngCount; ++number) {
      TProjectImage image;
      image.SetDuplicateFilename(QString::number(number) + (number < jpgCount ? ".JPG" : ".PNG"));
      project->AddImage(image);
    }
    Begin(*project);
  }
};

TEST_F(AssistantModel, TheAverageDecidesOnPagesAndPrice) {
  const struct {
    const char* Article;
    int Jpgs, Pngs, Average, Pages, Cents;
  } cases[] = {{"ALB000021", 60, 0, 4, 30, 3035},  {"ALB000021", 60, 9, 4, 30, 3035},
               {"ALB000021", 61, 0, 4, 32, 3115},  {"ALB000021", 5, 0, 1, 24, 2795},
               {"ALB000021", 60, 0, 1, 100, 5835}, {"DPB000002", 60, 0, 4, 28, 1595}};
  for (const auto& [article, jpgs, pngs, average, pages, cents] : cases) {
    BeginWithEntries(article, jpgs, pngs);
    Choose(average);
    EXPECT_EQ(Model.GetBookAssistantProject().GetPageCount(), pages) << jpgs << '+' << pngs;
    EXPECT_EQ(Model.PriceAsString(), PriceText(cents));
  }
}

TEST_F(AssistantModel, ABookMayBeSoldFromTenCopiesOn) {
  TXmlNode prices = CatalogueDocuments::SpecArticle("ALB", "ALB000021").Child("prices");
  prices.Clear();
  TXmlNode scale = prices.Append("price"), range = scale.Append("range");
  for (const auto& [name, value] : {std::pair("type", "SCALE"), {"vat", "700"}})
    scale.SetAttribute(name, value);
  for (const auto& [name, value] : {std::pair("min", "10"), {"max", "1000"}, {"value", "2795"}})
    range.SetAttribute(name, value);
  const QString file = ResourcesFolder() + "Specifications.xml";
  Variables::xmlSpecifications->SaveToFile(file);
  MainApp.GetContainer()->SetSpecification(
      TProductReaderFactory("de", "EUR").CreateSpecificationReader(file)->Read());
  BeginWithEntries("ALB000021", 60);
  Choose(4);
  EXPECT_EQ(Model.PriceAsString(), PriceText(0));
}

TEST_F(AssistantModel, ACountThatIsNotOfferedGivesTheNextSmallerOne) {
  TXmlNode pages =
      CreativeEditorTools::AdditiveOf(CatalogueDocuments::DefArticle("ALB", "ALB000021"), "PAGES");
  for (const char* count : {"28", "30"}) pages.Remove(CatalogueDocuments::ById(pages, "item", count));
  TakeOverCatalogue();
  BeginWithEntries("ALB000021", 60);
  Model.SetAverageImageCount(4);
  EXPECT_EQ(Model.GetValidTotalPageCount(), 26);
}

TEST_F(AssistantModel, ProposesAnAverageInTheMiddleButNotAboveEight) {
  for (const auto& [photos, expected] : {std::pair{1, 1}, {37, 2}, {100, 5}, {300, 8}, {500, 10}}) {
    BeginWithEntries("ALB000020", photos);
    EXPECT_EQ(Model.GetInitialAverageImagesPerPageCount(), expected) << photos;
  }
  // Only the customer's own number is kept, and it outlasts photos that are too few for it.
  Model.SetAverageImageCount(20);
  EXPECT_EQ(Model.GetInitialAverageImagesPerPageCount(), 10);
  Model.KeepChosenAverage(20);
  for (const auto& [photos, expected] : {std::pair{500, 20}, {37, 2}, {500, 20}}) {
    BeginWithEntries("ALB000020", photos);
    EXPECT_EQ(Model.GetInitialAverageImagesPerPageCount(), expected) << photos;
  }
}

TEST_F(AssistantModel, KnowsTheShapeOfEveryPage) {
  BeginWithEntries("ALB000020", 1);
  Model.GetBookAssistantProject().SetPageCount(40);
  const TPageInfo cover = Model.GetPageInfo(0), inner = Model.GetPageInfo(20);
  EXPECT_EQ(std::tuple(cover.Width, cover.SpineWidth, cover.Margins.Left, cover.PageKind),
            std::tuple(2 * 2280 + 130, 130, 180, pkRight));
  EXPECT_EQ(std::tuple(inner.Width, inner.Height, inner.SpineWidth, inner.PageKind),
            std::tuple(4260, 3030, 0, pkDefault));
  EXPECT_EQ(Model.GetVeririZadudeConfigKey(0), ptPhotobookCover);
  EXPECT_EQ(Model.GetVeririZadudeConfigKey(45), ptPhotobookPage);
  Model.GetBookAssistantProject().SetPageCount(25);
  EXPECT_EQ(Model.GetEmptyPages().back(), Model.GetBookAssistantProject().GetMaxPageIndex());

  BeginWithEntries("DPB000002", 1);
  EXPECT_EQ(Model.GetEmptyPages().size(), 14U);
  for (const auto& [index, kind] : {std::pair{0, pkRight}, {1, pkRight}, {2, pkDefault}, {13, pkLeft}})
    EXPECT_EQ(Model.GetBookAssistantProject().GetPageKind(index), kind);
  EXPECT_THROW(Begin(*DefaultProject("CRD000001")), EInvalidParamException);
}

TEST_F(AssistantModel, APhotoWithoutADateHasThatOfItsFile) {
  Begin(*DefaultProject("ALB000020"));
  QStringList files = WriteJourney(PhotoFolder, 1);
  for (const QString name : {"undated.jpg", "replaced.jpg", "gone.jpg"}) {
    files << PhotoFolder + name;
    WriteFileSafely(files.last(), EncodeJpeg(PhotoLike(60, 40), {.Exif = "MM\0*nonsense"}));
  }
  Import(files);
  const TDateTime timeOfGone = FileTime(files.last());
  RemoveFile(files.last());
  const TDateTime timeOfReplaced = FileTime(files[2]);
  WriteFileSafely(files[2], EncodeJpeg(PhotoLike(60, 41)));
  QFile other(files[2]);
  ASSERT_TRUE(other.open(QIODevice::ReadWrite) &&
              other.setFileTime(QDateTime::currentDateTime().addDays(1), QFile::FileModificationTime));
  const TImageDataList images = Model.GetDistributableImageDataList();
  ASSERT_EQ(images.size(), 4U);
  EXPECT_EQ(FormatDateTime("DD.MM.YYYY hh:nn", images[0].RecordingDate), "01.07.2024 09:00");
  EXPECT_NEAR(images[0].Location.Latitude, 45, 1e-5);
  EXPECT_NEAR(images[0].Location.Longitude, 10, 1e-5);
  EXPECT_EQ(images[1].RecordingDate, FileTime(files[1]));
  EXPECT_NEAR(images[2].RecordingDate, timeOfReplaced, 1e-7) << "another photo has come into its place";
  EXPECT_NEAR(images[3].RecordingDate, timeOfGone, 1e-7) << "its copy has kept it";
}

TEST_F(AssistantModel, EveryPhotoLiesOnOneInnerPageInTheOrderOfTheJourney) {
  LetSoftcoverBeLaidOut();
  const QStringList journey = WriteJourney(PhotoFolder, 64);
  WriteFileSafely(PhotoFolder + "Karte.png", EncodePng(PhotoLike(60, 40)));
  for (const auto& [article, count, average] :
       {std::tuple{"ALB000020", 1, 1}, {"ALB000019", 64, 4}, {"DPB000002", 40, 2}}) {
    SCOPED_TRACE(article);
    Begin(*DefaultProject(article));
    // A PNG before them all: a box counts its photo among the JPG photos.
    QStringList files = journey.first(count) << PhotoFolder + "Karte.png";
    std::ranges::reverse(files);
    Import(files);
    Choose(average);
    MakeBook();

    const std::vector<QStringList> pages = PhotosOnPages(Model.GetPrjFilename());
    ASSERT_EQ(std::ssize(pages), Model.GetBookAssistantProject().GetMaxPageIndex() + 1);
    EXPECT_EQ(pages[0].size(), 1);
    QStringList inside;
    for (size_t index = 1; index < pages.size(); ++index) inside += pages[index];
    EXPECT_EQ(inside, journey.first(count));
    const auto project = TXmlDocument::FromFile(Model.GetPrjFilename());
    EXPECT_EQ(PriceText(GetProjectPrice(*project)), Model.PriceAsString());
    EXPECT_EQ(project->Root().Child("images").ChildCount(), count + 1);
  }
}

TEST_F(AssistantModel, ALoneUprightPhotoGetsOnePageAndTheCoverKeepsItsTitleFree) {
  Begin(*DefaultProject("ALB000021"));
  Import(WriteJourney(PhotoFolder, 3));
  MakeBook();
  const auto document = OpenDocument(Model.GetPrjFilename());
  const auto shape = [&](int page, const char* name) -> TdtpShape& {
    return *CreativeEditorTools::FindShapeByName(name, *document->GetLoadedPages(page));
  };
  const float middle = document->GetLoadedPages(1)->DocWidth() / 2;
  EXPECT_GT(shape(1, "IMAGE").DocWidth(), middle);
  EXPECT_GT(shape(3, "IMAGE").DocLeft(), middle);
  EXPECT_LT(shape(0, "IMAGE").DocBottom(), shape(0, "COVERTITLEMASTER").DocTop());
}

TEST_F(AssistantModel, TheCoversPhotoLiesOnTheFrontOfEveryKindOfCover) {
  const QStringList journey = WriteJourney(PhotoFolder, 20);
  for (const char* fixedSize : {"0", "1"}) {
    CatalogueDocuments::DefArticle("ALB", "ALB000019")
        .Child("sections")
        .FirstChild()
        .SetAttribute("fixedsize", fixedSize);
    TakeOverCatalogue();
    Begin(*DefaultProject("ALB000019"));
    Import(journey);
    Choose(1);
    MakeBook();
    const auto document = OpenDocument(Model.GetPrjFilename());
    TdtpPage& cover = *document->GetLoadedPages(0);
    const TdtpShape &photo = *CreativeEditorTools::FindShapeByName("IMAGE", cover),
                    &spine = *CreativeEditorTools::FindShapeByName("SPINERIGHT", cover);
    EXPECT_NEAR(photo.DocLeft() - spine.DocLeft(), cover.MarginRect().Right - photo.DocRight(), 0.5)
        << fixedSize;
  }
}

TEST_F(AssistantModel, ACalculatedSpineAllowsAnyNumberOfPages) {
  TXmlNode pages =
      CreativeEditorTools::AdditiveOf(CatalogueDocuments::DefArticle("ALB", "ALB000021"), "PAGES");
  pages.SetAttribute("type", "CALCULATION");
  pages.SetAttribute("multiplier", "20");
  pages.SetAttribute("suffix", "5");
  while (pages.FirstChild().Next()) pages.Remove(pages.FirstChild().Next());
  TakeOverCatalogue();
  Begin(*DefaultProject("ALB000021"));
  Import(WriteJourney(PhotoFolder, 60));
  Choose(4);
  EXPECT_EQ(Model.GetBookAssistantProject().GetPageCount(), 30);
  EXPECT_EQ(Model.GetPageInfo(0).SpineWidth, 80);
  MakeBook();
  EXPECT_EQ(OpenDocument(Model.GetPrjFilename())->GetPageCount(), 16);

  CatalogueDocuments::DefArticle("ALB", "ALB000021").SetAttribute("pageinterval", "8");
  Choose(1);
  EXPECT_EQ(Model.GetBookAssistantProject().GetPageCount(), 96) << "as far as the editor comes";
}

TEST_F(AssistantModel, AWidePhotoAloneFillsBothPages) {
  CreateFolder(PhotoFolder);
  WriteFileSafely(PhotoFolder + "Meer.jpg", EncodeJpeg(PhotoLike(320, 180)));
  for (const char* article : {"ALB000020", "ALB000021"}) {
    Begin(*DefaultProject(article));
    Import({PhotoFolder + "Meer.jpg"});
    MakeBook();
    const auto document = OpenDocument(Model.GetPrjFilename());
    TdtpPage& page = *document->GetLoadedPages(1);
    EXPECT_GT(CreativeEditorTools::FindShapeByName("IMAGE", page)->DocWidth(), 0.9 * page.DocWidth())
        << article;
  }
}

TEST_F(AssistantModel, ALonePhotoShowsMostOfItselfAndTheOneOnTheCoverLiesLikeIt) {
  constexpr QSize Shapes[] = {{300, 200}, {320, 240}, {240, 240}, {240, 320}, {200, 300}};
  QStringList files;
  CreateFolder(PhotoFolder);
  for (int number = 0; number < 25; ++number) {
    const QSize size = Shapes[number % 5];
    files << PhotoFolder + QString("%1.jpg").arg(100 + number);
    WriteFileSafely(files.last(), EncodeJpeg(PhotoLike(size.width(), size.height())));
  }
  const struct {
    const char* Article;
    bool (*LiesLikeFront)(QSize);
    double LeastShown;
  } cases[] = {{"ALB000020", [](QSize s) { return s.width() < s.height(); }, 0.6},
               {"ALB000021", [](QSize s) { return s.width() >= s.height(); }, 0.7},
               {"ALB000019", [](QSize s) { return s.width() > s.height(); }, 0.6}};
  for (const auto& [article, liesLikeFront, leastShown] : cases) {
    Begin(*DefaultProject(article));
    Import(files);
    Choose(1);
    MakeBook();
    const auto document = OpenDocument(Model.GetPrjFilename());
    for (int index = 0; index < document->GetPageCount(); ++index)
      CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
        if (box.GetName() != "IMAGE") return;
        const QSize photo = box.Image().GetPictureSize();
        const double shown =
            1.0 * box.CropRect().Width() * box.CropRect().Height() / (photo.width() * photo.height());
        if (index == 0)
          EXPECT_TRUE(liesLikeFront(photo)) << article;
        else
          EXPECT_GE(shown, leastShown) << article << ' ' << photo.width() << 'x' << photo.height();
      });
  }
}

TEST_F(AssistantModel, PhotosThatShareADoublePageKeepTheirHeads) {
  TChance::SetSource(1);
  const QStringList journey = WriteJourney(PhotoFolder, 60);
  int photos = 0, headless = 0, poor = 0;
  for (const char* article : {"ALB000020", "ALB000021", "ALB000019"}) {
    Begin(*DefaultProject(article));
    Import(journey);
    Choose(4);
    MakeBook();
    const auto document = OpenDocument(Model.GetPrjFilename());
    for (int index = 1; index < document->GetPageCount(); ++index) {
      std::vector<TdtpCropBitmap*> boxes;
      CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
        if (box.GetName() == "IMAGE") boxes.push_back(&box);
      });
      if (boxes.size() < 2) continue;
      for (TdtpCropBitmap* box : boxes) {
        const QSize photo = box->Image().GetPictureSize();
        const TCropRect& cut = box->CropRect();
        ++photos;
        headless += cut.Top > 0.15 * photo.height();
        poor += cut.Width() * cut.Height() < 0.795 * photo.width() * photo.height();
      }
    }
  }
  EXPECT_LT(headless, photos * 0.05);
  EXPECT_LT(poor, photos * 0.35);
}

TEST_F(AssistantModel, SlenderPhotosKeepTheirHeadsInALowBook) {
  TChance::SetSource(1);
  CreateFolder(PhotoFolder);
  QStringList files;
  for (int number = 0; number < 36; ++number) {
    files << PhotoFolder + QString("%1.jpg").arg(100 + number);
    WriteFileSafely(files.last(), EncodeJpeg(number % 2 ? PhotoLike(320, 180) : PhotoLike(180, 320)));
  }
  Begin(*DefaultProject("ALB000019"));
  Import(files);
  Choose(2);
  MakeBook();
  const auto document = OpenDocument(Model.GetPrjFilename());
  int headless = 0;
  for (int index = 1; index < document->GetPageCount(); ++index)
    CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
      const QSize photo = box.Image().GetPictureSize();
      headless += photo.width() < photo.height() && box.CropRect().Top > 0.15 * photo.height();
    });
  EXPECT_LE(headless, 2) << "of 18";
}

TEST_F(AssistantModel, PhotosOfACameraSideBySideAreOfOneSizeInALowBook) {
  TChance::SetSource(1);
  Begin(*DefaultProject("ALB000019"));
  Import(WriteJourney(PhotoFolder, 36));
  Choose(2);
  MakeBook();
  const auto document = OpenDocument(Model.GetPrjFilename());
  int pairs = 0;
  for (int index = 1; index < document->GetPageCount(); ++index) {
    std::vector<float> widths;
    CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
      if (box.GetName() == "IMAGE") widths.push_back(box.DocWidth());
    });
    if (widths.size() != 2) continue;
    ++pairs;
    EXPECT_NEAR(widths[0], widths[1], 0.2) << "on page " << index;
  }
  EXPECT_GT(pairs, 5);
}

TEST_F(AssistantModel, PhotosThatShareADoublePageAreReadInTheOrderOfTheirDates) {
  TChance::SetSource(1);
  const QStringList usual = WriteJourney(PhotoFolder, 60);
  QStringList wide;  // hardly a layout suits a pair of these
  for (int number = 0; number < 60; ++number) {
    const QDateTime time = QDateTime(QDate(2024, 8, 1), QTime(9, 0)).addSecs(10000 * (number / 2) + number);
    wide << PhotoFolder + QString("Weit %1.jpg").arg(10 + number);
    WriteFileSafely(wide.last(),
                    EncodeJpeg(PhotoLike(300, number % 2 ? 100 : 200), {.Exif = JourneyExif(time, 45, 10)}));
  }
  for (const auto& [journey, average] : {std::pair(usual, 2), {usual, 5}, {wide, 2}}) {
    Begin(*DefaultProject("ALB000020"));
    // The pool has them in another order.
    Import(QStringList(journey.rbegin(), journey.rend()));
    Choose(average);
    MakeBook();
    QHash<QString, QString> names;
    for (const auto& image : Model.GetImagePool()->GetAllImages())
      names[FileNameOf(image->GetThumbnailFilename())] = image->GetOriginalFilename();
    const auto document = OpenDocument(Model.GetPrjFilename());
    int sharedPages = 0;
    for (int index = 1; index < document->GetPageCount(); ++index) {
      TdtpPage& page = *document->GetLoadedPages(index);
      double places[2] = {}, counts[2] = {};
      std::map<std::pair<int, int>, QStringList> ofSize[2];
      CreativeEditorTools::ForEachPhotoBox(page, [&](TdtpCropBitmap& box) {
        if (box.GetName() != "IMAGE") return;
        const bool isRight = box.DocLeft() + box.DocWidth() / 2 > page.DocWidth() / 2;
        const QString photo = names.value(FileNameOf(box.Image().GetFileName()));
        places[isRight] += double(journey.indexOf(photo));
        ++counts[isRight];
        const QSize size = box.Image().GetPictureSize();
        ofSize[isRight][{size.width(), size.height()}] << photo;
      });
      if (counts[0] == 0 || counts[1] == 0) continue;
      ++sharedPages;
      EXPECT_LT(places[0] / counts[0], places[1] / counts[1]) << average << " on page " << index;
      for (const auto& [size, photos] : ofSize[0])
        if (ofSize[1].contains(size)) {
          EXPECT_LT(std::ranges::max(photos), std::ranges::min(ofSize[1][size]));
        }
    }
    EXPECT_GT(sharedPages, 8);
  }
}

TEST_F(AssistantModel, TheShopsFormatsSuitTwoPhotosAcrossAndManyPhotos) {
  const auto photos = [](std::initializer_list<QSize> shapes) {
    QList<TInputImage> images;
    for (const QSize shape : shapes) images.append({shape.width(), shape.height(), int(images.size())});
    return images;
  };
  constexpr QSize Across(1500, 1000), Upright(1000, 1500), Compact(1600, 1200);
  const auto layOut = [this](const QList<TInputImage>& images, int seed) {
    TBookAssistantLayouter layouter{TChance(seed)};
    layouter.CreatePageLayouts(Model.GetVeririZadude().GetConfig(ptPhotobookPage), Model.GetPageInfo(1),
                               images, {.BoxCount = int(images.size()), .OnlyValidResult = true});
    return layouter.GetBoxInfos(0);
  };

  Begin(*DefaultProject("ALB000020"));
  const QList<TInputImage> pair = photos({Across, Across});
  const TDefVeririZadudeConfig config = Model.GetVeririZadude().GetConfig(ptPhotobookPage);
  const auto suitable = std::ranges::count_if(config.LayoutTypes, [&](TLayoutType type) {
    const TOptions options{.BoxCount = 2, .LayoutType = type, .OnlyValidResult = true};
    return !TPageLayouter(config, TChance(1)).CreatePageLayout(Model.GetPageInfo(1), pair, options).isEmpty();
  });
  EXPECT_GT(2 * suitable, config.LayoutTypes.size());
  std::map<std::pair<int, int>, int> sizes;
  for (int seed = 0; seed < 40; ++seed) {
    const TBounds box = layOut(pair, seed).first().Bounds;
    ++sizes[{(box.Right - box.Left) / 100, (box.Bottom - box.Top) / 100}];
  }
  EXPECT_LT(std::ranges::max(sizes | std::views::values), 24) << "one arrangement in most of a book";

  Begin(*DefaultProject("ALB000019"));
  const QList<TInputImage> eight =
      photos({Across, Compact, Upright, Across, Upright, Across, Compact, Upright});
  int smallest = 1000;
  for (int seed = 0; seed < 40; ++seed)
    for (const TLayoutBoxInfo& box : layOut(eight, seed))
      smallest = std::min({smallest, box.Bounds.Right - box.Bounds.Left, box.Bounds.Bottom - box.Bounds.Top});
  EXPECT_GE(smallest, 250);
}

TEST_F(AssistantModel, PagesThatAreKeptStayAsTheyAre) {
  const QStringList journey = WriteJourney(PhotoFolder, 24);
  Begin(*DefaultProject("ALB000021"));
  Import(journey.first(12));
  Choose(1);
  MakeBook();
  const QString file = Model.GetPrjFilename();
  const std::vector<QStringList> before = PhotosOnPages(file);

  const auto stored = TDefaultBroker().Load<TBaseProject>(file);
  Param = ArticleSelectionParam(dynamic_cast<TNonPrintProject&>(*stored), {}, {0, 3}, QByteArray(),
                                batAutomatedAssistant);
  Model.InitializeParams(*Param);
  Import(journey);
  MakeBook();
  WriteFileSafely(ProjectPaths::DatFileOf(file), *Param->DocumentStream);
  const std::vector<QStringList> after = PhotosOnPages(file);
  EXPECT_EQ(after[0], before[0]);
  EXPECT_EQ(after[3], before[3]);
  EXPECT_GT(after[4].size(), 1);
}

TEST_F(AssistantModel, TwoThousandPhotosOfOneMomentGiveABook) {
  const QString photo = WriteJourney(PhotoFolder, 1, 30).first();
  const auto project = DefaultProject("ALB000020");
  QStringList names;
  for (int number = 1000; number < 3000; ++number) {
    names << PhotoFolder + QString::number(number) + ".jpg";
    LinkFileTo(photo, names.last());
    TProjectImage image;
    image.SetOriginalFilename(names.last());
    image.SetDuplicateFilename(names.last());
    image.SetThumbnailFilename(names.last());
    image.SetWidth(number % 3 ? 3000 : 2000);
    image.SetHeight(number % 3 ? 2000 : 3000);
    project->AddImage(image);
  }
  Begin(*project);
  Choose(Model.GetInitialAverageImagesPerPageCount());
  MakeBook();
  const std::vector<QStringList> pages = PhotosOnPages(Model.GetPrjFilename());
  QStringList inside;
  for (size_t index = 1; index < pages.size(); ++index) inside += pages[index];
  inside.sort();
  EXPECT_TRUE(inside == names);
}

TEST_F(AssistantModel, AVanishedFolderGivesNoBook) {
  Begin(*DefaultProject("ALB000020"));
  Import(WriteJourney(PhotoFolder, 2));
  QDir(ProjectsFolder).removeRecursively();
  EXPECT_THROW(MakeBook(), EDirectoryNotExists);
  EXPECT_FALSE(FolderExists(ProjectsFolder));
}

TEST_F(AssistantModel, SamplesOfASchemeWithoutColoursAreWhite) {
  BeginWithEntries("ALB000020", 1);
  TLayoutGenerationParams params = Model.GetLayoutGenerationParams();
  params.VeririZadudeConfig.LayoutTypes = {ltFormFitAndRasterFill};
  const TBitmap32 sample = TSampleTemplatePreviews(params).GetTemplatePreviews(3, {}).at(0);
  EXPECT_EQ(sample.AsImage().pixel(3, 3), 0xFFFFFFFF);
  params.VeririZadudeConfig.LayoutTypes.clear();
  EXPECT_THROW(TSampleTemplatePreviews(params).GetTemplatePreviews(3, {}), ETemplatePreviewCreationError);
}

/// For looking at, after a change to the catalogue's layouts: shots/book-ARTICLE-AVERAGE.png.
TEST_F(AssistantModel, DISABLED_BooksOfTheExamples) {
  constexpr int Columns = 5, Cell = 380, Gap = 10;
  QStringList files;
  for (const QString& name : ListFiles("examples", "*.jpg")) files << QDir("examples").absoluteFilePath(name);
  files.sort();
  for (const QString article : {"ALB000020", "ALB000021", "ALB000019"}) {
    Begin(*DefaultProject(article));
    Import(files);
    for (const int average : {2, 4, 8}) {
      // Fewer pages than can be ordered, so that the few examples fill them that much.
      std::vector<int> kept;
      for (int index = static_cast<int>(files.size()) / average + 1; index <= 12; ++index)
        kept.push_back(index);
      Param->Project.Assign(Model.GetBookAssistantProject().GetTargetProject());
      Param->NonEmptyPages = kept;
      Model.InitializeParams(*Param);
      Model.SetBackgroundColorScheme(average / 4);
      if (average == 2) Choose(average);
      if (average > 2) Model.GetBookAssistantProject().SetPageCount(24);
      MakeBook();
      const auto document = OpenDocument(Model.GetPrjFilename());
      const int count = static_cast<int>(Model.GetEmptyPages().size());
      const int height = Cell * Model.GetPageInfo(0).Height / Model.GetPageInfo(0).Width;
      QPixmap sheet(Columns * (Cell + Gap), (count + Columns - 1) / Columns * (height + Gap));
      sheet.fill(Qt::gray);
      QPainter painter(&sheet);
      for (int index = 0; index < count; ++index) {
        const QString picture = Folder.filePath("page.jpg");
        CreativeEditorTools::GetPageJpg(*document->GetLoadedPages(index),
                                        *TXmlDocument::FromFile(Model.GetPrjFilename()), picture, Cell,
                                        height);
        painter.drawImage(index % Columns * (Cell + Gap), index / Columns * (height + Gap), QImage(picture));
      }
      painter.end();
      QLabel label;
      label.setPixmap(sheet);
      label.setFixedSize(sheet.size());
      SaveShot(label, QString("book-%1-%2").arg(article).arg(average));
    }
  }
}

}  // namespace
