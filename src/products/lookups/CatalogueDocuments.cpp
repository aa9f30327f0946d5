#include "products/lookups/CatalogueDocuments.h"

#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

namespace CatalogueDocuments {

namespace {
TXmlNode ProductOf(const std::shared_ptr<TXmlDocument>& document, const QString& productId) {
  return document ? ById(document->Root().Child("products"), "product", productId) : TXmlNode();
}
}  // namespace

const TDomXmlWrapper& Xml() {
  static const TDomXmlWrapper wrapper;
  return wrapper;
}

const TSettings& Settings() { return MainApp.GetContainer()->GetSettings(); }

TXmlNode DefProduct(const QString& productId) { return ProductOf(Variables::xmlMasterdata, productId); }

TXmlNode DefArticle(const QString& productId, const QString& articleId) {
  return ArticleOf(DefProduct(productId), articleId);
}

TXmlNode SpecProduct(const QString& productId) { return ProductOf(Variables::xmlSpecifications, productId); }

TXmlNode SpecArticle(const QString& productId, const QString& articleId) {
  return ArticleOf(SpecProduct(productId), articleId);
}

TXmlNode ArticleOf(TXmlNode product, const QString& articleId) {
  return ById(product.Child("articles"), "article", articleId);
}

TXmlNode ById(TXmlNode parent, QAnyStringView childName, QAnyStringView id) {
  return Xml().NodeByAttributeValue(parent, childName, "id", id);
}

QString NameOf(TXmlNode node) { return node.AttributeOr(Settings().GetLanguageId()); }

int Integer(TXmlNode node, QAnyStringView attribute) {
  return Xml().ReadAttributeInteger(node, attribute, 0);
}

}  // namespace CatalogueDocuments
