#include "editors/creative/preview/PageCaptions.h"
#include "support/NewProjectFixture.h"

namespace {

class CaptionsOfPages : public TNewProjectFixture {};

TEST_F(CaptionsOfPages, PagesAreCalledByTheirKind) {
  const struct {
    TPageType First;
    TPageCaptions Captions;
    const char* Expected;
  } cases[] = {
      {ptPhotobookCover, {"ALB", {}, 3, {}}, "Einband,Seite 1-2,Seite 3-4"},
      {ptPrintbookCover, {"DPB", {}, 5, {}}, "Einband,Seite 1,Seite 2-3,Seite 4-5,Seite 6"},
      {ptCardFrontSheet, {"CRD", {}, 3, {}}, "Vorderseite,Innenseite,Rückseite"},
      {ptCardFrontSheet, {"CRD", {}, 2, {}}, "Vorderseite,Rückseite"},
      {ptFoldingcard, {"CRD", {}, 2, {}}, "Rückseite | Vorderseite,Linke Seite | Rechte Seite"},
      {ptCalendarCoverSheet, {"CAL", "CAL000001", 3, {}}, "Deckblatt,1. Monat,2. Monat"},
      {ptCalendarCoverSheet, {"CAL", "CAL000001", 3, {2027, 12}}, "Deckblatt,12.2027,01.2028"},
  };
  for (const auto& [first, captions, expected] : cases) {
    QStringList names;
    for (int index = 0; index < captions.PageCount; ++index) names << captions.OfNewItem(first, index);
    EXPECT_EQ(names.join(','), expected);
  }
  const auto halves = [](const char* product, int index) {
    const auto [left, right] = TPageCaptions{product, {}, 5, {}}.OfHalves(index);
    return left + '|' + right;
  };
  EXPECT_EQ(halves("ALB", 0), "Rückseite|Vorderseite");
  EXPECT_EQ(halves("ALB", 2), "Seite 3|Seite 4");
  EXPECT_EQ(halves("DPB", 1), "|Seite 1");
  EXPECT_EQ(halves("DPB", 4), "Seite 6|");
  EXPECT_EQ(halves("CRD", 1), "|");
}

}  // namespace
