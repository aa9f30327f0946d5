/*
 * Checks mail addresses by pattern, reduces texts to fixed-length codes, and splits texts with
 * optional regard to quotes.
 */
#include "foundation/tools/StringTools.h"

#include <QRegularExpression>

bool StringTools::IsEmailValid(const QString& text) {
  // Atoms and quoted texts, joined by periods. A quoted text may hold anything but a line's end.
  static const QString Atom = R"([^\x00-\x20\x7F(),./:;<>@\[\\\]"\x{100}-\x{10FFFF}]+)";
  static const QString Quoted = R"("(?:\\.|[^"\\\r\x{100}-\x{10FFFF}])*")";
  static const QString Local = QString("(?:%1|%2)(?:\\.(?:%1|%2))*").arg(Atom, Quoted);
  static const QString Label = "[A-Za-z0-9]+(?:-+[A-Za-z0-9]+)*";
  static const QRegularExpression Address(QString("\\A%1@%2(?:\\.%2)+\\z").arg(Local, Label),
                                          QRegularExpression::DotMatchesEverythingOption);
  return Address.match(text).hasMatch();
}

QString StringTools::SetStrLength(const QString& text, int length, QChar fill) {
  QString kept;
  for (const QChar letter : text)
    if (letter.unicode() < 128 && letter.isLetterOrNumber()) kept += letter;
  // Filling and cutting come after the filter, so dropped characters do not count towards the
  // length. The fill character is put in upper case too.
  return kept.leftJustified(length, fill, true).toUpper();
}

QStringList StringTools::Split(const QString& text, QChar delimiter, bool trim, bool isQuoteAware) {
  // Starts with one empty piece, so last() is valid from the first letter on.
  QStringList pieces(QString{});
  bool isInQuotes = false;
  for (const QChar letter : text) {
    if (isQuoteAware && letter == u'"')
      isInQuotes = !isInQuotes;
    else if (letter == delimiter && !isInQuotes)
      pieces += QString();
    else
      pieces.last() += letter;
  }
  if (trim)
    for (QString& piece : pieces) piece = piece.trimmed();
  // Runs after trimming, so a last piece of mere spaces is dropped too when trim is set.
  if (pieces.last().isEmpty()) pieces.removeLast();
  return pieces;
}
