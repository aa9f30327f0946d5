/*
 * Tries the wrappers around the operating system against the real thing: processes, libraries,
 * volumes and the desktop's way of opening files. Shell scripts written into temporary folders
 * play the programs, and what they note in files or print shows how they were called. Some steps
 * change the whole process, such as PATH, or depend on a second process, so their order matters.
 */
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "platform/system/Library.h"
#include "platform/system/Programs.h"
#include "platform/system/StartLock.h"
#include "platform/system/SystemInfo.h"
#include "platform/system/Volumes.h"
#include "support/ShellScript.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QFile>
#include <QTemporaryDir>

#include <csignal>

TEST(StartLock, IsFreedByTheEndOfItsProcess) {
  // The process number keeps two runs of the tests at the same time from fighting over one lock.
  const QString program = "/opt/StartLockTest" + QString::number(getpid());
  int ready[2];
  ASSERT_EQ(pipe(ready), 0);
  const pid_t child = fork();
  if (child == 0) {
    const TStartLock lock(program);
    const char held = lock.IsHeld();
    // The child reports one byte and then sleeps in pause with the lock still held. It leaves
    // through _exit only if the write fails or pause returns, and so never runs on into the
    // parent's tests.
    _exit(write(ready[1], &held, 1) == 1 ? pause() : 1);
  }
  char held = 0;
  // Blocks until the child has tried to take the lock; without this the parent could be first.
  ASSERT_EQ(read(ready[0], &held, 1), 1);
  EXPECT_TRUE(held);
  EXPECT_FALSE(TStartLock(program).IsHeld());
  EXPECT_TRUE(TStartLock(program + "Updater").IsHeld());
  // SIGKILL leaves the child no chance to run a destructor, so the lock can only come free through
  // the end of the process. waitpid makes sure that this end has come before the lock is tried
  // again.
  kill(child, SIGKILL);
  waitpid(child, nullptr, 0);
  TStartLock lock(program);
  EXPECT_TRUE(lock.IsHeld());
  EXPECT_FALSE(TStartLock(program).IsHeld()) << "also within one process";
  lock.Release();
  EXPECT_TRUE(TStartLock(program).IsHeld());
}

TEST(Library, FindsExports) {
  TLibrary mathematics("libm.so.6");
  ASSERT_TRUE(mathematics.IsLoaded()) << mathematics.Error().toStdString();
  const auto squareRoot = mathematics.Find<double(double)>("sqrt");
  ASSERT_TRUE(squareRoot);
  EXPECT_EQ(squareRoot(9), 3);
  EXPECT_EQ(mathematics.Find<void()>("no_such_export"), nullptr);
  EXPECT_FALSE(TLibrary("Resources\\DLL\\Missing.dll").IsLoaded());
}

TEST(Volumes, TellSpaceAndKind) {
  const auto space = VolumeSpace(QDir::tempPath());
  ASSERT_TRUE(space);
  EXPECT_GT(space->Total, 0);
  // Available can be less than Free because a file system may keep blocks back for the
  // administrator.
  EXPECT_LE(space->Available, space->Free);
  EXPECT_LE(space->Free, space->Total);
  EXPECT_FALSE(VolumeSpace("/no/such/folder"));
  EXPECT_FALSE(VolumeSpace(""));
  // A stick that is not plugged in is Missing, whereas a folder that is merely absent from an
  // existing volume, as in the next line, gets the kind of that volume.
  EXPECT_EQ(VolumeKind("/media/anna/STICK/Projects"), TVolumeKind::Missing);
  EXPECT_EQ(VolumeKind(QDir::tempPath() + "/gone/Projects"), VolumeKind(QDir::tempPath()));
}

TEST(Programs, GetTheirArgumentsUntouched) {
  const QTemporaryDir folder;
  const QString program = folder.filePath("print it");
  // Writes each argument in brackets, so empty ones and blanks can be seen. The relative name
  // result shows that the working folder was set, and the short sleep leaves time for at least one
  // call of the step function.
  MakeProgram(program, "for i; do echo \"[$i]\"; done > result; sleep 0.25; exit 3\n");
  int steps = 0;
  const auto code = RunProgram({program, {"a b", "$(reboot);\"'", ""}, folder.path(), [&steps] { ++steps; }});
  EXPECT_EQ(code, 3);
  EXPECT_GE(steps, 1);
  EXPECT_EQ(ReadFile(folder.filePath("result")), "[a b]\n[$(reboot);\"']\n[]\n");
  // No value means that the program never started, which an exit code could not express.
  EXPECT_EQ(RunProgram({folder.filePath("missing"), {}, {}, {}}), std::nullopt);
}

TEST(Programs, TellTheirLinesWhileTheyRunAndCanBeEnded) {
  const QTemporaryDir folder;
  const QString program = folder.filePath("talk");
  // The shell runs a trap only after the current command has ended, hence the short sleeps in the
  // loop. "bye" has no line break and must be told nevertheless, as the last line. The exit code 7
  // proves that the program was asked to end by TERM and could finish its work.
  MakeProgram(program,
              "trap 'printf bye; exit 7' TERM; echo \"$GREETING\"; echo; echo ready >&2\n"
              "while :; do sleep 0.05; done\n");
  QStringList output, errors;
  const auto code = RunProgram({.Program = program,
                                .Environment = {{"GREETING", "hello"}},
                                .OnOutputLine = [&](const QString& line) { output << line; },
                                .OnErrorLine = [&](const QString& line) { errors << line; },
                                .ShallEnd = [&] { return errors.contains("ready"); }});
  EXPECT_EQ(code, 7);
  EXPECT_EQ(output, QStringList({"hello", "", "bye"}));
}

TEST(Programs, OpenAsTheDesktopDoes) {
  const QTemporaryDir folder;
  const QByteArray oldPath = qgetenv("PATH");
  // Stands in for the desktop: notes what it is asked to open, and knows no program for ".odd".
  MakeProgram(folder.filePath("xdg-open"),
              "echo \"$@\" >> \"$(dirname \"$0\")/opened\"\ncase \"$1\" in *.odd) exit 3;; esac\n");
  qputenv("PATH", folder.path().toUtf8() + ":" + oldPath);
  WriteFileSafely(folder.filePath("Prices.pdf"), "%PDF");
  WriteFileSafely(folder.filePath("x.odd"), "?");
  // An executable bit on a document must not get it run: it still has to reach xdg-open.
  QFile::setPermissions(folder.filePath("Prices.pdf"), QFile::ReadOwner | QFile::ExeOwner);
  MakeProgram(folder.filePath("Launcher"), "echo \"$@\" > \"$(dirname \"$0\")/launched\"\n");

  // Paths are found whatever their case, a script address is refused, and --help is taken for a
  // file name, not for an option of xdg-open.
  const std::pair<QString, int> cases[] = {
      {folder.filePath("prices.PDF"), srOpened},
      {folder.filePath("x.odd"), srNoProgramForIt},
      {folder.filePath("missing.pdf"), srFileMissing},
      {"", srFileMissing},
      {"https://shop.invalid/terms?a=b c", srOpened},
      {"javascript:alert(1)", srNoProgramForIt},
      {"C:\\Terms.pdf", srFileMissing},
      {"--help", srFileMissing},
  };
  for (const auto& [target, expected] : cases)
    EXPECT_EQ(OpenWithShell(target), expected) << target.toStdString();
  EXPECT_EQ(OpenWithShell(folder.filePath("Launcher"), {"start", "a b"}), srOpened);
  qputenv("PATH", oldPath);
  EXPECT_EQ(ReadFile(folder.filePath("opened")),
            (folder.filePath("Prices.pdf") + "\n" + folder.filePath("x.odd") +
             "\nhttps://shop.invalid/terms?a=b%20c\n")
                .toUtf8());
  // The launched program runs on its own, so its file may appear only after OpenWithShell has
  // returned.
  EXPECT_TRUE(WaitUntil([&] { return FileSize(folder.filePath("launched")) > 0; }));
  EXPECT_EQ(ReadFile(folder.filePath("launched")), "start a b\n");
}

TEST(SystemInfo, KnowsTheComputer) {
  EXPECT_GE(SystemVersion().Major, 4);
  EXPECT_TRUE(SystemName().endsWith(" x64") || SystemName().endsWith(" x86"));
  EXPECT_TRUE(QRegularExpression("^[a-z]{2,3}$").match(UserLanguage()).hasMatch());
  EXPECT_GT(PhysicalMemory().Available, 0);
  EXPECT_LE(PhysicalMemory().Available, PhysicalMemory().Total);
  EXPECT_FALSE(ScreenResolution().isEmpty());
}
