/*
 * Drives a browser pane in a real window and checks what it loads, what it asks the program about
 * and what it refuses. The fixture writes notes to a temporary folder and shows the window before
 * the test body runs; some tests add a small HTTP server. Navigation runs in the event loop, so
 * handlers record into local variables by reference, and a test waits for a signal or a condition
 * before it compares them. The pages report back through their title, which scripts extend step by
 * step, so the final title tells what ran and in which order.
 */
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/web/BrowserPane.h"
#include "support/HttpServer.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QProgressBar>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QWebEngineView>

namespace {
/// A pane in a window, and a folder with two linked notes.
class BrowserPane : public testing::Test {
 protected:
  // The links are placed absolutely so that Click can hit them by coordinates: the one at top 80
  // is hit at y 88, the one at top 120 at y 128. Move one and the other has to follow.
  BrowserPane() {
    // The literal is split after \xbc because the next letter of the word is a c, a hexadecimal
    // digit, which would otherwise become part of the escape.
    Write("START.de",
          "<html><body style='margin:24px;font-family:Arial;background:#fdf7ef'><h2>Willkommen, sch\xc3\xb6n "
          "dass Sie da sind</h2><p><a style='position:absolute;top:80px' "
          "href='SELECTPRODUCT;ALB001'>Fotob\xc3\xbc"
          "cher</a></p><p><a style='position:absolute;top:120px' href='NEXT.de' "
          "target=_blank>Weiter</a></p></body></html>");
    Write("NEXT.de", "<html><title>next</title><body>Zweite Seite</body></html>");
    Window.resize(500, 300);
    Pane.setGeometry(0, 0, 500, 300);
    Pane.SetSilent(true);
    Window.show();
  }

  // ASSERT_TRUE needs a function that returns void, and a failure leaves just this function, not
  // the test that called it. The file is closed when it goes out of scope, so the content is on
  // disk before a caller navigates to it.
  void Write(const QString& name, const QByteArray& html) {
    QFile file(Folder.filePath(name));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(html);
  }

  // Gives true when the finished signal comes within 20 seconds and its second argument says that
  // the load succeeded. The spy is connected before Navigate so that it misses nothing, and last()
  // is reached only after a signal has been recorded.
  bool Open(const QString& address) {
    QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
    Pane.Navigate(address);
    return finished.wait(20000) && finished.last().at(1).toBool();
  }

  // Web content takes its input through the focus proxy of the view, so the event goes there if
  // there is one. The place is given in window coordinates and passed on unchanged, which works
  // because the pane fills the window from its top left corner.
  void Click(QPoint place) {
    auto* target = Window.childAt(place);
    ASSERT_TRUE(target);
    QTest::mouseClick(target->focusProxy() ? target->focusProxy() : target, Qt::LeftButton, {}, place);
  }

  QTemporaryDir Folder;
  QWidget Window;
  // Declared last and so destroyed first: the pane takes itself out of its parent window before
  // the window goes, and is not deleted a second time as its child.
  TBrowserPane Pane{&Window};
};
}  // namespace

TEST_F(BrowserPane, ShowsLocalPagesInTheirLanguageAndCancelsLinksThatTheProgramRuns) {
  ASSERT_TRUE(Open(Folder.filePath("start.DE"))) << "names are found whatever their case";
  QTest::qWait(200);
  SaveShot(Window, "web_browser_pane");

  QStringList asked;
  QString ran;
  Pane.SetBeforeNavigate([&](const TNavigation& navigation) {
    // Notes the name together with the number of the cause, so one comparison at the end covers
    // which addresses were asked for, why, and in which order.
    asked << navigation.Address.fileName() + QString::number(static_cast<int>(navigation.Cause));
    if (!navigation.Text().contains("SELECTPRODUCT")) return true;
    // The link is relative, so it arrives as a full address in the folder, and the part after the
    // last slash is what the page wrote. The text is copied into the lambda, as the navigation is
    // just a reference lent to the handler.
    PostTo(Pane, [&ran, text = navigation.Text()] { ran = text.section('/', -1); });
    return false;
  });
  Click({60, 88});
  EXPECT_TRUE(WaitUntil([&] { return !ran.isEmpty(); }));
  EXPECT_EQ(ran, "SELECTPRODUCT;ALB001");
  // The cancelled link has left the page in place. The name is also spelled as on disk, although
  // start.DE was asked for.
  EXPECT_EQ(Pane.Address().fileName(), "START.de");

  // Created after the cancelled click, so that the wait below concerns the load of NEXT.de alone.
  QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
  Click({45, 128});
  EXPECT_TRUE(finished.wait(20000));
  EXPECT_EQ(Pane.Address().fileName(), "NEXT.de") << "a new window opens in the pane";
  const auto link = static_cast<int>(TNavigationCause::LinkClicked);
  // Two entries mean that the link with target=_blank was asked about once, as a clicked link, and
  // not a second time when the pane took it over.
  EXPECT_EQ(asked,
            QStringList({QString("SELECTPRODUCT;ALB001%1").arg(link), QString("NEXT.de%1").arg(link)}));
}

TEST_F(BrowserPane, TellsOfPagesThatCannotBeOpenedAndOfTheirOwnRefresh) {
  QUrl failed;
  Pane.SetNavigateError([&](const QUrl& address) { failed = address; });
  // Counts on nothing answering at this port. The failed load still sends the finished signal,
  // with false as its second argument, and the error handler gets the address that failed.
  EXPECT_FALSE(Open("http://127.0.0.1:9/nobody"));
  EXPECT_EQ(failed.port(), 9);

  Write("REFRESH.html",
        "<html><head><meta http-equiv='refresh' content='0; url=NEXT.de'></head><body></body></html>");
  std::vector<TNavigationCause> causes;
  Pane.SetBeforeNavigate([&](const TNavigation& navigation) {
    causes.push_back(navigation.Cause);
    // Lets the load by the program through, or the page with the refresh would never be shown, and
    // stops what the page starts by itself.
    return navigation.Cause != TNavigationCause::Redirect;
  });
  ASSERT_TRUE(Open(Folder.filePath("REFRESH.html")));
  // The refresh may come after Open has returned, so the second cause has to be waited for.
  EXPECT_TRUE(WaitUntil([&] { return causes.size() == 2; }));
  EXPECT_EQ(causes, (std::vector{TNavigationCause::Program, TNavigationCause::Redirect}));
}

TEST_F(BrowserPane, ShowsASignWhileAPageOfTheWebIsOnItsWay) {
  const auto& sign = *Pane.findChild<QProgressBar*>();
  Pane.SetNavigateError([](const QUrl&) {});
  QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
  Pane.Navigate("http://127.0.0.1:9/nobody");
  // No events are handled between the two lines, so Navigate itself must show the sign. A sign
  // that waited for the engine to report a start would fail here.
  EXPECT_TRUE(sign.isVisible()) << "also while the engine starts";
  ASSERT_TRUE(WaitUntil([&] { return !finished.isEmpty(); }));
  EXPECT_FALSE(sign.isVisible());

  Pane.Navigate(Folder.filePath("START.de"));
  // A local file gets no sign, not even at the start of its load.
  EXPECT_FALSE(sign.isVisible());
}

TEST_F(BrowserPane, AnExceptionInTheEventCancelsAndIsReported) {
  ASSERT_TRUE(Open(Folder.filePath("START.de")));
  // The load signal can come before the page takes mouse input, hence the pause before the click.
  QTest::qWait(200);
  QString reported;
  // The hook refers to a local variable, so the former one is kept and put back before the test
  // ends. The checks in between are EXPECT and not ASSERT, which would return early and leave the
  // hook in place.
  const auto hook =
      SetExceptionHook([&](const std::exception_ptr& error) { reported = ExceptionText(error); });
  // The return type has to be written out: a lambda that does nothing but throw would be deduced
  // to return void.
  Pane.SetBeforeNavigate([](const TNavigation&) -> bool { throw std::runtime_error("handler"); });
  Click({60, 88});
  EXPECT_TRUE(WaitUntil([&] { return !reported.isEmpty(); }));
  SetExceptionHook(hook);
  EXPECT_EQ(reported, "handler");
  EXPECT_EQ(Pane.Address().fileName(), "START.de");
}

TEST_F(BrowserPane, KeepsKeysFromThePage) {
  // The page appends the name of each key it receives to its title. With F5 held back, A, F5 and B
  // give "ab"; had it come through, the title would be "aF5b".
  Write("KEYS.de", "<html><body><input autofocus onkeydown='document.title += event.key'></body></html>");
  ASSERT_TRUE(Open(Folder.filePath("KEYS.de")));
  QTest::qWait(200);
  Pane.SetKeyFilter([](const QKeyEvent& event) { return event.key() == Qt::Key_F5; });
  auto* view = Pane.findChild<QWebEngineView*>();
  view->setFocus();
  for (const Qt::Key key : {Qt::Key_A, Qt::Key_F5, Qt::Key_B}) QTest::keyClick(view->focusProxy(), key);
  // The keys arrive in order, so once b is there, an F5 that had slipped through would be in the
  // title too.
  EXPECT_TRUE(WaitUntil([&] { return view->title().endsWith('b'); }));
  EXPECT_EQ(view->title(), "ab");
}

// Two files share the same body and differ in where the mark stands: right after the document type
// in marked.html, at the very end in plain.html, where it has no effect. The title tells them
// apart. The plain page runs the local script and reads the local file; the marked one runs the
// script of the web instead.
TEST_F(BrowserPane, AMarkedFileLoadsFromTheWebAndGetsNoLocalFile) {
  THttpServer web;
  Write("secret.js", "document.title += ' local script';");
  const QByteArray secret = QUrl::fromLocalFile(Folder.filePath("secret.js")).toEncoded(),
                   note = QUrl::fromLocalFile(Folder.filePath("NEXT.de")).toEncoded();
  web.Serve("/web.js", {200, "document.title += ' web script';"});
  web.Serve("/frame", {200, "<p>Rahmen", {{"Content-Type", "text/html"}}});
  // The request is synchronous, so it has either added " read" to the title or been caught before
  // the script ends. The ü shows that the text is still read as UTF-8, named by a byte-order mark
  // in one file and by a meta element in the other.
  const QByteArray page = "\r\n<title>ü</title><script src='" + web.Address("/web.js").toUtf8() +
                          "'></script><script src='" + secret + "'></script><iframe src='" +
                          web.Address("/frame").toUtf8() +
                          "'></iframe><script>try { const call = new XMLHttpRequest;"
                          "call.open('GET', '" +
                          secret +
                          "', false); call.send(); document.title += ' read'; } catch {}"
                          "</script><a style='position:absolute;inset:200px 0 0' href='" +
                          note + "'>Weiter</a>";
  Write("marked.html", "\xEF\xBB\xBF<!DOCTYPE html>" + QByteArray(MarkOfTheWeb) + page);
  Write("plain.html", "<!DOCTYPE html><meta charset=utf-8>" + page + MarkOfTheWeb);
  const auto title = [this] { return Pane.findChild<QWebEngineView*>()->title(); };

  Open(Folder.filePath("plain.html"));
  EXPECT_TRUE(WaitUntil([&] { return title() == "ü local script read"; })) << qPrintable(title());

  ASSERT_TRUE(Open(Folder.filePath("marked.html")));
  EXPECT_TRUE(WaitUntil([&] { return title() == "ü web script"; })) << qPrintable(title());
  EXPECT_EQ(web.Calls().back().Path(), "/frame");
  EXPECT_EQ(Pane.Address().fileName(), "marked.html");

  QStringList asked;
  // This handler would allow the click on the local note, yet the note never appears in the list:
  // the pane turns it down without asking. The later move to /end is asked about and refused here,
  // so the marked page stays.
  Pane.SetBeforeNavigate([&](const TNavigation& navigation) {
    asked << navigation.Address.fileName();
    return navigation.Address.isLocalFile();
  });
  // The timeout puts the second navigation after the click, so that by the time "end" is recorded
  // the note would have been recorded as well.
  Pane.findChild<QWebEngineView*>()->page()->runJavaScript(
      "document.links[0].click(); setTimeout(() => location = '" + web.Address("/end") + "')");
  EXPECT_TRUE(WaitUntil([&] { return asked.contains("end"); }));
  EXPECT_EQ(asked, QStringList("end"));
  EXPECT_EQ(Pane.Address().fileName(), "marked.html");
}

TEST_F(BrowserPane, AsksForTheFramesOfATextOnRequest) {
  THttpServer web;
  QStringList asked;
  // Refuses whatever it is asked about, so a frame that loads all the same was not asked about.
  // The text itself still finishes loading in both rounds.
  Pane.SetBeforeNavigate([&](const TNavigation& navigation) {
    if (!navigation.IsMainFrame) asked << navigation.Address.fileName();
    return false;
  });
  for (const bool asks : {false, true}) {
    Pane.SetAsksForFrames(asks);
    QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
    Pane.LoadText("<iframe src='" + web.Address(asks ? "/asked" : "/free") + "'></iframe>");
    ASSERT_TRUE(finished.wait(20000));
  }
  EXPECT_EQ(asked, QStringList("asked"));
  // Of the two frames just /free reached the server; /asked was refused before a request went out.
  // The size is asserted because the next line takes the first element.
  ASSERT_EQ(web.Calls().size(), 1u);
  EXPECT_EQ(web.Calls()[0].Path(), "/free");
}

TEST_F(BrowserPane, ASecondWindowKeepsItsOpenerAndGoesWithThePane) {
  THttpServer web;
  web.Serve("/second",
            {200, "<script>opener.postMessage('hello', '*')</script>", {{"Content-Type", "text/html"}}});
  QStringList asked;
  // Decides by address whether a second window may open. The page hands out the names in order, so
  // the first click asks for "refused" and the second for "second".
  Pane.SetNewWindow([&](const QUrl& address) {
    asked << address.fileName();
    return address.fileName() == "second";
  });
  QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
  // The title is set in the second of two nested animation frames, when a first frame has gone
  // through. Each mouse press then adds its button number, 0 for left and 2 for right, before it
  // opens the next name.
  Pane.LoadText(
      "Text<script>requestAnimationFrame(() => requestAnimationFrame(() => document.title = 'painted '));"
      "const names = ['refused', 'second']; onmessage = event => document.title += event.data;"
      "onmousedown = event => { document.title += event.button; open('" +
      web.Address() + "' + names.shift()); }</script>");
  ASSERT_TRUE(finished.wait(20000));
  auto* view = Pane.findChild<QWebEngineView*>();
  ASSERT_TRUE(WaitUntil([&] { return view->title() == "painted"; })) << "or input is dropped";
  QTest::qWait(200);
  QTest::mouseClick(view->focusProxy(), Qt::RightButton);
  for (const int count : {1, 2}) {
    Click({60 * count, 88});
    ASSERT_TRUE(WaitUntil([&] { return asked.size() == count; }));
  }
  EXPECT_TRUE(WaitUntil([&] { return view->title().endsWith("hello"); }));
  // Two left clicks give the two zeros; a right click that reached the page would have added a 2
  // and used up a name. The hello comes from the second window through its opener, so that link
  // was kept.
  EXPECT_EQ(view->title(), "painted00hello") << "the right click has not arrived";
  EXPECT_EQ(asked, QStringList({"refused", "second"}));
  const auto views = Pane.findChildren<QWebEngineView*>();
  ASSERT_EQ(views.size(), 2);
  // The second view is a window of its own but still a descendant of the pane. The guarded pointer
  // turns null on deletion, which is how the last line sees that hiding the pane destroyed it.
  const QPointer<QWidget> second = views[1];
  EXPECT_TRUE(second->isWindow() && second->isVisible());
  Pane.hide();
  EXPECT_TRUE(WaitUntil([&] { return !second; }));
}
