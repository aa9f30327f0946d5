/*
 * Turns mouse movements into strokes while the shape is being edited. Edit keeps the former
 * strokes and rectangle and opens one undo step; MouseDown, MouseMove and MouseUp build a stroke,
 * and DoEditClose keeps or restores, then closes the step. The box is refitted after each point,
 * which shifts all coordinates of the shape, FLastPos included. Closing may destroy the shape, so
 * nothing may touch it afterwards.
 */
#include "document/drawn/dtpFreehandShape.h"

#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"

#include <QScopedValueRollback>

#include <cmath>

namespace {

/// A finer hand would only fill the document. Millimetres, as is the way that counts as none at all.
constexpr double ShortestWay = 0.5, NoWay = 0.001;

double Distance(QPointF a, QPointF b) { return std::hypot(a.x() - b.x(), a.y() - b.y()); }

// Windows' codes of the keys that mean something here.
enum TKey { vkCancel = 3, vkTab = 9, vkReturn = 13, vkEscape = 27, vkSpace = 32, vkExecute = 43, vkF2 = 113 };

}  // namespace

TdtpFreehandShape::TdtpFreehandShape() {
  FStorePoints = true;
  FIsClosed = FUseFill = false;
}

void TdtpFreehandShape::NewLine() {
  // A last stroke with fewer than two points is emptied and reused, so clicks without a movement
  // do not pile up strokes.
  if (!FPts.empty() && FPts.back().size() < 2)
    FPts.back().clear();
  else
    TdtpPolygonShape::NewLine();
}

void TdtpFreehandShape::AddPoint(QPointF point) {
  Add(point);
  RecalculateBounds();
  Refresh();
}

/// The drawing always begins at the shape's origin.
void TdtpFreehandShape::RecalculateBounds() {
  const TFloatRect box = BoundingBox();
  // While the points lie on one level or upright line the box has no area, and the bounds stay as
  // they are.
  if (box.Left >= box.Right || box.Top >= box.Bottom) return;
  // Must be worked out before the bounds change. For a box from (-2, 3) to (8, 9) the points move
  // by (2, -3), the size becomes 10 by 6, and the origin goes to where (-2, 3) was.
  const TFloatPoint origin = dtpPoint(ShapeToParent({box.Left, box.Top}));
  Offset(-box.Left, -box.Top);
  FLastPos -= {box.Left, box.Top};
  const QScopedValueRollback adjusting(FAdjusting, true);
  SetDocBounds(origin.X, origin.Y, box.Width(), box.Height());
}

void TdtpFreehandShape::Edit() {
  FStrokesBefore = FPts;
  FRectBefore = DocRect();
  if (!FDocument) return;
  FDocument->BeginUndo();
  FIsStepOpen = true;
}

void TdtpFreehandShape::EndStep() {
  // Clearing the flag first makes each BeginUndo meet one EndUndo. The flag is set only with a
  // document, and SetDocument ends the step before that document changes.
  if (std::exchange(FIsStepOpen, false)) FDocument->EndUndo();
}

/// A drawing that leaves its document while the user is at it must not leave the step open.
void TdtpFreehandShape::SetDocument(ShapeHost* value) {
  if (value != FDocument) EndStep();
  TdtpPolygonShape::SetDocument(value);
}

void TdtpFreehandShape::DoEditClose(bool accept) {
  FRecording = false;
  if (!accept) {
    SetDocRect(FRectBefore);
    // Set after the rectangle, so that nothing the resizing does to the points survives.
    FPts = FStrokesBefore;
  }
  while (!FPts.empty() && FPts.back().size() < 2) FPts.pop_back();
  Refresh();
  if (!FDocument) return;
  // Must precede the removal, after which there is no object left to close the step.
  EndStep();
  if (IsEmpty()) FDocument->ShapeRemove(*this);  // this object is gone
}

void TdtpFreehandShape::KeyDown(int key, Qt::KeyboardModifiers) {
  if (!FDocument) return;
  switch (key) {
    case vkEscape:
    case vkCancel:
      return FDocument->DoEditClose(false);
    case vkSpace:
      SetIsClosed(true);
      [[fallthrough]];
    case vkTab:
    case vkReturn:
    case vkExecute:
    case vkF2:
      return FDocument->DoEditClose(true);
    default:
      return;
  }
}

void TdtpFreehandShape::MouseDown(const TShapeMouse& mouse) {
  if (mouse.Right) {
    if (FDocument) FDocument->DoEditClose(true);
    return;
  }
  FRecording = true;
  FLastPos = ScreenToShape(mouse.Pos);
  NewLine();
  AddPoint(FLastPos);
}

void TdtpFreehandShape::MouseMove(const TShapeMouse& mouse) {
  if (!FRecording) return;
  const QPointF point = ScreenToShape(mouse.Pos);
  // Measured from the last point kept: two moves of 0.3 mm in one direction add a point at the
  // second, 0.6 mm away.
  if (Distance(point, FLastPos) <= ShortestWay) return;
  // Set before AddPoint, which may move the origin and then shifts FLastPos along with it.
  FLastPos = point;
  AddPoint(point);
}

void TdtpFreehandShape::MouseUp(const TShapeMouse& mouse) {
  if (!FRecording) return;
  FRecording = false;
  // The stroke ends where the button was released, even if that is closer than ShortestWay.
  if (const QPointF point = ScreenToShape(mouse.Pos); Distance(point, FLastPos) > NoWay) AddPoint(point);
  if (!FDocument) return;
  if (FAutoRestart)
    NewLine();
  else
    FDocument->DoEditClose(true);
}

void TdtpFreehandShape::PaintSelectionBorder(TCanvas& canvas) {
  if (!IsEditing()) TdtpPolygonShape::PaintSelectionBorder(canvas);
}

void TdtpFreehandShape::SaveToXml(TXmlNode node) {
  TdtpPolygonShape::SaveToXml(node);
  WriteBool(node, "AutoRestart", FAutoRestart);
}

void TdtpFreehandShape::LoadFromXml(TXmlNode node) {
  TdtpPolygonShape::LoadFromXml(node);
  FAutoRestart = ReadBool(node, "AutoRestart");
}
