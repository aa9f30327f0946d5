#include "platform/images/QtReader.h"

#include "platform/images/ImageError.h"
#include "platform/images/MemoryRoom.h"

#include <QBuffer>
#include <QImageReader>

#include <mutex>

namespace {
/// Fax pages are the most compact pictures there are; a head that promises more pixels is damaged.
constexpr qint64 MostFaxPixelsInByte = 10000;
}  // namespace

TBitmap32 LoadByQt(const QByteArray& bytes, int bytesPerPixel) {
  static std::once_flag once;
  std::call_once(once, [] { QImageReader::setAllocationLimit(0); });  // by default large photos are refused
  QBuffer source;
  source.setData(bytes);
  source.open(QIODevice::ReadOnly);
  QImageReader reader(&source);
  const qint64 pixels = qint64{reader.size().width()} * reader.size().height();
  if (pixels > bytes.size() * MostFaxPixelsInByte) throw EImageError("The file is too short for its picture");
  CheckRoomFor(pixels, bytesPerPixel);
  const QImage image = reader.read();
  if (image.isNull()) throw EImageError(reader.errorString().toStdString());
  return TBitmap32::FromImage(image);
}
