#pragma once

#include "basket/model/Basket.h"

/// A template of an address that cannot be filled in; its source is the template.
EXCEPTION_CLASS(ETrackingUrlReplaceError, ESourceException);
EXCEPTION_CLASS(EBasketIsEmpty, ESystemException);
EXCEPTION_CLASS(ETitleNotFound, ESystemException);

/// Tells the portal's conversion tracking what was ordered: the address that the customer's browser opens.
class TTrackingUrlHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TTrackingUrlHelper)

 public:
  /// The basket must be priced. Both must outlive it.
  TTrackingUrlHelper(const TSettings& settings, const TBasket& basket)
      : FSettings(settings), FBasket(basket) {}

  /// Empty when the portal tracks nothing, or the basket cannot be described. It holds the customer's data:
  /// keep it out of the log.
  QString GetTrackingUrl(const QString& orderIds) const;
  /// Fills "{TOTAL}", "{POSITIONS}" and the like. Raises ETrackingUrlReplaceError.
  QString ReplaceQueryParameters(const QString& queryString, const QString& orderIds) const;

 private:
  struct TItem {
    QString Product, Article, Foreign, Description;
    int Value = 0, Vat = 0, Quantity = 1;
  };
  using TItems = QList<TItem>;

  QString GetTitle() const;
  bool HasVoucher() const { return FBasket.GetVoucher().Active && FBasket.GetVoucherValue().IsValid(); }
  QString GetPositions() const;
  TItems GetOrderInformation() const;
  void AddProjectLines(TItems& items, const TBasketSplitItem& line) const;
  void AddCharge(TItems& items, const TBasketSplitGroup& subOrder) const;

  const TSettings& FSettings;
  const TBasket& FBasket;
};
