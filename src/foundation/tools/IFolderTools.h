#pragma once

#include "foundation/core/Types.h"

#include <QString>
#include <QStringList>

#include <memory>

/// Services for whole folders. None follows a link out of the folder. Names come with or without a trailing
/// slash, lists in name order without regard to case.

class IFolderAttributeReader : public IBaseInterface {
 public:
  virtual qint64 GetSize(const QString& Dir, bool IncludeSubDirs) = 0;  ///< 0 without the folder
  /// False when the space cannot be read; then the arguments keep their values.
  virtual bool GetDiskSpace(const QString& Directory, qint64& AvailableSpace, qint64& TotalSpace) = 0;
};

class IFolderOperation : public IBaseInterface {
 public:
  /// True when there is no such folder any more.
  virtual bool DeleteDirectory(const QString& Dir) = 0;
  /// Refuses a target that holds any file, at whatever depth.
  virtual bool CopyDirectory(const QString& FromDir, const QString& ToDir) = 0;
  /// Full paths, files of subfolders before those of their parent. A missing folder raises
  /// EDirectoryNotExists.
  virtual QStringList GetFilesFromDirectory(const QString& Directory, bool IncludeSubDirs,
                                            const QString& Mask = "*.*") = 0;
  virtual bool ForceDirectories(const QString& Path) = 0;
  /// The full path of the first file of that name, in any case; "" without one.
  virtual QString FindFile(const QString& BaseDir, const QString& FilenameWithoutPath,
                           bool IncludeSubDirs) = 0;
  /// Looks into that many levels of subfolders.
  virtual QString FindFile(const QString& BaseDir, const QString& FilenameWithoutPath,
                           int RecursionDepth) = 0;
  /// Appends a readable listing of the folder and all below it, for reports.
  virtual void GetDirectoryList(const QString& Directory, QStringList& FileList) = 0;
  /// Enters only those subfolders whose names match the mask themselves.
  virtual int CountFilesInDirMask(const QString& Directory, const QString& Mask, bool IncludeSubDirs) = 0;
};

class IFolderToolsFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IFolderAttributeReader> CreateFolderAttributeReader() = 0;
  virtual std::shared_ptr<IFolderOperation> CreateFolderOperation() = 0;
};
