/*
 * Limits how many pixels the threads hold decoded at once, through one counter under a mutex. A
 * claim waits in its constructor until its pixels fit, and its destructor gives them back and
 * wakes the waiters.
 */
#include "platform/images/PixelClaim.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>

namespace {
constexpr qint64 MostPixels = 100'000'000;

/// One for the program, as its memory is.
struct TClaimedPixels {
  std::mutex Mutex;
  std::condition_variable_any Released;
  qint64 Count = 0;
} ClaimedPixels;
}  // namespace

// The claim is capped at the limit: 150 million pixels count as 100 million, which fit once Count
// is 0.
TPixelClaim::TPixelClaim(const TImageFileInfo& photo, const std::stop_token& stop)
    : FPixels(std::min(qint64{photo.Width} * photo.Height, MostPixels)) {
  std::unique_lock lock(ClaimedPixels.Mutex);
  const auto hasRoom = [this] { return ClaimedPixels.Count + FPixels <= MostPixels; };
  // False means stopped without room; a claim of 0 keeps the destructor's subtraction right.
  if (!ClaimedPixels.Released.wait(lock, stop, hasRoom)) FPixels = 0;
  ClaimedPixels.Count += FPixels;
}

TPixelClaim TPixelClaim::ForThumbnail(const TImageFileInfo& photo, const std::stop_token& stop) {
  const bool isReduced = photo.Format == TImageFormat::Jpeg && !photo.IsProgressive;
  return TPixelClaim(isReduced ? TImageFileInfo() : photo, stop);
}

TPixelClaim::~TPixelClaim() {
  {
    const std::lock_guard lock(ClaimedPixels.Mutex);
    ClaimedPixels.Count -= FPixels;
  }
  // Waiters need different amounts, so all of them check again.
  ClaimedPixels.Released.notify_all();
}
