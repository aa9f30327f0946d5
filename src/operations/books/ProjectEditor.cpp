#include "operations/books/ProjectEditor.h"

#include "document/model/dtpPage.h"
#include "document/shapes/ShapeTags.h"
#include "document/storage/dtpResource.h"
#include "document/tools/DtpExtractor.h"
#include "foundation/core/Exceptions.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/PictureStore.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

namespace {
float FromTenths(int tenths) { return static_cast<float>(tenths) / 10; }

bool ComponentBelongsOn(const TDefArticleComponent& component, TdtpPage& page, int pageCount) {
  if (TPageTypeHelper::ParseFromString(component.GetOwner()) != TPageTypeHelper::ParseFromPageTag(page.Tag()))
    return false;
  const QString pages = component.GetPageIndex().toUpper();
  const int index = page.GetPageIndex();
  if (pages == "FIRST") return index == 0;
  if (pageCount < 2) return true;
  if (pages == "FIRSTPAGE") return index == 1;
  if (pages == "LAST" || pages == "LASTPAGE") return index == pageCount - 1;
  return true;
}

TShapePlace PlaceOfComponent(const TDefArticleComponent& component, float pageWidth, float pageHeight) {
  const float x = FromTenths(component.GetX()), y = FromTenths(component.GetY());
  const float width = FromTenths(component.GetWidth()), height = FromTenths(component.GetHeight());
  const float right = pageWidth - width, bottom = pageHeight - height, middle = pageWidth / 2;
  const QString anchor = component.GetReference().toUpper();
  if (anchor == "BOTTOMMIDDLE") return {middle - x - width, bottom - y, width, height};
  if (anchor == "BOTTOMRIGHT") return {right - x, bottom - y, width, height};
  if (anchor == "BOTTOMLEFT") return {x, bottom - y, width, height};
  if (anchor == "TOPRIGHT") return {right, 0, width, height};
  if (anchor == "TOPLEFT") return {0, 0, width, height};
  if (anchor == "RIGHT") return {right, 0, width, pageHeight};
  if (anchor == "LEFT") return {0, 0, width, pageHeight};
  if (anchor == "TOP") return {0, 0, pageWidth, height};
  if (anchor == "BOTTOM" || anchor == "BOTTOMTURVY") return {0, bottom, pageWidth, height};
  if (anchor == "BOTTOMTOPSY") return {0, pageHeight, pageWidth, height};
  if (anchor == "MIDDLE") return {right / 2, 0, width, pageHeight};
  if (anchor == "LEFTMIDDLE") return {(middle - width) / 2, bottom / 2, width, height};
  if (anchor == "RIGHTMIDDLE") return {(middle - width) / 2 + middle, bottom / 2, width, height};
  return {x, y, width, height};
}
}  // namespace

void TProjectEditor::AddComponentsToDtpPage(TdtpPage& page, int pageCount, const TDefDesignArticle& article,
                                            const QString& projectFilename) const {
  using namespace CreativeEditorTools;
  const TPictureStore pictures(ChangeExtension(projectFilename, ""));
  const TdtpCreateTemplate reading(false);
  for (int index = 0; index < article.GetComponentCount(); ++index) {
    const TDefArticleComponent& component = *article.GetComponent(index);
    if (!ComponentBelongsOn(component, page, pageCount) || component.GetTyp().toUpper() != "IMAGE") continue;
    const QString file = ResourceFile("Resources/" + component.GetImageFilename());
    if (!FileExists(file))
      Raise(EFileNotExists(Format("File \"%s\" does not exist", {component.GetImageFilename()}),
                           TSource(file)));
    auto box =
        NewPhotoBox(article.GetMinDpi(), PlaceOfComponent(component, page.DocWidth(), page.DocHeight()), 0,
                    pictures.Add(file));
    box->SetAllowEdit(false);
    box->SetAllowResize(false);
    box->SetAllowMove(false);
    box->SetAllowSelect(false);
    box->SetName(component.GetName());
    box->SetTag(component.GetPrintable() ? PrintedComponentTag : ComponentTag);
    const bool isGround = component.GetName() == "MARGIN" || component.GetName() == "VISUALBACK";
    page.ShapeInsert(isGround ? TDtpExtractor(page).GetBackPosition() : page.GetShapeCount(), std::move(box));
  }
}

void TProjectEditor::AdaptMarginSizesOfDtpPage(TdtpPage& page,
                                               const TDefArticleTemplateSection& section) const {
  const TDefMargins margins = section.GetMargin();
  const float left = FromTenths(margins.Left), top = FromTenths(margins.Top);
  const float right = FromTenths(margins.Right), bottom = FromTenths(margins.Bottom);
  page.SetMarginLeft(left);
  page.SetMarginTop(top);
  page.SetMarginRight(right);
  page.SetMarginBottom(bottom);
  const float width = page.DocWidth(), height = page.DocHeight(), between = width - left - right;
  for (int index = page.GetShapeCount() - 1; index >= 0; --index) {
    TdtpShape& shape = *page.GetShapes(index);
    const QString name = shape.GetName();
    if (name == "MARGINLEFT") shape.SetDocBounds(0, 0, left, height);
    if (name == "MARGINTOP") shape.SetDocBounds(left, 0, between, top);
    if (name == "MARGINRIGHT") shape.SetDocBounds(width - right, 0, right, height);
    if (name == "MARGINBOTTOM") shape.SetDocBounds(left, height - bottom, between, bottom);
  }
}
