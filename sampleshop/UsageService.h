#pragma once

#include "sampleshop/Journal.h"
#include "sampleshop/Service.h"

/// Answers the question whether the shop can be reached, and notes usage events in "Events.jsonl".
class TUsageService : public TShopService {
 public:
  TUsageService(const TShop& shop, TRoutes& routes);
  /// One JSON object each.
  QByteArrayList Events() const { return FEvents.Lines(); }

 private:
  void Receive(TCall& call);

  TJournal FEvents;
};
