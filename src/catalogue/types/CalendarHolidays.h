#pragma once

#include "foundation/core/Dictionary.h"
#include "foundation/core/ValueObject.h"

/// A part of a country with holidays of its own. The code "NONE" stands for none, "DE-ALL" for the whole
/// country.
class TCalendarHolidayRegion : public TValueObject {
 public:
  TCalendarHolidayRegion(const QString& code, const QString& name) : FCode(code), FName(name) {}
  const QString& GetCode() const { return FCode; }
  const QString& GetName() const { return FName; }

 private:
  QString FCode, FName;
};

/// A country whose holidays a calendar can show, with the years in which such a calendar may start.
class TCalendarHolidayCountry : public TValueObject {
 public:
  TCalendarHolidayCountry(const QString& code, const QString& name) : FCode(code), FName(name) {}
  const QString& GetCode() const { return FCode; }
  const QString& GetName() const { return FName; }

  /// Raise EKeyNotFoundException; names ignore case.
  std::shared_ptr<const TCalendarHolidayRegion> GetRegion(const QString& code) const;
  std::shared_ptr<const TCalendarHolidayRegion> GetRegionByName(const QString& name) const;
  bool HasRegion(const QString& code) const { return FRegions.Contains(code); }
  /// No region first, then the whole country, then the others by name.
  const QList<QString>& GetRegionKeysOrdered() const { return FRegionKeysOrdered; }
  void AddRegion(std::shared_ptr<const TCalendarHolidayRegion> region);
  void ClearRegions();

  int GetStartYear(int index) const;  ///< ascending; raises ERangeCheckException
  int GetStartYearCount() const { return static_cast<int>(FStartYears.size()); }
  void AddStartYear(int year);
  void ClearStartYears() { FStartYears.clear(); }

 private:
  bool RegionIsBefore(const QString& left, const QString& right) const;

  QString FCode, FName;
  TDictionary<QString, std::shared_ptr<const TCalendarHolidayRegion>> FRegions;
  QList<QString> FRegionKeysOrdered;
  QList<int> FStartYears;
};

class TCalendarHolidayCountries : public TValueObject {
 public:
  std::shared_ptr<const TCalendarHolidayCountry> GetItem(
      const QString& code) const;  ///< raises EKeyNotFoundException
  bool HasCountry(const QString& code) const { return FCountries.Contains(code); }
  const QList<QString>& GetKeys() const { return FCountries.Keys(); }
  const QList<QString>& GetKeysOrdered() const { return FKeysOrdered; }  ///< by name
  void Add(std::shared_ptr<const TCalendarHolidayCountry> country);
  void Clear();

 private:
  TDictionary<QString, std::shared_ptr<const TCalendarHolidayCountry>> FCountries;
  QList<QString> FKeysOrdered;
};
