/*
 * Keeps the countries of a holiday calendar, their regions and possible start years, and finds
 * them by code, name or index. Countries and regions each live twice: in a dictionary by code for
 * lookup, and as a list of codes in display order. The add methods check first, then fill the
 * dictionary, then append to the list and sort it. The sort reads names back from the dictionary,
 * so it must already hold the new entry.
 */
#include "catalogue/types/CalendarHolidays.h"

#include "platform/text/Format.h"
#include "platform/text/Text.h"

#include <algorithm>

std::shared_ptr<const TCalendarHolidayRegion> TCalendarHolidayCountry::GetRegion(const QString& code) const {
  const auto* region = FRegions.Find(code);
  if (!region)
    Raise(EKeyNotFoundException(Format("Region with code \"%s\" does not exist", {code}), TKeyName(code)));
  return *region;
}

std::shared_ptr<const TCalendarHolidayRegion> TCalendarHolidayCountry::GetRegionByName(
    const QString& name) const {
  // A linear search, since the dictionary knows codes only. Names need not be unique, so the first
  // match in key order wins.
  for (const QString& code : FRegions.Keys())
    if (const auto& region = FRegions.Get(code); SameText(region->GetName(), name)) return region;
  Raise(EKeyNotFoundException(Format("Region with name \"%s\" does not exist", {name}), TKeyName(name)));
}

bool TCalendarHolidayCountry::RegionIsBefore(const QString& left, const QString& right) const {
  // For the country "DE", "NONE" ranks 0, "DE-ALL" 1 and "DE-BY" 2. Only codes of equal rank go on
  // to the comparison by name, which heeds case, unlike the lookup by name.
  const auto rank = [this](const QString& code) {
    return SameText(code, u"NONE") ? 0 : SameText(code, FCode + "-ALL") ? 1 : 2;
  };
  if (rank(left) != rank(right)) return rank(left) < rank(right);
  return FRegions.Get(left)->GetName() < FRegions.Get(right)->GetName();
}

void TCalendarHolidayCountry::AddRegion(std::shared_ptr<const TCalendarHolidayRegion> region) {
  if (!region) Raise(EParamNotAssignedException("Region"));
  // A copy, since the pointer is moved away below while the code is still needed for the list.
  const QString code = region->GetCode();
  if (HasRegion(code))
    Raise(EKeyDuplicatedException(Format("Region with Code \"%s\" does already exist", {code}),
                                  TKeyName(code)));
  FRegions.Add(code, std::move(region));
  FRegionKeysOrdered.append(code);
  // Regions of equal rank and name stay in the order in which they were added.
  std::ranges::stable_sort(FRegionKeysOrdered, [this](const QString& left, const QString& right) {
    return RegionIsBefore(left, right);
  });
}

// Both containers must be emptied together: a code left in the list would have no entry for the
// next sort to read.
void TCalendarHolidayCountry::ClearRegions() {
  FRegionKeysOrdered.clear();
  FRegions.Clear();
}

int TCalendarHolidayCountry::GetStartYear(int index) const {
  if (index < 0 || index >= FStartYears.size())
    Raise(ERangeCheckException(Format("Argument  out of bounds (%s=%d)", {"Index", qint64(index)}),
                               TSource("")));
  return FStartYears[index];
}

void TCalendarHolidayCountry::AddStartYear(int year) {
  // Duplicates are kept. Sorting after each insertion makes index 0 the earliest year: adding 2026
  // and then 2025 gives 2025 at 0 and 2026 at 1.
  FStartYears.append(year);
  std::ranges::sort(FStartYears);
}

std::shared_ptr<const TCalendarHolidayCountry> TCalendarHolidayCountries::GetItem(const QString& code) const {
  const auto* country = FCountries.Find(code);
  if (!country)
    Raise(EKeyNotFoundException(Format("Country with code \"%s\" does not exist", {code}), TKeyName(code)));
  return *country;
}

void TCalendarHolidayCountries::Add(std::shared_ptr<const TCalendarHolidayCountry> country) {
  if (!country) Raise(EParamNotAssignedException("Country"));
  const QString code = country->GetCode();
  if (HasCountry(code))
    Raise(EKeyDuplicatedException(Format("Country with code \"%s\" has already been added", {code}),
                                  TKeyName(code)));
  FCountries.Add(code, std::move(country));
  FKeysOrdered.append(code);
  std::ranges::stable_sort(FKeysOrdered, [this](const QString& left, const QString& right) {
    return FCountries.Get(left)->GetName() < FCountries.Get(right)->GetName();
  });
}

void TCalendarHolidayCountries::Clear() {
  FKeysOrdered.clear();
  FCountries.Clear();
}
