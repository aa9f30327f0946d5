#include "platform/files/Folders.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "support/OrdinaryUser.h"
#include "support/ProgramFolderFixture.h"

#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QFileInfo>

namespace {

class ProjectRewrite : public TProgramFolderFixture {
 protected:
  ProjectRewrite() {
    CreateFolder(FolderOf(Dat));
    Save("1");
  }
  void Save(const QByteArray& state) const {
    WriteFileSafely(Dat, state);
    WriteFileSafely(Project, state);
  }
  QByteArray State() const { return ReadFile(Dat) + ReadFile(Project); }
  bool HasLeftNothing() const { return ListEntries(Projects).size() == 2; }

  /// The work ends its process with _exit, so that no destructor runs.
  static void Kill(const std::function<void()>& work) {
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) try {
        work();
      } catch (const std::exception&) {
        _exit(1);
      }
    int status = -1;
    ASSERT_EQ(waitpid(child, &status, 0), child);
    ASSERT_EQ(status, 0);
  }

  const QString Projects = Folder.path() + "/Books/", Project = Projects + "P.prj",
                Dat = ProjectPaths::DatFileOf(Project);
};

}  // namespace

TEST_F(ProjectRewrite, OneInsideAnotherIsUndoneByItselfAndByTheOuterOne) {
  const QString picture = FolderOf(Dat) + "new.jpg";
  {
    const TProjectRewrite outer(Project);
    Save("2");
    {
      TProjectRewrite failing(Projects + "/P.prj");
      Save("3");
      WriteFileSafely(picture, QByteArray("picture"));
      failing.AddNewFile(picture);
    }
    EXPECT_EQ(State(), "22");
    EXPECT_FALSE(FileExists(picture));
    TProjectRewrite second(Project);
    Save("4");
    second.Commit();
    TProjectRewrite::UndoBrokenOff(Projects);
    EXPECT_EQ(State(), "44") << "the outer one is still under way";
  }
  EXPECT_EQ(State(), "11");
  EXPECT_TRUE(HasLeftNothing());
}

TEST_F(ProjectRewrite, AKillLeadsBackToBeforeTheOutermostUnlessThatWasCommitted) {
  const struct {
    const char* Name;
    int Commits;
    const char* State;
  } cases[] = {{"in the inner one", 0, "11"}, {"between the commits", 1, "11"}, {"after both", 2, "33"}};
  for (const auto& each : cases) {
    Kill([&] {
      TProjectRewrite outer(Project);
      Save("2");
      TProjectRewrite inner(Project);
      WriteFileSafely(Dat, QByteArray("3"));
      if (each.Commits == 0) _exit(0);
      WriteFileSafely(Project, QByteArray("3"));
      inner.Commit();
      if (each.Commits == 2) outer.Commit();
      _exit(0);
    });
    TProjectRewrite::UndoBrokenOff(Projects);
    EXPECT_EQ(State(), each.State) << each.Name;
    EXPECT_TRUE(HasLeftNothing()) << each.Name;
  }
}

TEST_F(ProjectRewrite, TakesNothingFromOtherUsers) {
  if (geteuid() != 0) GTEST_SKIP() << "only an administrator can be two users";
  constexpr uid_t owner = 1;
  const auto saveAsOwner = [&](const QByteArray& state) {
    Save(state);
    for (const QString& file : {Dat, Project}) ASSERT_EQ(chown(qPrintable(file), owner, -1), 0);
  };
  const auto startAsOther = [&] {
    const TOrdinaryUser other;
    TProjectRewrite::UndoBrokenOff(Projects);
  };
  const auto refuseOther = [&] {
    const TOrdinaryUser other;
    const TProjectRewrite refused(Project);
    EXPECT_THROW(Save("3"), EFileError);
  };
  for (const QString& shared : {Folder.path(), Projects}) chmod(qPrintable(shared), 0777);
  refuseOther();
  EXPECT_NE(QFileInfo(Project).ownerId(), 0u) << "his own, which a start with sudo has left to root";
  saveAsOwner("2");
  refuseOther();
  EXPECT_EQ(QFileInfo(Project).ownerId(), owner);
  saveAsOwner("4");
  startAsOther();
  EXPECT_EQ(State(), "44") << "the other one, who may not write, has left an earlier state";

  for (const QString& shared : {FolderOf(Dat), Dat, Project}) chmod(qPrintable(shared), 0777);
  const auto killOther = [&] {
    Kill([&] {
      const TOrdinaryUser other;
      const TProjectRewrite rewrite(Project);
      WriteFileSafely(Dat, QByteArray("5"));
      _exit(0);
    });
  };
  killOther();
  startAsOther();
  EXPECT_EQ(State(), "44") << "half of the other one's rewrite was left";
  CreateFolder(Projects + ".velmora-earlier");
  chmod(qPrintable(Projects + ".velmora-earlier"), 0777);
  killOther();
  TProjectRewrite::UndoBrokenOff(Projects);
  EXPECT_EQ(State(), "44") << "in a folder that was there for somebody's rewrite";
  killOther();
  saveAsOwner("6");
  startAsOther();
  EXPECT_EQ(State(), "66") << "saved after the other one's rewrite was cut off";
  killOther();
  saveAsOwner("7");
  TProjectRewrite::UndoBrokenOff(Projects);
  EXPECT_EQ(State(), "77") << "and then it is not the other one who starts the program";
  EXPECT_TRUE(HasLeftNothing());
}

TEST_F(ProjectRewrite, KeepsNoWayBackToWhatHasNotChanged) {
  const uid_t user = geteuid() == 0 ? 65534 : geteuid();
  for (const QString& own : {Folder.path(), Projects, FolderOf(Dat), Dat, Project})
    ASSERT_EQ(chown(qPrintable(own), user, -1), 0);
  const TOrdinaryUser ordinary;
  const QString earlier = Projects + ".velmora-earlier/";
  CreateFolder(earlier);
  for (const QString& file : {Dat, Project}) ASSERT_TRUE(CopyFileTo(file, earlier + FileNameOf(file)));
  chmod(qPrintable(FolderOf(Dat)), 0555);
  TProjectRewrite::UndoBrokenOff(Projects);
  chmod(qPrintable(FolderOf(Dat)), 0755);
  Save("2");
  TProjectRewrite::UndoBrokenOff(Projects);
  EXPECT_EQ(State(), "22") << "a volume where everything seems to be one's own, and some may not be replaced";
}
