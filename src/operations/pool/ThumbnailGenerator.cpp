/*
 * Feeds thumbnail tasks to a fixed set of worker slots. A task waits in FQueue until HandOver puts
 * it into a free slot of FThreadPool, and stays there until Settle takes it out, tells the event
 * and calls HandOver again, so each finished task draws the next one. Requests and reports both
 * run in the user-interface thread, so no lock guards the queue or the slots.
 */
#include "operations/pool/ThumbnailGenerator.h"

#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <QThread>

#include <algorithm>

// At least one slot, for without one HandOver would leave every task in the queue. The pool keeps
// this size, so an index stays valid for as long as a worker's callbacks hold it.
TThumbnailGenerator::TThumbnailGenerator(TSuccessNotification onSuccess, TFailNotification onFail)
    : OnSuccessCreatingThumbnail(std::move(onSuccess)),
      OnFailedCreatingThumbnail(std::move(onFail)),
      FThreadPool(static_cast<size_t>(std::max(1, QThread::idealThreadCount()))) {}

TThumbnailGenerator::~TThumbnailGenerator() {
  // Set before the wait: an event handler may ask for another thumbnail while the last reports
  // come in, and that request must not be queued.
  FDestructionRequested = true;
  Abort();
  // All are told to end before the first is waited for, so they finish side by side.
  for (const TWorker& worker : FThreadPool)
    if (worker.Thread) worker.Thread->Terminate();
  // Their reports come before their ends, and waiting lets them in.
  for (const TWorker& worker : FThreadPool)
    if (const auto thread = worker.Thread) thread->WaitFor();
}

// A task counts until Settle takes it from its slot, which happens before its event. The handler
// of the very last task therefore already sees false.
bool TThumbnailGenerator::IsBusy() const {
  return !FQueue.empty() ||
         std::ranges::any_of(FThreadPool, [](const TWorker& worker) { return !!worker.Task; });
}

void TThumbnailGenerator::CreateThumbnailAsync(const QString& sourceFilename, const QString& targetFilename) {
  if (!FileExists(sourceFilename))
    Raise(EFileNotExists(
        Format("Cannot create thumbnail for file \"%s\". File does not exist", {sourceFilename}),
        TSource(sourceFilename)));
  if (FileExists(targetFilename))
    Raise(EFileAlreadyExists(
        Format("Cannot create thumbnail for file \"%s\". Target-file \"%s\" does already exist",
               {sourceFilename, targetFilename}),
        TSource(targetFilename)));
  if (FDestructionRequested) return;
  GetLogger()->Debug(QualifiedName("CreateThumbnailAsync", this),
                     Format("Adding task to queue. SourceFilename: \"%s\" TargetFilename: \"%s\"",
                            {sourceFilename, targetFilename}));
  FQueue.push_back({sourceFilename, targetFilename});
  HandOver();
}

void TThumbnailGenerator::HandOver() {
  for (size_t index = 0; index < FThreadPool.size() && !FQueue.empty(); ++index) {
    TWorker& worker = FThreadPool[index];
    if (worker.Task) continue;
    if (!worker.Thread) worker.Thread = CreateNewThread(index);
    // A copy, because pop_front below destroys the element.
    const TThumbnailCreationTask task = FQueue.front();
    GetLogger()->Debug(
        QualifiedName("HandOver", this),
        Format("Dequeued task. SourceFilename: \"%s\" TargetFilename: \"%s\". For thread with internal id %d",
               {task.SourceFilename, task.TargetFilename, qint64(index)}));
    // Comes before the slot and the queue are changed: if it raises, the task is still first in
    // the queue and the slot still counts as free.
    worker.Thread->CreateThumbnail(task);
    worker.Task = task;
    FQueue.pop_front();
  }
}

std::shared_ptr<TThumbnailCreationThread> TThumbnailGenerator::CreateNewThread(size_t index) {
  auto thread = std::make_shared<TThumbnailCreationThread>(
      [this, index](TThumbnailOutcome outcome) { Settle(index, outcome); });
  // A worker that an error has ended cannot report; another takes its place.
  thread->SetOnTerminate([this, index] {
    // The destructor holds its own pointer to the thread while it waits, so clearing this one does
    // not destroy the thread under it.
    FThreadPool[index].Thread = nullptr;
    // Settle dereferences the slot's task, so it may run only while there is one.
    if (FThreadPool[index].Task) Settle(index, TThumbnailOutcome::Failed);
  });
  thread->Start();
  return thread;
}

void TThumbnailGenerator::Settle(size_t index, TThumbnailOutcome outcome) {
  // The slot is emptied first, so it counts as free if a handler below adds a task.
  const TThumbnailCreationTask task = *std::exchange(FThreadPool[index].Task, std::nullopt);
  const bool isCreated = outcome == TThumbnailOutcome::Created,
             isCancelled = outcome == TThumbnailOutcome::Cancelled;
  const QString deed = isCreated     ? "successfully created"
                       : isCancelled ? "cancelled creation of"
                                     : "failed to create";
  GetLogger()->Debug(QualifiedName("Settle", this),
                     Format("Thread with internal id %d %s thumbnail from \"%s\" to \"%s\"",
                            {qint64(index), deed, task.SourceFilename, task.TargetFilename}));

  // An exception from a handler is kept for later, so that HandOver still runs and the queue does
  // not stall. A cancelled task causes neither event.
  try {
    if (isCreated && OnSuccessCreatingThumbnail) OnSuccessCreatingThumbnail(task);
    if (!isCreated && !isCancelled && OnFailedCreatingThumbnail)
      OnFailedCreatingThumbnail(task, outcome == TThumbnailOutcome::DiskFull);
  } catch (...) {
    ReportLater(std::current_exception(), QualifiedName("Settle", this));
  }
  HandOver();
}
