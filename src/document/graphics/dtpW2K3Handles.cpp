/*
 * Gives the base painter another layout and look: eight handles around the shape and one above it
 * for turning. The base class still draws the lines and the drag outline from the lists filled
 * here.
 */
#include "document/graphics/dtpW2K3Handles.h"

using enum THitTestInfo;

void TdtpW2K3HandlePainter::CreateBlockHandles() {
  const float width = FShape.DocWidth(), height = FShape.DocHeight();
  const auto at = [](THitTestInfo hit, float x, float y) { return TdtpHandle{hit, {x, y}, {}, 0}; };
  // Clockwise from the left top: even indices up to 6 are corners, odd ones edge middles, and 8
  // stands 5 mm above the top edge.
  Handles() = {at(htLT, 0, 0),
               at(htTop, width / 2, 0),
               at(htRT, width, 0),
               at(htRight, width, height / 2),
               at(htRB, width, height),
               at(htBottom, width / 2, height),
               at(htLB, 0, height),
               at(htLeft, 0, height / 2),
               at(htRotate, width / 2, -5)};
  // The edges show only while dragging, the stalk from 1 to 8 only at rest.
  DragLines() = {{0, 2, htNone, false, true},
                 {2, 4, htNone, false, true},
                 {4, 6, htNone, false, true},
                 {6, 0, htNone, false, true},
                 {1, 8, htNone, FShape.AllowRotate(), false}};
}

void TdtpW2K3HandlePainter::PaintSelectionBorder(TCanvas& canvas) const {
  canvas.NoBrush();
  canvas.SetPen({0});
  PaintBorderLines(canvas);
  for (size_t i = 0; i < Handles().size(); ++i) PaintHandle(canvas, static_cast<int>(i));
}

void TdtpW2K3HandlePainter::PaintHandle(TCanvas& canvas, int index) const {
  const THitTestInfo hit = Handles().at(static_cast<size_t>(index)).HitTest;
  const bool turns = hit == htRotate;
  // The comparison relies on the order of THitTestInfo, where corners and edges lie between
  // htShape and htTop.
  if (turns ? !FShape.AllowRotate() : hit != htPoint && (hit < htShape || hit > htTop)) return;
  canvas.SetPen({0});
  canvas.SetBrush({turns ? 0x00FF00u : 0xFFFFFFu});
  canvas.Ellipse(GetHandleRect(index));
}
