#include "basket/offers/CrosssellingProject.h"

#include "catalogue/model/Articles.h"
#include "catalogue/model/MasterdataTools.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/ProjectPrice.h"
#include "shell/state/MainApp.h"

namespace {

TXmlNode EntryOf(const TXmlDocument& project, int id) {
  for (const TXmlNode entry : project.Root().Child("crosssellings"))
    if (entry.AttributeIs("id", QString::number(id))) return entry;
  return {};
}

/// "Without" costs nothing in every currency.
bool IsOffered(const TCrosssellingOffer& offer) {
  const TXmlNode article = CatalogueDocuments::SpecArticle(offer.Product, offer.Article);
  return PortalTools::IsSold(offer.Product, offer.Article) ||
         article.Child("prices").Child("price").AttributeIs("value", "0");
}

}  // namespace

int TCrosssellingOffer::GetPrice() const { return PortalTools::GetArticlePrice(Product, Article); }

TCrosssellingProject::TCrosssellingProject(const ICrosssellingParam& param)
    : FFilename(param.GetProjectFilename()),
      FItemId(param.GetItemId()),
      FDocument(param.GetXmlProject() ? param.GetXmlProject() : TXmlDocument::FromFile(FFilename)) {}

QList<TCrosssellingOffer> TCrosssellingProject::GetOffers() const {
  const TXmlNode root = FDocument->Root();
  const auto article = std::dynamic_pointer_cast<const TDefDesignArticle>(
      TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
          .GetArticle(TProductGroupHelper::Parse(root.AttributeOr("product")), root.AttributeOr("article")));
  QList<TCrosssellingOffer> offers;
  if (!article || !article->GetCrossselling()) return offers;
  for (int i = 0; i < article->GetCrossselling()->GetCrosssellingItemCount(); ++i) {
    const TArticleCrosssellingItemRec& item = article->GetCrossselling()->GetCrosssellingItem(i);
    const TCrosssellingOffer offer{TProductGroupHelper::ToString(item.ProductId), item.ArticleId};
    if (IsOffered(offer)) offers << offer;
  }
  return offers;
}

TCrosssellingOffer TCrosssellingProject::GetOfferOfEntry() const {
  const TXmlNode entry = EntryOf(*FDocument, FItemId);
  return {entry.AttributeOr("product"), entry.AttributeOr("article")};
}

QString TCrosssellingProject::GetDescription() const {
  return PortalTools::GetProductDescription(FDocument->Root().AttributeOr("product")) + ' ' +
         PortalTools::GetDescriptionAdv(*FDocument, false);
}

int TCrosssellingProject::GetPrice() const { return GetProjectPrice(*FDocument); }

void TCrosssellingProject::Save(const TCrosssellingOffer& offer, const QString& title) {
  TXmlDocument changed;
  changed.Load(FDocument->ToBytes());
  WriteEntry(changed, offer, title);
  // "Without" is no change, and needs no room on the disk.
  if (TXmlDocument::FromFile(FFilename)->ToBytes() != changed.ToBytes()) changed.SaveToFile(FFilename);
  // In place, for the caller may hold elements of its document.
  WriteEntry(*FDocument, offer, title);
}

void TCrosssellingProject::WriteEntry(TXmlDocument& document, const TCrosssellingOffer& offer,
                                      const QString& title) const {
  TXmlNode entry = EntryOf(document, FItemId);
  if (offer.GetPrice() <= 0) {
    if (entry) entry.Parent().Remove(entry);
    return;
  }
  TXmlNode entries = document.Root().ChildOrAppend("crosssellings");
  const bool isNew = !entry;
  if (isNew) entry = entries.Append("crossselling");
  entry.SetAttribute("product", offer.Product);
  entry.SetAttribute("article", offer.Article);
  entry.SetAttribute("title", title.trimmed());
  if (!isNew) return;
  int highestId = 0;
  for (const TXmlNode each : entries)
    highestId = std::max(highestId, CatalogueDocuments::Integer(each, "id"));
  entry.SetAttribute("quantity", "1");
  entry.SetAttribute("id", QString::number(highestId + 1));
}
