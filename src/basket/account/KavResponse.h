#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <memory>

/// What the order service says of a call; successes have codes, too.
enum TKavApiError {
  kaeUnknown,
  kaeInvalidAccessKeyId,
  kaeInvalidParameter,
  kaeAccessDenied,
  kaeInvalidPortalId,
  kaeInvalidAmount,
  kaeInvalidAddress,
  kaeInvalidProductGroupId,
  kaeInvalidProduct,
  kaeInvalidOrderData,
  kaeInvalidCartData,
  kaeInvalidOrderBySchemaDefinition,
  kaeInvalidOrderNotFound,
  kaeInvalidPickpoint,
  kaeInvalidPickpointForOrder,
  kaeInvalidFilenameForOrder,
  kaeInvalidImageCountForOrder,
  kaeInvalidItemCountForOrder,
  kaeInvalidImageAmountForOrder,
  kaeInvalidFileForOrderProvided,
  kaeInvalidPayPalOrderId,
  kaePayPalCaptureFailed,
  kaeChecksumMismatch,
  kaeInternalError,
  kaeFetchedSuccessfully,
  kaePushedOrderSuccessfully,
  kaeOrderImagesSatisfied,
  kaeOrderImagePushed,
  kaeOrderStatusFetchedSuccessfully,
  kaeOrderCanceled,
  kaeCustomerCredentialsInvalidError,
  kaeCustomerDataInvalidError,
  kaeCustomerAlreadyExistingError,
  kaeCustomerSessionInvalidError,
  kaeReleaseFailedError
};

namespace TKavApiErrorHelper {
TKavApiError Parse(const QString& text);  ///< its case counts; kaeUnknown for another text
}

/// Whether a server in front of the service says that it is away, or has too much to do.
bool IsServiceAway(int httpStatus);

/// The record that a node reader has made of an answer's data.
template <class T>
class TKavValue : public IValue {
 public:
  explicit TKavValue(T data) : FData(std::move(data)) {}
  const T& GetData() const { return FData; }

 private:
  const T FData;
};

/// An answer of the order service. It is judged by the status that it names itself, whatever HTTP said.
struct TKavResponse {
  QString Code;
  int StatusCode = 0;  ///< 200 only for a success
  QString Msg, RequestedResource;
  std::shared_ptr<IValue> Data;  ///< none for errors and for answers without data

  TKavApiError GetKavError() const { return TKavApiErrorHelper::Parse(Code); }
  bool IsHttpOk() const { return StatusCode == 200; }
  /// Null when the answer has no data of that kind.
  template <class T>
  const T* DataAs() const {
    const auto* value = dynamic_cast<const TKavValue<T>*>(Data.get());
    return value ? &value->GetData() : nullptr;
  }
};
