/*
 * Reads the files' contents into memory at the start and compares them with the disk at the end,
 * so only files that differ are written.
 */
#include "projects/editing/FileRollback.h"

#include "foundation/core/LoggedObject.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

TFileRollback::TFileRollback(const QStringList& files) {
  for (const QString& file : files)
    FFiles.push_back({file, FileExists(file) ? std::optional(ReadFile(file)) : std::nullopt});
}

TFileRollback::~TFileRollback() {
  // The try stands inside the loop, so a failing file doesn't stop the others.
  for (const auto& [name, content] : FFiles) try {
      if (!content)
        RemoveFile(name);
      else if (!FileExists(name) || ReadFile(name) != *content)
        WriteFileSafely(name, *content);
    } catch (const std::exception& error) {
      LogExceptAction("TFileRollback", "Destroy", error, eaRemoved, name, llError);
    }
}
