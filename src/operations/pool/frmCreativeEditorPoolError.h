#pragma once

#include "platform/forms/Form.h"

class QPlainTextEdit;
class QPushButton;
class TPanel;

/// Tells of photos that could not be added, in a text of any length.
class TfrmCreativeEditorPoolError : public TForm {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorPoolError(QWidget* owner = nullptr);
  /// Shows the text and returns when the window has been closed.
  static void Execute(const QString& text);

  TPanel* pnl;
  QPlainTextEdit* memMessage;
  QPushButton* btnOK;

 protected:
  void BeforeShow() override;
  bool eventFilter(QObject* watched, QEvent* event) override;
};
