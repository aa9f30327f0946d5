#include "layout/designservice/DesignServiceManagerData.h"

#include "layout/designservice/DesignManagerErrors.h"

std::shared_ptr<const TDesign> TDesignServiceManagerData::FindDesignByName(const QString& name) const {
  for (int index = 0; index < GetDesignCount() && !name.isEmpty(); ++index)
    if (GetDesignByIndex(index)->GetName().compare(name, Qt::CaseInsensitive) == 0)
      return GetDesignByIndex(index);
  return nullptr;
}

void TDesignServiceManagerData::SetCurrentDesignName(const QString& name) {
  const TDesignRef design = FindDesignByName(name);
  if (!design && !name.isEmpty())
    Raise(EDesignNotFoundException(Format("Design with name \"%s\" does not exist", {name})));
  SetCurrentDesignId(design ? design->GetId() : TDesignServiceUserSettings::NoDesign);
}

std::shared_ptr<const TCalendarHolidayCountries> TDesignServiceManagerData::GetHolidayCountries() const {
  const auto& countries = FModel.GetCalendarHolidayCountries();
  return countries ? countries : std::make_shared<const TCalendarHolidayCountries>();
}

std::shared_ptr<const TCalendarHolidayCountry> TDesignServiceManagerData::GetHolidayCountryByName(
    const QString& name) const {
  const auto countries = GetHolidayCountries();
  for (const QString& code : countries->GetKeys())
    if (countries->GetItem(code)->GetName().compare(name, Qt::CaseInsensitive) == 0)
      return countries->GetItem(code);
  Raise(EHolidayCountryNotFoundError(Format("Country with name \"%s\" not found", {name})));
}

std::shared_ptr<const TCalendarHolidayCountry> TDesignServiceManagerData::GetHolidayCountryByCode(
    const QString& code) const {
  try {
    return GetHolidayCountries()->GetItem(code);
  } catch (const std::exception& error) {
    LogExceptAction("GetHolidayCountryByCode", error, eaWrapped);
    Raise(EHolidayCountryNotFoundError(Format("Country with code \"%s\" not found", {code})));
  }
}

std::shared_ptr<const TCalendarHolidayCountry> TDesignServiceManagerData::GetHolidayCountryByIndex(
    int index) const {
  if (index < 0 || index >= GetHolidayCountryCount())
    Raise(ERangeCheckException(Format("Index %d is out of range", {index}), TSource("")));
  return GetHolidayCountryByCode(GetHolidayCountries()->GetKeysOrdered()[index]);
}
