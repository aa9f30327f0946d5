/*
 * Copies sub-orders and their lines. A group owns its lines as copies with itself as parent, so
 * groups never share one.
 */
#include "basket/model/BasketSplitGroup.h"

void TBasketSplitItem::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBasketSplitItem&>(source);
  auto update = BeginEvent();
  SetID(other.FID);
  SetFileID(other.FFileID);
  SetQuantity(other.FQuantity);
  SetUnitGross(other.FUnitGross);
  SetUnitNet(other.FUnitNet);
  SetUnitVat(other.FUnitVat);
  SetTotalGross(other.FTotalGross);
  SetTotalNet(other.FTotalNet);
  SetTotalVat(other.FTotalVat);
  SetVatRate(other.FVatRate);
  SetIsCrossselling(other.FIsCrossselling);
  SetForeign(other.FForeign);
  SetDescription(other.FDescription);
  update.EndEvent();
}

void TBasketSplitGroup::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBasketSplitGroup&>(source);
  // Otherwise ClearItems would empty the list that is copied below.
  if (&other == this) return;
  auto update = BeginEvent();
  SetTotalGross(other.FTotalGross);
  SetTotalNet(other.FTotalNet);
  SetTotalVat(other.FTotalVat);
  SetVatRate(other.FVatRate);
  SetGroupID(other.FGroupID);
  SetHandlingCost(other.FHandlingCost);
  SetDeliveryCost(other.FDeliveryCost);
  // ClearItems tells no change, and AddItem does so only per added line. When three lines are
  // replaced by none, this call alone reports it.
  if (!FItems.empty()) Change();
  ClearItems();
  for (const auto& item : other.FItems) AddItem(*item);
  update.EndEvent();
}

void TBasketSplitGroup::AddItem(const TBasketSplitItem& item) {
  auto update = BeginEvent();
  auto copy = std::make_unique<TBasketSplitItem>(this);
  copy->Assign(item);
  FItems.push_back(std::move(copy));
  Change();
  update.EndEvent();
}
