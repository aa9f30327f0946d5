#include "basket/model/Basket.h"
#include "basket/model/ProjectFinder.h"
#include "document/photos/dtpCropBitmap.h"
#include "home/settings/frmDialogDirectory.h"
#include "home/settings/frmSettings.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/FolderTree.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "support/OldProjects.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QTabWidget>
#include <QTest>

namespace {
class SettingsWindow : public TNewProjectFixture {
 protected:
  SettingsWindow() {
    Container->Settings.Assign(Parts.Settings());
    Container->SetMasterdata(MainApp.GetContainer()->GetMasterdata());
    MainApp.SetContainer(Container);
    CreateFolder(Target);
  }

  /// A book with a photo on its cover; gives its id.
  QString NewBook() {
    const QString file = NewProject("ALB000020", 1), id = Variables::Project.GetName();
    const auto document = OpenDocument(file);
    auto box = CreativeEditorTools::NewPhotoBox(120, {10, 10, 90, 60}, 0,
                                                ProjectsFolder + id + "/Thumbnails/IMG1.JPG");
    box->SetName("MINE");
    document->GetLoadedPages(0)->ShapeAdd(std::move(box));
    document->SaveToFile(ProjectPaths::DatFileOf(file));
    return id;
  }

  /// Chooses the target, saves, and gives the window's result once the move has ended.
  TModalResult MoveToTarget() {
    TfrmSettings window;
    window.ShowForm();
    window.edtProjectsPath->setText(Target);
    window.btnSave->click();
    EXPECT_FALSE(window.CloseForm()) << "while the projects move";
    EXPECT_TRUE(WaitUntil([&] { return window.btnSave->isEnabled(); }));
    EXPECT_EQ(window.edtProjectsPath->text(), Container->Settings.GetProjectsPath());
    EXPECT_FALSE(frmPleaseWaitProgress);
    return window.ModalResult();
  }

  struct TContainer : TAppDataContainer {
    TSettings& GetSettings() override { return Settings; }
    TBasket& GetBasket() override { return Basket; }
    TSettings Settings;
    TBasket Basket;
  };
  const std::shared_ptr<TContainer> Container = std::make_shared<TContainer>();
  const QString Target = Folder.filePath("Meine Bücher & Karten/");
};
}  // namespace

TEST_F(SettingsWindow, StoresTheProxyOnlyWhenItIsWholeAndKeepsItInEveryMode) {
  TProxySettings& proxy = Container->Settings.GetProxySettings();
  TfrmSettings window;
  window.ShowForm();
  SaveShot(window, "settings-photos");
  EXPECT_FALSE(window.edtProxyServer->isEnabled());
  window.rbtManualProxy->click();
  window.edtProxyServer->setText("proxy.example ");
  window.edtProxyPort->clear();
  window.chbPoolImageAutoRotate->setChecked(!Container->Settings.GetPoolImageAutoRotate());
  window.btnSave->click();
  SaveShot(window, "settings-proxy");
  ASSERT_EQ(Messages->Shown.size(), 1);
  EXPECT_TRUE(Messages->Shown[0].endsWith("\r\n\r\n- Proxy-Port\r"));
  EXPECT_EQ(proxy.GetManualProxy(), TProxyInfoRec());
  EXPECT_EQ(window.ModalResult(), mrNone);

  QTest::keyClicks(window.edtProxyPort, "80x80");
  window.rbtNoProxy->click();
  window.btnSave->click();
  EXPECT_EQ(window.ModalResult(), mrOk);
  EXPECT_EQ(proxy.GetMode(), pmNone);
  EXPECT_EQ(proxy.GetManualProxy().Server, "proxy.example") << "without the blank that came along";
  EXPECT_EQ(Container->Settings.GetPoolImageAutoRotate(), window.chbPoolImageAutoRotate->isChecked());
  EXPECT_EQ(TfrmSettings().edtProxyPort->text(), "8080");
}

TEST_F(SettingsWindow, TakesOnlyAFolderWithoutOtherContentAndMakesNewOnes) {
  WriteFileSafely(Target + "Brief.txt", "");
  TfrmSettings window;
  window.ShowForm();
  window.pgcSettings->setCurrentIndex(2);
  WhenShown<TfrmDialogDirectory>([&](TfrmDialogDirectory& dialog) {
    dialog.vrtShellTree->BrowseTo(Target);
    WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) {
      SaveShot(note, "settings-not-allowed");
      note.btnClose->click();
    });
    dialog.btnOk->click();
    WhenShown<TfrmDialogDirectoryNewFolder>([](TfrmDialogDirectoryNewFolder& naming) {
      SaveShot(naming, "settings-new-folder");
      for (const char* name : {"  ", "Wo?", "..", "Projekte"}) {
        naming.edtFolder->setText(name);
        naming.btnOk->click();
      }
    });
    dialog.btnNewFolder->click();
    SaveShot(dialog, "settings-folder");
    dialog.btnOk->click();
  });
  window.btnProjectsPath->click();
  SaveShot(window, "settings-projects");
  EXPECT_EQ(Messages->Shown.size(), 3);
  EXPECT_EQ(window.edtProjectsPath->text(), Target + "Projekte/");
  EXPECT_TRUE(window.pnlPathInfo->isVisible());
  EXPECT_TRUE(ListEntries(Target + "Projekte").empty());
}

TEST_F(SettingsWindow, ABookInTheBasketShowsThePhotosOfItsNewFolder) {
  const QString id = NewBook(), skipped = NewBook();
  for (const QString& each : {id, skipped}) Container->Basket.AddProjectFile(each + ".prj", 1);
  Container->Settings.SetAwayProjectsPath(Target);
  WriteFileSafely(Target + skipped + ".prj", "<project/>");
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& question) {
    SaveShot(question, "settings-conflict");
    question.btnNo->click();
  });
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) {
    SaveShot(note, "settings-moved");
    note.btnClose->click();
  });
  EXPECT_EQ(MoveToTarget(), mrOk);

  EXPECT_EQ(ListFiles(ProjectsFolder), QStringList{skipped + ".prj"});
  ASSERT_EQ(Messages->Shown.size(), 2);
  EXPECT_EQ(Messages->Shown[0],
            "Nicht verschobene Projekte liegen weiterhin im Ordner " + ProjectsFolder +
                ".\r\rSie sehen sie wieder, wenn Sie diesen Ordner als Projektverzeichnis wählen.");
  EXPECT_TRUE(Messages->Shown[1].endsWith("aus dem Warenkorb genommen."));
  EXPECT_EQ(Container->Basket.GetProjectReferenceKeys(), QStringList{id})
      << "another project has the skipped one's name";
  EXPECT_EQ(Container->Settings.GetAwayProjectsPath(), "");
  EXPECT_TRUE(ReadFile(ResourcesFolder() + "UserSettings.xml").contains("Karten"));
  const auto document = OpenDocument(Target + id + ".prj");
  auto& box = dynamic_cast<TdtpCropBitmap&>(
      *CreativeEditorTools::FindShapeByName("MINE", *document->GetLoadedPages(0)));
  EXPECT_EQ(NativePath(box.Image().GetFileName()), Target + id + "/Thumbnails/IMG1.JPG");
}

TEST_F(SettingsWindow, OldProjectsOfTheNewFolderAreBroughtUpToDate) {
  const QString old = OldProjects::Designed("LIN000001"), id = ProjectPaths::IdOf(old);
  ASSERT_TRUE(MoveFileTo(old, Target + id + ".prj") && MoveFolder(ProjectsFolder + id, Target + id));
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) { note.btnClose->click(); });
  EXPECT_EQ(MoveToTarget(), mrOk);
  EXPECT_EQ(TXmlDocument::FromFile(Target + id + ".prj")->Root().AttributeOr("version"), "2");
}

TEST_F(SettingsWindow, ABookWhosePagesAreStillToComeWaitsInTheOldFolderAndInTheBasket) {
  const QString id = NewBook(), late = NewBook();
  for (const QString& each : {id, late}) Container->Basket.AddProjectFile(each + ".prj", 1);
  WriteFileSafely(ProjectPaths::DatFileOf(ProjectsFolder + late + ".prj"), QByteArray());
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) { note.btnClose->click(); });
  EXPECT_EQ(MoveToTarget(), mrOk);
  ASSERT_EQ(Messages->Shown.size(), 1);
  EXPECT_TRUE(Messages->Shown[0].contains(ProjectsFolder + ".\rVon einigen fehlen Fotos oder Seiten."));
  EXPECT_EQ(ListFolders(ProjectsFolder), QStringList(late));
  EXPECT_EQ(ListFolders(Target), QStringList(id));
  EXPECT_EQ(Container->Basket.GetProjectReferencesCount(), 2);
  EXPECT_FALSE(TProjectFinder(Container->Settings).IsGone(late));
}

TEST_F(SettingsWindow, ABookOnAStickThatHasLeftItsEmptyFolderStaysInTheBasket) {
  const QString onStick = NewBook();
  Container->Basket.AddProjectFile(onStick + ".prj", 1);
  MoveFolder(ProjectsFolder, Folder.filePath("Stick/"));
  CreateFolder(ProjectsFolder);
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) { note.btnClose->click(); });
  EXPECT_EQ(MoveToTarget(), mrOk);
  WriteFileSafely(Target + "another.prj", "<project/>");
  EXPECT_FALSE(TProjectFinder(Container->Settings).IsGone(onStick));
}

TEST_F(SettingsWindow, NothingMovesWhenTheNewFolderCannotBeStored) {
  const QString id = NewBook();
  RemoveFile(ResourcesFolder() + "UserSettings.xml");
  CreateFolder(ResourcesFolder() + "UserSettings.xml");
  EXPECT_EQ(MoveToTarget(), mrNone);
  EXPECT_EQ(Messages->Shown,
            QStringList{"Beim Kopieren Ihrer Projekte ist ein unbekannter\rFehler aufgetreten."});
  EXPECT_EQ(Container->Settings.GetProjectsPath(), ProjectsFolder);
  EXPECT_TRUE(FileExists(ProjectsFolder + id + "/Images/IMG1.JPG"));
  EXPECT_TRUE(ListEntries(Target).empty());
}
