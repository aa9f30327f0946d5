#pragma once

#include "basket/model/BasketTypes.h"
#include "foundation/config/PortalXmlHelper.h"
#include "foundation/core/LoggedObject.h"
#include "ordering/upload/UploadResult.h"

class IUIServices;

// What upload and disc both say.
QString OrderAbortedText();
QString ArchiveFailedText();
QString DesignNotOfferedText(const QString& projectTitle);
/// Each begins with a line break.
QString CustomerServiceLines(const TPortalXmlHelper& portal);

/// Tells the customer why an order was not placed, and that a payment made online is taken back.
class TTransferMessages : public TLoggedObject {
  LOGGED_CLASS(TTransferMessages)
 public:
  TTransferMessages(IUIServices& user, const TSettings& settings, TPaymentOption payment);

  /// Of an upload that has failed.
  void EvaluateTransferResultError(TTransferResult code) const;
  void HandleExceptionByTransferProcess(const std::exception& error) const;

 private:
  void WarnWithPaymentNote(const QString& message) const;
  void WarnOfService(const QString& message) const;
  QString OrderFailedText() const;
  void ShowSocketErrorMessage() const;

  IUIServices& FUser;
  const TSettings& FSettings;
  const TPortalXmlHelper FPortal;
  const QString FPaymentInfo;
};
