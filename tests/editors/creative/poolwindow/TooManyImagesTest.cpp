#include "editors/creative/poolwindow/TooManyImagesDialog.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"

#include <QPushButton>

namespace {

class TooManyImages : public TNewProjectFixture {};

TEST_F(TooManyImages, ManyPhotosArePlacedOnlyOnRequest) {
  using TDialog = TfrmDragDropTooManyImagesMessageDialog;
  WhenShown<TDialog>([](TDialog& dialog) {
    SaveShot(dialog, "editor-too-many-photos");
    EXPECT_EQ(dialog.btnApplyImages->text(), "Auf dieser Seite platzieren");
    dialog.btnApplyImages->click();
  });
  EXPECT_EQ(TDialog::Execute(nullptr, 36, 13), ddApplyOnEditorAndPool);
  WhenShown<TDialog>([](TDialog& dialog) {
    EXPECT_EQ(dialog.btnApplyImages->text(), "Alle Bilder platzieren");
    dialog.close();
  });
  EXPECT_EQ(TDialog::Execute(nullptr, 21, 1), ddCancel);
}

}  // namespace
