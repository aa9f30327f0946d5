#pragma once

#include "document/storage/dtpResourceThread.h"
#include "foundation/net/PelkoThread.h"
#include "shell/state/AppConfiguration.h"

/// What lives from the start-up configuration to the end of the program. Taken down in the order in which the
/// parts need each other, also when the start fails half-way.
class TSession {
 public:
  TSession();
  ~TSession();
  TSession(const TSession&) = delete;
  TSession& operator=(const TSession&) = delete;

  /// Raises EInitializationFailed.
  void Begin();

 private:
  const std::shared_ptr<TAppConfiguration> FConfiguration;
  std::shared_ptr<TPelkoThread> FEventThread;
  std::shared_ptr<TdtpResourceThread> FResourceThread;
};
