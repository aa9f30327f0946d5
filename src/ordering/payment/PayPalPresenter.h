#pragma once

#include "ordering/payment/PayPalExchange.h"
#include "ordering/payment/PaymentPresenters.h"

#include <optional>

class IShoppingBasketModel;

/// Pays with PayPal: shows the approval page, catches the two addresses to which it leads, and leaves forward
/// with the authorization's id. Every failure leads back to the basket, with a message or user error 65.
class TPayPalPresenter : public TLoggedObject, public IProviderPresenter {
  LOGGED_CLASS(TPayPalPresenter)
 public:
  /// Payment presenter and model must outlive this one.
  TPayPalPresenter(IExternalPaymentPresenterCommunication& paymentPresenter,
                   const IShoppingBasketModel& model)
      : FPaymentPresenter(paymentPresenter), FModel(model) {}

  void Start() override { ShowPayPalSnippet(); }
  bool NotifyBeforeNavigate(const QUrl& url, bool isMainFrame) override;
  bool NotifyOpenNewWindow(const QUrl& url) override { return NotifyBeforeNavigate(url, false); }

 private:
  void ShowPayPalSnippet();
  void ExecutePayment(const QUrl& returnAddress);
  void NotifyPaymentAccepted(const QString& paymentId);
  /// For a caught exception.
  void HandlePaymentException(const std::exception& error);
  /// Logs it too. Empty for a failure that has no message of its own.
  QString MessageFor(const std::exception& error) const;

  IExternalPaymentPresenterCommunication& FPaymentPresenter;
  const IShoppingBasketModel& FModel;
  std::optional<TPayPalExchange> FExchange;
  bool FHasAnswered = false;  ///< the customer has approved or cancelled
};
