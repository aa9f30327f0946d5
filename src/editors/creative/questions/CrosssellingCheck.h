#pragma once

#include "platform/xml/Xml.h"

class TdtpDocument;

/// On the way into the basket: offers what is sold with the project, unless something is chosen already, with
/// the spine's title for its label. False when the customer has turned back.
bool CrosssellingCheck(const std::shared_ptr<TXmlDocument>& project, const QString& projectFile,
                       TdtpDocument& document);
