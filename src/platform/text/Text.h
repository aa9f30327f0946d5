#pragma once

#include <QString>
#include <QStringList>

/// Equal but for the case of A to Z, as names of elements, actions and files are compared.
bool SameText(QStringView left, QStringView right);

/// Texts keep the line breaks that they came with (CR, CR LF, LF CR, LF); a control shows LF alone.
QString ToDisplayLines(const QString& text);

/// Orders "IMG2" before "IMG10", without regard to case; runs of digits of any length compare as numbers.
int CompareNatural(QStringView left, QStringView right);

/// Bytes of unknown origin: by their byte-order mark, else UTF-8 where they are valid, else Windows-1252.
QString DecodeText(const QByteArray& bytes);
/// Bytes of an old program for Windows. Each is one letter.
QString DecodeWindows1252(QByteArrayView bytes);
