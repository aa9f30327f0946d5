/*
 * Packs small folders inside a temporary directory, reads the archives back and compares them with
 * what lies on disk. Make and Pack prepare the material, TArchiveFileInfoExtractor lists the
 * contents, and FLog collects the messages that go with the validator's refusals. Further tests
 * drive the archivers directly to see progress, cancelling and the exceptions they raise. The test
 * of the full disk forks, because its tiny volume is mounted in a namespace of the child's own,
 * and the child hands its result back as an exit code.
 */
#include "foundation/archives/ArchiveValidator.h"
#include "foundation/archives/ZipForgeCompression.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QFile>
#include <QTemporaryDir>

namespace {
// Unbuffered, so the text reaches the kernel in a single write, as uid_map and gid_map demand. A
// file that does not open is passed over.
void Tell(const char* file, const QByteArray& text) {
  QFile setting(file);
  if (setting.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) setting.write(text);
}

/// One megabyte that only this process sees.
bool MountSmallVolume(const QString& folder) {
  // Read before unshare, because in a new user namespace the ids show as the overflow id until
  // they are mapped.
  const QByteArray user = QByteArray::number(geteuid()), group = QByteArray::number(getegid());
  // Root needs just a mount namespace; others gain the right to mount inside a user namespace.
  // Creating that one fails in a process with several threads.
  if (unshare(user == "0" ? CLONE_NEWNS : CLONE_NEWNS | CLONE_NEWUSER) != 0) return false;
  if (user != "0") {
    // Without this denial an unprivileged process may not write gid_map.
    Tell("/proc/self/setgroups", "deny");
    Tell("/proc/self/uid_map", "0 " + user + " 1");
    Tell("/proc/self/gid_map", "0 " + group + " 1");
  }
  // Propagation is made private first, or the new volume could spread to the namespace the process
  // came from.
  return mount(nullptr, "/", nullptr, MS_REC | MS_PRIVATE, nullptr) == 0 &&
         mount("stick", QFile::encodeName(folder), "tmpfs", 0, "size=1m") == 0;
}
}  // namespace

class Archiving : public testing::Test {
 protected:
  static constexpr int SearchAttr = 0x28BF;
  QString At(const QString& name) const { return FFolder.path() + "/" + name; }
  void Make(const QString& name, const QByteArray& content) const {
    CreateFolder(FolderOf(At(name)));
    WriteFileSafely(At(name), content);
  }
  void Pack(const QString& archive, const QString& folder) const {
    const auto archiver = TZipForgeCompressionFactory().CreateArchiver();
    archiver->SetFileName(At(archive));
    archiver->OpenArchive(fmCreate);
    archiver->SetBaseDir(At(folder));
    archiver->AddFiles("*.*", SearchAttr, "");
    archiver->CloseArchive();
    EXPECT_EQ(archiver->GetSize(), FileSize(At(archive)));
  }
  QTemporaryDir FFolder;
  TRecordingLog FLog;
};

TEST_F(Archiving, OrdersAreCheckedAgainstTheirFolder) {
  Make("Order/a.txt", "a");
  Make("Order/sub/b.txt", "b");
  Pack("order.zip", "Order");
  const auto files = TArchiveFileInfoExtractor().GetFileInfos(At("order.zip"));
  ASSERT_EQ(files.size(), 2u);
  EXPECT_EQ(files[0].RelativeFilename, "sub\\b.txt");
  EXPECT_EQ(files[1].RelativeFilename, "a.txt");
  TArchiveValidator validator;
  EXPECT_TRUE(validator.Validate(At("order.zip"), At("Order/")));

  // The length stays at one byte, so the CRC alone tells the files apart. "Expected" is the CRC of
  // "c" in the folder, "was" that of "b" in the archive.
  Make("Order/sub/b.txt", "c");
  EXPECT_FALSE(validator.Validate(At("order.zip"), At("Order")));
  EXPECT_EQ(
      FLog.Count("contains file \"sub\\b.txt\" with invalid CRC32. Expected 112844655 but was 1908338681"),
      1);
  RemoveFile(At("Order/sub/b.txt"));
  EXPECT_FALSE(validator.Validate(At("order.zip"), At("Order")));
  EXPECT_EQ(FLog.Count("invalid file-count. Expected 1 but was 2"), 1);
  // Brings the count back to two, so that the check gets past it and compares names.
  Make("Order/other.txt", "b");
  EXPECT_FALSE(validator.Validate(At("order.zip"), At("Order")));
  EXPECT_EQ(FLog.Count("contains unexpected file \"sub\\b.txt\""), 1);
  // Zero files on both sides would agree, yet an archive without files is refused.
  CreateFolder(At("Empty"));
  Pack("empty.zip", "Empty");
  EXPECT_FALSE(validator.Validate(At("empty.zip"), At("Empty")));
  EXPECT_EQ(FLog.Count("does not contain any files"), 1);
  EXPECT_THROW(validator.Validate(At("missing.zip"), At("Order")), EFileNotExists);
}

TEST_F(Archiving, ProjectsAreExportedWithTheirFile) {
  Make("Projects/ALB1/ALB1.dat", QByteArray(3'000'000, 'd'));
  Make("Projects/ALB1.prj", "project");
  double last = 0;
  {
    // CloseArchive is not called here; the block ends the archiver's life before the archive is
    // read back.
    TZipForgeArchiver archiver;
    archiver.SetCompressionLevel(clNone);
    archiver.SetZipMode(zmAuto);
    archiver.SetOnOverallProgress([&last](double percent, TArchiveOperation, bool&) { last = percent; });
    archiver.SetFilename(At("a.exp"));
    archiver.SetBaseDir(At("Projects\\"));
    archiver.OpenArchive(fmCreate);
    archiver.AddFiles(At("Projects\\ALB1\\*.*"), 511, "");
    archiver.AddFiles(At("Projects\\ALB1.prj"), 511, "");
    // A plain name without a file behind it raises, while the two entries added before stay in the
    // archive.
    EXPECT_THROW(archiver.AddFiles(At("Projects\\ALB2.prj"), 511, ""), EFileError);
  }
  EXPECT_EQ(last, 100);
  const auto files = TArchiveFileInfoExtractor().GetFileInfos(At("a.exp"));
  ASSERT_EQ(files.size(), 2u);
  EXPECT_EQ(files[0].RelativeFilename, "ALB1\\ALB1.dat");
  EXPECT_EQ(files[1].RelativeFilename, "ALB1.prj");
}

TEST_F(Archiving, ProgressIsToldInGermanAndCanStop) {
  Make("In/a.bin", QByteArray(5'000'000, 'a'));
  TZipForgeCompression archiver;
  QString told;
  archiver.SetFileName(At("a.zip"));
  archiver.SetBaseDir(At("In"));
  archiver.SetOnProgress([&told](bool& cancel, const QString& status, double percent) {
    told = status;
    cancel = percent > 30;
  });
  archiver.OpenArchive(fmCreate);
  archiver.AddFiles("*.*", SearchAttr, "");
  EXPECT_EQ(told, "zufügen");
  // The cancelled file is left out, but what remains can still be read as an archive.
  EXPECT_TRUE(TArchiveFileInfoExtractor().GetFileInfos(At("a.zip")).empty());
  archiver.SetArchiveVolumeSize(avs100MB);
  EXPECT_EQ(archiver.GetArchiveVolumeSize(), avs100MB);
}

TEST_F(Archiving, FailuresBearTheNameOfTheArchive) {
  Make("damaged.zip", "no archive");
  TZipForgeCompression archiver;
  archiver.SetFileName(At("damaged.zip"));
  try {
    archiver.OpenArchive();
    ADD_FAILURE() << "opened";
  } catch (const ECompressionError& error) {
    EXPECT_EQ(error.Source(), At("damaged.zip"));
    EXPECT_TRUE(error.InnerException());
  }
  EXPECT_THROW(archiver.AddFiles("*.*", SearchAttr, ""), ECompressionError) << "not open";
}

TEST_F(Archiving, AFullDiskIsAnErrorOfItsOwn) {
  // Three megabytes, stored without compression below, cannot fit on the volume of one.
  // Compressed, these equal bytes would shrink to almost nothing and fit.
  Make("In/a.bin", QByteArray(3'000'000, 'a'));
  CreateFolder(At("Stick"));
  constexpr int NoVolume = 77;
  const pid_t child = fork();
  // The child leaves by _exit, which runs no destructors, so the temporary folder is still there
  // for the parent.
  if (child == 0) {
    if (!MountSmallVolume(At("Stick"))) _exit(NoVolume);
    TZipForgeArchiver archiver;
    archiver.SetCompressionLevel(clNone);
    archiver.SetFilename(At("Stick/a.exp"));
    archiver.SetBaseDir(At("In"));
    // Exit code 0 means the disk-full error named the archive, 1 that nothing was raised, 2 that
    // the source was another, 3 that another exception came.
    try {
      archiver.OpenArchive(fmCreate);
      archiver.AddFiles("*.*", SearchAttr, "");
    } catch (const EDiskFullError& error) {
      _exit(error.Source() == At("Stick/a.exp") ? 0 : 2);
    } catch (...) {
      _exit(3);
    }
    _exit(1);
  }
  int state = 0;
  ASSERT_EQ(waitpid(child, &state, 0), child);
  if (WEXITSTATUS(state) == NoVolume) GTEST_SKIP() << "no right to make a small volume";
  EXPECT_EQ(WEXITSTATUS(state), 0);
}
