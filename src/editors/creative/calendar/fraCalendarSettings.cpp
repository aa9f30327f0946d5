#include "editors/creative/calendar/fraCalendarSettings.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "foundation/config/Settings.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>

namespace {
/// The first of the wanted lines that the box has, else its first line.
void ChooseFirstOf(TChoiceBox& box, const QStringList& ids) {
  for (const QString& id : ids)
    if (const int line = box.findData(id); line >= 0) return box.setCurrentIndex(line);
  box.setCurrentIndex(0);
}

void MustOffer(bool any, const QString& what) {
  if (!any) Raise(EInternalError(Format("Number of %s comming from design-service is 0", {what})));
}

QString OfCountry(const QString& what, const TCalendarHolidayCountry& country) {
  return Format("%s for country with code \"%s\"", {what, country.GetCode()});
}
}  // namespace

TfraCalendarSettings::TfraCalendarSettings(std::shared_ptr<const TCalendarHolidayCountries> countries,
                                           const TSettings& settings, TCalendarSettingsHelper helper)
    : cbCountries(NewBox("cbCountries", "Land")),
      cbRegions(NewBox("cbRegions", "Region")),
      cbStartMonths(NewBox("cbStartMonths", "Startmonat")),
      cbStartYears(NewBox("cbStartYears", "Startjahr")),
      btnConfirm(NewControl<QPushButton>("btnConfirm", _("Übernehmen"))),
      FCountries(std::move(countries)),
      FDefaultCountryCode(settings.GetCalendarCountryCode()),
      FDefaultRegionCode(settings.GetCalendarRegionCode()),
      FHelper(std::move(helper)),
      lblHeaderHoliday(NewLabel("lblHeaderHoliday", _("für Ihren Kalender"), "DIALOGNOTE")),
      lblHeaderStartMonth(NewLabel("lblHeaderStartMonth", _("für Ihren Kalender"), "DIALOGNOTE")) {
  setObjectName("fraCalendarSettings");
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(8);
  const auto addHeading = [rows](const QString& name, const QString& caption, QLabel* subHeader) {
    QLabel* header = NewLabel(name, _(caption), "DIALOGSTRONG");
    auto* line = new QHBoxLayout;
    line->setSpacing(4);
    for (QLabel* label : {header, subHeader}) {
      label->setWordWrap(false);
      line->addWidget(label);
    }
    line->addStretch();
    rows->addLayout(line);
  };
  addHeading("sLabel1", "Feiertage", lblHeaderHoliday);
  rows->addWidget(cbCountries);
  rows->addWidget(cbRegions);
  rows->addSpacing(8);
  addHeading("sLabel3", "Startmonat", lblHeaderStartMonth);
  auto* start = new QHBoxLayout;
  start->setSpacing(8);
  start->addWidget(cbStartMonths, 3);
  start->addWidget(cbStartYears, 2);
  rows->addLayout(start);
  rows->addSpacing(8);
  rows->addWidget(btnConfirm);
  rows->addStretch();

  connect(cbCountries, &QComboBox::activated, this, [this] {
    if (cbCountries->ChosenId() != FShownCountry) emit OnCountryChange();
  });
  for (TChoiceBox* box : {cbCountries, cbRegions, cbStartMonths, cbStartYears})
    connect(box, &QComboBox::activated, this, &TfraCalendarSettings::OnChoice);
  FSelected = ChosenIds();
  connect(btnConfirm, &QPushButton::clicked, this, &TfraCalendarSettings::OnConfirmClick);
}

TChoiceBox* TfraCalendarSettings::NewBox(const QString& name, const QString& meaning) {
  auto* box = NewControl<TChoiceBox>(name, this);
  box->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
  box->setMaxVisibleItems(18);
  box->setAccessibleName(_(meaning));
  box->installEventFilter(this);
  box->view()->installEventFilter(this);
  return box;
}

void TfraCalendarSettings::SetVisibilityOfSubHeaders(bool visible) {
  lblHeaderHoliday->setVisible(visible);
  lblHeaderStartMonth->setVisible(visible);
}

void TfraCalendarSettings::Select(const TCalendarSettings& current) {
  MustOffer(!FCountries->GetKeys().isEmpty(), "countries");
  cbCountries->clear();
  for (const QString& code : FCountries->GetKeysOrdered())
    cbCountries->AddLine(FCountries->GetItem(code)->GetName(), code);
  ChooseFirstOf(*cbCountries, {current.CountryCode, FDefaultCountryCode});
  const auto country = FCountries->GetItem(cbCountries->ChosenId());
  FillRegions(*country, current.RegionCode);

  cbStartMonths->clear();
  for (const QString& month : FHelper.GetMonths()) cbStartMonths->AddLine(month, month);
  FOwnYear = current.StartYear;
  FillStartYears(*country);
  if (cbStartYears->Choose(QString::number(current.StartYear)))
    cbStartMonths->setCurrentIndex(current.StartMonth - 1);
  else
    SetDefaultStartDate();
  FSelected = ChosenIds();
}

QStringList TfraCalendarSettings::ChosenIds() const {
  return {cbCountries->ChosenId(), cbRegions->ChosenId(), cbStartMonths->ChosenId(),
          cbStartYears->ChosenId()};
}

void TfraCalendarSettings::FollowCountry() {
  const auto country = FCountries->GetItem(cbCountries->ChosenId());
  const QString year = cbStartYears->ChosenId();
  FillRegions(*country, {});
  FillStartYears(*country);
  if (!cbStartYears->Choose(year)) SetDefaultStartDate();
}

void TfraCalendarSettings::FillRegions(const TCalendarHolidayCountry& country, const QString& currentCode) {
  FShownCountry = country.GetCode();
  cbRegions->clear();
  MustOffer(!country.GetRegionKeysOrdered().isEmpty(), OfCountry("regions", country));
  for (const QString& code : country.GetRegionKeysOrdered())
    cbRegions->AddLine(country.GetRegion(code)->GetName(), code);
  // The first line is "no holidays", which is not what a country is chosen for.
  ChooseFirstOf(*cbRegions, {currentCode, FDefaultRegionCode, country.GetCode() + "-ALL"});
}

void TfraCalendarSettings::FillStartYears(const TCalendarHolidayCountry& country) {
  cbStartYears->clear();
  MustOffer(country.GetStartYearCount() > 0, OfCountry("years", country));
  QStringList years = FHelper.GetYears(country);
  // The shop offers no years that are over, but a calendar of last year is still that.
  if (const QString own = QString::number(FOwnYear); FOwnYear > 0 && !years.contains(own)) years << own;
  years.sort();
  for (const QString& year : years) cbStartYears->AddLine(year, year);
}

void TfraCalendarSettings::SetDefaultStartDate() {
  const auto [year, month] = FHelper.GetDefaultYearAndMonth();
  const bool isOffered = cbStartYears->Choose(QString::number(year));
  if (!isOffered) cbStartYears->setCurrentIndex(0);
  cbStartMonths->setCurrentIndex(isOffered ? month - 1 : 0);
}

TCalendarSettings TfraCalendarSettings::GetSelection() const {
  const auto country = FCountries->GetItem(cbCountries->ChosenId());
  const auto region = country->GetRegion(cbRegions->ChosenId());
  const std::optional<int> year = TextToInt32(cbStartYears->ChosenId());
  if (!year)
    Raise(EConvertException("Error on converting year to Integer", TSource(cbStartYears->ChosenId())));
  return {*year, std::max(cbStartMonths->currentIndex() + 1, 1), country->GetCode(), region->GetCode()};
}

bool TfraCalendarSettings::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() != QEvent::KeyPress) return false;
  const auto& key = static_cast<QKeyEvent&>(*event);
  switch (key.key()) {
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_Escape:
      return false;
    case Qt::Key_8:
    case Qt::Key_2:
      if (key.modifiers() & Qt::KeypadModifier) {
        QKeyEvent arrow(QEvent::KeyPress, key.key() == Qt::Key_8 ? Qt::Key_Up : Qt::Key_Down, Qt::NoModifier);
        QApplication::sendEvent(watched, &arrow);
      }
      return true;
    default:
      return true;
  }
}
