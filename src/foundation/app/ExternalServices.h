#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/tools/IOsTools.h"

/// Opens the portal's pages of terms, privacy and delivery times in the user's browser.
class IExternalServices : public IBaseInterface {
 public:
  /// What the shell says to it: below 33 is a failure.
  virtual quint32 ShowTerms() = 0;
  virtual quint32 ShowPrivacyStatement() = 0;
  virtual quint32 ShowDeliveryTimes() = 0;
};

class TExternalServices : public TLoggedInterfacedObject, public IExternalServices {
  LOGGED_CLASS(TExternalServices)
 public:
  explicit TExternalServices(std::shared_ptr<IOsTools> osTools) : FOsTools(std::move(osTools)) {}
  quint32 ShowTerms() override;
  quint32 ShowPrivacyStatement() override;
  quint32 ShowDeliveryTimes() override;

 private:
  const std::shared_ptr<IOsTools> FOsTools;
};
