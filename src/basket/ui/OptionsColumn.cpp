/*
 * Builds three groups of radio buttons for transfer, delivery and payment, with the panels that
 * depend on them, and shows the state that SetBasketOptions receives. The user's clicks leave as
 * the signal Clicked, which carries a pointer to the presenter's method, so the column needs no
 * presenter itself. NewChoice registers each option under its id, and Show later walks these ids
 * to set visibility, selection and focus. Changes made by Show are not reported back.
 */
#include "basket/ui/OptionsColumn.h"

#include "basket/ui/BonusCardInput.h"
#include "basket/ui/Boxes.h"
#include "basket/ui/OnClick.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "platform/text/Text.h"
#include "shell/skin/IDesignTools.h"
#include "shell/state/Translation.h"

#include <QButtonGroup>
#include <QPushButton>
#include <QRadioButton>

namespace {

/// What belongs to an option stands below its text.
constexpr int OptionIndent = 24;

TPanel* NewSplitter(const char* name) {
  auto* line = WithSkin("BASKETRULE", NewControl<TPanel>(name));
  line->setFixedHeight(1);
  return line;
}

TPanel* NewHeader(const char* panel, const char* label, const QString& text) {
  return Boxes::NewPanel(panel, Boxes::Row(0, {FormControls::NewLabel(label, text, "BASKETHEADING")}));
}

}  // namespace

// Each group belongs to the column and starts with an empty map of panels, which NewChoice fills.
// The two labels are created before the panels because the builders below put them into layouts.
TOptionsColumn::TOptionsColumn()
    : FTransfers{new QButtonGroup(this), {}},
      FDeliveries{new QButtonGroup(this), {}},
      FPayments{new QButtonGroup(this), {}},
      lblShopAddress(FormControls::NewWrappingLabel("lblShopAddress", {}, "FORMHINT")),
      lblPaymentHint(FormControls::NewWrappingLabel("lblPaymentHint")) {
  pnlTransfer = NewTransferPanel();
  sSplitter1 = NewSplitter("sSplitter1");
  setLayout(Boxes::Column(8, {pnlTransfer, sSplitter1, NewDeliveryPanel(), Boxes::Stretch}, {12, 8, 12, 8}));
  // These calls give the texts, cursors and hidden panels a defined state before the first real
  // data. They must follow the builders, since they use the panels and pictures created there.
  SetBasketOptions({});
  SetPickpointAddress({});
  SetPickpointMapEnabled(false);
}

TPanel* TOptionsColumn::NewTransferPanel() {
  using namespace Boxes;
  auto* discHint = WithSkin("BASKETNOTE", NewControl<THtmlLabel>("lblShopBurning"));
  // A link in the note is passed on as the column's own signal.
  connect(discHint, &THtmlLabel::LinkActivated, this, &TOptionsColumn::LinkActivated);
  // The panel stands outside the choice for toCD, so it has a visibility of its own, which
  // SetBasketOptions sets from CDInfoVisible.
  pnlShopBurning = NewPanel("pnlShopBurning", Row(8, {NewMapPicture("imgShopBurning"), TGrowing{discHint}},
                                                  {OptionIndent, 0, 0, 0}));
  return NewPanel(
      "pnlTransfer",
      Column(5,
             {NewHeader("pnlTransferHeader", "lblTransferHeader", "Bestellweg"),
              NewChoice(FTransfers, toOnline, "pnlOnline", "rbtOnline",
                        {FormControls::NewWrappingLabel("lblOnline", "Ihr Auftrag wird online übertragen")},
                        &IShoppingBasketPresenter::NotifyTransferOnlineClick),
              NewChoice(FTransfers, toCD, "pnlBurning", "rbtBurning",
                        {FormControls::NewWrappingLabel(
                            "lblBurning", "Auftrag auf CD / DVD brennen und im \r\nOrsel-Markt abgeben")},
                        &IShoppingBasketPresenter::NotifyTransferBurningClick),
              pnlShopBurning}));
}

TPanel* TOptionsColumn::NewDeliveryPanel() {
  using namespace Boxes;
  QPushButton* search = FormControls::NewButton("btnShopAddress", "Filiale suchen", "BASKETSMALL");
  connect(search, &QPushButton::clicked, this,
          [this] { emit Clicked(&IShoppingBasketPresenter::NotifyPickpointClick); });
  TPanel* address = NewPanel("pnlShopAddressSlave", Column(4, {lblShopAddress, Row(0, {search, Stretch})}));
  pnlShopAddress = NewPanel("pnlShopAddress", Row(8, {NewMapPicture("imgShopAddress"), TGrowing{address}},
                                                  {OptionIndent, 0, 0, 4}));
  pnlShopMaxSize = NewPanel(
      "pnlShopMaxSize",
      Row(0,
          {FormControls::NewWrappingLabel("lblShopMaxSize",
                                          "Die von Ihnen bestellten Artikel erhalten Sie auf\r\ndem "
                                          "Postweg. Mindestens ein Artikel überschreitet\r\n"
                                          "das Verpackungsmaß für die Filialabholung (max. 30x45cm).",
                                          "BASKETNOTE")},
          {OptionIndent, 0, 0, 0}));
  // The payment panel lies inside pnlDelivery but is hidden or shown by itself.
  pnlPayment = NewPaymentPanel();
  return NewPanel(
      "pnlDelivery",
      Column(5,
             {NewHeader("pnlDeliveryHeader", "lblDeliveryHeader", "Versand und Zahlung"),
              NewChoice(FDeliveries, doShop, "pnlShop", "rbtShop",
                        {FormControls::NewWrappingLabel("lblShop", "Abholung in Ihrem Orsel-Markt"),
                         FormControls::NewWrappingLabel(
                             "lblShopHint", "Sie zahlen direkt an der Kasse im Orsel-Markt", "BASKETNOTE")},
                        &IShoppingBasketPresenter::NotifyDeliveryShopClick),
              pnlShopAddress,
              NewChoice(FDeliveries, doHome, "pnlHome", "rbtHome",
                        {FormControls::NewWrappingLabel("lblHome", "Zustellung nach Hause")},
                        &IShoppingBasketPresenter::NotifyDeliveryHomeClick),
              pnlShopMaxSize, pnlPayment}));
}

TPanel* TOptionsColumn::NewPaymentPanel() {
  using namespace Boxes;
  const auto payment = [this](TPaymentOption id, const char* panel, const char* button, const char* name,
                              TNotification notification) {
    auto* picture = NewControl<TPicture>(name);
    // A picture has no text, so its accessible name must be set before NewChoice, which copies it
    // to the radio button.
    picture->setAccessibleName(_(TPaymentOptionHelper::ToDisplayString(id)));
    TPanel* choice = NewChoice(FPayments, id, panel, button, {picture}, notification);
    // NewChoice puts the radio button at the top, beside the first line of a text. Next to a
    // picture it belongs in the middle.
    choice->layout()->setAlignment(FPayments.Buttons->button(id), Qt::AlignVCenter);
    return choice;
  };
  return NewPanel("pnlPayment", Column(4,
                                       {NewPanel("pnlPaymentText", Row(0, {lblPaymentHint})),
                                        payment(poInvoice, "pnlInvoice", "rbtInvoice", "imgInvoice",
                                                &IShoppingBasketPresenter::NotifyInvoiceClick),
                                        payment(poKlarna, "pnlKlarna", "rbtKlarna", "imgKlarna",
                                                &IShoppingBasketPresenter::NotifyKlarnaClick),
                                        payment(poPayPal, "pnlPayPal", "rbtPaypal", "imgPaypal",
                                                &IShoppingBasketPresenter::NotifyPayPalClick)},
                                       {OptionIndent, 2, 0, 0}));
}

// Builds a radio button with its labels or pictures and enters it under one id in both the button
// group and the map. The list beside must not be empty, because its first control names the button
// for screen readers. The id must not be -1, with which QButtonGroup would choose one of its own.
TPanel* TOptionsColumn::NewChoice(TChoices& choices, int id, const char* panel, const char* button,
                                  const QList<QWidget*>& beside, TNotification notification) {
  auto* radio = NewControl<QRadioButton>(button);
  radio->setFixedSize(OptionIndent, 20);
  const auto* label = qobject_cast<QLabel*>(beside.first());
  radio->setAccessibleName(label ? label->text() : beside.first()->accessibleName());
  choices.Buttons->addButton(radio, id);
  // The signal clicked comes from the user or from click(), but not from setChecked, so Show can
  // select an option without telling the presenter.
  connect(radio, &QRadioButton::clicked, this, [this, notification] { emit Clicked(notification); });

  QBoxLayout* texts = Boxes::Column(0, {});
  for (QWidget* control : beside) {
    texts->addWidget(control);
    // A click on the text or picture goes through the radio button and so sends the same
    // notification.
    ClickAlong(*control, *radio);
  }
  QBoxLayout* row = Boxes::Row(0, {radio, texts});
  row->setAlignment(radio, Qt::AlignTop);
  return choices.Panels[id] = Boxes::NewPanel(panel, row);
}

QWidget* TOptionsColumn::NewMapPicture(const char* name) {
  auto* picture = NewControl<TPicture>(name);
  OnClick(*picture, [this] { emit Clicked(&IShoppingBasketPresenter::NotifyPickpointMapClick); });
  // Both map pictures, for burning and for the pick point, are collected here so that
  // SetPickpointMapEnabled switches them together.
  FMapPictures << picture;
  return picture;
}

// Sets each registered option from the two sets and the checked value. If toOnline is checked and
// selectable, Tab stops at it alone, and the other button gets ClickFocus. If the checked value is
// not selectable, all buttons get StrongFocus, as the keyboard would otherwise find no way into
// the group.
template <class E>
void TOptionsColumn::Show(const TChoices& choices, TEnumSet<E> visible, TEnumSet<E> selectable, E checked) {
  // A group would keep its last choice where there is none now.
  choices.Buttons->setExclusive(false);
  for (const int id : choices.Panels.keys()) {
    const E option = static_cast<E>(id);
    // Visible and selectable are independent: an option in the first set but not in the second is
    // shown greyed out.
    choices.Panels[id]->setHidden(!visible.Contains(option));
    choices.Panels[id]->setEnabled(selectable.Contains(option));
    choices.Buttons->button(id)->setChecked(option == checked);
    // Tab stops at the chosen one; the arrow keys lead on from there.
    choices.Buttons->button(id)->setFocusPolicy(
        option == checked || !selectable.Contains(checked) ? Qt::StrongFocus : Qt::ClickFocus);
  }
  // From here on a click on one button unchecks the others again.
  choices.Buttons->setExclusive(true);
}

void TOptionsColumn::SetBasketOptions(const TBasketOptionsRec& options) {
  Show(FTransfers, options.TransferVisibility, options.TransferSelectability, options.TransferChecked);
  Show(FDeliveries, options.DeliveryVisibility, options.DeliverySelectability, options.DeliveryChecked);
  TPaymentOptions payments = options.PaymentVisibility;
  // poNone has no panel, and left in the set it would keep pnlPayment visible: with poNone alone
  // and PaymentMissing false, the set becomes empty and the panel is hidden.
  payments.Remove(poNone);
  // The same set serves twice, so a payment that is shown can also be selected.
  Show(FPayments, payments, payments, options.PaymentChecked);
  lblPaymentHint->setText(
      options.PaymentMissing
          ? _("Für diese Bestellung gibt es leider keine Zahlungsart. Bitte ändern Sie Ihren "
              "Warenkorb oder wenden Sie sich an unseren Kundendienst.")
          : _("Wählen Sie Ihre gewünschte Zahlungsart:"));
  SetSkinSection(*lblPaymentHint, options.PaymentMissing ? "FORMERROR" : "BASKETNOTE");

  // One order path leaves nothing to choose: with toOnline alone, the whole block and its rule
  // disappear.
  const bool hasOrderPaths =
      options.TransferVisibility.Contains(toOnline) && options.TransferVisibility.Contains(toCD);
  pnlTransfer->setHidden(!hasOrderPaths);
  sSplitter1->setHidden(!hasOrderPaths);
  // This panel lies inside pnlTransfer, so it stays unseen while that one is hidden, whatever
  // CDInfoVisible says.
  pnlShopBurning->setHidden(!options.CDInfoVisible);
  pnlShopAddress->setHidden(!options.PickpointAddressVisible);
  pnlShopMaxSize->setHidden(!options.BulkyMessageVisible);
  // A missing payment keeps the panel open even without options, because the message stands in it.
  pnlPayment->setHidden(payments.IsEmpty() && !options.PaymentMissing);
}

void TOptionsColumn::SetPickpointAddress(const QString& address) {
  lblShopAddress->setText(address.isEmpty() ? _("Noch keine Filiale gewählt")
                                            : ToDisplayLines(address).trimmed());
}

void TOptionsColumn::SetPickpointMapEnabled(bool enabled) {
  for (QWidget* picture : FMapPictures) {
    picture->setEnabled(enabled);
    picture->setCursor(enabled ? Qt::PointingHandCursor : Qt::ArrowCursor);
    // An empty text removes the tooltip.
    picture->setToolTip(enabled ? _("Auf der Karte zeigen") : QString());
  }
}

void TOptionsColumn::UpdatePickpointWarnColor(bool warn) {
  SetSkinSection(*lblShopAddress, warn ? "EDITWARNING" : "FORMHINT");
}

// Call this once, as each call appends another rule and frame while FBonusFrame keeps only the
// latest. Both land below the stretch that ends the layout, and so at the bottom of the column.
void TOptionsColumn::AddBonusFrame(TBonusSystemId id, IDesignTools& designTools) {
  FBonusFrame = NewControl<TfraShoppingBasketBonusCardInput>("FRAMEBASKETBONUS", id);
  layout()->addWidget(NewSplitter("SPLITTERBASKETBONUS"));
  layout()->addWidget(FBonusFrame);
  designTools.LoadFrameDesign(*FBonusFrame, "fraShoppingBasketBonusCardInput");
  // Connected after the design is loaded, so a change during loading would not be passed on.
  connect(FBonusFrame, &TfraShoppingBasketBonusCardInput::BonusChanged, this, &TOptionsColumn::BonusChanged);
}

void TOptionsColumn::SetBonus(const QString& delivery) {
  // Without a partner's card there is no frame, and the call does nothing.
  if (FBonusFrame) FBonusFrame->SetByDelivery(delivery);
}
