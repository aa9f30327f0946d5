/*
 * Sets the plain properties of a shape along with its selection, modified and aspect state. A
 * setter typically returns early when nothing changes, then stores the value and calls Changed,
 * adding a repaint or a regeneration where the picture depends on it. Selection and modified state
 * are also passed on to the document, if there is one.
 */
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "foundation/core/LoggedObject.h"

void TdtpShape::SetName(const QString& value) {
  if (FName == value) return;
  FName = value;
  Changed();
}

void TdtpShape::SetTag(int value) {
  if (FTag == value) return;
  FTag = value;
  Changed();
}

void TdtpShape::SetTagVariant(const QString& value) {
  if (FTagVariant == value) return;
  FTagVariant = value;
  try {
    Changed();
  } catch (const std::exception& error) {
    // The new value stays stored even when reporting the change fails.
    LogExceptAction(ClassName(), "SetTagVariant", error, eaRemoved, value, llWarn);
  }
}

void TdtpShape::SetAnchors(TShapeAnchors value) {
  if (FAnchors == value) return;
  FAnchors = value;
  Changed();
}

bool TdtpShape::ShowHint() const { return FParentShowHint && FDocument ? FDocument->ShowHint() : FShowHint; }

void TdtpShape::SetShowHint(bool value) {
  if (FShowHint == value) return;
  FShowHint = value;
  // From now on the shape's own value counts, no longer the document's.
  FParentShowHint = false;
}

void TdtpShape::SetVisible(bool value) {
  if (FVisible == value) return;
  // Showing the shape again does not bring the selection back.
  if (!value) SetSelected(false);
  FVisible = value;
  Invalidate();
  Changed();
}

void TdtpShape::SetMasterAlpha(int value) {
  if (FMasterAlpha == value) return;
  FMasterAlpha = value;
  // A repaint is enough, because RenderShapeCached applies the alpha while drawing and not in the
  // cache.
  Invalidate();
  Changed();
}

void TdtpShape::SetMirrored(bool value) {
  if (FMirrored == value) return;
  FMirrored = value;
  // A mirrored picture leans the other way, so 30 degrees become 330, around the same middle. The
  // cache must be made anew, as mirroring is part of it.
  DocRotate(-FDocAngle);
  Regenerate();
  Changed();
}

void TdtpShape::SetFlipped(bool value) {
  if (FFlipped == value) return;
  FFlipped = value;
  DocRotate(-FDocAngle);
  Regenerate();
  Changed();
}

void TdtpShape::SetSelected(bool value) {
  if (FSelected == value || (value && !FAllowSelect)) return;
  FSelected = value;
  if (!FDocument) return;
  FDocument->DoSelectionChanged();
  FDocument->InvalidateOverlay(*this);
}

void TdtpShape::SetAllowSelect(bool value) {
  if (FAllowSelect == value) return;
  // GetInvalidationRect counts the handles only while FAllowSelect is set, so the area before the
  // change and the one after it can differ.
  Invalidate();
  FAllowSelect = value;
  Invalidate();
}

void TdtpShape::SetModified(bool value) {
  // Clearing runs down to the children, setting runs up to the parents and the document. The
  // latter happens even if the flag was set already, as those above may have been cleared since.
  if (FModified != value) {
    FModified = value;
    if (!value)
      for (const auto& shape : FShapes) shape->SetModified(false);
  }
  if (!value) return;
  if (FParent) FParent->SetModified(true);
  if (FDocument) FDocument->SetModified(true);
}

void TdtpShape::SetGrouped(bool value) {
  if (FGrouped == value) return;
  FGrouped = value;
  Refresh();
}

void TdtpShape::SetPreserveAspect(bool value) {
  if (FPreserveAspect == value) return;
  if (value) FixAspectRatio();
  FPreserveAspect = value;
}

void TdtpShape::FixAspectRatio() {
  FPreserveAspect = true;
  // A shape without height keeps its former ratio instead of dividing by zero.
  if (FDocHeight != 0) FAspectRatio = FDocWidth / FDocHeight;
}

bool TdtpShape::IsEditing() const { return FDocument && FDocument->EditedShape() == this; }

void TdtpShape::DoDblClick() {
  if (OnDblClick) OnDblClick(*this);
}

void TdtpShape::Edit() {
  DoDblClick();
  if (FDocument) FDocument->DoEditClose(false);
}

TColor TdtpShape::HandleColor() const { return FDocument ? FDocument->HandleColor() : TColor(); }
TColor TdtpShape::HandleEdgeColor() const { return FDocument ? FDocument->HandleEdgeColor() : TColor(); }
const QImage* TdtpShape::CropHandlePicture() const {
  return FDocument ? FDocument->CropHandlePicture() : nullptr;
}
