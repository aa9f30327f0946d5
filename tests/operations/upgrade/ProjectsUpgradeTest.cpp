/*
 * Upgrades whole folders of old projects, as at a program start, and checks that each project is
 * either brought fully to version 2 or left as it was. ConvertProjectForUse then takes a single
 * project on to version 3. Many tests compare two results of Everything(), which include the file
 * times, so even a file rewritten with the same content is noticed. Disturbances such as a full
 * disk, a kill between two saves or photos that are away are staged around the calls.
 */
#include "UpgradeFixture.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/upgrade/PhotoChecks.h"
#include "projects/model/RepairState.h"
#include "support/FullDisk.h"
#include "support/OrdinaryUser.h"

#include <sys/stat.h>

#include <QRegularExpression>

namespace {

using ProjectsUpgrade = TUpgradeFixture;

TEST_F(ProjectsUpgrade, EachFamilyIsUpgradedOnceAndCanBeReadAfterwards) {
  using namespace OldProjects;
  const QString book = Book(), softcover = Book("DPB000002", 40), calendar = Calendar(1), prints = Prints();
  const QStringList files = {
      book, softcover, calendar, prints, Calendar(2), Designed("GIF000002"), Designed("LIN000001")};
  // The upgrade is to start without a current project, so that the check of the empty file name
  // below shows whether it leaves one behind.
  Variables::ClearProject();
  EXPECT_EQ(Upgrade(), QStringList({"spine", "spine"}));
  EXPECT_EQ(Log.Count("ERROR"), 0) << qPrintable(Log.Lines().filter("ERROR").join('\n'));
  EXPECT_EQ(Variables::Project.FileName, "");

  EXPECT_EQ(AdditivesOf(book), "PAGES=24 SURFACE=MAT");
  EXPECT_EQ(AdditivesOf(softcover), "PAGES=40");
  EXPECT_EQ(Value(softcover, "sections/section/spine"), "70");
  EXPECT_EQ(Value(calendar, "holiday/holidaystate"), "4");
  EXPECT_EQ(Value(calendar, "calender/month/fontcolor/saturday"), "101010");
  EXPECT_EQ(Value(calendar, "calender/month/fontcolor/sunday"), "C0392B");
  EXPECT_EQ(Value(calendar, "calender/month/fill/color"), "EEEEEE");
  EXPECT_EQ(Value(prints, "sections/section/quantity"), "1");
  EXPECT_EQ(Value(prints, "sections/section/crop/right"), "900");
  EXPECT_EQ(ListFiles(ProjectPaths::ProjectFolderOf(book)), QStringList(ProjectPaths::IdOf(book) + ".DAT"));

  const QStringList upgraded = Everything();
  // A second run must find nothing to do: no notes, and no file written again.
  EXPECT_EQ(Upgrade(), QStringList());
  EXPECT_EQ(Everything(), upgraded);
  for (const QString& file : files) {
    SCOPED_TRACE(qPrintable(file));
    EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(file)->GetVersion(), 2);
    ASSERT_TRUE(ConvertProjectForUse(file));
    EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(file)->GetVersion(), 3);
    EXPECT_TRUE(file == prints || FileExists(Value(file, "images/image/duplicate")));
  }
}

TEST_F(ProjectsUpgrade, ABadProjectStaysAsItWasAndHoldsUpNoOther) {
  using namespace OldProjects;
  WriteFileSafely(ProjectsFolder + "A1.prj", QByteArray());
  WriteFileSafely(ProjectsFolder + "A2.prj", QByteArray("<project version=\"1\" prod"));
  WriteFileSafely(ProjectsFolder + "A3.prj", QByteArray("<recipe/>"));
  WriteFileSafely(ProjectPaths::DatFileOf(Book()), QByteArray("no document"));
  ChangeFile(Book(), [](TXmlNode root) {
    root.SetAttribute("repairstate", TProjectRepairStateHelper::ToString(prsAllBackupsDamaged));
  });
  // It fails at a late step, when both of its files have been saved.
  const QString late = Book("ALB000021");
  // Page 3 is marked as a default page and the margin of its section is no number. The two
  // together make this book fail, while the article can still be loaded.
  ChangePages(late, [](TdtpDocument& document) { document.GetLoadedPages(3)->SetIsDefaultPage(true); });
  CreativeEditorTools::SectionOf(CreativeEditorTools::RequiredArticle("ALB", "ALB000021"), ptPhotobookPage)
      .SetAttribute("margin_top", "wide");
  // The list is taken before the prints are made, since those are meant to change. The filter
  // below leaves them out of the comparison in the same way.
  const QStringList before = Everything();
  const QString prints = Prints();
  Upgrade();
  EXPECT_EQ(Value(prints, "version"), "2");
  EXPECT_EQ(Everything().filter(QRegularExpression("^A|velmora")), before);
  EXPECT_EQ(Log.Count("ERROR PortalTools.UpdateProjectsToCurrentVersion"), 3);

  EXPECT_FALSE(ConvertProjectForUse(late));
  EXPECT_EQ(Messages->Shown,
            QStringList("Das Projekt konnte nicht an diese Programmversion angepasst werden."));
  EXPECT_EQ(Value(late, "version"), "1");
}

TEST_F(ProjectsUpgrade, AFullDiskLeavesTheBookForTheNextStart) {
  const QString book = OldProjects::Book();
  const QStringList before = Everything();
  {
    // The limit ends with this block, so the second upgrade has room again and must give the note
    // that the first one could not.
    const TFullDisk full(FileSize(book) * 2);
    EXPECT_EQ(Upgrade(), QStringList());
  }
  EXPECT_EQ(Everything(), before);
  EXPECT_EQ(Upgrade(), QStringList("spine"));
}

TEST_F(ProjectsUpgrade, AfterAKillBetweenTheTwoSavesTheCoverMovesOnce) {
  const QString book = OldProjects::Book(), elsewhere = Folder.filePath("Killed");
  const float left = Shape(*OpenDocument(book), 0, "PAGE0").DocLeft();
  struct TKilling : OldProjects::TKeptDisplay {
    // The spine is announced after the pages are saved and before the project file is. A copy of
    // the folder taken at this moment is what a killed program would leave.
    void ShowSpineAdjustment() override { CopyFolder(From, To); }
    QString From, To;
  } killing;
  killing.From = ProjectsFolder;
  killing.To = elsewhere;
  PortalTools::UpdateProjectsToCurrentVersion(ProjectsFolder, killing);
  ASSERT_TRUE(RemoveFolder(ProjectsFolder) && MoveFolder(elsewhere, ProjectsFolder));
  // The project file still says version 1 although the cover has already moved by 4. The next
  // upgrade must notice this, or the shapes would end up at 8.
  ASSERT_EQ(Value(book, "version"), "1");
  ASSERT_NEAR(Shape(*OpenDocument(book), 0, "PAGE0").DocLeft(), left + 4, 0.01);

  Upgrade();
  EXPECT_EQ(Value(book, "version"), "2");
  EXPECT_NEAR(Shape(*OpenDocument(book), 0, "PAGE0").DocLeft(), left + 4, 0.01);
  EXPECT_EQ(ListFolders(ProjectsFolder), QStringList(ProjectPaths::IdOf(book)));
}

TEST_F(ProjectsUpgrade, NamesThePagesThatItHadToCorrect) {
  // In the ALB book, double page n holds pages 2n - 1 and 2n, so index 3 is "5-6" and index 0 the
  // cover. In the DPB book, page 1 stands alone and index 5 is "8-9"; index 13 is the single page
  // 24. Deleting two of the 12 double pages of the ALB book leaves 20 pages; one double page is
  // added, hence the label "21-22" and the count 22.
  const struct {
    const char* Article;
    int Deleted;
    std::vector<int> DefaultPages;
    const char *Labels, *Pages;
  } cases[] = {{"ALB000020", 0, {0, 3}, "Einband, 5-6", "24"},
               {"DPB000002", 0, {1, 5, 13}, "1, 8-9, 24", "26"},
               {"ALB000020", 2, {}, "21-22", "22"},
               {"DPB000002", 1, {}, "24", "26"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Labels);
    const QString book = OldProjects::Book(each.Article);
    OldProjects::ChangePages(book, [&](TdtpDocument& document) {
      // Index 4 is deleted each time, as the following pages move up.
      for (int i = 0; i < each.Deleted; ++i) document.PageDelete(4);
      document.SetDefaultPageWidth(100);
      for (const int page : each.DefaultPages) document.GetLoadedPages(page)->SetIsDefaultPage(true);
    });
    OldProjects::ChangeFile(book, [](TXmlNode root) { root.Append("additives"); });
    EXPECT_EQ(Upgrade(), QStringList(each.Labels));
    EXPECT_EQ(Value(book, "pages"), each.Pages);
    const auto document = OpenDocument(book);
    // The cover at index 0 is left out, since its width includes the spine.
    for (int page = 1; page < document->GetPageCount(); ++page)
      EXPECT_EQ(document->GetLoadedPages(page)->DocWidth(), 426);
  }
}

TEST_F(ProjectsUpgrade, ACalendarWithASheetTooFewIsReportedOnce) {
  OldProjects::ChangePages(OldProjects::Calendar(1), [](TdtpDocument& document) { document.PageDelete(4); });
  EXPECT_EQ(Upgrade(), QStringList("Das Projekt ist beschädigt und kann leider\r\nnicht repariert werden."));
  EXPECT_EQ(Upgrade(), QStringList());
}

TEST_F(ProjectsUpgrade, ACurrentBookGetsCountAndSpineOfItsPages) {
  const QString thick = NewProject("ALB000020", 0, "PAGES;", "40;"), book = NewProject("ALB000020");
  Upgrade();
  // The book now has the 40 pages of the other one, while its project file still describes its
  // former pages. Count, version and spine have to be taken from the pages.
  CopyFileTo(ProjectPaths::DatFileOf(thick), ProjectPaths::DatFileOf(book));
  Upgrade();
  EXPECT_EQ(AdditivesOf(book), "PAGES=40 SURFACE=MAT");
  for (const char* path : {"pages", "version", "sections/section/spine"})
    EXPECT_EQ(Value(book, path), Value(thick, path));
}

TEST_F(ProjectsUpgrade, KeepsTheListOfPhotosWhileTheyAreAway) {
  const QString file = NewProject("ALB000020", 2), folder = ProjectPaths::ProjectFolderOf(file);
  const QString away = Folder.filePath("Away");
  const auto listed = [&file] {
    QStringList files;
    const auto project = TXmlDocument::FromFile(file);
    for (const TXmlNode image : project->Root().Child("images"))
      files << image.AttributeOr("duplicate") << image.AttributeOr("thumbnail");
    return files;
  };
  const QStringList list = listed();
  ASSERT_EQ(list.size(), 4);
  for (const QString& moved :
       {folder, folder + "Images", folder + "Thumbnails", folder + "Images/IMG1.JPG"}) {
    // Both an old and a current project are tried, as neither may drop photos from its list just
    // because a drive or folder is away for a while.
    for (const char* version : {"1", "3"}) {
      OldProjects::ChangeFile(file, [&](TXmlNode root) { root.SetAttribute("version", version); });
      ASSERT_TRUE(QDir().rename(ResolvePath(moved), away));
      Upgrade();
      RemoveFolder(moved);  // made anew by the upgrade of the pages
      ASSERT_TRUE(QDir().rename(away, moved));
      EXPECT_EQ(listed(), list) << moved.toStdString() << version;
    }
  }
  RemoveFile(folder + "Thumbnails/IMG2.JPG");
  const QStringList before = Everything();
  Upgrade();
  EXPECT_EQ(Everything(), before) << "a missing thumbnail is no reason to save at every start";
}

TEST_F(ProjectsUpgrade, DeletesNoPhotoAndWritesOnlyThumbnailsOfTheProject) {
  const QString file = NewProject("ALB000020", 7), folder = ProjectPaths::ProjectFolderOf(file);
  const QString letter = Folder.filePath("Letter.txt"), damaged = folder + "Thumbnails/IMG4.JPG",
                half = folder + "Images/IMG7.JPG";
  for (const QString& name : {letter, damaged, folder + "Images/IMG3.JPG", folder + "Images/IMG9.JPG"})
    WriteFileSafely(name, QByteArray("no picture"));
  WriteFileSafely(folder + "Images/IMG6.JPG", QByteArray());
  WriteFileSafely(half, ReadFile(half).chopped(2000));
  RemoveFile(folder + "Thumbnails/IMG7.JPG");
  OldProjects::ChangeFile(file, [&](TXmlNode root) {
    const TXmlNode images = root.Child("images");
    // This path begins with the project's own folder but leads out of it through "..". The
    // thumbnail below names the same outside file directly. Neither may cause the letter to be
    // overwritten.
    images.ChildAt(0).SetAttribute("duplicate", folder + "Images/../../../Letter.txt");
    images.ChildAt(1).SetAttribute("thumbnail", letter);
  });
  const auto others = [&] {
    // Only the damaged thumbnail may change. A thumbnail made from the half photo IMG7 would show
    // up here as a new file.
    return Everything().filter(QRegularExpression("^(?!.*Thumbnails/IMG4.JPG)")) << ReadFile(letter);
  };
  const QStringList before = others();
  chmod(qPrintable(folder + "Images/IMG5.JPG"), 0);
  // With these rights the user could change or delete the files, so whatever stays as it was has
  // been spared by the check and not by the file system.
  for (const QString& open : {Folder.path(), folder + "Images", folder + "Thumbnails", damaged, half, letter})
    chmod(qPrintable(open), 0777);
  const auto project = TXmlDocument::FromFile(file);
  {
    // File rights do not hold back a superuser. Only as an ordinary user is IMG5 really
    // unreadable.
    const TOrdinaryUser user;
    PortalTools::CheckImagesAndThumbnails(*project, file);
  }
  // The photo must be readable again before others() takes its hash.
  chmod(qPrintable(folder + "Images/IMG5.JPG"), 0644);
  EXPECT_EQ(others(), before);
  EXPECT_TRUE(ImageTools::IsValidBitmap(damaged));
}

TEST_F(ProjectsUpgrade, WaitsForPagesAndPrintsThatAreAway) {
  using namespace OldProjects;
  const QString book = Book(), easyBook = Designed("ALB000020"), prints = Prints();
  ChangeFile(easyBook, [](TXmlNode root) { root.SetAttribute("product", "EAS"); });
  const QStringList files = {book, easyBook, prints, Calendar(1), Designed("GIF000002")};
  // Prints wait for a photo, the other projects for their page file. The loop below takes each
  // file away once entirely and once with an empty file in its place, and both must count as not
  // there yet.
  const auto lateFileOf = [&](const QString& file) {
    return file == prints ? ProjectPaths::ProjectFolderOf(file) + "Images/IMG3.JPG"
                          : ProjectPaths::DatFileOf(file);
  };
  for (const bool isEmpty : {false, true}) {
    for (const QString& file : files) {
      ASSERT_TRUE(MoveFileTo(lateFileOf(file), Folder.filePath(ProjectPaths::IdOf(file))));
      if (isEmpty) WriteFileSafely(lateFileOf(file), QByteArray());
    }
    const QStringList before = Everything();
    EXPECT_EQ(Upgrade(), QStringList());
    for (const QString& file : files) EXPECT_FALSE(ConvertProjectForUse(file));
    EXPECT_EQ(Everything(), before);
    for (const QString& file : files)
      ASSERT_TRUE(MoveFileTo(Folder.filePath(ProjectPaths::IdOf(file)), lateFileOf(file), true));
  }
  EXPECT_EQ(Upgrade(), QStringList("spine"));
  for (const QString& file : files) EXPECT_EQ(Value(file, "version"), "2") << file.toStdString();
  EXPECT_NEAR(OpenDocument(book)->PageWidth(), OpenDocument(NewProject("ALB000020"))->PageWidth(), 0.01);
}

TEST_F(ProjectsUpgrade, AThumbnailThatCannotBeWrittenCostsNoPhoto) {
  const QString file = NewProject("ALB000020", 1), folder = ProjectPaths::ProjectFolderOf(file);
  RemoveFile(folder + "Thumbnails/IMG1.JPG");
  const auto project = TXmlDocument::FromFile(file);
  // The thumbnail does not fit into 100 bytes, so writing it fails. That error must not be taken
  // for a damaged photo, which would cost the customer the original.
  const TFullDisk full(100);
  EXPECT_THROW(PortalTools::CheckImagesAndThumbnails(*project, file), EFileError);
  EXPECT_TRUE(FileExists(folder + "Images/IMG1.JPG"));
}

}  // namespace
