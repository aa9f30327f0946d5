#include "home/startscreen/ArticleTile.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/StartScreen.h"
#include "home/startscreen/TileBuilder.h"
#include "platform/controls/GraphicControl.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"

#include <QLabel>

#include <algorithm>

using namespace CatalogueDocuments;
using namespace PortalTools;
using namespace PortalValues;

namespace {
QString Price(int value) { return PriceLists::PriceText(value, Settings().GetCurrencySymbol()); }
}  // namespace

int GetArticleUpsellingMinPrice(TXmlNode upselling) {
  int lowest = 0;
  for (const TXmlNode article : upselling) {
    const QString id = article.AttributeOr("id");
    if (const int price = GetArticleMinPrice(id.left(3), id)) PriceLists::TakeLower(lowest, price);
  }
  return lowest;
}

int GetMappingCellMinPrice(TXmlNode mappings) {
  int lowest = 0;
  for (const TXmlNode mapping : mappings) {
    const QString id = Xml().ReadAttributeString(mapping, "article");
    if (!IsSold(id.left(3), id)) continue;
    int mapped = GetArticleMinPriceWithMapping(id.left(3), id, {});
    if (lowest != 0) mapped = std::min(mapped, lowest);
    lowest = std::min(mapped, GetArticleMinPrice(id.left(3), id));
  }
  return lowest;
}

QLabel& TTileBuilder::AddLabel(const QString& role, TXmlNode place) {
  auto* label = new QLabel(FCell.Tile);
  FScreen.Components.Add(*label, FCell.Id + role);
  SetBounds(*label, place);
  label->setTextFormat(Qt::PlainText);
  label->setAlignment(ReadAlignment(place) | Qt::AlignVCenter);
  SetFont(*label, place, "Converting String to Color for" + FCell.Id + role + " failed");
  PlaceAsGraphic(*label);
  return *label;
}

void TTileBuilder::AddPrices() {
  if (FCell.Is({"NONE", "INSPIRATION", "SUBCATEGORY", "MAPPING"})) return;
  const TXmlNode article = DefArticle(FCell.Product, FCell.Article),
                 quantities = ById(article.Child("additives"), "additive", "QUANTITY");
  if (quantities && IsSold(FCell.Product, FCell.Article))
    AddQuantityPrices(quantities);
  else
    AddPrice(article);
}

void TTileBuilder::AddQuantityPrices(TXmlNode quantities) {
  const TXmlNode texts = ById(SpecProduct(FCell.Product).Child("additives"), "additive", "QUANTITY");
  const bool is_filled = !FCell.Is({"ADDITIVES"}) && FCell.Node.AttributeIs("fixedprice", "1");
  for (const TXmlNode quantity : quantities) {
    const QString id = quantity.AttributeOr("id");
    const TXmlNode label_place = ById(FLayout, "price", id + "LABEL");
    if (!label_place) continue;
    const TXmlNode text = is_filled ? ById(texts, "item", id) : TXmlNode();
    AddLabel("PRICELABEL" + id, label_place).setText(NameOf(text));
    const TXmlNode price_place = ById(FLayout, "price", id + "PRICE");
    if (!price_place) continue;
    auto& label = AddLabel("PRICEPRICE" + id, price_place);
    if (text) FCell.Tile->PackPrices.emplace_back(id, &label);
  }
}

int TTileBuilder::LowestPrice(TXmlNode article) const {
  const bool isOwnSold = article && IsSold(FCell.Product, FCell.Article);
  if (FCell.Is({"ADDITIVES"}) && isOwnSold)
    if (const int single = GetArticlePrice(FCell.Product, FCell.Article, 1)) return single;
  // Without a box to choose from, the tile starts its own article, or what is offered in place of that.
  const bool startsItem = FCell.Is({"ARTICLES"}) && FCell.Tile->DescribedArticle.isEmpty();
  if (isOwnSold ? FCell.Tile->Articles.size() > 1 : startsItem)
    return GetMinPriceCell(FCell.Product, FCell.Node.Child("items"));
  const int offered = GetArticleUpsellingMinPrice(article.Child("upselling"));
  return offered != 0 || !isOwnSold ? offered : GetArticleMinPrice(FCell.Product, FCell.Article);
}

QString TTileBuilder::TextBeforePrice(TXmlNode place) const {
  if (FCell.Is({"ADDITIVES"})) return "ab ";
  if (FCell.Tile->Articles.size() > 1) return IsOn(place, "minpricehint", true) ? "ab " : "";
  const QString hint = GetArticleHintPrice(FCell.Product, FCell.Article);
  if (FCell.Node.AttributeIs("fixedprice", "1") && !IsCheaperByQuantity(FCell.Product, FCell.Article))
    return hint;
  return hint.isEmpty() || FCell.Product == "PWA" ? hint + "ab " : hint;
}

void TTileBuilder::AddPrice(TXmlNode article) {
  const TXmlNode place = FLayout.Child("price");
  const int lowest = LowestPrice(article);
  if (!place || lowest == 0) return;
  auto& label = AddLabel("PRICE", place);
  label.setText(TextBeforePrice(place) + Price(lowest) + '*');
  FCell.Tile->Price = &label;
}

void TTileBuilder::AddMappingPrice() {
  const TXmlNode place = FLayout.Child("price");
  if (!place || !FLayout.Child("selections") || !FCell.Node.Child("selections")) return;
  auto& label = AddLabel("PRICE", place);
  if (const int lowest = GetMappingCellMinPrice(FCell.Node.Child("mappings")))
    label.setText("ab " + Price(lowest) + '*');
  FCell.Tile->Price = &label;
}
