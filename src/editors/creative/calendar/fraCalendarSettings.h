#pragma once

#include "editors/creative/calendar/CalendarSettingsHelper.h"
#include "layout/designservice/CalendarPages.h"
#include "platform/forms/Frame.h"

class QLabel;
class QPushButton;
class TChoiceBox;
class TSettings;

/// The four boxes for the holidays and the start of a calendar, with what they offer and preselect. The
/// dialog and the editor's tab both show it; what a choice means is theirs.
///
/// Where the service names no countries, or no regions or years for one, filling raises EInternalError.
class TfraCalendarSettings : public TFrame {
  Q_OBJECT
 public:
  /// The settings name the shop's usual country and region.
  TfraCalendarSettings(std::shared_ptr<const TCalendarHolidayCountries> countries, const TSettings& settings,
                       TCalendarSettingsHelper helper = TCalendarSettingsHelper());

  /// Fills the boxes, and selects these values as far as they are offered, else the usual ones.
  void Select(const TCalendarSettings& current);
  /// After OnCountryChange: its regions and years. The chosen start stays where the country offers it.
  void FollowCountry();
  TCalendarSettings GetSelection() const;
  /// Whether the customer has chosen otherwise since Select. What that has preselected is no choice of his.
  bool HasNewChoice() const { return ChosenIds() != FSelected; }
  void SetVisibilityOfSubHeaders(bool visible);

  TChoiceBox *cbCountries, *cbRegions, *cbStartMonths, *cbStartYears;
  QPushButton* btnConfirm;

 signals:
  void OnConfirmClick();
  void OnCountryChange();
  void OnChoice();  ///< in any of the boxes, which show all that follows from it

 protected:
  /// The boxes change by mouse and arrows alone.
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  TChoiceBox* NewBox(const QString& name, const QString& meaning);
  void FillRegions(const TCalendarHolidayCountry& country, const QString& currentCode);
  void FillStartYears(const TCalendarHolidayCountry& country);
  void SetDefaultStartDate();
  QStringList ChosenIds() const;

  const std::shared_ptr<const TCalendarHolidayCountries> FCountries;
  const QString FDefaultCountryCode, FDefaultRegionCode;
  const TCalendarSettingsHelper FHelper;
  QLabel *lblHeaderHoliday, *lblHeaderStartMonth;
  QString FShownCountry;  ///< whose regions and years the boxes hold
  int FOwnYear = -1;      ///< in which the calendar begins now
  QStringList FSelected;  ///< the ids that Select has left
};
