// How a new shape waits for its place, and the outlines that the mouse draws.

#include "document/drawn/dtpFreehandShape.h"
#include "document/view/dtpMouse.h"

#include <algorithm>
#include <cmath>

using enum THitTestInfo;

void TdtpMouse::DoInsertShape(std::unique_ptr<TdtpShape> shape, TdtpInsertModeType mode) {
  Document().CheckNotWorking();
  Document().DoEditClose(true);
  Cancel();
  if (!shape) return;
  FInsertShape = std::move(shape);
  FInsertMode = mode;
  Document().ClearSelection();
  Now().State = vsBeforeInsert;
  if (FView.OnShapeInsertStart) FView.OnShapeInsertStart(FInsertShape.get());
}

void TdtpMouse::DoInsertClose(bool accept) {
  TdtpInteraction& now = Now();
  if (now.State == vsInsert || now.State == vsBeforeInsert) {
    RepaintOutline();
    now.State = vsNone;
  }
  now.DraggedShape = nullptr;
  now.HitInfo = htNone;
  if (!FInsertShape) return;
  if (!accept || !Document().GetCurrentPage()) {
    if (FView.OnShapeInsertClosed) FView.OnShapeInsertClosed(nullptr);
    Document().DoShapeDestroy(*FInsertShape);
    FInsertShape.reset();
    return;
  }
  AcceptInsertBorder();
  TdtpShape& shape = *FInsertShape;
  Document().ShapeAdd(std::move(FInsertShape));
  if (FView.OnShapeInsertClosed) FView.OnShapeInsertClosed(&shape);
  const TdtpPage* page = Document().GetCurrentPage();
  if (!page || page->ShapeIndexOf(&shape) < 0) return;  // the host has taken it away again
  shape.Regenerate();
  shape.SetSelected(true);
  if (dynamic_cast<TdtpFreehandShape*>(&shape)) Document().DoEditStart(&shape);
}

void TdtpMouse::AcceptInsertBorder() {
  const TdtpPage& page = *Document().GetCurrentPage();
  const TFloatPoint way = Now().DragDeltaDoc;
  const float left = Now().DragPosDoc.X - page.DocLeft(), top = Now().DragPosDoc.Y - page.DocTop();
  const bool isDrawn = way != TFloatPoint{};
  FInsertShape->AcceptInsertBorder({left, top, left + (isDrawn ? way.X : FInsertShape->DocWidth()),
                                    top + (isDrawn ? way.Y : FInsertShape->DocHeight())});
}

/// What the new shape will fill; its width and height are negative when the mouse went that way.
QRect TdtpMouse::InsertRect() const {
  QRect rect = Document().GetScreenRect(Now().DragPosDoc, Now().DragDeltaDoc);
  const float width = FInsertShape->DocWidth(), height = FInsertShape->DocHeight();
  if (!FInsertShape->PreserveAspect() || !(width > 0 && height > 0)) return rect;
  const double scale =
      std::min(std::abs(rect.width() / double(width)), std::abs(rect.height() / double(height)));
  const auto length = [scale](int drawn, float own) {
    return static_cast<int>(std::copysign(std::nearbyint(scale * own), drawn));
  };
  rect.setSize({length(rect.width(), width), length(rect.height(), height)});
  return rect;
}

void TdtpMouse::RepaintOutline() {
  const QRect now =
      Document().GetScreenRect(Now().DragPosDoc, Now().DragDeltaDoc).normalized().adjusted(-2, -2, 2, 2);
  FView.Repaint(TLayer::Overlay, std::exchange(FOutline, now) | now);
}

/// White dots with black ones beside them show on every ground.
void TdtpMouse::PaintOutline(TCanvas& canvas) const {
  const bool isInserting = Now().State == vsInsert;
  if (!isInserting && Now().State != vsSelect) return;
  for (const auto& [shift, color] :
       {std::pair(1, Document().HandleEdgeColor()), std::pair(0, Document().HandleColor())}) {
    canvas.Painter().translate(shift, shift);
    if (isInserting) {
      FInsertShape->PaintInsertBorder(canvas, InsertRect(), color);
    } else {
      canvas.SetPen(color, 1, Qt::DotLine);
      canvas.NoBrush();
      canvas.Rectangle(Document().GetScreenRect(Now().DragPosDoc, Now().DragDeltaDoc).normalized());
    }
    canvas.Painter().translate(-shift, -shift);
  }
}
