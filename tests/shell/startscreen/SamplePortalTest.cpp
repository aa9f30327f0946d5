/*
 * Walks the sample portal's headlines and their categories on the start screen, loads each
 * category's articles at two window sizes and expects a thumbnail for every cell. The fixture
 * builds the screen, while the test fills the product selector from the portal's XML and answers
 * the article panel's request for causes itself. Errors are counted once at the end over the whole
 * walk.
 */
#include "StartScreenFixture.h"
#include "platform/ui/ChoiceBox.h"
#include "shell/startscreen/Carousels.h"
#include "shell/startscreen/PortalCells.h"
#include "support/Shots.h"

#include <QLabel>

using SamplePortal = TStartScreenFixture;

TEST_F(SamplePortal, ShowsEachCategoryWithoutAFault) {
  const TXmlNode headlines = Variables::xmlPortal->Root().Child("startscreen");
  auto& selector = *Screen.Find<TProductSelector>("PRODUCTSSELECTOR");
  for (const TXmlNode headline : headlines)
    selector.AddItem(ProgramFolder() + headline.AttributeOr("file"), headline.AttributeOr("id"));
  selector.show();
  Articles.OnGetCauses = [&](TXmlNode causes) {
    auto& carousel = *Screen.Find<TProductSelector>("CAUSESSELECTOR");
    carousel.Clear();
    for (const TXmlNode cause : causes) carousel.AddItem(ProgramFolder() + cause.AttributeOr("file"), "x");
  };
  Window.show();
  int index = 0;
  for (const TXmlNode headline : headlines) {
    // The index is raised before it is passed, so the first headline is position 1.
    selector.SelectItem(++index);
    Screen.Find<QLabel>("CATEGORIESPRODUCT")->setText(headline.AttributeOr("de"));
    for (const TXmlNode category : headline.Child("categories")) {
      if (category.AttributeIs("id", "LINE")) continue;
      const QString key = headline.AttributeOr("id") + category.AttributeOr("id");
      SCOPED_TRACE(key.toStdString());
      auto& box = *Screen.Find<TChoiceBox>("CATEGORIESCOMBO");
      box.clear();
      box.AddLine(category.AttributeOr("de"), key);
      box.Choose(key);
      for (const QSize size : {QSize(1022, 580), QSize(1920, 1040)}) {
        Window.resize(size);
        // Clearing comes before loading, so that the lookup below is about this category at this
        // size and not about an earlier round.
        Articles.ClearArticles();
        Articles.GetArticles(key);
        Carousels::Fit(Screen);
        ProcessMessages();
        for (const TXmlNode cell : category.Child("cells"))
          EXPECT_TRUE(Screen.Components.Find(cell.AttributeOr("id") + "THUMBNAIL"))
              << cell.AttributeOr("id").toStdString();
        // The width tells the two shots of one key apart: 1022 gives the plain name, 1920 adds
        // "-fullhd".
        SaveShot(Window, "startscreen-" + key + (size.width() == 1022 ? "" : "-fullhd"));
      }
    }
  }
  EXPECT_EQ(Log.Count("ERROR"), 0) << Log.Lines().filter("ERROR").join("\n").toStdString();
}
