#include "home/startscreen/PortalCells.h"

#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Variables.h"

using CatalogueDocuments::ById;

TXmlNode PortalCells::FindHeadline(const QString& headlineId) {
  return ById(Variables::xmlPortal->Root().Child("startscreen"), "headline", headlineId);
}

PortalCells::TCategory PortalCells::FindCategory(const QString& categoryKey) {
  TCategory found;
  found.Headline = FindHeadline(categoryKey.left(6));
  found.Category = ById(found.Headline.Child("categories"), "category", categoryKey.mid(6, 6));
  found.Cells = found.Category.Child("cells");
  const TXmlNode own_layout = found.Category.Child("layout");
  found.Layout = own_layout ? own_layout : found.Headline.Child("layout");
  found.ShowsCauses =
      found.Category.AttributeIs("type", "ALL") && found.Headline.Child("causes").FirstChild();
  return found;
}

TXmlNode PortalCells::GetPortalCellNode(const QString& headlineId, const QString& categoryId,
                                        const QString& cellId) {
  // The cells' own element names are free.
  for (const TXmlNode cell : FindCategory(headlineId + categoryId).Cells)
    if (cell.AttributeOr("id").compare(cellId, Qt::CaseInsensitive) == 0) return cell;
  return {};
}
