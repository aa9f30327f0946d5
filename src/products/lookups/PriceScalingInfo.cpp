#include "foundation/core/Context.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/MessagePages.h"
#include "products/lookups/PriceLists.h"

using namespace CatalogueDocuments;
using namespace PriceLists;

namespace {

QString RowText(TXmlNode row) {
  const bool isLast = !row.Next();
  const QString quantity =
      isLast ? "ab " + row.AttributeOr("min") : row.AttributeOr("min") + " - " + row.AttributeOr("max");
  return Format("<IND x=\"20\">%s Stück:<IND x=\"140\">%s/Stück%s",
                {quantity, PriceText(ValueOf(row), Settings().GetCurrencyId()), isLast ? "</font>" : "<br>"});
}

/// Empty for an article whose price does not depend on the quantity.
QString ScalingText(const QString& productId, const QString& articleId) {
  const TXmlNode product = SpecProduct(productId);
  const TXmlNode article = ArticleOf(product, articleId);
  const TXmlNode scale = OfType(InCurrency(article), "SCALE");
  if (!scale) return {};
  QString text = Format(
      "<font face=\"Arial\" size=\"10\">%s im %s Format erhalten Sie zu attraktiven Staffelpreisen: "
      "</b><br><br>",
      {NameOf(product), NameOf(article)});
  for (const TXmlNode row : scale) text += RowText(row);
  return text;
}

}  // namespace

bool PortalTools::GetPriceScalingInfo(const QStringList& articles, bool showDisableBox) {
  QStringList texts;
  for (const QString& entry : articles) texts += ScalingText(entry.left(3), entry.mid(3, 9));
  texts.removeAll({});
  if (texts.isEmpty()) return false;
  const QString html = texts.join("<br><br><br>");
  return TContext<IMessageWindows>::GetInstance()->ShowInformation(html, showDisableBox) && showDisableBox;
}
