#include "foundation/core/Exceptions.h"
#include "foundation/tools/FolderServices.h"
#include "foundation/tools/FolderTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QRegularExpression>
#include <QTemporaryDir>

class FolderServices : public testing::Test {
 protected:
  QString At(const QString& name) const { return FFolder.path() + "/" + name; }
  void Make(const QStringList& names) const {
    for (const QString& name : names) {
      CreateFolder(FolderOf(At(name)));
      WriteFileSafely(At(name), "12345");
    }
  }
  QTemporaryDir FFolder;
  TFolderOperation FOperation;
};

TEST_F(FolderServices, ListCountAndMeasure) {
  Make({"b.jpg", "A.JPG", "c.txt", "Sub/z.jpg", "Sub.jpg/y.jpg"});
  EXPECT_EQ(FOperation.GetFilesFromDirectory(FFolder.path(), true, "*.jpg"),
            QStringList({At("Sub/z.jpg"), At("Sub.jpg/y.jpg"), At("A.JPG"), At("b.jpg")}));
  EXPECT_EQ(FOperation.GetFilesFromDirectory(At(""), false),
            QStringList({At("A.JPG"), At("b.jpg"), At("c.txt")}));
  EXPECT_THROW(FOperation.GetFilesFromDirectory(At("missing"), true), EDirectoryNotExists);
  EXPECT_EQ(FOperation.CountFilesInDirMask(FFolder.path(), "*.jpg", true), 3)
      << "enters only what the mask finds";
  EXPECT_EQ(FOperation.CountFilesInDirMask(FFolder.path(), "", true), 5);
  EXPECT_EQ(FOperation.CountFilesInDirMask(FFolder.path(), "*.jpg", false), 2);
  EXPECT_EQ(TFolderAttributeReader().GetSize(FFolder.path(), true), 25);
  EXPECT_EQ(TFolderAttributeReader().GetSize(FFolder.path(), false), 15);
  EXPECT_EQ(TFolderAttributeReader().GetSize(At("missing"), true), 0);
}

TEST_F(FolderServices, FindFilesByName) {
  Make({"a/x.txt", "a/deep/Y.txt", "b.txt"});
  EXPECT_EQ(FOperation.FindFile(FFolder.path(), "X.TXT", true), At("a/x.txt"));
  EXPECT_EQ(FOperation.FindFile(FFolder.path(), "x.txt", false), "");
  EXPECT_EQ(FOperation.FindFile(FFolder.path(), "B.txt", 0), At("b.txt"));
  EXPECT_EQ(FOperation.FindFile(FFolder.path(), "y.txt", 1), "");
  EXPECT_EQ(FOperation.FindFile(FFolder.path(), "y.txt", 2), At("a/deep/Y.txt"));
  EXPECT_EQ(FOperation.FindFile(At("missing"), "y.txt", true), "");
}

TEST_F(FolderServices, CopyOnlyIntoEmptyFolders) {
  Make({"From/Sub/a.txt", "Full/Sub/b.txt"});
  EXPECT_FALSE(FOperation.CopyDirectory(At("From"), At("Full")));
  EXPECT_FALSE(FOperation.CopyDirectory(At("missing"), At("To")));
  EXPECT_TRUE(FOperation.ForceDirectories(At("To/Sub")));
  EXPECT_TRUE(FOperation.CopyDirectory(At("From/"), At("To")));
  EXPECT_EQ(ListFilesDeep(FFolder.path()),
            QStringList({At("From/Sub/a.txt"), At("Full/Sub/b.txt"), At("To/Sub/a.txt")}));
  FolderTools::CompareDir(At("From"), At("Full"));
  EXPECT_EQ(ListFiles(At("Full/Sub")), QStringList({"a.txt", "b.txt"}));
  FolderTools::CompareDir(At("From"), At("missing"));
  EXPECT_FALSE(FolderExists(At("missing")));
}

TEST_F(FolderServices, DeleteWithAWarningWhereTheyFail) {
  const TRecordingLog log;
  Make({"Album/1.jpg"});
  EXPECT_TRUE(FOperation.DeleteDirectory(At("Album")));
  EXPECT_FALSE(FolderExists(At("Album")));
  EXPECT_TRUE(FOperation.DeleteDirectory(At("Album")));
  EXPECT_FALSE(FOperation.DeleteDirectory("/proc/self"));
  EXPECT_EQ(log.Count("Directory \"/proc/self/\" could not be deleted. Errorcode: "), 1);
}

TEST_F(FolderServices, DescribeAFolderForReports) {
  Make({"a.txt", "Sub/b.txt"});
  QStringList list;
  FOperation.GetDirectoryList(FFolder.path(), list);
  ASSERT_EQ(list.size(), 11) << list.join("\n").toStdString();
  EXPECT_EQ(list[0], At(""));
  EXPECT_EQ(list[1], QString(69, '-'));
  const QString time = "^\\d{4}-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d       ";
  EXPECT_TRUE(QRegularExpression(time + "-rw-                   5       a\\.txt$").match(list[2]).hasMatch())
      << list[2].toStdString();
  EXPECT_TRUE(QRegularExpression(time + "-DIR-                  0       Sub$").match(list[3]).hasMatch())
      << list[3].toStdString();
  EXPECT_EQ(list[4] + list[5], "");
  EXPECT_EQ(list[6], At("Sub/"));
}
