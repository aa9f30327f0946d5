/*
 * Checks the article price lookups against small catalogues that each test writes as XML.
 * SetPrices puts one article, A1, into the global specification document and, on request, reads
 * the same text into the container's typed objects, so both ways to a price can be compared. A
 * lookup sees the catalogue of the latest call, so the prices must be set before asking. Prices
 * are whole cents: 1990 is shown as "19,90 €". Besides the amounts, the cases fix what comes back
 * for unknown articles, other currencies, missing values and zero prices.
 */
#include "CatalogueFixture.h"
#include "TypedPrices.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/MessagePages.h"

using namespace PortalTools;

namespace {

// These prices belong to the product and not to an article. They stand in the document during the
// tests so that a lookup that strays out of its article would show: the case "nothing" expects 0,
// although 495 stands here.
const QByteArray ProductHead =
    R"(<delivery shipper="DHL" de="Versand"><prices><price currency="EUR" value="495"/></prices></delivery>
  <handling de="Abholung"><prices><price currency="EUR" value="0"/></prices></handling>)";

class ArticlePrices : public CatalogueFixture {
 protected:
  /// One article with these price lists. `andTyped` also reads them into typed objects, as far as they have
  /// the form that the catalogue's reader wants.
  void SetPrices(const QByteArray& prices, bool andTyped = false, const QByteArray& product = "ALB") {
    // The price lists are inserted as they are, so a case may pass several lists one after the
    // other, or none. Each call replaces the whole document, and nothing of an earlier case
    // remains.
    SetSpecifications("<product id=\"" + product + "\" de=\"Fotobuch\">" + ProductHead +
                      R"(<articles><article id="A1" de="A4">)" + prices + "</article></articles></product>");
    // Without `andTyped` the container keeps the typed specification it had before, so typed
    // lookups must not follow such a call.
    if (!andTyped) return;
    // The reader takes a file name, so the document just built is saved first. Both forms
    // therefore come from the same text.
    WriteResource("Specifications.xml", Variables::xmlSpecifications->ToBytes());
    Container().SetSpecification(
        Readers.CreateSpecificationReader(ResourcesFolder() + "Specifications.xml")->Read());
  }
  // Asks the typed objects for the price of A1. The product is fixed to the photo book, so this
  // works after SetPrices with `andTyped` and the default product only.
  int TypedPriceOf(const QString& names, const QString& values, int quantity) {
    const auto product = Container().GetSpecification()->Get(prgPhotobook);
    return TypedPrice(*product->GetArticles("A1")->GetPrice(), GetAdditivesDictionary(names, values),
                      quantity);
  }
};

// The items write `pages` and `surface` in different orders, so that a match has to go by
// attribute name and not by position.
const QByteArray ByPaper =
    R"(<prices currency="EUR"><price type="BASE" vat="1900" value="2995"><items id="ADDITIVES" type="VALUE">
  <item pages="24" surface="MAT" value="2995"/><item surface="GLO" value="3195" pages="24"/><item pages="26" surface="MAT" value="3095"/>
  </items></price></prices>)";
// The ranges join without gaps and include both ends: 49 still costs 19, and 50 already costs 12.
const QByteArray ByQuantity = R"(<prices currency="EUR"><price type="SCALE" vat="1900">
  <range min="1" max="9" value="25"/><range min="10" max="49" value="19"/><range min="50" max="100000" value="12"/></price></prices>)";

}  // namespace

TEST_F(ArticlePrices, AreTheSameInDocumentAndTypedObjects) {
  // Names and Values are parallel lists, separated by semicolons. In "with a choice of former
  // times" the names PAGES;COVER;SURFACE stand against 26;GLO;MAT: no item has a cover, so it is
  // passed over and the item for 26 pages in MAT gives 3095. A semicolon at the end does no harm.
  const struct {
    const char* Name;
    QByteArray Prices;
    const char *Names, *Values;
    int Quantity, Price;
  } cases[] = {
      {"one price", R"(<prices><price type="BASE" vat="1900" value="990"/></prices>)", "", "", 1, 990},
      {"one price in the currency",
       R"(<prices currency="EUR"><price type="BASE" vat="1900" value="990"/></prices>)", "", "", 1, 990},
      {"another currency first",
       R"(<prices currency="CHF"><price type="BASE" vat="1900" value="1"/></prices>)" + ByPaper, "", "", 1,
       2995},
      {"by additives", ByPaper, "pages;surface", "24;MAT", 1, 2995},
      {"written in another order", ByPaper, "pages;surface", "24;GLO", 1, 3195},
      {"asked in another order", ByPaper, "SURFACE;PAGES;", "MAT;26;", 1, 3095},
      {"with a choice of former times", ByPaper, "PAGES;COVER;SURFACE;", "26;GLO;MAT;", 1, 3095},
      {"first quantity", ByQuantity, "", "", 1, 25},
      {"last of a range", ByQuantity, "", "", 49, 19},
      {"first of a range", ByQuantity, "", "", 50, 12},
  };
  for (const auto& [name, prices, names, values, quantity, price] : cases) {
    SCOPED_TRACE(name);
    SetPrices(prices, true);
    // The quantity goes in as the number of pages, which is also what chooses the range of a
    // scale.
    EXPECT_EQ(GetPrice("ALB", "A1", "PAGES", QString::number(quantity), names, values), price);
    EXPECT_EQ(TypedPriceOf(names, values, quantity), price);
    // GetArticlePriceAdditive takes no quantity and GetArticlePrice takes no additives, so each
    // case goes to the one that can express it.
    if (*names)
      EXPECT_EQ(GetArticlePriceAdditive("ALB", "A1", names, values), price);
    else
      EXPECT_EQ(GetArticlePrice("ALB", "A1", quantity), price);
  }
}

TEST_F(ArticlePrices, InAnotherCurrencyDoNotCount) {
  for (const QByteArray& prices : {ByPaper, ByQuantity}) {
    SetPrices(prices);
    EXPECT_TRUE(IsSold("ALB", "A1"));
    // Now one list is in CHF and the other names no currency. Neither counts, although a list
    // without a currency does count where it stands alone, as in the case "one price" above.
    SetPrices(QByteArray(prices).replace("EUR", "CHF") +
              R"(<prices><price type="BASE" value="5"/></prices>)");
    EXPECT_FALSE(IsSold("ALB", "A1"));
    EXPECT_EQ(GetPrice("ALB", "A1", "PAGES", "24", "pages;surface", "24;MAT"), 0);
    EXPECT_EQ(GetArticlePrice("ALB", "A1"), 0);
    EXPECT_EQ(GetArticlePriceAdditive("ALB", "A1", "pages;surface", "24;MAT"), 0);
    EXPECT_EQ(GetArticleMinPriceAdditive("ALB", "A1", "surface", "MAT"), 0);
    EXPECT_EQ(GetMinPriceCell("ALB", TXmlDocument::FromBytes(R"(<i><i article="A1"/></i>)")->Root()), 0);
    // This holds for ByQuantity too: a scale in another currency does not make the article scaled.
    EXPECT_FALSE(IsPriceScaled("ALB", "A1"));
  }
  EXPECT_FALSE(IsSold("ALB", "A2"));
}

TEST_F(ArticlePrices, AddSurchargesAndFindFullPrices) {
  // The placeholder lies inside the BASE price, so the content of a case becomes its children
  // unless it closes the element itself.
  const QByteArray base = R"(<prices currency="EUR"><price type="BASE" value="2990">%1</price></prices>)";
  const QByteArray byPages = R"(<items id="PAGES" type="VALUE"><item id="30" value="500"/></items>)";
  // Each page above or below 24 changes the price by 50: 30 pages give 2990 + 6 * 50 = 3290, and
  // 20 pages give 2990 - 4 * 50 = 2790.
  const QByteArray perPage = R"(<items id="PAGES" type="CALCULATION" base="24" value="50"/>)";
  // These are full prices that replace the 2990 and are not added to it. For DPB, a count of 26
  // finds the item for 24 pages, 1990, whereas 26 given as an additive is taken as it is and finds
  // 2190.
  const QByteArray full =
      R"(<items id="ADDITIVES" type="VALUE"><item pages="24" value="1990"/><item pages="26" value="2190"/></items>)";
  // The text closes the BASE price and leaves a SCALE price open, which the end of `base` then
  // closes. The last two ranges overlap on purpose: 25 fits both, and the later one with 5 wins.
  const QByteArray scale =
      R"(</price><price type="SCALE"><range min="1" max="9" value="7"/><range min="10" max="49" value="6"/><range min="20" max="30" value="5"/>)";
  // Additives come before the count. In "unknown additives leave the bare base" no item fits 30
  // pages, and the result is 2990 without the 500 that the count alone would add. Names without
  // values are treated as if no additives were given, so there the 500 is added.
  const struct {
    const char* Name;
    QByteArray Product, Content;
    const char *Count, *Names, *Values;
    int Price;
  } cases[] = {
      {"surcharge for a number", "ALB", byPages, "30", "", "", 3490},
      {"no surcharge for another number", "ALB", byPages, "32", "", "", 2990},
      {"surcharge for each page", "ALB", perPage, "30", "", "", 3290},
      {"fewer pages than included", "ALB", perPage, "20", "", "", 2790},
      {"no number", "ALB", perPage, "", "", "", 2990},
      {"two pages less for this book", "DPB", full, "26", "", "", 1990},
      {"this book without a number", "DPB", full, "", "", "", 2990},
      {"additives replace the base", "DPB", full, "99", "pages", "26", 2190},
      {"unknown additives leave the bare base", "DPB", full + byPages, "30", "pages", "30", 2990},
      {"names without values", "ALB", byPages, "30", "pages", "", 3490},
      {"a scale replaces everything", "ALB", byPages + scale, "9", "", "", 7},
      {"the last row that fits", "ALB", scale, "25", "", "", 5},
      {"no row fits", "ALB", scale, "50", "", "", 2990},
  };
  for (const auto& [name, product, content, count, names, values, price] : cases) {
    SCOPED_TRACE(name);
    SetPrices(QByteArray(base).replace("%1", content), false, product);
    // Product and article are asked in lower case, while the document has them in upper case, so
    // the lookup must ignore case.
    EXPECT_EQ(GetPrice(product.toLower(), "a1", "PAGES", count, names, values), price);
  }
  // A count that is no number throws, whereas an empty one, as in the case "no number", simply
  // leaves the base price.
  EXPECT_THROW(GetPrice("ALB", "A1", "PAGES", "many", "", ""), EConversionError);
  EXPECT_EQ(GetPrice("ALB", "A2", "PAGES", "24", "", ""), 0);
}

TEST_F(ArticlePrices, FindTheLowest) {
  const auto base = [](const QByteArray& content) {
    // Content may close the price and open another, as in "two prices", because the closing tags
    // are added after it.
    return R"(<prices currency="EUR"><price type="BASE" value="1990" hint="nur ">)" + content +
           "</price></prices>";
  };
  const auto additives = [&base](const QByteArray& items) {
    return base(R"(<items id="ADDITIVES" type="VALUE">)" + items + "</items>");
  };
  // The number and the text follow different rules, so a case may expect different amounts. With
  // "two prices" the number stays at the first, 1990, while the text takes the lower 1200.
  // Additive items replace the base in the number, and items with 0 are skipped unless there is
  // nothing else. The text shows the base price and turns to the items only when the base is 0.
  // For page surcharges the fewest pages count, not the smallest surcharge: 1990 + 100 = 2090,
  // though 26 pages would cost 2040.
  const struct {
    const char* Name;
    QByteArray Prices;
    int Lowest;
    const char* Text;
  } cases[] = {
      {"one price", base(""), 1990, "19,90 €"},
      {"smallest number of pages",
       base(
           R"(<items id="PAGES" type="VALUE"><item id="24" value="100"/><item id="26" value="50"/></items>)"),
       2090, "19,90 €"},
      {"additives", additives(R"(<item value="0"/><item value="800"/><item value="600"/>)"), 600, "19,90 €"},
      {"nothing in the middle", additives(R"(<item value="900"/><item value="0"/><item value="700"/>)"), 700,
       "19,90 €"},
      {"additives alone", additives(R"(<item value="800"/><item value="600"/>)").replace("1990", "0"), 600,
       "6,00 €"},
      {"free additives", additives(R"(<item value="0"/>)"), 0, "19,90 €"},
      {"quantities only", ByQuantity, 12, "ab 0,12 €"},
      {"base and quantities",
       base("</price><price type=\"SCALE\"><range min=\"1\" max=\"9\" value=\"1790\"/><range min=\"10\" "
            "max=\"99\" value=\"1590\"/>"),
       1990, "ab 15,90 €"},
      {"two prices", base(R"(</price><price type="BASE" value="1200">)"), 1990, "12,00 €"},
      {"nothing", "", 0, "0,00 €"},
  };
  for (const auto& [name, prices, lowest, text] : cases) {
    SCOPED_TRACE(name);
    SetPrices(prices);
    EXPECT_EQ(GetArticleMinPrice("ALB", "A1"), lowest);
    EXPECT_EQ(GetArticleMinPriceStr("ALB", "A1"), text);
  }
  // An unknown or empty article gives a plain "0", unlike an article without prices, which gives
  // "0,00 €".
  EXPECT_EQ(GetArticleMinPriceStr("ALB", "A2"), "0");
  EXPECT_EQ(GetArticleMinPriceStr("ALB", ""), "0");
  SetPrices(base(""));
  // One comparison covers two answers: A1 gives its hint and A2 must add nothing to it.
  EXPECT_EQ(GetArticleHintPrice("ALB", "A1") + GetArticleHintPrice("ALB", "A2"), "nur ");
}

TEST_F(ArticlePrices, AreFoundByAKeyOfArticleAdditiveAndPrice) {
  SetPrices(
      ByQuantity +
      R"(<prices additives="MAT"><price id="9x13" value="15"/><price id="10x15" value="19"/></prices>)");
  // A key is the article alone or article;additive;price id. "A1" uses the scale at quantity 1 and
  // costs 25, while its text names the lowest step. A key with an additive but no matching price
  // id gives 0 and does not fall back to the article's own price.
  const struct {
    const char* Key;
    int Price;
    const char* Text;
  } cases[] = {{"A1", 25, "ab 0,12 €"}, {"A1;MAT;10x15", 19, "0,19 €"}, {"A1;GLO;10x15", 0, "0,00 €"},
               {"A1;MAT", 0, "0,00 €"}, {"A1;MAT;7x7", 0, "0,00 €"},    {"", 0, "0"}};
  for (const auto& [key, price, text] : cases) {
    EXPECT_EQ(GetArticlePrice("ALB", key), price) << key;
    EXPECT_EQ(GetArticleMinPriceStr("ALB", key), text) << key;
  }
  EXPECT_TRUE(IsPriceScaled("ALB", "A1"));
  SetPrices(ByPaper);
  EXPECT_FALSE(IsPriceScaled("ALB", "A1") || IsPriceScaled("ALB", "A2"));
}

TEST_F(ArticlePrices, FallToTheLowestOfWhatIsStillOpen) {
  // Only the base price is raised to 3495, because the replaced text includes the `vat` attribute,
  // which the items lack. Otherwise the base and the cheapest item would both be 2995 and could
  // not be told apart.
  SetPrices(QByteArray(ByPaper).replace(R"(vat="1900" value="2995")", R"(vat="1900" value="3495")"), true);
  // Pages are left open, so the lower of 2995 and 3095 is taken.
  EXPECT_EQ(GetArticleMinPriceAdditive("ALB", "A1", "surface", "MAT"), 2995);
  EXPECT_EQ(GetArticleMinPriceAdditive("ALB", "A1", "pages", "26"), 3095);
  // No item has 28 pages, and the answer is 0. The lookup with a mapping falls back to the base
  // price in such a case.
  EXPECT_EQ(GetArticleMinPriceAdditive("ALB", "A1", "pages", "28"), 0);
  EXPECT_EQ(GetArticleMinPriceAdditiveStr("ALB", "A1", "surface;", "GLO;"), "31,95 €");
  // Two names with one value match nothing, whereas `mapped` below treats an empty value as a
  // choice that is still open.
  EXPECT_EQ(GetArticleMinPriceAdditiveStr("ALB", "A1", "surface;pages", "GLO"), "0,00 €");
  EXPECT_EQ(GetArticleMinPriceAdditiveStr("ALB", "A2", "surface", "GLO"), "0,00 €");

  const auto mapped = [](const QString& names, const QString& values) {
    TAdditiveChoice mapping;
    // Without the check for empty names the loop would run once and add an empty name, since no
    // semicolon still counts as one entry.
    for (qsizetype i = 0; i < names.count(';') + 1 && !names.isEmpty(); ++i)
      mapping.Add(names.section(';', i, i), values.section(';', i, i));
    return GetArticleMinPriceWithMapping("ALB", "A1", mapping);
  };
  EXPECT_EQ(mapped("", ""), 2995);
  EXPECT_EQ(mapped("pages", "26"), 3095);
  // No item knows a colour, so that choice is ignored and the surface alone decides.
  EXPECT_EQ(mapped("color;SURFACE", "red;GLO"), 3195);
  EXPECT_EQ(mapped("pages;surface", ";GLO"), 3195) << "the pages are still open";
  EXPECT_EQ(mapped("surface", "SILK"), 3495) << "the base price, when nothing fits";
  SetPrices(ByQuantity, true);
  EXPECT_EQ(mapped("", ""), 12);
  // CAL is a known product that this catalogue does not contain, which gives 0. XXX is no product
  // at all, and its conversion throws.
  EXPECT_EQ(GetArticleMinPriceWithMapping("CAL", "A1", {}), 0);
  EXPECT_EQ(GetArticleMinPriceWithMapping("ALB", "A2", {}), 0);
  EXPECT_THROW(GetArticleMinPriceWithMapping("XXX", "A1", {}), EConversionError);
}

TEST_F(ArticlePrices, OfACellAreTheLowestOfItsArticles) {
  // Several articles are needed here, so the document is set without SetPrices. Each article holds
  // its price in another way, and the zeros stand for prices that must not win as the lowest.
  SetSpecifications(R"(<product id="ALB"><articles>
    <article id="A1"><prices><price type="BASE" value="0"/></prices></article>
    <article id="A2"><prices><price type="BASE" value="2500"/></prices></article>
    <article id="A3"><prices><price type="SCALE"><range value="0"/><range value="1900"/></price></prices></article>
    <article id="A4"><prices><price type="BASE" value="0"><items id="ADDITIVES" type="VALUE"><item value="1500"/>
    </items></price></prices></article>
    </articles></product>)");
  const auto cell =
      TXmlDocument::FromBytes(R"(<items><item article="A1"/><item/><item article="A2"/></items>)");
  EXPECT_EQ(GetMinPriceCell("ALB", cell->Root()), 2500);
  // The cell grows by one article at a time, so each step shows that the new one lowers the
  // result: 2500, then 1900 from the scale, then 1500 from the additives.
  cell->Root().Append("item").SetAttribute("article", "A3");
  EXPECT_EQ(GetMinPriceCell("ALB", cell->Root()), 1900);
  cell->Root().Append("item").SetAttribute("article", "A4");
  EXPECT_EQ(GetMinPriceCell("ALB", cell->Root()), 1500);
  EXPECT_EQ(GetMinPriceCell("CAL", cell->Root()), 0);
}

TEST_F(ArticlePrices, AreExplainedWhereTheyFallWithTheQuantity) {
  struct TWindows : IMessageWindows {
    bool ShowHtmlFile(const QString&, bool) override { return false; }
    bool ShowInformation(const QString& html, bool canDisable) override {
      Html = html;
      // Returning the flag lets the result of GetPriceScalingInfo show which value arrived here.
      return canDisable;
    }
    QString Html;
  };
  const auto windows = std::make_shared<TWindows>();
  TContext<IMessageWindows>::SetInstance(windows);
  SetPrices(ByQuantity);
  // A key is the three letters of the product followed by the article. Neither key leads to a
  // scaled price, so no window may open, which the empty text confirms.
  EXPECT_FALSE(GetPriceScalingInfo({"ALBA2", "XXXA1"}, true));
  EXPECT_EQ(windows->Html, "");
  EXPECT_TRUE(GetPriceScalingInfo({"ALBA2", "ALBA1"}, true));
  // The product and format names come from the `de` attributes that SetPrices writes. The last
  // range is shown as "ab 50", without its upper limit.
  EXPECT_EQ(windows->Html,
            "<font face=\"Arial\" size=\"10\">Fotobuch im A4 Format erhalten Sie zu attraktiven "
            "Staffelpreisen: </b><br><br>"
            "<IND x=\"20\">1 - 9 Stück:<IND x=\"140\">0,25 EUR/Stück<br>"
            "<IND x=\"20\">10 - 49 Stück:<IND x=\"140\">0,19 EUR/Stück<br>"
            "<IND x=\"20\">ab 50 Stück:<IND x=\"140\">0,12 EUR/Stück</font>");
  // The same article twice gives two blocks, so the separator must appear exactly once between
  // them.
  EXPECT_FALSE(GetPriceScalingInfo({"ALBA1", "ALBA1"}, false));
  EXPECT_EQ(windows->Html.count("<br><br><br>"), 1);
  // The instance is global and would otherwise remain set for later tests.
  TContext<IMessageWindows>::SetInstance(nullptr);
}
