#include "catalogue/model/VariantTable.h"

namespace {
QString ToText(std::string_view key) {
  return QString::fromUtf8(key.data(), static_cast<qsizetype>(key.size()));
}
}  // namespace

void TVariantTable::Add(std::string_view key, int value, TPlace place) {
  if (FItems.size() * 2 >= FSlots.size()) Grow();
  int& slot = FSlots[SlotOf(key)];
  if (slot >= 0) Raise(EKeyDuplicatedException("duplicated key in dictionary", TKeyName(ToText(key))), place);
  slot = static_cast<int>(FItems.size());
  FItems.push_back({static_cast<quint32>(FKeys.size()), static_cast<quint32>(key.size()), value});
  FKeys += key;
}

int TVariantTable::Get(const QString& key, TPlace place) const {
  const int at = FSlots.empty() ? -1 : FSlots[SlotOf(key.toStdString())];
  if (at < 0) Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(key)), place);
  return FItems[static_cast<size_t>(at)].Value;
}

QList<QString> TVariantTable::Keys() const {
  QList<QString> keys;
  for (const TItem& item : FItems) keys.append(ToText(KeyOf(item)));
  return keys;
}

size_t TVariantTable::SlotOf(std::string_view key) const {
  const size_t last = FSlots.size() - 1;
  size_t slot = std::hash<std::string_view>()(key) & last;
  while (FSlots[slot] >= 0 && KeyOf(FItems[static_cast<size_t>(FSlots[slot])]) != key)
    slot = (slot + 1) & last;
  return slot;
}

void TVariantTable::Grow() {
  FSlots.assign(std::max<size_t>(FSlots.size() * 4, 16), -1);
  for (size_t at = 0; at < FItems.size(); ++at) FSlots[SlotOf(KeyOf(FItems[at]))] = static_cast<int>(at);
}
