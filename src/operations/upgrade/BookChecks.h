#pragma once

#include "platform/xml/Xml.h"

class IUpgradeDisplay;

/// Photo books ("ALB") and softcover books ("DPB") whose file, pages and article do not agree.
namespace PortalTools {

/// Gives the project file the page count of its document, and saves it. True when nothing had to change.
bool CheckPageCount(TXmlDocument& project, const QString& file);

/// Add one page to a book of a count that is not offered, and give pages without a size of their own that of
/// the catalogue. They name the pages to the customer, and save the document.
void CheckDPB(TXmlDocument& project, const QString& file, IUpgradeDisplay& display);
void CheckALB(TXmlDocument& project, const QString& file, IUpgradeDisplay& display);

/// Takes away the boxes of a book with which none is offered any more.
void CheckALBCrossselling(TXmlDocument& project);

}  // namespace PortalTools
