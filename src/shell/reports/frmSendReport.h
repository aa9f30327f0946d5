#pragma once

#include "platform/forms/Form.h"

class QLabel;
class QPlainTextEdit;

/// Shows users what went wrong and asks what they were doing. Left with OK they want the report to be sent.
class TfrmSendReport : public TForm {
  Q_OBJECT
 public:
  explicit TfrmSendReport(QWidget* owner = nullptr);
  void SetExceptionText(const QStringList& lines);
  QString GetReproduceText() const;

 private:
  QPlainTextEdit* memErrorMessage;
  QPlainTextEdit* memReproduceText;
};
