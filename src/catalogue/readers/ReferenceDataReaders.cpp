#include "catalogue/readers/ReferenceDataReaders.h"

#include "platform/files/Paths.h"
#include "platform/text/Format.h"

namespace {

class TCountriesReader : public TDomXmlReader<TCountryArray> {
  LOGGED_CLASS(TCountriesReader)

 public:
  TCountriesReader(const QString& filename, const QString& languageId)
      : TDomXmlReader(filename), FLanguageId(languageId) {}

 protected:
  TCountryArray Load(TXmlNode root) override {
    try {
      TCountryArray countries;
      for (const TXmlNode node : root) countries.append(ReadCountry(node));
      if (countries.isEmpty()) Raise(EReadException("No countries found", TSource("")));
      return countries;
    } catch (const EReadException& error) {
      LogExceptAction("Load", error, eaReRaised);
      throw;
    } catch (const std::exception& error) {
      LogExceptAction("Load", error, eaWrapped);
      Raise(EReadException(Format("Error \"%s\" while reading Countries.xml", {ExceptionMessage(error)}),
                           TSource("")));
    }
  }

 private:
  TCountry ReadCountry(TXmlNode node) const {
    if (!node.HasName("country"))
      Raise(EReadException(Format("Node %s expected but %s found", {"country", node.Name()}), TSource("")));
    TCountry country;
    country.Enabled = FXmlWrapper.ReadAttributeBool(node, "enabled", false);
    country.ZipLength = static_cast<quint8>(FXmlWrapper.ReadAttributeInteger(node, "zip"));
    country.Code = FXmlWrapper.ReadAttributeString(node, "code");
    country.Name = FXmlWrapper.ReadAttributeString(node, FLanguageId);
    country.ID = FXmlWrapper.ReadAttributeString(node, "id");
    country.AllowedDeliveries =
        ReadDeliveries(FXmlWrapper.ReadAttributeString(node, "alloweddelivery", "ALL"));
    country.InvoiceAllowed = FXmlWrapper.ReadAttributeBool(node, "invoiceallowed", true);
    return country;
  }

  TDeliveryOptions ReadDeliveries(const QString& word) const {
    if (const TDeliveryOption only = TDeliveryOptionHelper::Parse(word); only != doUnknown) return {only};
    if (word != "ALL")
      GetLogger()->Warn(QualifiedName("ReadDeliveries", this),
                        Format("Unexpected attribute-value \"%s\" when reading allowed deliveries.", {word}));
    return {doHome, doShop};
  }

  const QString FLanguageId;
  const TDomXmlWrapper FXmlWrapper;
};

class TPickPointsReader : public TDomXmlReader<TPickPointsArray> {
  LOGGED_CLASS(TPickPointsReader)

 public:
  using TDomXmlReader::TDomXmlReader;

 protected:
  TPickPointsArray Load(TXmlNode root) override {
    TPickPointsArray result{FXmlWrapper.ReadAttributeDateTimeW3C(root, "created", 0), {}};
    for (const TXmlNode node : root)
      if (auto point = ReadPickPointNode(node)) result.Points.append(*point);
    return result;
  }

 private:
  /// One shop with a mistake must not hide the others.
  std::optional<TPickPoint> ReadPickPointNode(TXmlNode node) const {
    const QString place = QualifiedName("ReadPickPointNode", this);
    if (!node.HasName("pickpoint")) {
      GetLogger()->Warn(place, Format("Expected node with name \"%s\" but found node with name \"%s\". Empty "
                                      "pickpiont is returned",
                                      {"pickpoint", node.Name()}));
      return std::nullopt;
    }
    try {
      TPickPoint point;
      point.Id = FXmlWrapper.ReadAttributeInteger(node, "id");
      point.Foreign = FXmlWrapper.ReadAttributeInteger(node, "foreign", 0);
      point.Enabled = FXmlWrapper.ReadAttributeBool(node, "enabled");
      point.Maintenance = FXmlWrapper.ReadAttributeBool(node, "maintenance", false);
      point.Hidden = FXmlWrapper.ReadAttributeBool(node, "hidden", false);
      point.Name = FXmlWrapper.ReadChildString(node, "name", "");
      point.Street = FXmlWrapper.ReadChildString(node, "street", "");
      point.Zip = FXmlWrapper.ReadChildString(node, "zip", "");
      point.City = FXmlWrapper.ReadChildString(node, "city", "");
      point.Country = FXmlWrapper.ReadChildString(node, "country", "");
      point.Email = FXmlWrapper.ReadChildString(node, "email", "");
      point.Phone = FXmlWrapper.ReadChildString(node, "phone", "");
      if (!point.Country.isEmpty()) return point;
      GetLogger()->Warn(
          place,
          Format("Attribute/Node \"%s\" is missing or has invalid value \"%s\" for pickpoint with id %d",
                 {"country", "", qint64(point.Id)}));
    } catch (const std::exception& error) {
      LogExceptAction("ReadPickPointNode", error, eaRemoved,
                      Format("Error of type %s occured while reading a pickpoint. False will be returned",
                             {ExceptionClassName(error)}),
                      llWarn);
    }
    return std::nullopt;
  }

  const TDomXmlWrapper FXmlWrapper;
};

}  // namespace

std::shared_ptr<IReader<TCountryArray>> TReferenceDataXMLFactory::CreateCountryReader() const {
  return std::make_shared<TCountriesReader>(ResourcesFolder() + "Countries.xml", FLanguageId);
}

std::shared_ptr<IReader<TPickPointsArray>> TReferenceDataXMLFactory::CreatePickPointReader() const {
  return std::make_shared<TPickPointsReader>(ResourcesFolder() + "Pickpoints.xml");
}

std::shared_ptr<TCountries> LoadCountries(const IReferenceDataReaderFactory& factory) {
  return std::make_shared<TCountries>(factory.CreateCountryReader()->Read());
}

std::shared_ptr<TPickPoints> LoadPickPoints(const IReferenceDataReaderFactory& factory) {
  TPickPointsArray pickPoints;
  try {
    pickPoints = factory.CreatePickPointReader()->Read();
  } catch (const std::exception& error) {
    LogExceptAction("TPickPoints", "Load", error, eaRemoved, {}, llInfo);
  }
  return std::make_shared<TPickPoints>(pickPoints);
}
