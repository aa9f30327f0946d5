#include "catalogue/types/LayersSetAside.h"
#include "document/model/dtpDocument.h"
#include "document/tools/PageDocument.h"
#include "foundation/core/Context.h"
#include "platform/files/Folders.h"
#include "projects/files/BackupInfoParam.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/ProjectPaths.h"
#include "support/FullDisk.h"
#include "support/ProgramFolderFixture.h"

namespace {

/// Takes every file for a document whose pages are its letters; "x" is a damaged page, "!" one that cannot be
/// read just now, "2" one of a later version.
struct TLetterDocument : IDtpDocumentAdapter {
  int GetPageCount() override { return static_cast<int>(Content.size()); }
  int GetCurrentPageIndex() override { return 0; }
  void SetCurrentPageIndex(int value) override {
    if (Content[value] == 'x') throw std::runtime_error("damaged");
    if (Content[value] == '!') throw EFileError("page", "locked", EACCES);
    if (Content[value] == '2') throw EStorageIsNewer("later version");
  }
  void CreateDocument() override {}
  void FreeDocument() override { Content.clear(); }
  bool DocumentAssigned() const override { return true; }
  void LoadFromFile(const QString& filename) override {
    Content = ReadFile(filename);
    if (Content.isEmpty()) throw std::runtime_error("no document");
    Tested << FileNameOf(filename);
  }
  QByteArray Content;
  QStringList Tested;
};

class ProjectRepair : public TProgramFolderFixture {
 protected:
  ProjectRepair() {
    CreateFolder(Backups);
    CreateFolder(FolderOf(Dat) + "Previews");
    Write("sound", "now");
  }

  void Write(const QByteArray& pages, const QByteArray& state) const {
    WriteFileSafely(Dat, pages);
    WriteFileSafely(Project, "<project id=\"" + state + "\"/>");
  }
  void AddBackup(const QString& stamp, const QByteArray& pages) const {
    WriteFileSafely(Backups + "P." + stamp + "DAT", pages);
    WriteFileSafely(Backups + "P." + stamp + "PRJ", "<project id=\"" + stamp.toUtf8() + "\"/>");
  }
  bool HasOriginals() const {
    return FileExists(Dat + "_original") && FileExists(ChangeExtension(Dat, ".prj_original"));
  }

  const QString Project = Folder.path() + "/P.prj", Dat = ProjectPaths::DatFileOf(Project),
                Backups = ProjectPaths::BackupFolderOf(Dat);
  const std::shared_ptr<TLetterDocument> Document = std::make_shared<TLetterDocument>();
  QList<TProjectRepairState> Told;
  int Answer = 0;
  TDtpProjectRepairer Repairer{[this](const QString& action, const TActionParam& param) {
                                 EXPECT_EQ(action, "BACKUPINFO");
                                 const auto info = std::dynamic_pointer_cast<IBackupInfoParam>(param);
                                 Told << info->GetRepairState();
                                 info->SetModalResult(Answer);
                               },
                               Document};
};

}  // namespace

TEST_F(ProjectRepair, LeavesSoundProjectsAlone) {
  EXPECT_EQ(Repairer.Repair(Dat), prsOk);
  EXPECT_FALSE(HasOriginals());
  WriteFileSafely(Project, QByteArray("<project repairstate=\"backupimported\"/>"));
  Document->Tested.clear();
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported) << "not told yet";
  EXPECT_TRUE(Document->Tested.isEmpty());
  EXPECT_THROW(Repairer.Repair(Dat + "x"), EFileNotExists);
}

TEST_F(ProjectRepair, TakesTheNewestBackupThatLoads) {
  Write("soxnd", "damaged");
  AddBackup("20240303", "x");
  AddBackup("20240302120000", "ax");
  AddBackup("20240301", "old");
  AddBackup("20240228", "older");
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
  EXPECT_EQ(ReadFile(Dat), "old");
  EXPECT_EQ(ReadFile(Project), "<project id=\"20240301\"/>");
  EXPECT_EQ(ReadFile(Dat + "_original"), "soxnd");
  EXPECT_TRUE(HasOriginals());
  EXPECT_FALSE(FolderExists(FolderOf(Dat) + "Previews"));
}

TEST_F(ProjectRepair, KeepsWhatWasChosenAfterTheLastSave) {
  const QByteArray own = R"(<project article="CRD1" pages="4" copies="50"/>)",
                   saved = R"(<project article="CRD1" pages="4"/>)";
  const struct {
    const char* Name;
    QByteArray Pages, Own, Saved;
    bool IsKept;
  } cases[] = {{"damaged pages", "x", own, saved, true},
               {"late pages", "", own, saved, true},
               {"another article", "x", own, R"(<project article="CRD2" pages="4"/>)", false},
               {"pages added since", "x", own, R"(<project article="CRD1" pages="2"/>)", false},
               {"converted since", "x", R"(<project article="CRD1" pages="4" version="3"/>)", saved, false},
               {"another design", "x", R"(<project article="CRD1" pages="4"><design name="B"/></project>)",
                R"(<project article="CRD1" pages="4"><design name="A"/></project>)", false},
               {"a damaged project file", "x", "<project", saved, false}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    AddBackup("20240301", "old");
    AddBackup("20240302120000", "new");
    WriteFileSafely(Backups + "P.20240302120000PRJ", each.Saved);
    WriteFileSafely(Dat, each.Pages);
    WriteFileSafely(Project, each.Own);
    EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
    EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "new" + (each.IsKept ? each.Own : each.Saved));
  }
  // The pages of an older state have another list of photos.
  AddBackup("20240302120000", "x");
  WriteFileSafely(Backups + "P.20240301PRJ", saved);
  WriteFileSafely(Dat, "x");
  WriteFileSafely(Project, own);
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "old" + saved);
}

TEST_F(ProjectRepair, HasThePicturesOfACalendarsDesignFetchedAnew) {
  AddBackup("20240301", "old");
  for (const QByteArray design : {"", "Winter"}) {
    Write("soxnd", "damaged");
    WriteFileSafely(Backups + "P.20240301PRJ", "<project><design name=\"" + design + "\"/></project>");
    EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
    EXPECT_EQ(FolderExists(FolderOf(Dat) + LayersSetAsideFolder), !design.isEmpty());
  }
}

TEST_F(ProjectRepair, BringsBackTheProjectFileAlone) {
  AddBackup("20240301", "old");
  AddBackup("20240302", "sound");
  AddBackup("20240303", "sound");
  AddBackup("20240304", "other");
  WriteFileSafely(Backups + "P.20240303PRJ", QByteArray());
  for (const QByteArray& damaged : {QByteArray(), QByteArray("<project"), QByteArray(4096, '\0')}) {
    WriteFileSafely(Project, damaged);
    EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
    EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "sound<project id=\"20240302\"/>");
  }
  RemoveFolder(Backups);
  WriteFileSafely(Project, QByteArray("<project"));
  EXPECT_EQ(Repairer.Repair(Dat), prsOk) << "nothing can be done";
  EXPECT_EQ(ReadFile(Project), "<project");
}

TEST_F(ProjectRepair, GivesNoProjectFileToADocumentOfAnotherState) {
  AddBackup("20240301", "old");
  AddBackup("20240302", "x");
  WriteFileSafely(Project, QByteArray("<project"));
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "old<project id=\"20240301\"/>");
  EXPECT_EQ(ReadFile(Dat + "_original"), "sound");

  // As if the program had been killed between the two files.
  EXPECT_TRUE(CopyFileTo(ChangeExtension(Dat, ".prj_original"), Project));
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "old<project id=\"20240301\"/>");
  EXPECT_EQ(ReadFile(Dat + "_original"), "sound");
}

TEST_F(ProjectRepair, IsDoneAgainAfterItWasBrokenOff) {
  Write("x", "damaged");
  AddBackup("20240301", "old");
  // The program was killed between the two files.
  EXPECT_TRUE(CopyFileTo(Dat, Dat + "_original") &&
              CopyFileTo(Project, ChangeExtension(Dat, ".prj_original")));
  WriteFileSafely(Project, QByteArray("<project id=\"20240301\"/>"));
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "old<project id=\"20240301\"/>");
  EXPECT_EQ(ReadFile(ChangeExtension(Dat, ".prj_original")), "<project id=\"damaged\"/>");
}

TEST_F(ProjectRepair, GivesUpWithoutAnyGoodBackup) {
  Write("x", "damaged");
  EXPECT_EQ(Repairer.Repair(Dat), prsAllBackupsDamaged);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "x<project id=\"damaged\"/>");
  EXPECT_TRUE(HasOriginals());
}

TEST_F(ProjectRepair, LeavesEmptyFilesAloneWhileTheNewestBackupIsNotThereEither) {
  const auto empty = [](const QString& file) { WriteFileSafely(file, QByteArray()); };
  for (const QString& file : {Dat, Project}) {
    RemoveFolder(Backups);
    CreateFolder(Backups);
    Write("sound", "now");
    empty(file);
    const QByteArray pages = ReadFile(Dat), project = ReadFile(Project);
    EXPECT_EQ(Repairer.Repair(Dat), prsOk) << "no backups";
    AddBackup("20240301", "old");
    for (const char* kind : {"DAT", "PRJ"}) {
      AddBackup("20240302120000", "new");
      const QString late = Backups + "P.20240302120000" + kind;
      empty(late);
      EXPECT_EQ(Repairer.Repair(Dat), prsOk) << kind;
      RemoveFile(late);
      EXPECT_EQ(Repairer.Repair(Dat), prsOk) << kind;
    }
    EXPECT_FALSE(Repairer.FoundSound() || HasOriginals());
    EXPECT_EQ(ReadFile(Dat), pages);
    EXPECT_EQ(ReadFile(Project), project);
    AddBackup("20240302120000", "new");
    EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported) << "as after a power cut";
    EXPECT_EQ(ReadFile(Dat) + ReadFile(Project),
              file == Dat ? "new<project id=\"now\"/>" : "new<project id=\"20240302120000\"/>");
    for (const char* kind : {".dat_original", ".prj_original"}) RemoveFile(ChangeExtension(Dat, kind));
  }
}

TEST_F(ProjectRepair, LooksAgainWhereAllWasDamagedBefore) {
  const auto mark = [this] { TProjectXmlHelper().SetRepairState(Project, prsAllBackupsDamaged); };
  mark();
  EXPECT_EQ(Repairer.Repair(Dat), prsOk) << "the pages have come";
  EXPECT_TRUE(Repairer.FoundSound());
  EXPECT_EQ(TProjectXmlHelper().GetRepairState(Project), prsOk);

  Write("x", "damaged");
  mark();
  EXPECT_EQ(Repairer.Repair(Dat), prsAllBackupsDamaged);
  AddBackup("20240301", "old");
  EXPECT_EQ(Repairer.Repair(Dat), prsBackupImported);
}

TEST_F(ProjectRepair, WaitsWhenSomethingCannotBeReadNow) {
  AddBackup("20240301", "old");
  for (const char* pages : {"a!", "a2"}) {
    Write(pages, "locked");
    EXPECT_EQ(Repairer.Repair(Dat), prsOk);
    EXPECT_FALSE(HasOriginals());
    EXPECT_EQ(ReadFile(Dat), pages);
  }

  Write("x", "damaged");
  AddBackup("20240302", "!");
  EXPECT_EQ(Repairer.Repair(Dat), prsOk);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "x<project id=\"damaged\"/>");
  EXPECT_EQ(Log.Count("WARN TDtpProjectRepairer.Repair"), 1);
}

TEST_F(ProjectRepair, TellsTheCustomerOnce) {
  const auto tell = [this](TProjectRepairState state) {
    Told.clear();
    return Repairer.ShowUserMessageAndResetRepairStateAndRenameDamagedPrjFile(Dat, state);
  };
  EXPECT_EQ(tell(prsOk), praContinue);
  EXPECT_TRUE(Told.isEmpty());
  TProjectXmlHelper().SetRepairState(Project, prsBackupImported);
  EXPECT_EQ(tell(prsBackupImported), praNothing);
  EXPECT_EQ(TProjectXmlHelper().GetRepairState(Project), prsOk);
  Answer = 1;
  EXPECT_EQ(tell(prsBackupImported), praOpenProject);
  {
    const TFullDisk full(10);
    EXPECT_EQ(tell(prsBackupImported), praOpenProject);
  }

  const QString damaged = ChangeExtension(Project, ".damaged_prj");
  WriteFileSafely(damaged, QByteArray("an older one"));
  EXPECT_EQ(tell(prsAllBackupsDamaged), praReloadProjects);
  EXPECT_EQ(Told, QList<TProjectRepairState>({prsAllBackupsDamaged}));
  EXPECT_FALSE(FileExists(Project));
  EXPECT_TRUE(ReadFile(damaged).contains("repairstate"));
  EXPECT_THROW(tell(prsAllBackupsDamaged), EFileNotExists);
  EXPECT_THROW(TDtpProjectRepairer(nullptr), EParamNotAssignedException);
}

TEST_F(ProjectRepair, FindsTheDamageInRealDocuments) {
  RegisterDocumentClasses();
  TContext<IPageDocumentFactory>::SetInstance(std::make_shared<TPageDocumentFactory>());
  {
    TdtpDocument document;
    document.ClearDoc();
    for (int i = 0; i < 3; ++i) document.PageAdd();
    document.SaveToFile(Dat);
  }
  const QByteArray sound = ReadFile(Dat);
  TDtpProjectRepairer repairer([](const QString&, const TActionParam&) {});
  EXPECT_EQ(repairer.Repair(Dat), prsOk);

  AddBackup("20240301", sound);
  TnqStorage storage;
  storage.LoadCopyFromFile(Dat);
  storage.StreamWrite("Page0003.xml", "<Page><Shape>");
  storage.SaveToFile(Dat);
  EXPECT_EQ(repairer.Repair(Dat), prsBackupImported);
  EXPECT_EQ(ReadFile(Dat), sound);
  TContext<IPageDocumentFactory>::SetInstance(nullptr);
}
