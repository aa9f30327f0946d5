/*
 * Turns what is typed in the pick point window into filters on one dataset, which the grid
 * displays. FColumnFilters holds the conditions and ApplyFilters carries them to the rows, so a
 * change of the first needs a call of the second. The normal list leaves out hidden pick points,
 * whereas a search by number replaces all conditions and so reaches them.
 */
#include "basket/dialogs/PickPointPresenter.h"

#include "basket/pricing/BasketPickpointHelper.h"

namespace {

/// "80" finds "D-80331", but "03" does not.
bool DigitsBeginWith(const QString& zip, const QString& start) {
  // Letters and dashes in the zip are passed over without using up a digit of start. An empty
  // start fits everything, and a zip with fewer digits than start does not fit.
  qsizetype matched = 0;
  for (const QChar letter : zip)
    if (matched < start.size() && letter.isDigit() && letter != start[matched++]) return false;
  return matched == start.size();
}

}  // namespace

void TPickPointPresenter::InitializationNeeded() {
  if (!FDataSet) FDataSet = GetModel()->GetPickpointsAsDataset();
  ShowAllPickPoints();
  GetView()->SetSearchHiddenVisible(GetModel()->GetSettings().GetAllowHiddenPickpointSearch());
}

bool TPickPointPresenter::IsPickPointValid(int pickpointId) const {
  return TBasketPickpointHelper(FPickPoints, GetModel()->GetBasket()).IsOpen(pickpointId);
}

void TPickPointPresenter::NotifyMainFilterChange(const QString& column, const QString& filterValue) {
  FColumnFilters.SetFilter(column, filterValue, etLike);
  ApplyFilters();
}

void TPickPointPresenter::NotifySearchByPickpointId(const QString& pickPointId) {
  // This also drops the condition on ppcHidden, without which hidden pick points can be found.
  FColumnFilters = {};
  FColumnFilters.SetFilter(PickPointColumnNames[ppcId], pickPointId, etEqual);
  ApplyFilters();
  GetView()->SetSearchHiddenHintVisible(FDataSet->rowCount() == 0);
}

void TPickPointPresenter::NotifyClearCustomerId() {
  ShowAllPickPoints();
  GetView()->SetSearchHiddenHintVisible(false);
}

void TPickPointPresenter::ShowAllPickPoints() {
  FColumnFilters = {};
  FColumnFilters.SetFilter(PickPointColumnNames[ppcHidden], "false", etLike);
  ApplyFilters();
  // Goes back to the pick point the dialog began with, not to the row chosen last.
  GetView()->SetPickPoints(*FDataSet, FPickPointId);
}

void TPickPointPresenter::ApplyFilters() {
  const QString zipColumn = PickPointColumnNames[ppcZip];
  const QString zipStart =
      FColumnFilters.HasFilterForColumn(zipColumn) ? FColumnFilters.GetFilter(zipColumn).Value : QString();
  FDataSet->SetFilter([&](const TPickPoint& row) {
    return DigitsBeginWith(row.Zip, zipStart) && FColumnFilters.Matches([&row](const QString& column) {
      return TPickPointsDataset::TextOf(row,
                                        FindWord<TPickPointColumn>(PickPointColumnNames, column).value());
    });
  });
}
