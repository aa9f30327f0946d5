// A page on its way to a printer, in pieces of limited size.

#include "document/graphics/dtpUtil.h"
#include "document/model/dtpDocumentBrackets.h"
#include "document/model/dtpPage.h"
#include "platform/graphics/Stretch.h"
#include "platform/graphics/Turn.h"
#include "platform/text/Numbers.h"

#include <algorithm>

namespace {

// Larger pieces are halved by PrintCurrRect until they fit.
constexpr qint64 BitmapPrintSizeLimit = 1'920'000;  // pixels
constexpr float FastDpm = 5.9055118F;               // 150 dpi

int ToPixels(double length) { return static_cast<int>(Round(length)); }

QSize ToPixels(float width, float height, float dpm) {
  return {ToPixels(width * dpm), ToPixels(height * dpm)};
}

/// The part in pixels; neighbours meet without a gap.
QRect ToPixels(const TFloatRect& part, double across, double down) {
  const QPoint leftTop(ToPixels(part.Left * across), ToPixels(part.Top * down));
  // The size is the difference of two rounded edges, not a rounded length. At one pixel per unit,
  // a part from 10.4 to 20.6 covers 10 to 21, and its neighbour starts at 21.
  return {leftTop,
          QSize(ToPixels(part.Right * across) - leftTop.x(), ToPixels(part.Bottom * down) - leftTop.y())};
}

std::pair<QRect, QRect> Halves(const QRect& whole, bool isAcross) {
  QRect first = whole, second = whole;
  if (isAcross) {
    first.setWidth(whole.width() / 2);
    // setLeft keeps the right edge, so an odd pixel goes to the second half: 101 becomes 50 and
    // 51.
    second.setLeft(whole.left() + first.width());
  } else {
    first.setHeight(whole.height() / 2);
    second.setTop(whole.top() + first.height());
  }
  return {first, second};
}

/// Brings pieces of an upright page to their places on the sheet.
struct TSheet {
  QSize Page;     ///< as large as the sheet lets it be
  QPoint Corner;  ///< of the turned page
  TdtpPrintOptions Options;

  TSheet(const TdtpPage& page, const QRect& target, const TdtpPrintOptions& options) : Options(options) {
    const bool isTurned = options.Rotation % 2 == 1;
    // The page is measured upright, so for a quarter turn the sheet is turned instead. A page of
    // 210 by 297 on 2970 by 2100 pixels then gets 2100 by 2970, and covers the sheet once turned.
    const QSize room = isTurned ? target.size().transposed() : target.size();
    Page = ToPixels(page.DocWidth(), page.DocHeight(), Fitting(page, room));
    const QSize size = isTurned ? Page.transposed() : Page;
    Corner =
        target.topLeft() + QPoint((target.width() - size.width()) / 2, (target.height() - size.height()) / 2);
  }

  static float Fitting(const TdtpPage& page, QSize room) {
    // The smaller scale wins, so that the whole page fits; in pixels per millimetre.
    return std::min(static_cast<float>(room.width()) / page.DocWidth(),
                    static_cast<float>(room.height()) / page.DocHeight());
  }

  QRect PlaceOf(const QRect& piece) const {
    // The four gaps between the piece and the edges of the upright page; turning decides which two
    // of them count from the sheet's left and top.
    int left = piece.x(), right = Page.width() - piece.x() - piece.width();
    int top = piece.y(), bottom = Page.height() - piece.y() - piece.height();
    const bool isTurned = Options.Rotation % 2 == 1;
    // Mirroring happens on the sheet, after the turn. There a quarter turn has laid the page's
    // height across, so Mirrored swaps top and bottom instead. With Rotation 1, a page of 100 by
    // 200 and a piece 50 high at its top, the piece moves from 0 to 150 across.
    if (isTurned ? Options.Flipped : Options.Mirrored) std::swap(left, right);
    if (isTurned ? Options.Mirrored : Options.Flipped) std::swap(top, bottom);
    switch (Options.Rotation) {
      case 1:
        return {Corner + QPoint(top, right), piece.size().transposed()};
      case 2:
        return {Corner + QPoint(right, bottom), piece.size()};
      case 3:
        return {Corner + QPoint(bottom, left), piece.size().transposed()};
      default:
        return {Corner + QPoint(left, top), piece.size()};
    }
  }

  void Turn(TBitmap32& piece) const {
    // Turning comes before mirroring; PlaceOf counts on this order, and pieces would land in wrong
    // places with another.
    if (Options.Rotation == 1) TurnLeft(piece);
    if (Options.Rotation == 2) TurnAround(piece);
    if (Options.Rotation == 3) TurnRight(piece);
    if (Options.Mirrored) MirrorBitmap(piece);
    if (Options.Flipped) FlipBitmap(piece);
  }
};

}  // namespace

TDeviceContext TdtpPage::PrintContext(float dpm) {
  TDeviceContext context;
  context.DeviceType = TDeviceType::dtPrinter;
  context.Background = ToColor32(GetPageColor(), 0);
  context.ActualDpm = context.CacheDpm = dpm;
  if (FOwner) context.Quality = FOwner->Settings().Quality;
  return context;
}

void TdtpPage::Print(QPainter& printer, const QRect& target, const TdtpPrintOptions& options) {
  LoadPageAsNeeded();  // before that it has no size of its own
  PrintCurrRect(printer, target, {0, 0, FDocWidth, FDocHeight}, options);
}

void TdtpPage::PrintFast(QPainter& printer, const QRect& target, TdtpPrintOptions options) {
  // Changes only this call's copy, and overrides the resolution that was asked for.
  options.Resolution = FastDpm;
  Print(printer, target, options);
}

void TdtpPage::PrintScreen(QPainter& printer, const QRect& target, bool isFitted, float largestDpm) {
  LoadPageAsNeeded();
  if (!FOwner) return;
  const float dpm = FOwner->View() ? FOwner->ScreenDpm() : std::min(FOwner->ScreenDpm(), largestDpm);
  const QSize size = ToPixels(FDocWidth, FDocHeight, dpm);
  if (size.isEmpty()) return;
  // Lives until the method returns, so the rendering below runs as printing.
  const TdtpPrinting printing(*FOwner);
  TBitmap32 picture(size.width(), size.height());
  RenderShape(picture, {0, 0, FDocWidth, FDocHeight}, PrintContext(dpm), TShapeSpace::Own);
  if (!isFitted) return printer.drawImage(target.topLeft(), picture.AsImage());
  // Default options, so the page stays upright and is only scaled and centred.
  const TSheet sheet(*this, target, {});
  if (sheet.Page.isEmpty()) return;
  TBitmap32 fitted(sheet.Page.width(), sheet.Page.height());
  StretchBitmap(fitted, fitted.Bounds(), picture, picture.Bounds(), TStretchFilter::Linear);
  printer.drawImage(sheet.Corner, fitted.AsImage());
}

void TdtpPage::PrintCurrRect(QPainter& printer, const QRect& target, const TFloatRect& part,
                             const TdtpPrintOptions& options) {
  LoadPageAsNeeded();
  // The sizes are divided by further down; the negated test also turns away values that are not
  // numbers.
  if (!FOwner || target.isEmpty() || !(FDocWidth > 0 && FDocHeight > 0)) return;
  const TdtpPrinting printing(*FOwner);
  // Pieces are cut from an upright page; turns on the sheet come from the options alone.
  SetDocAngle(0);
  const TSheet sheet(*this, target, options);
  if (sheet.Page.isEmpty()) return;
  TDeviceContext context =
      PrintContext(options.Resolution > 0 ? options.Resolution : TSheet::Fitting(*this, sheet.Page));
  context.ForceResolution = true;

  // `source` counts pixels of the rendering, `place` pixels of the upright page on the sheet. They
  // differ in size when a resolution is given.
  const auto printPiece = [&](const QRect& source, const QRect& place) {
    TBitmap32 piece(source.width(), source.height());
    // Back from whole pixels to millimetres, so that neighbouring pieces share their edge: at 10
    // pixels per millimetre, pixel 1050 is 105 mm for both.
    const auto length = [&context](int pixels) { return static_cast<float>(pixels) / context.ActualDpm; };
    RenderShape(piece,
                {length(source.x()), length(source.y()), length(source.x() + source.width()),
                 length(source.y() + source.height())},
                context, TShapeSpace::Own);
    // A piece in nothing but the page colour is not sent to the printer; progress is still
    // reported by the caller.
    if (FOwner->OptimizedPrinting && IsBitmapSingleColor(piece, ToColor32(GetPageColor()))) return;
    sheet.Turn(piece);
    printer.drawImage(sheet.PlaceOf(place), piece.AsImage());
  };
  // `from` and `to` are the shares of the page that are done before and after.
  const std::function<void(const QRect&, const QRect&, double, double)> printPieces =
      [&](const QRect& source, const QRect& place, double from, double to) {
        // Multiplied in 64 bits, as a large sheet at high resolution can exceed an int.
        if (qint64{source.width()} * source.height() <= BitmapPrintSizeLimit) {
          printPiece(source, place);
          return FOwner->DoPrintProgress(to);
        }
        // The longer side of the source decides, and both rectangles are cut the same way so that
        // they keep matching. 2100 by 2970 pixels are cut to 2100 by 1485 and then to 1050 by
        // 1485: four pieces, with progress at 0.25, 0.5, 0.75 and 1.
        const bool isAcross = source.height() < source.width();
        const auto [firstSource, secondSource] = Halves(source, isAcross);
        const auto [firstPlace, secondPlace] = Halves(place, isAcross);
        printPieces(firstSource, firstPlace, from, (from + to) / 2);
        printPieces(secondSource, secondPlace, (from + to) / 2, to);
      };
  printer.save();
  // Smooths pieces whose rendered size differs from their place; save and restore keep the hint
  // from the caller's later painting.
  printer.setRenderHint(QPainter::SmoothPixmapTransform);
  printPieces(
      ToPixels(part, context.ActualDpm, context.ActualDpm),
      ToPixels(part, sheet.Page.width() / double(FDocWidth), sheet.Page.height() / double(FDocHeight)), 0, 1);
  printer.restore();
  if (FOwner->Performance == dpMemoryOverSpeed) CacheDrop();
}
