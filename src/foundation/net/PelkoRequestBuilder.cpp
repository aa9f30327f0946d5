#include "foundation/net/PelkoRequestBuilder.h"

#include "foundation/core/Exceptions.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {
QByteArray JsonText(const QJsonValue& value) {
  const QByteArray list = QJsonDocument(QJsonArray{value}).toJson(QJsonDocument::Compact);
  return list.mid(1, list.size() - 2);
}

/// Whole seconds of the local time, taken as if it were UTC, in milliseconds.
qint64 TimeStamp(TDateTime time) {
  QDateTime local = FromDateTime(time);
  local.setTimeSpec(Qt::UTC);
  return local.toSecsSinceEpoch() * 1000;
}
}  // namespace

QByteArray TPelkoRequestBuilder::GetEventRequest(const TPelkoQueueEvent& event) const {
  std::vector<std::pair<const char*, QJsonValue>> members = {
      {"clientId", FBaseParams.ClientId},
      {"clientVersion", FBaseParams.ClientVersion},
      {"device", FBaseParams.Device},
      {"deviceType", "desktop"},
      {"os", FBaseParams.Os},
      {"osLanguage", FBaseParams.OsLanguage},
      {"platform", "offline"},
      {"portalId", FBaseParams.PortalId},
      {"sessionId", FBaseParams.SessionId},
      {"eventCategory", TPelkoEventCategoryHelper::ToString(event.Category)},
      {"eventId", event.Id},
      {"timestamp", TimeStamp(event.Time)}};
  if (event.Data && !event.Data->GetKeys().isEmpty()) {
    QJsonObject data;
    for (const QString& key : event.Data->GetKeys()) data.insert(key, event.Data->GetElements(key));
    members.emplace_back("data", data);
  }
  QByteArrayList texts;
  for (const auto& [name, value] : members) texts += JsonText(name) + ':' + JsonText(value);
  return '{' + texts.join(',') + '}';
}

QByteArray TPelkoRequestBuilder::GetEventsRequest(const std::vector<TPelkoQueueEvent>& eventList) const {
  if (eventList.empty()) Raise(EInvalidParamException("Event-list is empty", TParamName("EventList")));
  QByteArrayList texts;
  for (const TPelkoQueueEvent& event : eventList) texts += GetEventRequest(event);
  return '[' + texts.join(',') + ']';
}
