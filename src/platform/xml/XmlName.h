#pragma once

#include <QByteArray>
#include <QString>

#include <string_view>

/// A name or value as the parser stores it, for comparing it with many elements without making a text of
/// each. A literal is looked at where it stands; only a QString is converted, once.
class TXmlName {
 public:
  explicit TXmlName(QAnyStringView text);
  TXmlName(const TXmlName&) = delete;
  TXmlName& operator=(const TXmlName&) = delete;

  /// Most names differ in their first letters, so there is no need to measure them.
  bool Is(const char* stored) const {
    for (const char character : FView)
      if (const char other = *stored++; other != character || other == 0) return false;
    return *stored == 0;
  }
  /// Ignores the case of A to Z.
  bool Resembles(const char* stored) const;
  /// Ended by a zero, as the parser wants it.
  const char* Text();

 private:
  QByteArray FConverted;
  std::string_view FView;
};
