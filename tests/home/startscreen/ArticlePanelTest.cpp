/*
 * Checks how cells from the portal XML become article tiles: their parts, grid positions, links,
 * logged errors and the category header. A test hands cells and a panel layout to ShowCells, then
 * looks up the resulting controls by cell id plus a suffix such as TITLE or CONFIRMATION. Tests
 * that rebuild a category call ClearArticles before GetArticles, because the same control names
 * are used again. Links arrive through the event loop, so ProcessMessages has to run before they
 * are compared.
 */
#include "StartScreenFixture.h"
#include "home/startscreen/ArticleArea.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Picture.h"
#include "shell/dialogs/PleaseWaitProgress.h"

#include <QLabel>

namespace {
// The positions expected below derive from these numbers: a tile with its spacing takes 240 + 8 =
// 248 across and 172 + 8 = 180 down, starting at 8, 8.
const QByteArray PanelLayout =
    "<layout width='240' height='172' left='8' top='8' spacinghorizontal='8' spacingvertical='8' "
    "color='clWhite'>"
    "<title width='200' height='20'/><description left='8' width='100' height='20'/>"
    "<preview width='224' height='88'/><button width='92' height='26'/>"
    "<hint height='20'><text de='* inkl. MwSt.'/></hint></layout>";

// Cells built here share one article, so they differ by id and extra attributes alone; a cell with
// another article, or with none, is written out by hand.
QByteArray Cell(const char* id, const QByteArray& attributes) {
  return "<cell id='" + QByteArray(id) + "' product='ALB' article='ALB000020' " + attributes + "/>";
}

class ArticlePanel : public TStartScreenFixture {
 protected:
  // Null when the cell has no tile, which several tests rely on to prove absence.
  QWidget* Tile(const char* cell) { return Screen.Find<QWidget>(QString(cell) + "THUMBNAIL"); }
  TArticleArea& Area() { return *Screen.Find<TArticleArea>("ARTICLESSELECTOR"); }
};
}  // namespace

TEST_F(ArticlePanel, ShowsWhatTheCatalogueSaysAboutAnArticle) {
  QStringList links;
  Screen.OnActionLink = [&](const QString& link) { links << link; };
  ShowCells(Cell("LINKED", "type='LINK' link='SELECTPRODUCT;BUCHER'") + Cell("IDEA01", "type='INSPIRATION'") +
                Cell("SUBCAT", "type='SUBCATEGORY'") + Cell("SILENT", "type='NONE' link='SELECTPRODUCT;X'"),
            PanelLayout);
  EXPECT_TRUE(Screen.Find<THtmlLabel>("LINKEDTITLE")->Html().contains("<b>Fotobuch A4 hoch</b>"));
  EXPECT_TRUE(Screen.Find<THtmlLabel>("LINKEDDESCRIPTION")->Html().contains("21 x 29,7 cm"));
  // The layout asks for a width of 100, but the label is expected to fill the tile less 8 on both
  // sides, 224.
  EXPECT_EQ(Screen.Find<QWidget>("LINKEDDESCRIPTION")->width(), 240 - 2 * 8);
  // Parts must follow the order of the inner loop, because the names found are joined and compared
  // as one string.
  const struct {
    const char *Cell, *Parts;
  } cases[] = {{"LINKED", "TITLE DESCRIPTION PREVIEW CONFIRMATION"},
               {"IDEA01", "CONFIRMATION"},
               {"SUBCAT", "PREVIEW"},
               {"SILENT", "TITLE DESCRIPTION PREVIEW"}};
  for (const auto& test : cases) {
    QStringList found;
    for (const char* part : {"TITLE", "DESCRIPTION", "PREVIEW", "CONFIRMATION"})
      if (Screen.Components.Find(test.Cell + QString(part))) found << part;
    EXPECT_EQ(found.join(' '), test.Parts) << test.Cell;
  }

  // SILENT carries a link as well, but its type is NONE. It is clicked first, so the single link
  // at the end shows that it sent nothing.
  QTest::mouseClick(Screen.Find<QWidget>("SILENTPREVIEW"), Qt::LeftButton);
  QTest::mouseClick(Screen.Find<QWidget>("LINKEDPREVIEW"), Qt::LeftButton);
  EXPECT_TRUE(links.isEmpty()) << "a link waits until the click is over";
  ProcessMessages();
  EXPECT_EQ(links.join(' '), "SELECTPRODUCT;BUCHER");
}

TEST_F(ArticlePanel, PlacesTilesInAGridThatFollowsTheArea) {
  ShowCells(Cell("CELL01", "") + Cell("CELL02", "enabled='0'") + Cell("CELL03", "") + Cell("CELL04", "") +
                Cell("CELL05", "") + Cell("CELL06", ""),
            PanelLayout);
  EXPECT_FALSE(Tile("CELL02"));
  EXPECT_EQ(Tile("CELL01")->pos(), QPoint(8, 8));
  // The disabled CELL02 leaves no hole, so CELL05 is the fourth tile: 8 + 3 * 248 = 752. CELL06
  // then opens the second row at 8 + 180 = 188.
  EXPECT_EQ(Tile("CELL05")->pos(), QPoint(752, 8));
  EXPECT_EQ(Tile("CELL06")->pos(), QPoint(8, 188));
  EXPECT_FALSE(Area().IsScrollBarVisible());
  const auto* hint = Screen.Find<QLabel>("PRICEHINT");
  EXPECT_EQ(hint->geometry().bottom() + 1, Area().height());

  Area().resize(530, 392);
  // Places the existing tiles again without rebuilding them. Five tiles in two columns need three
  // rows, so CELL06 starts at 8 + 2 * 180 = 368 and ends at 540, beyond the height of 392; hence
  // the scroll bar.
  Articles.SetArticlePosition(Screen.SelectedCategory);
  ProcessMessages();
  EXPECT_EQ(Tile("CELL03")->pos(), QPoint(260, 8)) << "two columns";
  EXPECT_EQ(Tile("CELL06")->pos(), QPoint(10, 368));
  EXPECT_TRUE(Area().IsScrollBarVisible());
  EXPECT_GE(hint->y(), Tile("CELL06")->geometry().bottom()) << "the hint never covers a tile";
}

TEST_F(ArticlePanel, OneBrokenCellDoesNotHideTheOthers) {
  ShowCells(Cell("CELL01", "") +
                "<cell id='BROKEN' type='MAPPING'><selections/><mappings><m/></mappings></cell>" +
                Cell("CELL01", "") + Cell("CELL03", "") +
                "<cell id='GONE01' type='LINK' product='ALB' article='ALB000099'/>",
            QByteArray(PanelLayout).replace("</layout>", "<selections/><price id='PRICE'/></layout>"));
  EXPECT_EQ(Log.Count("ERROR frmMain.GetArticles: Cell:BROKEN"), 1);
  EXPECT_EQ(Log.Count("ERROR frmMain.GetArticles: Cell:CELL01"), 1) << "an id that comes twice";
  EXPECT_EQ(Log.Count("Cell:GONE01 Article \"ALB000099\" is not in the master data"), 1);
  // The wider pattern also matches once, so no cell but GONE01 is reported this way.
  EXPECT_EQ(Log.Count("is not in the master data"), 1);
  EXPECT_FALSE(Tile("BROKEN"));
  EXPECT_EQ(Tile("CELL03")->y(), Tile("CELL01")->y());
  EXPECT_TRUE(Screen.CanFormResize);
  EXPECT_FALSE(Screen.Busy);
}

TEST_F(ArticlePanel, ACategoryBuiltFromItsOwnClickTakesOverTheNames) {
  ShowCells(Cell("CELL01", "type='LINK'"), PanelLayout);
  auto* button = Screen.Find<TImageButton>("CELL01CONFIRMATION");
  // The category is rebuilt while the button is still emitting clicked. ClearArticles may
  // therefore hide the button but not delete it, and the new button must get the name although the
  // old object still exists.
  QObject::connect(button, &QAbstractButton::clicked, button, [&] {
    Articles.ClearArticles();
    Articles.GetArticles(Screen.SelectedCategory);
    EXPECT_FALSE(button->isVisible()) << "the clicked one still lives";
  });
  QTest::mouseClick(button, Qt::LeftButton);
  EXPECT_NE(Screen.Find<TImageButton>("CELL01CONFIRMATION"), button);
  EXPECT_TRUE(Tile("CELL01")->isVisible());
}

TEST_F(ArticlePanel, TheHeaderNamesTheCategory) {
  ShowCells(Cell("CELL01", ""), PanelLayout);
  EXPECT_EQ(Events->Added.last(),
            "startscreen.showarticlecategory|Category Description=Alle|Headline Description=Produkte");
  EXPECT_TRUE(Screen.Find<QWidget>("CATEGORIESCOMBOPANEL")->isVisible());

  // Changes the loaded portal in place, so the next GetArticles reads the new values.
  TXmlNode categories = Variables::xmlPortal->Root().Child("startscreen").FirstChild().Child("categories");
  categories.SetAttribute("showcategoriescombo", "0");
  categories.FirstChild().SetAttribute("progress", "1");
  Articles.ClearArticles();
  Articles.GetArticles("HEADLICATEGO");
  EXPECT_FALSE(Screen.Find<QWidget>("CATEGORIESCOMBOPANEL")->isVisible());
  EXPECT_EQ(Screen.Find<QLabel>("CATEGORIESTITLE")->text(), "Alle");
  EXPECT_FALSE(frmPleaseWaitProgress);

  Articles.ClearArticles();
  Articles.GetArticles("HEADLIGONEXX");
  EXPECT_FALSE(Tile("CELL01"));
  EXPECT_TRUE(Screen.Components.Find("PRICEHINT")) << "an unknown category has the headline's hint";
  EXPECT_TRUE(Screen.Find<QWidget>("CATEGORIESTITLEPANEL")->isVisible());
}

TEST_F(ArticlePanel, OccasionsStandAboveTheTilesAndOutliveThem) {
  ShowCells(Cell("CELL01", ""), PanelLayout);
  TXmlNode headline = Variables::xmlPortal->Root().Child("startscreen").FirstChild();
  headline.Append("causes").Append("cause");
  headline.Child("categories").FirstChild().SetAttribute("type", "ALL");
  int filled = 0;
  Articles.OnGetCauses = [&](TXmlNode causes) {
    filled = causes.ChildCount();
    EXPECT_TRUE(frmPleaseWaitProgress && frmPleaseWaitProgress->isVisible());
  };
  // The second round shows that the panel is reused: Find is dereferenced right after
  // ClearArticles, so the panel has to be hidden, not removed.
  for (int i = 0; i < 2; ++i) {
    Articles.ClearArticles();
    EXPECT_FALSE(Screen.Find<QWidget>("CAUSESSELECTORPANEL")->isVisible());
    Articles.GetArticles("HEADLICATEGO");
  }
  EXPECT_EQ(filled, 1);
  EXPECT_FALSE(frmPleaseWaitProgress);
  EXPECT_EQ(Screen.Find<QWidget>("CAUSESSELECTORPANEL")->parent(), &Area().Content());
  // Without occasions the first row starts at 8; here it moves down by 96 to 104.
  EXPECT_EQ(Tile("CELL01")->y(), 96 + 8);
}
