#include "platform/files/SafeFile.h"
#include "platform/xml/Xml.h"

std::shared_ptr<TXmlDocument> TXmlDocument::FromFile(const QString& file) {
  auto document = std::make_shared<TXmlDocument>();
  // Parsed where it was read to, without a copy. Only what is damaged is read again, to say in which line.
  if (document->Parse(ReadFile(file))) document->Load(ReadFile(file));
  return document;
}

void TXmlDocument::SaveToFile(const QString& file, TXmlLayout layout) const {
  WriteFileSafely(file, ToBytes(layout));
}
