#pragma once

#include "platform/forms/ModalResult.h"

#include <QDialog>

class QAbstractButton;
class QEventLoop;

/// Base of all windows `Tfrm...`: shown modally with a numbered result, alone, or embedded into another
/// window. Its named children are found by the skin through their object names.
class TForm : public QDialog {
  Q_OBJECT
 public:
  explicit TForm(QWidget* owner = nullptr);

  /// Runs the window until it has a result. The close box gives mrCancel. The caller frees the window.
  TModalResult ShowModal();
  /// Shows it and returns at once; exceptions of BeforeShow reach the caller.
  void ShowForm();
  TModalResult ModalResult() const { return FResult; }
  /// Ends the modal loop, unless CanClose refuses.
  void SetModalResult(TModalResult result);
  /// A click on the button leaves the window with the result.
  void SetButtonResult(QAbstractButton& button, TModalResult result);

  /// Borderless inside another control, filling it.
  void Embed(QWidget& host);
  /// Hides the window and frees it when it is to be freed; false when CanClose refuses.
  bool CloseForm();
  void SetFreeOnClose(bool free) { FFreeOnClose = free; }

  void done(int result) override;
  void reject() override;
  void setVisible(bool visible) override;

 signals:
  void Closed();

 protected:
  /// The moment before the window appears, each time; the skin is applied here. A modal result set here keeps
  /// a modal window closed.
  virtual void BeforeShow() {}
  virtual bool CanClose() { return true; }
  /// Sees every key before the control that has the focus, once SetKeyPreview has asked for it; true swallows
  /// it.
  virtual bool PreviewKey(QKeyEvent& event);
  void SetKeyPreview(bool preview);

  void closeEvent(QCloseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  void PrepareShow();

  TModalResult FResult = mrNone;
  QEventLoop* FLoop = nullptr;
  bool FFreeOnClose = false;
};
