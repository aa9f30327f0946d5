/*
 * Paints a page together with the pictures of its shapes named VISUALBACK, behind it, and VISUAL,
 * in front of it. The painter's constructor collects and hides these shapes and notes how far they
 * reach past the page; Paint then fits page and overhang into the limits, exports the page and
 * lays the three over each other. FitInto has to run before the drawing steps, since it sets the
 * scales that turn millimetres into pixels. Without a picture for either place the page comes back
 * alone, trimmed to its margins and framed.
 */
#include "operations/pages/ProductPicture.h"

#include "document/photos/dtpCropBitmap.h"
#include "document/tools/HiddenHints.h"
#include "foundation/core/Exceptions.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Paths.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Numbers.h"

#include <cmath>

namespace CreativeEditorTools {

namespace {

/// What single precision adds to a whole number makes no pixel.
int WholePixelsUp(double pixels) { return static_cast<int>(std::ceil(pixels - 1e-3)); }
int NearestPixels(double pixels) { return static_cast<int>(Round(pixels)); }

/// An engraving shows the product wherever the page is lighter than its ink.
void KeyOutPaper(TBitmap32& picture, TColor32 ink) {
  // The ink's smallest channel becomes opaque and 255 transparent, in a straight line between.
  // With ink (51, 51, 51) a blue of 51 gives alpha 255, 102 gives 255 - 64 = 191, and 255 gives 0.
  const int darkest = std::min({ink.Red(), ink.Green(), ink.Blue()});
  // White ink would make the divisor below zero.
  if (darkest == 255) return;
  std::array<int, 256> alphas{};
  for (int blue = darkest; blue < 256; ++blue)
    alphas[static_cast<size_t>(blue)] = 255 - NearestPixels((blue - darkest) * 255.0 / (255 - darkest));
  // A pixel has to be lighter than the ink in all three channels; the rest keep their alpha. Its
  // blue is then above the smallest channel, so the lookup stays in the filled part of the table.
  for (quint32& value : picture.Pixels())
    if (const TColor32 pixel{value};
        pixel.Red() > ink.Red() && pixel.Green() > ink.Green() && pixel.Blue() > ink.Blue())
      value = TColor32::FromArgb(alphas[static_cast<size_t>(pixel.Blue())], pixel.Red(), pixel.Green(),
                                 pixel.Blue())
                  .Value;
}

class TProductPainter {
 public:
  explicit TProductPainter(TdtpPage& page) : FPage(page), FHidden(page) {
    for (int i = 0; i < page.GetShapeCount(); ++i) {
      TdtpShape& shape = *page.GetShapes(i);
      if (shape.GetName() == "HINTCANVASBORDER") FCanvasBorders.push_back(shape.DocRect());
      if (shape.GetName() == "VISUAL") TakeVisual(shape, FFront);
      if (shape.GetName() == "VISUALBACK") TakeVisual(shape, FBack);
    }
  }

  TBitmap32 Paint(const TXmlDocument& project, QSize limits) {
    const QSize size = FitInto(limits);
    // A picture behind has to show through the page, so the paper is keyed out by the project's
    // font colour; otherwise the page is trimmed and framed.
    TBitmap32 layer = FBack.Picture ? KeyedPage(ToColor32(GetFontColor(&project))) : TrimmedPage();
    if (!FBack.Picture && !FFront.Picture) return layer;
    TBitmap32 picture(size.width(), size.height(), {0xFFFFFFFF});
    DrawVisual(picture, FBack);
    // The page starts where the overhang ends: 10 mm on the left at 1.5 pixels per millimetre put
    // it at column 15. Stretching brings the layer back to the page's size, which trimming or
    // keying may have changed.
    const QPoint corner(WholePixelsUp(FOverhang.Left * FScaleX), WholePixelsUp(FOverhang.Top * FScaleY));
    StretchBitmap(picture, {corner, PageSize()}, layer, layer.Bounds(), TStretchFilter::Lanczos,
                  TDrawMode::Merge);
    DrawVisual(picture, FFront);
    return picture;
  }

 private:
  struct TVisual {
    TFloatRect Place;
    std::shared_ptr<const TBitmap32> Picture;
  };

  void TakeVisual(TdtpShape& shape, TVisual& visual) {
    const auto widen = [](float& room, float overhang) {
      if (room < overhang) room += overhang;
    };
    // A shape that starts at -4 mm overhangs by 4 on the left; one that starts inside the page
    // gives a negative number and widens nothing.
    widen(FOverhang.Left, -shape.DocLeft());
    widen(FOverhang.Top, -shape.DocTop());
    widen(FOverhang.Right, shape.DocRight() - FPage.DocWidth());
    widen(FOverhang.Bottom, shape.DocBottom() - FPage.DocHeight());
    FHidden.Hide(shape);
    if (auto picture = PictureOf(shape)) visual = {shape.DocRect(), std::move(picture)};
  }

  /// The hint may name a picture that is made for previews.
  static std::shared_ptr<const TBitmap32> PictureOf(TdtpShape& shape) {
    if (shape.Hint() != shape.GetName() && FileExists(shape.Hint()))
      return std::make_shared<TBitmap32>(LoadImageFile(shape.Hint()));
    if (auto* box = dynamic_cast<TdtpCropBitmap*>(&shape); box && box->IsEmpty()) return nullptr;
    auto* picture = dynamic_cast<TdtpBitmapShape*>(&shape);
    return picture ? picture->Image().GetBitmap() : nullptr;
  }

  // The tighter side takes its limit in full and the other follows: 200 x 100 mm into 300 x 300
  // pixels compares 300 * 100 with 300 * 200 and gives 300 x 150. The scales come from the rounded
  // size, so they can differ slightly from each other.
  QSize FitInto(QSize limits) {
    const double width = FPage.DocWidth() + FOverhang.Left + FOverhang.Right;
    const double height = FPage.DocHeight() + FOverhang.Top + FOverhang.Bottom;
    if (limits.isEmpty() || !(FPage.DocWidth() > 0 && FPage.DocHeight() > 0))
      Raise(EInvalidParamException("A preview needs a size", TParamName("limits")));
    const QSize size = limits.width() * height >= limits.height() * width
                           ? QSize(WholePixelsUp(limits.height() * width / height), limits.height())
                           : QSize(limits.width(), WholePixelsUp(limits.width() * height / width));
    FScaleX = size.width() / width;
    FScaleY = size.height() / height;
    return size;
  }

  QSize PageSize() const {
    return QSize(WholePixelsUp(FPage.DocWidth() * FScaleX), WholePixelsUp(FPage.DocHeight() * FScaleY))
        .expandedTo({1, 1});
  }

  // Counts from the page's corner, so a caller that draws into the whole picture has to add the
  // overhang first, as DrawVisual does.
  QRect PixelsOf(const TFloatRect& place) const {
    return {NearestPixels(place.Left * FScaleX), NearestPixels(place.Top * FScaleY),
            NearestPixels(place.Width() * FScaleX), NearestPixels(place.Height() * FScaleY)};
  }

  TBitmap32 WholePage(TStretchFilter filter) const {
    UpdatePhotoBoxes(FPage);
    TBitmap32 picture =
        FPage.ExportToBitmap(PageSize().width(), PageSize().height(), filter, TDeviceType::dtScreen);
    UpdatePhotoBoxes(FPage);
    // In the place of the editor's hint a canvas shows its folded edge.
    const QString edgeFile = ResourcesFolder() + "KeyAccount/LIN/BOTTOMLEFTDEFAULT.png";
    if (FCanvasBorders.empty() || !FileExists(edgeFile)) return picture;
    const TBitmap32 edge = LoadImageFile(edgeFile);
    for (const TFloatRect& place : FCanvasBorders)
      if (!PixelsOf(place).isEmpty())
        StretchBitmap(picture, PixelsOf(place), edge,
                      DefaultCropRect(edge.Bounds().size(), place.Width(), place.Height()).ToRect(), filter,
                      TDrawMode::Merge);
    return picture;
  }

  TBitmap32 TrimmedPage() const {
    TBitmap32 picture = WholePage(TStretchFilter::Linear);
    const TFloatRect inner = FPage.MarginRect();
    // The second point of a QRect is its last pixel, hence the - 1. Margins from 3 to 97 mm at 2
    // pixels per millimetre give columns 6 to 193, 188 in all.
    const QRect part =
        picture.Bounds() &
        QRect(QPoint(WholePixelsUp(inner.Left * FScaleX), WholePixelsUp(inner.Top * FScaleY)),
              QPoint(WholePixelsUp(inner.Right * FScaleX) - 1, WholePixelsUp(inner.Bottom * FScaleY) - 1));
    if (!part.isEmpty() && part != picture.Bounds()) {
      TBitmap32 trimmed;
      // The width stays and the height follows the part's proportions: 188 x 88 pixels cut from a
      // picture 200 wide become 200 x 94.
      trimmed.SetSize(picture.Width(),
                      std::max(1, NearestPixels(1.0 * part.height() * picture.Width() / part.width())));
      StretchBitmap(trimmed, trimmed.Bounds(), picture, part, TStretchFilter::Lanczos);
      picture = std::move(trimmed);
    }
    DrawPreviewFrame(picture, 2);
    return picture;
  }

  TBitmap32 KeyedPage(TColor32 ink) const {
    const TBitmap32 whole = WholePage(TStretchFilter::Lanczos);
    // Drops one pixel on each side by drawing one up and to the left: of 200 x 100 pixels, columns
    // 1 to 198 and rows 1 to 98 remain.
    TBitmap32 picture(std::max(1, whole.Width() - 2), std::max(1, whole.Height() - 2));
    DrawBitmap(picture, {-1, -1}, whole, TDrawMode::Opaque);
    KeyOutPaper(picture, ink);
    return picture;
  }

  /// As wide as its shape; what is too high then is cut off above and below.
  void DrawVisual(TBitmap32& picture, const TVisual& visual) const {
    const QRect place = PixelsOf(OffsetRect(visual.Place, FOverhang.Left, FOverhang.Top));
    if (!visual.Picture || place.isEmpty()) return;
    const TBitmap32& source = *visual.Picture;
    // A source of 400 x 300 in a place of 200 x 100 needs 400 * 100 / 200 = 200 rows, so rows 50
    // to 249 are taken. One with too few rows is used whole and stretched in height.
    const int height =
        std::clamp(NearestPixels(1.0 * source.Width() * place.height() / place.width()), 1, source.Height());
    StretchBitmap(picture, place, source, {0, (source.Height() - height) / 2, source.Width(), height},
                  TStretchFilter::Lanczos, TDrawMode::Merge);
  }

  TdtpPage& FPage;
  THiddenHints FHidden;
  std::vector<TFloatRect> FCanvasBorders;
  TVisual FBack, FFront;
  TFloatRect FOverhang;             ///< how far the visuals stand out on each side
  double FScaleX = 1, FScaleY = 1;  ///< pixels per millimetre
};

}  // namespace

TBitmap32 PaintProductPicture(TdtpPage& page, const TXmlDocument& project, QSize limits) {
  return TProductPainter(page).Paint(project, limits);
}

void DrawPreviewFrame(TBitmap32& picture, int width) {
  const int right = picture.Width(), bottom = picture.Height();
  for (const QRect side : {QRect(0, 0, right, width), QRect(0, bottom - width, right, width),
                           QRect(0, 0, width, bottom), QRect(right - width, 0, width, bottom)})
    FillRectangle(picture, side, {0xFFC0C0C0});
}

}  // namespace CreativeEditorTools
