#include "foundation/core/ReadOnlyDictionary.h"

#include <gtest/gtest.h>

namespace {
TEST(ReadOnlyDictionary, FindsExactKeysAndRefusesOthers) {
  const TApiConfig config({{"url", "https://api.invalid"}, {"user", ""}});
  EXPECT_EQ(config.ItemCount(), 2);
  EXPECT_EQ(config.GetItem("url"), "https://api.invalid");
  EXPECT_TRUE(config.HasItem("user"));
  EXPECT_FALSE(config.HasItem("URL"));
  try {
    config.GetItem("URL");
    FAIL() << "found";
  } catch (const EKeyNotFoundException& error) {
    EXPECT_EQ(error.Message(), "Key \"URL\" does not exist");
    EXPECT_EQ(error.KeyName(), "URL");
  }
}
}  // namespace
