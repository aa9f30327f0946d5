#pragma once

#include "foundation/core/Dictionary.h"
#include "foundation/core/EnumTools.h"

#include <QImage>

/// The basket as its window lists it: a group for each sub-order, an item for each line, every text ready to
/// be shown. Lines of a text are separated by CR.

enum TBasketItemTypes {
  bitItem,
  bitGroup,
  bitHint,
  bitCrossselling,
  bitSum,
  bitDelivery,
  bitHandling,
  bitBonus,
  bitVoucher,
  bitOutOfReach  ///< a project that cannot be ordered now
};

enum TBasketVisibleElements { bveCrossselling, bveQuantity, bveProjectTitle };
using TBasketVisibleElement = TEnumSet<TBasketVisibleElements>;
enum TBasketEnabledButtons { bebCrossselling, bebQuantityPlus, bebQuantityMinus };
using TBasketEnabledButton = TEnumSet<TBasketEnabledButtons>;
enum TBasketItemActions { biaEdit, biaPreview, biaDelete, biaCrossselling, biaBonusRemove };
using TBasketItemAction = TEnumSet<TBasketItemActions>;

struct TShoppingBasketDisplayItem {
  QString Id;  ///< by which the window tells what was clicked
  TBasketItemTypes ItemType = bitItem;
  QString ProjectId;
  /// Of the article, or of the cross-selling entry. Of what is out of reach only such an entry has one, when
  /// it alone stands in the way.
  QString ItemId;
  QString Description, ProjectTitle, CrosssellingCaption;
  QString QuantityCaption, PriceCaption, TotalCaption;
  TBasketItemAction ItemActions;
  TBasketVisibleElement VisibleElements;
  TBasketEnabledButton EnabledButtons;
  QImage Preview;  ///< null without one

  bool operator==(const TShoppingBasketDisplayItem&) const = default;
};

class TShoppingBasketDisplayGroup {
 public:
  explicit TShoppingBasketDisplayGroup(const QString& groupId) : FGroupID(groupId) {}

  const QString& GetGroupID() const { return FGroupID; }
  const QList<QString>& GetItemKeysOrdered() const { return FItems.Keys(); }
  const TShoppingBasketDisplayItem& GetItem(const QString& id) const { return FItems.Get(id); }
  const TShoppingBasketDisplayItem* FindItem(const QString& id) const { return FItems.Find(id); }
  /// Raises EKeyException for an id that is empty or there already.
  void AddItem(const TShoppingBasketDisplayItem& item);

 private:
  QString FGroupID;
  TDictionary<QString, TShoppingBasketDisplayItem> FItems;
};

class TShoppingBasketDisplayContent {
 public:
  const QList<QString>& GetGroupKeysOrdered() const { return FGroups.Keys(); }
  const TShoppingBasketDisplayGroup& GetGroup(const QString& id) const { return FGroups.Get(id); }
  /// Raises EKeyException for an id that is there already.
  void AddGroup(const TShoppingBasketDisplayGroup& group);

  /// The items of all groups, from the top.
  QList<TShoppingBasketDisplayItem> GetItems() const;
  /// Null when there is none.
  const TShoppingBasketDisplayItem* ItemById(const QString& itemId) const;

  QString TotalCaption;
  bool IsVoucherActive = false;  ///< and worth something: one that is not makes way for another

 private:
  TDictionary<QString, TShoppingBasketDisplayGroup> FGroups;
};
