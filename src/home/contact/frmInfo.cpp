#include "home/contact/frmInfo.h"

#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "foundation/tools/IOsTools.h"
#include "home/contact/DiagnosticData.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/net/NetError.h"
#include "platform/text/Format.h"
#include "platform/xml/Xml.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QKeyEvent>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>
#include <QVBoxLayout>

namespace {
constexpr int InfoWidth = 600, PicturesWidth = 150;

template <class T>
T* AddTo(QBoxLayout& layout, const char* name) {
  auto* control = new T;
  control->setObjectName(name);
  layout.addWidget(control);
  return control;
}

QLabel* AddText(QBoxLayout& rows, const char* name, const QString& text, const QString& section = {}) {
  auto* label = AddTo<QLabel>(rows, name);
  label->setText(text);
  label->setWordWrap(true);
  SetSkinSection(*label, section);
  return label;
}

TPanel* AddLine(QBoxLayout& rows, const char* name) {
  auto* line = AddTo<TPanel>(rows, name);
  line->setFixedHeight(1);
  SetSkinSection(*line, "INFOLINE");
  return line;
}

QString VersionText() {
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  return Variables::Prg.IsTestInstallation
             ? Format(_("TESTVERSION (%s)"), {settings.GetRelease()})
             : Format(_("Version %s (%s)"), {settings.GetRelease(), settings.GetReleaseDate()});
}

void StartRemoteSupport() {
  const QString program = ResourcesFolder() + "TeamViewer/TeamViewerQS_de.exe";
  if (FileExists(program)) TContext<IOsTools>::GetInstance()->ShellOpen(ResolvePath(program));
}

/// The exceptions' own texts are for the log.
QString NotSentText(const std::exception& error) {
  if (dynamic_cast<const EInvalidConfiguration*>(&error))
    return _("Für Diagnose-Daten ist keine Adresse hinterlegt.");
  const auto* failure = dynamic_cast<const ENetError*>(&error);
  return failure && failure->Failure() == TNetFailure::NoConnection
             ? _("Die Daten konnten nicht übertragen werden.\rBitte überprüfen Sie Ihre Internetverbindung.")
             : _("Die Daten konnten nicht übertragen werden.");
}
}  // namespace

TfrmInfo::TfrmInfo(QWidget* owner) : TForm(owner) {
  setObjectName("frmInfo");
  setWindowTitle(_("Kundenservice"));
  SetSkinSection(*this, "DIALOG");
  SetKeyPreview(true);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  auto* columns = new QHBoxLayout;
  rows->addLayout(columns, 1);
  columns->addWidget(CreatePictures());
  pnlClient = AddTo<TPanel>(*columns, "pnlClient");
  CreateTexts();
  AddLine(*rows, "pnlLine3");
  auto* bottom = new QHBoxLayout(AddTo<TPanel>(*rows, "pnlBottom"));
  bottom->setContentsMargins(20, 12, 20, 12);
  bottom->addStretch();
  btnClose = AddTo<QPushButton>(*bottom, "btnClose");
  btnClose->setText(_("Schließen"));
  btnClose->setDefault(true);
  SetSkinSection(*btnClose, "BUTTONPREF");

  SetButtonResult(*btnClose, mrOk);
  connect(btnSend, &QPushButton::clicked, this, &TfrmInfo::btnSendClick);
  connect(btnSupport, &QPushButton::clicked, this, StartRemoteSupport);
  connect(lblCustomerServiceDescription, &THtmlLabel::LinkActivated, this,
          [](const QString& link) { OpenLink(link); });
}

TPanel* TfrmInfo::CreatePictures() {
  auto* panel = new TPanel;
  panel->setObjectName("pnlLeft");
  panel->setFixedWidth(PicturesWidth);
  SetSkinSection(*panel, "INFOSIDE");
  auto* rows = new QVBoxLayout(panel);
  rows->setContentsMargins({});
  imgInfoTop = AddTo<TPicture>(*rows, "imgInfoTop");
  rows->addStretch();
  imgInfoBottom = AddTo<TPicture>(*rows, "imgInfoBottom");
  for (TPicture* picture : {imgInfoTop, imgInfoBottom}) picture->installEventFilter(this);
  return panel;
}

void TfrmInfo::CreateTexts() {
  auto* rows = new QVBoxLayout(pnlClient);
  rows->setContentsMargins(20, 18, 20, 14);
  rows->setSpacing(10);
  AddText(*rows, "lblInfo", _("Kundenservice"), "DIALOGHEADLINE");
  lblCustomerServiceDescription = AddTo<THtmlLabel>(*rows, "lblCustomerServiceDescription");
  AddLine(*rows, "pnlLine1");

  lblSupportTitle = AddText(*rows, "lblSupportTitle", _("Support"), "DIALOGSTRONG");
  lblSupport = AddText(*rows, "lblSupport", {});
  lblSupportFooter = AddText(*rows, "lblSupportFooter", {}, "DIALOGNOTE");
  auto* buttons = new QHBoxLayout;
  rows->addLayout(buttons);
  btnSend = AddTo<QPushButton>(*buttons, "btnSend");
  btnSend->setText(_("Daten übermitteln"));
  btnSupport = AddTo<QPushButton>(*buttons, "btnSupport");
  btnSupport->setText(_("Support starten"));
  for (QPushButton* button : {btnSend, btnSupport}) button->setAutoDefault(false);
  pnlLine2 = AddLine(*rows, "pnlLine2");

  auto* about = new QVBoxLayout;
  about->setSpacing(2);
  rows->addLayout(about);
  AddText(*about, "lblSoftware", "Velmora", "DIALOGSTRONG");
  lblVersion = AddText(*about, "lblVersion", VersionText(), "DIALOGNOTE");
  AddText(*about, "lblCopyright", "© Velmora", "DIALOGNOTE");
  lbResources = AddTo<QListWidget>(*rows, "lbResources");
  lbResources->setSelectionMode(QAbstractItemView::NoSelection);
  lbResources->setFocusPolicy(Qt::NoFocus);
  SetSkinSection(*lbResources, "INFOLIST");
  rows->addStretch();
}

void TfrmInfo::BeforeShow() {
  btnClose->setFocus();
  LoadInfoResources();
  for (TPicture* picture : {imgInfoTop, imgInfoBottom})
    picture->setFixedHeight(picture->Image().deviceIndependentSize().toSize().height());
  SetPositionOfControls();
}

void TfrmInfo::LoadInfoResources() {
  const QString language = MainApp.GetContainer()->GetSettings().GetLanguageId();
  const auto predefined = TXmlDocument::FromFile(ResourcesFolder() + "Predefined.xml");
  lbResources->clear();
  for (const TXmlNode package : predefined->Root().Child("inforesources")) {
    const QString id = package.AttributeOr("id"), file = PathInside(ResourcesFolder(), id);
    if (FileExists(file))
      lbResources->addItem(package.AttributeOr(language, id) + " (" +
                           FormatDateTime("DD.MM.YYYY", FileTime(file)) + ')');
  }
  lbResources->setVisible(lbResources->count() > 0);
}

void TfrmInfo::SetPositionOfControls() {
  constexpr int mostLines = 5;
  if (lblSupportTitle->isHidden() || btnSupport->isHidden())
    for (QWidget* part : std::initializer_list<QWidget*>{lblSupportTitle, lblSupport, lblSupportFooter,
                                                         btnSend, btnSupport, pnlLine2})
      part->hide();
  ensurePolished();
  // On a low screen it shrinks, down to one line, and scrolls.
  const int line = lbResources->sizeHintForRow(0), frame = 2 * lbResources->frameWidth() + 2;
  lbResources->setMinimumHeight(line + frame);
  lbResources->setMaximumHeight(std::min(lbResources->count(), mostLines) * line + frame);
  setFixedSize(InfoWidth, layout()->totalHeightForWidth(InfoWidth));
}

bool TfrmInfo::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

/// Shift, Ctrl and a click on a picture fail on purpose: so the service can have an error report sent.
bool TfrmInfo::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::MouseButtonPress && (watched == imgInfoTop || watched == imgInfoBottom))
    if (const auto& mouse = static_cast<const QMouseEvent&>(*event);
        mouse.button() == Qt::LeftButton &&
        mouse.modifiers().testFlags(Qt::ShiftModifier | Qt::ControlModifier))
      Raise(EBaseException("Zugriffsverletzung"));
  return TForm::eventFilter(watched, event);
}

void TfrmInfo::btnSendClick() {
  try {
    const TWaitCursor cursor;
    const TPleaseWait wait(this);
    frmPleaseWait->lblCaption->setText(_("Diagnose-Daten übertragen ..."));
    frmPleaseWait->PaintAtOnce();
    DiagnosticData::Send();
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Warn("frmInfo.btnSendClick", ExceptionMessage(error));
    MainApp.GetUIServices()->ShowWarningMessage(NotSentText(error), _("Übertragungsfehler"));
  }
}

void RegisterInfoModule(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>("INFO", FormClass<TfrmInfo>(), mvmDesigned));
}
