#include "foundation/net/PelkoManager.h"

#include "platform/text/Numbers.h"

namespace {
class TNullPelkoManager : public IPelkoManager {
 public:
  void AddEvent(TPelkoEventCategory, const QString&, std::shared_ptr<const TPelkoData>) override {}
  void ProcessAllEvents() override {}
  void Cancel() override {}
};

TThreadSafeProp<std::shared_ptr<IPelkoManager>>& Instance() {
  static TThreadSafeProp<std::shared_ptr<IPelkoManager>> instance(std::make_shared<TNullPelkoManager>());
  return instance;
}
}  // namespace

std::shared_ptr<IPelkoManager> TDefaultPelkoManager::GetInstance() { return Instance().GetValue(); }

void TDefaultPelkoManager::SetInstance(std::shared_ptr<IPelkoManager> manager) {
  Instance().SetValue(manager ? std::move(manager) : std::make_shared<TNullPelkoManager>());
}

TPelkoManager::TPelkoManager(const TPelkoBaseParams& baseParams, std::shared_ptr<const IApiConfig> apiConfig,
                             const TProxySettings& proxySettings)
    : FRequestBuilder(baseParams), FConnection(proxySettings, apiConfig) {
  FEnabled = apiConfig->HasItem("enabled") && TextToBoolean(apiConfig->GetItem("enabled")).value_or(false);
  FDebugMode = apiConfig->HasItem("mode") && apiConfig->GetItem("mode") == "debug";
  FConnection.SetRequestContentType("application/json");
  FConnection.SetAccept("application/json");
  FConnection.SetOnProgress([this](const TNetProgress&) { return !FIsCancelled; });
}

void TPelkoManager::AddEvent(TPelkoEventCategory category, const QString& id,
                             std::shared_ptr<const TPelkoData> data) {
  if (FEnabled) FQueue.Enqueue({id, category, Now(), std::move(data)});
}

void TPelkoManager::ProcessAllEvents() {
  if (!FEnabled || FIsCancelled) return;
  const std::vector<TPelkoQueueEvent> events = FQueue.DequeueAll();
  if (events.empty()) return;
  try {
    Send(events);
  } catch (const std::exception& error) {
    LogExceptAction("ProcessAllEvents", error, eaRemoved, {}, llInfo);
  }
}

void TPelkoManager::Send(const std::vector<TPelkoQueueEvent>& events) {
  const QString place = QualifiedName("ProcessAllEvents", this);
  const QString body = QString::fromUtf8(events.size() == 1 ? FRequestBuilder.GetEventRequest(events.front())
                                                            : FRequestBuilder.GetEventsRequest(events));
  TRestCallParams params;
  params.SetMethod(rcmPOST);
  params.SetResource("/event");
  params.AddToBody(body, rctJson);
  if (FDebugMode) {
    params.AddParameter("debug", "true", rpkUrlSegment);
    GetLogger()->Info(place, Format("Body for call to pelko generated: \"%s\"", {body}));
    GetLogger()->Info(place, "Call to pelko will be executed");
  }
  const TRestCallResponse response = FConnection.ExecuteCall(params);
  if (FDebugMode)
    GetLogger()->Info(
        place, Format("Response of call to pelko: Statuscode: %d | ErrorMessage: \"%s\" | Content: \"%s\"",
                      {qint64{response.GetStatusCode()}, response.GetErrorMessage(), response.GetContent()}));
}
