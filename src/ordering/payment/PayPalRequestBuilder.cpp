#include "ordering/payment/PayPalRequestBuilder.h"

#include "foundation/net/OrderedJson.h"
#include "platform/text/Format.h"

namespace {
constexpr char PayPalCurrency[] = "EUR";

QString PayPalAmount(qint64 hundredths) {
  return Format("%s%d.%.2d",
                {hundredths < 0 ? "-" : "", std::abs(hundredths) / 100, std::abs(hundredths) % 100});
}

QString PayPalItemName(const QString& name) {
  constexpr int longest = 127;
  if (name.size() <= longest) return name;
  return name.left(name[longest].isLowSurrogate() ? longest - 1 : longest);
}

TOrderedJson PayPalTransaction(const std::vector<TPurchaseItem>& items) {
  qint64 total = 0;
  std::vector<TOrderedJson> list;
  for (const TPurchaseItem& item : items) {
    total += qint64{item.UnitPrice} * item.Quantity;
    list.emplace_back()
        .Add("name", PayPalItemName(item.Name))
        .Add("price", PayPalAmount(item.UnitPrice))
        .Add("currency", PayPalCurrency)
        .Add("quantity", QString::number(item.Quantity));
  }
  TOrderedJson amount;
  amount.Add("total", PayPalAmount(total))
      .Add("currency", PayPalCurrency)
      .Add("details", TOrderedJson().Add("subtotal", PayPalAmount(total)).Add("tax", PayPalAmount(0)));
  return TOrderedJson().Add("amount", amount).Add("item_list", TOrderedJson().Add("items", list));
}
}  // namespace

QByteArray GetPayPalPaymentRequest(const TPayPalConfig& config, const std::vector<TPurchaseItem>& items) {
  TOrderedJson payment;
  payment.Add("intent", "authorize");
  if (!config.WebProfileId.isEmpty()) payment.Add("experience_profile_id", config.WebProfileId);
  return payment.Add("payer", TOrderedJson().Add("payment_method", "paypal"))
      .Add("transactions", std::vector{PayPalTransaction(items)})
      .Add("redirect_urls",
           TOrderedJson().Add("return_url", config.CallbackUri).Add("cancel_url", config.CancelUri))
      .ToBytes();
}
