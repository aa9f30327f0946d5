#include "catalogue/model/SpecProduct.h"

const QString& TSpecAdditives::GetItems(const QString& groupId, const QString& itemId) const {
  return FItems.Get(groupId.toLower() + ';' + itemId);
}

void TSpecAdditives::AddItem(const TSpecAdditivesEntry& item) {
  const QString groupId = item.GroupId.toLower();
  FItems.Add(groupId + ';' + item.ItemId, item.ItemDescription);
  FDisplayNames.Set(groupId, item.DisplayName);
}
