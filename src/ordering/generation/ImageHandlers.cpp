#include "ordering/generation/ImageHandlers.h"

#include "platform/graphics/ParallelRows.h"
#include "platform/text/Format.h"

#include <QHash>
#include <QScopeGuard>
#include <QSemaphore>
#include <QThreadPool>

#include <algorithm>
#include <atomic>

namespace {

/// What the pictures in work may take together. One that needs more works alone.
constexpr int MebibytesAtOnce = 384;
constexpr int MillisecondsToBreath = 50;

using THandlerList = std::vector<std::unique_ptr<TBaseOrderImageHandler>>;

/// Calls `work` with each index. Raises the failure of the earliest handler that had one.
void WorkSideBySide(const THandlerList& handlers, TStepProgress& progress,
                    const std::function<void(size_t)>& work) {
  const int count = static_cast<int>(handlers.size());
  progress.Tell(0, count);

  std::vector<std::exception_ptr> failures(handlers.size());
  std::atomic<bool> isStopped = false;
  std::atomic<int> done = 0;
  QSemaphore memory(MebibytesAtOnce);
  QThreadPool threads;  // waits at its end for what is in work
  const auto stop = qScopeGuard([&isStopped] { isStopped = true; });
  for (size_t i = 0; i < handlers.size(); ++i)
    threads.start([&, i] {
      if (isStopped) return;
      const int needed =
          static_cast<int>(std::clamp<qint64>(handlers[i]->Footprint() >> 20, 1, MebibytesAtOnce));
      memory.acquire(needed);
      const QSemaphoreReleaser giveBack(memory, needed);
      if (isStopped) return;
      try {
        const TSingleCore alone;
        work(i);
        ++done;
      } catch (...) {
        failures[i] = std::current_exception();
        isStopped = true;
      }
    });
  while (!threads.waitForDone(MillisecondsToBreath)) progress.Tell(done, count);

  for (const std::exception_ptr& failure : failures)
    if (failure) std::rethrow_exception(failure);
  progress.Tell(count, count);
}

}  // namespace

const TBaseOrderImageHandler& TOrderGenerationImageHandlers::GetImageHandler(int index) const {
  if (index < 0 || index >= GetImageHandlerCount())
    Raise(ERangeCheckException(Format("Argument  out of bounds (%s=%d)", {"Index", qint64{index}}),
                               TSource("Index")));
  return *FHandlers[static_cast<size_t>(index)];
}

bool TOrderGenerationImageHandlers::IsDestImageInHandlers(const QString& filename) const {
  return std::ranges::any_of(FHandlers,
                             [&](const auto& handler) { return handler->Param().DestFilename == filename; });
}

void TOrderGenerationImageHandlers::Validate(TOrderIssues& orderIssues, TStepProgress& progress) const {
  std::vector<char> isSound(FHandlers.size());
  WorkSideBySide(FHandlers, progress, [&](size_t i) {
    try {
      isSound[i] = FHandlers[i]->Validate();
    } catch (const std::exception& error) {
      const TBaseImageHandlerParam& image = FHandlers[i]->Param();
      GetLogger()->Error(
          QualifiedName("Validate", this),
          Format("Error (%s) with message \"%s\" while validating image. SourceFilename=\"%s\"|"
                 "DestFilename=\"%s\"|PageNumber=%d|PageCount=%d",
                 {ExceptionClassName(error), ExceptionMessage(error), image.SourceFilename,
                  image.DestFilename, qint64{image.Page}, qint64{image.PageCount}}));
      throw;
    }
  });
  for (size_t i = 0; i < FHandlers.size(); ++i)
    if (!isSound[i]) orderIssues.AddIssue(FHandlers[i]->Failure());
}

void TOrderGenerationImageHandlers::Execute(TStepProgress& progress) {
  const THandlerList handlers = std::exchange(FHandlers, {});
  const auto destination = [&handlers](size_t i) { return handlers[i]->Param().DestFilename.toUpper(); };
  QHash<QString, size_t> lastFor;
  for (size_t i = 0; i < handlers.size(); ++i) lastFor[destination(i)] = i;
  WorkSideBySide(handlers, progress, [&](size_t i) {
    if (lastFor.value(destination(i)) == i) handlers[i]->Execute();
  });
}
