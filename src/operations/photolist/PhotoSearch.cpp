#include "operations/photolist/PhotoSearch.h"

#include "foundation/core/BaseThread.h"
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
  if (!place.isDir() || !place.isReadable() || !place.isExecutable()) return std::nullopt;
  QStringList files;
  for (const QString& name : ListFiles(folder, masks))
    if (!name.startsWith('.')) files << WithTrailingSlash(folder) + name;
  return files;
}
}  // namespace

void TPhotoSearch::FindFiles(const QString& folder, const QString& masks,
                             std::function<void(const std::optional<QStringList>&)> found) {
  Ask([=](const TBaseThread&) { return std::bind_front(found, VisibleFiles(folder, masks)); });
}

void TPhotoSearch::ReadFacts(const QStringList& files,
                             std::function<void(const QHash<QString, TPhotoFacts>&)> read) {
  constexpr qint64 EffortInPixels = 2000;  // of one file, by which it is judged whether more threads pay
  Ask([=](const TBaseThread& thread) {
    std::vector<TPhotoFacts> facts(static_cast<size_t>(files.size()));
    ParallelRows(static_cast<int>(files.size()), EffortInPixels, [&](int first, int end) {
      for (int index = first; index < end && !thread.IsTerminated(); ++index)
        facts[static_cast<size_t>(index)] = ReadPhotoFacts(files[index]);
    });
    QHash<QString, TPhotoFacts> byFile;
    for (size_t index = 0; const QString& file : files) byFile.insert(file, facts[index++]);
    return std::bind_front(read, byFile);
  });
}

void TPhotoSearch::Ask(TQuestion question) {
  Drop();
  FThread = std::make_shared<TPhotoSearchThread>([this, question = std::move(question)](TBaseThread& thread) {
    RunLater([this, asked = thread.shared_from_this(), answer = question(thread)] {
      if (asked->IsTerminated()) return;  // then this search may be gone
      FThread = nullptr;
      answer();
    });
  });
  FThread->Start();
}

void TPhotoSearch::Drop() {
  if (const auto thread = std::exchange(FThread, nullptr)) thread->Terminate();
}
