#include "ordering/payment/PayPalTypes.h"

#include "foundation/config/Payments.h"

TPayPalConfig GetPayPalConfig(const TPayment& entry) {
  const bool isSandbox = entry.GetItem("mode") == "sandbox";
  const QString prefix = isSandbox ? "sandbox" : "live";
  const QString usualUrl = isSandbox ? "https://api-m.sandbox.paypal.com" : "https://api-m.paypal.com";
  return {.ApiKey = entry.GetItem(prefix + "clientid"),
          .SharedSecret = entry.GetItem(prefix + "sharedsecret"),
          .CallbackUri = entry.GetItem("callbackuri"),
          .CancelUri = entry.GetItem("canceluri"),
          .Mode = isSandbox ? ppmSandbox : ppmLive,
          .WebProfileId = entry.GetItem(prefix + "profileid"),
          .Url = entry.HasItem(prefix + "url") ? entry.GetItem(prefix + "url") : usualUrl};
}
