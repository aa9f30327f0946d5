/*
 * Decodes pictures on the global thread pool within one shared memory budget. Start wraps a bitmap
 * that is already active, or queues a source that a pool thread decodes once the budget has room.
 * GetBitmap does not wait for its turn: it decodes on the calling thread, or blocks on FDecoding
 * while a pool thread is at work. The bytes stay counted until the source is destroyed, and that
 * lets the next ones start. FMutex guards the budget, the list and FIsCounted.
 */
#include "document/photos/dtpPictureSource.h"

#include "document/storage/dtpRasterFormats.h"
#include "platform/graphics/ParallelRows.h"

#include <QThreadPool>

#include <deque>

/// Pictures that wait for memory. It outlives everything, for threads may still look at it at the end.
class TdtpPictureSource::TQueue {
 public:
  static TQueue& Instance() {
    static auto* queue = new TQueue;
    return *queue;
  }

  void Add(const std::shared_ptr<TdtpPictureSource>& source) {
    {
      const std::scoped_lock lock(FMutex);
      FWaiting.push_back(source);
    }
    StartWaiting();
  }

  /// Before somebody decodes it.
  void Count(TdtpPictureSource& source) {
    const std::scoped_lock lock(FMutex);
    // A source that StartWaiting has counted is not added twice. The budget is not checked here,
    // so FInUse may exceed MostInUse.
    if (!std::exchange(source.FIsCounted, true)) FInUse += Cost(source);
  }

  void Release(const TdtpPictureSource& source) {
    {
      const std::scoped_lock lock(FMutex);
      if (source.FIsCounted) FInUse -= Cost(source);
    }
    StartWaiting();
  }

 private:
  static constexpr qint64 MostInUse = 400 * 1024 * 1024;

  static qint64 Cost(const TdtpPictureSource& source) {
    // Four bytes a pixel; starting with a qint64 keeps the product from overflowing an int.
    return qint64{4} * source.FSize.width() * source.FSize.height();
  }

  void StartWaiting() {
    // Freed after the lock, which the end of a source takes itself.
    std::vector<std::shared_ptr<TdtpPictureSource>> begun;
    const std::scoped_lock lock(FMutex);
    for (; !FWaiting.empty(); FWaiting.pop_front()) {
      const auto next = begun.emplace_back(FWaiting.front().lock());
      // Either nobody wants it any more, or GetBitmap has counted it already; it just leaves the
      // list.
      if (!next || next->FIsCounted) continue;
      // With nothing in use even an oversized picture starts, or it would wait for ever. Pictures
      // of 4000 × 3000 cost 48,000,000 bytes each, so eight fit and a ninth stays at the front.
      if (FInUse > 0 && FInUse + Cost(*next) > MostInUse) return;
      next->FIsCounted = true;
      FInUse += Cost(*next);
      QThreadPool::globalInstance()->start([next] {
        const TSingleCore alone;
        // Whoever could not wait decodes it already.
        if (const std::unique_lock decoding(next->FDecoding, std::try_to_lock); decoding) next->Decode();
      });
    }
  }

  std::mutex FMutex;
  qint64 FInUse = 0;
  std::deque<std::weak_ptr<TdtpPictureSource>> FWaiting;
};

std::shared_ptr<TdtpPictureSource> TdtpPictureSource::Start(TdtpBitmapResource& picture, QSize atLeast) {
  const std::shared_ptr<TdtpPictureSource> source(new TdtpPictureSource);
  if (picture.GetMode() == rmActive) {
    source->FBitmap = picture.GetBitmap();
    source->FSize = source->FWholeSize = picture.GetPictureSize();
    source->FIsReady = true;
    return source;
  }
  source->FBytes = picture.GetStream();
  source->FExtension = picture.GetExtension();
  source->FWholeSize = TdtpImageFiler::SizeOfImage(source->FBytes);
  source->FWanted = atLeast.boundedTo(TdtpImageFiler::DefaultMaxSize);
  // Known before decoding, because Cost and IsEnoughFor need it at once.
  source->FSize = TdtpImageFiler::SizeOfImage(source->FBytes, source->FWanted);
  if (picture.GetStorage() == rsExternal) picture.Drop();  // its file is there
  TQueue::Instance().Add(source);
  return source;
}

TdtpPictureSource::~TdtpPictureSource() { TQueue::Instance().Release(*this); }

bool TdtpPictureSource::IsEnoughFor(QSize atLeast) const {
  // More than the whole picture cannot be had: for one of 800 × 600, a wish for 1600 × 1200 needs
  // just 800 × 600.
  const QSize needed = atLeast.boundedTo(FWholeSize);
  return FSize.width() >= needed.width() && FSize.height() >= needed.height();
}

TdtpPictureSource::TBitmapRef TdtpPictureSource::GetBitmap() {
  const std::scoped_lock decoding(FDecoding);
  // Before Decode, which sets FIsReady. A source made from an active bitmap is ready from the
  // start and is never counted.
  if (!FIsReady) TQueue::Instance().Count(*this);
  Decode();
  if (FError) std::rethrow_exception(FError);
  return FBitmap;
}

void TdtpPictureSource::Decode() {
  if (FIsReady) return;
  try {
    FBitmap =
        std::make_shared<const TBitmap32>(TdtpImageFiler::LoadImageFromStream(FBytes, FExtension, FWanted));
  } catch (...) {
    // Kept for GetBitmap, which raises it in the thread of whoever asks, at each call.
    FError = std::current_exception();
  }
  FBytes.clear();
  FIsReady = true;
}
