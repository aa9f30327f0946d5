#include "catalogue/readers/ProductReaderFactory.h"

#include "catalogue/readers/NodeReaders.h"
#include "foundation/core/Context.h"

namespace {

/// Reads a file as one element, with the readers that the program has registered for those below.
template <class T>
class TCatalogueReader : public TDomXmlReader<std::shared_ptr<const T>> {
 public:
  TCatalogueReader(const QString& filename, const TProductNodeReaderClass& root, const QString& languageId,
                   const QString& currencyId)
      : TDomXmlReader<std::shared_ptr<const T>>(filename),
        FRoot(root),
        FRegistry(TContext<IProductsReaderRegistry>::GetInstance()),
        FReader(root, *FRegistry, languageId.toLower(), currencyId) {}

  QString ClassName() const override { return FRoot.Name; }

 protected:
  std::shared_ptr<const T> Load(TXmlNode root) override {
    return std::dynamic_pointer_cast<const T>(FReader.Read(root));
  }

 private:
  const TProductNodeReaderClass FRoot;
  const std::shared_ptr<IProductsReaderRegistry> FRegistry;
  TProductNodeReader FReader;
};

}  // namespace

std::shared_ptr<IReader<std::shared_ptr<const TDefProductList>>>
TProductReaderFactory::CreateMasterdataReader(const QString& filename) const {
  return std::make_shared<TCatalogueReader<TDefProductList>>(
      filename, TProductNodeReaderClass{"TMasterdataReader", ReadMasterdata}, FLanguageId, FCurrencyId);
}

std::shared_ptr<IReader<std::shared_ptr<const TSpecProductList>>>
TProductReaderFactory::CreateSpecificationReader(const QString& filename) const {
  return std::make_shared<TCatalogueReader<TSpecProductList>>(
      filename, TProductNodeReaderClass{"TSpecificationReader", ReadSpecifications}, FLanguageId,
      FCurrencyId);
}
