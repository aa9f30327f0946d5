#pragma once

#include "ordering/transfer/TransferForm.h"

class QPushButton;
class TChoiceBox;

/// The choice of a drive, and the progress of an order on its way to the disc.
class TfrmCDBurning : public TTransferForm {
  Q_OBJECT
 public:
  explicit TfrmCDBurning(QWidget* owner = nullptr);

  /// The first is chosen.
  void SetBurningDevices(const QStringList& deviceNames);
  /// During a run neither another drive nor a second run can be chosen.
  void SetBurning(bool isBurning);

  TChoiceBox* cbbRecorder;
  QPushButton *btnBurn, *btnCancel;
};
