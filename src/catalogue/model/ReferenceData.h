#pragma once

#include "foundation/core/Dictionary.h"
#include "foundation/core/EnumTools.h"
#include "foundation/core/LoggedObject.h"
#include "platform/text/DateTime.h"

/// Where the portal delivers: the countries of addresses, and the shops where orders can be collected.

enum TDeliveryOption { doUnknown, doHome, doShop };
using TDeliveryOptions = TEnumSet<TDeliveryOption>;

namespace TDeliveryOptionHelper {
/// The code that baskets and orders hold. Its case counts; doUnknown for another text.
TDeliveryOption Parse(const QString& text);
QString ToString(TDeliveryOption value);
}  // namespace TDeliveryOptionHelper

struct TCountry {
  bool Enabled = false;
  quint8 ZipLength = 0;  ///< of postal codes; 0 when they vary
  QString Name;
  QString ID;    ///< what addresses hold
  QString Code;  ///< for telephone numbers
  TDeliveryOptions AllowedDeliveries;
  bool InvoiceAllowed = false;
};
using TCountryArray = QList<TCountry>;

struct TPickPoint {
  int Id = 0, Foreign = 0;
  bool Enabled = false, Maintenance = false, Hidden = false;
  QString Name, Street, Zip, City, Country, Email, Phone;
};

struct TPickPointsArray {
  TDateTime Created = 0;
  QList<TPickPoint> Points;
};

/// Only what is enabled. Ids are listed in the order of the file.
class TCountries : public TLoggedObject {
  LOGGED_CLASS(TCountries)

 public:
  /// Raises EKeyDuplicatedException for an id that comes twice.
  explicit TCountries(const TCountryArray& countries);

  int GetCount() const { return FCountries.Count(); }
  const TCountry& GetCountry(const QString& id) const;  ///< raises EKeyNotFoundException
  bool HasCountry(const QString& id) const { return FCountries.Contains(id); }
  const QList<QString>& GetCountriesKeysOrdered() const { return FCountries.Keys(); }
  QStringList GetCountryNames() const;

 private:
  TDictionary<QString, TCountry> FCountries;
};

class TPickPoints : public TLoggedObject {
  LOGGED_CLASS(TPickPoints)

 public:
  /// Raises EKeyDuplicatedException for an id that comes twice.
  explicit TPickPoints(const TPickPointsArray& pickPoints);

  int GetCount() const { return FPickpoints.Count(); }
  TDateTime GetCreateDate() const { return FCreateDate; }  ///< of the file; 0 when none was loaded
  /// Raises EKeyNotFoundException.
  const TPickPoint& GetPickPoint(int id) const { return FPickpoints.Get(id); }
  bool GetPickPointExists(int id) const { return FPickpoints.Contains(id); }
  const QList<int>& GetPickpointsKeys() const { return FPickpoints.Keys(); }

 private:
  TDictionary<int, TPickPoint> FPickpoints;
  TDateTime FCreateDate;
};
