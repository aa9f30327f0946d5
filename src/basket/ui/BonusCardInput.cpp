#include "basket/ui/BonusCardInput.h"

#include "basket/ui/Boxes.h"
#include "platform/controls/Picture.h"

#include <QLineEdit>
#include <QPushButton>

TfraShoppingBasketBonusCardInput::TfraShoppingBasketBonusCardInput(TBonusSystemId bonussystemId)
    : FBonussystemId(bonussystemId),
      lblHomeInfo(FormControls::NewWrappingLabel("lblHomeInfo", {}, "FORMHINT")),
      lblShopInfo(FormControls::NewWrappingLabel("lblShopInfo", {}, "FORMHINT")),
      edtBonussystem(FormControls::NewEdit("edtBonussystem", bonussystemId == bsiPointBack     ? 10
                                                             : bonussystemId == bsiPointbackAT ? 16
                                                                                               : 100)),
      btnBonussystem(FormControls::NewButton("btnBonussystem", "Aktivieren", "BASKETSMALL")) {
  using namespace Boxes;
  FormControls::SetDigitsOnly(*edtBonussystem);
  QLayout* header = Row(8, {FormControls::NewLabel("lblHeaderText", {}, "BASKETHEADING"), Stretch,
                            NewControl<TPicture>("imgBonussystem")});
  setLayout(Column(
      0, {NewPanel("pnlMain",
                   Column(3, {header, lblHomeInfo, lblShopInfo, Row(6, {edtBonussystem, btnBonussystem})}),
                   "LOWROWS")}));
  connect(btnBonussystem, &QPushButton::clicked, this, [this] { Activate(); });
}

void TfraShoppingBasketBonusCardInput::SetByDelivery(const QString& delivery) {
  const bool goesHome = TDeliveryOptionHelper::Parse(delivery) == doHome;
  for (QWidget* control : std::initializer_list<QWidget*>{lblHomeInfo, edtBonussystem, btnBonussystem})
    control->setHidden(!goesHome);
  lblShopInfo->setHidden(goesHome);
}

void TfraShoppingBasketBonusCardInput::Activate() {
  const QString number = edtBonussystem->text();
  FormControls::Mark(*edtBonussystem, number.isEmpty());
  if (number.isEmpty()) return edtBonussystem->setFocus();
  emit BonusChanged({FBonussystemId, number});
  edtBonussystem->clear();
}
