/*
 * Holds pairs of coders that shrink byte blocks or reorder them so that they shrink better. RLE
 * replaces repeats by a count and a value; Quelm ranks the byte values by frequency and gives
 * frequent ones shorter codes. The differential and plane transforms keep the length and change
 * just values or order, which makes equal bytes more frequent in smooth pictures. A decoder must
 * be given exactly what its own coder made, so chains are undone in reverse order.
 */
#include "document/storage/nqCompressors.h"

#include "document/storage/nqStorage.h"

#include <QtEndian>

#include <algorithm>
#include <array>
#include <numeric>
#include <stdexcept>

namespace {
// A control byte is read as signed: 0 to 127 announces that many literal bytes, and a negative one
// a run, so 127 is the longest literal block.
constexpr int LongestBlock = 127;
// Three 32-bit numbers and one byte: the source length, the start of the bits, the start of the
// nibbles and the last rank in the table.
constexpr int QuelmHeadSize = 13;
/// The ranks of the four classes of symbols: each class has its own width of code.
constexpr int FirstOfClass[] = {0, 1, 3, 19};

void Check(bool isSound) {
  if (!isSound) throw EStorageError("The compressed data are corrupt");
}

// Bytes beyond the last full group are not counted, and both plane transforms leave them where
// they are.
qsizetype GroupCount(const QByteArray& bytes, int planeCount) {
  if (planeCount < 1 || planeCount > 8) throw std::invalid_argument("Illegal number of byte planes");
  return bytes.size() / planeCount;
}

void AppendLiterals(QByteArray& target, QByteArrayView bytes) {
  while (!bytes.isEmpty()) {
    const auto count = std::min<qsizetype>(bytes.size(), LongestBlock);
    target.append(static_cast<char>(count)).append(bytes.first(count));
    bytes = bytes.sliced(count);
  }
}

// The control byte is 1 - count, so 2 becomes -1 and 127 becomes -126. A length of 1 would give 0,
// which the decoder reads as an empty literal block, so callers pass at least 2. A run of 128 is
// therefore split into 126 and 2, not 127 and 1.
void AppendRun(QByteArray& target, char value, qsizetype length) {
  while (length > 0) {
    auto count = std::min<qsizetype>(length, LongestBlock);
    if (length - count == 1) --count;  // a single byte is no run
    target.append(static_cast<char>(1 - count)).append(value);
    length -= count;
  }
}
}  // namespace

// `pending` is the first byte not yet written. A run opens at three equal bytes, so pairs stay
// literal, and closes one byte before its end. "aaab" gives -1 'a' for the first two bytes, then
// the literal block 2 'a' 'b'.
QByteArray RLECompress(const QByteArray& source) {
  QByteArray result;
  const qsizetype count = source.size();
  // The loop below looks two bytes ahead, so shorter input is written as one literal block; empty
  // input becomes a single zero byte.
  if (count < 3) return result.append(static_cast<char>(count)).append(source);
  qsizetype pending = 0;
  bool isInRun = false;
  for (qsizetype i = 0; i + 2 < count; ++i) {
    const bool isLast = source[i + 2] != source[i + 1];
    if (!isInRun && !isLast && source[i] == source[i + 1]) {
      AppendLiterals(result, QByteArrayView(source).sliced(pending, i - pending));
      pending = i;
      isInRun = true;
    } else if (isInRun && isLast) {
      // The last byte of a run opens the next stretch, as it always has.
      AppendRun(result, source[i], i + 1 - pending);
      pending = i + 1;
      isInRun = false;
    }
  }
  if (isInRun && count - pending > 1)
    AppendRun(result, source[pending], count - pending);
  else
    AppendLiterals(result, QByteArrayView(source).sliced(pending));
  return result;
}

// The limit is tested after each block, so the result outgrows it by one block at most (129 bytes,
// for control -128) before the error is raised.
QByteArray RLEDecompress(const QByteArray& source, qsizetype most) {
  QByteArray result;
  for (qsizetype i = 0; i < source.size();) {
    const int control = static_cast<signed char>(source[i++]);
    if (control >= 0) {
      Check(control <= source.size() - i);
      result.append(source.constData() + i, control);
      i += control;
    } else {
      Check(i < source.size());
      result.append(1 - control, source[i++]);
    }
    Check(result.size() <= most);
  }
  return result;
}

// Each byte gets a 2-bit class and, depending on it, further bits: rank 0 none, ranks 1 and 2 one
// bit, ranks 3 to 18 a nibble, the others a whole byte. The classes, bytes, nibbles and bits go
// into separate arrays behind the head and the rank table.
QByteArray QuelmCompress(const QByteArray& source) {
  std::array<qsizetype, 256> counts = {};
  for (const char value : source) ++counts[static_cast<uchar>(value)];
  std::array<int, 256> byRank;
  std::iota(byRank.begin(), byRank.end(), 0);
  // This very order of exchanges decides between bytes of equal count, and so the bytes of the file.
  for (size_t i = 0; i < 255; ++i)
    for (size_t j = 255; j > i; --j)
      if (counts[static_cast<size_t>(byRank[j])] > counts[static_cast<size_t>(byRank[i])])
        std::swap(byRank[i], byRank[j]);
  std::array<int, 256> rankOf;
  for (int rank = 0; rank < 256; ++rank)
    rankOf[static_cast<size_t>(byRank[static_cast<size_t>(rank)])] = rank;
  // The table runs to the first unused rank, but at least to rank 19: 5 different bytes give last
  // = 19 and 20 entries, 30 different bytes give last = 30 and 31 entries.
  int last = FirstOfClass[3];
  while (last < 255 && counts[static_cast<size_t>(byRank[static_cast<size_t>(last)])] > 0) ++last;

  const qsizetype length = source.size();
  // The class array has length / 4 + 1 bytes even when length is a multiple of 4. QuelmDecompress
  // uses the same formula to find where the byte codes start, so the two must change together.
  QByteArray classes(length / 4 + 1, '\0'), bytes, nibbles(1, '\0'), bits(1, '\0');
  qsizetype nibbleCount = 0, bitCount = 0;
  for (qsizetype i = 0; i < length; ++i) {
    const int rank = rankOf[static_cast<uchar>(source[i])];
    const int kind = rank == 0 ? 0 : rank < FirstOfClass[2] ? 1 : rank < FirstOfClass[3] ? 2 : 3;
    const int code = rank - FirstOfClass[kind];
    // The first of four bytes takes the lowest two bits; class 1 for the third one (i = 2) sets 1
    // << 4 = 16.
    classes[i / 4] = static_cast<char>(classes[i / 4] | kind << i % 4 * 2);
    if (kind == 1) {
      bits.back() = static_cast<char>(bits.back() | code << bitCount % 8);
      // A fresh byte is opened as soon as one is full, so back() has room for the next code.
      if (++bitCount % 8 == 0) bits.append('\0');
    } else if (kind == 2) {
      nibbles.back() = static_cast<char>(nibbles.back() | code << nibbleCount % 2 * 4);
      if (++nibbleCount % 2 == 0) nibbles.append('\0');
    } else if (kind == 3) {
      bytes.append(static_cast<char>(code));
    }
  }

  QByteArray head(QuelmHeadSize, '\0');
  const qsizetype nibblesStart = QuelmHeadSize + last + 1 + classes.size() + bytes.size();
  qToLittleEndian(static_cast<qint32>(length), head.data());
  qToLittleEndian(static_cast<qint32>(nibblesStart + nibbles.size()), head.data() + 4);
  qToLittleEndian(static_cast<qint32>(nibblesStart), head.data() + 8);
  head[12] = static_cast<char>(last);
  for (int rank = 0; rank <= last; ++rank) head.append(static_cast<char>(byRank[static_cast<size_t>(rank)]));
  return head + classes + bytes + nibbles + bits;
}

// Positions taken from the block go through `at`, which raises when they point outside it; numbers
// with the top bit set turn negative and fail there or in the length check.
QByteArray QuelmDecompress(const QByteArray& source) {
  const auto at = [&source](qsizetype position) {
    Check(position >= 0 && position < source.size());
    return static_cast<uchar>(source[position]);
  };
  const auto number = [&at](int position) {
    quint32 value = 0;
    for (int i = 3; i >= 0; --i) value = value << 8 | at(position + i);
    return qsizetype{static_cast<qint32>(value)};
  };
  const qsizetype length = number(0), bits = number(4), nibbles = number(8);
  const int last = at(12);
  const qsizetype table = QuelmHeadSize, classes = table + last + 1;
  // This puts the table and the class array inside the block, so the table needs no further check
  // than rank <= last. It also limits the buffer allocated below to about four times the size of
  // the block.
  Check(length >= 0 && length / 4 < source.size() - classes);
  qsizetype nextByte = classes + length / 4 + 1, bitCount = 0, nibbleCount = 0;
  QByteArray result(length, '\0');
  for (qsizetype i = 0; i < length; ++i) {
    int rank = 0;
    switch (at(classes + i / 4) >> i % 4 * 2 & 3) {
      case 1:
        rank = FirstOfClass[1] + (at(bits + bitCount / 8) >> bitCount % 8 & 1);
        ++bitCount;
        break;
      case 2:
        rank = FirstOfClass[2] + (at(nibbles + nibbleCount / 2) >> nibbleCount % 2 * 4 & 15);
        ++nibbleCount;
        break;
      case 3:
        rank = FirstOfClass[3] + at(nextByte++);
        break;
    }
    Check(rank <= last);
    result[i] = source[table + rank];
  }
  return result;
}

// Differences wrap at 256 and the first byte is kept as it is: 10, 12, 11 becomes 10, 2, 255, and
// DifferentialUnmap adds them up to the same values again.
QByteArray DifferentialMap(const QByteArray& source) {
  QByteArray result = source;
  std::adjacent_difference(source.begin(), source.end(), result.begin(),
                           [](char value, char before) { return static_cast<char>(value - before); });
  return result;
}

QByteArray DifferentialUnmap(const QByteArray& source) {
  QByteArray result = source;
  std::partial_sum(source.begin(), source.end(), result.begin(),
                   [](char sum, char value) { return static_cast<char>(sum + value); });
  return result;
}

QByteArray DiffQuelmCompress(const QByteArray& source) { return QuelmCompress(DifferentialMap(source)); }

QByteArray DiffQuelmDecompress(const QByteArray& source) {
  return DifferentialUnmap(QuelmDecompress(source));
}

// With 3 planes, the seven bytes a1 b1 c1 a2 b2 c2 x become a1 a2 b1 b2 c1 c2 x; x keeps its place
// because the result starts as a copy.
QByteArray TwiddleBytePlanes(const QByteArray& source, int planeCount) {
  const qsizetype groups = GroupCount(source, planeCount);
  QByteArray result = source;
  for (qsizetype i = 0; i < groups; ++i)
    for (int plane = 0; plane < planeCount; ++plane)
      result[plane * groups + i] = source[i * planeCount + plane];
  return result;
}

QByteArray UntwiddleBytePlanes(const QByteArray& source, int planeCount) {
  const qsizetype groups = GroupCount(source, planeCount);
  QByteArray result = source;
  for (qsizetype i = 0; i < groups; ++i)
    for (int plane = 0; plane < planeCount; ++plane)
      result[i * planeCount + plane] = source[plane * groups + i];
  return result;
}
