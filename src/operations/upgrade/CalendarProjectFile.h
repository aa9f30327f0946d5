#pragma once

#include "catalogue/model/Articles.h"
#include "platform/xml/Xml.h"

/// Rewrites the project file of a calendar of version 2 as one of version 3, in memory: no start and no
/// design yet, and the sections and components of today's catalogue. Raises EWrongSectionType.
void AdaptCalendarPrjFile(TXmlNode root, const TDefDesignArticle& article);
