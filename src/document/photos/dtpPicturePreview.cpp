/*
 * Scales a part of a picture to the size in which it is painted, and keeps the result so that
 * painting it again needs neither decoding nor stretching. Prepare starts the decoding and tells
 * whether the source is ready; Paint takes the kept preview if it fits, or else makes one from the
 * source. FPicture holds the preview, while FMade, a weak reference, and FPart tell what it was
 * made for. Forget gives up only this match; Drop also lets go of the source and the picture.
 */
#include "document/photos/dtpPicturePreview.h"

#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Numbers.h"

#include <algorithm>

namespace {

/// A view that is zoomed in deep shows so little of a picture that all of it would be a waste.
constexpr qint64 LargestPreview = 16 * 1024 * 1024;  // pixels
/// Larger ones are decoded again when the picture is needed in another size.
constexpr qint64 LargestKeptSource = 8 * 1024 * 1024;
/// A print comes in pieces, which share one preview; no sheet has more of them.
constexpr qint64 MostPiecesOfPrint = 128;

// Widened before multiplying, as 50000 x 50000 exceeds an int.
qint64 PixelCount(QSize size) { return qint64{size.width()} * size.height(); }

/// What the whole picture must have so that the part has enough pixels.
QSize WholeFor(QSize picture, const QRect& part, QSize size) {
  const auto scaled = [](int whole, int from, int to) {
    // If 1000 of 4000 pixels are shown 500 wide, the whole needs 2000. Rounding up avoids having
    // too few, and the cap keeps the number within an int.
    return static_cast<int>(std::min(std::ceil(double(whole) * to / from), 1e9));
  };
  return {scaled(picture.width(), part.width(), size.width()),
          scaled(picture.height(), part.height(), size.height())};
}

/// The part in a picture that was decoded smaller.
QRect ScaledPart(const QRect& part, QSize picture, QSize decoded) {
  const auto scaled = [](int place, int from, int to) {
    return static_cast<int>(Round(double(place) * to / from));
  };
  // Edges are scaled rather than sizes, so parts that adjoin still meet after rounding. In a
  // picture 4000 wide that was decoded to 1000, 1000 to 3000 becomes 250 to 750.
  const int left = scaled(part.x(), picture.width(), decoded.width());
  const int top = scaled(part.y(), picture.height(), decoded.height());
  const int right = scaled(part.x() + part.width(), picture.width(), decoded.width());
  const int bottom = scaled(part.y() + part.height(), picture.height(), decoded.height());
  // Even a tiny part keeps one pixel to stretch.
  return {left, top, std::max(right - left, 1), std::max(bottom - top, 1)};
}

}  // namespace

TdtpPicturePreview::TdtpPicturePreview(TPurpose purpose) : FPurpose(purpose) {
  FPicture.SetIsPreview(true);
  FPicture.SetStorage(rsExternal);
  FPicture.SetFileName(".zqm");
}

TdtpPicturePreview::TBitmapRef TdtpPicturePreview::Find(const QRect& part, QSize size) {
  const TBitmapRef made = FMade.lock();
  // The last condition notices when FPicture was given another bitmap meanwhile.
  return made && part == FPart && size == made->Bounds().size() && FPicture.GetBitmap() == made ? made
                                                                                                : nullptr;
}

TdtpPictureSource& TdtpPicturePreview::Source(TdtpBitmapResource& picture, const QRect& part, QSize size) {
  const QSize wanted = WholeFor(picture.GetPictureSize(), part, size);
  // A larger source also serves smaller sizes. It is not compared with `picture`, so Drop must
  // come before another picture is used.
  if (!FSource || !FSource->IsEnoughFor(wanted)) FSource = TdtpPictureSource::Start(picture, wanted);
  return *FSource;
}

bool TdtpPicturePreview::Prepare(TdtpBitmapResource& picture, const QRect& part, QSize size) {
  if (part.isEmpty() || size.isEmpty()) return true;
  if (const TBitmapRef made = FMade.lock(); made && part == FPart) {
    const QSize off = made->Bounds().size() - size;
    // A pixel more or less does not hold up painting, but Find wants the exact size, so Paint then
    // stretches anew.
    if (std::abs(off.width()) <= 1 && std::abs(off.height()) <= 1) return true;
  }
  return Source(picture, part, size).IsReady();
}

void TdtpPicturePreview::Paint(TBitmap32& target, const QRect& canvas, TdtpBitmapResource& picture,
                               const QRect& part, bool isMoving) {
  TBitmapRef preview = Find(part, canvas.size());
  if (!preview) {
    const bool isForScreen = FPurpose == TPurpose::Screen;
    const TBitmapRef whole = Source(picture, part, canvas.size()).GetBitmap();
    const QRect from = ScaledPart(part, picture.GetPictureSize(), whole->Bounds().size());
    // The limit for print grows with the piece: one of 2000 x 1000 pixels allows 256 million, far
    // above LargestPreview.
    const qint64 ofAllPieces = isForScreen ? 0 : MostPiecesOfPrint * PixelCount(target.Bounds().size());
    const bool isTooLarge = PixelCount(canvas.size()) > std::max(LargestPreview, ofAllPieces);
    // A print that lies wholly within this piece is not needed for another one, so no preview is
    // made.
    const bool isPainted = isTooLarge || (!isForScreen && target.Bounds().contains(canvas));
    if (isPainted) {
      StretchBitmap(target, canvas, *whole, from, TStretchFilter::Lanczos, TDrawMode::Merge);
    } else {
      TBitmap32 made(canvas.width(), canvas.height());
      // Stretched on a bitmap of its own; blending with what lies below waits for DrawBitmap.
      StretchBitmap(made, made.Bounds(), *whole, from, TStretchFilter::Lanczos);
      preview = std::make_shared<const TBitmap32>(std::move(made));
      FPicture.SetBitmap(preview);
      FMade = preview;
      FPart = part;
    }
    // Without a preview, each repaint of a picture that is too large needs the source again. A
    // small source stays for other sizes on the screen.
    const bool isKept =
        isTooLarge || (isForScreen && PixelCount(whole->Bounds().size()) <= LargestKeptSource);
    if (!isKept && !isMoving) FSource.reset();
  }
  // Null if the picture was stretched straight into the target.
  if (preview) DrawBitmap(target, canvas.topLeft(), *preview, TDrawMode::Merge);
}

void TdtpPicturePreview::Forget() { FMade.reset(); }

void TdtpPicturePreview::Drop() {
  FMade.reset();
  FSource.reset();
  FPicture.Drop();
}
