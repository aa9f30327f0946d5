#pragma once

#include "ordering/transfer/ITransferView.h"
#include "ordering/transfer/OrderStageForm.h"

class QLayout;
class QProgressBar;

/// Shows an order on its way, however it travels: where it stands, a page that says what comes next, and the
/// progress. A descendant adds the panel below the page, and puts the progress into it.
class TTransferForm : public TOrderStageForm,
                      public ITransferView,
                      public IUIProgressSteps,
                      private IUIProgress {
  Q_OBJECT
 public:
  /// Shows it in the host. A missing picture or page is only logged.
  void Open(QWidget& host, const QString& stepBarImage, const QString& htmlFile);

  void SetActionText(const QString& text) override;
  void SetSubActionText(const QString& text) override;
  void SetRemainingTimeText(const QString& text) override;
  IUIProgress& GetCurrentProgress() override { return *this; }
  /// The steps share the one bar: the current step is its position.
  int GetCurrentStep() const override { return GetPosition(); }
  void SetCurrentStep(int value) override { SetPosition(value); }
  int GetStepCount() const override { return static_cast<int>(FStepNames.size()); }
  void SetSteps(const QStringList& stepNames) override { FStepNames = stepNames; }
  /// Shows that the request to stop has been heard.
  virtual void ShowStopping();

  QLabel *lblAction, *lblSubAction, *lblRemainingTime;
  QProgressBar* pgbProgress;

 protected:
  explicit TTransferForm(QWidget* owner);

  /// The three texts of the progress, side by side.
  QLayout* NewStatusRow() const;

 private:
  int GetMax() const override { return FMax; }
  int GetPosition() const override;
  void SetMax(int value) override;
  void SetPosition(int value) override;

  QStringList FStepNames;
  int FMax = 0;
};
