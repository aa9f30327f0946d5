#include "home/settings/frmSettings.h"

#include "foundation/config/Settings.h"
#include "foundation/core/ILogger.h"
#include "home/settings/DialogButtons.h"
#include "home/settings/FolderPages.h"
#include "home/settings/MoveProjectsThread.h"
#include "home/settings/frmDialogDirectory.h"
#include "operations/upgrade/ProjectsUpgrade.h"
#include "operations/upgrade/UpgradeWindows.h"
#include "platform/application/Application.h"
#include "platform/controls/DigitsOnly.h"
#include "platform/controls/FolderTree.h"
#include "platform/controls/NewControl.h"
#include "platform/controls/Panel.h"
#include "platform/text/Format.h"
#include "shell/dialogs/WriteAccess.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QRadioButton>
#include <QTabWidget>

namespace {
QWidget* TabOf(std::initializer_list<QWidget*> controls) {
  auto* tab = new QWidget;
  auto* rows = new QVBoxLayout(tab);
  rows->setContentsMargins(20, 20, 20, 16);
  rows->setSpacing(10);
  for (QWidget* control : controls) rows->addWidget(control);
  rows->addStretch();
  return tab;
}

QLabel* QuietLabel(const char* name, const QString& text) {
  auto* label = NewControl<QLabel>(name, text);
  label->setWordWrap(true);
  SetSkinSection(*label, "DIALOGNOTE");
  return label;
}
}  // namespace

TfrmSettings::TfrmSettings(QWidget* owner)
    : TForm(owner),
      pgcSettings(new QTabWidget(this)),
      btnSave(new QPushButton(_("Speichern"), this)),
      btnAbort(new QPushButton(_("Abbrechen"), this)),
      FSettings(MainApp.GetContainer()->GetSettings()) {
  setObjectName("frmSettings");
  setWindowTitle(_("Einstellungen"));
  setFixedSize(540, 400);
  SetKeyPreview(true);
  pgcSettings->setObjectName("pgcSettings");
  pgcSettings->addTab(CreatePhotosTab(), _("Fotos"));
  pgcSettings->addTab(CreateProxyTab(), _("Proxy Server"));
  pgcSettings->addTab(CreateProjectsTab(), _("Projektverzeichnis"));
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(16, 12, 16, 16);
  rows->setSpacing(12);
  rows->addWidget(pgcSettings, 1);
  rows->addLayout(ConfirmationRow(*btnSave, "btnSave", *btnAbort));

  SetButtonResult(*btnAbort, mrAbort);
  connect(btnSave, &QPushButton::clicked, this, &TfrmSettings::btnSaveClick);
  connect(btnProjectsPath, &QPushButton::clicked, this, &TfrmSettings::btnProjectsPathClick);
  connect(rbtManualProxy, &QRadioButton::toggled, pnlManualProxy, &QWidget::setEnabled);
  ShowSettings();
}

QWidget* TfrmSettings::CreatePhotosTab() {
  chbPoolImageAutoRotate =
      NewControl<QCheckBox>("chbPoolImageAutoRotate", _("Hochformat-Fotos automatisch drehen"));
  QLabel* note = QuietLabel("lblAutoRotate", _("(Die Exif-Daten Ihrer Bilder werden ausgelesen)"));
  note->setIndent(26);
  return TabOf({chbPoolImageAutoRotate, note});
}

QWidget* TfrmSettings::CreateProxyTab() {
  rbtNoProxy = NewControl<QRadioButton>("rbtNoProxy", _("Kein Proxy"));
  rbtSystemProxy = NewControl<QRadioButton>("rbtSystemProxy", _("Proxy-Einstellungen des Systems verwenden"));
  rbtManualProxy = NewControl<QRadioButton>("rbtManualProxy", _("Manuelle Proxy-Konfiguration:"));
  edtProxyServer = NewControl<QLineEdit>("edtProxyServer");
  edtProxyPort = NewControl<QLineEdit>("edtProxyPort");
  edtProxyPort->setValidator(new TDigitsOnly(*edtProxyPort));
  edtProxyPort->setFixedWidth(80);
  edtProxyUser = NewControl<QLineEdit>("edtProxyUser");
  edtProxyPassword = NewControl<QLineEdit>("edtProxyPassword");
  edtProxyPassword->setEchoMode(QLineEdit::Password);

  pnlManualProxy = new QWidget;
  auto* grid = new QGridLayout(pnlManualProxy);
  grid->setContentsMargins(26, 0, 0, 0);
  grid->addWidget(NewControl<QLabel>("lblProxyServer", _("Server | Port")), 0, 0);
  grid->addWidget(edtProxyServer, 0, 1);
  grid->addWidget(edtProxyPort, 0, 2);
  grid->addWidget(NewControl<QLabel>("lblProxyUser", _("Benutzer")), 1, 0);
  grid->addWidget(edtProxyUser, 1, 1, 1, 2);
  grid->addWidget(NewControl<QLabel>("lblProxyPassword", _("Passwort")), 2, 0);
  grid->addWidget(edtProxyPassword, 2, 1, 1, 2);
  for (QLineEdit* edit : {edtProxyServer, edtProxyPort})
    connect(edit, &QLineEdit::textChanged, edit, [edit] { SetSkinSection(*edit, {}); });
  return TabOf({rbtNoProxy, rbtSystemProxy, rbtManualProxy, pnlManualProxy});
}

QWidget* TfrmSettings::CreateProjectsTab() {
  edtProjectsPath = NewControl<QLineEdit>("edtProjectsPath");
  edtProjectsPath->setReadOnly(true);
  btnProjectsPath = NewControl<QPushButton>("btnProjectsPath", "...");
  btnProjectsPath->setAutoDefault(false);
  btnProjectsPath->setToolTip(_("Ordner wählen"));
  btnProjectsPath->setAccessibleName(btnProjectsPath->toolTip());
  auto* choice = new QWidget;
  auto* row = new QHBoxLayout(choice);
  row->setContentsMargins({});
  row->addWidget(edtProjectsPath, 1);
  row->addWidget(btnProjectsPath);
  // The window's width decides where its lines end.
  pnlPathInfo =
      QuietLabel("pnlPathInfo", _("Ihre vorhandenen Projekte werden automatisch\r\nin den neuen Ordner "
                                  "verschoben, sobald Sie auf \r\nSpeichern klicken.")
                                    .simplified());
  return TabOf(
      {NewControl<QLabel>("lblProjectsPath", _("In diesem Verzeichnis werden Ihre Projekte gespeichert:")),
       choice, pnlPathInfo});
}

void TfrmSettings::ShowSettings() {
  const TProxySettings& proxy = FSettings.GetProxySettings();
  const TProxyMode mode = proxy.GetMode();
  (mode == pmSystem ? rbtSystemProxy : mode == pmManual ? rbtManualProxy : rbtNoProxy)->setChecked(true);
  pnlManualProxy->setEnabled(mode == pmManual);
  const TProxyInfoRec manual = proxy.GetManualProxy();
  edtProxyServer->setText(manual.Server);
  edtProxyPort->setText(QString::number(manual.Port));
  edtProxyUser->setText(manual.User);
  edtProxyPassword->setText(manual.Password);
  chbPoolImageAutoRotate->setChecked(FSettings.GetPoolImageAutoRotate());
  ShowProjectsPath(FSettings.GetProjectsPath());
}

void TfrmSettings::ShowProjectsPath(const QString& folder) {
  edtProjectsPath->setText(folder);
  pnlPathInfo->setVisible(folder != FSettings.GetProjectsPath());
}

bool TfrmSettings::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

void TfrmSettings::btnSaveClick() {
  if (!CheckProxyConfiguration()) return;
  SaveProxySettings();
  FSettings.SetPoolImageAutoRotate(chbPoolImageAutoRotate->isChecked());
  if (SaveProjectsPath()) SetModalResult(mrOk);
}

bool TfrmSettings::CheckProxyConfiguration() {
  if (!rbtManualProxy->isChecked()) return true;
  QString missing;
  for (const auto& [edit, line] :
       {std::pair{edtProxyServer, "- Proxy-Server"}, {edtProxyPort, "- Proxy-Port"}})
    if (edit->text().trimmed().isEmpty()) {
      missing += _(line) + '\r';
      SetSkinSection(*edit, "EDITWARNING");
    }
  if (missing.isEmpty()) return true;
  pgcSettings->setCurrentWidget(pnlManualProxy->parentWidget());
  MainApp.GetUIServices()->ShowWarningMessage(_("Sie haben die manuelle Proxy-Konfiguration gewählt.\r\n"
                                                "Bitte überprüfen Sie die folgenden Pflichtfelder:\r\n\r\n") +
                                              missing);
  return false;
}

void TfrmSettings::SaveProxySettings() {
  TProxySettings& proxy = FSettings.GetProxySettings();
  proxy.SetMode(rbtManualProxy->isChecked() ? pmManual : rbtSystemProxy->isChecked() ? pmSystem : pmNone);
  proxy.SetServer(edtProxyServer->text());
  proxy.SetPort(edtProxyPort->text().toInt());
  proxy.SetUser(edtProxyUser->text());
  proxy.SetPassword(edtProxyPassword->text());
}

void TfrmSettings::btnProjectsPathClick() {
  TfrmDialogDirectory dialog(FSettings.GetProjectsPath(), this);
  dialog.vrtShellTree->BrowseTo(edtProjectsPath->text());
  if (dialog.ShowModal() != mrOk) return;
  if (const QString folder = dialog.vrtShellTree->SelectedPath(); CheckWriteAccess(folder))
    ShowProjectsPath(folder);
}

bool TfrmSettings::SaveProjectsPath() {
  const QString oldFolder = FSettings.GetProjectsPath();
  if (edtProjectsPath->text() == oldFolder) return true;
  FMoveProgress.emplace(this, _("Bitte warten, Ihre Projekte werden verschoben..."),
                        2 * TProjectsMove::CountProjects(oldFolder));
  EnableInput(false);
  const auto showStep = [self = QPointer(this)] {
    if (self && self->FMoveProgress) self->FMoveProgress->ShowNextStep();
  };
  FMoveProjectsThread = std::make_shared<TMoveProjectsThread>(edtProjectsPath->text(), oldFolder, showStep);
  FMoveProjectsThread->SetOnError([this](const std::exception& error) {
    TDefaultLogger::GetInstance()->Error("frmSettings.OnProjectsMoveError", error);
    FMoveProgress.reset();
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Beim Kopieren Ihrer Projekte ist ein unbekannter\rFehler aufgetreten."));
  });
  FMoveProjectsThread->SetOnTerminate([this, oldFolder] { OnTerminateMoveProjects(oldFolder); });
  FMoveProjectsThread->Start();
  return false;
}

/// Not the window itself, for the questions of the move belong to it.
void TfrmSettings::EnableInput(bool enabled) {
  for (QWidget* part : std::initializer_list<QWidget*>{pgcSettings, btnSave, btnAbort})
    part->setEnabled(enabled);
}

void TfrmSettings::OnTerminateMoveProjects(const QString& oldFolder) {
  FMoveProgress.reset();
  EnableInput(true);
  const auto move = std::exchange(FMoveProjectsThread, nullptr);
  ShowProjectsPath(FSettings.GetProjectsPath());
  if (!move->GetSuccess()) return;
  // The new folder may be that of an earlier version.
  Guarded([this] {
    if (Variables::Prg.SkipsProjectUpgrade) return;
    TUpgradeWindows windows(this);
    PortalTools::UpdateProjectsToCurrentVersion(FSettings.GetProjectsPath(), windows);
  });
  FolderPages::ShowMoveSuccess(FSettings.GetProjectsPath());
  if (move->HasLeftProjects()) {
    QString text = Format(_("Nicht verschobene Projekte liegen weiterhin im Ordner %s."), {oldFolder});
    if (move->HasLateProjects()) text += '\r' + _("Von einigen fehlen Fotos oder Seiten.");
    text += "\r\r" + _("Sie sehen sie wieder, wenn Sie diesen Ordner als Projektverzeichnis wählen.");
    MainApp.GetUIServices()->ShowInfoMessage(text);
  }
  for (const QString& title : move->TakenOutOfBasket())
    MainApp.GetUIServices()->ShowWarningMessage(
        Format(_("Projekt '%s' wurde nicht verschoben\rund deshalb aus dem Warenkorb genommen."), {title}));
  SetModalResult(mrOk);
}

void RegisterSettingsModule(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>("SETTINGS", FormClass<TfrmSettings>(), mvmDesigned));
}
