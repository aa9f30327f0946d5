#pragma once

#include <QString>

#include <optional>

/// For kinds whose values are words of files: the words stand in a table, in the order of the values. Gives
/// the first value with that word.
template <class E, size_t N>
std::optional<E> FindWord(const char* const (&words)[N], const QString& word,
                          Qt::CaseSensitivity sensitivity = Qt::CaseSensitive) {
  for (size_t value = 0; value < N; ++value)
    if (word.compare(QLatin1String(words[value]), sensitivity) == 0) return static_cast<E>(value);
  return std::nullopt;
}

/// A set of the values of one kind, at most 32.
template <class E>
class TEnumSet {
 public:
  constexpr TEnumSet() = default;
  constexpr TEnumSet(std::initializer_list<E> values) {
    for (const E value : values) Add(value);
  }

  constexpr void Add(E value) { FBits |= Bit(value); }
  constexpr void Remove(E value) { FBits &= ~Bit(value); }
  constexpr bool Contains(E value) const { return FBits & Bit(value); }
  constexpr bool IsEmpty() const { return FBits == 0; }
  constexpr bool operator==(const TEnumSet&) const = default;

 private:
  static constexpr quint32 Bit(E value) { return quint32(1) << static_cast<int>(value); }
  quint32 FBits = 0;
};
