#pragma once

#include "foundation/core/Exceptions.h"

#include <QList>

#include <string>
#include <vector>

/// What belongs to each choice of additives: its price, or the number to order. A key is the chosen items in
/// the order of the sub-keys, joined by ";".
///
/// A catalogue holds tens of thousands of them, and every start reads them all. So they lie one behind the
/// other, and nearly every text is short enough for a std::string to keep it without memory of its own.
template <class Value>
class TVariantTable {
 public:
  using TPlace = std::source_location;

  /// Raises EKeyDuplicatedException.
  void Add(std::string key, Value value, TPlace place = TPlace::current()) {
    if (FItems.size() * 2 >= FSlots.size()) Grow();
    int& slot = FSlots[SlotOf(key)];
    if (slot >= 0)
      Raise(EKeyDuplicatedException("duplicated key in dictionary", TKeyName(QString::fromStdString(key))),
            place);
    slot = static_cast<int>(FItems.size());
    FItems.push_back({std::move(key), std::move(value)});
  }
  /// Raises EKeyNotFoundException.
  const Value& Get(const QString& key, TPlace place = TPlace::current()) const {
    const int at = FSlots.empty() ? -1 : FSlots[SlotOf(key.toStdString())];
    if (at < 0) Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(key)), place);
    return FItems[static_cast<size_t>(at)].Content;
  }
  /// In the order in which they were added.
  QList<QString> Keys() const {
    QList<QString> keys;
    for (const TItem& item : FItems) keys.append(QString::fromStdString(item.Key));
    return keys;
  }

 private:
  struct TItem {
    std::string Key;
    Value Content;
  };

  /// Where the key is, or where it belongs. At most half of the slots are taken, so the search soon ends.
  size_t SlotOf(const std::string& key) const {
    size_t slot = std::hash<std::string>()(key) % FSlots.size();
    while (FSlots[slot] >= 0 && FItems[static_cast<size_t>(FSlots[slot])].Key != key)
      slot = (slot + 1) % FSlots.size();
    return slot;
  }
  void Grow() {
    FSlots.assign(FSlots.empty() ? 16 : FSlots.size() * 4, -1);
    for (size_t at = 0; at < FItems.size(); ++at) FSlots[SlotOf(FItems[at].Key)] = static_cast<int>(at);
  }

  std::vector<TItem> FItems;
  std::vector<int> FSlots;  ///< positions of the items by the hash of their keys; -1 for an empty one
};
