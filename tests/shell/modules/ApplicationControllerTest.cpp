/*
 * Checks the controller's stack of modules with probes that own no window: they write to the
 * shared Log and then run an optional lambda, which may throw or navigate. The fixture registers a
 * main module and the named probes, and Navigate turns a short string of steps into controller
 * calls. The tests then compare the log, the top module, the panel flag and the error text. Log
 * outlives the single test, so the fixture clears it, and tests clear it again after their
 * preparations.
 */
#include "platform/application/Messages.h"
#include "shell/modules/AbstractModule.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/modules/MvpRegistry.h"
#include "support/ProgramParts.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QLabel>

namespace {
using TAct = std::function<void(IApplicationController&)>;

/// Everything that happens to the modules, in order: "+A" shown, "-A" closed, "!A" told of its closing, "^A"
/// of being on top again.
QStringList Log;

class TProbeModule : public TAbstractApplicationModule,
                     public ICloseNotification,
                     public IActivateNotification {
 public:
  TProbeModule(const QString& name, TAct onShow, TAct onClose, TContainerViewMode mode)
      : TAbstractApplicationModule(name),
        FOnShow(std::move(onShow)),
        FOnClose(std::move(onClose)),
        FMode(mode) {}
  TContainerViewMode GetViewMode() const override { return FMode; }
  void Show(QWidget*, const TActionParam&) override {
    // Logged before the lambda runs, so that the entry is there even if the lambda throws. That is
    // why FAILS still leaves "+FAILS". Close keeps the same order.
    Log << "+" + GetName();
    if (FOnShow) FOnShow(*MainApp.GetController());
  }
  void Close() override {
    Log << "-" + GetName();
    if (FOnClose) FOnClose(*MainApp.GetController());
  }
  void NotifyClose() override { Log << "!" + GetName(); }
  void NotifyActivate() override { Log << "^" + GetName(); }

 private:
  TAct FOnShow, FOnClose;
  TContainerViewMode FMode;
};

// A main module without a window: it offers no host component and merely stores the panel's
// visibility. Tests read PanelVisible to see what the controller last asked for.
class TProbeMain : public TAbstractApplicationModule, public virtual IMainModule {
 public:
  TProbeMain() : TAbstractApplicationModule("MAIN") {}
  void Show(QWidget*, const TActionParam&) override { Log << "+MAIN"; }
  void Close() override {}
  QWidget* GetHostComponent(TContainerViewMode) const override { return nullptr; }
  bool GetMainPanelVisible() const override { return PanelVisible; }
  void SetMainPanelVisible(bool value) override { PanelVisible = value; }
  bool GetCanFormResize() const override { return true; }
  void SetCanFormResize(bool) override {}
  void ShowStartsite() override { Log << "startsite"; }
  void ShowDesignSelection(const QString& file) override { Log << "design " + file; }
  bool PanelVisible = true;
};

// Hands out a module that already exists instead of making one, so a test can keep its own pointer
// to the instance the controller works with, as the fixture does with Main.
class TProbeBuilder : public IMvpBuilder {
 public:
  TProbeBuilder(std::shared_ptr<IApplicationModule> module) : FModule(std::move(module)) {}
  std::shared_ptr<IApplicationModule> Build() override { return FModule; }
  QString GetActionName() const override { return FModule->GetName(); }

 private:
  std::shared_ptr<IApplicationModule> FModule;
};

class ApplicationController : public testing::Test {
 protected:
  ApplicationController() {
    Log.clear();
    Add(Main);
    Add("A");
    Add("B");
    // The one probe with a partial view. The table expects the main panel to stay visible while C
    // is on top, and to be hidden under the full-view probes.
    Add("C", {}, {}, cvmPartialView);
    // The next three fail in Show in different ways. EAbortShow ends the attempt without an error,
    // a plain exception is reported with the module's name, and a user error keeps its own text.
    // In all three cases the log expects "-" without "!", since the module is closed but not told
    // of it, and the module below gets no "^".
    Add("REFUSES", [](auto&) { Raise(EAbortShow("no project")); });
    Add("FAILS", [](auto&) { throw std::runtime_error("broken"); });
    Add("USERERROR", [](auto&) { Raise(EUserException(TUserError{7, "Kein Platz"})); });
    Add("BACKINSIDE", [](auto& controller) { controller.Back(); });
    Add("TRANSFER", [](auto& controller) { controller.GoToStartsite(); });
    Add("BADCLOSE", {}, [](auto&) { throw std::runtime_error("close"); });
    // Fails in Show and again in the Close that follows. The table expects the error from Show to
    // reach the caller, not the one from Close.
    Add(
        "FAILSTWICE", [](auto&) { throw std::runtime_error("show"); },
        [](auto&) { throw std::runtime_error("close"); });
  }
  void Add(std::shared_ptr<IApplicationModule> module) {
    TProbeBuilder builder(std::move(module));
    Parts.Controller->AddModule(builder);
  }
  void Add(const QString& name, TAct onShow = {}, TAct onClose = {}, TContainerViewMode mode = cvmFullView) {
    Add(std::make_shared<TProbeModule>(name, std::move(onShow), std::move(onClose), mode));
  }
  /// Runs "A B <", "<" being back, "<X" back from X, ">X" switch to X from the top, "~" the start site.
  void Navigate(const QString& steps) {
    auto& controller = *Parts.Controller;
    // The bare "<" has to be tested before the prefix, which it would match as well. "A B <" thus
    // becomes ExecuteOnTop("A"), ExecuteOnTop("B") and Back(). An exception leaves the loop, so
    // the steps after it are not run.
    for (const QString& step : steps.split(' ')) {
      if (step == "<")
        controller.Back();
      else if (step.startsWith('<'))
        controller.Back(Module(step.mid(1)));
      else if (step.startsWith('>'))
        controller.SwitchTo(controller.GetActiveModule(), step.mid(1));
      else if (step == "~")
        controller.GoToStartsite(controller.GetActiveModule());
      else
        controller.ExecuteOnTop(step);
    }
  }
  // Finds a module's pointer by opening it and going back at once. This writes to Log, so clear
  // that afterwards. The name must not be on top already: opening it would then do nothing, and
  // Back would take the earlier entry off the stack.
  IApplicationModule* Module(const QString& name) {
    Parts.Controller->ExecuteOnTop(name);
    auto* module = Parts.Controller->GetActiveModule();
    Parts.Controller->Back();
    return module;
  }

  TProgramParts Parts;
  std::shared_ptr<TProbeMain> Main = std::make_shared<TProbeMain>();
};
}  // namespace

TEST_F(ApplicationController, EverySequenceOfNavigationGivesItsStack) {
  // Steps is the input, the other columns are what must hold afterwards. In "A B <", for example,
  // going back tells B of its closing, closes it and then tells A that it is on top: "!B -B ^A".
  const struct {
    const char *Name, *Steps, *Log, *Top;
    bool PanelVisible;
    const char* Error;
  } cases[] = {
      {"open", "A B", "+A +B", "B", false, nullptr},
      {"partial view leaves the panel", "A C", "+A +C", "C", true, nullptr},
      {"back", "A B <", "+A +B !B -B ^A", "A", false, nullptr},
      {"back to the main module", "A <", "+A !A -A", "MAIN", true, nullptr},
      {"the top one again does nothing", "A A", "+A", "A", false, nullptr},
      {"a deeper one is pushed twice", "A B A <", "+A +B +A !A -A ^B", "B", false, nullptr},
      {"main empties the stack without closing", "A B MAIN", "+A +B +MAIN", "MAIN", true, nullptr},
      {"switch", "A B >C", "+A +B !B -B ^A +C", "C", true, nullptr},
      {"switch to nothing closes first", "A >X", "+A !A -A", "MAIN", true,
       "module with actionname X does not exist"},
      {"start site closes all", "A B ~", "+A +B startsite !B -B !A -A", "MAIN", true, nullptr},
      {"start site in spite of a failing close", "A BADCLOSE ~",
       "+A +BADCLOSE startsite !BADCLOSE -BADCLOSE !A -A", "MAIN", true, nullptr},
      {"refused", "A REFUSES", "+A +REFUSES -REFUSES", "A", false, nullptr},
      {"failed", "A FAILS", "+A +FAILS -FAILS", "A", false,
       "Error occured while trying to show module FAILS"},
      {"an error for the user passes unchanged", "USERERROR", "+USERERROR -USERERROR", "MAIN", true,
       "Kein Platz"},
      {"back inside its own show", "A BACKINSIDE", "+A +BACKINSIDE !BACKINSIDE -BACKINSIDE ^A", "A", false,
       nullptr},
      {"start site inside its own show", "A TRANSFER", "+A +TRANSFER startsite !TRANSFER -TRANSFER !A -A",
       "MAIN", true, nullptr},
      {"back from nothing", "<", "", "MAIN", true, "Stack of presenters is empty"},
      {"a failed close stays closed", "A BADCLOSE <", "+A +BADCLOSE !BADCLOSE -BADCLOSE", "A", false,
       "Exception std::runtime_error while going back from Module Unspecified module"},
      {"a failed close leaves no empty window", "BADCLOSE <", "+BADCLOSE !BADCLOSE -BADCLOSE", "MAIN", true,
       "Exception std::runtime_error while going back from Module Unspecified module"},
      {"nor does one that failed before", "FAILSTWICE", "+FAILSTWICE -FAILSTWICE", "MAIN", true,
       "Error occured while trying to show module FAILSTWICE"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    // All rows share one controller. Going to MAIN drops whatever the row before left on the
    // stack, without closing it, and the log is cleared after that so the row starts empty.
    Navigate("MAIN");
    Log.clear();
    QString error;
    try {
      Navigate(test.Steps);
    } catch (const std::exception& caught) {
      error = ExceptionMessage(caught);
    }
    // The state is checked after an error too, because a failed step must still leave a usable
    // stack. Rows without an error hold a null pointer, which compares equal to the empty string.
    EXPECT_EQ(error, test.Error);
    EXPECT_EQ(Log.join(' '), test.Log);
    EXPECT_EQ(Parts.Controller->GetActiveModule()->GetName(), test.Top);
    EXPECT_EQ(Main->PanelVisible, test.PanelVisible);
  }
}

TEST_F(ApplicationController, OnlyTheTopModuleGoesBackAndOneThatHasLeftDoesNothing) {
  // B has been opened and left here, so it is no longer on the stack when Back is called for it
  // below. That call must neither log nor throw.
  auto* left = Module("B");
  Navigate("A C");
  auto* top = Parts.Controller->GetActiveModule();
  Log.clear();
  Parts.Controller->Back(left);
  EXPECT_TRUE(Log.isEmpty());
  // Puts B above C. C is still open but not on top, and going back from it is an error, unlike the
  // call for a module that has left.
  Navigate("B");
  try {
    Parts.Controller->Back(top);
    ADD_FAILURE();
  } catch (const EControllerException& error) {
    EXPECT_EQ(error.Message(), "module C does not match the active presenter B");
    EXPECT_EQ(error.RaisedIn(), "TApplicationController.ValidateActiveModule");
  }
  // The refused call leaves the stack as it was, so A and C still count as active below B. The
  // main module does not count, and the name's case matters.
  EXPECT_TRUE(Parts.Controller->IsActionActive("A"));
  EXPECT_TRUE(Parts.Controller->IsActionActive("C"));
  EXPECT_FALSE(Parts.Controller->IsActionActive("MAIN"));
  EXPECT_FALSE(Parts.Controller->IsActionActive("a"));
}

TEST_F(ApplicationController, TellsAllModulesThatAreOpenWhenTheProgramEnds) {
  Navigate("A B C <");
  Log.clear();
  // Posted rather than called, since exit() has no effect before the event loop runs. C has
  // already left by then, so it is not told. A and B are told from the bottom up and are not
  // closed.
  PostTo(*qApp, [] { QCoreApplication::exit(); });
  Parts.Controller->Run(qApp);
  EXPECT_EQ(Log.join(' '), "!A !B");
}

TEST_F(ApplicationController, RefusesASecondModuleOfANameAndASecondMainModule) {
  EXPECT_THROW(Add("A"), EControllerException);
  Add("a");
  // Carries a name of its own, so that its refusal comes from being a second main module and not
  // from a duplicate name. "a" is accepted above because it differs from "A" in case.
  class TOther : public TProbeMain {
   public:
    QString GetName() const override { return "OTHER"; }
  };
  EXPECT_THROW(Add(std::make_shared<TOther>()), EControllerException);
  EXPECT_EQ(Parts.Controller->GetMainModule(), Main.get());
  EXPECT_THROW(TApplicationController().Run(nullptr), EControllerException);
}
