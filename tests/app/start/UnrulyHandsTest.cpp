// A longer run, best under the sanitizers: UNRULY_SEED=7 UNRULY_GESTURES=5000 app_start_test
// --gtest_filter='Unruly*'. It names every gesture then.
#include "UnrulyHands.h"
#include "WholeProgramFixture.h"
#include "app/start/Program.h"
#include "basket/model/Basket.h"
#include "foundation/config/Settings.h"
#include "platform/application/Application.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/MainWindow.h"
#include "projects/files/EditorParams.h"
#include "shell/state/ErrorHandler.h"
#include "shell/state/MainApp.h"
#include "support/Shots.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <QTimer>

#include <iostream>

namespace {

class Unruly : public TWholeProgramFixture {
 protected:
  Unruly() {
    // Nothing opens a browser, and what is saved at home stays in the test's folder.
    qputenv("PATH", "/nowhere");
    qputenv("HOME", QFile::encodeName(Folder.path()));
    WriteFileSafely(Folder.filePath("broken.jpg"), "no picture");
    Hands.emplace(qEnvironmentVariableIntValue("UNRULY_SEED"),
                  Photos + QStringList(Folder.filePath("broken.jpg")));
    Hands->OnGesture = [this](const QString& gesture) {
      if (IsLongRun) std::cerr << gesture.toStdString() << '\n';
      LastGestures << gesture;
      if (LastGestures.size() > 12) LastGestures.removeFirst();
    };
  }
  ~Unruly() override {
    qputenv("PATH", OldPath);
    qputenv("HOME", OldHome);
  }

  /// Runs the program, and calls `act` again and again in whichever event loop is running.
  void RunProgram(const std::function<void()>& act) {
    QObject clock;
    bool isListening = false;
    const std::function<void()> tick = [&] {
      // A timer rests while its own event lasts.
      QTimer::singleShot(Pause, &clock, tick);
      if (Patience.hasExpired()) GiveUp();
      if (!MainWindow() || !MainWindow()->isVisible()) return;
      if (!std::exchange(isListening, true)) Begin();
      act();
    };
    tick();
    EXPECT_EQ(TProgram({"/anywhere/VelmoraApp", "start"}).Run(), 0);
  }

  void Begin() {
    SetExceptionHook([this](const std::exception_ptr& failure) {
      try {
        std::rethrow_exception(failure);
      } catch (const std::exception& error) {
        ADD_FAILURE() << qPrintable(ExceptionsAsText(error) + "\nafter\n" + LastGestures.join('\n'));
      }
    });
    TCustomer& customer = MainApp.GetContainer()->GetBasket().GetCustomer();
    TAddress& address = customer.GetBillingAddress();
    address.SetTitle("Frau");
    address.SetFirstname("Anna");
    address.SetLastname("Berger");
    address.SetStreet("Lindenweg");
    address.SetStreetnumber("4");
    address.SetZip("10117");
    address.SetCity("Berlin");
    customer.SetEmail("anna@example.org");
  }

  /// Whatever loop the program is stuck in would not end for a failure.
  [[noreturn]] void GiveUp() const {
    QWidget* modal = QApplication::activeModalWidget();
    if (QWidget* window = modal ? modal : MainWindow()) SaveShot(*window, "unruly-locked");
    std::cerr << "The program takes no more input after\n" << LastGestures.join('\n').toStdString() << '\n';
    std::abort();
  }

  /// One step on the way back to the start screen, as a customer takes it; true when it is reached.
  bool LeaveWindows() {
    IApplicationController& controller = *MainApp.GetController();
    if (Hands->DismissWindow()) return false;
    if (controller.GetActiveModule() != controller.GetMainModule()) {
      Hands->RequestClose();
      return false;
    }
    return MainWindow()->isEnabled() && !QApplication::overrideCursor() &&
           QThread::currentThread()->loopLevel() == 1;
  }

  static constexpr std::chrono::minutes LongestWait{3};
  const bool IsLongRun = qEnvironmentVariableIsSet("UNRULY_GESTURES");
  const std::chrono::milliseconds Pause{IsLongRun ? 15 : 5};
  const QByteArray OldPath = qgetenv("PATH"), OldHome = qgetenv("HOME");
  std::optional<TUnrulyHands> Hands;
  QStringList LastGestures;
  QDeadlineTimer Patience{LongestWait};
};

TEST_F(Unruly, HandsNeitherBreakNorLockTheProgramAndEveryProjectOpensAfterwards) {
  int gestures = IsLongRun ? qEnvironmentVariableIntValue("UNRULY_GESTURES") : 600;
  // They may also end it.
  while (gestures > 0)
    RunProgram([&] {
      if (gestures > 0 && Hands->MakeGesture()) {
        --gestures;
        Patience.setRemainingTime(LongestWait);
      } else if (gestures == 0 && LeaveWindows()) {
        QCoreApplication::exit();
      }
    });

  std::optional<QStringList> unopened;
  bool isOpening = false;
  RunProgram([&] {
    if (isOpening) return void(Hands->DismissWindow());
    if (!LeaveWindows()) return;
    const QString folder = MainApp.GetContainer()->GetSettings().GetProjectsPath();
    if (!unopened) unopened = ListFiles(folder, "*.prj");
    if (unopened->isEmpty()) return QCoreApplication::exit();
    const QString file = folder + unopened->takeFirst();
    Hands->OnGesture("open " + file);
    Patience.setRemainingTime(LongestWait);
    isOpening = true;
    MainApp.GetController()->ExecuteOnTop("CREATIVEEDITOR", FileNameParam(file));
    EXPECT_TRUE(MainApp.GetController()->IsActionActive("CREATIVEEDITOR")) << qPrintable(file);
    isOpening = false;
  });
}

}  // namespace
