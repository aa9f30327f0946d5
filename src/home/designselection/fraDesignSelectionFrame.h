#pragma once

#include "platform/forms/Frame.h"

#include <QUrl>

#include <functional>

class QLabel;
class TBrowserPane;

/// The design service's page for choosing a design, above a line that can be clicked. The customer can
/// neither reload the page nor go back in it. What a choice looks like is the business of its owner.
class TfraDesignSelectionFrame : public TFrame {
  Q_OBJECT
 public:
  explicit TfraDesignSelectionFrame(QWidget* parent);
  ~TfraDesignSelectionFrame() override;

  /// Nothing is loaded before the frame is shown.
  void Navigate(const QString& address);
  /// Hides it and frees it once the running event has ended. It reports no navigation and no error
  /// afterwards.
  void Finalize();

  /// False cancels the navigation. Runs inside the browser's engine: whatever is to follow must be posted.
  std::function<bool(const QUrl&)> OnBeforeNavigate;
  /// Runs outside the engine, and may ask questions.
  std::function<void(const QUrl&)> OnNavigateError;
  std::function<void()> OnHintClick, OnDestroy;

  TBrowserPane* const wbDesignSelection;
  QLabel* const lblHint;

 private:
  bool FIsFinalized = false;
};
