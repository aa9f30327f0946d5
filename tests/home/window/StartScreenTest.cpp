#include "MainWindowFixture.h"
#include "home/startscreen/ArticleArea.h"
#include "home/startscreen/PortalCells.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/Panel.h"
#include "products/windows/ProductSelector.h"

namespace {

class StartScreen : public TMainWindowFixture {
 protected:
  /// Of the category that is shown: its name in the log, and how many tiles it has.
  QString Shown() const {
    const QStringList shown = Log.Lines().filter("GetArticles: Category:");
    return shown.isEmpty() ? QString() : shown.last().section(':', -1);
  }
  int Tiles() {
    return static_cast<int>(Control<TArticleArea>("ARTICLESSELECTOR")
                                .Content()
                                .findChildren<QWidget*>(QRegularExpression("THUMBNAIL$"))
                                .size());
  }
  static TXmlNode Headlines() { return Variables::xmlPortal->Root().Child("startscreen"); }
};

}  // namespace

TEST_F(StartScreen, InvitesAtEverySize) {
  auto& window = Open();
  const struct {
    QSize Size;
    const char* Shot;
  } sizes[] = {{{1022, 580}, "main"}, {{1920, 1040}, "main-fullhd"}, {{1280, 720}, "main-notebook"}};
  for (const auto& [size, shot] : sizes) {
    window.resize(size);
    ProcessMessages();
    SaveShot(window, shot);
    EXPECT_EQ(Control<TPanel>("MAIN").width(), size.width());
  }
  EXPECT_FALSE(Control<QWidget>("DEFAULTSITE").isVisible());
  EXPECT_GT(Tiles(), 0);
  EXPECT_EQ(User->Told, QStringList());
  EXPECT_EQ(Log.Count("ERROR"), 0) << Log.Lines().filter("ERROR").join('\n').toStdString();
}

TEST_F(StartScreen, TellsTheLogWhichPictureIsMissing) {
  RemoveFile(ResourcesFolder() + "Startscreen/POSTER.png");
  Open();
  EXPECT_EQ(Log.Count("The picture of <headline id=\"POSTER\"> does not exist"), 1);
  EXPECT_EQ(Log.Count("The picture of"), 1);
}

TEST_F(StartScreen, ALinkMarksAProductWhoseIdHasSmallLetters) {
  PortalCells::FindHeadline("KALEND").SetAttribute("id", "Kalend");
  auto& window = Open();
  auto& products = Control<TProductSelector>("PRODUCTSSELECTOR");
  const QImage before = products.grab().toImage();
  window.ExecuteActionLink("SELECTPRODUCT;KALEND");
  EXPECT_NE(products.grab().toImage(), before);
}

TEST_F(StartScreen, OpensEveryCategoryByMouseAndKeyboard) {
  Open();
  auto& products = Control<TProductSelector>("PRODUCTSSELECTOR");
  auto& box = Control<TChoiceBox>("CATEGORIESCOMBO");
  int product = 0;
  for (const TXmlNode headline : Headlines()) {
    SCOPED_TRACE(headline.AttributeOr("de").toStdString());
    auto* item = products.findChildren<QWidget*>(Qt::FindDirectChildrenOnly).at(++product);
    if (product % 2 == 0)
      QTest::mouseClick(item, Qt::LeftButton);
    else
      QTest::keyClick(item, Qt::Key_Space);
    QStringList categories;
    for (const TXmlNode category : headline.Child("categories"))
      if (!category.AttributeIs("id", "LINE"))
        categories << headline.AttributeOr("id") + category.AttributeOr("id");
    ASSERT_FALSE(categories.isEmpty());
    EXPECT_EQ(box.isVisible(), categories.size() > 1);
    EXPECT_EQ(Shown(), categories.takeFirst());
    EXPECT_GT(Tiles(), 0);
    for (const QString& category : categories) {
      QTest::keyClick(&box, Qt::Key_Down);
      EXPECT_EQ(Shown(), category);
      EXPECT_GT(Tiles(), 0);
    }
  }
  EXPECT_GT(product, 3);
}

TEST_F(StartScreen, StartsAnArticleForAnOccasion) {
  TakeActionsFromArticles();
  auto& window = Open();
  window.ExecuteActionLink("SELECTPRODUCT;KARTEN");
  auto& causes = Control<TProductSelector>("CAUSESSELECTOR");
  ASSERT_GT(causes.GetItemCount(), 1);
  ASSERT_TRUE(causes.isVisible());
  const QStringList key = causes.Keys().at(1).split(';');
  Events->Added.clear();
  QTest::mouseClick(causes.findChildren<QWidget*>(Qt::FindDirectChildrenOnly).at(2), Qt::LeftButton);
  const auto& select = Variables::Select;
  EXPECT_EQ(QStringList({"SELECTARTICLE", select.Product, select.Article, select.Cause}), key);
  EXPECT_EQ(select.Additives.Attributes + select.Additives.Values, "quantity;surface;10;MAT;");
  EXPECT_EQ(Events->Added.filter("startscreen.selectarticle").size(), 1);

  // The panel outlives the tiles between which it stood.
  window.ExecuteActionLink("SELECTPRODUCT;BUCHER");
  EXPECT_FALSE(causes.isVisible());
  window.ExecuteActionLink("SELECTPRODUCT;KARTEN");
  EXPECT_TRUE(causes.isVisible());
}

TEST_F(StartScreen, AnOccasionNeedsNoCategoryOfDesigns) {
  TakeActionsFromArticles();
  auto& window = Open();
  Variables::xmlPortal->Root().FindDeep("causes").FirstChild().RemoveAttribute("category");
  window.ExecuteActionLink("SELECTPRODUCT;KARTEN");
  auto& causes = Control<TProductSelector>("CAUSESSELECTOR");
  QTest::mouseClick(causes.findChildren<QWidget*>(Qt::FindDirectChildrenOnly).at(1), Qt::LeftButton);
  EXPECT_EQ(Events->Added.filter("startscreen.selectarticle").size(), 1);
}

TEST_F(StartScreen, PlacesItsTilesAnewWhenTheWindowGrows) {
  auto& window = Open();
  window.ExecuteActionLink("SELECTPRODUCT;KARTEN");
  auto& area = Control<TArticleArea>("ARTICLESSELECTOR");
  for (const int width : {1920, 1022, 1300}) {
    window.resize(width, 700);
    ProcessMessages();
    ProcessMessages();
    for (const auto* tile : area.Content().findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
      EXPECT_TRUE(tile->isHidden() || area.Content().rect().contains(tile->geometry()))
          << tile->objectName().toStdString();
  }
}

TEST_F(StartScreen, PlacesTheOccasionsInAWindowThatHasGrownWithoutThem) {
  auto& window = Open();
  const auto& causes = Control<TProductSelector>("CAUSESSELECTOR");
  for (const int width : {1920, 1022, 1300}) {
    window.ExecuteActionLink("SELECTPRODUCT;BUCHER");
    window.resize(width, 700);
    ProcessMessages();
    ProcessMessages();
    window.ExecuteActionLink("SELECTPRODUCT;KARTEN");
    SaveShot(window, "main-causes-" + QString::number(width));
    EXPECT_NEAR(causes.geometry().center().x(), causes.parentWidget()->rect().center().x(), 20) << width;
  }
}
