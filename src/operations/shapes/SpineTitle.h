#pragma once

#include "platform/xml/Xml.h"

#include <array>

class TdtpDocument;
class TdtpPage;

/// The title on the spine of a book, "COVERTITLESLAVE".
namespace CreativeEditorTools {

/// The sizes that the editor offers, in points.
inline constexpr std::array FontSizes = {6,  7,  8,  9,  10, 11,  12,  14,  16,  18,  20,  22,  24,  26,
                                         28, 36, 48, 72, 96, 108, 120, 144, 172, 200, 220, 248, 288, 320};

/// What the catalogue says about a book of so many pages (GetCataloguePageCount); empty when nothing.
TXmlNode GetPagesItem(const QString& productId, const QString& articleId, int pageCount);

/// The size itself where the item's "maxfontsize" allows it, else the largest offered one that fits, and the
/// smallest where none does. Points.
float LimitedFontSize(float size, TXmlNode pagesItem);

/// Makes the title's letters smaller where they are too large for a spine of this article and number of
/// pages, or their line is longer than it.
void LimitSpineTitle(const TXmlDocument& project, const TdtpDocument& document);

/// What the customer has written on the spine; empty while that shows only the prompt, and without a title.
QString WrittenSpineTitle(TdtpPage& cover);

/// Lays the title between the spine's lines, 5 mm inside the margins. Nothing without title or lines.
void FitSpineTitle(TdtpPage& cover);

}  // namespace CreativeEditorTools
