#pragma once

#include <QString>

class QTextDocument;

/// The texts of the portal and the program are short HTML of an old dialect: font sizes 1 to 7 are steps,
/// above that points; `<IND x="20">` goes on at that column; tags may be closed wrongly or not at all. Fills
/// the document with such a text; its default font is the one for plain text.
void SetOldHtml(QTextDocument& document, const QString& html);
