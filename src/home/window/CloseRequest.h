#pragma once

#include <functional>

class IPageEditorForm;
class QWidget;

/// What happens when the user closes the main window: an open editor, basket or payment is left first, and
/// only the bare start screen leads to the question whether to end the program. And what happens when he logs
/// out, or shuts the computer down: only unsaved work and the photos of a book that is still to be made are
/// asked about, and nothing is left.
class TCloseRequest {
 public:
  explicit TCloseRequest(QWidget& window) : FWindow(window) {}

  /// True when the program may end.
  bool FormCloseQuery();

  /// True when the session may end, never while an order is being transferred. The desktop says whether the
  /// user may be asked; that can take a while, for other programs may be asking him.
  bool MaySessionEnd(const std::function<bool()>& mayAsk);
  /// True when the program may end with the session, for nobody can be asked any more. It stays for work that
  /// is neither saved nor refused, and for an order on its way, which stops.
  bool EndWithSession();
  /// For a system that ends the program unasked: saves what would be lost and was not refused. False while
  /// pages are changing.
  bool KeepWork() const;
  /// What the user does after his answer he has not refused.
  void ForgetRefusal() { FIsRefused = false; }

 private:
  /// An open one with work that is not saved; null without such.
  IPageEditorForm* UnsavedEditor() const;
  bool LeaveEditor();
  bool LeaveBasket();

  QWidget& FWindow;
  bool FIsRefused = false;  ///< the unsaved work, when the session was about to end
};
