#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/state/IUIServices.h"

class TSettings;

/// What the customer is told when the design service cannot be reached or cannot work; each message ends with
/// the way to the customer service. None of them raises.
class TDesignServiceMessages : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDesignServiceMessages)
 public:
  /// The settings must outlive it.
  TDesignServiceMessages(std::shared_ptr<IUIServices> uiServices, const TSettings& settings);

  /// True for "Erneut versuchen".
  bool ShowNoInternetConnectionTryAgainMessage();
  void ShowServiceUnavailableMessageLoadingDesigns();
  void ShowServiceUnavailableMessageLoadingDesign();

 private:
  void ShowUnavailable(const QString& method, const QString& text, const QString& warning);
  QString WithContact(const QString& text) const;
  void LogFailure(const QString& method, const std::exception& error, const QString& warning) const;

  const std::shared_ptr<IUIServices> FUIServices;
  const TSettings& FSettings;
};
