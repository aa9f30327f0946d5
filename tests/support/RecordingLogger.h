#pragma once

#include "foundation/core/ILogger.h"

#include <QStringList>

#include <mutex>

/// While it lives, the program-wide logger keeps its lines here: "LEVEL module: message".
class TRecordingLog {
 public:
  explicit TRecordingLog(TLogLevel level = llDebug) : FLogger(std::make_shared<TLogger>(level)) {
    TDefaultLogger::SetInstance(FLogger);
  }
  ~TRecordingLog() { TDefaultLogger::SetInstance(nullptr); }

  QStringList Lines() const {
    const std::lock_guard lock(FLogger->Mutex);
    return FLogger->Lines;
  }
  int Count(const QString& part) const { return static_cast<int>(Lines().filter(part).size()); }
  void Clear() const {
    const std::lock_guard lock(FLogger->Mutex);
    FLogger->Lines.clear();
  }

 private:
  struct TLogger : ILogger {
    explicit TLogger(TLogLevel level) : Level(level) {}
    TLogLevel GetLogLevel() const override { return Level; }
    void Log(TLogLevel level, const QString& module, const QString& message) override {
      if (level < Level) return;
      const std::lock_guard lock(Mutex);
      Lines << TLogLevelHelper::ToString(level) + ' ' + module + ": " + message;
    }
    void Fatal(const QString& module, const QString& message, const std::exception*) override {
      Log(llFatal, module, message);
    }
    void Error(const QString& module, const QString& message, const std::exception*) override {
      Log(llError, module, message);
    }

    const TLogLevel Level;
    std::mutex Mutex;
    QStringList Lines;
  };
  std::shared_ptr<TLogger> FLogger;
};
