#include "platform/controls/HtmlDialect.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/HtmlView.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QSignalSpy>
#include <QTest>
#include <QTextBlock>
#include <QTextDocument>

namespace {
/// Each run of one format as "text|points|bold italic".
QStringList Runs(const QString& html) {
  QTextDocument document;
  document.setDefaultFont(QFont("Liberation Sans", 9));
  SetOldHtml(document, html);
  QStringList runs;
  for (auto block = document.begin(); block.isValid(); block = block.next())
    for (auto part = block.begin(); !part.atEnd(); ++part) {
      const auto format = part.fragment().charFormat();
      runs << QString("%1|%2|%3%4")
                  .arg(part.fragment().text())
                  .arg(format.hasProperty(QTextFormat::FontPointSize) ? format.fontPointSize() : 0)
                  .arg(format.fontWeight() > QFont::Normal ? "b" : "", format.fontItalic() ? "i" : "");
    }
  return runs;
}
}  // namespace

TEST(HtmlDialect, ReadsTheOldTexts) {
  const struct {
    const char* Name;
    QString Html;
    QStringList Runs;
  } cases[] = {
      {"sizes up to 7 are steps", "<font size=\"2\">a</font><font size=7>b</font>", {"a|10|", "b|36|"}},
      {"sizes above are points", "<FONT face=\"Arial\" size=\"10\" color=\"#003986\">a</FONT>", {"a|10|"}},
      {"a stray closing tag", "a</b></font> c", {"a c|0|"}},
      {"closed in the wrong order", "<b><i>a</b>b</i>c", {"a|0|bi", "b|0|i", "c|0|"}},
      {"never closed", "<p><b>a", {"a|0|b"}},
      {"no tag at all", "a < b &amp; c", {"a < b & c|0|"}},
      {"comment", "a<!-- <b> -->b", {"ab|0|"}},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    EXPECT_EQ(Runs(test.Html), test.Runs);
  }
}

TEST(HtmlLabel, IndentsToColumnsAndTellsOfLinks) {
  QWidget window;
  window.setObjectName("html");
  window.resize(420, 220);
  THtmlLabel label(&window);
  label.SetLinkColor("#b0491f");
  label.SetHtml(
      "<font face=\"Arial\" size=\"10\"><b>Abz\u00fcge</b> im 10 x 15 Format erhalten Sie zu attraktiven "
      "Staffelpreisen: </b><br><br><IND x=\"20\">1 - 49 St\u00fcck:<IND x=\"160\">0,19 EUR/St\u00fcck<br>"
      "<IND x=\"20\">50 - 99 St\u00fcck:<IND x=\"160\">0,17 EUR/St\u00fcck<br><IND x=\"20\">ab 100 "
      "St\u00fcck:"
      "<IND x=\"160\">0,15 EUR/St\u00fcck</font><br><br><a href=\"PRICES;1\">Alle Preise</a> und "
      "<a href=\"HELP;2\">Hilfe</a>");
  label.setGeometry(10, 10, 400, label.heightForWidth(400));
  window.show();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
  SaveShot(window, "ui_html_label");

  QStringList links;
  QObject::connect(&label, &THtmlLabel::LinkActivated, [&](const QString& link) { links << link; });
  const QPoint prices(15, label.height() - 6);
  QTest::mouseClick(&label, Qt::LeftButton, {}, prices);
  QTest::mouseDClick(&label, Qt::LeftButton, {}, prices);
  QTest::mouseRelease(&label, Qt::LeftButton, {}, prices);
  QTest::mouseClick(&label, Qt::LeftButton, {}, {390, 3});
  label.setFocus(Qt::TabFocusReason);
  QTest::keyClick(&label, Qt::Key_Tab);
  QTest::keyClick(&label, Qt::Key_Return);
  EXPECT_EQ(links, QStringList({"PRICES;1", "HELP;2"}));
}

TEST(HtmlView, TellsLinksAsTheyAreWritten) {
  for (const QString link :
       {"MAIL;mailto:info@example.org?subject=50%25", "Prices.de", "https://example.org/a b"}) {
    THtmlView view;
    view.resize(300, 100);
    view.LoadText("<a href=\"" + link + "\"><b>Schreiben</b> Sie uns</a>");
    view.show();
    QStringList told;
    QObject::connect(&view, &THtmlView::LinkActivated, [&](const QString& target) { told << target; });
    QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, {30, 20});
    EXPECT_EQ(told, QStringList(link));
  }
}
