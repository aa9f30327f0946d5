#include "operations/shapes/SpineTitle.h"

#include "document/model/dtpDocument.h"
#include "document/text/dtpTextBaseShape.h"
#include "document/tools/DtpExtractor.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/text/Format.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"

#include <algorithm>
#include <cmath>

namespace CreativeEditorTools {

TXmlNode GetPagesItem(const QString& productId, const QString& articleId, int pageCount) {
  const TXmlNode pages = AdditiveOf(CatalogueDocuments::DefArticle(productId, articleId), "PAGES");
  return CatalogueDocuments::ById(pages, "item", QString::number(pageCount));
}

float LimitedFontSize(float size, TXmlNode pagesItem) {
  if (!pagesItem.HasAttribute("maxfontsize")) return size;
  // With a little to spare: sizes are kept as millimetres in single precision.
  const double limit = MillimetresOf(pagesItem, "maxfontsize") * 72 / 25.4 + 0.001;
  if (size <= limit) return size;
  const auto tooLarge = std::ranges::upper_bound(FontSizes, limit);
  return static_cast<float>(tooLarge == FontSizes.begin() ? *tooLarge : tooLarge[-1]);
}

void LimitSpineTitle(const TXmlDocument& project, const TdtpDocument& document) {
  TdtpPage& cover = *document.GetLoadedPages(0);
  auto* title = dynamic_cast<TdtpTextBaseShape*>(FindShapeByName("COVERTITLESLAVE", cover));
  if (!title || title->Spans().empty()) return;
  const QString product = project.Root().AttributeOr("product");
  const int pages = PortalTools::GetCataloguePageCount(product, document.GetPageCount());
  const TXmlNode item = GetPagesItem(product, project.Root().AttributeOr("article"), pages);
  const float own = title->GetFontHeightPts();
  float size = LimitedFontSize(own, item);
  const auto fit = [&size, own](float measure, float room) {
    if (measure > room)
      size = std::min(size, std::max<float>(std::floor(own * room / measure), FontSizes.front()));
  };
  fit(title->Spans().front().Width, title->DocWidth());
  // Where the spine is reckoned, no item says how large its letters may be. Those that are seen whole stay.
  if (!item.HasAttribute("maxfontsize") && title->GetInkHeight() > title->DocHeight())
    fit(title->GetLineHeight(), title->DocHeight());
  if (size >= own) return;
  title->SetFontHeightPts(size);
  FitSpineTitle(cover);
}

QString WrittenSpineTitle(TdtpPage& cover) {
  const auto* title =
      dynamic_cast<TdtpTextBaseShape*>(TDtpExtractor(cover).GetShapeByName("COVERTITLESLAVE"));
  const QString text = title ? title->Text().trimmed() : QString();
  return text == PlaceholderText ? QString() : text;
}

void FitSpineTitle(TdtpPage& cover) {
  const TDtpExtractor shapes(cover);
  TdtpShape* title = shapes.GetShapeByName("COVERTITLESLAVE");
  const TdtpShape *left = shapes.GetShapeByName("SPINELEFT"), *right = shapes.GetShapeByName("SPINERIGHT");
  if (!title || !left || !right) return;
  auto* text = dynamic_cast<TdtpTextBaseShape*>(title);
  // Its letters keep their size, however thick the book becomes.
  const bool allowsFontSizing = text && text->AllowFontSizing();
  if (text) text->SetAllowFontSizing(false);
  const float above = cover.GetMarginTop() + 5, below = cover.GetMarginBottom() + 5;
  title->SetDocBounds(left->DocLeft(), left->DocBottom() - above, left->DocHeight() - above - below,
                      right->DocLeft() - left->DocLeft());
  if (!text)
    return TDefaultLogger::GetInstance()->Warn(
        "CreativeEditorTools.FitSpineTitle",
        Format("Cover-title-slave-shape has wrong type \"%s\"", {title->ClassName()}));
  text->SetAllowFontSizing(allowsFontSizing);
  text->SetVertAlign(alMiddle);
}

}  // namespace CreativeEditorTools
