#pragma once

#include "platform/forms/Form.h"

class TMvpRegistry;
class QLabel;
class QListWidget;
class QPushButton;
class THtmlLabel;
class TPanel;
class TPicture;

/// "Kundenservice": whom to call, what is installed, and the way to send the service what it needs. Its words
/// and pictures come from the portal.
class TfrmInfo : public TForm {
  Q_OBJECT
 public:
  explicit TfrmInfo(QWidget* owner = nullptr);

  TPicture *imgInfoTop, *imgInfoBottom;
  TPanel *pnlClient, *pnlLine2;
  THtmlLabel* lblCustomerServiceDescription;
  QLabel *lblSupportTitle, *lblSupport, *lblSupportFooter, *lblVersion;
  QListWidget* lbResources;
  QPushButton *btnSend, *btnSupport, *btnClose;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  TPanel* CreatePictures();
  void CreateTexts();
  void LoadInfoResources();
  void SetPositionOfControls();
  void btnSendClick();
};

/// As "INFO".
void RegisterInfoModule(TMvpRegistry& registry);
