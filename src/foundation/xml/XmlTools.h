#pragma once

#include "platform/xml/Xml.h"

/// Whether the text of a document can be read again by another parser than the one that wrote it.
bool ValidXmlFile(const TXmlDocument& document);

/// The first child with exactly that name that carries every listed attribute with the value at the same
/// place; attributes and values ignore the case of A to Z. Both lists are separated by ";". Nothing is found
/// for an empty list, or for lists of different lengths.
TXmlNode NodeByAttributesValues(TXmlNode node, QAnyStringView childName, const QString& attributeNames,
                                const QString& attributeValues);
