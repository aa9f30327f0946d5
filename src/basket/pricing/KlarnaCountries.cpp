#include "basket/pricing/KlarnaCountries.h"

const TKlarnaCountry* FindKlarnaCountry(const QString& id) {
  static constexpr TKlarnaCountry Countries[] = {{"DE", "EUR", "de-de"}, {"AT", "EUR", "de-at"}};
  for (const TKlarnaCountry& country : Countries)
    if (id.toUpper() == country.CountryId) return &country;
  return nullptr;
}
