/*
 * Gathers log lines from its own level upwards in memory, under a mutex, until PassOnTo replays
 * them into another logger.
 */
#include "foundation/core/EarlyLogger.h"

#include "foundation/core/BaseException.h"

void TEarlyLogger::Log(TLogLevel level, const QString& module, const QString& message) {
  if (level < GetLogLevel()) return;
  const std::lock_guard lock(FMutex);
  FLines.push_back({level, module, message});
}

void TEarlyLogger::Fatal(const QString& module, const QString& message, const std::exception* error) {
  Log(llFatal, module, ErrorLogText(message, error));
}

void TEarlyLogger::Error(const QString& module, const QString& message, const std::exception* error) {
  Log(llError, module, ErrorLogText(message, error));
}

void TEarlyLogger::PassOnTo(ILogger& logger) {
  std::vector<TLine> lines;
  {
    const std::lock_guard lock(FMutex);
    // The swap empties the store under the lock, so the other logger runs without it and a second
    // call passes on only newer lines.
    lines.swap(FLines);
  }
  for (const TLine& line : lines) logger.Log(line.Level, line.Module, line.Message);
}
