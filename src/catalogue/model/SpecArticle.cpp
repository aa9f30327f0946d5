#include "catalogue/model/SpecArticle.h"

#include "platform/text/Format.h"

std::shared_ptr<const TSpecDescription> TSpecArticle::GetDescription(TTileType tileType) const {
  const auto* description = FDescriptions.Find(tileType);
  return description ? *description : nullptr;
}

void TSpecArticle::AddDescription(TTileType tileType, std::shared_ptr<const TSpecDescription> description) {
  if (HasDescription(tileType))
    Raise(
        EKeyDuplicatedException(Format("Description for TileType \"%d\" already exists.", {qint64(tileType)}),
                                TKeyName(KeyText(tileType))));
  FDescriptions.Add(tileType, std::move(description));
}
