/*
 * Runs the life of a module's presenter: showing it initializes the model if needed, and
 * finalizing ends the view and lets the model go. The public operations check the finalized state
 * first and leave the work on the view to hooks of the derived classes. A set of entered states
 * records how far the presenter has come.
 */
#include "shell/modules/ModulePresenter.h"

#include "platform/text/Format.h"
#include "shell/modules/ModuleExceptions.h"

TModulePresenter::TModulePresenter(const QString& name, IApplicationModule* applicationModule,
                                   std::shared_ptr<IModel> model)
    : FName(name), FApplicationModule(applicationModule), FBaseModel(std::move(model)) {
  if (!FApplicationModule) RaiseNotAssigned("Module");
  if (!FBaseModel) RaiseNotAssigned("Model");
}

void TModulePresenter::RaiseNotAssigned(const QString& parameter) const {
  Raise(EParamNotAssignedException(parameter), TRaisedIn(QualifiedName("Create", this)));
}

IPresenterNavigation& TModulePresenter::Navigation() const {
  return dynamic_cast<IPresenterNavigation&>(*FApplicationModule);
}

IApplicationServices& TModulePresenter::Services() const {
  return dynamic_cast<IApplicationServices&>(*FApplicationModule);
}

void TModulePresenter::EnterState(TPresenterState state) {
  // The state is in the set before the hook runs, so DoEnterState already sees it; a second entry
  // skips the hook.
  if (!FStates.insert(state).second)
    GetLogger()->Info(QualifiedName("EnterState", this),
                      Format("Called with state %d which has already been entered", {qint64(state)}));
  else
    DoEnterState(state);
}

void TModulePresenter::ExitState(TPresenterState state) {
  if (!FStates.contains(state)) {
    GetLogger()->Info(QualifiedName("ExitState", this),
                      Format("Called with state %d which has already been exited", {qint64(state)}));
    return;
  }
  // The hook runs before the state is erased, so an exception from it leaves the state in place.
  DoExitState(state);
  FStates.erase(state);
}

void TModulePresenter::CheckFinalized(const QString& method) const {
  const TRaisedIn place(QualifiedName(method, this));
  if (FStates.contains(psFinalized)) Raise(EAlreadyFinalizedException(place, FName), place);
}

void TModulePresenter::Show(QWidget* hostComponent, const TActionParam& paramData) {
  const auto self = weak_from_this().lock();
  LogCall("Show", {}, llInfo);
  CheckFinalized("Show");
  EnsureInitialized();
  DoShowView(hostComponent, paramData);
}

void TModulePresenter::EnsureInitialized() {
  LogCall("EnsureInitialized");
  // A model initialized elsewhere is left alone, and psInitialized is then not entered.
  if (FStates.contains(psInitialized) || FBaseModel->GetInitialized()) return;
  FBaseModel->Initialize(Services().GetData());
  EnterState(psInitialized);
}

void TModulePresenter::Close() {
  const auto self = weak_from_this().lock();
  LogCall("Close", {}, llInfo);
  CheckFinalized("Close");
  DoCloseView();
}

void TModulePresenter::Finalize() {
  const auto self = weak_from_this().lock();
  LogCall("Finalize", {}, llInfo);
  CheckFinalized("Finalize");
  // The state follows the end of the view, so a failure there leaves the presenter unfinalized.
  FinalizeView();
  EnterState(psFinalized);
  FBaseModel.reset();
}

void TModulePresenter::InitializationNeeded() {
  LogCall("InitializationNeeded", {}, llInfo);
  CheckFinalized("InitializationNeeded");
}
