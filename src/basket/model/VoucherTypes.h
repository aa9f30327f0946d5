#pragma once

#include "catalogue/model/ProductTypes.h"

#include <QList>

/// Vouchers. Amounts are hundredths of the currency unit, rates hundredths of a percent.

/// What a voucher is restricted to; without an id, every article of the group.
struct TVoucherArticle {
  TProductGroup GroupId = prgDigitalPhotoBook;
  QString Id;
  bool operator==(const TVoucherArticle&) const = default;
};

/// A voucher as the shop's service described it.
struct TVoucherInfo {
  QString Encrypted;  ///< the service's answer as it came; the basket's file keeps it
  QString Reply;      ///< "VALID", or why not
  bool Active = false;
  QString Code;
  QString Typ;    ///< "VAE", an amount, or "PCT", a part of the price
  int Value = 0;  ///< hundredths of the one or the other
  int BasketMinValue = 0, BasketMinPositions = 0, BasketPosition = 0;
  QString Resellerid, Foreignid;
  bool ShippingCharges = false, HandlingCharges = false;  ///< whether it pays for them, too
  QString Description;
  QString Pickpointid;  ///< the only shop that takes it; empty for any
  QList<TVoucherArticle> Articles;

  bool operator==(const TVoucherInfo&) const = default;
  bool IsArticleAllocated(TProductGroup product, const QString& article) const;
  /// What it takes off a total: never less than 0 or more than the total, whatever the service said.
  int CalcValue(int total) const;
};

/// What the voucher is worth for the present basket; an amount below 0 is taken off.
struct TVoucherValue {
  QString ResultCode;
  QString Hint;  ///< tells the customer why it is worth nothing
  int Value = 0;
  int VatRate = 0;
  bool operator==(const TVoucherValue&) const = default;
  bool IsValid() const { return ResultCode == QLatin1String("VoucherCodeValid"); }
};

/// The outcome of the voucher dialog.
struct TVoucherValidityInfo {
  bool Activate = false, Valid = false;
  QString Msg;
  bool PickpointChanged = false;
};

/// What the service wants to know before it describes a voucher.
struct TVoucherInput {
  QString code, customerZip, customerFirstname, customerLastname, customerStreet, customerEmail, portalId,
      portalDb, language;
};
