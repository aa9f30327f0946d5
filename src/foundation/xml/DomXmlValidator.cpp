/*
 * Raises an EReadException when an element that a reader needs is absent or bears another name.
 * The other checks start with CheckNodeAssigned, so a missing node is reported before its name or
 * children are looked at.
 */
#include "foundation/xml/DomXmlValidator.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

void TDomXmlValidator::CheckNodeAssigned(TXmlNode node, const QString& checkedFromMethod,
                                         const QString& nodeName) const {
  // A missing node has no name of its own, so the wanted name serves as the source if the caller
  // gave one.
  if (!node)
    Raise(EReadException("Node is not assigned", TSource(nodeName.isEmpty() ? "unassigned node" : nodeName)),
          TRaisedIn(checkedFromMethod));
}

void TDomXmlValidator::CheckNodeName(TXmlNode node, const QString& nodeName,
                                     const QString& checkedFromMethod) const {
  CheckNodeAssigned(node, checkedFromMethod, nodeName);
  if (!node.HasName(nodeName))
    Raise(
        EReadException(Format("Element with Name \"%s\" expected but \"%s\" found", {nodeName, node.Name()}),
                       TSource(nodeName)),
        TRaisedIn(checkedFromMethod));
}

void TDomXmlValidator::CheckChildNodesExists(TXmlNode node, const QString& childNodeName,
                                             const QString& checkedFromMethod) const {
  // No name is passed on, so a missing parent is reported as "unassigned node" and not under the
  // child's name.
  CheckNodeAssigned(node, checkedFromMethod);
  if (!node.Child(childNodeName))
    Raise(EReadException(Format("Childnodes %s in Node %s expected", {childNodeName, node.Name()}),
                         TSource(node.Name())),
          TRaisedIn(checkedFromMethod));
}
