#include "basket/pricing/BasketOptionsHelper.h"
#include "ordering/payment/KlarnaPresenter.h"
#include "ordering/payment/PayPalPresenter.h"
#include "support/BasketProgram.h"
#include "support/TestShop.h"

#include <gtest/gtest.h>

namespace {

/// The sample shop's providers, up to the page on which the customer pays.
class OfferedPayments : public testing::Test,
                        protected TBasketProgram,
                        protected IExternalPaymentPresenterCommunication {
 protected:
  OfferedPayments() { Restart(); }

  std::shared_ptr<const TPayment> GetPayment(TPaymentOption id) const override {
    return TPortalXmlHelper(Settings(), Variables::xmlPortal).GetPaymentMethods().GetPayment(id);
  }
  void LoadHtmlText(const QString&) override {}
  void LoadHtmlFile(const QString&) override { HasPage = true; }
  void NavigateTo(const QString&) override { HasPage = true; }
  void ShowWarningDialog(const QString& message) override { ADD_FAILURE() << message.toStdString(); }
  bool MayWait() override { return true; }
  void Post(std::function<void()>, int) override {}
  void BeginConclusion() override {}
  void SetPurchaseId(const QString&) override {}
  void SetConfirmationHtmlFile(const QString&) override {}
  void SetAllowedNavigation(TAllowedNavigation) override {}
  void CloseModule() override { ADD_FAILURE() << "sent back"; }

  void Start(TPaymentOption option) {
    Basket().SetPayment(option);
    HasPage = false;
    const auto model = NewModel();
    if (option == poKlarna) TKlarnaPresenter(*this, *model).Start();
    if (option == poPayPal) TPayPalPresenter(*this, *model).Start();
    EXPECT_EQ(HasPage, TPaymentOptionHelper::IsPaidOnline(option));
  }

  TTestShop Shop;
  bool HasPage = false;
};

}  // namespace

TEST_F(OfferedPayments, GoThroughForEveryCountrySplitAndAmount) {
  const struct {
    const char* Name;
    TPieces Articles;
    TPaymentOptions Offered;  // in Germany and Austria
  } baskets[] = {{"some prints", {{"PHO000002", 10}}, {poInvoice, poPayPal}},
                 {"a canvas", {{"LIN000001", 1}}, {poInvoice, poKlarna, poPayPal}},
                 {"five books", {{"ALB000020", 5}}, {poKlarna, poPayPal}},
                 {"a book and a canvas", {{"ALB000020", 1}, {"LIN000001", 1}}, {poInvoice, poPayPal}},
                 {"five books and a canvas", {{"ALB000020", 5}, {"LIN000001", 1}}, {poPayPal}}};
  for (const auto& basket : baskets)
    for (const char* country : {"DE", "AT", "LU", "BE", "NL"}) {
      SCOPED_TRACE(testing::Message() << basket.Name << ' ' << country);
      SetCustomer();
      Basket().GetCustomer().GetBillingAddress().SetCountryID(country);
      Basket().SetDelivery(doHome);
      Basket().ClearProjectReferences();
      for (const auto& [article, quantity] : basket.Articles)
        article.startsWith("PHO") ? AddPrints(article, {{article, quantity}})
                                  : AddDesigned(article, article, quantity);
      Price();
      const TPaymentOptions offered = TBasketOptionsHelper(Basket(), Settings(), *Data().GetCountries())
                                          .GetBasketOptions()
                                          .PaymentVisibility;
      EXPECT_EQ(offered,
                QStringList({"DE", "AT"}).contains(country) ? basket.Offered : TPaymentOptions({poPayPal}));
      for (const TPaymentOption option : {poInvoice, poKlarna, poPayPal})
        if (offered.Contains(option)) Start(option);
    }
}
