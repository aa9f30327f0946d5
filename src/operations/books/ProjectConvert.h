#pragma once

#include <QString>

class TdtpDocument;
class TXmlDocument;

namespace PortalTools {

/// Moves the open project to the article that its file names by now: sections and components become that
/// article's, and pages and shapes are scaled to its sizes. The caller renews the furniture and saves. Raises
/// EObjectMissing, before anything has changed, when the catalogue lacks one of the two articles.
void ProjectConvert(TXmlDocument& project, TdtpDocument& document, const QString& oldArticleId);

}  // namespace PortalTools
