#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"
#include "home/projectlist/frmProjects.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "shell/dialogs/MsgDlg.h"
#include "support/KeptMessages.h"
#include "support/Shots.h"
#include "support/StandInModule.h"
#include "support/WayToBasketFixture.h"

#include <QLabel>
#include <QPushButton>
#include <QTableView>

namespace {

class ProjectList : public TWayToBasketFixture {
 protected:
  ProjectList() {
    AddStandInModule(*Parts.Controller, "CROSSSELLING", [this](const TActionParam& param) {
      std::dynamic_pointer_cast<IModalResultParam>(param)->SetModalResult(mrOk);
      Parts.Controller->Back();
    });
  }

  static void FillBoxes(const QString& file) {
    const auto document = OpenDocument(file);
    CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(0), [&](TdtpCropBitmap& box) {
      if (box.Tag() != -1) return;
      box.SetTag(1);
      CreativeEditorTools::LoadPhoto(box, ProjectPaths::ProjectFolderOf(file) + "Thumbnails/IMG1.JPG");
    });
    document->GetCurrentPage()->SetModified(true);
    document->SaveToFile(ProjectPaths::DatFileOf(file));
  }
  static void GoOnInThePreview() {
    WhenShown<TfrmCreativeEditorPreviewAdv>(
        [](TfrmCreativeEditorPreviewAdv& preview) { preview.btnForward->click(); });
  }
};

TEST_F(ProjectList, AProjectWithGapsIsOrderedOnlyAfterTheEditorsQuestion) {
  const std::pair<const char*, const char*> projects[] = {
      {"PRP000001", "enthält leere Bildboxen,"},
      {"ALB000020", "\nEinband\nSeite 1-2\nSeite 3-4\nSeite 5-6\nSeite 7-8\n…\n"}};
  for (const auto& [article, words] : projects) {
    SCOPED_TRACE(article);
    const QString file = NewProject(article);
    WhenShown<TfrmProjects>([&](TfrmProjects& list) {
      WhenShown<TfrmMsgDlg>([&](TfrmMsgDlg& question) {
        EXPECT_TRUE(question.lblMessage->text().contains(words)) << question.lblMessage->text().toStdString();
        SaveShot(question, QString("list-gaps-") + article);
        question.Buttons.btnYes->click();
      });
      list.btnBasket->click();
      EXPECT_TRUE(list.isVisible());
      EXPECT_FALSE(Container->Basket.IsProjectAdded(file));

      WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { question.Buttons.btnNo->click(); });
      GoOnInThePreview();
      list.btnBasket->click();
    });
    EXPECT_EQ(TfrmProjects().ShowModal(), mrOk);
    EXPECT_TRUE(Container->Basket.IsProjectAdded(file));
    RemoveFile(file);
  }

  const QString full = NewProject("PRP000001", 1);
  FillBoxes(full);
  WhenShown<TfrmProjects>([](TfrmProjects& list) {
    GoOnInThePreview();
    list.btnBasket->click();
  });
  EXPECT_EQ(TfrmProjects().ShowModal(), mrOk);
  EXPECT_TRUE(Container->Basket.IsProjectAdded(full));
}

TEST_F(ProjectList, NoCopyIsMadeOfAProjectWhosePagesAreStillToCome) {
  TKeptMessages messages;
  WriteFileSafely(ProjectPaths::DatFileOf(NewProject("PRP000001")), QByteArray());
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    for (QPushButton* button : {list.btnDuplicate, list.btnExport}) {
      button->click();
      EXPECT_EQ(messages.Take(), QStringList{"Die Seiten dieses Projekts wurden nicht gefunden."});
    }
    list.close();
  });
  TfrmProjects().ShowModal();
}

TEST_F(ProjectList, TheQuestionBeforeProjectsAreDeletedSaysHowMany) {
  TKeptMessages messages;
  for (int i = 0; i < 4; ++i) NewProject("PRP000001");
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    list.btnDelete->click();
    EXPECT_EQ(messages.Take(), QStringList{"Wollen Sie das ausgewählte Projekt löschen?"});
    list.sgProjects->selectAll();
    list.btnDelete->click();
    EXPECT_EQ(messages.Take(), QStringList{"Wollen Sie die 3 ausgewählten Projekte löschen?"});
    EXPECT_EQ(list.sgProjects->model()->rowCount(), 0);
    list.close();
  });
  TfrmProjects().ShowModal();
}

}  // namespace
