#include "products/lookups/ArticleDescriptions.h"

#include "catalogue/model/ProductTypes.h"
#include "foundation/core/ILogger.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/DescriptionHtml.h"

using namespace CatalogueDocuments;

namespace {

/// Whoever shows a description would rather have half of it than an error: what is wrong is logged, and
/// `text` is returned as far as it got.
template <class F>
QString TextSoFar(const char* method, const QString& about, F append) {
  QString text;
  try {
    append(text);
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error(QString("PortalTools.") + method,
                                         QString::fromUtf8(error.what()) + about + "|Result:" + text);
  }
  return text;
}

}  // namespace

QString PortalTools::GetProductDescription(const QString& productId) {
  return NameOf(SpecProduct(productId));
}

QString PortalTools::GetDescription(const QString& productId, const QString& articleId, int pageCount) {
  const TXmlNode product = SpecProduct(productId);
  const TXmlNode article = ArticleOf(product, articleId);
  const QString name = NameOf(article);
  const TXmlNode pages = ById(article.Child("additives"), "additive", "PAGES");
  if (pageCount <= 0 || !pages) return name;
  if (product.AttributeIs("id", ProjectGroupToStr(prgDigitalPhotoBook))) pageCount -= 2;
  return Format("%s - %d %s", {name, qint64(pageCount), NameOf(pages)});
}

QString PortalTools::GetDescriptionAdv(const TXmlDocument& project, bool withAdditives) {
  const TXmlNode root = project.Root();
  const QString name = NameOf(SpecArticle(root.AttributeOr("product"), root.AttributeOr("article")));
  return withAdditives ? name + GetDescriptionAdditives(project) : name;
}

QString PortalTools::GetDescriptionAdditives(const TXmlDocument& project) {
  const TXmlNode root = project.Root();
  const TXmlNode known = SpecProduct(root.AttributeOr("product")).Child("additives");
  QString text;
  for (const TXmlNode chosen : root.Child("additives")) {
    const TXmlNode additive = ById(known, "additive", chosen.AttributeOr("id"));
    const TXmlNode item = ById(additive, "item", chosen.AttributeOr("value"));
    if (!item) continue;
    const QString name = NameOf(additive);
    text += " | " + (name.isEmpty() ? name : name + ' ') + NameOf(item);
  }
  return text;
}

QString PortalTools::GetDescriptionByType(TXmlNode description, const QString& lineType) {
  return TextSoFar("GetDescriptionByType", {}, [&](QString& text) {
    bool isFirst = true;
    for (const TXmlNode line : description) {
      if (!line.AttributeIs("type", lineType)) continue;
      if (!isFirst) text += '\r';
      text += line.AttributeOr("value");
      isFirst = false;
    }
  });
}

QString PortalTools::GetHtmlDescriptionByType(TXmlNode description, const QString& lineType) {
  return TextSoFar("GetHtmlDescriptionByType", {}, [&](QString& text) {
    const TDescriptionHtml html;
    for (const TXmlNode line : description)
      if (line.AttributeIs("type", lineType)) text += html.FormatLine(line);
  });
}

QString PortalTools::GetArticlesDescription(const QString& productId, const QString& articleId) {
  const QString about = "|Product:" + productId + "|Article" + articleId;
  return TextSoFar("GetArticlesDescription", about, [&](QString& text) {
    const TDescriptionHtml html;
    const TXmlNode descriptions = SpecArticle(productId, articleId).Child("descriptions");
    for (const TXmlNode line : ById(descriptions, "description", "DE")) text += html.FormatLine(line);
  });
}
