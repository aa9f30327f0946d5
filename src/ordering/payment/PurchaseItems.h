#pragma once

#include <QString>

#include <vector>

class TBasket;
class TSettings;

/// A line of what a payment provider is asked to charge.
struct TPurchaseItem {
  QString Reference, Name;  ///< the name may have several lines
  int Quantity = 1;
  int UnitPrice = 0;  ///< gross, in hundredths; a voucher's is below 0
  int TaxRate = 0;    ///< in hundredths of a percent
};

/// Of a priced basket, over all its sub-orders: the projects with their accessories, then delivery and
/// handling where the portal charges them, then the voucher.
std::vector<TPurchaseItem> PurchaseItemsOf(const TBasket& basket, const TSettings& settings);
