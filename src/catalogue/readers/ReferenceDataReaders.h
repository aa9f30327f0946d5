#pragma once

#include "catalogue/model/ReferenceData.h"
#include "foundation/xml/DomXmlReader.h"

/// Makes the readers of "Countries.xml" and "Pickpoints.xml". The program has one, in
/// TContext<IReferenceDataReaderFactory>.
class IReferenceDataReaderFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IReader<TCountryArray>> CreateCountryReader() const = 0;
  virtual std::shared_ptr<IReader<TPickPointsArray>> CreatePickPointReader() const = 0;
};

class TReferenceDataXMLFactory : public IReferenceDataReaderFactory {
 public:
  explicit TReferenceDataXMLFactory(const QString& languageId) : FLanguageId(languageId) {}
  std::shared_ptr<IReader<TCountryArray>> CreateCountryReader() const override;
  std::shared_ptr<IReader<TPickPointsArray>> CreatePickPointReader() const override;

 private:
  QString FLanguageId;
};

/// Raises what the reader raises: without countries no address can be given.
std::shared_ptr<TCountries> LoadCountries(const IReferenceDataReaderFactory& factory);
/// A file that cannot be read is logged, and gives no pick points.
std::shared_ptr<TPickPoints> LoadPickPoints(const IReferenceDataReaderFactory& factory);
