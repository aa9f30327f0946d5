#include "foundation/core/Exceptions.h"
#include "foundation/tools/FileServices.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>

class FileServices : public testing::Test {
 protected:
  QString At(const QString& name) const { return FFolder.path() + "/" + name; }
  QTemporaryDir FFolder;
  TRecordingLog FLog;
};

TEST_F(FileServices, TellTimeAndSize) {
  TFileAttributeReader reader;
  WriteFileSafely(At("a.txt"), "12345");
  EXPECT_EQ(reader.GetFileSize(At("A.TXT")), 5);
  EXPECT_NEAR(reader.GetFileModifyDate(At("a.txt")), Now(), 1.0 / 1440);
  EXPECT_NEAR(reader.GetFileCreationDate(At("a.txt")), Now(), 1.0 / 1440);
  EXPECT_THROW(reader.GetFileModifyDate(At("missing")), EWindowsFileException);
  EXPECT_THROW(reader.GetFileCreationDate(At("missing")), EWindowsFileException);
  try {
    reader.GetFileSize(FFolder.path());
    ADD_FAILURE() << "a folder is no file";
  } catch (const EWindowsFileException& error) {
    EXPECT_EQ(error.Message(), "File \"" + FFolder.path() + "\" not found.");
    EXPECT_EQ(error.Source(), FFolder.path());
  }
  EXPECT_EQ(FileSize(At("missing")), -1);
  EXPECT_EQ(FileTime(At("missing")), 0);
}

TEST_F(FileServices, CopyMoveAndDelete) {
  TFileOperation operation;
  WriteFileSafely(At("a.txt"), "a");
  WriteFileSafely(At("b.txt"), "b");
  EXPECT_FALSE(operation.FileMove(At("a.txt"), At("b.txt")));
  EXPECT_TRUE(operation.FileCopy(At("a.txt"), At("b.txt")));
  EXPECT_EQ(ReadFile(At("b.txt")), "a");
  EXPECT_THROW(operation.FileCopy(At("missing"), At("b.txt")), EFileNotExists);
  EXPECT_THROW(operation.FileMove(At("missing"), At("c.txt")), EFileNotExists);
  EXPECT_TRUE(operation.FileDelete(At("a.txt")));
  EXPECT_TRUE(operation.FileDelete(At("a.txt")));
  EXPECT_FALSE(FileExists(At("a.txt")));

  QFile::setPermissions(At("b.txt"), QFile::ReadOwner);
  operation.RemoveReadOnlyAttribute(At("b.txt"));
  operation.RemoveReadOnlyAttribute(At("b.txt"));
  operation.RemoveReadOnlyAttribute(At("missing"));
  EXPECT_TRUE(QFile::permissions(At("b.txt")) & QFile::WriteOwner);
  EXPECT_EQ(FLog.Count("Removed readonly-attribute"), 1);
}

TEST_F(FileServices, WriteOnlyNewFiles) {
  TFileWriter writer;
  writer.WriteTextToFile(At("guid.txt"), "Größe\r");
  writer.WriteLinesToFile(At("lines.txt"), {"one", "", "three"});
  EXPECT_EQ(TFileReader().GetTextFromFile(At("guid.txt")), "Größe\r");
  EXPECT_EQ(ReadFile(At("lines.txt")), "one\r\n\r\nthree\r\n");
  EXPECT_THROW(writer.WriteTextToFile(At("GUID.txt"), "x"), EFileAlreadyExists);
  EXPECT_THROW(writer.WriteLinesToFile(At("lines.txt"), {}), EFileAlreadyExists);
  EXPECT_EQ(TFileReader().GetTextFromFile(At("guid.txt")), "Größe\r");
  EXPECT_THROW(writer.WriteTextToFile(At("missing/a.txt"), "x"), EWriteException);
  try {
    TFileReader().GetTextFromFile(At("missing"));
    ADD_FAILURE() << "nothing to read";
  } catch (const EWindowsFileException& error) {
    EXPECT_EQ(error.ErrorCode(), static_cast<quint32>(ENOENT));
    EXPECT_TRUE(error.InnerException());
  }
}

TEST_F(FileServices, TakeOutControlCharacters) {
  const struct {
    QByteArray Before, After;
  } cases[] = {{QByteArray("A\0B\x0B"
                           "C\r\n",
                           7),
                "ABC\r\n"},
               {"\x7F\x1F\x01<a>\t\xC3\xB6</a>", "<a>\t\xC3\xB6</a>"}};
  for (const auto& one : cases) {
    WriteFileSafely(At("a.prj"), one.Before);
    TFileRepairer().RemoveControlCharacters(At("a.prj"));
    EXPECT_EQ(ReadFile(At("a.prj")), one.After);
  }
  EXPECT_EQ(FLog.Count("Initial Streamsize: 7|Size after removing: 5"), 1);
  QFile file(At("a.prj"));
  const QDateTime time(QDate(2020, 1, 2), QTime(3, 4));
  ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(time, QFile::FileModificationTime));
  file.close();
  TFileRepairer().RemoveControlCharacters(At("a.prj"));
  EXPECT_EQ(TFileAttributeReader().GetFileModifyDate(At("a.prj")), ToDateTime(time))
      << "a clean file is left alone";
  TFileRepairer().RemoveControlCharacters(At("missing"));
  EXPECT_EQ(FLog.Count("does not exist"), 1);
}
