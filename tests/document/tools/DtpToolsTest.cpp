/*
 * Checks the rebuilding of a project whose document names photos in a folder that is not the
 * project's own. MakeProject writes such a document; GetRebuildProject then mends the paths and
 * saves, while OpenRebuildProject hands out the mended document even if it cannot be saved. The
 * results are read back from the file or from the returned document.
 */
#include "ProjectFolderFixture.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpPolygonText.h"
#include "document/tools/DtpTools.h"
#include "support/FullDisk.h"

namespace {

class RebuildProject : public ProjectFolder {
 protected:
  /// Two pages; the photo of the second one lies somewhere else than the document says.
  void MakeProject(const QString& photo) {
    TdtpDocument document;
    document.ClearDoc();
    // Switched off so that the rebuilding has something to change here as well: afterwards the
    // setting is on and the archive holds fonts.
    document.SetFontEmbedding(false);
    document.PageAdd();
    document.PageAdd();
    document.GetPages(0)->ShapeAddNew(std::make_unique<TdtpPolygonText>()).SetText("Unser Sommer");
    auto& box = document.GetPages(1)->ShapeAddNew(std::make_unique<TdtpCropBitmap>());
    box.SetDocBounds(10, 10, 100, 100);
    box.Image().SetFileName(photo);
    box.SetCropRect({1, 2, 31, 32});
    document.GetPages(1)->PageGuides().AddGuide(true);
    ASSERT_TRUE(CreateFolder(Project));
    document.SaveToFile(Dat);
  }
};

TEST_F(RebuildProject, MendsAndSavesOnlyWhatNeedsIt) {
  AddPicture(Thumbnails + "IMG1.JPG", {300, 200});
  AddPicture(Images + "IMG1.JPG", {300, 200});
  MakeProject(R"(D:\Projekte\4711\Thumbnails\IMG1.JPG)");
  QString told;
  EXPECT_TRUE(DtpTools::GetRebuildProject(
      Projects, "4711", [&](int index, int last) { told += QString("%1/%2 ").arg(index).arg(last); }));
  // The callback gets the index of the page and that of the last one, so two pages end with 1/1.
  EXPECT_EQ(told, "0/1 1/1 ");

  TdtpDocument document;
  document.LoadFromFile(Dat);
  EXPECT_TRUE(document.Settings().FontEmbedding);
  EXPECT_GT(document.Archive().StreamRead("Fonts.dat").size(), 1000) << "the outlines of the text's letters";
  const TdtpPage& page = *document.GetLoadedPages(1);
  auto& box = dynamic_cast<TdtpCropBitmap&>(*page.GetShapes(0));
  EXPECT_EQ(box.Image().GetFileName(), Thumbnails + "IMG1.JPG");
  EXPECT_EQ(box.CropRect(), TCropRect(1, 2, 31, 32));
  EXPECT_EQ(page.PageGuides().GetGuideCount(), 1);

  // The first run left nothing to mend, so the second must touch neither the content nor the time
  // of the file.
  const QByteArray saved = ReadFile(Dat);
  const TDateTime time = FileTime(Dat);
  EXPECT_TRUE(DtpTools::GetRebuildProject(Projects, "4711"));
  EXPECT_EQ(ReadFile(Dat), saved);
  EXPECT_EQ(FileTime(Dat), time) << "nothing was saved";
}

TEST_F(RebuildProject, ShowsAMovedProjectAlsoOnAFullDisk) {
  AddPicture(Thumbnails + "IMG1.JPG", {300, 200});
  AddPicture(Images + "IMG1.JPG", {300, 200});
  MakeProject(R"(D:\Projekte\4711\Thumbnails\IMG1.JPG)");
  const QByteArray saved = ReadFile(Dat);
  std::unique_ptr<TdtpDocument> document;
  {
    // The disk is full only within this block. Both calls have to stand in it, while the document
    // is declared outside so that it can be examined afterwards.
    const TFullDisk full(10);
    EXPECT_THROW(DtpTools::GetRebuildProject(Projects, "4711"), EFileError);
    document = DtpTools::OpenRebuildProject(Projects, "4711");
  }
  EXPECT_EQ(ReadFile(Dat), saved);
  const TdtpPage& page = *document->GetLoadedPages(1);
  EXPECT_FALSE(LacksPictures(page));
  EXPECT_FALSE(dynamic_cast<TdtpCropBitmap&>(*page.GetShapes(0)).IsEmpty());
}

TEST_F(RebuildProject, ReportsWhatItCannotDo) {
  // A project without a document counts as success and only leaves a warning, whereas a torn
  // document throws. The flag checked at the end holds for the whole program and has to be reset
  // on that way out too.
  EXPECT_TRUE(DtpTools::GetRebuildProject(Projects, "4711"));
  EXPECT_EQ(Log.Count("WARN DtpTools.GetRebuildProject: File \"" + Dat + "\" does not exist"), 1);
  ASSERT_TRUE(CreateFolder(Project));
  WriteFileSafely(Dat, QByteArray("torn"));
  EXPECT_ANY_THROW(DtpTools::GetRebuildProject(Projects, "4711"));
  EXPECT_FALSE(TdtpCreateTemplate::IsActive()) << "photos would stay away in the whole program";
}

TEST(NormalizeStr, FillsButNeverCuts) {
  // With true the filling goes in front, with false behind.
  EXPECT_EQ(DtpTools::NormalizeStr("7", 4, '0', true), "0007");
  EXPECT_EQ(DtpTools::NormalizeStr("7", 3, '.', false), "7..");
  EXPECT_EQ(DtpTools::NormalizeStr("12345", 4, '0', true), "12345");
}

}  // namespace
