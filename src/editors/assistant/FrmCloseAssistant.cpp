#include "editors/assistant/FrmCloseAssistant.h"

#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPushButton>

TFrmCloseAssistant::TFrmCloseAssistant(QWidget* owner)
    : TEditorDialog(owner, "FrmCloseAssistant", {}),
      lblMessage(NewControl<THtmlLabel>("lblMessage")),
      btnYes(AddButton("btnYes", _("Ja"), mrYes)),
      btnNo(AddMainButton("btnNo", _("Nein"), mrNo)) {
  setFixedWidth(500);
  // Enter answers no question.
  btnNo->setDefault(false);
  setFocusPolicy(Qt::StrongFocus);
  setFocus();
  auto* sign = NewControl<TPicture>("imgInformation");
  sign->SetImage(DrawMessageSign(TMessageSign::Information, 40, devicePixelRatioF()));
  auto* row = new QHBoxLayout;
  row->setSpacing(18);
  row->addWidget(sign, 0, Qt::AlignTop);
  row->addWidget(lblMessage, 1);
  Body->addLayout(row);
}

TConfirmationType TFrmCloseAssistant::Show(QWidget* owner, const QString& caption, const QString& msgTextHtml,
                                           const QString& yesText, const QString& noText) {
  TFrmCloseAssistant form(owner);
  form.FCaption = caption;
  form.lblMessage->SetHtml(msgTextHtml);
  form.btnYes->setText(yesText);
  form.btnNo->setText(noText);
  const TModalResult result = form.ShowModal();
  return result == mrYes ? ctYes : result == mrNo ? ctNo : ctAbort;
}

void TFrmCloseAssistant::BeforeShow() {
  TEditorDialog::BeforeShow();
  setWindowTitle(FCaption);
}
