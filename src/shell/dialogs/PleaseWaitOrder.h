#pragma once

#include "shell/dialogs/PleaseWait.h"

/// Covers the making of an order: one bar for all of it, one for the project at work.
class TfrmPleaseWaitOrder : public TWaitForm {
  Q_OBJECT
 public:
  explicit TfrmPleaseWaitOrder(QWidget* owner = nullptr);

  QLabel *lbCaption, *lblTotal, *lblProject;
  QProgressBar *pgbTotal, *pgbProject;

 protected:
  void BeforeShow() override;
};
