#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/xml/Xml.h"
#include "shell/state/IUIServices.h"

/// Replaces what is no longer sold in a saved project by its successor, and tells the customer.
class TProjectAvailabilityChecker : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectAvailabilityChecker)
 public:
  /// Raises EParamNotAssignedException without services.
  explicit TProjectAvailabilityChecker(std::shared_ptr<IUIServices> uiServices);

  /// True when the project may be used; failures raise.
  bool CheckAndHandleAvailability(const QString& projectFilename);

 private:
  /// The one thing that is no longer sold: dim paper for folding cards. False when the project has none.
  bool ReplaceCardSurface(TXmlNode project) const;

  const std::shared_ptr<IUIServices> FUIServices;
};
