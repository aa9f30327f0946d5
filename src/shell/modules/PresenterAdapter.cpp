/*
 * Wraps plain windows as application modules, so that the controller can show and close them. A
 * builder makes the module from a name and a form class, which is the function that creates the
 * window. The modal kind creates and releases its window within one call of Show, the non-modal
 * kind keeps it until Close, and the main form kind creates it in the constructor and deletes it
 * in the destructor.
 */
#include "shell/modules/PresenterAdapter.h"

#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"
#include "platform/forms/MainWindow.h"
#include "platform/text/Format.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/MainApp.h"

#include <QApplication>

namespace {
constexpr int MaximizedInset = 8;

void HandParams(TForm& form, const TActionParam& paramData) {
  // Windows that do not implement IAcceptParams get nothing, without an error.
  if (auto* accepting = dynamic_cast<IAcceptParams*>(&form)) accepting->SetParams(paramData);
}

/// Releases the window at the end of the scope, also when it could not be shown.
struct TReleaseForm {
  // Becomes null if the window is deleted earlier, so it is not released twice.
  QPointer<TForm> Form;
  ~TReleaseForm() {
    if (Form) ReleaseWindow(*Form);
  }
};
}  // namespace

TModalPresenter::TModalPresenter(const QString& name, TFormClass formClass, TModalViewMode viewMode)
    : TAbstractApplicationModule(name), FFormClass(std::move(formClass)), FViewMode(viewMode) {}

void TModalPresenter::Show(QWidget* hostComponent, const TActionParam& paramData) {
  const TCallScope scope;
  const TReleaseForm form{FFormClass(hostComponent ? hostComponent->window() : MainWindow())};
  HandParams(*form.Form, paramData);
  PrepareForm(*form.Form);
  // The window is released after HandleResult, when the local goes out of scope; that step uses
  // nothing of the module, which Back may have ended.
  HandleResult(form.Form->ShowModal());
}

void TModalPresenter::PrepareForm(TForm& form) {
  if (const auto* main = MainWindow(); FViewMode == mvmMainForm && main) {
    // With a maximized main window of 1920 by 1080 at 0, 0 the dialog gets 1904 by 1064 at 8, 8.
    // Otherwise it takes the main window's geometry unchanged.
    const int inset = main->isMaximized() ? MaximizedInset : 0;
    form.setGeometry(main->geometry().adjusted(inset, inset, -inset, -inset));
  }
  LoadDesign(form);
}

void TModalPresenter::HandleResult(TModalResult) { MainApp.GetController()->Back(this); }

TNonModalPresenter::TNonModalPresenter(const QString& name, TFormClass formClass,
                                       TFormVariable globalVariable)
    : TAbstractApplicationModule(name),
      FFormClass(std::move(formClass)),
      FGlobalVariable(std::move(globalVariable)) {}

void TNonModalPresenter::Show(QWidget* hostComponent, const TActionParam& paramData) {
  // Opening the main module leaves editors behind, and nobody else could close this one any more.
  if (FInstance) Close();
  FInstance = FFormClass(hostComponent ? nullptr : MainWindow());
  FInstance->SetFreeOnClose(true);
  if (hostComponent) FInstance->Embed(*hostComponent);
  // Set before the parameters and the showing, so that handlers running there already find the
  // window in the variable.
  if (FGlobalVariable) FGlobalVariable(FInstance);
  PrepareForm(*FInstance);
  if (paramData) HandParams(*FInstance, paramData);
  FInstance->ShowForm();
}

void TNonModalPresenter::PrepareForm(TForm& form) { LoadDesign(form); }

void TNonModalPresenter::Close() {
  // FInstance is emptied first, so a call of Close from a handler of Closed finds no window and
  // cannot end it twice.
  const TReleaseForm form{std::exchange(FInstance, nullptr)};
  if (form.Form) {
    GetLogger()->Debug(QualifiedName("Close", this), Format("Closing Form %s", {form.Form->objectName()}));
    form.Form->hide();
    // Hiding sends no close event, so the listeners are told here.
    emit form.Form->Closed();
  }
  if (FGlobalVariable) FGlobalVariable(nullptr);
}

TMainFormPresenter::TMainFormPresenter(const QString& name, const TFormClass& formClass,
                                       const TFormVariable& globalVariable)
    : TAbstractApplicationModule(name), FInstance(formClass(nullptr)) {
  SetMainWindow(FInstance);
  // It alone ends the program, not whichever window happens to be the last one.
  QApplication::setQuitOnLastWindowClosed(false);
  if (globalVariable) globalVariable(FInstance);
  QObject::connect(FInstance, &TForm::Closed, qApp, &QApplication::quit);
}

// The window was made without an owner, so it is deleted here; if it has already gone, the pointer
// is null and delete does nothing.
TMainFormPresenter::~TMainFormPresenter() { delete FInstance; }

void TMainFormPresenter::Show(QWidget*, const TActionParam&) {
  if (FInstance && !FInstance->isVisible()) FInstance->ShowForm();
}

void TMainFormPresenter::Close() {
  if (FInstance) FInstance->CloseForm();
}

QWidget* TMainFormPresenter::GetHostComponent(TContainerViewMode viewMode) const {
  // The full view uses the window itself, other modes the control BODY; the result is null if the
  // window offers no IMainForm or has no such control.
  if (viewMode == cvmFullView) return FInstance;
  const auto* main = MainForm();
  return main ? main->FindControl("BODY") : nullptr;
}

QWidget& TMainFormPresenter::GetMainControl() const {
  const auto* main = MainForm();
  auto* control = main ? main->FindControl("MAIN") : nullptr;
  if (!control) Raise(EComponentNotFoundException("MAIN", FInstance.data()));
  return *control;
}

// isHidden tells whether the panel itself is hidden, so the answer can be true while the main
// window is not visible.
bool TMainFormPresenter::GetMainPanelVisible() const { return !GetMainControl().isHidden(); }

void TMainFormPresenter::SetMainPanelVisible(bool value) {
  QWidget& panel = GetMainControl();
  // Read before setVisible, which would make isHidden false and lose the change.
  const bool comesBack = value && panel.isHidden();
  panel.setVisible(value);
  // The window that has gone has left the focus to a button of the title bar, which a blank would press.
  if (comesBack && !panel.isAncestorOf(panel.window()->focusWidget())) panel.setFocus();
}

bool TMainFormPresenter::GetCanFormResize() const { return !MainForm() || MainForm()->GetCanFormResize(); }

void TMainFormPresenter::SetCanFormResize(bool value) {
  if (auto* main = MainForm()) main->SetCanFormResize(value);
}

void TMainFormPresenter::ShowStartsite() {
  if (auto* main = MainForm()) main->ShowStartsite();
}

void TMainFormPresenter::ShowDesignSelection(const QString& projectFile) {
  if (auto* main = MainForm()) main->ShowDesignSelection(projectFile);
}

std::shared_ptr<IApplicationModule> TAdapterBuilder::Build() {
  return std::make_shared<TModalPresenter>(GetActionName(), GetFormClass(), FViewMode);
}

std::shared_ptr<IApplicationModule> TNonModalAdapterBuilder::Build() {
  return std::make_shared<TNonModalPresenter>(GetActionName(), GetFormClass(), FGlobalVariable);
}

std::shared_ptr<IApplicationModule> TMainFormAdapterBuilder::Build() {
  return std::make_shared<TMainFormPresenter>(GetActionName(), GetFormClass(), FGlobalVariable);
}
