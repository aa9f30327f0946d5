/*
 * Makes a short mark by which a photo is known again, appends it to the copy's bytes and reads it
 * back from there. The mark is a checksum over the size and end of the picture data, not over the
 * whole file, so it is quick even for large photos.
 */
#include "operations/pool/PictureMark.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Upright.h"

#include <QCryptographicHash>
#include <QFile>
#include <QtEndian>

#include <algorithm>
#include <cerrno>

namespace {
constexpr QByteArrayView SourceLabel("\nSource picture: ");
constexpr qint64 MarkLength = 40;  // of a checksum in letters

/// Where the last of a PNG's picture chunks ends: many programs write texts and dates behind them.
qint64 EndOfPngPicture(QFile& png, qint64 headSize) {
  constexpr qint64 ChunkHead = 8, Checksum = 4;
  // Starts at the head of the first IDAT chunk, which headSize includes. With headSize 100 and a
  // chunk of 1000 bytes, the end moves from 92 to 92 + 8 + 1000 + 4 = 1104. A length that points
  // beyond a truncated file is cut to the file's size.
  qint64 end = headSize - ChunkHead;
  while (png.seek(end)) {
    const QByteArray head = png.read(ChunkHead);
    if (head.size() < ChunkHead || !head.endsWith("IDAT")) break;
    end += ChunkHead + qFromBigEndian<quint32>(head.constData()) + Checksum;
  }
  return std::min(end, png.size());
}

struct TFileEnd {
  qint64 SizeWithoutHead;
  QByteArray Bytes;
};

/// At most `length` bytes, and none of the head that `info` tells of.
TFileEnd ReadFileEnd(const QString& file, qint64 length, const TImageFileInfo& info = {}) {
  QFile source(ResolvePath(file));
  // Keeps an older error from being reported; a short read that sets none becomes EIO.
  errno = 0;
  const auto fail = [&] { throw EFileError(file, source.errorString(), errno ? errno : EIO); };
  if (!source.open(QIODevice::ReadOnly | QIODevice::Unbuffered)) fail();
  const qint64 end =
      info.Format == TImageFormat::Png ? EndOfPngPicture(source, info.HeadSize) : source.size();
  const qint64 size = std::max(end - info.HeadSize, qint64{0}), wanted = std::min(size, length);
  if (!source.seek(end - wanted)) fail();
  TFileEnd result{size, source.read(wanted)};
  if (result.Bytes.size() != wanted) fail();
  return result;
}
}  // namespace

QByteArray PictureMark(const QString& file, const TImageFileInfo& info) {
  constexpr qint64 EndLength = 4096;
  QCryptographicHash mark(QCryptographicHash::Sha1);
  // The space keeps 12 and 3 apart from 1 and 23.
  const auto add = [&mark](qint64 number) { mark.addData(QByteArray::number(number) + ' '); };
  // The larger side goes first, so 3000 x 4000 and 4000 x 3000 give the same numbers.
  if (info.HeadSize == 0) {
    // Of other kinds nobody knows where in the file the picture lies.
    add(std::max(info.Width, info.Height));
    add(std::min(info.Width, info.Height));
  } else {
    const TFileEnd end = ReadFileEnd(file, EndLength, info);
    add(end.SizeWithoutHead);
    // The head is left out of the bytes, so its orientation has to be added separately.
    add(QuarterTurnsUpright(info.Orientation));
    mark.addData(end.Bytes);
  }
  return mark.result().toHex();
}

// The mark must stay the last thing in the file, since ReadMarkOfSource looks only at the final 17
// + 40 bytes.
QByteArray WithMarkOfSource(QByteArray copy, const QByteArray& mark) {
  return std::move(copy.append(SourceLabel).append(mark));
}

QByteArray ReadMarkOfSource(const QString& copy) {
  const QByteArray end = ReadFileEnd(copy, SourceLabel.size() + MarkLength).Bytes;
  // Empty for a file without the label, also for one shorter than label and mark.
  return end.startsWith(SourceLabel) ? end.sliced(SourceLabel.size()) : QByteArray();
}
