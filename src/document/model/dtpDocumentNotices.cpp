// What shapes tell their document, and what it tells its view and its host.

#include "document/model/dtpDocument.h"
#include "foundation/core/ILogger.h"

#include <QPainter>

namespace {

// Passes what shapes report on to the host's optional handlers and to the view, either of which
// may be absent. While updates are nested, shape, selection and focus changes only set flags, and
// the outermost EndUpdate reports each kind once; the other notices go out at once. Working and
// printing keep nesting counts of their own. Interaction holds the dragged and edited shapes,
// which must be let go before a shape is destroyed. Repaint requests follow a shape's parents up
// to its root to learn whether it lies on the current page.
const TdtpShape* RootOf(const TdtpShape& shape) {
  const TdtpShape* root = &shape;
  while (root->Parent()) root = root->Parent();
  return root;
}

}  // namespace

void TdtpDocument::EndUpdate() {
  --FUpdateNestCount;
  if (FUpdateNestCount < 0) throw std::logic_error("EndUpdate called more often than BeginUpdate");
  if (FUpdateNestCount > 0) return;
  // Each flag is cleared before its handler runs, so a handler that opens an update of its own
  // does not set off the same notice again. Three changed shapes give one call with null, which
  // names no single shape.
  if (std::exchange(FMustCallShapeChanged, false) && OnShapeChanged) OnShapeChanged(nullptr);
  if (std::exchange(FMustCallSelectionChanged, false) && OnSelectionChanged) OnSelectionChanged();
  // Reports the shape focused now, not the one passed when the notice was held back.
  if (std::exchange(FMustCallFocusShape, false) && OnFocusShape) OnFocusShape(GetFocusedShape());
}

void TdtpDocument::CheckNotWorking() const {
  if (IsWorking()) throw EDocumentWorking();
}

void TdtpDocument::BeginWorking(Qt::CursorShape cursor) {
  // Only the outermost call sets the cursor; nested ones keep it, and the last EndWorking takes it
  // back.
  if (FWorkingCount++ == 0) SetCursor(cursor);
}

void TdtpDocument::EndWorking() {
  if (--FWorkingCount == 0 && FView) FView->ShowCursor(std::nullopt);
}

void TdtpDocument::EndPrinting() {
  if (--FPrintNestCount < 0) throw std::logic_error("EndPrinting called more often than BeginPrinting");
}

void TdtpDocument::DoProgress(TdtpProgressType type, int count, int total, double part) {
  FProgressCount = count;
  FProgressTotal = total;
  if (OnProgress) OnProgress(type, count, total, part);
}

void TdtpDocument::DoPrintProgress(double partOfPage) {
  // Without a total there is nothing to divide by. Halfway through page 2 of 4 gives (2 - 1 + 0.5)
  // / 4 = 0.375.
  if (FProgressTotal > 0)
    DoProgress(ptPrint, FProgressCount, FProgressTotal, (FProgressCount - 1 + partOfPage) / FProgressTotal);
}

void TdtpDocument::DoPageChanged(TdtpPage* page) {
  if (OnPageChanged) OnPageChanged(page);
}

void TdtpDocument::DoShapeListChanged() {
  if (OnShapeListChanged) OnShapeListChanged();
}

void TdtpDocument::DoShapeChanged(TdtpShape& shape) {
  // Set at once, even when the notice itself has to wait for EndUpdate.
  SetModified(true);
  if (FUpdateNestCount > 0)
    FMustCallShapeChanged = true;
  else if (OnShapeChanged)
    OnShapeChanged(&shape);
}

void TdtpDocument::DoSelectionChanged() {
  if (FUpdateNestCount > 0)
    FMustCallSelectionChanged = true;
  else if (OnSelectionChanged)
    OnSelectionChanged();
}

void TdtpDocument::DoFocusShape(TdtpShape* shape) {
  if (FUpdateNestCount > 0)
    FMustCallFocusShape = true;
  else if (OnFocusShape)
    OnFocusShape(shape);
}

/// With all that lies in it: a text inside a group may be the one that is being edited.
void TdtpDocument::Forget(const TdtpShape& shape) {
  // True for the shape itself and for whatever lies in it at any depth; null gives false.
  const auto goes = [&shape](const TdtpShape* other) {
    while (other && other != &shape) other = other->Parent();
    return other != nullptr;
  };
  if (goes(Interaction.DraggedShape)) Interaction.DraggedShape = nullptr;
  if (goes(Interaction.EditedShape)) {
    // Dropped without DoEditClose, so neither the host nor the shape is told that editing closed.
    SetEditedShape(nullptr);
    if (Interaction.State == vsEdit) Interaction.State = vsNone;
  }
  if (FFocusedShape == &shape) SetFocusedShape(nullptr);
}

void TdtpDocument::DoShapeDestroy(TdtpShape& shape) {
  // Comes first, so that the host's handler no longer finds the shape as the dragged, edited or
  // focused one.
  Forget(shape);
  if (OnShapeDestroy) OnShapeDestroy(&shape);
}

void TdtpDocument::SetEditedShape(TdtpShape* value) {
  // The exchange yields the former shape, so the view hears only of a real change.
  if (std::exchange(Interaction.EditedShape, value) != value && FView) FView->EditingChanged();
}

void TdtpDocument::DoEditStart(TdtpShape* shape) {
  // Whatever is under way is cancelled before the new shape is entered, while Interaction still
  // describes the old state.
  if (Interaction.State != vsNone && FView) FView->CancelInteraction();
  SetEditedShape(shape);
  if (!shape) return;
  Interaction.State = vsEdit;
  shape->Edit();
  // Edit may have ended the editing itself, in which case the host is not told of a start.
  if (Interaction.EditedShape && OnShapeEditStart) OnShapeEditStart(shape);
}

void TdtpDocument::DoEditClose(bool accept) {
  if (Interaction.State == vsEdit) Interaction.State = vsNone;
  TdtpShape* shape = Interaction.EditedShape;
  if (!shape) return;
  // State and shape are both cleared before the calls below, so a handler that closes again finds
  // nothing to close. The local pointer keeps the shape for them, and the host hears before the
  // shape gets the accept flag.
  SetEditedShape(nullptr);
  if (OnShapeEditClosed) OnShapeEditClosed(shape);
  shape->DoEditClose(accept);
  Repaint();
}

void TdtpDocument::DoMarkedReplaced() {
  if (OnMarkedReplaced) OnMarkedReplaced();
}

void TdtpDocument::LocateFilename(QString& name) const {
  if (OnLocateFilename) OnLocateFilename(name);
}

void TdtpDocument::DoShapeLoadAdditionalInfo(TdtpShape& shape, TXmlNode node) {
  if (OnShapeLoadAdditionalInfo) OnShapeLoadAdditionalInfo(shape, node);
}

void TdtpDocument::DoShapeSaveAdditionalInfo(TdtpShape& shape, TXmlNode node) {
  if (OnShapeSaveAdditionalInfo) OnShapeSaveAdditionalInfo(shape, node);
}

void TdtpDocument::DoLoadError(TdtpShape& parent, const QString& reason) {
  if (OnLoadError) OnLoadError(parent, reason);
}

bool TdtpDocument::DrawQualityIndicator(TdtpShape& shape, TBitmap32& image, QRect& place, int quality) {
  if (!OnDrawQualityIndicator) return false;
  QImage pixels = image.AsImage();
  QPainter painter(&pixels);
  TCanvas canvas(painter);
  return OnDrawQualityIndicator(shape, canvas, place, quality);
}

void TdtpDocument::DoPictureMissing(TdtpShape& shape, const QString& file) {
  if (OnPictureMissing) OnPictureMissing(shape, file);
}

void TdtpDocument::DoDebugOut(const TdtpShape& sender, TWarnStyle style, const QString& message) {
  const auto logger = TDefaultLogger::GetInstance();
  if (style == TWarnStyle::wsWarn || style == TWarnStyle::wsFail)
    logger->Warn(sender.ClassName(), message);
  else
    logger->Info(sender.ClassName(), message);
}

void TdtpDocument::OnEditEmoticonsInClipboard(const QByteArray& text) {
  if (OnEditEmoticons) OnEditEmoticons(text);
}

void TdtpDocument::SetFocus() {
  if (FView) FView->TakeFocus();
}

void TdtpDocument::SetCursor(Qt::CursorShape cursor) {
  if (FView) FView->ShowCursor(cursor);
}

// Repainting.
// -------------------------------------------------------------------------------------------------

bool TdtpDocument::IsOnCurrentPage(const TdtpShape& shape) const { return RootOf(shape) == GetCurrentPage(); }

void TdtpDocument::DoPictureBack(TdtpShape& shape) {
  // The thumbnail is marked on whichever page holds the shape, even one not in view, while the
  // repaint below reaches only the current page.
  for (const auto& page : FPages)
    if (page.get() == RootOf(shape)) page->SetIsThumbnailModified(true);
  InvalidateShape(shape);
}

void TdtpDocument::InvalidateShape(TdtpShape& shape) {
  // Nothing is asked for while loading, which the two methods below do not check.
  if (FView && !IsLoading() && IsOnCurrentPage(shape))
    FView->Repaint(TLayer::Page, shape.GetInvalidationRect());
}

void TdtpDocument::InvalidateShapePart(TdtpShape& shape, const TFloatRect& part) {
  if (FView && IsOnCurrentPage(shape)) FView->Repaint(TLayer::Page, shape.RectOnScreen(part));
}

void TdtpDocument::InvalidateOverlay(TdtpShape& shape) {
  if (FView && IsOnCurrentPage(shape)) FView->Repaint(TLayer::Overlay, shape.GetInvalidationRect());
}
