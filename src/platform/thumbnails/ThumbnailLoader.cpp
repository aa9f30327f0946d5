/*
 * Loads thumbnails on pool threads and hands each result to the loader's own thread by a queued
 * call, where it enters the cache and is announced. FMutex guards the waiting wishes, the files in
 * work and the counters. Find and Insert take no lock, so they belong on the loader's thread.
 */
#include "platform/thumbnails/ThumbnailLoader.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/PixelClaim.h"
#include "platform/images/Thumbnail.h"

#include <QFileInfo>
#include <QMutexLocker>

#include <algorithm>
#include <stdexcept>

namespace {
constexpr int CacheKilobytes = 192 * 1024;

// An unreadable header gives default values, and loading is still tried.
TImageFileInfo InfoOf(const QByteArray& picture) {
  try {
    return ReadImageInfo(picture);
  } catch (const EImageError&) {
    return {};
  }
}

TThumbnailLoader::TLoaded Load(const QString& file, QSize limits, const std::stop_token& end) {
  try {
    const QDateTime changed = QFileInfo(ResolvePath(file)).lastModified();
    const QByteArray bytes = ReadFile(file);
    const TImageFileInfo info = InfoOf(bytes);
    const auto claim = TPixelClaim::ForThumbnail(info, end);
    if (end.stop_requested()) return {};
    // The copy has its own pixels and outlives the temporary thumbnail.
    return {LoadThumbnail(bytes, limits).AsImage().copy(), limits, info.Orientation, changed};
  } catch (const std::exception& error) {
    // The list shows a mark in place of a picture that cannot be read; one bad photo must not stop the
    // others.
    qWarning("No thumbnail of \"%s\": %s", qUtf8Printable(FileNameOf(file)), error.what());
    return {{}, limits};
  }
}
}  // namespace

TThumbnailLoader::TThumbnailLoader() : FLoaded(CacheKilobytes) {}

TThumbnailLoader::~TThumbnailLoader() {
  // Empty the queue first, then stop and wait: the workers use members that must outlive them.
  Want({});
  FEnd.request_stop();
  FThreads.waitForDone();
}

void TThumbnailLoader::Want(std::vector<TWanted> wanted) {
  // Workers take from the back, so reversing serves the first wish first.
  std::reverse(wanted.begin(), wanted.end());
  const QMutexLocker lock(&FMutex);
  std::erase_if(wanted, [&](const TWanted& wish) { return FInWork.contains(wish.File); });
  FPending = std::move(wanted);
  const int useful = std::min(FThreads.maxThreadCount(), static_cast<int>(FPending.size()));
  for (; FWorkers < useful; ++FWorkers) FThreads.start([this] { Work(); });
}

void TThumbnailLoader::Work() {
  for (;;) {
    TWanted wish;
    int ticket = 0;
    {
      const QMutexLocker lock(&FMutex);
      // Checked and counted under one lock, so Want never counts on a worker that is leaving.
      if (FPending.empty()) {
        --FWorkers;
        return;
      }
      wish = FPending.back();
      FPending.pop_back();
      ticket = ++FTickets;
      FInWork.insert(wish.File, ticket);
    }
    const TLoaded loaded = Load(wish.File, wish.Limits, FEnd.get_token());
    QMetaObject::invokeMethod(
        this, [this, wish, ticket, loaded] { TakeOver(wish.File, ticket, loaded); }, Qt::QueuedConnection);
  }
}

void TThumbnailLoader::TakeOver(const QString& file, int ticket, const TLoaded& loaded) {
  {
    const QMutexLocker lock(&FMutex);
    // Tickets start at 1, so a forgotten file, which reads as 0, never matches.
    if (FInWork.value(file) != ticket) return;
    FInWork.remove(file);
  }
  // Outside the lock, so that a slot may call Want.
  Insert(file, loaded);
  emit Loaded(file);
}

void TThumbnailLoader::Forget(const QString& file) {
  const QMutexLocker lock(&FMutex);
  FInWork.remove(file);
  FLoaded.remove(file);
}

void TThumbnailLoader::Insert(const QString& file, const TLoaded& loaded) {
  // Costs are kilobytes plus one: 256x192 at four bytes per pixel costs 193, a failed picture 1.
  FLoaded.insert(file, new TLoaded(loaded), 1 + static_cast<int>(loaded.Picture.sizeInBytes() / 1024));
}
