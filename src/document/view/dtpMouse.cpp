// What a press, a move and a release mean.

#include "document/view/dtpMouse.h"

#include "document/text/dtpPolygonText.h"
#include "document/view/dtpCursors.h"

#include <QApplication>

#include <cmath>

using enum THitTestInfo;

namespace {

constexpr int HotzoneInterval = 50;    // milliseconds
constexpr int MostMovableGuides = 20;  // on a page with more, one can only be dropped beside it

bool IsHandle(THitTestInfo hit) { return hit >= htLT && hit <= htTop; }
/// A text is as high as its lines: its upper and lower edge, of which a single line consists, move it.
bool IsBody(const TdtpShape& shape, THitTestInfo hit) {
  return hit == htShape ||
         ((hit == htTop || hit == htBottom) && dynamic_cast<const TdtpPolygonText*>(&shape));
}
/// Something of a selected shape that can be pulled.
bool IsGrip(THitTestInfo hit) { return hit >= htLT && hit <= htCrop; }

}  // namespace

TdtpMouse::TdtpMouse(TdtpDocumentView& view) : FView(view), FHint(*view.viewport(), view.HintPauses) {}
TdtpMouse::~TdtpMouse() = default;

TdtpMouse::TState TdtpMouse::StateOf(const QMouseEvent& event) {
  return {event.position().toPoint(),
          event.buttons().testFlag(Qt::LeftButton) || event.button() == Qt::LeftButton,
          event.buttons().testFlag(Qt::RightButton),
          event.modifiers().testFlag(Qt::ShiftModifier),
          event.modifiers().testFlag(Qt::ControlModifier),
          event.modifiers().testFlag(Qt::AltModifier)};
}

TShapeMouse TdtpMouse::ShapeMouse(const TState& mouse) {
  return {mouse.Left, mouse.Right, mouse.Shift, mouse.Ctrl, mouse.Pos};
}

TFloatPoint TdtpMouse::PagePoint(QPoint pos) const {
  return dtpPoint(Document().GetCurrentPage()->ScreenToShape(pos));
}

bool TdtpMouse::IsMovingGuide() const {
  const TdtpPage* page = Document().GetCurrentPage();
  return page && Document().Settings().GuidesVisible && page->SelectedGuideIsMoving();
}

void TdtpMouse::Cancel() {
  FHint.Cancel();
  DoDragClose(false);
  DoSelectClose(false);
  DoInsertClose(false);
}

/// It points at nothing any more: a side that it crossed on its way out must not count for the program's
/// changes.
void TdtpMouse::Leave() {
  FHint.Cancel();
  if (Now().State != vsNone || Now().DraggedShape) return;
  Now().HitInfo = htNone;
  FView.ShowCropHandle(false);
}

// The grid. -------------------------------------------------------------------------------------------------

TFloatPoint TdtpMouse::AdjustToGrid(TFloatPoint point, const TState& mouse) const {
  const TdtpPage* page = Document().GetCurrentPage();
  if (!page || Document().Settings().SnapToGrid == mouse.Alt) return point;
  const TFloatPoint snapped = page->AdjustToGrid({point.X - page->DocLeft(), point.Y - page->DocTop()});
  return {snapped.X + page->DocLeft(), snapped.Y + page->DocTop()};
}

/// The corner or side that was pressed is to come to the grid, not the mouse: what it lacks now is taken off
/// the way that the mouse will go.
TFloatPoint TdtpMouse::GridPointOfPress(TFloatPoint point, const TState& mouse) const {
  const TdtpShape* shape = Now().DraggedShape;
  const TdtpPage* page = Document().GetCurrentPage();
  const TFloatPoint snapped = AdjustToGrid(point, mouse);
  if (!page || !shape || Document().Settings().SnapToGrid == mouse.Alt) return snapped;
  const TFloatRect box = shape->ParentRect(false);
  const float middle = (box.Left + box.Right) / 2, center = (box.Top + box.Bottom) / 2;
  const auto held = [&]() -> TFloatPoint {
    switch (Now().HitInfo) {
      case htShape:
      case htLT:
        return {box.Left, box.Top};
      case htLeft:
        return {box.Left, center};
      case htLB:
        return {box.Left, box.Bottom};
      case htBottom:
        return {middle, box.Bottom};
      case htRB:
        return {box.Right, box.Bottom};
      case htRight:
        return {box.Right, center};
      case htRT:
        return {box.Right, box.Top};
      case htTop:
        return {middle, box.Top};
      case htPoint:
        return point.X - page->DocLeft() > middle ? TFloatPoint{box.Right, box.Bottom}
                                                  : TFloatPoint{box.Left, box.Top};
      default:
        return {};
    }
  }();
  const TFloatPoint place = page->AdjustToGrid(held);
  return {snapped.X - (place.X - held.X), snapped.Y - (place.Y - held.Y)};
}

// Press. ----------------------------------------------------------------------------------------------------

void TdtpMouse::Press(const QMouseEvent& event) {
  const TState mouse = FLast = StateOf(event);
  FHint.Cancel();
  FIsClick = true;
  TdtpInteraction& now = Now();
  if (now.State == vsInsert) return;
  now.DragDeltaDoc = {};
  if (now.State == vsBeforeInsert) {
    now.DragPosDoc = AdjustToGrid(DocPoint(mouse.Pos), mouse);
    if (FInsertMode == imBySingleClick) return DoInsertClose(true);
    now.State = vsInsert;
    return RepaintOutline();
  }
  TdtpShape* otherText = nullptr;
  if (TdtpShape* edited = now.EditedShape) {
    otherText = FView.OtherTextAt(mouse.Pos);
    if (otherText)
      Document().DoEditClose(true);
    else
      edited->MouseDown(ShapeMouse(mouse));
    if (now.EditedShape) {
      // A key may end the editing before the release, and the text's box must not hang on the mouse then.
      now.DraggedShape = nullptr;
      return;
    }
    // The press meant something else, and has ended the editing.
  }
  // Over these letters may lie a handle of the text that was open. Nobody has seen it yet.
  now.DraggedShape = otherText;
  now.HitInfo = otherText ? htShape : FView.GetHitTestInfoAt(mouse.Pos, now.DraggedShape);
  now.DragPosDoc = GridPointOfPress(DocPoint(mouse.Pos), mouse);
  if (Document().Mode() == vmEdit && !PressOnPage(mouse)) return;
  if (FView.OnMouseDown) FView.OnMouseDown(event);
}

/// False when a guide took the press.
bool TdtpMouse::PressOnPage(const TState& mouse) {
  TdtpInteraction& now = Now();
  if (now.DraggedShape) SelectByPress(*now.DraggedShape, mouse);
  TdtpPage* page = Document().GetCurrentPage();
  if (page && Document().Settings().GuidesVisible && !IsGrip(now.HitInfo) &&
      page->StartGuideMove(PagePoint(mouse.Pos))) {
    FView.viewport()->setCursor(CursorFor(htNone, nullptr));
    return false;
  }
  if (now.DraggedShape && IsBody(*now.DraggedShape, now.HitInfo)) now.HitInfo = htShape;
  if (now.HitInfo == htRotate) now.DragPosDoc = DocPoint(mouse.Pos);
  if (now.DraggedShape) {
    FView.viewport()->setCursor(now.HitInfo == htShape ? FView.cursor()
                                                       : CursorFor(now.HitInfo, now.DraggedShape));
    return true;
  }
  now.State = vsSelect;
  now.DragPosDoc = DocPoint(mouse.Pos);
  if (FView.MultiSelectMethod != msmSimple) Document().ClearSelection();
  Document().SetFocusedShape(nullptr);
  FView.viewport()->unsetCursor();
  return true;
}

/// The body of a shape that is selected already is a handle for all that are.
void TdtpMouse::SelectByPress(TdtpShape& shape, const TState& mouse) {
  const bool adds = (mouse.Shift && FView.MultiSelectMethod == msmShift) ||
                    (mouse.Ctrl && FView.MultiSelectMethod == msmCtrl);
  if (adds) return Document().AddToSelection(&shape);
  if (!IsBody(shape, Now().HitInfo) || !shape.Selected()) SelectAlone(shape);
}

void TdtpMouse::SelectAlone(TdtpShape& shape) {
  Document().AsOneUpdate([&] {
    Document().ClearSelection();
    Document().SetFocusedShape(&shape);
    shape.SetSelected(true);
  });
}

void TdtpMouse::DoubleClick(const QMouseEvent& event) {
  const TState mouse = FLast = StateOf(event);
  if (FView.OnDblClick && FView.OnDblClick(event)) return;
  TdtpInteraction& now = Now();
  if (now.EditedShape) return now.EditedShape->MouseDblClick(ShapeMouse(mouse));
  TdtpShape* shape = nullptr;
  now.HitInfo = FView.GetHitTestInfoDblClickAt(mouse.Pos, shape);
  now.DraggedShape = nullptr;
  if (!shape) return;
  if (!Document().Settings().ReadOnly && shape->AllowEdit()) {
    if (dynamic_cast<const TdtpTextBaseShape*>(shape)) SelectToEdit(*shape);
    Document().DoEditStart(shape);
  } else if (shape->OnDblClick) {
    shape->OnDblClick(*shape);
  }
}

/// What is chosen for an open text goes to the selected shapes. The first click may have held a handle of
/// another shape, or have taken the text out of the selection.
void TdtpMouse::SelectToEdit(TdtpShape& text) {
  TdtpShape* outermost = &text;
  while (outermost->Parent() != Document().GetCurrentPage()) outermost = outermost->Parent();
  if (!outermost->Selected()) SelectAlone(*outermost);
}

// Move. -----------------------------------------------------------------------------------------------------

void TdtpMouse::Move(const QMouseEvent& event) {
  EndWithoutRelease(event.buttons());
  const TState mouse = FLast = StateOf(event);
  if (FView.OnMouseMove) FView.OnMouseMove(event);
  if (!FHotzone.IsActive()) ScrollAtEdge(mouse);
  FView.ShowHairLines(mouse.Pos);
  if (!mouse.Left || !IsMovingGuide()) return Follow(mouse);
  if (TdtpPage& page = *Document().GetCurrentPage(); page.PageGuides().GetGuideCount() <= MostMovableGuides)
    page.MoveSelectedGuide(PagePoint(mouse.Pos));
}

/// A window that opened meanwhile has taken the release. It counts where the mouse was last seen holding.
void TdtpMouse::EndWithoutRelease(Qt::MouseButtons held) {
  if (held.testFlag(Qt::LeftButton) || (Now().State != vsDrag && Now().State != vsSelect)) return;
  const QPoint pos = FLast.Pos;
  Release(QMouseEvent(QEvent::MouseButtonRelease, pos, FView.viewport()->mapToGlobal(pos), Qt::LeftButton,
                      held, QGuiApplication::keyboardModifiers()));
}

void TdtpMouse::Follow(const TState& mouse) {
  TdtpInteraction& now = Now();
  if (now.EditedShape) return now.EditedShape->MouseMove(ShapeMouse(mouse));
  if (now.State == vsBeforeInsert && !mouse.Left)
    return FView.viewport()->setCursor(dtpCursors::ForInserting(FInsertShape->InsertCursor()));
  const bool isOnGrid =
      now.State == vsInsert || now.HitInfo == htShape || IsHandle(now.HitInfo) || now.HitInfo == htPoint;
  TFloatPoint point = DocPoint(mouse.Pos);
  if (isOnGrid && (mouse.Left || now.State == vsInsert)) point = AdjustToGrid(point, mouse);
  if (!mouse.Left && now.State != vsInsert) return Hover(mouse);
  const TFloatPoint delta{point.X - now.DragPosDoc.X, point.Y - now.DragPosDoc.Y};
  const QPointF way = QPointF(delta) - QPointF(std::exchange(now.DragDeltaDoc, delta));
  if (now.State != vsInsert && now.State != vsSelect) return Drag(mouse, way, point);
  if (!way.isNull()) RepaintOutline();
}

void TdtpMouse::Hover(const TState& mouse) {
  TdtpInteraction& now = Now();
  now.DraggedShape = nullptr;
  if (mouse.Right) return;
  TdtpShape* shape = nullptr;
  now.HitInfo = FView.GetFrontHitAt(mouse.Pos, shape);
  FView.viewport()->setCursor(CursorFor(now.HitInfo, shape));
  FView.ShowCropHandle(now.HitInfo == htCrop);
  FHint.MoveTo(mouse.Pos, now.HitInfo == htShape ? shape : nullptr);
}

/// A guide below the mouse can be moved, unless a handle lies there.
QCursor TdtpMouse::CursorFor(THitTestInfo hit, const TdtpShape* shape) const {
  const TdtpPage* page = Document().GetCurrentPage();
  if (page && !IsGrip(hit) && Document().Settings().GuidesVisible)
    if (const int guide = page->PageGuides().GuideByPoint(PagePoint(FLast.Pos)); guide >= 0)
      return dtpCursors::ForGuide(page->PageGuides().GuideByIndex(guide)->IsHorizontal());
  if (hit == htShape) return Qt::PointingHandCursor;
  if (hit == htRotate) return dtpCursors::Rotation();
  if (hit == htPoint) return dtpCursors::Move;
  if (hit == htCrop) return dtpCursors::MoveAll();
  return shape ? dtpCursors::ForHandle(*shape, hit, FView.cursor()) : FView.cursor();
}

void TdtpMouse::ScrollAtEdge(const TState& mouse) {
  const TdtpHZScrollingType kind = Document().Settings().HotzoneScrolling;
  const TdtpViewerStateType state = Now().State;
  if (kind == hzsNoScroll || state == vsInsert || state == vsEdit) return FHotzoneTimer.stop();
  const QPoint way = FHotzone.Step(mouse.Pos, FView.viewport()->size());
  if (!FHotzone.IsActive()) return FHotzoneTimer.stop();
  if (!FHotzoneTimer.isActive()) FHotzoneTimer.start(HotzoneInterval, this);
  if (way.isNull() || (kind != hzsAlways && state != vsDrag)) return;
  FView.ScrollBy(way.x(), way.y());
  if (mouse.Left) Follow(mouse);  // the page has moved below the mouse
}

void TdtpMouse::timerEvent(QTimerEvent*) { ScrollAtEdge(FLast); }

// Release. --------------------------------------------------------------------------------------------------

void TdtpMouse::Release(const QMouseEvent& event) {
  const TState mouse = FLast = StateOf(event);
  if (std::exchange(FIsClick, false) && FView.OnClick && FView.viewport()->rect().contains(mouse.Pos))
    FView.OnClick(event);
  if (IsMovingGuide()) {
    FView.viewport()->unsetCursor();
    return Document().GetCurrentPage()->FinishGuideMove(PagePoint(mouse.Pos));
  }
  try {
    ReleaseOnPage(mouse);
  } catch (...) {
    if (FView.OnMouseUp) FView.OnMouseUp(event);
    throw;
  }
  if (FView.OnMouseUp) FView.OnMouseUp(event);
}

void TdtpMouse::ReleaseOnPage(const TState& mouse) {
  TdtpInteraction& now = Now();
  if (now.EditedShape) return now.EditedShape->MouseUp(ShapeMouse(mouse));
  // A click without a way leaves the shape waiting: the next one sets the other corner.
  if (now.State == vsInsert && now.DragDeltaDoc != TFloatPoint{}) DoInsertClose(true);
  if (now.State == vsSelect) DoSelectClose(true);
  if (now.State == vsDrag) Drop(mouse);
}

void TdtpMouse::DoSelectClose(bool accept) {
  TdtpInteraction& now = Now();
  if (now.State != vsSelect) return;
  RepaintOutline();
  now.State = vsNone;
  if (!accept) return;
  Document().AsOneUpdate([&] {
    Document().ClearSelection();
    if (now.DragDeltaDoc.X * now.DragDeltaDoc.Y != 0) Document().AcceptSelectBorder();
  });
}

// The wheel. ------------------------------------------------------------------------------------------------

/// Touch pads send a notch in many small pieces.
void TdtpMouse::Wheel(const QWheelEvent& event) {
  constexpr int notch = 120;
  const QPoint turn = event.angleDelta();
  // With Alt or Shift some systems turn the wheel's way themselves.
  FWheelRest += turn.y() != 0 ? turn.y() : turn.x();
  const int notches = FWheelRest / notch;
  FWheelRest %= notch;
  if (notches == 0) return;
  TdtpShape* shape = Document().GetSelectionCount() == 1 ? Document().GetSelection(0) : nullptr;
  if (shape && Now().HitInfo == htCrop) {
    shape->ResizeCrop(notches);
    shape->Regenerate();
    return Document().DoShapeChanged(*shape);
  }
  const int lines = QApplication::wheelScrollLines(), way = -notches * lines * (lines + 1) / 2;
  if (event.modifiers().testFlag(Qt::ShiftModifier))
    FView.ScrollBy(way, 0);
  else
    FView.ScrollBy(0, way);
}
