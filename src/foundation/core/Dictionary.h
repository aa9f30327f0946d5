#pragma once

#include "foundation/core/Exceptions.h"

#include <QList>

#include <functional>
#include <string>
#include <vector>

/// Names the key in the exceptions of a dictionary; kinds that serve as keys add their own.
inline QString KeyText(const QString& key) { return key; }
inline QString KeyText(const std::string& key) { return QString::fromStdString(key); }
inline QString KeyText(int key) { return QString::number(key); }

/// Values by their exact key, listed in the order in which they were added. Asking for a missing key and
/// adding one twice are errors, raised in the name of the calling method. A reference to a value is valid
/// until the next one is added.
template <class Key, class Value>
class TDictionary {
 public:
  using TPlace = std::source_location;

  /// Raises EKeyDuplicatedException, and keeps the old value.
  void Add(Key key, Value value, TPlace place = TPlace::current()) {
    if (Contains(key))
      Raise(EKeyDuplicatedException("duplicated key in dictionary", TKeyName(KeyText(key))), place);
    Append(std::move(key), std::move(value));
  }
  /// Adds or replaces; a replaced one keeps its place in the order.
  void Set(const Key& key, Value value) {
    if (const qsizetype at = IndexOf(key); at >= 0)
      FValues[static_cast<size_t>(at)] = std::move(value);
    else
      Append(key, std::move(value));
  }
  void Clear() { *this = {}; }

  /// Raises EKeyNotFoundException.
  const Value& Get(const Key& key, TPlace place = TPlace::current()) const {
    const Value* value = Find(key);
    if (!value) Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(KeyText(key))), place);
    return *value;
  }
  const Value* Find(const Key& key) const {
    const qsizetype at = IndexOf(key);
    return at < 0 ? nullptr : &FValues[static_cast<size_t>(at)];
  }
  bool Contains(const Key& key) const { return IndexOf(key) >= 0; }

  const QList<Key>& Keys() const { return FKeys; }
  int Count() const { return static_cast<int>(FKeys.size()); }

 private:
  /// Up to here a look at every key is faster than a table.
  static constexpr qsizetype Few = 8;

  qsizetype IndexOf(const Key& key) const {
    if (FTable.empty()) return FKeys.indexOf(key);
    for (size_t slot = Slot(key);; slot = Next(slot))
      if (const int at = FTable[slot]; at < 0 || FKeys[at] == key) return at;
  }
  void Append(Key key, Value value) {
    FKeys.append(std::move(key));
    FValues.push_back(std::move(value));
    if (FKeys.size() <= Few) return;
    // At most half full, so that a search soon meets an empty slot.
    if (static_cast<size_t>(FKeys.size()) * 2 > FTable.size()) {
      FTable.assign(static_cast<size_t>(FKeys.size()) * 4, -1);
      for (int at = 0; at < Count(); ++at) Enter(at);
    } else {
      Enter(Count() - 1);
    }
  }
  void Enter(int at) {
    size_t slot = Slot(FKeys[at]);
    while (FTable[slot] >= 0) slot = Next(slot);
    FTable[slot] = at;
  }
  size_t Slot(const Key& key) const { return std::hash<Key>()(key) % FTable.size(); }
  size_t Next(size_t slot) const { return slot + 1 == FTable.size() ? 0 : slot + 1; }

  QList<Key> FKeys;
  std::vector<Value> FValues;
  std::vector<int> FTable;  ///< positions by the key's hash, -1 where none is
};
