#include "editors/creative/context/ShapeRoles.h"

#include "document/drawn/dtpGroupShape.h"
#include "operations/shapes/ShapeQueries.h"

namespace ShapeRoles {

TdtpBitmapShape* AsClipart(TdtpShape* shape) {
  return shape && shape->GetName() == "CLIPART" ? AsBitmap(shape) : nullptr;
}

TdtpBitmapShape* AsQrCode(TdtpShape* shape) {
  return shape && shape->GetName() == "QRCODE" ? AsBitmap(shape) : nullptr;
}

bool IsGroup(const TdtpShape* shape) { return dynamic_cast<const TdtpGroupShape*>(shape) != nullptr; }

bool IsBackground(const TdtpShape* shape) { return shape && shape->GetName().startsWith("BACKGROUND"); }

}  // namespace ShapeRoles

namespace {

std::vector<TdtpPolygonText*> CoverTitles(TdtpDocument& document) {
  std::vector<TdtpPolygonText*> titles;
  if (const TdtpPage* cover = document.GetLoadedPages(0))
    for (TdtpShape* shape : ShapesOf(*cover))
      if (auto* text = ShapeRoles::AsText(shape); text && text->GetName().startsWith("COVERTITLE"))
        titles.push_back(text);
  return titles;
}

}  // namespace

void ForEachShape(const TdtpShape& parent, const std::function<void(TdtpShape&)>& visit) {
  for (TdtpShape* shape : ShapesOf(parent)) {
    visit(*shape);
    if (ShapeRoles::IsGroup(shape)) ForEachShape(*shape, visit);
  }
}

bool ShowQualityDialog(const TdtpPage& page) {
  return std::ranges::any_of(ShapesOf(page), [](TdtpShape* shape) {
    return ShapeRoles::AsPhotoBox(shape) && shape->GetName() == "IMAGE" && ShapeRoles::HoldsPhoto(*shape) &&
           shape->QualityIsGood() == 0;
  });
}

void DeleteShapeByName(TdtpPage& page, const QString& name) {
  page.ShapeDelete(CreativeEditorTools::GetShapeByName(name, page));
}

void SetCoverTitleColor(TdtpDocument& document, TColor color) {
  for (TdtpPolygonText* title : CoverTitles(document)) title->SetFontColor(color);
}
