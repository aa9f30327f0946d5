#include "editors/creative/photos/NewBoxPlaces.h"

#include "document/model/dtpPage.h"
#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/EditorHelpers.h"

#include <algorithm>
#include <cmath>

namespace {
float SideWidthOf(const TdtpPage& page) {
  return CreativeEditorTools::IsDoublepage(page.Tag()) ? page.DocWidth() / 2 : page.DocWidth();
}

float StartOnPage(float start, float length, float pageLength) {
  return start < 0 ? 0 : start > pageLength ? pageLength - length : start;
}
}  // namespace

TSingleRect GetDefaultCropBitmapSize(TdtpPage& page, QSize photo, float left, float top) {
  constexpr float Least = 10;
  const float ratio = static_cast<float>(photo.width()) / static_cast<float>(photo.height());
  float width = ratio >= 1 ? SideWidthOf(page) / 2 : page.DocHeight() / 2 * ratio;
  width = std::max({width, Least * ratio, Least});
  const float height = width / ratio;
  if (CreativeEditorTools::PageTypeOf(page) == ptCollage)
    return {(page.DocWidth() - width) / 2, (page.DocHeight() - height) / 2, width, height};
  return {StartOnPage(left, width, page.DocWidth()), StartOnPage(top, height, page.DocHeight()), width,
          height};
}

TSingleRect NextEmptyBoxPlace(TdtpPage& page, int pageCount, Variables::Rec_LastShapePos& last) {
  TSingleRect box{page.GetMarginLeft() + 5, page.GetMarginTop() + 5, 0.7F * SideWidthOf(page),
                  0.7F * page.DocHeight()};
  if (!last.Initialized) {
    // The first and the last double page of a softcover book are printed on one side only.
    if (CreativeEditorTools::PageTypeOf(page) == ptPrintbookPage) {
      if (page.GetPageIndex() == 1) box.Left = page.DocWidth() / 2;
      if (page.GetPageIndex() == pageCount - 1) box.Left = 0;
    }
    last.HorizontalShift = 10;
  } else if (last.Left + box.Width >= page.DocWidth()) {
    box.Left = last.HorizontalShift += 5;
  } else if (last.Top + box.Height + 10 >= page.DocHeight()) {
    box.Left = last.HorizontalShift += 10;
  } else {
    box.Left = last.Left + 10;
    box.Top = last.Top + 10;
  }
  // After many boxes the row begins anew, or they would wander off the page.
  if (last.Initialized && box.Left >= page.DocWidth() - 10) box.Left = last.HorizontalShift = 10;
  last = {box.Left, box.Top, box.Width, box.Height, last.HorizontalShift, true};
  return box;
}

TFloatPoint FreeCornerFrom(TdtpPage& page, TFloatPoint corner) {
  constexpr float step = 10;
  const auto beginsThere = [&](const TdtpShape* shape) {
    return std::abs(shape->DocLeft() - corner.X) < 1 && std::abs(shape->DocTop() - corner.Y) < 1;
  };
  while (std::ranges::any_of(ShapesOf(page), beginsThere)) corner = {corner.X + step, corner.Y + step};
  return corner;
}
