#pragma once

#include "catalogue/model/ReferenceData.h"

#include <QAbstractTableModel>

#include <vector>

enum TPickPointColumn {
  ppcId,
  ppcForeign,
  ppcCountry,
  ppcZip,
  ppcCity,
  ppcStreet,
  ppcName,
  ppcPhone,
  ppcEmail,
  ppcNameStreet,
  ppcMaintenance,
  ppcHidden
};
/// By these names filters address the columns.
inline constexpr const char* PickPointColumnNames[] = {"id",    "foreign",     "country",     "zip",
                                                       "city",  "street",      "name",        "phone",
                                                       "email", "name_street", "maintenance", "hidden"};

/// The pick points as a table for a grid, ordered by postal code and street. A filter hides rows.
class TPickPointsDataset : public QAbstractTableModel {
 public:
  /// Takes those that are enabled and lie in a known country.
  TPickPointsDataset(const TPickPoints& pickPoints, const TCountries& countries);

  /// Of a row that is shown. Its country is the name, not the code.
  const TPickPoint& GetRow(int row) const { return *FShown.at(row); }
  /// -1 when no such row is shown.
  int FindRow(int pickPointId) const;
  static QString TextOf(const TPickPoint& row, TPickPointColumn column);

  /// Shows the rows that it accepts, in place of those that were shown.
  void SetFilter(const std::function<bool(const TPickPoint&)>& accepts);

  int rowCount(const QModelIndex& parent = {}) const override;
  int columnCount(const QModelIndex& parent = {}) const override;
  QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;
  /// The column's name, until a grid has given it a title.
  QVariant headerData(int section, Qt::Orientation orientation, int role = Qt::DisplayRole) const override;
  void SetTitle(TPickPointColumn column, const QString& title);

 private:
  std::vector<TPickPoint> FRows;
  std::vector<const TPickPoint*> FShown;
  QStringList FTitles{std::begin(PickPointColumnNames), std::end(PickPointColumnNames)};
};
