#include "shell/modules/ApplicationController.h"

#include "platform/application/Messages.h"
#include "platform/text/Format.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/modules/PresenterAdapter.h"

#include <QApplication>

#include <algorithm>
#include <cerrno>

namespace {
QString NameOf(const IApplicationModule* module, const QString& without) {
  return module ? module->GetName() : without;
}
}  // namespace

void TApplicationController::Fail(const QString& method, const QString& message) const {
  Raise(EControllerException(message), TRaisedIn(QualifiedName(method, this)));
}

void TApplicationController::AddModule(IMvpBuilder& builder) {
  const QString name = builder.GetActionName();
  if (FActions.contains(name)) Fail("AddModule", Format("Action %s already added", {name}));
  const auto module = builder.Build();
  if (!module) Fail("AddModule", "Invalid Module or Builder added");
  FActions.insert(name, module);
  if (auto* main = dynamic_cast<IMainModule*>(module.get())) {
    if (FMainModule) Fail("AddModule", "Only one main-presenter is allowed");
    FMainModule = main;
  }
}

IApplicationModule* TApplicationController::GetActiveModule() const {
  return FActiveModules.empty() ? FMainModule : Top();
}

bool TApplicationController::IsActionActive(const QString& actionName) const {
  const auto module = FActions.value(actionName);
  return module &&
         std::find(FActiveModules.begin(), FActiveModules.end(), module.get()) != FActiveModules.end();
}

void TApplicationController::Run(QApplication* application) {
  if (!FMainModule) Fail("Run", "No mainform registered");
  if (!application) return;
  QApplication::exec();
  // The program may have ended with the session, over open modules. The basket keeps what was typed into it.
  for (IApplicationModule* module : std::vector(FActiveModules))
    if (auto* told = dynamic_cast<ICloseNotification*>(module)) told->NotifyClose();
}

IApplicationModule& TApplicationController::Module(const QString& method, const QString& actionName) const {
  const auto module = FActions.value(actionName);
  if (!module) Fail(method, Format("module with actionname %s does not exist", {actionName}));
  return *module;
}

void TApplicationController::ExecuteOnTop(const QString& actionName, const TActionParam& paramData) {
  const TCallScope scope;
  auto& module = Module("ExecuteOnTop", actionName);
  if (Top() == &module) {
    GetLogger()->Info(
        QualifiedName("ExecuteOnTop", this),
        Format("Module with action-name \"%s\" shall be executed on top but is already the active "
               "module. Execution aborted",
               {actionName}));
    return;
  }
  Open(module, paramData);
}

void TApplicationController::SwitchTo(IApplicationModule* from, const QString& actionName,
                                      const TActionParam& paramData) {
  const TCallScope scope;
  GoBack(from, false);
  if (!HasModule(actionName)) ShowPanelAfterError();
  Open(Module("SwitchTo", actionName), paramData);
}

void TApplicationController::Open(IApplicationModule& module, const TActionParam& paramData) {
  if (&module == FMainModule)
    FActiveModules.clear();
  else
    FActiveModules.push_back(&module);
  UpdateVisibilityOfMainFormPanel();
  ShowModule(module, paramData);
}

void TApplicationController::ShowModule(IApplicationModule& module, const TActionParam& paramData) {
  const QString place = "ShowModule";
  try {
    module.Show(FMainModule ? FMainModule->GetHostComponent(module.GetViewMode()) : nullptr, paramData);
  } catch (const EUserException& error) {
    CloseErroneous(module, error);
    LogExceptAction(place, error, eaReRaised);
    throw;
  } catch (const EAbortShow& error) {
    CloseErroneous(module, error);
    LogExceptAction(place, error, eaRemoved,
                    Format("Showing module with name \"%s\" is aborted", {module.GetName()}), llInfo);
  } catch (const std::exception& error) {
    CloseErroneous(module, error);
    LogExceptAction(place, error, eaWrapped, {}, llError);
    Fail(place, Format("Error occured while trying to show module %s", {module.GetName()}));
  }
}

/// A module that could not be shown must not stay on the stack, or nothing below it could be closed any more.
void TApplicationController::CloseErroneous(IApplicationModule& module, const std::exception& error) {
  const QString place = QualifiedName("ShowModule", this);
  if (Top() != &module) {
    GetLogger()->Warn(place, Format("Pop of Erroneous module %s after exception %s failed",
                                    {module.GetName(), ExceptionClassName(error)}));
    return;
  }
  FActiveModules.pop_back();
  GetLogger()->Info(place, Format("Calling close for module with name \"%s\" due to an exception (%s) with "
                                  "message \"%s\"",
                                  {module.GetName(), ExceptionClassName(error), ExceptionMessage(error)}));
  try {
    module.Close();
  } catch (const std::exception& second) {
    // The first exception tells the cause, so it is the one that goes on.
    LogExceptAction("ShowModule", second, eaRemoved, {}, llError);
  }
  ShowPanelAfterError();
}

void TApplicationController::Back(IApplicationModule* from) {
  const TCallScope scope;
  GoBack(from, true);
}

void TApplicationController::GoBack(IApplicationModule* from, bool updatesPanel) {
  if (!from && FActiveModules.empty()) Fail("CheckNonEmptyStack", "Stack of presenters is empty");
  if (from && std::find(FActiveModules.begin(), FActiveModules.end(), from) == FActiveModules.end()) {
    GetLogger()->Info(QualifiedName("Back", this),
                      Format("Module %s has been left already", {from->GetName()}));
    return;
  }
  IApplicationModule& module = *Top();
  if (from && from != &module)
    Fail("ValidateActiveModule",
         Format("module %s does not match the active presenter %s", {from->GetName(), module.GetName()}));

  if (auto* told = dynamic_cast<ICloseNotification*>(&module)) told->NotifyClose();
  // Whoever is told may have navigated away already.
  if (Top() != &module) return;
  try {
    FActiveModules.pop_back();
    module.Close();
    // First, for whoever is told may have something to say, which should not stand over an empty window.
    if (updatesPanel) UpdateVisibilityOfMainFormPanel();
    if (auto* told = dynamic_cast<IActivateNotification*>(Top())) told->NotifyActivate();
  } catch (const EUserException& error) {
    ShowPanelAfterError();
    LogExceptAction("Back", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    const qint64 code = errno;
    ShowPanelAfterError();
    LogExceptAction("Back", error, eaWrapped,
                    Format("Windows-Error-Code: %d | Callstack: %s", {code, GetExceptionStackTrace(error)}));
    Fail("Back", Format("Exception %s while going back from Module %s",
                        {ExceptionClassName(error), NameOf(from, "Unspecified module")}));
  }
}

void TApplicationController::GoToStartsite(IApplicationModule* from) {
  CloseAll("GoToStartsite", "Exception %s while going back to startsite from %s", from,
           [](IMainModule& main) { main.ShowStartsite(); });
}

void TApplicationController::GoToDesignSelection(IApplicationModule* from, const QString& projectFile) {
  CloseAll("GoToDesignSelection", "Exception %s while going to design-selection from %s", from,
           [&](IMainModule& main) { main.ShowDesignSelection(projectFile); });
}

void TApplicationController::CloseAll(const QString& method, const QString& message, IApplicationModule* from,
                                      const std::function<void(IMainModule&)>& show) {
  const TCallScope scope;
  try {
    if (FMainModule) show(*FMainModule);
    while (auto* module = Top()) {
      if (auto* told = dynamic_cast<ICloseNotification*>(module)) told->NotifyClose();
      if (Top() != module) continue;
      FActiveModules.pop_back();
      try {
        module->Close();
      } catch (const std::exception& error) {
        LogExceptAction(method, error, eaRemoved,
                        Format(message, {ExceptionClassName(error), module->GetName()}), llError);
      }
    }
    UpdateVisibilityOfMainFormPanel();
  } catch (const EUserException& error) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaWrapped);
    Fail(method, Format(message, {ExceptionClassName(error), NameOf(from, "undefined module")}));
  }
}

void TApplicationController::UpdateVisibilityOfMainFormPanel() {
  // A modal window stands over the main window, which goes on showing what it showed.
  if (!FMainModule || dynamic_cast<TModalPresenter*>(Top())) return;
  FMainModule->SetMainPanelVisible(!Top() || Top()->GetViewMode() == cvmPartialView);
}

/// The module is gone although something went wrong, and must not leave an empty main window behind.
void TApplicationController::ShowPanelAfterError() {
  try {
    UpdateVisibilityOfMainFormPanel();
  } catch (const std::exception& error) {
    LogExceptAction("UpdateVisibilityOfMainFormPanel", error, eaRemoved, {}, llError);
  }
}
