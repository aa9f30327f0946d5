#pragma once

#include "editors/creative/photos/PhotoPlacement.h"
#include "editors/creative/photos/PoolController.h"
#include "platform/forms/DropTarget.h"

/// How photos get into the editor and onto its pages: the pool, the command "Bildbox", files from the
/// desktop, and whatever is dragged from the editor's lists to the page.
class TPhotosController : public TEditorController, public IDragDrop {
 public:
  explicit TPhotosController(TEditorContext& context);

  TPoolPanel& Panel() const { return FPool.Panel; }  ///< for the window to place

  bool DropAllowed(const QStringList& fileNames, const QPoint& point) override;
  /// The work begins after the drop event has ended: a question would freeze the file manager.
  void Drop(const QStringList& fileNames, const QPoint& point) override;

 protected:
  /// Takes the drags from the lists over the page.
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  /// `pos` are pixels of the view.
  void DocumentDragDrop(const TDropSources::THandler& handler, QPoint pos);
  void DropFilesToDocument(const QStringList& fileNames, QPoint pos);
  bool PlaceAt(const QStringList& thumbnails, QPoint pos);
  void PlaceWithoutMouse();

  TPoolController FPool;
  TPhotoPlacement FPlacement;
  TDropTarget FDropTarget;
};
