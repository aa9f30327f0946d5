/*
 * Builds the rows of the basket's list, each laid out once in its constructor and then filled by
 * InitItem, which replaces texts and leaves the widgets alone. A click on a link runs a QAction,
 * and the row emits ActionChosen with its object name as the item's id. Fixed price widths and a
 * common left margin keep the columns of different rows in line.
 */
#include "basket/ui/LineFrames.h"

#include "basket/ui/Boxes.h"
#include "platform/forms/ActionLink.h"
#include "platform/text/Text.h"

#include <QAction>

namespace {

/// A short line's text begins where that of a project does.
constexpr QMargins ShortLineMargins(BasketColumns::Margin + BasketColumns::Preview + BasketColumns::Gap, 5,
                                    BasketColumns::Margin, 6);

}  // namespace

// Returns the same label, so that a constructor can wrap the creation of a label in its
// initializer list.
QLabel* BasketColumns::AsPrice(QLabel* label) {
  label->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  // Wide enough for the largest amount that a basket takes.
  label->setFixedWidth(Price);
  return label;
}

TBasketLineFrame::TBasketLineFrame() {
  setAttribute(Qt::WA_StyledBackground);
  SetSkinSection(*this, "BASKETLINE");
}

QLabel* TBasketLineFrame::NewLink(const char* name, const QString& text, TBasketItemActions action) {
  QLabel* link = FormControls::NewLabel(name, text, "BASKETLINK");
  link->setCursor(Qt::PointingHandCursor);
  // The label owns the action, so the two are destroyed together.
  auto* command = new QAction(link);
  // The object name is read at the click, not here, since NewLink may run in a constructor, before
  // the row has been given its id.
  connect(command, &QAction::triggered, this, [this, action] { emit ActionChosen(objectName(), action); });
  LinkAction(*link, command);
  return link;
}

void TBasketLineFrame::ShowText(QLabel& label, const QString& text) {
  label.setText(ToDisplayLines(text).trimmed());
}

TTextLineFrame::TTextLineFrame(const char* labelName, const char* skinSection, Qt::Alignment alignment)
    : FLabel(FormControls::NewWrappingLabel(labelName)) {
  // Replaces the section BASKETLINE, which the base constructor has already set.
  SetSkinSection(*this, skinSection);
  FLabel->setAlignment(alignment | Qt::AlignVCenter);
  setLayout(Boxes::Row(0, {FLabel}, {BasketColumns::Margin, 4, BasketColumns::Margin, 5}));
}

TfrmShoppingBasketCharges::TfrmShoppingBasketCharges()
    : lblDescription(FormControls::NewWrappingLabel("lblDescription", "Kosten")),
      lblPrice(BasketColumns::AsPrice(FormControls::NewLabel("lblPrice", {}))),
      lblTotal(BasketColumns::AsPrice(FormControls::NewLabel("lblTotal", {}))) {
  // The description takes the width that the two prices leave. It starts at 12 + 72 + 8 = 92.
  setLayout(Boxes::Row(BasketColumns::Gap, {Boxes::TGrowing{lblDescription}, lblPrice, lblTotal},
                       ShortLineMargins));
}

void TfrmShoppingBasketCharges::InitItem(const TShoppingBasketDisplayItem& item) {
  ShowText(*lblDescription, item.Description);
  lblPrice->setText(item.PriceCaption);
  lblTotal->setText(item.TotalCaption);
}

// The derived class chooses the action that the link emits, such as biaDelete or biaBonusRemove.
TRemovableLineFrame::TRemovableLineFrame(TBasketItemActions remove, const QString& textSection)
    : lblDescription(FormControls::NewWrappingLabel("lblDescription", {}, textSection)) {
  setLayout(Boxes::Row(BasketColumns::Gap,
                       {Boxes::TGrowing{lblDescription}, NewLink("lblDelete", "Löschen", remove)},
                       ShortLineMargins));
}
