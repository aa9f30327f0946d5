#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/web/BrowserPane.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QWebEngineView>

namespace {
/// A pane in a window, and a folder with two linked notes.
class BrowserPane : public testing::Test {
 protected:
  BrowserPane() {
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

  void Write(const QString& name, const QByteArray& html) {
    QFile file(Folder.filePath(name));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(html);
  }

  bool Open(const QString& address) {
    QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
    Pane.Navigate(address);
    return finished.wait(20000) && finished.last().at(1).toBool();
  }

  void Click(QPoint place) {
    auto* target = Window.childAt(place);
    ASSERT_TRUE(target);
    QTest::mouseClick(target->focusProxy() ? target->focusProxy() : target, Qt::LeftButton, {}, place);
  }

  QTemporaryDir Folder;
  QWidget Window;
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
    asked << navigation.Address.fileName() + QString::number(static_cast<int>(navigation.Cause));
    if (!navigation.Text().contains("SELECTPRODUCT")) return true;
    PostTo(Pane, [&ran, text = navigation.Text()] { ran = text.section('/', -1); });
    return false;
  });
  Click({60, 88});
  EXPECT_TRUE(QTest::qWaitFor([&] { return !ran.isEmpty(); }));
  EXPECT_EQ(ran, "SELECTPRODUCT;ALB001");
  EXPECT_EQ(Pane.Address().fileName(), "START.de");

  QSignalSpy finished(&Pane, &TBrowserPane::NavigationFinished);
  Click({45, 128});
  EXPECT_TRUE(finished.wait(20000));
  EXPECT_EQ(Pane.Address().fileName(), "NEXT.de") << "a new window opens in the pane";
  const auto link = static_cast<int>(TNavigationCause::LinkClicked);
  EXPECT_EQ(asked,
            QStringList({QString("SELECTPRODUCT;ALB001%1").arg(link), QString("NEXT.de%1").arg(link)}));
}

TEST_F(BrowserPane, TellsOfPagesThatCannotBeOpenedAndOfTheirOwnRefresh) {
  QUrl failed;
  Pane.SetNavigateError([&](const QUrl& address) { failed = address; });
  EXPECT_FALSE(Open("http://127.0.0.1:9/nobody"));
  EXPECT_EQ(failed.port(), 9);

  Write("REFRESH.html",
        "<html><head><meta http-equiv='refresh' content='0; url=NEXT.de'></head><body></body></html>");
  std::vector<TNavigationCause> causes;
  Pane.SetBeforeNavigate([&](const TNavigation& navigation) {
    causes.push_back(navigation.Cause);
    return navigation.Cause != TNavigationCause::Redirect;
  });
  ASSERT_TRUE(Open(Folder.filePath("REFRESH.html")));
  EXPECT_TRUE(QTest::qWaitFor([&] { return causes.size() == 2; }));
  EXPECT_EQ(causes, (std::vector{TNavigationCause::Program, TNavigationCause::Redirect}));
}

TEST_F(BrowserPane, AnExceptionInTheEventCancelsAndIsReported) {
  ASSERT_TRUE(Open(Folder.filePath("START.de")));
  QTest::qWait(200);
  QString reported;
  const auto hook =
      SetExceptionHook([&](const std::exception_ptr& error) { reported = ExceptionText(error); });
  Pane.SetBeforeNavigate([](const TNavigation&) -> bool { throw std::runtime_error("handler"); });
  Click({60, 88});
  EXPECT_TRUE(QTest::qWaitFor([&] { return !reported.isEmpty(); }));
  SetExceptionHook(hook);
  EXPECT_EQ(reported, "handler");
  EXPECT_EQ(Pane.Address().fileName(), "START.de");
}

TEST_F(BrowserPane, KeepsKeysFromThePage) {
  Write("KEYS.de", "<html><body><input autofocus onkeydown='document.title += event.key'></body></html>");
  ASSERT_TRUE(Open(Folder.filePath("KEYS.de")));
  QTest::qWait(200);
  Pane.SetKeyFilter([](const QKeyEvent& event) { return event.key() == Qt::Key_F5; });
  auto* view = Pane.findChild<QWebEngineView*>();
  view->setFocus();
  for (const Qt::Key key : {Qt::Key_A, Qt::Key_F5, Qt::Key_B}) QTest::keyClick(view->focusProxy(), key);
  EXPECT_TRUE(QTest::qWaitFor([&] { return view->title().endsWith('b'); }));
  EXPECT_EQ(view->title(), "ab");
}
