#pragma once

#include "platform/xml/Xml.h"

/// Finds what the section "startscreen" of the portal's data says about headlines, categories and cells. Ids
/// are found in whatever case; what is missing gives an empty node.
namespace PortalCells {

TXmlNode FindHeadline(const QString& headlineId);

struct TCategory {
  TXmlNode Headline, Category;
  TXmlNode Layout;  ///< the category's own, else that of the headline
  TXmlNode Cells;
  bool ShowsCauses = false;  ///< the occasions stand above its tiles
};
/// By the ids of headline and category, six characters each.
TCategory FindCategory(const QString& categoryKey);

TXmlNode GetPortalCellNode(const QString& headlineId, const QString& categoryId, const QString& cellId);

}  // namespace PortalCells
