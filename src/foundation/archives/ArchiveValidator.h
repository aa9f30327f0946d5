#pragma once

#include "foundation/core/LoggedObject.h"

#include <vector>

struct TArchiveFileInfo {
  QString RelativeFilename;  ///< with "\" between folders
  quint32 CRC32 = 0;
};

/// Lists the files of a ZIP archive, without its folders.
class IArchiveFileInfoExtractor : public IBaseInterface {
 public:
  virtual std::vector<TArchiveFileInfo> GetFileInfos(const QString& ArchiveFilename) = 0;
};

class TArchiveFileInfoExtractor : public TLoggedInterfacedObject, public IArchiveFileInfoExtractor {
  LOGGED_CLASS(TArchiveFileInfoExtractor)
 public:
  std::vector<TArchiveFileInfo> GetFileInfos(const QString& ArchiveFilename) override;
};

/// Checks that an archive holds exactly the files of a folder, before the folder is deleted.
class IArchiveValidator : public IBaseInterface {
 public:
  virtual bool Validate(const QString& ArchiveFilename, const QString& DirectoryToBeArchived) = 0;
};

class TArchiveValidator : public TLoggedInterfacedObject, public IArchiveValidator {
  LOGGED_CLASS(TArchiveValidator)
 public:
  bool Validate(const QString& ArchiveFilename, const QString& DirectoryToBeArchived) override;
};
