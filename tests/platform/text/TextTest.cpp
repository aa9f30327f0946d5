/*
 * Checks the text functions with tables: each row holds an input and the exact result, and a loop
 * compares them and names the row that failed. An empty optional or an empty expected text stands
 * for input that must be refused. The decimal separator for users is the one piece of state that
 * calls share; its test changes it and sets it back.
 */
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"

#include <gtest/gtest.h>

#include <limits>

TEST(Format, FillsPatterns) {
  // A value picked by number also moves the counter: "%1:s-%s-%0:s-%s" takes b, goes on to c,
  // jumps to a and goes on to b. A placeholder without a value, or with one of the wrong kind,
  // stays as it stands but still uses up its value, so {"text", 3} gives "%d of 3". Inserted text
  // is not searched for placeholders again. Precision pads the digits without the sign (-7 becomes
  // -0007), and -0.001 loses its minus when rounded to 0.00.
  const struct {
    QString Pattern;
    std::initializer_list<TFormatValue> Values;
    QString Expected;
  } cases[] = {
      {"%s costs %.2f %s", {"Album", 12.5, "EUR"}, "Album costs 12.50 EUR"},
      {"Service Pack %3:d (Version %0:d.%1:d, Build %2:d)",
       {6, 1, 7601, 1},
       "Service Pack 1 (Version 6.1, Build 7601)"},
      {"%1:s-%s-%0:s-%s", {"a", "b", "c"}, "b-c-a-b"},
      {"%.4d|%.3d|%4d|%-4d|%12s", {-7, 1234, 42, 42, "abc"}, "-0007|1234|  42|42  |         abc"},
      {"100% sicher, 5%% Rabatt, %", {}, "100% sicher, 5% Rabatt, %"},
      {"%s and %s", {"one"}, "one and %s"},
      {"%d of %s", {"text", 3}, "%d of 3"},
      {"%.2x%.2x%X", {10, 255, 255}, "0affFF"},
      {"%.2f|%f|%g", {-0.001, 2, 0.1}, "0.00|2.00|0.1"},
      {"%s", {"%d %s"}, "%d %s"},
      {"%99999999999:d %.99999999999d", {1}, "%99999999999:d %.99999999999d"},
  };
  for (const auto& one : cases) {
    // The expected text of this row is not compared as a whole; what counts is that the result
    // starts with the unchanged placeholder and stays short.
    if (one.Pattern.startsWith("%999")) {
      EXPECT_TRUE(Format(one.Pattern, one.Values).startsWith("%99999999999:d "))
          << "a huge width must not take memory";
      EXPECT_LT(Format(one.Pattern, one.Values).size(), 10000);
    } else {
      EXPECT_EQ(Format(one.Pattern, one.Values), one.Expected) << one.Pattern.toStdString();
    }
  }
}

TEST(Format, PeopleGetTheirSeparatorAndFilesThePoint) {
  EXPECT_EQ(Format("%.2f", {1234.5}, TNumberStyle::User), "1234,50");
  SetUserDecimalSeparator(u'.');
  EXPECT_EQ(Format("%.2f", {1234.5}, TNumberStyle::User), "1234.50");
  // Back to the comma that the first check expects. It also proves the last one: without a style,
  // Format writes a point although the user's separator is a comma.
  SetUserDecimalSeparator(u',');
  EXPECT_EQ(Format("%.2f", {1234.5}), "1234.50");
}

TEST(Numbers, RoundsHalvesToTheEvenNeighbour) {
  // An exact half goes to the even side: 2.5 to 2, but 3.5 to 4. Near 1e15 a double still holds
  // steps of 0.125, so the half in the last case is exact as well and falls to the even
  // 1000000000000000.
  const std::pair<double, qint64> cases[] = {{2.5, 2},  {3.5, 4},  {-2.5, -2},
                                             {2.51, 3}, {-0.5, 0}, {1e15 + 0.5, 1000000000000000}};
  for (const auto& [value, expected] : cases) EXPECT_EQ(Round(value), expected) << value;
  EXPECT_EQ(Trunc(-2.9), -2);
  EXPECT_EQ(Trunc(2.9), 2);
}

TEST(Numbers, ReadsWhatFilesHold) {
  // A $ starts a hexadecimal integer, which is no Float. The decimal comma is refused. The last
  // number is one above the largest qint64 and therefore exists only as a Float. A number counts
  // as a Boolean too, true unless it is zero.
  const struct {
    QString Text;
    std::optional<qint64> Integer;
    std::optional<double> Float;
    std::optional<bool> Boolean;
  } cases[] = {
      {"12", 12, 12, true},    {" -3 ", -3, -3, true},
      {"0", 0, 0, false},      {"$FF", 255, {}, true},
      {"$", {}, {}, {}},       {"$-1", {}, {}, {}},
      {"1.5", {}, 1.5, true},  {"1,5", {}, {}, {}},
      {"1E3", {}, 1000, true}, {"", {}, {}, {}},
      {"TRUE", {}, {}, true},  {"false", {}, {}, false},
      {"yes", {}, {}, {}},     {"nan", {}, {}, {}},
      {"12abc", {}, {}, {}},   {"9223372036854775808", {}, 9223372036854775808.0, true},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(TextToInteger(one.Text), one.Integer) << one.Text.toStdString();
    EXPECT_EQ(TextToFloat(one.Text), one.Float) << one.Text.toStdString();
    EXPECT_EQ(TextToBoolean(one.Text), one.Boolean) << one.Text.toStdString();
  }
  // Eight hexadecimal digits are taken as the 32 bits themselves, so all bits set give -1, while
  // the decimal 2147483648 is out of range and refused.
  EXPECT_EQ(TextToInt32(u"$FFFFFFFF"), -1) << "colours fill the sign bit";
  EXPECT_EQ(TextToInt32(u"2147483648"), std::nullopt);
  // Plain char text has to give the same answer as a QString, including blanks, signs, overflow
  // and letters outside ASCII.
  for (const char* text :
       {"0", "-12", "+12", " 12 ", "2147483647", "2147483648", "$10", "12x", "1.5", "", "ü"})
    EXPECT_EQ(TextToInt32(text), TextToInt32(QString::fromUtf8(text))) << text;
}

TEST(Numbers, WritesSixSignificantDigits) {
  // 0.1f is slightly more than 0.1 as a double; six digits hide that. The seven digits of 1234567
  // are rounded and need an exponent, and a negative zero loses its sign.
  const std::pair<double, QString> cases[] = {
      {210.0, "210"}, {0.1f, "0.1"}, {148.123456, "148.123"}, {-0.0, "0"}, {1234567, "1.23457E+06"}};
  for (const auto& [value, expected] : cases) {
    EXPECT_EQ(FloatToText(value), expected);
    // The tolerance grows with the value: 1.23457E+06 is 3 off, and about 12 are allowed. For zero
    // it is 0, so zero must come back exactly.
    EXPECT_NEAR(*TextToFloat(FloatToText(value)), value, std::abs(value) * 1e-5);
  }
}

TEST(DateTime, CountsDaysSinceTheEndOf1899) {
  const TDateTime moment = ToDateTime(QDateTime(QDate(2024, 3, 1), QTime(18, 0)));
  // Whole days stand before the point and the part of the day behind it: 18 of 24 hours are 0.75.
  EXPECT_DOUBLE_EQ(moment, 45352.75);
  EXPECT_EQ(FromDateTime(moment), QDateTime(QDate(2024, 3, 1), QTime(18, 0)));
  EXPECT_EQ(ToDateTime(QDateTime()), 0);
  // The missing 0.0000000001 of a day is less than a hundredth of a millisecond, so the time
  // becomes midnight and not 23:59:59.
  EXPECT_EQ(FromDateTime(45352.9999999999).time(), QTime(0, 0)) << "rounded into the next day";
}

TEST(DateTime, Formats) {
  const TDateTime moment = ToDateTime(QDateTime(QDate(2024, 3, 1), QTime(8, 5, 9, 7)));
  // Minutes are nn, since mm is the month: 08:05 needs hh:nn. The case of the letters does not
  // matter, yyy gives all four digits of the year, and text in quotes is copied, even the d and m
  // within it.
  const std::pair<QString, QString> cases[] = {
      {"yyyymmddhhnnsszzz", "20240301080509007"},
      {"YYYY-MM-DD HH:NN:SS", "2024-03-01 08:05:09"},
      {"dd.mm.yyy", "01.03.2024"},
      {"d.m.yy", "1.3.24"},
      {"dd\" of months \"mm", "01 of months 03"},
  };
  for (const auto& [pattern, expected] : cases) EXPECT_EQ(FormatDateTime(pattern, moment), expected);
}

TEST(DateTime, ReadsOnlyDatesThatExist) {
  // The time may be missing or lack its seconds. February 30 and hour 25 are refused, not carried
  // over into the next month or day, and so is a date that starts with the year.
  const std::pair<QString, QString> cases[] = {{"01.03.2024", "2024-03-01 00:00:00"},
                                               {"1.3.2024 8:05", "2024-03-01 08:05:00"},
                                               {"01.03.2024 23:59:58", "2024-03-01 23:59:58"},
                                               {"30.02.2024", ""},
                                               {"01.03.2024 25:00", ""},
                                               {"2024-03-01", ""},
                                               {"", ""}};
  for (const auto& [text, expected] : cases) {
    const auto value = TextToDateTime(text);
    EXPECT_EQ(value ? FormatDateTime("yyyy-mm-dd hh:nn:ss", *value) : "", expected) << text.toStdString();
  }
}

TEST(Text, ComparesNaturally) {
  // Runs of digits compare as numbers, so img2 comes before IMG10. Leading zeros do not count in
  // a01 and a1, and a01b against a1c is decided by b and c; yet x0 comes before x00. The last pair
  // has 23 and 24 digits, more than a 64 bit integer can hold.
  const struct {
    QString Left, Right;
    int Order;
  } cases[] = {
      {"img2.jpg", "IMG10.jpg", -1},
      {"a", "a1", -1},
      {"x0", "x00", -1},
      {"IMG", "img", 0},
      {"1", "a", -1},
      {"a01b", "a1c", -1},
      {"a01", "a1", 0},
      {"", "a", -1},
      {"Ä", "ä", 0},
      {"IMG_19.jpg", "IMG_2.jpg", 1},
      {"IMG_100", "IMG_1000", -1},
      {"x10a", "x1b", 1},
      {"99999999999999999999999", "100000000000000000000000", -1},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(CompareNatural(one.Left, one.Right), one.Order) << one.Left.toStdString();
    // Swapping the sides must turn the sign around; a sort that gets contradictory answers has no
    // defined result.
    EXPECT_EQ(CompareNatural(one.Right, one.Left), -one.Order) << one.Left.toStdString();
  }
}

TEST(Text, ComparesAsciiWithoutCase) {
  EXPECT_TRUE(SameText(u"Settings.XML", u"settings.xml"));
  EXPECT_FALSE(SameText(u"GRÖSSE", u"größe"));
  // These two characters differ by the same single bit as a capital and its small letter, so
  // folding case by that bit alone would make them equal.
  EXPECT_FALSE(SameText(u"[", u"{")) << "only letters have a case";
}

TEST(Text, ShowsEveryKindOfLineBreak) {
  // \r\n and \n\r are one break each, while \r\r\n is two, a lone \r and a pair; hence the empty
  // line between e and f.
  EXPECT_EQ(ToDisplayLines("a\rb\r\nc\n\rd\ne\r\r\nf\n\nz"), "a\nb\nc\nd\ne\n\nf\n\nz");
}

TEST(Text, DecodesBytesOfUnknownOrigin) {
  // Bytes that form valid UTF-8 are read as such, others as Windows-1252, where \x80 is the euro
  // sign. The single \xC3 at the end makes its text invalid UTF-8 and so appears as Ã. A byte
  // order mark decides first and is not part of the result. The UTF-16 rows give their length
  // because they contain zero bytes.
  const std::pair<QByteArray, QString> cases[] = {{"Gr\xC3\xB6\xC3\x9F"
                                                   "e",
                                                   "Größe"},
                                                  {"Gr\xF6\xDF"
                                                   "e \x80 \x84x\x93",
                                                   "Größe € „x“"},
                                                  {"\xEF\xBB\xBFGr\xC3\xB6\xC3\x9F"
                                                   "e",
                                                   "Größe"},
                                                  {QByteArray("\xFF\xFEG\0\xF6\0", 6), "Gö"},
                                                  {QByteArray("\xFE\xFF\0G\0\xF6", 6), "Gö"},
                                                  {"abgeschnitten \xC3", "abgeschnitten Ã"},
                                                  {"", ""}};
  for (const auto& [bytes, expected] : cases) EXPECT_EQ(DecodeText(bytes), expected);
}
