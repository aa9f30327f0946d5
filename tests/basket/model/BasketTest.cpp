/*
 * Checks the basket on its own, without a file or a running program: projects held by id, one
 * notice for each change, a complete copy, and the text codes of its options. The fixture
 * subscribes to OnChange and counts the notices. Changes hands out the count and sets it back to
 * 0, so a check covers just the steps since the previous call, and a forgotten call would spill
 * into the next check.
 */
#include "basket/model/Basket.h"
#include "platform/text/Format.h"
#include "support/RecordingLogger.h"

namespace {

class BasketTest : public testing::Test {
 protected:
  /// How many changes the basket has told since the last call.
  int Changes() { return std::exchange(FChanges, 0); }

  TBasket Basket;

 private:
  int FChanges = 0;
  // Declared last and therefore destroyed first, before the counter its callback writes to and
  // before the basket.
  const TSubscription FSubscription = Basket.OnChange().Add([this](TEntity&) { ++FChanges; });
};

}  // namespace

TEST_F(BasketTest, HoldsEachProjectOnce) {
  const TRecordingLog log;
  Basket.AddProjectFile(R"(C:\P\ALB_200101120000.prj)", 0);
  EXPECT_EQ(log.Count("WARN AddProjectFile: Quantity 0 is invalid. It is set to default-quantity 1."), 1);
  EXPECT_EQ(Changes(), 1);
  EXPECT_EQ(Basket.GetProjectReference("ALB_200101120000").GetQuantity(), 1);
  // Folder and ending are cut off for either kind of slash and either case of the ending, so both
  // paths give the id ALB_200101120000. The second call replaces the quantity instead of adding an
  // entry. The id itself does respect case.
  Basket.AddProjectFile("/p/ALB_200101120000.PRJ", 3);
  EXPECT_EQ(Changes(), 1);
  EXPECT_EQ(Basket.GetProjectReference("ALB_200101120000").GetQuantity(), 3);
  EXPECT_TRUE(Basket.IsProjectAdded("ALB_200101120000"));
  EXPECT_FALSE(Basket.IsProjectAdded("alb_200101120000"));

  TBasketProjectReference same;
  same.SetId("ALB_200101120000");
  // Unlike AddProjectFile, adding a reference whose id is already there throws. Neither failed
  // call may tell a change.
  EXPECT_THROW(Basket.AddProjectReference(same), EKeyDuplicatedException);
  EXPECT_THROW(Basket.DeleteProjectReference("x"), EKeyNotFoundException);
  EXPECT_EQ(Changes(), 0);
  Basket.DeleteProjectReference(Basket.GetProjectReferenceKeys().first());
  // The basket is already empty here, so clearing it tells nothing and the count stays at the 1
  // from the deletion.
  Basket.ClearProjectReferences();
  EXPECT_EQ(Changes(), 1);
  EXPECT_EQ(Basket.GetProjectReferencesCount(), 0);
}

TEST_F(BasketTest, TellsEachChangeOnce) {
  TVoucherInfo voucher;
  voucher.Code = "A";
  // Every change is applied twice to the same basket; First and Again are the notices expected
  // each time. Setting an equal value again is silent, while removing card or voucher tells even
  // when there is none. The order counts: "no groups" tells once because "group" has just added
  // two, then finds nothing left to clear.
  const struct {
    const char* Name;
    std::function<void(TBasket&)> Change;
    int First, Again;
  } cases[] = {
      {"payment", [](TBasket& basket) { basket.SetPayment(poPayPal); }, 1, 0},
      {"address", [](TBasket& basket) { basket.GetCustomer().GetDeliveryAddress().SetCity("Bozen"); }, 1, 0},
      {"voucher", [&](TBasket& basket) { basket.SetVoucher(voucher); }, 1, 0},
      {"card",
       [](TBasket& basket) {
         basket.SetBonusSystem({bsiTamborin, "1"});
       },
       1, 0},
      {"no card", [](TBasket& basket) { basket.RemoveBonusSystem(); }, 1, 1},
      {"no voucher", [](TBasket& basket) { basket.ClearVoucher(); }, 1, 1},
      {"group", [](TBasket& basket) { basket.AddSplitGroup(TBasketSplitGroup()); }, 1, 1},
      {"no groups", [](TBasket& basket) { basket.ClearSplitGroups(); }, 1, 0},
  };
  for (const auto& [name, change, first, again] : cases) {
    change(Basket);
    EXPECT_EQ(Changes(), first) << name;
    change(Basket);
    EXPECT_EQ(Changes(), again) << name;
  }
}

TEST_F(BasketTest, IsCopiedWhole) {
  Basket.GetCustomer().SetEmail("anna@example.com");
  Basket.GetCustomer().GetBillingAddress().SetZip("39100");
  Basket.AddProjectFile("A.prj", 2);
  Basket.SetTransfer(toCD);
  Basket.SetBonusSystem({bsiVelunis, "7"});
  TBasketSplitItem item;
  item.SetTotalGross(1995);
  TBasketSplitGroup group;
  group.AddItem(item);
  Basket.AddSplitGroup(group);

  TBasket copy;
  // The target is filled beforehand to show that Assign replaces and does not merge: B and the
  // empty group must be gone, leaving one project and one group.
  copy.AddProjectFile("B.prj", 1);
  copy.AddSplitGroup(TBasketSplitGroup());
  copy.Assign(Basket);
  EXPECT_EQ(copy.GetCustomer().GetEmail() + copy.GetCustomer().GetBillingAddress().GetZip(),
            "anna@example.com39100");
  EXPECT_EQ(copy.GetProjectReferenceKeys(), QList<QString>({"A"}));
  EXPECT_EQ(copy.GetProjectReference("A").GetQuantity(), 2);
  EXPECT_EQ(copy.GetTransfer(), toCD);
  EXPECT_EQ(copy.GetBonusSystem().CardId, "7");
  ASSERT_EQ(copy.GetSplitGroupsCount(), 1);
  EXPECT_EQ(copy.GetSplitGroup(0).GetItem(0).GetTotalGross(), 1995);
}

TEST(BasketCodes, AreThoseOfFilesAndOrders) {
  EXPECT_EQ(TPaymentOptionHelper::Parse("paypal"), poPayPal);
  // Unknown text is handled differently by each helper: delivery and transfer fall back to an
  // unknown value, while the bonus system throws.
  EXPECT_EQ(TDeliveryOptionHelper::Parse("home"), doUnknown);
  EXPECT_EQ(TTransferOptionHelper::Parse("cd"), toUnknown);
  EXPECT_EQ(TTransferOptionHelper::Parse("CD"), toCD);
  EXPECT_THROW(TBonusSystemIdHelper::Parse("XY"), EConversionError);
  EXPECT_EQ(TBonusSystemIdHelper::Parse("PBAT"), bsiPointbackAT);
  // The code for orders is coarser than the one for files: PBAT is written as PB, so it cannot be
  // read back to the same value.
  EXPECT_EQ(TBonusSystemIdHelper::ToOrderString(bsiPointbackAT), "PB");
  EXPECT_EQ(TPaymentOptionHelper::ToKavString(poPayPal) + TPaymentOptionHelper::ToLaborString(poPayPal) +
                TPaymentOptionHelper::ToDisplayString(poInvoice),
            "PPACPPRechnung");
}
