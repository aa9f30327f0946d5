#pragma once

#include "platform/xml/Xml.h"

#include <vector>

class IUpgradeDisplay;

namespace PortalTools {

/// Gives a book from before there were additives the cover and the additives of today's catalogue, and saves
/// its page document. An album that is thicker than its article allows becomes several new projects, and is
/// deleted once all of them are whole; its folder stays while a photo may still come there. When that raises,
/// none of them is left.
///
/// Gives the project files to go on with; none when nothing was converted.
QStringList ConvertPhotobookProject(TXmlDocument& project, const QString& file, IUpgradeDisplay& display);

/// The page counts of parts of nearly one thickness; none when `mostPages` is 0.
std::vector<int> GetSplitBookPageCounts(int pages, int mostPages);

}  // namespace PortalTools
