#include "ordering/payment/KlarnaTypes.h"

#include "foundation/config/Payments.h"

TKlarnaConfig GetKlarnaConfig(const TPayment& entry) {
  const TKlarnaMode mode = entry.GetItem("mode") == "testdrive" ? klmTestdrive : klmLive;
  const auto setting = [&](const char* name) {
    return entry.GetItem(QString(mode == klmTestdrive ? "testdrive" : "live") + name);
  };
  return {.MerchantId = setting("merchantid"),
          .SharedSecret = setting("sharedsecret"),
          .Url = setting("url"),
          .Host = setting("host"),
          .ConfirmationUri = setting("confirmationuri"),
          .PushUri = setting("pushuri"),
          .ValidationUri = setting("validationuri"),
          .Mode = mode};
}
