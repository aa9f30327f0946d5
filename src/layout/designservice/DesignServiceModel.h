#pragma once

#include "layout/designservice/CalendarPages.h"
#include "platform/graphics/Bitmap32.h"

#include <vector>

EXCEPTION_CLASS(EDesignServiceModelError, ESystemException);
EXCEPTION_CLASS(EDesignNotFoundException, EDesignServiceModelError);

/// The picture as it fits a cell with some room around it; never larger than it is.
TBitmap32 ScaledIntoCell(const TBitmap32& picture, int availableWidth, int availableHeight);

/// A design with the picture that shows it.
class TDesignInfo {
 public:
  TDesignInfo(std::shared_ptr<const TDesign> design, TBitmap32 preview);

  const std::shared_ptr<const TDesign>& GetDesign() const { return FDesign; }
  const TBitmap32& GetPreview() const { return FPreview; }
  /// Scaled into the cell, with a black frame. Raises EDesignServiceModelError.
  TBitmap32 FetchScaledPreview(int availableWidth, int availableHeight) const;

 private:
  std::shared_ptr<const TDesign> FDesign;
  TBitmap32 FPreview;
};

/// What the customer has chosen; nothing is checked here.
class TDesignServiceUserSettings {
 public:
  static constexpr int NoDesign = -1;

  int GetDesignId() const { return FDesignId; }
  void SetDesignId(int value);

  TCalendarSettings Calendar;

 private:
  int FDesignId = NoDesign;
};

/// What the design service offers for one article, and the customer's choice of it.
class TDesignServiceModel {
 public:
  const TDesignInfo& GetDesignInfoByIndex(int index) const;  ///< raises ERangeCheckException
  const TDesignInfo& GetDesignInfoById(int id) const;        ///< raises EDesignNotFoundException
  int GetDesignInfoCount() const { return static_cast<int>(FDesignInfos.size()); }
  void ClearDesignInfos() { FDesignInfos.clear(); }
  void AddDesignInfo(TDesignInfo info) { FDesignInfos.push_back(std::move(info)); }

  /// Null until they are fetched.
  const std::shared_ptr<const TCalendarHolidayCountries>& GetCalendarHolidayCountries() const {
    return FCalendarHolidayCountries;
  }
  void SetCalendarHolidayCountries(std::shared_ptr<const TCalendarHolidayCountries> value);

  TDesignServiceUserSettings& GetUserSettings() { return FUserSettings; }

 private:
  std::vector<TDesignInfo> FDesignInfos;
  std::shared_ptr<const TCalendarHolidayCountries> FCalendarHolidayCountries;
  TDesignServiceUserSettings FUserSettings;
};
