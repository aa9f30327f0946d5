/*
 * Checks that worker threads can hand work, errors and their own end over to the window thread,
 * which the test's thread plays. Handed-over work runs only while that thread sits in WaitFor or
 * processes events, so each test does one or the other. The last test has a worker fill a queue
 * that the test's thread empties at the same time.
 */
#include "foundation/core/BaseThread.h"
#include "foundation/core/Exceptions.h"
#include "platform/application/Application.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QElapsedTimer>

namespace {

// Run passes the worker itself to the function, so a lambda can call Sleep, which the using line
// makes public.
class TWorker : public TBaseThread {
  LOGGED_CLASS(TWorker)
 public:
  explicit TWorker(std::function<void(TWorker&)> work) : FWork(std::move(work)) {}
  using TBaseThread::Sleep;

 protected:
  void Run() override { FWork(*this); }

 private:
  std::function<void(TWorker&)> FWork;
};

std::shared_ptr<TWorker> StartWorker(std::function<void(TWorker&)> work) {
  auto worker = std::make_shared<TWorker>(std::move(work));
  worker->Start();
  return worker;
}

}  // namespace

// Called in the window thread, SynchronizeEx runs its work on the spot; called in a worker, it
// blocks until the window thread has run it. WaitFor therefore has to serve such work while it
// waits, or both threads would wait for each other.
TEST(Thread, HandsWorkOverWhileTheWindowThreadWaitsForIt) {
  QStringList order;
  SynchronizeEx([&] { order << "at once"; });
  const auto worker = StartWorker([&](TWorker&) {
    EXPECT_FALSE(InUserInterfaceThread());
    SynchronizeEx([&] {
      EXPECT_TRUE(InUserInterfaceThread());
      order << "handed over";
    });
    // What the handed-over work throws must come out of SynchronizeEx in the worker, not in the
    // window thread.
    EXPECT_THROW(SynchronizeEx([] { throw std::runtime_error("no"); }), std::runtime_error);
    order << "after it";
  });
  worker->WaitFor();
  EXPECT_EQ(order, QStringList({"at once", "handed over", "after it"}));
}

TEST(Thread, HandsWorkOverToTheEventLoop) {
  bool done = false;
  const auto worker = StartWorker([&](TWorker&) { SynchronizeEx([&] { done = true; }); });
  QElapsedTimer timer;
  timer.start();
  while (!worker->IsFinished() && timer.elapsed() < 5000) QCoreApplication::processEvents();
  EXPECT_TRUE(done && worker->IsFinished());
}

TEST(Thread, GivesWhatEscapesToItsHandler) {
  const TRecordingLog log;
  QStringList told;
  const auto worker =
      std::make_shared<TWorker>([](TWorker&) { Raise(EReadException("broken", TSource("a.jpg"))); });
  worker->SetOnError([&](const std::exception& error) {
    EXPECT_TRUE(InUserInterfaceThread());
    told << ExceptionMessage(error);
    Raise(EUserException({45, "Fehler beim Hinzufügen"}));
  });
  worker->SetOnTerminate([&] { told << "ended"; });
  QStringList reported;
  // The former hook is kept and put back below, because this lambda refers to a local list.
  const auto hook =
      SetExceptionHook([&](const std::exception_ptr& error) { reported << ExceptionText(error); });
  worker->Start();
  worker->WaitFor();
  QCoreApplication::processEvents();
  SetExceptionHook(hook);
  EXPECT_EQ(told, QStringList({"broken", "ended"}));
  EXPECT_EQ(reported, QStringList("Fehler beim Hinzufügen"));
}

TEST(Thread, EndsQuietlyWithoutAHandler) {
  const TRecordingLog log;
  // The temporary pointer lives until the end of the full expression, so the worker outlasts
  // WaitFor.
  StartWorker([](TWorker&) { throw std::runtime_error("lost"); })->WaitFor();
  EXPECT_EQ(log.Count("Exception of type std::runtime_error was handled and removed in method Run"), 1);
}

TEST(Thread, WakesFromItsSleepWhenToldToEnd) {
  const auto worker = StartWorker([](TWorker& self) {
    // Sleep returns false once the thread is told to end. If Terminate did not cut it short,
    // WaitFor would last up to 60 seconds and break the limit of 10.
    while (self.Sleep(60000)) {
    }
  });
  QElapsedTimer timer;
  timer.start();
  worker->Terminate();
  worker->WaitFor();
  EXPECT_LT(timer.elapsed(), 10000);
}

TEST(Thread, MayBeDroppedAndGoesInTheWindowThread) {
  struct TWitness {
    bool& Gone;
    ~TWitness() {
      EXPECT_TRUE(InUserInterfaceThread());
      Gone = true;
    }
  };
  bool gone = false;
  {
    // The block drops the test's own reference, so the worker's function holds the last one and
    // its release decides in which thread the witness goes.
    const auto witness = std::make_shared<TWitness>(gone);
    StartWorker([witness](TWorker& self) { self.Sleep(20); });
  }
  QElapsedTimer timer;
  timer.start();
  while (!gone && timer.elapsed() < 5000) QCoreApplication::processEvents();
  EXPECT_TRUE(gone);
}

TEST(ThreadSafeQueue, LosesNothingBetweenThreads) {
  TThreadSafeQueue<int> queue;
  EXPECT_TRUE(queue.DequeueAll().empty());
  EXPECT_FALSE(queue.TryDequeue());
  const auto worker = StartWorker([&](TWorker&) {
    for (int item = 0; item < 10000; ++item) queue.Enqueue(item);
  });
  std::vector<int> taken;
  // A lost item would keep this loop from ending; an item out of turn fails the sort check after
  // it.
  while (taken.size() < 10000) {
    if (const auto item = queue.TryDequeue()) taken.push_back(*item);
    for (const int item : queue.DequeueAll()) taken.push_back(item);
  }
  worker->WaitFor();
  EXPECT_TRUE(std::is_sorted(taken.begin(), taken.end()));
  EXPECT_EQ(queue.GetCount(), 0);
}
