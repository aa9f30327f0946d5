#pragma once

#include "sampleshop/Page.h"

#include <vector>

/// What the stand-ins for both payment providers share: the bill, and how it is shown.

struct TBillItem {
  QString Name;
  qint64 Quantity = 0, UnitPrice = 0;  ///< in hundredths
};
using TBill = std::vector<TBillItem>;

qint64 SumOf(const TBill& bill);
QString Euros(qint64 hundredths);  ///< "39,90 €"

/// The bill beside what the customer can do about it, which is HTML.
TShopPage PaymentPage(const QString& title, const TBill& bill, const QString& choices);

/// One that nobody can guess.
QString NewPaymentId(const QString& prefix);
