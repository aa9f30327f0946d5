/*
 * Runs a job inside the modal progress window and passes the job's reports on to that window.
 * ExecuteModalProgress hangs the job on OnCallback and shows the window, which starts the job; the
 * job calls back through the setters and ends the window with Close. FDialog is a QPointer, so
 * once the window is deleted the setters leave it alone and the getters return 0, false or an
 * empty string.
 */
#include "shell/dialogs/ModalProgressPresenter.h"

#include "platform/application/Messages.h"
#include "platform/text/Format.h"
#include "shell/dialogs/PleaseWaitProgress.h"

#include <QLabel>
#include <QPushButton>

TModalProgressPresenter::TModalProgressPresenter(const QString& caption, const QString& description,
                                                 bool canAbort)
    : FDialog(new TfrmPleaseWaitProgress) {
  FDialog->setWindowTitle(caption);
  FDialog->setWindowFlag(Qt::WindowStaysOnTopHint);
  FDialog->lblPleaseWait->setText(description);
  FDialog->btnAbort->setVisible(canAbort);
}

TModalProgressPresenter::~TModalProgressPresenter() {
  if (FDialog) ReleaseWindow(*FDialog);
}

TConfirmationType TModalProgressPresenter::ExecuteModalProgress(const TProgressCallBack& callBack) {
  const TCallScope scope;
  std::exception_ptr failure;
  // An exception must not travel through the event loop of the modal window. It is kept here, the
  // window is closed, and it is raised again after ShowModal has returned.
  FDialog->OnCallback = [&](TfrmPleaseWaitProgress&) {
    try {
      callBack(*this);
    } catch (...) {
      failure = std::current_exception();
      Close(ctAbort);
    }
  };
  const TModalResult result = FDialog->ShowModal();
  // The callback refers to local variables of this method and must not outlive it.
  if (FDialog) FDialog->OnCallback = nullptr;
  if (failure) std::rethrow_exception(failure);
  // Results other than mrOk and mrCancel count as ctAbort.
  return result == mrOk ? ctYes : result == mrCancel ? ctNo : ctAbort;
}

int TModalProgressPresenter::GetMax() const { return FDialog ? FDialog->GetMax() : 0; }

int TModalProgressPresenter::GetPosition() const { return FDialog ? FDialog->GetPosition() : 0; }

void TModalProgressPresenter::SetMax(int value) {
  if (FDialog) FDialog->SetMax(value);
  ShowPosition();
}

void TModalProgressPresenter::SetPosition(int value) {
  if (FDialog) FDialog->SetPosition(value);
  ShowPosition();
}

// Writes for example "3 / 10" from the values the window holds, not from those passed in, so
// clamping shows. Pending events are then handled, which keeps the window alive while the job
// runs.
void TModalProgressPresenter::ShowPosition() {
  if (FDialog) FDialog->lblPosition->setText(Format("%d / %d", {qint64(GetPosition()), qint64(GetMax())}));
  ProcessMessages();
}

bool TModalProgressPresenter::GetAborted() const { return FDialog && FDialog->Err; }

QString TModalProgressPresenter::GetHint() const { return FDialog ? FDialog->lblHint->text() : QString(); }

void TModalProgressPresenter::SetHint(const QString& value) {
  if (FDialog) FDialog->lblHint->setText(value);
  ProcessMessages();
}

// The counterpart of the mapping in ExecuteModalProgress: ctNo becomes mrCancel here and ctNo
// again there.
void TModalProgressPresenter::Close(TConfirmationType answer) {
  if (FDialog) FDialog->SetModalResult(answer == ctYes ? mrOk : answer == ctNo ? mrCancel : mrAbort);
}
