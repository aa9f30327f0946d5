#pragma once

#include "platform/xml/Xml.h"

/// Turns the lines of a description into HTML, each kind in the font that the portal gives it.
class TDescriptionHtml {
 public:
  /// Raises EReadException when the portal's document has no fonts for descriptions.
  TDescriptionHtml();
  /// With these fonts; for kinds of lines that have none there are built-in ones.
  explicit TDescriptionHtml(TXmlNode styles) : FStyles(styles) {}
  /// The fonts of the portal's tiles; empty when it has none.
  static TXmlNode FindStyles();

  /// Empty for a kind of line that nobody knows.
  QString FormatLine(const QString& type, const QString& value) const;
  QString FormatLine(TXmlNode line) const {
    return FormatLine(line.AttributeOr("type"), line.AttributeOr("value"));
  }

 private:
  TXmlNode FStyles;
};
