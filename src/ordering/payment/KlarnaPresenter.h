#pragma once

#include "ordering/payment/KlarnaManager.h"
#include "ordering/payment/PaymentPresenters.h"

#include <optional>

class IShoppingBasketModel;

/// Pays with Klarna: shows the checkout of a new order, follows its links, and leaves forward with the
/// order's id and Klarna's confirmation page. Every failure leads back to the basket, with a message or user
/// error 55.
class TKlarnaPresenter : public TLoggedObject, public IProviderPresenter {
  LOGGED_CLASS(TKlarnaPresenter)
 public:
  /// Payment presenter and model must outlive this one.
  TKlarnaPresenter(IExternalPaymentPresenterCommunication& paymentPresenter,
                   const IShoppingBasketModel& model)
      : FPaymentPresenter(paymentPresenter), FModel(model) {}

  void Start() override { ShowCheckoutSnippet(true); }
  bool NotifyBeforeNavigate(const QUrl& url, bool isMainFrame) override;
  void NotifyNavigateComplete(const QUrl& url) override;
  bool NotifyOpenNewWindow(const QUrl& url) override;

 private:
  void ShowCheckoutSnippet(bool newOrder);
  void RefreshCheckoutSnippet();
  void LoadPurchaseInfo();
  bool IsConfirmation(const QUrl& url) const;
  void NoteConfirmation();
  /// In the basket's file.
  void NotePurchase(bool isMade) const;
  /// Gives the file's name.
  QString CreateConfirmationHtmlFile(const QString& text) const;
  /// For a caught exception, with what to say without a connection and when the server does not answer as
  /// one.
  void GoBackAfter(const std::exception& error, const QString& noConnection, const QString& serverAway);

  IExternalPaymentPresenterCommunication& FPaymentPresenter;
  const IShoppingBasketModel& FModel;
  QString FConfirmationUri;
  std::optional<TKlarnaManager> FKlarnaManager;
  bool FIsConfirmed = false;
};
