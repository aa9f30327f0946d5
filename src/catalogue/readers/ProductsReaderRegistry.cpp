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
    CheckNodeAssigned(node);
    return FClass.Read(*this, node);
  } catch (const std::exception& error) {
    HandleException(error, node, "Read");
  }
}

void TProductNodeReader::CheckNodeAssigned(TXmlNode node, QAnyStringView nodeName) const {
  if (!node) TDomXmlValidator().CheckNodeAssigned(node, QualifiedName("Read", this), nodeName.toString());
}

void TProductNodeReader::CheckNodeName(TXmlNode node, QAnyStringView nodeName) const {
  if (!node.HasName(nodeName))
    TDomXmlValidator().CheckNodeName(node, nodeName.toString(), QualifiedName("Read", this));
}

void TProductNodeReader::CheckChildNodesExists(TXmlNode node, QAnyStringView childName) const {
  if (!node.Child(childName))
    TDomXmlValidator().CheckChildNodesExists(node, childName.toString(), QualifiedName("Read", this));
}
