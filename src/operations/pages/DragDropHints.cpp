#include "operations/pages/DragDropHints.h"

#include "document/model/dtpDocument.h"
#include "document/shapes/ShapeTags.h"
#include "document/tools/DtpExtractor.h"
#include "foundation/core/Exceptions.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/TemplateFile.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Format.h"

namespace CreativeEditorTools {

namespace {

constexpr char HintName[] = "DRAGDROPHINT";

TFloatRect VisibleExtent(const TdtpPage& page) {
  TFloatRect all{0, 0, page.DocWidth(), page.DocHeight()};
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (const TdtpShape& shape = *page.GetShapes(i); shape.Visible())
      all = {std::min(all.Left, shape.DocLeft()), std::min(all.Top, shape.DocTop()),
             std::max(all.Right, shape.DocRight()), std::max(all.Bottom, shape.DocBottom())};
  return all;
}

/// In the middle of the area, and no larger than a fifth of the page.
TShapePlace HintPlace(const TdtpPage& page, const TSingleRect& area, float aspect) {
  float width, height;
  if (aspect > area.Width / area.Height) {
    height = std::min(area.Width / aspect, GetPageTotalHeight(&page) / 5);
    width = height * aspect;
  } else {
    width = std::min(area.Height * aspect, GetPageTotalWidth(&page) / 5);
    height = width / aspect;
  }
  return {area.Left + (area.Width - width) / 2, area.Top + (area.Height - height) / 2, width, height};
}

/// False without the picture.
bool PlaceHint(TdtpPage& page, int pageIndex, int pageCount, const QString& method) {
  const TSingleRect area = GetDragDropTargetRect(page, pageIndex, pageCount);
  const QString file = ResourcesFolder() + "KeyAccount/DRAGDROPHINT_EDITOR.png";
  if (!FileExists(file)) {
    TDefaultLogger::GetInstance()->Warn("CreativeEditorTools." + method,
                                        Format("File \"%s\" does not exist", {file}));
    return false;
  }
  if (FindShapeByName(HintName, page) || !(area.Width > 0 && area.Height > 0)) return true;
  const TImageFileInfo picture = ReadImageInfo(file);
  const float aspect = static_cast<float>(picture.Width) / static_cast<float>(picture.Height);
  auto hint = NewPicture(120, HintPlace(page, area, aspect), 0, file);
  hint->SetName(HintName);
  hint->SetTag(ComponentTag);
  TShapePermissions().ApplyTo(*hint);
  hint->SetVisible(false);
  page.ShapeAdd(std::move(hint));
  return true;
}

}  // namespace

void AddDragDropHint(TdtpDocument& document) {
  const int count = document.GetPageCount();
  for (int i = 0; i < count; ++i)
    if (!PlaceHint(*document.GetLoadedPages(i), i, count, "AddDragDropHint")) return;
}

void AddDragDropHintToPage(TdtpPage* page, int pageIndex, int pageCount) {
  if (page) PlaceHint(*page, pageIndex, pageCount, "AddDragDropHintToPage");
}

void SetVisibilityOfDragDropHintOfPage(TdtpPage& page) {
  if (TdtpShape* hint = FindShapeByName(HintName, page)) hint->SetVisible(IsPageFreeOfShapes(page));
}

bool IsPageFreeOfShapes(TdtpPage& page, const TdtpShape* butFor) {
  page.LoadPageAsNeeded();
  // A cover may be meant to have paper and a title alone, which the hint would hide.
  const bool mayHavePaper = butFor || IsInnerBookPage(PageTypeOf(page));
  for (int i = 0; i < page.GetShapeCount(); ++i) {
    const TdtpShape& shape = *page.GetShapes(i);
    if (&shape == butFor) continue;
    const QString name = shape.GetName();
    const bool isTitle = name == "COVERTITLESLAVE" || name == "COVERTITLEMASTER";
    // Paper stays below all that comes. A photo as background counts like any other, for the hint would lie
    // on it, and so does a locked paper, which would go with a layout.
    const bool isPaper =
        mayHavePaper && name.startsWith("BACKGROUND") && shape.AllowSelect() && shape.TagVariant() != "img";
    if (shape.Tag() < FurnitureTag && !isTitle && !isPaper && !name.contains("DESIGN")) return false;
  }
  return true;
}

TSingleRect GetDragDropTargetRect(TdtpPage& page, int pageIndex, int pageCount) {
  const TPageType type = PageTypeOf(page);
  if (type == ptUnknown)
    Raise(EUnexpectedCaselabel(Format("Unexpected page-type %d on page with index=%d", {type, pageIndex})),
          TRaisedIn("CreativeEditorTools.GetDragDropTargetRect"));
  const TDtpExtractor shapes(page);
  const TFloatRect margins = shapes.GetPageMargins();
  const float middle = page.DocWidth() / 2;
  TFloatRect area{margins.Left, margins.Top, page.DocWidth() - margins.Right,
                  page.DocHeight() - margins.Bottom};
  if (IsCoverWithSpine(type)) {
    const TdtpShape* spine = shapes.GetShapeByName("SPINERIGHT");
    area.Left = spine ? spine->DocRight() : middle;
  } else if (type == ptPrintbookPage && pageIndex == 1) {
    area.Left = middle;
  } else if (type == ptPrintbookPage && pageIndex == pageCount - 1) {
    area.Right = middle;
  }
  const auto room = static_cast<float>(page.DocWidth() * 0.03);
  return {area.Left + room, area.Top + room, area.Width() - 2 * room, area.Height() - 2 * room};
}

float GetPageTotalWidth(const TdtpPage* page) { return page ? VisibleExtent(*page).Width() : 0; }

float GetPageTotalHeight(const TdtpPage* page) { return page ? VisibleExtent(*page).Height() : 0; }

}  // namespace CreativeEditorTools
