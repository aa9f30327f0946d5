#include "platform/images/Exif.h"

#include <QDateTime>
#include <QtEndian>

#include <optional>

namespace {
constexpr quint16 CompressionTag = 0x0103, OrientationTag = 0x0112, ThumbnailTag = 0x0201,
                  ThumbnailLengthTag = 0x0202, ExifDirectoryTag = 0x8769, DateOfTakingTag = 0x9003;
constexpr quint16 TextType = 2, ShortType = 3, LongType = 4;
constexpr qsizetype EntrySize = 12;
/// What a JPEG's segment holds besides its own length and the mark "Exif".
constexpr qsizetype LargestBlock = 65533 - 6;

/// Reads and changes numbers of the block in its own byte order. Positions come from the block itself, so
/// each is tested; what lies outside reads as 0.
class TBlock {
 public:
  explicit TBlock(const QByteArray& bytes) : Bytes(bytes), FIsBigEndian(bytes.startsWith("MM")) {}

  bool Fits(qint64 position, qint64 size) const { return position >= 0 && position + size <= Bytes.size(); }
  quint32 Long(qint64 position) const { return Read<quint32>(position); }
  quint16 Short(qint64 position) const { return Read<quint16>(position); }
  void SetLong(qint64 position, quint32 value) { Write(position, value); }
  void SetShort(qint64 position, quint16 value) { Write(position, value); }

  /// The end of a directory, where the position of the next one stands; nothing when it does not fit.
  std::optional<qint64> DirectoryEnd(qint64 directory) const {
    const qint64 end = directory + 2 + Short(directory) * EntrySize;
    if (directory < 8 || !Fits(directory, 2) || !Fits(end, 4)) return std::nullopt;
    return end;
  }
  std::optional<qint64> FindEntry(qint64 directory, quint16 tag) const {
    const auto end = DirectoryEnd(directory);
    for (qint64 entry = directory + 2; end && entry < *end; entry += EntrySize)
      if (Short(entry) == tag) return entry;
    return std::nullopt;
  }
  void AppendEntry(quint16 tag, quint16 type, quint32 value, quint32 count = 1) {
    const qint64 entry = Bytes.size();
    Bytes.append(EntrySize, '\0');
    SetShort(entry, tag), SetShort(entry + 2, type), SetLong(entry + 4, count);
    type == ShortType ? SetShort(entry + 8, static_cast<quint16>(value)) : SetLong(entry + 8, value);
  }

  QByteArray Bytes;

 private:
  template <class T>
  T Read(qint64 position) const {
    if (!Fits(position, sizeof(T))) return 0;
    const char* from = Bytes.constData() + position;
    return FIsBigEndian ? qFromBigEndian<T>(from) : qFromLittleEndian<T>(from);
  }
  template <class T>
  void Write(qint64 position, T value) {
    char* to = Bytes.data() + position;
    FIsBigEndian ? qToBigEndian(value, to) : qToLittleEndian(value, to);
  }

  bool FIsBigEndian;
};

/// Cuts off the old thumbnail where it ends the block, so that saving again and again does not fill it up.
void CutOldThumbnail(TBlock& block, qint64 directory, qint64 firstEnd) {
  const auto position = block.FindEntry(directory, ThumbnailTag);
  const auto length = block.FindEntry(directory, ThumbnailLengthTag);
  if (!position || !length || directory < firstEnd) return;
  const qint64 start = block.Long(*position + 8);
  const qint64 directoryEnd = *block.DirectoryEnd(directory) + 4;
  if (start < directoryEnd || start + block.Long(*length + 8) != block.Bytes.size()) return;
  block.Bytes.truncate(start == directoryEnd ? directory : start);
}
}  // namespace

QByteArray ExifWithDateOfTaking(const QDateTime& taken) {
  const QByteArray text = taken.toString("yyyy:MM:dd HH:mm:ss").toLatin1() + '\0';
  TBlock block(QByteArray("II*\0\x08\0\0\0", 8));
  // Each directory has one entry, which points to what follows it.
  const auto appendDirectory = [&block](quint16 tag, quint16 type, qsizetype count) {
    block.Bytes.append("\1\0", 2);
    block.AppendEntry(tag, type, static_cast<quint32>(block.Bytes.size() + EntrySize + 4),
                      static_cast<quint32>(count));
    block.Bytes.append(4, '\0');
  };
  appendDirectory(ExifDirectoryTag, LongType, 1);
  appendDirectory(DateOfTakingTag, TextType, text.size());
  return block.Bytes + text;
}

QByteArray WithExifThumbnail(const QByteArray& exif, const QByteArray& jpeg) {
  TBlock block(exif);
  const auto next = block.DirectoryEnd(block.Long(4));
  if (!next) return exif;
  CutOldThumbnail(block, block.Long(*next), *next + 4);
  block.SetLong(*next, 0);

  constexpr qsizetype directorySize = 2 + 3 * EntrySize + 4;
  const qsizetype directory = (block.Bytes.size() + 1) / 2 * 2;  // directories begin at even positions
  if (directory + directorySize + jpeg.size() > LargestBlock) return block.Bytes;
  block.Bytes.append(directory - block.Bytes.size() + 2, '\0');
  block.SetLong(*next, static_cast<quint32>(directory));
  block.SetShort(directory, 3);
  block.AppendEntry(CompressionTag, ShortType, 6);  // JPEG
  block.AppendEntry(ThumbnailTag, LongType, static_cast<quint32>(directory + directorySize));
  block.AppendEntry(ThumbnailLengthTag, LongType, static_cast<quint32>(jpeg.size()));
  return block.Bytes.append(4, '\0').append(jpeg);
}

QByteArray WithExifOrientation(const QByteArray& exif, int orientation) {
  TBlock block(exif);
  const auto entry = block.FindEntry(block.Long(4), OrientationTag);
  if (entry && block.Short(*entry + 2) == ShortType)
    block.SetShort(*entry + 8, static_cast<quint16>(orientation));
  return block.Bytes;
}
