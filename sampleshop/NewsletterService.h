#pragma once

#include "sampleshop/Journal.h"
#include "sampleshop/Service.h"

/// Notes in "Newsletter.txt" who wants the newsletter, whether asked by an address or by a form.
class TNewsletterService : public TShopService {
 public:
  TNewsletterService(const TShop& shop, TRoutes& routes);
  QByteArrayList Subscribers() const { return FSubscribers.Lines(); }

 private:
  void Subscribe(TCall& call);

  TJournal FSubscribers;
};
