#pragma once

#include "foundation/config/Settings.h"
#include "foundation/xml/DomXmlWrapper.h"

/// How all lookups of this room walk the catalogue's documents. Ids are found in whatever case, and what is
/// missing gives an empty node. Nothing is remembered between two calls: documents are loaded anew, and
/// windows add elements.
namespace CatalogueDocuments {

const TDomXmlWrapper& Xml();
const TSettings& Settings();

/// Of the master data.
TXmlNode DefProduct(const QString& productId);
TXmlNode DefArticle(const QString& productId, const QString& articleId);
/// Of the specifications: texts and prices.
TXmlNode SpecProduct(const QString& productId);
TXmlNode SpecArticle(const QString& productId, const QString& articleId);
TXmlNode ArticleOf(TXmlNode product, const QString& articleId);

TXmlNode ById(TXmlNode parent, QAnyStringView childName, QAnyStringView id);
/// What the node is called in the user's language.
QString NameOf(TXmlNode node);
/// 0 for a value that is missing or no number.
int Integer(TXmlNode node, QAnyStringView attribute);

}  // namespace CatalogueDocuments
