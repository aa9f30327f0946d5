#pragma once

#include "foundation/core/ThreadSafe.h"
#include "foundation/net/PelkoRequestBuilder.h"
#include "foundation/net/RestConnection.h"

#include <atomic>
#include <optional>

/// Takes events from any thread and lets a thread of its own send them. No failure ever reaches the one who
/// adds an event: what cannot be sent is logged and dropped.
class IPelkoManager : public IBaseInterface {
 public:
  virtual void AddEvent(TPelkoEventCategory category, const QString& id,
                        std::shared_ptr<const TPelkoData> data = nullptr) = 0;
  /// Sends all that has been added, in one call to the service. Only for TPelkoThread.
  virtual void ProcessAllEvents() = 0;
  /// Ends a call at work within a tenth of a second; no other follows.
  virtual void Cancel() = 0;
};

/// Holds the program-wide manager: one that does nothing until the start-up stores the real one.
class TDefaultPelkoManager {
 public:
  static std::shared_ptr<IPelkoManager> GetInstance();
  /// Null brings back the manager that does nothing.
  static void SetInstance(std::shared_ptr<IPelkoManager> manager);
};

class TPelkoManager : public TLoggedInterfacedObject, public IPelkoManager {
  LOGGED_CLASS(TPelkoManager)
 public:
  /// Does nothing unless the configuration's item "enabled" says so. The proxy settings must outlive it.
  TPelkoManager(const TPelkoBaseParams& baseParams, std::shared_ptr<const IApiConfig> apiConfig,
                const TProxySettings& proxySettings);

  void AddEvent(TPelkoEventCategory category, const QString& id,
                std::shared_ptr<const TPelkoData> data) override;
  void ProcessAllEvents() override;
  void Cancel() override { FIsCancelled = true; }

 private:
  void Send(const std::vector<TPelkoQueueEvent>& events);

  const TPelkoRequestBuilder FRequestBuilder;
  TBasicAuthRestApiConnection FConnection;
  bool FEnabled = false;
  bool FDebugMode = false;  ///< the item "mode" is "debug": calls and answers are logged
  std::atomic<bool> FIsCancelled = false;
  TThreadSafeQueue<TPelkoQueueEvent> FQueue;
};
