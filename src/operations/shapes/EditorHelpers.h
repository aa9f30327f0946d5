#pragma once

#include "catalogue/model/ProductTypes.h"
#include "catalogue/types/PageType.h"
#include "platform/xml/Xml.h"

#include <functional>

class TdtpDocument;
class TdtpPage;

/// Small questions that all editors ask about articles, pages and projects. What the routines of this
/// namespace call `project` is the document of a project's file. Everything belongs to the user-interface
/// thread.
namespace CreativeEditorTools {

/// Names and attributes of all that hangs below `source`, but no texts; with `withRoot` also `source` itself.
void CopyXmlNode(TXmlNode source, TXmlNode destination, bool withRoot);

/// Below this resolution a photo looks poor on the article. Raises for one that the catalogue lacks.
int GetLowResDpi(TProductGroup productGroup, const QString& articleId);
int GetLowResDpi(const TXmlDocument& project);

/// Asking a page's kind raises EConversionError for a tag that no kind of page has.
bool IsDoublepage(int pageTag);
TPageType PageTypeOf(TdtpPage& page);
bool IsCoverWithSpine(TPageType type);
bool IsInnerBookPage(TPageType type);

TdtpDocument& DocumentOf(const TdtpPage& page);  ///< raises EParamNotAssignedException without one
/// Paints it anew and tells the document's listeners; not while a project is being made.
void RefreshThumbnail(TdtpPage& page);

/// Of a project's root or of an article of the catalogue; empty when there is none.
TXmlNode SectionOf(TXmlNode owner, TPageType type);
TXmlNode AdditiveOf(TXmlNode owner, const QString& additiveId);
TXmlNode CatalogueArticleOf(const TXmlDocument& project);
TXmlNode RequiredArticle(const QString& productId,
                         const QString& articleId);  ///< or EArticleNotFoundException
/// An attribute in tenths of a millimetre, as millimetres; 0 when it is missing or no finite number.
float MillimetresOf(TXmlNode node, QAnyStringView attribute);

/// Logs additives that differ from the catalogue's in the name of `module`, and writes the file safely.
void SaveProjectFile(const TXmlDocument& project, const QString& projectFile, const QString& module);
/// For what is stored at once, whatever becomes of the pages: `write` puts it into the open project and, by
/// itself, into the file, for the rest of the project may belong to unsaved pages.
void SaveProjectPart(TXmlDocument& project, const QString& projectFile, const QString& module,
                     const std::function<void(TXmlNode root)>& write);

/// The file that a name from a template, a project or the catalogue means, counted from the program's folder.
/// Empty, and logged, when it leads out of "Resources".
QString ResourceFile(const QString& name);
/// The file that a section names as its template; empty without one.
QString TemplateFileOf(TXmlNode section, QAnyStringView attribute = "template");
QString PlaceholderPictureFile();

}  // namespace CreativeEditorTools

namespace CreativeEditorFunctions {

/// Whether there is something to paste. The clipboard is never busy, so nobody has to ask twice.
bool HasDocumentClipboardData(const TdtpDocument* document);

}  // namespace CreativeEditorFunctions
