#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/modules/ModelViewTypes.h"
#include "shell/modules/ModuleExceptions.h"

/// Runs a modal dialog that gives back a value of type R.
template <class V, class M, class R>
class TModalDetailPresenter : public TLoggedInterfacedObject,
                              public virtual IViewPresenter,
                              public virtual IModalDetailPresenter<R> {
  LOGGED_CLASS(TModalDetailPresenter)
 public:
  TModalDetailPresenter(QWidget* parent, std::shared_ptr<V> view, std::shared_ptr<M> model,
                        TModalViewMode viewMode)
      : FParent(parent), FView(std::move(view)), FModel(std::move(model)), FViewMode(viewMode) {
    const char* const missing = !FView ? "View" : !FModel ? "Model" : !FParent ? "Parent" : nullptr;
    if (missing) Raise(EParamNotAssignedException(missing), TRaisedIn(QualifiedName("Create", this)));
    FView->SetPresenter(this);
  }

  R Execute(QWidget* hostComponent) override {
    LogCall("Execute", {}, llInfo);
    CheckFinalized("Execute");
    const auto view = FView;
    return view->ExecuteView(hostComponent, FViewMode) ? ValidResult() : EmptyResult();
  }

  void Finalize() override {
    LogCall("Finalize", {}, llInfo);
    CheckFinalized("Finalize");
    FView->Finalize();
    FModel.reset();
    FView.reset();
  }

  void InitializationNeeded() override {}

 protected:
  virtual R ValidResult() = 0;
  virtual R EmptyResult() {
    LogCall("EmptyResult");
    return R();
  }
  QWidget* GetParent() const { return FParent; }
  const std::shared_ptr<V>& GetView() const { return FView; }
  const std::shared_ptr<M>& GetModel() const { return FModel; }

 private:
  void CheckFinalized(const QString& method) const {
    const TRaisedIn place(QualifiedName(method, this));
    if (!FView || !FModel) Raise(EAlreadyFinalizedException(place, {}), place);
  }

  QWidget* FParent;
  std::shared_ptr<V> FView;
  std::shared_ptr<M> FModel;
  TModalViewMode FViewMode;
};
