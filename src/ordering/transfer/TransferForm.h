#pragma once

#include "ordering/transfer/ITransferView.h"
#include "platform/controls/ControlClass.h"
#include "platform/forms/Form.h"

class QLabel;
class QLayout;
class QProgressBar;
class TBrowserPane;
class TPicture;

/// Shows an order on its way, however it travels: where it stands, a page that says what comes next, and the
/// progress. A descendant adds the panel below the page, and puts the progress into it.
class TTransferForm : public TForm, public ITransferView, private IUIProgress {
  Q_OBJECT
 public:
  /// Shows it in the host. A missing picture or page is only logged.
  void Open(QWidget& host, const QString& stepBarImage, const QString& htmlFile);

  void SetActionText(const QString& text) override;
  void SetSubActionText(const QString& text) override;
  void SetRemainingTimeText(const QString& text) override;
  IUIProgress& GetCurrentProgress() override { return *this; }
  /// Shows that the request to stop has been heard.
  virtual void ShowStopping();

  TPicture* imgStepBar;
  TBrowserPane* wbHtml;
  QLabel *lblAction, *lblSubAction, *lblRemainingTime;
  QProgressBar* pgbProgress;

 protected:
  explicit TTransferForm(QWidget* owner);

  template <class T>
  static T* NewControl(const char* name, const QString& section = {}) {
    auto* control = new T;
    control->setObjectName(name);
    SetSkinSection(*control, section);
    return control;
  }
  static QLabel* NewLabel(const char* name, const QString& section, const QString& text = {});
  /// The three texts of the progress, side by side.
  QLayout* NewStatusRow() const;

  /// No key closes it.
  void keyPressEvent(QKeyEvent*) override {}

 private:
  int GetMax() const override { return FMax; }
  int GetPosition() const override;
  void SetMax(int value) override;
  void SetPosition(int value) override;

  int FMax = 0;
};
