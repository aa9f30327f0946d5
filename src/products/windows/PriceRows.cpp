#include "products/windows/PriceRows.h"

#include "platform/text/Text.h"
#include "platform/xml/XmlName.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QTreeWidgetItem>

#include <algorithm>

using namespace CatalogueDocuments;

namespace {
constexpr int ProductIdLength = 3;

TXmlNode StartScreen() { return Variables::xmlPortal->Root().Child("startscreen"); }

bool IsListed(TXmlNode node) { return Xml().ReadAttributeInteger(node, "pricelist", 1) == 1; }

/// Those that only repeat what stands in others are left out.
bool IsCategoryListed(TXmlNode category) {
  return !category.AttributeIs("type", "ALL") && !category.AttributeIs("type", "TOPSELLER") &&
         !category.AttributeIs("id", "LINE") && IsListed(category);
}

bool HasListedCategory(TXmlNode headline) {
  for (const TXmlNode category : headline.Child("categories"))
    if (IsCategoryListed(category)) return true;
  return false;
}

std::vector<TXmlNode> Headlines() {
  std::vector<TXmlNode> headlines;
  for (const TXmlNode headline : StartScreen())
    if (headline.AttributeIs("enabled", "1") && HasListedCategory(headline)) headlines.push_back(headline);
  return headlines;
}

/// There may be a hundred thousand of them, so they keep nothing but their texts.
class TPriceRow : public QTreeWidgetItem {
 public:
  using QTreeWidgetItem::QTreeWidgetItem;
  QVariant data(int column, int role) const override {
    if (role == Qt::TextAlignmentRole && column > 0)
      return QVariant::fromValue<Qt::Alignment>(Qt::AlignRight | Qt::AlignVCenter);
    return QTreeWidgetItem::data(column, role);
  }
};

QTreeWidgetItem& Add(QTreeWidgetItem& parent, const QString& description, const QString& price = {},
                     const QString& hint = {}) {
  return *new TPriceRow(&parent,
                        price.isEmpty() ? QStringList(description) : QStringList{description, hint, price});
}

QTreeWidgetItem& FindOrAdd(QTreeWidgetItem& parent, const QString& description) {
  for (int i = 0; i < parent.childCount(); ++i)
    if (SameText(parent.child(i)->text(0), description)) return *parent.child(i);
  return Add(parent, description);
}

QString PriceOf(TXmlNode node) {
  return PriceLists::PriceText(PriceLists::ValueOf(node), Settings().GetCurrencyId());
}

bool StartsWithAny(const QString& id, std::initializer_list<const char*> products) {
  return std::any_of(products.begin(), products.end(),
                     [&](const char* product) { return id.startsWith(QLatin1String(product)); });
}

using TPriceItems = std::vector<TXmlNode>;

/// Those that belong to the chosen item of an additive. Names and ids ignore the case of A to Z.
TPriceItems OfChoice(const TPriceItems& items, const QString& additive, const QString& chosen) {
  const TXmlName name(additive), value(chosen);
  TPriceItems result;
  std::ranges::copy_if(items, std::back_inserter(result), [&](TXmlNode item) {
    pugi::xml_attribute attribute = item.Raw().first_attribute();
    while (attribute && !name.Resembles(attribute.name())) attribute = attribute.next_attribute();
    return attribute && value.Resembles(attribute.value());
  });
  return result;
}

/// One level for each additive that the price depends on; the last one carries the prices.
struct TAdditiveRows {
  const TXmlNode Product;
  const QStringList Names;

  /// `prices` belong to what has been chosen on the levels above.
  void Add(QTreeWidgetItem& parent, const TPriceItems& prices, qsizetype level = 0) const {
    const TXmlNode additive = ById(Product.Child("additives"), "additive", Names[level]);
    for (const TXmlNode item : additive) {
      const TPriceItems ofItem = OfChoice(prices, Names[level], item.AttributeOr("id"));
      if (ofItem.empty()) continue;
      const QString description = NameOf(additive) + ' ' + NameOf(item);
      if (level + 1 == Names.size())
        ::Add(parent, description, PriceOf(ofItem.front()));
      else
        Add(::Add(parent, description), ofItem, level + 1);
    }
  }
};

void AddQuantities(TXmlNode scale, QTreeWidgetItem& parent) {
  for (const TXmlNode range : scale) {
    const QString min = range.AttributeOr("min");
    const QString quantity = range.Next() ? min + '-' + range.AttributeOr("max") : _("ab ") + min;
    Add(parent, quantity + _(" Stück"), PriceOf(range));
  }
}
}  // namespace

QStringList TPriceRows::GetProducts() {
  QStringList products = {NameOf(StartScreen())};
  for (const TXmlNode headline : Headlines()) products += NameOf(headline);
  return products;
}

void TPriceRows::GetPrices(QTreeWidgetItem& root, int choice, const std::function<void(int, int)>& advance) {
  const std::vector<TXmlNode> headlines = Headlines();
  if (choice > 0) return AddHeadline(headlines.at(choice - 1), root);
  int done = 0;
  for (const TXmlNode headline : headlines) {
    AddHeadline(headline, Add(root, NameOf(headline)));
    advance(++done, static_cast<int>(headlines.size()));
  }
}

void TPriceRows::AddHeadline(TXmlNode headline, QTreeWidgetItem& parent) {
  for (const TXmlNode category : headline.Child("categories")) {
    if (!IsCategoryListed(category)) continue;
    const QString type = category.AttributeOr("type");
    QTreeWidgetItem* row = &parent;
    FNamePrefix.clear();
    if (type != "DEFAULT" && type != "THUMBNAILS") {
      FNamePrefix = NameOf(category);
      row = &Add(parent, FNamePrefix);
    }
    for (const TXmlNode cell : category.Child("cells"))
      if (IsListed(cell)) AddCell(cell, NameOf(cell).isEmpty() ? *row : Add(*row, NameOf(cell)));
  }
}

void TPriceRows::AddCell(TXmlNode cell, QTreeWidgetItem& parent) {
  const QString productId = cell.AttributeOr("product");
  if (const TXmlNode items = cell.Child("items")) {
    const TXmlNode product = SpecProduct(productId);
    for (const TXmlNode item : items)
      if (const QString articleId = item.AttributeOr("article"); !articleId.isEmpty())
        GetPriceItem(product, ArticleOf(product, articleId), parent);
  } else if (cell.AttributeIs("type", "MAPPING")) {
    AddMappings(cell, parent);
  } else if (!cell.AttributeIs("type", "NONE")) {
    AddArticleOrUpselling(productId, cell.AttributeOr("article"), parent);
  }
}

void TPriceRows::AddMappings(TXmlNode cell, QTreeWidgetItem& parent) {
  QStringList done;
  for (const TXmlNode mapping : cell.Child("mappings")) {
    const QString articleId = Xml().ReadAttributeString(mapping, "article");
    if (done.contains(articleId)) continue;
    done += articleId;
    AddArticleOrUpselling(articleId.left(ProductIdLength), articleId, parent);
  }
}

/// An article that is only offered in better versions is listed by these.
void TPriceRows::AddArticleOrUpselling(const QString& productId, const QString& articleId,
                                       QTreeWidgetItem& parent) {
  const TXmlNode product = SpecProduct(productId), definition = DefArticle(productId, articleId);
  if (!definition) return;
  if (const TXmlNode upselling = definition.Child("upselling"); upselling.FirstChild())
    for (const TXmlNode better : upselling)
      GetPriceItem(product, ArticleOf(product, better.AttributeOr("id")), parent);
  else
    GetPriceItem(product, ArticleOf(product, articleId), parent);
}

QString TPriceRows::WithoutPrefix(const QString& title) const {
  // "Posterleiste" and "Poster-Set" are single words.
  const QString name = title.trimmed();
  return name.startsWith(FNamePrefix + ' ') ? name.mid(FNamePrefix.size()).trimmed() : title;
}

void TPriceRows::GetPriceItem(TXmlNode product, TXmlNode article, QTreeWidgetItem& parent) {
  const TXmlNode prices = PriceLists::InCurrency(article);
  const QString id = article.AttributeOr("id"), title = NameOf(article);
  for (const TXmlNode price : prices) {
    if (price.AttributeIs("type", "SCALE")) {
      QString description = StartsWithAny(id, {"ALB", "DPB"}) ? title : WithoutPrefix(title);
      if (const qsizetype pages = description.indexOf("{PAGES}"); pages >= 0) description.remove(pages, 7);
      AddQuantities(price, Add(parent, description));
    } else if (price.AttributeIs("type", "BASE") && prices.ChildCount() == 1) {
      const TXmlNode items = price.Child("items");
      if (!items) {
        QString description = title == "Sticker" || id.startsWith("PWA") ? title : WithoutPrefix(title);
        if (StartsWithAny(id, {"ALD", "ADA"})) description.prepend(article.AttributeOr("hint") + ' ');
        Add(parent, description + NameOf(price), PriceOf(price), price.AttributeOr("hint"));
      } else if (items.AttributeIs("id", "ADDITIVES") && items.AttributeIs("type", "VALUE")) {
        QStringList names;
        for (const auto& [name, value] : items.FirstChild().Attributes())
          if (name != "value") names += name;
        TPriceItems all;
        for (const TXmlNode item : items)
          if (item.HasName("item")) all.push_back(item);
        if (!names.isEmpty()) TAdditiveRows{product, names}.Add(FindOrAdd(parent, title), all);
      }
    }
  }
}
