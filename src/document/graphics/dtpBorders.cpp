#include "document/graphics/dtpBorders.h"

void TdtpBorderPainter::PaintBorder(TCanvas& canvas) const {
  const float right = FShape.DocWidth() + 1, bottom = FShape.DocHeight() + 1;
  const TFloatPoint corners[] = {{-1, -1}, {-1, bottom}, {right, bottom}, {right, -1}, {-1, -1}};
  canvas.SetPen(FShape.HandleEdgeColor(), 1, Qt::DotLine);
  for (int i = 0; i < 4; ++i)
    canvas.Line(RoundPoint(FShape.ShapeToScreen(corners[i])),
                RoundPoint(FShape.ShapeToScreen(corners[i + 1])));
}
