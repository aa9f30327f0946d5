#include "foundation/config/PortalTypes.h"

#include "platform/text/Text.h"

#include <array>

namespace {

struct TPaymentRow {
  const char *Code, *DisplayName, *OfService, *OfLabor;
  bool IsPaidOnline;
};

// In the order of the enumerations.
constexpr std::array<TPaymentRow, 5> Payments = {{{"", "Unbekannte Zahlungsart", "", "IN", false},
                                                  {"NONE", "an der Kasse zahlen", "IN", "IN", false},
                                                  {"INVOICE", "Rechnung", "IN", "IN", false},
                                                  {"KLARNA", "Klarna", "KL", "KL", true},
                                                  {"PAYPAL", "PayPal", "PPAC", "PP", true}}};
constexpr std::array<const char*, 3> SplittingCodes = {"NONE", "PRODUCTGROUP", "VAT"};

}  // namespace

QString TPaymentOptionHelper::ToString(TPaymentOption option) { return Payments.at(option).Code; }
QString TPaymentOptionHelper::ToDisplayString(TPaymentOption option) {
  return Payments.at(option).DisplayName;
}
QString TPaymentOptionHelper::ToKavString(TPaymentOption option) { return Payments.at(option).OfService; }
QString TPaymentOptionHelper::ToLaborString(TPaymentOption option) { return Payments.at(option).OfLabor; }
bool TPaymentOptionHelper::IsPaidOnline(TPaymentOption option) { return Payments.at(option).IsPaidOnline; }

TPaymentOption TPaymentOptionHelper::Parse(const QString& text) {
  for (size_t option = 0; option < Payments.size(); ++option)
    if (SameText(text, QString(Payments[option].Code))) return static_cast<TPaymentOption>(option);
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
