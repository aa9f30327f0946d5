/*
 * Builds the basket's window and turns clicks, links and changed quantities into calls of the
 * presenter. Widgets that others need are made in the initialiser list, and the constructor then
 * lays them out and connects them. Signals without arguments go through Notify, those with
 * arguments through lambdas, and both do nothing while FPresenter is null. Reloads are not run at
 * once but posted, and two flags merge them and hold them back while btnForward is down.
 */
#include "basket/ui/frmShoppingBasket.h"

#include "basket/customer/CheckBoxLabel.h"
#include "basket/ui/Boxes.h"
#include "platform/application/Messages.h"
#include "platform/text/Text.h"
#include "shell/state/Translation.h"

#include <QPushButton>

namespace {

constexpr int OptionsWidth = 282, WidestContent = 1320;

/// On a wide screen a price would stand far from what it is for.
QLayout* Centred(QWidget* content) {
  content->setMaximumWidth(WidestContent);
  // The growing content takes all the width up to its maximum, and only the rest goes to the two
  // stretches: of 1920 pixels it gets 1320, and about 300 stay free on each side.
  QBoxLayout* row = Boxes::Row(0, {Boxes::TGrowing{content}});
  row->insertStretch(0, 0);
  row->addStretch(0);
  return row;
}

}  // namespace

// NewButton is called here before FPresenter is initialised. That works because it only connects;
// the presenter is read when the click comes.
TfrmShoppingBasket::TfrmShoppingBasket()
    : fraShoppingBasketCustomer(NewControl<TfrmShoppingBasketCustomer>("fraShoppingBasketCustomer")),
      pnlBasket(NewControl<TBasketList>("pnlBasket")),
      pnlRight(WithSkin("PANEL", NewControl<TOptionsColumn>("pnlRight"))),
      lblTotal(FormControls::NewLabel("lblTotal", "Gesamtbetrag (inkl. MwSt.): 0,00 €", "BASKETTOTAL")),
      btnVoucher(NewButton("btnVoucher", "Gutschein einlösen", "BASKETSMALL",
                           &IShoppingBasketPresenter::NotifyVoucherAdd)),
      btnForward(NewButton("btnForward", "Kaufen", "BUTTONPREF", &IShoppingBasketPresenter::NotifyBuyClick)),
      chbTerms(NewControl<QCheckBox>("chbTerms")) {
  using namespace Boxes;
  setObjectName("frmShoppingBasket");
  pnlRight->setFixedWidth(OptionsWidth);
  TPanel* lines =
      NewPanel("pnlOrder", Column(0, {TGrowing{pnlBasket}, NewTotalPanel()}, {1, 1, 1, 1}), "PANEL");
  TPanel* left = NewPanel("pnlLeft", Column(6, {fraShoppingBasketCustomer, TGrowing{lines}}));
  QBoxLayout* rows = Column(
      0, {Centred(NewPanel("pnlMain", Row(6, {TGrowing{left}, pnlRight}, {8, 6, 8, 6}))), NewBottomPanel()});
  rows->setStretch(0, 1);
  // Otherwise the layout would force its own minimum size on the window.
  rows->setSizeConstraint(QLayout::SetNoConstraint);
  setLayout(rows);

  // Makes up for a reload that came due while the button was down, also when the press ends
  // without a click. Qt emits released before clicked, but as PostReload only posts,
  // NotifyBuyClick still starts before the reload.
  connect(btnForward, &QPushButton::released, this, [this] {
    if (std::exchange(FIsReloadDue, false)) PostReload();
  });
  connect(pnlRight, &TOptionsColumn::Clicked, this, &TfrmShoppingBasket::Notify);
  connect(pnlRight, &TOptionsColumn::LinkActivated, this, &TfrmShoppingBasket::FollowLink);
  connect(pnlRight, &TOptionsColumn::BonusChanged, this, [this](const TBonusSystem& card) {
    if (FPresenter) FPresenter->NotifyBonusChange(card);
  });
  connect(pnlBasket, &TBasketList::ActionChosen, this, [this](const QString& id, TBasketItemActions action) {
    if (FPresenter) FPresenter->NotifyItemAction(id, action);
  });
  connect(pnlBasket, &TBasketList::QuantityChanged, this, [this](const QString& id, int quantity) {
    if (FPresenter) FPresenter->NotifyItemQuantityChange(id, quantity);
  });
}

QWidget* TfrmShoppingBasket::NewTotalPanel() {
  QPushButton* add = NewButton("btnAddProduct", "Produkt hinzufügen", "BASKETSMALL",
                               &IShoppingBasketPresenter::NotifyAddProductClick);
  return Boxes::NewPanel("pnlTotal",
                         Boxes::Row(6, {add, btnVoucher, Boxes::Stretch, lblTotal},
                                    {BasketColumns::Margin, 6, BasketColumns::Margin, 5}),
                         "BASKETFOOT");
}

QWidget* TfrmShoppingBasket::NewBottomPanel() {
  using namespace Boxes;
  // The box has no text of its own, since the words with their links stand in a separate label.
  chbTerms->setAccessibleName(_("AGB / Datenschutzerklärung"));
  auto* text = NewControl<TCheckBoxLabel>("lblTerms", *chbTerms);
  text->SetHtml(
      _("Ich akzeptiere die <a href=\"TERMS\">AGBs</a><br>und <a "
        "href=\"PRIVACYSTATEMENT\">Datenschutzerklärung</a>.*"));
  // MarkTerms dereferences pnlTerms, so this must be set before the box can be toggled.
  pnlTerms = NewPanel("pnlTerms", Row(0, {chbTerms, text}, {8, 1, 8, 1}));
  connect(text, &THtmlLabel::LinkActivated, this, &TfrmShoppingBasket::FollowLink);
  connect(chbTerms, &QCheckBox::toggled, this, [this](bool checked) {
    if (checked) MarkTerms(false);
    if (FPresenter) FPresenter->NotifyTermsChange(checked);
  });

  QPushButton* back =
      NewButton("btnBackward", "Abbrechen", "BUTTON", &IShoppingBasketPresenter::NotifyCancelClick);
  return NewPanel(
      "pnlBottom",
      Centred(NewPanel("pnlButtons", Row(6, {back, Stretch, pnlTerms, btnForward}, {8, 4, 8, 4}))), "FOOTER");
}

QPushButton* TfrmShoppingBasket::NewButton(const char* name, const QString& text, const char* skinSection,
                                           TOptionsColumn::TNotification notification) {
  QPushButton* button = FormControls::NewButton(name, text, skinSection);
  connect(button, &QPushButton::clicked, this, [this, notification] { Notify(notification); });
  return button;
}

void TfrmShoppingBasket::showEvent(QShowEvent* event) {
  TForm::showEvent(event);
  // The keys would else go on to the start screen, which lies unseen below.
  if (!isAncestorOf(window()->focusWidget())) setFocus();
  // A spontaneous event comes from the window system, for instance when a minimised window is
  // restored; the presenter hears only of shows that the program caused.
  if (!event->spontaneous()) Notify(&IShoppingBasketPresenter::NotifyShow);
}

/// For the same reason Tab stays inside.
bool TfrmShoppingBasket::focusNextPrevChild(bool next) {
  // Without a focus widget the walk starts at the form itself, which is in the chain too, so the
  // loop below has an end.
  QWidget* const start = window()->focusWidget() ? window()->focusWidget() : this;
  const auto step = [next](const QWidget* from) {
    return next ? from->nextInFocusChain() : from->previousInFocusChain();
  };
  // The focus chain is a ring through the whole window. The walk passes over what lies outside
  // this form, is hidden or disabled, or takes no Tab, and leaves the focus alone when it comes
  // back to the start.
  for (QWidget* each = step(start); each != start; each = step(each)) {
    if (!isAncestorOf(each) || !each->isVisible() || !each->isEnabled() ||
        !(each->focusPolicy() & Qt::TabFocus))
      continue;
    each->setFocus(next ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    break;
  }
  // True even when nothing was found, so that the key counts as used and the search does not go on
  // outside.
  return true;
}

void TfrmShoppingBasket::SetPresenter(IViewPresenter* presenter) {
  // Null comes out for a null presenter and also for one of another kind; from then on
  // notifications are dropped.
  FPresenter = dynamic_cast<IShoppingBasketPresenter*>(presenter);
  // The customer's presenter ends with the window, which may be freed later.
  if (!FPresenter) fraShoppingBasketCustomer->UpdatePresenter(nullptr);
}

void TfrmShoppingBasket::UpdateDesign() {
  // SetDesignTools must have been called with an object before this.
  FDesignTools->LoadFrameDesign(*fraShoppingBasketCustomer, "fraShoppingBasketCustomer");
}

void TfrmShoppingBasket::Notify(TOptionsColumn::TNotification notification) {
  if (FPresenter) (FPresenter->*notification)();
}

void TfrmShoppingBasket::FollowLink(const QString& link) {
  if (SameText(link, u"TERMS")) Notify(&IShoppingBasketPresenter::NotifyTermsClick);
  if (SameText(link, u"PRIVACYSTATEMENT")) Notify(&IShoppingBasketPresenter::NotifyPrivacyStatementClick);
}

void TfrmShoppingBasket::PostReload() {
  // While one reload is posted, further requests end here: three calls in a row lead to one
  // ReloadItems.
  if (std::exchange(FIsReloadPosted, true)) return;
  PostTo(*this, [this] {
    // Cleared before the presenter is called, so that a request made during the reload posts
    // another one instead of being lost.
    FIsReloadPosted = false;
    // What is bought is what was shown when the button went down, though that took the focus from a quantity.
    FIsReloadDue = btnForward->isDown();
    // With the button down, FIsReloadDue stays set and the released handler posts the reload
    // again.
    if (!FIsReloadDue) Notify(&IShoppingBasketPresenter::ReloadItems);
  });
}

void TfrmShoppingBasket::MarkTerms(bool marked) { SetSkinSection(*pnlTerms, marked ? "BASKETMARKED" : ""); }
