/*
 * Declares the parts of the dialog that reports on a repaired project: form, view, model,
 * presenter and the builder that joins them. The presenter reaches the form only through
 * IBackupInfoView, and the form calls the presenter through IBackupInfoPresenter, so either side
 * can change without the other. The caller's parameter is shared and carries the repair state in
 * and the result out.
 */
#pragma once

#include "projects/files/BackupInfoParam.h"
#include "shell/modules/FormViews.h"
#include "shell/modules/Models.h"
#include "shell/modules/ModulePresenter.h"

class QPushButton;
class THtmlLabel;

/// The module "BACKUPINFO": tells the customer that a damaged project was restored, and may lack the latest
/// changes, or that it is lost. It takes an IBackupInfoParam.

class IBackupInfoPresenter : public virtual IViewPresenter {
 public:
  virtual void NotifyProjectOpen() = 0;
  virtual void NotifyCustomerService() = 0;
};

class TfrmBackupInfoDialog : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmBackupInfoDialog(QWidget* owner = nullptr);
  void SetPresenter(IViewPresenter* presenter) override;

  // Public so that the view can set the text and the button's visibility directly.
  THtmlLabel* lblInfo;
  QPushButton *btnOpenProject, *btnService;

 private:
  // Not owned, and null until SetPresenter is given a matching presenter.
  IBackupInfoPresenter* FPresenter = nullptr;
};

class IBackupInfoView : public virtual IModalView {
 public:
  virtual void SetProjectOpenButtonVisibility(bool isVisible) = 0;
  virtual void SetInfoText(const QString& infoText) = 0;
  virtual void SetModalResult(TModalResult modalResult) = 0;
};

class TBackupInfoView : public TBaseModalFormView, public virtual IBackupInfoView {
  LOGGED_CLASS(TBackupInfoView)
 public:
  using TBaseModalFormView::TBaseModalFormView;
  void SetProjectOpenButtonVisibility(bool isVisible) override;
  void SetInfoText(const QString& infoText) override;
  void SetModalResult(TModalResult modalResult) override;

 protected:
  TForm* CreateForm(QWidget* owner) override { return new TfrmBackupInfoDialog(owner); }

 private:
  // Relies on CreateForm having made this class of form; another one would raise std::bad_cast.
  TfrmBackupInfoDialog& Form() const { return dynamic_cast<TfrmBackupInfoDialog&>(*GetForm()); }
};

// Empty, since the presenter takes its data from the parameter; TBaseModalPresenter still wants a
// model type.
class IBackupInfoModel : public virtual IModel {};

class TBackupInfoModel : public TBaseModel, public virtual IBackupInfoModel {
  LOGGED_CLASS(TBackupInfoModel)
};

class TBackupInfoPresenter : public TBaseModalPresenter<IBackupInfoView, IBackupInfoModel>,
                             public virtual IBackupInfoPresenter {
  LOGGED_CLASS(TBackupInfoPresenter)
 public:
  using TBaseModalPresenter::TBaseModalPresenter;
  void InitializationNeeded() override;
  void NotifyProjectOpen() override;
  void NotifyCustomerService() override;

 protected:
  void DoShowView(QWidget* hostComponent, const TActionParam& paramData) override;

 private:
  // Set by DoShowView and shared with the caller; it receives mrOk when the customer chooses to
  // open the project.
  std::shared_ptr<IBackupInfoParam> FBackupInfoParam;
};

class TBackupInfoModuleBuilder : public IMvpBuilder {
 public:
  std::shared_ptr<IApplicationModule> Build() override;
  QString GetActionName() const override { return "BACKUPINFO"; }
};
