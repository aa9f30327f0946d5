#pragma once

#include <QMultiHash>
#include <QStringList>

/// The customer's own files behind the photos of a pool, each with the project's copy of it. They are found
/// whatever the case of their paths; only where two files differ in nothing else, each stands for itself.
/// Where a photo was replaced by another of the same name, a path may have several copies.
class TChosenFiles {
 public:
  void Insert(const QString& file, const QString& copy = {}) {
    FPhotos.insert(file.toCaseFolded(), {file, copy});
  }
  /// By the path alone.
  bool Contains(const QString& file) const { return !CopiesOf(file).isEmpty(); }
  QStringList CopiesOf(const QString& file) const;
  /// Whether the pool has the photo that lies there now. Asks the disk, for any thread.
  bool HasPhoto(const QString& file) const;

 private:
  struct TPhoto {
    QString File, Copy;
  };
  QMultiHash<QString, TPhoto> FPhotos;
};
