#include "editors/creative/dialogs/PriceText.h"
#include "editors/creative/questions/AdditivesDialog.h"
#include "editors/creative/questions/DescriptionDialog.h"
#include "editors/creative/questions/OrderAnyway.h"
#include "editors/creative/questions/SaveDialog.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/controls/FolderTree.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/dialogs/MsgDlg.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

namespace {

class ProjectQuestions : public TNewProjectFixture {};

TEST_F(ProjectQuestions, ATitleIsNeverBlankAndFitsOnTheSpine) {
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

TEST_F(ProjectQuestions, OnlyTheWordOrdersAProjectWithGaps) {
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

TEST_F(ProjectQuestions, PacksAndPaperArePricedAsTheProjectWillBe) {
  using TDialog = TfrmCreativeEditorAdditives;
  const QString file = NewProject("CRD000001");
  const auto project = TXmlDocument::FromFile(file);
  CreativeEditorTools::AdditiveOf(project->Root(), "SURFACE").SetAttribute("value", "GONE");
  CreativeEditorTools::AdditiveOf(project->Root(), "QUANTITY").SetAttribute("id", "Quantity");  // any case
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

TEST_F(ProjectQuestions, WhatWasChosenBesidePackAndPaperIsPricedToo) {
  const QString file = NewProject("CRD000001");
  const auto project = TXmlDocument::FromFile(file);
  TXmlNode corners = project->Root().Child("additives").Append("additive");
  corners.SetAttribute("id", "CORNERS");
  corners.SetAttribute("value", "ROUND");
  TXmlNode prices =
      CatalogueDocuments::SpecArticle("CRD", "CRD000001").Child("prices").FirstChild().Child("items");
  const int count = prices.ChildCount();
  for (int index = 0; index < count; ++index) {
    TXmlNode straight = prices.ChildAt(index);
    straight.SetAttribute("corners", "STRAIGHT");
    TXmlNode round = prices.AppendCopy(straight);
    round.SetAttribute("corners", "ROUND");
    round.SetAttribute("value", QString::number(straight.AttributeOr("value").toInt() + 500));
  }
  WhenShown<TfrmCreativeEditorAdditives>([&](TfrmCreativeEditorAdditives& dialog) {
    EXPECT_EQ(dialog.lblTotal->text(), "Gesamtbetrag " + PriceText(GetProjectPrice(*project)));
    EXPECT_EQ(dialog.findChild<QLabel*>("priPER")->text(), "22,90 €");
    dialog.btnBackward->click();
  });
  int copies = 1;
  TfrmCreativeEditorAdditives::ChangeAdditives(*project, file, copies);
}

TEST_F(ProjectQuestions, WithoutAChoiceOfPaperOnlyThePacksAreOffered) {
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

TEST_F(ProjectQuestions, TheFileDialogListsArchivesAndRemembersItsFolder) {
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

  Messages->Shown.clear();
  WhenShown<TDialog>([&](TDialog& dialog) {
    dialog.edtFilename->setText("Urlaub 24/25");
    dialog.btnSave->click();
    EXPECT_TRUE(dialog.isVisible());
    dialog.btnCancel->click();
  });
  saving.ShowModal();
  EXPECT_EQ(Messages->Shown, QStringList("Ein Dateiname darf das Zeichen / nicht enthalten."));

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

}  // namespace
