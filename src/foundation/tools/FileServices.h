#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/tools/IFileTools.h"

class TFileAttributeReader : public TLoggedInterfacedObject, public IFileAttributeReader {
  LOGGED_CLASS(TFileAttributeReader)
 public:
  TDateTime GetFileModifyDate(const QString& FileName) override;
  TDateTime GetFileCreationDate(const QString& FileName) override;
  qint64 GetFileSize(const QString& FileName) override;
  bool FileExists(const QString& FileName) override;
};

class TFileOperation : public TLoggedInterfacedObject, public IFileOperation {
  LOGGED_CLASS(TFileOperation)
 public:
  bool FileCopy(const QString& ExistingFilename, const QString& NewFilename) override;
  bool FileMove(const QString& FromFilename, const QString& ToFilename) override;
  bool FileDelete(const QString& Filename) override;
  void RemoveReadOnlyAttribute(const QString& Filename) override;
};

class TFileReader : public TLoggedInterfacedObject, public IFileReader {
  LOGGED_CLASS(TFileReader)
 public:
  QString GetTextFromFile(const QString& Filename) override;
};

/// Never overwrites: an existing file raises EFileAlreadyExists.
class TFileWriter : public TLoggedInterfacedObject {
  LOGGED_CLASS(TFileWriter)
 public:
  void WriteTextToFile(const QString& Filename, const QString& Text);
  /// Each line ends with CR LF.
  void WriteLinesToFile(const QString& Filename, const QStringList& Lines);
};

class TFileRepairer : public TLoggedInterfacedObject {
  LOGGED_CLASS(TFileRepairer)
 public:
  /// Takes out what no text file may hold, for readers that stumbled over it.
  void RemoveControlCharacters(const QString& Filename);
};

class TFileToolsFactory : public TLoggedInterfacedObject, public IFileToolsFactory {
  LOGGED_CLASS(TFileToolsFactory)
 public:
  std::shared_ptr<IFileAttributeReader> CreateFileAttributeReader() override;
  std::shared_ptr<IFileOperation> CreateFileOperation() override;
  std::shared_ptr<IFileReader> CreateFileReader() override;
};
