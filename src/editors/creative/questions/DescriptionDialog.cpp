#include "editors/creative/questions/DescriptionDialog.h"

#include "document/model/dtpDocument.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/DtpExtractor.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

TfrmCreativeEditorDescription::TfrmCreativeEditorDescription(QWidget* owner)
    : TEditorDialog(owner, "frmCreativeEditorDescription", _("Projekttitel")),
      edDescription(NewControl<QLineEdit>("edDescription")),
      btnAbort(AddButton("btnAbort", _("Abbrechen"), mrCancel)),
      btnNextOne(AddMainButton("btnNextOne", _("Weiter"), mrNone)),
      btnNextTwo(AddMainButton("btnNextTwo", _("Weiter"), mrNone)) {
  setFixedWidth(460);
  edDescription->setAccessibleName(_("Projekttitel"));
  Body->addWidget(NewLabel("lblDescription", _("Geben Sie bitte Ihren Projekttitel ein."), "DIALOGHEADLINE"));
  Body->addWidget(edDescription);
  Body->addWidget(NewLabel(
      "lblHint",
      _("Ihr Projekt wird mit diesem Namen in der \r\nProjektübersicht \"Meine Projekte\" gespeichert."),
      "DIALOGNOTE"));
  for (QPushButton* button : {btnNextOne, btnNextTwo})
    connect(button, &QPushButton::clicked, this, [this] { Confirm(); });
}

QString TfrmCreativeEditorDescription::Title() const { return edDescription->text().trimmed(); }

void TfrmCreativeEditorDescription::LimitToSpineTitle(TdtpDocument& document) {
  if (TdtpPage* cover = document.GetPages(0))
    FSpineTitle = dynamic_cast<TdtpTextBaseShape*>(TDtpExtractor(*cover).GetShapeByName("COVERTITLESLAVE"));
}

void TfrmCreativeEditorDescription::BeforeShow() {
  TEditorDialog::BeforeShow();
  edDescription->selectAll();
  edDescription->setFocus();
}

bool TfrmCreativeEditorDescription::PreviewKey(QKeyEvent& event) {
  if (focusWidget() != edDescription) return TEditorDialog::PreviewKey(event);
  if (event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter) {
    Confirm();
    return true;
  }
  const bool adds =
      !event.text().isEmpty() && event.text().front().isPrint() && !edDescription->hasSelectedText();
  return (adds && !FitsOnSpine(edDescription->text() + event.text())) || TEditorDialog::PreviewKey(event);
}

void TfrmCreativeEditorDescription::Confirm() {
  if (Title().isEmpty())
    edDescription->setFocus();
  else
    SetModalResult(mrOk);
}

bool TfrmCreativeEditorDescription::FitsOnSpine(const QString& title) const {
  if (!FSpineTitle) return true;
  TdtpMemoShape sample;
  sample.SetFontName(FSpineTitle->FontName());
  sample.SetFontHeightPts(FSpineTitle->GetFontHeightPts());
  sample.SetFontStyle(FSpineTitle->FontStyle());
  sample.SetWordWrap(false);
  sample.SetAutoSize(true);
  sample.SetText(title);
  return sample.DocWidth() <= FSpineTitle->DocWidth();
}

std::optional<QString> AskForProjectTitle(QWidget* owner, const QString& title, TdtpDocument& document) {
  TfrmCreativeEditorDescription dialog(owner);
  dialog.btnAbort->hide();
  dialog.btnNextOne->hide();
  dialog.edDescription->setText(title);
  dialog.LimitToSpineTitle(document);
  if (dialog.ShowModal() != mrOk) return {};
  return dialog.Title();
}
