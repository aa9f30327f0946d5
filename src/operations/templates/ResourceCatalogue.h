#pragma once

#include "platform/xml/Xml.h"

#include <vector>

/// The choices of a combo box.
struct TResourceCategories {
  QStringList Ids, Captions;
  int Selected = 0;
};

/// An installed file that a category offers.
struct TResourceEntry {
  QString File;
  QString PageTypeName;  ///< of templates and designs
  int ImageCount = 0;
  int Position = -1;  ///< among the kind's files; -1 for a template of the customer
};

/// Reads "Resources.xml" into plain lists. Kinds are "cliparts", "masks", "backgrounds", "patterns",
/// "templates" and "designs", in whatever case.
namespace CreativeEditorTools {

/// The product's element of that kind, else the article's; all but templates and designs may serve everybody.
TXmlNode GetResourceNode(TXmlNode root, const QString& kind, const QString& productId,
                         const QString& articleId);
TXmlNode GetResourcesCategoriesNode(TXmlNode resource, const QString& articleId);
/// The element "file" that describes a background or a mask, found by the file's name without its folder.
TXmlNode GetResourceFileNode(const QString& kind, const QString& fileName);

/// Only "<Alle>" where the kind has nothing.
TResourceCategories ReadResourceCategories(TXmlNode resource, const QString& articleId);
TResourceCategories ReadResourceSubCategories(TXmlNode resource, const QString& articleId,
                                              const QString& categoryId);
/// In the catalogue's order, each file once. What is damaged is logged and left out.
std::vector<TResourceEntry> ReadResourceEntries(TXmlNode resource, const QString& articleId,
                                                const QString& categoryId, const QString& subCategoryId);

}  // namespace CreativeEditorTools
