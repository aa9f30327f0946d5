#include "catalogue/model/MasterdataTools.h"
#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "foundation/core/Context.h"
#include "platform/files/SafeFile.h"
#include "support/RecordingLogger.h"

namespace {

const QString Fixtures = "tests/catalogue/readers/";

/// The readers as the program registers them at its start.
class CatalogueReaders : public testing::Test {
 protected:
  CatalogueReaders() {
    TContext<IProductsReaderRegistry>::SetInstance(FRegistry);
    TProductConfiguration().Init();
  }
  ~CatalogueReaders() override { TContext<IProductsReaderRegistry>::SetInstance(nullptr); }

  std::shared_ptr<const TDefProductList> ReadMasterdata(const QString& file = Fixtures + "Masterdata.xml") {
    return FFactory.CreateMasterdataReader(file)->Read();
  }
  std::shared_ptr<const TSpecProductList> ReadSpecifications(const QString& file = Fixtures +
                                                                                   "Specifications.xml") {
    return FFactory.CreateSpecificationReader(file)->Read();
  }

  const std::shared_ptr<TBaseProductReaderFactory> FRegistry =
      std::make_shared<TBaseProductReaderFactory>("DE", "EUR");
  const TProductReaderFactory FFactory{"DE", "EUR"};
};

template <class T, class U>
const T& As(const std::shared_ptr<U>& value) {
  return dynamic_cast<const T&>(*value);
}

}  // namespace

TEST_F(CatalogueReaders, ReadDesignArticles) {
  const auto products = ReadMasterdata();
  ASSERT_EQ(products->Count(), 2);
  const auto& product = As<TDefDesignProduct>(products->Get(prgPhotobook));
  EXPECT_EQ(product.GetGroup() + product.GetVat() + product.GetModule(), "BOOKSreducedBOOK");
  EXPECT_EQ(product.GetDefProductHint("FORMAT").GetFilename(), R"(Html\Format)");
  const TDefGroup& group = product.GetDefGroups("BOOKS");
  EXPECT_EQ(group.GetDefGroupItems("Size").GetDefGroupItem("L").GetDescription(), "groß");
  EXPECT_EQ(group.GetArticleMapping("red;L"), "ALB000001");
  EXPECT_EQ(product.GetArticleKeys(), QList<QString>({"ALB000001", "ALB000002", "ALB000003"}));

  const auto& article = As<TDefDesignArticle>(product.GetDefArticle("ALB000001"));
  EXPECT_EQ(article.GetAction(), aaEditor);
  EXPECT_EQ(article.GetForeign() + article.GetOption() + article.GetHint(), "F1O1Ein Hinweis");
  EXPECT_EQ(article.GetMinDpi(), 120);
  EXPECT_TRUE(article.GetEnabled() && article.GetDescribable() && !article.GetEditorFrameVisible());
  ASSERT_EQ(article.GetSectionCount(), 2);
  const auto& cover = As<TDefArticleCoverSection>(article.GetSection(0));
  EXPECT_EQ(cover.GetSpine(), 60);
  EXPECT_EQ(cover.GetMargin().Top, 30);
  EXPECT_EQ(As<TDefArticlePageSection>(article.GetSection(1)).GetTemplate(), "T1");
  EXPECT_EQ(article.GetPreview()->GetWidth(), 400);
  EXPECT_EQ(article.GetGroup()->GetId(), "BOOKS");
  EXPECT_EQ(article.GetUpsellingTitle() + article.GetUpselling(0).GetArticleId(), "Noch schönerALB000002");
  EXPECT_TRUE(article.GetDesignService()->GetEnabled());

  EXPECT_EQ(article.GetComponent(0)->GetX(), 7);
  EXPECT_EQ(article.GetComponent(1)->GetX(), 0);
  EXPECT_EQ(article.GetComponent(1)->GetImageFilename(), "");

  const auto& crossselling = *article.GetCrossselling();
  EXPECT_EQ(crossselling.GetTitle() + crossselling.GetDescription(), "TitelPasst dazu");
  EXPECT_EQ(crossselling.GetCrosssellingItem(0).ProductId, prgCalendar);
  ASSERT_EQ(crossselling.GetDescriptionLineCount(), 2);
  EXPECT_EQ(crossselling.GetDescriptionLine(0).GetLineValue(), "Kalender");
}

TEST_F(CatalogueReaders, ReadAdditivesAndTheirOrderNumbers) {
  const auto products = ReadMasterdata();
  const auto& article = As<TDefDesignArticle>(products->Get(prgPhotobook)->GetDefArticle("ALB000001"));
  EXPECT_EQ(article.GetAdditiveItemsKeysOrdered(), QList<QString>({"pages", "surface", "cover"}));
  const auto& pages = As<TDefPageAdditive>(article.GetAdditives("pages"));
  EXPECT_EQ(pages.GetMax(), 26);
  EXPECT_EQ(As<TDefPageMarginAdditiveItem>(pages.GetItems("24")).GetMarginRight(), 2);
  EXPECT_EQ(pages.GetItems("24")->GetCoverWidth(), -1);
  EXPECT_EQ(pages.GetItems("26")->GetCoverWidth(), 4300);
  const auto& surface = As<TDefMiscAdditive>(article.GetAdditives("surface"));
  EXPECT_TRUE(surface.GetDialog());
  EXPECT_EQ(As<TDefImageAdditiveItem>(surface.GetItems("MAT")).GetDescription(), "matt");
  EXPECT_FALSE(surface.GetItems("GLOSS")->GetActive());
  const auto& cover = As<TDefMiscAdditive>(article.GetAdditives("cover"));
  EXPECT_EQ(As<TDefFontColorAdditiveItem>(cover.GetItems("BLUE")).GetFontColor(), "$FFFFFF");

  // The second mapping is written in another order of attributes.
  EXPECT_EQ(article.GetSubKey(0) + ';' + article.GetSubKey(1), "pages;surface");
  EXPECT_EQ(article.GetForeignMappingKeys(), QList<QString>({"24;MAT", "24;GLOSS", "26;MAT"}));
  EXPECT_EQ(article.GetForeignMapping("24;GLOSS"), "1025");
}

TEST_F(CatalogueReaders, ReadTheConfigurationOfTheAutomaticLayout) {
  const auto products = ReadMasterdata();
  const auto& article = As<TDefDesignArticle>(products->Get(prgPhotobook)->GetDefArticle("ALB000001"));
  const TDefArticleVeririZadude& layout = *article.GetVeririZadude();
  EXPECT_TRUE(layout.GetEnabled());
  EXPECT_EQ(layout.GetConfigKeys(), QList<TPageType>({ptPhotobookCover, ptPhotobookPage}));
  const TDefVeririZadudeConfig& config = layout.GetConfig(ptPhotobookCover);
  EXPECT_EQ(config.LayoutTypes, QList<TLayoutType>({ltRotatedPage, ltFullWithGaps}));
  EXPECT_EQ(config.AllowedColumnCount, QList<int>({2, 3}));
  EXPECT_EQ(config.MarginsLayout, (TMargins{1, 0, 0, 0}));
  EXPECT_EQ(config.MarginsRotated, (TMargins{5, 6, 7, 8}));
  EXPECT_EQ(config.SplitPercent, 1000);
}

TEST_F(CatalogueReaders, ReadTheOtherKindsOfArticles) {
  const auto products = ReadMasterdata();
  const auto& empty = As<TDefDesignArticle>(products->Get(prgPhotobook)->GetDefArticle("ALB000002"));
  EXPECT_EQ(empty.GetAction(), aaNone);
  EXPECT_FALSE(empty.GetEnabled());
  EXPECT_EQ(empty.GetMinDpi(), 150);
  EXPECT_FALSE(empty.GetGroup() || empty.GetPreview() || empty.GetCrossselling());
  EXPECT_FALSE(empty.GetVeririZadude()->GetEnabled() || empty.GetDesignService()->GetEnabled());
  const auto& link = As<TDefExternalArticle>(products->Get(prgPhotobook)->GetDefArticle("ALB000003"));
  EXPECT_EQ(link.GetLink(), "https://shop.invalid/");

  const auto& prints = As<TDefPrintProduct>(products->Get(prgPhoto));
  EXPECT_EQ(prints.GetDefAspectRatio("2TO3").GetDescription(), "2:3");
  EXPECT_EQ(prints.GetDefProductSurface("MAT").GetForeign(), "M");
  const auto& print = As<TDefPrintArticle>(prints.GetDefArticle("PHO000001"));
  EXPECT_EQ(print.GetSurface(0), "MAT");
  EXPECT_EQ(As<TDefArticleImageSection>(print.GetSection(0)).GetWidthMax(), 1600);
}

TEST_F(CatalogueReaders, ReadTextsAndPrices) {
  const auto products = ReadSpecifications();
  const auto& book = As<TSpecDesignProduct>(products->Get(prgPhotobook));
  EXPECT_EQ(book.GetDescription(), "Fotobuch");
  EXPECT_EQ(book.FindDelivery("DHL")->GetPrice().GetValue(), 499);
  EXPECT_EQ(book.GetHandling()->GetPrice(), 150);
  EXPECT_EQ(book.GetAdditives().GetDisplayNames("SURFACE") + book.GetAdditives().GetItems("SURFACE", "GLOSS"),
            "Papierglänzend");

  const TSpecArticle& article = *book.GetArticles("ALB000001");
  EXPECT_EQ(article.GetArticleDescription(), "A4 hoch");
  EXPECT_TRUE(article.GetBulky());
  EXPECT_EQ(article.GetDescription(ttDefault)->GetDescriptionLineCount(), 2);
  EXPECT_EQ(article.GetDescription(ttSmall)->GetDescriptionLine(0).GetLineValue(), "klein");

  // The list of the settings' currency, whichever comes first; one order of attributes for all items.
  const auto& price = As<TSpecArticleBasePrice>(article.GetPrice());
  EXPECT_EQ(price.GetValue(), 2995);
  EXPECT_EQ(price.GetVat(), 700);
  EXPECT_EQ(price.GetItemsKeys(), QList<QString>({"24;MAT", "24;GLOSS", "26;MAT"}));
  EXPECT_EQ(price.GetItems("26;MAT"), 3095);

  const auto& prints = *products->Get(prgPhoto);
  EXPECT_FALSE(dynamic_cast<const TSpecDesignProduct*>(&prints));
  EXPECT_EQ(prints.GetSurface("MAT") + prints.GetAspectRatio("2TO3"), "matt2:3");
  const auto& scale = As<TSpecArticleScalePrice>(prints.GetArticles("PHO000001")->GetPrice());
  ASSERT_EQ(scale.GetRangeItemCount(), 2);
  EXPECT_EQ(scale.GetSpecArticleScaleRangeItem(1).GetValue(), 9);
}

TEST_F(CatalogueReaders, AnArticleWithPricesInOtherCurrenciesOnlyIsNoLongerSold) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("Specifications.xml");
  WriteFileSafely(file, ReadFile(Fixtures + "Specifications.xml")
                            .replace(R"(<prices currency="EUR">)", R"(<prices currency="USD">)"));
  const TRecordingLog log(llWarn);
  const auto products = ReadSpecifications(file);
  EXPECT_FALSE(products->Get(prgPhotobook)->HasArticle("ALB000001"));
  EXPECT_TRUE(products->Get(prgPhoto)->HasArticle("PHO000001")) << "its list names no currency";
  EXPECT_EQ(log.Lines(), QStringList("WARN TSpecArticleReader.Read: Article ALB000001 is no longer sold: it "
                                     "has no price in EUR"));
}

namespace {

struct TDamage {
  const char* Name;
  const char* Text;  ///< the first place where it stands in the fixture
  const char* Replacement;
  QString Message;
  QString Source;
};

/// Every damage must make the whole file unreadable, and say where it lies.
template <class F>
void CheckDamages(const QString& fixture, std::initializer_list<TDamage> damages, F read) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("Damaged.xml");
  for (const TDamage& damage : damages) {
    SCOPED_TRACE(damage.Name);
    QByteArray content = ReadFile(Fixtures + fixture);
    const qsizetype at = content.indexOf(damage.Text);
    ASSERT_GE(at, 0);
    WriteFileSafely(file, content.replace(at, qstrlen(damage.Text), damage.Replacement));
    try {
      read(file);
      ADD_FAILURE() << "was read";
    } catch (const EReadException& error) {
      EXPECT_EQ(error.Message(), damage.Message);
      EXPECT_EQ(error.Source(), damage.Source.isEmpty() ? file : damage.Source);
    }
  }
}

QString While(const QString& reason, const QString& node) {
  return "Error \"" + reason + "\" while reading Node \"" + node + "\"";
}

}  // namespace

TEST_F(CatalogueReaders, RefuseDamagedMasterdata) {
  EXPECT_THROW(ReadMasterdata("missing.xml"), EFileNotExists);
  CheckDamages(
      "Masterdata.xml",
      {
          {"not well-formed", "</products>", "</product>",
           "Error \"Start-end tags mismatch (line 106)\" parsing XML in File Damaged.xml", ""},
          {"empty list", R"(<hint id="FORMAT" file="Html\Format"/>)", "",
           "Childnodes hint in Node hints expected", "hints"},
          {"another element in a list", R"(<column count="3"/>)", R"(<Column count="3"/>)",
           R"(Element with Name "column" expected but "Column" found)", "column"},
          {"product without an attribute", R"( vat="reduced")", "",
           While("Attribute does not exists", "masterdata"), "masterdata"},
          {"unknown product", R"(id="ALB" enabled)", R"(id="alb" enabled)",
           While("No product-group found for key \"alb\"", "masterdata"), "masterdata"},
          {"no number", R"(dpi="250")", R"(dpi="x")",
           While("Attribute-value \"x\" is not valid integer value", "section"), "section"},
          {"empty attribute", R"(foreign="M")", R"(foreign="")", While("Attribute is empty", "surface"),
           "surface"},
          {"unknown section", R"(type="IMAGE" dpi)", R"(type="image" dpi)",
           "No reader registered for type image", "section"},
          {"unknown kind of items", R"(image="Mat.png" )", "", "Unknown additive item type", "additive"},
          {"item twice", R"(<item id="26" max)", R"(<item id="24" max)",
           While("duplicated key in dictionary", "additive"), "additive"},
          {"article twice", R"("ALB000002" action)", R"("ALB000001" action)",
           While("duplicated key in dictionary", "masterdata"), "masterdata"},
          {"choice twice", R"(pages="26" surface)", R"(pages="24" surface)",
           While("duplicated key in dictionary", "article"), "article"},
          {"order number without a choice", R"( pages="26" surface="MAT")", "",
           While("Attribute does not exists", "article"), "article"},
          {"additives without order numbers", R"(enabled="0"/>)",
           R"(><additives><additive id="X" type="T" default="A"><item id="A" image="i"/></additive></additives></article>)",
           "Node is not assigned", "unassigned node"},
          {"layout in another case", "notrectangular", "NotRectangular",
           While("\"NotRectangular\" could not be converted", "veririzadude"), "veririzadude"},
          {"empty layout", "notrectangular", "", While("Node is empty", "veririzadude"), "veririzadude"},
          {"more than all", R"(splitpercent="1000")", R"(splitpercent="1001")",
           While("SplitPercent is invalid: 1001", "veririzadude"), "veririzadude"},
          {"section without a layout", R"(key="photobookpage")", R"(key="CANVAS")",
           While("Veririzadude-config is missing for article-section of type \"PHOTOBOOKPAGE\". Article-ID: "
                 "\"ALB000001\"",
                 "article"),
           "article"},
          {"layout twice", R"(key="photobookpage")", R"(key="photobookcover")",
           While("Veririzadude-config with key \"PHOTOBOOKCOVER\" exists already", "veririzadude"),
           "veririzadude"},
          {"component without a position", R"( y="8" image)", " image",
           While("Attribute does not exists", "component"), "component"},
          {"print without surfaces", R"(<surfaces>
            <surface id="MAT"/>
          </surfaces>)",
           "", "Node is not assigned", "unassigned node"},
          {"link to nowhere", R"(link="https://shop.invalid/")", "",
           While("Attribute does not exists", "article"), "article"},
      },
      [this](const QString& file) { ReadMasterdata(file); });
}

TEST_F(CatalogueReaders, RefuseDamagedSpecifications) {
  CheckDamages(
      "Specifications.xml",
      {
          {"no delivery", R"(<delivery shipper="DHL" de="Versand">
        <prices><price currency="EUR" value="299"/></prices>
      </delivery>)",
           "", "Childnodes delivery in Node product expected", "product"},
          {"fee in another currency only", R"(currency="EUR" value="150")", R"(currency="CHF" value="150")",
           "Product ALB has no price for <handling> in EUR", "handling"},
          {"shipper twice", R"("SHOP")", R"("DHL")", While("duplicated key in dictionary", "specifications"),
           "specifications"},
          {"scale price in another case", R"("SCALE")", R"("scale")", "Missing price node",
           "specification article reader"},
          {"price that is no number", R"(value="3195")", R"(value="31,95")",
           While("Attribute-value \"31,95\" is not valid integer value", "prices"), "prices"},
          {"price twice", R"(value="3095" pages="26")", R"(value="3095" pages="24")",
           While("duplicated key in dictionary", "prices"), "prices"},
          {"tile twice", R"( tiletype="small")", "",
           While("Description for TileType \"0\" already exists.", "article"), "article"},
          {"additive item of another name", R"(<Item id="GLOSS")", R"(<thing id="GLOSS")",
           "Node item expected but node thing found", "Additive"},
          {"article without a text", R"( de="A4 hoch")", "", While("Attribute does not exists", "article"),
           "article"},
      },
      [this](const QString& file) { ReadSpecifications(file); });
}

TEST_F(CatalogueReaders, ServeProjectsToo) {
  EXPECT_EQ(FRegistry->Count(), 47);
  EXPECT_THROW(FRegistry->GetReader(R"(Masterdata\Products\Product\PRINT)"), EKeyNotFoundException);
  EXPECT_THROW(FRegistry->RegisterReader("x", {}), EInvalidParamException);

  const auto project = TXmlDocument::FromBytes(
      "<project><sections><section type='PHOTOBOOKCOVER' dpi='300' width='1' height='1' quantity='1' "
      "margin_type='CUT' "
      "fixedsize='0' spine='63.5'/></sections></project>");
  const TXmlNode section = project->Root().FindDeep("section");
  EXPECT_EQ(As<TDefArticleCoverSection>(FRegistry->GetReader(section)->Read(section)).GetSpine(), 64);
}

TEST_F(CatalogueReaders, AnswerTheMasterdataTools) {
  const TMasterdataTools tools(ReadMasterdata());
  TAdditiveChoice choice;
  choice.Add("SURFACE", "GLOSS");
  EXPECT_THROW(tools.GetArticleForeign(prgPhotobook, "ALB000001", choice), EAdditiveKeyNotProvidedException);
  choice.Add("PAGES", "24");
  EXPECT_EQ(tools.GetArticleForeign(prgPhotobook, "ALB000001", choice), "1025");
  choice.Set("PAGES", "26");
  EXPECT_THROW(tools.GetArticleForeign(prgPhotobook, "ALB000001", choice), EForeignNotFound);
  EXPECT_EQ(tools.GetArticleForeign(prgPhoto, "PHO000001", {}), "P10");
  EXPECT_EQ(tools.GetArticleAction(prgPhotobook, "ALB000003"), aaLink);
  EXPECT_EQ(tools.GetArticleAdditives(prgPhotobook, "ALB000001").size(), 3);
  EXPECT_TRUE(tools.GetArticleAdditives(prgPhoto, "PHO000001").isEmpty());
  EXPECT_EQ(tools.GetArticlePageDpi(prgPhotobook, "ALB000001", ptPhotobookPage), 250);
  EXPECT_THROW(tools.GetArticlePageDpi(prgPhotobook, "ALB000001", ptCanvas), EPageTypeDoesNotExistException);
  EXPECT_THROW(tools.GetArticlePageDpi(prgPhotobook, "ALB000003", ptCanvas), EInvalidArticleTypeException);
  EXPECT_THROW(tools.GetDesignArticle(prgPhoto, "PHO000001"), EInvalidArticleTypeException);
  EXPECT_THROW(tools.GetArticle(prgCard, "CRD000001"), EProductNotFoundException);
  try {
    tools.GetArticle(prgPhoto, "PHO000002");
    FAIL();
  } catch (const EArticleNotFoundException& error) {
    EXPECT_EQ(error.Message(), "Article with id \"PHO000002\" not found in product-group 3");
    EXPECT_TRUE(error.InnerException());
  }
}
