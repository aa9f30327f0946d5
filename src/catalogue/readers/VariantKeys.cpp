#include "catalogue/readers/VariantKeys.h"

#include <iterator>

TVariantKeys::TVariantKeys(TXmlNode first, const char* valueName) : FValueName(valueName) {
  for (const pugi::xml_attribute attribute : first.Raw().attributes())
    if (FValueName != attribute.name()) FNames.emplace_back(attribute.name());
}

QStringList TVariantKeys::Names() const {
  QStringList names;
  for (const std::string& name : FNames) names.append(QString::fromStdString(name));
  return names;
}

QString TVariantKeys::KeyOf(TXmlNode node) const {
  const auto attributes = node.Raw().attributes();
  std::string key;
  const auto add = [&key](pugi::xml_attribute attribute) {
    if (!key.empty()) key += ';';
    key += attribute.value();
  };
  const auto count =
      std::distance(attributes.begin(), attributes.end()) - (node.HasAttribute(FValueName) ? 1 : 0);
  bool hasSameNames = static_cast<size_t>(count) == FNames.size();
  for (size_t i = 0; hasSameNames && i < FNames.size(); ++i) {
    const pugi::xml_attribute attribute = node.Raw().attribute(FNames[i].c_str());
    hasSameNames = !attribute.empty();
    add(attribute);
  }
  if (!hasSameNames) {
    key.clear();
    for (const pugi::xml_attribute attribute : attributes)
      if (FValueName != attribute.name()) add(attribute);
  }
  return QString::fromStdString(key);
}
