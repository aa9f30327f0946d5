#include "platform/images/Thumbnail.h"

#include "platform/files/SafeFile.h"
#include "platform/graphics/Stretch.h"
#include "platform/images/ImageFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/JpegReader.h"
#include "platform/text/Numbers.h"

#include <algorithm>

namespace {
/// The decoder's own reduction is coarse: it may go as far as leaves the filter a factor of two.
TJpegScale ScaleFor(QSize size, QSize fitted) {
  const int factor = std::min(size.width() / fitted.width(), size.height() / fitted.height()) / 2;
  if (factor >= 8) return TJpegScale::Eighth;
  if (factor >= 4) return TJpegScale::Quarter;
  return factor >= 2 ? TJpegScale::Half : TJpegScale::Full;
}
/// Filters each row as it leaves the decoder, while it is still in the processor's cache.
TBitmap32 ReduceJpeg(const QByteArray& bytes, const std::function<QSize(QSize)>& fit, TStretchFilter filter) {
  TJpegReader reader(bytes);
  const QSize stored(reader.Width(), reader.Height()), fitted = fit(stored);
  const TJpegScale scale = ScaleFor(stored, fitted);
  const QSize decoded =
      reader.Start(scale, scale == TJpegScale::Full ? TJpegDetail::Exact : TJpegDetail::ForThumbnail);
  if (decoded == fitted) return reader.ReadWhole();
  if (filter == TStretchFilter::Nearest || filter == TStretchFilter::Draft)
    return Stretched(reader.ReadWhole(), fitted, filter);
  std::vector<quint32> row(static_cast<size_t>(decoded.width()));
  const auto nextRow = [&] {
    reader.ReadRow(row.data());
    return row.data();
  };
  TBitmap32 result = StretchedWhileRead(nextRow, decoded, fitted, filter);
  reader.CheckEnd();
  return result;
}
}  // namespace

QSize FitSize(QSize size, QSize limits) {
  if (size.isEmpty() || (size.width() <= limits.width() && size.height() <= limits.height())) return size;
  const double factor = std::min(static_cast<double>(limits.width()) / size.width(),
                                 static_cast<double>(limits.height()) / size.height());
  return {std::max(1, static_cast<int>(Round(size.width() * factor))),
          std::max(1, static_cast<int>(Round(size.height() * factor)))};
}

TBitmap32 LoadThumbnail(const QString& file, QSize limits) { return LoadThumbnail(ReadFile(file), limits); }

TBitmap32 LoadThumbnail(const QByteArray& bytes, QSize limits) {
  return LoadReduced(
      bytes, [limits](QSize size) { return FitSize(size, limits); }, TStretchFilter::Lanczos);
}

TBitmap32 LoadReduced(const QByteArray& bytes, const std::function<QSize(QSize)>& fit,
                      TStretchFilter filter) {
  if (DetectImageFormat(bytes) == TImageFormat::Jpeg) return ReduceJpeg(bytes, fit, filter);
  TBitmap32 bitmap = LoadImageBytes(bytes);
  const QSize fitted = fit(bitmap.Bounds().size());
  return bitmap.Bounds().size() == fitted ? std::move(bitmap) : Stretched(bitmap, fitted, filter);
}
