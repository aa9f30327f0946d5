#pragma once

#include "sampleshop/PaymentPages.h"
#include "sampleshop/Purchases.h"

#include <QJsonObject>

#include <map>

/// Stands in for Klarna Checkout below "/klarna": the three calls for an order, and the checkout that its
/// snippet loads. It forgets its orders when the shop ends; what was bought stays among the purchases.
class TKlarnaService : public TShopService {
 public:
  TKlarnaService(const TShop& shop, TRoutes& routes, TPurchases& purchases);

 private:
  struct TOrder {
    QJsonObject Document;
    TBill Bill;
    bool IsBought = false;
  };

  void CheckCall(const TCall& call) const;
  TOrder& OrderOf(const TCall& call);
  void Create(TCall& call);
  void Fetch(TCall& call);
  void Update(TCall& call);
  void ShowCheckout(TCall& call);
  void Buy(TCall& call);

  TPurchases& FPurchases;
  std::map<QString, TOrder> FOrders;
  std::mutex FLock;
};
