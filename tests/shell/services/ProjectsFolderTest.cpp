#include "platform/controls/HtmlView.h"
#include "platform/files/Folders.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/services/ProjectsFolder.h"
#include "support/ProgramFolderFixture.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

namespace {
/// Stands in for the window of the settings and closes itself.
struct TSettingsWindow : TForm {
  explicit TSettingsWindow(QWidget* owner) : TForm(owner) { ++Shown; }
  void BeforeShow() override { SetModalResult(mrOk); }
  static inline int Shown = 0;
};

class ProjectsFolder : public TProgramFolderFixture {
 protected:
  ProjectsFolder() { CopyFolder("portal/Html", ResourcesFolder() + "Html"); }
  QString Default() const { return Folder.path() + "/Projects/"; }
  TProgramParts Parts;
};
}  // namespace

TEST_F(ProjectsFolder, StaysWhileItCanBeUsed) {
  for (const QString& folder : {Folder.path() + '/', QString()}) {
    Parts.Settings().SetProjectsPath(folder);
    PortalTools::CheckProjectsPath();
    EXPECT_EQ(Parts.Settings().GetProjectsPath(), folder.isEmpty() ? Default() : folder);
    EXPECT_EQ(FolderExists(Default()), folder.isEmpty());
  }
}

TEST_F(ProjectsFolder, IsReplacedOnceTheUserKnowsWhy) {
  TAdapterBuilder settings("SETTINGS", FormClass<TSettingsWindow>(), mvmDesigned);
  Parts.Controller->AddModule(settings);
  const struct {
    QString Folder;
    const char *Text, *Shot;
    bool Chooses;
  } cases[] = {
      {Folder.path() + "/Meine <Bilder>/", "Der Ordner „Meine <Bilder>“", "ProjectsPathDeleted", false},
      {"/media/anna/STICK/Fotobücher/", "„Fotobücher“ auf „STICK“", "ProjectsPathDiskRemoved", true},
      {Default(), "Der Ordner „Projects“", "ProjectsPathDefaultDeleted", false},
  };
  for (const auto& [folder, text, shot, chooses] : cases) {
    SCOPED_TRACE(shot);
    RemoveFolder(Default());
    Parts.Settings().SetProjectsPath(folder);
    TSettingsWindow::Shown = 0;
    WhenShown([&](TForm& form) {
      auto& note = dynamic_cast<TfrmViewerHtmlMessage&>(form);
      EXPECT_TRUE(note.HTMLViewer->toPlainText().contains(text))
          << note.HTMLViewer->toPlainText().toStdString();
      EXPECT_TRUE(note.btnClose->isVisible());
      SaveShot(note, shot);
      (chooses ? note.btnClose : note.btnOk)->click();
    });
    PortalTools::CheckProjectsPath();
    EXPECT_EQ(Parts.Settings().GetProjectsPath(), Default());
    EXPECT_TRUE(FolderExists(Default()));
    EXPECT_EQ(TSettingsWindow::Shown, chooses);
  }
}

TEST_F(ProjectsFolder, MovesWithTheProgram) {
  ASSERT_TRUE(CreateFolder(Default()));
  WriteFileSafely(Default() + "summer.prj", QByteArray("x"));
  Parts.Settings().SetProjectsPath(Folder.path() + "/old place/Projects/");
  QTimer user;
  QObject::connect(&user, &QTimer::timeout, [] {
    QWidget* message = QApplication::activeModalWidget();
    if (!message) return;
    ADD_FAILURE() << "nothing is lost";
    message->close();
  });
  user.start(50);
  PortalTools::CheckProjectsPath();
  EXPECT_EQ(Parts.Settings().GetProjectsPath(), Default());
}

TEST_F(ProjectsFolder, IsNotReplacedWithoutAWord) {
  RemoveFolder(ResourcesFolder() + "Html");
  Parts.Settings().SetProjectsPath(Folder.path() + "/gone/");
  bool isTold = false;
  WhenShown([&](TForm& form) {
    isTold = true;
    form.SetModalResult(mrOk);
  });
  PortalTools::CheckProjectsPath();
  EXPECT_TRUE(isTold);
  EXPECT_EQ(Parts.Settings().GetProjectsPath(), Default());
}
