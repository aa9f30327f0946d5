#include "foundation/config/ConfigItems.h"

#include "foundation/config/CryptingTools.h"
#include "platform/text/Format.h"

namespace {

QString RequiredAttribute(TXmlNode item, const QString& name) {
  const auto value = item.Attribute(name);
  if (!value)
    Raise(EReadException(Format("Attribute \"%s\" is missing in config-item-node", {name}),
                         TSource(item.Name())));
  return *value;
}

}  // namespace

std::map<QString, QString> ReadConfigItems(TXmlNode entry) {
  std::map<QString, QString> items;
  for (const TXmlNode item : entry) {
    const QString key = RequiredAttribute(item, "key");
    if (!items.emplace(key, RequiredAttribute(item, "value")).second)
      Raise(EKeyDuplicatedException(Format("Key \"%s\" already exists", {key}), TKeyName(key)));
  }
  return items;
}

std::map<QString, QString> ReadScrambledConfigItems(TXmlNode entry) {
  std::map<QString, QString> items = ReadConfigItems(entry);
  for (auto& [key, value] : items) value = TCryptingTools().GetDecrypt(value);
  return items;
}
