/*
 * Checks the sample portal's catalogue as a whole, where other tests use small fragments. The
 * fixture loads the same two files as typed objects and as documents, so prices from both can be
 * compared. ForEachArticle walks the masterdata, and ChoicesOf builds the combinations of
 * additives for each article that the checks then price, describe and number. The paths are
 * relative, so the tests must run where the `portal` folder lies.
 */
#include "CatalogueFixture.h"
#include "TypedPrices.h"
#include "catalogue/readers/ReferenceDataReaders.h"
#include "platform/files/Folders.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/ArticlePrices.h"

using namespace PortalTools;

namespace {

/// The catalogue that the sample portal ships.
class SampleCatalogue : public CatalogueFixture {
 protected:
  // The typed lists are read in the initialisers, which works because Readers belongs to the base
  // class and already exists.
  SampleCatalogue()
      : Masterdata(Readers.CreateMasterdataReader("portal/Masterdata.xml")->Read()),
        Specifications(Readers.CreateSpecificationReader("portal/Specifications.xml")->Read()) {
    Variables::xmlMasterdata = TXmlDocument::FromFile("portal/Masterdata.xml");
    Variables::xmlSpecifications = TXmlDocument::FromFile("portal/Specifications.xml");
    Container().SetMasterdata(Masterdata);
    Container().SetSpecification(Specifications);
  }

  using TArticle = std::shared_ptr<const TDefArticle>;
  // Calls the check for each article and adds its id to failure messages. An ASSERT inside a check
  // leaves that call only, so the remaining articles are still visited.
  void ForEachArticle(const std::function<void(TProductGroup, const TArticle&)>& check) {
    for (const TProductGroup group : Masterdata->Keys())
      for (const QString& id : Masterdata->Get(group)->GetArticleKeys()) {
        SCOPED_TRACE(id.toStdString());
        check(group, Masterdata->Get(group)->GetDefArticle(id));
      }
  }
  const TSpecArticlePrice& PriceOf(TProductGroup group, const QString& articleId) {
    return *Specifications->Get(group)->GetArticles(articleId)->GetPrice();
  }

  const std::shared_ptr<const TDefProductList> Masterdata;
  const std::shared_ptr<const TSpecProductList> Specifications;
};

QList<QString> ItemsOf(const TDefAdditive& additive) {
  if (const auto* pages = dynamic_cast<const TDefPageAdditive*>(&additive)) return pages->GetItemsKeys();
  // The cast to a reference throws for an additive of a third kind, so a new kind cannot slip by
  // without items.
  return dynamic_cast<const TDefMiscAdditive&>(additive).GetItemsKeys();
}

/// All combinations of items, each by the additive's id in upper case.
QList<TAdditiveChoice> ChoicesOf(const TDefArticle& article) {
  // Starts with one empty choice, so an article without additives still yields one combination to
  // price.
  QList<TAdditiveChoice> choices = {{}};
  const auto* design = dynamic_cast<const TDefDesignArticle*>(&article);
  // An article that is no design article has no additives to combine and keeps the empty choice.
  for (const QString& additive : design ? design->GetAdditiveItemsKeysOrdered() : QList<QString>()) {
    QList<TAdditiveChoice> longer;
    // Each choice so far is continued with each item: additives with 3 and 2 items give 1, then 3,
    // then 6 choices. An additive without items would leave none.
    for (const TAdditiveChoice& choice : choices)
      for (const QString& item : ItemsOf(*design->GetAdditives(additive))) {
        longer.append(choice);
        longer.last().Add(additive.toUpper(), item);
      }
    choices = longer;
  }
  return choices;
}

// Values follow the order of Keys(), so they fit the names that the caller joins from the same
// keys.
QString ValuesOf(const TAdditiveChoice& choice) {
  QStringList values;
  for (const QString& id : choice.Keys()) values += choice.Get(id);
  return values.join(';');
}

}  // namespace

TEST_F(SampleCatalogue, HasOnePriceAndOneOrderNumberForEachCombination) {
  const TMasterdataTools tools(Masterdata);
  QStringList orderNumbers;
  int combinations = 0;
  ForEachArticle([&](TProductGroup group, const TArticle& article) {
    const QString product = ProjectGroupToStr(group), id = article->GetId();
    // Zero means that no price has been seen yet. For the free box it stays at 0, which is then
    // also the expected minimum.
    int lowest = 0;
    for (const TAdditiveChoice& choice : ChoicesOf(*article)) {
      SCOPED_TRACE(ValuesOf(choice).toStdString());
      ++combinations;
      // The number of pages is passed twice, as the count and among the additives. Articles
      // without pages are priced for a quantity of 1.
      const int price = GetPrice(product, id, "PAGES", choice.Contains("PAGES") ? choice.Get("PAGES") : "1",
                                 choice.Keys().join(';'), ValuesOf(choice));
      EXPECT_EQ(price > 0, id != "BOX000000") << "only \"no box\" is free";
      EXPECT_EQ(TypedPrice(PriceOf(group, id), choice), price);
      if (lowest == 0 || price < lowest) lowest = price;
      // Articles with the action aaLink are left out of the comparison of order numbers.
      if (article->GetAction() != aaLink) orderNumbers += tools.GetArticleForeign(group, id, choice);
    }
    // The loop prices a scaled article at one quantity, while its minimum may come from a larger
    // one, so the two are not compared.
    if (!IsPriceScaled(product, id)) {
      EXPECT_EQ(GetArticleMinPrice(product, id), lowest);
    }
    EXPECT_EQ(PriceOf(group, id).GetVat(), 1900);
  });
  // Guards against a catalogue that loads almost empty, where the loops would pass without
  // checking much.
  EXPECT_GT(combinations, 200);
  EXPECT_FALSE(orderNumbers.contains(""));
  // removeDuplicates returns how many entries it took out, so 0 means that no number occurs twice,
  // even across products.
  EXPECT_EQ(orderNumbers.removeDuplicates(), 0);
}

TEST_F(SampleCatalogue, HasAPriceForEachQuantityOfPrintsAndANumberForEachSurface) {
  ForEachArticle([&](TProductGroup group, const TArticle& article) {
    const auto* print = dynamic_cast<const TDefPrintArticle*>(article.get());
    if (!print) return;
    const auto& product = dynamic_cast<const TDefPrintProduct&>(*Masterdata->Get(group));
    ASSERT_GT(print->GetSurfaceCount(), 0);
    for (int i = 0; i < print->GetSurfaceCount(); ++i)
      EXPECT_FALSE(product.GetDefProductSurface(print->GetSurface(i)).GetForeign().isEmpty());
    // The largest integer lets the first comparison pass, whatever the price.
    int last = INT_MAX;
    // The quantities lie on both sides of 50, 100 and 300, where a step could begin. From one to
    // the next the price may stay or fall but not rise.
    for (const int quantity : {1, 2, 49, 50, 51, 99, 100, 299, 300, 5000, 100000}) {
      const int price = GetArticlePrice(ProjectGroupToStr(group), print->GetId(), quantity);
      EXPECT_GT(price, 0) << quantity;
      EXPECT_LE(price, last) << quantity;
      EXPECT_EQ(TypedPrice(PriceOf(group, print->GetId()), {}, quantity), price) << quantity;
      last = price;
    }
  });
}

TEST_F(SampleCatalogue, NamesAndPraisesEverything) {
  ForEachArticle([&](TProductGroup group, const TArticle& article) {
    const QString product = ProjectGroupToStr(group), id = article->GetId();
    // An id is the product's three letters and six more characters, such as ALB000020.
    EXPECT_TRUE(id.startsWith(product) && id.size() == 9);
    EXPECT_FALSE(GetDescription(product, id).isEmpty());
    const auto spec = Specifications->Get(group)->GetArticles(id);
    // The next line uses the description without a check, so the test has to stop here for an
    // article that lacks one.
    ASSERT_TRUE(spec->HasDescription(ttDefault) && spec->HasDescription(ttSmall));
    EXPECT_GE(spec->GetDescription(ttDefault)->GetDescriptionLineCount(), group == prgBox ? 3 : 4);
    for (const TAdditiveChoice& choice : ChoicesOf(*article))
      for (const QString& additive : choice.Keys())
        EXPECT_FALSE(GetAdditiveText(product, additive, choice.Get(additive)).isEmpty())
            << additive.toStdString();
  });
  // The number of pages is appended to the description when it is given.
  EXPECT_EQ(GetDescription("ALB", "ALB000020", 24), "A4 hoch - 24 Seiten");
}

/// Pages are added and removed in pairs.
TEST_F(SampleCatalogue, HasEveryNumberOfPagesBetweenTheFewestAndTheMost) {
  for (const QString& id : Masterdata->Get(prgPhotobook)->GetArticleKeys()) {
    const auto article = TMasterdataTools(Masterdata).GetDesignArticle(prgPhotobook, id);
    const auto pages = std::dynamic_pointer_cast<const TDefPageAdditive>(article->GetAdditives("pages"));
    EXPECT_LT(pages->GetMin(), pages->GetMax());
    // With a minimum of 24, for example, this asks for 24, 26, 28 and so on up to the maximum.
    for (int count = pages->GetMin(); count <= pages->GetMax(); count += 2)
      EXPECT_TRUE(pages->HasItem(QString::number(count))) << count;
    // The preselected number of pages must be the quantity of the article's section 1.
    EXPECT_EQ(pages->GetDefaultValue(), QString::number(article->GetSection(1)->GetQuantity()));
  }
}

TEST_F(SampleCatalogue, LoadsWithoutAWarning) {
  // The two loaders below are given no path, so the portal's files are first copied into the
  // resources folder of the test.
  CopyFolder("portal", ResourcesFolder());
  const TReferenceDataXMLFactory factory("de");
  const auto countries = LoadCountries(factory);
  const auto pickPoints = LoadPickPoints(factory);
  EXPECT_EQ(countries->GetCountriesKeysOrdered().first(), "DE");
  EXPECT_GT(pickPoints->GetCount(), 0);
  // A pick point refers to its country by id, so a country missing from the list would leave it
  // without one.
  for (const int id : pickPoints->GetPickpointsKeys())
    EXPECT_TRUE(countries->HasCountry(pickPoints->GetPickPoint(id).Country)) << id;
  EXPECT_GT(Masterdata->Count(), 8);
  EXPECT_EQ(Masterdata->Keys(), Specifications->Keys());
  // Comes last, so that messages logged by the loading above are counted too.
  for (const char* level : {"WARN", "ERROR", "FATAL"})
    EXPECT_EQ(Log.Count(level), 0) << Log.Lines().join('\n').toStdString();
}
