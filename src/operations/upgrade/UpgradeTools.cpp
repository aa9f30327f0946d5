/*
 * Small helpers that the upgrade steps share: they read the root attributes of a project, look up
 * and write its additives, renew the accessories of a page and write log lines under the
 * "PortalTools." prefix. The functions that change a project or a document do so in memory only,
 * so the caller has to save. TStoredPages loads the page document and can write it back to the
 * same file.
 */
#include "operations/upgrade/UpgradeTools.h"

#include "foundation/core/ILogger.h"
#include "operations/templates/Furniture.h"
#include "platform/files/Paths.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"

#include <QFileInfo>

namespace UpgradeTools {

QString ProductOf(const TXmlDocument& project) { return project.Root().AttributeOr("product"); }
QString ArticleOf(const TXmlDocument& project) { return project.Root().AttributeOr("article"); }
int VersionOf(const TXmlDocument& project) { return CatalogueDocuments::Integer(project.Root(), "version"); }

TXmlNode FindAdditive(const TXmlDocument& project, const QString& id) {
  return CatalogueDocuments::ById(project.Root().Find("additives"), "additive", id);
}

// Appends without looking for an entry of the same id, so calling it twice leaves two; SetAdditive
// is the one that changes an existing entry.
void AddAdditive(TXmlDocument& project, const QString& id, const QString& value) {
  TXmlNode additive = project.Root().FindOrAppend("additives").Append("additive");
  additive.SetAttribute("id", id);
  additive.SetAttribute("value", value);
}

void SetAdditive(TXmlDocument& project, const QString& id, const QString& value) {
  TXmlNode additive = FindAdditive(project, id);
  if (!additive) return AddAdditive(project, id, value);
  additive.SetAttribute("id", id);
  additive.SetAttribute("value", value);
}

void RenewAccessories(const TXmlDocument& project, const QString& file, TdtpDocument& document,
                      int pageIndex) {
  document.SetCurrentPageIndex(pageIndex);
  TdtpPage& page = *document.GetCurrentPage();
  // The old accessories go first, otherwise the page would carry both sets.
  CreativeEditorTools::RemoveAccessories(page);
  CreativeEditorTools::AddAccessories(project, file, page, document.GetPageCount());
  page.SetModified(true);
}

bool CanReadFolder(const QString& folder) {
  // On Unix a folder also needs the execute right before the files in it can be reached, so being
  // readable is not enough.
  const QFileInfo found(ResolvePath(folder));
  return found.isDir() && found.isReadable() && found.isExecutable();
}

void LogInfo(const char* routine, const QString& message) {
  TDefaultLogger::GetInstance()->Info(QString("PortalTools.") + routine, message);
}

void LogWarning(const char* routine, const QString& message) {
  TDefaultLogger::GetInstance()->Warn(QString("PortalTools.") + routine, message);
}

TStoredPages::TStoredPages(const QString& projectFile) : FDatFile(ProjectPaths::DatFileOf(projectFile)) {
  // FWithoutPhotos is declared ahead of Document and is therefore in place before this load and
  // until Document is gone.
  Document.SetUndoEnabled(false);
  Document.LoadFromFile(FDatFile);
  Document.SetStoreThumbnails(false);  // they would show the pages without their photos
}

}  // namespace UpgradeTools
