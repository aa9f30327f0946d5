#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "shell/state/IUIServices.h"

class THtmlLabel;

/// The assistant's questions: before it is closed, and before it designs an old book anew.
class TFrmCloseAssistant : public TEditorDialog {
  Q_OBJECT
 public:
  /// ctAbort when it is closed without an answer.
  static TConfirmationType Show(QWidget* owner, const QString& caption, const QString& msgTextHtml,
                                const QString& yesText, const QString& noText);

  THtmlLabel* lblMessage;
  QPushButton *btnYes, *btnNo;

 protected:
  void BeforeShow() override;

 private:
  explicit TFrmCloseAssistant(QWidget* owner);

  QString FCaption;
};
