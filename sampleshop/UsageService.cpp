#include "sampleshop/UsageService.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

TUsageService::TUsageService(const TShop& shop, TRoutes& routes)
    : TShopService(shop), FEvents(shop.Folder + "Events.jsonl") {
  routes.Add(TRoutes::Get, "/online", [](TCall& call) { call.Answer("OK", "text/plain"); });
  routes.Add(TRoutes::Post, "/ereignisse/event", [this](TCall& call) { Receive(call); });
}

void TUsageService::Receive(TCall& call) {
  if (!call.IsAuthorisedFor(FShop.Portal, "PELKO")) throw TRefusal{401, "Wrong credentials"};
  const QJsonDocument body = QJsonDocument::fromJson(call.Body());
  const QJsonArray events = body.isObject() ? QJsonArray{body.object()} : body.array();
  if (events.isEmpty()) throw TRefusal{400, "No event"};
  for (const QJsonValue event : events) {
    for (const char* member : {"clientId", "sessionId", "eventCategory", "eventId", "timestamp"})
      if (event[member].isUndefined()) throw TRefusal{400, QString("%1 is missing").arg(member)};
    if (event["portalId"].toString() != FShop.Portal.Id()) throw TRefusal{403, "Unknown portal"};
  }
  for (const QJsonValue event : events)
    FEvents.Add(QJsonDocument(event.toObject()).toJson(QJsonDocument::Compact));
  call.Answer("{}", "application/json");
}
