#include "basket/pricing/BasketOptionsHelper.h"
#include "basket/pricing/BasketPickpointHelper.h"
#include "support/BasketProgram.h"

#include <gtest/gtest.h>

namespace {

class Options : public testing::Test, protected TBasketProgram {
 protected:
  static TBasketOptionsHelper HelperFor(const QString& countryId) {
    Basket().GetCustomer().GetBillingAddress().SetCountryID(countryId);
    return {Basket(), Settings(), *Data().GetCountries()};
  }
  static TBasketOptionsRec OptionsFor(const QString& countryId) {
    return HelperFor(countryId).GetBasketOptions();
  }
  static void SetTotal(int total, int voucher = 0, int subOrders = 1) {
    Basket().ClearSplitGroups();
    for (int i = 0; i < subOrders; ++i) Basket().AddSplitGroup(TBasketSplitGroup());
    Basket().SetTotalGross(total);
    Basket().SetVoucherValue({"VoucherCodeValid", "", -voucher, 0});
  }
  static void SwitchOff(const QString& module) {
    for (TXmlNode node : Variables::xmlPortal->Root().Child("modules"))
      if (node.AttributeIs("id", module)) node.SetAttribute("enabled", "0");
  }
};

}  // namespace

TEST_F(Options, PaymentsGoByTheAmountToPayAndTheCountry) {
  const struct {
    const char* Country;
    int Total, Voucher;
    TPaymentOption Held;
    TPaymentOptions Offered;
    TPaymentOption Chosen;
  } cases[] = {{"DE", 1000, 0, poKlarna, {poInvoice, poKlarna, poPayPal}, poKlarna},
               {"DE", 1499, 500, poKlarna, {poInvoice, poPayPal}, poInvoice},
               {"DE", 500, 500, poPayPal, {poInvoice}, poInvoice},
               {"DE", 15000, 0, poNone, {poInvoice, poKlarna, poPayPal}, poInvoice},
               {"DE", 15001, 0, poInvoice, {poKlarna, poPayPal}, poKlarna},
               {"AT", 15001, 0, poInvoice, {poKlarna, poPayPal}, poKlarna},
               {"LU", 5190, 0, poInvoice, {poPayPal}, poPayPal},
               {"LU", 500, 500, poPayPal, {poInvoice}, poInvoice},
               {"unknown", 1500, 0, poInvoice, {poInvoice, poPayPal}, poInvoice}};
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.Country << ' ' << each.Total << '-' << each.Voucher);
    SetTotal(each.Total, each.Voucher);
    Basket().SetPayment(each.Held);
    const TBasketOptionsRec options = OptionsFor(each.Country);
    EXPECT_EQ(options.PaymentVisibility, each.Offered);
    EXPECT_EQ(options.PaymentChecked, each.Chosen);
    EXPECT_EQ(Basket().GetPayment(), each.Chosen);
    EXPECT_EQ(options.PaymentMissing, each.Offered.IsEmpty());
  }
}

TEST_F(Options, KlarnaTakesOneOrderAndProvidersTakeEuros) {
  SetTotal(15001, 0, 2);
  EXPECT_EQ(OptionsFor("DE").PaymentVisibility, TPaymentOptions({poPayPal}));
  Settings().SetCurrencyId("CHF");
  EXPECT_TRUE(OptionsFor("DE").PaymentMissing);
  SetTotal(5000);
  EXPECT_EQ(OptionsFor("DE").PaymentVisibility, TPaymentOptions({poInvoice}));
}

TEST_F(Options, WhereNothingIsLeftToPayNobodyIsSentToAProvider) {
  const TXmlNode payments = Variables::xmlPortal->Root().Child("payments");
  for (TXmlNode payment : payments) {
    payment.SetAttribute("minbasketvalue", "0");
    if (payment.AttributeIs("id", "INVOICE")) payment.SetAttribute("enabled", "0");
  }
  SetTotal(500, 500);
  EXPECT_EQ(OptionsFor("DE").PaymentVisibility, TPaymentOptions({poInvoice}));
}

TEST_F(Options, AnEmptyBasketShowsThePaymentsThatAskForIt) {
  const TXmlNode payments = Variables::xmlPortal->Root().Child("payments");
  payments.FirstChild().SetAttribute("showonemptybasket", "0");
  EXPECT_EQ(OptionsFor("DE").PaymentVisibility, TPaymentOptions({poKlarna, poPayPal}));
  for (TXmlNode payment : payments) payment.SetAttribute("showonemptybasket", "0");
  const TBasketOptionsRec options = OptionsFor("DE");
  EXPECT_TRUE(options.PaymentVisibility.IsEmpty() && !options.PaymentMissing && !options.CanBuy);
}

TEST_F(Options, ADiscGoesToAShopAndIsPaidThere) {
  Basket().SetDelivery(doShop);
  TBasketOptionsRec options = OptionsFor("DE");
  EXPECT_EQ(options.PaymentVisibility, TPaymentOptions({poNone}));
  EXPECT_EQ(options.DeliveryVisibility, TDeliveryOptions({doHome, doShop}));
  EXPECT_TRUE(options.PickpointAddressVisible);

  Basket().SetTransfer(toCD);
  options = OptionsFor("DE");
  EXPECT_EQ(options.DeliveryVisibility, TDeliveryOptions({doShop}));
  EXPECT_TRUE(options.CDInfoVisible && !options.PickpointAddressVisible);

  options = OptionsFor("AT");
  EXPECT_EQ(std::tuple(Basket().GetDelivery(), Basket().GetTransfer(), Basket().GetPayment()),
            std::tuple(doHome, toOnline, poInvoice));
  EXPECT_EQ(options.DeliveryVisibility, TDeliveryOptions({doHome}));
  EXPECT_TRUE(options.TransferVisibility.Contains(toCD) && !options.TransferSelectability.Contains(toCD));

  SwitchOff("burning");
  EXPECT_EQ(OptionsFor("DE").TransferVisibility, TTransferOptions({toOnline}));
}

TEST_F(Options, WhatIsBulkyCannotBeCollected) {
  Basket().SetDelivery(doShop);
  AddDesigned("large", "LIN000003");
  Price();
  TBasketOptionsRec options = OptionsFor("DE");
  EXPECT_EQ(options.DeliveryChecked, doHome);
  EXPECT_EQ(options.DeliveryVisibility, TDeliveryOptions({doHome, doShop}));
  EXPECT_EQ(options.DeliverySelectability, TDeliveryOptions({doHome}));
  EXPECT_TRUE(options.BulkyMessageVisible);

  EXPECT_NO_THROW(HelperFor("DE").CheckOptionsExist());

  SwitchOff("home");
  EXPECT_EQ(OptionsFor("DE").DeliveryChecked, doHome);
  EXPECT_THROW(HelperFor("DE").CheckOptionsExist(), EInvalidReferenceData);
}

TEST_F(Options, OnlyAnOnlineOrderToAShopNeedsAnOpenPickPoint) {
  constexpr int Open = 1, UnderMaintenance = 7, Unknown = 4711;
  const auto model = NewModel();
  const TBasketPickpointHelper helper(model->GetPickpoints(), Basket());
  const struct {
    TDeliveryOption Delivery;
    TTransferOption Transfer;
    int Pickpoint;
    bool IsValid;
  } cases[] = {{doHome, toOnline, 0, true},
               {doShop, toOnline, 0, false},
               {doShop, toOnline, Unknown, false},
               {doShop, toOnline, UnderMaintenance, false},
               {doShop, toCD, UnderMaintenance, true},
               {doShop, toOnline, Open, true}};
  EXPECT_EQ(helper.GetPickpointAddress(), "");
  for (const auto& each : cases) {
    Basket().SetDelivery(each.Delivery);
    Basket().SetTransfer(each.Transfer);
    Basket().SetPickpoint(each.Pickpoint);
    EXPECT_EQ(helper.IsPickpointValid(), each.IsValid) << &each - cases;
  }
  EXPECT_EQ(helper.GetPickpointAddress(), "Velmora Berlin\rLinsengasse 4\r10117 Berlin\r030 23125 101");
}
