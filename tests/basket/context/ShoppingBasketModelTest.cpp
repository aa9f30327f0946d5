#include "basket/context/ShoppingBasketModel.h"
#include "support/BasketProgram.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

namespace {

class ShoppingBasketModel : public testing::Test, protected TBasketProgram {
 protected:
  static void WritePickpoints(const QList<QStringList>& points) {
    QString text = R"(<pickpoints created="2026-12-01T08:00:00Z">)";
    for (const QStringList& point : points)
      text +=
          QString(
              R"(<pickpoint id="%1" enabled="%2"><country>%3</country><zip>%4</zip><street>%5</street></pickpoint>)")
              .arg(point[0], point[1], point[2], point[3], point[4]);
    WriteFileSafely(ResourcesFolder() + "Pickpoints.xml", (text + "</pickpoints>").toUtf8());
  }

  const std::shared_ptr<IShoppingBasketModel> Model = NewModel();
};

}  // namespace

TEST_F(ShoppingBasketModel, ListsUsablePickPointsByPostalCodeAndStreet) {
  WritePickpoints({{"1", "1", "DE", "80331", "B"},
                   {"2", "0", "DE", "10117", "A"},
                   {"3", "1", "XX", "10117", "A"},
                   {"4", "1", "DE", "80331", "A"},
                   {"5", "1", "AT", "1010", "Z"}});
  EXPECT_THROW(Model->GetPickpointsAsDataset(), EDBException);
  Model->GetPickpoints();
  RemoveFile(ResourcesFolder() + "Pickpoints.xml");
  EXPECT_EQ(Model->GetPickpoints().GetCount(), 4);

  const TRecordingLog log(llWarn);
  const auto table = Model->GetPickpointsAsDataset();
  EXPECT_EQ(log.Lines().size(), 1);
  EXPECT_EQ(log.Count("Pick point 3 is not offered: Countries.xml has no country \"XX\""), 1);
  QStringList rows;
  for (int row = 0; row < table->rowCount(); ++row)
    rows << table->index(row, ppcId).data().toString() + ' ' +
                table->index(row, ppcCountry).data().toString();
  EXPECT_EQ(rows, QStringList({"5 Österreich", "4 Deutschland", "1 Deutschland"}));
}

TEST_F(ShoppingBasketModel, TellsOnceThatPickPointsAreMissingOrInvalid) {
  WritePickpoints({});
  EXPECT_THROW(Model->GetPickpoints(), EPickpointsMissing);
  EXPECT_EQ(Model->GetPickpoints().GetCount(), 0);

  WritePickpoints({{"1", "1", "DE", "80331", "A"}, {"1", "1", "DE", "80331", "B"}});
  EXPECT_THROW(NewModel()->GetPickpoints(), EPickpointsInvalid);

  Variables::xmlPortal->Root().Child("modules").Clear();
  EXPECT_EQ(NewModel()->GetPickpoints().GetCount(), 0);
}
