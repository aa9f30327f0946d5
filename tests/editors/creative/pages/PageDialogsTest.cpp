#include "editors/creative/pages/PagesDeleteDialog.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"

#include <QLabel>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

namespace {

class PageDialogs : public TNewProjectFixture {};

TEST_F(PageDialogs, PagesAreAddedBetweenOneIntervalAndTheMaximum) {
  TfrmCreativeEditorPages dialog(nullptr, {24, 24, 38, 4}, "aktuellen Seite (Seite 3-4)");
  dialog.ShowForm();
  EXPECT_FALSE(dialog.Stepper.btnQuantityMinus->isEnabled());
  for (int clicks = 0; clicks < 5; ++clicks) dialog.Stepper.btnQuantityPlus->click();
  EXPECT_EQ(dialog.PageCurrent(), 36);
  dialog.Stepper.btnQuantityMinus->click();
  EXPECT_EQ(dialog.pnlPageCurrent->text(), "8");
  EXPECT_EQ(dialog.lblPages->text(), "Neue Seitenanzahl: 32 Seiten (38 Seiten möglich)");
  SaveShot(dialog, "editor-add-pages");
}

TEST_F(PageDialogs, SheetsAreMarkedInIntervalsAndNeverBelowTheMinimum) {
  TfrmCreativeEditorPagesDelete dialog(nullptr, {30, 24, 100, 4}, std::vector<TThumbnailItem>(5), 4);
  dialog.ShowForm();
  const auto click = [&](int sheet) {
    QTest::mouseClick(dialog.vrtPages->viewport(), Qt::LeftButton, {},
                      dialog.vrtPages->CellRect(sheet).center());
    return dialog.MarkedSheets();
  };
  EXPECT_EQ(dialog.MarkedSheets(), (std::vector{3, 4}));
  EXPECT_EQ(dialog.lblNewCount->text(), "Nach dem Löschen enthält Ihr Buch 26 Seiten.");
  EXPECT_EQ(click(1), std::vector{1}) << "what nobody has marked goes";
  EXPECT_FALSE(dialog.btNext->isEnabled());
  for (const int sheet : {3, 4, 0}) click(sheet);
  EXPECT_EQ(dialog.MarkedSheets(), (std::vector{1, 3, 4}));
  QTest::keyClick(dialog.vrtPages, Qt::Key_Right);
  QTest::keyClick(dialog.vrtPages, Qt::Key_Space);
  EXPECT_EQ(dialog.MarkedSheets(), (std::vector{3, 4}));
  EXPECT_TRUE(dialog.btNext->isEnabled());
}

TEST_F(PageDialogs, TheFirstSheetThatTheCustomerMarksTakesThePlaceOfTheOpenOne) {
  using TList = TPageStripList;
  const auto click = [](TList& list, int sheet, Qt::KeyboardModifiers modifiers = {}) {
    QTest::mouseClick(list.viewport(), Qt::LeftButton, modifiers, list.CellRect(sheet).center());
  };
  const struct {
    const char* Case;
    int Spare;  ///< pages
    std::function<void(TList&)> Choose;
    std::vector<int> Marked;
  } cases[] = {
      {"only two pages may go", 2, [&](TList& list) { click(list, 0); }, {0}},
      {"by the keyboard",
       8,
       [](TList& list) {
         QTest::keyClick(&list, Qt::Key_Home);
         QTest::keyClick(&list, Qt::Key_Space);
       },
       {0}},
      {"a range begins with the open one",
       8,
       [&](TList& list) { click(list, 1, Qt::ShiftModifier); },
       {1, 2, 3}},
      {"the open one was freed and marked again",
       8,
       [&](TList& list) {
         for (const int sheet : {3, 3, 1}) click(list, sheet);
       },
       {1, 3}},
  };
  for (const auto& test : cases) {
    TfrmCreativeEditorPagesDelete dialog(nullptr, {24 + test.Spare, 24, 100, 2},
                                         std::vector<TThumbnailItem>(5), 3);
    dialog.ShowForm();
    ASSERT_EQ(dialog.MarkedSheets(), std::vector{3});
    test.Choose(*dialog.vrtPages);
    EXPECT_EQ(dialog.MarkedSheets(), test.Marked) << test.Case;
  }
}

}  // namespace
