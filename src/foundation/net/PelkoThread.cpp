#include "foundation/net/PelkoThread.h"

TPelkoThread::TPelkoThread(std::shared_ptr<IPelkoManager> pelkoManager)
    : FPelkoManager(std::move(pelkoManager)) {
  if (!FPelkoManager) Raise(EParamNotAssignedException("PelkoManager"));
}

void TPelkoThread::Terminate() {
  FPelkoManager->Cancel();
  TBaseThread::Terminate();
}

void TPelkoThread::Run() {
  do FPelkoManager->ProcessAllEvents();
  while (Sleep(1000));
}
