#pragma once

#include <QByteArray>

/// What the program's files have ever held, made fit for the parser: UTF-8 throughout, no control characters
/// that XML forbids, no element name that begins with a digit.
struct TXmlInput {
  QByteArray Bytes;
  /// Names that began with a digit now begin with a byte that no UTF-8 character starts with.
  bool HasParkedNames = false;
};

TXmlInput PrepareXml(QByteArray bytes);

bool IsParkedName(const char* name);
/// The digit that a parked name began with.
char ParkedDigit(const char* name);

/// XML has no way at all to write these, not even as a reference.
constexpr bool IsForbiddenInXml(char32_t character) {
  return (character < 0x20 && character != '\t' && character != '\n' && character != '\r') ||
         (character >= 0xD800 && character < 0xE000) || character == 0xFFFE || character == 0xFFFF ||
         character > 0x10FFFF;
}
