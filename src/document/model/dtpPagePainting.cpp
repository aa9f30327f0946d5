// The paper below the shapes, and the helper lines that only the screen shows.

#include "document/model/dtpDocument.h"
#include "document/model/dtpPage.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Numbers.h"

#include <algorithm>

namespace {

// 150 / 25.4, in pixels per millimetre.
constexpr float TileDpm = 5.9055118F;  // repeated backgrounds count 150 pixels to the inch

constexpr TColor32 White{0xFFFFFFFF}, Black{0xFF000000};

QRect Between(QPoint leftTop, QPoint rightBottom) {
  // The right bottom point is excluded: (0, 0) and (10, 5) give 10 by 5 pixels. QRect's
  // constructor from two points would include it.
  return {leftTop, QSize(rightBottom.x() - leftTop.x(), rightBottom.y() - leftTop.y())};
}

/// The last tile of a row or column shows only its beginning.
void PaintTiles(TBitmap32& target, const QRect& paper, QSize tile, const TBitmap32& picture,
                TStretchFilter filter) {
  const QRect visible = paper & target.Bounds();
  if (visible.isEmpty()) return;
  // Small tiles are many, and stretched once for all; of large ones only what is seen is made.
  const bool isSmall = tile.width() <= visible.width() && tile.height() <= visible.height();
  // Left empty for large tiles, which are stretched piece by piece in the loop.
  const TBitmap32 stretched = isSmall ? Stretched(picture, tile, filter) : TBitmap32();
  // Finds the start of the tile that covers `place`, counted from the paper's corner so that the
  // tiles stay put when only a part is seen. With origin 5 and step 60, place 205 gives 185. The
  // division rounds down only because `visible` lies within the paper and the difference is never
  // negative.
  const auto firstBefore = [](int place, int origin, int step) {
    return (place - origin) / step * step + origin;
  };
  for (int y = firstBefore(visible.top(), paper.top(), tile.height()); y <= visible.bottom();
       y += tile.height())
    for (int x = firstBefore(visible.left(), paper.left(), tile.width()); x <= visible.right();
         x += tile.width()) {
      // Tiles start at the paper's corner, so this cuts only at the right and bottom, and the
      // source can begin at (0, 0).
      const QRect part = QRect(QPoint(x, y), tile) & paper;
      if (isSmall) {
        DrawBitmap(target, part.topLeft(), stretched, {QPoint(0, 0), part.size()}, TDrawMode::Blend);
        continue;
      }
      // The same share of the picture as of the tile: 50 of 200 tile pixels take 100 of a picture
      // 400 wide.
      const QSize shown(Round(double(part.width()) / tile.width() * picture.Width()),
                        Round(double(part.height()) / tile.height() * picture.Height()));
      StretchBitmap(target, part, picture, {QPoint(0, 0), shown}, filter, TDrawMode::Blend);
    }
}

/// What shows through where a page has no colour.
void PaintPattern(TBitmap32& target, const QRect& paper) {
  constexpr int square = 8;
  const QRect visible = paper & target.Bounds();
  for (int y = visible.top(); y <= visible.bottom(); ++y)
    for (int x = visible.left(); x <= visible.right(); ++x) {
      // Squares are counted from the paper's corner, which is grey, so the pattern moves along
      // with the page.
      const bool isGrey = ((x - paper.left()) / square + (y - paper.top()) / square) % 2 == 0;
      target.SetPixel(x, y, isGrey ? TColor32{0xFFB0B0B0} : White);
    }
}

/// Two white pixels, two black ones, and so on around the rectangle, so that it shows on every photo.
void PaintDottedFrame(TBitmap32& target, const QRect& frame) {
  int way = 0;
  const auto dot = [&](int x, int y) {
    if (target.Bounds().contains(x, y)) target.SetPixel(x, y, way / 2 % 2 == 0 ? White : Black);
    // Counts pixels outside the target as well, so that clipping does not shift the dots.
    ++way;
  };
  // Each side leaves its last corner to the next one, so no corner is counted twice: a frame of 10
  // by 6 pixels takes 9 + 5 + 9 + 5 = 28 dots.
  for (int x = frame.left(); x < frame.right(); ++x) dot(x, frame.top());
  for (int y = frame.top(); y < frame.bottom(); ++y) dot(frame.right(), y);
  for (int x = frame.right(); x > frame.left(); --x) dot(x, frame.bottom());
  for (int y = frame.bottom(); y > frame.top(); --y) dot(frame.left(), y);
}

}  // namespace

/// On the screen, frame and shadow need a pixel at the edges; a print has none to give away.
QRect TdtpPage::PaperRect(const TDeviceContext& context) const {
  const QRect page = CanvasRect();
  // Print layout is only reported with a document, so FOwner can be used below.
  if (context.DeviceType != TDeviceType::dtScreen || GetViewStyle() != vsPrintLayout) return page;
  // A page of 100 by 50 pixels at (0, 0) becomes 101 by 51 with a shadow; without one it starts at
  // (1, 1) with 99 by 49.
  return FOwner->Settings().ShowPageShadow ? page.adjusted(0, 0, 1, 1) : page.adjusted(1, 1, 0, 0);
}

void TdtpPage::PaintDib(TBitmap32& target, const TDeviceContext& context) {
  // From here on the order is the order of layers: paper or pattern, then what the document's
  // handler paints, then the helper lines.
  PreparePictures(context);
  const QRect paper = PaperRect(context);
  const bool isScreen = context.DeviceType == TDeviceType::dtScreen;
  // The pattern takes the place of both page colour and background picture, but only on the
  // screen.
  if (isScreen && GetHelperMethod() == hmPattern)
    PaintPattern(target, paper);
  else
    PaintPaper(target, paper, context);
  if (!FOwner) return;
  if (FOwner->OnPaintBackground) {
    QImage image = target.AsImage();
    QPainter painter(&image);
    TCanvas canvas(painter);
    FOwner->OnPaintBackground(canvas, context, paper);
  }
  if (isScreen) PaintHelpers(target, paper);
}

void TdtpPage::PaintForeground(TBitmap32& target, const TDeviceContext& context) {
  if (!FOwner || !FOwner->OnPaintForeground) return;
  QImage image = target.AsImage();
  QPainter painter(&image);
  TCanvas canvas(painter);
  FOwner->OnPaintForeground(canvas, context, PaperRect(context));
}

void TdtpPage::PaintPaper(TBitmap32& target, const QRect& paper, const TDeviceContext& context) {
  // A transparent target gets no page colour, though the background picture is still painted.
  if (context.DeviceType != TDeviceType::dtTransparent)
    FillRectangle(target, paper, ToColor32(GetPageColor()));
  const auto picture = FShowBackgroundImage ? GetBackgroundBitmap() : nullptr;
  if (!picture || picture->IsEmpty()) return;
  // Stretched over the page itself and not over `paper`, which may be a pixel larger or smaller.
  if (!GetBackgroundTiled())
    return StretchBitmap(target, CanvasRect(), *picture, picture->Bounds(), context.Quality,
                         TDrawMode::Blend);
  // The picture's size in millimetres, mapped to the view: 300 pixels are 50.8 mm, whatever the
  // zoom.
  const QPoint corner = ShapeToPoint(QPointF(picture->Width(), picture->Height()) / TileDpm);
  // At least one pixel, because PaintTiles divides by the tile's size and steps by it.
  const QSize tile(std::max(corner.x() - paper.left(), 1), std::max(corner.y() - paper.top(), 1));
  PaintTiles(target, paper, tile, *picture, context.Quality);
}

void TdtpPage::PaintHelpers(TBitmap32& target, const QRect& paper) {
  // PaintDib calls this only with a document.
  const TdtpDocumentSettings& settings = FOwner->Settings();
  const float grid = GetGridSize();
  // Whole cells only: 210 mm with a grid of 20 gives 10 columns, the last line at 200. A grid of 0
  // gives none.
  const int columns = grid > 0 ? static_cast<int>(FDocWidth / grid) : 0;
  const int rows = grid > 0 ? static_cast<int>(FDocHeight / grid) : 0;
  const TColor32 gridColor = ToColor32(GetGridColor());
  // Each line is mapped from its own millimetres, so that rounding does not add up across the
  // page.
  const auto at = [&](int column, int row) { return ShapeToPoint(QPointF(column, row) * grid); };
  // The first pixels beyond the paper, unlike QRect's own right() and bottom(), which are the last
  // ones inside.
  const int right = paper.left() + paper.width(), bottom = paper.top() + paper.height();
  if (GetHelperMethod() == hmGrid) {
    // Starts at 1, as the page's edge needs no line. The lines stop one pixel short of the paper's
    // edges, where the frame runs.
    for (int i = 1; i <= columns; ++i)
      if (const int x = at(i, 0).x(); x < right)
        FillRectangle(target, {x, paper.top() + 1, 1, paper.height() - 2}, gridColor);
    for (int j = 1; j <= rows; ++j)
      if (const int y = at(0, j).y(); y < bottom)
        FillRectangle(target, {paper.left() + 1, y, paper.width() - 2, 1}, gridColor);
  }
  if (GetHelperMethod() == hmDots)
    for (int i = 1; i <= columns; ++i)
      for (int j = 1; j <= rows; ++j)
        if (const QPoint dot = at(i, j); target.Bounds().contains(dot))
          target.SetPixel(dot.x(), dot.y(), gridColor);
  if (GetShowMargins()) {
    const TFloatRect margins = MarginRect();
    // The added pixel makes up for the excluded corner in Between, so the right and bottom dots
    // lie on the margins themselves.
    PaintDottedFrame(target, Between(ShapeToPoint({margins.Left, margins.Top}),
                                     ShapeToPoint({margins.Right, margins.Bottom}) + QPoint(1, 1)));
  }
  // Guides that belong in front are left out here, since shapes are painted over this layer.
  if (settings.GuidesVisible && !settings.GuidesToFront && FPageGuides.GetGuideCount() > 0) {
    QImage image = target.AsImage();
    QPainter painter(&image);
    TCanvas canvas(painter);
    FPageGuides.PaintAllGuides(canvas, [this](QPointF point) { return ShapeToPoint(point); });
  }
  if (!FParent && GetViewStyle() == vsPrintLayout && settings.ShowPageShadow) {
    // The shadow reaches one millimetre beyond the page. At 4 pixels per millimetre a page 210
    // wide at 0 has `right` at 841 and the shadow's end at 845, so `depth` is 4.
    const QPoint shadow = ShapeToPoint({FDocWidth + 1, FDocHeight + 1}) + QPoint(1, 1);
    const int depth = shadow.x() - right;
    const TColor32 color = ToColor32(settings.PageShadowColor);
    const auto fill = [&](QPoint from, QPoint to) { FillRectangle(target, Between(from, to), color); };
    // Four lines of one pixel make the frame, drawn just inside the paper's edges.
    fill(paper.topLeft(), {right, paper.top() + 1});
    fill(paper.topLeft(), {paper.left() + 1, bottom});
    fill({paper.left(), bottom - 1}, {right, bottom});
    fill({right - 1, paper.top()}, {right, bottom});
    // Both strips start `depth` pixels in, which makes the page seem to float. The bottom strip
    // includes the corner, so the right one stops at `bottom`.
    fill({paper.left() + depth, bottom}, shadow);
    fill({right, paper.top() + depth}, {shadow.x(), bottom});
  }
}
