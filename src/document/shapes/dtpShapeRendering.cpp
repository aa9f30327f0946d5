/*
 * Draws a shape and its children into a bitmap, either directly or by way of a cache. RenderShape
 * chooses: shapes that are turned, translucent or have effects are first drawn upright into
 * FCacheDIB by BuildCache, and RenderShapeCached then places that picture in the target. Both ways
 * share RenderShapeDirect, which calls RenderShape for the children in turn. The cache is kept for
 * as long as its resolution and device suit the next request.
 */
#include "document/graphics/dtpSampler.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Turn.h"

#include <QCursor>
#include <QGuiApplication>
#include <QPainter>
#include <QScopeGuard>

#include <algorithm>
#include <cmath>

namespace {

/// Of what a turned shape looks like on the screen. A view that is zoomed in deep would ask for more memory
/// than there is; its shapes get softer instead.
constexpr double LargestCache = 16 * 1024 * 1024, LongestCache = 64 * 1024;  // pixels
/// Prints get every pixel, but for shapes that are more than this many times as large as their page.
constexpr double MostPagesInCache = 8, AlwaysSmall = 1024 * 1024;
/// From so many pixels on, people notice how long a cache takes.
constexpr double SlowCache = 1024 * 1024;

/// Shows a rectangle on a whole bitmap; a rectangle without width or height shows nothing.
void AddView(TdtpTransform& transform, const TFloatRect& rect, const TBitmap32& target) {
  // A rectangle from 10 with a width of 50 on 200 pixels moves by -10 and scales by 4, so 35 lands
  // on pixel 100.
  const auto scale = [](int pixels, float length) { return length != 0 ? pixels / double(length) : 0; };
  transform.Translate(-rect.Left, -rect.Top);
  transform.Scale(scale(target.Width(), rect.Width()), scale(target.Height(), rect.Height()));
}

}  // namespace

bool TdtpShape::GetMustCache() const {
  return FMustCache || FDocAngle != 0 || FMasterAlpha != 255 || GetHasEffects();
}

void TdtpShape::CacheFree() {
  FCacheDIB.reset();
  FCacheDpm = 0;
}

void TdtpShape::CacheDrop() {
  CacheFree();
  for (const auto& shape : FShapes) shape->CacheDrop();
}

void TdtpShape::RenderShape(TBitmap32& target, const TFloatRect& rect, const TDeviceContext& context,
                            TShapeSpace space) {
  // Shapes placed in a parent are not tested here; RenderShapeCached does that for them, with
  // their turned outline.
  if (TFloatRect overlap; space == TShapeSpace::Own && !IntersectRect(overlap, CurbedRect(), rect)) return;
  if (GetMustCache()) return RenderShapeCached(target, rect, context, space);
  // Besides taking memory, a leftover cache would make GetHitTestInfoAt judge clicks by an
  // outdated picture.
  CacheFree();
  // Shifting is enough, because a turned shape has already left for the cached way.
  const TFloatRect own = space == TShapeSpace::Own ? rect : OffsetRect(rect, -FDocLeft, -FDocTop);
  RenderShapeDirect(target, own, context);
  PaintQualitySymbol(target, context);
  if (context.DeviceType == TDeviceType::dtScreen) RenderScreenElements(target, own);
}

void TdtpShape::RenderShapeDirect(TBitmap32& target, const TFloatRect& rect, const TDeviceContext& context) {
  TdtpTransform transform;
  AddView(transform, rect, target);
  SetTransformation(transform);
  PaintDib(target, context);
  if (UseCanvasPainting()) {
    QImage image = target.AsImage();
    // The inner block ends the painter before the children draw into the same bitmap.
    QPainter painter(&image);
    TCanvas canvas(painter);
    Paint(canvas, context);
  }
  // What shapes make themselves are hints, and no customer wants those in print.
  const bool showsHints = context.DeviceType != TDeviceType::dtPrinter;
  // Later children cover earlier ones, and the foreground covers them all. The rectangle is in
  // this shape's coordinates, which are the parent space of its children.
  for (const auto& shape : FShapes)
    if (shape->FVisible && (showsHints || !shape->FAutoCreated))
      shape->RenderShape(target, rect, context, TShapeSpace::Parent);
  PaintForeground(target, context);
}

/// The pixels that shape and curbs cover, counted from the shape's origin, which lies on an edge of pixels.
QRect TdtpShape::CacheExtents(double dpm) const {
  // Rounds up on each side of the origin separately, so that the origin falls between two pixels.
  // At 4 pixels per unit, a left curb of 0.3 and a width of 10 give 2 and 40 pixels: the cache
  // starts at -2 and is 42 wide.
  const auto pixels = [dpm](double length) { return static_cast<int>(std::ceil(length * dpm)); };
  const int left = pixels(FCurbs.Left), top = pixels(FCurbs.Top);
  return {-left, -top, left + pixels(FDocWidth + FCurbs.Right), top + pixels(FDocHeight + FCurbs.Bottom)};
}

QPointF TdtpShape::ShapeToCache(QPointF point) const {
  // Without a valid cache the answer is -1, -1, which lies outside any bitmap.
  return CacheIsValid() ? point * FCacheDpm - CacheExtents(FCacheDpm).topLeft() : QPointF(-1, -1);
}

float TdtpShape::CacheDpmFor(const TDeviceContext& context) const {
  const TFloatRect all = CurbedRect();
  const double width = all.Width() * double(context.CacheDpm),
               height = all.Height() * double(context.CacheDpm);
  double largest = LargestCache, longest = LongestCache;
  if (context.DeviceType != TDeviceType::dtScreen) {
    // The outermost parent serves as the page.
    const TdtpShape* page = this;
    while (page->FParent) page = page->FParent;
    const double across = page->FDocWidth * double(context.CacheDpm),
                 down = page->FDocHeight * double(context.CacheDpm);
    // A page of 1000 by 1000 pixels allows 8 million; one of 100 by 100 would allow 80,000 and
    // gets AlwaysSmall instead. A page without area keeps the limit for the screen.
    if (across * down > 0) largest = std::max(AlwaysSmall, MostPagesInCache * across * down);
    longest = std::max(longest, MostPagesInCache * std::max(across, down));
  }
  // Area grows with the square of the resolution, hence the root. On the screen, 8192 by 8192
  // pixels are four times LargestCache, so the excess is 2 and the resolution is halved.
  const double excess = std::max({std::sqrt(width * height / largest), width / longest, height / longest});
  if (!(excess > 1)) return context.CacheDpm;
  return static_cast<float>(context.CacheDpm / excess);
}

bool TdtpShape::HasScreenElements() {
  return std::ranges::any_of(FShapes, [](const auto& shape) {
    return shape->FVisible && (shape->FAutoCreated || shape->HasScreenElements());
  });
}

/// Thumbnails are prints in the very resolution of the screen, and mostly look the same.
bool TdtpShape::CacheSuits(const TDeviceContext& context) {
  // Comparing floats exactly works because BuildCache stored the result of the same calculation.
  // The device matters only if some visible child, at any depth, was made automatically.
  return KeepsCache() && CacheIsValid() && FCacheDpm == CacheDpmFor(context) &&
         (FCacheDevice == context.DeviceType || !HasScreenElements());
}

void TdtpShape::BuildCache(const TDeviceContext& context) {
  // Has to be stored first: the extents, the context and the rectangle below all derive from it.
  FCacheDpm = CacheDpmFor(context);
  FCacheDevice = context.DeviceType;
  const QRect extents = CacheExtents(FCacheDpm);
  // Under a mouse that drags, or with each typed letter, the cursor would flicker.
  const bool showsWork = context.DeviceType == TDeviceType::dtScreen && FDocument && FDocument->HasView() &&
                         !FDocument->IsDragging() && !FDocument->EditedShape() &&
                         double(extents.width()) * extents.height() > SlowCache &&
                         !QGuiApplication::overrideCursor();
  if (showsWork) QGuiApplication::setOverrideCursor(Qt::BusyCursor);
  // Gives the cursor back even if painting throws.
  const auto endWork = qScopeGuard([showsWork] {
    if (showsWork) QGuiApplication::restoreOverrideCursor();
  });
  if (!FCacheDIB) FCacheDIB = std::make_unique<TBitmap32>();
  FCacheDIB->SetSize(extents.width(), extents.height());
  // The bitmap may be left from an earlier build, so its old content has to go.
  FCacheDIB->Clear(context.Background);
  FCacheDIB->SetOuterColor(context.Background);
  TDeviceContext own = context;
  // Children take their resolution from this context; with the caller's, they would not match a
  // cache that was made coarser.
  own.ActualDpm = own.CacheDpm = FCacheDpm;
  const auto length = [&own](int pixels) { return static_cast<float>(pixels) / own.ActualDpm; };
  // Taken from the whole pixels, not from the curbs, so that the scale comes out as the cache's
  // resolution: 42 pixels at 4 per unit are 10.5 units.
  const TFloatRect rect{length(extents.left()), length(extents.top()),
                        length(extents.left() + extents.width()), length(extents.top() + extents.height())};
  RenderShapeDirect(*FCacheDIB, rect, own);
  // After the children, so that they are mirrored along with the shape, but before the symbol and
  // the screen elements, which must not be.
  PaintEffects(*FCacheDIB, own);
  PaintQualitySymbol(*FCacheDIB, own);
  if (context.DeviceType == TDeviceType::dtScreen) RenderScreenElements(*FCacheDIB, rect);
}

void TdtpShape::RenderShapeCached(TBitmap32& target, const TFloatRect& rect, const TDeviceContext& context,
                                  TShapeSpace space) {
  const bool isPlaced = space == TShapeSpace::Parent;
  // Edges are rounded to whole pixels, and may so reach into a target that lies beside them.
  const float reach = 2 / context.ActualDpm;
  if (TFloatRect overlap;
      isPlaced && !IntersectRect(overlap, ParentRect(true), InflateRect(rect, reach, reach)))
    return;
  if (target.IsEmpty() || !(context.CacheDpm > 0)) return;
  if (!CacheSuits(context)) BuildCache(context);
  // Set at each drawing, as the alpha may have changed since the cache was built.
  FCacheDIB->SetMasterAlpha(FMasterAlpha);
  const float dpm = CacheDpmFor(context);
  const QPoint extent = CacheExtents(dpm).topLeft();
  TdtpTransform transform;
  // The first pixel of the cache lies left of and above the origin by the curbs. This step puts
  // the origin at 0, 0, and it must come before the turn, which would otherwise go around the
  // corner of the bitmap.
  transform.Translate(extent.x(), extent.y());
  transform.Scale(1 / dpm, 1 / dpm);
  if (isPlaced) {
    transform.Rotate(0, 0, -FDocAngle);
    transform.Translate(FDocLeft, FDocTop);
  }
  AddView(transform, rect, target);

  const QPointF corner = transform.XFormP({0, 0});
  const QPointF opposite = transform.XFormP(QPointF(FCacheDIB->Width(), FCacheDIB->Height())) - corner;
  // True if the cache covers its own number of pixels in the target, to within one. It is then
  // copied at a rounded position, without the softening that resampling brings.
  const bool fitsPixels = (!isPlaced || FDocAngle == 0) && std::abs(opposite.x() - FCacheDIB->Width()) < 1 &&
                          std::abs(opposite.y() - FCacheDIB->Height()) < 1;
  if (fitsPixels) {
    DrawBitmap(target, RoundPoint(corner), *FCacheDIB, TDrawMode::Merge);
  } else {
    const TFloatRect whole{0, 0, float(FCacheDIB->Width()), float(FCacheDIB->Height())};
    TdtpMapSampler(transform).SampleRect(target, *FCacheDIB, whole);
  }
  if (context.DropCacheAfterRender) CacheFree();
}

void TdtpShape::PaintEffects(TBitmap32& image, const TDeviceContext&) {
  if (FMirrored) MirrorBitmap(image);
  if (FFlipped) FlipBitmap(image);
}

bool TdtpShape::PreparePictures(const TDeviceContext& context) {
  bool isReady = true;
  // Goes on after a child that is not ready, so that each visible one gets to prepare its
  // pictures.
  for (const auto& shape : FShapes)
    if (shape->FVisible && !shape->PreparePictures(context)) isReady = false;
  return isReady;
}

void TdtpShape::DropPictures() {
  for (const auto& shape : FShapes) shape->DropPictures();
}

TBitmap32 TdtpShape::ExportToBitmap(int width, int height, TStretchFilter filter, TDeviceType device,
                                    int curbSize) {
  if (width <= 0 || height <= 0 || curbSize < 0 || !(FDocWidth > 0 && FDocHeight > 0)) return {};
  TBitmap32 bitmap(width + 2 * curbSize, height + 2 * curbSize);
  TDeviceContext context;
  context.DeviceType = device;
  // The tighter direction decides: 100 by 50 units on 200 by 200 pixels allow 2 and 4, so 2 is
  // taken. A curb of 10 pixels then makes a margin of 5 units.
  context.ActualDpm = context.CacheDpm =
      std::min(static_cast<float>(width) / FDocWidth, static_cast<float>(height) / FDocHeight);
  context.Quality = filter;
  const float margin = static_cast<float>(curbSize) / context.ActualDpm;
  PreparePictures(context);
  RenderShape(bitmap, InflateRect({0, 0, FDocWidth, FDocHeight}, margin, margin), context, TShapeSpace::Own);
  return bitmap;
}

QRect TdtpShape::CanvasRect() const {
  const QPoint leftTop = ShapeToPoint({0, 0}), rightBottom = ShapeToPoint({FDocWidth, FDocHeight});
  // Built from a size, because a QRect made from two points includes the second one and would be a
  // pixel too large.
  return {leftTop, QSize(rightBottom.x() - leftTop.x(), rightBottom.y() - leftTop.y())};
}
