#include "ordering/payment/CancelPurchase.h"

#include "basket/context/ShoppingBasketModel.h"
#include "ordering/transfer/AbortRequest.h"
#include "ordering/upload/KavOrder.h"

void CancelPurchase(const IShoppingBasketModel& model, const QString& purchaseId) {
  const TAbortRequest never;
  TKavOrder(model.GetBasket(), model.GetSettings(), never)
      .CancelPayment(model.GetBasket().GetPayment(), purchaseId);
}
