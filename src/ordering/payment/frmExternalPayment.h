#pragma once

#include "ordering/transfer/OrderStageForm.h"

class QPushButton;

/// The provider's page, between the steps of the order and the way out.
class TfrmExternalPayment : public TOrderStageForm {
  Q_OBJECT
 public:
  /// `provider` is its name as the customer knows it.
  explicit TfrmExternalPayment(const QString& provider, QWidget* owner = nullptr);

  /// Shows that it is too late to cancel.
  void ShowConcluding();

  QLabel* lblHint;
  QPushButton *btnBackward, *btnForward;
};
