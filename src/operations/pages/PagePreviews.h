#pragma once

#include "platform/graphics/Color.h"
#include "platform/xml/Xml.h"

#include <functional>

class TdtpDocument;
class TdtpPage;

/// Pictures of pages, without hints and placeholders. Making one changes nothing: shapes, selection, undo
/// list and what counts as saved are as before, also after a failure.
namespace CreativeEditorTools {

/// The page as it is delivered, without its margins and with the product's visuals around it, as large as
/// fits. In the format that the file's extension names.
void GetPageJpg(TdtpPage& page, const TXmlDocument& project, const QString& fileName, int maxWidth,
                int maxHeight);
/// The whole page for the page strip: BMP data, whatever the extension.
void GetPagePreviewOld(TdtpPage& page, const QString& fileName);

/// With a trailing "/".
QString PreviewsFolderOf(const QString& projectFile);
/// Number 0 shows the product, the others the pages, counted from 1.
QString PreviewFileName(int number, const QString& extension = ".jpg");

/// Writes the product's preview from the first page; of a book it shows the front. While the page lacks a
/// picture, the old preview stays.
void MakePreviewImage(TdtpDocument& document, const QString& productId, const QString& projectsFolder,
                      const QString& projectName);
/// Writes the previews of pages that are missing, and tells `progress` before each. Without a document it
/// opens the project's own.
void CreatePagePreviews(const TXmlDocument& project, const QString& projectFile, TdtpDocument* document,
                        const std::function<void(int done, int total)>& progress = {});

/// In which the article is engraved or printed; black where the catalogue names none.
TColor GetFontColor(const TXmlDocument* project);

/// "03.2027" for the third sheet of a calendar that starts with that year, "3. Monat" while the start is -1.
QString GetMonthSheetPageCaption(const QString& productId, const QString& articleId, int startYear,
                                 int startMonth, int sheetNumber);

}  // namespace CreativeEditorTools
