#pragma once

#include "foundation/config/Payments.h"

#include <QUrl>

#include <functional>

/// Where the payment's presenter and that of a provider meet.

/// Which way the payment may be left.
enum TAllowedNavigation { anNone, anBack, anForward };

/// What a provider may ask of the payment.
class IExternalPaymentPresenterCommunication {
 public:
  virtual ~IExternalPaymentPresenterCommunication() = default;

  /// Raises a user error when the portal has no entry for it.
  virtual std::shared_ptr<const TPayment> GetPayment(TPaymentOption id) const = 0;
  virtual void LoadHtmlText(const QString& htmlText) = 0;
  virtual void LoadHtmlFile(const QString& filename) = 0;
  virtual void NavigateTo(const QString& url) = 0;
  virtual void ShowWarningDialog(const QString& message) = 0;
  /// For a provider's calls, while they wait. False when the customer no longer wants to: before there is a
  /// page to pay on, "Abbrechen" works at once.
  virtual bool MayWait() = 0;

  /// The way out of an event of the browser. The work runs by itself, never inside other work or below a
  /// dialog, and not at all once the payment has begun to leave.
  virtual void Post(std::function<void()> work, int delayMs = 0) = 0;

  /// The customer has confirmed: from now on only the provider closes the payment.
  virtual void BeginConclusion() = 0;
  /// Of a payment that has been made. The basket's file notes it before anything else happens.
  virtual void SetPurchaseId(const QString& id) = 0;
  virtual void SetConfirmationHtmlFile(const QString& filename) = 0;
  virtual void SetAllowedNavigation(TAllowedNavigation navigation) = 0;
  /// Backward to the basket, or forward: then the whole transfer runs inside this call.
  virtual void CloseModule() = 0;
};

/// One payment with one provider. The notifications come from inside the browser's engine.
class IProviderPresenter {
 public:
  virtual ~IProviderPresenter() = default;

  /// Brings the provider's page into the window.
  virtual void Start() = 0;
  /// True cancels the navigation.
  virtual bool NotifyBeforeNavigate(const QUrl& url, bool isMainFrame) = 0;
  /// The main frame has finished, whether or not the page could be loaded.
  virtual void NotifyNavigateComplete(const QUrl&) {}
  /// True when it has been seen to, and no window is to open.
  virtual bool NotifyOpenNewWindow(const QUrl& url) = 0;
};
