#pragma once

#include "platform/forms/Form.h"

class QCheckBox;
class QPushButton;
class THtmlView;
class TPanel;

/// A note of the portal in HTML, with a box against showing it again. Callers configure it, move its buttons
/// and read its results: btnOk gives mrYes, btnNo mrIgnore, btnClose mrNo.
class TfrmViewerHtmlMessage : public TForm {
  Q_OBJECT
 public:
  explicit TfrmViewerHtmlMessage(QWidget* owner = nullptr);

  TPanel* scbHtmlViewer;
  THtmlView* HTMLViewer;
  QCheckBox* chbDisable;
  QPushButton *btnOk, *btnNo, *btnClose;

 protected:
  void BeforeShow() override;
};
