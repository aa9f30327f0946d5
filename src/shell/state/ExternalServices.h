#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/tools/IOsTools.h"

/// Opens the portal's pages of terms, privacy and delivery times in the user's browser.
class TExternalServices : public TLoggedInterfacedObject {
  LOGGED_CLASS(TExternalServices)
 public:
  explicit TExternalServices(std::shared_ptr<IOsTools> osTools) : FOsTools(std::move(osTools)) {}
  /// What the shell says to it: below 33 is a failure.
  quint32 ShowTerms();
  quint32 ShowPrivacyStatement();
  quint32 ShowDeliveryTimes();

 private:
  const std::shared_ptr<IOsTools> FOsTools;
};
