#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/net/PelkoEvent.h"

#include <vector>

/// Writes events as the usage-event service reads them.
class TPelkoRequestBuilder : public TLoggedInterfacedObject {
  LOGGED_CLASS(TPelkoRequestBuilder)
 public:
  explicit TPelkoRequestBuilder(const TPelkoBaseParams& baseParams) : FBaseParams(baseParams) {}

  /// A JSON object with its members in the service's order.
  QByteArray GetEventRequest(const TPelkoQueueEvent& event) const;
  /// An array of such objects. Raises EInvalidParamException for an empty list.
  QByteArray GetEventsRequest(const std::vector<TPelkoQueueEvent>& eventList) const;

 private:
  TPelkoBaseParams FBaseParams;
};
