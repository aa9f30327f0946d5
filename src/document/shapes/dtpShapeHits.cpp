#include "document/graphics/dtpUtil.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

/// So close to a line between handles a click takes the line, in pixels.
constexpr double LineReach = 10;

/// Of what is longer, its two sides leave the middle free anyway.
bool IsInnerHalf(double at, double length) {
  return length < 4 * LineReach && std::abs(at - length / 2) <= length / 4;
}

}  // namespace

QRect TdtpShape::BoundsRect() const { return RectOnScreen(CurbedRect()); }

QRect TdtpShape::RectOnScreen(const TFloatRect& part) const {
  QPolygonF corners;
  for (const QPointF corner : Corners(part)) corners << ShapeToScreen(dtpPoint(corner));
  const QRectF all = corners.boundingRect();
  const QPoint leftTop = RoundPoint(all.topLeft() - QPointF(0.5, 0.5));
  const QPoint rightBottom = RoundPoint(all.bottomRight() + QPointF(0.5, 0.5));
  return {leftTop, QSize(rightBottom.x() - leftTop.x(), rightBottom.y() - leftTop.y())};
}

QPolygon TdtpShape::CornersOnScreen(const TFloatRect& rect) const {
  QPolygon corners;
  for (const QPointF corner : Corners(rect)) corners << RoundPoint(ShapeToScreen(dtpPoint(corner)));
  return corners;
}

QRegion TdtpShape::BoundsRegion() const { return QRegion(CornersOnScreen(CurbedRect())); }

/// Without the region, which is slow to make for a large turned shape: every move of the mouse asks.
bool TdtpShape::IsInBounds(QPoint pos) const {
  return CornersOnScreen(CurbedRect()).containsPoint(pos, Qt::OddEvenFill);
}

QRegion TdtpShape::ShapeRegion() const { return QRegion(CornersOnScreen({0, 0, FDocWidth, FDocHeight})); }

THitTestInfo TdtpShape::GetHitTestInfoAt(QPoint pos) const {
  if (!IsInBounds(pos)) return THitTestInfo::htNone;
  if (FCacheDIB) return GetSmartHitInfoAt(pos);
  if (!FDocument) return THitTestInfo::htNone;
  const QRegion region = ShapeRegion();
  const auto isInside = [&](QPoint offset) { return region.contains(pos + offset); };
  if (std::ranges::any_of(FDocument->SmartHitPoints(), isInside)) return THitTestInfo::htShape;
  // A caption may reach out of its group, and is clicked there, too.
  const auto isHit = [pos](const auto& child) {
    return child->FVisible && child->GetHitTestInfoAt(pos) != THitTestInfo::htNone;
  };
  return FGrouped && std::ranges::any_of(FShapes, isHit) ? THitTestInfo::htShape : THitTestInfo::htNone;
}

/// What is nearly transparent in the finished picture is not hit.
THitTestInfo TdtpShape::GetSmartHitInfoAt(QPoint pos) const {
  const QPoint pixel = RoundPoint(ScreenToCache(pos));
  if (!CacheIsValid() || !FCacheDIB->Bounds().contains(pixel)) return THitTestInfo::htShape;
  if (!FDocument) return THitTestInfo::htNone;
  const auto isVisible = [&](QPoint offset) {
    const QPoint at = pixel + offset;
    return FCacheDIB->Bounds().contains(at) &&
           FCacheDIB->Pixel(at.x(), at.y()).Alpha() > FMasterAlpha * 50 / 255;
  };
  return std::ranges::any_of(FDocument->SmartHitPoints(), isVisible) ? THitTestInfo::htShape
                                                                     : THitTestInfo::htNone;
}

THitTestInfo TdtpShape::GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape) {
  shape = nullptr;
  if (!IsInBounds(pos)) return THitTestInfo::htNone;
  shape = this;
  if (FShapes.empty()) {
    const THitTestInfo hit = FCacheDIB ? GetSmartHitInfoAt(pos) : THitTestInfo::htShape;
    if (hit == THitTestInfo::htNone) shape = nullptr;
    return hit;
  }
  for (auto child = FShapes.rbegin(); child != FShapes.rend(); ++child) {
    TdtpShape* found = nullptr;
    const THitTestInfo hit = (*child)->GetHitTestInfoDblClickAt(pos, found);
    if (hit == THitTestInfo::htNone) continue;
    shape = found;
    return hit;
  }
  return THitTestInfo::htNone;
}

/// What is small would consist of handles and sides alone, with nothing left to move it by. So between two
/// sides that are near to each other, and between all corners, the inner half is its body.
THitTestInfo TdtpShape::GetHandleHitTestInfoAt(QPoint pos) {
  using enum THitTestInfo;
  if (!FSelected || !GetInvalidationRect().contains(pos)) return htNone;
  FDragHandle = -1;
  const QPointF place = ScreenToShape(pos) * ScreenDpm();
  const double width = FDocWidth * ScreenDpm(), height = FDocHeight * ScreenDpm();
  // The frame is drawn in whole pixels.
  const bool isInFrame = QRectF(0, 0, width, height).adjusted(-0.5, -0.5, 0.5, 0.5).contains(place);
  const bool isMidway = isInFrame && IsInnerHalf(place.x(), width),
             isHalfDown = isInFrame && IsInnerHalf(place.y(), height);
  const auto isOffered = [&](THitTestInfo kind) {
    // The round handle of a short text reaches over the side that widens it.
    if (kind == htRotate) return FAllowRotate && !isInFrame;
    if (kind == htShape || kind >= htCrop) return true;
    if (kind == htLeft || kind == htRight) return FAllowResize && !isMidway;
    if (kind == htTop || kind == htBottom) return FAllowResize && !isHalfDown;
    return FAllowResize && !(isMidway && isHalfDown);
  };

  THitTestInfo hit = htNone;
  double nearest = std::numeric_limits<double>::max();
  const auto& handles = FHandles->Handles();
  const auto middle = [&](int handle) {
    return RoundPoint(ShapeToScreen(handles[static_cast<size_t>(handle)].Pos));
  };
  const auto take = [&](THitTestInfo kind, double distance, int handle) {
    if (distance >= nearest || !isOffered(kind)) return;
    hit = kind;
    nearest = distance;
    FDragHandle = handle;
  };
  for (int i = 0; i < static_cast<int>(handles.size()); ++i)
    if (FHandles->GetHandleRect(i).contains(pos))
      take(handles[static_cast<size_t>(i)].HitTest, LineDistanceSquared(pos, middle(i), middle(i)), i);
  if (hit != htNone) return hit;
  nearest = LineReach * LineReach;
  for (const TdtpDragLine& side : FHandles->DragLines())
    take(side.HitTest, LineDistanceSquared(pos, middle(side.H1), middle(side.H2)), -1);
  const bool isBody = FAllowResize && (isMidway || isHalfDown);
  return hit == htNone && isBody ? htShape : hit;
}

QRect TdtpShape::GetInvalidationRect() {
  CreateHandles();
  QRect all = BoundsRect();
  if (FAllowSelect)
    for (size_t i = 0; i < FHandles->Handles().size(); ++i)
      // At double density half of a handle's edge lies outside its rectangle.
      all |= FHandles->GetHandleRect(static_cast<int>(i)).adjusted(-1, -1, 1, 1);
  return all;
}

void TdtpShape::CreateHandles() {
  if (!FHandles && FDocument) FHandles = FDocument->CreateHandlePainter(*this);
  if (!FHandles) FHandles = std::make_unique<TdtpHandlePainter>(*this);
  FHandles->CreateBlockHandles();
}

void TdtpShape::PaintSelectionBorder(TCanvas& canvas) {
  if (!FDocument || FDocument->IsDragging()) return;
  CreateHandles();
  FHandles->PaintSelectionBorder(canvas);
}

void TdtpShape::PaintDragBorder(TCanvas& canvas) {
  if (FDocument && FHandles) FHandles->PaintDragBorder(canvas);
}

void TdtpShape::PaintInsertBorder(TCanvas& canvas, const QRect& rect, TColor color) {
  canvas.SetPen(color, 1, Qt::DotLine);
  canvas.NoBrush();
  canvas.Rectangle(rect.normalized());
}
