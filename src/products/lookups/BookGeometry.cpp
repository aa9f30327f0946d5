#include "products/lookups/BookGeometry.h"

#include "catalogue/model/ProductTypes.h"
#include "foundation/core/ILogger.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"

using namespace CatalogueDocuments;

namespace {

TXmlNode PagesOf(TXmlNode article) { return ById(article.Child("additives"), "additive", "PAGES"); }

TXmlNode PagesItem(TXmlNode pages, int pageCount) { return ById(pages, "item", QString::number(pageCount)); }

/// A book with more pages than one volume holds is split into volumes of the same thickness.
double PagesPerVolume(int pageCount, int mostPerVolume) {
  if (mostPerVolume <= 0 || pageCount <= mostPerVolume) return pageCount;
  const auto volumes = static_cast<double>(Round(double(pageCount - 1) / mostPerVolume + 1));
  return static_cast<double>(Round(pageCount / volumes));
}

TXmlNode SectionOf(TXmlNode article, const QString& sectionType) {
  return Xml().NodeByAttributeValue(article.Child("sections"), "section", "type", sectionType);
}

int NoWidth(const QString& reason) {
  TDefaultLogger::GetInstance()->Warn("PortalTools.GetDefaultCoverWidth", reason);
  return 0;
}

}  // namespace

int PortalTools::GetCataloguePageCount(const QString& productId, int documentPages) {
  const int pageCount = 2 * documentPages - 2;
  return productId == ProjectGroupToStr(prgDigitalPhotoBook) ? pageCount - 2 : pageCount;
}

int PortalTools::GetPageInterval(const QString& productId, const QString& articleId) {
  const int interval = Integer(DefArticle(productId, articleId), "pageinterval");
  if (interval > 0) return interval;
  return productId == ProjectGroupToStr(prgDigitalPhotoBook) ? 4 : 2;
}

float PortalTools::GetArticleSpine(const QString& productId, const QString& articleId, int pageCount) {
  const TXmlNode pages = PagesOf(DefArticle(productId, articleId));
  if (pages.AttributeIs("type", "VALUE")) {
    const TXmlNode item = PagesItem(pages, pageCount);
    return item ? static_cast<float>(Xml().ReadAttributeInteger(item, "spine")) / 10 : 0;
  }
  if (!pages.AttributeIs("type", "CALCULATION")) return 0;
  const double sheets = PagesPerVolume(pageCount, Integer(pages, "maxperpart")) / 2;
  return static_cast<float>(Integer(pages, "suffix") + Integer(pages, "multiplier") / 100.0 * sheets);
}

int PortalTools::GetDefaultSpine(const QString& productId, const QString& articleId,
                                 const QString& sectionType) {
  return Integer(SectionOf(DefArticle(productId, articleId), sectionType), "spine");
}

int PortalTools::GetDefaultCoverWidth(TXmlNode article, const QString& sectionType) {
  if (!article) return NoWidth("Parameter nodArticle is not assigned");
  if (!article.Child("sections")) return NoWidth("No sections found");
  const TXmlNode section = SectionOf(article, sectionType);
  if (!section) return NoWidth(Format("No sectionfound for type %s", {sectionType}));
  return Integer(section, "width");
}

int PortalTools::GetArticleCoverWidth(const QString& productId, const QString& articleId, int pageCount,
                                      const QString& sectionType) {
  const TXmlNode article = DefArticle(productId, articleId);
  if (!article) {
    TDefaultLogger::GetInstance()->Warn(
        "PortalTools.GetArticleCoverWidth",
        Format("No article node found for product %s and article %s", {productId, articleId}));
    return 0;
  }
  const int width = GetDefaultCoverWidth(article, sectionType);
  const TXmlNode pages = PagesOf(article);
  if (!pages.AttributeIs("type", "VALUE")) return width;
  return Xml().ReadAttributeInteger(PagesItem(pages, pageCount), "coverwidth", width);
}
