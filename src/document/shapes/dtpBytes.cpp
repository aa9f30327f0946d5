/*
 * Turns numbers and blocks into little-endian bytes and back. Every read goes through
 * TByteReader::Raw, so its one check of the bounds covers them all. A block is a 32-bit length
 * followed by its content.
 */
#include "document/shapes/dtpBytes.h"

#include <QtEndian>

#include <limits>

namespace {

template <class T>
QByteArray ToBytes(T value) {
  QByteArray bytes(sizeof(T), Qt::Uninitialized);
  qToLittleEndian(value, bytes.data());
  return bytes;
}

}  // namespace

void TByteWriter::Word(quint16 value) { FBytes += ToBytes(value); }
void TByteWriter::Integer(qint32 value) { FBytes += ToBytes(value); }

void TByteWriter::Bytes(const QByteArray& value) {
  // The length is stored in 32 bits with a sign; a larger one would not survive the cast.
  if (value.size() > std::numeric_limits<qint32>::max())
    throw EDamagedBytes("Content is too large to be stored");
  Integer(static_cast<qint32>(value.size()));
  Raw(value);
}

QByteArray TByteReader::Raw(qint64 count) {
  // Checked before FAt moves, so a refused read leaves the position alone.
  if (count < 0 || count > Left()) throw EDamagedBytes("Stored content ends too early");
  const QByteArray part = FBytes.mid(FAt, count);
  FAt += count;
  return part;
}

quint8 TByteReader::Byte() { return static_cast<quint8>(Raw(1).at(0)); }
quint16 TByteReader::Word() { return qFromLittleEndian<quint16>(Raw(sizeof(quint16)).constData()); }
qint32 TByteReader::Integer() { return qFromLittleEndian<qint32>(Raw(sizeof(qint32)).constData()); }

qint32 TByteReader::Count(qint64 itemSize) {
  const qint32 count = Integer();
  // Dividing avoids the overflow that count × itemSize could have. With 20 bytes left and items of
  // 8, at most two pass. itemSize must not be zero.
  if (count < 0 || count > Left() / itemSize) throw EDamagedBytes("Stored content has an impossible length");
  return count;
}
