/*
 * Builds usage events and queues them with the event manager, turning exceptions into a warning in
 * the log.
 */
#include "shell/services/UsageEvents.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "foundation/net/PelkoManager.h"
#include "platform/text/Format.h"
#include "shell/state/MainApp.h"

void SendPelkoEvent(const QString& id, const std::function<void(TPelkoData&)>& fill) {
  try {
    // The data is filled inside the try block, so an exception from the caller's function is also
    // caught and the event is dropped.
    const auto data = std::make_shared<TPelkoData>();
    fill(*data);
    TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, id, data);
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Warn(
        "SendPelkoEvent",
        Format("Exception of type %s with message \"%s\" occured while preparing or sending pelko-event. "
               "Error is ignored. Event: \"%s\"",
               {ExceptionClassName(error), ExceptionMessage(error), id}));
  }
}

void SendModuleEvent(const QString& id, const QString& key, const QString& value) {
  // The lambda runs before SendPelkoEvent returns, so it may capture by reference. With an empty
  // key, the value is left out.
  SendPelkoEvent(id, [&](TPelkoData& data) {
    const auto* module = MainApp.GetController()->GetActiveModule();
    data.AddElement("module", module ? module->GetName() : "MAIN");
    if (!key.isEmpty()) data.AddElement(key, value);
  });
}
