#pragma once

#include "foundation/core/Entity.h"
#include "foundation/core/EntityValue.h"

/// The basket as it is ordered: divided into sub-orders, each with its lines and prices. Amounts are
/// hundredths of the currency unit, rates hundredths of a percent.

class TBasketSplitItem : public TChildEntity {
  LOGGED_CLASS(TBasketSplitItem)
  ENTITY_VALUE(QString, FileID)  ///< of the project
  ENTITY_VALUE(int, Quantity)
  ENTITY_VALUE(QString, ID)  ///< of the article, or of the additional article that the customer took along
  ENTITY_VALUE(bool, IsCrossselling)
  ENTITY_VALUE(int, TotalGross)
  ENTITY_VALUE(int, VatRate)
  ENTITY_VALUE(int, TotalVat)
  ENTITY_VALUE(int, TotalNet)
  ENTITY_VALUE(int, UnitVat)
  ENTITY_VALUE(int, UnitNet)
  ENTITY_VALUE(int, UnitGross)
  ENTITY_VALUE(QString, Foreign)
  ENTITY_VALUE(QString, Description)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
};

class TBasketSplitGroup : public TChildEntity {
  LOGGED_CLASS(TBasketSplitGroup)
  ENTITY_VALUE(QString, GroupID)
  ENTITY_VALUE(int, HandlingCost)
  ENTITY_VALUE(int, DeliveryCost)
  ENTITY_VALUE(int, TotalGross)
  ENTITY_VALUE(int, VatRate)
  ENTITY_VALUE(int, TotalVat)
  ENTITY_VALUE(int, TotalNet)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;

  TBasketSplitItem& GetItem(int index) const { return *FItems.at(index); }
  int GetItemsCount() const { return static_cast<int>(FItems.size()); }
  void AddItem(const TBasketSplitItem& item);  ///< adds a copy
  void ClearItems() { FItems.clear(); }        ///< tells no change

 private:
  std::vector<std::unique_ptr<TBasketSplitItem>> FItems;
};
