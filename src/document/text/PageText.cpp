/*
 * Brings text from elsewhere into the form that page texts hold, character by character, and can
 * flatten such a text for shapes of one line.
 */
#include "document/text/PageText.h"

#include "platform/text/Text.h"

#include <algorithm>

namespace {

/// Marks that only tell a program how to write what stands beside them. Fonts that lack them would show
/// boxes.
bool IsUnseen(QChar character) {
  const bool choosesColours = character >= QChar(0xFE00) && character <= QChar(0xFE0F);
  return character.category() == QChar::Other_Format || choosesColours;
}

bool SeparatesLines(QChar character) {
  return character == u'\v' || character == u'\f' || character == QChar(0x85) ||
         character == QChar::LineSeparator || character == QChar::ParagraphSeparator;
}

}  // namespace

bool HoldsEmoji(QStringView text) {
  // One half is enough to answer yes, even a lone one without its partner.
  return std::ranges::any_of(text, [](QChar character) { return character.isSurrogate(); });
}

QString ToPageText(const QString& text) {
  QString result;
  result.reserve(text.size());
  // Composing must come before the loop, which looks at single characters: U+0065 with U+0301
  // becomes U+00E9 and passes as one.
  for (const QChar character : ToDisplayLines(text.normalized(QString::NormalizationForm_C)))
    if (character == u'\n' || SeparatesLines(character))
      result += u"\r\n";
    else if (!IsUnseen(character))
      result += character == u'\t' ? QChar(u' ') : character;
  return result;
}

QString ToSingleLine(const QString& text) { return ToDisplayLines(text).replace(u'\n', u' '); }
