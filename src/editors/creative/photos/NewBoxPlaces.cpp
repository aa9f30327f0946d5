#include "editors/creative/photos/NewBoxPlaces.h"

#include "document/model/dtpPage.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "operations/shapes/EditorHelpers.h"

#include <QRegion>

#include <algorithm>
#include <cmath>

namespace {
/// Millimetres; as far as two places differ by rounding.
constexpr float Near = 1;

float SideWidthOf(const TdtpPage& page) {
  return CreativeEditorTools::IsDoublepage(page.Tag()) ? page.DocWidth() / 2 : page.DocWidth();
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

/// What can still be seen of each photo, and taken there: a narrow strip does not count.
std::vector<QRegion> SeenPhotos(const TdtpPage& page) {
  constexpr int strip = 8;
  std::vector<QRegion> seen;
  for (TdtpShape* shape : ShapesOf(page)) {  // from the lowest up
    if (!ShapeRoles::AsPhotoBox(shape) || shape->GetName() != "IMAGE") continue;
    const QRect box =
        QRectF(shape->DocLeft(), shape->DocTop(), shape->DocWidth(), shape->DocHeight()).toRect();
    for (QRegion& photo : seen) photo -= box;
    seen.emplace_back(box.adjusted(strip, strip, -strip, -strip));
  }
  std::erase_if(seen, [](const QRegion& photo) { return photo.isEmpty(); });
  return seen;
}

/// What would reach over the edge of the printed part is moved onto it, and there further inwards until it
/// hides no photo. So is a row whose last photo would reach over it.
TFloatPoint PlaceOnPage(const TdtpPage& page, const QRectF& printed, TFloatPoint corner, float width,
                        float height, int following) {
  constexpr float step = 10;
  const auto left = static_cast<float>(printed.left());
  const float right = std::max(static_cast<float>(printed.right()) - width, left);
  const float bottom = std::max(page.DocHeight() - height, 0.F);
  const float row = CascadeStep * static_cast<float>(following);
  const TFloatPoint nearest{std::clamp(corner.X, left, std::max(right - row, left)),
                            std::clamp(corner.Y, 0.F, std::max(bottom - row, 0.F))};
  if (nearest == corner) return corner;
  QRegion boxes;  // the photos that follow hide others, too
  for (float shift = 0; shift <= row; shift += CascadeStep)
    boxes += QRectF(shift, shift, width, height).toRect();
  const auto hidesOne = [&boxes, photos = SeenPhotos(page)](float x, float y) {
    const QRegion placed = boxes.translated(QPointF(x, y).toPoint());
    return std::ranges::any_of(photos, [&](const QRegion& photo) { return (photo - placed).isEmpty(); });
  };
  const float stepX = nearest.X > (left + right) / 2 ? -step : step,
              stepY = nearest.Y > bottom / 2 ? -step : step;
  for (float x = nearest.X; x >= left && x <= right; x += stepX)
    for (float y = nearest.Y; y >= 0 && y <= bottom; y += stepY)
      if (!hidesOne(x, y)) return {x, y};
  return nearest;
}

/// On a poster the first photo lies in the middle, and each further one beside and below the one before.
TFloatPoint NextPlaceOnCollage(const TdtpPage& page, float width, float height) {
  const std::vector<TdtpShape*> shapes = ShapesOf(page);
  const auto first = std::ranges::find_if(shapes, [&](TdtpShape* shape) { return BeginsRow(page, shape); });
  return first == shapes.end() ? TFloatPoint{(page.DocWidth() - width) / 2, (page.DocHeight() - height) / 2}
                               : FreeCornerFrom(page, {(*first)->DocLeft(), (*first)->DocTop()});
}
}  // namespace

TSingleRect GetDefaultCropBitmapSize(TdtpPage& page, const QRectF& printed, QSize photo, float left,
                                     float top, int following) {
  constexpr float Least = 10;
  const float ratio = static_cast<float>(photo.width()) / static_cast<float>(photo.height());
  float width = ratio >= 1 ? SideWidthOf(page) / 2 : page.DocHeight() / 2 * ratio;
  width = std::max({width, Least * ratio, Least});
  const float height = width / ratio;
  const TFloatPoint corner =
      CreativeEditorTools::PageTypeOf(page) == ptCollage
          ? PlaceOnPage(page, printed, NextPlaceOnCollage(page, width, height), width, height, 0)
          : PlaceOnPage(page, printed, {left, top}, width, height, following);
  return {corner.X, corner.Y, width, height};
}

TSingleRect NextEmptyBoxPlace(TdtpPage& page, const QRectF& printed, Variables::Rec_LastShapePos& last) {
  TSingleRect box{page.GetMarginLeft() + 5, page.GetMarginTop() + 5, 0.7F * SideWidthOf(page),
                  0.7F * page.DocHeight()};
  if (!last.Initialized) {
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
  if (printed.width() < page.DocWidth())
    box.Left = LeftOnHalf(printed, last.Initialized ? box.Left : 0, box.Width);
  last = {box.Left, box.Top, box.Width, box.Height, last.HorizontalShift, true};
  return box;
}

TFloatPoint FreeCornerFrom(const TdtpPage& page, TFloatPoint corner) {
  const std::vector<TdtpShape*> shapes = ShapesOf(page);
  const auto isTaken = [&](const TdtpShape* shape) { return BeginsAt(*shape, corner); };
  const auto next = [](float place, float pageLength) {
    constexpr float leastOnPage = 10;
    return std::fmod(place + CascadeStep, std::max(pageLength - leastOnPage, leastOnPage));
  };
  for (size_t tries = shapes.size(); tries > 0 && std::ranges::any_of(shapes, isTaken); --tries)
    corner = TFloatPoint{next(corner.X, page.DocWidth()), next(corner.Y, page.DocHeight())};
  return corner;
}
