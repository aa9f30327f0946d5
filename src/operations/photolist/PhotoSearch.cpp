/*
 * Runs one question at a time on a thread of its own and hands the answer to a callback in the
 * user-interface thread. The three public questions differ only in the work they give to Ask,
 * which binds the result to the callback. FThread is the state they share: it is set while an
 * answer is awaited, and letting go of it terminates the thread and silences its answer.
 */
#include "operations/photolist/PhotoSearch.h"

#include "foundation/core/BaseThread.h"
#include "operations/pool/CorrectedCopy.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/graphics/ParallelRows.h"

#include <QFileInfo>

namespace {
class TPhotoSearchThread : public TBaseThread {
  LOGGED_CLASS(TPhotoSearchThread)
 public:
  explicit TPhotoSearchThread(std::function<void(TBaseThread&)> work) : FWork(std::move(work)) {}

 protected:
  void Run() override { FWork(*this); }

 private:
  std::function<void(TBaseThread&)> FWork;
};

std::optional<QStringList> VisibleFiles(const QString& folder, const QString& masks) {
  const QFileInfo place(ResolvePath(folder));
  // On Unix a folder without the execute right may list its names but not open its files, so it
  // counts as unreadable too.
  if (!place.isDir() || !place.isReadable() || !place.isExecutable()) return std::nullopt;
  QStringList files;
  for (const QString& name : ListFiles(folder, masks))
    if (!name.startsWith('.')) files << WithTrailingSlash(folder) + name;
  return files;
}

template <class TAnswer, class TSubject, class TReader>
QHash<TSubject, TAnswer> AskForEach(const QList<TSubject>& subjects, const TBaseThread& thread,
                                    TReader read) {
  constexpr qint64 EffortInPixels = 2000;  // of one file, by which it is judged whether more threads pay
  // No vector of bool, whose members share their bytes between threads.
  const auto answers = std::make_unique<TAnswer[]>(static_cast<size_t>(subjects.size()));
  ParallelRows(static_cast<int>(subjects.size()), EffortInPixels, [&](int first, int end) {
    // After Terminate the remaining answers keep their default values; that does no harm, as Ask
    // throws away the answers of a terminated thread.
    for (int index = first; index < end && !thread.IsTerminated(); ++index)
      answers[static_cast<size_t>(index)] = read(subjects[index]);
  });
  QHash<TSubject, TAnswer> bySubject;
  for (size_t index = 0; const TSubject& subject : subjects) bySubject.insert(subject, answers[index++]);
  return bySubject;
}
}  // namespace

void TPhotoSearch::FindFiles(const QString& folder, const QString& masks,
                             std::function<void(const std::optional<QStringList>&)> found) {
  Ask([=](const TBaseThread&) { return std::bind_front(found, VisibleFiles(folder, masks)); });
}

void TPhotoSearch::ReadFacts(const QStringList& files,
                             std::function<void(const QHash<QString, TPhotoFacts>&)> read) {
  Ask([=](const TBaseThread& thread) {
    return std::bind_front(read, AskForEach<TPhotoFacts>(files, thread, ReadPhotoFacts));
  });
}

void TPhotoSearch::CompareCopies(const QList<TPhotoAndCopy>& pairs,
                                 std::function<void(const QHash<TPhotoAndCopy, bool>&)> compared) {
  Ask([=](const TBaseThread& thread) {
    return std::bind_front(compared, AskForEach<bool>(pairs, thread, [](const TPhotoAndCopy& pair) {
                             return IsCopyOf(pair.second, pair.first);
                           }));
  });
}

void TPhotoSearch::Ask(TQuestion question) {
  Drop();
  FThread = std::make_shared<TPhotoSearchThread>([this, question = std::move(question)](TBaseThread& thread) {
    // The question is worked out here, still on the thread; only the body runs later in the
    // user-interface thread. Holding the thread's pointer lets the body ask for IsTerminated even
    // when FThread has been given up.
    RunLater([this, asked = thread.shared_from_this(), answer = question(thread)] {
      if (asked->IsTerminated()) return;  // then this search may be gone
      // Cleared before the answer, so that the callback finds IsRunning false and may ask the next
      // question, as SortPhotos does.
      FThread = nullptr;
      answer();
    });
  });
  FThread->Start();
}

void TPhotoSearch::Drop() {
  if (const auto thread = std::exchange(FThread, nullptr)) thread->Terminate();
}
