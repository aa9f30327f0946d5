#pragma once

#include "basket/model/BasketTypes.h"
#include "platform/forms/Frame.h"

class QLabel;
class QLineEdit;
class QPushButton;

/// Takes the number of a partner's loyalty card, which counts only for orders that go home; it does not check
/// the number. Texts and picture are the portal's.
class TfraShoppingBasketBonusCardInput : public TFrame {
  Q_OBJECT
 public:
  explicit TfraShoppingBasketBonusCardInput(TBonusSystemId bonussystemId);
  void SetByDelivery(const QString& delivery);

 signals:
  void BonusChanged(const TBonusSystem& bonusSystem);

 private:
  void Activate();

  const TBonusSystemId FBonussystemId;
  QLabel *const lblHomeInfo, *const lblShopInfo;
  QLineEdit* const edtBonussystem;
  QPushButton* const btnBonussystem;
};
