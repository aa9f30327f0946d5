#include "foundation/config/PortalTypes.h"

#include "platform/text/Text.h"

#include <array>

namespace {

// In the order of the enumerations.
constexpr std::array<const char*, 5> PaymentCodes = {"", "NONE", "INVOICE", "KLARNA", "PAYPAL"};
constexpr std::array<const char*, 3> SplittingCodes = {"NONE", "PRODUCTGROUP", "VAT"};

}  // namespace

QString TPaymentOptionHelper::ToString(TPaymentOption option) { return PaymentCodes.at(option); }

TPaymentOption TPaymentOptionHelper::Parse(const QString& text) {
  for (size_t code = 0; code < PaymentCodes.size(); ++code)
    if (SameText(text, QString(PaymentCodes[code]))) return static_cast<TPaymentOption>(code);
  return poUnknown;
}

QString TBasketGroupSplittingHelper::ToString(TBasketGroupSplitting splitting) {
  return SplittingCodes.at(splitting);
}

std::optional<TBasketGroupSplitting> TBasketGroupSplittingHelper::TryParse(const QString& text) {
  for (size_t code = 0; code < SplittingCodes.size(); ++code)
    if (text == SplittingCodes[code]) return static_cast<TBasketGroupSplitting>(code);
  return std::nullopt;
}
