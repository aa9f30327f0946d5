#include "foundation/core/Exceptions.h"
#include "foundation/tools/Checksums.h"
#include "foundation/tools/ColorTools.h"
#include "foundation/tools/KeyboardTools.h"
#include "foundation/tools/RecTools.h"
#include "foundation/tools/StringServices.h"
#include "foundation/tools/StringTools.h"
#include "foundation/tools/UnitConverter.h"
#include "foundation/tools/WaitingTools.h"
#include "platform/files/SafeFile.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QElapsedTimer>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

TEST(StringServices, FormatForPeople) {
  TStringTools tools;
  const std::pair<int, QString> times[] = {
      {0, "00:00:00"}, {3725, "01:02:05"}, {359999, "99:59:59"}, {360000, "> 99:59:59"}};
  for (const auto& [seconds, expected] : times) EXPECT_EQ(tools.FormatTime(seconds), expected);
  const std::pair<qint64, QString> sizes[] = {{0, "0 Bytes"},
                                              {1023, "1023 Bytes"},
                                              {1024, "1,00 KB"},
                                              {1 << 20, "1,00 MB"},
                                              {Q_INT64_C(5) << 30, "5,00 GB"}};
  for (const auto& [size, expected] : sizes) EXPECT_EQ(tools.FormatFileSize(size), expected);
  EXPECT_THROW(tools.FormatTime(-1), EConversionError);
  EXPECT_THROW(tools.FormatFileSize(-1), EConversionError);
}

TEST(StringServices, MakeNamesThatAreTheirOwn) {
  TStringTools tools;
  const auto matches = [](const QString& text, const char* form) {
    return QRegularExpression(form).match(text).hasMatch();
  };
  EXPECT_TRUE(matches(tools.GenerateGuid(true), "^[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}$"));
  EXPECT_TRUE(matches(tools.GenerateGuid(false), "^[0-9A-F]{32}$"));
  EXPECT_TRUE(matches(tools.GetUniqueTimestampString(), "^20\\d{15}_[0-9A-F]{7}$"));
  EXPECT_NE(tools.GenerateGuid(false), tools.GenerateGuid(false));
}

TEST(StringServices, SplitPhoneNumbers) {
  TPhoneNumberSeparator separator(u'%');
  QString country, area, extension;
  separator.SplitParts("+49%30%1234", country, area, extension);
  EXPECT_EQ(country + "," + area + "," + extension, "+49,30,1234");
  EXPECT_EQ(separator.CombineParts(country, area, extension), "+49%30%1234");
  separator.SplitParts("+49%30%1234", country, extension);
  EXPECT_EQ(country + extension, "");
  separator.SplitParts("1%2%3%4", country, area, extension);
  EXPECT_EQ(country + area + extension, "");

  const struct {
    QString Country, Area, Extension;
    bool IsValid;
  } three[] = {{"+49", "30", "0123", true}, {"+49", "030", "123", false}, {"49", "30", "123", false},
               {"+49", "", "123", false},   {"+49", "30", "", false},     {"+49", "30", "1%2", false}};
  for (const auto& one : three)
    EXPECT_EQ(separator.ValidateParts(one.Country, one.Area, one.Extension), one.IsValid);
  EXPECT_TRUE(separator.ValidateParts("+49", "30123"));
  EXPECT_FALSE(separator.ValidateParts("+49", "030123"));
  EXPECT_THROW(TPhoneNumberSeparator{QChar()}, EInvalidParamException);
}

TEST(StringTools, Split) {
  EXPECT_EQ(TStringTools().Split("a,,b", u','), QStringList({"a", "", "b"}));
  EXPECT_EQ(TStringTools().Split("a,", u','), QStringList("a"));
  EXPECT_EQ(TStringTools().Split("", u','), QStringList());
  const struct {
    QString Text;
    bool Trim, QuoteAware;
    QStringList Pieces;
  } cases[] = {{"a;b;", false, false, {"a", "b"}},       {";a", false, false, {"", "a"}},
               {"\"a;b\";c", false, true, {"a;b", "c"}}, {"\"a;b\";c", false, false, {"\"a", "b\"", "c"}},
               {" a ; b; ", true, false, {"a", "b"}},    {"", false, false, {}}};
  for (const auto& one : cases)
    EXPECT_EQ(StringTools::Split(one.Text, u';', one.Trim, one.QuoteAware), one.Pieces);
}

TEST(StringTools, KnowMailAddresses) {
  for (const char* valid : {"anna@shop.example", "a.b+c@x-y.co.uk", "\"anna b\".c@shop.example",
                            "jürgen@shop.example", "\"a\\\"b\"@x.de"})
    EXPECT_TRUE(StringTools::IsEmailValid(valid)) << valid;
  for (const char* invalid :
       {"", "anna", "anna@shop", "a..b@x.de", ".a@x.de", "a.@x.de", "a@-x.de", "a@x-.de", "a@x..de",
        "a b@x.de", "a@x.de ", "a@x.de\n", "\"a@x.de", "a@b@x.de", "a@ümlaut.de", "€@x.de"})
    EXPECT_FALSE(StringTools::IsEmailValid(invalid)) << invalid;
}

TEST(StringTools, FillAndCut) {
  EXPECT_EQ(StringTools::SetStrLength("ab-1", 6, u'0'), "AB1000");
  EXPECT_EQ(StringTools::SetStrLength("Müller & Söhne", 5, u'0'), "MLLER");
}

TEST(UnitConverter, KnowsTheInch) {
  TUnitConverter converter;
  EXPECT_DOUBLE_EQ(converter.PixelToCm(300, 300), 2.54);
  EXPECT_DOUBLE_EQ(converter.PixelToMm(150, 300), 12.7);
  EXPECT_DOUBLE_EQ(converter.CmToPixel(2.54, 300), 300);
  EXPECT_DOUBLE_EQ(converter.MmToPixel(25.4, 72), 72);
  EXPECT_EQ(converter.CmToPixel(5, 0), 0);
  EXPECT_THROW(converter.MmToPixel(5, -1), EInvalidParamException);
  try {
    converter.PixelToCm(5, 0);
    ADD_FAILURE() << "divided by nothing";
  } catch (const EInvalidParamException& error) {
    EXPECT_EQ(error.Message(), "Dpi must be positive but was 0.00");
    EXPECT_EQ(error.RaisedIn(), "TUnitConverter.PixelToCm");
  }
}

TEST(WaitingTools, LetEventsThrough) {
  int ticks = 0;
  QTimer timer;
  QObject::connect(&timer, &QTimer::timeout, [&ticks] { ++ticks; });
  timer.start(5);
  QElapsedTimer clock;
  clock.start();
  TWaitingTools().Wait(60, 10);
  EXPECT_GE(clock.elapsed(), 59);
  EXPECT_GE(ticks, 2);
  TWaitingTools().Wait(-5, 10);
}

TEST(Checksums, AgreeWithTheRestOfTheWorld) {
  const TRecordingLog log;
  const QTemporaryDir folder;
  const QString digits = folder.filePath("digits"), empty = folder.filePath("empty"),
                missing = folder.filePath("missing");
  WriteFileSafely(digits, "123456789");
  WriteFileSafely(empty, "");
  TCRC32ChecksumCalculator crc;
  EXPECT_EQ(crc.CalculateFromFile(digits), 0xCBF43926);
  EXPECT_EQ(crc.CalculateFromFile(empty), 0u);
  EXPECT_THROW(crc.CalculateFromFile(missing), EFileNotExists);
  EXPECT_THROW(crc.CalculateFromFile(folder.path()), EFileNotExists);
  quint32 value = 7;
  EXPECT_FALSE(crc.TryCalculateFromFile(empty, value));
  EXPECT_FALSE(crc.TryCalculateFromFile(missing, value));
  EXPECT_EQ(value, 7u);
  EXPECT_TRUE(crc.TryCalculateFromFile(digits, value));
  EXPECT_EQ(value, 0xCBF43926);

  TMD5Calculator md5;
  EXPECT_EQ(md5.CalculateFromFile(empty), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(md5.CalculateFromFile(digits), "25f9e794323b453885f5181f1b624d0b");
  EXPECT_EQ(md5.CalculateFromString("123456789"), "25f9e794323b453885f5181f1b624d0b");
  EXPECT_THROW(md5.CalculateFromFile(missing), EFileNotExists);
  EXPECT_THROW(md5.CalculateFromStream(nullptr), EParamNotAssignedException);
  QBuffer stream;
  EXPECT_THROW(md5.CalculateFromStream(&stream), EChecksumCalculatorException) << "not open";
  stream.setData("xx123456789");
  stream.open(QIODevice::ReadOnly);
  stream.seek(2);
  EXPECT_EQ(md5.CalculateFromStream(&stream), "25f9e794323b453885f5181f1b624d0b");
  EXPECT_TRUE(stream.atEnd());
}

TEST(SmallTools, ColoursAndRectangles) {
  EXPECT_EQ(ColorTools::HexToTColor("FF0000").Value, 255u);
  EXPECT_THROW(ColorTools::HexToTColor("red"), EConversionError);
  EXPECT_THROW(ColorTools::HexToTColor("#FF0000"), EConversionError);
  EXPECT_FALSE(RecTools::CollisionOfRects(QRect(0, 0, 10, 10), QRect(10, 0, 5, 5))) << "they only touch";
  EXPECT_TRUE(RecTools::CollisionOfRects(QRectF(0, 0, 10, 10), QRectF(9.9, 9.9, 5, 5)));
}

TEST(KeyboardTools, NoticeEscape) {
  KeyboardTools::ResetEscPressed();
  QWidget window;
  QTest::keyClick(&window, Qt::Key_A);
  EXPECT_FALSE(KeyboardTools::EscPressed());
  QTest::keyClick(&window, Qt::Key_Escape);
  EXPECT_TRUE(KeyboardTools::EscPressed());
  EXPECT_FALSE(KeyboardTools::EscPressed());
}
