#pragma once

#include "foundation/core/Dictionary.h"

/// What belongs to each choice of additives: its price, or the number to order. A key is the chosen items in
/// the order of the sub-keys, joined by ";". A catalogue holds tens of thousands of them, nearly all shorter
/// than what a std::string keeps without memory of its own.
template <class Value>
class TVariantTable {
 public:
  void Add(std::string key, Value value, std::source_location place = std::source_location::current()) {
    FItems.Add(std::move(key), std::move(value), place);
  }
  const Value& Get(const QString& key, std::source_location place = std::source_location::current()) const {
    return FItems.Get(key.toStdString(), place);
  }
  QList<QString> Keys() const {
    QList<QString> keys;
    for (const std::string& key : FItems.Keys()) keys.append(QString::fromStdString(key));
    return keys;
  }

 private:
  TDictionary<std::string, Value> FItems;
};
