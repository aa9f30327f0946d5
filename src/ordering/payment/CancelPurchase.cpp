#include "ordering/payment/CancelPurchase.h"

#include "basket/context/ShoppingBasketModel.h"
#include "ordering/payment/KlarnaManager.h"
#include "ordering/transfer/AbortRequest.h"
#include "ordering/transfer/TransferMessages.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

void CancelPurchase(const IShoppingBasketModel& model, const std::function<void(const QString& left)>& tell) {
  const TAbortRequest never;
  TKavOrder kavOrder(model.GetBasket(), model.GetSettings(), never);
  const TOrderCancellation cancellation = CancelNotedOrders(model.GetBasket(), kavOrder);
  const TPortalXmlHelper portal(model.GetSettings(), Variables::xmlPortal);
  tell(CancellationTexts::PaymentCancelled(cancellation) + CancellationTexts::Open(cancellation, portal) +
       CancellationTexts::Refused(cancellation, portal));
  ForgetRefused(model.GetBasket(), cancellation);
}

bool WasPaid(const TNotedPayment& payment) try {
  // Any other provider names a payment only once it has been made.
  if (payment.Option != poKlarna) return false;
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  const auto entry =
      TPortalXmlHelper(settings, Variables::xmlPortal).GetPaymentMethods().GetPayment(poKlarna);
  return !entry || TKlarnaManager(settings, GetKlarnaConfig(*entry)).IsBought(payment.Id);
} catch (const std::exception& error) {
  LogExceptAction("CancelPurchase", "WasPaid", error, eaRemoved, {}, llWarn);
  return true;
}
