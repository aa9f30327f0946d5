#include "MainWindowFixture.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/web/BrowserPane.h"
#include "support/HttpServer.h"
#include "support/WaitUntil.h"

#include <QAction>
#include <QSignalSpy>
#include <QWebEngineView>

using ActionLinks = TMainWindowFixture;

TEST_F(ActionLinks, LeadToProductsCategoriesAndArticles) {
  TakeActionsFromArticles();
  auto& window = Open();
  const struct {
    const char *Link, *Target;
    const char* Warning = "";
  } cases[] = {
      {"SELECTPRODUCT;KALEND", "KALENDFORMAT"},
      {"file:///home/anna/Velmora/Resources/Html/StartPage/selectproduct;bucher", "BUCHERFORMAT"},
      {"C:\\Programme\\Velmora\\SELECTCATEGORY; WANDBI ;LEINEN", "WANDBILEINEN"},
      {"SelectCategory;wandbi;leinen;", "WANDBILEINEN"},
      {"SELECTARTICLE;alb;alb000020", "ALBALB000020"},
      {"SELECTCATEGORY;KALEND;GONE00", "KALENDFORMAT"},
      {"SELECTCATEGORY;GONE00;FORMAT", ""},
      {"SELECTPRODUCT;", "", "Wrong link-values-count"},
      {"SELECTCATEGORY;BUCHER;", "", "Wrong link-values-count"},
      {"SELECTARTICLE;ALB", "", "Wrong link-values-count"},
      {"SELECTPRODUCT;GONE00", ""},
      {"https://www.velmora.invalid/agb", ""},
      {"", ""},
  };
  for (const auto& [link, target, warning] : cases) {
    SCOPED_TRACE(link);
    Log.Clear();
    Variables::Select = {};
    window.ExecuteActionLink(link);
    const QStringList shown = Log.Lines().filter("GetArticles: Category:");
    const QString article = Variables::Select.Product + Variables::Select.Article;
    EXPECT_EQ(shown.isEmpty() ? article : shown.last().section(':', -1), target);
    EXPECT_EQ(Log.Count("Wrong link-values-count"), *warning ? 1 : 0);
  }
}

TEST_F(ActionLinks, LeadBackToTheStartPage) {
  const QString page = "Html/StartPage/STARTPAGE001.de", next = "Html/StartPage/next.html";
  WriteResource(page, "<a href='next.html'>Mehr</a>");
  WriteResource(next, "<p>Mehr</p>");
  Open();
  auto& pane = Control<TBrowserPane>("DEFAULTSITE");
  QSignalSpy loaded(&pane, &TBrowserPane::NavigationFinished);
  const auto shown = [&] { return loaded.takeLast()[0].toUrl().fileName(); };
  QTest::mouseClick(&Control<QWidget>("LOGO"), Qt::LeftButton);
  ASSERT_TRUE(loaded.wait(60000));
  QTest::qWait(300);
  QWidget* receiver = pane.findChild<QWidget*>()->focusProxy();
  receiver->setFocus();
  QTest::keyClick(receiver, Qt::Key_Tab);
  QTest::keyClick(receiver, Qt::Key_Return);
  ASSERT_TRUE(loaded.wait(60000));
  EXPECT_EQ(shown(), "next.html");
  QTest::mouseClick(&Control<QWidget>("LOGO"), Qt::LeftButton);
  ASSERT_TRUE(loaded.wait(60000));
  EXPECT_EQ(shown(), "STARTPAGE001.de");
}

TEST_F(ActionLinks, LeadToProductsWithoutAStartPage) {
  RemoveFile(ResourcesFolder() + "Html/StartPage/STARTPAGE001.de");
  auto& window = Open();
  window.ExecuteActionLink("SELECTPRODUCT;KALEND");
  Log.Clear();
  QTest::mouseClick(&Control<QWidget>("LOGO"), Qt::LeftButton);
  EXPECT_FALSE(Control<TBrowserPane>("DEFAULTSITE").isVisible());
  EXPECT_EQ(Log.Lines().filter("GetArticles: Category:BELIEB").size(), 1);
}

/// The page itself, in its browser.
TEST_F(ActionLinks, WorkInTheStartPage) {
  auto& window = Open();
  auto& page = Control<TBrowserPane>("DEFAULTSITE");
  QSignalSpy loaded(&page, &TBrowserPane::NavigationFinished);
  QTest::mouseClick(&Control<QWidget>("LOGO"), Qt::LeftButton);
  EXPECT_TRUE(page.isVisible());
  EXPECT_EQ(Events->Added.last(), "startscreen.showStartsite|module=MAIN|trigger=logo");
  ASSERT_TRUE(loaded.wait(60000));
  QTest::qWait(300);
  SaveShot(window, "main-startpage");

  // The first link that the Tab key reaches.
  QWidget* receiver = page.findChild<QWidget*>()->focusProxy();
  receiver->setFocus();
  QTest::keyClick(receiver, Qt::Key_Tab);
  QTest::keyClick(receiver, Qt::Key_Return);
  EXPECT_TRUE(WaitUntil([&] { return Log.Count("GetArticles: Category:BUCHERFORMAT") == 1; }));
  EXPECT_FALSE(page.isVisible());
  EXPECT_EQ(Control<TChoiceBox>("CATEGORIESCOMBO").ChosenId(), "BUCHERFORMAT");
}

TEST_F(ActionLinks, FollowAServersRedirectButNoRefreshOfThePage) {
  THttpServer server;
  server.Serve("/offer", {302, "", {{"Location", "/moved"}}});
  server.Serve("/moved",
               {200, "<meta http-equiv='refresh' content='1;url=/again'>", {{"Content-Type", "text/html"}}});
  WriteResource("Html/StartPage/STARTPAGE001.de", "<a style='display:block;height:300px' href='" +
                                                      server.Address("/offer").toUtf8() + "'>Mehr</a>");
  Open();
  auto& pane = Control<TBrowserPane>("DEFAULTSITE");
  QSignalSpy loaded(&pane, &TBrowserPane::NavigationFinished);
  QTest::mouseClick(&Control<QWidget>("LOGO"), Qt::LeftButton);
  ASSERT_TRUE(loaded.wait(60000));
  auto& view = *pane.findChild<QWebEngineView*>();
  // The engine takes clicks only once it has drawn the page.
  ASSERT_TRUE(WaitUntil([&] {
    QTest::mouseClick(view.focusProxy(), Qt::LeftButton, {}, {30, 30});
    return loaded.wait(2000) || !server.Calls().empty();
  }));
  EXPECT_TRUE(WaitUntil([&] { return pane.Address().path() == "/moved"; }));
  EXPECT_FALSE(loaded.wait(1500) && pane.Address().path() != "/moved");
  EXPECT_TRUE(
      std::ranges::none_of(server.Calls(), [](const TServedCall& call) { return call.Path() == "/again"; }));
}

TEST_F(ActionLinks, LeaveTheWebsiteAloneWhileTheWindowIsBusy) {
  const auto trigger = [](const char* action) { MainWindow()->findChild<QAction*>(action)->trigger(); };
  Add(TNonModalAdapterBuilder("SHOPPINGBASKET", [&](QWidget* owner) {
    trigger("actGetWebsite");
    return new TForm(owner);
  }));
  Open();
  trigger("actGetBasket");
  EXPECT_TRUE(Parts.Controller->IsActionActive("SHOPPINGBASKET"));
  EXPECT_EQ(User->Opened.size(), 0);
  trigger("actGetWebsite");
  EXPECT_EQ(User->Opened.size(), 1);
}
