#include "ordering/transfer/TransferForm.h"

#include "basket/customer/FormControls.h"
#include "foundation/core/ILogger.h"
#include "platform/application/Messages.h"
#include "platform/controls/Picture.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/web/BrowserPane.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QProgressBar>

#include <algorithm>

TTransferForm::TTransferForm(QWidget* owner)
    : TOrderStageForm(owner),
      lblAction(FormControls::NewLabel("lblAction", {}, "DIALOGSTRONG")),
      lblSubAction(FormControls::NewLabel("lblSubAction", {}, "DIALOGNOTE")),
      lblRemainingTime(FormControls::NewLabel("lblRemainingTime", {}, "DIALOGNOTE")),
      pgbProgress(NewControl<QProgressBar>("pgbProgress")) {
  pgbProgress->setTextVisible(false);
}

QLayout* TTransferForm::NewStatusRow() const {
  auto* status = new QHBoxLayout;
  status->setSpacing(16);
  status->addWidget(lblAction, 1);
  status->addWidget(lblSubAction);
  status->addWidget(lblRemainingTime);
  return status;
}

void TTransferForm::Open(QWidget& host, const QString& stepBarImage, const QString& htmlFile) {
  const auto warn = [this](const char* pattern, const QString& file) {
    TDefaultLogger::GetInstance()->Warn(objectName() + ".InitializationNeeded", Format(pattern, {file}));
  };
  LoadDesign(*this);
  if (!imgStepBar->LoadFile(stepBarImage)) warn("Stepbar-image-file \"%s\" does not exist", stepBarImage);
  if (FileExists(htmlFile))
    wbHtml->Navigate(htmlFile);
  else
    warn("Html-file \"%s\" does not exist", htmlFile);
  Embed(host);
  ShowForm();
  setFocus();
  ProcessMessagesWithoutInput();
}

void TTransferForm::SetActionText(const QString& text) {
  lblAction->setText(text);
  lblSubAction->clear();
  lblRemainingTime->clear();
  SetPosition(0);
}

void TTransferForm::SetSubActionText(const QString& text) { lblSubAction->setText(text); }

void TTransferForm::SetRemainingTimeText(const QString& text) { lblRemainingTime->setText(text); }

void TTransferForm::ShowStopping() {
  lblSubAction->setText(_("Vorgang wird abgebrochen..."));
  lblRemainingTime->clear();
}

int TTransferForm::GetPosition() const { return std::max(pgbProgress->value(), 0); }

void TTransferForm::SetMax(int value) {
  FMax = value;
  pgbProgress->setMaximum(std::max(value, 1));  // with 0 it would run to and fro
}

void TTransferForm::SetPosition(int value) {
  pgbProgress->setValue(std::clamp(value, 0, std::max(FMax, 0)));
  ProcessMessages();
}
