/*
 * Splits the pick point dialog into a window, a view between it and the presenter, and the
 * interface by which the window reports back. The presenter fills the window through the view. In
 * the other direction the window calls IPickpointsViewPresenter directly, through a pointer that
 * it does not own.
 */
#pragma once

#include "basket/dialogs/PickPointsGrid.h"
#include "platform/forms/Form.h"
#include "shell/modules/FormViews.h"

class QLabel;
class QLineEdit;
class QPushButton;
class TPanel;

class IPickpointsViewPresenter : public virtual IViewPresenter {
 public:
  // Asked when the current row changes and again on choosing; the id is 0 when there is no row.
  virtual bool IsPickPointValid(int pickpointId) const = 0;
  virtual void NotifyMainFilterChange(const QString& column, const QString& filterValue) = 0;
  // The window does not send an empty number.
  virtual void NotifySearchByPickpointId(const QString& pickPointId) = 0;
  virtual void NotifyClearCustomerId() = 0;
};

/// The shops where an order can be collected, with a filter above each column.
class TfrmShoppingBasketPickpoint : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmShoppingBasketPickpoint(QWidget* owner);
  void SetPresenter(IViewPresenter* presenter) override;
  void ShowPickPoints(TPickPointsDataset& dataset, int pickpointId);

  TPickPointsGrid* const grdPickpoints;
  TPanel* const pnlSearchHidden;
  QLabel* const lblSearchHiddenHint;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;

 private:
  QLayout* NewFilters();
  void FillSearchPanel();
  QLayout* NewButtons();
  void SearchByNumber();
  void ClearNumber();
  bool CanChoose() const;
  void Choose();

  QLineEdit* const edtPickpointId;
  TPanel* const pnlColor;
  // In the order of ShownColumns.
  QList<QLineEdit*> FFilterEdits;
  // Null until SetPresenter is called, and again once it is called with null.
  IPickpointsViewPresenter* FPresenter = nullptr;
  // True while the list shows the answer to a search by number.
  bool FShowsNumber = false;
};

class TPickPointsView : public TDetailFormView {
  LOGGED_CLASS(TPickPointsView)

 public:
  using TDetailFormView::TDetailFormView;

  int GetSelectedPickpointID() const { return FPickPointId; }
  /// What is set on the window raises EInitializationMissing while there is none.
  void SetPickPoints(TPickPointsDataset& dataset, int pickpointId);
  void SetSearchHiddenVisible(bool isVisible);
  void SetSearchHiddenHintVisible(bool isVisible);

 protected:
  TForm* CreateForm(QWidget* owner) override { return new TfrmShoppingBasketPickpoint(owner); }
  // Needs the window, whereas GetSelectedPickpointID can be called without one afterwards.
  void PersistFormResults() override { FPickPointId = Form().grdPickpoints->CurrentId(); }

 private:
  TfrmShoppingBasketPickpoint& Form() const;

  int FPickPointId = 0;
};
