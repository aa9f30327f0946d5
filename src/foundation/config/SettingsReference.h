#pragma once

#include "foundation/config/Settings.h"

/// Hands the settings to frames that are made before there are any.
class TSettingsReference : public TLoggedInterfacedObject {
  LOGGED_CLASS(TSettingsReference)
 public:
  /// Raises EObjectMissing as long as there are none, and again once they have ended.
  TSettings& GetReference() const;
  bool HasReference() const { return FReference != nullptr; }
  /// Calls the handler, also for the same settings again.
  void SetReference(TSettings* settings);
  void SetOnChange(std::function<void()> handler) { FOnChange = std::move(handler); }

 private:
  TSettings* FReference = nullptr;
  TSubscription FEnd;
  std::function<void()> FOnChange;
};
