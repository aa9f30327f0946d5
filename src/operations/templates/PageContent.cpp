#include "operations/templates/PageContent.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpPage.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/storage/dtpDefaults.h"
#include "document/text/dtpPolygonText.h"

namespace CreativeEditorTools {

namespace {

void CollectContent(TdtpShape& shape, int pageIndex, TPageContent& content) {
  if (auto* box = dynamic_cast<TdtpCropBitmap*>(&shape)) {
    if (!box->GetName().startsWith("BACKGROUND"))
      content.Images.push_back({box->Image().GetFileName(), box->Tag()});
  } else if (dynamic_cast<TdtpPolygonText*>(&shape)) {
    content.Texts.push_back({pageIndex, CreateXmlForDtp("item")});
    shape.SaveToXml(content.Texts.back().Shape->Root());
  } else if (dynamic_cast<TdtpGroupShape*>(&shape)) {
    for (int i = 0; i < shape.GetShapeCount(); ++i) CollectContent(*shape.GetShapes(i), pageIndex, content);
  }
}

}  // namespace

void GetAllResources(TdtpPage& page, TPageContent& content) {
  page.LoadPageAsNeeded();
  for (int i = 0; i < page.GetShapeCount(); ++i) {
    TdtpShape& shape = *page.GetShapes(i);
    const bool isPlaceholder = shape.Tag() == PlaceholderTag && !dynamic_cast<TdtpGroupShape*>(&shape);
    if (shape.AllowSelect() && !isPlaceholder) CollectContent(shape, page.GetPageIndex(), content);
  }
}

void GetClearPage(TdtpPage& page) {
  page.LoadPageAsNeeded();
  for (int i = page.GetShapeCount() - 1; i >= 0; --i) {
    TdtpShape* shape = page.GetShapes(i);
    if (!shape || shape->GetName().contains("DESIGN")) continue;
    if (shape->Tag() >= FurnitureTag && shape->GetName() != "CUTMARK") continue;
    shape->SetAllowDelete(true);
    page.ShapeDelete(i);
  }
}

}  // namespace CreativeEditorTools
