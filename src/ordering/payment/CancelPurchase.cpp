#include "ordering/payment/CancelPurchase.h"

#include "basket/context/ShoppingBasketModel.h"
#include "ordering/transfer/AbortRequest.h"
#include "ordering/transfer/TransferMessages.h"
#include "shell/state/Variables.h"

void CancelPurchase(const IShoppingBasketModel& model, const std::function<void(const QString& left)>& tell) {
  const TAbortRequest never;
  TKavOrder kavOrder(model.GetBasket(), model.GetSettings(), never);
  const TOrderCancellation cancellation = CancelNotedOrders(model.GetBasket(), kavOrder);
  tell(CancellationTexts::Open(cancellation) +
       CancellationTexts::Refused(cancellation, {model.GetSettings(), Variables::xmlPortal}));
  ForgetRefused(model.GetBasket(), cancellation);
}
