#pragma once

#include "layout/designservice/DesignServiceModel.h"

/// The editor's view of designs and holidays: it may look and choose, but not change what is offered.
class TDesignServiceManagerData : public TLoggedObject {
  LOGGED_CLASS(TDesignServiceManagerData)
 public:
  using TDesignRef = std::shared_ptr<const TDesign>;
  using TCountryRef = std::shared_ptr<const TCalendarHolidayCountry>;

  explicit TDesignServiceManagerData(TDesignServiceModel& model) : FModel(model) {}

  // Designs. What is asked for and not offered raises EDesignNotFoundException; names ignore case.
  int GetDesignCount() const { return FModel.GetDesignInfoCount(); }
  TDesignRef GetDesignByIndex(int index) const { return FModel.GetDesignInfoByIndex(index).GetDesign(); }
  TDesignRef GetDesignById(int id) const { return FModel.GetDesignInfoById(id).GetDesign(); }
  TDesignRef FindDesignByName(const QString& name) const;  ///< null without one

  int GetCurrentDesignId() const { return FModel.GetUserSettings().GetDesignId(); }  ///< -1 for none
  TDesignRef GetCurrentDesign() const { return GetDesignById(GetCurrentDesignId()); }
  QString GetCurrentDesignName() const { return GetCurrentDesign()->GetName(); }
  void SetCurrentDesignId(int id) { FModel.GetUserSettings().SetDesignId(id); }
  void SetCurrentDesignName(const QString& name);  ///< empty for none

  // The calendar. There are no countries until they are fetched.
  const TCalendarSettings& GetCurrentCalendarSettings() const { return FModel.GetUserSettings().Calendar; }
  void SetCurrentCalendarSettings(const TCalendarSettings& value) {
    FModel.GetUserSettings().Calendar = value;
  }

  std::shared_ptr<const TCalendarHolidayCountries> GetHolidayCountries() const;
  int GetHolidayCountryCount() const { return static_cast<int>(GetHolidayCountries()->GetKeys().size()); }
  bool HasHolidayCountry(const QString& code) const { return GetHolidayCountries()->HasCountry(code); }
  /// A country of holidays by name or code; raises EHolidayCountryNotFoundError.
  TCountryRef GetHolidayCountryByName(const QString& name) const;
  TCountryRef GetHolidayCountryByCode(const QString& code) const;
  TCountryRef GetHolidayCountryByIndex(int index) const;  ///< in the order of their names

 private:
  TDesignServiceModel& FModel;
};
