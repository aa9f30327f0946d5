#pragma once

#include <QByteArray>
#include <QString>

/// Bytes as they stand in a document's XML: Base64 in lines of 76 characters, each on a line of its own.
QString ToBase64Lines(const QByteArray& bytes);
/// Line breaks and indentation do not count.
QByteArray FromBase64Lines(const QString& text);
