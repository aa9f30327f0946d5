#include "platform/application/Application.h"
#include "platform/application/BesideWindows.h"
#include "platform/application/Messages.h"
#include "support/Sanitizers.h"

#include <gtest/gtest.h>

#include <QDialog>
#include <QEventLoop>
#include <QPointer>
#include <QPushButton>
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

TEST(Application, GuardsCallbacksOfOtherThreadsAndReportsInTheWindowThread) {
  THeard heard;
  std::thread([] { Guarded([] { throw 7; }); }).join();
  EXPECT_TRUE(heard.Texts.isEmpty());
  ProcessMessages();
  EXPECT_EQ(heard.Texts, QStringList("an exception of unknown kind"));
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
