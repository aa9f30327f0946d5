#pragma once

#include "platform/forms/Form.h"

class QPushButton;
class TBrowserPane;

/// A page of the shop, shown before the start screen.
class TfrmPromotion : public TForm {
  Q_OBJECT
 public:
  TfrmPromotion();

  TBrowserPane* const WB;
  QWidget* const pnlPleaseWait;  ///< covers the page until it has loaded
  QPushButton* const btnNext;
};

/// When the portal names a promotion and the shop can be reached. Never raises: the program starts without
/// it.
void ShowPromotion();
