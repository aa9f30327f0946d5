#pragma once

#include <QObject>

class QToolButton;
class QWidget;

/// The buttons that turn pages: a pair at each edge of the view that shows them, which comes forth while the
/// mouse is near.
class TNavigatorButtons : public QObject {
  Q_OBJECT
 public:
  /// All belong to the view. `mouseArea` is the part of it that gets the mouse's moves.
  TNavigatorButtons(QWidget& view, QWidget& mouseArea);

  /// With a single page they never show.
  void SetPage(int index, int pageCount);
  bool eventFilter(QObject* watched, QEvent* event) override;

  QToolButton *btnNavigatorLeftNext, *btnNavigatorLeftPrior, *btnNavigatorRightNext, *btnNavigatorRightPrior;

 signals:
  void Turned(int step);  ///< 1 or -1

 private:
  QToolButton* NewButton(const QString& name, int step);
  void SetNavigatorButtons();
  void ShowPairs(bool left, bool right);

  QWidget &FView, &FMouseArea;
  bool FHasPages = false;
};
