#include "document/storage/Base64Text.h"

QString ToBase64Lines(const QByteArray& bytes) {
  constexpr qsizetype lineLength = 76;
  const QByteArray encoded = bytes.toBase64();
  QByteArray lines;
  lines.reserve(encoded.size() + encoded.size() / lineLength + 2);
  for (qsizetype i = 0; i < encoded.size(); i += lineLength)
    lines.append('\n').append(encoded.mid(i, lineLength));
  return QString::fromLatin1(lines.append('\n'));
}

// Qt skips every character that does not belong to the encoding.
QByteArray FromBase64Lines(const QString& text) { return QByteArray::fromBase64(text.toLatin1()); }
