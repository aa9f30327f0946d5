#pragma once

#include "document/storage/nqStorageIndex.h"

#include <QByteArray>
#include <QFile>
#include <QString>

#include <functional>
#include <memory>
#include <mutex>
#include <stdexcept>

/// The container is damaged, of a later version, or was asked for what it does not hold. A disk or network
/// that fails raises EFileError instead.
class EStorageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A later version of the program wrote it: nothing is wrong with it.
class EStorageIsNewer : public EStorageError {
 public:
  using EStorageError::EStorageError;
};

/// A file of named byte streams: every page document (".dat") is one.
///
/// Opened with LoadFromFile, the file is only read; what is written since stays in memory, beyond MemoryCache
/// in a temporary file, until SaveToFile writes the whole container anew. WorkOnFile instead changes the file
/// at once. Names are compared without regard to case. Any thread may call; calling an operation from inside
/// another one of the same container raises.
class TnqStorage {
 public:
  TnqStorage() = default;
  TnqStorage(const TnqStorage&) = delete;
  TnqStorage& operator=(const TnqStorage&) = delete;

  /// Forgets all streams and lets go of the files.
  void Clear();
  /// A missing file gives an empty container; a damaged one raises and leaves an empty container.
  void LoadFromFile(const QString& file);
  /// LoadCopy… reads the whole content at once and keeps no file open.
  void LoadCopyFromFile(const QString& file);
  void LoadCopyFromStream(QIODevice& source);
  void WorkOnFile(const QString& file);

  /// A kill at any moment leaves the old file or the new one, whole. Raises EFileError, and leaves the file
  /// and the container as they were, when the disk is full.
  void SaveToFile(const QString& file);
  void SaveToStream(QIODevice& target);

  QByteArray StreamRead(const QString& name) const;  ///< raises for an unknown name
  void StreamWrite(const QString& name, const QByteArray& content);
  void StreamDelete(const QString& name);
  /// A taken new name is not refused: then the stream that comes first in the order hides the other.
  void StreamRename(const QString& oldName, const QString& newName);
  bool StreamExists(const QString& name) const;
  int GetStreamCount() const;
  QString GetStreamNames(int index) const;  ///< "" outside the range
  /// "TMP", seven digits and the extension: a name that no stream has.
  QString GetUniqueStreamName(const QString& extension) const;
  /// Whether GetUniqueStreamName made the name, so that the stream belongs to one resource alone.
  static bool StreamIsUnique(const QString& name) { return name.startsWith("TMP"); }

  /// The file that the container was loaded from or works on.
  QString GetFileName() const;
  /// Opens another file: with AutoSave it is worked on, without it is loaded.
  void SetFileName(const QString& file);
  bool AutoSave() const { return FAutoSave; }
  void SetAutoSave(bool value);  ///< opens the file anew

  int MemoryCache() const { return FMemoryCache; }
  void SetMemoryCache(int bytes);

 private:
  class TOperation;

  void Reopen(const QString& file) { FAutoSave ? WorkOnFile(file) : LoadFromFile(file); }
  void ClearStorage();
  void CopyFrom(QIODevice& source);
  const TnqIndexItem* Find(const QString& name) const;
  QByteArray Read(const TnqIndexItem& item) const;
  void Store(TnqIndexItem& item, const QByteArray& content);
  void StoreInWorkingFile(TnqIndexItem& item, const QByteArray& content);
  void Change(const std::function<void(TnqIndex&)>& change);
  void WriteIndex();
  TnqIndex PackedIndex() const;
  bool WritePacked(QIODevice& target, const TnqIndex& packed) const;

  mutable std::recursive_mutex FLock;
  mutable bool FIsBusy = false;
  int FMemoryCache = 10 * 1024 * 1024;
  bool FIsInPlace = false, FAutoSave = false;
  std::unique_ptr<QFile> FExternal;  ///< the file that was loaded, only read
  std::unique_ptr<QFile>
      FWorking;  ///< a temporary file, or the container itself when it is worked on in place
  TnqIndex FItems;
};
