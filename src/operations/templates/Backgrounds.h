#pragma once

#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/PictureStore.h"
#include "platform/graphics/Color.h"
#include "platform/xml/Xml.h"

class TdtpPage;

namespace CreativeEditorTools {

struct TBackground {
  QString File = {};            ///< none for "COLORS"
  QString Kind = {};            ///< "COLORS", "STRETCH", "CROP", "TILE" or "GRADIENT"
  QString Name = "BACKGROUND";  ///< or "BACKGROUNDLEFT" and "BACKGROUNDRIGHT" for one half
  int Opacity = 255;
  TColor Color = {};
};

/// Makes the picture and lays it under the page; on a folded card under front and back. Another kind or name
/// changes nothing, and neither does a picture that cannot be made, which raises.
void AddBackgroundToPage(const TXmlDocument& project, TdtpPage& page, TBackground background, int pageIndex,
                         const TPictureStore& store = {});

TShapePlace BackgroundPlace(const TdtpPage& page, const QString& name);
/// The box for the picture that was made of the background. It is always a new one: what was done to the
/// former background must not be seen in this one. The caller gives it its tag and lays it under the page.
std::unique_ptr<TdtpCropBitmap> NewBackgroundBox(const TdtpPage& page, const TBackground& background,
                                                 const QString& picture, int lowResDpi);

/// A front or a back in a document of three pages.
bool IsOutsideOfFoldedCard(TdtpPage& page);

}  // namespace CreativeEditorTools
