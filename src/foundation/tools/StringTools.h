#pragma once

#include <QString>
#include <QStringList>

namespace StringTools {
/// An address as mail servers take it: also with a quoted name, and at least two labels behind the "@".
bool IsEmailValid(const QString& text);
/// Only letters and digits, in upper case, cut or filled up to the length: "ab-1" gives "AB1000".
QString SetStrLength(const QString& text, int length, QChar fill);
/// Inside double quotes, which are dropped, a delimiter is a letter like any other. One at the end adds no
/// piece.
QStringList Split(const QString& text, QChar delimiter, bool trim = false, bool isQuoteAware = false);
}  // namespace StringTools
