#include "platform/print/PrinterChoice.h"
#include "products/windows/CatalogueModules.h"
#include "products/windows/PriceList.h"
#include "products/windows/PriceListPrint.h"
#include "products/windows/PriceRows.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/state/Variables.h"
#include "support/ProgramParts.h"
#include "support/RecordingPrinter.h"
#include "support/Shots.h"

#include <QFile>
#include <QListWidget>
#include <QPushButton>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTreeWidget>

namespace {

class PriceList : public testing::Test {
 protected:
  PriceList() {
    Parts.Settings().SetCurrencyId("EUR");
    Variables::xmlMasterdata = TXmlDocument::FromFile("portal/Masterdata.xml");
    Variables::xmlSpecifications = TXmlDocument::FromFile("portal/Specifications.xml");
  }
  ~PriceList() override { Variables::FreeGlobalXmls(); }

  static void SetStartScreen(const QByteArray& headlines) {
    Variables::xmlPortal = TXmlDocument::FromBytes("<portal><startscreen de='Alle Produkte'>" + headlines +
                                                   "</startscreen></portal>");
  }
  static void SetCells(const QByteArray& cells, const QByteArray& category = "de='Fotobuch'") {
    SetStartScreen("<headline enabled='1' de='Start'><categories><category " + category + "><cells>" + cells +
                   "</cells></category><category type='DEFAULT'/></categories></headline>");
  }
  /// One article with these prices, beside others.
  static void SetPrices(const QByteArray& article, const QByteArray& prices) {
    Variables::xmlMasterdata = TXmlDocument::FromBytes(
        "<m><products><product id='POS'><articles><article id='POS000001'/><article id='PWA000001'/>"
        "<article id='ALB000001'/><article id='ADA000001'/><article id='POS000002'><upselling>"
        "<article id='POS000003'/><article id='POS000004'/></upselling></article></articles></product>"
        "</products></m>");
    Variables::xmlSpecifications = TXmlDocument::FromBytes(
        "<s><products><product id='POS'><additives><additive id='Size' de='Format'><item id='S' de='klein'/>"
        "<item id='L' de='groß'/><item id='X' de='unverkäuflich'/></additive><additive id='Paper' "
        "de='Papier'><item id='M' de='matt'/><item id='G' de='glänzend'/></additive></additives><articles>"
        "<article " +
        article + "><prices currency='CHF'><price type='BASE' value='1'/></prices><prices currency='EUR'>" +
        prices +
        "</prices></article>"
        "<article id='POS000003' de='Drei'><prices currency='EUR'><price type='BASE' value='300'/></prices>"
        "</article><article id='POS000004' de='Vier'><prices currency='EUR'><price type='BASE' value='400'/>"
        "</prices></article></articles></product></products></s>");
  }

  /// One line for each row, with a blank before it for each level: "description|hint|price".
  static QStringList Rows(int choice) {
    QTreeWidgetItem root;
    TPriceRows().GetPrices(root, choice, [](int, int) {});
    QStringList lines;
    const std::function<void(const QTreeWidgetItem&, int)> add = [&](const QTreeWidgetItem& row, int depth) {
      for (int i = 0; i < row.childCount(); ++i) {
        const auto& child = *row.child(i);
        const QString hint = child.text(1).isEmpty() ? "" : '|' + child.text(1);
        const QString price = child.text(2).isEmpty() ? "" : '|' + child.text(2);
        lines += QString(depth, ' ') + child.text(0) + hint + price;
        add(child, depth + 1);
      }
    };
    add(root, 0);
    return lines;
  }

  TProgramParts Parts;
};

TEST_F(PriceList, NamesArticlesAndPricesByTheirKind) {
  const struct {
    const char *Category, *Article, *Prices;
    QStringList Rows;
  } cases[] = {
      {"Poster",
       "id='POS000001' de='Poster A4'",
       "<price type='BASE' value='1995' hint='neu' de=' quer'/>",
       {"A4 quer|neu|19,95 EUR"}},
      {"Poster", "id='POS000001' de='Poster'", "<price type='BASE' value='5'/>", {"Poster|0,05 EUR"}},
      {"Poster",
       "id='POS000001' de='Poster-Set A4'",
       "<price type='BASE' value='5'/>",
       {"Poster-Set A4|0,05 EUR"}},
      {"Foto", "id='PWA000001' de='Foto 1'", "<price type='BASE' value='5'/>", {"Foto 1|0,05 EUR"}},
      {"Foto", "id='ADA000001' de='Foto 1' hint='Set'", "<price type='BASE' value='5'/>", {"Set 1|0,05 EUR"}},
      {"Foto",
       "id='POS000001' de='Foto {PAGES}groß'",
       "<price type='BASE' value='5'/><price type='SCALE'><range min='1' max='9' value='50'/><range min='10' "
       "max='49' value='40'/><range min='50' max='99' value='30'/></price>",
       {"groß", " 1-9 Stück|0,50 EUR", " 10-49 Stück|0,40 EUR", " ab 50 Stück|0,30 EUR"}},
      {"Foto",
       "id='ALB000001' de='Foto 1'",
       "<price type='SCALE'><range min='1' max='9' value='50'/></price>",
       {"Foto 1", " ab 1 Stück|0,50 EUR"}},
      {"Foto",
       "id='POS000001' de='Foto'",
       "<price type='BASE'><items id='ADDITIVES' type='VALUE'><item size='S' paper='M' value='1'/><item "
       "size='S' paper='G' value='2'/><item size='L' paper='M' value='3'/><item paper='G' value='4'/></items>"
       "</price>",
       {"Foto", " Format klein", "  Papier matt|0,01 EUR", "  Papier glänzend|0,02 EUR", " Format groß",
        "  Papier matt|0,03 EUR"}},
  };
  for (const auto& [category, article, prices, rows] : cases) {
    SCOPED_TRACE((QByteArray(article) + prices).toStdString());
    SetPrices(article, prices);
    const QByteArray id = QByteArray(article).mid(4, 9);
    SetCells("<cell product='POS' article='" + id + "'/>", "de='" + QByteArray(category) + "'");
    QStringList expected = {category};
    for (const QString& row : rows) expected += ' ' + row;
    EXPECT_EQ(Rows(1), expected);
  }
}

TEST_F(PriceList, ListsWhatTheStartScreenOffers) {
  SetPrices("id='POS000001' de='Eins'", "<price type='BASE' value='100'/>");
  const QByteArray cell = "<cell product='POS' article='POS000001'/>";
  const struct {
    QByteArray Category, Cells;
    QStringList Rows;
  } cases[] = {
      {"de='A'", cell, {"A", " Eins|1,00 EUR"}},
      {"type='DEFAULT' de='A'", cell, {"Eins|1,00 EUR"}},
      {"type='THUMBNAILS' de='A' pricelist='0'", cell, {}},
      {"type='ALL' de='A'", cell, {}},
      {"type='TOPSELLER' de='A'", cell, {}},
      {"id='LINE'", cell, {}},
      {"type='DEFAULT'", "<cell pricelist='0' product='POS' article='POS000001'/>", {}},
      {"type='DEFAULT'", "<cell type='NONE' product='POS' article='POS000001'/>", {}},
      {"type='DEFAULT'", "<cell de='B' product='POS' article='POS000009'/>", {"B"}},
      {"type='DEFAULT'", "<cell product='POS' article='POS000002'/>", {"Drei|3,00 EUR", "Vier|4,00 EUR"}},
      {"type='DEFAULT'",
       "<cell de='B' product='POS'><items><item article='POS000004'/><item/><item "
       "article='POS000001'/></items></cell>",
       {"B", " Vier|4,00 EUR", " Eins|1,00 EUR"}},
      {"type='DEFAULT'",
       "<cell type='MAPPING'><mappings><mapping article='POS000002'/><mapping article='POS000001'/><mapping "
       "article='POS000002'/></mappings></cell>",
       {"Drei|3,00 EUR", "Vier|4,00 EUR", "Eins|1,00 EUR"}},
  };
  for (const auto& [category, cells, rows] : cases) {
    SCOPED_TRACE((category + cells).toStdString());
    SetCells(cells, category);
    EXPECT_EQ(Rows(1), rows);
  }

  const QByteArray categories =
      "<categories><category type='DEFAULT'><cells>" + cell + "</cells></category></categories>";
  SetStartScreen("<headline enabled='1' de='Erste'>" + categories + "</headline><headline de='Nie'>" +
                 categories +
                 "</headline><headline enabled='1' de='Lieblinge'><categories><category "
                 "type='TOPSELLER'/><category id='LINE'/>"
                 "</categories></headline><headline enabled='1' de='Zweite'><categories><category "
                 "type='DEFAULT'/></categories></headline>");
  EXPECT_EQ(TPriceRows::GetProducts(), QStringList({"Alle Produkte", "Erste", "Zweite"}));
  EXPECT_EQ(Rows(0), QStringList({"Erste", " Eins|1,00 EUR", "Zweite"}));
  EXPECT_EQ(Rows(2), QStringList());
}

TEST_F(PriceList, NamesEachPriceOfTheSampleShopOnce) {
  Variables::xmlPortal = TXmlDocument::FromFile("portal/Portal.xml");
  const QStringList onlyForOldProjects = {"PHO", "POS", "PWA", "LAS"};
  int prices = 0;
  for (const TXmlNode product : Variables::xmlSpecifications->Root().Child("products"))
    for (const TXmlNode article : product.Child("articles")) {
      if (onlyForOldProjects.contains(product.AttributeOr("id"))) continue;
      if (product.AttributeIs("id", "BOX")) continue;  // it has no tile: the basket offers it
      const TXmlNode price = article.Child("prices").FirstChild();
      const TXmlNode choices = price.AttributeIs("type", "SCALE") ? price : price.Child("items");
      prices += std::max(1, choices.ChildCount());
    }
  QStringList path, priced;
  for (const QString& row : Rows(0)) {
    const auto depth = row.indexOf(QRegularExpression("\\S"));
    path = path.first(std::min(depth, path.size())) << row.trimmed();
    if (row.contains(" EUR")) priced << path.join('/');
  }
  EXPECT_EQ(priced.size(), prices);
  EXPECT_EQ(priced.removeDuplicates(), 0);
}

TEST_F(PriceList, AHeadingIsPrintedOnThePageOfItsFirstPrice) {
  QTreeWidget tree;
  const auto add = [](QTreeWidgetItem* parent, const QString& text, const QString& price) {
    return new QTreeWidgetItem(parent, {text, {}, price});
  };
  for (int group = 0; group < 40; ++group) {
    QTreeWidgetItem* heading = add(tree.invisibleRootItem(), "Gruppe", {});
    QTreeWidgetItem* article = add(heading, "Artikel", {});
    for (int i = 0; i <= group % 7; ++i) add(article, "Auswahl", "1,00");
  }
  const auto pages = std::make_shared<QList<QStringList>>();
  const auto old = SetPrinterChoice([&](QWidget*) { return std::make_unique<TRecordingPrinter>(pages); });
  PrintPriceList(&tree, tree, {}, {}, "Stand heute");
  SetPrinterChoice(old);
  ASSERT_GT(pages->size(), 5);
  qsizetype headings = 0;
  for (const QStringList& page : *pages) {
    headings += page.count("Gruppe");
    EXPECT_TRUE(page.last() == "1,00" || page.last() == "Stand heute");
  }
  EXPECT_EQ(headings, 40);
}

TEST_F(PriceList, IsReadAndPrinted) {
  Variables::xmlPortal = TXmlDocument::FromFile("portal/Portal.xml");
  const QTemporaryDir folder;
  const QString pdf = folder.filePath("prices.pdf");
  const auto old = SetPrinterChoice(PrintToPdf(pdf));

  TMvpRegistry registry;
  RegisterCatalogueModules(registry);
  Parts.Controller->AddModule(*registry.GetItems(0));
  WhenShown([&](TForm& window) {
    auto& form = dynamic_cast<TfrmPriceList&>(window);
    EXPECT_EQ(form.vstPrices->topLevelItemCount(), 6);
    form.vstPrices->topLevelItem(0)->setExpanded(true);
    SaveShot(form, "PriceList");

    QTest::mouseClick(form.lbxProductGroups->viewport(), Qt::LeftButton, {},
                      form.lbxProductGroups->visualItemRect(form.lbxProductGroups->item(4)).center());
    EXPECT_EQ(form.vstPrices->topLevelItem(0)->text(0), "45 x 30 cm");
    EXPECT_TRUE(form.vstPrices->hasFocus());
    form.vstPrices->expandAll();
    SaveShot(form, "PriceListPosters");

    QTest::keyClick(form.lbxProductGroups, Qt::Key_Home);
    form.btnPrint->click();
    QTest::keyClick(form.vstPrices, Qt::Key_Escape);
  });
  Parts.Controller->ExecuteOnTop("PRICELIST");
  SetPrinterChoice(old);

  QFile printed(pdf);
  ASSERT_TRUE(printed.open(QFile::ReadOnly));
  EXPECT_GT(printed.readAll().count("/Type /Page\n"), 1);
  QFile::remove("build/shots/PriceList.pdf");
  EXPECT_TRUE(printed.copy("build/shots/PriceList.pdf"));
}

}  // namespace
