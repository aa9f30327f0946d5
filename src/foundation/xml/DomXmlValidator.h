#pragma once

#include "platform/xml/Xml.h"

/// Checks the shape of what is read. Each check raises EReadException, which names the method that asked for
/// it (QualifiedName) as the place.
class TDomXmlValidator {
 public:
  void CheckChildNodesExists(TXmlNode node, const QString& childNodeName,
                             const QString& checkedFromMethod) const;
  void CheckNodeName(TXmlNode node, const QString& nodeName, const QString& checkedFromMethod) const;
  void CheckNodeAssigned(TXmlNode node, const QString& checkedFromMethod, const QString& nodeName = {}) const;
};
