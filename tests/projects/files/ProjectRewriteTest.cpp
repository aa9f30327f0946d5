#include "platform/files/Folders.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "support/ProgramFolderFixture.h"

#include <sys/wait.h>
#include <unistd.h>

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

  /// The work ends its process with _exit, so that no destructor runs; then the program starts again.
  void KillAndStart(const std::function<void()>& work) const {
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
    TProjectRewrite::UndoBrokenOff(Projects);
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
    KillAndStart([&] {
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
    EXPECT_EQ(State(), each.State) << each.Name;
    EXPECT_TRUE(HasLeftNothing()) << each.Name;
  }
}
