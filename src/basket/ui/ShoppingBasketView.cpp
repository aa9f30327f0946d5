/*
 * Carries each request to show something over to the widgets of the basket's window. CreateForm
 * makes that window, and the setters reach it through Form(), so they raise while it does not
 * exist. GetCustomerView, GetDialogOwner and PostBasketReload ask GetHasForm first and can be
 * called without it. Nothing is kept here; what was set lives in the widgets alone.
 */
#include "basket/ui/ShoppingBasketView.h"

#include "basket/pricing/PricingErrors.h"
#include "basket/ui/frmShoppingBasket.h"
#include "shell/state/Translation.h"

#include <QLabel>
#include <QPushButton>

TForm* TShoppingBasketView::CreateForm(QWidget* parent) { return EmbedForm(new TfrmShoppingBasket, parent); }

// The static cast rests on CreateForm making a TfrmShoppingBasket and nothing else; change both
// together.
TfrmShoppingBasket& TShoppingBasketView::Form() const {
  if (!GetForm())
    Raise(EInitializationMissing("Corresponding form for view does not exist", TSource(ClassName())));
  return static_cast<TfrmShoppingBasket&>(*GetForm());
}

IShoppingBasketCustomerView* TShoppingBasketView::GetCustomerView() const {
  return GetHasForm() ? Form().fraShoppingBasketCustomer : nullptr;
}

QWidget* TShoppingBasketView::GetDialogOwner() const { return GetHasForm() ? Form().window() : nullptr; }

// SetParts takes the opposite of deliveryAddressEnabled: true and true here become SetParts(true,
// false).
void TShoppingBasketView::InitializeCustomerFrame(bool customerAccountEnabled, bool deliveryAddressEnabled) {
  Form().fraShoppingBasketCustomer->SetParts(customerAccountEnabled, !deliveryAddressEnabled);
}

void TShoppingBasketView::InitBonusFrame(const QString& partnerId, const QString& delivery) {
  const TBonusSystemId id = TBonusSystemIdHelper::Parse(partnerId);
  // The shop's own card has its field among the customer's data.
  if (id == bsiNone || id == bsiTamborin) return;
  // The frame has to be there before SetBonus fills it. For the two ids above, delivery is dropped
  // as well.
  Form().pnlRight->AddBonusFrame(id, *Form().GetDesignTools());
  SetBonus(delivery);
}

void TShoppingBasketView::SetBonus(const QString& delivery) { Form().pnlRight->SetBonus(delivery); }

void TShoppingBasketView::SetVoucher(bool visible) { Form().btnVoucher->setVisible(visible); }

// A failure is logged and goes on as DisplayContentError. Nothing is rolled back: if the total
// fails, the list already shows the new items.
void TShoppingBasketView::DisplayBasketContent(const TShoppingBasketDisplayContent& basket) {
  try {
    Form().pnlBasket->Display(basket.GetItems(), *Form().GetDesignTools());
    Form().lblTotal->setText(basket.TotalCaption);
    Form().btnVoucher->setEnabled(!basket.IsVoucherActive);
  } catch (const std::exception& error) {
    LogExceptAction("DisplayBasketContent", error, eaWrapped);
    Raise(DisplayContentError(error));
  }
}

void TShoppingBasketView::SetBasketOptions(const TBasketOptionsRec& basketOptions) {
  // Held until the function returns, so the lock also spans the changes to the button.
  const TLockToken lock = GetControlTools().LockControl(Form().pnlRight);
  Form().pnlRight->SetBasketOptions(basketOptions);
  const bool paysOnline = TPaymentOptionHelper::IsPaidOnline(basketOptions.PaymentChecked);
  Form().btnForward->setText(paysOnline ? _("Zur Zahlung") : _("Kaufen"));
  Form().btnForward->setEnabled(basketOptions.CanBuy);
}

void TShoppingBasketView::SetPickpointAddress(const QString& address) {
  Form().pnlRight->SetPickpointAddress(address);
}

void TShoppingBasketView::SetPickpointMapEnabled(bool enabled) {
  Form().pnlRight->SetPickpointMapEnabled(enabled);
}

void TShoppingBasketView::MarkTerms() { Form().MarkTerms(true); }

// Unticking a ticked box tells the presenter through the toggled signal. It leaves a mark set by
// MarkTerms, which goes only when the box is ticked.
void TShoppingBasketView::ClearTerms() { Form().chbTerms->setChecked(false); }

void TShoppingBasketView::UpdatePickpointWarnColor(bool warn) {
  Form().pnlRight->UpdatePickpointWarnColor(warn);
}

void TShoppingBasketView::PostBasketReload() {
  if (GetHasForm()) Form().PostReload();
}
