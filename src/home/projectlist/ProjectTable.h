#pragma once

#include "home/savedprojects/SavedProjects.h"

#include <QAbstractTableModel>

/// The saved projects in the order that the customer has chosen; at first by title, descending.
class TProjectTable : public QAbstractTableModel {
 public:
  enum TColumn { Description, Product, Size, Created, Ordered, Basket, ColumnCount };
  using QAbstractTableModel::QAbstractTableModel;

  void SetProjects(std::vector<TSavedProject> projects);
  const std::vector<TSavedProject>& Projects() const { return FProjects; }
  int RowOf(const QString& file) const;  ///< -1 when it is not listed
  /// The first click on a header sorts descending, the next one ascending.
  void ClickHeader(int column);

  int rowCount(const QModelIndex& parent = {}) const override;
  int columnCount(const QModelIndex& parent = {}) const override;
  QVariant data(const QModelIndex& index, int role) const override;
  QVariant headerData(int column, Qt::Orientation orientation, int role) const override;

 private:
  std::vector<TSavedProject> FProjects;
  int FSortColumn = Description;
  bool FIsDescending = true;
};
