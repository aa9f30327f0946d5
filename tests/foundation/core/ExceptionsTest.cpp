#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QObject>

#include <functional>

namespace {

/// Raises the exception as if from "TReader.Read" and gives its one log line, without the common beginning.
template <class E>
QString CreationLine(const E& exception) {
  const TRecordingLog log;
  try {
    Raise(exception, TRaisedIn("TReader.Read"));
  } catch (const EBaseException& caught) {
    EXPECT_EQ(caught.RaisedIn(), "TReader.Read");
    EXPECT_EQ(caught.ClassName(), TypeName<E>());
    EXPECT_EQ(log.Lines().size(), 1) << "logged once, whatever was copied";
    const QString beginning = "ERROR TReader.Read: Exception " + TypeName<E>() + " created with message \"" +
                              caught.Message() + "\" raised from TReader.Read";
    EXPECT_TRUE(log.Lines().first().startsWith(beginning)) << log.Lines().first().toStdString();
    return log.Lines().first().mid(beginning.size());
  }
  return {};
}

}  // namespace

TEST(Exceptions, LogTheirDataWhenRaised) {
  EXPECT_EQ(CreationLine(EInternalError("m")), "");
  EXPECT_EQ(CreationLine(EReadException("m", TSource("a.xml"))), "Source: a.xml");
  EXPECT_EQ(CreationLine(EWindowsFileException("m", 5, TSource("a.xml"))), "Source: a.xml Errorcode: 5");
  EXPECT_EQ(CreationLine(EInvalidParentException("m", TExpectedType("TPage"), TActualType("TBook"))),
            "Expected parent-type TPage but was TBook");
  EXPECT_EQ(CreationLine(EXmlAttributeNotFound("m", TNodeName("page"), TAttrName("id"))),
            "NODE_NAME: page ATTRIBUTE_NAME: id");
  EXPECT_EQ(CreationLine(EXmlNodeNotAssigned("m", TNodeName("page"))), "NODE_NAME: page");
  EXPECT_EQ(CreationLine(EKeyNotFoundException("m", TKeyName("FOTOBUCH"))), "KEY_NAME: FOTOBUCH");
  EXPECT_EQ(CreationLine(EParamNotAssignedException("Settings")), "PARAM_NAME: Settings");
  EXPECT_EQ(CreationLine(EUserException({34, "Fehler"}, "Details")), "Errorcode: 34");
  EXPECT_EQ(CreationLine(EComponentNotFoundException("btnBuy", nullptr)),
            "Source: not assignedComponent with name btnBuy not found in components-list of not assigned");
  EXPECT_EQ(CreationLine(ENetworkTransferException(
                "m", TUrl("https://anna:geheim@shop.invalid/order?session=4711#top"))),
            "URL: https://shop.invalid/order");
}

TEST(Exceptions, MakeTheirFixedMessages) {
  EXPECT_EQ(EParamNotAssignedException("Settings").Message(), "Parameter Settings is not assigned");
  EXPECT_EQ(EUserException({34, "Fehler"}, "Details").Message(), "Fehler\rDetails");
  EXPECT_EQ(EConversionError::CreateTypeConversion("x", TTypeText("")).Message(),
            "Value \"x\" could not converted into value of type unknown");
  QObject host;
  host.setObjectName("frmMain");
  EXPECT_EQ(EComponentNotFoundException("btnBuy", &host).Source(), "frmMain");
  EXPECT_STREQ(EInternalError("Prüfung").what(), "Prüfung");
}

TEST(Exceptions, KeepWhatTheyWereRaisedFor) {
  const TRecordingLog log;
  QStringList chain;
  const std::function<void(const std::exception&)> collect = [&](const std::exception& error) {
    chain << ExceptionClassName(error) + ": " + ExceptionMessage(error);
    try {
      if (const auto inner = InnerExceptionOf(error)) std::rethrow_exception(inner);
    } catch (const std::exception& caught) {
      collect(caught);
    }
  };
  try {
    try {
      try {
        throw std::runtime_error("disk");
      } catch (const std::exception&) {
        Raise(EReadException("read", TSource("a.xml")));
      }
    } catch (const std::exception&) {
      Raise(EUserException({1, "user"}));
    }
  } catch (const EUserException& error) {
    collect(error);
    EXPECT_FALSE(error.StackTrace().isEmpty());
  }
  EXPECT_EQ(chain, QStringList({"EUserException: user", "EReadException: read", "std::runtime_error: disk"}));

  try {
    Raise(EInternalError("alone"));
  } catch (const EInternalError& error) {
    EXPECT_FALSE(error.InnerException());
    EXPECT_TRUE(error.RaisedIn().startsWith("Exceptions_KeepWhatTheyWereRaisedFor_Test."));
  }
}

TEST(Exceptions, AnEmptySourceIsFilledInByWhoKnowsIt) {
  const TRecordingLog log;
  try {
    try {
      Raise(EReadException("read", TSource("")));
    } catch (EReadException& error) {
      error.SetSource("a.xml");
      throw;
    }
  } catch (const EReadException& error) {
    EXPECT_EQ(error.Source(), "a.xml");
  }
  EXPECT_EQ(log.Lines().size(), 1);
}
