#include "operations/pool/ProjectImagePool.h"
#include "platform/images/Png.h"
#include "support/PoolFixture.h"

namespace {
/// Its project was saved with two photos; two more have been added since.
class ProjectImagePool : public TPoolFixture {
 protected:
  ProjectImagePool() {
    AddPhotos({WritePhoto("old1.jpg"), WritePhoto("old2.jpg")});
    for (const auto& image : Pool->GetAllImages()) Source.AddImage(*image);
    OpenPool();
    AddPhotos({WritePhoto("new1.png", EncodePng(PhotoLike(30, 20))), WritePhoto("new2.jpg")});
  }
  void AddPhotos(const QStringList& files) {
    EXPECT_EQ(Pool->AddNewImages(files, *MainApp.GetUIServices(), Errors), files.size());
    for (const auto& image : Pool->GetAllImages())
      Ids[ChangeExtension(FileNameOf(image->GetOriginalFilename()), "")] = image->GetId();
  }
  QStringList OnDisk() const {
    EXPECT_EQ(FilesOf("Images"), FilesOf("Thumbnails"));
    QStringList photos;
    for (const QString& file : FilesOf("Images")) photos << Ids.key(ChangeExtension(file, ""));
    return photos;
  }
  QStringList Designed() const {
    QStringList photos;
    for (const auto& image : Design.GetAllImages()) photos << Ids.key(image->GetId());
    photos.sort();
    return photos;
  }

  QHash<QString, QString> Ids;
  TFileErrors Errors;
};

TEST_F(ProjectImagePool, ListsAddedPhotosFirstAndCountsOnlyJpegs) {
  const QHash<QString, int> places = {{Ids["new2"], 0}, {Ids["old1"], 1}, {Ids["old2"], 2}};
  EXPECT_EQ(Pool->GetJpgImagesDictionary(), places);
  EXPECT_EQ(Pool->GetPngImages(), QList{Pool->ImageById(Ids["new1"])});
  EXPECT_EQ(Pool->AddNewImages({PhotoFolder + "OLD1.JPG"}, *MainApp.GetUIServices(), Errors), 0);
  EXPECT_THROW(Pool->MarkImagesToBeDeleted({"unknown"}), EParamNotAssignedException);
}

TEST_F(ProjectImagePool, DeletesMarkedFilesOnlyWhenItIsCommitted) {
  Pool->MarkImagesToBeDeleted({Ids["old1"], Ids["new1"], Ids["old2"], Ids["old1"]});
  Pool->UnmarkImagesToBeDeleted({Ids["old2"]});
  EXPECT_EQ(OnDisk().size(), 4);
  EXPECT_FALSE(Pool->ImageById(Ids["old2"])) << "it is back in the design project alone";
  Pool->RemoveMarkedImages(Errors);
  EXPECT_EQ(OnDisk(), QStringList({"old2", "new2"}));
  EXPECT_EQ(Designed(), QStringList({"new2", "old2"}));
  EXPECT_EQ(Pool->GetImagesToBeDeleted().size(), 2);
  EXPECT_EQ(Errors.Count(), 0);
}

TEST_F(ProjectImagePool, IsRestoredToWhatWasSaved) {
  Pool->MarkImagesToBeDeleted({Ids["old1"], Ids["new1"]});
  Pool->RestoreImagesToInitialState(Errors);
  EXPECT_EQ(OnDisk(), QStringList({"old1", "old2"}));
  EXPECT_EQ(Designed(), OnDisk());
  EXPECT_EQ(Errors.Count(), 0);
}

TEST_F(ProjectImagePool, GoesOnAfterAFileThatCannotBeDeleted) {
  const QString copy = Pool->ImageById(Ids["old1"])->GetDuplicateFilename();
  ASSERT_TRUE(RemoveFile(copy) && CreateFolder(copy));
  Pool->MarkImagesToBeDeleted({Ids["old1"], Ids["old2"]});
  Pool->RemoveMarkedImages(Errors);
  EXPECT_EQ(Errors.Keys(), QStringList(Ids["old1"]));
  EXPECT_EQ(FilesOf("Thumbnails").size(), 3);
}

using ProjectFiles = TPoolFixture;

TEST_F(ProjectFiles, GivesNamesThatNeverRepeatAndDeletesTheWholeProject) {
  const TProjectFiles files(ProgramFolder(), Source, Folder.filePath("Projects"));
  QSet<QString> copies;
  for (int number = 0; number < 5; ++number)
    copies << files.CreateProjectImage("a.jpg")->GetDuplicateFilename();
  EXPECT_EQ(copies.size(), 5);
  files.CreateProjectPath();
  for (const QString& copy : copies) WriteFileSafely(copy, "photo");
  WriteFileSafely(Folder.filePath("Projects/ALB_1.prj"), "<project/>");
  files.DeleteProjectDirAndFile();
  EXPECT_TRUE(ListEntries(Folder.filePath("Projects")).empty());
}

TEST_F(ProjectFiles, DeletesNothingOutsideItsOwnFolders) {
  const QString photo = WritePhoto("mine.jpg"), projects = Folder.filePath("Projects");
  const TProjectFiles files(ProgramFolder(), Source, projects);
  EXPECT_THROW(files.DeleteImage("../../../Fotos/mine", ".jpg"), EFileSystemException);
  EXPECT_THROW(files.DeleteImage(".", "./../../Fotos/mine.jpg"), EFileSystemException);
  for (const char* id : {"../Fotos", "..", "."}) {
    TNonPrintProject project;
    project.SetProjectId(id);
    EXPECT_THROW(TProjectFiles(ProgramFolder(), project, projects).DeleteProjectDirAndFile(),
                 EFileSystemException);
  }
  EXPECT_TRUE(FileExists(photo));
  EXPECT_TRUE(FolderExists(ProjectFolder));
}
}  // namespace
