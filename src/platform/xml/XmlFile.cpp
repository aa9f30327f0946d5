#include "platform/files/SafeFile.h"
#include "platform/xml/Xml.h"

std::shared_ptr<TXmlDocument> TXmlDocument::FromFile(const QString& file) {
  return FromBytes(ReadFile(file));
}

void TXmlDocument::SaveToFile(const QString& file, TXmlLayout layout) const {
  WriteFileSafely(file, ToBytes(layout));
}
