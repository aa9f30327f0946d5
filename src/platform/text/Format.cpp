/*
 * Fills patterns with values and leaves standing what it cannot fill. Format goes from one percent
 * sign to the next, ReadPlaceholder takes apart what follows it, ValueText turns the chosen value
 * into text, and Format pads that to the width. Two signs of failure lead back to the pattern's
 * own text: a Length of 0 for something that is no placeholder, and an empty result of ValueText
 * for a value that does not fit the letter.
 */
#include "platform/text/Format.h"

#include "platform/text/Numbers.h"

#include <algorithm>

namespace {
// Limits index, width and precision alike, so a long row of digits can neither overflow the int
// nor ask for a gigantic text.
constexpr int LongestField = 4096;

/// One placeholder: "%" [index ":"] ["-"] [width] ["." precision] letter.
struct TPlaceholder {
  qsizetype Length = 0;  ///< 0: no placeholder at all
  // -1 means not given: the next value in order, and the letter's own default precision.
  int Index = -1, Width = 0, Precision = -1;
  bool IsLeftAligned = false;
  char16_t Kind = 0;
};

// Gives -1 and leaves the position alone when no digit is there. Otherwise it moves behind all
// digits, even those beyond the limit.
int ReadNumber(QStringView text, qsizetype& at) {
  if (at >= text.size() || text[at] < u'0' || text[at] > u'9') return -1;
  int number = 0;
  for (; at < text.size() && text[at] >= u'0' && text[at] <= u'9'; ++at)
    number = std::min(number * 10 + text[at].unicode() - u'0', LongestField);
  return number;
}

TPlaceholder ReadPlaceholder(QStringView text) {
  TPlaceholder found;
  qsizetype at = 1;
  // Digits may be an index or a width, and only the colon tells. "%3:d" has index 3; for "%12s"
  // the reading goes back to 1 and takes 12 again as width.
  if (const int number = ReadNumber(text, at); number >= 0 && at < text.size() && text[at] == u':') {
    found.Index = number;
    ++at;
  } else {
    at = 1;
  }
  if (at < text.size() && text[at] == u'-') {
    found.IsLeftAligned = true;
    ++at;
  }
  found.Width = std::max(0, ReadNumber(text, at));
  // A point without digits means precision 0.
  if (at < text.size() && text[at] == u'.') found.Precision = std::max(0, ReadNumber(text, ++at));
  if (at >= text.size() || !QStringView(u"sSdDuUxXfFgGpP").contains(text[at])) return {};
  found.Kind = text[at].unicode();
  found.Length = at + 1;
  return found;
}

QString PadNumber(QString digits, int precision) {
  // The sign steps aside so that the zeros come behind it: -7 with precision 4 gives "-0007". A
  // precision of -1 adds nothing.
  const bool isNegative = digits.startsWith(u'-');
  if (isNegative) digits.remove(0, 1);
  digits = digits.rightJustified(precision, u'0');
  return isNegative ? u'-' + digits : digits;
}

QString DecimalText(double value, char format, int precision, TNumberStyle style) {
  QString text = QString::number(value, format, precision);
  const auto isDigitAboveZero = [](QChar letter) { return letter >= u'1' && letter <= u'9'; };
  // -0.001 with two decimals would read "-0.00"; a number rounded to zero loses its sign.
  if (text.startsWith(u'-') && std::none_of(text.cbegin(), text.cend(), isDigitAboveZero)) text.remove(0, 1);
  if (style == TNumberStyle::User) text.replace(u'.', UserDecimalSeparator());
  return text;
}

std::optional<QString> ValueText(const TPlaceholder& placeholder, const TFormatValue& value,
                                 TNumberStyle style) {
  const auto* text = std::get_if<QString>(&value);
  const auto* integer = std::get_if<qint64>(&value);
  const auto* real = std::get_if<double>(&value);
  switch (QChar::toLower(placeholder.Kind)) {
    case 's':
      if (integer) return QString::number(*integer);
      if (real) return DecimalText(*real, 'g', 15, style);
      // For text the precision is the greatest length: "%.3s" makes "abc" of "abcdef".
      return placeholder.Precision < 0 ? *text : text->left(placeholder.Precision);
    case 'd':
    case 'u':
      if (!integer) return std::nullopt;
      return PadNumber(QString::number(*integer), placeholder.Precision);
    case 'x': {
      if (!integer) return std::nullopt;
      // A negative number shows its 64 bits: -1 gives sixteen times "f".
      const QString digits =
          PadNumber(QString::number(static_cast<quint64>(*integer), 16), placeholder.Precision);
      return placeholder.Kind == 'X' ? digits.toUpper() : digits;
    }
    case 'p':
      if (!integer) return std::nullopt;
      return PadNumber(QString::number(static_cast<quint64>(*integer), 16).toUpper(), 16);
    default: {
      // Whole numbers are welcome here: 3 gives "3.00" for "%f".
      if (text) return std::nullopt;
      const double number = real ? *real : static_cast<double>(*integer);
      if (QChar::toLower(placeholder.Kind) == 'g')
        return DecimalText(number, 'g', placeholder.Precision < 0 ? 15 : placeholder.Precision, style);
      return DecimalText(number, 'f', placeholder.Precision < 0 ? 2 : placeholder.Precision, style);
    }
  }
}
}  // namespace

QString Format(const QString& pattern, std::initializer_list<TFormatValue> values, TNumberStyle style) {
  QString result;
  result.reserve(pattern.size() + 32);
  const QStringView all(pattern);
  size_t next = 0;
  for (qsizetype at = 0; at < all.size();) {
    const qsizetype percent = all.indexOf(u'%', at);
    if (percent < 0) {
      result += all.mid(at);
      break;
    }
    result += all.mid(at, percent - at);
    at = percent;
    if (all.mid(at).startsWith(u"%%")) {
      result += u'%';
      at += 2;
      continue;
    }
    const TPlaceholder placeholder = ReadPlaceholder(all.mid(at));
    // Only the percent sign is used up, so "50% off" stays whole and the text behind it is
    // searched as usual.
    if (!placeholder.Length) {
      result += u'%';
      ++at;
      continue;
    }
    const size_t index = placeholder.Index >= 0 ? static_cast<size_t>(placeholder.Index) : next;
    // Counting goes on from an explicit index, and also past a value that does not fit, so the
    // placeholders behind it keep theirs.
    next = index + 1;
    const auto text =
        index < values.size() ? ValueText(placeholder, values.begin()[index], style) : std::nullopt;
    if (!text)
      result += all.mid(at, placeholder.Length);
    else
      result += placeholder.IsLeftAligned ? text->leftJustified(placeholder.Width)
                                          : text->rightJustified(placeholder.Width);
    at += placeholder.Length;
  }
  return result;
}
