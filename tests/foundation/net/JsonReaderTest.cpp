/*
 * Checks that a JSON reader turns text into a value or reports each failure as an EReadException.
 * Read parses the text and passes the result to ReadInternal of the small reader defined here.
 */
#include "foundation/net/JsonReader.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {
class TIdReader : public TJsonReader<int> {
  LOGGED_CLASS(TIdReader)
 protected:
  int ReadInternal(const QJsonValue& content) override {
    // A missing id fails this check too; toInt alone would turn it into 0.
    if (!content["id"].isDouble()) throw std::runtime_error("no id");
    if (content["id"].toInt() < 0) Raise(EReadException("Negative", TSource("id")));
    return content["id"].toInt();
  }
};

TEST(JsonReader, ReadsOrTellsWhatWentWrong) {
  EXPECT_EQ(TIdReader().Read("{\"id\": 7}"), 7);
  // Cut and empty text fail in parsing. A foreign exception is wrapped with its type and text,
  // while an EReadException keeps its own message.
  const struct {
    const char* Text;
    const char* Message;
  } cases[] = {
      {"{\"id\": ",
       "Error (EConvertException) with message \"String could not be converted to "
       "TJSONObject\" while reading from String"},
      {"",
       "Error (EConvertException) with message \"String could not be converted to TJSONObject\" while "
       "reading from String"},
      {"{}", "Error (std::runtime_error) with message \"no id\" while reading from json"},
      {"{\"id\": -1}", "Negative"}};
  for (const auto& [text, message] : cases) {
    try {
      TIdReader().Read(text);
      ADD_FAILURE() << "read " << text;
    } catch (const EReadException& error) {
      EXPECT_EQ(error.Message(), message);
    }
  }
}
}  // namespace
