// How the mouse drags shapes, handles and photos.

#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/view/dtpAlignLines.h"
#include "document/view/dtpCursors.h"
#include "document/view/dtpMouse.h"

#include <QDrag>
#include <QMimeData>
#include <QScopedValueRollback>

#include <algorithm>

using enum THitTestInfo;

namespace {

constexpr double ShortestDragSquared = 10;  // pixels; less is a hand that is not quite still

bool IsPhotoBox(const TdtpShape* shape) { return shape && shape->ClassName() == "TdtpCropBitmap"; }

/// Photos change places among the customer's boxes. Backgrounds and the catalogue's pictures are photo boxes,
/// too, but keep what they show.
bool GivesItsPhoto(const TdtpShape* shape) {
  return IsPhotoBox(shape) && shape->Tag() < FixedPictureTag &&
         !shape->GetName().startsWith("BACKGROUND", Qt::CaseInsensitive);
}

/// The shape itself, and those in its groups.
void ForEachPhotoBox(TdtpShape& shape, const std::function<void(TdtpCropBitmap&)>& visit) {
  if (auto* photo = dynamic_cast<TdtpCropBitmap*>(&shape)) return visit(*photo);
  for (int i = 0; i < shape.GetShapeCount(); ++i) ForEachPhotoBox(*shape.GetShapes(i), visit);
}

}  // namespace

void TdtpMouse::Drag(const TState& mouse, QPointF way, TFloatPoint point) {
  TdtpInteraction& now = Now();
  if (!now.DraggedShape || Document().Mode() != vmEdit) return;
  if (now.State != vsDrag) {
    const QPointF pixels = QPointF(now.DragDeltaDoc) * Document().ScreenDpm();
    if (QPointF::dotProduct(pixels, pixels) <= ShortestDragSquared) return;
    DoDragStart();
    way = now.DragDeltaDoc;
  }
  const bool isBody = now.HitInfo == htShape;
  if (isBody && FView.DragSource && !FView.viewport()->rect().contains(mouse.Pos)) return DragOut();
  if (isBody) FView.viewport()->setCursor(mouse.Ctrl ? dtpCursors::SizeCopy() : dtpCursors::Move);
  if (way.isNull()) return;
  TdtpShape* first = Document().GetSelection(0);
  if (mouse.Ctrl && GivesItsPhoto(now.DraggedShape)) {
    // Its photo changes place with that of another box, so only one can be taken.
    if (now.DraggedShape != first) {
      Document().ClearSelection();
      now.DraggedShape->SetSelected(true);
    }
    FView.viewport()->setCursor(dtpCursors::MultiDrag);
  } else if (now.HitInfo == htCrop && IsPhotoBox(first)) {
    DragPhoto(mouse, way);
  } else {
    DragShapes(mouse, way, point);
  }
}

void TdtpMouse::DoDragStart() {
  TdtpInteraction& now = Now();
  if (now.HitInfo != htShape)
    Document().SetFocusedShape(now.DraggedShape);
  else if (!Document().CheckAllowMove())
    LeaveOutWhatIsFixed();
  const TdtpHandle* held = now.DraggedShape->HeldHandle();
  FGrip = held ? now.DraggedShape->ShapeToDoc(held->Pos) - QPointF(now.DragPosDoc) : QPointF();
  FOldPlaces.clear();
  for (TdtpShape* shape : Document().SelectedShapes()) {
    shape->FOldPos = {shape->DocLeft(), shape->DocTop()};
    shape->FOldSize = {shape->DocWidth(), shape->DocHeight()};
    ForEachPhotoBox(*shape, [](TdtpCropBitmap& photo) { photo.DraggingCropRect = photo.CropRect(); });
    FOldPlaces.push_back({shape->SessionRef(), shape->DocRect(), shape->DocAngle()});
  }
  now.State = vsDrag;
  FView.Repaint(TLayer::Overlay);  // handles would only hide what happens
}

/// A frame drawn around texts takes in the background, too.
void TdtpMouse::LeaveOutWhatIsFixed() {
  if (!Now().DraggedShape->AllowMove()) {
    Now().HitInfo = htNone;
    return;
  }
  Document().AsOneUpdate([this] {
    for (TdtpShape* shape : Document().SelectedShapes())
      if (!shape->AllowMove()) shape->SetSelected(false);
  });
}

/// The shapes have followed the mouse all the time; what is not accepted goes back.
void TdtpMouse::DoDragClose(bool accept) {
  TdtpInteraction& now = Now();
  if (now.State != vsDrag) return;
  if (!accept && now.HitInfo == htPoint) DragShapes({}, {}, now.DragPosDoc);
  now.State = vsNone;
  now.HitInfo = htNone;
  now.DraggedShape = nullptr;
  if (!accept) PutBack();
  if (TdtpPage* page = Document().GetCurrentPage())
    ForEachPhotoBox(*page, [](TdtpCropBitmap& photo) { photo.DraggingCropRect = {}; });
  HideAlignLines();
  FView.Repaint(TLayer::Overlay);
}

void TdtpMouse::PutBack() {
  // Texts tell of each measure, and half put back they would become a step of the host's log.
  const QScopedValueRollback quiet(Document().OnShapeChanged, {});
  for (const TOldPlace& old : FOldPlaces)
    for (int i = 0; i < Document().GetShapeCount(); ++i) {
      TdtpShape& shape = *Document().GetShapes(i);
      if (shape.SessionRef() != old.SessionRef) continue;
      shape.Invalidate();
      shape.SetDocBoundsAndAngleDrag(old.Rect.Left, old.Rect.Top, old.Rect.Width(), old.Rect.Height(),
                                     old.Angle);
      ForEachPhotoBox(shape, [](TdtpCropBitmap& photo) { photo.SetCropRect(photo.DraggingCropRect); });
      shape.Invalidate();
    }
}

void TdtpMouse::DragOut() {
  DoDragClose(false);
  QMimeData* data = FView.DragSource();
  if (!data) return;
  auto* drag = new QDrag(&FView);
  drag->setMimeData(data);
  drag->exec(Qt::CopyAction | Qt::MoveAction, Qt::CopyAction);
}

/// Whose photo would change places with that of this box if the mouse let go here.
TdtpShape* TdtpMouse::BoxToExchangeWith(const TdtpShape* photo, const TState& mouse) const {
  TdtpShape* below = nullptr;
  FView.GetFrontHitAt(mouse.Pos, below);
  return below != photo && GivesItsPhoto(photo) && GivesItsPhoto(below) ? below : nullptr;
}

void TdtpMouse::DragPhoto(const TState& mouse, QPointF way) {
  TdtpShape* photo = Document().GetSelection(0);
  const bool isOverOther = BoxToExchangeWith(photo, mouse) != nullptr;
  FView.viewport()->setCursor(isOverOther ? dtpCursors::MultiDrag : Qt::PointingHandCursor);
  if (isOverOther || Document().GetSelectionCount() != 1) return;
  photo->PaintCrop(dtpPoint(way));
  photo->Regenerate();
  photo->SetUpdate(true);
}

/// A handle goes where the mouse is: many small steps that a turning shape rounds away would never turn it.
QPointF TdtpMouse::WayOfHandle(TdtpShape& shape, QPointF way, TFloatPoint point) const {
  const TdtpHandle* held = shape.HeldHandle();
  if (!held || (Now().HitInfo != htRotate && Now().HitInfo != htPoint)) return way;
  return QPointF(point) + FGrip - shape.ShapeToDoc(held->Pos);
}

void TdtpMouse::DragShapes(const TState& mouse, QPointF way, TFloatPoint point) {
  const auto selected = Document().SelectedShapes();
  const QScopedValueRollback quiet(Document().OnShapeChanged, {});  // the host hears of it when it ends
  QRegion changed;
  for (TdtpShape* shape : selected) {
    changed += shape->GetInvalidationRect();
    shape->FCurPos = point;
    shape->CalculateBounds(WayOfHandle(*shape, way, point), mouse.Alt, Now().HitInfo);
    if (Now().HitInfo == htPoint)
      shape->AcceptDragBorder();
    else
      shape->AcceptDragBorderDrag();
  }
  if (FView.AlignLine && selected.size() == 1) CatchAtOthers(*selected.front(), Now().HitInfo);
  for (TdtpShape* shape : selected) changed += shape->GetInvalidationRect();
  for (const QRect& part : changed) FView.Repaint(TLayer::Page, part);
}

/// What has caught stays until the mouse has pulled it away.
void TdtpMouse::CatchAtOthers(TdtpShape& shape, THitTestInfo hit) {
  const float reach = AlignReach(Document());
  const auto isAway = [reach](float place, float anchor) { return std::abs(place - anchor) > reach; };
  if (isAway(shape.DocLeft(), shape.FAnchorPosition.X) || isAway(shape.DocTop(), shape.FAnchorPosition.Y))
    shape.FAnchored = false;
  if (shape.FAnchored) return;
  SetAlignLine(Document(), shape, hit == htShape);
  FView.Repaint(TLayer::Overlay);
}

/// The other selected shapes keep their distance to the one that catches.
void TdtpMouse::CatchTogether(TdtpShape& leader, THitTestInfo hit) {
  const auto selected = Document().SelectedShapes();
  for (TdtpShape* shape : selected) shape->Invalidate();
  const TFloatPoint before{leader.DocLeft(), leader.DocTop()};
  SetAlignLine(Document(), leader, hit == htShape);
  HideAlignLines();
  const float dx = leader.DocLeft() - before.X, dy = leader.DocTop() - before.Y;
  for (TdtpShape* shape : selected)
    if (shape != &leader) shape->SetDocPosition(shape->DocLeft() + dx, shape->DocTop() + dy);
}

void TdtpMouse::HideAlignLines() {
  if (!FView.AlignLine || !Document().GetCurrentPage()) return;
  for (LineObjRec& line : Document().GetCurrentPage()->LineArray) line.Visible = false;
}

/// Let go over the list of pages or of photos, it would lie where nobody sees it, and not be printed.
bool TdtpMouse::IsDraggedOutOfSight(const TState& mouse) const {
  const TdtpPage* page = Document().GetCurrentPage();
  const auto selected = Document().SelectedShapes();
  if (!page || FView.viewport()->rect().contains(mouse.Pos)) return false;
  // The box of a photo that is being cut has not moved.
  if (Now().HitInfo == htCrop && IsPhotoBox(Document().GetSelection(0))) return false;
  return std::ranges::none_of(selected, [page](const TdtpShape* shape) {
    const TFloatRect rect = shape->RealRect();
    return rect.Left < page->DocWidth() && rect.Top < page->DocHeight() && rect.Right > 0 && rect.Bottom > 0;
  });
}

void TdtpMouse::Drop(const TState& mouse) {
  if (IsDraggedOutOfSight(mouse)) return DoDragClose(false);
  const THitTestInfo hit = Now().HitInfo;
  DoDragClose(true);
  const auto selected = Document().SelectedShapes();
  TdtpShape* first = Document().GetSelection(0);
  if (IsPhotoBox(first) && ExchangePhotos(first, mouse, hit)) return;
  TdtpShape* focused = Document().GetFocusedShape();
  if (first && hit != htCrop && FView.AlignLine)
    CatchTogether(focused && focused->Selected() ? *focused : *first, hit);
  if (IsPhotoBox(first)) first->SetUpdate(true);
  if (first && hit == htCrop) return first->Changed();
  // Nobody was told while they moved.
  for (TdtpShape* shape : selected) {
    shape->FAnchored = false;
    shape->SetModified(true);
    shape->Invalidate();
  }
  if (TdtpShape* shape = Document().GetFocusedShape())
    Document().DoShapeChanged(*shape);
  else if (first)
    Document().DoShapeChanged(*first);
}

/// True when the host was told to exchange them.
bool TdtpMouse::ExchangePhotos(TdtpShape* photo, const TState& mouse, THitTestInfo hit) {
  const bool isMeant = hit == htCrop || (mouse.Ctrl && hit == htShape);
  TdtpShape* other = isMeant ? BoxToExchangeWith(photo, mouse) : nullptr;
  if (!other) return false;
  if (FView.OnShapeExchange) FView.OnShapeExchange(*photo, *other);
  return true;
}
