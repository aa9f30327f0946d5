/*
 * Converts single projects to version 3 with TProjectConverterManager and compares the project
 * file and its page file before and after. MakeProject sets a fresh project back to an older
 * state, Convert runs the manager on it, and BothFiles joins the bytes of both files for
 * comparison. A conversion that fails must throw and leave both files byte for byte as they were.
 */
#include "foundation/core/Context.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/upgrade/ProjectConverterManager.h"
#include "operations/upgrade/ProjectConverterV3Cal.h"
#include "support/FullDisk.h"
#include "support/NewProjectFixture.h"

namespace {

class ProjectConversion : public TNewProjectFixture {
 protected:
  ProjectConversion() { RegisterCalendarConverter(*TContext<IProjectConverterRegistry>::GetInstance()); }

  void MakeProject(const QString& article, const QString& version) {
    File = NewProject(article);
    Dat = ProjectPaths::DatFileOf(File);
    const auto project = TXmlDocument::FromFile(File);
    project->Root().SetAttribute("version", version);
    project->Root().Append("calender");
    // With the additives gone, a value found after the conversion must have been written by it and
    // cannot be left over from the new project.
    project->Root().Remove(project->Root().Find("additives"));
    project->SaveToFile(File);
    const auto document = OpenDocument(File);
    TdtpPage& page = *document->GetLoadedPages(1);
    for (const char* name : {"CALENDER", "OWN"})
      page.ShapeAddNew(CreativeEditorTools::NewPicture(150, {10, 10, 50, 50}, 0, {})).SetName(name);
    page.SetModified(true);
    document->SaveToFile(Dat);
  }
  void Convert() const {
    TProjectConverterManager(MainApp.GetContainer()->GetMasterdata(), Messages).Convert(File);
  }
  bool PageHas(const QString& name) const {
    return CreativeEditorTools::FindShapeByName(name, *OpenDocument(File)->GetLoadedPages(1)) != nullptr;
  }
  QByteArray BothFiles() const { return ReadFile(File) + ReadFile(Dat); }

  QString File, Dat;
};

TEST_F(ProjectConversion, ACalendarLosesItsOldDaysOnceAndKeepsWhatIsTheCustomers) {
  MakeProject("CAL000001", "1");
  ASSERT_TRUE(PageHas("CALENDER"));
  Convert();
  const auto project = TXmlDocument::FromFile(File);
  EXPECT_EQ(project->Root().AttributeOr("version"), "3");
  EXPECT_FALSE(project->Root().Find("calender"));
  EXPECT_EQ(project->Root().Find("calendar").AttributeOr("startyear"), "-1");
  EXPECT_EQ(project->Root().Find("additives").FirstChild().AttributeOr("value"), "GLO");
  EXPECT_FALSE(PageHas("CALENDER"));
  EXPECT_TRUE(PageHas("OWN"));
  const QByteArray converted = BothFiles();
  Convert();
  EXPECT_TRUE(BothFiles() == converted);
}

TEST_F(ProjectConversion, ABookOnlyGetsItsNumber) {
  MakeProject("ALB000020", "2");
  // The version is the only difference allowed. The picture called CALENDER therefore stays in a
  // book, although a calendar loses it.
  const QByteArray expected = BothFiles().replace("version=\"2\"", "version=\"3\"");
  Convert();
  EXPECT_TRUE(BothFiles() == expected);
}

TEST_F(ProjectConversion, APageWithoutSectionLeavesTheCalendarAsItWas) {
  MakeProject("CAL000001", "2");
  const auto document = OpenDocument(File);
  // A page whose tag leads to no section stops the conversion. Neither file may have been changed
  // by then, or the change must be undone.
  document->GetLoadedPages(5)->SetTag(111);
  document->GetLoadedPages(5)->SetModified(true);
  document->SaveToFile(Dat);
  const QByteArray before = BothFiles();
  EXPECT_THROW(Convert(), EProjectConversionError);
  EXPECT_TRUE(BothFiles() == before);
}

TEST_F(ProjectConversion, EmptyPagesTakeThePlaceOfNoBackup) {
  MakeProject("CAL000001", "2");
  WriteFileSafely(Dat, QByteArray());
  EXPECT_THROW(Convert(), EProjectConversionError);
  // The empty page file has to be noticed before a backup is made, or the backup would hold
  // nothing of use.
  EXPECT_FALSE(FolderExists(ProjectPaths::BackupFolderOf(Dat)));
}

TEST_F(ProjectConversion, AFailureOfTheSecondSaveTakesTheFirstBack) {
  MakeProject("CAL000001", "2");
  // Only the project file, as it is written anew, is too large for the disk.
  QByteArray padded = ReadFile(File);
  // Each element takes four bytes and there is one for every byte of the page file. The project
  // file is thus far larger than the pages, which still fit under a limit set just above its own
  // size.
  padded.replace("<calender",
                 "<padding>" + QByteArray("<a/>").repeated(FileSize(Dat)) + "</padding><calender");
  WriteFileSafely(File, padded);
  const QByteArray before = BothFiles();
  const TFullDisk full(padded.size() + 100);
  EXPECT_THROW(Convert(), EProjectConversionError);
  EXPECT_TRUE(BothFiles() == before);
  EXPECT_EQ(ListFiles(ProjectPaths::BackupFolderOf(Dat)).size(), 4) << "it has come that far";
}

}  // namespace
