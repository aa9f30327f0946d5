/*
 * Checks the conversions between window colours, pixels, Qt colours and texts. A window colour
 * holds blue, green, red from the top byte down, a pixel alpha, red, green, blue. A top byte of FF
 * marks the system colours used here, which are looked up in the palette.
 */
#include "platform/graphics/Color.h"

#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QPalette>

TEST(Color, ReadsTheTextsThatStoredFilesHold) {
  const struct {
    const char* text;
    std::optional<quint32> value;
  } cases[] = {
      {"clWhite", 0xFFFFFF},
      {"CLRED", 0x0000FF},
      {"clBtnFace", 0xFF00000F},
      {"$00FFFFC0", 0xFFFFC0},
      {"$A56D53", 0xA56D53},
      {"255", 255},
      {"-16777201", 0xFF00000F},
      {"clNoSuchColour", {}},
      {"", {}},
      {"$", {}},
      {"$1FFFFFFFF", {}},
  };
  for (const auto& c : cases) {
    const auto color = TextToColor(QString::fromLatin1(c.text));
    EXPECT_EQ(color ? std::optional(color->Value) : std::nullopt, c.value) << c.text;
  }
}

TEST(Color, WritesTheNameOrEightDigits) {
  EXPECT_EQ(ColorToText({0xFBFFF0}), "$00FBFFF0");
  EXPECT_EQ(ColorToText({0xF0FBFF}), "clCream");
  EXPECT_EQ(ColorToText({0xFF00000F}), "clBtnFace");
  EXPECT_EQ(ColorToHex(0xff123abc), "$FF123ABC");
}

TEST(Color, WindowColoursAndPixelsDifferInTheirOrder) {
  const TColor selection{0xA56D53};
  EXPECT_EQ(ToColor32(selection, 128).Value, 0x80536DA5u);
  EXPECT_EQ(ToColor({0x80536DA5}), selection);
  EXPECT_EQ(ToQColor(selection), QColor(0x53, 0x6D, 0xA5));
  EXPECT_EQ(FromQColor(QColor(0x53, 0x6D, 0xA5)), selection);
  EXPECT_EQ(HtmlToColor("#536da5"), selection);
  EXPECT_EQ(HtmlToColor("536DA5"), selection);
  EXPECT_EQ(ColorToHtml(selection), "536DA5");
  // The last two have six characters, so counting alone would let them pass.
  for (const char* wrong : {"", "#", "536DA", "536DA5F", "+536DA", "53 DA5"})
    EXPECT_FALSE(HtmlToColor(wrong)) << wrong;
}

TEST(Color, SystemColoursAreShownInThoseOfTheProgram) {
  EXPECT_EQ(ToQColor({0xFF000005}), QGuiApplication::palette().color(QPalette::Base));
  EXPECT_EQ(ToQColor({0xFF000012}), QGuiApplication::palette().color(QPalette::ButtonText));
  // The result must be a plain colour, without the mark in its top byte.
  EXPECT_LE(ResolveColor({0xFF0000FF}).Value, 0xFFFFFFu);
}
