#pragma once

#include "foundation/config/PoolSettings.h"

#include <QMimeData>

/// Files that are dragged from one of our lists to another. The data has a type of its own, so that no file
/// manager takes them for files to move; targets know it by qobject_cast.
class TFileDragDrop : public QMimeData {
  Q_OBJECT
 public:
  TFileDragDrop(const QStringList& files, TPoolImageSource sourceType)
      : FFiles(files), FSourceType(sourceType) {
    setData("application/x-velmora-photos", {});
  }

  const QStringList& GetFiles() const { return FFiles; }
  bool GetHasFiles() const { return !FFiles.isEmpty(); }
  TPoolImageSource GetSourceType() const { return FSourceType; }

 private:
  QStringList FFiles;
  TPoolImageSource FSourceType;
};
