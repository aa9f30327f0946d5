/*
 * Imports photos through several workers while the caller's messages go on being processed. Run's
 * loop begins photos while workers are free, finishes settled ones from the front of the queue and
 * moves the progress on. Workers run Import, which writes only to its own photo's record and
 * files; the shared error list and FEnter are left to Finish. Failures gather in Attempt and are
 * raised after the loop.
 */
#include "operations/pool/AddImagesJob.h"

#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"

#include <QScopeGuard>

void TAddImagesJob::Run(const QStringList& files, IUIDetailedProgress& progress) {
  const int count = static_cast<int>(files.size());
  const QString copyingHint = _("Bild kopieren und bei Bedarf konvertieren ...");
  progress.SetMax(count);
  progress.SetHint(_("Ausgangsdatei prüfen ..."));
  FProjectFiles.CreateTempPath();
  int begun = 0;
  ProcessMessagesWhile([&] {
    if (progress.GetAborted()) FWorkers.Stop();
    for (; begun < count && !FWorkers.IsStopped() && FWorkers.BusyCount() < FWorkers.PhotosAtOnce(); ++begun)
      Attempt(files[begun], [&] { Begin(files[begun]); });
    // Only the front is taken: if the second photo settles before the first, it waits, which keeps
    // the order of the files.
    for (; !FPhotos.empty() && FPhotos.front().IsSettled; FPhotos.pop_front())
      Attempt(FPhotos.front().Image->GetOriginalFilename(), [&] { Finish(FPhotos.front()); });
    // After a stop nothing new begins, but photos already begun keep the loop going until they
    // have settled.
    if (FPhotos.empty()) return false;
    // With 5 begun and 3 busy this shows 3, the first one still in work; with all 10 of 10 done,
    // 11 is cut to 10.
    const int position = std::min(begun - FWorkers.BusyCount() + 1, count);
    if (position > progress.GetPosition() && !FWorkers.IsStopped()) progress.SetPosition(position);
    if (FIsCopying && progress.GetHint() != copyingHint) progress.SetHint(copyingHint);
    return true;
  });
  if (!FFailure) return;
  try {
    std::rethrow_exception(FFailure);
  } catch (const std::exception& error) {
    const QString text = Format("Error of class %s with message \"%s\" occured while trying to load images",
                                {ExceptionClassName(error), ExceptionMessage(error)});
    LogExceptAction("TProjectImagePool", "AddImageFiles", error, eaWrapped, text);
    Raise(EFileSystemException(text, TSource(FFailedFile)), TRaisedIn("TProjectImagePool.AddImageFiles"));
  }
}

/// What it raises stops the import, which still has to wait for its workers.
void TAddImagesJob::Attempt(const QString& file, const std::function<void()>& step) {
  try {
    step();
  } catch (const EImportStopped&) {
    // Nothing is wrong with that photo.
  } catch (const EDiskFullError&) {
    // A full disk ends the import without an exception from Run; the caller learns of it through
    // IsDiskFull.
    FWorkers.Stop();
    FIsDiskFull = true;
  } catch (...) {
    FWorkers.Stop();
    // The first failure is the one reported; later ones only stop the workers again.
    if (FFailure) return;
    FFailure = std::current_exception();
    FFailedFile = file;
  }
}

void TAddImagesJob::Begin(const QString& file) {
  // The worker keeps this reference while others are added and removed at the ends, which a deque
  // allows and a vector would not.
  TPhoto& photo = FPhotos.emplace_back(TPhoto{FProjectFiles.CreateProjectImage(file)});
  FWorkers.Start([this, &photo](const std::stop_token& stop) { Import(photo, stop); },
                 [this, &photo, file](const std::exception_ptr& failure) {
                   photo.IsSettled = true;
                   if (failure) Attempt(file, [&] { std::rethrow_exception(failure); });
                 });
}

void TAddImagesJob::Import(TPhoto& photo, const std::stop_token& stop) {
  TProjectImage& image = *photo.Image;
  if (!FProjectFiles.IsValidImageFile(image.GetOriginalFilename(), photo.Errors)) return;
  FIsCopying = true;
  // Runs on every way out, exceptions included, so a stop or a failed step leaves no files behind.
  const auto leaveNothing = qScopeGuard([&] {
    if (!photo.IsComplete) FProjectFiles.DiscardImage(image);
  });
  if (!FProjectFiles.CreateTempFile(image, FImageRotate, photo.Errors, stop)) return;
  CheckNotStopped(stop);
  // The thumbnail is tried only after the move has succeeded, and if it fails the moved copy is
  // discarded too.
  photo.IsComplete =
      FProjectFiles.MoveTempFile(image, photo.Errors) && FProjectFiles.CreateThumbnail(image, photo.Errors);
}

void TAddImagesJob::Finish(const TPhoto& photo) {
  // Errors are passed on for complete photos as well.
  for (const QString& file : photo.Errors.Keys()) FErrors.Set(file, photo.Errors.Get(file));
  if (photo.IsComplete) FEnter(photo.Image);
}
