#pragma once

#include <QString>

#include <array>
#include <string_view>

/// A name or value as the parser stores it, for comparing it with many elements without making a text of
/// each. A literal is looked at where it stands; a QString is converted once.
class TXmlName {
 public:
  TXmlName(QAnyStringView text);  // NOLINT(google-explicit-constructor): stands in for any text
  TXmlName(const TXmlName&) = delete;
  TXmlName& operator=(const TXmlName&) = delete;

  bool Is(const char* stored) const {
    for (const char character : FView)
      if (*stored++ != character) return false;  // also at the stored one's end
    return *stored == 0;
  }
  /// Ignores the case of A to Z.
  bool Resembles(const char* stored) const {
    for (const char character : FView) {
      const char other = *stored++;
      if (other != character && (other == 0 || Lower(other) != Lower(character))) return false;
    }
    return *stored == 0;
  }

 private:
  static char Lower(char character) {
    return character >= 'A' && character <= 'Z' ? static_cast<char>(character + 0x20) : character;
  }

  std::array<char, 32> FShort;
  QByteArray FLong;
  std::string_view FView;
};
