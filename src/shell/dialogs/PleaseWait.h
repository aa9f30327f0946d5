#pragma once

#include "platform/forms/Form.h"
#include "platform/forms/Guards.h"

#include <QPointer>

class QLabel;
class QProgressBar;

/// Base of the windows that cover a long operation: no close box, no key ends them. Whatever was clicked or
/// typed while one was shown is forgotten.
class TWaitForm : public TForm {
  Q_OBJECT
 public:
  explicit TWaitForm(QWidget* owner);
  /// Returns once people can see the window. Desktops take a moment to show a new one, and while the work
  /// below it handles no events it would stay empty.
  void PaintAtOnce();

 protected:
  void closeEvent(QCloseEvent* event) override;
  void hideEvent(QHideEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
};

/// "Bitte warten...", with a progress bar for those who can tell how far they are.
class TfrmPleaseWait : public TWaitForm {
  Q_OBJECT
 public:
  explicit TfrmPleaseWait(QWidget* owner = nullptr);

  QLabel* lblCaption;
  QProgressBar* pgbPleaseWait;

 protected:
  void BeforeShow() override;
};

/// The window while it is shown; callers set its caption and move its bar.
extern QPointer<TfrmPleaseWait> frmPleaseWait;

/// Shows the window over the owner, which takes no input meanwhile, or hides it again.
void PleaseWait(bool show, bool withProgressBar = false, QWidget* owner = nullptr);

/// Moves its bar; nothing while the window is not shown.
void ShowWaitProgress(int done, int total);

/// The window for the length of a scope, so that no exception leaves the window open. Inside another one the
/// window stays until the outer scope ends.
class TPleaseWait {
 public:
  explicit TPleaseWait(QWidget* owner = nullptr, bool withProgressBar = false);
  ~TPleaseWait();
  TPleaseWait(const TPleaseWait&) = delete;
  TPleaseWait& operator=(const TPleaseWait&) = delete;

 private:
  bool FIsOutermost;
  TDisabledOwner FOwner;
};
