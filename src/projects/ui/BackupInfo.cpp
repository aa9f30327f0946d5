/*
 * Shows the outcome of a project repair in a modal dialog and hands the customer's choice back to
 * the caller. The module builder joins view, model and presenter; DoShowView takes the parameter,
 * and InitializationNeeded turns its repair state into the text and the visible buttons. Clicks go
 * from the form to the presenter, which answers an opened project through the parameter and the
 * view.
 */
#include "projects/ui/BackupInfo.h"

#include "foundation/core/Exceptions.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Panel.h"
#include "shell/modules/ApplicationModule.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPushButton>

namespace {
constexpr auto CustomerService = "INFO";
}

TfrmBackupInfoDialog::TfrmBackupInfoDialog(QWidget* owner)
    : TForm(owner),
      lblInfo(new THtmlLabel),
      btnOpenProject(new QPushButton(_("Projekt öffnen"))),
      btnService(new QPushButton(_("Kundenservice kontaktieren"))) {
  setObjectName("frmBackupInfoDialog");
  setWindowTitle(ProgramTitle());
  setFixedWidth(454);
  lblInfo->setObjectName("lblInfo");
  btnOpenProject->setObjectName("btnOpenProject");
  btnService->setObjectName("btnService");
  SetSkinSection(*btnOpenProject, "BUTTONPREF");

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(16, 16, 16, 16);
  rows->setSpacing(16);
  rows->addWidget(lblInfo);
  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(8);
  buttons->addStretch();
  buttons->addWidget(btnService);
  buttons->addWidget(btnOpenProject);
  buttons->addStretch();
  rows->addLayout(buttons);
  // The lambdas read FPresenter at the time of the click, so a presenter must be set before the
  // buttons can be used.
  connect(btnOpenProject, &QPushButton::clicked, this, [this] { FPresenter->NotifyProjectOpen(); });
  connect(btnService, &QPushButton::clicked, this, [this] { FPresenter->NotifyCustomerService(); });
}

void TfrmBackupInfoDialog::SetPresenter(IViewPresenter* presenter) {
  // A presenter of another kind leaves FPresenter null.
  FPresenter = dynamic_cast<IBackupInfoPresenter*>(presenter);
}

void TBackupInfoView::SetProjectOpenButtonVisibility(bool isVisible) {
  Form().btnOpenProject->setVisible(isVisible);
}
void TBackupInfoView::SetInfoText(const QString& infoText) { Form().lblInfo->SetHtml(infoText); }
void TBackupInfoView::SetModalResult(TModalResult modalResult) { Form().SetModalResult(modalResult); }

void TBackupInfoPresenter::DoShowView(QWidget* hostComponent, const TActionParam& paramData) {
  // Kept before the base class shows the view, because InitializationNeeded and NotifyProjectOpen
  // use it unchecked. A null or foreign parameter raises here.
  FBackupInfoParam = std::dynamic_pointer_cast<IBackupInfoParam>(paramData);
  if (!FBackupInfoParam)
    Raise(EInvalidParamException("Param paramData is not assigned or does not support IBackupInfoParam",
                                 TParamName("paramData")));
  TBaseModalPresenter::DoShowView(hostComponent, paramData);
}

void TBackupInfoPresenter::InitializationNeeded() {
  TBaseModalPresenter::InitializationNeeded();
  const TProjectRepairState state = FBackupInfoParam->GetRepairState();
  // With every backup damaged there is no project to open, which leaves only the service button.
  GetView()->SetProjectOpenButtonVisibility(state != prsAllBackupsDamaged);
  GetView()->SetInfoText(TProjectRepairStateHelper::ToUserMessageString(state));
}

void TBackupInfoPresenter::NotifyProjectOpen() {
  // The parameter carries the result out to whoever supplied it; the view's own result ends the
  // modal dialog.
  FBackupInfoParam->SetModalResult(mrOk);
  GetView()->SetModalResult(mrOk);
}

// Sets no result, so the dialog is not closed from here.
void TBackupInfoPresenter::NotifyCustomerService() { Navigation().ExecuteOnTop(CustomerService); }

std::shared_ptr<IApplicationModule> TBackupInfoModuleBuilder::Build() {
  const auto view = std::make_shared<TBackupInfoView>(*LegacyFactory());
  const auto model = std::make_shared<TBackupInfoModel>();
  // The module comes first because the presenter needs its address; the plain pointer does not
  // keep the module alive.
  auto module = std::make_shared<TApplicationModule>(GetActionName(), nullptr, cvmPartialView);
  module->SetPresenter(std::make_shared<TBackupInfoPresenter>(GetActionName(), module.get(), view, model));
  return module;
}
