#pragma once

#include "catalogue/types/CalendarHolidays.h"
#include "catalogue/types/Design.h"
#include "foundation/net/JsonReader.h"

/// The readers of the design service's answers. One member that is missing or of the wrong type fails the
/// whole answer.

class TLayerJsonReader : public TJsonReader<std::shared_ptr<const TDesignLayer>> {
  LOGGED_CLASS(TLayerJsonReader)
 public:
  std::shared_ptr<const TDesignLayer> ReadInternal(const QJsonValue& content) override;
};

class TDesignJsonReader : public TJsonReader<std::shared_ptr<const TDesign>> {
  LOGGED_CLASS(TDesignJsonReader)
 public:
  std::shared_ptr<const TDesign> ReadInternal(const QJsonValue& content) override;

 private:
  TDesignTextSettings ReadTextSettings(const QJsonObject& settings) const;
  /// "#abc" or "#aabbcc"; black for anything else.
  TColor GetColorFromString(const QString& text) const;
};

class TDesignsJsonReader : public TJsonReader<std::shared_ptr<const TDesigns>> {
  LOGGED_CLASS(TDesignsJsonReader)
 public:
  std::shared_ptr<const TDesigns> ReadInternal(const QJsonValue& content) override;
};

/// Of two countries or regions with one code the first holds.
class TCalendarHolidayCountriesJsonReader
    : public TJsonReader<std::shared_ptr<const TCalendarHolidayCountries>> {
  LOGGED_CLASS(TCalendarHolidayCountriesJsonReader)
 public:
  std::shared_ptr<const TCalendarHolidayCountries> ReadInternal(const QJsonValue& content) override;

 private:
  void AddRegions(TCalendarHolidayCountry& country, const QJsonArray& regions) const;
  void AddStartYears(TCalendarHolidayCountry& country, const QJsonArray& years) const;
};
