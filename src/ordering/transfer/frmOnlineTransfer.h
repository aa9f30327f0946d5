#pragma once

#include "ordering/transfer/ITransferView.h"
#include "platform/forms/Form.h"

class QLabel;
class QProgressBar;
class QPushButton;
class TBrowserPane;
class TPanel;
class TPicture;

/// Shows an order on its way: where it stands, a page that says what comes next, and the way to stop it.
class TfrmOnlineTransfer : public TForm, public ITransferView, private IUIProgress {
  Q_OBJECT
 public:
  explicit TfrmOnlineTransfer(QWidget* owner = nullptr);

  void SetActionText(const QString& text) override;
  void SetSubActionText(const QString& text) override;
  void SetRemainingTimeText(const QString& text) override;
  IUIProgress& GetCurrentProgress() override { return *this; }
  /// Shows that the request to stop has been heard.
  void ShowStopping();

  TPicture *imgStepBar, *imgUpload;
  TBrowserPane* wbHtml;
  QLabel *lblAction, *lblSubAction, *lblRemainingTime;
  QProgressBar* pgbProgress;
  QPushButton* lblCancel;

 protected:
  /// No key closes it.
  void keyPressEvent(QKeyEvent*) override {}

 private:
  TPanel* CreateTransferPanel();

  int GetMax() const override { return FMax; }
  int GetPosition() const override;
  void SetMax(int value) override;
  void SetPosition(int value) override;

  int FMax = 0;
};
