#include "foundation/core/EarlyLogger.h"
#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

namespace {

class TShelf : public TLoggedInterfacedObject {
  LOGGED_CLASS(TShelf)
 public:
  using TLoggedObject::LogCall;
  using TLoggedObject::LogExceptAction;
};

}  // namespace

TEST(LoggedObject, WritesCallsAndHandledExceptionsUnderItsName) {
  const TRecordingLog log;
  const TShelf shelf;
  shelf.LogCall("Load");
  shelf.LogCall("Load", "again", llInfo);
  shelf.LogExceptAction("Read", std::runtime_error("full"), eaRemoved, "Going on", llWarn);
  EXPECT_EQ(log.Lines(), QStringList({"DEBUG TShelf.Load: Called Load", "INFO TShelf.Load: Called Load again",
                                      "WARN TShelf.Read: Going on. Exception of type std::runtime_error was "
                                      "handled and removed in method Read. Originalmessage: full"}));

  log.Clear();
  try {
    Raise(EXmlLoadError("broken", TSource("a.xml")));
  } catch (const EXmlLoadError& error) {
    shelf.LogExceptAction("Read", error, eaReRaised);
  }
  // Own exceptions bring the calls that led to them.
  const QStringList parts = log.Lines().value(1).split('\r');
  EXPECT_EQ(parts[0],
            "INFO TShelf.Read: Exception of type EXmlLoadError was handled and re-raised in method Read. "
            "Originalmessage: broken");
  EXPECT_GT(parts.size(), 2);
}

TEST(LoggedObject, TellsItsLifeOnlyOnTrace) {
  {
    const TRecordingLog log(llDebug);
    { const TShelf quiet; }
    EXPECT_TRUE(log.Lines().isEmpty());
  }
  const TRecordingLog log(llTrace);
  {
    const TShelf shelf;
    const QString address = QString::number(reinterpret_cast<quintptr>(&shelf), 16);
    ASSERT_EQ(log.Lines().size(), 1);
    EXPECT_TRUE(log.Lines()[0].startsWith("TRACE TShelf.Create: Object TShelf created at address "));
    EXPECT_TRUE(log.Lines()[0].endsWith(address, Qt::CaseInsensitive)) << log.Lines()[0].toStdString();
  }
  EXPECT_TRUE(log.Lines()[1].startsWith("TRACE TShelf.Destroy: Object TShelf destroyed at address "));
}

TEST(Logger, WritesNothingUntilOneIsInstalled) {
  EXPECT_EQ(TDefaultLogger::GetInstance()->GetLogLevel(), llError);
  EXPECT_FALSE(TDefaultLogger::IsTracing());
}

TEST(Logger, LevelsAreReadInAnyCase) {
  EXPECT_EQ(TLogLevelHelper::Parse("wArN"), llWarn);
  EXPECT_EQ(TLogLevelHelper::Parse(""), llInfo);
  EXPECT_EQ(TLogLevelHelper::Parse("verbose"), llInfo);
  for (const TLogLevel level : {llTrace, llDebug, llInfo, llWarn, llError, llFatal})
    EXPECT_EQ(TLogLevelHelper::Parse(TLogLevelHelper::ToString(level)), level);
}

TEST(EarlyLogger, KeepsLinesUntilTheLogIsOpen) {
  TEarlyLogger early;
  ILogger& logger = early;
  logger.Info("Restore", "first");
  logger.Debug("Restore", "too low");
  const std::runtime_error error("full");
  logger.Error("Restore", error);
  const TRecordingLog log;
  early.PassOnTo(*TDefaultLogger::GetInstance());
  early.PassOnTo(*TDefaultLogger::GetInstance());
  EXPECT_EQ(log.Lines(),
            QStringList({"INFO Restore: first",
                         "ERROR Restore: Exception of class std::runtime_error occured with message "
                         "\"full\""}));
}
