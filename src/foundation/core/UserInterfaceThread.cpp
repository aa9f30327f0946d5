/*
 * Hands work from other threads to the user-interface thread through one queue. Adding an item
 * both wakes a running ServeUntil and posts a DoAll to the event loop; whichever comes first does
 * the work, and the other finds the queue empty. SynchronizeEx waits for its item and rethrows its
 * error, while RunLater returns at once and leaves errors to ReportLater.
 */
#include "foundation/core/UserInterfaceThread.h"

#include "foundation/core/LoggedObject.h"

#include <QCoreApplication>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {

// Taken before main() begins.
const std::thread::id UserInterfaceThread = std::this_thread::get_id();

// A thread may end while the program does, and must not post to an application that is being freed.
std::mutex ApplicationMutex;
QCoreApplication* LivingApplication = nullptr;

// Qt calls this when the application object is made, and the post routine when it is destroyed.
// Both take the mutex that PostToEventLoop holds, so a post is either finished before the pointer
// is cleared or finds null and is dropped.
void FollowApplication() {
  const std::lock_guard lock(ApplicationMutex);
  LivingApplication = QCoreApplication::instance();
  qAddPostRoutine([] {
    const std::lock_guard endLock(ApplicationMutex);
    LivingApplication = nullptr;
  });
}

void PostToEventLoop(std::function<void()> work) {
  const std::lock_guard lock(ApplicationMutex);
  if (LivingApplication) QMetaObject::invokeMethod(LivingApplication, std::move(work), Qt::QueuedConnection);
}

struct TWork {
  std::function<void()> Run;
  bool IsDone = false;
  std::exception_ptr Error;
};

class TWaitingWork {
 public:
  void Add(std::shared_ptr<TWork> work) {
    {
      const std::lock_guard lock(FMutex);
      FWork.push_back(std::move(work));
    }
    FSomethingHappened.notify_all();
    PostToEventLoop([this] { DoAll(); });
  }

  void WaitFor(const TWork& work) {
    std::unique_lock lock(FMutex);
    FSomethingHappened.wait(lock, [&] { return work.IsDone; });
  }

  void DoAll() {
    std::unique_lock lock(FMutex);
    while (!FWork.empty()) {
      const auto work = std::move(FWork.front());
      FWork.pop_front();
      // The work runs without the lock, since it may itself add work, and this mutex cannot be
      // taken twice by one thread.
      lock.unlock();
      try {
        work->Run();
      } catch (...) {
        work->Error = std::current_exception();
      }
      // What the work holds is released in this thread.
      work->Run = nullptr;
      lock.lock();
      // Set last and under the lock: a waiter that sees it true also sees Error, and cannot miss
      // the notification between its check and its wait.
      work->IsDone = true;
      FSomethingHappened.notify_all();
    }
  }

  void ServeUntil(const std::function<bool()>& isDone) {
    while (true) {
      DoAll();
      std::unique_lock lock(FMutex);
      // The condition calls isDone with the mutex held, so isDone must not add work or call Wake.
      FSomethingHappened.wait(lock, [&] { return !FWork.empty() || isDone(); });
      // Work that arrives together with the end is still done: only an empty queue, which here
      // means that isDone gave true, ends the loop.
      if (FWork.empty()) return;
    }
  }

  // Whatever isDone looks at must be changed before this call. Taking the mutex for a moment lets
  // a ServeUntil that has just seen false reach its wait, so that the notification is not lost.
  void Wake() {
    { const std::lock_guard lock(FMutex); }
    FSomethingHappened.notify_all();
  }

 private:
  std::mutex FMutex;
  std::condition_variable FSomethingHappened;
  std::deque<std::shared_ptr<TWork>> FWork;
};

// Never freed: a thread that outlives main() may still hand something over.
TWaitingWork& WaitingWork() {
  static auto* work = new TWaitingWork;
  return *work;
}

}  // namespace

Q_COREAPP_STARTUP_FUNCTION(FollowApplication)

bool InUserInterfaceThread() { return std::this_thread::get_id() == UserInterfaceThread; }

void SynchronizeEx(const std::function<void()>& work) {
  // Queueing here would make the thread wait for itself.
  if (InUserInterfaceThread()) return work();
  const auto waiting = std::make_shared<TWork>(TWork{work, false, nullptr});
  WaitingWork().Add(waiting);
  WaitingWork().WaitFor(*waiting);
  if (waiting->Error) std::rethrow_exception(waiting->Error);
}

void RunLater(std::function<void()> work) {
  // Nobody reads the Error of this item, so exceptions are caught inside the work and reported.
  WaitingWork().Add(std::make_shared<TWork>(TWork{[work = std::move(work)] {
                                                    try {
                                                      work();
                                                    } catch (...) {
                                                      ReportLater(std::current_exception(), "RunLater");
                                                    }
                                                  },
                                                  false, nullptr}));
}

void ReportLater(std::exception_ptr error, const QString& place) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& caught) {
    TDefaultLogger::GetInstance()->Error(place, caught);
  } catch (...) {
    TDefaultLogger::GetInstance()->Error(place, "Unknown exception");
  }
  PostToEventLoop([error] { std::rethrow_exception(error); });
}

void ServeUntil(const std::function<bool()>& isDone) { WaitingWork().ServeUntil(isDone); }
void WakeUserInterfaceThread() { WaitingWork().Wake(); }
