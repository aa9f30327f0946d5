/*
 * Holds where a shape lies, how large it is and how far it is turned, and carries points between
 * the shape, its parent, the document and the screen. The single setters all end in
 * SetDocBoundsAndAngle, which repaints, reports the change and brackets it as one undo step; the
 * drag variant leaves these out. Both lay out the children of a group before the new size is
 * stored. FCos and FSin belong to FDocAngle and are set with it in StoreAngle; the conversions
 * rely on the three agreeing.
 */
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "foundation/core/LoggedObject.h"

#include <QScopeGuard>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

double Radians(double degrees) { return degrees * std::numbers::pi / 180; }

// Needs at least one point, because minmax on an empty range is undefined.
TFloatRect Around(const std::vector<QPointF>& points) {
  const auto [left, right] = std::ranges::minmax(points, {}, [](QPointF p) { return p.x(); });
  const auto [top, bottom] = std::ranges::minmax(points, {}, [](QPointF p) { return p.y(); });
  return {float(left.x()), float(top.y()), float(right.x()), float(bottom.y())};
}

TFloatRect United(const TFloatRect& a, const TFloatRect& b) {
  return {std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right),
          std::max(a.Bottom, b.Bottom)};
}

}  // namespace

void TdtpShape::SetDocLeft(float value) {
  if (value != FDocLeft) SetDocBounds(value, FDocTop, FDocWidth, FDocHeight);
}
void TdtpShape::SetDocTop(float value) {
  if (value != FDocTop) SetDocBounds(FDocLeft, value, FDocWidth, FDocHeight);
}
void TdtpShape::SetDocWidth(float value) {
  if (value != FDocWidth) SetDocBounds(FDocLeft, FDocTop, value, FDocHeight);
}
void TdtpShape::SetDocHeight(float value) {
  if (value != FDocHeight) SetDocBounds(FDocLeft, FDocTop, FDocWidth, value);
}

void TdtpShape::SetDocBounds(float left, float top, float width, float height) {
  SetDocBoundsAndAngle(left, top, width, height, FDocAngle);
}

void TdtpShape::SetDocBoundsAndAngle(float left, float top, float width, float height, float angle) {
  const bool moved = left != FDocLeft || top != FDocTop, resized = width != FDocWidth || height != FDocHeight;
  if (!moved && !resized && angle == FDocAngle) return;
  Invalidate();
  // Must come before SetDocSize: the layout reads FDocWidth and FDocHeight as the old size and
  // gets the new one as arguments.
  if (FGrouped && resized) LayOutChildren(width, height, false);
  AsOneUndoStep(FDocument, [&] {
    if (moved) SetDocPosition(left, top);
    if (resized) SetDocSize(width, height);
    if (angle != FDocAngle) SetDocAngle(angle);
  });
  Invalidate();
  Changed();
  // Comes last, so that a handler finds the new bounds in place.
  if (resized && OnResize) OnResize(*this);
}

void TdtpShape::SetDocBoundsAndAngleDrag(float left, float top, float width, float height, float angle) {
  const bool resized = width != FDocWidth || height != FDocHeight;
  if (FGrouped && resized) LayOutChildren(width, height, true);
  if (resized) SetDocSize(width, height);
  SetDocPosition(left, top);  // texts grow around their middle, but a pulled side leaves the other in place
  if (angle != FDocAngle) SetDocAngle(angle);
}

/// A child that fails does not keep the shape itself from taking its new size.
void TdtpShape::LayOutChildren(float width, float height, bool isDrag) try {
  for (const auto& child : FShapes) {
    const float angle = child->FDocAngle;
    // Places are worked out for the unturned rectangle. SetDocAngle leaves the origin alone, so
    // the guard later turns the child back around the corner it was given here, even if the layout
    // throws.
    child->SetDocAngle(0);
    const auto turnBack = qScopeGuard([&] { child->SetDocAngle(angle); });
    const TShapePlace place =
        AnchoredPlace({child->FDocLeft, child->FDocTop, child->FDocWidth, child->FDocHeight},
                      isDrag ? TShapeAnchors(saDefault) : child->FAnchors, {FDocWidth, FDocHeight},
                      {width, height}, FAllowResize);
    // The child stands at angle 0 for the moment, so passing 0 leaves the angle to the guard.
    if (isDrag)
      child->SetDocBoundsAndAngleDrag(place.Left, place.Top, place.Width, place.Height, 0);
    else
      child->SetDocBounds(place.Left, place.Top, place.Width, place.Height);
    // One pair of locks is enough, and the child is then centred in both directions.
    const TShapeAnchors across = saLeftLock | saRightLock, down = saTopLock | saBottomLock;
    // Held on both sides, but some children choose their size themselves.
    if ((child->FAnchors & across) == across || (child->FAnchors & down) == down)
      child->SetDocCenter(place.Left + place.Width / 2, place.Top + place.Height / 2);
  }
} catch (const std::exception& error) {
  // The loop ends at the child that failed: those after it keep their old places, while the caller
  // carries on.
  LogExceptAction(ClassName(), "LayOutChildren", error, eaRemoved, FName, llWarn);
}

// Stores the size and nothing more. For a group, the children have to be laid out beforehand.
void TdtpShape::SetDocSize(float width, float height) {
  if (width == FDocWidth && height == FDocHeight) return;
  FDocWidth = width;
  FDocHeight = height;
  MustRegenerate();
}

// Turns around the origin, so the middle wanders; DocRotate keeps the middle. The parent is
// regenerated rather than the shape, whose own cache holds it unturned.
void TdtpShape::SetDocAngle(float value) {
  if (value == FDocAngle) return;
  StoreAngle(value);
  if (FParent) FParent->MustRegenerate();
}

void TdtpShape::StoreAngle(float value) {
  // Brings any angle into one turn: -90 gives a floor of -1 and becomes 270, 450 gives 1 and
  // becomes 90.
  FDocAngle = value - std::floor(value / 360) * 360;
  FCos = std::cos(Radians(FDocAngle));
  FSin = std::sin(Radians(FDocAngle));
}

/// Where the origin must lie for the middle to stay where it is.
TFloatPoint TdtpShape::OriginTurnedTo(float angle) const {
  // Subtracts the turned half size from the middle. A shape of 100 by 40 at 0, 0 has its middle at
  // 50, 20; for 90 degrees the turned half size is 20, -50, and the origin becomes 30, 70.
  const double c = std::cos(Radians(angle)), s = std::sin(Radians(angle)), x = FDocWidth / 2,
               y = FDocHeight / 2;
  return dtpPoint(ShapeToParent({x, y}) - QPointF(c * x + s * y, c * y - s * x));
}

void TdtpShape::DocRotate(float angle) {
  if (angle == FDocAngle) return;
  const TFloatPoint origin = OriginTurnedTo(angle);
  SetDocBoundsAndAngle(origin.X, origin.Y, FDocWidth, FDocHeight, angle);
}

void TdtpShape::DocRotateDrag(float angle) {
  if (angle == FDocAngle) return;
  const TFloatPoint origin = OriginTurnedTo(angle);
  SetDocBoundsAndAngleDrag(origin.X, origin.Y, FDocWidth, FDocHeight, angle);
}

void TdtpShape::Grow(float dx, float dy) {
  SetDocBounds(FDocLeft - dx, FDocTop - dy, FDocWidth + 2 * dx, FDocHeight + 2 * dy);
}

// Goes by the size the shape has now, not by one it was asked to take, which is why LayOutChildren
// can use it for children that pick their own size.
void TdtpShape::SetDocCenter(float x, float y) {
  SetLeft(x - (Right() - Left()) / 2);
  SetTop(y - (Bottom() - Top()) / 2);
}

void TdtpShape::FindFittingBounds() {
  if (FShapes.empty()) return;
  const TFloatRect all = GetUnionRect();
  // With the shape at 0 and children that span 30 to 80, they move by -30 and the shape then takes
  // left 30 and width 50.
  const float dx = FDocLeft - all.Left, dy = FDocTop - all.Top;
  for (const auto& child : FShapes) child->DocMove(child->FDocLeft + dx, child->FDocTop + dy);
  // As a group, the shape would lay out its children again for the new size and spoil the places
  // they have just been given.
  SetGrouped(false);
  {
    const auto regroup = qScopeGuard([this] { SetGrouped(true); });
    AcceptDocBounds(all.Left, all.Top, all.Width(), all.Height());
  }
  // Has to wait for the new bounds, since the ratio is taken from the current width and height.
  if (std::ranges::any_of(FShapes, [](const auto& child) { return child->FPreserveAspect; }))
    FixAspectRatio();
  for (const auto& child : FShapes) {
    child->SetSelected(false);
    child->SetAllowSelect(false);
  }
}

// Goes around the rectangle from neighbour to neighbour; CornersOnScreen makes a polygon of it,
// whose sides would otherwise cross.
std::vector<QPointF> TdtpShape::Corners(const TFloatRect& rect) const {
  return {{rect.Left, rect.Top}, {rect.Left, rect.Bottom}, {rect.Right, rect.Bottom}, {rect.Right, rect.Top}};
}

TFloatRect TdtpShape::CurbedRect() const {
  return {-FCurbs.Left, -FCurbs.Top, FDocWidth + FCurbs.Right, FDocHeight + FCurbs.Bottom};
}

// The upright box around the turned corners: 100 by 40 at 90 degrees gives a box 40 wide and 100
// high.
TFloatRect TdtpShape::ParentRect(bool includeCurbs) const {
  std::vector<QPointF> corners =
      Corners(includeCurbs ? CurbedRect() : TFloatRect{0, 0, FDocWidth, FDocHeight});
  for (QPointF& corner : corners) corner = ShapeToParent(corner);
  return Around(corners);
}

TFloatRect TdtpShape::GetUnionRect() const {
  if (FShapes.empty()) return {};
  // Starts from a real child, because an empty rectangle would pull the point 0, 0 into the union.
  TFloatRect all = FShapes.front()->ParentRect(false);
  for (const auto& child : FShapes) all = United(all, child->ParentRect(false));
  return all;
}

void TdtpShape::SetCurbSizes(float left, float top, float right, float bottom) {
  FStoredCurbs = {left, top, right, bottom};
  CheckCurbs();
  MustRegenerate();
}

void TdtpShape::ValidateCurbSizes(TFloatRect& curbs) const {
  // The finished bitmap is mirrored together with its curbs, so unequal ones would shift the shape
  // inside it. Left 2 and right 5 become 5 on both sides.
  if (FMirrored) curbs.Left = curbs.Right = std::max(curbs.Left, curbs.Right);
  if (FFlipped) curbs.Top = curbs.Bottom = std::max(curbs.Top, curbs.Bottom);
}

void TdtpShape::CheckCurbs() {
  // Starts again from the sizes that were asked for, so curbs widened for a child can shrink once
  // it no longer needs them.
  FCurbs = FStoredCurbs;
  if (FGrouped)
    for (const auto& child : FShapes) {
      if (!child->FVisible) continue;
      // Texts choose their size themselves, and may so reach out of their group.
      const TFloatRect reach = child->ParentRect(true), &own = child->FCurbs;
      // The largest curb of the child counts for every side, whichever way it is turned. In a
      // group 100 wide, a child reaching from -4 to 110 with a largest curb of 3 asks for 4 on the
      // left and 10 on the right.
      const float most = std::max({own.Left, own.Top, own.Right, own.Bottom});
      FCurbs = {std::max({FCurbs.Left, most, -reach.Left}), std::max({FCurbs.Top, most, -reach.Top}),
                std::max({FCurbs.Right, most, reach.Right - FDocWidth}),
                std::max({FCurbs.Bottom, most, reach.Bottom - FDocHeight})};
    }
  ValidateCurbSizes(FCurbs);
}

// With y pointing down, a positive angle turns counterclockwise. ParentToShape undoes exactly
// this, so the signs in both must change together.
QPointF TdtpShape::ShapeToParent(QPointF p) const {
  return {FCos * p.x() + FSin * p.y() + FDocLeft, FCos * p.y() - FSin * p.x() + FDocTop};
}
QPointF TdtpShape::ParentToShape(QPointF p) const {
  const QPointF q = p - QPointF(FDocLeft, FDocTop);
  return {FCos * q.x() - FSin * q.y(), FSin * q.x() + FCos * q.y()};
}
QPointF TdtpShape::ShapeToDoc(QPointF point) const {
  return FParent ? FParent->ShapeToDoc(ShapeToParent(point)) : ShapeToParent(point);
}
QPointF TdtpShape::DocToShape(QPointF point) const {
  return ParentToShape(FParent ? FParent->DocToShape(point) : point);
}
// A move has a direction but no place, so no origin is subtracted. In a shape turned by 90
// degrees, a move of 10, 0 becomes 0, 10.
QPointF TdtpShape::DocToShapeMove(QPointF move) const {
  const QPointF m = FParent ? FParent->DocToShapeMove(move) : move;
  return {FCos * m.x() - FSin * m.y(), FSin * m.x() + FCos * m.y()};
}

QPointF TdtpShape::ShapeToScreen(TFloatPoint point) const {
  const QPointF p = ShapeToDoc(point);
  return FDocument ? FDocument->DocToScreen(p) : p * ScreenDpm();
}
QPointF TdtpShape::ScreenToShape(QPointF point) const {
  return DocToShape(FDocument ? FDocument->ScreenToDoc(point) : point / ScreenDpm());
}
float TdtpShape::ScreenDpm() const { return FDocument ? FDocument->ScreenDpm() : 5.905512F; }

TFloatPoint TdtpShape::AdjustToGrid(TFloatPoint point) const {
  if (!FParent) return point;
  return dtpPoint(ParentToShape(FParent->AdjustToGrid(dtpPoint(ShapeToParent(point)))));
}
