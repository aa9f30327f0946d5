#include "editors/creative/photos/PhotosController.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/photos/NewBoxPlaces.h"
#include "editors/creative/poolwindow/TooManyImagesDialog.h"
#include "operations/pages/DragDropHints.h"
#include "operations/photolist/PhotoList.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "shell/dialogs/PleaseWait.h"

#include <QDropEvent>

#include <algorithm>

namespace {
constexpr int MostPhotosUnasked = 20;
/// So many are placed before a wait window would have appeared.
constexpr int MostPhotosAtOnce = 8;

bool CoversPoint(const QWidget& control, QPoint screenPoint) {
  return control.isVisible() && control.rect().contains(control.mapFromGlobal(screenPoint));
}

std::vector<TdtpShape*> PicturesOf(const QStringList& files, TdtpPage& page) {
  std::vector<TdtpShape*> pictures = ShapesOf(page);
  std::erase_if(pictures, [&files](TdtpShape* shape) {
    TdtpBitmapShape* picture = ShapeRoles::AsBitmap(shape);
    return !picture || !files.contains(picture->Image().GetFileName());
  });
  return pictures;
}

/// Of a double page. The background does not count, nor what reaches a little over the fold.
bool IsOnlyHalfFilled(TdtpPage& page, Qt::Edge half) {
  constexpr float overFold = 10;
  const float fold = page.DocWidth() / 2;
  std::vector<TdtpShape*> shapes = ShapesOf(page);
  std::erase_if(shapes, [](const TdtpShape* shape) {
    return shape->Tag() >= FurnitureTag || ShapeRoles::IsBackground(shape);
  });
  return !shapes.empty() && std::ranges::all_of(shapes, [=](const TdtpShape* shape) {
    return half == Qt::LeftEdge ? shape->DocRight() < fold + overFold : shape->DocLeft() > fold - overFold;
  });
}
}  // namespace

TPhotosController::TPhotosController(TEditorContext& context)
    : TEditorController(context), FPool(context), FPlacement(context), FDropTarget(context.Window, *this) {
  TPhotoList& list = *Panel().vrtPool;
  Context.View.viewport()->setAcceptDrops(true);
  Context.View.viewport()->installEventFilter(this);
  Context.Drops.Add(list, [this, &list](TPageDrop& drop) {
    drop.HasPoorQuality = PlaceAt(list.SelectedFiles(), drop.Pos);
  });
  connect(&list, &TPhotoList::ItemActivated, this, [this] { PlaceWithoutMouse(); });
  Context.Commands.acShapeAddCropBitmap.Serve([this] { FPlacement.AddEmptyBox(); });
}

bool TPhotosController::eventFilter(QObject*, QEvent* event) {
  if (event->type() != QEvent::DragEnter && event->type() != QEvent::DragMove &&
      event->type() != QEvent::Drop)
    return false;
  auto& drag = static_cast<QDropEvent&>(*event);
  // What is not accepted here goes on to the window, which takes files.
  const TDropSources::THandler handler = Context.Drops.HandlerOf(*drag.mimeData());
  drag.setAccepted(handler && !Context.Updating);
  if (!drag.isAccepted()) return true;
  drag.setDropAction(Qt::CopyAction);
  if (event->type() == QEvent::Drop)
    PostTo(*this, [this, handler, pos = drag.position().toPoint()] { DocumentDragDrop(handler, pos); });
  return true;
}

void TPhotosController::DocumentDragDrop(const TDropSources::THandler& handler, QPoint pos) {
  if (Context.Updating || Context.Busy) return;
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::EditClose(Document);
    TPageDrop drop{pos, Context.PagePoint(pos)};
    {
      const TBusyFlag updating(Context.Updating);
      Context.Offers.DisableToolsBox();
      handler(drop);
    }
    if (drop.MarksModified) Document.SetModified(true);
    Context.UpdateMenu();
    Document.Repaint();
    if (drop.HasPoorQuality) Context.Offers.QualityDialog(std::nullopt, 1);
  }
  Context.Offers.CheckShapePosition();
}

bool TPhotosController::PlaceAt(const QStringList& thumbnails, QPoint pos) {
  std::optional<TPleaseWait> wait;
  if (thumbnails.size() > MostPhotosAtOnce) wait.emplace(&Context.Window);
  // The handles of a selected shape would be found before the box that lies under them.
  CreativeEditorTools::UnselectAll(Document);
  TdtpShape* droppedOn = nullptr;
  Context.View.GetHitTestInfoAt(pos, droppedOn);
  return FPlacement.DropImagesToDocument(thumbnails, Context.PagePoint(pos), droppedOn);
}

void TPhotosController::PlaceWithoutMouse() {
  DocumentDragDrop(
      [this](TPageDrop& drop) {
        TdtpPage& page = Context.Page();
        TSingleRect area = CreativeEditorTools::GetDragDropTargetRect(page, Document.CurrentPageIndex(),
                                                                      Document.GetPageCount());
        // The first photo gets a page of its own: the right one, for the next ones come to the left. If the
        // first was dragged to the left one, the next one comes to the right.
        const float half = page.DocWidth() / 2;
        const bool hasHalves = Context.Layouts().IsVeririZadudeActive() &&
                               CreativeEditorTools::IsDoublepage(page.Tag()) && area.Width > half;
        const bool isRightFree = hasHalves && IsOnlyHalfFilled(page, Qt::LeftEdge),
                   isLeftFree = hasHalves && IsOnlyHalfFilled(page, Qt::RightEdge);
        if (isRightFree || (hasHalves && CreativeEditorTools::IsPageFreeOfShapes(page))) area.Left += half;
        // Who has just cut or moved a photo goes on with the next one, which may have a place of its own.
        TdtpShape* marked = Document.GetSelectionCount() == 1 ? Document.GetSelection(0) : nullptr;
        if (marked && ShapeRoles::HoldsPhoto(*marked) &&
            (isRightFree || isLeftFree || FPlacement.HasEmptyBox(*marked)))
          marked = nullptr;
        const QStringList files = Panel().vrtPool->SelectedFiles();
        const std::vector<TdtpShape*> before = PicturesOf(files, page);
        drop.HasPoorQuality =
            FPlacement.DropImagesToDocument(files, FreeCornerFrom(page, {area.Left, area.Top}), marked);
        // On an enlarged page they may have gone out of sight. Where a photo stood before, nothing is new.
        for (const TdtpShape* picture : PicturesOf(files, page))
          if (std::ranges::find(before, picture) == before.end())
            Context.View.ScrollTo(picture->BoundsRect());
      },
      {});
}

bool TPhotosController::DropAllowed(const QStringList&, const QPoint& point) {
  return CoversPoint(*Panel().vrtPool, point) || CoversPoint(Context.View, point);
}

void TPhotosController::Drop(const QStringList& fileNames, const QPoint& point) {
  PostTo(*this, [this, fileNames, point] {
    if (Context.Busy) return;
    {
      const TBusyFlag busy(Context.Busy);
      if (CoversPoint(*Panel().vrtPool, point))
        FPool.DropFilesToPool(fileNames);
      else if (CoversPoint(Context.View, point))
        DropFilesToDocument(fileNames, Context.View.viewport()->mapFromGlobal(point));
    }
    Context.UpdateMenu();
  });
}

void TPhotosController::DropFilesToDocument(const QStringList& fileNames, QPoint pos) {
  Context.Offers.DisableToolsBox();
  const int count = static_cast<int>(fileNames.size());
  const TDragDropTooManyImagesResult answer =
      count <= MostPhotosUnasked
          ? ddApplyOnEditorAndPool
          : TfrmDragDropTooManyImagesMessageDialog::Execute(&Context.Window, count, Document.GetPageCount());
  if (answer == ddCancel) return;
  const QStringList thumbnails = FPool.DropFilesToPool(fileNames);
  if (answer == ddApplyOnEditorAndPool) PlaceAt(thumbnails, pos);
}
