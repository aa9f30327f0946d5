/*
 * Checks how exceptions of any kind become errors for the user and how their chain is written as
 * text. A handler looks for a code in its table, falls back to a default code and raises an
 * EUserException that keeps the original inside. An exception that already is an EUserException
 * passes through unchanged.
 */
#include "shell/state/ErrorHandler.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>

namespace {
class THandlerWithTable : public TSimpleErrorHandler {
  LOGGED_CLASS(THandlerWithTable)
 public:
  // The order of the rows matters, since the first one that fits wins and a row also fits
  // descendants. EXmlNodeNotAssigned therefore gets 11 from the row of EXmlException, and its own
  // row with 5 is not reached.
  THandlerWithTable() {
    AddTranslation<EXmlException>(11);
    AddTranslation<EXmlNodeNotAssigned>(5);
    AddTranslation<EFileException>(9);
  }

 protected:
  int GetDefaultUserErrorCode() const override { return 35; }
};

/// What a handler makes of the exception that the work raises.
template <class T>
EUserException Processed(const std::function<void()>& work) {
  try {
    // Process is called while the original exception is still being handled, as in real use. The
    // outer block then catches what it raises; exceptions of other types leave this function.
    try {
      work();
    } catch (const std::exception& error) {
      THandler<T>::Process(error);
    }
  } catch (const EUserException& error) {
    return error;
  }
  // Reached when the work raises nothing or when Process returns, so a test cannot pass without an
  // error.
  throw std::logic_error("nothing was raised");
}

TEST(ErrorHandler, TurnsExceptionsIntoErrorsForTheUser) {
  const struct {
    const char* Name;
    std::function<void()> Work;
    int Code;
  } cases[] = {
      {"a class of the table", [] { Raise(EFileException("m", TSource("a"))); }, 9},
      {"a descendant", [] { Raise(EDiskFullError("m", TSource("a"))); }, 9},
      {"the first row that fits", [] { Raise(EXmlNodeNotAssigned("m", TNodeName("a"))); }, 11},
      {"any other", [] { throw std::runtime_error("m"); }, 35},
  };
  for (const auto& [name, work, code] : cases) {
    const EUserException error = Processed<THandlerWithTable>(work);
    EXPECT_EQ(error.Usercode(), code) << name;
    EXPECT_NE(error.InnerException(), nullptr) << name;
    // The place names the derived class, although the method is not declared there.
    EXPECT_EQ(error.RaisedIn(), "THandlerWithTable.RaiseUserException");
  }
  // The default handler uses the text of code 1 and adds the class and message of the exception.
  const EUserException unexpected = Processed<TDefaultErrorHandler>([] { throw std::runtime_error("m"); });
  EXPECT_EQ(unexpected.Message(),
            UserError(1).MSG + "\rException of class std::runtime_error with Message \"m\"\r\n");
  EXPECT_EQ(UserError(35).MSG,
            "Auftragsgenerierung wurde aufgrund beschädigter\rProjekt- und/oder Bilddateien abgebrochen.");
  // A code without a text is refused and does not give an empty message.
  EXPECT_THROW(UserError(12), EInvalidParamException);
}

TEST(ErrorHandler, LetsErrorsForTheUserPass) {
  const void* raised = nullptr;
  try {
    try {
      Raise(EUserException({34, "Fehler"}));
    } catch (const EUserException& error) {
      raised = &error;
      TDefaultErrorHandler().Process(error);
    }
  } catch (const EUserException& error) {
    // Equal addresses prove that the exception was passed on as it is. Throwing it by value would
    // make a copy and lose a derived type.
    EXPECT_EQ(&error, raised) << "the very same object";
  }
}

TEST(ErrorHandler, TellsAllThatLedToTheError) {
  const auto wrap = [](const std::function<void()>& work, const auto& outer, const char* place) {
    try {
      work();
    } catch (const std::exception&) {
      // Raised inside the catch block, so the exception being handled can become the inner one of
      // the new.
      Raise(outer, TRaisedIn(place));
    }
  };
  const auto inner = [] { throw std::runtime_error("disk"); };
  const auto middle = [&] { wrap(inner, EReadException("read", TSource("a.xml")), "TReader.Read"); };
  try {
    wrap(middle, EInternalError("open"), "TBook.Open");
  } catch (const std::exception& error) {
    // The outermost exception comes first and each level is indented by one more blank. Place and
    // source appear only where they were given, so the runtime_error has neither.
    EXPECT_EQ(ExceptionsAsText(error),
              "Exception of class EInternalError with Message \"open\"\r\nRaised in TBook.Open\r\n"
              " Exception of class EReadException with Message \"read\"\r\nRaised in TReader.Read from "
              "Source a.xml\r\n"
              "  Exception of class std::runtime_error with Message \"disk\"\r\n");
  }
}
}  // namespace
