/*
 * Makes thumbnails on a thread of its own, one task at a time. CreateThumbnail puts the task into
 * FTask and wakes Run, which does the work without the lock, empties FTask and passes the outcome
 * to the report through RunLater. FTask is both the handover and the sign of being busy, and
 * FTaskMutex guards it.
 */
#include "operations/pool/ThumbnailCreationThread.h"

#include "foundation/core/DiskFull.h"
#include "foundation/imaging/ImageTools.h"
#include "foundation/imaging/PhotoFile.h"
#include "operations/pool/CorrectedCopy.h"
#include "operations/pool/PhotoWorkers.h"
#include "platform/images/PixelClaim.h"
#include "platform/text/Format.h"

namespace {
constexpr int ThumbnailQuality = 90;
constexpr int ThumbnailAttempts = 5;
constexpr int AttemptPauseMilliseconds = 100;
}  // namespace

void TThumbnailCreationThread::CreateThumbnail(const TThumbnailCreationTask& task) {
  const std::lock_guard lock(FTaskMutex);
  // A task stays in FTask until its work is done, so a second one raises instead of waiting or
  // replacing the first.
  if (FTask)
    Raise(EThreadNotReadyError(
        Format("Thread is currently not idle. Cannot process task for file \"%s\"", {task.SourceFilename})));
  FTask = task;
  FTaskArrived.notify_one();
}

void TThumbnailCreationThread::Terminate() {
  // Without the lock the flag could be set just after Run has tested it and before it sleeps, and
  // the wake-up would be lost.
  const std::lock_guard lock(FTaskMutex);
  TBaseThread::Terminate();
  FTaskArrived.notify_one();
}

void TThumbnailCreationThread::Run() {
  std::unique_lock lock(FTaskMutex);
  for (;;) {
    FTaskArrived.wait(lock, [this] { return FTask || IsTerminated(); });
    // The thread ends only without a task. One that was handed over before Terminate is still
    // reported, as Cancelled if its work had not begun.
    if (!FTask) return;
    const TThumbnailCreationTask task = *FTask;
    lock.unlock();
    const auto outcome = IsTerminated() ? TThumbnailOutcome::Cancelled : CreateThumbnailInternal(task);
    lock.lock();
    // Emptied before the report is queued, so that its receiver can hand over the next task at
    // once.
    FTask.reset();
    RunLater([report = FReport, outcome] { report(outcome); });
  }
}

TThumbnailOutcome TThumbnailCreationThread::CreateThumbnailInternal(const TThumbnailCreationTask& task) {
  try {
    DoCreateThumbnail(task);
    return TThumbnailOutcome::Created;
  } catch (const std::exception& error) {
    GetLogger()->Warn(
        QualifiedName("CreateThumbnailInternal", this),
        Format("Error (%s) with message \"%s\" occured while creating thumbnail for file \"%s\" to \"%s\". "
               "Exception-Stacktrace: %s",
               {ExceptionClassName(error), ExceptionMessage(error), task.SourceFilename, task.TargetFilename,
                GetExceptionStackTrace(error)}));
    return IsDiskFull(error) ? TThumbnailOutcome::DiskFull : TThumbnailOutcome::Failed;
  }
}

void TThumbnailCreationThread::DoCreateThumbnail(const TThumbnailCreationTask& task) {
  const TImageFileInfo photo = ReadImageInfo(task.SourceFilename);
  const auto claim = TPixelClaim::ForThumbnail(photo);
  // Only a result that is too small is tried again; an exception from reading or saving ends the
  // loop at once.
  for (int attempt = 1; attempt <= ThumbnailAttempts; ++attempt) {
    // Crops count the thumbnail's pixels: its size must be that of one that is made anew later.
    SavePhoto(ImageTools::GetThumbnailBitmap(task.SourceFilename, ThumbnailSide, ThumbnailSide,
                                             ImageTools::TThumbnailFilter::Lanczos),
              task.TargetFilename, KeptFrom(photo, ThumbnailQuality));
    CopyFileTime(task.SourceFilename, task.TargetFilename);
    // A photo that fits into the thumbnail's side may itself be one pixel wide or high, so its
    // result is not put to the test below.
    if (std::max(photo.Width, photo.Height) <= ThumbnailSide) return;
    if (const TImageFileInfo written = ReadImageInfo(task.TargetFilename);
        written.Width > 1 && written.Height > 1)
      return;
    // A side of one pixel or less counts as a failed attempt. Five of them pause for half a second
    // in total before the exception.
    Sleep(AttemptPauseMilliseconds);
  }
  Raise(EThumbCreationFailed(
      Format("Thumb could not be created correctly after %d tries.", {qint64{ThumbnailAttempts}}),
      TSource(task.SourceFilename)));
}
