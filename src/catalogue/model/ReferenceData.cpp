#include "catalogue/model/ReferenceData.h"

#include "platform/text/Format.h"

namespace {
constexpr const char* DeliveryCodes[] = {"", "HOME", "SHOP"};
}  // namespace

TDeliveryOption TDeliveryOptionHelper::Parse(const QString& text) {
  return FindWord<TDeliveryOption>(DeliveryCodes, text).value_or(doUnknown);
}

QString TDeliveryOptionHelper::ToString(TDeliveryOption value) { return DeliveryCodes[value]; }

TCountries::TCountries(const TCountryArray& countries) {
  for (const TCountry& country : countries)
    if (country.Enabled) FCountries.Add(country.ID, country);
}

const TCountry& TCountries::GetCountry(const QString& id) const {
  const TCountry* country = FCountries.Find(id);
  if (!country) Raise(EKeyNotFoundException(Format("Country with id \"%s\" not found", {id}), TKeyName(id)));
  return *country;
}

QStringList TCountries::GetCountryNames() const {
  QStringList names;
  for (const QString& id : FCountries.Keys()) names.append(FCountries.Get(id).Name);
  return names;
}

TPickPoints::TPickPoints(const TPickPointsArray& pickPoints) : FCreateDate(pickPoints.Created) {
  for (const TPickPoint& point : pickPoints.Points)
    if (point.Enabled) FPickpoints.Add(point.Id, point);
}
