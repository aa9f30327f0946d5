/*
 * Moves shapes between the page and the group while keeping their order. Group collects the
 * selected ones and then fits its bounds; Ungroup converts each child's place and angle before
 * handing it to the parent.
 */
#include "document/drawn/dtpGroupShape.h"

#include "document/shapes/ShapeHost.h"

void TdtpGroupShape::Group() {
  TdtpShape* page = FDocument ? FDocument->CurrentPageShape() : nullptr;
  if (!page) return;
  // Running backwards and inserting at 0 keeps the order, and an extraction leaves the lower
  // indices valid.
  for (int i = page->GetShapeCount() - 1; i >= 0; --i) {
    TdtpShape* shape = page->GetShapes(i);
    if (shape != this && shape->Selected()) ShapeInsert(0, page->ShapeExtract(shape));
  }
  FindFittingBounds();
  SetSelected(true);
}

void TdtpGroupShape::Ungroup() {
  if (!FParent) return;
  int index = GetIndex() + 1;
  while (TdtpShape* child = GetShapes(0)) {
    child->SetAllowSelect(true);
    // Computed while the child still belongs to the group, whose coordinates it uses.
    const TFloatPoint place = dtpPoint(ShapeToParent({child->DocLeft(), child->DocTop()}));
    child->SetDocBoundsAndAngle(place.X, place.Y, child->DocWidth(), child->DocHeight(),
                                child->DocAngle() + FDocAngle);
    FParent->ShapeInsert(index++, ShapeExtract(child));
    child->SetSelected(true);
  }
}

/// Letters and warning signs reach out of their own box, and so out of the group.
QRect TdtpGroupShape::GetInvalidationRect() {
  QRect all = TdtpEffectShape::GetInvalidationRect();
  for (int i = 0; i < GetShapeCount(); ++i) all |= GetShapes(i)->GetInvalidationRect();
  return all;
}
