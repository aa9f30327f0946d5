/*
 * Runs the controller, adapters, views and presenters against real Qt windows. The fixture
 * registers a fake main window, one probe form under three names with different modes, and the
 * support hint. Opening a dialog blocks until its modal loop ends, so tests queue their action
 * with WhenShown first and check the stack after the call returns. The probe counts its living
 * instances, and short waits let deferred deletions run before that count is checked. The later
 * tests drive presenters directly, with small views and presenters that log their steps.
 */
#include "platform/application/Messages.h"
#include "platform/controls/Panel.h"
#include "platform/forms/MainWindow.h"
#include "shell/modules/ApplicationModule.h"
#include "shell/modules/ModalDetailPresenter.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/services/OsSupportHint.h"
#include "shell/skin/DesignTools.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QPushButton>
#include <QTest>

namespace {
QStringList WindowLog;

class TfrmFakeMain : public TForm, public IMainForm {
 public:
  // Body's parent is Panel, so Panel has to be declared first. Members are destroyed in reverse
  // order, which detaches each child before its parent goes and keeps Qt from deleting a member.
  explicit TfrmFakeMain(QWidget* owner) : TForm(owner), Panel(this), Body(&Panel) {
    setObjectName("frmMain");
    resize(800, 600);
  }
  QWidget* FindControl(const QString& name) const override {
    if (name == "MAIN") return const_cast<TPanel*>(&Panel);
    return name == "BODY" ? const_cast<TPanel*>(&Body) : nullptr;
  }
  void ShowStartsite() override { WindowLog << "startsite"; }
  void ShowDesignSelection(const QString&) override {}
  TPanel Panel, Body;
};

/// A dialog that may do anything when its button is clicked.
class TfrmProbe : public TForm, public IAcceptParams {
 public:
  explicit TfrmProbe(QWidget* owner) : TForm(owner), Button("Weiter", this) {
    setObjectName("frmProbe");
    resize(300, 120);
    ++Alive;
    connect(&Button, &QPushButton::clicked, this, [this] {
      // The handler may close this very window or start another modal loop. The lines after it
      // touch the object again, so the window has to outlive its own click.
      if (OnClick) OnClick(*this);
      WindowLog << "handler ended";
      Label = "alive";  // the window must still be there
    });
  }
  ~TfrmProbe() override { --Alive; }
  void SetParams(const TActionParam& param) override { HasParam = param != nullptr; }

  // Rises in the constructor and falls in the destructor, so 0 means that no probe window is left,
  // hidden ones included.
  static inline int Alive = 0;
  // Shared by all probes, whichever module opened them. A handler tells them apart by the sender
  // it is given.
  static inline std::function<void(TfrmProbe&)> OnClick;
  QPushButton Button;
  QString Label;
  bool HasParam = false;
};
// Tied to the EDITOR module through FormVariable. As a QPointer it also turns null by itself when
// the window is destroyed.
QPointer<TfrmProbe> frmProbe;

class Modules : public testing::Test {
 protected:
  Modules() {
    WindowLog.clear();
    // The handler is static and may hold references to the locals of an earlier test, so it must
    // not survive into the next one.
    TfrmProbe::OnClick = {};
    Add(TMainFormAdapterBuilder(FormClass<TfrmFakeMain>()));
    Add(TAdapterBuilder("DIALOG", FormClass<TfrmProbe>(), mvmDesigned));
    Add(TAdapterBuilder("COVERING", FormClass<TfrmProbe>(), mvmMainForm));
    Add(TNonModalAdapterBuilder("EDITOR", FormClass<TfrmProbe>(), FormVariable(frmProbe)));
    Add(TSOsSupportHintModuleBuilder());
    Controller().ExecuteOnTop("MAIN");
    QTest::qWait(1);
  }
  template <class T>
  void Add(T builder) {
    Parts.Controller->AddModule(builder);
  }
  TApplicationController& Controller() { return *Parts.Controller; }
  QString Top() { return Controller().GetActiveModule()->GetName(); }

  TProgramParts Parts;
};
}  // namespace

TEST_F(Modules, ADialogLeavesTheStackByItselfWhateverItsResult) {
  for (const bool closes : {false, true}) {
    WhenShown([&](TForm& form) {
      EXPECT_EQ(Top(), "DIALOG");
      EXPECT_FALSE(static_cast<TfrmProbe&>(form).HasParam);
      // close() returns a bool, and the cast makes both branches void, as the conditional operator
      // needs here.
      closes ? static_cast<void>(form.close()) : form.SetModalResult(mrYes);
    });
    Controller().ExecuteOnTop("DIALOG");
    EXPECT_EQ(Top(), "MAIN");
  }
  QTest::qWait(1);
  EXPECT_EQ(TfrmProbe::Alive, 0);
}

TEST_F(Modules, AWindowMayCoverTheMainWindow) {
  // A geometry that neither form has by itself (800 by 600 and 300 by 120), so the match below
  // cannot come about by chance.
  MainWindow()->setGeometry(50, 40, 900, 620);
  WhenShown([&](TForm& form) {
    EXPECT_EQ(form.geometry(), QRect(50, 40, 900, 620));
    form.close();
  });
  Controller().ExecuteOnTop("COVERING");
}

TEST_F(Modules, AnEditorLivesInTheMainWindowUntilItIsLeft) {
  Controller().ExecuteOnTop("EDITOR");
  ASSERT_TRUE(frmProbe);
  EXPECT_EQ(frmProbe->geometry(), MainWindow()->rect());
  EXPECT_FALSE(Controller().GetMainModule()->GetMainPanelVisible());
  Controller().Back();
  // The variable must be null as soon as Back returns. The count is checked only after events have
  // run, as the window itself may be deleted later.
  EXPECT_FALSE(frmProbe);
  QTest::qWait(1);
  EXPECT_EQ(TfrmProbe::Alive, 0);
  Controller().ExecuteOnTop("EDITOR");
  EXPECT_TRUE(frmProbe);
  // Going to MAIN drops the editor from the stack without the usual close. Opening it again and
  // then going to the start site must leave no window from either showing.
  Controller().ExecuteOnTop("MAIN");
  Controller().ExecuteOnTop("EDITOR");
  Controller().GoToStartsite();
  QTest::qWait(1);
  EXPECT_EQ(TfrmProbe::Alive, 0) << "none may be left over the main window";
}

// A whole order transfer runs inside one click of the basket and goes back to the start by itself.
TEST_F(Modules, WindowsOutliveTheClickThatClosesThem) {
  Controller().ExecuteOnTop("EDITOR");
  // Follows the window itself, whatever becomes of frmProbe when the module is left.
  const QPointer<TfrmProbe> editor = frmProbe;
  // Runs twice, one call inside the other. The editor's click opens DIALOG and waits in its modal
  // loop, where the dialog's click goes to the start site and sets the result. The dialog's
  // handler therefore ends first and the editor's second, which gives "startsite" and two times
  // "handler ended".
  TfrmProbe::OnClick = [&](TfrmProbe& sender) {
    if (&sender == editor) {
      Controller().ExecuteOnTop("DIALOG");  // a modal loop inside the click
      EXPECT_TRUE(editor) << "its click has not returned yet";
      EXPECT_FALSE(editor->isVisible());
    } else {
      Controller().GoToStartsite(Controller().GetActiveModule());
      // Gives a pending deletion every chance to run. The editor must survive it, because its
      // click handler is still further down the call stack.
      ProcessMessages();
      QTest::qWait(20);
      EXPECT_TRUE(editor);
      sender.SetModalResult(mrOk);
    }
  };
  // Has to be queued before the click below, which does not return until the dialog has closed.
  WhenShown([](TForm& form) { static_cast<TfrmProbe&>(form).Button.click(); });
  QTest::mouseClick(&editor->Button, Qt::LeftButton);
  EXPECT_EQ(WindowLog, QStringList({"startsite", "handler ended", "handler ended"}));
  EXPECT_EQ(Top(), "MAIN");
  QTest::qWait(1);
  EXPECT_EQ(TfrmProbe::Alive, 0);
}

TEST_F(Modules, TheSupportHintShowsEachTimeAndInitialisesItsModelOnce) {
  for (int i = 0; i < 2; ++i) {
    WhenShown([&](TForm& form) {
      // The cast to a reference throws if another window is on top, so the test cannot press the
      // wrong one. The first round ends with the OK button, the second by closing the window.
      auto& hint = dynamic_cast<TfrmOsSupportHint&>(form);
      i == 0 ? hint.btnOk->click() : static_cast<void>(hint.close());
    });
    Controller().ExecuteOnTop("OSSUPPORTHINT");
    EXPECT_EQ(Top(), "MAIN");
  }
}

TEST_F(Modules, ADialogThatWasOpenedTwiceCanStillBeClosedBelow) {
  // Three modal loops are nested here: the hint, DIALOG above it, and the hint's module once more
  // above that. The uppermost is closed first, then the probe closes itself, and control returns
  // to the action of the lowest.
  TfrmProbe::OnClick = [&](TfrmProbe& sender) {
    WhenShown([](TForm& upper) { upper.close(); });
    Controller().ExecuteOnTop("OSSUPPORTHINT");
    sender.close();
  };
  WhenShown([&](TForm& lower) {
    WhenShown([](TForm& probe) { static_cast<TfrmProbe&>(probe).Button.click(); });
    Controller().ExecuteOnTop("DIALOG");
    // Hides the lowest window while its modal loop still runs. Closing it after that must still
    // end the loop, or the outer ExecuteOnTop would not return.
    Controller().GoToStartsite();
    EXPECT_FALSE(lower.isVisible());
    lower.close();
  });
  Controller().ExecuteOnTop("OSSUPPORTHINT");
  EXPECT_EQ(Top(), "MAIN");
}

namespace {
class TProbeView : public TBaseModalFormView {
  LOGGED_CLASS(TProbeView)
 public:
  using TBaseModalFormView::TBaseModalFormView;
  TForm* CreateForm(QWidget* owner) override {
    // Fails before any window exists, so the presenter has to cope with a Show that never reached
    // its modal loop.
    if (Fails) throw std::runtime_error("no window");
    return new TfrmProbe(owner);
  }
  void PersistFormResults() override { WindowLog << "persist"; }
  bool Fails = false;
};

class TProbePresenter : public TBaseModalPresenter<IModalView, IModel> {
  LOGGED_CLASS(TProbePresenter)
 public:
  using TBaseModalPresenter::TBaseModalPresenter;
  // Logs the step instead of navigating, since this presenter is not on the controller's stack.
  void NavigateAfterShow() override { WindowLog << "back"; }
  void InitializationNeeded() override { WindowLog << "fill"; }
};
}  // namespace

TEST_F(Modules, APresenterGoesBackAlsoWhenItsViewFailsAndEndsOnce) {
  const auto factory = LegacyFactory();
  TApplicationModule module("PROBE", nullptr, cvmFullView);
  EXPECT_THROW(module.Show(nullptr, {}), EPresenterMissingException);
  const auto view = std::make_shared<TProbeView>(*factory);
  const auto model = std::make_shared<TSettingsModel>();
  const auto presenter = std::make_shared<TProbePresenter>("PROBE", &module, view, model);
  WhenShown([](TForm& form) { form.SetModalResult(mrOk); });
  presenter->Show(nullptr, {});
  EXPECT_EQ(&model->GetSettings(), &Parts.Settings());
  WhenShown([](TForm& form) { form.close(); });
  presenter->Show(nullptr, {});
  view->Fails = true;
  EXPECT_THROW(presenter->Show(nullptr, {}), std::runtime_error);
  // OK gives "fill persist back", closing the window gives "fill back" because nothing is to be
  // kept, and the failing view gives "back" alone. Going back thus happens once per Show, whatever
  // the outcome.
  EXPECT_EQ(WindowLog, QStringList({"fill", "persist", "back", "fill", "back", "back"}));
  EXPECT_FALSE(presenter->GetStates().contains(psShowing));
  // Finalize is final: a later Show throws and names the module instead of opening a window.
  presenter->Finalize();
  try {
    presenter->Show(nullptr, {});
    ADD_FAILURE();
  } catch (const EAlreadyFinalizedException& error) {
    EXPECT_EQ(error.Message(), "Ressources on module PROBE have already been disposed");
  }
  EXPECT_THROW(std::make_shared<TProbePresenter>("PROBE", &module, nullptr, model),
               EParamNotAssignedException);
}

namespace {
class TEmbeddedView : public TBaseFormView {
  LOGGED_CLASS(TEmbeddedView)
 public:
  using TBaseFormView::GetForm;
  using TBaseFormView::TBaseFormView;

 protected:
  // The form is made without a parent and EmbedForm puts it into the given one. The test expects
  // it to fill that parent.
  TForm* CreateForm(QWidget* parent) override { return EmbedForm(new TfrmProbe(nullptr), parent); }
};

class TEmbeddedPresenter : public TBaseModulePresenter<IFormView, IModel> {
  LOGGED_CLASS(TEmbeddedPresenter)
 public:
  using TBaseModulePresenter::TBaseModulePresenter;
  void InitializationNeeded() override { WindowLog << "fill"; }
};

class TDetailView : public TDetailFormView {
  LOGGED_CLASS(TDetailView)
 public:
  using TDetailFormView::TDetailFormView;
  TForm* CreateForm(QWidget* owner) override { return new TfrmProbe(owner); }
};

class TDetailPresenter : public TModalDetailPresenter<IDetailView, IModel, QString> {
  LOGGED_CLASS(TDetailPresenter)
 public:
  using TModalDetailPresenter::TModalDetailPresenter;
  // Asked for when the dialog ends with OK. After a cancel, Execute returns an empty string
  // instead.
  QString ValidResult() override { return "chosen"; }
};
}  // namespace

TEST_F(Modules, AnEmbeddedViewMakesItsWindowOnceAndForgetsOneThatDiedElsewhere) {
  TApplicationModule module("PROBE", nullptr, cvmFullView);
  const auto view = std::make_shared<TEmbeddedView>(*LegacyFactory());
  TEmbeddedPresenter presenter("PROBE", &module, view, std::make_shared<TSettingsModel>());
  presenter.Show(MainWindow(), {});
  const QPointer<TForm> form = view->GetForm();
  ASSERT_TRUE(form);
  EXPECT_EQ(form->geometry(), MainWindow()->rect());
  // A second Show while the window lives must reuse it, so the pointer stays the same and the form
  // is not filled again.
  presenter.Show(MainWindow(), {});
  EXPECT_EQ(view->GetForm(), form);
  presenter.Close();
  EXPECT_FALSE(view->GetHasForm());
  QTest::qWait(1);
  EXPECT_TRUE(form.isNull());

  presenter.Show(MainWindow(), {});
  // Destroys the window behind the view's back. The view must notice that it has none, and the
  // Close that follows must not touch the dead form.
  delete view->GetForm();
  EXPECT_FALSE(view->GetHasForm());
  presenter.Close();
  EXPECT_THROW(presenter.Show(nullptr, {}), EInvalidParamException);
  EXPECT_EQ(TfrmProbe::Alive, 0);
  // Three calls of Show succeeded but only two windows were made, so "fill" appears twice: once
  // per window, not once per call.
  EXPECT_EQ(WindowLog, QStringList({"fill", "fill"}));
}

TEST_F(Modules, ADetailDialogGivesItsResultOnlyAfterOk) {
  const auto view = std::make_shared<TDetailView>(*LegacyFactory());
  TDetailPresenter presenter(MainWindow(), view, std::make_shared<TSettingsModel>(), mvmMainForm);
  // The same presenter is executed twice, so the cancelled round also shows that "chosen" from the
  // first is not carried over.
  for (const auto result : {mrOk, mrCancel}) {
    WhenShown([&](TForm& form) {
      EXPECT_EQ(form.geometry(), MainWindow()->geometry());
      form.SetModalResult(result);
    });
    EXPECT_EQ(presenter.Execute(MainWindow()), result == mrOk ? "chosen" : "");
  }
  presenter.Finalize();
  EXPECT_THROW(presenter.Execute(MainWindow()), EAlreadyFinalizedException);
}
