#include "foundation/core/Dictionary.h"

TEST(Dictionary, FindsEveryKeyAndKeepsTheirOrder) {
  TDictionary<QString, int> dictionary;
  QList<QString> keys;
  for (int i = 0; i < 1000; ++i) {
    keys.append("K" + QString::number(i * 7919 % 1000));
    dictionary.Add(keys.last(), i);
  }
  EXPECT_EQ(dictionary.Keys(), keys);
  for (int i = 0; i < 1000; ++i) EXPECT_EQ(dictionary.Get(keys[i]), i);

  dictionary.Set("K0", -1);
  dictionary.Set("new", 5);
  EXPECT_EQ(dictionary.Get("K0"), -1);
  EXPECT_EQ(dictionary.Count(), 1001);
  EXPECT_EQ(dictionary.Find("k0"), nullptr);
  EXPECT_TRUE(dictionary.Remove("K0"));
  EXPECT_FALSE(dictionary.Remove("K0"));
  EXPECT_EQ(dictionary.Keys().indexOf("K0"), -1);
}

TEST(Dictionary, NamesTheKeyThatIsMissingOrComesTwice) {
  TDictionary<int, QString> dictionary;
  dictionary.Add(7, "a");
  try {
    dictionary.Add(7, "b");
    FAIL();
  } catch (const EKeyDuplicatedException& error) {
    EXPECT_EQ(error.KeyName(), "7");
  }
  EXPECT_EQ(dictionary.Get(7), "a");
  EXPECT_THROW(dictionary.Get(8), EKeyNotFoundException);
}
