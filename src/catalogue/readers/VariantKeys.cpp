#include "catalogue/readers/VariantKeys.h"

#include "foundation/core/Exceptions.h"

#include <algorithm>

TVariantKeys::TVariantKeys(TXmlNode first, const char* valueName) : FValueName(valueName) {
  for (const pugi::xml_attribute attribute : first.Raw().attributes())
    if (FValueName != attribute.name()) FNames.emplace_back(attribute.name());
}

QStringList TVariantKeys::Names() const {
  QStringList names;
  for (const std::string& name : FNames) names.append(QString::fromStdString(name));
  return names;
}

std::string TVariantKeys::KeyOf(TXmlNode node) const {
  std::string key;
  const auto add = [&key](pugi::xml_attribute attribute) {
    if (!key.empty()) key += ';';
    key += attribute.value();
  };
  // Its own order, which nearly always is that of the first element.
  size_t count = 0;
  bool hasSameOrder = true;
  for (const pugi::xml_attribute attribute : node.Raw().attributes()) {
    if (FValueName == attribute.name()) continue;
    hasSameOrder = hasSameOrder && count < FNames.size() && FNames[count] == attribute.name();
    ++count;
    add(attribute);
  }
  const auto has = [node](const std::string& name) { return !node.Raw().attribute(name.c_str()).empty(); };
  if (!hasSameOrder && count == FNames.size() && std::ranges::all_of(FNames, has)) {
    key.clear();
    for (const std::string& name : FNames) add(node.Raw().attribute(name.c_str()));
  }
  if (key.empty())
    Raise(EXmlAttributeNotFound("Attribute does not exists", TNodeName(node.Name()),
                                TAttrName("no key attributes")));
  return key;
}
