/*
 * Shows a failure to the user and carries the answer back into its report. AskForBugReport wraps
 * the report in a parameter and runs the module through the controller. Show keeps that parameter,
 * PrepareForm puts the failure's lines into the form, and HandleResult writes the user's text and
 * the modal result back. PrepareForm and HandleResult use the parameter without a check, so Show
 * has to come first.
 */
#include "shell/services/SendBugReport.h"

#include "foundation/core/Exceptions.h"
#include "platform/controls/ControlClass.h"
#include "shell/reports/frmSendReport.h"
#include "shell/state/MainApp.h"

#include <QPushButton>

TSendBugReportPresenter::TSendBugReportPresenter(const QString& name)
    : TModalPresenter(name, FormClass<TfrmSendReport>(), mvmDesigned) {}

void TSendBugReportPresenter::Show(QWidget* hostComponent, const TActionParam& paramData) {
  FExceptionParam = std::dynamic_pointer_cast<TExceptionInfoParam>(paramData);
  if (!FExceptionParam)
    Raise(EInvalidParamException("Param paramData is not assigned or holds no exception",
                                 TParamName("paramData")));
  TModalPresenter::Show(hostComponent, paramData);
}

void TSendBugReportPresenter::PrepareForm(TForm& form) {
  TModalPresenter::PrepareForm(form);
  FForm = &form;
  if (auto* send = form.findChild<QPushButton*>("btnSend")) SetSkinSection(*send, "BUTTONPREF");
  dynamic_cast<TfrmSendReport&>(form).SetExceptionText(FExceptionParam->GetExceptionInfo().Lines);
}

void TSendBugReportPresenter::HandleResult(TModalResult result) {
  // Emptying the field first ends the presenter's hold on a parameter that refers to the caller's
  // report.
  const auto param = std::exchange(FExceptionParam, nullptr);
  if (const auto* form = qobject_cast<TfrmSendReport*>(FForm))
    param->GetExceptionInfo().ReproduceText = form->GetReproduceText();
  // Set before the base class goes on, so that AskForBugReport finds the answer even if the way
  // back throws.
  param->SetModalResult(result);
  TModalPresenter::HandleResult(result);
}

std::shared_ptr<IApplicationModule> TSendBugReportModuleBuilder::Build() {
  return std::make_shared<TSendBugReportPresenter>(GetActionName());
}

bool AskForBugReport(TBugReport& report) {
  const auto param = std::make_shared<TExceptionInfoParam>(report);
  try {
    MainApp.GetController()->ExecuteOnTop(TSendBugReportModuleBuilder().GetActionName(), param);
  } catch (const std::exception& error) {
    // mrNone means that no answer was given, so the failure goes on to the caller.
    if (param->GetModalResult() == mrNone) throw;
    // The module below has failed as it came back. The user has answered and is not asked again.
    LogExceptAction("SendBugReport", "AskForBugReport", error, eaRemoved, {}, llError);
  }
  return param->GetModalResult() == mrOk;
}
