#include "document/view/dtpPagePicture.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>

namespace {
/// Edges in the very middle of a pixel must fall to the same side in all pieces.
constexpr QPointF NoTie(0.01, 0.01);
constexpr int NearlyTransparent = 50;  // of 255; as for shapes that keep their pixels
}  // namespace

void TdtpPagePicture::SetSize(QSize size, double ratio) {
  if (size == FSize && ratio == FRatio) return;
  const QRect known = ratio == FRatio ? QRect(QPoint(0, 0), FSize) : QRect();
  FStale += QRegion(QRect(QPoint(0, 0), size)) - known;
  FSize = size;
  FRatio = ratio;
  MoveImage({0, 0});
}

void TdtpPagePicture::MoveImage(QPoint way) {
  QImage moved(static_cast<int>(std::ceil(FSize.width() * FRatio)),
               static_cast<int>(std::ceil(FSize.height() * FRatio)), QImage::Format_RGB32);
  moved.fill(ToQColor(FDocument.Color()));
  FImage.setDevicePixelRatio(1);
  QPainter(&moved).drawImage(way, FImage);
  FImage = moved;
  FImage.setDevicePixelRatio(FRatio);
}

void TdtpPagePicture::Scroll(QPoint way) {
  const QPointF pixels = QPointF(way) * FRatio;
  const QRect whole(QPoint(0, 0), FSize);
  if (pixels != pixels.toPoint()) {
    FStale = whole;
    return;
  }
  MoveImage(pixels.toPoint());
  FStale = FStale.translated(way) + (QRegion(whole) - whole.translated(way));
}

void TdtpPagePicture::PaintMissing(const QRegion& part) {
  const QRegion missing = FStale & part & QRect(QPoint(0, 0), FSize);
  FStale -= part;
  // Near to each other they cost less in one piece.
  const QRect all = missing.boundingRect();
  qint64 pixels = 0;
  for (const QRect& each : missing) pixels += qint64{each.width()} * each.height();
  if (qint64{all.width()} * all.height() < 2 * pixels) return PaintPart(all);
  for (const QRect& each : missing) PaintPart(each);
}

QRect TdtpPagePicture::PixelsOf(const QRect& part) const {
  const QPoint from(static_cast<int>(std::floor(part.left() * FRatio)),
                    static_cast<int>(std::floor(part.top() * FRatio)));
  const QPoint to(static_cast<int>(std::ceil((part.left() + part.width()) * FRatio)),
                  static_cast<int>(std::ceil((part.top() + part.height()) * FRatio)));
  return {from, QSize(to.x() - from.x(), to.y() - from.y())};
}

/// `window` is the view's left top corner, in millimetres of the shape's parent.
void TdtpPagePicture::Render(TdtpShape& shape, QPointF window, const QRect& pixels, TDeviceType device,
                             TBitmap32& piece) const {
  TDeviceContext context;
  context.DeviceType = device;
  context.Background = ToColor32(FDocument.GetCurrentPage()->GetPageColor(), 0);
  context.ActualDpm = context.CacheDpm = FDocument.ScreenDpm() * static_cast<float>(FRatio);
  const auto toParent = [&](QPointF pixel) { return dtpPoint((pixel - NoTie) / context.ActualDpm + window); };
  const TFloatPoint corner = toParent(pixels.topLeft()),
                    end = toParent(pixels.topLeft() + QPoint(pixels.width(), pixels.height()));
  shape.RenderShape(piece, {corner.X, corner.Y, end.X, end.Y}, context, TShapeSpace::Parent);
}

void TdtpPagePicture::PaintPart(const QRect& part) {
  const QRect pixels = PixelsOf(part);
  const QPoint from = pixels.topLeft();
  TBitmap32 piece(pixels.width(), pixels.height(), ToColor32(FDocument.Color()));
  if (piece.IsEmpty()) return;
  if (TdtpPage* page = FDocument.GetCurrentPage())
    Render(*page, FDocument.WindowPos, pixels, TDeviceType::dtScreen, piece);
  const QRect target = pixels & FImage.rect();
  for (int y = target.top(); y <= target.bottom(); ++y)
    std::memcpy(reinterpret_cast<quint32*>(FImage.scanLine(y)) + target.left(),
                piece.Line(y - from.y()) + target.left() - from.x(),
                static_cast<size_t>(target.width()) * sizeof(quint32));
}

/// For each pixel of that part, whether the shape shows anything in it.
std::vector<bool> TdtpPagePicture::InkOf(TdtpShape& shape, const QRect& part) const {
  const TdtpPage& page = *FDocument.GetCurrentPage();
  const QRect pixels = PixelsOf(part);
  TBitmap32 piece(pixels.width(), pixels.height());
  if (piece.IsEmpty()) return {};
  // Shapes that keep their pixels, also those in a group, would have to make them anew for another device.
  const bool mayKeepPixels = shape.GetMustCache() || shape.GetShapeCount() > 0;
  const TDeviceType device = mayKeepPixels ? TDeviceType::dtScreen : TDeviceType::dtTransparent;
  Render(shape, QPointF(FDocument.WindowPos) - QPointF(page.DocLeft(), page.DocTop()), pixels, device, piece);
  std::vector<bool> ink;
  ink.reserve(piece.Pixels().size());
  const int least = NearlyTransparent * shape.MasterAlpha() / 255;
  for (const quint32 pixel : piece.Pixels()) ink.push_back(TColor32{pixel}.Alpha() > least);
  return ink;
}

bool TdtpPagePicture::IsPaintedIn(TdtpShape& shape, const QRect& part) const {
  return shape.BoundsRect().intersects(part) && std::ranges::any_of(InkOf(shape, part), std::identity());
}

bool TdtpPagePicture::StandsOn(TdtpShape& shape, TdtpShape& other) const {
  constexpr int height = 50;  // of a strip; the first one mostly tells
  const QRect common = shape.BoundsRect() & other.BoundsRect();
  for (int top = common.top(); top <= common.bottom(); top += height) {
    const QRect strip = common & QRect(common.left(), top, common.width(), height);
    const std::vector<bool> ink = InkOf(shape, strip);
    if (std::ranges::none_of(ink, std::identity())) continue;  // the other one need not be painted then
    const std::vector<bool> ground = InkOf(other, strip);
    for (size_t i = 0; i < ink.size(); ++i)
      if (ink[i] && ground[i]) return true;
  }
  return false;
}
