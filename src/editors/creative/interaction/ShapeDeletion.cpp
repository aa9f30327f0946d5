#include "editors/creative/interaction/ShapeDeletion.h"

#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"

#include <ranges>

namespace {

/// Front and back of a card with three pages share one picture, and lose it together.
bool IsOutsideOfCard(const TEditorContext& context) {
  return context.Product() == "CRD" && context.Document.GetPageCount() == 3 &&
         context.Document.CurrentPageIndex() != 1;
}

void EmptyPhotoBox(TdtpCropBitmap& box) {
  CreativeEditorTools::LoadPhoto(box, CreativeEditorTools::PlaceholderPictureFile());
  box.SetTag(PlaceholderTag);
  CreativeEditorTools::MirrorPhoto(box, false, false);
  if (TdtpMemoShape* caption = box.GetMemo()) caption->SetText({});
}

bool MayDeleteAllIn(const TdtpShape& group) {
  bool may = true;
  ForEachShape(group, [&may](const TdtpShape& shape) { may = may && shape.AllowDelete(); });
  return may;
}

}  // namespace

void ResetText(TdtpShape& text) {
  if (TdtpPolygonText* shape = ShapeRoles::AsText(&text)) shape->SetText(ShapeRoles::PlaceholderText);
  text.SetTag(PlaceholderTag);
}

TDeleted DeleteSelectedShapes(TEditorContext& context) {
  using namespace ShapeRoles;
  TDeleted deleted;
  bool cleansCard = false;
  TdtpPage& page = context.Page();
  const std::vector<TdtpShape*> selected = context.Document.SelectedShapes();
  for (TdtpShape* shape : selected | std::views::reverse) {
    TdtpCropBitmap* box = AsPhotoBox(shape);
    const bool isFilledBox = box && box->Tag() != PlaceholderTag;
    if (!shape->AllowDelete() && !isFilledBox) continue;
    if (box && IsBackground(box) && IsOutsideOfCard(context)) {
      cleansCard = true;
    } else if (box) {
      (IsBackground(box) ? deleted.Background : deleted.PhotoBoxes) = true;
      if (isFilledBox && !IsBackground(box))
        EmptyPhotoBox(*box);
      else
        page.ShapeRemove(box);
    } else if (AsBitmap(shape)) {
      deleted.Foreground |= AsClipart(shape) != nullptr;
      page.ShapeRemove(shape);
    } else if (const TdtpPolygonText* text = AsText(shape)) {
      deleted.Foreground = true;
      if (text->Tag() == ContentTag && text->Text() != PlaceholderText)
        ResetText(*shape);
      else
        page.ShapeRemove(shape);
    } else if (IsGroup(shape) && MayDeleteAllIn(*shape)) {
      deleted.PhotoBoxes = deleted.Foreground = true;
      page.ShapeRemove(shape);
    }
  }
  if (cleansCard) context.Offers.AddBackground({.FileName = {}, .Kind = "CLEANING"});
  return deleted;
}
