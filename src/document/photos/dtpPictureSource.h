#pragma once

#include "document/storage/dtpBitmapResource.h"

#include <mutex>

/// A picture that other threads decode, no larger than it is needed, in the order in which pictures were
/// asked for. All together take no more memory than a few photos: the others wait until those are done with.
class TdtpPictureSource {
 public:
  using TBitmapRef = TdtpBitmapResource::TBitmapRef;

  /// `atLeast` is the size that the whole picture must have to look good; the picture itself may be smaller.
  static std::shared_ptr<TdtpPictureSource> Start(TdtpBitmapResource& picture, QSize atLeast);
  ~TdtpPictureSource();
  TdtpPictureSource(const TdtpPictureSource&) = delete;
  TdtpPictureSource& operator=(const TdtpPictureSource&) = delete;

  bool IsEnoughFor(QSize atLeast) const;
  bool IsReady() const { return FIsReady; }
  /// Waits for it; what nobody has begun yet is decoded right here. Raises what is wrong with the picture.
  TBitmapRef GetBitmap();

 private:
  class TQueue;

  TdtpPictureSource() = default;
  void Decode();  ///< with FDecoding held

  QByteArray FBytes;
  QString FExtension;
  QSize FWholeSize, FWanted, FSize;  ///< of the picture, as it was asked for, and as it is decoded
  std::mutex FDecoding;
  std::atomic<bool> FIsReady = false;
  bool FIsCounted = false;
  TBitmapRef FBitmap;
  std::exception_ptr FError;
};
