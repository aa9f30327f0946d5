/*
 * Checks what TProjectRemover takes off the disk and what it only takes out of the basket. Add
 * puts a sample into the projects folder and the basket alike, and the tests then compare both
 * sides, since deleting files leaves the references and removing a reference leaves the files. The
 * basket's projects must be loaded before prints can be deleted, because the kind of a project is
 * known only from its item.
 */
#include "basket/model/ProjectRemover.h"
#include "support/ProjectFixture.h"

namespace {

class ProjectRemover : public TProjectFixture {
 protected:
  ProjectRemover() { Settings.SetProjectsPath(ProjectsFolder); }
  void Add(const QString& sample) {
    Basket.AddProjectFile(AddSample(sample), 1);
    // Gives the project folder some content, so that deleting it has to cope with more than an
    // empty folder.
    CreateFolder(ProjectsFolder + sample + "/Images");
  }
  bool IsThere(const QString& id) const {
    return FileExists(ProjectsFolder + id + ".prj") && FolderExists(ProjectsFolder + id);
  }

  TSettings Settings;
  TBasket Basket;
  TProjectRemover Remover{Settings};
};

/// Writes a good project over whatever it shall repair.
struct TRepairer : IProjectRepairer {
  bool Repair(const QString& projectFilename) override {
    // Reports success for other projects without touching them. The remover must therefore load
    // the file again and not go by the answer alone.
    if (FileNameOf(projectFilename) != "Card.prj") return true;
    return CopyFileTo("tests/projects/samples/Card.prj", projectFilename);
  }
};

}  // namespace

TEST_F(ProjectRemover, DeletesOnlyPrints) {
  for (const char* sample : {"Photobook", "Prints", "Decorposter"}) Add(sample);
  // Nothing is loaded yet, so the call has to refuse instead of guessing which projects are
  // prints.
  EXPECT_THROW(Remover.DeletePrintProjectsFromDirectory(Basket), EInternalError);
  Basket.LoadProjects(Settings, nullptr);
  Remover.DeletePrintProjectsFromDirectory(Basket);
  EXPECT_TRUE(IsThere("Photobook"));
  EXPECT_EQ(ListFolders(ProjectsFolder), QStringList("Photobook"));
  EXPECT_EQ(ListFiles(ProjectsFolder), QStringList("Photobook.prj"));
  EXPECT_EQ(Basket.GetProjectReferencesCount(), 3);
  // The files are already gone while the three references remain; a repeated call must get through
  // without an exception.
  Remover.DeletePrintProjectsFromDirectory(Basket);

  Remover.DeleteProjectsFromBasketWhereFileNotExists(Basket);
  EXPECT_EQ(Basket.GetProjectReferenceKeys(), QList<QString>({"Photobook"}));
  EXPECT_EQ(Log.Count("Project has been removed from basket"), 2);
}

TEST_F(ProjectRemover, ABasketThatIsClearedLeavesNoBoxesForTheNextOne) {
  for (const char* sample : {"Photobook", "Prints"}) Add(sample);
  // Makes sure the sample has such an element at all; otherwise its absence after ClearBasket
  // would prove nothing.
  ASSERT_TRUE(ReadFile(ProjectsFolder + "Photobook.prj").contains("<crossselling "));
  Basket.LoadProjects(Settings, nullptr);
  Remover.ClearBasket(Basket);
  EXPECT_FALSE(ReadFile(ProjectsFolder + "Photobook.prj").contains("<crossselling "));
  EXPECT_FALSE(IsThere("Prints"));
  EXPECT_EQ(Basket.GetProjectReferencesCount(), 0);
}

TEST_F(ProjectRemover, NeverLeavesTheProjectsFolder) {
  CreateFolder(Folder.path() + "/Photos");
  // Appended to the projects folder, these ids name the folder itself, its parent and a neighbour,
  // so deleting by them would destroy far more than one project.
  for (const char* id : {"", "..", "../Photos"}) {
    const QString file = ProjectsFolder + id + ".prj";
    WriteFileSafely(file, ReadFile("tests/projects/samples/Prints.prj"));
    TBasketProjectReference reference;
    reference.SetId(id);
    // With a loaded print as its item, the reference lacks nothing but a proper id, so the
    // exception can only be due to the path.
    reference.AssignItem(*Load(file));
    EXPECT_THROW(Remover.DeletePrintProjectFromDirectory(reference), EFileSystemException) << id;
  }
  EXPECT_TRUE(FolderExists(ProjectsFolder) && FolderExists(Folder.path() + "/Photos"));
}

TEST_F(ProjectRemover, TakesOutWhatCannotBeRead) {
  // The old one is still to be upgraded.
  for (const char* sample : {"Photobook", "PhotobookV1", "Card", "Calendar"}) Add(sample);
  for (const char* damaged : {"Card", "Calendar"}) AddProject(damaged, "<project");
  TRepairer repairer;
  // Card is repaired and stays. Calendar is reported as repaired but is still damaged, so it
  // leaves the basket, though its files remain on disk.
  Remover.DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(Basket, &repairer);
  EXPECT_EQ(Basket.GetProjectReferenceKeys(), QList<QString>({"Photobook", "PhotobookV1", "Card"}));
  EXPECT_TRUE(IsThere("Calendar"));
  // A file that gives nothing but a read error.
  EXPECT_TRUE(RemoveFile(ProjectsFolder + "Photobook.prj") &&
              QFile::link("/proc/self/mem", ProjectsFolder + "Photobook.prj"));
  AddProject("Card", "<project");
  // Without a repairer the damaged Card goes at once. Photobook now fails in reading, not in its
  // content, which does not prove it broken, so it is kept.
  Remover.DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(Basket, nullptr);
  EXPECT_EQ(Basket.GetProjectReferenceKeys(), QList<QString>({"Photobook", "PhotobookV1"}));
}
