#pragma once

#include "foundation/core/ILogger.h"

#include <mutex>
#include <vector>

/// Keeps what is logged before the log file is open: the program installs one as its first step, and hands
/// the lines over once the file logger stands.
class TEarlyLogger : public ILogger {
 public:
  TLogLevel GetLogLevel() const override { return llInfo; }
  void Log(TLogLevel level, const QString& module, const QString& message) override;
  void Fatal(const QString& module, const QString& message, const std::exception* error) override;
  void Error(const QString& module, const QString& message, const std::exception* error) override;

  /// In their order, each once.
  void PassOnTo(ILogger& logger);

 private:
  struct TLine {
    TLogLevel Level;
    QString Module, Message;
  };
  std::mutex FMutex;
  std::vector<TLine> FLines;
};
