#include "ordering/transfer/frmOnlineTransfer.h"

#include "foundation/app/Translation.h"
#include "platform/application/Messages.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/web/BrowserPane.h"

#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

#include <algorithm>

namespace {
template <class T>
T* TransferControl(const char* name, const QString& section = {}) {
  auto* control = new T;
  control->setObjectName(name);
  SetSkinSection(*control, section);
  return control;
}

QLabel* TransferLabel(const char* name, const QString& section, const QString& text = {}) {
  auto* label = TransferControl<QLabel>(name, section);
  label->setText(text);
  return label;
}
}  // namespace

TfrmOnlineTransfer::TfrmOnlineTransfer(QWidget* owner)
    : TForm(owner),
      imgStepBar(TransferControl<TPicture>("imgStepBar")),
      wbHtml(TransferControl<TBrowserPane>("wbHtml")) {
  setObjectName("frmOnlineTransfer");
  auto* stepBar = TransferControl<TPanel>("pnlStepBar", "HEADER");
  auto* steps = new QHBoxLayout(stepBar);
  steps->setContentsMargins(16, 12, 16, 12);
  steps->addWidget(imgStepBar, 0, Qt::AlignCenter);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(stepBar);
  rows->addWidget(wbHtml, 1);
  rows->addWidget(CreateTransferPanel());
}

TPanel* TfrmOnlineTransfer::CreateTransferPanel() {
  imgUpload = TransferControl<TPicture>("imgUpload");
  lblAction = TransferLabel("lblAction", "DIALOGSTRONG");
  lblSubAction = TransferLabel("lblSubAction", "DIALOGNOTE");
  lblRemainingTime = TransferLabel("lblRemainingTime", "DIALOGNOTE");
  pgbProgress = TransferControl<QProgressBar>("pgbProgress");
  pgbProgress->setTextVisible(false);
  lblCancel = TransferControl<QPushButton>("lblCancel");
  lblCancel->setText(_("Übertragung abbrechen"));
  // An Enter or a blank that was meant for "Kaufen" must not stop the order.
  lblCancel->setAutoDefault(false);
  auto* panel = TransferControl<TPanel>("pnlTransfer", "FOOTER");
  panel->setFocusPolicy(Qt::ClickFocus);
  setFocusProxy(panel);

  auto* status = new QHBoxLayout;
  status->setSpacing(16);
  status->addWidget(lblAction, 1);
  status->addWidget(lblSubAction);
  status->addWidget(lblRemainingTime);
  auto* grid = new QGridLayout(panel);
  grid->setContentsMargins(32, 20, 32, 24);
  grid->setHorizontalSpacing(24);
  grid->setColumnStretch(1, 1);
  grid->addWidget(imgUpload, 0, 0, 4, 1, Qt::AlignVCenter);
  grid->addWidget(TransferLabel("lblTransferCaption", "DIALOGHEADLINE", _("Fast geschafft!")), 0, 1);
  grid->addWidget(TransferLabel("lblHint", {},
                                _("Wir übertragen nur noch Ihre Auftrags- und Bilddaten an unsere Server.")),
                  1, 1);
  grid->addLayout(status, 2, 1);
  grid->addWidget(pgbProgress, 3, 1);
  grid->addWidget(lblCancel, 2, 2, 2, 1, Qt::AlignBottom);
  return panel;
}

void TfrmOnlineTransfer::SetActionText(const QString& text) {
  lblAction->setText(text);
  lblSubAction->clear();
  lblRemainingTime->clear();
  SetPosition(0);
}

void TfrmOnlineTransfer::SetSubActionText(const QString& text) { lblSubAction->setText(text); }

void TfrmOnlineTransfer::SetRemainingTimeText(const QString& text) { lblRemainingTime->setText(text); }

void TfrmOnlineTransfer::ShowStopping() {
  lblCancel->setEnabled(false);
  lblSubAction->setText(_("Vorgang wird abgebrochen..."));
  lblRemainingTime->clear();
}

int TfrmOnlineTransfer::GetPosition() const { return std::max(pgbProgress->value(), 0); }

void TfrmOnlineTransfer::SetMax(int value) {
  FMax = value;
  pgbProgress->setMaximum(std::max(value, 1));  // with 0 it would run to and fro
}

void TfrmOnlineTransfer::SetPosition(int value) {
  pgbProgress->setValue(std::clamp(value, 0, std::max(FMax, 0)));
  ProcessMessages();
}
