/*
 * Reads numbers from text strictly and writes them for documents, whatever the system's language.
 * The whole-number readers try the "$" form before the decimal one, and TextToBoolean falls back
 * on the readers of whole numbers and fractions. Text that is not entirely a number, or a number
 * out of range, gives nothing. The user's decimal separator is the only state kept.
 */
#include "platform/text/Numbers.h"

#include "platform/text/Text.h"

#include <atomic>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

namespace {
// Atomic, so that one thread may set it while others format.
std::atomic<char16_t> DecimalSeparator = u',';

std::optional<quint64> HexDigits(QStringView text) {
  // toULongLong would also accept a blank or a sign behind the "$", so the first character is
  // checked here.
  if (!text.startsWith(u'$') || text.size() < 2 || !text[1].isLetterOrNumber()) return std::nullopt;
  bool isNumber = false;
  const quint64 value = text.mid(1).toULongLong(&isNumber, 16);
  return isNumber ? std::optional(value) : std::nullopt;
}
}  // namespace

// The processor's own conversion, defined for every value: what fits no whole number gives the lowest one.
qint64 Round(double value) { return std::llrint(value); }
qint64 Trunc(double value) { return std::llrint(std::trunc(value)); }

std::optional<qint64> TextToInteger(QStringView text) {
  text = text.trimmed();
  // Sixteen digits fill all 64 bits, so "$FFFFFFFFFFFFFFFF" is -1.
  if (const auto hex = HexDigits(text)) return static_cast<qint64>(*hex);
  bool isNumber = false;
  const qint64 value = text.toLongLong(&isNumber);
  return isNumber ? std::optional(value) : std::nullopt;
}

std::optional<qint32> TextToInt32(QStringView text) {
  // Eight hex digits fill the number with its sign: colours are stored so.
  if (const auto hex = HexDigits(text.trimmed()))
    return *hex <= std::numeric_limits<quint32>::max() ? std::optional(static_cast<qint32>(*hex))
                                                       : std::nullopt;
  const auto value = TextToInteger(text);
  // A value that does not survive the narrowing is too large: 2147483648 would turn negative.
  if (!value || *value != static_cast<qint32>(*value)) return std::nullopt;
  return static_cast<qint32>(*value);
}

std::optional<qint32> TextToInt32(const char* utf8) {
  qint32 value = 0;
  const char* end = utf8 + std::strlen(utf8);
  // from_chars must use up the whole text. Blanks, a plus sign or the "$" form stop it, and the
  // slower reader below decides. The pointer must not be null.
  if (const auto [stop, error] = std::from_chars(utf8, end, value); stop == end && error == std::errc())
    return value;
  return TextToInt32(QString::fromUtf8(utf8));
}

std::optional<double> TextToFloat(QStringView text) {
  bool isNumber = false;
  const double value = text.trimmed().toDouble(&isNumber);
  return isNumber && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

std::optional<bool> TextToBoolean(QStringView text) {
  text = text.trimmed();
  if (SameText(text, u"true")) return true;
  if (SameText(text, u"false")) return false;
  if (const auto integer = TextToInteger(text)) return *integer != 0;
  if (const auto number = TextToFloat(text)) return *number != 0;
  return std::nullopt;
}

// Negative zero equals 0 as well, so "-0" is not written. 1234567 becomes "1.23457E+06".
QString FloatToText(double value) { return value == 0 ? "0" : QString::number(value, 'G', 6); }

QString BooleanToText(bool value) { return value ? "true" : "false"; }

QChar UserDecimalSeparator() { return DecimalSeparator.load(); }
void SetUserDecimalSeparator(QChar separator) { DecimalSeparator = separator.unicode(); }
