#include "home/startscreen/ArticleTile.h"

#include "foundation/core/Context.h"
#include "foundation/tools/StringTools.h"
#include "home/startscreen/PortalCells.h"
#include "home/startscreen/StartScreen.h"
#include "home/startscreen/TileVideo.h"
#include "operations/newproject/ProductStart.h"
#include "operations/newproject/Upselling.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/Picture.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QLabel>

#include <algorithm>

using namespace CatalogueDocuments;
using Variables::Select;

namespace {
/// "ALBALB000020": the code of the product and the id of the article.
struct TArticleEntry {
  explicit TArticleEntry(const QString& entry) : Product(entry.left(3)), Article(entry.mid(3, 9)) {}
  QString Product, Article;
};

/// Draws the eye to a box in which something is still to be chosen, until that has happened.
void MarkMissing(TChoiceBox& box) {
  const QString marked = "COMBOBOXMISSING", usual = box.property("skin").toString();
  box.setFocus();
  if (usual == marked) return;
  SetSkinSection(box, marked);
  QObject::connect(
      &box, &QComboBox::activated, &box, [&box, usual] { SetSkinSection(box, usual); },
      Qt::SingleShotConnection);
}

/// What is chosen in the selections, by their ids in lower case.
std::vector<std::pair<QString, QString>> ChosenOf(const std::vector<TArticleTile::TOption>& selections) {
  std::vector<std::pair<QString, QString>> chosen;
  for (const auto& [id, box] : selections)
    if (box->HasChoice()) chosen.emplace_back(id.toLower(), box->ChosenId());
  return chosen;
}

bool Matches(TXmlNode mapping, const std::vector<std::pair<QString, QString>>& chosen) {
  return std::ranges::all_of(
      chosen, [&](const auto& choice) { return SameText(mapping.AttributeOr(choice.first), choice.second); });
}

std::shared_ptr<const TDefArticle> FindDefArticle(const QString& articleId) {
  const auto masterdata = MainApp.GetContainer()->GetMasterdata();
  const auto* product = masterdata ? masterdata->Find(StrToProductGroup(articleId.left(3))) : nullptr;
  if (!product || !(*product)->GetArticleKeys().contains(articleId)) return nullptr;
  return (*product)->GetDefArticle(articleId);
}

/// The additives of the article as the mapping fixes them, and the usual ones of which it says nothing.
TAdditiveChoice MappedAdditives(const TDefArticle& article, TXmlNode mapping) {
  TAdditiveChoice additives;
  if (const auto* design = dynamic_cast<const TDefDesignArticle*>(&article))
    for (const QString& id : design->GetAdditiveItemsKeysOrdered()) {
      const QString mapped = mapping.AttributeOr(id);
      additives.Add(id, mapped.isEmpty() ? design->GetAdditives(id)->GetDefaultValue() : mapped);
    }
  return additives;
}
}  // namespace

TChoiceBox* TArticleTile::FindAdditiveBox(const QString& additiveId) const {
  const auto found =
      std::ranges::find_if(Additives, [&](const TOption& option) { return SameText(option.Id, additiveId); });
  return found == Additives.end() ? nullptr : found->Box;
}

bool TArticleTile::IsArticleOpen() const {
  return Articles.size() > 1 && ArticleBox && !ArticleBox->HasChoice();
}

QString TArticleTile::OwnArticle() const {
  if (Articles.size() > 1 && ArticleBox && ArticleBox->HasChoice()) return ArticleBox->ChosenId();
  return DescribedArticle.isEmpty() ? Articles.first() : DescribedArticle;
}

void TArticleTile::ArticleComboBoxChange() {
  if (Articles.isEmpty() || IsArticleOpen()) return;
  const TArticleEntry entry(OwnArticle());
  if (Price) {
    const QString suffix = Price->text().contains('*') ? "*" : "";
    Price->setText(PortalTools::GetArticleMinPriceStr(entry.Product, entry.Article) + suffix);
    Price->setVisible(PortalTools::GetArticleMinPrice(entry.Product, entry.Article) != 0);
  }
  if (!Additives.empty()) return ArticleGroupComboBoxChange();
  ShowPackPrices();
}

TAdditiveChoice TArticleTile::ChosenAdditives(const QString& productId, const QString& articleId) const {
  TAdditiveChoice chosen = TProductStart::UsualAdditives(productId, articleId);
  for (const QString& id : QStringList(chosen.Keys()))
    if (const auto* box = FindAdditiveBox(id)) chosen.Set(id, box->ChosenId());
  return chosen;
}

void TArticleTile::ArticleGroupComboBoxChange() {
  if (Articles.isEmpty()) return;
  const TArticleEntry entry(OwnArticle());
  const TAdditiveChoice chosen = ChosenAdditives(entry.Product, entry.Article);
  // Tiles with a price for each pack have no single one, and where the own article is gone, it is the
  // others'.
  if (Price && !IsArticleOpen() && PortalTools::IsSold(entry.Product, entry.Article)) {
    const QString old = Price->text();
    const int price = PortalTools::GetArticleMinPriceWithMapping(entry.Product, entry.Article, chosen);
    Price->setText((old.contains("ab") ? "ab " : "") +
                   PriceLists::PriceText(price, Settings().GetCurrencySymbol()) +
                   (old.contains('*') ? "*" : ""));
    Price->setVisible(price != 0);
  }
  ShowPackPrices();
  if (!Preview) return;
  QString choice;
  for (const QString& id : chosen.Keys())
    if (const auto* box = FindAdditiveBox(id); box && box->HasChoice()) choice += '_' + box->ChosenId();
  // Where the chosen article has no pictures of its own, those of the first one show the colour.
  for (const QString& article : {entry.Article, TArticleEntry(Articles.first()).Article})
    if (Preview->LoadFile(ResourcesFolder() + "Articles/" + article + choice + ".png")) return;
}

void TArticleTile::ShowPackPrices() {
  if (PackPrices.empty() || Articles.isEmpty()) return;
  const TArticleEntry entry(OwnArticle());
  const QString hint = PortalTools::GetArticleHintPrice(entry.Product, entry.Article);
  TAdditiveChoice chosen = ChosenAdditives(entry.Product, entry.Article);
  for (const auto& [quantity, label] : PackPrices) {
    chosen.Set("quantity", quantity);
    const int price = PortalTools::GetArticleMinPriceWithMapping(entry.Product, entry.Article, chosen);
    label->setText(hint + PriceLists::PriceText(price, Settings().GetCurrencySymbol()) + '*');
    label->setVisible(price != 0);
  }
}

void TArticleTile::ArticleMappingComboBoxChange() {
  const TXmlNode cell = PortalCells::GetPortalCellNode(CategoryKey.left(6), CategoryKey.mid(6), CellId);
  if (!Price || !cell.Child("mappings")) return;
  const auto chosen = ChosenOf(Selections);
  bool mayCostMore = chosen.size() < Selections.size();
  int lowest = 0;
  for (const TXmlNode mapping : cell.Child("mappings")) {
    if (!Matches(mapping, chosen)) continue;
    const QString article_id = mapping.AttributeOr("article");
    const auto article = FindDefArticle(article_id);
    if (!article) return Price->clear();
    if (!PortalTools::IsSold(article_id.left(3), article_id)) continue;
    PriceLists::TakeLower(lowest, PortalTools::GetArticleMinPriceWithMapping(
                                      article_id.left(3), article_id, MappedAdditives(*article, mapping)));
    if (PortalTools::IsCheaperByQuantity(article_id.left(3), article_id)) mayCostMore = true;
  }
  if (lowest == 0) return Price->clear();
  Price->setText((mayCostMore ? "ab " : "") + PriceLists::PriceText(lowest, Settings().GetCurrencySymbol()) +
                 '*');
}

void TArticleTile::ArticleConfirmationClick() {
  if (FScreen.Busy) return;
  TileVideo::StopVideos(FScreen.Window());
  if (Articles.isEmpty()) return MappingCellConfirmationClick();
  if (StartDateBox && !StartDateBox->HasChoice()) return MarkMissing(*StartDateBox);
  if (IsArticleOpen()) return MarkMissing(*ArticleBox);

  const QStringList parts = StringTools::Split(OwnArticle(), ';', true);
  const TArticleEntry entry(parts.value(0));
  Select.Product = entry.Product;
  Select.Article = entry.Article;
  if (StartDateBox) Select.Startdate = StartDateBox->currentText();
  if (parts.size() == 3) Select.Additive = parts[2];

  const TAdditiveChoice chosenAdditives = ChosenAdditives(entry.Product, entry.Article);
  TChoiceBox* missing = nullptr;
  for (const auto& [id, box] : Additives) {
    if (box->HasChoice() || !chosenAdditives.Contains(id.toLower())) continue;
    MarkMissing(*box);
    if (!missing) missing = box;
  }
  if (missing) return missing->setFocus();
  TProductStart::SetGlobalAdditivesVariable(chosenAdditives);

  const TXmlNode article = DefArticle(entry.Product, entry.Article);
  if (article.Child("upselling")) {
    const auto better = TContext<IUpselling>::GetInstance()->Open(entry.Product, entry.Article);
    if (!better) return;
    Select.Article = *better;
  }
  // This article may lack the chosen colour, or not be made with so few pages.
  TProductStart::SetGlobalAdditivesVariable(
      TProductStart::SelectedAdditivesFor(entry.Product, Select.Article));
  Select.AspectRatio = "FULL";
  FProductStart.GetProduct();
}

void TArticleTile::MappingCellConfirmationClick() {
  for (const auto& [id, box] : Selections)
    if (!box->HasChoice()) return MarkMissing(*box);
  const TXmlNode cell = PortalCells::GetPortalCellNode(CategoryKey.left(6), CategoryKey.mid(6), CellId);
  const auto chosen = ChosenOf(Selections);
  for (const TXmlNode mapping : cell.Child("mappings")) {
    if (!Matches(mapping, chosen)) continue;
    const QString article_id = mapping.AttributeOr("article");
    Select.Article = article_id;
    Select.Product = article_id.left(3);
    Select.Additives = {};
    const auto article = FindDefArticle(article_id);
    if (!article) return;
    TProductStart::SetGlobalAdditivesVariable(MappedAdditives(*article, mapping));
    return FProductStart.GetProduct();
  }
}

void TArticleTile::ShowPriceScaleInfo() const { PortalTools::GetPriceScalingInfo(Articles, false); }
