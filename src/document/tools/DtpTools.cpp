/*
 * Mends or confines the stored XML of page documents and writes it back. Both rebuild entries
 * share Rebuild, which loads the document, settles its font and thumbnail settings and hands the
 * pages one by one to RebuildPage; there the page's stream goes through the TPageRepair that all
 * pages share and back into the archive. A true result on the way up makes the caller save the
 * file. ConfinePictures works on the archive's streams directly and loads the result as a document
 * only at the end.
 */
#include "document/tools/DtpTools.h"

#include "document/model/dtpDocument.h"
#include "document/model/dtpPageStreams.h"
#include "document/tools/PageRepair.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <map>

namespace {

void Warn(const QString& routine, const QString& message) {
  TDefaultLogger::GetInstance()->Warn("DtpTools." + routine, message);
}

/// True when the container holds the page anew.
bool RebuildPage(TdtpDocument& document, int index, TPageRepair& repair) {
  const TdtpCreateTemplate withoutPhotos;
  TdtpPage* page = document.GetLoadedPages(index);
  TnqStorage& archive = document.Archive();
  if (!archive.StreamExists(PageStream(index))) return false;
  const QByteArray stored = archive.StreamRead(PageStream(index));
  const auto xml = TXmlDocument::FromBytes(stored);
  // A page with a failed download leaves here just like a sound one, so its half-mended XML is not
  // written to the archive.
  if (repair.RepairPage(index, xml->Root()) != pgrMended) return false;

  const QByteArray mended = xml->ToBytes(TXmlLayout::Compact);
  archive.StreamWrite(PageStream(index), mended);
  document.LoadPageFromXml(index);
  if (mended != stored) page->SetModified(true);  // its thumbnail shows the old state
  return true;
}

QString DocumentFileOf(const QString& projectsFolder, const QString& projectId) {
  const QString file = WithTrailingSlash(projectsFolder) + projectId + '/' + projectId + ".dat";
  if (!FileExists(file)) Warn("GetRebuildProject", Format("File \"%s\" does not exist", {file}));
  return file;
}

/// Loads the document. True when it has become another one.
bool Rebuild(TdtpDocument& document, const QString& file, const QString& projectsFolder,
             const QString& projectId, const std::function<void(int, int)>& onPage) {
  document.SetUndoEnabled(false);
  {
    // The block closes this scope before onPage runs; RebuildPage opens one of its own for each
    // page.
    const TdtpCreateTemplate withoutPhotos;
    document.LoadFromFile(file);
  }
  // Starts as true for a document that did not embed its fonts, which is then saved even when no
  // page needed mending.
  bool isChanged = !document.Settings().FontEmbedding;
  document.SetFontEmbedding(true);
  document.SetStoreThumbnails(false);  // the editor paints its own, with the photos
  TPageRepair repair(projectsFolder, projectId);
  for (int i = 0; i < document.GetPageCount(); ++i) {
    // Other windows paint meanwhile, and want their photos.
    if (onPage) onPage(i, document.GetPageCount() - 1);
    // The call stands left of the ||; on the right, the first change would keep all later pages
    // from being repaired.
    isChanged = RebuildPage(document, i, repair) || isChanged;
  }
  return isChanged;
}

}  // namespace

bool DtpTools::GetRebuildProject(const QString& projectsFolder, const QString& projectId,
                                 const std::function<void(int, int)>& onPage) {
  const QString file = DocumentFileOf(projectsFolder, projectId);
  TdtpDocument document;
  // A missing file ends with the warning of DocumentFileOf: the test keeps Rebuild from loading
  // it, and nothing is saved.
  if (FileExists(file) && Rebuild(document, file, projectsFolder, projectId, onPage))
    document.SaveToFile(file);
  return true;
}

std::unique_ptr<TdtpDocument> DtpTools::OpenRebuildProject(const QString& projectsFolder,
                                                           const QString& projectId,
                                                           const std::function<void(int, int)>& onPage) {
  const QString file = DocumentFileOf(projectsFolder, projectId);
  auto mended = std::make_unique<TdtpDocument>();
  // Only the saving is inside the try: what Rebuild raises reaches the caller, while a failed save
  // still yields the mended document from memory.
  if (Rebuild(*mended, file, projectsFolder, projectId, onPage)) try {
      mended->SaveToFile(file);
    } catch (const std::exception& error) {
      LogExceptAction("DtpTools", "OpenRebuildProject", error, eaRemoved, file, llWarn);
      return mended;
    }
  // Read afresh from the file, so the caller does not get the copy in which Rebuild has switched
  // off undo.
  auto document = std::make_unique<TdtpDocument>();
  document->LoadFromFile(file);
  return document;
}

void DtpTools::ConfinePictures(const QString& datFile, const QString& projectsFolder,
                               const QString& projectId) {
  const TPageRepair repair(projectsFolder, projectId);
  TnqStorage archive;
  archive.LoadFromFile(datFile);
  // Pages, and the header, which has a background for pages without their own. By their names in lower case.
  std::map<QString, QString> streams;
  // The names are gathered before the rewriting below, which deletes and adds streams while an
  // index would still be counting them. Of names that differ only in case, the first one found is
  // kept.
  for (int i = 0; i < archive.GetStreamCount(); ++i)
    if (const QString name = archive.GetStreamNames(i); name.endsWith(".xml", Qt::CaseInsensitive))
      streams.emplace(name.toLower(), name);
  for (const auto& [key, name] : streams) {
    const auto xml = TXmlDocument::FromBytes(archive.StreamRead(name));
    repair.ConfinePictures(xml->Root());
    // One that is hidden by its namesake would come to light when pages move.
    while (archive.StreamExists(name)) archive.StreamDelete(name);
    archive.StreamWrite(name, xml->ToBytes(TXmlLayout::Compact));
  }
  archive.SaveToFile(datFile);
  const TdtpCreateTemplate withoutPhotos;
  TdtpDocument().LoadFromFile(datFile);  // raises when it is none
}

// Text "7" with length 3 and pad '0' becomes "007" in front and "700" behind.
QString DtpTools::NormalizeStr(const QString& text, int length, QChar pad, bool inFront) {
  return inFront ? text.rightJustified(length, pad) : text.leftJustified(length, pad);
}

TXmlNode DtpTools::directFindNode(TXmlNode node, const QString& name) {
  if (!node) Warn("directFindNode", "Node is nil");
  return node.Child(name);
}

std::vector<TXmlNode> DtpTools::directFindNodes(TXmlNode node, const QString& name) {
  if (!node) Warn("directFindNodes", "assigned(Node)=False|assigned(List)=True");
  std::vector<TXmlNode> found;
  for (const TXmlNode child : node)
    if (child.Name() == name) found.push_back(child);
  return found;
}
