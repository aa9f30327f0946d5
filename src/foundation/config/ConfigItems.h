#pragma once

#include "platform/xml/Xml.h"

#include <map>

/// The children of an entry as pairs of their attributes "key" and "value"; raises EReadException where one
/// is missing, EKeyDuplicatedException for a key that comes twice.
std::map<QString, QString> ReadConfigItems(TXmlNode entry);
/// Reads an entry whose values are stored scrambled.
std::map<QString, QString> ReadScrambledConfigItems(TXmlNode entry);
