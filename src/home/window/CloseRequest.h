#pragma once

#include <functional>

class IPageEditorForm;
class QWidget;

/// What happens when the user closes the main window: an open editor, basket or payment is left first, and
/// only the bare start screen leads to the question whether to end the program. And what happens when he logs
/// out, or shuts the computer down: only unsaved work is asked about, and nothing is left.
class TCloseRequest {
 public:
  explicit TCloseRequest(QWidget& window) : FWindow(window) {}

  /// True when the program may end.
  bool FormCloseQuery();

  /// True when the session may end. The desktop says whether the user may be asked; that can take a while,
  /// for other programs may be asking him.
  bool MaySessionEnd(const std::function<bool()>& mayAsk);
  bool HasUnsavedWork() const { return UnsavedEditor() != nullptr; }

 private:
  /// An open one with work that is not saved; null without such.
  IPageEditorForm* UnsavedEditor() const;
  bool LeaveEditor();
  bool LeaveBasket();

  QWidget& FWindow;
};
