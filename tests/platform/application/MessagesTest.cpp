#include "platform/application/Application.h"
#include "platform/application/BesideWindows.h"
#include "platform/application/Messages.h"
#include "support/Hand.h"
#include "support/Sanitizers.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QClipboard>
#include <QComboBox>
#include <QDialog>
#include <QEventLoop>
#include <QLineEdit>
#include <QPointer>
#include <QPushButton>
#include <QShortcut>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

#include <stdexcept>
#include <thread>

namespace {
/// Collects what reaches the hook instead of failing the test.
class THeard {
 public:
  THeard()
      : FOld(SetExceptionHook([this](const std::exception_ptr& error) { Texts << ExceptionText(error); })) {}
  ~THeard() { SetExceptionHook(FOld); }
  QStringList Texts;

 private:
  TApplication::TExceptionHook FOld;
};
}  // namespace

TEST(Application, HandsExceptionsOfHandlersToTheHookAndGoesOn) {
  const TThrowingThroughQt throwing;
  THeard heard;
  QPushButton button("x");
  int clicks = 0;
  QObject::connect(&button, &QPushButton::clicked, [&] {
    if (++clicks == 1) throw std::runtime_error("clicked");
  });
  PostTo(button, [] { throw std::runtime_error("posted"); });
  QTest::mouseClick(&button, Qt::LeftButton);
  QTest::mouseClick(&button, Qt::LeftButton);
  ProcessMessages();
  EXPECT_EQ(heard.Texts, QStringList({"clicked", "posted"}));
  EXPECT_EQ(clicks, 2);
}

TEST(Application, AFieldTakesNoLineEndsFromTheClipboard) {
  const std::pair<const char*, const char*> cases[] = {
      {"geheim\n", "geheim"},
      {"\r\n geheim \r\n", "geheim"},
      {"Urlaub\n  am Meer\r\n\r\n2024\n", "Urlaub am Meer 2024"},
      {" geheim ", " geheim "}};
  for (const auto& [copied, shown] : cases) {
    QLineEdit field;
    field.show();
    QSignalSpy edited(&field, &QLineEdit::textEdited);
    QGuiApplication::clipboard()->setText(copied);
    field.paste();
    EXPECT_EQ(field.text(), shown);
    EXPECT_EQ(edited.last().at(0).toString(), shown);
    field.setText("altes Buch");
    field.setSelection(0, 5);
    field.paste();
    QTest::keyClicks(&field, "!");
    EXPECT_EQ(field.text(), QString(shown) + "! Buch");
  }
}

TEST(Application, GuardsCallbacksOfOtherThreadsAndReportsInTheWindowThread) {
  THeard heard;
  std::thread([] { Guarded([] { throw 7; }); }).join();
  EXPECT_TRUE(heard.Texts.isEmpty());
  ProcessMessages();
  EXPECT_EQ(heard.Texts, QStringList("an exception of unknown kind"));
}

TEST(Application, TheSecondHalfOfADoubleClickWorksOnNothingThatTheFirstHasBroughtUp) {
  struct TControl : QWidget {
    using QWidget::QWidget;
    bool event(QEvent* event) override {
      const QEvent::Type type = event->type();
      if (type == QEvent::MouseButtonPress) Heard += 'p';
      if (type == QEvent::MouseButtonDblClick) Heard += 'd';
      if (type == QEvent::MouseButtonRelease) Heard += 'r';
      if (type == QEvent::MouseButtonRelease && WhenReleased) std::exchange(WhenReleased, {})();
      return QWidget::event(event);
    }
    QString Heard;
    std::function<void()> WhenReleased;
  };
  enum TChange { Nothing, HidesIt, DeletesIt };
  const struct {
    TChange Change;
    int Pause;
    const char* Next;
  } cases[] = {{Nothing, 100, ""}, {HidesIt, 100, ""}, {DeletesIt, 100, ""}, {HidesIt, 600, "pr"}};
  for (const auto& each : cases) {
    QWidget window;
    window.resize(100, 100);
    auto* next = new TControl(&window);
    QPointer first = new TControl(&window);
    for (TControl* control : {next, first.data()}) control->resize(window.size());
    first->WhenReleased = [&] {
      if (each.Change == HidesIt) first->hide();
      if (each.Change == DeletesIt) first->deleteLater();
    };
    window.show();
    Hand::Point(window, {50, 50});
    Hand::Click(window, {50, 50});
    for (int round = 0; round < 3; ++round) QTest::qWait(1);
    Hand::Rest(each.Pause);
    Hand::Click(window, {50, 50});
    ProcessMessages();
    EXPECT_EQ(next->Heard, each.Next) << each.Change;
    EXPECT_TRUE(each.Change != Nothing || first->Heard == "prdr") << qPrintable(first->Heard);
    Hand::Rest(600);
    Hand::Click(window, {50, 50});
    ProcessMessages();
    EXPECT_EQ((each.Change == Nothing ? first.data() : next)->Heard.right(2), "pr") << "a click of its own";
  }
}

TEST(Application, AClickThatOnlyClosesAListTakesNothingFromTheNextOne) {
  QWidget window;
  window.resize(200, 300);
  QComboBox list(&window);
  list.addItems({"1", "2"});
  QPushButton button("x", &window);
  button.move(0, 250);
  int clicks = 0;
  QObject::connect(&button, &QPushButton::clicked, [&] { ++clicks; });
  window.show();
  for (const int expected : {0, 1}) {
    if (expected == 0) list.showPopup();
    if (expected == 0) Hand::Point(button, {5, 5});
    Hand::Click(button, {5, 5});
    ProcessMessages();
    EXPECT_FALSE(list.view()->isVisible());
    EXPECT_EQ(clicks, expected);
  }
}

TEST(Messages, PostedWorkDiesWithItsWindow) {
  auto window = std::make_unique<QWidget>();
  bool ran = false;
  PostTo(*window, [&] { ran = true; });
  window.reset();
  ProcessMessages();
  EXPECT_FALSE(ran);
}

TEST(Messages, AWindowReleasedInsideAModalLoopOutlivesItsOwnHandler) {
  QPointer<QPushButton> button = new QPushButton("open");
  QPointer<QWidget> window = new QWidget;
  button->setParent(window);
  window->show();
  bool alive_after_loop = false;
  QObject::connect(button, &QPushButton::clicked, [&] {
    QEventLoop modal;
    QObject inner;
    PostTo(inner, [&] {
      ReleaseWindow(*window);
      EXPECT_FALSE(window->isVisible());
      PostTo(inner, [&] { modal.quit(); });
    });
    modal.exec();
    alive_after_loop = window && button;
  });
  QTest::mouseClick(button, Qt::LeftButton);
  EXPECT_TRUE(alive_after_loop);
  QTest::qWait(1);
  EXPECT_TRUE(window.isNull());
}

TEST(Messages, WorkBesideWindowsLetsThemPaintAndHandsItsFailureOver) {
  bool isPainted = false;
  QTimer::singleShot(0, [&] { isPainted = true; });
  WorkBesideWindows([&] {
    while (!isPainted) std::this_thread::yield();
  });
  EXPECT_THROW(WorkBesideWindows([] { throw std::runtime_error("full"); }), std::runtime_error);
}

TEST(Messages, AClickThatWaitedIsDoneWithoutWaitingForMoreInput) {
  QPushButton button("x");
  int clicks = 0;
  QObject::connect(&button, &QPushButton::clicked, [&] { ++clicks; });
  button.show();
  Hand::Point(button, {5, 5});
  ProcessMessages();
  const std::function<void()> waits[] = {ProcessMessagesWithoutInput, [] { WorkBesideWindows([] {}); }};
  for (const auto& wait : waits) {
    clicks = 0;
    Hand::Click(button, {5, 5});
    wait();
    EXPECT_EQ(clicks, 0);
    ASSERT_TRUE(WaitUntil([&] { return clicks == 1; }));
  }
}

TEST(Messages, WhatCameDuringAWaitIsForgottenAndWhatComesLaterIsNot) {
  QWidget window;
  QLineEdit edit(&window);
  QPushButton held("held", &window), button("x", &window);
  for (QPushButton* each : {&held, &button}) each->setFocusPolicy(Qt::NoFocus);
  held.move(0, 40);
  button.move(0, 80);
  window.resize(200, 120);
  int clicks = 0, saved = 0;
  QObject::connect(&button, &QPushButton::clicked, [&] { ++clicks; });
  QObject::connect(new QShortcut(QKeySequence("Ctrl+S"), &window), &QShortcut::activated, [&] { ++saved; });
  window.show();
  QApplication::setActiveWindow(&window);
  edit.setFocus();
  const auto useAll = [&] {
    Hand::Point(button, {5, 5});
    Hand::Click(button, {5, 5});
    Hand::Key(window, Qt::Key_A, "a");
    Hand::Key(window, Qt::CTRL | Qt::Key_S);
  };

  Hand::Point(held, {5, 5});
  Hand::Mouse(held, {5, 5}, QEvent::MouseButtonPress, Qt::LeftButton, Qt::LeftButton);
  ProcessMessages();
  EXPECT_TRUE(held.isDown());
  Hand::Mouse(held, {5, 5}, QEvent::MouseButtonRelease, Qt::LeftButton, {});
  useAll();
  PostTo(window, [&] {
    ForgetInput();
    // Others go on waiting, or ask something, before the input is looked at.
    for (int round = 0; round < 9; ++round) ProcessMessagesWithoutInput();
    QEventLoop question;
    QTimer::singleShot(20, &question, &QEventLoop::quit);
    question.exec();
  });
  QTest::qWait(40);
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(saved, 0);
  EXPECT_EQ(edit.text(), "");
  EXPECT_FALSE(held.isDown());

  // A long job may look at the input only now and then.
  ForgetInput();
  for (int round = 0; round < 4; ++round) {
    ProcessMessagesWithoutInput();
    ProcessMessages();
  }
  useAll();
  ProcessMessages();
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(saved, 1);
  EXPECT_EQ(edit.text(), "a");
}
