#pragma once

#include "platform/forms/Form.h"

class QCheckBox;
class QPushButton;
class TBrowserPane;
class TPanel;

/// A web page as a message, such as the instructions at the first start. btnYes gives mrYes, btnClose mrOk.
class TfrmViewerFrameMessage : public TForm {
  Q_OBJECT
 public:
  explicit TfrmViewerFrameMessage(QWidget* owner = nullptr);

  TBrowserPane* WebBrowser;
  TPanel* pnlBottom;
  QCheckBox* chbDisable;
  QPushButton *btnYes, *btnClose;
};
