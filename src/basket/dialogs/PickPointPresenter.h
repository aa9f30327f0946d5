/*
 * Links the pick point window to the model: the window reports input through
 * IPickpointsViewPresenter, the presenter filters its dataset, and the view keeps the id that
 * becomes the result.
 */
#pragma once

#include "basket/context/ShoppingBasketModel.h"
#include "basket/dialogs/PickPointsView.h"
#include "foundation/tools/ColumnFilters.h"
#include "shell/modules/ModalDetailPresenter.h"

/// Lets the customer find a pick point. The result is its id, or 0. Hidden ones are only found by their
/// number.
class TPickPointPresenter : public TModalDetailPresenter<TPickPointsView, IShoppingBasketModel, int>,
                            public IPickpointsViewPresenter {
  LOGGED_CLASS(TPickPointPresenter)

 public:
  using TModalDetailPresenter::TModalDetailPresenter;

  // Has to come before InitializationNeeded, which passes the id on to the view.
  void SetInitialPickPoint(int value) { FPickPointId = value; }

  void InitializationNeeded() override;
  bool IsPickPointValid(int pickpointId) const override;
  void NotifyMainFilterChange(const QString& column, const QString& filterValue) override;
  void NotifySearchByPickpointId(const QString& pickPointId) override;
  void NotifyClearCustomerId() override;

 protected:
  int ValidResult() override { return GetView()->GetSelectedPickpointID(); }

 private:
  void ShowAllPickPoints();
  void ApplyFilters();

  const TPickPoints& FPickPoints = GetModel()->GetPickpoints();
  // Made by the first InitializationNeeded and kept after that. The grid refers to it without
  // owning it.
  std::unique_ptr<TPickPointsDataset> FDataSet;
  TColumnFilters FColumnFilters;
  int FPickPointId = 0;
};
