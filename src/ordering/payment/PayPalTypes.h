#pragma once

#include "foundation/core/Exceptions.h"
#include "ordering/payment/PayPalError.h"

class TPayment;

enum TPayPalMode { ppmLive, ppmSandbox };

struct TPayPalConfig {
  QString ApiKey;  ///< the client id
  QString SharedSecret, CallbackUri, CancelUri;
  TPayPalMode Mode = ppmLive;
  QString WebProfileId;
  QString Url;  ///< of PayPal's service
};

/// Of the entry's mode, where any but "sandbox" is live. Raises EKeyNotFoundException.
TPayPalConfig GetPayPalConfig(const TPayment& entry);

struct TPayPalErrorInfo {
  TPayPalError PayPalError = ppeUnknown;
  QString Msg = {}, Description = {}, Details = {};
};

/// PayPal has refused, or has answered what cannot be read.
class EPayPalFailure : public ESystemException {
 public:
  explicit EPayPalFailure(const TPayPalErrorInfo& info) : ESystemException(info.Msg), FInfo(info) {}
  const TPayPalErrorInfo& Info() const { return FInfo; }

 private:
  TPayPalErrorInfo FInfo;
};
