#pragma once

#include "shell/dialogs/PleaseWait.h"

#include <functional>

class QPushButton;

/// Shows how far a job is and lets the user ask it to stop. Shown modally it runs the job itself, in
/// OnCallback; others show it beside their own loop, hold it in its variable, and read Err.
class TfrmPleaseWaitProgress : public TWaitForm {
  Q_OBJECT
 public:
  explicit TfrmPleaseWaitProgress(QWidget* owner = nullptr);

  int GetMax() const { return FMax; }
  void SetMax(int value);  ///< 0 shows an empty bar
  int GetPosition() const;
  void SetPosition(int value);  ///< kept between 0 and the maximum

  QLabel *lblPleaseWait, *lblPosition, *lblHint;
  QProgressBar* pgbPleaseWait;
  QPushButton* btnAbort;

  bool Err = false;  ///< the user has asked to stop
  std::function<void(TfrmPleaseWaitProgress&)> OnCallback;

 protected:
  void BeforeShow() override;
  /// While the job runs, the close box only asks it to stop, like the button.
  void closeEvent(QCloseEvent* event) override;

 private:
  void RunCallback();
  int FMax = 100;
  bool FIsRunning = false;
};

extern QPointer<TfrmPleaseWaitProgress> frmPleaseWaitProgress;

/// Shows it in its variable for the length of a scope, so that no exception leaves it open. Where it is open
/// already it is used further and stays. Only text and bar show; who needs more makes it visible.
/// With `canAbort` position, hint and button show too, and no other window takes input: the job may let all
/// messages run, and reads Err.
class TPleaseWaitProgress {
 public:
  TPleaseWaitProgress(QWidget* owner, const QString& text, int maximum, bool canAbort = false);
  ~TPleaseWaitProgress();
  TPleaseWaitProgress(const TPleaseWaitProgress&) = delete;
  TPleaseWaitProgress& operator=(const TPleaseWaitProgress&) = delete;
  void SetMax(int maximum);
  /// Lets windows paint; clicks and keys are kept for later.
  void SetPosition(int position);
  /// Moves the bar alone, for work that no event may interrupt.
  void ShowPosition(int position);
  void ShowNextStep();

 private:
  bool FIsOutermost;
};
