#pragma once

#include "operations/shapes/PictureStore.h"
#include "platform/graphics/Bitmap32.h"

#include <QSizeF>

#include <stdexcept>

class EMathError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Makes the pictures that backgrounds show, under new names in a project's folders, and gives the full names
/// of their previews. Sizes are millimetres. What cannot be read or written raises.
namespace CreativeEditorTools {

QString AddColorPicture(TColor color, const TPictureStore& store = {});
/// Repeats the tile from the left top corner on; `dpi` says how large its pixels are printed.
QString AddTiledPicture(const QString& tileFile, QSizeF size, int dpi, const TPictureStore& store = {});
QString AddGradientPicture(const QString& descriptionFile, QSizeF size, const TPictureStore& store = {});

/// The outside of a folded card: the left half of a picture is its back. `size` is that of one face.
struct TCardPictures {
  QString Front, Back;
};
TCardPictures AddCardColorPictures(TColor color, const TPictureStore& store = {});
TCardPictures AddCardTiledPictures(const QString& tileFile, QSizeF size, int dpi,
                                   const TPictureStore& store = {});
TCardPictures AddCardGradientPictures(const QString& descriptionFile, QSizeF size,
                                      const TPictureStore& store = {});
/// Of the largest part in the picture's middle. With a `baseName` they are called so, and "F.JPG" and
/// "B.JPG". With `cutsShort` every cut ends one pixel earlier at the right and at the bottom.
TCardPictures AddCardPictures(const QString& file, QSizeF size, const QString& baseName = {},
                              const TPictureStore& store = {}, bool cutsShort = false);
/// The pixels of the part of a picture that a card with faces of this size shows.
QSize SetCardCropSize(QSizeF size, QSize picture);

/// Paints the colours of the description from top to bottom. Raises EMathError for fewer than two.
void GetGradientBitmap(TBitmap32& picture, const QString& descriptionFile);

}  // namespace CreativeEditorTools
