#include "catalogue/model/SpecProduct.h"
#include "catalogue/readers/CurrencyPrices.h"
#include "catalogue/readers/NodeReaders.h"
#include "catalogue/readers/VariantKeys.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"

namespace {

/// The amount in the currency of the settings.
int ReadAmount(const TProductNodeReader& reader, TXmlNode prices) {
  reader.CheckNodeAssigned(prices, "prices");
  const TXmlNode price = reader.Wrapper.NodeByAttributeValue(prices, "price", "currency", reader.CurrencyId);
  if (!price) {
    const TXmlNode charge = prices.Parent();
    Raise(EReadException(Format("Product %s has no price for <%s> in %s",
                                {charge.Parent().AttributeOr("id"), charge.Name(), reader.CurrencyId}),
                         TSource(charge.Name())),
          TRaisedIn(QualifiedName("ReadAmount", &reader)));
  }
  return reader.Wrapper.ReadAttributeInteger(price, "value");
}

/// Here, and only here, the case of the names does not count.
void CheckNameIgnoringCase(TXmlNode node, const QString& name, const QString& method) {
  if (!SameText(node.Name(), name))
    Raise(EReadException(Format("Node %s expected but node %s found", {name, node.Name()}),
                         TSource(node.Parent().Name())),
          TRaisedIn("TSpecAdditivesReader." + method));
}

std::shared_ptr<TSpecDescription> ReadTile(const TProductNodeReader& reader, TXmlNode node) {
  auto tile = std::make_shared<TSpecDescription>();
  for (const TXmlNode line : node)
    tile->AddDescriptionLine({reader.Wrapper.ReadAttributeString(line, "type"),
                              reader.Wrapper.ReadAttributeString(line, "value", "")});
  return tile;
}

std::shared_ptr<TSpecArticleBasePrice> ReadBasePrice(const TProductNodeReader& reader, TXmlNode node) {
  auto price = std::make_shared<TSpecArticleBasePrice>();
  price->SetValue(reader.Wrapper.ReadAttributeInteger(node, "value"));
  const TXmlNode items = node.Child("items");
  if (!items) return price;
  TVariantKeys keys(items.FirstChild(), "value");
  for (const QString& name : keys.Names()) price->AddSubKey(name);
  reader.ForEach(items, "item", [&](TXmlNode item) {
    const auto [key, value] = keys.Read(item);
    const auto amount = value ? TextToInt32(value) : std::nullopt;
    price->AddItem(key, amount ? *amount : reader.Wrapper.ReadAttributeInteger(item, "value"));
  });
  return price;
}

std::shared_ptr<TSpecArticleScalePrice> ReadScalePrice(const TProductNodeReader& reader, TXmlNode node) {
  auto price = std::make_shared<TSpecArticleScalePrice>();
  for (const TXmlNode range : node) {
    reader.CheckNodeName(range, "range");
    TSpecArticleScaleRangeItem item;
    item.SetMax(reader.Wrapper.ReadAttributeInteger(range, "max"));
    item.SetMin(reader.Wrapper.ReadAttributeInteger(range, "min"));
    item.SetValue(reader.Wrapper.ReadAttributeInteger(range, "value"));
    price->AddItem(item);
  }
  return price;
}

}  // namespace

std::shared_ptr<IValue> ReadSpecDelivery(const TProductNodeReader& reader, TXmlNode node) {
  auto delivery = std::make_shared<TSpecDelivery>();
  delivery->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  delivery->SetShipper(reader.Wrapper.ReadAttributeString(node, "shipper"));
  delivery->SetPrice({reader.CurrencyId, ReadAmount(reader, node.Child("prices"))});
  return delivery;
}

std::shared_ptr<IValue> ReadSpecHandling(const TProductNodeReader& reader, TXmlNode node) {
  auto handling = std::make_shared<TSpecHandling>();
  handling->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  handling->SetPrice(ReadAmount(reader, node.Child("prices")));
  return handling;
}

std::shared_ptr<IValue> ReadSpecAdditives(const TProductNodeReader& reader, TXmlNode node) {
  auto additives = std::make_shared<TSpecAdditives>();
  reader.CheckChildNodesExists(node, "additive");
  for (const TXmlNode additive : node) {
    CheckNameIgnoringCase(additive, "additive", "ReadAdditiveNode");
    const QString id = reader.Wrapper.ReadAttributeString(additive, "id");
    const QString name = reader.Wrapper.ReadAttributeString(additive, reader.LanguageId, "");
    reader.CheckChildNodesExists(additive, "item");
    for (const TXmlNode item : additive) {
      CheckNameIgnoringCase(item, "item", "ReadItemNode");
      additives->AddItem({id, name, reader.Wrapper.ReadAttributeString(item, "id"),
                          reader.Wrapper.ReadAttributeString(item, reader.LanguageId, "")});
    }
  }
  return additives;
}

std::shared_ptr<IValue> ReadSpecArticle(const TProductNodeReader& reader, TXmlNode node) {
  auto article = std::make_shared<TSpecArticle>();
  article->SetArticleDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  article->SetBulky(reader.Wrapper.ReadAttributeBool(node, "bulky", false));
  article->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  for (const TXmlNode tile : node.Child("descriptions"))
    if (SameText(tile.AttributeOr("id"), reader.LanguageId))
      article->AddDescription(TTileTypeHelper::Parse(tile.AttributeOr("tiletype")), ReadTile(reader, tile));
  reader.CheckChildNodesExists(node, "prices");
  const TXmlNode prices = PricesInCurrency(node, reader.CurrencyId);
  if (!prices) {
    TDefaultLogger::GetInstance()->Warn(
        QualifiedName("Read", &reader),
        Format("Article %s is no longer sold: it has no price in %s", {article->GetId(), reader.CurrencyId}));
    return nullptr;
  }
  article->SetPrice(reader.ReadNode<TSpecArticlePrice>(prices));
  return article;
}

std::shared_ptr<IValue> ReadSpecArticlePrice(const TProductNodeReader& reader, TXmlNode node) {
  TXmlNode priceNode = reader.Wrapper.NodeByAttributeValue(node, "price", "type", "SCALE");
  if (!priceNode) priceNode = node.Child("price");
  reader.CheckNodeAssigned(priceNode, "price");
  const QString type = reader.Wrapper.ReadAttributeString(priceNode, "type");
  std::shared_ptr<TSpecArticlePrice> price;
  if (type == "BASE")
    price = ReadBasePrice(reader, priceNode);
  else if (type == "SCALE")
    price = ReadScalePrice(reader, priceNode);
  else
    Raise(EReadException("Missing price node", TSource("specification article reader")),
          TRaisedIn(QualifiedName("CreateArticlePrice", &reader)));
  price->SetDescription(reader.Wrapper.ReadAttributeString(priceNode, reader.LanguageId, ""));
  price->SetVat(reader.Wrapper.ReadAttributeInteger(priceNode, "vat"));
  return price;
}

namespace {

std::shared_ptr<TSpecProduct> ReadSpecProduct(const TProductNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  const TXmlNode additives = node.Child("additives");
  const auto design = additives ? std::make_shared<TSpecDesignProduct>() : nullptr;
  auto product = design ? design : std::make_shared<TSpecProduct>();
  product->SetId(StrToProductGroup(wrapper.ReadAttributeString(node, "id")));
  product->SetDescription(wrapper.ReadAttributeString(node, reader.LanguageId));

  reader.CheckChildNodesExists(node, "delivery");
  for (const TXmlNode child : node)
    if (child.HasName("delivery")) product->AddDelivery(*reader.ReadNode<TSpecDelivery>(child));
  reader.CheckNodeAssigned(node.Child("handling"), "handling");
  product->SetHandling(reader.ReadNode<TSpecHandling>(node.Child("handling")));
  if (const TXmlNode surfaces = node.Child("surfaces"))
    reader.ForEach(surfaces, "surface", [&](TXmlNode surface) {
      product->AddSurface(wrapper.ReadAttributeString(surface, "id"),
                          wrapper.ReadAttributeString(surface, reader.LanguageId));
    });
  if (const TXmlNode ratios = node.Child("aspectratios"))
    reader.ForEach(ratios, "aspectratio", [&](TXmlNode ratio) {
      product->AddAspectRatio(wrapper.ReadAttributeString(ratio, "id"),
                              wrapper.ReadAttributeString(ratio, reader.LanguageId));
    });
  if (design) design->SetAdditives(*reader.ReadNode<TSpecAdditives>(additives));
  reader.ReadList<TSpecArticle>(node.Child("articles"), "article", [&](const auto& article) {
    if (article) product->AddArticle(article);
  });
  return product;
}

}  // namespace

std::shared_ptr<IValue> ReadSpecifications(const TProductNodeReader& reader, TXmlNode root) {
  return reader.ReadProducts<TSpecProductList>(root, ReadSpecProduct);
}
