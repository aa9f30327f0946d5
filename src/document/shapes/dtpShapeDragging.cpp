/*
 * Works out what a drag makes of a shape and applies it within the limits. CalculateBounds turns
 * the mouse's way into a proposed place, size and angle (FDragPos, FDragSize, FDragAngle) and
 * moves only the handles' Drag points. AcceptDragBorder or AcceptDragBorderDrag then takes the
 * proposal over, so CalculateBounds must have run before. Edge pulls pass CanResize when proposed,
 * and acceptance passes both CanResize and CanMove.
 */
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

bool IsOneOf(THitTestInfo hit, std::initializer_list<THitTestInfo> kinds) {
  return std::ranges::find(kinds, hit) != kinds.end();
}
using enum THitTestInfo;
bool PullsLeft(THitTestInfo hit) { return IsOneOf(hit, {htLT, htLeft, htLB}); }
bool PullsRight(THitTestInfo hit) { return IsOneOf(hit, {htRT, htRight, htRB}); }
bool PullsTop(THitTestInfo hit) { return IsOneOf(hit, {htLT, htTop, htRT}); }
bool PullsBottom(THitTestInfo hit) { return IsOneOf(hit, {htLB, htBottom, htRB}); }

double Degrees(QPointF way) { return std::atan2(way.y(), way.x()) * 180 / std::numbers::pi; }

// Zero or less means no limit; when the two contradict each other, `most` wins because it comes
// last.
void Limit(float& value, float least, float most) {
  if (least > 0) value = std::max(value, least);
  if (most > 0) value = std::min(value, most);
}

}  // namespace

// Overwrites both arguments with the allowed size; false means that the present size was put back.
bool TdtpShape::CanResize(float& width, float& height) const {
  if (!FAllowResize) {
    width = FDocWidth;
    height = FDocHeight;
    return false;
  }
  if (FDocument && FDocument->IsDragging() && !IsMemo()) {
    // The mouse tells more exactly than the steps of the drag, which have been limited on their way.
    const QPointF way = DocToShapeMove(QPointF(FDocument->DragPosDoc()) - QPointF(FCurPos));
    // The way points from FCurPos, the mouse now, to DragPosDoc, hence the signs: with dx = 10 a
    // left pull makes an old width of 50 into 60, a right pull into 40.
    const float dx = static_cast<float>(way.x()), dy = static_cast<float>(way.y());
    const THitTestInfo hit = FDocument->HitInfo();
    if (PullsLeft(hit)) width = FOldSize.X + dx;
    if (PullsRight(hit)) width = FOldSize.X - dx;
    if (PullsTop(hit)) height = FOldSize.Y + dy;
    if (PullsBottom(hit)) height = FOldSize.Y - dy;
  }
  Limit(width, FConstraints.MinWidth, FConstraints.MaxWidth);
  Limit(height, FConstraints.MinHeight, FConstraints.MaxHeight);
  if (FMinDocHeight == 0) {
    width = std::max(width, SmallestSize);
    height = std::max(height, SmallestSize);
  }
  if (FPreserveAspect && FAspectRatio > 0) {
    // Without maxima the box only shrinks to the ratio: at ratio 2, 100 x 80 becomes 100 x 50, and
    // 100 x 40 becomes 80 x 40.
    const bool widthFollows =
        FAspectRatio > width / height ? FConstraints.MaxWidth > width : FConstraints.MaxHeight <= height;
    if (widthFollows)
      width = height * FAspectRatio;
    else
      height = width / FAspectRatio;
    if (FConstraints.MinWidth > width) {
      width = FConstraints.MinWidth;
      height = width / FAspectRatio;
    }
    if (FConstraints.MinHeight > height) {
      height = FConstraints.MinHeight;
      width = height * FAspectRatio;
    }
  }
  return true;
}

void TdtpShape::AdjustToConstraints() {
  float width = FDocWidth, height = FDocHeight;
  CanResize(width, height);
  DocResize(width, height);
}

// A shape that may not move keeps its place only while its size stays the same; a pull at the left
// or top edge still shifts the corner.
bool TdtpShape::CanMove(float& left, float& top, float width, float height) const {
  if (FAllowMove) return true;
  if (width == FDocWidth && height == FDocHeight) {
    left = FDocLeft;
    top = FDocTop;
  }
  return false;
}

void TdtpShape::AcceptDocBounds(float left, float top, float width, float height) {
  // Size first: CanMove compares the size that was allowed with the present one.
  CanResize(width, height);
  CanMove(left, top, width, height);
  SetDocBounds(left, top, width, height);
}

void TdtpShape::AcceptInsertBorder(const TFloatRect& rect) {
  // The border may be drawn in any direction: Left 50 and Right 20 give left 20, width 30.
  AcceptDocBounds(std::min(rect.Left, rect.Right), std::min(rect.Top, rect.Bottom), std::abs(rect.Width()),
                  std::abs(rect.Height()));
}

TdtpHandle* TdtpShape::HeldHandle() {
  const size_t index = static_cast<size_t>(FDragHandle);
  return FHandles && FDragHandle >= 0 && index < FHandles->Handles().size() ? &FHandles->Handles()[index]
                                                                            : nullptr;
}

void TdtpShape::CalculateBounds(QPointF move, bool snap, THitTestInfo hit) {
  if (FHandles)
    for (TdtpHandle& handle : FHandles->Handles()) handle.Drag = handle.Pos;
  TdtpHandle* dragged = HeldHandle();
  const QPointF way = DocToShapeMove(move);
  const QPointF middle(FDocWidth / 2, FDocHeight / 2);
  double dx = 0, dy = 0, scaleX = 1, scaleY = 1, turn = 0;

  if (IsMemo() && IsOneOf(hit, {htLT, htLB})) hit = htLeft;
  if (IsMemo() && IsOneOf(hit, {htRT, htRB})) hit = htRight;
  if (hit == htShape || (IsMemo() && IsOneOf(hit, {htTop, htBottom}))) {
    dx = way.x();
    dy = way.y();
  } else if (hit >= htLT && hit <= htTop) {
    double width = FOldSize.X, height = FOldSize.Y;
    if (PullsLeft(hit)) width = FDocWidth - way.x();
    if (PullsRight(hit)) width = FDocWidth + way.x();
    if (PullsTop(hit)) height = FDocHeight - way.y();
    if (PullsBottom(hit)) height = FDocHeight + way.y();
    if (FPreserveAspect && IsOneOf(hit, {htLeft, htRight}) && FOldSize.X > 0)
      height = FOldSize.Y * width / FOldSize.X;
    if (FPreserveAspect && IsOneOf(hit, {htTop, htBottom}) && FOldSize.Y > 0)
      width = FOldSize.X * height / FOldSize.Y;
    // Pulled past the opposite edge, a side would turn negative, so CanResize is given at least 1.
    float newWidth = static_cast<float>(std::max(width, 1.0)),
          newHeight = static_cast<float>(std::max(height, 1.0));
    CanResize(newWidth, newHeight);
    if (FDocWidth > 0) scaleX = newWidth / FDocWidth;
    if (FDocHeight > 0) scaleY = newHeight / FDocHeight;
    // A left or top pull keeps the opposite edge in place: 100 wide pulled to 120 gives dx = -20.
    if (PullsLeft(hit)) dx = FDocWidth - newWidth;
    if (PullsTop(hit)) dy = FDocHeight - newHeight;
    // Side handles pull only one edge, so a change in the other direction is split evenly: height
    // 40 to 60 gives dy = -10.
    if (IsOneOf(hit, {htLeft, htRight}) && !IsMemo()) dy = (FDocHeight - newHeight) / 2;
    if (IsOneOf(hit, {htTop, htBottom})) dx = (FDocWidth - newWidth) / 2;
  } else if (hit == htRotate && dragged) {
    // Y grows downwards, so old minus new counts counter-clockwise: from the right of the middle
    // (0) to above it (-90) is +90.
    turn = Degrees(QPointF(dragged->Pos) - middle) - Degrees(QPointF(dragged->Pos) + way - middle);
    const float step = FDocument ? FDocument->StepAngle() : 0;
    // `snap` reverses the document's setting: it frees a set step, or brings in 5 degrees where
    // none is set. At angle 10 a turn of 9 then becomes 10, giving 20.
    if (FDocument && (step > 0) != snap) {
      const double grid = step > 0 ? step : 5;
      turn = static_cast<double>(Round((FDocAngle + turn) / grid)) * grid - FDocAngle;
    }
  } else if (hit == htPoint && dragged) {
    dragged->Drag = dtpPoint(QPointF(dragged->Pos) + way);
  } else if (hit == htNone || hit > htPoint) {
    QPointF shift, scale(1, 1);
    CalculateCustomHittestBounds(hit, way, shift, scale);
    dx = shift.x(), dy = shift.y(), scaleX = scale.x(), scaleY = scale.y();
  }

  FDragSize = {static_cast<float>(scaleX * FDocWidth), static_cast<float>(scaleY * FDocHeight)};
  FDragAngle = static_cast<float>(FDocAngle + turn);
  FDragPos = dtpPoint(ShapeToParent({dx, dy}));
  TdtpTransform transform;
  transform.Scale(scaleX, scaleY);
  if (turn != 0) transform.Rotate(FDragSize.X / 2, FDragSize.Y / 2, -turn);
  transform.Translate(dx, dy);
  if (FHandles && hit >= htShape && hit <= htRotate)
    for (TdtpHandle& handle : FHandles->Handles()) handle.Drag = dtpPoint(transform.XFormP(handle.Pos));
}

void TdtpShape::AcceptDragBorderDrag() {
  CanResize(FDragSize.X, FDragSize.Y);
  CanMove(FDragPos.X, FDragPos.Y, FDragSize.X, FDragSize.Y);
  SetDocBoundsAndAngleDrag(FDragPos.X, FDragPos.Y, FDragSize.X, FDragSize.Y, FDocAngle);
  DocRotateDrag(FDragAngle);
}

void TdtpShape::AcceptDragBorder() {
  // FDragSize starts at zero, so nothing happens before a first proposal.
  if (FDragSize.X == 0 || FDragSize.Y == 0) return;
  AcceptDocBounds(FDragPos.X, FDragPos.Y, FDragSize.X, FDragSize.Y);
  // Turned last, so that the middle is that of the new rectangle.
  DocRotate(FDragAngle);
}
