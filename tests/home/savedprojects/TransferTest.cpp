#include "document/model/dtpPageStreams.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/DtpTools.h"
#include "home/savedprojects/ProjectChanges.h"
#include "home/savedprojects/ProjectExport.h"
#include "home/savedprojects/ProjectImport.h"
#include "home/savedprojects/SavedProjects.h"
#include "platform/archive/ZipWriter.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectSwap.h"
#include "projects/files/ProjectXmlHelper.h"
#include "support/FlushedFiles.h"
#include "support/FullDisk.h"
#include "support/OldProjects.h"

namespace {

class ProjectTransfer : public TNewProjectFixture {
 protected:
  ProjectTransfer() {
    ShowInBox(ProjectsFolder + Id + "/Thumbnails/IMG1.JPG");
    CreateFolder(OtherFolder);
  }

  void ShowInBox(const QString& picture) const {
    const auto document = OpenDocument(File);
    auto& box = document->GetLoadedPages(0)->ShapeAddNew(std::make_unique<TdtpCropBitmap>());
    box.SetName("TESTED");
    box.SetDocBounds(10, 10, 60, 40);
    box.Image().LoadFromFile(picture);
    document->SaveToFile(ProjectPaths::DatFileOf(File));
  }
  void ShowOnEmptyPages(const QString& picture) const {
    const QString file = ProjectPaths::DatFileOf(File);
    TnqStorage archive;
    archive.LoadFromFile(file);
    const auto header = TXmlDocument::FromBytes(archive.StreamRead(HeaderStream));
    TXmlNode image = header->Root().FindDeep("ThumbnailWidth").Parent().Append("DefaultBgrImage");
    image.Append("FileName").SetText(picture);
    image.Append("Storage").SetText("External");
    archive.StreamWrite(HeaderStream, header->ToBytes());
    archive.SaveToFile(file);
  }
  static QStringList PicturesOf(const QString& projectFile) {
    QStringList pictures;
    const auto document = OpenDocument(projectFile);
    TdtpPage& page = *document->GetLoadedPages(0);
    for (int i = 0; i < page.GetShapeCount(); ++i)
      if (auto* box = dynamic_cast<TdtpCropBitmap*>(page.GetShapes(i)); box && box->GetName() == "TESTED")
        pictures << box->Image().GetFileName();
    return pictures;
  }
  static QStringList PoolOf(const QString& projectFile) {
    QStringList files;
    const auto project = TXmlDocument::FromFile(projectFile);
    for (const TXmlNode image : project->Root().Child("images")) files << image.AttributeOr("duplicate");
    return files;
  }

  /// Gives the class of its failure.
  QString Export() const {
    QString failure;
    const auto thread =
        std::make_shared<TExportThread>(TProjectExportInfo{ProjectsFolder, Id, Archive}, [](int) {});
    thread->SetOnError([&](const std::exception& error) { failure = ExceptionClassName(error); });
    thread->Start();
    thread->WaitFor();
    return failure;
  }
  TProjectImport::TOutcome Import(bool replaces = false) {
    TProjectImport importer(OtherFolder);
    importer.OnReplace = [=, this](const QString& title) {
      AskedAbout = title;
      return replaces;
    };
    return importer.Import(Archive).Outcome;
  }

  const QString File = NewProject("LIN000001", 2), Id = Variables::Project.GetName();
  const QString OtherFolder = Folder.filePath("Anna & Ben") + '/', Imported = OtherFolder + Id + ".prj";
  const QString Archive = Folder.filePath("Sommer.EXP");
  QString AskedAbout;
};

TEST_F(ProjectTransfer, OnlyDesignedProjectsWithPagesAreListed) {
  const QByteArray sound = ReadFile(File);
  for (const auto& [id, content] : {std::pair<QString, QByteArray>("EMPTY", ""),
                                    {"NOXML", "<project"},
                                    {"UNKNOWN", "<project product='XYZ'/>"},
                                    {"", sound},
                                    {"..", sound}}) {
    WriteFileSafely(ProjectsFolder + id + ".prj", content);
    if (ProjectPaths::IsProjectId(id) && CreateFolder(ProjectsFolder + id))
      WriteFileSafely(ProjectsFolder + id + '/' + id + ".dat", "x");
    else
      EXPECT_FALSE(ProjectChanges::Delete(ProjectsFolder + id + ".prj"));
  }
  WriteFileSafely(ProjectsFolder + "NOPAGES.prj", sound);
  ProjectChanges::Rename(File, "Sommer & <Meer>");
  const auto projects = ReadSavedProjects(ProjectsFolder);
  ASSERT_EQ(projects.size(), 1u);
  EXPECT_EQ(projects[0].Description, "Sommer & <Meer>");
  EXPECT_NEAR(projects[0].Created, Now(), 0.01);
  EXPECT_EQ(projects[0].Ordered, 0);
}

TEST_F(ProjectTransfer, ADuplicateOutlivesItsOriginalAndWasNeverOrdered) {
  TProjectXmlHelper().UpdateOrderDate(File, Now());
  const auto original = TXmlDocument::FromFile(File);
  original->Root().ChildOrAppend("crosssellings").Append("crossselling").SetAttribute("id", "1");
  original->SaveToFile(File);
  CreateFolder(ProjectsFolder + Id + "/Backup");
  WriteFileSafely(ProjectsFolder + Id + "/Backup/" + Id + ".20240301DAT", "old");
  WriteFileSafely(ProjectsFolder + Id + "/Backup/" + Id + ".20240301PRJ", ReadFile(File));
  WriteFileSafely(ProjectsFolder + Id + "/Backup/" + Id + ".20240302PRJ", "<damaged");
  {
    const TFullDisk full(1000);
    EXPECT_THROW(ProjectChanges::Duplicate(File, "Kopie"), EFileError);
  }
  EXPECT_EQ(ListEntries(ProjectsFolder).size(), 2u);
  const QString copy = ProjectChanges::Duplicate(File, "Kopie"), id = ProjectPaths::IdOf(copy);
  EXPECT_NE(ProjectChanges::Duplicate(File, "In derselben Sekunde"), copy);
  EXPECT_TRUE(ReadFile(File).contains("<crossselling "));
  for (const QString& file : {copy, ProjectsFolder + id + "/Backup/" + id + ".20240301PRJ"})
    EXPECT_FALSE(ReadFile(file).contains("<crossselling ")) << "the boxes of the original";
  ASSERT_TRUE(ProjectChanges::Delete(File));
  EXPECT_EQ(ReadSavedProjects(ProjectsFolder).size(), 2u);
  for (const TSavedProject& project : ReadSavedProjects(ProjectsFolder)) EXPECT_EQ(project.Ordered, 0);
  DtpTools::GetRebuildProject(ProjectsFolder, id);
  EXPECT_EQ(PicturesOf(copy), QStringList{ProjectsFolder + id + "/Thumbnails/IMG1.JPG"});
  EXPECT_EQ(PoolOf(copy).value(1), ProjectsFolder + id + "/Images/IMG2.JPG");
  EXPECT_TRUE(FileExists(ProjectsFolder + id + "/Backup/" + id + ".20240301DAT"));
  EXPECT_EQ(PoolOf(ProjectsFolder + id + "/Backup/" + id + ".20240301PRJ"), PoolOf(copy));
}

TEST_F(ProjectTransfer, AProjectTravelsWithItsPhotosAndReplacesOnlyAfterAYes) {
  ASSERT_EQ(Export(), "");
  ASSERT_TRUE(ProjectChanges::Delete(File));
  ASSERT_EQ(Import(), TProjectImport::Imported);
  EXPECT_EQ(PicturesOf(Imported), QStringList{OtherFolder + Id + "/Thumbnails/IMG1.JPG"});
  EXPECT_EQ(PoolOf(Imported).value(1), OtherFolder + Id + "/Images/IMG2.JPG");
  EXPECT_EQ(ListFiles(OtherFolder + Id + "/Previews").size(), 1);

  ProjectChanges::Rename(Imported, "Weitergemacht");
  EXPECT_EQ(Import(false), TProjectImport::Declined);
  {
    const TFullDisk full(1000);
    EXPECT_EQ(Import(true), TProjectImport::Failed);
  }
  EXPECT_TRUE(ReadFile(Imported).contains("Weitergemacht"));
  EXPECT_EQ(Import(true), TProjectImport::Imported);
  EXPECT_FALSE(ReadFile(Imported).contains("Weitergemacht"));
  EXPECT_EQ(ListEntries(OtherFolder).size(), 2u);

  RemoveFile(Imported);
  EXPECT_EQ(Import(false), TProjectImport::Declined) << "a folder alone may hold somebody's photos, too";
}

TEST_F(ProjectTransfer, AStickMayBePulledOutAsSoonAsTheExportHasEnded) {
  ASSERT_EQ(Export(), "");
  EXPECT_TRUE(IsOnStick(Archive));
}

TEST_F(ProjectTransfer, TheQuestionNamesTheProjectThatWouldGo) {
  ProjectChanges::Rename(File, "Im Archiv");
  ASSERT_EQ(Export(), "");
  ASSERT_EQ(Import(), TProjectImport::Imported);
  for (const auto& [content, title] : {std::pair("<project description='In der Liste'/>", "In der Liste"),
                                       {"<project description=' '/>", "Im Archiv"},
                                       {"<project", "Im Archiv"}}) {
    WriteFileSafely(Imported, QByteArray(content));
    EXPECT_EQ(Import(), TProjectImport::Declined);
    EXPECT_EQ(AskedAbout, title) << content;
  }
}

TEST_F(ProjectTransfer, PhotosThatTheArchiveLacksStayWithTheProject) {
  ASSERT_EQ(Export(), "");
  ASSERT_EQ(Import(), TProjectImport::Imported);
  const QString photo = "/Images/IMG2.JPG", thumbnail = "/Thumbnails/IMG1.JPG", other = "/Images/IMG1.JPG";
  RemoveFile(ProjectsFolder + Id + photo);
  WriteFileSafely(ProjectsFolder + Id + thumbnail, QByteArray());
  WriteFileSafely(ProjectsFolder + Id + other, "of the archive");
  ASSERT_EQ(Export(), "");
  ASSERT_EQ(Import(true), TProjectImport::Imported);
  for (const QString& kept : {photo, thumbnail})
    EXPECT_GT(FileSize(OtherFolder + Id + kept), 1000) << kept.toStdString();
  EXPECT_EQ(ReadFile(OtherFolder + Id + other), "of the archive");
}

TEST_F(ProjectTransfer, BoxesStayInTheBasketThatTheyLieIn) {
  const auto putBox = [](const QString& file, const QString& title) {
    const auto project = TXmlDocument::FromFile(file);
    TXmlNode box = project->Root().ChildOrAppend("crosssellings").Append("crossselling");
    for (const auto& [name, value] : {std::pair<QString, QString>("id", "1"),
                                      {"product", "BOX"},
                                      {"article", "BOX000001"},
                                      {"quantity", "1"},
                                      {"title", title}})
      box.SetAttribute(name, value);
    project->SaveToFile(file);
  };
  putBox(File, "Lina");
  ASSERT_EQ(Export(), "");
  ASSERT_EQ(Import(), TProjectImport::Imported);
  EXPECT_FALSE(ReadFile(Imported).contains("<crossselling ")) << "nobody has chosen it here";
  putBox(Imported, "Ben");
  ASSERT_EQ(Import(true), TProjectImport::Imported);
  EXPECT_EQ(ReadFile(Imported).count("<crossselling "), 1);
  EXPECT_TRUE(ReadFile(Imported).contains("title=\"Ben\""));
}

TEST_F(ProjectTransfer, AnEasyBookArrivesAsThePhotoBookThatIsSoldInItsPlace) {
  OldProjects::AddArticle("ALB000015", "ALB000020");
  const QString book = OldProjects::Book();
  OldProjects::ChangeFile(book, [](TXmlNode root) {
    root.SetAttribute("product", "EAS");
    root.SetAttribute("article", "EAS000001");
  });
  OldProjects::ChangePages(book, [](TdtpDocument& document) {
    document.GetLoadedPages(1)->SetTag(141);
    document.GetLoadedPages(1)->SetModified(true);
  });
  TZipWriter(Archive, TZipMode::Create)
      .Add({{book, "A.prj"}, {ResolvePath(ProjectPaths::DatFileOf(book)), "A/A.DAT"}});
  ASSERT_EQ(Import(), TProjectImport::Imported);
  EXPECT_EQ(TXmlDocument::FromFile(OtherFolder + "A.prj")->Root().AttributeOr("article"), "ALB000015");
  EXPECT_EQ(OpenDocument(OtherFolder + "A.prj")->GetLoadedPages(1)->Tag(), 111);
}

TEST_F(ProjectTransfer, ASwapThatIsStuckSurvivesTheNextOne) {
  const QString stuck = ProjectSwap::IncomingFolderOf(ProjectsFolder) + "STUCK";
  CreateFolder(stuck);
  WriteFileSafely(stuck + "/photo.jpg", "new");
  WriteFileSafely(stuck + ".prj", "new");
  WriteFileSafely(ProjectsFolder + "STUCK", "a file in the place of its folder");
  ProjectChanges::Duplicate(File, "Kopie");
  EXPECT_TRUE(FileExists(stuck + "/photo.jpg"));
}

TEST_F(ProjectTransfer, AFailedExportKeepsTheOldArchive) {
  WriteFileSafely(Archive, "old");
  const TFullDisk full(2000);
  EXPECT_EQ(Export(), "EDiskFullError");
  EXPECT_EQ(ReadFile(Archive), "old");
  EXPECT_EQ(ListFiles(Folder.path()), QStringList{"Sommer.EXP"});
}

TEST_F(ProjectTransfer, AnArchiveCannotReachForOtherFilesOfTheComputer) {
  const QString secret = Folder.filePath("Secret.jpg");
  CopyFileTo(ProjectsFolder + Id + "/Images/IMG2.JPG", secret);
  for (const QString& name : {secret, ResourcesFolder() + "../Secret.jpg"}) ShowInBox(name);
  ShowOnEmptyPages(secret);
  WriteFileSafely(File, ReadFile(File)
                            .replace((ProjectsFolder + Id + "/Images/IMG2.JPG").toUtf8(), secret.toUtf8())
                            .replace("<images>", "<Images/><images>"));  // some readers heed the case
  ASSERT_EQ(Export(), "");
  ASSERT_EQ(Import(), TProjectImport::Imported);
  const QString lost = OtherFolder + Id + "/Thumbnails/Secret.jpg";
  EXPECT_EQ(PicturesOf(Imported), (QStringList{OtherFolder + Id + "/Thumbnails/IMG1.JPG", lost, lost}));
  EXPECT_EQ(OpenDocument(Imported)->DefaultBackgroundImage().GetFileName(), lost);
  EXPECT_EQ(PoolOf(Imported),
            (QStringList{OtherFolder + Id + "/Images/IMG1.JPG", OtherFolder + Id + "/Images/Secret.jpg"}));
  EXPECT_EQ(ListFilesDeep(OtherFolder, "Secret.*"), QStringList());
}

TEST_F(ProjectTransfer, AnAlbumOfALostArticleIsJudgedByItsSuccessor) {
  const QString book = OldProjects::Book();
  OldProjects::ChangeFile(book, [](TXmlNode root) { root.SetAttribute("article", "ALB000001"); });
  TZipWriter(Archive, TZipMode::Create).Add({{book, "A.prj"}, {ProjectPaths::DatFileOf(book), "A/A.dat"}});
  EXPECT_EQ(Import(), TProjectImport::Imported);
  EXPECT_TRUE(FileExists(OtherFolder + "A.prj"));
}

TEST_F(ProjectTransfer, AnAlbumOfTodayIsJudgedByItsOwnArticle) {
  const QString book = NewProject("ALB000020"), number = "ALB000004";
  for (TXmlNode article : {CatalogueDocuments::DefArticle("ALB", "ALB000020"),
                           CatalogueDocuments::SpecArticle("ALB", "ALB000020")})
    article.SetAttribute("id", number);
  WriteFileSafely(book, ReadFile(book).replace("ALB000020", number.toUtf8()));
  TZipWriter(Archive, TZipMode::Create).Add({{book, "A.prj"}, {ProjectPaths::DatFileOf(book), "A/A.dat"}});
  EXPECT_EQ(Import(), TProjectImport::Imported);
}

TEST_F(ProjectTransfer, AnAlbumMayBeSoldFromTenPiecesOn) {
  const QString book = NewProject("ALB000020");
  TXmlNode prices = CatalogueDocuments::SpecArticle("ALB", "ALB000020").Child("prices");
  while (prices.FirstChild()) prices.Remove(prices.FirstChild());
  TXmlNode scale = prices.Append("price"), range = scale.Append("range");
  scale.SetAttribute("type", "SCALE");
  for (const auto& [name, value] : {std::pair("min", "10"), {"max", "1000"}, {"value", "2795"}})
    range.SetAttribute(name, value);
  TZipWriter(Archive, TZipMode::Create).Add({{book, "A.prj"}, {ProjectPaths::DatFileOf(book), "A/A.dat"}});
  EXPECT_EQ(Import(), TProjectImport::Imported);
}

TEST_F(ProjectTransfer, WhatIsRefusedLeavesNothingBehind) {
  const QString document = ProjectPaths::DatFileOf(File), rubbish = Folder.filePath("rubbish"),
                retired = Folder.filePath("retired");
  WriteFileSafely(rubbish, "<no");
  WriteFileSafely(retired, ReadFile(File).replace("LIN000001", "LIN000999"));
  const QString unorderable = Folder.filePath("unorderable");
  WriteFileSafely(unorderable, ReadFile(File).replace("<sections>", "<sections><nonsense/>"));
  const struct {
    const char* Name;
    std::vector<TZipInput> Entries;
    TProjectImport::TOutcome Outcome;
  } cases[] = {
      {"nothing that the basket can read",
       {{unorderable, "A.prj"}, {document, "A/A.dat"}},
       TProjectImport::Damaged},
      {"no project", {{rubbish, "letter.txt"}}, TProjectImport::Imported},
      {"no pages", {{File, "A.prj"}}, TProjectImport::Damaged},
      {"no XML", {{rubbish, "A.prj"}, {document, "A/A.dat"}}, TProjectImport::Damaged},
      {"damaged pages", {{File, "A.prj"}, {rubbish, "A/A.dat"}}, TProjectImport::Damaged},
      {"no id", {{File, "...prj"}, {document, "...dat"}}, TProjectImport::Damaged},
      {"a way out",
       {{File, "A.prj"}, {document, "A/A.dat"}, {rubbish, "../../escaped"}},
       TProjectImport::Damaged},
      {"no longer sold", {{retired, "A.prj"}, {document, "A/A.DAT"}}, TProjectImport::NotOffered},
  };
  for (const auto& [name, entries, outcome] : cases) {
    SCOPED_TRACE(name);
    TZipWriter(Archive, TZipMode::Create).Add(entries);
    EXPECT_EQ(Import(true), outcome);
    EXPECT_TRUE(ListEntries(OtherFolder).empty());
    EXPECT_EQ(ListFilesDeep(Folder.filePath("Temp")), QStringList());
  }
  EXPECT_FALSE(FileExists(Folder.filePath("escaped")));
  WriteFileSafely(Archive, ReadFile(Archive).left(100));
  EXPECT_EQ(Import(), TProjectImport::Damaged);
}

}  // namespace
