#pragma once

#include "basket/model/Basket.h"

#include <vector>

enum TInvoiceLineKind { ilkArticle, ilkCrossselling, ilkHandling, ilkDelivery, ilkVoucher };

struct TInvoiceLine {
  TInvoiceLineKind Kind = ilkArticle;
  QString Article, Foreign, Description;
  int Value = 0;  ///< of one piece, in hundredths
  int Vat = 0;    ///< the rate, in hundredths of a percent
  int Quantity = 1;
  QString ProjectId = {};                      ///< of articles and cross-sellings
  QString VoucherType = {}, VoucherCode = {};  ///< of the voucher
};

/// What a sub-order charges. The order file and the order service are told the same.
struct TInvoice {
  std::vector<TInvoiceLine> Lines;  ///< what is ordered, then handling, delivery and voucher where they apply
  int Total = 0;
};

/// Of a priced basket. Raises EProjectNoArticlesFound, and for a cross-selling line that cannot be one
/// EInvalidParentException or ESplitItemConvertError.
TInvoice InvoiceOf(const TBasket& basket, int splitGroupIndex, const TDispatchInfo& dispatch);

/// Whether an order names the customer's loyalty card, and an address other than that of the bill.
bool OrderNamesBonusCard(const TBasket& basket);
bool OrderNamesDeliveryAddress(const TBasket& basket);

/// The basket's entry for a line, with its project loaded. Raises EOrderGenerationError.
const TProjectReference& LoadedProjectOf(const TBasket& basket, const QString& projectId);
