#include "catalogue/readers/ProductsReaderRegistry.h"

#include "foundation/core/Exceptions.h"

TBaseProductReaderFactory::TBaseProductReaderFactory(const QString& languageId, const QString& currencyId)
    : FLanguageId(languageId.toLower()), FCurrencyId(currencyId) {}

std::shared_ptr<IDomXmlNodeReader> TBaseProductReaderFactory::GetReader(TXmlNode node) const {
  return GetReader(TBaseNodeReader::GetXmlPath(node));
}

std::shared_ptr<IDomXmlNodeReader> TBaseProductReaderFactory::GetReader(const QString& xmlPath) const {
  const auto found = FReaders.find(xmlPath);
  if (found == FReaders.end()) Raise(EKeyNotFoundException("key not found in dictionary", TKeyName(xmlPath)));
  return std::make_shared<TProductNodeReader>(found->second, *this, FLanguageId, FCurrencyId);
}

void TBaseProductReaderFactory::RegisterReader(const QString& xmlPath,
                                               const TProductNodeReaderClass& readerClass) {
  if (!readerClass.Read)
    Raise(EInvalidParamException("Parameter \"readerClass\" is nil", TParamName("readerClass")));
  FReaders[xmlPath] = readerClass;
}

std::shared_ptr<IValue> TProductNodeReader::Read(TXmlNode node) {
  try {
    if (!node) Validator.CheckNodeAssigned(node, QualifiedName("Read", this));
    return FClass.Read(*this, node);
  } catch (const std::exception& error) {
    HandleException(error, node, "Read");
  }
}

void TProductNodeReader::RefuseList(TXmlNode list, TXmlNode child, const QString& childName) const {
  const QString place = QualifiedName("Read", this);
  Validator.CheckChildNodesExists(list, childName, place);
  Validator.CheckNodeName(child, childName, place);
  Raise(EInternalError("Unexpected state: nothing is wrong with the list"));
}
