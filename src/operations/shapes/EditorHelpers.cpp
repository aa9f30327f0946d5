/*
 * Answers questions about pages, articles and projects, mostly from page tags and the catalogue,
 * and writes project files. The lookups that return a node give an empty one when nothing fits,
 * except RequiredArticle, which raises, as GetLowResDpi and DocumentOf do. SaveProjectPart writes
 * through SaveProjectFile, and TemplateFileOf finds its file through ResourceFile, so the logging
 * and the folder check each have one place.
 */
#include "operations/shapes/EditorHelpers.h"

#include "catalogue/model/MasterdataTools.h"
#include "document/model/dtpDocument.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectChecker.h"
#include "shell/state/MainApp.h"

#include <QDir>

#include <cmath>

namespace CreativeEditorTools {

// Works by recursion, in which every child is copied with its own name. For a node A that holds B,
// false appends only B to the destination, and true appends A with B inside. An empty node on
// either side copies nothing.
void CopyXmlNode(TXmlNode source, TXmlNode destination, bool withRoot) {
  if (!source || !destination) return;
  if (withRoot) {
    // From here on the parameter means the new node, so the children land below it.
    destination = destination.Append(source.Name());
    for (const auto& [name, value] : source.Attributes()) destination.SetAttribute(name, value);
  }
  for (const TXmlNode child : source) CopyXmlNode(child, destination, true);
}

int GetLowResDpi(TProductGroup productGroup, const QString& articleId) {
  const TMasterdataTools catalogue(MainApp.GetContainer()->GetMasterdata());
  const auto* article =
      dynamic_cast<const TDefInternalArticle*>(catalogue.GetArticle(productGroup, articleId).get());
  // The cast gives null both for no article and for one of another type, so both raise here.
  if (!article)
    Raise(EInvalidArticleTypeException("Article has no sections", TSource(articleId)),
          TRaisedIn("CreativeEditorTools.GetLowResDpi"));
  return article->GetMinDpi();
}

int GetLowResDpi(const TXmlDocument& project) {
  const TXmlNode root = project.Root();
  return GetLowResDpi(TProductGroupHelper::Parse(root.AttributeOr("product")), root.AttributeOr("article"));
}

// A photobook's first and last pages have types of their own that IsInnerBookPage does not cover,
// so they are named here.
bool IsDoublepage(int pageTag) {
  const TPageType type = TPageTypeHelper::ParseFromPageTag(pageTag);
  return IsCoverWithSpine(type) || IsInnerBookPage(type) || type == ptFoldingcard ||
         type == ptPhotobookFirstPage || type == ptPhotobookLastPage;
}

TPageType PageTypeOf(TdtpPage& page) {
  page.LoadPageAsNeeded();
  return TPageTypeHelper::ParseFromPageTag(page.Tag());
}

bool IsCoverWithSpine(TPageType type) {
  return type == ptPrintbookCover || type == ptPhotobookCover || type == ptSimplebookCover;
}

bool IsInnerBookPage(TPageType type) {
  return type == ptPrintbookPage || type == ptPhotobookPage || type == ptSimplebookpage;
}

// Null and a document of another class raise alike, so callers can use the reference without a
// test.
TdtpDocument& DocumentOf(const TdtpPage& page) {
  auto* document = dynamic_cast<TdtpDocument*>(page.Document());
  if (!document) Raise(EParamNotAssignedException("Document"));
  return *document;
}

void RefreshThumbnail(TdtpPage& page) {
  if (!TdtpCreateTemplate::IsActive()) page.UpdateThumbnail();
}

TXmlNode SectionOf(TXmlNode owner, TPageType type) {
  return CatalogueDocuments::Xml().NodeByAttributeValue(owner.Child("sections"), "section", "type",
                                                        TPageTypeHelper::ToString(type));
}

TXmlNode AdditiveOf(TXmlNode owner, const QString& additiveId) {
  return CatalogueDocuments::ById(owner.Child("additives"), "additive", additiveId);
}

TXmlNode CatalogueArticleOf(const TXmlDocument& project) {
  const TXmlNode root = project.Root();
  return CatalogueDocuments::DefArticle(root.AttributeOr("product"), root.AttributeOr("article"));
}

TXmlNode RequiredArticle(const QString& productId, const QString& articleId) {
  const TXmlNode article = CatalogueDocuments::DefArticle(productId, articleId);
  if (!article) Raise(EArticleNotFoundException("Article not found", TSource(articleId)));
  return article;
}

float MillimetresOf(TXmlNode node, QAnyStringView attribute) {
  // A stored 254 becomes 25.4. Missing or unreadable text counts as 0, and the test below comes
  // after the narrowing to float, so a number too large for a float gives 0 as well.
  const auto length = static_cast<float>(TextToFloat(node.AttributeOr(attribute)).value_or(0) / 10);
  return std::isfinite(length) ? length : 0;
}

void SaveProjectFile(const TXmlDocument& project, const QString& projectFile, const QString& module) {
  TProjectChecker checker;
  LogProjectAdditives(checker, project, module);
  project.SaveToFile(projectFile);
}

// `write` runs twice, on two different documents, so it must work only on the root it is given and
// do the same each time. The file is read afresh in between, which keeps other unsaved changes of
// `project` out of it.
void SaveProjectPart(TXmlDocument& project, const QString& projectFile, const QString& module,
                     const std::function<void(TXmlNode root)>& write) {
  write(project.Root());
  const auto saved = TXmlDocument::FromFile(projectFile);
  write(saved->Root());
  SaveProjectFile(*saved, projectFile, module);
}

QString ResourceFile(const QString& name) {
  // The path is cleaned before the folder is compared, so that ".." cannot hide in it:
  // "Resources/a/../b.xml" becomes "Resources/b.xml" and passes, while "Resources/../b.xml"
  // becomes "b.xml" and is refused.
  const QString file = PathInside(ProgramFolder(), QDir::cleanPath(NativePath(name)));
  if (file.startsWith(ResourcesFolder(), Qt::CaseInsensitive)) return file;
  TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.ResourceFile",
                                      "File \"" + name + "\" lies outside the resources");
  return {};
}

QString TemplateFileOf(TXmlNode section, QAnyStringView attribute) {
  const QString name = section.AttributeOr(attribute);
  // A section without a template is normal, so it returns before ResourceFile could log a warning.
  return name.isEmpty() ? QString() : ResourceFile("Resources/" + name);
}

QString PlaceholderPictureFile() { return ResourcesFolder() + "KeyAccount/Default.JPG"; }

}  // namespace CreativeEditorTools

bool CreativeEditorFunctions::HasDocumentClipboardData(const TdtpDocument* document) {
  try {
    return document && document->HasClipboardData();
  } catch (const std::exception& error) {
    // Logged here and passed on, so the caller still has to deal with it. A null document is no
    // error and gives false.
    TDefaultLogger::GetInstance()->Error("CreativeEditorFunctions.HasDocumentClipboardData", error);
    throw;
  }
}
