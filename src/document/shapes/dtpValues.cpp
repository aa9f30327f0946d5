/*
 * Converts booleans, numbers and font styles to text and back, independently of the locale. One
 * letter table serves both directions for the styles.
 */
#include "document/shapes/dtpValues.h"

#include <utility>

#include <QLocale>

namespace {

constexpr std::pair<char, TFontStyle> Letters[] = {
    {'B', fsBold}, {'I', fsItalic}, {'U', fsUnderline}, {'S', fsStrikeOut}};

}  // namespace

QString BoolAsString(bool value) { return value ? "True" : "False"; }

QString FloatAsString(double value) { return QString::number(value, 'g', QLocale::FloatingPointShortest); }

// Letters follow the table's order: underlined and bold gives "BU", no style an empty text.
QString FontStylesAsString(TFontStyles value) {
  QString text;
  for (const auto& [letter, style] : Letters)
    if (value & style) text += QLatin1Char(letter);
  return text;
}

bool BoolFrom(const QString& text) {
  return text.startsWith('T', Qt::CaseInsensitive) || text.startsWith('Y', Qt::CaseInsensitive);
}

// Text that is no number gives 0, also "1,234.5", which becomes "1.234.5".
double FloatFrom(const QString& text) { return QString(text).replace(',', '.').toDouble(); }

TFontStyles FontStylesFrom(const QString& text) {
  TFontStyles styles;
  for (const auto& [letter, style] : Letters) styles.setFlag(style, text.contains(QLatin1Char(letter)));
  return styles;
}
