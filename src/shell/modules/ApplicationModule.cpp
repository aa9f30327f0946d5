#include "shell/modules/ApplicationModule.h"

#include "shell/modules/ModuleExceptions.h"
#include "shell/state/MainApp.h"

TApplicationModule::TApplicationModule(const QString& name, std::shared_ptr<IPresenter> presenter,
                                       TContainerViewMode viewMode)
    : FName(name), FPresenter(std::move(presenter)), FViewmode(viewMode) {}

TApplicationModule::~TApplicationModule() {
  try {
    ShutdownMvp();
  } catch (const std::exception& error) {
    LogExceptAction("Destroy", error, eaRemoved, {}, llError);
  }
}

void TApplicationModule::ShutdownMvp() {
  if (const auto presenter = std::exchange(FPresenter, nullptr)) presenter->Finalize();
}

void TApplicationModule::SetPresenter(std::shared_ptr<IPresenter> presenter) {
  LogCall("SetPresenter", {}, llInfo);
  ShutdownMvp();
  FPresenter = std::move(presenter);
}

/// The caller holds it through the call, which may end the module.
std::shared_ptr<IPresenter> TApplicationModule::Presenter(const QString& method) const {
  LogCall(method, {}, llInfo);
  const TRaisedIn place(QualifiedName(method, this));
  if (!FPresenter) Raise(EPresenterMissingException(place, FName), place);
  return FPresenter;
}

void TApplicationModule::Show(QWidget* hostComponent, const TActionParam& paramData) {
  Presenter("Show")->Show(hostComponent, paramData);
}

void TApplicationModule::Close() { Presenter("Close")->Close(); }

void TApplicationModule::NotifyActivate() {
  const auto presenter = FPresenter;
  if (auto* told = dynamic_cast<IActivateNotification*>(presenter.get())) told->NotifyActivate();
}

void TApplicationModule::NotifyClose() {
  const auto presenter = FPresenter;
  if (auto* told = dynamic_cast<ICloseNotification*>(presenter.get())) told->NotifyClose();
}

std::shared_ptr<IAppDataContainer> TApplicationModule::GetData() const { return MainApp.GetContainer(); }

std::shared_ptr<IUIServices> TApplicationModule::GetUIServices() const { return MainApp.GetUIServices(); }

IMainModule* TApplicationModule::GetMainModule() const { return MainApp.GetController()->GetMainModule(); }

void TApplicationModule::ExecuteOnTop(const QString& actionName, const TActionParam& paramData) {
  LogCall("ExecuteOnTop", actionName, llInfo);
  MainApp.GetController()->ExecuteOnTop(actionName, paramData);
}

void TApplicationModule::SwitchTo(const QString& actionName, const TActionParam& paramData) {
  LogCall("SwitchTo", actionName, llInfo);
  MainApp.GetController()->SwitchTo(this, actionName, paramData);
}

void TApplicationModule::Back() {
  LogCall("Back", {}, llInfo);
  MainApp.GetController()->Back(this);
}

void TApplicationModule::GoToStartsite() {
  LogCall("GoToStartsite", {}, llInfo);
  MainApp.GetController()->GoToStartsite(this);
}

void TApplicationModule::GoToDesignSelection(const QString& projectFile) {
  LogCall("GoToDesignSelection", projectFile, llInfo);
  MainApp.GetController()->GoToDesignSelection(this, projectFile);
}
