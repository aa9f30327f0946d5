#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "platform/xml/Xml.h"

/// Single questions about products and articles, answered from the catalogue's documents in memory. Whatever
/// the catalogue does not hold gives an empty answer, never an error. For the user-interface thread.
namespace PortalTools {

/// The word of the product's editor, see TryStrToProjectModule.
QString GetProductModule(const QString& productId);
/// GetProductModule by the name that routines around projects use.
inline QString GetProductModuleAdv(const QString& productId) { return GetProductModule(productId); }

/// Empty when there is none.
TXmlNode GetMasterdataArticleNode(const QString& productId, const QString& articleId);
/// The word of the article's first kind of pages.
QString GetArticleFirstPageKind(const QString& productId, const QString& articleId);
/// The article's own id when it names no other template.
QString GetArticleTemplate(const QString& productId, const QString& articleId);
/// The tab that the editor opens first; "backgrounds" when the article names none.
QString GetArticleStartTab(const QString& productId, const QString& articleId);
/// The article's element "tags", which is made in memory when there is none.
TXmlNode GetArticleTags(const QString& productId, const QString& articleId);
/// Where an article leads that is not made in this program.
QString GetArticleLink(const QString& productId, const QString& articleId);
/// Whether the article wants this message, such as "spineadjustment".
bool GetArticleMessages(const QString& productId, const QString& articleId, const QString& messageId);
/// Whether a box or the like is offered with the article.
bool CrosssellingEnabled(const QString& productId, const QString& articleId);

/// What an item of an additive is called in the user's language.
QString GetAdditiveText(const QString& productId, const QString& additiveId, const QString& itemId);
/// The choice that two lists separated by ";" stand for; empty when their lengths differ. Raises
/// EKeyDuplicatedException for an id that comes twice.
TAdditiveChoice GetAdditivesDictionary(const QString& additiveIds, const QString& values);

}  // namespace PortalTools
