#include "basket/account/KavResponse.h"

#include "foundation/core/EnumTools.h"

TKavApiError TKavApiErrorHelper::Parse(const QString& text) {
  static constexpr const char* codes[] = {"",
                                          "InvalidAccessKeyId",
                                          "InvalidParameter",
                                          "AccessDenied",
                                          "InvalidPortalId",
                                          "InvalidAmount",
                                          "InvalidAddress",
                                          "InvalidProductGroupId",
                                          "InvalidProduct",
                                          "InvalidOrderData",
                                          "InvalidCartData",
                                          "InvalidOrderBySchemaDefinition",
                                          "InvalidOrderNotFound",
                                          "InvalidPickpoint",
                                          "InvalidPickpointForOrder",
                                          "InvalidFilenameForOrder",
                                          "InvalidImageCountForOrder",
                                          "InvalidItemCountForOrder",
                                          "InvalidImageAmountForOrder",
                                          "InvalidFileForOrderProvided",
                                          "InvalidPayPalOrderId",
                                          "PayPalCaptureFailed",
                                          "ChecksumMismatch",
                                          "InternalError",
                                          "FetchedSuccessfully",
                                          "PushedOrderSuccessfully",
                                          "OrderImagesSatisfied",
                                          "OrderImagePushed",
                                          "OrderStatusFetchedSuccessfully",
                                          "OrderCanceled",
                                          "CustomerCredentialsInvalidError",
                                          "CustomerDataInvalidError",
                                          "CustomerAlreadyExistingError",
                                          "CustomerSessionInvalidError",
                                          "ReleaseFailed"};
  static_assert(std::size(codes) == kaeReleaseFailedError + 1);
  return FindWord<TKavApiError>(codes, text).value_or(kaeUnknown);
}

bool IsServiceAway(int httpStatus) { return httpStatus == 429 || (httpStatus >= 502 && httpStatus <= 504); }
