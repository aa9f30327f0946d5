#pragma once

#include "platform/xml/Xml.h"

/// What products, articles and projects are called, and how the catalogue praises them, in the user's
/// language. What the catalogue does not hold gives an empty text. For the user-interface thread.
namespace PortalTools {

QString GetProductDescription(const QString& productId);
/// "A4 hoch", or "A4 hoch - 26 Seiten" when there is a number of pages.
QString GetDescription(const QString& productId, const QString& articleId, int pageCount = 0);
/// The article of a project, on request followed by its additives.
QString GetDescriptionAdv(const TXmlDocument& project, bool withAdditives);
/// " | Papier matt | Einband glänzend"
QString GetDescriptionAdditives(const TXmlDocument& project);

/// The lines of a type such as "HEADER", of an element "description": as they stand, separated by a carriage
/// return, or as HTML in the portal's fonts. These and the next one never raise; what is wrong is logged.
QString GetDescriptionByType(TXmlNode description, const QString& lineType);
QString GetHtmlDescriptionByType(TXmlNode description, const QString& lineType);
/// The whole description of an article as HTML.
QString GetArticlesDescription(const QString& productId, const QString& articleId);

}  // namespace PortalTools
