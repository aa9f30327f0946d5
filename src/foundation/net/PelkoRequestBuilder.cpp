#include "foundation/net/PelkoRequestBuilder.h"

#include "foundation/core/Exceptions.h"
#include "foundation/net/OrderedJson.h"

#include <QJsonObject>

namespace {
/// Whole seconds of the local time, taken as if it were UTC, in milliseconds.
qint64 TimeStamp(TDateTime time) {
  QDateTime local = FromDateTime(time);
  local.setTimeSpec(Qt::UTC);
  return local.toSecsSinceEpoch() * 1000;
}
}  // namespace

QByteArray TPelkoRequestBuilder::GetEventRequest(const TPelkoQueueEvent& event) const {
  TOrderedJson request;
  request.Add("clientId", FBaseParams.ClientId)
      .Add("clientVersion", FBaseParams.ClientVersion)
      .Add("device", FBaseParams.Device)
      .Add("deviceType", "desktop")
      .Add("os", FBaseParams.Os)
      .Add("osLanguage", FBaseParams.OsLanguage)
      .Add("platform", "offline")
      .Add("portalId", FBaseParams.PortalId)
      .Add("sessionId", FBaseParams.SessionId)
      .Add("eventCategory", TPelkoEventCategoryHelper::ToString(event.Category))
      .Add("eventId", event.Id)
      .Add("timestamp", TimeStamp(event.Time));
  if (event.Data && !event.Data->GetKeys().isEmpty()) {
    QJsonObject data;
    for (const QString& key : event.Data->GetKeys()) data.insert(key, event.Data->GetElements(key));
    request.Add("data", data);
  }
  return request.ToBytes();
}

QByteArray TPelkoRequestBuilder::GetEventsRequest(const std::vector<TPelkoQueueEvent>& eventList) const {
  if (eventList.empty()) Raise(EInvalidParamException("Event-list is empty", TParamName("EventList")));
  QByteArrayList texts;
  for (const TPelkoQueueEvent& event : eventList) texts += GetEventRequest(event);
  return '[' + texts.join(',') + ']';
}
