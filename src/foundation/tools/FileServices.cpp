#include "foundation/tools/FileServices.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

#include <QFile>
#include <QFileInfo>
#include <QStringConverter>

#include <cerrno>

namespace {
EWindowsFileException WindowsFileException(const QString& message, const QString& file, int reason) {
  return {message, static_cast<quint32>(reason), TSource(file)};
}

/// The system's number inside any exception; 0 without one.
int SystemErrorOf(const std::exception& error) {
  const auto* const fileError = dynamic_cast<const EFileError*>(&error);
  return fileError ? fileError->SystemError() : 0;
}

void CheckExists(const QString& file, const char* pattern) {
  if (!FileExists(file)) Raise(EFileNotExists(Format(pattern, {file}), TSource(file)));
}
}  // namespace

TDateTime TFileAttributeReader::GetFileModifyDate(const QString& FileName) {
  const TDateTime time = FileTime(FileName);
  if (time == 0)
    Raise(WindowsFileException(Format("Error while trying to read modify-date of file \"%s\"", {FileName}),
                               FileName, ENOENT));
  return time;
}

TDateTime TFileAttributeReader::GetFileCreationDate(const QString& FileName) {
  const QFileInfo file(ResolvePath(FileName));
  if (FileName.isEmpty() || !file.exists())
    Raise(WindowsFileException(Format("Error while trying to read creation-date of file \"%s\"", {FileName}),
                               FileName, ENOENT));
  // Some volumes do not note when a file was made.
  return ToDateTime(file.birthTime().isValid() ? file.birthTime() : file.lastModified());
}

qint64 TFileAttributeReader::GetFileSize(const QString& FileName) {
  const qint64 size = FileSize(FileName);
  if (size < 0) Raise(WindowsFileException(Format("File \"%s\" not found.", {FileName}), FileName, ENOENT));
  return size;
}

bool TFileAttributeReader::FileExists(const QString& FileName) { return ::FileExists(FileName); }

bool TFileOperation::FileCopy(const QString& ExistingFilename, const QString& NewFilename) {
  CheckExists(ExistingFilename, "File \"%s\" that should be copied does not exist.");
  return CopyFileTo(ExistingFilename, NewFilename);
}

bool TFileOperation::FileMove(const QString& FromFilename, const QString& ToFilename) {
  CheckExists(FromFilename, "File \"%s\" that should be moved does not exist.");
  return MoveFileTo(FromFilename, ToFilename);
}

bool TFileOperation::FileDelete(const QString& Filename) {
  return !FileExists(Filename) || RemoveFile(Filename);
}

void TFileOperation::RemoveReadOnlyAttribute(const QString& Filename) {
  QFile file(ResolvePath(Filename));
  if (!FileExists(Filename) || (file.permissions() & QFile::WriteOwner)) return;
  if (!file.setPermissions(file.permissions() | QFile::WriteOwner))
    Raise(WindowsFileException(
        Format("Error %s with message \"%s\" while trying to get/set file-attributes of file \"%s\"",
               {QString::number(errno), file.errorString(), Filename}),
        Filename, errno));
  GetLogger()->Warn(QualifiedName("RemoveReadOnlyAttribute", this),
                    Format("Removed readonly-attribute from file \"%s\"", {Filename}));
}

QString TFileReader::GetTextFromFile(const QString& Filename) {
  try {
    return DecodeText(ReadFile(Filename));
  } catch (const std::exception& error) {
    LogExceptAction("GetTextFromFile", error, eaWrapped);
    Raise(WindowsFileException(Format("Error while trying to read content of file \"%s\"", {Filename}),
                               Filename, SystemErrorOf(error)));
  }
}

void TFileWriter::WriteTextToFile(const QString& Filename, const QString& Text) {
  if (FileExists(Filename))
    Raise(EFileAlreadyExists(Format("File \"%s\" does already exist", {Filename}), TSource(Filename)));
  try {
    WriteFileSafely(Filename, Text.toUtf8());
  } catch (const std::exception& error) {
    LogExceptAction("WriteTextToFile", error, eaWrapped);
    Raise(EWriteException(Format("Error (%s) with message \"%s\" on writing text \"%s\" to file \"%s\"",
                                 {ExceptionClassName(error), ExceptionMessage(error), Text, Filename}),
                          TSource(Filename)));
  }
}

void TFileWriter::WriteLinesToFile(const QString& Filename, const QStringList& Lines) {
  QString text;
  for (const QString& line : Lines) text += line + "\r\n";
  WriteTextToFile(Filename, text);
}

void TFileRepairer::RemoveControlCharacters(const QString& Filename) {
  const QString module = QualifiedName("RemoveControlCharacters", this);
  if (!FileExists(Filename)) {
    GetLogger()->Warn(module, Format("File \"%s\" does not exist", {Filename}));
    return;
  }
  const auto isControl = [](char letter) {
    const auto code = static_cast<unsigned char>(letter);
    return (code < 32 && code != '\t' && code != '\n' && code != '\r') || code == 127;
  };
  QByteArray content = ReadFile(Filename);
  // In texts of wide characters every other byte looks like one.
  if (QStringConverter::encodingForData(content, u'<').value_or(QStringConverter::Utf8) !=
      QStringConverter::Utf8)
    return;
  const qsizetype before = content.size();
  content.removeIf(isControl);
  if (content.size() == before) return;
  WriteFileSafely(Filename, content);
  GetLogger()->Warn(
      module,
      Format("Removed control-characters from file \"%s\". Initial Streamsize: %d|Size after removing: %d",
             {Filename, before, content.size()}));
}

std::shared_ptr<IFileAttributeReader> TFileToolsFactory::CreateFileAttributeReader() {
  return std::make_shared<TFileAttributeReader>();
}
std::shared_ptr<IFileOperation> TFileToolsFactory::CreateFileOperation() {
  return std::make_shared<TFileOperation>();
}
std::shared_ptr<IFileReader> TFileToolsFactory::CreateFileReader() { return std::make_shared<TFileReader>(); }
