#pragma once

#include <QString>

#include <vector>

class TBasket;

/// A line of what a payment provider is asked to charge.
struct TPurchaseItem {
  QString Reference, Name;  ///< the name may have several lines
  int Quantity = 1;
  int UnitPrice = 0;  ///< gross, in hundredths; a voucher's is below 0
  int TaxRate = 0;    ///< in hundredths of a percent
};

/// Of a priced basket, over all its sub-orders: the projects with their accessories, then shipping or
/// handling, then the voucher: together what the customer pays.
std::vector<TPurchaseItem> PurchaseItemsOf(const TBasket& basket);
