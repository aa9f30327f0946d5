#include "StartScreenFixture.h"
#include "home/startscreen/Carousels.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "products/windows/ProductSelector.h"
#include "support/Shots.h"

#include <QLabel>

namespace {
class SamplePortal : public TStartScreenFixture {
 protected:
  SamplePortal() {
    Fill("PRODUCTSSELECTOR", Headlines, "id");
    Screen.Find<QWidget>("PRODUCTSSELECTOR")->show();
    Articles.OnGetCauses = [this](TXmlNode causes) { Fill("CAUSESSELECTOR", causes, "category"); };
    Window.show();
  }
  void Fill(const char* carousel, TXmlNode items, const char* key) {
    auto& selector = *Screen.Find<TProductSelector>(carousel);
    selector.Clear();
    for (const TXmlNode item : items)
      selector.AddItem(ProgramFolder() + item.AttributeOr("file"), item.AttributeOr(key));
    selector.ShowSelector();
    EXPECT_EQ(selector.GetItemCount(), items.ChildCount()) << "a picture is missing";
  }
  void Show(TXmlNode headline, TXmlNode category) {
    const QString key = headline.AttributeOr("id") + category.AttributeOr("id");
    Screen.Find<TProductSelector>("PRODUCTSSELECTOR")->SelectItem(IndexOf(headline));
    Screen.Find<QLabel>("CATEGORIESPRODUCT")->setText(headline.AttributeOr("de"));
    auto& box = *Screen.Find<TChoiceBox>("CATEGORIESCOMBO");
    box.clear();
    box.AddLine(category.AttributeOr("de"), key);
    box.Choose(key);
    Articles.ClearArticles();
    Articles.GetArticles(key);
    Carousels::Fit(Screen);
    ProcessMessages();
  }
  int IndexOf(TXmlNode headline) const {
    int index = 1;
    while (!(Headlines.ChildAt(index - 1) == headline)) ++index;
    return index;
  }
  /// Texts and choices that are cut off, and pictures that do not fill their place to the pixel.
  QStringList Misfits() {
    QStringList names;
    for (const auto* control : Window.findChildren<QWidget*>()) {
      if (!control->isVisible()) continue;
      const auto* label = qobject_cast<const QLabel*>(control);
      const auto* html = qobject_cast<const THtmlLabel*>(control);
      const auto* picture = qobject_cast<const TPicture*>(control);
      const auto* box = qobject_cast<const TChoiceBox*>(control);
      const bool fits = label     ? label->sizeHint().width() <= label->width()
                        : html    ? html->sizeHint().width() <= html->width()
                        : box     ? box->sizeHint().width() <= box->width()
                        : picture ? picture->Image().isNull() || picture->sizeHint() == picture->size()
                                  : true;
      if (!fits) names << control->objectName();
    }
    return names;
  }

  const TXmlNode Headlines = Variables::xmlPortal->Root().Child("startscreen");
};
}  // namespace

TEST_F(SamplePortal, ShowsEachCategoryWithoutAFault) {
  for (const TXmlNode headline : Headlines) {
    for (const TXmlNode category : headline.Child("categories")) {
      if (category.AttributeIs("id", "LINE")) continue;
      const QString name = headline.AttributeOr("id") + category.AttributeOr("id");
      SCOPED_TRACE(name.toStdString());
      Show(headline, category);
      for (const TXmlNode cell : category.Child("cells"))
        EXPECT_TRUE(Screen.Components.Find(cell.AttributeOr("id") + "THUMBNAIL"))
            << cell.AttributeOr("id").toStdString();
      EXPECT_EQ(Misfits().join(' '), "");
      SaveShot(Window, "startscreen-" + name);
    }
  }
  // The windows behind these two buttons do not exist yet.
  const QStringList expected = {"FEEDBACK.BMP", "SCREENSHOT.BMP"};
  QStringList complaints = Log.Lines().filter(QRegularExpression("^(WARN|ERROR)"));
  complaints.removeIf([&](const QString& line) { return expected.contains(line.section('/', -1)); });
  EXPECT_EQ(complaints.join('\n'), "");
}

TEST_F(SamplePortal, StaysAColumnInTheMiddleOfALargeScreen) {
  Window.resize(1920, 1040);
  Show(Headlines.FirstChild(), Headlines.FirstChild().Child("categories").FirstChild());
  SaveShot(Window, "startscreen-fullhd");
  const auto middle = [&](const char* name) {
    const auto* control = Screen.Find<QWidget>(name);
    return control->mapTo(&Window, control->rect().center()).x();
  };
  for (const char* name : {"ARTICLESSELECTOR", "PRODUCTSSELECTOR", "CATEGORIES"})
    EXPECT_NEAR(middle(name), 960, 2) << name;
  EXPECT_EQ(Screen.Find<QWidget>("ARTICLESSELECTOR")->height(), 392 + 460);
}

TEST_F(SamplePortal, MarksWhatIsStillToBeChosen) {
  const TXmlNode wallPictures = Headlines.ChildAt(5);
  Show(wallPictures, wallPictures.Child("categories").FirstChild());
  const auto ground = [this] {
    return Screen.Find<QWidget>("POSTERSIZECOMBOBOX")->grab().toImage().pixelColor(90, 10);
  };
  const QColor calm = ground();
  QTest::mouseClick(Screen.Find<QWidget>("POSTERCONFIRMATION"), Qt::LeftButton);
  EXPECT_NE(ground(), calm);
  EXPECT_EQ(Events->Added.filter("selectarticle"), QStringList());
  SaveShot(Window, "startscreen-missing-choice");
  QTest::keyClick(Screen.Find<QWidget>("POSTERSIZECOMBOBOX"), Qt::Key_Down);
  EXPECT_EQ(ground(), calm);
}
