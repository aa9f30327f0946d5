/*
 * Compares, orders and decodes text without asking the system's language. CompareNatural walks
 * through two texts side by side, weighing runs of digits as numbers with CompareDigitRuns and
 * other characters one by one with Lower. SameText is stricter and ignores case only from A to Z.
 * DecodeText tries Unicode first and falls back on DecodeWindows1252, which has a character for
 * every byte.
 */
#include "platform/text/Text.h"

#include <QStringDecoder>

#include <algorithm>

namespace {
char16_t LowerAscii(QChar letter) {
  const char16_t code = letter.unicode();
  return code >= u'A' && code <= u'Z' ? static_cast<char16_t>(code + 32) : code;
}

char16_t Lower(QChar letter) {
  return letter.unicode() < 128 ? LowerAscii(letter) : letter.toLower().unicode();
}

// Only these ten, unlike QChar::isDigit: CompareDigitRuns relies on the order of their codes.
bool IsDigit(QChar letter) { return letter >= u'0' && letter <= u'9'; }

QStringView DigitRun(QStringView text, qsizetype at) {
  qsizetype end = at;
  while (end < text.size() && IsDigit(text[end])) ++end;
  return text.mid(at, end - at);
}

/// Any length: without leading zeros the longer run is the greater number.
int CompareDigitRuns(QStringView left, QStringView right) {
  const auto withoutZeros = [](QStringView run) {
    while (run.startsWith(u'0')) run = run.mid(1);
    return run;
  };
  const QStringView leftValue = withoutZeros(left), rightValue = withoutZeros(right);
  // "10" is above "9" because it is longer. "007" and "7" count as equal here, and the caller goes
  // on behind them.
  if (leftValue.size() != rightValue.size()) return leftValue.size() < rightValue.size() ? -1 : 1;
  // Both are zero: the shorter run comes first, "0" before "00".
  if (leftValue.isEmpty() && left.size() != right.size()) return left.size() < right.size() ? -1 : 1;
  return std::clamp(leftValue.compare(rightValue), -1, 1);
}
}  // namespace

bool SameText(QStringView left, QStringView right) {
  return left.size() == right.size() &&
         std::equal(left.begin(), left.end(), right.begin(),
                    [](QChar one, QChar other) { return LowerAscii(one) == LowerAscii(other); });
}

QString ToDisplayLines(const QString& text) {
  if (!text.contains(u'\r')) return text;
  QString result;
  result.reserve(text.size());
  for (qsizetype at = 0; at < text.size(); ++at) {
    const QChar letter = text[at];
    if (letter != u'\r' && letter != u'\n') {
      result += letter;
      continue;
    }
    result += u'\n';
    // A pair in either order is one line end, but two equal signs are two: "a\r\n\r\nb" keeps its
    // empty line.
    const QChar partner = letter == u'\r' ? u'\n' : u'\r';
    if (at + 1 < text.size() && text[at + 1] == partner) ++at;
  }
  return result;
}

int CompareNatural(QStringView left, QStringView right) {
  // Names in a folder begin alike for long: skip that, back to the beginning of a number.
  const qsizetype common = std::min(left.size(), right.size());
  // For "a12" and "a13" the difference is at 2; stepping back to 1 lets 12 and 13 be compared as
  // whole numbers. Up to there both texts are the same, so one position serves for both.
  qsizetype leftAt = std::mismatch(left.begin(), left.begin() + common, right.begin()).first - left.begin();
  while (leftAt > 0 && IsDigit(left[leftAt - 1])) --leftAt;
  qsizetype rightAt = leftAt;
  while (leftAt < left.size() && rightAt < right.size()) {
    const bool isLeftDigit = IsDigit(left[leftAt]), isRightDigit = IsDigit(right[rightAt]);
    // A digit comes before any other character, even one with a lower code such as "-".
    if (isLeftDigit != isRightDigit) return isLeftDigit ? -1 : 1;
    if (isLeftDigit) {
      const QStringView leftRun = DigitRun(left, leftAt), rightRun = DigitRun(right, rightAt);
      if (const int order = CompareDigitRuns(leftRun, rightRun)) return order;
      // Equal numbers may differ in length, as "007" and "7" do, so each side has its own
      // position.
      leftAt += leftRun.size();
      rightAt += rightRun.size();
      continue;
    }
    // Case does not count, so 0 does not mean that the texts are identical: "ABC" and "abc" give
    // it too.
    const char16_t one = Lower(left[leftAt++]), other = Lower(right[rightAt++]);
    if (one != other) return one < other ? -1 : 1;
  }
  // What is left over makes a text the greater one: "a1b" comes after "a1".
  return (leftAt < left.size()) - (rightAt < right.size());
}

QString DecodeWindows1252(QByteArrayView bytes) {
  // 0x80 to 0x9F; everything else has the same number as in Unicode.
  static constexpr char16_t Special[] =
      u"\u20AC\u0081\u201A\u0192\u201E\u2026\u2020\u2021\u02C6\u2030\u0160\u2039\u0152\u008D\u017D\u008F"
      u"\u0090\u2018\u2019\u201C\u201D\u2022\u2013\u2014\u02DC\u2122\u0161\u203A\u0153\u009D\u017E\u0178";
  // Latin-1 gives each letter the number of its byte, which then serves as index: 0x80 takes the
  // first entry, the euro sign.
  QString text = QString::fromLatin1(bytes);
  for (QChar& letter : text)
    if (letter.unicode() >= 0x80 && letter.unicode() < 0xA0) letter = Special[letter.unicode() - 0x80];
  return text;
}

QString DecodeText(const QByteArray& bytes) {
  // The encoding comes from a byte order mark, without one it is UTF-8. Stateless makes a sequence
  // cut off at the end an error instead of keeping it for a next call.
  QStringDecoder decoder(QStringConverter::encodingForData(bytes).value_or(QStringConverter::Utf8),
                         QStringConverter::Flag::Stateless);
  // The type must be QString: the decoder works only when its result is converted, and hasError
  // has nothing to tell before that.
  const QString text = decoder(bytes);
  return decoder.hasError() ? DecodeWindows1252(bytes) : text;
}
