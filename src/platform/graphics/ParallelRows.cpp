#include "platform/graphics/ParallelRows.h"

#include <QSemaphore>
#include <QThreadPool>

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>

namespace {

/// Below this many pixels, waking other threads costs more than they save.
constexpr qint64 PixelsWorthAThread = 64 * 1024;

thread_local int SingleCores = 0;

/// Bands of rows that idle threads fetch one after the other, so that a slow band holds nobody up.
class TBands {
 public:
  TBands(int rows, int height, const std::function<void(int, int)>& work)
      : FRows(rows), FHeight(height), FWork(work) {}

  void Work() {
    try {
      for (int first = FNext.fetch_add(FHeight); first < FRows; first = FNext.fetch_add(FHeight))
        FWork(first, std::min(first + FHeight, FRows));
    } catch (...) {
      FNext = FRows;
      const std::scoped_lock lock(FMutex);
      if (!FError) FError = std::current_exception();
    }
  }

  void RethrowError() const {
    if (FError) std::rethrow_exception(FError);
  }

 private:
  const int FRows, FHeight;
  const std::function<void(int, int)>& FWork;
  std::atomic<int> FNext = 0;
  std::mutex FMutex;
  std::exception_ptr FError;
};

}  // namespace

void ParallelRows(int rows, qint64 width, const std::function<void(int first, int end)>& work) {
  if (rows <= 0) return;
  const qint64 threads = std::min<qint64>(
      {QThreadPool::globalInstance()->maxThreadCount(), rows, rows * width / PixelsWorthAThread + 1});
  if (threads <= 1 || SingleCores > 0) {
    work(0, rows);
    return;
  }
  TBands bands(rows, static_cast<int>(std::max<qint64>(rows / (threads * 4), 1)), work);
  QSemaphore done;
  int helpers = 0;
  // Only idle threads help: whoever calls from a busy pool must not wait for its own place in the queue.
  while (helpers < threads - 1 && QThreadPool::globalInstance()->tryStart([&] {
    const TSingleCore nested;
    bands.Work();
    done.release();
  }))
    ++helpers;
  bands.Work();
  done.acquire(helpers);
  bands.RethrowError();
}

TSingleCore::TSingleCore() { ++SingleCores; }
TSingleCore::~TSingleCore() { --SingleCores; }
