/*
 * Runs the work of one object on a thread of its own and carries first its failure, then its end,
 * to the user-interface thread before the finished flag is set. The running lambda owns a shared
 * pointer to the object, so the object cannot die while Execute is at work.
 */
#include "foundation/core/BaseThread.h"

#include "foundation/core/Exceptions.h"

TBaseThread::~TBaseThread() {
  if (!FThread.joinable()) return;
  // A thread that joined itself would raise an error, and here inside a destructor.
  if (FThread.get_id() == std::this_thread::get_id())
    FThread.detach();
  else
    FThread.join();
}

void TBaseThread::Start() {
  const std::lock_guard lock(FMutex);
  if (FThread.joinable() || FIsFinished) Raise(EInconsistentState("A thread runs only once"));
  FThread = std::thread([self = shared_from_this()]() mutable {
    self->Execute();
    // The last reference is handed over, so that dropping it destroys the object over there, where
    // the destructor can join this thread.
    RunLater([last = std::move(self)] {});
  });
}

void TBaseThread::Terminate() {
  {
    // Without the lock the flag could change between Sleep's test and its wait, and the wake-up
    // would be lost.
    const std::lock_guard lock(FMutex);
    FIsTerminated = true;
  }
  FWake.notify_all();
}

bool TBaseThread::Sleep(int milliseconds) {
  std::unique_lock lock(FMutex);
  return !FWake.wait_for(lock, std::chrono::milliseconds(milliseconds),
                         [this] { return FIsTerminated.load(); });
}

void TBaseThread::WaitFor() {
  if (InUserInterfaceThread())
    ServeUntil([this] { return FIsFinished.load(); });
  else
    FIsFinished.wait(false);
}

void TBaseThread::Execute() {
  try {
    Run();
  } catch (...) {
    DoOnError(std::current_exception());
  }
  try {
    if (const auto handler = FOnTerminate.GetValue()) SynchronizeEx(handler);
  } catch (...) {
    ReportLater(std::current_exception(), QualifiedName("Execute", this));
  }
  FIsFinished = true;
  FIsFinished.notify_all();
  WakeUserInterfaceThread();
}

void TBaseThread::DoOnError(const std::exception_ptr& error) {
  try {
    SynchronizeEx([&] {
      try {
        std::rethrow_exception(error);
      } catch (const std::exception& caught) {
        const auto handler = GetOnError();
        if (handler)
          handler(caught);
        else
          LogExceptAction("Run", caught, eaRemoved, {}, llError);
      }
    });
  } catch (...) {
    ReportLater(std::current_exception(), QualifiedName("DoOnError", this));
  }
}
