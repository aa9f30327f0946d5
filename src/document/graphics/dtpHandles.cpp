/*
 * Lays out, measures and paints the frame and handles of one shape. CreateBlockHandles fills two
 * lists in shape millimetres, and the drag lines name their ends by index into the handle list, so
 * the two lists have to change together. Places become pixels only when a rectangle or line is
 * asked for. PaintSelectionBorder uses the places at rest, PaintDragBorder those being dragged.
 */
#include "document/graphics/dtpHandles.h"

#include "platform/text/Numbers.h"

#include <cmath>

using enum THitTestInfo;

void TdtpHandlePainter::CreateBlockHandles() {
  const float width = FShape.DocWidth(), height = FShape.DocHeight();
  const auto at = [](THitTestInfo hit, float x, float y) { return TdtpHandle{hit, {x, y}, {}, 0}; };
  // The corners run down the left side and up the right one; the drag lines below rely on their
  // indices 0 to 3.
  FHandles = {at(htLT, 0, 0), at(htLB, 0, height), at(htRB, width, height), at(htRT, width, 0)};
  // Beyond the right edge by 3 % of the width: a shape 100 mm wide has it at 103 mm, at half
  // height.
  if (FShape.AllowRotate()) FHandles.push_back(at(htRotate, width * 1.03F, height / 2));
  if (FShape.HasCropHandle()) FHandles.push_back(at(htCrop, std::trunc(width / 2), std::trunc(height / 2)));
  FDragLines = {{0, 1, htLeft}, {1, 2, htBottom}, {2, 3, htRight}, {3, 0, htTop}};
}

// The result is the reach from the middle to each side, not the whole width.
int TdtpHandlePainter::GetHandleSize(int index) const {
  const QImage* picture = FShape.CropHandlePicture();
  if (FHandles.at(static_cast<size_t>(index)).HitTest == htCrop && picture)
    return static_cast<int>(Round(picture->deviceIndependentSize().width() * 25.4 / 72));
  return 5;
}

QRect TdtpHandlePainter::GetHandleRect(int index) const {
  const QPointF middle = FShape.ShapeToScreen(FHandles.at(static_cast<size_t>(index)).Pos);
  const double size = GetHandleSize(index);
  // A middle at (100, 50) with size 5 gives the corner (95, 45) and the end (106, 56), thus 11 ×
  // 11 pixels with one in the middle.
  const QPoint corner = RoundPoint(middle - QPointF(size, size)),
               end = RoundPoint(middle + QPointF(size + 1, size + 1));
  return {corner, QSize(end.x() - corner.x(), end.y() - corner.y())};
}

void TdtpHandlePainter::PaintSelectionBorder(TCanvas& canvas) const {
  canvas.NoBrush();
  // The wide white line shows through the gaps of the dotted one. Handles come last so that they
  // cover the ends of the lines.
  canvas.SetPen({0xFFFFFF}, 3);
  PaintBorderLines(canvas);
  canvas.SetPen(FShape.HandleEdgeColor(), 1, Qt::DotLine);
  PaintBorderLines(canvas);
  for (size_t i = 0; i < FHandles.size(); ++i) PaintHandle(canvas, static_cast<int>(i));
}

void TdtpHandlePainter::PaintBorderLines(TCanvas& canvas) const {
  for (const TdtpDragLine& line : FDragLines)
    if (line.DrawWhenSelect)
      canvas.Line(RoundPoint(FShape.ShapeToScreen(FHandles.at(static_cast<size_t>(line.H1)).Pos)),
                  RoundPoint(FShape.ShapeToScreen(FHandles.at(static_cast<size_t>(line.H2)).Pos)));
}

void TdtpHandlePainter::PaintHandle(TCanvas& canvas, int index) const {
  const QRect rect = GetHandleRect(index);
  canvas.SetPen(FShape.HandleEdgeColor());
  canvas.SetBrush(FShape.HandleColor());
  switch (FHandles.at(static_cast<size_t>(index)).HitTest) {
    case htRotate:
      if (FShape.AllowRotate()) canvas.Ellipse(rect);
      break;
    case htCrop:
      // The picture keeps its own size and is centred in the rectangle; without one nothing is
      // painted.
      if (const QImage* picture = FShape.CropHandlePicture()) {
        const QSize size = picture->deviceIndependentSize().toSize();
        canvas.Painter().drawImage(rect.left() + rect.width() / 2 - size.width() / 2,
                                   rect.top() + rect.height() / 2 - size.height() / 2, *picture);
      }
      break;
    default:
      if (FShape.AllowResize()) canvas.Rectangle(rect);
  }
}

void TdtpHandlePainter::PaintDragBorder(TCanvas& canvas) const {
  canvas.NoBrush();
  // On a white line the dots can be seen on any ground.
  for (const auto& [color, style] :
       {std::pair(TColor{0xFFFFFF}, Qt::SolidLine), std::pair(FShape.HandleEdgeColor(), Qt::DotLine)}) {
    canvas.SetPen(color, 1, style);
    for (const TdtpDragLine& line : FDragLines)
      if (line.DrawWhenDrag)
        canvas.Line(RoundPoint(FShape.ShapeToScreen(FHandles.at(static_cast<size_t>(line.H1)).Drag)),
                    RoundPoint(FShape.ShapeToScreen(FHandles.at(static_cast<size_t>(line.H2)).Drag)));
  }
}
