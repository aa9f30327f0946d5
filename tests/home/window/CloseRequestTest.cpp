#include "MainWindowFixture.h"
#include "basket/model/Basket.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/dialogs/UiServices.h"
#include "shell/modules/EditorForm.h"
#include "shell/modules/IPhotoChoice.h"
#include "shell/modules/IStopRequest.h"
#include "support/Hand.h"
#include "support/Logout.h"
#include "support/WaitUntil.h"

#include <QLibrary>
#include <QPushButton>
#include <QTimer>

#include <csignal>
#include <iostream>
#include <optional>
#include <thread>

namespace {

struct TPageEditor : TForm, IPageEditorForm {
  using TForm::TForm;
  bool IsBusy() const override { return Busy; }
  bool IsModified() const override { return Modified || IsLookSaved; }
  bool HasUnsavedWork() const override { return Modified; }
  bool SaveProject() override { return Done << "saved", CanSave; }
  void KeepWork() override { Done << "kept", std::cerr << "kept"; }
  bool RefuseChanges() override { return Done << "refused", CanSave; }
  void Undo() override { Done << "undone"; }
  void Redo() override { Done << "redone"; }
  void StopPageUpdates() override { Done << "stopped"; }
  static inline bool Busy, Modified, IsLookSaved, CanSave = true;
  static inline QStringList Done;
};

struct TPrintsEditor : TForm, IPrintsEditorForm {
  using TForm::TForm;
  bool IsBusy() const override { return false; }
  QString GetProjectFileName() const override { return FileName; }
  bool HasPrints() const override { return Prints; }
  static inline QString FileName;
  static inline bool Prints;
};

/// An order on its way.
struct TTransfer : TNonModalPresenter, IStopRequest {
  using TNonModalPresenter::TNonModalPresenter;
  bool RequestStop() override { return IsStopped = true; }
  static inline bool IsStopped;
};

struct TAssistant : TNonModalPresenter, IPhotoChoice {
  using TNonModalPresenter::TNonModalPresenter;
  bool HasChosenPhotos() const override { return HasPhotos; }
  static inline bool HasPhotos;
};

template <class TModule>
struct TModuleBuilder : TNonModalAdapterBuilder {
  explicit TModuleBuilder(const char* name) : TNonModalAdapterBuilder(name, FormClass<TForm>()) {}
  std::shared_ptr<IApplicationModule> Build() override {
    return std::make_shared<TModule>(GetActionName(), GetFormClass(), TFormVariable());
  }
};

class CloseRequest : public TMainWindowFixture {
 protected:
  CloseRequest() {
    CreateFolder(Projects);
    Parts.Settings().SetProjectsPath(Projects);
  }

  bool Close(TConfirmationType first = ctAbort, TConfirmationType second = ctAbort) {
    User->Asked.clear();
    User->Answers = {first, second};
    return static_cast<TfrmMain*>(MainWindow())->CloseForm();
  }
  /// As the desktop ends the session after its question. Whether the program has ended then.
  static bool EndSession() {
    qApp->installEventFilter(MainWindow());  // as the window does when it is asked
    PostTo(*qApp, [] {
      QCoreApplication::exit(1);  // unless the program itself ends now
      QEvent end(QEvent::Quit);
      QCoreApplication::sendEvent(qApp, &end);
    });
    const bool hasEnded = QCoreApplication::exec() == 0;
    qApp->removeEventFilter(MainWindow());
    return hasEnded;
  }
  void AddProject(const QString& name) const {
    QDir().mkpath(Projects + name);
    WriteFileSafely(Projects + name + ".prj", QByteArray("<project product='PHO' article='PHO000001'/>"));
    WriteFileSafely(Projects + name + "/photo.jpg", QByteArray("x"));
  }

  const QString Projects = Folder.path() + "/Projects/";
  const QString Leave = "Wollen Sie wirklich beenden?", Save = "Möchten Sie die Änderungen speichern?";
};

}  // namespace

TEST_F(CloseRequest, EndsTheProgramOnlyWithTwoAnswers) {
  Open();
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  const QString keep =
      "Es befinden sich noch Produkte im Warenkorb.\rWollen Sie den aktuellen Warenkorb speichern?";
  const struct {
    bool HasProjects;
    TConfirmationType First, Second;
    bool Ends;
    int Questions, Left;
  } cases[] = {
      {false, ctNo, ctAbort, false, 1, 0}, {false, ctAbort, ctAbort, false, 1, 0},
      {true, ctYes, ctAbort, false, 2, 1}, {true, ctNo, ctAbort, false, 1, 1},
      {true, ctYes, ctYes, true, 2, 1},    {true, ctYes, ctNo, true, 2, 0},
      {false, ctYes, ctAbort, true, 1, 0},
  };
  for (const auto& [hasProjects, first, second, ends, questions, left] : cases) {
    SCOPED_TRACE(std::to_string(hasProjects) + std::to_string(first) + std::to_string(second));
    basket.ClearProjectReferences();
    if (hasProjects) basket.AddProjectFile("PHO1.prj", 1);
    Events->Added.clear();
    EXPECT_EQ(Close(first, second), ends);
    EXPECT_EQ(User->Asked, QStringList({Leave, keep}).mid(0, questions));
    EXPECT_EQ(basket.GetProjectReferencesCount(), left);
    EXPECT_EQ(Events->Added,
              ends ? QStringList({"global.titlebar.executeAction|action=close|module=MAIN", "session.end"})
                   : QStringList("global.titlebar.executeAction|action=close|module=MAIN"));
    MainWindow()->show();
  }
}

TEST_F(CloseRequest, DuringAWaitIsForgotten) {
  Open();
  ForgetInput();
  EXPECT_FALSE(Close(ctYes));
  EXPECT_EQ(User->Asked, QStringList());
  EXPECT_TRUE(WaitUntil([&] { return Close(ctYes); }));
}

TEST_F(CloseRequest, LeavesAnEditorFirst) {
  for (const char* module : {"CREATIVEEDITOR", "PHOTOWALLEDITOR", "LASEREDITOR"})
    Add(TNonModalAdapterBuilder(module, FormClass<TPageEditor>()));
  Open();
  const struct {
    const char* Module;
    bool Busy, Modified;
    TConfirmationType Answer;
    bool IsLeft;
    QStringList Done;
  } cases[] = {
      {"CREATIVEEDITOR", true, true, ctYes, false, {}},
      {"CREATIVEEDITOR", false, false, ctAbort, true, {"stopped"}},
      {"PHOTOWALLEDITOR", false, true, ctYes, true, {"saved", "stopped"}},
      {"LASEREDITOR", false, true, ctNo, true, {"refused", "stopped"}},
      {"CREATIVEEDITOR", false, true, ctAbort, false, {}},  // closing the question loses no work
  };
  for (const auto& [module, busy, modified, answer, isLeft, done] : cases) {
    SCOPED_TRACE(module);
    Parts.Controller->ExecuteOnTop(module);
    TPageEditor::Busy = busy;
    const TBusyFlag looked(TPageEditor::IsLookSaved, modified);
    TPageEditor::Done.clear();
    EXPECT_FALSE(Close(answer));
    EXPECT_EQ(User->Asked, modified && !busy ? QStringList(Save) : QStringList());
    EXPECT_EQ(TPageEditor::Done, done);
    EXPECT_EQ(Parts.Controller->IsActionActive(module), !isLeft);
    EXPECT_EQ(Control<QWidget>("MAIN").isVisible(), isLeft);
    if (!isLeft) Parts.Controller->Back();
  }
}

TEST_F(CloseRequest, DeletesOnlyEmptyPrintsThatNobodyHasOrdered) {
  Add(TNonModalAdapterBuilder("POSTEREDITOR", FormClass<TPrintsEditor>()));
  Open();
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  const struct {
    const char *InBasket, *FileName;
    bool HasPrints, Stays;
  } cases[] = {
      {"", "PHO1.prj", false, true},         {"PHO2.prj", "PHO1.prj", true, true},
      {"PHO1.prj", "PHO1.prj", false, true}, {"PHO2.prj", "PHO1.prj", false, false},
      {"PHO2.prj", "", false, true},         {"PHO2.prj", "../PHO1.prj", false, true},
      {"PHO2.prj", "..prj", false, true},
  };
  for (const auto& [inBasket, fileName, hasPrints, stays] : cases) {
    SCOPED_TRACE(std::string(inBasket) + ' ' + fileName);
    AddProject("PHO1");
    basket.ClearProjectReferences();
    if (*inBasket) basket.AddProjectFile(inBasket, 1);
    TPrintsEditor::FileName = fileName;
    TPrintsEditor::Prints = hasPrints;
    Parts.Controller->ExecuteOnTop("POSTEREDITOR");
    EXPECT_FALSE(Close());
    EXPECT_FALSE(Parts.Controller->IsActionActive("POSTEREDITOR"));
    EXPECT_EQ(FileExists(Projects + "PHO1.prj"), stays);
    EXPECT_EQ(FileExists(Projects + "PHO1/photo.jpg"), stays);
  }
}

TEST_F(CloseRequest, LeavesBasketAndPaymentOneStepAtATime) {
  for (const char* module : {"SHOPPINGBASKET", "EXTERNALPAYMENT"})
    Add(TNonModalAdapterBuilder(module, FormClass<TForm>()));
  Open();
  for (const char* module : {"SHOPPINGBASKET", "EXTERNALPAYMENT"}) Parts.Controller->ExecuteOnTop(module);
  EXPECT_FALSE(Close());
  EXPECT_FALSE(Parts.Controller->IsActionActive("EXTERNALPAYMENT"));
  EXPECT_TRUE(Parts.Controller->IsActionActive("SHOPPINGBASKET"));
  EXPECT_FALSE(Close());
  EXPECT_FALSE(Parts.Controller->IsActionActive("SHOPPINGBASKET"));
  EXPECT_EQ(User->Asked, QStringList());
}

TEST_F(CloseRequest, StaysInAnEditorThatCannotSave) {
  Add(TNonModalAdapterBuilder("CREATIVEEDITOR", FormClass<TPageEditor>()));
  Open();
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR");
  TPageEditor::Busy = false;
  const TBusyFlag modified(TPageEditor::Modified), full(TPageEditor::CanSave, false);
  EXPECT_FALSE(Close(ctYes));
  EXPECT_TRUE(Parts.Controller->IsActionActive("CREATIVEEDITOR"));
}

TEST_F(CloseRequest, TheEndOfTheSessionAsksOnlyAboutUnsavedWorkAndLeavesNothing) {
  Add(TNonModalAdapterBuilder("CREATIVEEDITOR", FormClass<TPageEditor>()));
  TfrmMain& window = Open();
  TCloseRequest request(window);
  EXPECT_TRUE(request.MaySessionEnd([] { return true; }));
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR");
  const struct {
    const char* Name;
    bool Modified, Busy, HasDialog, MayAsk, CanSave;
    TConfirmationType Answer;
    bool MayEnd, IsAsked, Ends;
    QStringList Done;
  } cases[] = {
      {"nothing to save", false, true, true, true, true, ctAbort, true, false, true, {}},
      {"yes, and then changed again", true, false, false, true, true, ctYes, true, true, false, {"saved"}},
      {"yes, but the disk is full", true, false, false, true, false, ctYes, false, true, false, {"saved"}},
      {"no", true, false, false, true, true, ctNo, true, true, true, {"refused"}},
      {"no, but that fails", true, false, false, true, false, ctNo, false, true, false, {"refused"}},
      {"the question's cross", true, false, false, true, true, ctAbort, false, true, false, {}},
      {"no question allowed", true, false, false, false, true, ctAbort, true, false, false, {}},
      {"busy", true, true, false, true, true, ctYes, false, false, false, {}},
      {"another question is open", true, false, true, true, true, ctYes, false, false, false, {}}};
  for (const auto& [name, modified, busy, hasDialog, mayAsk, canSave, answer, mayEnd, isAsked, ends, done] :
       cases) {
    SCOPED_TRACE(name);
    const TBusyFlag a(TPageEditor::Modified, modified), b(TPageEditor::Busy, busy),
        c(TPageEditor::CanSave, canSave);
    QDialog dialog(&window);
    if (hasDialog) dialog.open();
    TPageEditor::Done.clear();
    User->Asked.clear();
    User->Answers = {answer};
    EXPECT_EQ(request.MaySessionEnd([mayAsk = mayAsk] { return mayAsk; }), mayEnd);
    EXPECT_EQ(request.EndWithSession(), ends);
    EXPECT_TRUE(request.KeepWork());
    EXPECT_EQ(TPageEditor::Done.removeAll("kept") == 1, !ends) << "what was refused is not kept";
    request.ForgetRefusal();
    EXPECT_EQ(request.EndWithSession(), !modified) << "he has gone on working after his answer";
    EXPECT_EQ(User->Asked, isAsked ? QStringList(Save) : QStringList());
    EXPECT_EQ(TPageEditor::Done, done);
    EXPECT_TRUE(Parts.Controller->IsActionActive("CREATIVEEDITOR"));
  }
  {
    const TBusyFlag looked(TPageEditor::IsLookSaved);
    EXPECT_TRUE(request.MaySessionEnd([] { return true; })) << "nothing would be lost";
  }
  const TBusyFlag modified(TPageEditor::Modified);
  const TPleaseWait wait(&window);
  User->Asked.clear();
  EXPECT_FALSE(request.MaySessionEnd([] { return true; }));
  EXPECT_TRUE(User->Asked.isEmpty()) << "pages change below the wait window";
}

TEST_F(CloseRequest, ASystemThatEndsTheProgramUnaskedTakesNoWork) {
  Add(TNonModalAdapterBuilder("CREATIVEEDITOR", FormClass<TPageEditor>()));
  Open();
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR");
  const TBusyFlag modified(TPageEditor::Modified);
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto endWhilePagesChange = [] {
    std::optional<TPleaseWait> wait(std::in_place);
    QTimer::singleShot(300, [&wait] {
      std::cerr << "changed, ";
      wait.reset();
    });
    std::raise(SIGTERM);
    std::raise(SIGTERM);
    QCoreApplication::exec();
  };
  EXPECT_EXIT(endWhilePagesChange(), testing::KilledBySignal(SIGTERM), "changed, kept");
  EXPECT_EXIT((qWarning("The X11 connection broke (error 1)."), std::_Exit(1)), testing::ExitedWithCode(1),
              "kept")
      << "Qt ends the program so when the screen's server has gone first";
  const auto lose = [](const char* library, const char* function) {
    using THandler = int (*)(void*);
    const auto set = reinterpret_cast<THandler (*)(THandler)>(QLibrary::resolve(library, 6, function));
    set(nullptr)(nullptr);  // it gives back the one that was there
  };
  EXPECT_EXIT(lose("X11", "XSetIOErrorHandler"), testing::ExitedWithCode(1), "kept")
      << "where GTK, which says nothing, hears of that before Qt";
  const auto loseManagerWhilePagesChange = [&] {
    std::optional<TPleaseWait> wait(std::in_place);
    QTimer::singleShot(300, [&wait] { wait.reset(); });
    lose("ICE", "IceSetIOErrorHandler");
    QCoreApplication::exec();
  };
  EXPECT_EXIT(loseManagerWhilePagesChange(), testing::KilledBySignal(SIGTERM), "kept")
      << "GNOME ends its session manager first when a question stays unanswered";
  const auto saidByAnotherThread = [] {
    std::thread([] { qWarning("The X11 connection broke: I/O error (code 1)"); }).join();
    std::_Exit(1);
  };
  EXPECT_EXIT(saidByAnotherThread(), testing::ExitedWithCode(1), "\\)\\s*$")
      << "which may not read the pages";
}

TEST_F(CloseRequest, TheEndOfTheSessionAsksBeforeChosenPhotosAreLost) {
  Add(TModuleBuilder<TAssistant>("BOOKASSISTANT"));
  TfrmMain& window = Open();
  TCloseRequest request(window);
  Parts.Controller->ExecuteOnTop("BOOKASSISTANT");
  const struct {
    const char* Name;
    bool HasPhotos, IsWaiting, MayAsk;
    TConfirmationType Answer;
    bool IsAsked, MayEnd;
  } cases[] = {{"yes", true, false, true, ctYes, true, true},
               {"no", true, false, true, ctNo, true, false},
               {"the question's cross", true, false, true, ctAbort, true, false},
               {"the desktop comes again", true, false, false, ctNo, false, true},
               {"no photos yet", false, false, true, ctNo, false, true},
               {"the first are being read", false, true, true, ctYes, false, false},
               {"the book is being made", true, true, true, ctYes, false, false}};
  for (const auto& [name, hasPhotos, isWaiting, mayAsk, answer, isAsked, mayEnd] : cases) {
    SCOPED_TRACE(name);
    TAssistant::HasPhotos = hasPhotos;
    TWaitForm wait(&window);
    if (isWaiting) wait.open();
    User->Asked.clear();
    User->Answers = {answer};
    EXPECT_EQ(request.MaySessionEnd([mayAsk = mayAsk] { return mayAsk; }), mayEnd);
    EXPECT_EQ(User->Asked, isAsked ? QStringList(Leave) : QStringList());
    EXPECT_TRUE(Parts.Controller->IsActionActive("BOOKASSISTANT"));
  }
}

TEST_F(CloseRequest, TheProgramEndsWithTheSessionUnasked) {
  Add(TNonModalAdapterBuilder("CREATIVEEDITOR", FormClass<TPageEditor>()));
  Add(TModuleBuilder<TTransfer>("ONLINETRANSFER"));
  Open();
  MainApp.GetContainer()->GetBasket().AddProjectFile("PHO1.prj", 1);
  EXPECT_TRUE(EndSession()) << "from the start screen";
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR");
  {
    const TBusyFlag looked(TPageEditor::IsLookSaved);
    EXPECT_TRUE(EndSession()) << "after a look at the preview, which has saved the work";
  }
  {
    const TBusyFlag modified(TPageEditor::Modified);
    EXPECT_FALSE(EndSession()) << "work would be lost";
  }
  {
    const TPleaseWait wait(MainWindow());
    EXPECT_FALSE(EndSession()) << "pages are about to change";
  }
  EXPECT_TRUE(Parts.Controller->IsActionActive("CREATIVEEDITOR"));
  Parts.Controller->ExecuteOnTop("ONLINETRANSFER");
  TTransfer::IsStopped = false;
  EXPECT_FALSE(MaySessionEnd(true)) << "an order is on its way";
  EXPECT_FALSE(TTransfer::IsStopped);
  EXPECT_FALSE(EndSession()) << "the desktop does not care";
  EXPECT_TRUE(TTransfer::IsStopped);
  EXPECT_EQ(User->Asked, QStringList());
}

TEST_F(CloseRequest, RefusedWorkKeepsTheDesktopWaitingOnlyWhenItHasGoneOn) {
  Add(TNonModalAdapterBuilder("CREATIVEEDITOR", FormClass<TPageEditor>()));
  const TfrmMain& window = Open();
  MainApp.SetUIServices(std::make_shared<TUIServices>());
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR");
  const TBusyFlag modified(TPageEditor::Modified);
  QPoint place;  // of "Nein", on the screen
  const auto click = [&] { Hand::Click(window, window.mapFromGlobal(place)); };
  const struct {
    const char* Name;
    std::function<void()> Act;
    bool Ends;
  } cases[] = {{"nothing follows", [] {}, true},
               {"the desktop comes again, as some do", [] { EXPECT_TRUE(MaySessionEnd(false)); }, true},
               {"a double click", click, true},
               {"a later click", [&] { Hand::Rest(2000), click(); }, false},
               {"a key", [&] { Hand::Key(window, Qt::Key_Delete); }, false},
               {"a shortcut", [&] { Hand::Key(window, Qt::CTRL | Qt::Key_Z); }, false}};
  for (const auto& [name, act, ends] : cases) {
    SCOPED_TRACE(name);
    WhenShown<TfrmMsgDlg>([&](TfrmMsgDlg& question) {
      const QPushButton& no = *question.Buttons.btnNo;
      place = no.mapToGlobal(no.rect().center());
      Hand::Point(question, question.mapFromGlobal(place));
      Hand::Click(question, question.mapFromGlobal(place));
    });
    EXPECT_TRUE(MaySessionEnd(true));
    act();
    for (int round = 0; round < 4; ++round) ProcessMessages();
    EXPECT_EQ(EndSession(), ends);
  }
}

TEST_F(CloseRequest, TheKeysForUndoAndRedoReachAnOpenEditorOnce) {
  Add(TNonModalAdapterBuilder("CREATIVEEDITOR", FormClass<TPageEditor>()));
  TfrmMain& window = Open();
  window.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
  TPageEditor::Done.clear();
  QTest::keyClick(&window, Qt::Key_Z, Qt::ControlModifier);
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR");
  QTest::keyClick(&window, Qt::Key_Z, Qt::ControlModifier);
  QTest::keyClick(&window, Qt::Key_Y, Qt::ControlModifier);
  EXPECT_EQ(TPageEditor::Done, (QStringList{"undone", "redone"}));
}
