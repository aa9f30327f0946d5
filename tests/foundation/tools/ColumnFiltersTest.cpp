#include "foundation/core/Exceptions.h"
#include "foundation/tools/ColumnFilters.h"

#include <gtest/gtest.h>

TEST(ColumnFilters, ShowRowsThatPassInEveryColumn) {
  TColumnFilters filters;
  const auto matches = [&](const QString& city, const QString& zip) {
    return filters.Matches([&](const QString& column) { return column == "city" ? city : zip; });
  };
  EXPECT_TRUE(matches("Hamburg", "20095"));

  filters.SetFilter("city", "ber", etLike);
  filters.SetFilter("zip", "10115", etEqual);
  EXPECT_TRUE(matches("BERLIN", "10115"));
  EXPECT_TRUE(matches("Heidelberg", "10115"));
  EXPECT_FALSE(matches("Berlin", "101150"));
  EXPECT_FALSE(matches("Hamburg", "10115"));
  EXPECT_EQ(filters.GetFilter("zip").Value, "10115");

  filters.SetFilter("zip", "", etEqual);
  EXPECT_FALSE(filters.HasFilterForColumn("zip"));
  EXPECT_THROW(filters.GetFilter("zip"), EKeyNotFoundException);
  filters.SetFilter("city", "100%_'s", etLike);
  EXPECT_TRUE(matches("Foto 100%_'S", "1"));
  EXPECT_FALSE(matches("Foto 1000 s", "1")) << "no letter is a wildcard";
}
