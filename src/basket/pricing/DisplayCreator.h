#pragma once

#include "basket/context/DisplayContent.h"
#include "basket/model/Basket.h"
#include "basket/pricing/PreviewCache.h"
#include "foundation/config/PortalTypes.h"

/// Turns a priced basket into the lines of its window. The amounts that they show add up to the total, and
/// that is what is charged.
class TShoppingBasketDisplayCreator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TShoppingBasketDisplayCreator)

 public:
  /// Raises EParamNotAssignedException without a catalogue.
  TShoppingBasketDisplayCreator(const TSettings& settings, std::shared_ptr<const TDefProductList> masterdata);

  /// Raises EProductMissing, and EProcessingException for all else.
  TShoppingBasketDisplayContent Get(const TBasket& basket, const TDispatchInfo& dispatchInfo);

  /// Tells the customer why a project cannot be ordered now.
  static QString OutOfReachText(const TBasketProjectReference& entry);

 private:
  using TItem = TShoppingBasketDisplayItem;
  using TGroup = TShoppingBasketDisplayGroup;

  TGroup GroupOf(const TBasket& basket, int index, const TDispatchInfo& dispatchInfo);
  void AddSimpleLine(TGroup& group, TBasketItemTypes type, int amount, const QString& text) const;
  void AddBonusCard(TGroup& group, const TBasket& basket) const;
  void AddCharge(TGroup& group, const TBasket& basket, const TBasketSplitGroup& subOrder,
                 const TDispatchInfo& dispatchInfo) const;

  TItem ResolveItem(const TBasket& basket, const TBasketSplitGroup& subOrder, const TBasketSplitItem& line);
  void DescribePrints(TItem& item, const TBasketSplitGroup& subOrder) const;
  void DescribeProject(TItem& item, const TBaseProject& project, const TDefProduct& product);
  void DescribeCrossselling(TItem& item, const TBaseProject& project);
  QString PriceText(int amount) const;

  const TSettings& FSettings;
  const std::shared_ptr<const TDefProductList> FMasterdata;
  TPreviewCache FPreviews;
};
