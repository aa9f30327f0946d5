#pragma once

#include <QString>

#include <optional>

/// Choices that the portal's data names and the basket keeps.

/// How a basket is paid. Codes: "", "NONE" (at the counter), "INVOICE", "KLARNA", "PAYPAL".
enum TPaymentOption { poUnknown, poNone, poInvoice, poKlarna, poPayPal };

namespace TPaymentOptionHelper {
QString ToString(TPaymentOption option);
/// Ignores case; any other text is poUnknown.
TPaymentOption Parse(const QString& text);
QString ToDisplayString(TPaymentOption option);
QString ToKavString(TPaymentOption option);    ///< for the order service
QString ToLaborString(TPaymentOption option);  ///< for the order file
/// Whether a provider takes the money before the order is sent, and has to give it back when the order fails.
bool IsPaidOnline(TPaymentOption option);
}  // namespace TPaymentOptionHelper

/// How a basket is divided into sub-orders. Codes: "NONE", "PRODUCTGROUP", "VAT".
enum TBasketGroupSplitting { bgsNone, bgsProductGroup, bgsVat };

namespace TBasketGroupSplittingHelper {
QString ToString(TBasketGroupSplitting splitting);
/// Exactly one of the codes, else nothing.
std::optional<TBasketGroupSplitting> TryParse(const QString& text);
}  // namespace TBasketGroupSplittingHelper

/// What the portal says about one way of delivery.
struct TDispatchInfo {
  QString PortalId, DealerId;
  bool HasHandling = false, HasDelivery = false;
  bool operator==(const TDispatchInfo&) const = default;
};
