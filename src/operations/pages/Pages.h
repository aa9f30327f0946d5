#pragma once

#include "platform/xml/Xml.h"

#include <functional>

class TdtpDocument;
class TdtpPage;

/// Makes pages of a project's sections, and keeps previews and cover in step when their number changes.
namespace CreativeEditorTools {

/// An empty page with the section's kind, size and margins, which becomes the current one; -1 appends it.
/// `pagesItem` (GetPagesItem) may give a cover other margins. The result is where it went: a softcover book
/// keeps its first two pages and its last one in place.
int ProjectAddPage(const TXmlDocument& project, TdtpDocument& document, int index, TXmlNode section,
                   TXmlNode pagesItem = {});

/// So many inner pages with template, furniture and hint; renumbers the previews, tells `progress` how many
/// are done, and saves the project's file. Gives the index of the first, 0 for a product without inner pages.
int ProjectAddPageAdv(const TXmlDocument& project, TdtpDocument& document, int index, int count,
                      const QString& projectFile, const std::function<void(int done)>& progress = {});

/// Make room among the previews of `pageCount` pages, and close gaps. What fails is only logged.
void AddPagesRenameThumbnails(const QString& projectFile, int index, int pageCount, int count);
void DeletePagesRenameThumbnails(const QString& previewsFolder, int count);

/// Two characters, "1" or "0": whether pages may be added, and whether removed.
QString GetProjectPages(const TXmlDocument& project);

/// After the spine has grown by `offset` millimetres: moves what is locked to the right.
void SetShapesPositions(TdtpPage& page, float offset);

}  // namespace CreativeEditorTools
