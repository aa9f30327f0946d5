#include "editors/creative/photos/NewBoxPlaces.h"

#include "document/model/dtpPage.h"
#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/EditorHelpers.h"

#include <algorithm>
#include <cmath>

namespace {
/// Millimetres; as far as two places differ by rounding.
constexpr float Near = 1;

float SideWidthOf(const TdtpPage& page) {
  return CreativeEditorTools::IsDoublepage(page.Tag()) ? page.DocWidth() / 2 : page.DocWidth();
}

float StartOnPage(float start, float length, float pageLength) {
  return start < 0 ? 0 : start > pageLength ? pageLength - length : start;
}

bool BeginsAt(const TdtpShape& shape, TFloatPoint corner) {
  return std::abs(shape.DocLeft() - corner.X) < Near && std::abs(shape.DocTop() - corner.Y) < Near;
}

/// A photo that is centred, and leaves room for others on the page.
bool BeginsRow(const TdtpPage& page, TdtpShape* shape) {
  if (!ShapeRoles::AsPhotoBox(shape) || ShapeRoles::IsBackground(shape)) return false;
  const float width = shape->DocWidth(), height = shape->DocHeight();
  return BeginsAt(*shape, {(page.DocWidth() - width) / 2, (page.DocHeight() - height) / 2}) &&
         (width < page.DocWidth() / 2 + Near || height < page.DocHeight() / 2 + Near);
}

/// On a poster the first photo lies in the middle, and each further one beside and below the one before.
TFloatPoint NextPlaceOnCollage(const TdtpPage& page, float width, float height) {
  const std::vector<TdtpShape*> shapes = ShapesOf(page);
  const auto first = std::ranges::find_if(shapes, [&](TdtpShape* shape) { return BeginsRow(page, shape); });
  if (first == shapes.end()) return {(page.DocWidth() - width) / 2, (page.DocHeight() - height) / 2};
  TFloatPoint corner{(*first)->DocLeft(), (*first)->DocTop()};
  const auto isTaken = [&](const TdtpShape* shape) { return BeginsAt(*shape, corner); };
  // Where the row leaves the page it enters again at the opposite edge.
  const auto next = [](float place, float pageLength) {
    constexpr float leastOnPage = 10;
    return std::fmod(place + CascadeStep, std::max(pageLength - leastOnPage, leastOnPage));
  };
  for (size_t tries = shapes.size(); tries > 0 && std::ranges::any_of(shapes, isTaken); --tries)
    corner = TFloatPoint{next(corner.X, page.DocWidth()), next(corner.Y, page.DocHeight())};
  return corner;
}
}  // namespace

TSingleRect GetDefaultCropBitmapSize(TdtpPage& page, QSize photo, float left, float top) {
  constexpr float Least = 10;
  const float ratio = static_cast<float>(photo.width()) / static_cast<float>(photo.height());
  float width = ratio >= 1 ? SideWidthOf(page) / 2 : page.DocHeight() / 2 * ratio;
  width = std::max({width, Least * ratio, Least});
  const float height = width / ratio;
  if (CreativeEditorTools::PageTypeOf(page) == ptCollage) {
    const TFloatPoint corner = NextPlaceOnCollage(page, width, height);
    return {corner.X, corner.Y, width, height};
  }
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
  const auto beginsThere = [&](const TdtpShape* shape) { return BeginsAt(*shape, corner); };
  while (std::ranges::any_of(ShapesOf(page), beginsThere)) corner = {corner.X + step, corner.Y + step};
  return corner;
}
