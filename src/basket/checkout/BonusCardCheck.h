#pragma once

#include "basket/model/BasketTypes.h"

/// A partner's loyalty card as the customer has entered it, and what to tell about it.
struct TBonusCardCheck {
  TBonusSystem Card;  ///< with its whole number
  bool IsValid = false;
  QString Message;
};

/// `prefix` is what all cards of the portal begin with. Only Austrian customers type it themselves.
TBonusCardCheck ValidateBonusCard(const TBonusSystem& entered, const QString& prefix);
