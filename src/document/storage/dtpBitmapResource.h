#pragma once

#include "document/storage/dtpResource.h"
#include "platform/graphics/Bitmap32.h"

/// A resource that holds a picture. Photos larger than 4000 x 4000 pixels both ways by a factor of two or
/// more are decoded at 1/2, 1/4 or 1/8, and stored crop rectangles count those pixels.
class TdtpBitmapResource : public TdtpResource {
 public:
  using TBitmapRef = std::shared_ptr<const TBitmap32>;

  ~TdtpBitmapResource() override { Retire(); }

  QString ClassName() const override { return "TdtpBitmapResource"; }

  /// Null when there is no picture or it cannot be decoded (logged). The picture stays as it is for as long
  /// as it is held, so painting needs no bracket.
  TBitmapRef GetBitmap();
  /// The picture's size, read from its head without decoding it; empty when there is none.
  QSize GetPictureSize();
  /// Null clears the resource.
  void SetBitmap(TBitmapRef bitmap);
  void SetBitmap(TBitmap32 bitmap);
  /// As if a file had been loaded: forgets what was there, and raises OnAfterLoadFromFile.
  void LoadFromBitmap(TBitmap32 bitmap, const QString& extension);

  /// For pictures that their owner makes anew whenever they are missing: they are never encoded or stored.
  void SetIsPreview(bool value) { FIsPreview = value; }

  void Clear() override;

 protected:
  TObjectRef DefaultObjectFromStream(const QByteArray& stream) const override;
  QByteArray DefaultObjectToStream(const TObjectRef& object) override;
  QByteArray DefaultLoadFromExternal() const override;
  qint64 GetObjectApproximateSize(const TObjectRef& object) const override;

 private:
  bool FIsPreview = false;
  QSize FPictureSize;
  QString FSizeOf;  ///< the file name when it was read
};
