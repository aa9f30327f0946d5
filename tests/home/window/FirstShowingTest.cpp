#include "MainWindowFixture.h"
#include "home/window/DamagedProjects.h"
#include "home/window/FirstShowing.h"
#include "operations/upgrade/UpgradeWindows.h"
#include "platform/application/Application.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/ScreenRoom.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/modules/FormResizeLock.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/state/DocumentTools.h"

#include <QScreen>
#include <QTest>
#include <QWindow>

namespace {

using FirstShowing = TMainWindowFixture;

/// Documents that tell which files were loaded. Those that say so are damaged.
struct TDocuments : IPageDocumentFactory {
  struct TDocument : IPageDocument {
    explicit TDocument(QStringList& loaded) : Loaded(loaded) {}
    void LoadFromFile(const QString& file) override {
      Loaded << FileNameOf(file);
      if (ReadFile(file).contains("damaged")) throw std::runtime_error("damaged");
      if (ReadFile(file).contains("locked")) throw EFileError(file, "locked", EACCES);
    }
    int GetPageCount() const override { return 1; }
    int GetCurrentPageIndex() const override { return 0; }
    void SetCurrentPageIndex(int) override {}
    QString GetPolygonText(const QString&) const override { return {}; }
    QStringList& Loaded;
  };
  std::unique_ptr<IPageDocument> CreateDocument() override { return std::make_unique<TDocument>(Loaded); }
  std::unique_ptr<IPageDocument> CreateTemplate() override { return CreateDocument(); }
  QStringList Loaded;
};

}  // namespace

TEST_F(FirstShowing, FinishesTheUpdateOfTheResources) {
  WriteResource("Resources.update", "");
  for (const char* folder : {"CreativeTemplates", "Designs"}) QDir(ResourcesFolder()).mkdir(folder);
  WriteResource("CreativeTemplates/Sea.xml", "<design/>");
  Open();
  EXPECT_TRUE(FileExists(ResourcesFolder() + "Designs/Sea.xml"));
  EXPECT_FALSE(FileExists(ResourcesFolder() + "Resources.update"));
  EXPECT_EQ(Log.Count("PortalTools.CheckInstalledResources: START"), 1);
  EXPECT_EQ(QApplication::activeModalWidget(), nullptr);
}

TEST_F(FirstShowing, DoesTheRestWhenTheUpdateCannotBeFinished) {
  WriteResource("Resources.update", "");
  for (const char* folder : {"CreativeTemplates/Sea", "Designs"}) CreateFolder(ResourcesFolder() + folder);
  WriteResource("Designs/Sea", "a file where a folder should be");
  WriteResource("CreativeTemplates/Sea/Sea.xml", "<design/>");
  // The list of the resources cannot be written, either.
  RemoveFile(ResourcesFolder() + "Resources.xml");
  CreateFolder(ResourcesFolder() + "Resources.xml/taken");
  Parts.Settings().SetProjectsPath({});
  QWidget window;
  int reports = 0;
  const auto usual = SetExceptionHook([&](const std::exception_ptr&) { ++reports; });
  PrepareFirstUse(window);
  SetExceptionHook(usual);
  EXPECT_TRUE(FileExists(ResourcesFolder() + "Resources.update"));
  EXPECT_TRUE(FolderExists(Folder.path() + "/Projects"));
  EXPECT_EQ(reports, 1);
}

TEST_F(FirstShowing, MaximisesTheWindowWhenThePortalSaysSo) {
  Variables::xmlPortal->Root().SetAttribute("window", "1");
  EXPECT_TRUE(Open().isMaximized());
}

TEST_F(FirstShowing, AMaximisedWindowReturnsToAPlaceThatFitsItsScreen) {
  Variables::xmlPortal->Root().SetAttribute("window", "1");
  const QScreen* small = QGuiApplication::screens()[1];
  // The window appears on the screen that has its corner.
  Add(TMainFormAdapterBuilder([small](QWidget* owner) {
    auto* window = new TfrmMain(owner);
    window->move(small->geometry().topLeft());
    return window;
  }));
  Parts.Controller->GetMainModule()->Show(nullptr, {});
  const QWidget& window = *MainWindow();
  ASSERT_TRUE(window.isMaximized());
  ASSERT_EQ(window.screen(), small);
  const QRect content = window.normalGeometry();
  EXPECT_TRUE(small->availableGeometry().adjusted(0, 30, 0, 0).contains(content))
      << content.top() << ' ' << content.height();
}

TEST_F(FirstShowing, TheWindowFitsOnEachScreenThatItIsMovedTo) {
  TfrmMain& window = Open();
  const QSize usual = window.size();
  QScreen *large = QGuiApplication::screens()[0], *small = QGuiApplication::screens()[1];
  window.windowHandle()->setScreen(small);
  EXPECT_LE(window.width(), small->availableSize().width());
  EXPECT_LE(window.height(), small->availableSize().height() - 30);
  ProcessMessages();
  SaveShot(window, "startscreen-netbook");
  window.windowHandle()->setScreen(large);
  EXPECT_EQ(window.minimumSize(), usual);
}

TEST_F(FirstShowing, AMaximisedWindowStaysSoWhenItsScreenBecomesLarger) {
  TfrmMain& window = Open();
  const QSize usual = window.size();
  QScreen *large = QGuiApplication::screens()[0], *small = QGuiApplication::screens()[1];
  window.windowHandle()->setScreen(small);
  window.showMaximized();
  ProcessMessages();
  // The desktop gives it the new size only after the screen has changed.
  const QSize old = window.size();
  window.windowHandle()->setScreen(large);
  EXPECT_EQ(window.minimumSize(), usual.boundedTo(old));
  window.showNormal();
  // Qt 6.8 puts it back on the screen where it was maximised.
  EXPECT_EQ(window.minimumSize(), usual.boundedTo(RoomOnScreen(window)));
}

TEST_F(FirstShowing, TheStartPageLeavesTheKeyboardToTheWindow) {
  Variables::xmlPortal->Root().Child("startscreen").RemoveAttribute("startheadline");
  TfrmMain& window = Open();
  window.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
  EXPECT_EQ(window.focusWidget(), &window);
}

TEST_F(FirstShowing, LoadsOnlyProjectsThatItDoesNotKnowAsSound) {
  const auto documents = std::make_shared<TDocuments>();
  TContext<IPageDocumentFactory>::SetInstance(documents);
  const QString projects = Folder.path() + "/Projects/";
  Parts.Settings().SetProjectsPath(projects);
  CreateFolder(ProgramFolder() + "Temp");
  const auto write = [&](const QString& name, const QByteArray& content) {
    QDir().mkpath(projects + name);
    WriteFileSafely(projects + name + '/' + name + ".dat", content);
  };
  for (const char* name : {"ALB1", "ALB2", "ALB3"}) {
    write(name, "sound");
    if (QString("ALB3") != name) WriteFileSafely(projects + name + ".prj", QByteArray("<project/>"));
  }
  TUpgradeWindows windows(nullptr);
  const auto start = [&] {
    documents->Loaded.clear();
    TryLoadAndRepairDamagedDtpProjects(windows);
    return documents->Loaded;
  };
  EXPECT_EQ(start(), QStringList({"ALB1.dat", "ALB2.dat"}));
  EXPECT_EQ(start(), QStringList());
  write("ALB2", "locked");
  EXPECT_EQ(start(), QStringList("ALB2.dat"));
  EXPECT_EQ(start(), QStringList("ALB2.dat")) << "nobody knows yet whether it is sound";
  write("ALB2", "damaged");
  EXPECT_EQ(start(), QStringList("ALB2.dat"));
  EXPECT_EQ(TProjectXmlHelper().GetRepairState(projects + "ALB2.prj"), prsAllBackupsDamaged);
  EXPECT_EQ(TProjectXmlHelper().GetRepairState(projects + "ALB1.prj"), prsOk);
  TContext<IPageDocumentFactory>::SetInstance(nullptr);
}

TEST_F(FirstShowing, EndsTheStartWithAWordWhenTheDataCannotBeUsed) {
  const QString told =
      "Stammdaten konnten nicht eingelesen werden.\rBitte wenden Sie sich an unseren Kundendienst.";
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"a file without its contents",
       [] {
         Variables::xmlSpecifications->Root().Child("products").Clear();
         WriteResource("Specifications.xml", "<specifications/>");
       }},
      {"a catalogue that cannot be read",
       [] {
         TContext<IXmlDelayedLoader>::SetInstance(
             std::make_shared<TAppConfiguration>(std::vector<TStartStep>()));
       }},
  };
  for (const auto& [name, damage] : cases) {
    SCOPED_TRACE(name);
    damage();
    User->Told.clear();
    EXPECT_THROW(Open(), EAbortShow);
    EXPECT_EQ(User->Told, QStringList(told));
    WriteResource("Specifications.xml", ReadFile("portal/Specifications.xml"));
  }
}

TEST_F(FirstShowing, TheWindowKeepsItsStateWhileSomethingLaysItselfOut) {
  TfrmMain& window = Open();
  for (const Qt::WindowState kept : {Qt::WindowNoState, Qt::WindowMaximized}) {
    window.setWindowState(kept);
    const TFormResizeLock outer;
    { const TFormResizeLock inner; }
    EXPECT_FALSE(CanFormResize());
    for (const Qt::WindowState wanted : {Qt::WindowMinimized, Qt::WindowMaximized, Qt::WindowNoState}) {
      window.windowHandle()->setWindowStates(wanted);  // as the desktop does it
      ProcessMessages();
      EXPECT_EQ(window.windowState(), kept) << wanted;
    }
  }
  EXPECT_TRUE(CanFormResize());
}

TEST_F(FirstShowing, AMalformedFileWithoutABackupIsNamed) {
  WriteResource("Defaults.xml", "<torn");
  WriteResource("Portal.xml", "<torn");
  Variables::SetSettings();
  EXPECT_THROW(TfrmMain(), EAbortShow);
  EXPECT_GE(Log.Count("Portal.xml is empty."), 1);
  EXPECT_EQ(User->Told.size(), 1);

  CopyFileTo("portal/Portal.xml", ResourcesFolder() + "Portal.xml");
  Variables::SetSettings();
  EXPECT_TRUE(Open().isVisible());  // the program can do without its defaults
}
