#include "operations/templates/BackgroundPictures.h"

#include "foundation/core/Exceptions.h"
#include "foundation/imaging/ImageTools.h"
#include "foundation/imaging/PhotoFile.h"
#include "operations/shapes/PictureNames.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Stretch.h"
#include "platform/images/ImageFile.h"
#include "platform/images/Png.h"
#include "platform/images/Thumbnail.h"
#include "platform/text/Numbers.h"

#include <cmath>

namespace CreativeEditorTools {

namespace {

constexpr int PrintDpi = 300, PreviewDpi = 100;

QSize PixelsOf(QSizeF millimetres, int dpi) {
  const auto pixels = [dpi](double length) { return ImageTools::GetPixelFromCm({length / 10}, {dpi}); };
  return QSize(pixels(millimetres.width()), pixels(millimetres.height())).expandedTo({1, 1});
}

TPictureStore::TMakePreview Writing(const QByteArray& content) {
  return [content](const QString&, const QString& preview) { WriteFileSafely(preview, content); };
}

QString NewBaseName() { return GetBitmapFileName("", false); }

/// The preview is made of the pixels, which need not be decoded again for it.
QString AddAsJpeg(const QString& name, const TBitmap32& picture, QSize previewLimits,
                  const TPictureStore& store) {
  const TJpegOptions options{.Quality = BestQuality, .Dpi = PrintDpi};
  return store.Add(name, EncodeJpeg(picture, options), [&](const QString&, const QString& preview) {
    const QSize size = FitSize(picture.Bounds().size(), previewLimits);
    WriteFileSafely(preview, EncodeJpeg(Stretched(picture, size, TStretchFilter::Linear), options));
  });
}

TBitmap32 OnWhite(const TBitmap32& picture, const QRect& part) {
  TBitmap32 opaque(part.width(), part.height(), {0xFFFFFFFF});
  DrawBitmap(opaque, {0, 0}, picture, part, TDrawMode::Blend);
  return opaque;
}

TCardPictures AddHalves(const QString& baseName, const TBitmap32& picture, const QRect& part,
                        QSize previewLimits, const TPictureStore& store, int trim = 0) {
  const int half = std::max(1, static_cast<int>(Round(part.width() / 2.0)));
  const QRect back(part.topLeft(), QSize(half, part.height() - trim));
  const QRect front = part.width() > 1 ? part.adjusted(half, 0, -trim, -trim) : part;
  return {AddAsJpeg(baseName + "F.JPG", OnWhite(picture, front), previewLimits, store),
          AddAsJpeg(baseName + "B.JPG", OnWhite(picture, back), previewLimits, store)};
}

TBitmap32 Tiled(const QString& tileFile, QSize size) {
  const TBitmap32 loaded = LoadImageFile(tileFile), tile = OnWhite(loaded, loaded.Bounds());
  TBitmap32 picture;
  picture.SetSize(size.width(), size.height());
  ParallelRows(size.height(), size.width(), [&](int first, int end) {
    for (int y = first; y < end; ++y)
      for (int x = 0; x < size.width(); x += tile.Width())
        std::copy_n(tile.Line(y % tile.Height()), std::min(tile.Width(), size.width() - x),
                    picture.Line(y) + x);
  });
  return picture;
}

QByteArray ColorJpeg(TColor color) {
  return EncodeJpeg(TBitmap32(200, 200, ToColor32(color)), {.Quality = BestQuality, .Dpi = 200});
}

QByteArray GradientPng(const QString& descriptionFile, QSizeF size, int dpi) {
  const QSize pixels = FitSize(PixelsOf(size, dpi), {10000, 10000});
  TBitmap32 picture;
  picture.SetSize(pixels.width(), pixels.height());
  GetGradientBitmap(picture, descriptionFile);
  return EncodePng(picture, dpi, TPngCompression::Fast);
}

std::vector<TColor32> GradientColors(const QString& descriptionFile) {
  const auto description = TXmlDocument::FromFile(descriptionFile);
  std::vector<TColor32> colors;
  for (const TXmlNode entry : description->Root().Child("colors")) {
    const QString text = entry.AttributeOr("value");
    const std::optional<TColor> color = TextToColor(text);
    if (!color) Raise(EConversionError::CreateTypeConversion(text, TTypeText("TColor")));
    colors.push_back(ToColor32(*color));
  }
  if (colors.size() < 2) throw EMathError("Es müssen mindestens zwei Farben angegeben werden.");
  return colors;
}

/// Each two colours share a band; where two bands meet, the row is the lower one's.
std::vector<TColor32> GradientRows(const std::vector<TColor32>& colors, int height) {
  const int bands = static_cast<int>(colors.size()) - 1;
  const auto bandHeight = static_cast<int>(Round(1.0 * height / bands));
  std::vector<TColor32> rows;
  for (int y = 0; y < height; ++y) {
    const int band = bandHeight == 0 ? bands - 1 : std::min(y / bandHeight, bands - 1);
    const int row = y - band * bandHeight,
              lastRow = band + 1 < bands ? bandHeight : height - band * bandHeight - 1;
    const auto mixed = [&](int first, int last) {
      return lastRow == 0 ? first : (first * (lastRow - row) + last * row) / lastRow;
    };
    const TColor32 from = colors[static_cast<size_t>(band)], to = colors[static_cast<size_t>(band) + 1];
    rows.push_back(TColor32::FromArgb(255, mixed(from.Red(), to.Red()), mixed(from.Green(), to.Green()),
                                      mixed(from.Blue(), to.Blue())));
  }
  return rows;
}

}  // namespace

QString AddColorPicture(TColor color, const TPictureStore& store) {
  return store.Add(NewBaseName() + ".JPG", ColorJpeg(color));
}

QString AddTiledPicture(const QString& tileFile, QSizeF size, int dpi, const TPictureStore& store) {
  return AddAsJpeg(NewBaseName() + ".JPG", Tiled(tileFile, PixelsOf(size, dpi)), PixelsOf(size, PreviewDpi),
                   store);
}

QString AddGradientPicture(const QString& descriptionFile, QSizeF size, const TPictureStore& store) {
  const QByteArray preview = GradientPng(descriptionFile, size, PreviewDpi);
  return store.Add(NewBaseName() + ".PNG", GradientPng(descriptionFile, size, PrintDpi), Writing(preview));
}

TCardPictures AddCardColorPictures(TColor color, const TPictureStore& store) {
  const QByteArray picture = ColorJpeg(color);
  return {store.Add(NewBaseName() + "F.JPG", picture), store.Add(NewBaseName() + "B.JPG", picture)};
}

TCardPictures AddCardTiledPictures(const QString& tileFile, QSizeF size, int dpi,
                                   const TPictureStore& store) {
  const QSize face = PixelsOf(size, dpi);
  const TBitmap32 picture = Tiled(tileFile, {2 * face.width(), face.height()});
  return AddHalves(NewBaseName(), picture, picture.Bounds(), PixelsOf(size, PreviewDpi), store);
}

TCardPictures AddCardGradientPictures(const QString& descriptionFile, QSizeF size,
                                      const TPictureStore& store) {
  const QByteArray picture = GradientPng(descriptionFile, size, PrintDpi);
  const auto preview = Writing(GradientPng(descriptionFile, size, PreviewDpi));
  return {store.Add(NewBaseName() + "F.PNG", picture, preview),
          store.Add(NewBaseName() + "B.PNG", picture, preview)};
}

TCardPictures AddCardPictures(const QString& file, QSizeF size, const QString& baseName,
                              const TPictureStore& store, bool cutsShort) {
  const TBitmap32 picture = LoadImageFile(file);
  const QSize part = SetCardCropSize(size, picture.Bounds().size());
  const QPoint corner(static_cast<int>(Round((picture.Width() - part.width()) / 2.0)),
                      static_cast<int>(Round((picture.Height() - part.height()) / 2.0)));
  const int trim = cutsShort && part.width() > 4 && part.height() > 2 ? 1 : 0;
  return AddHalves(baseName.isEmpty() ? NewBaseName() : baseName, picture, {corner, part - QSize(trim, trim)},
                   {1024, 1024}, store, trim);
}

QSize SetCardCropSize(QSizeF size, QSize picture) {
  const double width = picture.width(), height = picture.height(), outside = 2 * size.width();
  const QSize part =
      outside / size.height() > width / height
          ? QSize(picture.width(), static_cast<int>(std::ceil(width * size.height() / outside)))
          : QSize(static_cast<int>(Round(height * outside / size.height())), picture.height());
  return part.boundedTo(picture).expandedTo({1, 1});
}

void GetGradientBitmap(TBitmap32& picture, const QString& descriptionFile) {
  const std::vector<TColor32> rows = GradientRows(GradientColors(descriptionFile), picture.Height());
  ParallelRows(picture.Height(), picture.Width(), [&](int first, int end) {
    for (int y = first; y < end; ++y)
      std::fill_n(picture.Line(y), picture.Width(), rows[static_cast<size_t>(y)].Value);
  });
}

}  // namespace CreativeEditorTools
