#include "editors/creative/extras/frmCreativeEditorBarcode.h"

#include "editors/creative/context/HelpPage.h"
#include "editors/creative/dialogs/Stepper.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "platform/application/TidyInput.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QRegularExpression>
#include <QToolButton>

namespace {

QString TextOfQrEdit(const QWidget& edit) {
  const auto* line = qobject_cast<const QLineEdit*>(&edit);
  return line ? line->text() : static_cast<const QPlainTextEdit&>(edit).toPlainText();
}

/// So that "0171 / 23 45" can be pasted.
QString PhoneNumberIn(QString text) {
  static const QRegularExpression other("[^0-9+]");
  return text.remove(other);
}

void ShowQrCodeHelp() {
  const QString file = HtmlPageFile("QRCode/QRCode");
  if (FileExists(file))
    ShowHelpPage(file);
  else
    MainApp.GetUIServices()->ShowInfoMessage(
        _("Informationen zum QR-Code konnten nicht\n\rangezeigt werden."));
}

}  // namespace

TfrmCreativeEditorBarcode::TfrmCreativeEditorBarcode(QWidget* owner)
    : TEditorDialog(owner, "frmCreativeEditorBarcode", _("QR-Code")),
      cboBarcode(NewControl<TChoiceBox>("cboBarcode")),
      edtUrl(NewControl<QLineEdit>("edtUrl")),
      edtEmail(NewControl<QLineEdit>("edtEmail")),
      edtPhone(NewControl<QLineEdit>("edtPhone")),
      edtSmsTo(NewControl<QLineEdit>("edtSmsTo")),
      edtWidth(NewControl<QLineEdit>("edtWidth")),
      edtSms(NewControl<QPlainTextEdit>("edtSms")),
      edtText(NewControl<QPlainTextEdit>("edtText")),
      btnBarcodeColor(NewControl<TColorField>("btnBarcodeColor")),
      lblTooLong(NewLabel("lblTooLong", _("Das ist zu lang für einen QR-Code. Bitte kürzen Sie es."),
                          "DIALOGWARNING")),
      btnHelp(AddButton("btnHelp", _("So funktioniert's"), mrNone)),
      btAbort(AddButton("btAbort", _("Abbrechen"), mrAbort)),
      btNext(AddMainButton("btNext", _("Weiter"), mrNone)),
      FFields(new QFormLayout) {
  setFixedWidth(740);
  setMinimumHeight(400);
  Footer->removeWidget(btnHelp);
  Footer->insertWidget(0, btnHelp);
  auto* columns = new QHBoxLayout;
  columns->setSpacing(0);
  Body->setContentsMargins({});
  Body->addLayout(columns);
  columns->addLayout(NewFields(), 1);
  columns->addWidget(NewExplanation());
  SetWidth(TQrCode::SmallestWidth);
  btnBarcodeColor->SetColor({});

  connect(cboBarcode, &QComboBox::activated, this, [this] { cboBarcodeChange(); });
  connect(btnWidthMinus, &QToolButton::clicked, this, [this] { SetWidth(edtWidth->text().toInt() - 1); });
  connect(btnWidthPlus, &QToolButton::clicked, this, [this] { SetWidth(edtWidth->text().toInt() + 1); });
  connect(btnBarcodeColor, &QAbstractButton::clicked, this, [this] {
    if (const auto color = TfrmColors::Execute(this, btnBarcodeColor->Color()))
      btnBarcodeColor->SetColor(*color);
  });
  connect(btnHelp, &QPushButton::clicked, this, ShowQrCodeHelp);
  connect(btNext, &QPushButton::clicked, this, [this] {
    if (ValidateEdits()) SetModalResult(mrOk);
  });
}

QLayout* TfrmCreativeEditorBarcode::NewFields() {
  for (const char* kind : {"Website", "Email", "Telefon", "SMS", "Text"}) cboBarcode->AddLine(_(kind), kind);
  cboBarcode->setCurrentIndex(qrWebsite);
  for (QLineEdit* number : {edtPhone, edtSmsTo}) number->setValidator(new TTidyInput(*number, PhoneNumberIn));
  // A line cannot show where a pasted address was broken.
  for (QLineEdit* address : {edtUrl, edtEmail})
    address->setValidator(new TTidyInput(*address, TQrCode::JoinLines));
  for (QPlainTextEdit* memo : {edtSms, edtText}) {
    memo->setTabChangesFocus(true);
    memo->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    memo->setFixedHeight(memo == edtSms ? 84 : 126);
  }
  edtWidth->setReadOnly(true);
  edtWidth->setFocusPolicy(Qt::NoFocus);
  edtWidth->setAlignment(Qt::AlignCenter);
  const TStepper width(*edtWidth);
  (btnWidthMinus = width.btnQuantityMinus)->setObjectName("btnWidthMinus");
  (btnWidthPlus = width.btnQuantityPlus)->setObjectName("btnWidthPlus");
  width.Row->addStretch();
  btnBarcodeColor->setFixedSize(144, 36);
  btnBarcodeColor->setText(_("Farbe wählen"));

  FFields->setContentsMargins(24, 20, 24, 12);
  FFields->setSpacing(10);
  FFields->addRow(_("Typ:"), cboBarcode);
  const std::pair<const char*, QWidget*> edits[] = {{"Website:", edtUrl},   {"Email:", edtEmail},
                                                    {"Telefon:", edtPhone}, {"Telefon:", edtSmsTo},
                                                    {"Text:", edtSms},      {"Text:", edtText}};
  for (const auto& [caption, edit] : edits) FFields->addRow(_(caption), edit);
  FFields->addRow(QString(), lblTooLong);
  FFields->addRow(_("Größe (cm):"), width.Row);
  FFields->addRow(_("Farbe:"), btnBarcodeColor);
  return FFields;
}

QWidget* TfrmCreativeEditorBarcode::NewExplanation() {
  auto* panel = NewControl<TPanel>("pnlRight");
  SetSkinSection(*panel, "DIALOGASIDE");
  panel->setFixedWidth(330);
  auto* rows = new QVBoxLayout(panel);
  rows->setContentsMargins(20, 20, 20, 20);
  rows->setSpacing(12);
  rows->addWidget(NewControl<TPicture>("imgBarcode"));
  rows->addWidget(NewLabel(
      "sLabel2",
      _("Ein QR-Code funktioniert ähnlich wie ein Strichcode. Mit ihm können Sie Textbotschaften "
        "übermitteln, Internetseiten verlinken und Videos (z. B. auf YouTube) abspielen.\r\n\r\n"
        "Mit der Kamera Ihres Smartphones und mit Hilfe einer App (QR-Code Scanner) können Sie den Code "
        "abfotografieren. Schon erscheint zu Ihren Bildern ein Video, eine Website zu Ihrem Urlaubsziel "
        "oder eine Botschaft für Ihren Schatz.")));
  rows->addStretch();
  return panel;
}

void TfrmCreativeEditorBarcode::SetBarCodeText(const QString& settings) {
  const TQrCode code = TQrCode::FromSettings(settings);
  SetWidth(code.Width);
  for (QWidget* size : std::initializer_list<QWidget*>{edtWidth, btnWidthMinus, btnWidthPlus})
    size->setEnabled(false);
  cboBarcode->setCurrentIndex(code.Kind);
  btnBarcodeColor->SetColor(code.Color);
  edtSms->setPlainText(ToDisplayLines(code.Message()));
  if (auto* line = qobject_cast<QLineEdit*>(ShownEdits().first()))
    line->setText(code.Entry());
  else
    edtText->setPlainText(ToDisplayLines(code.Entry()));
}

TQrCode TfrmCreativeEditorBarcode::GetBarcode() const {
  TQrCode code;
  code.Width = edtWidth->text().toInt();
  code.Color = btnBarcodeColor->Color();
  code.SetContent(static_cast<TQrKind>(cboBarcode->currentIndex()), TextOfQrEdit(*ShownEdits().first()),
                  edtSms->toPlainText());
  return code;
}

void TfrmCreativeEditorBarcode::BeforeShow() {
  cboBarcodeChange();
  TEditorDialog::BeforeShow();
}

QList<QWidget*> TfrmCreativeEditorBarcode::ShownEdits() const {
  const QList<QWidget*> byKind[] = {{edtUrl}, {edtEmail}, {edtPhone}, {edtSmsTo, edtSms}, {edtText}};
  return byKind[cboBarcode->currentIndex()];
}

void TfrmCreativeEditorBarcode::cboBarcodeChange() {
  ClearWarnings();
  const QList<QWidget*> shown = ShownEdits();
  for (QWidget* edit : std::initializer_list<QWidget*>{edtUrl, edtEmail, edtPhone, edtSmsTo, edtSms, edtText})
    FFields->setRowVisible(edit, shown.contains(edit));
  shown.first()->setFocus();
}

void TfrmCreativeEditorBarcode::ClearWarnings() {
  for (QWidget* edit : ShownEdits()) SetSkinSection(*edit, "EDIT");
  FFields->setRowVisible(lblTooLong, false);
}

bool TfrmCreativeEditorBarcode::ValidateEdits() {
  ClearWarnings();
  const QList<QWidget*> shown = ShownEdits();
  bool isValid = true;
  const auto mark = [&isValid](QWidget& edit) {
    SetSkinSection(edit, "EDITWARNING");
    edit.setFocus();
    isValid = false;
  };
  for (auto edit = shown.rbegin(); edit != shown.rend(); ++edit)
    if (TextOfQrEdit(**edit).trimmed().isEmpty()) mark(**edit);
  if (isValid && !GetBarcode().FitsIntoSymbol()) {
    mark(*shown.last());
    FFields->setRowVisible(lblTooLong, true);
  }
  return isValid;
}

void TfrmCreativeEditorBarcode::SetWidth(int centimetres) {
  edtWidth->setText(QString::number(std::clamp(centimetres, TQrCode::SmallestWidth, TQrCode::LargestWidth)));
}
