#pragma once

#include "editors/creative/context/EditorController.h"
#include "editors/creative/photos/EditorPool.h"
#include "editors/creative/photos/PoolPanel.h"

#include <array>

/// The pool beside the page: photos come into it and leave it, carry the number of their uses, and are found
/// on the pages.
class TPoolController : public TEditorController {
 public:
  explicit TPoolController(TEditorContext& context);

  TPoolPanel& Panel;  ///< for the window to place

  /// Gives the thumbnails of the files that are in the pool afterwards, in their order.
  QStringList DropFilesToPool(const QStringList& filenames);

 private:
  void LoadPoolUsedCountImages();
  void ReloadPool();
  bool SaveBeforeChange();
  void ForgetSteps();
  void AppendPhotos();
  void RemovePhotos();
  void FindOnPages();
  void ShowInPool(const QString& imageFile);

  TEditorPool FPool;
  TPhotoList& vrtPool;
  /// By the number of uses; the first stands for ten and more.
  std::array<QImage, 10> FPoolUsedCountImages;
};
