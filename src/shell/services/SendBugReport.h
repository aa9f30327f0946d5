#pragma once

#include "shell/modules/PresenterAdapter.h"
#include "shell/reports/BugReport.h"

/// The module "EUREKALOG": shows the user a failure that no handler has dealt with, and asks whether its
/// report may be sent. It takes a TExceptionInfoParam.

class TExceptionInfoParam : public IModalResultParam {
 public:
  explicit TExceptionInfoParam(TBugReport& report) : FReport(report) {}
  TBugReport& GetExceptionInfo() const { return FReport; }
  /// mrOk when the report may be sent.
  int GetModalResult() const override { return FModalResult; }
  void SetModalResult(int value) override { FModalResult = value; }

 private:
  TBugReport& FReport;
  int FModalResult = mrNone;
};

class TSendBugReportPresenter : public TModalPresenter {
  LOGGED_CLASS(TSendBugReportPresenter)
 public:
  explicit TSendBugReportPresenter(const QString& name);
  /// Raises EInvalidParamException without its parameter.
  void Show(QWidget* hostComponent, const TActionParam& paramData) override;

 protected:
  void PrepareForm(TForm& form) override;
  void HandleResult(TModalResult result) override;

 private:
  std::shared_ptr<TExceptionInfoParam> FExceptionParam;
  QPointer<TForm> FForm;
};

class TSendBugReportModuleBuilder : public IMvpBuilder {
 public:
  std::shared_ptr<IApplicationModule> Build() override;
  QString GetActionName() const override { return "EUREKALOG"; }
};

/// Opens the module and takes in what the user did; true when the report may be sent.
bool AskForBugReport(TBugReport& report);
