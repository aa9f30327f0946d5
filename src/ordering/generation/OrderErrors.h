#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/Types.h"

/// The customer has cancelled: ends the work, and is no fault to be shown.
class EAbort : public std::exception {
 public:
  const char* what() const noexcept override { return "Operation aborted"; }
};

inline void CheckNotAborted(const IAbortable& request) {
  if (request.GetAborted()) throw EAbort();
}

/// A step of the order generation failed.
EXCEPTION_CLASS(EOrderGenerationError, ESystemException);
/// A crop does not fit the picture that it is meant for.
EXCEPTION_CLASS(EInvalidCrop, EOrderGenerationError);

/// A project file is no longer the one that the customer has bought by.
EXCEPTION_CLASS(EBasketChanged, ESystemException);

class EProjectNoArticlesFound : public ESystemException {
 public:
  explicit EProjectNoArticlesFound(const QString& projectId);
  const QString& ProjectId() const { return FProjectId; }
  QString GetMessageForCreateLog() const override;

 private:
  QString FProjectId;
};

/// The id of a cross-selling line is no number.
class ESplitItemConvertError : public ESystemException {
 public:
  explicit ESplitItemConvertError(const QString& splitItemId);
  const QString& SplitItemId() const { return FSplitItemId; }
  QString GetMessageForCreateLog() const override;

 private:
  QString FSplitItemId;
};
