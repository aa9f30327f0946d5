#pragma once

class IEditorForm;
class QWidget;

/// What happens when the user closes the main window: an open editor, basket or payment is left first, and
/// only the bare start screen leads to the question whether to end the program.
class TCloseRequest {
 public:
  explicit TCloseRequest(QWidget& window) : FWindow(window) {}

  /// True when the program may end.
  bool FormCloseQuery();

 private:
  bool LeaveEditor();
  bool LeaveBasket();

  QWidget& FWindow;
};
