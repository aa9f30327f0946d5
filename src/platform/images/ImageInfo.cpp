/*
 * Finds out what a picture file says about itself without decoding the pixels. Both forms of
 * ReadImageInfo open a device and pass it to ReadHead, which picks a reader by the first bytes;
 * what is not recognized goes to Qt's readers.
 */
#include "platform/images/ImageInfo.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageError.h"
#include "platform/images/JpegHead.h"
#include "platform/images/PngReader.h"
#include "platform/images/Resolution.h"
#include "platform/images/TiffHead.h"

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QtEndian>

#include <cerrno>

namespace {

TImageFileInfo ReadBmpHead(QIODevice& source) {
  const QByteArray head = source.read(54);
  const auto number = [&head](int position) {
    return qFromLittleEndian<qint32>(head.constData() + position);
  };
  // The length is tested first because `number` does not check its position. A picture head under
  // 40 bytes is refused, as the fields read below would not all be in it.
  if (head.size() < 54 || number(14) < 40) throw EImageError("The Windows bitmap is damaged");
  TImageFileInfo info;
  info.Format = TImageFormat::Bmp;
  info.Width = number(18);
  // A negative height marks rows stored from the top. The lowest int has no positive counterpart,
  // so it is turned in 64 bits and limited to INT_MAX.
  info.Height = static_cast<int>(qMin(qAbs(qint64{number(22)}), qint64{INT_MAX}));
  info.BitsPerPixel = number(28) & 0xFFFF;
  // Stored as dots per metre: 3780 make about 96 per inch.
  info.DpiX = number(38) * MetresPerInch;
  info.DpiY = number(42) * MetresPerInch;
  return info;
}

TImageFileInfo ReadOtherHead(QIODevice& source) {
  QImageReader reader(&source);
  const QSize size = reader.size();
  if (size.isEmpty()) throw EImageError("This is no picture that can be read");
  TImageFileInfo info;
  info.Format = TImageFormat::Other;
  info.Width = size.width();
  info.Height = size.height();
  info.BitsPerPixel = QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel();
  ReadTiffTags(source, info);
  return info;
}

TImageFileInfo ReadHead(QIODevice& source) {
  // Peeking leaves the position at the start, where the chosen reader begins.
  const TImageFormat format = DetectImageFormat(source.peek(8));
  if (format == TImageFormat::Jpeg) return ReadJpegHead(source);
  if (format == TImageFormat::Png) return TPngReader(source).Info();
  if (format == TImageFormat::Bmp) return ReadBmpHead(source);
  return ReadOtherHead(source);
}
}  // namespace

TImageFormat DetectImageFormat(const QByteArray& start) {
  if (start.startsWith("\xFF\xD8\xFF")) return TImageFormat::Jpeg;
  if (start.startsWith("\x89PNG\r\n\x1A\n")) return TImageFormat::Png;
  if (start.startsWith("BM")) return TImageFormat::Bmp;
  return TImageFormat::Unknown;
}

TImageFileInfo ReadImageInfo(const QString& file) {
  QFile source(ResolvePath(file));
  // Cleared so that an older error is not reported; EIO serves when opening fails without setting
  // errno.
  errno = 0;
  if (!source.open(QIODevice::ReadOnly)) throw EFileError(file, source.errorString(), errno ? errno : EIO);
  return ReadHead(source);
}

TImageFileInfo ReadImageInfo(const QByteArray& bytes) {
  QBuffer source;
  source.setData(bytes);
  source.open(QIODevice::ReadOnly);
  return ReadHead(source);
}
