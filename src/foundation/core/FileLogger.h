#pragma once

#include "foundation/core/ILogger.h"

#include <QFile>

#include <mutex>

/// What happens to the file of the last start: it stays beside the new one, or goes on.
enum TLogStrategy { lsNewFiles, lsSingleFile };

struct TLoggerSetup {
  QString ApplicationId = "VestrandDefault";
  QString LogDirectory = ".\\Log\\";
  QString BaseFilename = "Log";
  TLogLevel LogLevel = llInfo;
  quint8 NumberOfLogFiles = 10;
  TLogStrategy Strategy = lsNewFiles;
  bool operator==(const TLoggerSetup&) const = default;
};

class ILoggerFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<ILogger> CreateLogger(const TLoggerSetup& setup) = 0;
};

class TFileLoggerFactory : public ILoggerFactory {
 public:
  std::shared_ptr<ILogger> CreateLogger(const TLoggerSetup& setup) override;
};

/// Writes each line to the file as it comes, so that a crash loses none:
///
///   2024-03-01 12:00:00.123 INFO  Thread-ID:4711#TSettings.Load: Called Load
///
/// The files are named "Log_20240301_120000.log"; the oldest go when there are more than the setup keeps.
/// Where no file can be written the lines go to the error output: logging never stops the program.
class TFileLogger : public ILogger {
 public:
  explicit TFileLogger(const TLoggerSetup& setup);

  TLogLevel GetLogLevel() const override { return FSetup.LogLevel; }
  void Log(TLogLevel level, const QString& module, const QString& message) override;
  void Fatal(const QString& module, const QString& message, const std::exception* error) override;
  void Error(const QString& module, const QString& message, const std::exception* error) override;
  QString FileName() const { return FFile.fileName(); }

 private:
  void OpenFile();
  void RemoveOldFiles() const;

  const TLoggerSetup FSetup;
  std::mutex FMutex;
  QFile FFile;
};
