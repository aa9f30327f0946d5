#include "operations/pool/PictureMark.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Upright.h"

#include <QCryptographicHash>
#include <QFile>

#include <algorithm>
#include <cerrno>

namespace {
constexpr QByteArrayView SourceLabel("\nSource picture: ");
constexpr qint64 MarkLength = 40;  // of a checksum in letters

struct TFileEnd {
  qint64 FileSize;
  QByteArray Bytes;
};

/// At most `length` bytes, and none of the first `headSize`.
TFileEnd ReadFileEnd(const QString& file, qint64 length, qint64 headSize = 0) {
  QFile source(ResolvePath(file));
  errno = 0;
  const auto fail = [&] { throw EFileError(file, source.errorString(), errno ? errno : EIO); };
  if (!source.open(QIODevice::ReadOnly)) fail();
  const qint64 size = source.size(), wanted = std::clamp(size - headSize, qint64{0}, length);
  if (!source.seek(size - wanted)) fail();
  TFileEnd end{size, source.read(wanted)};
  if (end.Bytes.size() != wanted) fail();
  return end;
}
}  // namespace

QByteArray PictureMark(const QString& file, const TImageFileInfo& info) {
  constexpr qint64 EndLength = 4096;
  QCryptographicHash mark(QCryptographicHash::Sha1);
  const auto add = [&mark](qint64 number) { mark.addData(QByteArray::number(number) + ' '); };
  if (info.HeadSize == 0) {
    // Of other kinds nobody knows where in the file the picture lies.
    add(std::max(info.Width, info.Height));
    add(std::min(info.Width, info.Height));
  } else {
    const TFileEnd end = ReadFileEnd(file, EndLength, info.HeadSize);
    add(end.FileSize - info.HeadSize);
    add(QuarterTurnsUpright(info.Orientation));
    mark.addData(end.Bytes);
  }
  return mark.result().toHex();
}

QByteArray WithMarkOfSource(QByteArray copy, const QByteArray& mark) {
  return std::move(copy.append(SourceLabel).append(mark));
}

QByteArray ReadMarkOfSource(const QString& copy) {
  const QByteArray end = ReadFileEnd(copy, SourceLabel.size() + MarkLength).Bytes;
  return end.startsWith(SourceLabel) ? end.sliced(SourceLabel.size()) : QByteArray();
}
