#pragma once

#include "platform/controls/Panel.h"

class QAction;
class QHBoxLayout;

/// A small row of buttons that floats over the page. The customer can drag it away by its grip or its edge.
class TToolBox : public TPanel {
  Q_OBJECT

 public:
  TToolBox(QWidget* parent, const QString& name);

  void AddButton(const QString& name, QAction& command);
  void AddRow(QWidget* row);

 signals:
  void Dragged(QPoint corner);  ///< where it wants its corner now, in its parent

 protected:
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;

 private:
  QHBoxLayout* FButtons;
  QPoint FHeldAt;
};
