/*
 * Builds the voucher window and lets the presenter read, mark and close it through TVoucherView.
 * Both buttons go to the presenter, which decides whether the window closes. Escape closes it
 * directly with mrAbort, the result that Abbrechen leads to as well. The code stays in the edit
 * until the presenter asks for it.
 */
#include "basket/dialogs/VoucherView.h"

#include "basket/customer/FormControls.h"
#include "platform/controls/Picture.h"
#include "shell/skin/Skin.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>

TfrmShoppingBasketVoucher::TfrmShoppingBasketVoucher(QWidget* owner)
    : TForm(owner), edtVoucher(FormControls::NewEdit("edtVoucher")) {
  setObjectName("frmShoppingBasketVoucher");
  setWindowTitle(ProgramTitle());
  SetKeyPreview(true);

  using namespace FormControls;
  QPushButton *activate = NewButton("btnActive", "Aktivieren", "BUTTONPREF"),
              *abort = NewButton("btnAbort", "Abbrechen");
  auto* rows = new QVBoxLayout(this);
  // Ties the window to the size its contents need, so the user cannot resize it.
  rows->setSizeConstraint(QLayout::SetFixedSize);
  rows->setContentsMargins(24, 20, 24, 20);
  rows->setSpacing(12);
  rows->addWidget(NewLabel("sLabel1", "Gutschein einlösen", "FORMHEADING"));
  rows->addWidget(NewControl<TPicture>("imgVoucher"), 0, Qt::AlignHCenter);
  rows->addWidget(
      NewLabel("lblVoucher", "Haben Sie einen Gutschein? \r\nGeben Sie hier Ihren Gutscheincode ein"));
  rows->addWidget(edtVoucher);
  rows->addLayout(NewButtonRow(*abort, *activate));
  edtVoucher->setMinimumWidth(320);
  edtVoucher->setFocus();

  // The pointer is read at the click, not on connecting, so SetPresenter may come after the
  // constructor but has to come before a click.
  connect(activate, &QPushButton::clicked, this, [this] { FPresenter->NotifyActivateClick(); });
  connect(abort, &QPushButton::clicked, this, [this] { FPresenter->NotifyCancelClick(); });
}

void TfrmShoppingBasketVoucher::SetPresenter(IViewPresenter* presenter) {
  FPresenter = dynamic_cast<IVoucherViewPresenter*>(presenter);
}

bool TfrmShoppingBasketVoucher::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

QString TVoucherView::GetVoucherCode() const { return Form().edtVoucher->text(); }

void TVoucherView::MarkVoucherField() { FormControls::Mark(*Form().edtVoucher, true); }

void TVoucherView::SetFocusToVoucherField() { Form().edtVoucher->setFocus(); }
