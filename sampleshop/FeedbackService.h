#pragma once

#include "sampleshop/Service.h"

#include <QStringList>

#include <mutex>

/// Unpacks each feedback into a numbered folder below "Feedback".
class TFeedbackService : public TShopService {
 public:
  TFeedbackService(const TShop& shop, TRoutes& routes);
  /// The folders, the oldest first, with a trailing slash.
  QStringList Received() const;

 private:
  void Receive(TCall& call, const TUpload& upload);

  const QString FFolder;
  std::mutex FLock;
};
