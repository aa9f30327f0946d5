#pragma once

#include <QString>

/// A country whose customers can pay with Klarna, as Klarna names it.
struct TKlarnaCountry {
  const char *CountryId, *CurrencyId, *Locale;
};

/// Null for a country that Klarna does not serve. Ignores case.
const TKlarnaCountry* FindKlarnaCountry(const QString& id);
