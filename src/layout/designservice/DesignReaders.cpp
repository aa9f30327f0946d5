#include "layout/designservice/DesignReaders.h"

#include "platform/text/Format.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QRegularExpression>

namespace {
QJsonValue OfType(const QJsonValue& value, QJsonValue::Type type, const QString& name) {
  if (value.type() != type)
    Raise(EConvertException(Format("Value \"%s\" is missing or of another type", {name}), TSource(name)));
  return value;
}

QJsonValue Required(const QJsonObject& object, const QString& name, QJsonValue::Type type) {
  return OfType(object[name], type, name);
}

bool IsAbsent(const QJsonValue& value) { return value.isUndefined() || value.isNull(); }

QString RequiredText(const QJsonObject& object, const QString& name) {
  return Required(object, name, QJsonValue::String).toString();
}

QString OptionalText(const QJsonObject& object, const QString& name, const QString& otherwise = {}) {
  return IsAbsent(object[name]) ? otherwise : RequiredText(object, name);
}

float RequiredNumber(const QJsonObject& object, const QString& name) {
  return static_cast<float>(Required(object, name, QJsonValue::Double).toDouble());
}

int WholeNumber(const QJsonValue& value, const QString& name) {
  const int whole = OfType(value, QJsonValue::Double, name).toInt();
  if (whole != value.toDouble())
    Raise(EConvertException(Format("Value \"%s\" is no integer", {name}), TSource(name)));
  return whole;
}

/// Tells the log which element it was that could not be read; `failure` has a place for its index.
template <class TRead>
void ReadEach(const QJsonArray& elements, const TLoggedObject& reader, const QString& method,
              const QString& failure, TRead read) {
  for (qsizetype index = 0; index < elements.size(); ++index) {
    try {
      read(elements[index]);
    } catch (const std::exception& error) {
      LogExceptAction(reader.ClassName(), method, error, eaReRaised, Format(failure, {index}), llError);
      throw;
    }
  }
}
}  // namespace

std::shared_ptr<const TDesignLayer> TLayerJsonReader::ReadInternal(const QJsonValue& content) {
  const QJsonObject object = OfType(content, QJsonValue::Object, "layer").toObject();
  const auto layer = std::make_shared<TDesignLayer>();
  layer->SetId(WholeNumber(object["id"], "id"));
  layer->SetLayerType(TLayerTypeHelper::Parse(RequiredText(object, "zOrder")));
  layer->SetCenterX(RequiredNumber(object, "centerX"));
  layer->SetCenterY(RequiredNumber(object, "centerY"));
  layer->SetWidth(RequiredNumber(object, "width"));
  layer->SetHeight(RequiredNumber(object, "height"));
  layer->SetAngle(RequiredNumber(object, "angle"));
  if (IsAbsent(object["parameters"])) {
    GetLogger()->Warn(QualifiedName("ReadInternal", this),
                      "Layer-parameters were not found in the passed json");
    return layer;
  }
  for (const QJsonValue& element : Required(object, "parameters", QJsonValue::Array).toArray()) {
    const QJsonValue name = element["name"], value = element["value"];
    const bool isPlain = value.isString() || value.isDouble() || value.isBool();
    if (name.isString() && isPlain && !layer->GetParameterNames().contains(name.toString()))
      layer->AddParameter(name.toString(), value.toVariant().toString());
  }
  return layer;
}

std::shared_ptr<const TDesign> TDesignJsonReader::ReadInternal(const QJsonValue& content) {
  const QJsonObject object = OfType(content, QJsonValue::Object, "design").toObject();
  const auto design = std::make_shared<TDesign>();
  design->SetId(WholeNumber(object["id"], "id"));
  design->SetName(OptionalText(object, "name"));
  design->SetDisplayName(OptionalText(object, "displayName"));
  design->SetTextSettings(ReadTextSettings(Required(object, "textSettings", QJsonValue::Object).toObject()));
  ReadEach(Required(object, "layers", QJsonValue::Array).toArray(), *this, "ReadInternal",
           "Layer with index %d could not be read",
           [&](const QJsonValue& layer) { design->AddLayer(TLayerJsonReader().ReadInternal(layer)); });
  return design;
}

TDesignTextSettings TDesignJsonReader::ReadTextSettings(const QJsonObject& settings) const {
  return {TDesignTextAlignmentHelper::Parse(OptionalText(settings, "alignment")),
          OptionalText(settings, "font"), static_cast<float>(WholeNumber(settings["size"], "size")),
          GetColorFromString(OptionalText(settings, "hexColor", "#000"))};
}

TColor TDesignJsonReader::GetColorFromString(const QString& text) const {
  static const QRegularExpression form(R"(\A#([0-9A-Fa-f]{3}){1,2}\z)");
  if (form.match(text).hasMatch()) return FromQColor(QColor(text));
  GetLogger()->Warn(QualifiedName("GetColorFromString", this),
                    Format("Could not convert \"%s\" to TColor", {text}));
  return {};
}

std::shared_ptr<const TDesigns> TDesignsJsonReader::ReadInternal(const QJsonValue& content) {
  const auto designs = std::make_shared<TDesigns>();
  ReadEach(OfType(content, QJsonValue::Array, "designs").toArray(), *this, "ReadInternal",
           "Design at index %d could not be read",
           [&](const QJsonValue& design) { designs->AddItem(TDesignJsonReader().ReadInternal(design)); });
  return designs;
}

std::shared_ptr<const TCalendarHolidayCountries> TCalendarHolidayCountriesJsonReader::ReadInternal(
    const QJsonValue& content) {
  const auto countries = std::make_shared<TCalendarHolidayCountries>();
  for (const QJsonValue& element : OfType(content, QJsonValue::Array, "countries").toArray()) {
    const QJsonObject object = OfType(element, QJsonValue::Object, "country").toObject();
    const auto country =
        std::make_shared<TCalendarHolidayCountry>(RequiredText(object, "code"), RequiredText(object, "name"));
    AddRegions(*country, Required(object, "regions", QJsonValue::Array).toArray());
    AddStartYears(*country, Required(object, "years", QJsonValue::Array).toArray());
    if (!countries->HasCountry(country->GetCode()))
      countries->Add(country);
    else
      GetLogger()->Warn(QualifiedName("Read", this),
                        Format("Country with code \"%s\" has already been added. Duplicate will be ignored",
                               {country->GetCode()}));
  }
  return countries;
}

void TCalendarHolidayCountriesJsonReader::AddRegions(TCalendarHolidayCountry& country,
                                                     const QJsonArray& regions) const {
  const auto add = [&](const QJsonValue& element) {
    const QJsonObject object = OfType(element, QJsonValue::Object, "region").toObject();
    const QString name = RequiredText(object, "name"), code = RequiredText(object, "code");
    if (!country.HasRegion(code))
      country.AddRegion(std::make_shared<TCalendarHolidayRegion>(code, name));
    else
      GetLogger()->Warn(
          QualifiedName("AddRegions", this),
          Format("The region \"%s\" has already been added for country \"%s\". Duplicate will be ignored",
                 {code, country.GetCode()}));
  };
  ReadEach(regions, *this, "AddRegions",
           "Region with index %d could not be read for country with code \"" + country.GetCode() + '"', add);
}

void TCalendarHolidayCountriesJsonReader::AddStartYears(TCalendarHolidayCountry& country,
                                                        const QJsonArray& years) const {
  ReadEach(years, *this, "AddRegions", "Startyear with index %d could not be read or converted to integer",
           [&](const QJsonValue& year) { country.AddStartYear(WholeNumber(year, "years")); });
}
