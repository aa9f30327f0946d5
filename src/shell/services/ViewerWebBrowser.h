#pragma once

#include "platform/forms/Form.h"

class QCheckBox;
class QPushButton;
class TBrowserPane;
class TPanel;

/// A web page in a window of its own, such as a tile's video. Its button, in a panel that callers may show,
/// gives mrCancel.
class TfrmWebBrowser : public TForm {
  Q_OBJECT
 public:
  explicit TfrmWebBrowser(QWidget* owner = nullptr);

  TBrowserPane* wb;
  TPanel* pnlDisable;
  QCheckBox* chbDisable;
  QPushButton* btnClose;
};
