#pragma once

#include "catalogue/model/DefProduct.h"
#include "catalogue/model/ReferenceData.h"
#include "catalogue/model/SpecProduct.h"
#include "foundation/xml/DomXmlReader.h"

/// Makes the readers of "Masterdata.xml" and "Specifications.xml". The program has one, in
/// TContext<IProductReaderFactory>. Both read the whole file or raise EFileNotExists or EReadException.
class IProductReaderFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IReader<std::shared_ptr<const TDefProductList>>> CreateMasterdataReader(
      const QString& filename) const = 0;
  virtual std::shared_ptr<IReader<std::shared_ptr<const TSpecProductList>>> CreateSpecificationReader(
      const QString& filename) const = 0;
};

class TProductReaderFactory : public IProductReaderFactory {
 public:
  TProductReaderFactory(const QString& languageId, const QString& currencyId)
      : FLanguageId(languageId), FCurrencyId(currencyId) {}
  std::shared_ptr<IReader<std::shared_ptr<const TDefProductList>>> CreateMasterdataReader(
      const QString& filename) const override;
  std::shared_ptr<IReader<std::shared_ptr<const TSpecProductList>>> CreateSpecificationReader(
      const QString& filename) const override;

 private:
  QString FLanguageId, FCurrencyId;
};
