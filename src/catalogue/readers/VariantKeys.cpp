#include "catalogue/readers/VariantKeys.h"

#include "foundation/core/Exceptions.h"

#include <algorithm>

TVariantKeys::TVariantKeys(TXmlNode first, const char* valueName) : FValueName(valueName) {
  for (const pugi::xml_attribute attribute : first.Raw().attributes())
    if (!FValueName.Is(attribute.name())) FNames.emplace_back(QUtf8StringView(attribute.name()));
}

QStringList TVariantKeys::Names() const {
  QStringList names;
  for (const TXmlName& name : FNames) names.append(QString::fromUtf8(name.Bytes()));
  return names;
}

TVariantKeys::TVariant TVariantKeys::Read(TXmlNode node) {
  const pugi::xml_node element = node.Raw();
  FKey.clear();
  const char* value = nullptr;
  size_t count = 0;
  bool hasSameOrder = true;  // nearly always
  auto expected = FNames.begin();
  for (auto attribute = element.first_attribute(); attribute; attribute = attribute.next_attribute()) {
    if (FValueName.Is(attribute.name())) {
      value = attribute.value();
      continue;
    }
    hasSameOrder = hasSameOrder && expected != FNames.end() && (expected++)->Is(attribute.name());
    ++count;
    Join(attribute);
  }
  const auto has = [element](const TXmlName& name) { return bool(element.attribute(name.Bytes())); };
  if (!hasSameOrder && count == FNames.size() && std::ranges::all_of(FNames, has)) {
    FKey.clear();
    for (const TXmlName& name : FNames) Join(element.attribute(name.Bytes()));
  }
  if (FKey.empty())
    Raise(EXmlAttributeNotFound("Attribute does not exists", TNodeName(node.Name()),
                                TAttrName("no key attributes")));
  return {FKey, value};
}
