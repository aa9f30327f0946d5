#include "MainWindowFixture.h"
#include "document/tools/PageDocument.h"
#include "home/designselection/fraDesignSelectionFrame.h"
#include "home/window/SavedProjectOpening.h"
#include "platform/web/BrowserPane.h"
#include "projects/files/EditorParams.h"
#include "shell/state/FoundationSteps.h"
#include "support/HttpServer.h"
#include "support/RecordingLogger.h"
#include "support/TestShop.h"
#include "support/WaitUntil.h"

#include <QSignalSpy>

namespace {

class DesignSelection : public TMainWindowFixture {
 protected:
  /// Notes what the editor and the price list would be opened with.
  struct TController : TApplicationController {
    void ExecuteOnTop(const QString& name, const TActionParam& param) override {
      const auto* design = dynamic_cast<ICalendarDesignAndFilenameParam*>(param.get());
      if (design) File = design->GetFilename();
      Opened << (design ? QString("%1 %2").arg(Variables::Select.Article).arg(design->GetDesignId()) : name);
    }
    QStringList Opened;
    QString File;
  };
  /// Keeps the bold beginning of each message.
  struct TCustomer : TUser {
    void ShowInfoMessageHtm(const QString& html) override { Told << html.mid(3).section("</b>", 0, 0); }
    TConfirmationType GetUserConfirmationHtm(const QString& html, const QStringList&) override {
      if (OnQuestion) OnQuestion();
      return GetUserConfirmation(html.mid(3).section("</b>", 0, 0));
    }
    std::function<void()> OnQuestion;
  };

  DesignSelection() {
    RegisterDocumentClasses();
    FoundationSteps::Services(Slots);
    TProductConfiguration().Init();
    Slots.Store<IPageDocumentFactory>(std::make_shared<TPageDocumentFactory>());
    MainApp.SetController(Parts.Controller = Controller);
    MainApp.SetUIServices(Customer);
  }
  ~DesignSelection() override { Controller = nullptr; }

  static TfraDesignSelectionFrame* Frame() {
    for (auto* frame : MainWindow()->findChildren<TfraDesignSelectionFrame*>())
      if (frame->isVisible()) return frame;
    return nullptr;
  }
  static void Start(const QString& article) {
    auto& window = static_cast<TfrmMain&>(*MainWindow());
    window.ExecuteActionLink("SELECTPRODUCT;KALEND");
    window.ExecuteActionLink("SELECTARTICLE;CAL;" + article);
  }
  static bool PageHasLoaded() {
    if (!Frame()) return false;
    QSignalSpy finished(Frame()->wbDesignSelection, &TBrowserPane::NavigationFinished);
    return finished.wait(30000) && finished.first().last().toBool();
  }
  bool EditorOpens() {
    return WaitUntil([this] { return !Controller->Opened.isEmpty(); });
  }
  void ChooseByAddress(const QString& query) {
    Frame()->Navigate(Shop->Address("/design/design-chosen" + query));
  }
  qsizetype ProjectCount() const { return ListFiles(Folder.path(), "*.prj").size(); }
  QString Heading() {
    auto& title = Control<QLabel>("CATEGORIESTITLE");
    return (title.isVisible() ? title : Control<QLabel>("CATEGORIESPRODUCT")).text();
  }

  TTestShop Shop;
  TServiceSlots Slots;
  std::shared_ptr<TController> Controller = std::make_shared<TController>();
  const std::shared_ptr<TCustomer> Customer = std::make_shared<TCustomer>();
};

TEST_F(DesignSelection, ACardIsChosenByKeyboardAndOpensANewCalendar) {
  TfrmMain& window = Open();
  for (const char* article : {"CAL000003", "CAL000001", "CAL000002"}) {
    Events->Added.clear();
    Start(article);
    ASSERT_TRUE(PageHasLoaded());
    EXPECT_EQ(Frame()->geometry(), Control<QWidget>("ARTICLESSELECTOR").geometry());
    EXPECT_EQ(Heading(), "Wählen Sie Ihr gewünschtes Design");
    QTest::qWait(200);
    SaveShot(window, QString("design-selection-") + article);
  }
  EXPECT_TRUE(Events->Added.contains("startscreen.designSelection.end"));
  EXPECT_EQ(Events->Added.last(),
            "startscreen.designSelection.start|IE version=" + BrowserVersion() + "|New project=True");
  EXPECT_EQ(ProjectCount(), 0);

  QTest::mouseClick(Frame()->lblHint, Qt::LeftButton);
  EXPECT_EQ(std::exchange(Controller->Opened, {}), QStringList("PRICELIST"));
  window.resize(1920, 1040);
  QTest::qWait(200);
  EXPECT_EQ(Frame()->geometry(), Control<QWidget>("ARTICLESSELECTOR").geometry());
  SaveShot(window, "design-selection-large");

  Frame()->wbDesignSelection->setFocus();
  QWidget* page = window.focusWidget();
  ASSERT_TRUE(Frame()->wbDesignSelection->isAncestorOf(page));
  for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Return}) QTest::keyClick(page, key);
  ASSERT_TRUE(EditorOpens());
  EXPECT_EQ(Controller->Opened, QStringList("CAL000002 202"));
  EXPECT_TRUE(ReadFile(Controller->File).contains("CAL000002"));
  EXPECT_EQ(ProjectCount(), 1);
  EXPECT_FALSE(Frame());
  EXPECT_TRUE(Control<QWidget>("ARTICLESSELECTOR").isEnabled());
}

TEST_F(DesignSelection, TwoNavigationsOpenOneEditorAndAnIdThatIsNoNumberNone) {
  Open();
  Start("CAL000001");
  ChooseByAddress("?designId=eins");
  ProcessMessages();
  EXPECT_EQ(Customer->Told,
            QStringList("Das Design für Ihren Kalender kann aktuell nicht heruntergeladen werden."));
  EXPECT_FALSE(Frame());
  EXPECT_EQ(Heading(), "Kalender");
  EXPECT_EQ(ProjectCount(), 0);

  Start("CAL000001");
  ChooseByAddress("?designId=103#oben");
  ChooseByAddress("?designId=103");
  ProcessMessages();
  EXPECT_EQ(Controller->Opened, QStringList("CAL000001 103"));
  EXPECT_EQ(ProjectCount(), 1);
}

TEST_F(DesignSelection, ASavedProjectKeepsItsFileWhateverIsLookedAtMeanwhile) {
  TfrmMain& window = Open();
  Start("CAL000003");
  ChooseByAddress("?designId=301");
  ASSERT_TRUE(EditorOpens());
  const QString file = Controller->File;
  const std::function<void()> roads[] = {[&] { Controller->GoToDesignSelection(nullptr, file); },
                                         [&] {
                                           Variables::Project.FileName = file;
                                           OpenSavedProject(window, file);
                                         }};
  for (const auto& road : roads) {
    Controller->Opened.clear();
    Variables::ClearProject();
    Variables::DefaultSelect();
    road();
    ASSERT_TRUE(Frame());
    EXPECT_TRUE(Frame()->wbDesignSelection->Address().query().startsWith("produkt=KA-TI-GLO&"));
    EXPECT_TRUE(Events->Added.last().endsWith("New project=False"));
    EXPECT_EQ(Heading(), "Wählen Sie Ihr gewünschtes Design");
    Variables::ClearProject();
    Variables::DefaultSelect();
    ChooseByAddress("?designId=304");
    ASSERT_TRUE(EditorOpens());
    EXPECT_EQ(Controller->Opened, QStringList("CAL000003 304"));
    EXPECT_EQ(Controller->File, file);
    EXPECT_EQ(ProjectCount(), 1);
  }
}

TEST_F(DesignSelection, APageThatFailsLeadsToTheFirstDesign) {
  Open();
  THttpServer broken;
  broken.Serve("/", {500, "<html><body>Kaputt</body></html>", {{"Content-Type", "text/html"}}});
  for (const QString& address : {broken.Address(), Shop->Address("/design/design-chosen?id=3")}) {
    Controller->Opened.clear();
    Events->Added.clear();
    Start("CAL000002");
    Frame()->Navigate(address);
    ASSERT_TRUE(EditorOpens()) << address.toStdString();
    EXPECT_EQ(Controller->Opened, QStringList("CAL000002 201"));
    EXPECT_EQ(Events->Added.filter("startscreen.designSelectionError").size(), 1);
  }
  EXPECT_EQ(Customer->Told + Customer->Asked, QStringList());
}

TEST_F(DesignSelection, AnArticleWithoutDesignsOpensNothing) {
  Open().ExecuteActionLink("SELECTPRODUCT;KALEND");
  TContext<IDesignSelection>::GetInstance()->ShowDesignSelection("KA-A0", true);
  ASSERT_TRUE(WaitUntil([this] { return !Customer->Told.isEmpty(); }));
  EXPECT_EQ(Customer->Told,
            QStringList("Die Designs für Ihren Kalender können aktuell nicht heruntergeladen werden."));
  EXPECT_EQ(Controller->Opened, QStringList());
  EXPECT_EQ(Heading(), "Kalender");
  EXPECT_EQ(ProjectCount(), 0);
}

TEST_F(DesignSelection, AChoiceThatArrivesUnderADialogOpensNothing) {
  const TRecordingLog log;
  Open();
  Start("CAL000001");
  ASSERT_TRUE(PageHasLoaded());
  TForm dialog(MainWindow());
  dialog.setModal(true);
  dialog.show();
  ChooseByAddress("?designId=101");
  ASSERT_TRUE(WaitUntil([&] { return log.Count("FDesignSelectionparams is assigned") > 0; }));
  EXPECT_EQ(Controller->Opened, QStringList());
  EXPECT_EQ(ProjectCount(), 0);
  EXPECT_TRUE(Frame());
}

TEST_F(DesignSelection, WithoutTheShopTheCustomerMayTryAgainOrGiveUp) {
  Open();
  Shop.Stop();
  Customer->Answers = {ctNo, ctAbort};
  Start("CAL000001");
  ASSERT_TRUE(WaitUntil([] { return !Frame(); }));
  EXPECT_EQ(Customer->Asked, QStringList(2, "Sie sind nicht mit dem Internet verbunden."));
  EXPECT_EQ(Heading(), "Kalender");

  Customer->Answers = {ctNo};
  Customer->OnQuestion = [this] { Shop.Restart(); };
  Start("CAL000001");
  EXPECT_FALSE(PageHasLoaded());
  EXPECT_TRUE(PageHasLoaded());
  EXPECT_EQ(Customer->Asked.size(), 3);
  EXPECT_EQ(Controller->Opened, QStringList());
}

}  // namespace
