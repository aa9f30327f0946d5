#pragma once

#include "platform/forms/Form.h"

#include <QPointer>

class QCheckBox;
class QPushButton;
class TBrowserPane;
class TPanel;

/// The help: a web page in a window of its own. Its button, in a panel that callers may show, gives mrCancel.
class TfrmWebBrowser : public TForm {
  Q_OBJECT
 public:
  explicit TfrmWebBrowser(QWidget* owner = nullptr);

  TBrowserPane* wb;
  TPanel* pnlDisable;
  QCheckBox* chbDisable;
  QPushButton* btnClose;
};

extern QPointer<TfrmWebBrowser> frmWebBrowser;
