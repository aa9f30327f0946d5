#pragma once

#include "platform/xml/Xml.h"

#include <QStringList>

#include <vector>

/// The pack and the paper of a project that is sold in packs: what the catalogue offers for the article of
/// Variables::Select, what is chosen, and what that costs.
class TAdditivesChoice {
 public:
  struct TOffer {
    QString Id, Caption, Picture;
    QStringList Lines;
    bool IsSpecified = false;  ///< without, it has neither texts nor a price
  };

  /// Begins with the project's choice, or the catalogue's where that is not on offer.
  explicit TAdditivesChoice(const TXmlDocument& project);

  std::vector<TOffer> Quantities() const;
  std::vector<TOffer> Surfaces() const;
  /// Of one pack, in hundredths.
  int Price() const { return PriceWith(SurfaceType); }
  int PriceWith(const QString& surface) const;
  /// Into the additives that the project has; it gains none.
  void SaveAdditives(TXmlDocument& project) const;

  /// Ids of items. The surface is empty for a product without that choice.
  QString QuantityType, SurfaceType;

 private:
  bool FShowsDimSurface = false;
  QStringList FOtherNames, FOtherValues;  ///< what the price may depend on, too
};
