#include "foundation/net/PelkoEvent.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

QString TPelkoEventCategoryHelper::ToString(TPelkoEventCategory category) {
  static const char* const texts[] = {"event", "pageView", "timing", "purchase", "exception"};
  return texts[category];
}

TPelkoData::TPelkoData(const std::map<QString, QString>& keyValuePairs) {
  for (const auto& [key, value] : keyValuePairs) AddElement(key, value);
}

TPelkoData::TPelkoData(const QStringList& keys, const QStringList& values) {
  if (keys.size() != values.size())
    Raise(EInvalidParamException(
        Format("Count of keys (%d) and values (%d) must be the same", {keys.size(), values.size()}),
        TParamName("Key")));
  for (qsizetype index = 0; index < keys.size(); ++index) AddElement(keys[index], values[index]);
}

TPelkoDataElement TPelkoData::GetElements(const QString& key) const {
  const auto found = FElements.find(key);
  if (found == FElements.end())
    Raise(EKeyNotFoundException(Format("Data-element with key \"%s\" does not exist", {key}), TKeyName(key)));
  return *found;
}

void TPelkoData::AddElement(const QString& key, const TPelkoDataElement& value) {
  if (FElements.contains(key))
    Raise(EKeyDuplicatedException(Format("Key \"%s\" does already exist", {key}), TKeyName(key)));
  FElements.insert(key, value);
}
