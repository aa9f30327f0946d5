#pragma once

#include "basket/context/PickPointsDataset.h"

#include <QTableView>

/// Lists pick points. Those under maintenance are seen, but neither mouse nor keys stop on them.
class TPickPointsGrid : public QTableView {
  Q_OBJECT
 public:
  explicit TPickPointsGrid(QWidget* parent = nullptr);

  /// After a change of its filter the chosen row stays chosen if it can.
  void SetDataset(TPickPointsDataset& dataset);
  /// The first row when there is no such one.
  void Locate(int pickPointId);
  /// 0 without a row.
  int CurrentId() const;

  /// The ground of the chosen row, in place of the skin's; the text on it is black or white.
  void SetSelectionColor(const QColor& color);

 signals:
  void CurrentIdChanged();

 protected:
  QModelIndex moveCursor(CursorAction action, Qt::KeyboardModifiers modifiers) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent*) override {}
  void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;

 private:
  class TRowDelegate;

  bool IsUnderMaintenance(const QModelIndex& index) const {
    return index.isValid() && FDataset->GetRow(index.row()).Maintenance;
  }

  TPickPointsDataset* FDataset = nullptr;
  int FCurrentPickpointID = 0;
  QColor FSelectionColor;
};
