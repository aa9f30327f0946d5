#include "catalogue/model/VariantTable.h"

TEST(VariantTable, FindsEveryChoice) {
  TVariantTable table;
  EXPECT_THROW(table.Get("24;MAT"), EKeyNotFoundException);
  QList<QString> keys;
  for (int i = 0; i < 1000; ++i) {
    keys.append(QString::number(i * 7919 % 1000) + ";MAT");
    table.Add(keys.last().toStdString(), i);
  }
  for (int i = 0; i < 1000; ++i) EXPECT_EQ(table.Get(keys[i]), i);
  EXPECT_EQ(table.Keys(), keys);
  EXPECT_THROW(table.Get("0;mat"), EKeyNotFoundException);
  EXPECT_THROW(table.Add("0;MAT", 5), EKeyDuplicatedException);
  EXPECT_EQ(table.Get("0;MAT"), 0);
}
