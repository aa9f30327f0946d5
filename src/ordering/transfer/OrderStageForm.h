#pragma once

#include "platform/forms/Form.h"

class QLabel;
class TBrowserPane;
class TPicture;

/// What the windows that follow the basket share: the bar of the order's stages, and a page below it. A
/// descendant adds its own panel to the layout.
class TOrderStageForm : public TForm {
  Q_OBJECT
 public:
  TPicture* imgStepBar;
  TBrowserPane* wbHtml;

 protected:
  explicit TOrderStageForm(QWidget* owner);

  /// No key closes it.
  void keyPressEvent(QKeyEvent*) override {}
};
