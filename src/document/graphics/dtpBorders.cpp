/*
 * Places a frame around a shape in view pixels and draws it. Painting and bounds share
 * CreateCorners, so they cannot drift apart.
 */
#include "document/graphics/dtpBorders.h"

QPolygon TdtpBorderPainter::CreateCorners() const {
  const float right = FShape.DocWidth() + 1, bottom = FShape.DocHeight() + 1;
  QPolygon corners;
  for (const TFloatPoint corner : {TFloatPoint{-1, -1}, {-1, bottom}, {right, bottom}, {right, -1}})
    corners << RoundPoint(FShape.ShapeToScreen(corner));
  return corners;
}

void TdtpBorderPainter::PaintBorder(TCanvas& canvas) const {
  const QPolygon corners = CreateCorners();
  canvas.SetPen(FShape.HandleEdgeColor(), 1, Qt::DotLine);
  // The corners follow one another around the shape; the remainder leads the last one back to the
  // first.
  for (qsizetype i = 0; i < corners.size(); ++i) canvas.Line(corners[i], corners[(i + 1) % corners.size()]);
}

QRect TdtpBorderPainter::BoundsRect() const { return CreateCorners().boundingRect().adjusted(-1, -1, 1, 1); }
