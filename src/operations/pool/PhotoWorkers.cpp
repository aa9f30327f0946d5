/*
 * Runs work in a thread pool and posts each result back to the user-interface thread, where the
 * waiting loops here deliver it. FBusyCount changes in that thread alone and so needs no lock.
 */
#include "operations/pool/PhotoWorkers.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/UserInterfaceThread.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"

#include <QCoreApplication>
#include <QTimer>

void CheckNotStopped(const std::stop_token& stop) {
  if (stop.stop_requested()) throw EImportStopped();
}

TPhotoWorkers::~TPhotoWorkers() {
  Stop();
  // Messages must run here: the count falls only when the posted reports are delivered, and these
  // use `this`.
  ServeUntil([this] { return FBusyCount == 0; });
}

void TPhotoWorkers::Start(TWork work, TDone done) {
  ++FBusyCount;
  FThreads.start([this, work = std::move(work), done = std::move(done), stop = FStop.get_token()] {
    std::exception_ptr failure;
    try {
      CheckNotStopped(stop);
      work(stop);
    } catch (...) {
      failure = std::current_exception();
    }
    RunLater([this, done, failure] {
      // Lowered first, so that the count is right even if `done` raises.
      --FBusyCount;
      done(failure);
    });
  });
}

void ProcessMessagesWhile(const std::function<bool()>& isBusy, QEventLoop::ProcessEventsFlags flags) {
  // Qt goes on waiting after it has delivered what a thread posted; the beat makes it return.
  QTimer beat;
  beat.start(10);
  while (isBusy()) QCoreApplication::processEvents(flags | QEventLoop::WaitForMoreEvents);
}

void WorkOnEach(qsizetype count, const std::function<void(qsizetype index)>& work) {
  if (count == 0) return;
  const TWaitCursor cursor;
  TPhotoWorkers workers;
  // `work` may be held by reference because this function does not return before all have
  // reported.
  for (qsizetype index = 0; index < count; ++index)
    workers.Start([&work, index](const std::stop_token&) { work(index); }, [](const std::exception_ptr&) {});
  ProcessMessagesWhile([&] { return workers.BusyCount() > 0; }, QEventLoop::ExcludeUserInputEvents);
  WakeUpLoop();
}
