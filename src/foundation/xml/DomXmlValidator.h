#pragma once

#include "foundation/core/Types.h"
#include "platform/xml/Xml.h"

/// Checks the shape of what is read. Each check raises EReadException, which names the method that asked for
/// it (QualifiedName) as the place.
class IDomXmlValidator : public IBaseInterface {
 public:
  virtual void CheckChildNodesExists(TXmlNode node, const QString& childNodeName,
                                     const QString& checkedFromMethod) const = 0;
  virtual void CheckNodeName(TXmlNode node, const QString& nodeName,
                             const QString& checkedFromMethod) const = 0;
  virtual void CheckNodeAssigned(TXmlNode node, const QString& checkedFromMethod,
                                 const QString& nodeName = {}) const = 0;
};

class TDomXmlValidator : public IDomXmlValidator {
 public:
  void CheckChildNodesExists(TXmlNode node, const QString& childNodeName,
                             const QString& checkedFromMethod) const override;
  void CheckNodeName(TXmlNode node, const QString& nodeName, const QString& checkedFromMethod) const override;
  void CheckNodeAssigned(TXmlNode node, const QString& checkedFromMethod,
                         const QString& nodeName = {}) const override;
};
