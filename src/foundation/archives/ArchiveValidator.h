#pragma once

#include "foundation/core/LoggedObject.h"

#include <vector>

struct TArchiveFileInfo {
  QString RelativeFilename;  ///< with "\" between folders
  quint32 CRC32 = 0;
};

/// Lists the files of a ZIP archive, without its folders.
class TArchiveFileInfoExtractor : public TLoggedInterfacedObject {
  LOGGED_CLASS(TArchiveFileInfoExtractor)
 public:
  std::vector<TArchiveFileInfo> GetFileInfos(const QString& ArchiveFilename);
};

/// Checks that an archive holds exactly the files of a folder, before the folder is deleted.
class TArchiveValidator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TArchiveValidator)
 public:
  bool Validate(const QString& ArchiveFilename, const QString& DirectoryToBeArchived);
};
