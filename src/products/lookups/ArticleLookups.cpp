#include "products/lookups/ArticleLookups.h"

#include "foundation/tools/StringTools.h"
#include "products/lookups/CatalogueDocuments.h"

using namespace CatalogueDocuments;

namespace {

/// For what the portal may leave out: the article's own value, else `usual`, but nothing for an unknown
/// product.
QString ValueOrUsual(const QString& productId, const QString& articleId, const char* name,
                     const QString& usual) {
  const TXmlNode product = DefProduct(productId);
  const QString value = ArticleOf(product, articleId).AttributeOr(name);
  return value.isEmpty() && product ? usual : value;
}

}  // namespace

QString PortalTools::GetProductModule(const QString& productId) {
  return DefProduct(productId).AttributeOr("module");
}

TXmlNode PortalTools::GetMasterdataArticleNode(const QString& productId, const QString& articleId) {
  return DefArticle(productId, articleId);
}

QString PortalTools::GetArticleFirstPageKind(const QString& productId, const QString& articleId) {
  return DefArticle(productId, articleId).Child("sections").FirstChild().AttributeOr("type");
}

QString PortalTools::GetArticleTemplate(const QString& productId, const QString& articleId) {
  return ValueOrUsual(productId, articleId, "template", articleId);
}

QString PortalTools::GetArticleStartTab(const QString& productId, const QString& articleId) {
  return ValueOrUsual(productId, articleId, "starttab", "backgrounds");
}

TXmlNode PortalTools::GetArticleTags(const QString& productId, const QString& articleId) {
  const TXmlNode article = DefArticle(productId, articleId);
  return article ? Xml().NodeFindOrCreate(article, "tags") : article;
}

QString PortalTools::GetArticleLink(const QString& productId, const QString& articleId) {
  return DefArticle(productId, articleId).AttributeOr("link");
}

bool PortalTools::GetArticleMessages(const QString& productId, const QString& articleId,
                                     const QString& messageId) {
  return Integer(DefArticle(productId, articleId).Child("messages"), messageId) == 1;
}

bool PortalTools::CrosssellingEnabled(const QString& productId, const QString& articleId) {
  return bool(DefArticle(productId, articleId).Child("crossselling"));
}

QString PortalTools::GetAdditiveText(const QString& productId, const QString& additiveId,
                                     const QString& itemId) {
  const TXmlNode additives = SpecProduct(productId).Child("additives");
  return NameOf(ById(ById(additives, "additive", additiveId), "item", itemId));
}

TAdditiveChoice PortalTools::GetAdditivesDictionary(const QString& additiveIds, const QString& values) {
  const QStringList ids = StringTools::Split(additiveIds, ';', true);
  const QStringList chosen = StringTools::Split(values, ';', true);
  TAdditiveChoice choice;
  if (ids.size() != chosen.size()) return choice;
  for (qsizetype i = 0; i < ids.size(); ++i) choice.Add(ids[i].toUpper(), chosen[i]);
  return choice;
}
