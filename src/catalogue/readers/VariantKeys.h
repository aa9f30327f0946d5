#pragma once

#include "platform/xml/Xml.h"

#include <string>
#include <vector>

/// The keys of price items and order numbers: what an element's attributes hold, joined by ";", but for the
/// one that holds the value. The first element of a list says in which order; another that writes the same
/// attributes in another order must not become a variant that nobody finds.
class TVariantKeys {
 public:
  TVariantKeys(TXmlNode first, const char* valueName);

  /// The names that a key is made of.
  QStringList Names() const;
  /// Raises EXmlAttributeNotFound for an element that holds nothing but its value.
  std::string KeyOf(TXmlNode node) const;

 private:
  std::string FValueName;
  std::vector<std::string> FNames;
};
