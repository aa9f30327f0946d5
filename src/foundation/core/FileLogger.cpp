/*
 * Turns log calls into lines of text in a file, with the error output as fallback. The constructor
 * opens the file before it removes old ones, so the new file counts among those kept, and then
 * logs its first line in the ordinary way. Fatal and Error build a text and hand it to Log, which
 * filters by level, formats the line and writes it under the mutex.
 */
#include "foundation/core/FileLogger.h"

#include "foundation/core/BaseException.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"

#include <unistd.h>

#include <cstdio>

std::shared_ptr<ILogger> TFileLoggerFactory::CreateLogger(const TLoggerSetup& setup) {
  return std::make_shared<TFileLogger>(setup);
}

TFileLogger::TFileLogger(const TLoggerSetup& setup) : FSetup(setup) {
  OpenFile();
  RemoveOldFiles();
  Log(llInfo, "Logger", Format("%s starts logging", {FSetup.ApplicationId}));
}

void TFileLogger::OpenFile() {
  const QString folder = WithTrailingSlash(ResolvePath(FSetup.LogDirectory));
  CreateFolder(folder);
  if (FSetup.Strategy == lsSingleFile) {
    FFile.setFileName(folder + FSetup.BaseFilename + ".log");
    FFile.open(QIODevice::WriteOnly | QIODevice::Append | QIODevice::Unbuffered);
    return;
  }
  // Another start may have taken the name within the same second.
  const QString name = folder + FSetup.BaseFilename + FormatDateTime("_yyyymmdd_hhnnss", Now());
  // NewOnly makes the opening fail when the name exists, so the next attempt adds "_1", up to
  // "_99". If all fail, the file stays closed and Log uses the error output.
  for (int attempt = 0; attempt < 100 && !FFile.isOpen(); ++attempt) {
    FFile.setFileName(name + (attempt ? "_" + QString::number(attempt) : QString()) + ".log");
    FFile.open(QIODevice::WriteOnly | QIODevice::NewOnly | QIODevice::Unbuffered);
  }
}

void TFileLogger::RemoveOldFiles() const {
  if (FSetup.Strategy != lsNewFiles) return;
  const QString folder = WithTrailingSlash(ResolvePath(FSetup.LogDirectory));
  // The names hold the time, so the oldest come first.
  const QStringList files = ListFiles(folder, FSetup.BaseFilename + "_*.log");
  // A setting of 0 still keeps one file. With 12 files and 10 kept, indexes 0 and 1 go; with fewer
  // files than kept the bound is negative and nothing is removed.
  const qsizetype kept = std::max<qsizetype>(FSetup.NumberOfLogFiles, 1);
  for (qsizetype index = 0; index < files.size() - kept; ++index) RemoveFile(folder + files[index]);
}

void TFileLogger::Log(TLogLevel level, const QString& module, const QString& message) {
  if (level < FSetup.LogLevel) return;
  const QByteArray line = Format("%s %-5s Thread-ID:%d#%s: %s\n",
                                 {FormatDateTime("yyyy-mm-dd hh:nn:ss.zzz", Now()),
                                  TLogLevelHelper::ToString(level), qint64{gettid()}, module, message})
                              .toUtf8();
  const std::lock_guard lock(FMutex);
  if (!FFile.isOpen() || FFile.write(line) != line.size()) std::fputs(line.constData(), stderr);
}

void TFileLogger::Fatal(const QString& module, const QString& message, const std::exception* error) {
  Log(llFatal, module, ErrorLogText(message, error));
}

void TFileLogger::Error(const QString& module, const QString& message, const std::exception* error) {
  Log(llError, module, ErrorLogText(message, error));
}
