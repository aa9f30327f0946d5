#pragma once

#include "sampleshop/Purchases.h"
#include "sampleshop/Routes.h"
#include "sampleshop/Service.h"

#include <mutex>

class TXmlDocument;

/// Takes orders. Each is a folder below "Orders" with its document, its state and, in "Files", what was sent.
class TOrderService : public TShopService {
 public:
  struct TOrder {
    QString Id, Transmitted;
    QString State;  ///< "incomplete", "waiting for release", "accepted" or "cancelled"
    bool IsSplit = false;
    QString Folder;  ///< with a trailing slash

    std::shared_ptr<TXmlDocument> Document() const;
    QString File(const QString& name) const { return Folder + "Files/" + name; }
  };

  TOrderService(const TShop& shop, TRoutes& routes, TPurchases& purchases);

  std::vector<TOrder> Orders() const;  ///< the oldest first

 private:
  /// Refuses an order that is paid online, unless its purchase has enough left for it.
  void CheckPayment(TXmlNode basket) const;
  void Create(TCall& call);
  void Receive(TCall& call, const TUpload& upload);
  void TellStatus(TCall& call) const;
  void Release(TCall& call);
  void Cancel(TCall& call);
  void CancelPayment(TCall& call);

  /// Find refuses an order that the shop does not have.
  TOrder Find(const QString& id) const;
  TOrder Find(const QString& id, const QString& transmitted) const;

  const QString FFolder;
  TPurchases& FPurchases;
  mutable std::recursive_mutex FLock;
};
