#pragma once

#include "platform/controls/Panel.h"

class QAction;
class QBoxLayout;

/// A small row of buttons that floats over the page. The customer can drag it away by its grip or its edge.
class TToolBox : public TPanel {
  Q_OBJECT

 public:
  TToolBox(QWidget* parent, const QString& name);

  void AddButton(const QString& name, QAction& command);
  /// A row above the buttons, and further buttons before them.
  void AddControls(QWidget* row, QWidget* buttons);

 signals:
  void Dragged(QPoint corner);  ///< where it wants its corner now, in its parent

 protected:
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;

 private:
  QBoxLayout *FRows, *FButtons;
  QPoint FHeldAt;
};
