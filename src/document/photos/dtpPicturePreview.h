#pragma once

#include "document/photos/dtpPictureSource.h"

/// A part of a picture in the very size in which a page shows it, so that the page is painted again without
/// decoding or stretching anything.
class TdtpPicturePreview {
 public:
  enum class TPurpose { Screen, Print };
  explicit TdtpPicturePreview(TPurpose purpose);

  /// Holds the finished preview. Empty before the first painting, and again when memory was short.
  TdtpBitmapResource& Picture() { return FPicture; }
  const TdtpBitmapResource& Picture() const { return FPicture; }

  bool Fits(const QRect& part, QSize size) { return Find(part, size) != nullptr; }
  /// Lets other threads decode the picture for a size that is about a pixel right. True when that is done.
  bool Prepare(TdtpBitmapResource& picture, const QRect& part, QSize size);
  /// Paints the part over the whole canvas, which may reach beyond the target. Raises what is wrong with the
  /// picture. With `isMoving` the decoded picture is kept for the next step.
  void Paint(TBitmap32& target, const QRect& canvas, TdtpBitmapResource& picture, const QRect& part,
             bool isMoving);

  void Forget();  ///< the preview
  void Drop();    ///< the decoded picture too

 private:
  using TBitmapRef = TdtpBitmapResource::TBitmapRef;

  TBitmapRef Find(const QRect& part, QSize size);
  TdtpPictureSource& Source(TdtpBitmapResource& picture, const QRect& part, QSize size);

  const TPurpose FPurpose;
  TdtpBitmapResource FPicture;
  std::weak_ptr<const TBitmap32> FMade;  ///< what FPicture holds, unless somebody gave it another one
  QRect FPart;                           ///< that it shows
  std::shared_ptr<TdtpPictureSource> FSource;
};
