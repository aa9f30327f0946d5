#pragma once

#include "platform/xml/Xml.h"

class TdtpDocument;
class TdtpPage;

/// How the cover of an old book changes. Lengths are millimetres.
struct TCoverConversion {
  bool IsCreativeTemplate = false, IsFixedSize = false;
  float WidthRatio = 1;
  float OldHalfWidth = 0, NewHalfWidth = 0, OldSpine = 0, NewSpine = 0;
};

namespace PortalTools {

/// Gives the cover, the first page, and its section in `project` the measures of the catalogue's section and
/// of its item for the page count, and lets shapes, furniture and spine title follow. Both sections must
/// exist. Nothing is saved; raises for an item without a spine.
void ConvertPhotobookCover(TXmlDocument& project, const QString& file, TdtpDocument& document,
                           TXmlNode pagesItem);

/// Moves the pictures and texts of a cover that has its new size already.
void ConvertSplittedPhotobookCover(TdtpPage& cover, const TCoverConversion& change);

/// Of a project's root or of an article of the catalogue; empty when there is none for this page.
TXmlNode CoverSectionOf(TXmlNode owner, TdtpPage& cover);

}  // namespace PortalTools
