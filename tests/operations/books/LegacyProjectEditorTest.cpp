/*
 * Checks books that are made and filled without the editor's windows. A project is created from
 * three photos and a colour scheme, a plan says which pages get which boxes, and applying it
 * writes the files, which are then opened again for inspection. Creating resets the plan, so
 * changes to it belong between creating and applying. Several tests compare the stored files
 * before and after, as an abort or a failure must not alter them.
 */
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpTextBaseShape.h"
#include "operations/books/LegacyProjectCreator.h"
#include "operations/books/LegacyProjectEditor.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "support/FullDisk.h"
#include "support/NewProjectFixture.h"
#include "support/SilentProgress.h"

#include <QBuffer>

namespace {

class BooksMadeByCode : public TNewProjectFixture {
 protected:
  void Create(const QString& article, int pages = 24) {
    BeginProject(article);
    Variables::Select.Additives = {"pages;", QString::number(pages) + ';'};
    Book.SetProjectId(Variables::Project.GetName());
    // The assignment clears the whole plan, pages and photos included, so a second book in the
    // same test starts afresh.
    Plan = {.ColorScheme = {.CoverFontColor = Red, .CoverBgColor = Blue, .BgColors = {Red, White, Blue}}};
    for (const TNewProjectImage& photo : NewPhotos(3)) {
      Plan.ProjectImages << std::make_shared<TProjectImage>();
      Plan.ProjectImages.last()->SetDuplicateFilename(photo.Duplicate);
      Plan.ProjectImages.last()->SetThumbnailFilename(photo.Thumbnail);
    }
    File = Variables::Project.FileName;
    ASSERT_EQ(TLegacyProjectCreator(Parts.Settings()).ProjectCreate(Book.GetProjectId(), Plan.ProjectImages),
              ProjectPaths::DatFileOf(File));
  }
  // Names all pages up to the index and gives each one square box with the first photo. The boxes
  // run parallel to the named pages, so both lists must keep the same length.
  void PlanPages(int maxPageIndex) {
    Plan.MaxPageIndex = maxPageIndex;
    Plan.EmptyPages.clear();
    for (int index = 0; index <= maxPageIndex; ++index) Plan.EmptyPages.push_back(index);
    Plan.BoxInfos.assign(Plan.EmptyPages.size(), {{0, {100, 100, 700, 700}, 0}});
  }
  // The document is opened again from disk even if a stream was given or the work was aborted, so
  // it shows what is stored. Pointers to its shapes end with the next call.
  void Apply(QByteArray* stream = nullptr) {
    TLegacyProjectEditor(Parts.Settings()).ApplyPageLayouts(Book, stream, Plan, Progress);
    Document = OpenDocument(File);
  }
  /// The customer's pictures, from the bottom up.
  std::vector<TdtpCropBitmap*> BoxesOf(int index) const {
    std::vector<TdtpCropBitmap*> boxes;
    CreativeEditorTools::ForEachPhotoBox(*Document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
      if (box.Tag() < 10000) boxes.push_back(&box);
    });
    return boxes;
  }
  QString Backgrounds() const {
    QStringList all;
    for (int index = 0; index < Document->GetPageCount(); ++index) {
      // The lowest box tells the background, so each page needs at least one box. Cutting the ten
      // letters of BACKGROUND leaves LEFT or RIGHT for a half page, and the hint adds the colour;
      // a dash means there is no background.
      const TdtpCropBitmap& lowest = *BoxesOf(index).front();
      all << (lowest.GetName() == "IMAGE" ? "-" : lowest.GetName().mid(10) + lowest.Hint());
    }
    return all.join(' ');
  }
  // Reads the files and not the open document, so only saved changes count.
  QStringList Geometry() const {
    const auto project = TXmlDocument::FromFile(File);
    const TXmlNode root = project->Root();
    return {root.AttributeOr("pages"), CreativeEditorTools::AdditiveOf(root, "PAGES").AttributeOr("value"),
            root.Child("sections").FirstChild().AttributeOr("spine"),
            QString::number(OpenDocument(File)->GetLoadedPages(0)->DocWidth(), 'f', 1)};
  }
  QList<QByteArray> Stored() const {
    const QString folder = ChangeExtension(File, "");
    // Both project files are compared by content, the pictures only by the list of their files.
    return {ReadFile(File), ReadFile(ProjectPaths::DatFileOf(File)),
            (ListFiles(folder + "/Images") + ListFiles(folder + "/Thumbnails")).join(' ').toUtf8()};
  }

  // Red is the lowest byte and blue the highest.
  const TColor Red{0x0000FF}, Blue{0xFF0000}, White{0xFFFFFF};
  TNonPrintProject Book;
  TBookPlan Plan;
  TSilentProgress Progress;
  QString File;
  std::unique_ptr<TdtpDocument> Document;
};

TEST_F(BooksMadeByCode, AProjectThatIsThereIsLeftAlone) {
  Create("ALB000020");
  const auto before = Stored();
  EXPECT_EQ(TLegacyProjectCreator(Parts.Settings()).ProjectCreate(Book.GetProjectId(), {}), "");
  EXPECT_EQ(Stored(), before);
}

TEST_F(BooksMadeByCode, HaveTheCoverAndTheCountsOfNewOnesOfThatSize) {
  for (const QString article : {"ALB000020", "DPB000002"})
    for (const auto& [from, to] : {std::pair{24, 32}, {40, 26}}) {
      Create(article, to);
      // A new book of the target size supplies the expected values; then one of another size is
      // brought there. Both growing and shrinking are tried.
      const QStringList expected = Geometry();
      const int sheets = OpenDocument(File)->GetPageCount();
      Create(article, from);
      PlanPages(sheets - 1);
      Apply();
      EXPECT_EQ(Document->GetPageCount(), sheets);
      EXPECT_EQ(Geometry(), expected) << article.toStdString() << ' ' << from;
    }
}

TEST_F(BooksMadeByCode, ShrinkBeforeTheirLastPagesAndKeepTheSpineTitleOnTheSpine) {
  // The number is how many pages at the end survive the shrinking: one for the first article, two
  // for the second.
  for (const auto& [article, kept] : {std::pair{"ALB000020", 1}, {"DPB000002", 2}}) {
    Create(article, 28);
    Document = OpenDocument(File);
    const int last = Document->GetPageCount() - 1;
    // The grid size serves as a mark: each page carries its old index plus one, which shows later
    // where it came from.
    for (int index = 0; index <= last; ++index) Document->GetLoadedPages(index)->SetGridSize(1.0F + index);
    // Searched anew at each call, because applying replaces the document.
    const auto title = [&] {
      return dynamic_cast<TdtpTextBaseShape*>(
          CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", *Document->GetLoadedPages(0)));
    };
    title()->SetFontHeightPts(48);
    Document->SaveToFile(ProjectPaths::DatFileOf(File));
    Plan.MaxPageIndex = last - 2;
    Apply();
    // With the last index 14 and one page kept, index 12 must carry 15, so it is the old page 14,
    // and index 11 carries 12 and has not moved. The pages 12 and 13 are gone.
    EXPECT_EQ(Document->GetLoadedPages(last - 1 - kept)->GetGridSize(), 2 + last - kept);
    EXPECT_EQ(Document->GetLoadedPages(last - 2 - kept)->GetGridSize(), last - 1 - kept);
    if (kept == 1) {
      // The size of 48 set above is too large for the spine and has to come down.
      EXPECT_NEAR(title()->GetFontHeightPts(), 19, 0.01);
    }
  }
}

TEST_F(BooksMadeByCode, TakeTheirColoursInTurn) {
  Create("DPB000002");
  PlanPages(13);
  // The colours go round by page index, starting after the cover: page 1 is red, 2 white, 3 blue,
  // 4 red again. White leaves no background. The first and last inner pages are coloured on one
  // half only.
  Apply();
  EXPECT_EQ(Backgrounds(),
            "clBlue RIGHTclRed - clBlue clRed - clBlue clRed - clBlue clRed - clBlue LEFTclRed");
  const TdtpCropBitmap& half = *BoxesOf(1).front();
  EXPECT_FLOAT_EQ(half.DocLeft(), Document->GetPages(1)->DocWidth() / 2);
  EXPECT_TRUE(half.Tag() == 2 && !half.AllowMove());
  const auto* title = dynamic_cast<TdtpTextBaseShape*>(
      CreativeEditorTools::FindShapeByName("COVERTITLEMASTER", *Document->GetLoadedPages(0)));
  EXPECT_EQ(title->FontColor(), Red);

  // Applying again without colours must also remove the backgrounds of the first time.
  Plan.ColorScheme = {.BgColors = {}};
  Apply();
  EXPECT_EQ(Backgrounds().remove(' '), QString(14, '-'));

  // Only the pages that are named change, and each by its own place in the book.
  Plan.ColorScheme = {.CoverBgColor = Red, .BgColors = {Red, Blue}};
  Plan.EmptyPages = {2, 13};
  // Shortened along with the named pages to keep the two lists parallel.
  Plan.BoxInfos.resize(2);
  Apply();
  // With two colours, page 2 takes the second and page 13 the first. The cover is not named, so
  // its new colour is not used.
  EXPECT_EQ(Backgrounds(), "- - clBlue - - - - - - - - - - LEFTclRed");
}

TEST_F(BooksMadeByCode, BoxesStandWhereTheLayoutHasThem) {
  Create("ALB000020");
  PlanPages(12);
  Plan.BoxInfos[2] = {
      {90, {100, 100, 1100, 600}, 2}, {0, {1200, 100, 1700, 600}, 0}, {0, {0, 0, 90, 60}, -1}};
  Plan.BoxInfos[3][0].InputImageId = 1;
  // An empty thumbnail stands for a photo that has not arrived yet; page 3 uses it.
  WriteFileSafely(Plan.ProjectImages[1]->GetThumbnailFilename(), QByteArray());
  Apply();
  const auto boxes = BoxesOf(2);
  // Page 2 falls on white and has no background box, so the list starts with the first planned
  // box.
  ASSERT_EQ(boxes.size(), 3U);
  // The layout counts in tenths: 100 by 50, centred at (60, 35). Turned by 90 degrees it is seen
  // as 50 by 100, from 35 to 85 across and from -15 to 85 down, and its own corner lies at (35,
  // 85).
  EXPECT_NEAR(boxes[0]->DocLeft(), 35, 0.01);
  EXPECT_NEAR(boxes[0]->DocTop(), 85, 0.01);
  EXPECT_NEAR(boxes[0]->DocWidth(), 100, 0.01);
  EXPECT_NEAR(boxes[0]->DocHeight(), 50, 0.01);
  EXPECT_EQ(FileNameOf(boxes[0]->Image().GetFileName()), "IMG3.JPG");
  // The cut has the proportions of the box: 600 by 300 for the wide one and 600 by 600 for the
  // square one.
  EXPECT_EQ(boxes[0]->CropRect(), (TCropRect{0, 300, 600, 600}));
  EXPECT_EQ(boxes[1]->CropRect(), (TCropRect{150, 0, 750, 600}));
  EXPECT_EQ(boxes[1]->Tag(), 1);
  // An image id of -1 means no photo, so the box shows the default picture.
  EXPECT_EQ(boxes[2]->Tag(), -1);
  EXPECT_EQ(FileNameOf(boxes[2]->Image().GetFileName()).toLower(), "default.jpg");
  EXPECT_FALSE(BoxesOf(3).back()->CropRect().IsSet()) << "until its photo is there";
}

TEST_F(BooksMadeByCode, AStreamTakesTheDocumentAndItsFileStays) {
  Create("ALB000020");
  const QByteArray before = ReadFile(ProjectPaths::DatFileOf(File));
  PlanPages(15);
  QByteArray stream;
  Apply(&stream);
  EXPECT_EQ(ReadFile(ProjectPaths::DatFileOf(File)), before);
  // The project file is updated even so: 15 pages after the cover, with two book pages each, make
  // 30.
  EXPECT_EQ(Geometry().first(), "30");
  QBuffer buffer(&stream);
  buffer.open(QIODevice::ReadOnly);
  Document->LoadFromStream(buffer);
  EXPECT_EQ(Document->GetPageCount(), 16);
}

TEST_F(BooksMadeByCode, AnAbortOrAFailureLeavesTheProjectAsItWas) {
  Create("ALB000020");
  const auto before = Stored();
  PlanPages(20);
  // An abort ends the work quietly, without an exception, and must leave nothing behind.
  Progress.AbortAt = 10;
  Apply();
  EXPECT_EQ(Stored(), before);

  Progress = {};
  {
    // The limit is only 100 bytes above the present size of the document's file, too little for
    // the added pages. It ends with this block.
    const TFullDisk full(before[1].size() + 100);
    EXPECT_THROW(Apply(), EFileException);
  }
  EXPECT_EQ(Stored(), before);

  // The left and right edges are equal, so the box has no width, and the whole plan is refused.
  Plan.BoxInfos[7] = {{0, {100, 100, 100, 600}, 0}};
  EXPECT_THROW(Apply(), EFileException);
  EXPECT_EQ(Stored(), before);
}

}  // namespace
