/*
 * Converts levels to and from their names and keeps the program-wide logger in an atomic shared
 * pointer. A caller of GetInstance gets its own reference, so a logger that SetInstance replaces
 * meanwhile lives on until that caller lets go.
 */
#include "foundation/core/ILogger.h"

#include "platform/text/Text.h"

#include <array>

namespace {

// Indexed by the value of TLogLevel, so the order must be that of the enum.
constexpr std::array<const char*, 6> LevelTexts = {"TRACE", "DEBUG", "INFO", "WARN", "ERROR", "FATAL"};

class TNullLogger : public ILogger {
 public:
  TLogLevel GetLogLevel() const override { return llError; }
  void Log(TLogLevel, const QString&, const QString&) override {}
  void Fatal(const QString&, const QString&, const std::exception*) override {}
  void Error(const QString&, const QString&, const std::exception*) override {}
};

// Never freed: objects that live as long as the program log their end after everything else has gone.
std::atomic<std::shared_ptr<ILogger>>& Slot() {
  static auto* slot = new std::atomic<std::shared_ptr<ILogger>>(std::make_shared<TNullLogger>());
  return *slot;
}

}  // namespace

QString TLogLevelHelper::ToString(TLogLevel level) {
  return QString::fromLatin1(LevelTexts.at(static_cast<size_t>(level)));
}

TLogLevel TLogLevelHelper::Parse(const QString& text) {
  for (size_t level = 0; level < LevelTexts.size(); ++level)
    if (SameText(text, QString::fromLatin1(LevelTexts[level]))) return static_cast<TLogLevel>(level);
  return llInfo;
}

std::atomic<bool> TDefaultLogger::FTracing = false;

std::shared_ptr<ILogger> TDefaultLogger::GetInstance() { return Slot().load(); }

void TDefaultLogger::SetInstance(std::shared_ptr<ILogger> logger) {
  if (!logger) logger = std::make_shared<TNullLogger>();
  // Keeps the answer for IsTracing, which then needs no shared pointer. It must be read before the
  // next line moves the logger away.
  FTracing = logger->GetLogLevel() == llTrace;
  Slot().store(std::move(logger));
}
