// What windows ask of a catalogue of 23 products with 60 articles of 50 prices, 10,000 questions a round.
#include "Rounds.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/ArticlePrices.h"
#include "products/windows/PriceRows.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QTreeWidgetItem>

namespace {

constexpr int Articles = 60, PageCounts = 25, Calls = 10000;
const QStringList Surfaces = {"MAT", "GLO"};

QString ArticleId(const QString& product, int number) { return product + QString::number(100000 + number); }

QStringList PageItems() {
  QStringList items;
  for (int pages = 0; pages < PageCounts; ++pages) items += QString::number(24 + 2 * pages);
  return items;
}

void AddAdditive(TXmlNode additives, const QString& id, const QStringList& items) {
  TXmlNode additive = additives.Append("additive");
  additive.SetAttribute("id", id);
  for (const QString& each : items) {
    TXmlNode item = additive.Append("item");
    item.SetAttribute("id", each);
    item.SetAttribute("de", "matt");
  }
}

std::shared_ptr<TXmlDocument> Specifications() {
  const auto document = TXmlDocument::Create("specifications");
  TXmlNode products = document->Root().Append("products");
  for (int group = 0; group <= prgMagicPoster; ++group) {
    TXmlNode product = products.Append("product");
    const QString code = ProjectGroupToStr(static_cast<TProductGroup>(group));
    product.SetAttribute("id", code);
    TXmlNode additives = product.Append("additives");
    AddAdditive(additives, "PAGES", PageItems());
    AddAdditive(additives, "SURFACE", Surfaces);
    TXmlNode articles = product.Append("articles");
    for (int number = 0; number < Articles; ++number) {
      TXmlNode article = articles.Append("article");
      article.SetAttribute("id", ArticleId(code, number));
      article.SetAttribute("de", "Format " + QString::number(number));
      TXmlNode prices = article.Append("prices");
      prices.SetAttribute("currency", "EUR");
      TXmlNode price = prices.Append("price");
      price.SetAttribute("type", "BASE");
      price.SetAttribute("value", "2995");
      TXmlNode items = price.Append("items");
      items.SetAttribute("id", "ADDITIVES");
      items.SetAttribute("type", "VALUE");
      for (const QString& pages : PageItems())
        for (const QString& surface : Surfaces) {
          TXmlNode item = items.Append("item");
          item.SetAttribute("pages", pages);
          item.SetAttribute("surface", surface);
          item.SetAttribute("value", "2995");
        }
    }
  }
  return document;
}

/// A start screen that offers every article of the specifications, and master data that know them.
void OfferEverything() {
  Variables::xmlPortal = TXmlDocument::Create("portal");
  Variables::xmlMasterdata = TXmlDocument::Create("masterdata");
  TXmlNode startScreen = Variables::xmlPortal->Root().Append("startscreen");
  TXmlNode products = Variables::xmlMasterdata->Root().Append("products");
  for (int group = 0; group <= prgMagicPoster; ++group) {
    const QString code = ProjectGroupToStr(static_cast<TProductGroup>(group));
    TXmlNode headline = startScreen.Append("headline");
    headline.SetAttribute("enabled", "1");
    headline.SetAttribute("de", code);
    TXmlNode cells = headline.Append("categories").Append("category").Append("cells");
    TXmlNode product = products.Append("product");
    product.SetAttribute("id", code);
    TXmlNode articles = product.Append("articles");
    for (int number = 0; number < Articles; ++number) {
      const QString id = ArticleId(code, number);
      TXmlNode cell = cells.Append("cell");
      cell.SetAttribute("product", code);
      cell.SetAttribute("article", id);
      articles.Append("article").SetAttribute("id", id);
    }
  }
}

struct TContainer : TAppDataContainer {
  TContainer() {
    Settings.SetLanguageId("de");
    Settings.SetCurrencyId("EUR");
  }
  TSettings& GetSettings() override { return Settings; }
  TSettings Settings;
};

void MixedCalls(benchmark::State& state) {
  Variables::xmlSpecifications = Specifications();
  MainApp.SetContainer(std::make_shared<TContainer>());
  for (auto _ : state)
    for (int call = 0; call < Calls; ++call) {
      const QString product = ProjectGroupToStr(static_cast<TProductGroup>(call % (prgMagicPoster + 1)));
      const QString article = ArticleId(product, call % Articles);
      const QString pages = QString::number(24 + 2 * (call % PageCounts));
      if (call % 3 == 0)
        benchmark::DoNotOptimize(
            PortalTools::GetPrice(product, article, "PAGES", pages, "pages;surface;", pages + ";GLO;"));
      else if (call % 3 == 1)
        benchmark::DoNotOptimize(PortalTools::GetArticleMinPrice(product, article));
      else
        benchmark::DoNotOptimize(PortalTools::GetAdditiveText(product, "SURFACE", "GLO"));
    }
  MainApp.SetContainer(nullptr);
  Variables::FreeGlobalXmls();
}
BENCHMARK(MixedCalls)->Unit(benchmark::kMillisecond);

void PriceList(benchmark::State& state) {
  Variables::xmlSpecifications = Specifications();
  OfferEverything();
  MainApp.SetContainer(std::make_shared<TContainer>());
  for (auto _ : state) {
    auto rows = std::make_unique<QTreeWidgetItem>();
    TPriceRows().GetPrices(*rows, 0, [](int, int) {});
    state.PauseTiming();
    if (rows->childCount() != prgMagicPoster + 1) state.SkipWithError("not listed");
    rows.reset();
    state.ResumeTiming();
  }
  MainApp.SetContainer(nullptr);
  Variables::FreeGlobalXmls();
}
BENCHMARK(PriceList)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("Catalogue: 10,000 mixed calls", "MixedCalls", 300),
      Below("Catalogue: price list of all entries", "PriceList", 300),
  };
  return RunRounds(argc, argv, figures);
}
