#pragma once

#include "catalogue/model/ReferenceData.h"
#include "foundation/config/PortalTypes.h"
#include "foundation/core/Exceptions.h"

/// Choices of the customer, and the codes by which the basket's file, orders and services know them.

using TPaymentOptions = TEnumSet<TPaymentOption>;

/// How the photos travel.
enum TTransferOption { toUnknown, toOnline, toCD };
using TTransferOptions = TEnumSet<TTransferOption>;

namespace TTransferOptionHelper {
TTransferOption Parse(const QString& text);  ///< its case counts; toUnknown for another text
QString ToString(TTransferOption option);
}  // namespace TTransferOptionHelper

enum TSalutation { sltMr, sltMrs, sltCompany };

/// Loyalty programmes.
enum TBonusSystemId { bsiNone, bsiPointBack, bsiPointbackAT, bsiVelunis, bsiTamborin };

namespace TBonusSystemIdHelper {
TBonusSystemId Parse(const QString& text);  ///< its case counts; raises EConversionError for another text
QString ToString(TBonusSystemId id);
QString ToOrderString(TBonusSystemId id);  ///< as orders name it
}  // namespace TBonusSystemIdHelper

/// The customer's loyalty card.
struct TBonusSystem {
  TBonusSystemId Id = bsiNone;
  QString CardId;
  bool operator==(const TBonusSystem&) const = default;
};

/// A sub-order that was generated.
struct TOrderSplitGroupInfo {
  QString Identifier;  ///< of the sub-order
  int SplitGroupIndex = 0;
};

/// The archive of an order for a disc is not what it should be.
EXCEPTION_CLASS(EArchiveValidationError, ESourceException);

/// What the basket's window offers: the options that it shows, those of them that can be chosen, and the
/// chosen ones.
struct TBasketOptionsRec {
  TDeliveryOptions DeliveryVisibility;
  TTransferOptions TransferVisibility;
  TPaymentOptions PaymentVisibility;
  TDeliveryOptions DeliverySelectability{doUnknown, doHome, doShop};
  TTransferOptions TransferSelectability{toUnknown, toOnline, toCD};
  TDeliveryOption DeliveryChecked = doUnknown;
  TTransferOption TransferChecked = toUnknown;
  TPaymentOption PaymentChecked = poUnknown;
  bool PickpointAddressVisible = false, CDInfoVisible = false, BulkyMessageVisible = false;
  bool PaymentMissing = false;  ///< the portal has none for what is in the basket
  bool CanBuy = false;
};
