/*
 * Asks for the contact data that feedback needs and puts them into the basket. The fields start
 * with the basket's customer, and TakeOver carries them back on "Weiter". The form closes with
 * mrYes when no required field is invalid; otherwise it stays open with those fields marked.
 */
#include "basket/feedback/frmFeedbackAddress.h"

#include "basket/customer/AddressFields.h"
#include "basket/customer/CustomerValidator.h"
#include "basket/customer/FormControls.h"
#include "basket/model/Basket.h"
#include "foundation/tools/StringTools.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>

TfrmFeedbackAddress::TfrmFeedbackAddress(QWidget* owner, TBasket& basket)
    : TForm(owner),
      Fields(new TAddressFields(TAddressFields::Contact)),
      btAbort(FormControls::NewButton("btAbort", "Abbrechen")),
      btNext(FormControls::NewButton("btNext", "Weiter", "BUTTONPREF")),
      FBasket(basket) {
  setObjectName("frmFeedbackAddress");
  setWindowTitle(_("Persönliche Angaben"));
  auto* rows = new QVBoxLayout(this);
  // Ties the window to the size its contents need, so it cannot be resized by hand.
  rows->setSizeConstraint(QLayout::SetFixedSize);
  rows->setContentsMargins(20, 20, 20, 20);
  rows->setSpacing(14);
  rows->addWidget(Fields);
  rows->addWidget(FormControls::NewLabel(
      "lblFieldsInfo",
      "Bitte beachten Sie, dass die mit * markierten \r\nFelder unbedingt ausgefüllt sein müssen.",
      "FORMHINT"));
  rows->addLayout(FormControls::NewButtonRow(*btAbort, *btNext));
  Fields->SetCustomer(basket.GetCustomer());
  SetButtonResult(*btAbort, mrAbort);
  connect(btNext, &QPushButton::clicked, this, &TfrmFeedbackAddress::TakeOver);
}

void TfrmFeedbackAddress::TakeOver() {
  TCustomer customer;
  // Starts from the present customer, so that data without a field in this form are kept.
  customer.Assign(FBasket.GetCustomer());
  Fields->GetCustomer(customer);
  FBasket.SetCustomer(customer);

  // The check is made for delivery and asks for more than feedback does, so title, street, number,
  // zip and city are taken out again. The e-mail is tested separately.
  TBasketCustomerFields invalid = TShoppingBasketCustomerValidator::GetCustomerDeliveryAddressInvalidFields(
      customer.GetBillingAddress(), 0);
  for (const TBasketCustomerField notNeeded : {bcfTitle, bcfStreet, bcfStreetnumber, bcfZip, bcfCity})
    invalid.Remove(notNeeded);
  if (!StringTools::IsEmailValid(customer.GetEmail())) invalid.Add(bcfEMail);
  Fields->MarkInvalidFields(invalid);
  if (invalid.IsEmpty()) SetModalResult(mrYes);
}
