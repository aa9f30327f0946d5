#include "StartScreenFixture.h"
#include "catalogue/model/SpecProduct.h"
#include "home/startscreen/ArticleTile.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"
#include "products/windows/PriceRows.h"
#include "projects/model/DefaultProjectCreator.h"
#include "projects/model/PagedArticle.h"
#include "projects/model/PrintProject.h"

#include <QLabel>
#include <QTreeWidget>

using CatalogueDocuments::Settings;
using Variables::Select;

namespace {
/// So many prints that their price falls no further.
constexpr int ManyPrints = 1000;

/// What the basket charges for the article that was started.
int ChargedPrice() {
  const auto group = StrToProductGroup(Select.Product);
  const auto& prices = *MainApp.GetContainer()->GetSpecification()->Get(group);
  const auto masterdata = MainApp.GetContainer()->GetMasterdata();
  const auto definition = masterdata->Get(group)->GetDefArticle(Select.Article);
  if (masterdata->Get(group)->GetModule() == "PRINT") {
    TPrintProject project;
    auto article = std::make_unique<TPrintArticle>();
    article->SetId(Select.Article);
    article->SetFileId("1");
    article->SetQuantity(ManyPrints);
    project.AddArticle(std::move(article));
    project.GetArticle(0).ResolvePrice(prices);
    return project.GetArticle(0).GetPrice();
  }
  if (!dynamic_cast<const TDefDesignArticle*>(definition.get())) {
    TArticle article;
    article.SetId(Select.Article);
    article.ResolvePrice(prices);
    return article.GetPrice();
  }
  const auto additives = TProductStart::GetSelectedAdditives();
  const auto project =
      TDefaultProjectCreator(masterdata)
          .CreateDefaultNonPrintProject(group, Select.Article, additives ? &*additives : nullptr);
  project->GetArticle(0).ResolvePrice(prices);
  return project->GetPrice();
}

class SamplePrices : public TStartScreenFixture {
 protected:
  /// Every combination of what can be chosen in the boxes from the given one on.
  void ForEachChoice(const std::vector<TChoiceBox*>& boxes, const std::function<void()>& check,
                     size_t first = 0) {
    if (first == boxes.size()) return check();
    for (int line = 0; line < boxes[first]->count(); ++line) {
      boxes[first]->setCurrentIndex(line);
      emit boxes[first]->activated(line);
      ForEachChoice(boxes, check, first + 1);
    }
  }
  static QString ShownPrice(const TArticleTile& tile) {
    if (tile.Price) return tile.Price->text();
    const QString quantity = Select.Additives.Values.section(';', 0, 0);
    for (const auto& [id, label] : tile.PackPrices)
      if (id == quantity) return label->text();
    return {};
  }
};
}  // namespace

TEST_F(SamplePrices, OnTheTilesAreThoseOfTheBasket) {
  int compared = 0;
  for (const TXmlNode headline : Variables::xmlPortal->Root().Child("startscreen"))
    for (const TXmlNode category : headline.Child("categories")) {
      Articles.ClearArticles();
      Articles.GetArticles(headline.AttributeOr("id") + category.AttributeOr("id"));
      for (const TXmlNode cell : category.Child("cells")) {
        if (cell.AttributeIs("type", "INSPIRATION")) continue;
        auto& tile = *Screen.Find<TArticleTile>(cell.AttributeOr("id") + "THUMBNAIL");
        std::vector<TChoiceBox*> boxes;
        for (const auto* options : {&tile.Additives, &tile.Selections})
          for (const auto& option : *options) boxes.push_back(option.Box);
        if (tile.StartDateBox) tile.StartDateBox->setCurrentIndex(0);
        ForEachChoice(boxes, [&] {
          Select = {};
          tile.ArticleConfirmationClick();
          const QString charged = PriceLists::PriceText(ChargedPrice(), Settings().GetCurrencySymbol()) + '*';
          const QString shown = ShownPrice(tile);
          EXPECT_EQ(QString(shown).remove("je Bild ").remove("ab "), charged)
              << Select.Article.toStdString() << ' ' << Select.Additives.Values.toStdString();
          const bool isOpen = Select.Product == "ALB" || Select.Product == "DPB" ||
                              Select.Article == "GIF000001" || Select.Article == "GIF000003";
          EXPECT_EQ(shown.contains("ab "), isOpen) << Select.Article.toStdString();
          ++compared;
        });
      }
    }
  EXPECT_GT(compared, 80);
}

TEST_F(SamplePrices, EachStandsUnderANameOfItsOwnInThePriceList) {
  QTreeWidgetItem list;
  TPriceRows().GetPrices(list, 0, [](int, int) {});
  int rows = 0;
  const std::function<void(const QTreeWidgetItem&)> check = [&](const QTreeWidgetItem& parent) {
    QSet<QString> names;
    for (int index = 0; index < parent.childCount(); ++index, ++rows) {
      const QTreeWidgetItem& row = *parent.child(index);
      EXPECT_FALSE(names.contains(row.text(0))) << (parent.text(0) + " / " + row.text(0)).toStdString();
      names << row.text(0);
      check(row);
    }
  };
  check(list);
  EXPECT_GT(rows, 100);
}

TEST_F(SamplePrices, OfShippingAreThoseThatTheServicePageNames) {
  const QString page = DecodeText(ReadFile("portal/Html/CustomerService.de"));
  const struct {
    const char *Product, *Name;
  } names[] = {{"CRD", "Karten"}, {"DPB", "Bücher"},    {"ALB", "Bücher"},   {"CAL", "Kalender"},
               {"PRP", "Poster"}, {"GIF", "Geschenke"}, {"LIN", "Leinwände"}};
  for (const auto& [product, name] : names) {
    const auto& prices = *MainApp.GetContainer()->GetSpecification()->Get(StrToProductGroup(product));
    const int price = prices.FindDelivery("DHL")->GetPrice().GetValue();
    // "Poster und Geschenke 4,95 €": the first amount after the name.
    const QRegularExpression named(QString(name) + "[^€]*?(\\d+,\\d\\d €)");
    EXPECT_EQ(named.match(page).captured(1), PriceLists::PriceText(price, "€")) << name;
  }
}
