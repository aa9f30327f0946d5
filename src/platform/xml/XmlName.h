#pragma once

#include <QString>

#include <array>

/// A name or value as the parser stores it, for finding it and for comparing it with many elements without
/// making a text of each.
class TXmlName {
 public:
  TXmlName(QAnyStringView text);  // NOLINT(google-explicit-constructor): stands in for any text
  TXmlName(const TXmlName&) = delete;
  TXmlName& operator=(const TXmlName&) = delete;

  const char* Bytes() const { return FBytes; }
  bool Is(const char* stored) const {
    const char* own = FBytes;
    while (*own && *own == *stored) ++own, ++stored;
    return *own == *stored;
  }
  /// Ignores the case of A to Z.
  bool Resembles(const char* stored) const {
    const char* own = FBytes;
    while (*own && (*own == *stored || Lower(*own) == Lower(*stored))) ++own, ++stored;
    return *own == *stored;
  }

 private:
  static char Lower(char character) {
    return character >= 'A' && character <= 'Z' ? static_cast<char>(character + 0x20) : character;
  }

  std::array<char, 32> FShort;
  QByteArray FLong;
  const char* FBytes;
};
