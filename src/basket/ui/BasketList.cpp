#include "basket/ui/BasketList.h"

#include "basket/ui/ArticleFrames.h"
#include "basket/ui/Boxes.h"
#include "platform/application/Messages.h"
#include "shell/skin/IDesignTools.h"

#include <QScrollArea>
#include <QScrollBar>

namespace {

/// With the name of its design in the portal.
std::pair<TBasketLineFrame*, const char*> NewFrameFor(TBasketItemTypes type) {
  static constexpr char ItemDesign[] = "frmShoppingBasketItem";
  switch (type) {
    case bitItem:
      return {new TfrmShoppingBasketItem, ItemDesign};
    case bitGroup:
      return {new TfrmShoppingBasketGroup, "frmShoppingBasketGroup"};
    case bitHint:
      return {new TfrmShoppingBasketHint, "frmShoppingBasketHint"};
    case bitCrossselling:
      return {new TfrmShoppingBasketCrossselling, "frmShoppingBasketCrossselling"};
    case bitSum:
      return {new TfrmShoppingBasketSum, "frmShoppingBasketSum"};
    case bitBonus:
      return {new TfrmShoppingBasketBonusCard, ItemDesign};
    case bitOutOfReach:
      return {new TfrmShoppingBasketOutOfReach, ItemDesign};
    case bitDelivery:
    case bitHandling:
    case bitVoucher:
      break;
  }
  return {new TfrmShoppingBasketCharges, ItemDesign};
}

}  // namespace

TBasketList::TBasketList()
    : lblEmpty(FormControls::NewLabel("lblEmpty", "Ihr Warenkorb ist noch leer.", "BASKETEMPTY")),
      FRows(Boxes::Column(0, {lblEmpty, Boxes::Stretch})) {
  using namespace Boxes;
  using namespace BasketColumns;
  using FormControls::NewLabel;
  lblEmpty->setAlignment(Qt::AlignCenter);
  lblEmpty->hide();

  auto* scroller = WithSkin("BASKETLIST", NewControl<QScrollArea>("scbBasket"));
  scroller->setWidgetResizable(true);
  scroller->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  scroller->setFocusPolicy(Qt::NoFocus);
  scroller->setMinimumHeight(40);
  scroller->setWidget(NewPanel("pnlLines", FRows, "BASKETLIST"));

  // The heads stay above their columns when the scroll bar comes.
  auto* space = NewControl<TPanel>("pnlSpace");
  space->hide();
  connect(scroller->verticalScrollBar(), &QScrollBar::rangeChanged, space, [space, scroller](int, int max) {
    space->setFixedWidth(scroller->verticalScrollBar()->sizeHint().width());
    space->setVisible(max > 0);
  });
  QLabel* quantity = NewLabel("lblHeadQuantity", "Menge");
  quantity->setAlignment(Qt::AlignCenter);
  quantity->setFixedWidth(Quantity);
  QLayout* heads = Row(
      Gap,
      {TGrowing{NewLabel("lblHeadDescription", "Beschreibung")}, quantity,
       AsPrice(NewLabel("lblHeadPrice", "Einzelpreis")), AsPrice(NewLabel("lblHeadTotal", "Gesamtpreis"))},
      {Margin, 4, Margin, 5});
  setLayout(
      Column(0, {NewPanel("pnlBasketTitle", Row(0, {heads, space}), "BASKETHEADS"), TGrowing{scroller}}));
}

void TBasketList::Display(const QList<TShoppingBasketDisplayItem>& items, IDesignTools& designTools) {
  auto unused = FFrames;
  for (int index = 0; index < items.size(); ++index) {
    const TShoppingBasketDisplayItem& item = items[index];
    const std::pair key(item.Id, item.ItemType);
    TBasketLineFrame* frame = unused.take(key);
    if (!frame) frame = FFrames[key] = NewFrame(item, designTools);
    frame->InitItem(item);
    if (FRows->indexOf(frame) == index) continue;
    FRows->removeWidget(frame);
    FRows->insertWidget(index, frame);
  }
  for (auto each = unused.cbegin(); each != unused.cend(); ++each) {
    TBasketLineFrame& frame = *FFrames.take(each.key());
    // Its edit is about to lose the focus, and has nothing to say any more.
    frame.blockSignals(true);
    frame.setObjectName({});
    FRows->removeWidget(&frame);
    ReleaseWindow(frame);
  }
  lblEmpty->setVisible(items.isEmpty());
}

TBasketLineFrame* TBasketList::NewFrame(const TShoppingBasketDisplayItem& item, IDesignTools& designTools) {
  const auto [frame, design] = NewFrameFor(item.ItemType);
  frame->setObjectName(item.Id);
  frame->setParent(FRows->parentWidget());
  designTools.LoadFrameDesign(*frame, design);
  connect(frame, &TBasketLineFrame::ActionChosen, this, &TBasketList::ActionChosen);
  connect(frame, &TBasketLineFrame::QuantityChanged, this, &TBasketList::QuantityChanged);
  return frame;
}
