#include "platform/controls/DigitsOnly.h"

#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>
#include <QLineEdit>
#include <QTest>

TEST(DigitsOnly, TakesTheWholeNumberOutOfAPasteOrNothing) {
  struct TCase {
    const char *Copied, *AsNumber, *AsCode;
    int MaxLength = 100;
  };
  const TCase cases[] = {{"3128\n", "3128", "3128"},
                         {"\t 3128 \r\n", "3128", "3128"},
                         {"0351\u00A0/ 47-11 22", "7", "0351471122"},
                         {"10\n20", "7", "1020"},
                         {"+49 351", "7", "7"},
                         {"D 01067", "7", "7"},
                         {" \n", "7", "7"},
                         {"01067\n", "01067", "01067", 5},
                         {" 01067", "7", "7", 5},
                         {"0351 / 4711 22", "7", "7", 10}};
  for (const TCase& each : cases)
    for (const bool isCode : {false, true}) {
      QLineEdit field("7");
      field.setMaxLength(each.MaxLength);
      field.setValidator(new TDigitsOnly(field, isCode ? TDigitsOnly::Between : TDigitsOnly::Around));
      field.selectAll();
      QGuiApplication::clipboard()->setText(each.Copied);
      field.paste();
      EXPECT_EQ(field.text(), isCode ? each.AsCode : each.AsNumber) << each.Copied << isCode;
    }
}

TEST(DigitsOnly, LeavesWhatIsTypedWhereTheCaretIs) {
  QLineEdit field("123 45");
  field.setValidator(new TDigitsOnly(field, TDigitsOnly::Between));
  EXPECT_FALSE(field.hasAcceptableInput()) << "a shorter field would cut it";
  field.setText("1234");
  field.setCursorPosition(2);
  QTest::keyClicks(&field, "a /-9");
  EXPECT_EQ(field.text(), "12934");
  EXPECT_EQ(field.cursorPosition(), 3);
}
