#include "home/startscreen/TileTexts.h"

#include "catalogue/model/SpecProduct.h"
#include "foundation/core/ILogger.h"
#include "platform/text/Text.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/DescriptionHtml.h"
#include "shell/state/MainApp.h"

using namespace CatalogueDocuments;

QString TileTexts::GetArticleTitle(const QString& productId, const QString& articleId) {
  const TXmlNode descriptions = SpecArticle(productId, articleId).Child("descriptions");
  QStringList lines;
  for (const TXmlNode line : ById(descriptions, "description", Settings().GetLanguageId().toUpper()))
    if (SameText(line.AttributeOr("type"), u"TITLE")) lines << line.AttributeOr("value");
  return lines.join("<br>");
}

QString TileTexts::GetArticlesDescription(const QString& productId, const QString& articleId,
                                          TTileType tileType) {
  QString html;
  try {
    const auto specification = MainApp.GetContainer()->GetSpecification();
    const auto* product = specification ? specification->Find(StrToProductGroup(productId)) : nullptr;
    if (!product || !(*product)->HasArticle(articleId)) return {};
    const auto article = (*product)->GetArticles(articleId);
    auto description = article->GetDescription(tileType);
    if (!description) description = article->GetDescription(ttDefault);
    if (!description) return {};
    const TDescriptionHtml lines(TDescriptionHtml::FindStyles());
    for (int i = 0; i < description->GetDescriptionLineCount(); ++i) {
      const auto& line = description->GetDescriptionLine(i);
      html += lines.FormatLine(line.GetLineType().toUpper(), line.GetLineValue());
    }
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error("frmMain.GetArticlesDescription",
                                         QString::fromUtf8(error.what()) + "|Product:" + productId +
                                             "|Article" + articleId + "|Result:" + html,
                                         &error);
  }
  return html;
}
