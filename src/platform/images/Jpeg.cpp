/*
 * Loads and saves whole JPEG pictures, with a new reader or writer for each. A reader must be
 * started before its rows are read, since Start fixes scale and output size.
 */
#include "platform/images/Jpeg.h"

#include "platform/graphics/Stretch.h"
#include "platform/images/Exif.h"
#include "platform/images/JpegReader.h"
#include "platform/images/JpegWriter.h"
#include "platform/images/Thumbnail.h"

TBitmap32 LoadJpeg(const QByteArray& bytes, TJpegScale scale) {
  TJpegReader reader(bytes);
  reader.Start(scale);
  return reader.ReadWhole();
}

TBitmap32 LoadJpegWithoutEnd(const QByteArray& bytes, TJpegScale scale) {
  TJpegReader reader(bytes);
  reader.Start(scale);
  return reader.ReadWithoutEnd();
}

QByteArray EncodeJpeg(const TBitmap32& bitmap, const TJpegOptions& options) {
  if (bitmap.IsEmpty()) throw EImageError("An empty picture cannot be saved");
  TJpegOptions written = options;
  if (!options.Exif.isEmpty()) {
    constexpr QSize thumbnailLimits(160, 160);
    const QSize size = FitSize(bitmap.Bounds().size(), thumbnailLimits);
    // These options name no Exif, so the thumbnail gets no EXIF block of its own, nor a thumbnail
    // within it.
    written.Exif = WithExifThumbnail(
        options.Exif, TJpegWriter().Write(Stretched(bitmap, size, TStretchFilter::Linear), {.Quality = 75}));
  }
  return TJpegWriter().Write(bitmap, written);
}
