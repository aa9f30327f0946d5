#pragma once

#include <QBasicTimer>
#include <QPixmap>
#include <QWidget>

/// A lens over the main window that shows what lies below it twice as large. It follows the mouse while its
/// button is held, and its menu closes it.
class TMagnifier : public QWidget {
  Q_OBJECT
 public:
  /// In the middle of the window, which owns it.
  explicit TMagnifier(QWidget& window);

 protected:
  void contextMenuEvent(QContextMenuEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void timerEvent(QTimerEvent* event) override;

 private:
  void Look();

  QPixmap FView;
  QPoint FGrip;
  QBasicTimer FTimer;
  bool FIsLooking = false;  ///< the lens itself must not be in the picture
};
