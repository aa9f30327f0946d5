#pragma once

#include "foundation/core/Exceptions.h"

class TPayment;

enum TKlarnaMode { klmLive, klmTestdrive };

struct TKlarnaConfig {
  QString MerchantId, SharedSecret;
  QString Url;   ///< of Klarna's order service
  QString Host;  ///< for the header of that name
  QString ConfirmationUri, PushUri, ValidationUri;
  TKlarnaMode Mode = klmLive;
};

/// Of the entry's mode, where any but "testdrive" is live. Raises EKeyNotFoundException.
TKlarnaConfig GetKlarnaConfig(const TPayment& entry);

/// Addresses at which nobody answers. The checkout's links lead there, and the program takes them as
/// requests.
namespace KlarnaMarkers {
constexpr char BackToStore[] = "http://back-to-store.invalid/", Terms[] = "http://terms.invalid/",
               Checkout[] = "https://checkout.invalid/";
}

EXCEPTION_CLASS(EKlarnaRequestBuilderError, ESystemException);
EXCEPTION_CLASS(EKlarnaOrderCreationFailed, ESystemException);
EXCEPTION_CLASS(EKlarnaObtainingCheckoutSnippetFailed, ESystemException);
EXCEPTION_CLASS(EKlarnaUnexpectedRestResponse, ESystemException);
EXCEPTION_CLASS(EKlarnaOrderNotYetCreated, ESystemException);
EXCEPTION_CLASS(EKlarnaException, ESystemException);
