#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/core/ThreadSafe.h"
#include "foundation/core/UserInterfaceThread.h"

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

/// Called in the user-interface thread, inside a catch block: `throw;` works there.
using TThreadErrorEvent = std::function<void(const std::exception&)>;

/// Base of all own threads. Made with std::make_shared, set going with Start, which runs `Run` once. It keeps
/// itself alive until that has ended, so its owner may drop it at any time; it goes in the user-interface
/// thread.
class TBaseThread : public TLoggedObject, public std::enable_shared_from_this<TBaseThread> {
 public:
  ~TBaseThread() override;

  void Start();
  /// Asks the thread to end soon, and wakes it from Sleep.
  virtual void Terminate();
  bool IsTerminated() const { return FIsTerminated; }
  bool IsFinished() const { return FIsFinished; }
  /// Returns when the thread has ended. In the user-interface thread it goes on doing what threads hand over.
  void WaitFor();

  /// Gets what escapes `Run`, while the thread waits. What it raises itself goes to the application object.
  void SetOnError(TThreadErrorEvent handler) { FOnError.SetValue(std::move(handler)); }
  TThreadErrorEvent GetOnError() const { return FOnError.GetValue(); }
  /// Called in the user-interface thread when the work has ended, in whatever way.
  void SetOnTerminate(std::function<void()> handler) { FOnTerminate.SetValue(std::move(handler)); }

 protected:
  virtual void Run() = 0;
  /// False when the thread was asked to end.
  bool Sleep(int milliseconds);

 private:
  void Execute();
  void DoOnError(const std::exception_ptr& error);

  TThreadSafeProp<TThreadErrorEvent> FOnError;
  TThreadSafeProp<std::function<void()>> FOnTerminate;
  std::atomic<bool> FIsTerminated = false, FIsFinished = false;
  std::mutex FMutex;
  std::condition_variable FWake;
  std::thread FThread;
};
