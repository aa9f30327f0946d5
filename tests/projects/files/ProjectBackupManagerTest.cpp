#include "platform/files/Folders.h"
#include "projects/files/ProjectBackupManager.h"
#include "projects/files/ProjectPaths.h"
#include "support/FullDisk.h"
#include "support/ProgramFolderFixture.h"

namespace {

struct TClock : TDateTools {
  TDateTime CurrentDateTime() override { return Time; }
  void Set(const char* time) { Time = *TextToDateTime(QString(time)); }
  TDateTime Time = 0;
};

class ProjectBackups : public TProgramFolderFixture {
 protected:
  ProjectBackups() {
    CreateFolder(FolderOf(Dat));
    Save("1");
    Clock->Set("01.03.2024 09:30:00");
  }

  void Save(const QByteArray& state) const {
    WriteFileSafely(Dat, "dat" + state);
    WriteFileSafely(Project, "prj" + state);
  }
  void AddCopy(const QString& name) const {
    CreateFolder(Backups);
    WriteFileSafely(Backups + "P." + name, QByteArray("old"));
  }
  QStringList Names() const { return ListFiles(Backups); }

  const QString Project = Folder.path() + "/P.prj", Dat = ProjectPaths::DatFileOf(Project),
                Backups = ProjectPaths::BackupFolderOf(Dat);
  const std::shared_ptr<TClock> Clock = std::make_shared<TClock>();
  TProjectBackupManager Manager{Clock};
};

}  // namespace

TEST_F(ProjectBackups, KeepTheFirstStateOfADayAndEachState) {
  EXPECT_TRUE(Manager.GetBackupFilenames(Dat).isEmpty());
  EXPECT_THROW(Manager.ResetProjectToMostCurrentBackup(Project), ENoBackupsFound);
  Manager.BackupProject(Project);
  EXPECT_EQ(Names(),
            QStringList({"P.20240301093000DAT", "P.20240301093000PRJ", "P.20240301DAT", "P.20240301PRJ"}));

  Save("2");
  Manager.BackupProject(Project);
  EXPECT_EQ(Names().size(), 4) << "the same second";
  Save("3");
  Clock->Set("01.03.2024 10:00:00");
  Manager.BackupProject(Project);
  EXPECT_EQ(Manager.GetBackupFilenames(Dat),
            QStringList({Backups + "P.20240301100000DAT", Backups + "P.20240301093000DAT",
                         Backups + "P.20240301DAT"}));
  EXPECT_EQ(ReadFile(Backups + "P.20240301DAT"), "dat1");
  EXPECT_EQ(ReadFile(Backups + "P.20240301093000PRJ"), "prj2");

  RemoveFile(Backups + "P.20240301PRJ");
  Manager.BackupProject(Project);
  EXPECT_EQ(ReadFile(Backups + "P.20240301DAT"), "dat3");

  Save("damaged");
  Manager.ResetProjectToMostCurrentBackup(Project);
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "dat3prj3");
}

TEST_F(ProjectBackups, ComeBackWholeOrNotAtAll) {
  WriteFileSafely(Project, QByteArray(5000, 'p'));
  Manager.BackupProject(Project);
  Save("2");
  {
    const TFullDisk roomForTheDocumentOnly(1000);
    EXPECT_THROW(Manager.ResetProjectToMostCurrentBackup(Project), EResetProjectToMostCurrentBackupException);
  }
  EXPECT_EQ(ReadFile(Dat) + ReadFile(Project), "dat2prj2");
}

TEST_F(ProjectBackups, DoNotDisturbTheEditor) {
  BackupProject(Folder.path(), "P");
  EXPECT_EQ(Names().size(), 4);
  RemoveFile(Dat);
  Log.Clear();
  BackupProject(Folder.path(), "P");
  EXPECT_EQ(Log.Count("WARN DtpTools.BackupProject"), 1) << Log.Lines().join('\n').toStdString();
}

TEST_F(ProjectBackups, AreTenOfEachKind) {
  for (int i = 10; i < 20; ++i)
    for (const char* kind : {"DAT", "PRJ"}) {
      AddCopy("202402" + QString::number(i) + kind);
      AddCopy("202402" + QString::number(i) + "120000" + kind);
    }
  AddCopy("abcdefghDAT");
  Manager.BackupProject(Project);
  EXPECT_EQ(ListFiles(Backups, "*DAT").size(), 10 + 10 + 1);
  EXPECT_EQ(ListFiles(Backups, "*PRJ").size(), 10 + 10);
  EXPECT_FALSE(Names().contains("P.20240210DAT") || Names().contains("P.20240210120000PRJ"));
  EXPECT_TRUE(Names().contains("P.20240211DAT") && Names().contains("P.20240211120000PRJ"));
  EXPECT_EQ(Manager.GetBackupFilenames(Dat).size(), 20);

  AddCopy("20240101DAT");
  AddCopy("20240102DAT");
  Clock->Set("01.03.2024 10:00:00");
  Manager.BackupProject(Project);
  EXPECT_FALSE(Names().contains("P.20240101DAT")) << "one is deleted at a time";
  EXPECT_TRUE(Names().contains("P.20240102DAT"));
}

TEST_F(ProjectBackups, AreInOrderWhateverTheClockSays) {
  Clock->Set("27.10.2024 02:50:00");
  Manager.BackupProject(Project);
  Clock->Set("27.10.2024 02:05:00");
  for (int i = 2; i < 15; ++i) {
    Save(QByteArray::number(i));
    Manager.BackupProject(Project);
    Save("damaged");
    Manager.ResetProjectToMostCurrentBackup(Project);
    EXPECT_EQ(ReadFile(Dat), "dat" + QByteArray::number(i));
  }

  for (int i = 10; i < 20; ++i)
    for (const char* kind : {"DAT", "PRJ"}) AddCopy("203501" + QString::number(i) + kind);
  Clock->Set("28.10.2024 08:00:00");
  Manager.BackupProject(Project);
  EXPECT_TRUE(Names().contains("P.20241028DAT")) << "today's copy is never the one to go";
}

TEST_F(ProjectBackups, AreDatedByTheirNames) {
  const struct {
    const char *Name, *Date;
  } cases[] = {
      {"P.20240301DAT", "2024-03-01 00:00:00"},
      {"x/P.20240301093059dat", "2024-03-01 09:30:59"},
      {"P.20241301DAT", ""},
      {"P.2024030DAT", ""},
      {"P.abcdefghDAT", ""},
      {"P.dat", ""},
      {"P", ""},
  };
  for (const auto& [name, date] : cases) {
    const TDateTime time = GetDateTimeOfBackupFilename(name);
    EXPECT_EQ(time == 0 ? "" : FormatDateTime("yyyy-mm-dd hh:nn:ss", time), date) << name;
  }
}

TEST_F(ProjectBackups, LeaveTheProjectAloneWhenSomethingFails) {
  RemoveFile(Dat);
  EXPECT_THROW(Manager.BackupProject(Project), EBackupProjectException);
  EXPECT_THROW(Manager.GetBackupFilenames(Dat), EFileNotExists);
  Save("1");
  AddCopy("20240301DAT");
  EXPECT_TRUE(Manager.GetBackupFilenames(Dat).isEmpty()) << "without its project file";
  EXPECT_THROW(Manager.ResetProjectToMostCurrentBackup(Project), ENoBackupsFound);
  EXPECT_EQ(ReadFile(Dat), "dat1");
}
