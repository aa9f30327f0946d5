#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/xml/Xml.h"

/// Base of the readers of single elements: where an element stands, and one way of reporting what is wrong
/// with it.
class TBaseNodeReader : public TLoggedObject {
 public:
  /// The names from the root element down to the node, joined by "\": "settings\urls\url".
  static QString GetXmlPath(TXmlNode node);
  static QString GetNodeName(TXmlNode node);

 protected:
  /// Call it inside `catch (const std::exception& error)`. An EReadException goes on as it is; any other
  /// becomes one that names the node, with the caught one inside.
  [[noreturn]] void HandleException(const std::exception& error, TXmlNode node, const QString& method) const;
};
