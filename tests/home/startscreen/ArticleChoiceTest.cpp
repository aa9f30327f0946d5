#include "StartScreenFixture.h"
#include "home/startscreen/ArticleTile.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Picture.h"
#include "platform/controls/PictureFile.h"
#include "platform/forms/Guards.h"
#include "products/lookups/CatalogueDocuments.h"

#include <QLabel>

using Variables::Select;

namespace {
const QByteArray Layout =
    "<layout width='240' height='200' color='clWhite'><price id='PRICE' width='100' height='20'/>"
    "<button width='90' height='24'/>%</layout>";

class ArticleChoice : public TStartScreenFixture {
 protected:
  void Show(const QByteArray& cells, const QByteArray& components = {}) {
    ShowCells(cells, QByteArray(Layout).replace("%", components));
  }
  TChoiceBox& Box(const char* name) { return *Screen.Find<TChoiceBox>(name); }
  /// As the user does it.
  void Choose(const char* name, const QString& text) {
    auto& box = Box(name);
    const int line = box.findText(text);
    ASSERT_GE(line, 0) << text.toStdString();
    box.setCurrentIndex(line);
    emit box.activated(line);
  }
  QString Price(const char* name) { return Screen.Find<QLabel>(name)->text(); }
  /// What is handed on after a click on the tile's button; empty when nothing was started.
  QString Start(const char* cell) {
    Select = {};
    const auto before = Events->Added.size();
    QTest::mouseClick(Screen.Find<TImageButton>(QString(cell) + "CONFIRMATION"), Qt::LeftButton);
    if (Events->Added.size() == before) return {};
    return Select.Article + ' ' + Select.Additives.Attributes + ' ' + Select.Additives.Values;
  }
  static TXmlNode Article(const char* product, const char* id) {
    const TXmlNode products = Variables::xmlMasterdata->Root().Child("products");
    for (const TXmlNode each : products)
      if (each.AttributeIs("id", product))
        for (const TXmlNode article : each.Child("articles"))
          if (article.AttributeIs("id", id)) return article;
    return {};
  }
  static void Append(TXmlNode parent, const QByteArray& xml) {
    parent.AppendCopy(TXmlDocument::FromBytes(xml)->Root());
  }
};
}  // namespace

TEST_F(ArticleChoice, EachKindOfCellStartsItsArticle) {
  for (const char* type : {"LINK", "INSPIRATION", "ADDITIVES", ""}) {
    Show("<cell id='CELL01' type='" + QByteArray(type) + "' product='CAL' article='CAL000001'/>");
    EXPECT_EQ(Start("CELL01"), "CAL000001 surface; GLO;") << type;
    EXPECT_EQ(Select.AspectRatio, "FULL");
  }
  const TBusyFlag busy(Screen.Busy);
  EXPECT_EQ(Start("CELL01"), "") << "the screen is being rebuilt";
}

TEST_F(ArticleChoice, TheOfferOfALargerArticleHasTheLastWord) {
  Show("<cell id='CELL01' type='LINK' product='LIN' article='LIN000001'/>");
  Offer->Answer = [] { return "LIN000003"; };
  EXPECT_EQ(Start("CELL01"), "LIN000003  ");
  Offer->Answer = [] { return std::nullopt; };
  EXPECT_EQ(Start("CELL01"), "");
}

TEST_F(ArticleChoice, ALargerArticleKeepsOfTheChoiceWhatItOffers) {
  Append(Article("LIN", "LIN000001"),
         "<additives><additive id='PAGES' default='24'><item id='24'/></additive>"
         "<additive id='STAIN' default='OAK'><item id='OAK'/><item id='ASH'/></additive></additives>");
  Append(Article("LIN", "LIN000003"),
         "<additives><additive id='PAGES' default='36'><item id='36'/></additive>"
         "<additive id='STAIN' default='RED'><item id='RED'/><item id='OAK'/></additive></additives>");
  Show("<cell id='CELL01' type='LINK' product='LIN' article='LIN000001'/>");
  Offer->Answer = [] { return "LIN000003"; };
  EXPECT_EQ(Start("CELL01"), "LIN000003 pages;stain; 36;OAK;");
}

TEST_F(ArticleChoice, TheChosenLineIsTheArticleWhateverIsLeftOutBeforeIt) {
  Show(
      "<cell id='CELL01' type='ARTICLES' product='LIN' article='LIN000001'><items>"
      "<item article='LIN000009'/><item article='LIN000002'/><item article=''/><item article='LIN000003' "
      "de='Groß'/>"
      "</items></cell>",
      "<components><component type='COMBOBOX' width='90' height='24'><text "
      "de='Größe'/></component></components>");
  EXPECT_EQ(Price("CELL01PRICE"), "ab 44,95 €*");
  EXPECT_FALSE(Box("CELL01COMBOBOX").HasChoice());
  EXPECT_EQ(Start("CELL01"), "") << "nothing is chosen yet";

  Choose("CELL01COMBOBOX", "Groß");
  EXPECT_EQ(Price("CELL01PRICE"), "79,95 €*");
  EXPECT_EQ(Start("CELL01"), "LIN000003  ");
  Choose("CELL01COMBOBOX", "60 x 40 cm");
  EXPECT_EQ(Start("CELL01"), "LIN000002  ");
}

TEST_F(ArticleChoice, ThePriceIsThatOfTheChosenArticleAndColour) {
  for (const char* id : {"LIN000002", "LIN000003"})
    Append(Article("LIN", id),
           "<additives><additive id='STAIN' default='OAK'><item id='OAK'/><item "
           "id='ASH'/></additive></additives>");
  Show(
      "<cell id='CELL01' type='ARTICLES' product='LIN' article='LIN000002' group='G'><items>"
      "<item article='LIN000003' de='Groß'/><item article='LIN000002' de='Klein'/></items></cell>",
      "<components><component type='COMBOBOX' width='90' height='24'/></components><groups><group id='G'>"
      "<components><component type='COMBOBOX' name='STAIN' width='90' height='24'/></components></group>"
      "</groups>");
  const auto chooseStain = [this](int line) {
    Box("CELL01STAINCOMBOBOX").setCurrentIndex(line);
    emit Box("CELL01STAINCOMBOBOX").activated(line);
    return Price("CELL01PRICE");
  };
  EXPECT_EQ(chooseStain(1), "ab 44,95 €*") << "the size is still open";
  Choose("CELL01COMBOBOX", "Klein");
  EXPECT_EQ(chooseStain(0), "44,95 €*");
  chooseStain(1);
  TXmlNode stains = Article("LIN", "LIN000002").Child("additives").FirstChild();
  stains.Remove(stains.ChildAt(1));
  EXPECT_EQ(Start("CELL01"), "LIN000002 stain; OAK;") << "not made in ash, as a size may not be";

  Show(
      "<cell id='PACKED' type='ARTICLES' product='CRD' article='CRD000001' fixedprice='1'><items>"
      "<item article='CRD000001' de='A6'/><item article='CRD000002' de='quadratisch'/></items></cell>",
      "<price id='10LABEL' width='60' height='20'/><price id='10PRICE' width='60' height='20'/>"
      "<components><component type='COMBOBOX' width='90' height='24'/></components>");
  Choose("PACKEDCOMBOBOX", "quadratisch");
  EXPECT_EQ(Price("PACKEDPRICEPRICE10"), "16,90 €*");
}

TEST_F(ArticleChoice, ASizeWithoutPicturesShowsThoseOfTheTile) {
  TXmlNode own = Article("CRD", "CRD000001");
  own.Parent().AppendCopy(own).SetAttribute("id", "CRD000009");
  Show(
      "<cell id='CELL01' type='ARTICLES' product='CRD' article='CRD000001' group='G'><items>"
      "<item article='CRD000001' de='A6'/><item article='CRD000009' de='A5'/></items></cell>",
      "<preview width='90' height='90'/><components><component type='COMBOBOX' width='90' height='24'/>"
      "</components><groups><group id='G'><components><component type='COMBOBOX' name='QUANTITY' width='90' "
      "height='24'/><component type='COMBOBOX' name='SURFACE' width='90' height='24'/></components></group>"
      "</groups>");
  Choose("CELL01COMBOBOX", "A5");
  for (const char* pack : {"25", "50"}) {
    Choose("CELL01QUANTITYCOMBOBOX", QString(pack) + " Stück");
    const QImage picture = LoadPicture(ResourcesFolder() + "Articles/CRD000001_" + pack + "_MAT.png");
    EXPECT_EQ(Screen.Find<TPicture>("CELL01PREVIEW")->Image(), picture) << pack;
  }
}

TEST_F(ArticleChoice, WithoutABoxATileStandsForTheArticleThatItDescribes) {
  Show(
      "<cell id='CELL01' type='ARTICLES' product='LIN' article='LIN000002'><items><item article='LIN000001'/>"
      "<item article='LIN000002'/></items></cell>");
  EXPECT_EQ(Price("CELL01PRICE"), "ab 24,95 €*") << "the lowest of them";
  EXPECT_EQ(Screen.Find<TArticleTile>("CELL01THUMBNAIL")->Articles.size(), 2)
      << "for the list of their prices";
  EXPECT_EQ(Start("CELL01"), "LIN000002  ");
}

TEST_F(ArticleChoice, ThePictureStartsWhatIsChosenBesideIt) {
  Show("<cell id='CELL01' type='LINK' product='CAL' article='CAL000001' link='SELECTARTICLE;CAL;CAL000001'/>",
       "<preview width='90' height='24'/><components><component type='STARTDATE' width='90' height='24'/>"
       "</components>");
  const auto click = [this] {
    QTest::mouseClick(Screen.Find<QWidget>("CELL01PREVIEW"), Qt::LeftButton);
    return Events->Added.filter("selectarticle").size();
  };
  EXPECT_EQ(click(), 0) << "a calendar without its first month";
  const QString month = Box("CELL01STARTDATE").itemText(3);
  Choose("CELL01STARTDATE", month);
  EXPECT_EQ(click(), 1);
  EXPECT_EQ(Select.Startdate, month);
}

TEST_F(ArticleChoice, AnInactiveColourDoesNotShiftTheOthers) {
  Append(Article("LAS", "LAS000001"),
         "<additives><additive id='STAIN' kind='COLOR' default='OAK' de='Farbe'>"
         "<item id='ASH' color='clWhite' active='0'/><item id='OAK' color='$00204060'/><item id='BLK'/>"
         "</additive><additive id='EDGE' default='ROUND'><item id='ROUND'/></additive></additives>");
  Append(Variables::xmlSpecifications->Root().Child("products").ChildAt(7),
         "<additives><additive id='STAIN'><item id='OAK' de='Eiche'/><item id='BLK' "
         "de='Schwarz'/></additive></additives>");
  const QByteArray cell = "<cell id='CELL01' type='LINK' product='LAS' article='LAS000001' group='G'/>";
  const QByteArray group =
      "<groups><group id='G'><components><component type='COMBOBOX' name='STAIN' width='90' "
      "height='24'>%</component>"
      "<component type='TEXT' name='CAPTION' width='60' height='20'><text additive='STAIN'/></component>"
      "</components></group></groups>";

  Show(cell, QByteArray(group).replace("%", ""));
  EXPECT_EQ(Box("CELL01STAINCOMBOBOX").count(), 2);
  EXPECT_EQ(Box("CELL01STAINCOMBOBOX").currentText(), "Eiche") << "the default is chosen";
  EXPECT_EQ(Price("CELL01CAPTION"), "Farbe:");
  EXPECT_EQ(Start("CELL01"), "LAS000001 stain;edge; OAK;ROUND;");

  Show(cell, QByteArray(group).replace("%", "<text de='Farbe wählen'/>"));
  EXPECT_EQ(Start("CELL01"), "") << "a prompt asks for the customer's own choice";
  Choose("CELL01STAINCOMBOBOX", "Schwarz");
  EXPECT_EQ(Price("CELL01PRICE"), "ab 22,95 €*") << "each colour costs the same";
  EXPECT_EQ(Start("CELL01"), "LAS000001 stain;edge; BLK;ROUND;");
  EXPECT_EQ(Events->Added.last(),
            "startscreen.selectarticle|Additive Names=stain;edge;|Additive "
            "Values=BLK;ROUND;|Article=LAS000001|Product=LAS");
}

TEST_F(ArticleChoice, CalendarsWantTheirFirstMonth) {
  Show("<cell id='CELL01' type='LINK' product='CAL' article='CAL000001'/>",
       "<components><component type='STARTDATE' width='90' height='24'/><component "
       "type='OTHER'/></components>");
  auto& box = Box("CELL01STARTDATE");
  const QDate today = QDate::currentDate();
  ASSERT_EQ(box.count(), 24);
  EXPECT_EQ(box.itemText(0), today.toString("'01'.MM.yyyy"));
  EXPECT_EQ(box.itemText(23), today.addMonths(23).toString("'01'.MM.yyyy"));
  EXPECT_EQ(Start("CELL01"), "");
  Choose("CELL01STARTDATE", box.itemText(3));
  EXPECT_EQ(Start("CELL01"), "CAL000001 surface; GLO;");
  EXPECT_EQ(Select.Startdate, box.itemText(3));
}

TEST_F(ArticleChoice, AMappingTileLeadsToItsArticle) {
  Show(
      "<cell id='CELL01' type='MAPPING'><selections>"
      "<s id='SIZE'><o id='MINI' de='Mini'/><o id='MAXI' de='Maxi'/></s>"
      "<s id='FORM'><o id='Q' de='quadratisch'/><o id='B' de='quer'/></s><s "
      "id='GONE'/></selections><mappings>"
      "<m article='PWA000001' size='mini' form='q'/><m article='PWA000002' size='mini' form='b'/>"
      "<m article='PWA000007' size='maxi' form='q'/></mappings></cell>",
      "<selections><selection id='SIZE' width='90' height='24'/><selection id='FORM' width='90' "
      "height='24'/></selections>");
  EXPECT_EQ(Log.Count("WARN frmMain.GetArticles: Selection-layout-node missing for id=\"GONE\""), 1);
  EXPECT_EQ(Price("CELL01PRICE"), "ab 9,95 €*");
  Choose("CELL01SIZECOMBOBOX", "Maxi");
  EXPECT_EQ(Price("CELL01PRICE"), "ab 19,95 €*");
  EXPECT_EQ(Start("CELL01"), "");
  Choose("CELL01FORMCOMBOBOX", "quer");
  EXPECT_EQ(Price("CELL01PRICE"), "");
  EXPECT_EQ(Start("CELL01"), "") << "nobody makes that";
  Choose("CELL01SIZECOMBOBOX", "Mini");
  EXPECT_EQ(Price("CELL01PRICE"), "11,95 €*");
  EXPECT_EQ(Start("CELL01"), "PWA000002  ");
  EXPECT_EQ(Select.Product, "PWA");
}

TEST_F(ArticleChoice, AMappingLeavesTheUsualToTheCatalogue) {
  Show(
      "<cell id='CELL01' type='MAPPING'><selections><s id='COUNT'><o id='FEW' de='Wenige'/><o id='MANY' "
      "de='Viele'/></s></selections><mappings><m article='CRD000001' count='few' quantity='10'/>"
      "<m article='CRD000001' count='many' quantity='50'/></mappings></cell>",
      "<selections><selection id='COUNT' width='90' height='24'/></selections>");
  Choose("CELL01COUNTCOMBOBOX", "Viele");
  EXPECT_EQ(Price("CELL01PRICE"), "49,90 €*");
  EXPECT_EQ(Start("CELL01"), "CRD000001 quantity;surface; 50;MAT;");
}

TEST_F(ArticleChoice, WhatHasNoPriceInTheShopsCurrencyIsNotOffered) {
  for (const char* article : {"LIN000002", "CRD000001", "CAL000001", "PWA000001"})
    CatalogueDocuments::SpecArticle(QString(article).left(3), article)
        .Child("prices")
        .SetAttribute("currency", "DEM");
  Show(
      "<cell id='OTHERS' type='LINK' product='LIN' article='LIN000001'/>"
      "<cell id='PACKED' type='LINK' product='CRD' article='CRD000001' fixedprice='1'/>"
      "<cell id='SINGLE' type='LINK' product='CAL' article='CAL000001'/>"
      "<cell id='CHOICE' type='ARTICLES' product='LIN' article='LIN000003'><items>"
      "<item article='LIN000002' de='60'/><item article='LIN000003' de='90'/></items></cell>"
      "<cell id='MAPPED' type='MAPPING'><selections><s id='SIZE'><o id='MINI' de='Mini'/>"
      "<o id='MAXI' de='Maxi'/></s></selections><mappings><m article='PWA000001' size='mini'/>"
      "<m article='PWA000002' size='mini'/><m article='PWA000001' size='maxi'/></mappings></cell>"
      "<cell id='NONELEFT' type='MAPPING'><selections/><mappings><m article='PWA000001'/></mappings></cell>",
      "<price id='10LABEL' width='60' height='20'/><price id='10PRICE' width='60' height='20'/>"
      "<selections><selection id='SIZE' width='90' height='24'/></selections>"
      "<components><component type='COMBOBOX' width='90' height='24'/></components>");
  EXPECT_EQ(Price("OTHERSPRICE"), "ab 24,95 €*") << "one of three is left out";
  EXPECT_FALSE(Screen.Components.Find("PACKEDPRICEPRICE10") || Screen.Components.Find("SINGLEPRICE"));
  for (const auto& [size, isSold] : {std::pair("60", false), std::pair("90", true)}) {
    Choose("CHOICECOMBOBOX", size);
    EXPECT_EQ(Screen.Find<QLabel>("CHOICEPRICE")->isHidden(), !isSold) << size;
  }
  EXPECT_EQ(Price("MAPPEDPRICE"), "ab 11,95 €*");
  Choose("MAPPEDSIZECOMBOBOX", "Mini");
  EXPECT_EQ(Price("MAPPEDPRICE"), "11,95 €*");
  Choose("MAPPEDSIZECOMBOBOX", "Maxi");
  EXPECT_EQ(Price("MAPPEDPRICE") + Price("NONELEFTPRICE"), "");
  EXPECT_EQ(Start("SINGLE"), "");
  EXPECT_EQ(Messages->Shown,
            QStringList("Dieses Produkt wird im Sortiment dieser Software nicht angeboten."));
}

TEST_F(ArticleChoice, ATileWhoseOwnArticleIsGoneNamesThePriceOfTheOthers) {
  const auto endSale = [](const char* article) {
    CatalogueDocuments::SpecArticle(QString(article).left(3), article)
        .Child("prices")
        .SetAttribute("currency", "DEM");
  };
  const QByteArray items =
      "<items><item article='LIN000001' de='30'/><item article='LIN000002' de='60'/></items>";
  const QByteArray cells =
      "<cell id='BETTER' type='LINK' product='LIN' article='LIN000001' group='G'/>"
      "<cell id='CHOICE' type='ARTICLES' product='LIN' article='LIN000001'>" +
      items +
      "</cell>"
      "<cell id='FORMER' type='ARTICLES' product='LIN' article='LIN000099'>" +
      items +
      "</cell>"
      "<cell id='LASTLY' type='ARTICLES' product='LIN' article='LIN000099'><items>"
      "<item article='LIN000003' de='90'/></items></cell>"
      "<cell id='SINGLE' type='ADDITIVES' product='PHO' article='PHO000002'/>";
  const QByteArray box = "<components><component type='COMBOBOX' width='90' height='24'/></components>";
  const QByteArray stain =
      "<groups><group id='G'><components><component type='COMBOBOX' name='STAIN' width='90' height='24'/>"
      "</components></group></groups>";
  Append(Article("LIN", "LIN000001"),
         "<additives><additive id='STAIN' default='A'><item id='A'/><item id='B'/></additive></additives>");
  const auto expectPrices = [this](const char* better, const char* choice) {
    EXPECT_EQ(Price("BETTERPRICE"), better);
    for (const char* cell : {"CHOICEPRICE", "FORMERPRICE"}) EXPECT_EQ(Price(cell), choice) << cell;
    EXPECT_EQ(Price("LASTLYPRICE"), "ab 79,95 €*");
  };
  Show(cells, box + stain);
  expectPrices("ab 24,95 €*", "ab 24,95 €*");
  EXPECT_EQ(Price("SINGLEPRICE"), "ab 0,19 €*");

  endSale("LIN000001");
  endSale("PHO000002");
  Show(cells, box + stain);
  expectPrices("ab 44,95 €*", "ab 44,95 €*");
  EXPECT_FALSE(Screen.Components.Find("SINGLEPRICE"));
  auto& additive = Box("BETTERSTAINCOMBOBOX");
  additive.setCurrentIndex(1);
  emit additive.activated(1);
  EXPECT_EQ(Price("BETTERPRICE"), "ab 44,95 €*") << "its own article has none to put there";

  Show(cells);
  EXPECT_FALSE(Screen.Components.Find("FORMERPRICE")) << "without a box it leads to none of the others";
  for (const char* article : {"LIN000002", "LIN000003"}) endSale(article);
  Show(cells, box + stain);
  for (const char* cell : {"BETTERPRICE", "CHOICEPRICE", "FORMERPRICE"})
    EXPECT_FALSE(Screen.Components.Find(cell)) << cell;
}

TEST_F(ArticleChoice, ATileNamesItsOwnPriceWhenNothingBetterIsSold) {
  Article("LIN", "LIN000001").Child("upselling").FirstChild().SetAttribute("id", "LIN000099");
  for (const char* article : {"LIN000002", "LIN000003"})
    CatalogueDocuments::SpecArticle("LIN", article).Child("prices").SetAttribute("currency", "DEM");
  Show("<cell id='CELL01' type='LINK' product='LIN' article='LIN000001'/>");
  EXPECT_EQ(Price("CELL01PRICE"), "ab 24,95 €*");
}

TEST_F(ArticleChoice, ATileNamesThePriceOfTheCheapestChoiceWhereOnlyChoicesHaveOne) {
  for (const char* article : {"CAL000001", "CAL000002"})
    CatalogueDocuments::SpecArticle("CAL", article).Child("prices").FirstChild().SetAttribute("value", "0");
  Show(
      "<cell id='SINGLE' type='LINK' product='CAL' article='CAL000001'/>"
      "<cell id='CHOICE' type='ARTICLES' product='CAL' article='CAL000001'><items>"
      "<item article='CAL000001' de='A4'/><item article='CAL000002' de='A3'/></items></cell>",
      "<components><component type='COMBOBOX' width='90' height='24'/></components>");
  for (const char* price : {"SINGLEPRICE", "CHOICEPRICE"}) EXPECT_EQ(Price(price), "ab 17,95 €*") << price;
  Choose("CHOICECOMBOBOX", "A3");
  EXPECT_EQ(Price("CHOICEPRICE"), "26,95 €*");
}

TEST_F(ArticleChoice, PricesSayWhatTheyDependOn) {
  TXmlNode scale = CatalogueDocuments::SpecArticle("PHO", "PHO000001").Child("prices").FirstChild();
  while (scale.ChildCount() > 1) scale.Remove(scale.ChildAt(1));
  const QByteArray places =
      "<price id='10LABEL' width='60' height='20'/><price id='10PRICE' width='60' height='20'/><price "
      "id='25LABEL' "
      "width='60' height='20'/>";
  Show(
      "<cell id='PACKED' type='LINK' product='CRD' article='CRD000001' fixedprice='1'/>"
      "<cell id='PACKS2' type='LINK' product='CRD' article='CRD000001'/>"
      "<cell id='FIXED1' type='LINK' product='CAL' article='CAL000001' fixedprice='1'/>"
      "<cell id='LOWEST' type='LINK' product='CAL' article='CAL000001'/>"
      "<cell id='HINTED' type='LINK' product='PWA' article='PWA000001'/>"
      "<cell id='SINGLE' type='ADDITIVES' product='PHO' article='PHO000002'/>"
      "<cell id='SCALED' type='LINK' product='PHO' article='PHO000002' fixedprice='1'/>"
      "<cell id='MAPPED' type='MAPPING'><selections><s id='SIZE'><o id='MINI' de='Mini'/></s></selections>"
      "<mappings><m article='PHO000002' size='mini'/></mappings></cell>"
      "<cell id='ALWAYS' type='LINK' product='PHO' article='PHO000001' fixedprice='1'/>",
      places + "<selections><selection id='SIZE' width='90' height='24'/></selections>");
  Choose("MAPPEDSIZECOMBOBOX", "Mini");
  const struct {
    const char *Label, *Text;
  } cases[] = {
      {"PACKEDPRICELABEL10", "10 Stück"},    {"PACKEDPRICEPRICE10", "14,90 €*"},
      {"PACKEDPRICELABEL25", "25 Stück"},    {"PACKS2PRICEPRICE10", ""},
      {"FIXED1PRICE", "17,95 €*"},           {"LOWESTPRICE", "ab 17,95 €*"},
      {"HINTEDPRICE", "je Bild ab 9,95 €*"}, {"SINGLEPRICE", "ab 0,19 €*"},
      {"SCALEDPRICE", "ab 0,09 €*"},         {"MAPPEDPRICE", "ab 0,09 €*"},
      {"ALWAYSPRICE", "0,15 €*"},
  };
  for (const auto& test : cases) EXPECT_EQ(Price(test.Label), test.Text) << test.Label;
  EXPECT_FALSE(Screen.Components.Find("PACKEDPRICEPRICE25") || Screen.Components.Find("PACKEDPRICE"));
}
