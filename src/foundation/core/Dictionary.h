#pragma once

#include "foundation/core/Exceptions.h"

#include <QList>

#include <unordered_map>

/// Names the key in the exceptions of a dictionary; kinds that serve as keys add their own.
inline QString KeyText(const QString& key) { return key; }
inline QString KeyText(int key) { return QString::number(key); }

/// Values by their exact key, listed in the order in which they were added. Asking for a missing key and
/// adding one twice are errors, raised in the name of the calling method.
template <class Key, class Value>
class TDictionary {
 public:
  using TPlace = std::source_location;

  /// Raises EKeyDuplicatedException, and keeps the old value.
  void Add(const Key& key, Value value, TPlace place = TPlace::current()) {
    if (!FItems.try_emplace(key, std::move(value)).second)
      Raise(EKeyDuplicatedException("duplicated key in dictionary", TKeyName(KeyText(key))), place);
    FKeys.append(key);
  }
  /// Adds or replaces; a replaced one keeps its place in the order.
  void Set(const Key& key, Value value) {
    if (FItems.insert_or_assign(key, std::move(value)).second) FKeys.append(key);
  }
  /// False when there is no such key. By value, for the key often comes from the very item that goes.
  bool Remove(Key key) { return FItems.erase(key) && FKeys.removeOne(key); }
  void Clear() {
    FItems.clear();
    FKeys.clear();
  }

  /// Raises EKeyNotFoundException.
  const Value& Get(const Key& key, TPlace place = TPlace::current()) const {
    const Value* value = Find(key);
    if (!value) Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(KeyText(key))), place);
    return *value;
  }
  const Value* Find(const Key& key) const {
    const auto found = FItems.find(key);
    return found == FItems.end() ? nullptr : &found->second;
  }
  bool Contains(const Key& key) const { return FItems.contains(key); }

  const QList<Key>& Keys() const { return FKeys; }
  int Count() const { return static_cast<int>(FKeys.size()); }

 private:
  std::unordered_map<Key, Value> FItems;
  QList<Key> FKeys;
};
