#pragma once

#include "basket/model/BasketTypes.h"
#include "foundation/config/PortalXmlHelper.h"
#include "foundation/core/LoggedObject.h"
#include "ordering/upload/OrderCancellation.h"
#include "ordering/upload/UploadResult.h"
#include "shell/state/IUIServices.h"

// What upload and disc both say.
QString OrderAbortedText();
QString ArchiveFailedText();
QString BasketChangedText();
QString DesignNotOfferedText(const QString& projectTitle);
/// Each begins with a line break.
QString CustomerServiceLines(const TPortalXmlHelper& portal);

/// What the customer has to know of a cancellation: each text begins with an empty line, and is empty when
/// there is nothing to tell.
namespace CancellationTexts {
/// For a failure that the shop has made up for at once.
QString PaymentCancelled(const TOrderCancellation& cancellation);
/// What was cancelled later, of which the customer may have heard before as placed or paid.
QString Cancelled(const TOrderCancellation& cancellation);
/// What the next "Kaufen" will cancel, because nobody has answered, and whom to ask in place of that click.
QString Open(const TOrderCancellation& cancellation, const TPortalXmlHelper& portal);
/// What stands, and whom to ask.
QString Refused(const TOrderCancellation& cancellation, const TPortalXmlHelper& portal);
}  // namespace CancellationTexts

/// Tells the customer why an order was not placed, and what has become of it and its payment.
class TTransferMessages : public TLoggedObject {
  LOGGED_CLASS(TTransferMessages)
 public:
  TTransferMessages(IUIServices& user, const TSettings& settings, const TOrderCancellation& cancellation);

  /// Of an upload that has failed.
  void EvaluateTransferResultError(TTransferResult code) const;
  void HandleExceptionByTransferProcess(const std::exception& error) const;

 private:
  void Warn(const QString& message) const { FUser.ShowWarningMessage(message + FLeftInfo); }
  void WarnWithPaymentNote(const QString& message) const { Warn(message + FPaymentInfo); }
  void WarnOfService(const QString& message) const;
  QString OrderFailedText() const;
  void ShowSocketErrorMessage() const;

  IUIServices& FUser;
  const TSettings& FSettings;
  const TPortalXmlHelper FPortal;
  const bool FHasRefusal;      ///< an order or a payment stands that should be cancelled
  const QString FPaymentInfo;  ///< that it is cancelled
  const QString FLeftInfo;     ///< what is not
};
