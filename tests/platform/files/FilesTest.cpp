#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/FullDisk.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QTemporaryDir>

#include <cerrno>
#include <csignal>

namespace {
class TFilesTest : public testing::Test {
 protected:
  QString At(const QString& name) const { return FFolder.path() + "/" + name; }
  void Make(const QString& name, const QByteArray& content = "x") const {
    ASSERT_TRUE(CreateFolder(FolderOf(At(name))));
    WriteFileSafely(At(name), content);
  }
  QTemporaryDir FFolder;
};
using Paths = TFilesTest;
using Folders = TFilesTest;
using SafeFile = TFilesTest;
}  // namespace

TEST_F(Paths, FindsFilesWhateverTheirCaseAndSlashes) {
  Make("Resources/KeyAccount/Default.jpg");
  Make("plain\\name.txt");
  const std::pair<QString, QString> cases[] = {
      {"Resources/KeyAccount/Default.jpg", "Resources/KeyAccount/Default.jpg"},
      {"resources\\KEYACCOUNT\\\\Default.JPG", "Resources/KeyAccount/Default.jpg"},
      {"RESOURCES\\keyaccount\\", "Resources/KeyAccount/"},
      {"resources\\keyaccount\\New.jpg", "Resources/KeyAccount/New.jpg"},
      {"resources\\Other\\New.jpg", "Resources/Other/New.jpg"},
  };
  for (const auto& [stored, expected] : cases)
    EXPECT_EQ(ResolvePath(At(stored)), At(expected)) << stored.toStdString();
  EXPECT_TRUE(FileExists(At("resources\\keyaccount\\DEFAULT.jpg")));
  EXPECT_FALSE(FileExists(At("resources")));
  EXPECT_FALSE(FileExists(""));
  EXPECT_TRUE(FolderExists(At("resources")));
  EXPECT_EQ(ResolvePath(""), "");
}

TEST_F(Paths, TakesPathsOfAnySystemApart) {
  const struct {
    QString Path, Folder, Name, Extension, Changed;
  } cases[] = {
      {"C:\\Users\\Anna\\IMG1.JPG", "C:\\Users\\Anna\\", "IMG1.JPG", ".JPG", "C:\\Users\\Anna\\IMG1.png"},
      {"/home/anna/x.20240301DAT", "/home/anna/", "x.20240301DAT", ".20240301DAT", "/home/anna/x.png"},
      {"my.folder/file", "my.folder/", "file", "", "my.folder/file.png"},
      {"file.tar.gz", "", "file.tar.gz", ".gz", "file.tar.png"},
      {"", "", "", "", ".png"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(FolderOf(one.Path), one.Folder);
    EXPECT_EQ(FileNameOf(one.Path), one.Name);
    EXPECT_EQ(ExtensionOf(one.Path), one.Extension);
    EXPECT_EQ(ChangeExtension(one.Path, ".png"), one.Changed);
  }
}

TEST_F(Paths, KeepsNamesInsideTheirFolder) {
  const std::pair<QString, QString> cases[] = {{"a.txt", "/base/a.txt"},
                                               {"sub\\b.txt", "/base/sub/b.txt"},
                                               {"a..b/c", "/base/a..b/c"},
                                               {"../a", ""},
                                               {"a\\..\\..\\b", ""},
                                               {"/etc/passwd", ""},
                                               {"C:\\x", ""},
                                               {"", ""}};
  for (const auto& [relative, expected] : cases) EXPECT_EQ(PathInside("/base", relative), expected);
  for (const char* name : {"", ".", "..", "a/b", "a\\b", "C:"}) EXPECT_FALSE(IsPlainName(name)) << name;
  EXPECT_TRUE(IsPlainName("Unser Urlaub.2024"));
}

TEST_F(Folders, ListsInNameOrder) {
  for (const char* name :
       {"b.JPG", "A.jpg", "c_1.txt", "cA.txt", ".hidden", "Sub/z.jpg", "noextension", "x [1].jpg"})
    Make(name);
  ASSERT_TRUE(QFile::link(At("Sub"), At("Link")));
  EXPECT_EQ(ListFiles(FFolder.path()),
            QStringList({".hidden", "A.jpg", "b.JPG", "cA.txt", "c_1.txt", "noextension", "x [1].jpg"}));
  EXPECT_EQ(ListFiles(FFolder.path(), "*.jpg"), QStringList({"A.jpg", "b.JPG", "x [1].jpg"}));
  EXPECT_EQ(ListFiles(FFolder.path(), "?.jpg; c*1*.txt"), QStringList({"A.jpg", "b.JPG", "c_1.txt"}));
  EXPECT_EQ(ListFiles(FFolder.path(), "X [1].jpg"), QStringList({"x [1].jpg"}));
  EXPECT_EQ(ListFolders(FFolder.path()), QStringList({"Link", "Sub"}));
  EXPECT_EQ(ListFilesDeep(FFolder.path(), "*.jpg"),
            QStringList({At("Sub/z.jpg"), At("A.jpg"), At("b.JPG"), At("x [1].jpg")}));
  EXPECT_TRUE(ListFiles("").isEmpty());
  EXPECT_TRUE(ListFilesDeep("").isEmpty());
}

TEST_F(Folders, CopiesKeepTheirTimeAndReplaceOnlyWhereTold) {
  Make("a.txt", "new");
  Make("B.txt", "old");
  QFile source(At("a.txt"));
  const QDateTime time(QDate(2020, 2, 3), QTime(4, 5, 6));
  ASSERT_TRUE(source.open(QIODevice::ReadWrite) &&
              source.setFileTime(time, QFileDevice::FileModificationTime));
  source.close();
  ASSERT_TRUE(source.setPermissions(QFile::ReadOwner));

  EXPECT_FALSE(CopyFileTo(At("a.txt"), At("b.txt"), false));
  EXPECT_EQ(errno, EEXIST);
  EXPECT_EQ(ReadFile(At("B.txt")), "old");
  EXPECT_TRUE(CopyFileTo(At("a.txt"), At("b.txt")));
  EXPECT_EQ(ReadFile(At("B.txt")), "new");
  EXPECT_EQ(QFileInfo(At("B.txt")).lastModified(), time);
  EXPECT_TRUE(QFileInfo(At("B.txt")).permissions().testFlag(QFile::WriteOwner));
  EXPECT_FALSE(CopyFileTo(At("a.txt"), At("A.TXT"))) << "onto itself";
  EXPECT_FALSE(CopyFileTo(At("missing"), At("c.txt")));
  EXPECT_EQ(ListFiles(FFolder.path()), QStringList({"a.txt", "B.txt"})) << "nothing half made stays";
}

TEST_F(Folders, LinksOrCopies) {
  Make("a.txt", "a");
  Make("taken.txt", "b");
  for (const char* name : {"new.txt", "new.txt", "taken.txt"}) {
    EXPECT_TRUE(LinkFileTo(At("a.txt"), At(name)));
    EXPECT_EQ(ReadFile(At(name)), "a");
  }
  EXPECT_FALSE(LinkFileTo(At("missing"), At("c.txt")));
}

TEST_F(Folders, MovesWithoutReplacing) {
  Make("a.txt", "a");
  Make("b.txt", "b");
  EXPECT_FALSE(MoveFileTo(At("a.txt"), At("b.txt")));
  EXPECT_EQ(ReadFile(At("b.txt")), "b");
  EXPECT_TRUE(MoveFileTo(At("a.txt"), At("b.txt"), true));
  EXPECT_EQ(ReadFile(At("b.txt")), "a");
  EXPECT_TRUE(MoveFileTo(At("b.txt"), At("B.txt")));
  EXPECT_EQ(ListFiles(FFolder.path()), QStringList("B.txt"));

  Make("Album/1.jpg");
  Make("Other/2.jpg");
  EXPECT_FALSE(MoveFolder(At("Album"), At("other")));
  EXPECT_TRUE(MoveFolder(At("Album"), At("album/")));
  EXPECT_TRUE(MoveFolder(At("album"), At("Third")));
  EXPECT_EQ(ListFilesDeep(FFolder.path()), QStringList({At("Other/2.jpg"), At("Third/1.jpg"), At("B.txt")}));
}

TEST_F(Folders, MoveAcrossVolumes) {
  QTemporaryDir other("/dev/shm/moveXXXXXX");
  if (!other.isValid()) GTEST_SKIP() << "no second volume here";
  Make("Album/Sub/1.jpg", "photo");
  EXPECT_TRUE(MoveFolder(At("Album"), other.path() + "/Album"));
  EXPECT_FALSE(FolderExists(At("Album")));
  EXPECT_TRUE(MoveFileTo(other.path() + "/Album/Sub/1.jpg", At("1.jpg")));
  EXPECT_EQ(ReadFile(At("1.jpg")), "photo");
  EXPECT_FALSE(FileExists(other.path() + "/Album/Sub/1.jpg"));
}

TEST_F(Folders, SayThemselvesWhyTheyCannotBeMadeForAFile) {
  CreateFolderFor(At("Album/Sub/1.jpg"));
  EXPECT_TRUE(FolderExists(At("Album/Sub")));
  Make("Taken", "a file");
  try {
    CreateFolderFor(At("Taken/1.jpg"));
    ADD_FAILURE() << "the place is taken";
  } catch (const EFileError& error) {
    EXPECT_EQ(error.File(), At("Taken/"));
    EXPECT_EQ(error.SystemError(), ENOTDIR);
  }
}

TEST_F(Folders, CountAsCopiedOnlyWhenAllOfThemWasSeen) {
  Make("Album/1.jpg", "photo");
  // A stick that fails while it is listed looks like this: the folder is there, and cannot be opened.
  rlimit before;
  ASSERT_EQ(getrlimit(RLIMIT_NOFILE, &before), 0);
  const rlimit none{0, before.rlim_max};
  ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &none), 0);
  const bool isCopied = CopyFolder(At("Album"), At("Copy"));
  const int reason = errno;
  setrlimit(RLIMIT_NOFILE, &before);
  EXPECT_FALSE(isCopied) << "whoever moves the folder would now delete the only copy";
  EXPECT_EQ(reason, EMFILE);
}

TEST_F(Folders, MoveAcrossVolumesWhollyOrNotAtAll) {
  QTemporaryDir other("/dev/shm/moveXXXXXX");
  if (!other.isValid()) GTEST_SKIP() << "no second volume here";
  Make("Album/1.jpg", QByteArray(100, 'a'));
  Make("Album/2.jpg", QByteArray(9000, 'b'));
  {
    const TFullDisk disk(1000);
    EXPECT_FALSE(MoveFolder(At("Album"), other.path() + "/Album"));
    EXPECT_EQ(errno, EFBIG);
  }
  EXPECT_EQ(ListFiles(At("Album")).size(), 2);
  EXPECT_FALSE(FolderExists(other.path() + "/Album")) << "the next attempt could not begin";
  EXPECT_TRUE(MoveFolder(At("Album"), other.path() + "/Album"));
}

TEST_F(Folders, NeverFollowALinkOut) {
  Make("Photos/keep.jpg", "12345");
  Make("Project/page.dat", "123");
  ASSERT_TRUE(QFile::link(At("Photos"), At("Project/Linked")));
  ASSERT_TRUE(QFile::link(At("Photos"), At("Shortcut")));
  EXPECT_EQ(FolderSize(At("Project")), 3);
  EXPECT_TRUE(CopyFolder(At("Project"), At("Copy")));
  EXPECT_TRUE(QFileInfo(At("Copy/Linked")).isSymLink());
  EXPECT_FALSE(CopyFolder(At("Project"), At("Project/Inner"))) << "would never end";
  EXPECT_TRUE(RemoveFolder(At("Project")));
  EXPECT_TRUE(RemoveFolder(At("copy\\")));
  EXPECT_TRUE(RemoveFolder(At("Shortcut/")));
  EXPECT_EQ(ListFilesDeep(FFolder.path()), QStringList(At("Photos/keep.jpg")));
  EXPECT_EQ(ListFolders(FFolder.path()), QStringList("Photos"));
}

TEST_F(Folders, CopyIntoWhatIsThere) {
  Make("New/Sub/a.txt", "new");
  Make("New/b.txt", "new");
  Make("Old/sub/A.txt", "old");
  EXPECT_FALSE(CopyFolder(At("New"), At("Old")));
  EXPECT_TRUE(CopyFolder(At("New"), At("Old"), TExisting::Keep));
  EXPECT_EQ(ListFilesDeep(At("Old")), QStringList({At("Old/sub/A.txt"), At("Old/b.txt")}));
  EXPECT_EQ(ReadFile(At("Old/sub/A.txt")), "old");
  EXPECT_TRUE(CopyFolder(At("New"), At("Old"), TExisting::Replace));
  EXPECT_EQ(ReadFile(At("Old/sub/A.txt")), "new");

  Make("Two/IMG.jpg", "one photo");
  ASSERT_TRUE(QFile::copy(At("New/b.txt"), At("Two/img.jpg")));
  for (const TExisting existing : {TExisting::Refuse, TExisting::Keep, TExisting::Replace}) {
    EXPECT_TRUE(CopyFolder(At("Two"), At("Copy"), existing));
    EXPECT_EQ(ReadFile(At("Copy/IMG.jpg")) + ReadFile(At("Copy/img.jpg")), "one photonew");
    EXPECT_TRUE(existing != TExisting::Refuse || RemoveFolder(At("Copy")));
  }
}

TEST_F(Folders, RemoveWhatCameFromAReadOnlyDisc) {
  Make("Album/Images/1.jpg");
  for (const char* name : {"Album/Images/1.jpg", "Album/Images", "Album"})
    QFile::setPermissions(At(name), QFile::ReadOwner | QFile::ExeOwner);
  EXPECT_TRUE(RemoveFolder(At("Album")));
  EXPECT_FALSE(FolderExists(At("Album")));
}

TEST_F(Folders, RefuseToRemoveWhatNobodyNamed) {
  Make("Projects/Album/1.jpg");
  for (const char* name : {"", ".", "..", "Album/..", "Album\\Sub"}) {
    EXPECT_FALSE(RemoveChildFolder(At("Projects"), name)) << name;
    EXPECT_EQ(errno, EINVAL);
  }
  for (const QString& name : {QString(), QString("/"), At("Projects/."), At("Projects/Album/..")})
    EXPECT_FALSE(RemoveFolder(name)) << name.toStdString();
  EXPECT_FALSE(RemoveFolder(At("Projects/Album/1.jpg")));
  EXPECT_TRUE(FileExists(At("Projects/Album/1.jpg")));
  EXPECT_TRUE(RemoveChildFolder(At("Projects"), "album"));
  EXPECT_TRUE(RemoveChildFolder(At("Projects"), "album")) << "gone already";
}

TEST_F(SafeFile, LeavesTheOldFileWhenWritingFails) {
  Make("Settings.xml", "old");
  EXPECT_THROW(WriteFileSafely(At("settings.xml"),
                               [](QIODevice& device) {
                                 device.write("half");
                                 throw std::domain_error("the caller's own");
                               }),
               std::domain_error);
  EXPECT_EQ(ReadFile(At("Settings.xml")), "old");
  QFile::setPermissions(At("Settings.xml"), QFile::ReadOwner | QFile::WriteOwner);
  WriteFileSafely(At("settings.xml"), "new");
  EXPECT_FALSE(QFile::permissions(At("Settings.xml")) & (QFile::ReadGroup | QFile::ReadOther))
      << "it may hold a password";
  EXPECT_EQ(ReadFile(At("Settings.xml")), "new");
  EXPECT_EQ(ListFiles(FFolder.path()), QStringList("Settings.xml"));
}

TEST_F(SafeFile, KeepsTheGroupThatSharesTheFileUnlessTheFolderChoosesOne) {
  if (geteuid() != 0) GTEST_SKIP() << "only an administrator can give files to any group";
  constexpr gid_t family = 65534, friends = 65533;
  Make("Photo.jpg", "copied");
  Make("Shared/Book.prj", "old");
  const auto groupAfter = [&](const std::function<void()>& replace) {
    EXPECT_EQ(chown(qPrintable(At("Shared/Book.prj")), -1, family), 0);
    replace();
    return QFileInfo(At("Shared/Book.prj")).groupId();
  };
  const auto write = [&] { WriteFileSafely(At("Shared/Book.prj"), "new"); };
  const auto copy = [&] { EXPECT_TRUE(CopyFileTo(At("Photo.jpg"), At("Shared/Book.prj"))); };
  EXPECT_EQ(groupAfter(write), family);
  EXPECT_EQ(groupAfter(copy), family);
  ASSERT_EQ(chown(qPrintable(At("Shared")), -1, friends), 0);
  ASSERT_EQ(chmod(qPrintable(At("Shared")), 02775), 0);
  EXPECT_EQ(groupAfter(write), friends);
  EXPECT_EQ(groupAfter(copy), friends);
}

TEST_F(SafeFile, SurvivesAKillInTheMiddle) {
  Make("Basket.xml", "old");
  const pid_t child = fork();
  if (child == 0) {
    WriteFileSafely(At("Basket.xml"), [](QIODevice& device) {
      device.write(QByteArray(1 << 20, 'n'));
      kill(getpid(), SIGKILL);
    });
  }
  int state = 0;
  ASSERT_EQ(waitpid(child, &state, 0), child);
  EXPECT_TRUE(WIFSIGNALED(state));
  EXPECT_EQ(ReadFile(At("Basket.xml")), "old");
}

TEST_F(SafeFile, NoticesWhenTheLastBytesDoNotFit) {
  Make("Basket.xml", "old");
  {
    const TFullDisk disk(1000);
    EXPECT_THROW(WriteFileSafely(At("Basket.xml"), QByteArray(5000, 'n')), EFileError);
    EXPECT_THROW(WriteFileSafely(At("Basket.xml"), QByteArray(500000, 'n')), EFileError);
  }
  EXPECT_EQ(ReadFile(At("Basket.xml")), "old");
  EXPECT_EQ(ListFiles(FFolder.path()), QStringList("Basket.xml"));
}

TEST_F(SafeFile, TellsWhatWentWrong) {
  const auto failure = [](const auto& action) {
    try {
      action();
    } catch (const EFileError& error) {
      return error.SystemError();
    }
    return 0;
  };
  EXPECT_EQ(failure([&] { ReadFile(At("missing")); }), ENOENT);
  EXPECT_NE(failure([&] { ReadFile(FFolder.path()); }), 0);
  EXPECT_EQ(failure([&] { WriteFileSafely(At("missing/file"), "x"); }), ENOENT);
  EXPECT_TRUE(EFileError("a", "b", ENOSPC).IsDiskFull());
}

TEST_F(SafeFile, ClearsAwayWhatAKilledSaveHasLeftAndNothingElse) {
  ASSERT_TRUE(CreateFolder(At("Projects")));
  const pid_t child = fork();
  if (child == 0)
    WriteFileSafely(At("Projects/book.prj"), [](QIODevice& device) {
      static_cast<QFileDevice&>(device).fileName();  // it has its name in the folder now
      raise(SIGKILL);
    });
  waitpid(child, nullptr, 0);
  ASSERT_EQ(ListFiles(At("Projects")).size(), 1);
  const QString running =
      ListFiles(At("Projects")).first().replace(QString::number(child), QString::number(getppid()));
  QStringList kept{running, ".velmora-unfinished-letter", "book.prj.backup"};
  for (const QString& name : kept) ASSERT_TRUE(QFile(At("Projects/" + name)).open(QIODevice::WriteOnly));
  WriteFileSafely(At("Projects/book.prj"), QByteArray("x"));
  kept.insert(2, "book.prj");
  EXPECT_EQ(ListFiles(At("Projects")), kept);
}
