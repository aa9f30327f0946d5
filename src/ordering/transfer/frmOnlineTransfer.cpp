#include "ordering/transfer/frmOnlineTransfer.h"

#include "basket/customer/FormControls.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"

#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

TfrmOnlineTransfer::TfrmOnlineTransfer(QWidget* owner)
    : TTransferForm(owner),
      imgUpload(NewControl<TPicture>("imgUpload")),
      lblCancel(FormControls::NewButton("lblCancel", "Übertragung abbrechen")) {
  setObjectName("frmOnlineTransfer");
  // An Enter or a blank that was meant for "Kaufen" must not stop the order.
  lblCancel->setAutoDefault(false);
  auto* panel = WithSkin("FOOTER", NewControl<TPanel>("pnlTransfer"));
  panel->setFocusPolicy(Qt::ClickFocus);
  setFocusProxy(panel);

  auto* grid = new QGridLayout(panel);
  grid->setContentsMargins(32, 20, 32, 24);
  grid->setHorizontalSpacing(24);
  grid->setColumnStretch(1, 1);
  // The second click on "Kaufen", which stands on the right, must not stop the order.
  grid->addWidget(lblCancel, 2, 0, 2, 1, Qt::AlignBottom);
  grid->addWidget(imgUpload, 0, 2, 4, 1, Qt::AlignVCenter);
  grid->addWidget(FormControls::NewLabel("lblTransferCaption", "Fast geschafft!", "DIALOGHEADLINE"), 0, 1);
  grid->addWidget(FormControls::NewLabel(
                      "lblHint", "Wir übertragen nur noch Ihre Auftrags- und Bilddaten an unsere Server."),
                  1, 1);
  grid->addLayout(NewStatusRow(), 2, 1);
  grid->addWidget(pgbProgress, 3, 1);
  layout()->addWidget(panel);
}

void TfrmOnlineTransfer::ShowStopping() {
  lblCancel->setEnabled(false);
  TTransferForm::ShowStopping();
}
