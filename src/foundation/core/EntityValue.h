#pragma once

/// One value of an entity: `ENTITY_VALUE(int, Width)` declares GetWidth, and a SetWidth that tells a change
/// only when the value differs.
#define ENTITY_VALUE(Type, Name)                    \
 public:                                            \
  const Type& Get##Name() const { return F##Name; } \
  void Set##Name(const Type& value) {               \
    if (F##Name == value) return;                   \
    F##Name = value;                                \
    Change();                                       \
  }                                                 \
                                                    \
 private:                                           \
  Type F##Name{};
