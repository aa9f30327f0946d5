#pragma once

#include "platform/forms/Form.h"

class QPushButton;
class TAddressFields;
class TBasket;

/// Asks who gives the feedback, and writes that into the basket's customer. It ends with mrYes when name and
/// e-mail address are complete.
class TfrmFeedbackAddress : public TForm {
  Q_OBJECT
 public:
  TfrmFeedbackAddress(QWidget* owner, TBasket& basket);

  TAddressFields* const Fields;
  QPushButton *const btAbort, *const btNext;

 private:
  void TakeOver();

  TBasket& FBasket;
};
