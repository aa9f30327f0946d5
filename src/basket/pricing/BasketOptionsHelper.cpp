#include "basket/pricing/BasketOptionsHelper.h"

#include "basket/pricing/BasketPricing.h"
#include "basket/pricing/KlarnaCountries.h"
#include "shell/state/Variables.h"

namespace {

/// The present choice when it is possible or nothing is, else the first possible one.
template <class E>
E Choose(E present, TEnumSet<E> possible, std::initializer_list<E> preferred) {
  if (possible.Contains(present)) return present;
  for (const E option : preferred)
    if (possible.Contains(option)) return option;
  return present;
}

QString BillingCountryOf(const TBasket& basket) {
  return basket.GetCustomer().GetBillingAddress().GetCountryID();
}

}  // namespace

TBasketOptionsHelper::TBasketOptionsHelper(TBasket& basket, const TSettings& settings,
                                           const TCountries& countries)
    : FBasket(basket),
      FSettings(settings),
      FPortal(settings, Variables::xmlPortal),
      FCountry(countries.HasCountry(BillingCountryOf(basket))
                   ? &countries.GetCountry(BillingCountryOf(basket))
                   : nullptr),
      FModules(FPortal.GetEnabledPortalModules()) {}

TDeliveryOptions TBasketOptionsHelper::PossibleDeliveries() const {
  const auto isAllowed = [this](TDeliveryOption delivery) {
    return !FCountry || FCountry->AllowedDeliveries.Contains(delivery);
  };
  TDeliveryOptions possible;
  if (FModules.contains(pmHome) && isAllowed(doHome)) possible.Add(doHome);
  if (FModules.contains(pmShop) && isAllowed(doShop) && !FBasket.GetBulky()) possible.Add(doShop);
  return possible;
}

void TBasketOptionsHelper::SettleDeliveryAndTransfer() {
  const TDeliveryOptions deliveries = PossibleDeliveries();
  if (deliveries.IsEmpty()) return;
  FBasket.SetDelivery(Choose(FBasket.GetDelivery(), deliveries, {doShop, doHome}));

  // A disc is handed in at a shop, and the order is collected there.
  TTransferOptions transfers{toOnline};
  if (FModules.contains(pmBurning) && FBasket.GoesToShop()) transfers.Add(toCD);
  FBasket.SetTransfer(Choose(FBasket.GetTransfer(), transfers, {toOnline}));
}

bool TBasketOptionsHelper::IsOffered(const TPayment& payment) const {
  const TPaymentOption option = payment.GetId();
  if (option == poInvoice && FCountry && !FCountry->InvoiceAllowed) return false;
  // Their requests name euros, whatever the prices are in.
  if (TPaymentOptionHelper::IsPaidOnline(option) && FSettings.GetCurrencyId() != "EUR") return false;
  if (option == poKlarna &&
      (FBasket.GetSplitGroupsCount() > 1 || !FindKlarnaCountry(BillingCountryOf(FBasket))))
    return false;
  if (FBasket.GetSplitGroupsCount() == 0) return payment.GetShowOnEmptyBasket();
  const int amount = BasketPricing::AmountToPay(FBasket), limit = payment.GetMaxBasketValue();
  return amount >= payment.GetMinBasketValue() && (limit == -1 || amount <= limit);
}

TPaymentOptions TBasketOptionsHelper::PossiblePayments() const {
  // No provider takes nothing, and an invoice over nothing is no risk.
  if (FBasket.GoesHome() && FBasket.GetSplitGroupsCount() > 0 && BasketPricing::AmountToPay(FBasket) == 0)
    return {poInvoice};
  const TPayments payments = FPortal.GetPaymentMethods();
  TPaymentOptions possible;
  if (FBasket.GoesToShop() && FModules.contains(pmShop)) possible.Add(poNone);
  if (FBasket.GoesHome())
    for (const auto& [option, payment] : payments.GetAll())
      if (IsOffered(*payment)) possible.Add(option);
  return possible;
}

TBasketOptionsRec TBasketOptionsHelper::GetBasketOptions() {
  SettleDeliveryAndTransfer();
  TDeliveryOptions deliveries = PossibleDeliveries();
  const TPaymentOptions payments = PossiblePayments();
  if (!deliveries.IsEmpty())
    FBasket.SetPayment(Choose(FBasket.GetPayment(), payments, {poNone, poInvoice, poKlarna, poPayPal}));

  const bool isOnDisc = FBasket.GetTransfer() == toCD;
  if (isOnDisc) deliveries.Remove(doHome);

  TBasketOptionsRec options;
  options.DeliveryChecked = FBasket.GetDelivery();
  options.TransferChecked = FBasket.GetTransfer();
  options.PaymentChecked = FBasket.GetPayment();
  options.CDInfoVisible = isOnDisc;
  options.BulkyMessageVisible = FModules.contains(pmShop) && FBasket.GetBulky();
  options.PickpointAddressVisible = FBasket.GoesToShop() && !isOnDisc;

  options.TransferVisibility = {toOnline};
  if (FModules.contains(pmBurning)) options.TransferVisibility.Add(toCD);
  if (FBasket.GoesHome()) options.TransferSelectability.Remove(toCD);
  options.DeliveryVisibility = options.DeliverySelectability = deliveries;
  if (options.BulkyMessageVisible) options.DeliveryVisibility.Add(doShop);
  options.PaymentVisibility = payments;
  options.PaymentMissing = payments.IsEmpty() && FBasket.GetSplitGroupsCount() > 0;
  options.CanBuy = FBasket.GetProjectReferencesCount() > 0 && !options.PaymentMissing;
  return options;
}

void TBasketOptionsHelper::CheckOptionsExist() const {
  if (FBasket.GetSplitGroupsCount() > 0 && PossibleDeliveries().IsEmpty())
    Raise(EInvalidReferenceData("No delivery-options possible"));
}
