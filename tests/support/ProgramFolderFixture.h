#pragma once

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QTemporaryDir>

/// Each test has a program folder of its own, with an empty "Resources" in it, and sees what is logged.
class TProgramFolderFixture : public testing::Test {
 protected:
  TProgramFolderFixture() : OldFolder(ProgramFolder()) {
    SetProgramFolder(Folder.path());
    QDir(Folder.path()).mkpath("Resources/Backup");
  }
  ~TProgramFolderFixture() override { SetProgramFolder(OldFolder); }

  static void WriteResource(const QString& name, const QByteArray& content) {
    WriteFileSafely(ResourcesFolder() + name, content);
  }
  static QString ReadResource(const QString& name) { return ReadFile(ResourcesFolder() + name); }

  QTemporaryDir Folder;
  TRecordingLog Log;

 private:
  const QString OldFolder;
};
