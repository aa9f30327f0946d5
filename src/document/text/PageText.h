#pragma once

#include <QString>

/// Whether the text holds emoji or other characters of two halves. No text of a page can show them, for fonts
/// keep their glyphs by halves.
bool HoldsEmoji(QStringView text);

/// A text from elsewhere, as a text of a page holds it: with line breaks of Windows, blanks in place of tabs,
/// dots and accents as one with their letters, for fonts would draw them beside these, and without what is
/// not meant to be seen, such as soft hyphens.
QString ToPageText(const QString& text);

/// A text of a page for a shape of one line: that draws no line end, and would join the words around it.
QString ToSingleLine(const QString& text);
