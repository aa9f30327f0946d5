#pragma once

#include "foundation/app/IUIServices.h"
#include "foundation/core/LoggedObject.h"

/// Replaces what is no longer sold in a saved project by its successor, and tells the customer.
class IProjectAvailabilityChecker : public IBaseInterface {
 public:
  /// True when the project may be used; failures raise.
  virtual bool CheckAndHandleAvailability(const QString& projectFilename) = 0;
};

class TProjectAvailabilityChecker : public TLoggedInterfacedObject, public IProjectAvailabilityChecker {
  LOGGED_CLASS(TProjectAvailabilityChecker)
 public:
  /// Raises EParamNotAssignedException without services.
  explicit TProjectAvailabilityChecker(std::shared_ptr<IUIServices> uiServices);
  bool CheckAndHandleAvailability(const QString& projectFilename) override;

 private:
  const std::shared_ptr<IUIServices> FUIServices;
};
