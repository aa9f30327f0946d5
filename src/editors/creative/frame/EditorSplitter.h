#pragma once

#include "platform/controls/Panel.h"

/// The seam between the page and a panel beside or below it. A double click folds the panel away and back.
class TEditorSplitter : public TPanel {
  Q_OBJECT

 public:
  static constexpr int Thickness = 5;

  /// An upright one can be dragged.
  TEditorSplitter(QWidget* parent, const QString& name, Qt::Orientation orientation);

 signals:
  void Dragged(int x);  ///< where its left edge is wanted, in its parent
  void DoubleClicked();

 protected:
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent*) override { emit DoubleClicked(); }

 private:
  int FHeldAt = 0;
};
