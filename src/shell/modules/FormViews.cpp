#include "shell/modules/FormViews.h"

#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"
#include "platform/forms/MainWindow.h"

TBaseDesignView::TBaseDesignView(IDesignToolsFactory& factory)
    : FDesignTools(factory.DesignToolsInstance()) {}

void TBaseDesignView::UpdateDesign(TForm* form) {
  if (!form) return;
  FDesignTools->LoadFormDesign(*form);
  if (auto* designable = dynamic_cast<IDesignable*>(form)) {
    designable->SetDesignTools(FDesignTools);
    designable->UpdateDesign();
  }
}

void TBaseDesignView::UpdateFormPresenter(TForm* form, IViewPresenter* presenter) {
  if (auto* referencing = dynamic_cast<IReferencingPresenter*>(form)) referencing->SetPresenter(presenter);
}

TBaseFormView::~TBaseFormView() {
  FPresenter = nullptr;
  // What is left of the window must not call back into what dies here.
  if (FTargetForm) ReleaseWindow(*FTargetForm);
}

void TBaseFormView::CreateFormParented(QWidget* parent, const TActionParam& paramData) {
  LogCall("CreateFormParented");
  if (FTargetForm) return;
  FTargetForm = CreateForm(parent);
  if (auto* accepting = dynamic_cast<IAcceptParams*>(FTargetForm.data()); accepting && paramData)
    accepting->SetParams(paramData);
  UpdateDesign(FTargetForm);
  if (FPresenter) {
    UpdateFormPresenter(FTargetForm, FPresenter);
    FPresenter->InitializationNeeded();
  }
}

TForm* TBaseFormView::EmbedForm(TForm* form, QWidget* parent) {
  if (!parent) {
    delete form;
    Raise(EInvalidParamException("Parameter is not assigned", TParamName("Parent")));
  }
  form->Embed(*parent);
  try {
    form->ShowForm();
  } catch (...) {
    ReleaseWindow(*form);
    throw;
  }
  return form;
}

void TBaseFormView::Close() {
  LogCall("Close");
  if (FTargetForm) ShutDownForm();
}

void TBaseFormView::ShutDownForm() {
  const QPointer<TForm> form = FTargetForm;
  const auto release = [&] {
    if (!form) return;
    if (!FFreeFormOnClose) {
      form->CloseForm();
      return;
    }
    FTargetForm = nullptr;
    ReleaseWindow(*form);
  };
  try {
    UpdateFormPresenter(form, nullptr);
  } catch (...) {
    release();
    throw;
  }
  release();
}

void TBaseFormView::Finalize() {
  LogCall("Finalize");
  SetPresenter(nullptr);
}

void TBaseFormView::SetPresenter(IViewPresenter* presenter) {
  LogCall("SetPresenter");
  FPresenter = presenter;
  if (FTargetForm) UpdateFormPresenter(FTargetForm, presenter);
}

void TDialogView::SetPresenter(IViewPresenter* presenter) {
  LogCall("SetPresenter");
  FPresenter = presenter;
  if (FDialogForm) UpdateFormPresenter(FDialogForm, presenter);
}

void TDialogView::PersistFormResults() { LogCall("PersistFormResults"); }

bool TDialogView::ShowDialog(QWidget* parent, const TActionParam& paramData, TModalViewMode viewMode) {
  LogCall("ExecuteView");
  const TCallScope scope;
  // The module may be open further down already; that window is its own again afterwards.
  struct TShown {
    TDialogView& View;
    QPointer<TForm> Below, Form;
    ~TShown() {
      View.FDialogForm = Below;
      if (Form) ReleaseWindow(*Form);
    }
  } const shown{*this, FDialogForm, CreateForm(parent)};
  FDialogForm = shown.Form;
  UpdateFormPresenter(FDialogForm, FPresenter);
  if (auto* accepting = dynamic_cast<IAcceptParams*>(FDialogForm.data()); accepting && paramData)
    accepting->SetParams(paramData);
  UpdateDesign(FDialogForm);
  if (FPresenter) FPresenter->InitializationNeeded();
  if (viewMode == mvmMainForm && MainWindow()) FDialogForm->setGeometry(MainWindow()->geometry());
  const bool accepted = FDialogForm->ShowModal() == mrOk;
  if (accepted) PersistFormResults();
  if (FDialogForm) UpdateFormPresenter(FDialogForm, nullptr);
  return accepted;
}

void TDialogView::CloseDialog() {
  LogCall("Close");
  if (FDialogForm) FDialogForm->SetModalResult(mrCancel);
}

void TDialogView::FinalizeDialog() {
  LogCall("Finalize");
  SetPresenter(nullptr);
}
