#include "basket/context/DisplayContent.h"

#include "platform/text/Format.h"

void TShoppingBasketDisplayGroup::AddItem(const TShoppingBasketDisplayItem& item) {
  if (item.Id.isEmpty() || FItems.Contains(item.Id))
    Raise(EKeyException(Format("Die Liste enthält bereits ein Item mit der Id %s", {item.Id}),
                        TKeyName(item.Id)));
  FItems.Add(item.Id, item);
}

void TShoppingBasketDisplayContent::AddGroup(const TShoppingBasketDisplayGroup& group) {
  const QString& id = group.GetGroupID();
  if (FGroups.Contains(id))
    Raise(
        EKeyException(Format("Die Liste enthält bereits ein Group-Item mit der Id %s", {id}), TKeyName(id)));
  FGroups.Add(id, group);
}

QList<TShoppingBasketDisplayItem> TShoppingBasketDisplayContent::GetItems() const {
  QList<TShoppingBasketDisplayItem> items;
  for (const QString& groupId : FGroups.Keys()) {
    const TShoppingBasketDisplayGroup& group = GetGroup(groupId);
    for (const QString& id : group.GetItemKeysOrdered()) items << group.GetItem(id);
  }
  return items;
}

const TShoppingBasketDisplayItem* TShoppingBasketDisplayContent::ItemById(const QString& itemId) const {
  for (const QString& groupId : FGroups.Keys())
    if (const auto* item = GetGroup(groupId).FindItem(itemId)) return item;
  return nullptr;
}
