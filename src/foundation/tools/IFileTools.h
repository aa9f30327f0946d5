#pragma once

#include "foundation/core/Types.h"
#include "platform/text/DateTime.h"

#include <QString>
#include <QStringList>

#include <memory>

/// Services for single files. Failures that are not a plain "no" are raised as EFileException and its kin,
/// with the file as their source.

class IFileAttributeReader : public IBaseInterface {
 public:
  virtual TDateTime GetFileModifyDate(const QString& FileName) = 0;
  virtual TDateTime GetFileCreationDate(const QString& FileName) = 0;
  virtual qint64 GetFileSize(const QString& FileName) = 0;
  virtual bool FileExists(const QString& FileName) = 0;
};

class IFileOperation : public IBaseInterface {
 public:
  /// Replaces an existing target.
  virtual bool FileCopy(const QString& ExistingFilename, const QString& NewFilename) = 0;
  /// False when the target exists.
  virtual bool FileMove(const QString& FromFilename, const QString& ToFilename) = 0;
  /// True when there is no such file any more.
  virtual bool FileDelete(const QString& Filename) = 0;
  virtual void RemoveReadOnlyAttribute(const QString& Filename) = 0;
};

class IFileReader : public IBaseInterface {
 public:
  virtual QString GetTextFromFile(const QString& Filename) = 0;
};

class IFileToolsFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IFileAttributeReader> CreateFileAttributeReader() = 0;
  virtual std::shared_ptr<IFileOperation> CreateFileOperation() = 0;
  virtual std::shared_ptr<IFileReader> CreateFileReader() = 0;
};
