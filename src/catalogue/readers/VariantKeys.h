#pragma once

#include "platform/xml/Xml.h"
#include "platform/xml/XmlName.h"

#include <deque>
#include <string>

/// Reads lists that hold a value for each choice of additives: its price, or the number to order. The key of
/// a choice is what the element's other attributes hold, joined by ";". The first element says in which
/// order; another that writes the same attributes in another order must not become a choice that nobody
/// finds.
class TVariantKeys {
 public:
  TVariantKeys(TXmlNode first, const char* valueName);

  /// The names of the attributes that a key is made of.
  QStringList Names() const;

  struct TVariant {
    std::string_view Key;         ///< until the next one is read
    const char* Value = nullptr;  ///< null when the element has none
  };
  /// Raises EXmlAttributeNotFound for an element that holds nothing but its value.
  TVariant Read(TXmlNode node);

 private:
  void Join(pugi::xml_attribute attribute) {
    if (!FKey.empty()) FKey += ';';
    FKey += attribute.value();
  }

  const TXmlName FValueName;
  std::deque<TXmlName> FNames;
  std::string FKey;
};
