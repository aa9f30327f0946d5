#pragma once

#include "foundation/core/BaseThread.h"
#include "foundation/net/PelkoManager.h"

/// Sends the usage events of each second. At the end of the program it is told to Terminate, which also ends
/// a call at work, and awaited before the settings go.
class TPelkoThread : public TBaseThread {
  LOGGED_CLASS(TPelkoThread)
 public:
  explicit TPelkoThread(std::shared_ptr<IPelkoManager> pelkoManager);
  void Terminate() override;

 protected:
  void Run() override;

 private:
  std::shared_ptr<IPelkoManager> FPelkoManager;
};
