#pragma once

#include "operations/templates/ResourceCatalogue.h"

#include <QMetaType>

class QComboBox;
class TdtpPage;
class TExplorerList;
class TThumbnailList;

/// The `Data` of a template's or a design's tile. The tile's file is the thumbnail; the template lies beside
/// it, with the extension ".xml".
struct TItemObj {
  int ImageCount = 0;  ///< of a design: its position among the files of "Resources.xml", as the tile's tag
  int PageTag = 0;
};
Q_DECLARE_METATYPE(TItemObj)

/// Fills the editors' combo boxes and thumbnail lists from Variables::xmlResources.
namespace CreativeEditorTools {

/// Fills list and box, which are emptied first; afterwards `ids` holds the category of each line. The box
/// sends no signal.
void GetResourcesCategories(QStringList& ids, const QString& kind, QComboBox& box, const QString& productId,
                            const QString& articleId);
void GetResourcesSubCategories(QStringList& ids, const QString& kind, const QString& categoryId,
                               QComboBox& box, const QString& productId, const QString& articleId);

/// Fills an empty list; one that has items only asks its filter again. False when the kind has no files.
bool GetResourcesItems(const TXmlDocument& project, const QString& kind, const QString& categoryId,
                       const QString& subCategoryId, const QString& productId, const QString& articleId,
                       TdtpPage& page, TExplorerList& list);

/// The list's tiles take the proportions of that template's thumbnail.
void GetResourcesItemsTumbSize(const QString& templateFile, TThumbnailList& list);

}  // namespace CreativeEditorTools
