#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <atomic>
#include <exception>
#include <memory>

/// The order counts: a level is written when it is not below that of the logger.
enum TLogLevel { llTrace, llDebug, llInfo, llWarn, llError, llFatal };

namespace TLogLevelHelper {
QString ToString(TLogLevel level);
/// Ignores case; any other text is llInfo.
TLogLevel Parse(const QString& text);
}  // namespace TLogLevelHelper

/// Where everything that the program tells about itself goes. `module` is the qualified name of the method
/// that logs (QualifiedName). Any thread may log, and logging never raises.
class ILogger : public IBaseInterface {
 public:
  virtual TLogLevel GetLogLevel() const = 0;
  virtual void Log(TLogLevel level, const QString& module, const QString& message) = 0;
  virtual void Fatal(const QString& module, const QString& message, const std::exception* error) = 0;
  virtual void Error(const QString& module, const QString& message, const std::exception* error) = 0;

  void Fatal(const QString& module, const std::exception& error) { Fatal(module, {}, &error); }
  void Error(const QString& module, const std::exception& error) { Error(module, {}, &error); }
  void Error(const QString& module, const QString& message) { Error(module, message, nullptr); }
  void Warn(const QString& module, const QString& message) { Log(llWarn, module, message); }
  void Info(const QString& module, const QString& message) { Log(llInfo, module, message); }
  void Debug(const QString& module, const QString& message) { Log(llDebug, module, message); }
  void Trace(const QString& module, const QString& message) { Log(llTrace, module, message); }
};

/// Holds the program-wide logger: one that writes nothing until the start-up installs the file logger.
class TDefaultLogger {
 public:
  static std::shared_ptr<ILogger> GetInstance();
  /// Null brings back the logger that writes nothing.
  static void SetInstance(std::shared_ptr<ILogger> logger);
  /// Quick enough to be asked for every object that is made.
  static bool IsTracing() { return FTracing.load(std::memory_order_relaxed); }

 private:
  static std::atomic<bool> FTracing;
};
