/*
 * Paints the masks into maps of one byte per pixel, where 255 shows the shape and 0 hides it. The
 * feather mask derives its map from the opacity handed in; bitmap and polygon masks ignore that
 * and work from their own place, which PlaceIn turns from fractions into pixels. A bitmap mask
 * looks for its file before it paints, and keeps its last map for the next call.
 */
#include "document/effects/dtpMasks.h"

#include "document/drawn/dtpEffectShape.h"
#include "document/drawn/dtpOutlines.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/graphics/dtpUtil.h"
#include "document/shapes/ShapeHost.h"
#include "platform/files/Folders.h"
#include "platform/graphics/Stretch.h"
#include "platform/graphics/Turn.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

/// A document that comes from elsewhere names the picture where it was.
void LocateMaskPicture(TdtpBitmapMask& mask) {
  const TdtpEffectShape* shape = mask.Parent() ? mask.Parent()->Parent() : nullptr;
  QString file = mask.Image().GetFileName();
  // Only a picture that has a file name but no content is searched for, and only where a document
  // can be asked.
  if (!shape || !shape->Document() || file.isEmpty() || !mask.Image().IsEmpty()) return;
  shape->Document()->LocateFilename(file);
  // A search without result keeps the old name, which MissingPicture can then report.
  if (HasContent(file)) mask.Image().SetFileName(file);
}

}  // namespace

void TdtpFeatherMask::ValidateCurbSizes(TFloatRect& curbs) const {
  const TdtpEffectShape* shape = Parent() ? Parent()->Parent() : nullptr;
  if (!shape) return;
  // The same margin is added on all four sides: a feather of 0.01 on a shape of 200 by 100 gives
  // 0.01 * 200 * 1.5 = 3.
  const float reach = FFeather * std::max(shape->DocWidth(), shape->DocHeight()) * 1.5F;
  curbs = {curbs.Left + reach, curbs.Top + reach, curbs.Right + reach, curbs.Bottom + reach};
}

bool TdtpFeatherMask::DoPaintMask(TByteMap& map, const TByteMap& alpha, const QRect& view) {
  TBitmap32 soft;
  soft.SetSize(alpha.Width, alpha.Height);
  // The opacity moves to bits 8 to 15, which leaves the low byte for fractions during the
  // softening; 200 becomes 51200. The shift by 8 below takes it back.
  std::ranges::transform(alpha.Bytes, soft.Pixels().begin(), [](uchar value) { return value * 256U; });
  ::Feather(soft, FFeather * std::max(view.width(), view.height()));
  // Half of the softness lies outside; what remains begins where the edge was.
  std::ranges::transform(soft.Pixels(), map.Bytes.begin(), [](quint32 value) {
    // 255 stays 255, 191 becomes 127, and from 127 downwards nothing is left.
    return static_cast<uchar>(std::max(2 * static_cast<int>(value >> 8) - 255, 0));
  });
  return true;
}

void TdtpPositionMask::SetBounds(float left, float top, float width, float height) {
  if (left == FLeft && top == FTop && width == FWidth && height == FHeight) return;
  FLeft = left, FTop = top, FWidth = width, FHeight = height;
  MaskChanged();
}

QRectF TdtpPositionMask::PlaceIn(const QRect& view) const {
  // With a view that starts at 10 and is 200 wide, a left of 0.25 lies at 10 + 200 * 0.25 = 60.
  return {view.x() + view.width() * double(FLeft), view.y() + view.height() * double(FTop),
          view.width() * double(FWidth), view.height() * double(FHeight)};
}

TdtpBitmapMask::TdtpBitmapMask() {
  // The callback holds the address of this mask, so a copied or moved callback would still report
  // to the old object.
  FImage.OnObjectChanged = [this] { MaskChanged(); };
}

void TdtpBitmapMask::PlacesChanged() { FImage.SetPlaces(Parent() ? Parent()->Places() : nullptr); }

void TdtpBitmapMask::AddArchiveResourceNames(QStringList& names) const {
  FImage.AddArchiveResourceNames(names);
}

QString TdtpBitmapMask::MissingPicture() {
  // Searching first keeps a picture that was merely moved from being reported as missing.
  LocateMaskPicture(*this);
  return FImage.GetBitmap() ? QString() : FImage.GetFileName();
}

bool TdtpBitmapMask::DoPaintMask(TByteMap& map, const TByteMap&, const QRect& view) {
  LocateMaskPicture(*this);
  const TdtpBitmapResource::TBitmapRef image = FImage.GetBitmap();
  if (!image || image->IsEmpty()) return false;
  // While a photo is moved behind its mask, the mask stays the same.
  const QRectF place = PlaceIn(view);
  const TPainted now{image, place, Rotation(), FOutsideIsTransparent};
  // The size of the map is compared apart from IsLike, which leaves it out. The picture is held
  // weakly: once it is gone, its lock gives null, which never equals the present picture, and the
  // map is painted anew.
  if (!now.IsLike(FPainted) || map.Width != FPainted.Map.Width || map.Height != FPainted.Map.Height) {
    FPainted = now;
    FPainted.Map = TByteMap(map.Width, map.Height);
    PaintPicture(*image, place, FPainted.Map);
  }
  map = FPainted.Map;
  return true;
}

void TdtpBitmapMask::PaintPicture(TBitmap32 picture, const QRectF& place, TByteMap& map) const {
  for (quint32& pixel : picture.Pixels()) pixel |= 0xFF000000;  // only its brightness counts
  // The picture is a parameter by value, so turning it and filling its alpha leave the caller's
  // const picture alone.
  if (Rotation() == TdtpRotationType::frRotate90) TurnLeft(picture);
  if (Rotation() == TdtpRotationType::frRotate180) TurnAround(picture);
  if (Rotation() == TdtpRotationType::frRotate270) TurnRight(picture);
  // Where the picture does not reach, this fill remains: white shows the shape, black hides it.
  TBitmap32 whole(map.Width, map.Height, {FOutsideIsTransparent ? 0xFFFFFFFF : 0xFF000000});
  // Both corners are rounded and the size is taken from them, so each edge lands on its own
  // nearest pixel. From 10.4 to 20.6 gives 10 to 21, 11 pixels, where rounding the width of 10.2
  // would give 10.
  const QPoint corner = RoundPoint(place.topLeft()), end = RoundPoint(place.bottomRight());
  StretchBitmap(whole, QRect(corner, QSize(end.x() - corner.x(), end.y() - corner.y())), picture,
                picture.Bounds(), TStretchFilter::Linear);
  std::ranges::transform(whole.Pixels(), map.Bytes.begin(), [](quint32 pixel) {
    const TColor32 color{pixel};
    // A plain average without weights: pure red gives 255 / 3 = 85.
    return static_cast<uchar>((color.Red() + color.Green() + color.Blue()) / 3);
  });
}

void TdtpPolygonMask::Add(double x, double y) {
  // A first point needs a contour to go into, so NewLine may be left out before it.
  if (FPts.empty()) NewLine();
  FPts.back().emplace_back(x, y);
  MaskChanged();
}

void UnifyPolygon(TPolygon& polygon) {
  const QRectF box = BoxOf(polygon);
  // A polygon without width or height is divided by 1 instead of 0, and its points get 0 in that
  // direction.
  const double width = box.width() != 0 ? box.width() : 1, height = box.height() != 0 ? box.height() : 1;
  for (TContour& contour : polygon)
    for (QPointF& point : contour)
      point = {(point.x() - box.left()) / width, (point.y() - box.top()) / height};
}

TPolygon TdtpPolygonMask::Outline() const {
  if (FStyle == TdtpPolygonMaskStyle::psUser) return FPts;
  if (FStyle != TdtpPolygonMaskStyle::psShape) return {};
  TPolygon outline;
  const auto addRounded = [&](double radius) {
    // The scale is 100 for a radius of 0.5 and 250 for 0.2, so radius times scale is 50 for both.
    constexpr double AsIfPixels = 50;  // sixteen pieces for each corner, whatever the size
    PolyDrawRoundedRect(outline, {0, 0, 1, 1}, radius, radius, AsIfPixels / radius);
  };
  switch (FShape) {
    case TdtpPolygonMaskShape::msEllipse:
      addRounded(0.5);
      break;
    case TdtpPolygonMaskShape::msRoundRect:
      addRounded(0.2);
      break;
    case TdtpPolygonMaskShape::msStar:
      outline.emplace_back();
      for (int i = 0; i < 10; ++i) {  // tips and the corners between them
        // The angles start at -90 degrees, which puts the first tip at the top, as y grows
        // downwards. Even steps are tips at 1, odd ones inner corners at 0.39.
        const double angle = (i * 36 - 90) * std::numbers::pi / 180, reach = i % 2 == 0 ? 1 : 0.39;
        outline.back().emplace_back(reach * std::cos(angle), reach * std::sin(angle));
      }
      // The tips span about 1.90 by 1.81 around (0, 0); the other outlines already fill the square
      // from 0 to 1 that DoPaintMask expects.
      UnifyPolygon(outline);
      break;
  }
  return outline;
}

bool TdtpPolygonMask::DoPaintMask(TByteMap& map, const TByteMap&, const QRect& view) {
  const QRectF place = PlaceIn(view);
  TdtpTransform transform;
  // Scaling comes first, so that the fractions become pixels before they are moved; the other way
  // round the place would be scaled too.
  transform.Scale(place.width(), place.height());
  transform.Translate(place.x(), place.y());
  PolygonCoverage(
      Transformed(Outline(), transform), TFillRule::EvenOdd, {0, 0, map.Width, map.Height},
      [&](int x, int y, std::span<const uchar> coverage) { std::ranges::copy(coverage, map.Line(y) + x); });
  return true;
}
