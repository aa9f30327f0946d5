#include "ordering/payment/frmExternalPayment.h"

#include "basket/customer/FormControls.h"
#include "platform/controls/Panel.h"
#include "platform/text/Format.h"
#include "platform/web/BrowserPane.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

TfrmExternalPayment::TfrmExternalPayment(const QString& provider, QWidget* owner)
    : TOrderStageForm(owner),
      lblHint(FormControls::NewLabel("lblHint", {}, "DIALOGNOTE")),
      btnBackward(FormControls::NewButton("btnBackward", "Abbrechen", "PAYMENTBUTTON")),
      btnForward(FormControls::NewButton("btnForward", "Weiter zum Upload", "BUTTONPREF")) {
  setObjectName("frmExternalPayment");
  lblHint->setText(Format(
      _("Sie bezahlen auf der Seite von %s. Gleich danach wird Ihre Bestellung übertragen."), {provider}));
  for (QPushButton* button : {btnBackward, btnForward}) button->setAutoDefault(false);
  // Or the next customer would pay as the one before. Only now: the confirmation of a payment needs them.
  wbHtml->SetForgetsCookies(true);

  auto* bottom = WithSkin("FOOTER", NewControl<TPanel>("pnlBottom"));
  // A blank that was meant for "Kaufen" must not cancel.
  bottom->setFocusPolicy(Qt::ClickFocus);
  setFocusProxy(bottom);
  auto* buttons = new QHBoxLayout(bottom);
  buttons->setContentsMargins(24, 14, 24, 14);
  buttons->setSpacing(20);
  buttons->addWidget(btnBackward);
  buttons->addWidget(lblHint, 1);
  buttons->addWidget(btnForward);
  layout()->addWidget(bottom);
}

void TfrmExternalPayment::ShowConcluding() {
  btnBackward->setEnabled(false);
  lblHint->setText(_("Ihre Zahlung wird abgeschlossen..."));
}
