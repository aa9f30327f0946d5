/*
 * Reads and writes Windows bitmaps. LoadBmp checks the head, gives uncompressed 32-bit pictures to
 * LoadPlain32, which copies the rows itself, and leaves the others to Qt once their promised size
 * is plausible. EncodeBmp builds the whole file in memory, a head of 54 bytes and then the rows.
 */
#include "platform/images/Bmp.h"

#include "platform/images/ImageError.h"
#include "platform/images/QtReader.h"

#include <QtEndian>

#include <algorithm>
#include <cstring>

namespace {
constexpr int FileHeadSize = 14, PictureHeadSize = 40;
constexpr int Uncompressed = 0;
/// Runs of one colour make the rows at most this much smaller. A head that promises more is damaged, and
/// would have us ask for memory that no picture will ever fill.
constexpr qint64 MostBmpPixelsInByte = 128;

quint32 Long(const QByteArray& bytes, int position) {
  return qFromLittleEndian<quint32>(bytes.constData() + position);
}

void AppendLong(QByteArray& bytes, qint64 value) {
  const quint32 stored = qToLittleEndian(static_cast<quint32>(value));
  bytes.append(reinterpret_cast<const char*>(&stored), sizeof stored);
}

/// Qt's reader drops the alpha of plain 32-bit bitmaps, which our documents need.
TBitmap32 LoadPlain32(const QByteArray& bytes) {
  const auto width = static_cast<qint32>(Long(bytes, 18));
  const auto storedHeight = static_cast<qint32>(Long(bytes, 22));
  const qint64 height = qAbs(qint64{storedHeight}), start = Long(bytes, 10), row = qint64{width} * 4;
  // The height is held against the file size before the product is formed: a width and a height
  // near 2^31 would give about 2^64 bytes, too much for 64 signed bits.
  if (width <= 0 || height == 0 || height > bytes.size() || start + row * height > bytes.size())
    throw EImageError("The file ends before its picture does");
  TBitmap32 result;
  result.SetSize(width, static_cast<int>(height));
  for (int y = 0; y < result.Height(); ++y) {
    const qint64 line = storedHeight > 0 ? height - 1 - y : y;
    std::memcpy(result.Line(y), bytes.constData() + start + line * row, static_cast<size_t>(row));
  }
  // Alpha 0 throughout means that the fourth byte was not used, and the picture would be
  // invisible. One pixel with any alpha keeps all values as they are.
  if (std::ranges::all_of(result.Pixels(), [](quint32 pixel) { return pixel < 0x01000000; }))
    for (quint32& pixel : result.Pixels()) pixel |= 0xFF000000;
  return result;
}
}  // namespace

TBitmap32 LoadBmp(const QByteArray& bytes) {
  if (bytes.size() < FileHeadSize + PictureHeadSize || !bytes.startsWith("BM"))
    throw EImageError("This is no Windows bitmap");
  if (qFromLittleEndian<quint16>(bytes.constData() + 28) == 32 && Long(bytes, 30) == Uncompressed)
    return LoadPlain32(bytes);
  const qint64 width = static_cast<qint32>(Long(bytes, 18)), height = static_cast<qint32>(Long(bytes, 22));
  // The sign of the height only tells the row order, so it is dropped. A file of 54 bytes may
  // promise 6912 pixels at most.
  if (qAbs(width * height) > bytes.size() * MostBmpPixelsInByte)
    throw EImageError("The file is too short for its picture");
  return LoadByQt(bytes, 8);
}

QByteArray EncodeBmp(const TBitmap32& bitmap, TBmpDepth depth) {
  const int bytesPerPixel = static_cast<int>(depth) / 8;
  // Rows are filled up to a multiple of 4 bytes: 3 pixels of 3 bytes take 12 instead of 9.
  const qint64 row = (qint64{bitmap.Width()} * bytesPerPixel + 3) / 4 * 4;
  const qint64 size = FileHeadSize + PictureHeadSize + row * bitmap.Height();
  if (size > 0xFFFFFFFF) throw EImageError("The picture is too large for a Windows bitmap");
  QByteArray result("BM");
  result.reserve(size);
  AppendLong(result, size);
  AppendLong(result, 0);
  AppendLong(result, FileHeadSize + PictureHeadSize);
  AppendLong(result, PictureHeadSize);
  AppendLong(result, bitmap.Width());
  AppendLong(result, bitmap.Height());
  // Two 16-bit fields written as one number, the first in the low half: 24 bits give 0x00180001.
  AppendLong(result, 1 | static_cast<int>(depth) << 16);  // planes, bits per pixel
  AppendLong(result, Uncompressed);
  AppendLong(result, row * bitmap.Height());
  for (int i = 0; i < 4; ++i) AppendLong(result, 0);  // no resolution, no palette
  // The zeros also serve as padding at the row ends, which the loop below does not write for 24
  // bits.
  result.resize(size, '\0');
  for (int y = 0; y < bitmap.Height(); ++y) {
    char* target = result.data() + FileHeadSize + PictureHeadSize + row * (bitmap.Height() - 1 - y);
    const quint32* source = bitmap.Line(y);
    // On a little-endian machine a pixel lies in memory as blue, green, red, alpha, the order of
    // the file; copying 3 bytes leaves out the alpha.
    if (depth == TBmpDepth::Bits32)
      std::memcpy(target, source, static_cast<size_t>(row));
    else
      for (int x = 0; x < bitmap.Width(); ++x) std::memcpy(target + x * 3, source + x, 3);
  }
  return result;
}
