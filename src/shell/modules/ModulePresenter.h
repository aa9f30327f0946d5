/*
 * Ties a model and a view to a module and decides what showing, closing and finalizing do with
 * them. The base class runs the common steps and calls virtual hooks; the templates derived from
 * it add the typed model, then the typed view, and then one of two ways to show it. The modal way
 * navigates on as soon as its view has finished, while the other returns from the showing with the
 * view still open.
 */
#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/modules/ModelViewTypes.h"

#include <memory>

/// What all module presenters share, whatever their model and view. It belongs to its module, and holds
/// itself through a call that may close its window or end the module.
class TModulePresenter : public TLoggedInterfacedObject,
                         public virtual IViewPresenter,
                         public virtual IPresenter,
                         public std::enable_shared_from_this<TModulePresenter> {
  LOGGED_CLASS(TModulePresenter)
 public:
  IApplicationModule& GetApplicationModule() const override { return *FApplicationModule; }
  const TPresenterStates& GetStates() const override { return FStates; }
  void Show(QWidget* hostComponent, const TActionParam& paramData) override;
  void Close() override;
  void Finalize() override;
  void InitializationNeeded() override;

 protected:
  TModulePresenter(const QString& name, IApplicationModule* applicationModule, std::shared_ptr<IModel> model);

  const QString& GetName() const { return FName; }
  IPresenterNavigation& Navigation() const;
  IApplicationServices& Services() const;
  void EnterState(TPresenterState state);
  void ExitState(TPresenterState state);
  void CheckFinalized(const QString& method) const;
  [[noreturn]] void RaiseNotAssigned(const QString& parameter) const;

  virtual void DoEnterState(TPresenterState) {}
  virtual void DoExitState(TPresenterState) {}
  virtual void DoShowView(QWidget* hostComponent, const TActionParam& paramData) = 0;
  virtual void DoCloseView() {}
  virtual void FinalizeView() = 0;

 private:
  void EnsureInitialized();

  QString FName;
  // Not owned; it has to outlive the presenter.
  IApplicationModule* FApplicationModule;
  std::shared_ptr<IModel> FBaseModel;
  TPresenterStates FStates;
};

template <class M>
class TAbstractModulePresenter : public TModulePresenter {
  LOGGED_CLASS(TAbstractModulePresenter)
 public:
  // The base gets a copy of the pointer and FModel takes the original, which works because bases
  // are constructed before members.
  TAbstractModulePresenter(const QString& name, IApplicationModule* applicationModule,
                           std::shared_ptr<M> model)
      : TModulePresenter(name, applicationModule, model), FModel(std::move(model)) {}

  void Finalize() override {
    // The base goes first, so that GetModel still gives the model while FinalizeView runs. Both
    // classes hold a pointer to the model, so both have to let it go.
    TModulePresenter::Finalize();
    FModel.reset();
  }

 protected:
  const std::shared_ptr<M>& GetModel() const { return FModel; }

 private:
  std::shared_ptr<M> FModel;
};

/// Adds the view, whose type V the presenter's own operations know.
template <class V, class M>
class TAbstractViewPresenter : public TAbstractModulePresenter<M> {
  LOGGED_CLASS(TAbstractViewPresenter)
 public:
  TAbstractViewPresenter(const QString& name, IApplicationModule* applicationModule, std::shared_ptr<V> view,
                         std::shared_ptr<M> model)
      : TAbstractModulePresenter<M>(name, applicationModule, std::move(model)), FView(std::move(view)) {
    if (!FView) this->RaiseNotAssigned("View");
    // The view gets a plain pointer, for no shared pointer owns the presenter yet during its
    // construction.
    FView->SetPresenter(this);
  }

 protected:
  const std::shared_ptr<V>& GetView() const { return FView; }

  void DoCloseView() override {
    FView->Close();
    this->ExitState(psShowing);
  }
  void FinalizeView() override {
    FView->Finalize();
    FView.reset();
  }

 private:
  std::shared_ptr<V> FView;
};

/// Shows its view modally; when the window has closed, the module leaves the stack by itself.
template <class V, class M>
class TBaseModalPresenter : public TAbstractViewPresenter<V, M> {
  LOGGED_CLASS(TBaseModalPresenter)
 public:
  using TAbstractViewPresenter<V, M>::TAbstractViewPresenter;

 protected:
  void DoShowView(QWidget* hostComponent, const TActionParam& paramData) override {
    this->EnterState(psShowing);
    // This copy keeps the view alive until ExecuteView returns, even if the presenter is finalized
    // meanwhile and drops its own pointer.
    const auto view = this->GetView();
    try {
      view->ExecuteView(hostComponent, paramData);
    } catch (...) {
      Leave();
      throw;
    }
    Leave();
  }
  virtual void NavigateAfterShow() { this->Navigation().Back(); }

 private:
  void Leave() {
    // The state ends before the navigation, which may finalize this presenter. If Close has
    // already ended it, the second exit is just logged.
    this->ExitState(psShowing);
    NavigateAfterShow();
  }
};

/// Shows its view inside the main window; the module stays open until something navigates away.
template <class V, class M>
class TBaseModulePresenter : public TAbstractViewPresenter<V, M> {
  LOGGED_CLASS(TBaseModulePresenter)
 public:
  using TAbstractViewPresenter<V, M>::TAbstractViewPresenter;

 protected:
  void DoShowView(QWidget* hostComponent, const TActionParam& paramData) override {
    // The state is entered after the view has been created, so a failure there does not leave the
    // presenter marked as showing.
    this->GetView()->CreateFormParented(hostComponent, paramData);
    this->EnterState(psShowing);
  }
};
