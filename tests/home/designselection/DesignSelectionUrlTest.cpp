#include "home/designselection/DesignSelectionUrl.h"

#include <QRegularExpression>

TEST(DesignSelectionUrl, NamesTheArticleAndIsNewEachTime) {
  const auto prepared = [](const char* pattern, const char* foreign) {
    return GetPreparedDesignSelectionUrl(pattern, foreign)
        .replace(QRegularExpression("[0-9A-Fa-f]{32}$"), "GUID");
  };
  EXPECT_EQ(prepared("http://shop/{PRODUCTFOREIGN}", "F1"), "http://shop/F1?GUID");
  EXPECT_EQ(prepared("http://shop/{PRODUCTFOREIGN}", "F?1"), "http://shop/F%3F1?GUID");
  EXPECT_EQ(prepared("http://shop/?p={PRODUCTFOREIGN}&q={PRODUCTFOREIGN}", "a&b #"),
            "http://shop/?p=a%26b%20%23&q=a%26b%20%23&GUID");
  EXPECT_NE(GetPreparedDesignSelectionUrl("", ""), GetPreparedDesignSelectionUrl("", ""));
}

TEST(DesignSelectionUrl, TellsTheChosenDesign) {
  const std::pair<const char*, const char*> cases[] = {
      {"?designId=42&x=1", "42"}, {"?designId=1&designid=2", "1"}, {"?designId&DESIGNID=7=8", "7"},
      {"?designId=5#top", "5"},   {"#?designId=5", "none"},        {"", "none"},
  };
  for (const auto& [ending, id] : cases) {
    const QUrl url(QString("http://shop/design-chosen") + ending);
    const TDesignSelectionParams params = ParseDesignSelectionUrl(url);
    EXPECT_TRUE(IsDesignSelected(url));
    EXPECT_EQ(params.empty() ? "none" : params.at(dpkDesignId), id) << ending;
  }
  EXPECT_FALSE(IsDesignSelected(QUrl("http://shop/Design-Chosen?designId=1")));
}
