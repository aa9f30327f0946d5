#pragma once

#include "foundation/core/Exceptions.h"

#include <QList>

#include <string>
#include <string_view>
#include <vector>

/// A number for each choice of additives. A key is the chosen items in the order of the sub-keys, joined by
/// ";".
///
/// A catalogue holds tens of thousands of choices, and every start reads them all. So the keys lie one behind
/// the other in one text, and no choice has memory of its own.
class TVariantTable {
 public:
  using TPlace = std::source_location;

  /// Raises EKeyDuplicatedException.
  void Add(std::string_view key, int value, TPlace place = TPlace::current());
  /// Raises EKeyNotFoundException.
  int Get(const QString& key, TPlace place = TPlace::current()) const;
  /// In the order in which they were added.
  QList<QString> Keys() const;

 private:
  struct TItem {
    quint32 KeyBegin, KeySize;
    int Value;
  };

  std::string_view KeyOf(const TItem& item) const { return {FKeys.data() + item.KeyBegin, item.KeySize}; }
  /// Where the key is, or where it belongs.
  size_t SlotOf(std::string_view key) const;
  void Grow();

  std::string FKeys;
  std::vector<TItem> FItems;
  /// Positions of the items by the hash of their keys, -1 for an empty one. Their number is a power of two,
  /// and at most half of them are taken, so a search soon ends.
  std::vector<int> FSlots;
};
