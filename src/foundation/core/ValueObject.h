#pragma once

#include "foundation/core/Types.h"

#include <QString>

/// Base of plain data that is filled once, by a reader, and then shared as `std::shared_ptr<const T>`:
/// whoever holds one may keep it for as long as needed, and nobody can change it.
class TValueObject : public IValue {};

/// One value of such an object: `VALUE(int, Width)` declares GetWidth and SetWidth.
#define VALUE(Type, Name)                                \
 public:                                                 \
  const Type& Get##Name() const { return F##Name; }      \
  void Set##Name(const Type& value) { F##Name = value; } \
                                                         \
 private:                                                \
  Type F##Name{};

/// An id and what belongs to it, such as a currency and an amount.
class TValuePair : public TValueObject {
 public:
  TValuePair() = default;
  TValuePair(const QString& id, int value) : FId(id), FValue(value) {}

  VALUE(QString, Id)
  VALUE(int, Value)
};
