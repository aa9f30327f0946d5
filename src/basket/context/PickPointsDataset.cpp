#include "basket/context/PickPointsDataset.h"

#include "foundation/core/ILogger.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <tuple>

TPickPointsDataset::TPickPointsDataset(const TPickPoints& pickPoints, const TCountries& countries) {
  for (const int id : pickPoints.GetPickpointsKeys()) {
    TPickPoint row = pickPoints.GetPickPoint(id);
    if (!row.Enabled) continue;
    if (!countries.HasCountry(row.Country)) {
      TDefaultLogger::GetInstance()->Warn(
          "TPickPointsDataset",
          Format("Pick point %d is not offered: Countries.xml has no country \"%s\"", {row.Id, row.Country}));
      continue;
    }
    row.Country = countries.GetCountry(row.Country).Name;
    FRows.push_back(std::move(row));
  }
  std::ranges::stable_sort(FRows, {}, [](const TPickPoint& row) { return std::tie(row.Zip, row.Street); });
  for (const TPickPoint& row : FRows) FShown.push_back(&row);
}

int TPickPointsDataset::FindRow(int pickPointId) const {
  const auto found = std::ranges::find(FShown, pickPointId, &TPickPoint::Id);
  return found == FShown.end() ? -1 : static_cast<int>(found - FShown.begin());
}

QString TPickPointsDataset::TextOf(const TPickPoint& row, TPickPointColumn column) {
  switch (column) {
    case ppcId:
      return QString::number(row.Id);
    case ppcForeign:
      return QString::number(row.Foreign);
    case ppcCountry:
      return row.Country;
    case ppcZip:
      return row.Zip;
    case ppcCity:
      return row.City;
    case ppcStreet:
      return row.Street;
    case ppcName:
      return row.Name;
    case ppcPhone:
      return row.Phone;
    case ppcEmail:
      return row.Email;
    case ppcMaintenance:
      return BooleanToText(row.Maintenance);
    case ppcHidden:
      return BooleanToText(row.Hidden);
    case ppcNameStreet:
      break;
  }
  return {};
}

void TPickPointsDataset::SetFilter(const std::function<bool(const TPickPoint&)>& accepts) {
  beginResetModel();
  FShown.clear();
  for (const TPickPoint& row : FRows)
    if (accepts(row)) FShown.push_back(&row);
  endResetModel();
}

int TPickPointsDataset::rowCount(const QModelIndex& parent) const {
  return parent.isValid() ? 0 : static_cast<int>(FShown.size());
}

int TPickPointsDataset::columnCount(const QModelIndex& parent) const {
  return parent.isValid() ? 0 : static_cast<int>(std::size(PickPointColumnNames));
}

QVariant TPickPointsDataset::data(const QModelIndex& index, int role) const {
  if (!index.isValid() || role != Qt::DisplayRole) return {};
  return TextOf(GetRow(index.row()), static_cast<TPickPointColumn>(index.column()));
}

QVariant TPickPointsDataset::headerData(int section, Qt::Orientation orientation, int role) const {
  if (orientation != Qt::Horizontal || role != Qt::DisplayRole) return {};
  return FTitles.value(section);
}

void TPickPointsDataset::SetTitle(TPickPointColumn column, const QString& title) {
  FTitles[column] = title;
  emit headerDataChanged(Qt::Horizontal, column, column);
}
