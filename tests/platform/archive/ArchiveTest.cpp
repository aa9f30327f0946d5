#include "platform/archive/ZipWriter.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/FullDisk.h"

#include <gtest/gtest.h>
#include <zip.h>

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QTemporaryDir>

namespace {
class Archive : public testing::Test {
 protected:
  QString At(const QString& name) const { return FFolder.path() + "/" + name; }
  void Make(const QString& name, const QByteArray& content = "x") const {
    ASSERT_TRUE(CreateFolder(FolderOf(At(name))));
    WriteFileSafely(At(name), content);
  }
  static QStringList Names(const TZipReader& archive) {
    QStringList names;
    for (const TZipEntry& entry : archive.Entries()) names += entry.Name;
    return names;
  }
  static bool Pack(const QString& archive, const QString& folder, const TArchiveProgress& progress = {}) {
    return TZipWriter(archive, TZipMode::Create)
        .Add(FilesForArchive(folder, "*.*"), TZipLevel::Normal, progress);
  }
  /// Entries whose names no packer of ours would write.
  void MakeForeign(const QString& archive, const QByteArrayList& names) const {
    int error = 0;
    zip_t* const zip = zip_open(QFile::encodeName(archive), ZIP_CREATE | ZIP_TRUNCATE, &error);
    ASSERT_TRUE(zip);
    for (const QByteArray& name : names)
      ASSERT_GE(zip_file_add(zip, name, zip_source_buffer(zip, "evil", 4, 0), ZIP_FL_ENC_UTF_8), 0);
    ASSERT_EQ(zip_close(zip), 0);
  }
  QTemporaryDir FFolder;
};
}  // namespace

TEST_F(Archive, ComesBackAsItWas) {
  Make("Project/page.dat", QByteArray(3'000'000, 'p'));
  Make("Project/Bilder/Größe 1.jpg", "photo");
  Make("Project/empty.txt", "");
  QFile page(At("Project/page.dat"));
  const QDateTime time(QDate(2021, 5, 6), QTime(7, 8, 10));
  ASSERT_TRUE(page.open(QIODevice::ReadWrite) && page.setFileTime(time, QFileDevice::FileModificationTime));
  page.close();
  double last = 0;
  EXPECT_TRUE(Pack(At("Project/a.zip"), At("Project"), [&last](double percent) {
    EXPECT_GE(percent, last);
    last = percent;
    return true;
  }));
  EXPECT_EQ(last, 100);

  TZipReader reader(At("project/A.ZIP"));
  EXPECT_EQ(Names(reader), QStringList({"Bilder/Größe 1.jpg", "empty.txt", "page.dat"})) << "and not itself";
  EXPECT_EQ(reader.UnpackedSize(), 3'000'005);
  EXPECT_EQ(reader.Entries()[1].Crc32, 0u);
  EXPECT_LT(FileSize(At("Project/a.zip")), 100'000);
  EXPECT_TRUE(reader.Extract(At("Out")));
  EXPECT_EQ(ReadFile(At("Out/page.dat")), QByteArray(3'000'000, 'p'));
  EXPECT_EQ(ReadFile(At("Out/Bilder/Größe 1.jpg")), "photo");
  EXPECT_EQ(FileSize(At("Out/empty.txt")), 0);
  EXPECT_EQ(QFileInfo(At("Out/page.dat")).lastModified(), time);
  EXPECT_TRUE(reader.Extract(At("Some"), "*.JPG"));
  EXPECT_EQ(ListFilesDeep(At("Some")), QStringList(At("Some/Bilder/Größe 1.jpg")));
}

TEST_F(Archive, GrowsByFurtherCalls) {
  Make("Projects/ALB1/ALB1.dat", QByteArray(100'000, 'd'));
  Make("Projects/ALB1.prj", "project");
  Make("Projects/ALB2.prj", "other");
  {
    TZipWriter writer(At("a.exp"), TZipMode::Create);
    EXPECT_TRUE(writer.Add({}));
    EXPECT_TRUE(TZipReader(At("a.exp")).Entries().empty());
    writer.Add(FilesForArchive(At("Projects"), At("Projects\\ALB1\\*.*")), TZipLevel::Store);
    writer.Add(FilesForArchive(At("Projects"), At("Projects/ALB1.prj")), TZipLevel::Store);
  }
  EXPECT_GT(FileSize(At("a.exp")), 100'000);
  TZipWriter(At("a.exp"), TZipMode::Append).Add({{At("Projects/ALB2.prj"), "deep/er.prj"}});
  TZipReader reader(At("a.exp"));
  EXPECT_EQ(Names(reader), QStringList({"ALB1/ALB1.dat", "ALB1.prj", "deep/er.prj"}));
  EXPECT_TRUE(reader.Extract(At("Out")));
  EXPECT_EQ(ReadFile(At("Out/ALB1/ALB1.dat")), QByteArray(100'000, 'd'));
  EXPECT_EQ(ReadFile(At("Out/ALB1.prj")), "project");
  EXPECT_EQ(ListFiles(FFolder.path()), QStringList("a.exp"));
}

TEST_F(Archive, StaysAsItWasWhenAddingEndsEarly) {
  Make("In/1.bin", QByteArray(5'000'000, '1'));
  Make("In/2.bin", QByteArray(5'000'000, '2'));
  Make("first.txt", "first");
  TZipWriter writer(At("a.zip"), TZipMode::Create);
  writer.Add({{At("first.txt"), "first.txt"}});
  const QByteArray before = ReadFile(At("a.zip"));
  const auto input = FilesForArchive(At("In"), "*.*");

  EXPECT_FALSE(writer.Add(input, TZipLevel::Store, [](double percent) { return percent < 60; })) << "stopped";
  EXPECT_EQ(ReadFile(At("a.zip")), before);
  EXPECT_THROW(
      writer.Add(input, TZipLevel::Store, [](double) -> bool { throw std::domain_error("handler"); }),
      std::domain_error);
  EXPECT_EQ(ReadFile(At("a.zip")), before);
  EXPECT_THROW(writer.Add({{At("first.txt"), "first.txt"}}), EFileError) << "twice the same name";
  EXPECT_THROW(writer.Add({{At("missing.txt"), "missing.txt"}}), EFileError);
  EXPECT_EQ(ReadFile(At("a.zip")), before);

  try {
    const TFullDisk disk(7'000'000);
    writer.Add(input, TZipLevel::Store);
    ADD_FAILURE() << "10 MB fitted into 7";
  } catch (const EFileError& error) {
    EXPECT_EQ(error.SystemError(), EFBIG);
    EXPECT_EQ(error.File(), At("a.zip"));
  }
  EXPECT_EQ(ReadFile(At("a.zip")), before);
  EXPECT_TRUE(writer.Add(input)) << "and goes on to work";
}

TEST_F(Archive, RefusesEntriesThatLeaveTheirFolder) {
  for (const char* name : {"../evil.txt", "a/../../evil.txt", "/evil.txt", "..\\evil.txt", "C:\\evil.txt"}) {
    MakeForeign(At("evil.zip"), {"good.txt", name});
    EXPECT_THROW(TZipReader(At("evil.zip")).Extract(At("Out/Inner")), EFileError) << name;
    EXPECT_TRUE(ListFilesDeep(At("Out")).isEmpty()) << name;
  }
  MakeForeign(At("windows.zip"), {"Bilder\\1.jpg", "Leer\\"});
  EXPECT_TRUE(TZipReader(At("windows.zip")).Extract(At("Out")));
  EXPECT_EQ(ReadFile(At("Out/Bilder/1.jpg")), "evil");
  EXPECT_TRUE(FolderExists(At("Out/Leer")));
}

TEST_F(Archive, NoticesDamage) {
  Make("In/1.txt", QByteArray(50'000, 'a') + "end");
  TZipWriter(At("a.zip"), TZipMode::Create).Add(FilesForArchive(At("In"), "*.*"), TZipLevel::Store);
  QByteArray bytes = ReadFile(At("a.zip"));
  bytes[20'000] = 'b';
  WriteFileSafely(At("b.zip"), bytes);
  Make("Out/1.TXT", "of yesterday");
  EXPECT_THROW(TZipReader(At("b.zip")).Extract(At("Out")), EFileError);
  EXPECT_FALSE(TZipReader(At("a.zip")).Extract(At("Out"), "*.*", [](double) { return false; }));
  EXPECT_EQ(ListFiles(At("Out")), QStringList("1.TXT"));
  EXPECT_EQ(ReadFile(At("Out/1.txt")), "of yesterday");
  EXPECT_TRUE(TZipReader(At("a.zip")).Extract(At("Out")));
  EXPECT_EQ(FileSize(At("Out/1.txt")), 50'003);
  EXPECT_TRUE(QFile::permissions(At("Out/1.TXT")).testFlag(QFile::ReadOther));
  WriteFileSafely(At("c.zip"), bytes.left(30'000));
  EXPECT_THROW(TZipReader reader(At("c.zip")), EFileError);
  EXPECT_THROW(TZipWriter(At("c.zip"), TZipMode::Append), EFileError);
  EXPECT_THROW(TZipReader reader(At("missing.zip")), EFileError);
  EXPECT_THROW(TZipWriter(At("missing/a.zip"), TZipMode::Create), EFileError);
}

TEST_F(Archive, RefusesAnEntryThatIsNotAsLongAsItStates) {
  Make("Project/page.dat", QByteArray(3'000'000, 'p'));
  ASSERT_TRUE(Pack(At("a.zip"), At("Project")));
  for (const QByteArray& stated : {QByteArray("\x0A\0\0\0", 4), QByteArray("\0\0\0\1", 4)}) {
    WriteFileSafely(At("b.zip"), ReadFile(At("a.zip")).replace(QByteArray("\xC0\xC6\x2D\0", 4), stated));
    EXPECT_THROW(TZipReader(At("b.zip")).Extract(At("Out")), EFileError);
    EXPECT_EQ(ListFilesDeep(At("Out")), QStringList());
  }
}

TEST_F(Archive, FollowsNoLinkThatLiesInTheTarget) {
  Make("Elsewhere/own.txt");
  Make("Out/Project/own.txt");
  ASSERT_TRUE(QFile::link(At("Elsewhere"), At("Out/Project/Images")));
  MakeForeign(At("a.zip"), {"first.txt", "project/images/deeper/evil.txt"});
  EXPECT_THROW(TZipReader(At("a.zip")).Extract(At("Out")), EFileError);
  EXPECT_EQ(ListEntries(At("Elsewhere")).size(), 1U);
  EXPECT_FALSE(FileExists(At("Out/first.txt")));
  EXPECT_TRUE(TZipReader(At("a.zip")).Extract(At("Out/Project/Images"))) << "the target itself may be one";
}
