#pragma once

#include "platform/forms/Form.h"

class QLabel;
class QPushButton;
class TMessageArea;
class TPicture;

/// The kinds of message boxes: "Information", "Warning", "Confirmation" and "ConfirmationAdvanced". The
/// picture and the buttons that go with them, shared by the plain and the HTML box. Buttons lie in one row
/// that fills the window's width.
class TMessageButtons {
 public:
  explicit TMessageButtons(TForm& form, QWidget& pictures, QWidget& buttons);

  void SetKind(const QString& messageType);
  void Place(int top, int width);
  static constexpr int Height = 40, Margin = 9;

  TPicture *imgInformation, *imgConfirmation, *imgWarning;
  QPushButton *btnOK, *btnYes, *btnNo, *btnAbort;

 private:
  bool FHasThree = false;
};

/// Base of both boxes. Escape leaves them without an answer.
class TMessageForm : public TForm {
 public:
  explicit TMessageForm(QWidget* owner);

 protected:
  bool PreviewKey(QKeyEvent& event) override;
};

/// The plain message box. The caller makes it, fills it, shows it modally and reads the result.
class TfrmMsgDlg : public TMessageForm {
  Q_OBJECT
 public:
  explicit TfrmMsgDlg(QWidget* owner = nullptr);

  void Initialize(const QString& messageType, const QString& message);
  void Initialize(const QString& messageType, const QString& message, const QString& caption);
  /// A question with captions of its own, before pages are deleted.
  void InitializeForPageDelete(const QString& title, const QString& yesCaption, const QString& noCaption,
                               const QString& message);

  QLabel* lblMessage;
  TMessageArea* scbMessage;
  TMessageButtons Buttons;

 protected:
  void BeforeShow() override;
};
