/*
 * Keeps a list of named streams whose bytes lie in memory, in the loaded file or in a working
 * file. Operations that touch the list hold a TOperation and call private helpers that take none,
 * since a second one on the same thread raises. A write stores the bytes first and then enters
 * them in the list through Change, which for a container worked on in place also rewrites the list
 * in the file. Saving lays the streams end to end behind a new header and, if that replaced the
 * loaded file, goes on from it.
 */
#include "document/storage/nqStorage.h"

#include "foundation/core/ILogger.h"
#include "foundation/core/TypeName.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

#include <QFileInfo>
#include <QRandomGenerator>
#include <QTemporaryFile>

#include <algorithm>
#include <cerrno>

namespace {
constexpr qint64 CopyBlock = 1 << 20;

// Callers set errno to 0 before the call that may fail, so that an older error is not reported;
// where the system gave no reason, EIO stands in.
[[noreturn]] void RaiseFileError(const QFile& file) {
  throw EFileError(file.fileName(), qt_error_string(errno ? errno : EIO), errno ? errno : EIO);
}

/// Without a buffer, so that each write tells at once whether it reached the system.
void Open(QFile& file, QIODevice::OpenMode mode) {
  errno = 0;
  if (!file.open(mode | QIODevice::Unbuffered)) RaiseFileError(file);
}

void WriteAt(QFile& file, qint64 position, const QByteArray& bytes) {
  errno = 0;
  if (!file.seek(position) || file.write(bytes) != bytes.size()) RaiseFileError(file);
}

/// A failing device gives less than it was asked for, as a damaged file does.
template <class T>
T ReadFrom(QIODevice& source, const std::function<T()>& read) {
  errno = 0;
  try {
    return read();
  } catch (const EStorageError&) {
    // Both causes arrive here as EStorageError, and the state of the file tells them apart. A
    // source that is no QFile has no such state, so its error passes on unchanged.
    if (const auto* file = qobject_cast<const QFile*>(&source); file && file->error() == QFile::ReadError)
      RaiseFileError(*file);
    throw;
  }
}

QByteArray ReadAt(QIODevice& source, qint64 position, qint64 size) {
  return ReadFrom<QByteArray>(source, [&] {
    QByteArray bytes(size, Qt::Uninitialized);
    if (!source.seek(position) || source.read(bytes.data(), size) != size)
      throw EStorageError("The storage file can no longer be read");
    return bytes;
  });
}

TnqIndex ReadIndex(QIODevice& source) {
  return ReadFrom<TnqIndex>(source, [&] { return ReadHeaderAndIndex(source); });
}

/// On most systems it has no name, so that not even a crash leaves it behind.
class TTemporaryFile : public QTemporaryFile {
 public:
  bool open(OpenMode mode) override { return QTemporaryFile::open(mode); }
};

// Links are resolved, so two spellings of one file match. A missing file has an empty canonical
// path and equals nothing, not even itself.
bool IsSameFile(const QString& left, const QString& right) {
  const QString path = QFileInfo(ResolvePath(left)).canonicalFilePath();
  return !path.isEmpty() && path == QFileInfo(ResolvePath(right)).canonicalFilePath();
}
}  // namespace

/// One operation at a time, and none from inside another.
class TnqStorage::TOperation {
 public:
  // Other threads wait at the lock. The same thread passes it, because the mutex is recursive, and
  // is then stopped by FIsBusy instead of hanging. When that raises, the destructor does not run,
  // so the flag stays set for the outer operation.
  explicit TOperation(const TnqStorage& storage) : FStorage(storage), FGuard(storage.FLock) {
    if (FStorage.FIsBusy) throw EStorageError("Warning: recursive call to nqStorage from event");
    FStorage.FIsBusy = true;
  }
  // The guard is released after this body, so the flag is cleared while the lock is still held.
  ~TOperation() { FStorage.FIsBusy = false; }
  TOperation(const TOperation&) = delete;
  TOperation& operator=(const TOperation&) = delete;

 private:
  const TnqStorage& FStorage;
  const std::lock_guard<std::recursive_mutex> FGuard;
};

// Expects the caller to hold a TOperation. The memory limit and AutoSave survive.
void TnqStorage::ClearStorage() {
  FItems.clear();
  FExternal.reset();
  FWorking.reset();
  FIsInPlace = false;
}

void TnqStorage::Clear() {
  const TOperation operation(*this);
  ClearStorage();
}

// A missing file also leaves no file name behind. The members are filled after the index has been
// read, so a damaged file leaves the container empty.
void TnqStorage::LoadFromFile(const QString& file) {
  const TOperation operation(*this);
  ClearStorage();
  if (!FileExists(file)) return;
  auto source = std::make_unique<QFile>(ResolvePath(file));
  Open(*source, QIODevice::ReadOnly);
  FItems = ReadIndex(*source);
  for (TnqIndexItem& item : FItems) item.Place = TnqPlace::External;
  FExternal = std::move(source);
}

void TnqStorage::LoadCopyFromFile(const QString& file) {
  const TOperation operation(*this);
  ClearStorage();
  if (!FileExists(file)) return;
  QFile source(ResolvePath(file));
  Open(source, QIODevice::ReadOnly);
  CopyFrom(source);
}

void TnqStorage::LoadCopyFromStream(QIODevice& source) {
  const TOperation operation(*this);
  ClearStorage();
  CopyFrom(source);
}

// Store decides for each stream whether it goes to memory or the temporary file. It counts what
// FItems already holds, so each item must be in the list before the next is stored.
void TnqStorage::CopyFrom(QIODevice& source) {
  try {
    for (const TnqIndexItem& stored : ReadIndex(source)) {
      TnqIndexItem item{.Name = stored.Name};
      Store(item, ReadAt(source, stored.Start, stored.Size));
      FItems.push_back(std::move(item));
    }
  } catch (...) {
    ClearStorage();
    throw;
  }
}

void TnqStorage::WorkOnFile(const QString& file) {
  const TOperation operation(*this);
  ClearStorage();
  // Must be asked before Open, because opening for reading and writing creates the file.
  const bool isNew = !FileExists(file);
  auto container = std::make_unique<QFile>(ResolvePath(file));
  Open(*container, QIODevice::ReadWrite);
  if (!isNew) FItems = ReadIndex(*container);
  for (TnqIndexItem& item : FItems) item.Place = TnqPlace::Working;
  FWorking = std::move(container);
  FIsInPlace = true;
  // A new file gets an empty list at once, so that it can be loaded even if no stream is ever
  // written.
  if (isNew) try {
      WriteIndex();
    } catch (...) {
      ClearStorage();
      throw;
    }
}

void TnqStorage::SaveToFile(const QString& file) {
  const TOperation operation(*this);
  // A container worked on in place has written its changes already, so saving it to its own file
  // has nothing to do.
  if (FIsInPlace && IsSameFile(FWorking->fileName(), file)) return;
  const TnqIndex packed = PackedIndex();
  // A target that takes no more ends the copy; why it did is reported by the safe writer.
  WriteFileSafely(file, [&](QIODevice& target) { WritePacked(target, packed); });

  if (!FExternal || !IsSameFile(FExternal->fileName(), file)) return;
  // Go on from the new file. Where that fails, the old one stays readable as long as it is held open.
  auto saved = std::make_unique<QFile>(FExternal->fileName());
  // The save itself has succeeded by now, so a failure here is not raised; the items keep pointing
  // into the files still held open.
  if (!saved->open(QIODevice::ReadOnly | QIODevice::Unbuffered)) return;
  FExternal = std::move(saved);
  FWorking.reset();
  // The packed places are valid in the new file alone, so FExternal and FItems have to change
  // together. The working file can go because its streams were copied as well.
  FItems = packed;
}

void TnqStorage::SaveToStream(QIODevice& target) {
  const TOperation operation(*this);
  if (!WritePacked(target, PackedIndex())) throw EStorageError("The storage could not be written");
}

// The first stream starts right behind the list. Streams "a" and "b", with 100 bytes in "a": 69
// bytes of header and comment, 4 for the count and 2 * 21 for the entries make 115, so "a" starts
// at 115 and "b" at 215.
TnqIndex TnqStorage::PackedIndex() const {
  TnqIndex packed;
  qint64 start = HeaderAndIndexSize(FItems, TnqForm::Packed);
  for (const TnqIndexItem& item : FItems) {
    packed.push_back({.Name = item.Name, .Place = TnqPlace::External, .Start = start, .Size = item.Size});
    start += item.Size;
  }
  return packed;
}

// `packed` must come from the present FItems, because the bytes follow in that order and without
// gaps. A short write gives false, and the caller decides how to report it.
bool TnqStorage::WritePacked(QIODevice& target, const TnqIndex& packed) const {
  const QByteArray head = HeaderAndIndex(packed, TnqForm::Packed);
  if (target.write(head) != head.size()) return false;
  for (const TnqIndexItem& item : FItems)
    for (qint64 done = 0; done < item.Size; done += CopyBlock) {
      // Streams are copied in pieces of 1 MiB, so one in a file is not read into memory whole. For
      // a stream in memory, Read returns Content and ignores Start and Size, so Content itself is
      // cut to the piece.
      TnqIndexItem part = item;
      part.Start += done;
      part.Size = std::min(CopyBlock, item.Size - done);
      if (item.Place == TnqPlace::Memory) part.Content = item.Content.sliced(done, part.Size);
      if (target.write(Read(part)) != part.Size) return false;
    }
  return true;
}

// The pointer leads into FItems and is good until that list changes.
const TnqIndexItem* TnqStorage::Find(const QString& name) const {
  const auto found = std::ranges::find_if(FItems, [&name](const TnqIndexItem& item) {
    return item.Name.compare(name, Qt::CaseInsensitive) == 0;
  });
  return found == FItems.end() ? nullptr : &*found;
}

QByteArray TnqStorage::Read(const TnqIndexItem& item) const {
  if (item.Place == TnqPlace::Memory) return item.Content;
  return ReadAt(item.Place == TnqPlace::External ? *FExternal : *FWorking, item.Start, item.Size);
}

QByteArray TnqStorage::StreamRead(const QString& name) const {
  const TOperation operation(*this);
  const TnqIndexItem* item = Find(name);
  if (!item) throw EStorageError(Format("Stream \"%s\" not found in the storage", {name}).toStdString());
  return Read(*item);
}

void TnqStorage::StreamWrite(const QString& name, const QByteArray& content) {
  const TOperation operation(*this);
  const TnqIndexItem* old = Find(name);
  // Starting from the old entry tells the store where the stream lies, so that its slot can be
  // used again.
  TnqIndexItem item = old ? *old : TnqIndexItem{};
  item.Name = name;
  Store(item, content);
  // The index is taken from FItems but applied to `items`, which may be a copy of it; a pointer
  // would change the wrong list.
  Change([&](TnqIndex& items) {
    if (old)
      items[static_cast<size_t>(old - FItems.data())] = std::move(item);
    else
      items.push_back(std::move(item));
  });
}

/// Small containers stay in memory. Beyond the limit the temporary file takes what comes; where the disk has
/// no room for it, memory does after all, for the customer's work must go somewhere.
void TnqStorage::Store(TnqIndexItem& item, const QByteArray& content) {
  if (FIsInPlace) return StoreInWorkingFile(item, content);
  qint64 used = content.size();
  // Streams in files have empty Content and count nothing. The old content of a stream being
  // replaced is still in the list and does count: 6 MiB over 6 MiB makes 12, which is beyond a
  // limit of 10.
  for (const TnqIndexItem& other : FItems) used += other.Content.size();
  if (used > FMemoryCache) try {
      if (!FWorking) {
        auto file = std::make_unique<TTemporaryFile>();
        Open(*file, QIODevice::ReadWrite);
        FWorking = std::move(file);
      }
      return StoreInWorkingFile(item, content);
    } catch (const EFileError& error) {
      TDefaultLogger::GetInstance()->Warn(
          QualifiedName("Store", this),
          Format("Unable to create temporary file: %s", {QString(error.what())}));
    }
  item.Place = TnqPlace::Memory;
  item.Start = 0;
  item.Size = content.size();
  item.Content = content;
}

void TnqStorage::StoreInWorkingFile(TnqIndexItem& item, const QByteArray& content) {
  // A stream of 100 bytes rewritten with 60 stays where it is and frees the 40 behind it; with 120
  // it moves to another slot. The old entry is still in FItems then, so the new slot does not
  // overlap the old bytes.
  const bool fits = item.Place == TnqPlace::Working && content.size() <= item.Size;
  const qint64 start = fits ? item.Start : FindSlot(FItems, content.size());
  WriteAt(*FWorking, start, content);
  item.Place = TnqPlace::Working;
  item.Start = start;
  item.Size = content.size();
  item.Content.clear();
}

// An unknown name is ignored. The working file is cut behind the last stream, but not before the
// end of the list, which may reach further when few or no streams are left.
void TnqStorage::StreamDelete(const QString& name) {
  const TOperation operation(*this);
  const TnqIndexItem* item = Find(name);
  if (!item) return;
  Change([&](TnqIndex& items) { items.erase(items.begin() + (item - FItems.data())); });
  // Only now, so that the list in the file never names bytes that are gone.
  if (FWorking)
    FWorking->resize(std::max(LastStreamPosition(FItems), HeaderAndIndexSize(FItems, TnqForm::InPlace)));
}

void TnqStorage::StreamRename(const QString& oldName, const QString& newName) {
  const TOperation operation(*this);
  const TnqIndexItem* item = Find(oldName);
  if (!item) return;
  Change([&](TnqIndex& items) { items[static_cast<size_t>(item - FItems.data())].Name = newName; });
}

/// In memory and in the file, or neither.
void TnqStorage::Change(const std::function<void(TnqIndex&)>& change) {
  if (!FIsInPlace) return change(FItems);
  // After the swap, `changed` holds the old list. Swapping back on failure also restores the
  // places of streams that WriteIndex had moved.
  TnqIndex changed = FItems;
  change(changed);
  std::swap(FItems, changed);
  try {
    WriteIndex();
  } catch (...) {
    std::swap(FItems, changed);
    throw;
  }
}

// With four-letter names an entry takes 24 bytes. The first stream of a new file lies at 524; 21
// entries end at 522 and leave it alone, 22 end at 546 and push it away. The list is written last,
// when the places it names are filled.
void TnqStorage::WriteIndex() {
  const qint64 end = HeaderAndIndexSize(FItems, TnqForm::InPlace);
  // Streams that the grown list would run over move behind it.
  for (TnqIndexItem& item : FItems)
    if (item.Start < end) {
      const QByteArray content = Read(item);
      // The stream is still listed at its old place during the search, so the slot found does not
      // overlap it.
      const qint64 slot = FindSlot(FItems, item.Size);
      WriteAt(*FWorking, slot, content);
      item.Start = slot;
    }
  WriteAt(*FWorking, 0, HeaderAndIndex(FItems, TnqForm::InPlace));
}

bool TnqStorage::StreamExists(const QString& name) const {
  const TOperation operation(*this);
  return Find(name) != nullptr;
}

int TnqStorage::GetStreamCount() const {
  const TOperation operation(*this);
  return static_cast<int>(FItems.size());
}

QString TnqStorage::GetStreamNames(int index) const {
  const TOperation operation(*this);
  return index >= 0 && index < static_cast<int>(FItems.size()) ? FItems[static_cast<size_t>(index)].Name : "";
}

// The number is padded with zeros: 42 and ".bmp" give "TMP0000042.bmp". The name is not reserved,
// so it stays unique only until some other stream is written under it.
QString TnqStorage::GetUniqueStreamName(const QString& extension) const {
  const TOperation operation(*this);
  QString name;
  do {
    name = QString("TMP%1%2")
               .arg(QRandomGenerator::global()->bounded(10'000'000), 7, 10, QChar('0'))
               .arg(extension);
  } while (Find(name));
  return name;
}

QString TnqStorage::GetFileName() const {
  const TOperation operation(*this);
  // In a loaded container FWorking is a mere temporary file, so its name is not given out.
  const auto& file = FIsInPlace ? FWorking : FExternal;
  return file ? file->fileName() : QString();
}

// Takes no TOperation of its own, since GetFileName and Reopen each take one. Another name drops
// what was written and not saved; the same name changes nothing.
void TnqStorage::SetFileName(const QString& file) {
  if (file != GetFileName()) Reopen(file);
}

void TnqStorage::SetAutoSave(bool value) {
  // The new value must be set before Reopen, which chooses by it. Reopening starts from what the
  // file holds, so unsaved streams are dropped; a container without a file keeps its streams.
  if (std::exchange(FAutoSave, value) == value) return;
  if (const QString file = GetFileName(); !file.isEmpty()) Reopen(file);
}

void TnqStorage::SetMemoryCache(int bytes) {
  const TOperation operation(*this);
  // Takes effect with the next stream stored; content already in memory stays there.
  FMemoryCache = bytes;
}
