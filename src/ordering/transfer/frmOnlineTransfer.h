#pragma once

#include "ordering/transfer/TransferForm.h"

class QPushButton;

/// The upload of an order, and the way to stop it.
class TfrmOnlineTransfer : public TTransferForm {
  Q_OBJECT
 public:
  explicit TfrmOnlineTransfer(QWidget* owner = nullptr);

  void ShowStopping() override;

  TPicture* imgUpload;
  QPushButton* lblCancel;
};
