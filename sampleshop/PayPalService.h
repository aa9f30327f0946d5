#pragma once

#include "sampleshop/PaymentPages.h"
#include "sampleshop/Purchases.h"

#include <QUrl>

#include <map>

/// Stands in for PayPal below "/paypal": the token, the creation and the execution of a payment, and the page
/// on which the customer approves it. It forgets its payments when the shop ends; what was executed stays
/// among the purchases.
class TPayPalService : public TShopService {
 public:
  TPayPalService(const TShop& shop, TRoutes& routes, TPurchases& purchases);

 private:
  struct TPendingPayment {
    TBill Bill;
    QUrl ReturnAddress, CancelAddress;
    QString PayerId = {};  ///< once it is approved
    bool IsToBeDeclined = false, IsExecuted = false;
  };

  void CheckToken(const TCall& call) const;
  TPendingPayment& PaymentOf(const TCall& call);
  void GiveToken(TCall& call);
  void Create(TCall& call);
  void Execute(TCall& call);
  void ShowApproval(TCall& call);
  void Approve(TCall& call);

  TPurchases& FPurchases;
  const QString FToken = NewPaymentId("TOKEN");
  std::map<QString, TPendingPayment> FPayments;
  std::mutex FLock;
};
