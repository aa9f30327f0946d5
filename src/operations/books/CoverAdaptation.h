#pragma once

#include <QString>

class TdtpPage;
class TXmlDocument;

namespace PortalTools {

/// Whether two lengths in millimetres differ by no more than a tenth, each cut off to whole tenths.
bool IsSameInTenths(float first, float second);

/// Whether a plain picture, not a photo box, is as large as the page: the artwork of a design, with which all
/// else must stretch. False for no page.
bool CoverWithCreativeTemplate(TdtpPage* page);

/// Gives a cover of fixed size, and its section, the margins for so many pages of the catalogue. The result
/// is the width that it is to have.
float FitFixedSizeCover(TXmlDocument& project, TdtpPage& cover, int pageCount);

/// Gives the cover of a book, and its section in `project`, the spine, width and margins that belong to
/// another number of the document's pages, and moves what stands on it. Where the catalogue knows no spine or
/// margin for that number, the cover keeps its own. The furniture is renewed, so the drag-and-drop hint is
/// gone; nothing is saved. True when the spine has changed.
bool AdaptCover(TXmlDocument& project, const QString& projectFile, TdtpPage& cover, int oldDocumentPages,
                int newDocumentPages);

}  // namespace PortalTools
