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
  EXPECT_EQ(click(1), (std::vector{1, 3, 4}));
  EXPECT_FALSE(dialog.btNext->isEnabled());
  EXPECT_EQ(click(0), (std::vector{1, 3, 4}));
  QTest::keyClick(dialog.vrtPages, Qt::Key_Right);
  QTest::keyClick(dialog.vrtPages, Qt::Key_Space);
  EXPECT_EQ(dialog.MarkedSheets(), (std::vector{3, 4}));
  EXPECT_TRUE(dialog.btNext->isEnabled());
}

}  // namespace
