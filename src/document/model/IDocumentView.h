#pragma once

#include <QRect>
#include <QString>

#include <optional>

/// The page itself, or only what stands over it: handles, caret, guides.
enum class TLayer { Page, Overlay };

/// The window that shows a document, as far as the document needs it. Documents are complete without one:
/// services load, change, paint and save them unseen.
class IDocumentView {
 public:
  virtual ~IDocumentView() = default;

  virtual void Repaint(TLayer layer) = 0;
  virtual void Repaint(TLayer layer, const QRect& part) = 0;  ///< pixels of the view

  /// The current page is another one or has another size: the scroll area follows.
  virtual void AdjustSizeToPage() = 0;
  /// A new document is shown in the window's width.
  virtual void ZoomWidth() = 0;
  virtual void UpdateRulers() = 0;

  /// Whatever the mouse has begun ends without effect.
  virtual void CancelInteraction() = 0;
  virtual void TakeFocus() = 0;
  /// A shape begins or ends to be edited in place.
  virtual void EditingChanged() = 0;
  /// Nothing: the view's own cursor again.
  virtual void ShowCursor(std::optional<Qt::CursorShape> cursor) = 0;
  virtual void ShowMessage(const QString& text) = 0;
};
