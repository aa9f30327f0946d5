/*
 * Translates between the list of streams and its form in the file, and finds free room for
 * streams. The header holds the position of the list, which follows it directly or, in packed
 * form, after a fixed comment. Numbers are little-endian. Reading checks counts, sizes and places
 * against the length of the source before using them, and the two size functions must agree with
 * what is written, since stream positions are computed from them.
 */
#include "document/storage/nqStorageIndex.h"

#include "document/storage/nqStorage.h"

#include <QDataStream>

#include <algorithm>

namespace {
constexpr char Magic[] = "STOR";
constexpr quint8 Version = 1;
// The header is 4 + 1 + 1 + 8 bytes; an entry is 8 for the start, 8 for the size and 4 for the
// length of the name, whose bytes follow.
constexpr int HeaderSize = 14, CountSize = 4, EntrySize = 20;
constexpr qint64 RoomForIndex = 512;
/// 55 bytes with the closing zero.
constexpr char Comment[] = "\r\nCreated with Zantor - Info: page document         \r\n";
static_assert(sizeof Comment == 55);

qint64 FirstIndexPosition(TnqForm form) {
  return HeaderSize + (form == TnqForm::Packed ? qint64{sizeof Comment} : 0);
}

void CheckIndex(bool isSound) {
  if (!isSound) throw EStorageError("File is not a storage file");
}
}  // namespace

TnqIndex ReadHeaderAndIndex(QIODevice& source) {
  source.seek(0);
  const qint64 end = source.size();
  QDataStream stream(&source);
  stream.setByteOrder(QDataStream::LittleEndian);
  char magic[4] = {};
  quint8 version = 0, ignored = 0;
  qint64 indexPosition = 0;
  CheckIndex(stream.readRawData(magic, 4) == 4 && QByteArrayView(magic, 4) == Magic);
  stream >> version;
  // Tested before the rest is read, because a later version may have laid that out differently.
  if (version > Version) throw EStorageIsNewer("File is wrong (future) version");
  stream >> ignored >> indexPosition;
  CheckIndex(stream.status() == QDataStream::Ok && indexPosition >= HeaderSize &&
             indexPosition <= end - CountSize);
  CheckIndex(source.seek(indexPosition));

  qint32 count = 0;
  stream >> count;
  // An entry takes at least 20 bytes, so a false count is refused before memory is taken for it.
  CheckIndex(count >= 0 && count <= (end - indexPosition) / EntrySize);
  TnqIndex index(static_cast<size_t>(count));
  for (TnqIndexItem& item : index) {
    qint32 nameSize = 0;
    stream >> item.Start >> item.Size >> nameSize;
    // Compared by subtraction, because Start + Size could overflow with damaged numbers.
    CheckIndex(item.Start >= 0 && item.Size >= 0 && item.Start <= end && item.Size <= end - item.Start);
    CheckIndex(stream.status() == QDataStream::Ok && nameSize <= end - source.pos());
    // A negative length is read as an empty name.
    QByteArray name(std::max(nameSize, 0), '\0');
    CheckIndex(stream.readRawData(name.data(), static_cast<int>(name.size())) == name.size());
    item.Name = QString::fromUtf8(name);
  }
  return index;
}

QByteArray HeaderAndIndex(const TnqIndex& index, TnqForm form) {
  QByteArray bytes;
  QDataStream stream(&bytes, QIODevice::WriteOnly);
  stream.setByteOrder(QDataStream::LittleEndian);
  stream.writeRawData(Magic, 4);
  // The second version byte fills the place that the reader skips.
  stream << Version << Version << FirstIndexPosition(form);
  if (form == TnqForm::Packed) stream.writeRawData(Comment, sizeof Comment);
  stream << static_cast<qint32>(index.size());
  for (const TnqIndexItem& item : index) {
    const QByteArray name = item.Name.toUtf8();
    stream << item.Start << item.Size << static_cast<qint32>(name.size());
    stream.writeRawData(name.constData(), static_cast<int>(name.size()));
  }
  return bytes;
}

// Names count in UTF-8 bytes, not characters, as HeaderAndIndex writes them.
qint64 HeaderAndIndexSize(const TnqIndex& index, TnqForm form) {
  qint64 size = FirstIndexPosition(form) + CountSize;
  for (const TnqIndexItem& item : index) size += EntrySize + item.Name.toUtf8().size();
  return size;
}

qint64 FindSlot(const TnqIndex& index, qint64 size) {
  std::vector<const TnqIndexItem*> items;
  for (const TnqIndexItem& item : index)
    if (item.Place == TnqPlace::Working) items.push_back(&item);
  const qint64 indexEnd = HeaderAndIndexSize(index, TnqForm::InPlace);
  // Leaves the list room to grow before streams have to move: for an empty list, 18 - 6 + 512 =
  // 524.
  if (items.empty()) return indexEnd - 6 + RoomForIndex;
  std::ranges::stable_sort(items, {}, &TnqIndexItem::Start);
  // Empty streams may stand where another begins, so what counts is how far all of them reach.
  qint64 end = std::max(indexEnd, items.front()->Start);
  // Takes the first gap that is large enough, else the end. With streams at 524 (100 bytes) and
  // 700 (50 bytes), 70 bytes go to 624, where 76 are free, and 80 bytes go to 750.
  for (const TnqIndexItem* item : items) {
    if (item->Start - end >= size) return end;
    end = std::max(end, item->Start + item->Size);
  }
  return end;
}

// Gives 0 when no stream lies in the working file, so the caller has to allow for the list itself.
qint64 LastStreamPosition(const TnqIndex& index) {
  qint64 end = 0;
  for (const TnqIndexItem& item : index)
    if (item.Place == TnqPlace::Working) end = std::max(end, item.Start + item.Size);
  return end;
}
