#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/state/IUIServices.h"

#include <QPointer>

class TfrmPleaseWaitProgress;

/// Runs one job under the progress window and is what the job reports to.
class TModalProgressPresenter : public TLoggedInterfacedObject, public IUIModalProgress {
  LOGGED_CLASS(TModalProgressPresenter)
 public:
  TModalProgressPresenter(const QString& caption, const QString& description, bool canAbort);
  ~TModalProgressPresenter() override;

  /// What the job raises closes the window and comes out here.
  TConfirmationType ExecuteModalProgress(const TProgressCallBack& callBack);

  int GetMax() const override;
  int GetPosition() const override;
  void SetMax(int value) override;
  void SetPosition(int value) override;
  bool GetAborted() const override;
  QString GetHint() const override;
  void SetHint(const QString& value) override;
  void Close(TConfirmationType answer) override;

 private:
  void ShowPosition();
  QPointer<TfrmPleaseWaitProgress> FDialog;
};
