/*
 * Builds the pick point window and passes its input to the presenter. Typing above a column
 * narrows the list, while a search by number replaces those filters; the two exclude each other,
 * and FShowsNumber tells which one the list follows. When the grid's current row changes, the
 * presenter is asked whether it may be chosen, and Choose asks again before closing the window.
 * TPickPointsView creates the window, fills it and copies out the chosen id.
 */
#include "basket/dialogs/PickPointsView.h"

#include "basket/customer/FormControls.h"
#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"
#include "platform/application/TidyInput.h"
#include "platform/controls/Panel.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>

namespace {

// Describes both the filters and the visible columns. The order matters: FFilterEdits follows it,
// and the constructor focuses entry 1, the zip. The entries have static storage, so the handlers
// in NewFilters can keep references to them.
constexpr struct {
  TPickPointColumn Column;
  const char *Label, *Title, *Edit, *ClearButton;
  int Width;
} ShownColumns[] = {
    {ppcCountry, "Land", "Land :", "edLand", "bnLandClear", 135},
    {ppcZip, "PLZ", "Postletzahl :", "edPLZ", "bnPLZClear", 112},
    {ppcCity, "Ort", "Ort :", "edOrt", "bnOrtClear", 179},
    {ppcStreet, "Straße", "Straße :", "edStrasse", "bnStrasseClear", 198},
    {ppcName, "Abholstelle", "Abholung in Ihrem Orsel-Markt :", "edStelle", "bnStelleClear", 220}};

/// Lies inside the edit, at its end.
QToolButton* AddClearButton(QLineEdit& edit, const char* name) {
  auto* button = WithSkin("BASKETCLEAR", NewControl<QToolButton>(name));
  button->setText("×");
  button->setCursor(Qt::ArrowCursor);
  // A click on the button leaves the cursor in the edit.
  button->setFocusPolicy(Qt::NoFocus);
  auto* row = new QHBoxLayout(&edit);
  row->setContentsMargins(3, 3, 3, 3);
  row->addWidget(button, 0, Qt::AlignRight);
  // Keeps the text from running beneath the button.
  edit.setTextMargins(0, 0, 16, 0);
  return button;
}

}  // namespace

TfrmShoppingBasketPickpoint::TfrmShoppingBasketPickpoint(QWidget* owner)
    : TForm(owner),
      grdPickpoints(NewControl<TPickPointsGrid>("grdPickpoints")),
      pnlSearchHidden(NewControl<TPanel>("pnlSearchHidden")),
      lblSearchHiddenHint(FormControls::NewLabel(
          "lblSearchHiddenHint", "Kundennummer nicht vorhanden. Bitte überprüfen Sie Ihre Eingabe.",
          "FORMERROR")),
      edtPickpointId(NewControl<QLineEdit>("edtPickpointId")),
      pnlColor(NewControl<TPanel>("pnlColor", this)) {
  setObjectName("frmShoppingBasketPickpoint");
  setWindowTitle(_("Abholstellen"));
  resize(890, 520);
  // Stays hidden, as it just carries the colour that BeforeShow reads for the chosen row.
  pnlColor->hide();
  SetKeyPreview(true);
  FillSearchPanel();

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(20, 16, 20, 16);
  rows->setSpacing(10);
  rows->addLayout(NewFilters());
  rows->addWidget(grdPickpoints, 1);
  rows->addWidget(pnlSearchHidden);
  rows->addLayout(NewButtons());
  pnlSearchHidden->hide();
  FFilterEdits[1]->setFocus();
  connect(grdPickpoints, &QAbstractItemView::doubleClicked, this, [this] { Choose(); });
}

QLayout* TfrmShoppingBasketPickpoint::NewFilters() {
  auto* filters = new QHBoxLayout;
  filters->setSpacing(0);
  for (const auto& column : ShownColumns) {
    const bool isLast = column.Column == ppcName;
    auto* edit = NewControl<QLineEdit>(column.Edit);
    if (column.Column == ppcCountry)
      edit->setValidator(new TTidyInput(*edit, [](QString text) { return text.toUpper(); }));
    if (column.Column == ppcZip) FormControls::SetDigitsOnly(*edit);
    // Together with the margin of 8 on its right, the filter is as wide as its column: 127 + 8 =
    // 135 for the country. The last one takes the remaining width, as the grid's last column does.
    if (!isLast) edit->setFixedWidth(column.Width - 8);
    connect(AddClearButton(*edit, column.ClearButton), &QToolButton::clicked, edit, &QLineEdit::clear);
    connect(edit, &QLineEdit::textChanged, this, [this, &column](const QString& text) {
      // Has to come first. After a search by number it makes the presenter reset its filters,
      // which would wipe out the one set on the next line.
      ClearNumber();
      FPresenter->NotifyMainFilterChange(PickPointColumnNames[column.Column], text);
    });
    FFilterEdits << edit;

    auto* filter = new QVBoxLayout;
    filter->setContentsMargins(0, 0, isLast ? 0 : 8, 0);
    filter->setSpacing(3);
    filter->addWidget(FormControls::NewLabel("", column.Label));
    filter->addWidget(edit);
    filters->addLayout(filter, isLast ? 1 : 0);
  }
  return filters;
}

void TfrmShoppingBasketPickpoint::FillSearchPanel() {
  FormControls::SetDigitsOnly(*edtPickpointId);
  edtPickpointId->setFixedWidth(110);
  auto* search = FormControls::NewButton("btnSearchHidden", "Nach Kundennummer suchen");
  auto* row = new QHBoxLayout(pnlSearchHidden);
  row->setContentsMargins({});
  row->setSpacing(8);
  row->addWidget(FormControls::NewLabel("lblPickpointId", "Kundennummer"));
  row->addWidget(edtPickpointId);
  row->addWidget(search);
  row->addWidget(lblSearchHiddenHint);
  row->addStretch();
  lblSearchHiddenHint->hide();
  connect(search, &QPushButton::clicked, this, [this] { SearchByNumber(); });
  connect(AddClearButton(*edtPickpointId, "btnPickpointIdClear"), &QToolButton::clicked, this,
          [this] { ClearNumber(); });
}

QLayout* TfrmShoppingBasketPickpoint::NewButtons() {
  auto* abort = FormControls::NewButton("btnAbort", "Abbrechen");
  auto* forward = FormControls::NewButton("btnForward", "Weiter", "BUTTONPREF");
  SetButtonResult(*abort, mrAbort);
  connect(forward, &QPushButton::clicked, this, [this] { Choose(); });
  // The grid also emits this when a filter leaves no row; the button is then judged with the id 0.
  connect(grdPickpoints, &TPickPointsGrid::CurrentIdChanged, forward,
          [this, forward] { forward->setEnabled(CanChoose()); });
  return FormControls::NewButtonRow(*abort, *forward);
}

void TfrmShoppingBasketPickpoint::SetPresenter(IViewPresenter* presenter) {
  // IViewPresenter is a virtual base, from which a static_cast cannot lead down. Null stays null.
  FPresenter = dynamic_cast<IPickpointsViewPresenter*>(presenter);
  // The table ends with the presenter, and the window may be freed later.
  if (!FPresenter) grdPickpoints->setModel(nullptr);
}

void TfrmShoppingBasketPickpoint::ShowPickPoints(TPickPointsDataset& dataset, int pickpointId) {
  grdPickpoints->SetDataset(dataset);
  // The dataset has columns that are no use to the customer, so all are hidden before the chosen
  // ones are shown. SetDataset comes earlier because the header takes its columns from the model.
  for (int column = 0; column < dataset.columnCount(); ++column) grdPickpoints->hideColumn(column);
  for (const auto& column : ShownColumns) {
    dataset.SetTitle(column.Column, _(column.Title));
    grdPickpoints->showColumn(column.Column);
    grdPickpoints->setColumnWidth(column.Column, column.Width);
  }
  grdPickpoints->Locate(pickpointId);
}

void TfrmShoppingBasketPickpoint::BeforeShow() {
  // Without a colour on the panel the grid keeps the palette's highlight.
  if (const auto color = pnlColor->Color()) grdPickpoints->SetSelectionColor(ToQColor(*color));
  // Only then the grid knows how many rows it shows.
  PostTo(*this, [this] {
    grdPickpoints->scrollTo(grdPickpoints->currentIndex(), QAbstractItemView::PositionAtCenter);
  });
}

bool TfrmShoppingBasketPickpoint::PreviewKey(QKeyEvent& event) {
  // Enter behind a number looks for it, and does not choose whichever row is on top.
  if (focusWidget() != edtPickpointId || (event.key() != Qt::Key_Return && event.key() != Qt::Key_Enter))
    return false;
  SearchByNumber();
  return true;
}

void TfrmShoppingBasketPickpoint::SearchByNumber() {
  if (edtPickpointId->text().isEmpty()) return;
  for (QLineEdit* edit : FFilterEdits) {
    // Otherwise clearing a filled filter would reach ClearNumber through textChanged and empty the
    // number that is about to be looked for.
    const QSignalBlocker silence(edit);
    edit->clear();
  }
  // Makes the next ClearNumber bring back the normal list.
  FShowsNumber = true;
  FPresenter->NotifySearchByPickpointId(edtPickpointId->text());
}

void TfrmShoppingBasketPickpoint::ClearNumber() {
  edtPickpointId->clear();
  // The presenter is told only if the list shows a search by number. Were it told every time, each
  // letter typed in one filter would reset those of the other columns.
  if (std::exchange(FShowsNumber, false)) FPresenter->NotifyClearCustomerId();
}

bool TfrmShoppingBasketPickpoint::CanChoose() const {
  // False while there is no presenter, so the button and the double click do nothing then.
  return FPresenter && FPresenter->IsPickPointValid(grdPickpoints->CurrentId());
}

void TfrmShoppingBasketPickpoint::Choose() {
  // A double click comes here without passing the button, so the button's disabled state alone
  // would not stop it.
  if (CanChoose()) SetModalResult(mrOk);
}

// The cast relies on CreateForm, which makes no other kind of window.
TfrmShoppingBasketPickpoint& TPickPointsView::Form() const {
  if (!GetForm())
    Raise(EInitializationMissing("Corresponding Form for View does not exist", TSource(ClassName())));
  return static_cast<TfrmShoppingBasketPickpoint&>(*GetForm());
}

void TPickPointsView::SetPickPoints(TPickPointsDataset& dataset, int pickpointId) {
  // Serves as the result until PersistFormResults replaces it with the grid's current id.
  FPickPointId = pickpointId;
  Form().ShowPickPoints(dataset, pickpointId);
}

void TPickPointsView::SetSearchHiddenVisible(bool isVisible) {
  Form().pnlSearchHidden->setVisible(isVisible);
}

void TPickPointsView::SetSearchHiddenHintVisible(bool isVisible) {
  Form().lblSearchHiddenHint->setVisible(isVisible);
}
