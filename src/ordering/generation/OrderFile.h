#pragma once

#include "basket/model/Basket.h"

/// The file ".INF", which tells production about one sub-order: who ordered, how it is paid and delivered,
/// and every line of the invoice. Basket and settings must outlive it.
namespace OrderGeneration {

class TOrderFile : public TLoggedInterfacedObject {
  LOGGED_CLASS(TOrderFile)
 public:
  TOrderFile(const TBasket& basket, const TSettings& settings, const TDispatchInfo& dispatchInfo)
      : FBasket(basket), FSettings(settings), FDispatchInfo(dispatchInfo) {}

  /// Saves it under each of the names. Raises EWriteException.
  void Generate(const QStringList& filenames, int splitGroupIndex) const;

 private:
  const TBasket& FBasket;
  const TSettings& FSettings;
  const TDispatchInfo FDispatchInfo;
};

/// A sticker's order number ends with two characters from the name of its cut mark's picture; empty without
/// one. Raises EFileException.
QString GetForeignSuffix(const QString& pageDocument);

}  // namespace OrderGeneration
