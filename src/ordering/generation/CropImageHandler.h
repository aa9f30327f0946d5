#pragma once

#include "document/photos/dtpCropBitmap.h"
#include "ordering/generation/ImageHandler.h"

/// What a photo box asks of its photo. Boxes that ask the same of one photo can share a file.
struct TBoxPrint {
  TCropRect Crop;               ///< in pixels of the working copy
  QSize WorkingCopy;            ///< empty when it cannot be measured
  float Width = 0, Height = 0;  ///< of the box, in millimetres
  int Dpi = 0;
  bool HasBestQuality = false;  ///< patterns and colours behind a page would show the blocks of a JPEG

  static TBoxPrint Of(TdtpCropBitmap& box, int dpi);
  bool operator==(const TBoxPrint&) const = default;
};

/// Only these are cut and reduced; any other picture of a box is sent as it is.
bool HasJpegExtension(const QString& file);

/// The photo of a photo box: the part that the box shows, reduced to the resolution of its page.
class TCropOrderImageHandler : public TBaseOrderImageHandler {
  LOGGED_CLASS(TCropOrderImageHandler)
 public:
  TCropOrderImageHandler(const TBaseImageHandlerParam& param, const TBoxPrint& box)
      : TBaseOrderImageHandler(param), FBox(box) {}

  /// False also for a photo that cannot be decoded, and for a crop that does not fit.
  bool Validate() const override;
  /// Raises EInvalidCrop.
  void Execute() const override;

 private:
  TCropRect CropIn(QSize photo) const;
  QSize PrintSize(QSize cropped) const;
  bool FitsBox(QSize image) const;
  void LogStage(const QString& text) const;

  const TBoxPrint FBox;
};
