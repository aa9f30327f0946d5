#include "foundation/archives/ZipForgeCompression.h"
#include "foundation/core/Exceptions.h"
#include "platform/archive/ZipReader.h"
#include "platform/files/Folders.h"
#include "shell/reports/ProjectsDiagnosticData.h"
#include "support/ProgramFolderFixture.h"

#include <QFile>

namespace {

class ProjectsDiagnosticData : public TProgramFolderFixture {
 protected:
  /// The later, the younger.
  void Write(const QString& name) {
    const QString path = Projects + name;
    CreateFolder(FolderOf(path));
    WriteFileSafely(path, QByteArray("x"));
    QFile file(path);
    file.open(QIODevice::ReadWrite);
    file.setFileTime(QDateTime::fromSecsSinceEpoch(1'700'000'000 + 60 * ++Count),
                     QFileDevice::FileModificationTime);
  }

  const QString Projects = ProgramFolder() + "Projects/", Temp = ProgramFolder() + "Temp/Projects/";
  const std::shared_ptr<IFileCompressionFactory> Zip = std::make_shared<TZipForgeCompressionFactory>();
  int Count = 0;
};

TEST_F(ProjectsDiagnosticData, TakesTheLatestProjects) {
  for (const char* name :
       {"ALB_1/ALB_1.dat", "ALB_1.prj", "ALB_5/ALB_5.dat", "ALB_3/ALB_3.dat", "ALB_3.damaged_prj",
        "PHO_2.prj", "PHO_9.prj", "PHO_1.prj", "PHS_1.prj", "ALB_2/ALB_2.dat", "ALB_2.prj"})
    Write(name);
  const TProjectsDiagnosticData data(Zip, ProgramFolder(), Projects);
  data.CopyFilesToTempDir(ProgramFolder() + "Taken");
  EXPECT_EQ(ListFiles(ProgramFolder() + "Taken"),
            QStringList({"ALB_2.dat", "ALB_2.prj", "ALB_3.damaged_prj", "ALB_3.dat", "ALB_5.dat", "PHO_1.prj",
                         "PHS_1.prj"}));
  EXPECT_EQ(Log.Count("No project-file found for dat-file"), 1);

  Write("../Temp/Projects/left_by_a_crash.dat");
  const QString archive = ProgramFolder() + "Log/Tmp/Projects.zip";
  data.CreateArchive(archive);
  EXPECT_EQ(TZipReader(archive).Entries().size(), 7u);
  EXPECT_FALSE(FolderExists(Temp));
}

TEST_F(ProjectsDiagnosticData, LeavesNoCopiesBehindWhenPackingFails) {
  Write("ALB_1/ALB_1.dat");
  CreateFolder(ProgramFolder() + "Busy.zip");
  const TProjectsDiagnosticData data(Zip, ProgramFolder(), Projects);
  EXPECT_THROW(data.CreateArchive(ProgramFolder() + "Busy.zip"), ECompressionError);
  EXPECT_FALSE(FolderExists(Temp));
  EXPECT_THROW(TProjectsDiagnosticData(nullptr, "", ""), EParamNotAssignedException);
}

}  // namespace
