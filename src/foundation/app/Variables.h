#pragma once

#include "platform/xml/Xml.h"

#include <memory>

/// State that many windows and editors share directly.

/// "Resources\Portal.xml", shared by all who show it; none while it is not loaded.
extern std::shared_ptr<TXmlDocument> xmlPortal;
