#pragma once

#include "sampleshop/Service.h"

/// A page in the portal's look, which says that nothing is printed or charged.
struct TShopPage {
  QString Title;  ///< plain text
  /// HTML: whatever it repeats of a request must be escaped. It may use the classes "lead", "card", "cards"
  /// (a row of cards), "button" and "quiet".
  QString Body;
  bool HasMenu = true;  ///< not inside the program's own windows, which a link must not lead away from
};

void AnswerPage(TCall& call, const TShop& shop, const TShopPage& page, int status = 200);
