#pragma once

#include "platform/xml/Xml.h"

/// Turns the lines of a description into HTML, each kind in the font that the portal gives it.
class TDescriptionHtml {
 public:
  /// Raises EReadException when the portal's document has no fonts for descriptions.
  TDescriptionHtml();

  /// Empty for a kind of line that nobody knows.
  QString FormatLine(TXmlNode line) const;

 private:
  TXmlNode FStyles;
};
