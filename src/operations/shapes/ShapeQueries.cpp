#include "operations/shapes/ShapeQueries.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpMemoShapes.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"

#include <cmath>

namespace CreativeEditorTools {

namespace {

template <class F>
bool IsAnySelected(const TdtpPage& page, F fits) {
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (const TdtpShape& shape = *page.GetShapes(i); shape.Selected() && fits(shape)) return true;
  return false;
}

template <class T>
bool IsOfClass(const TdtpShape& shape) {
  return dynamic_cast<const T*>(&shape) != nullptr;
}

int CountUsesBelow(TdtpShape& parent, const QString& fileName) {
  int count = 0;
  for (int i = 0; i < parent.GetShapeCount(); ++i)
    count += CheckShapeFilename(*parent.GetShapes(i), fileName);
  return count;
}

}  // namespace

int GetShapeByName(const QString& name, TdtpPage& page) {
  page.LoadPageAsNeeded();
  int index = page.GetShapeCount() - 1;
  while (index >= 0 && !SameText(page.GetShapes(index)->GetName(), name)) --index;
  return index;
}

TdtpShape* FindShapeByName(const QString& name, TdtpPage& page) {
  return page.GetShapes(GetShapeByName(name, page));
}

void ForEachPhotoBox(TdtpShape& parent, const std::function<void(TdtpCropBitmap&)>& visit) {
  for (int i = 0; i < parent.GetShapeCount(); ++i) {
    TdtpShape& shape = *parent.GetShapes(i);
    if (auto* box = dynamic_cast<TdtpCropBitmap*>(&shape)) visit(*box);
    if (IsOfClass<TdtpGroupShape>(shape)) ForEachPhotoBox(shape, visit);
  }
}

TPageCorner CornerOnPage(const TdtpShape& shape, const TdtpPage& page) {
  TPageCorner place{{shape.DocLeft(), shape.DocTop()}, shape.DocAngle()};
  for (const TdtpShape* group = shape.Parent(); group != &page; group = group->Parent())
    place = {group->ShapeToParent(place.Corner), place.Angle + group->DocAngle()};
  return place;
}

bool LiesOnSide(double angle) { return std::abs(std::remainder(angle, 180)) > 45; }

void UpdatePhotoBoxes(TdtpPage& page) {
  ForEachPhotoBox(page, [](TdtpCropBitmap& box) { box.SetUpdate(true); });
}

bool IsBackgroundSelected(const TdtpPage& page) {
  return IsAnySelected(page, [](const TdtpShape& shape) { return shape.GetName().startsWith("BACKGROUND"); });
}

bool IsBitmapSelected(const TdtpPage& page) { return IsAnySelected(page, IsOfClass<TdtpBitmapShape>); }

bool IsCropBitmapSelected(const TdtpPage& page) { return IsAnySelected(page, IsOfClass<TdtpCropBitmap>); }

bool IsTextFieldSelected(const TdtpPage& page) { return IsAnySelected(page, IsOfClass<TdtpTextBaseShape>); }

int IsNotAllowCopySelected(TdtpPage& page) {
  int count = 0;
  for (int i = 0; i < page.GetShapeCount(); ++i) {
    TdtpShape& shape = *page.GetShapes(i);
    if (!shape.Selected()) continue;
    const bool mayBeCopied = shape.AllowMove() && shape.AllowResize() && shape.AllowEdit() &&
                             (shape.AllowRotate() || shape.GetName() == "QRCODE");
    shape.SetSelected(mayBeCopied);
    count += mayBeCopied;
  }
  return count;
}

void UnselectAll(TdtpDocument& document) {
  if (!document.HasSelection()) return;
  document.DoEditClose(true);
  document.ClearSelection();
}

void SelectAll(TdtpDocument& document) {
  document.AsOneUpdate([&] {
    for (int i = 0; i < document.GetShapeCount(); ++i) document.GetShapes(i)->SetSelected(true);
  });
}

void EditClose(TdtpDocument& document) {
  if (!document.EditedShape()) return;
  document.DoEditClose(true);
  document.Repaint();
}

int CheckShapeFilename(TdtpShape& shape, const QString& fileName) {
  if (auto* group = dynamic_cast<TdtpGroupShape*>(&shape)) return CheckGroupShapeFilename(*group, fileName);
  auto* picture = dynamic_cast<TdtpBitmapShape*>(&shape);
  const auto isWanted = [name = FileNameOf(fileName)](const QString& file) {
    return !name.isEmpty() && SameText(FileNameOf(file), name);
  };
  if (picture && isWanted(picture->Image().GetFileName())) return 1;
  const auto* box = dynamic_cast<TdtpCropBitmap*>(&shape);
  return box && box->GetMemo() && isWanted(box->GetMemo()->Text());
}

int CheckGroupShapeFilename(TdtpGroupShape& group, const QString& fileName) {
  return CountUsesBelow(group, fileName);
}

int IsFileUsedInDocument(TdtpDocument& document, const QString& fileName) {
  int count = 0;
  for (int i = 0; i < document.GetPageCount(); ++i)
    count += CountUsesBelow(*document.GetLoadedPages(i), fileName);
  return count;
}

}  // namespace CreativeEditorTools
