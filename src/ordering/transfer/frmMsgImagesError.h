#pragma once

#include "platform/forms/Form.h"

class QPlainTextEdit;
class QPushButton;

/// Lists the projects and pages whose pictures have stopped an order; the list can be printed.
class TfrmMsgImagesError : public TForm {
  Q_OBJECT
 public:
  explicit TfrmMsgImagesError(const QStringList& lines);

  QPlainTextEdit* memMessage;
  QPushButton *btnPrint, *btnOK;

 protected:
  void BeforeShow() override;
};
