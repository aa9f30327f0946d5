#include "foundation/core/Exceptions.h"
#include "foundation/tools/OsTools.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "support/Environment.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QRegularExpression>
#include <QTemporaryDir>

namespace {
struct TCountingTools : IPlatformTools {
  int Calls = 0;
  void ProcessMessages() override { ++Calls; }
};

class OsTools : public testing::Test {
 protected:
  QString MakeProgram(const QString& name, const QByteArray& script) const {
    const QString file = FFolder.filePath(name);
    WriteFileSafely(file, "#!/bin/sh\n" + script + "\n");
    QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    return file;
  }
  QTemporaryDir FFolder;
  TRecordingLog FLog;
  std::shared_ptr<TCountingTools> FPlatformTools = std::make_shared<TCountingTools>();
  TOsTools FTools{FPlatformTools};
};
}  // namespace

TEST_F(OsTools, DescribeTheSystemInTheUsualShape) {
  const auto matches = [](const QString& text, const char* form) {
    return QRegularExpression(form).match(text).hasMatch();
  };
  EXPECT_TRUE(matches(FTools.GetWinVersion(), "^.+ x(64|86)$"));
  EXPECT_TRUE(matches(FTools.GetWinServicepack(), "^\\(Version \\d+\\.\\d+, Build \\d+\\)$"));
  EXPECT_TRUE(matches(FTools.GetWinLanguageCodeISO639(), "^[a-z]{2,3}$"));
  EXPECT_TRUE(matches(FTools.IsAdmin(), "^(Administrator|Benutzer)$"));
  EXPECT_GT(FTools.GetTotalMemoryMB(), FTools.GetAvaliableMemoryMB());
  EXPECT_GT(FTools.GetScreenResolution().Width, 0);
  qint64 available = -1, total = -1, free = -1;
  EXPECT_FALSE(FTools.GetDiskFreeSpace("/no/such/folder", available, total));
  EXPECT_EQ(available, -1);
  EXPECT_TRUE(FTools.GetDiskFreeSpace(FFolder.path(), available, total, &free));
  EXPECT_GE(total, free);
  EXPECT_THROW(TOsTools(nullptr), EParamNotAssignedException);
}

TEST_F(OsTools, WaitForProgramsWhileWindowsLive) {
  const QString program = MakeProgram("convert", "sleep 0.3; pwd > \"$1\"; exit 7");
  EXPECT_TRUE(FTools.ShellOpenAndWait(program, {FFolder.filePath("a \"b\"")}, smHide))
      << "whatever its exit code";
  EXPECT_GE(FPlatformTools->Calls, 2);
  EXPECT_EQ(FLog.Count("returned with exit-code 7"), 1);
  EXPECT_TRUE(FTools.ShellOpenAndWait("convert", FFolder.path(), {"where"}, smHide));
  EXPECT_EQ(ReadFile(FFolder.filePath("where")).trimmed(), FFolder.path().toUtf8());
  EXPECT_FALSE(FTools.ShellOpenAndWait(FFolder.filePath("missing"), {}, smHide));
  WriteFileSafely(FFolder.filePath("photo.jpg"), "no program");
  EXPECT_FALSE(FTools.ShellOpenAndWait(FFolder.filePath("photo.jpg"), {}, smHide));
  EXPECT_EQ(FLog.Count("File not found. False will be returned"), 1);
}

TEST_F(OsTools, ReportWhatTheShellCouldNotOpen) {
  MakeProgram("xdg-open", "test \"$1\" != http://refused.invalid");
  const TEnvironment path("PATH", FFolder.path() + ":" + qEnvironmentVariable("PATH"));
  EXPECT_EQ(FTools.ShellOpen(FFolder.filePath("missing.pdf")), 2u);
  EXPECT_LT(FTools.ShellOpen("http://refused.invalid"), 33u);
  EXPECT_LT(FTools.ShellOpen("http://shop.invalid", sooPrint), 33u);
  EXPECT_GE(FTools.ShellOpen("http://shop.invalid/thanks?session=secret"), 33u);
  EXPECT_GE(FTools.ShellOpen(FFolder.filePath("xdg-open"), sooExplore), 33u);
  EXPECT_EQ(FLog.Count("WARN TOsTools.ShellOpen: Could not open"), 3);
  EXPECT_EQ(FLog.Count("INFO TOsTools.ShellOpen: Opening"), 2);
  EXPECT_EQ(FLog.Count("secret"), 0);
}

TEST_F(OsTools, OpenOnlyFilesByAVerb) {
  MakeProgram("xdg-open", "true");
  const TEnvironment path("PATH", FFolder.path() + ":" + qEnvironmentVariable("PATH"));
  const QString file = FFolder.filePath("terms.pdf");
  WriteFileSafely(file, "terms");
  EXPECT_GE(FTools.ShellOpen(file, QString("open"), {}), 33u);
  EXPECT_LT(FTools.ShellOpen(file, QString("PRINT"), {}), 33u);
  EXPECT_LT(FTools.ShellOpen(file, QString("BURN"), {}), 33u);
  EXPECT_EQ(FTools.ShellOpen("http://shop.invalid", QString("OPEN"), {}), 2u);
  EXPECT_EQ(FLog.Count("File is missing. 2 will be returned"), 1);
}
