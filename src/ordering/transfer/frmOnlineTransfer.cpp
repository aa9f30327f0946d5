#include "ordering/transfer/frmOnlineTransfer.h"

#include "foundation/app/Translation.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"

#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

TfrmOnlineTransfer::TfrmOnlineTransfer(QWidget* owner)
    : TTransferForm(owner),
      imgUpload(NewControl<TPicture>("imgUpload")),
      lblCancel(NewControl<QPushButton>("lblCancel")) {
  setObjectName("frmOnlineTransfer");
  lblCancel->setText(_("Übertragung abbrechen"));
  // An Enter or a blank that was meant for "Kaufen" must not stop the order.
  lblCancel->setAutoDefault(false);
  auto* panel = NewControl<TPanel>("pnlTransfer", "FOOTER");
  panel->setFocusPolicy(Qt::ClickFocus);
  setFocusProxy(panel);

  auto* grid = new QGridLayout(panel);
  grid->setContentsMargins(32, 20, 32, 24);
  grid->setHorizontalSpacing(24);
  grid->setColumnStretch(1, 1);
  grid->addWidget(imgUpload, 0, 0, 4, 1, Qt::AlignVCenter);
  grid->addWidget(NewLabel("lblTransferCaption", "DIALOGHEADLINE", _("Fast geschafft!")), 0, 1);
  grid->addWidget(
      NewLabel("lblHint", {}, _("Wir übertragen nur noch Ihre Auftrags- und Bilddaten an unsere Server.")), 1,
      1);
  grid->addLayout(NewStatusRow(), 2, 1);
  grid->addWidget(pgbProgress, 3, 1);
  grid->addWidget(lblCancel, 2, 2, 2, 1, Qt::AlignBottom);
  layout()->addWidget(panel);
}

void TfrmOnlineTransfer::ShowStopping() {
  lblCancel->setEnabled(false);
  TTransferForm::ShowStopping();
}
