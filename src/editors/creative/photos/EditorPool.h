#pragma once

#include "operations/pool/PoolImages.h"

#include <QSet>
#include <QStringList>

class TEditorContext;
class TXmlNode;

/// The photos of the open project, as its file lists them.
class TEditorPool {
 public:
  explicit TEditorPool(TEditorContext& context) : FContext(context) {}

  /// Without those whose copy is not there: the project's file keeps them until it is.
  TPoolImages Images;

  /// Mends the entries of a project that was moved or has lost thumbnails.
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
  void ListImages(TXmlNode project) const;
  bool WriteImages(const QString& caller);

  TEditorContext& FContext;
  QSet<QString> FMissing;  ///< thumbnails of the entries that are not shown
};
