#pragma once

#include "ordering/upload/KavOrderTypes.h"

class TBasket;
class TSettings;

/// The document with which a sub-order is announced to the order service: who orders what at which price, how
/// it is paid and delivered, and which files will follow. It is only sent, never stored.
class TRestOrderFileBuilder {
 public:
  explicit TRestOrderFileBuilder(const TSettings& settings) : FSettings(settings) {}

  /// Of a priced basket. Raises EXmlException.
  QString Generate(const OnlineTransfer::TOrderFiles& orderFiles, const TBasket& basket, int splitGroupIndex,
                   const QString& paymentId) const;

 private:
  const TSettings& FSettings;
};
