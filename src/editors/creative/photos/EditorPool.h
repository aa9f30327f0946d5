#pragma once

#include "operations/pool/PoolImages.h"

#include <QStringList>

class TEditorContext;

/// The photos of the open project, as its file lists them.
class TEditorPool {
 public:
  explicit TEditorPool(TEditorContext& context) : FContext(context) {}

  TPoolImages Images;

  /// Mends the entries of a project that was moved or has lost thumbnails, and drops those whose photo is
  /// gone.
  void CheckPool();
  void ReloadPoolImagesFromProjectFile();
  /// Into the project's file, and that to the disk. A failure is told to the customer; the next save makes up
  /// for it.
  void SaveCurrentPoolImages();
  /// By their thumbnails. Photos that a page shows keep their files.
  void Remove(const QStringList& thumbnails);
  /// The base names of the photos that pages show, in the pool's order.
  QStringList GetDistributedImages();

 private:
  bool WriteImages(const QString& caller);

  TEditorContext& FContext;
};
