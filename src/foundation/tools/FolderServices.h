/*
 * Implements the folder interfaces as logged classes: one measures folders and disk space, one
 * works on their contents, and a factory hands out both as shared interface pointers. The classes
 * declare no fields of their own, so an operation depends on its arguments and the disk, not on an
 * earlier call.
 */
#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/tools/IFolderTools.h"

class TFolderAttributeReader : public TLoggedInterfacedObject, public IFolderAttributeReader {
  LOGGED_CLASS(TFolderAttributeReader)
 public:
  qint64 GetSize(const QString& Dir, bool IncludeSubDirs) override;
  bool GetDiskSpace(const QString& Directory, qint64& AvailableSpace, qint64& TotalSpace) override;
};

class TFolderOperation : public TLoggedInterfacedObject, public IFolderOperation {
  LOGGED_CLASS(TFolderOperation)
 public:
  bool DeleteDirectory(const QString& Dir) override;
  bool CopyDirectory(const QString& FromDir, const QString& ToDir) override;
  QStringList GetFilesFromDirectory(const QString& Directory, bool IncludeSubDirs,
                                    const QString& Mask = "*.*") override;
  bool ForceDirectories(const QString& Path) override;
  /* The type of the last argument picks the overload: true searches with a yes or no for
     subfolders, while 1 is an int and sets a depth. */
  QString FindFile(const QString& BaseDir, const QString& FilenameWithoutPath, bool IncludeSubDirs) override;
  QString FindFile(const QString& BaseDir, const QString& FilenameWithoutPath, int RecursionDepth) override;
  void GetDirectoryList(const QString& Directory, QStringList& FileList) override;
  int CountFilesInDirMask(const QString& Directory, const QString& Mask, bool IncludeSubDirs) override;
};

class TFolderToolsFactory : public TLoggedInterfacedObject, public IFolderToolsFactory {
  LOGGED_CLASS(TFolderToolsFactory)
 public:
  std::shared_ptr<IFolderAttributeReader> CreateFolderAttributeReader() override;
  std::shared_ptr<IFolderOperation> CreateFolderOperation() override;
};
