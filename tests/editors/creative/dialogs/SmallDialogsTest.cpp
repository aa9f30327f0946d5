#include "editors/common/operations/EditorHelpers.h"
#include "editors/creative/dialogs/AdditivesDialog.h"
#include "editors/creative/dialogs/ArticleConverted.h"
#include "editors/creative/dialogs/DescriptionDialog.h"
#include "editors/creative/dialogs/OrderAnyway.h"
#include "editors/creative/dialogs/PageCaptions.h"
#include "editors/creative/dialogs/PagesDeleteDialog.h"
#include "editors/creative/dialogs/ProjectPrice.h"
#include "editors/creative/dialogs/QualityMessage.h"
#include "editors/creative/dialogs/SaveDialog.h"
#include "editors/creative/dialogs/TooManyImagesDialog.h"
#include "platform/controls/FolderTree.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/HtmlView.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QCheckBox>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

namespace {

class EditorDialogs : public TNewProjectFixture {};

TEST_F(EditorDialogs, ATitleIsNeverBlankAndFitsOnTheSpine) {
  const auto book = OpenDocument(NewProject("ALB000019"));
  WhenShown<TfrmCreativeEditorDescription>([](TfrmCreativeEditorDescription& dialog) {
    SaveShot(dialog, "editor-title");
    QTest::keyClicks(dialog.edDescription, "  ");
    QTest::keyClick(dialog.edDescription, Qt::Key_Return);
    EXPECT_TRUE(dialog.isVisible());
    QTest::keyClicks(dialog.edDescription, QString(200, 'W'));
    const qsizetype longest = dialog.edDescription->text().size();
    EXPECT_GT(longest, 10);
    EXPECT_LT(longest, 100);
    dialog.edDescription->selectAll();
    QTest::keyClicks(dialog.edDescription, " Sommer ");
    QTest::keyClick(dialog.edDescription, Qt::Key_Return);
  });
  EXPECT_EQ(AskForProjectTitle(nullptr, "Unser Urlaub", *book), "Sommer");
  WhenShown([](TForm& dialog) { dialog.close(); });
  EXPECT_EQ(AskForProjectTitle(nullptr, "Unser Urlaub", *book), std::nullopt);
}

TEST_F(EditorDialogs, TheQualityMessageListsPagesAndCanBeSwitchedOff) {
  ShowQualityMessage(nullptr, std::nullopt, 0, 1);
  WhenShown<TfrmCreativeEditorQualityMessage>([](TfrmCreativeEditorQualityMessage& dialog) {
    SaveShot(dialog, "editor-quality-pages");
    EXPECT_TRUE(dialog.lblMessage->Html().contains("von 7 Bildern"));
    EXPECT_TRUE(dialog.lblMessage->Html().contains("<li>Seite 1-2</li>"));
    ShowQualityMessage(nullptr, std::nullopt, 1, 1);
    dialog.btnClose->click();
  });
  ShowQualityMessage(
      nullptr, QStringList{"Einband", "Seite 1-2", "Seite 5-6", "Seite 7-8", "Seite 9-10", ".."}, 7, 13);
  WhenShown<TfrmCreativeEditorQualityMessage>([](TfrmCreativeEditorQualityMessage& dialog) {
    SaveShot(dialog, "editor-quality");
    EXPECT_FALSE(dialog.lblMessage->Html().contains("<li>"));
    dialog.chbDisable->setChecked(true);
    dialog.btnClose->click();
  });
  ShowQualityMessage(nullptr, QStringList{"Einband"}, 1, 1);
  ShowQualityMessage(nullptr, std::nullopt, 1, 1);
}

TEST_F(EditorDialogs, OnlyTheWordOrdersAProjectWithGaps) {
  EXPECT_TRUE(GetOrderAnywayDialog(nullptr, 0));
  WhenShown([](TForm& dialog) { QTest::keyClick(&dialog, Qt::Key_Escape); });
  EXPECT_FALSE(GetOrderAnywayDialog(nullptr, 2));
  WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& dialog) { dialog.Buttons.btnYes->click(); });
  EXPECT_FALSE(GetOrderAnywayDialog(nullptr, 2));
  WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& dialog) {
    SaveShot(dialog, "editor-order-anyway");
    EXPECT_EQ(dialog.Buttons.btnNo->text(), "Bestellen");
    dialog.Buttons.btnNo->click();
  });
  EXPECT_TRUE(GetOrderAnywayDialog(nullptr, QStringList{"Einband", "Seite 3-4"}));
}

TEST_F(EditorDialogs, ManyPhotosArePlacedOnlyOnRequest) {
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

TEST_F(EditorDialogs, AChangedArticleIsNamed) {
  const auto project = TXmlDocument::FromFile(NewProject("ALB000020"));
  for (const bool hasSizeChanged : {false, true}) {
    WhenShown<TfrmViewerHtmlMessage>([=](TfrmViewerHtmlMessage& dialog) {
      SaveShot(dialog, "editor-article-converted");
      EXPECT_TRUE(dialog.HTMLViewer->toPlainText().contains("A4 hoch"));
      EXPECT_EQ(dialog.HTMLViewer->toPlainText().contains("Bildpositionierung"), hasSizeChanged);
      dialog.close();
    });
    ShowArticleConvertedMessage(nullptr, *project, hasSizeChanged);
  }
}

TEST_F(EditorDialogs, PacksAndPaperArePricedAsTheProjectWillBe) {
  using TDialog = TfrmCreativeEditorAdditives;
  const QString file = NewProject("CRD000001");
  const auto project = TXmlDocument::FromFile(file);
  CreativeEditorTools::AdditiveOf(project->Root(), "SURFACE").SetAttribute("value", "GONE");
  const QByteArray stored = ReadFile(file);
  QString total;
  const auto choose = [&](TDialog& dialog) {
    EXPECT_TRUE(dialog.findChild<QAbstractButton*>("rbtMAT")->isChecked());
    const QString small = dialog.findChild<QLabel*>("priPER")->text();
    QTest::mouseClick(dialog.findChild<QWidget*>("img25"), Qt::LeftButton);
    EXPECT_NE(dialog.findChild<QLabel*>("priPER")->text(), small);
    QTest::mouseClick(dialog.findChild<QWidget*>("imgPER"), Qt::LeftButton);
    for (const auto& [typed, shown] : {std::pair{"0", "1"}, {"x-1,5", "15"}, {"99999", "999"}, {"2", "2"}}) {
      dialog.edtQuantity->selectAll();
      QTest::keyClicks(dialog.edtQuantity, typed);
      EXPECT_EQ(dialog.edtQuantity->text(), shown);
    }
    dialog.Stepper.btnQuantityPlus->click();
    total = dialog.lblTotal->text();
    SaveShot(dialog, "editor-additives");
  };
  int copies = 0;
  WhenShown<TDialog>([&](TDialog& dialog) {
    choose(dialog);
    dialog.btnBackward->click();
  });
  EXPECT_FALSE(TDialog::ChangeAdditives(*project, file, copies));
  EXPECT_EQ(copies, 3);
  EXPECT_EQ(ReadFile(file), stored);

  WhenShown<TDialog>([&](TDialog& dialog) {
    choose(dialog);
    dialog.btnForward->click();
  });
  EXPECT_TRUE(TDialog::ChangeAdditives(*project, file, copies));
  const int price = GetProjectPrice(*TXmlDocument::FromFile(file));
  EXPECT_GT(price, 1490);
  EXPECT_EQ(total, "Gesamtbetrag " + PriceText(3 * price));
}

TEST_F(EditorDialogs, WithoutAChoiceOfPaperOnlyThePacksAreOffered) {
  const QString file = NewProject("CRD000001");
  const auto project = TXmlDocument::FromFile(file);
  const TXmlNode surface = CreativeEditorTools::AdditiveOf(project->Root(), "SURFACE");
  surface.Parent().Remove(surface);
  project->Root().SetAttribute("quantity", "viele");
  WhenShown([](TForm& dialog) {
    SaveShot(dialog, "editor-additives-packs");
    EXPECT_EQ(dialog.windowTitle(), "Bestellmenge");
    EXPECT_FALSE(dialog.findChild<QWidget*>("pnlSurface"));
    dialog.close();
  });
  int copies = 0;
  TfrmCreativeEditorAdditives::ChangeAdditives(*project, file, copies);
  EXPECT_EQ(copies, 1);
}

TEST_F(EditorDialogs, PagesAreAddedBetweenOneIntervalAndTheMaximum) {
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

TEST_F(EditorDialogs, SheetsAreMarkedInIntervalsAndNeverBelowTheMinimum) {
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

TEST_F(EditorDialogs, TheFileDialogListsArchivesAndRemembersItsFolder) {
  using TDialog = TfrmCreativeEditorSaveDialog;
  const QString folder = Folder.path() + "/Sicherung/";
  CreateFolder(folder);
  for (const char* name : {"Urlaub.EXP", "Hochzeit.zip", "Notizen.txt"}) WriteFileSafely(folder + name, "x");
  TDialog saving(nullptr, TDialog::dtSave);
  saving.SetFileName("Neu.EXP");
  WhenShown<TDialog>([&](TDialog& dialog) {
    dialog.ftShellTree->BrowseTo(folder);
    dialog.btnSave->click();
  });
  saving.ShowModal();
  EXPECT_EQ(saving.FileName(), folder + "Neu.EXP");

  Variables::SetSettings();
  TDialog loading(nullptr, TDialog::dtLoad);
  WhenShown<TDialog>([](TDialog& dialog) {
    EXPECT_FALSE(dialog.btnSave->isEnabled());
    EXPECT_TRUE(WaitUntil([&] { return dialog.flShellList->count() == 2; }));
    dialog.flShellList->setCurrentRow(1);
    EXPECT_EQ(dialog.edtFilename->text(), "Urlaub.EXP");
    SaveShot(dialog, "editor-file-dialog");
    dialog.btnCancel->click();
  });
  loading.ShowModal();
  EXPECT_EQ(loading.FileName(), "");
}

TEST_F(EditorDialogs, PagesAreCalledByTheirKind) {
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
