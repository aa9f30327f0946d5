// The page, and what stands over it.

#include "document/view/dtpCursors.h"
#include "document/view/dtpDocumentView.h"
#include "document/view/dtpMouse.h"
#include "document/view/dtpPagePicture.h"

#include <QPaintEvent>
#include <QTimer>

namespace {
constexpr int RetryInterval = 50;  // milliseconds
}

void TdtpDocumentView::Repaint(TLayer layer) { Repaint(layer, viewport()->rect()); }

void TdtpDocumentView::Repaint(TLayer layer, const QRect& part) {
  if (layer == TLayer::Page) FPicture->Forget(part);
  viewport()->update(part);
}

void TdtpDocumentView::SetCropHandlePictures(QImage normal, QImage hover) {
  FCropHandle = std::move(normal);
  FCropHandleHover = std::move(hover);
  ShowCropHandle(FDocument->HitInfo() == THitTestInfo::htCrop);
  Repaint(TLayer::Overlay);
}

void TdtpDocumentView::ShowCropHandle(bool isUnderMouse) {
  const QImage& given = isUnderMouse ? FCropHandleHover : FCropHandle;
  const QImage* picture = given.isNull() ? &CropHandlePicture(isUnderMouse) : &given;
  if (picture == FDocument->CropHandlePicture()) return;
  FDocument->SetCropHandlePicture(picture);
  for (TdtpShape* shape : FDocument->SelectedShapes()) FDocument->InvalidateOverlay(*shape);
}

bool TdtpDocumentView::MayPaintPage() const {
  return !FDocument->IsPaintLocked() && !FDocument->IsLoading() && !FDocument->IsPrinting();
}

void TdtpDocumentView::paintEvent(QPaintEvent* event) {
  FPicture->SetSize(viewport()->size(), viewport()->devicePixelRatioF());
  if (MayPaintPage())
    FPicture->PaintMissing(event->region());
  else if (!FDocument->IsPaintLocked())
    QTimer::singleShot(RetryInterval, viewport(), [this] { viewport()->update(); });
  QPainter painter(viewport());
  painter.drawImage(0, 0, FPicture->Image());
  if (FDocument->GetCurrentPage() && !FDocument->IsLoading()) PaintOverlay(painter);
}

void TdtpDocumentView::PaintOverlay(QPainter& painter) {
  TCanvas canvas(painter);
  if (!FDocument->Settings().ReadOnly) {
    for (TdtpShape* shape : FDocument->SelectedShapes())
      if (shape->AllowSelect()) shape->PaintSelectionBorder(canvas);
    TdtpShape* edited = FDocument->Interaction.EditedShape;
    if (edited && !edited->Selected()) edited->PaintSelectionBorder(canvas);
  }
  PaintHelpLines(canvas);
  FMouse->PaintOutline(canvas);
}

void TdtpDocumentView::PaintHelpLines(TCanvas& canvas) {
  const TdtpPage& page = *FDocument->GetCurrentPage();
  const auto toPixels = [&page](QPointF point) { return RoundPoint(page.ShapeToScreen(dtpPoint(point))); };
  // Else they lie below the shapes, and the page has painted them.
  if (FDocument->Settings().GuidesVisible && FDocument->Settings().GuidesToFront)
    page.PageGuides().PaintAllGuides(canvas, toPixels);
  if (!AlignLine) return;
  canvas.SetPen(TColor::FromRgb(255, 0, 0));
  for (const LineObjRec& line : page.LineArray)
    if (line.Visible) canvas.Line(toPixels(line.LineBegin), toPixels(line.LineEnd));
}
