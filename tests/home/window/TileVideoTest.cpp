#include "MainWindowFixture.h"
#include "platform/controls/Picture.h"
#include "platform/web/BrowserPane.h"
#include "shell/services/ViewerWebBrowser.h"
#include "support/HttpServer.h"
#include "support/TestNetwork.h"
#include "support/WaitUntil.h"

#include <QCheckBox>
#include <QPushButton>
#include <QWebEngineView>

namespace {

/// The first tile of the books has a video.
class TileVideos : public TMainWindowFixture {
 protected:
  TileVideos() { Slots.Store<INetTransferFactory>(Network); }

  void SetUp() override {
    Window = &Open();
    for (const TXmlNode headline : Variables::xmlPortal->Root().Child("startscreen"))
      if (headline.AttributeIs("id", "BUCHER"))
        Books =
            PortalCells::FindCategory("BUCHER" + headline.Child("categories").FirstChild().AttributeOr("id"));
    Cell = Books.Cells.FirstChild();
    Cell.SetAttribute("url", Video);
    TXmlNode place = Books.Layout.Append("video");
    for (const char* side : {"width", "height"}) place.SetAttribute(side, "100");
  }
  void ShowBooks() {
    Window->ExecuteActionLink("SELECTPRODUCT;KALEND");
    Window->ExecuteActionLink("SELECTPRODUCT;BUCHER");
    ProcessMessages();
  }
  template <class T>
  T* Part(const char* role) {
    return dynamic_cast<T*>(Window->FindControl(Cell.AttributeOr("id") + role));
  }

  THttpServer Films;
  const QString Video = Films.Address("/watch?v=7");
  const std::shared_ptr<TTestNetwork> Network = std::make_shared<TTestNetwork>();
  TServiceSlots Slots;
  TfrmMain* Window = nullptr;
  PortalCells::TCategory Books;
  TXmlNode Cell;
};

}  // namespace

TEST_F(TileVideos, PlayInPlaceOfThePictureUntilSomethingElseOpens) {
  Network->IsOnline = false;
  Cell.Next().SetAttribute("url", Video);
  ShowBooks();
  EXPECT_EQ(Network->Questions, 1) << "each one may take seconds";
  Cell.Next().RemoveAttribute("url");
  EXPECT_FALSE(Part<TBrowserPane>("WEBBROWSER"));
  EXPECT_TRUE(Part<TPicture>("PREVIEW")->isVisible());

  Network->IsOnline = true;
  ShowBooks();
  auto* pane = Part<TBrowserPane>("WEBBROWSER");
  ASSERT_TRUE(pane && pane->isVisible());
  EXPECT_FALSE(Part<TPicture>("PREVIEW")->isVisible());
  EXPECT_EQ(pane->Address().toString(), Video + "&autoplay=1");
  // The second time there is nothing to replace, but the customer may have started the film himself.
  const auto isLoaded = [this](int times) {
    return WaitUntil(
        [&] { return std::ranges::count(Films.Calls(), QByteArray("/watch"), &TServedCall::Path) == times; });
  };
  for (const int loads : {1, 2}) {
    EXPECT_TRUE(isLoaded(loads));
    QTest::mouseClick(&Control<QWidget>("MENUCONTACT"), Qt::LeftButton);
    EXPECT_TRUE(WaitUntil([&] { return pane->Address().toString() == Video + "&autoplay=0"; }));
  }
  EXPECT_TRUE(isLoaded(3));
}

TEST_F(TileVideos, PlayFromAnAddressWithoutAQuestionMark) {
  Cell.SetAttribute("url", Films.Address("/film.mp4"));
  ShowBooks();
  EXPECT_EQ(Part<TBrowserPane>("WEBBROWSER")->Address().toString(), Films.Address("/film.mp4?autoplay=1"));
}

TEST_F(TileVideos, PauseWhereTheyAreAndDoNotBeginAnew) {
  Films.Serve("/watch",
              {.Content = "<title>plays</title><video></video><script>"
                          "Object.defineProperty(HTMLMediaElement.prototype, 'currentTime', {value: 7});"
                          "HTMLMediaElement.prototype.pause = () => document.title = 'pauses'</script>",
               .Headers = {{"Content-Type", "text/html"}}});
  ShowBooks();
  const auto tells = [this](const QString& title) {
    return WaitUntil([&] {
      const auto* view = Part<TBrowserPane>("WEBBROWSER")->findChild<QWebEngineView*>();
      return view && view->title() == title;
    });
  };
  EXPECT_TRUE(tells("plays"));
  QTest::mouseClick(&Control<QWidget>("MENUCONTACT"), Qt::LeftButton);
  EXPECT_TRUE(tells("pauses"));
  EXPECT_EQ(Part<TBrowserPane>("WEBBROWSER")->Address().toString(), Video + "&autoplay=1");
}

TEST_F(TileVideos, DoNotBeginBehindWhatHasOpenedMeanwhile) {
  Films.Serve("/watch",
              {.Content = "<title>loads</title><video></video>", .Headers = {{"Content-Type", "text/html"}}});
  ShowBooks();
  const auto* pane = Part<TBrowserPane>("WEBBROWSER");
  EXPECT_TRUE(WaitUntil([&] {
    const auto* view = pane->findChild<QWebEngineView*>();
    return view && view->title() == "loads";
  }));
  QTest::mouseClick(&Control<QWidget>("MENUCONTACT"), Qt::LeftButton);
  EXPECT_TRUE(WaitUntil([&] { return pane->Address().toString() == Video + "&autoplay=0"; }));
}

TEST_F(TileVideos, OpenTheirWindowByThemselvesUntilTheCustomerHasHadEnough) {
  Cell.SetAttribute("urlmodal", "1");
  int shown = 0;
  const auto expectWindow = [&](bool isTicked) {
    WhenShown<TfrmWebBrowser>([&, isTicked](TfrmWebBrowser& window) {
      ++shown;
      EXPECT_EQ(window.wb->Address().toString(), Video + "&autoplay=1");
      EXPECT_EQ(window.chbDisable->isChecked(), isTicked);
      window.chbDisable->toggle();
      window.btnClose->click();
    });
  };
  expectWindow(false);
  ShowBooks();
  EXPECT_EQ(shown, 1);
  EXPECT_FALSE(Part<TBrowserPane>("WEBBROWSER"));

  expectWindow(true);
  ShowBooks();
  EXPECT_EQ(shown, 1);
  QTest::mouseClick(Part<TPicture>("PREVIEW"), Qt::LeftButton);
  ProcessMessages();
  EXPECT_EQ(shown, 2);

  expectWindow(false);
  ShowBooks();
  EXPECT_EQ(shown, 3);
}
