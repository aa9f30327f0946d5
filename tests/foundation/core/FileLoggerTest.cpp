#include "foundation/core/FileLogger.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"

#include <gtest/gtest.h>

#include <QRegularExpression>
#include <QTemporaryDir>

#include <thread>

class FileLogger : public testing::Test {
 protected:
  TLoggerSetup Setup() const {
    TLoggerSetup setup;
    setup.LogDirectory = Folder.path() + "\\Log\\";
    return setup;
  }
  QStringList Lines(const TFileLogger& logger) const {
    return QString::fromUtf8(ReadFile(logger.FileName())).split('\n', Qt::SkipEmptyParts);
  }
  QTemporaryDir Folder;
};

TEST_F(FileLogger, WritesLevelThreadModuleAndMessage) {
  TFileLogger logger(Setup());
  logger.Debug("TBox.Load", "too low");
  logger.Warn("TBox.Load", "Maße fehlen");
  const std::runtime_error error("full");
  logger.Error("TBox.Save", "", &error);
  logger.Fatal("TBox.Save", "Given", &error);

  const QStringList lines = Lines(logger).mid(1);
  ASSERT_EQ(lines.size(), 3);
  const QStringList expected = {
      "WARN  Thread-ID:\\d+#TBox.Load: Maße fehlen",
      "ERROR Thread-ID:\\d+#TBox.Save: Exception of class std::runtime_error occured with message \"full\"",
      "FATAL Thread-ID:\\d+#TBox.Save: Given"};
  for (int index = 0; index < 3; ++index)
    EXPECT_TRUE(
        QRegularExpression("^\\d{4}-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d\\.\\d{3} " + expected[index] + "$")
            .match(lines[index])
            .hasMatch())
        << lines[index].toStdString();
}

TEST_F(FileLogger, KeepsTheNewestFiles) {
  const QString folder = Folder.path() + "/Log/";
  CreateFolder(folder);
  for (const char* name : {"Log_20200101_000000.log", "Log_20210101_000000.log", "Log_20220101_000000.log",
                           "Logbook.log", "Other_20200101_000000.log"})
    WriteFileSafely(folder + name, "old");
  TLoggerSetup setup = Setup();
  setup.NumberOfLogFiles = 3;
  const TFileLogger logger(setup), again(setup);
  EXPECT_NE(logger.FileName(), again.FileName());
  const QStringList files = ListFiles(folder);
  EXPECT_EQ(files.size(), 5) << files.join(", ").toStdString();
  EXPECT_TRUE(files.contains("Log_20220101_000000.log"));
  EXPECT_TRUE(files.contains("Logbook.log") && files.contains("Other_20200101_000000.log"));
}

TEST_F(FileLogger, ContinuesASingleFile) {
  TLoggerSetup setup = Setup();
  setup.Strategy = lsSingleFile;
  const TFileLogger first(setup), second(setup);
  EXPECT_EQ(first.FileName(), second.FileName());
  EXPECT_EQ(Lines(first).size(), 2);
}

TEST_F(FileLogger, KeepsLinesWholeBetweenThreads) {
  TFileLogger logger(Setup());
  const auto write = [&](const QString& name) {
    for (int line = 0; line < 500; ++line) logger.Info(name, QString(200, name[0]));
  };
  std::thread one(write, "a"), two(write, "b");
  one.join();
  two.join();
  const QStringList lines = Lines(logger).mid(1);
  EXPECT_EQ(lines.size(), 1000);
  QSet<QString> threads;
  for (const QString& line : lines) {
    EXPECT_TRUE(line.endsWith(QString(200, 'a')) || line.endsWith(QString(200, 'b')));
    threads << line.section('#', 0, 0).section(':', -1);
  }
  EXPECT_EQ(threads.size(), 2);
}

TEST_F(FileLogger, GoesOnWithoutAFile) {
  TLoggerSetup setup = Setup();
  WriteFileSafely(Folder.path() + "/Log", "a file where the folder should be");
  testing::internal::CaptureStderr();
  TFileLogger(setup).Warn("TBox.Load", "still told");
  EXPECT_NE(testing::internal::GetCapturedStderr().find("still told"), std::string::npos);
}
