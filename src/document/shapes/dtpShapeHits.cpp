#include "document/graphics/dtpUtil.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"

#include <algorithm>

namespace {

/// So close to a line between handles a click takes the line, in pixels.
constexpr double LineReach = 10;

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

THitTestInfo TdtpShape::GetHandleHitTestInfoAt(QPoint pos) {
  if (!FSelected || !GetInvalidationRect().contains(pos)) return THitTestInfo::htNone;
  FDragHandle = -1;
  const auto allowed = [this](THitTestInfo hit) {
    const bool resizes =
        (hit >= THitTestInfo::htLT && hit <= THitTestInfo::htTop) || hit == THitTestInfo::htPoint;
    return resizes && !FAllowResize ? THitTestInfo::htNone : hit;
  };
  const auto& handles = FHandles->Handles();
  THitTestInfo hit = THitTestInfo::htNone;
  for (size_t i = 0; i < handles.size() && hit == THitTestInfo::htNone; ++i) {
    if (!FHandles->GetHandleRect(static_cast<int>(i)).contains(pos)) continue;
    hit = allowed(handles[i].HitTest);
    if (hit != THitTestInfo::htNone) FDragHandle = static_cast<int>(i);
  }
  for (const TdtpDragLine& line : FHandles->DragLines()) {
    if (hit != THitTestInfo::htNone) break;
    const auto end = [&](int handle) {
      return RoundPoint(ShapeToScreen(handles[static_cast<size_t>(handle)].Pos));
    };
    if (LineDistanceSquared(pos, end(line.H1), end(line.H2)) < LineReach * LineReach)
      hit = allowed(line.HitTest);
  }
  if (hit == THitTestInfo::htRotate && !FAllowRotate) {
    FDragHandle = -1;
    return THitTestInfo::htNone;
  }
  return hit;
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
