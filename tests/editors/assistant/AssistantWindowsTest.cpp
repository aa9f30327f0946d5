#include "document/text/dtpTextBaseShape.h"
#include "editors/assistant/AssistantModule.h"
#include "editors/assistant/ColorSwatches.h"
#include "editors/assistant/FrmBookAssistant.h"
#include "editors/assistant/FrmCloseAssistant.h"
#include "editors/assistant/SampleRow.h"
#include "editors/assistant/fraAutoImageDistribution.h"
#include "editors/assistant/fraSelectProjectImages.h"
#include "editors/assistant/frmSelectAssistantType.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/frame/frmCreativeEditor.h"
#include "operations/photolist/PhotoList.h"
#include "operations/photolist/fraFileSelection.h"
#include "operations/photolist/fraProjectImages.h"
#include "platform/controls/Picture.h"
#include "platform/forms/MainWindow.h"
#include "platform/images/Png.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/EditorParams.h"
#include "shell/modules/IPhotoChoice.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"
#include "support/AssistantBook.h"
#include "support/Environment.h"
#include "support/FullDisk.h"
#include "support/Hand.h"
#include "support/Shots.h"
#include "support/StandInMainForm.h"
#include "support/UserErrorOf.h"
#include "support/WaitUntil.h"

#include <QDirIterator>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>
#include <QSlider>
#include <QTest>
#include <QThreadPool>
#include <QToolButton>
#include <QWheelEvent>

namespace {

class AssistantWindows : public testing::Test, public TAssistantBook {
 protected:
  using TWizard = TFrmBookAssistant;

  /// Real progress windows, but messages are kept.
  struct TServices : TUIServices {
    void ShowInfoMessageHtm(const QString& html) override {
      if (Fails) throw std::runtime_error("no window");
      Told << html;
    }
    bool Fails = false;
    QStringList Told;
  };

  AssistantWindows() {
    MainApp.SetUIServices(Services);
    Parts.Settings().SetPoolPath(PhotoFolder);
    TMvpRegistry registry;
    registry.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TStandInMainForm>()));
    RegisterCreativeEditorModule(registry);
    RegisterAssistantModule(registry);
    for (int index = 0; index < registry.GetCount(); ++index)
      Parts.Controller->AddModule(*registry.GetItems(index));
    MainWindow()->show();
  }
  void TearDown() override {
    EXPECT_FALSE(Parts.Controller->IsActionActive(BookAssistantAction));
    if (frmCreativeEditor) Parts.Controller->Back();
    DestroyReleased();
    QThreadPool::globalInstance()->waitForDone();
  }

  static TBookAssistantResult StartBook() { return TBookAssistant().Run(*DefaultProject("ALB000021")); }
  static void ChooseTheAssistant() {
    WhenShown<TfrmSelectAssistantType>([](auto& choice) { choice.btnAutomatedAssistant->click(); });
  }
  static void Answer(TModalResult result, const QString& shot = {}) {
    WhenShown<TFrmCloseAssistant>([=](TFrmCloseAssistant& question) {
      if (!shot.isEmpty()) SaveShot(question, shot);
      QTest::keyClick(question.focusWidget() ? question.focusWidget() : &question, Qt::Key_Return);
      EXPECT_TRUE(question.isVisible()) << "an impatient Enter is no answer";
      question.SetModalResult(result);
    });
  }
  static void Add(TWizard& wizard, const QStringList& files) {
    wizard.SelectImagesPage().fraProjectImages->AddNewImages(files);
  }
  /// What a logout would cost.
  bool HasChosenPhotos() const {
    return dynamic_cast<IPhotoChoice&>(*Parts.Controller->GetActiveModule()).HasChosenPhotos();
  }
  static void WaitForSamples(const TfraAutoImageDistribution& page) {
    for (int round = 0; round < 2; ++round) {
      QThreadPool::globalInstance()->waitForDone();
      ProcessMessages();
    }
    EXPECT_FALSE(page.pnlTemplatePreview->Samples().empty());
  }
  QString WritePng(const QString& name) const {
    WriteFileSafely(PhotoFolder + name, EncodePng(PhotoLike(60, 40)));
    return PhotoFolder + name;
  }

  /// A book of the first twelve photos, open in the editor.
  void OpenBook() {
    Begin(*DefaultProject("ALB000021"));
    Import(Journey.first(12));
    Choose(1);
    MakeBook();
    Parts.Controller->ExecuteOnTop("CREATIVEEDITOR", FileNameParam(Model.GetPrjFilename()));
    frmCreativeEditor->Context().SaveDocument();
  }
  /// Takes the first photo out, and brings the rest of the journey in.
  void ChangePhotos(TWizard& wizard) const {
    wizard.SelectImagesPage().fraProjectImages->RemoveImages(
        {Model.GetImagePool()->GetAllImages()[0]->GetId()});
    Add(wizard, Journey.mid(12));
    wizard.btnForward->click();
  }
  /// The user error that it ends with, or 0.
  static int PressAssistantButton() {
    return UserErrorOf([] {
      const TCallScope scope;
      frmCreativeEditor->findChild<QAbstractButton*>("btnAssistant")->click();
    });
  }
  /// But for what is painted anew, and the backups.
  QMap<QString, QByteArray> ProjectFiles() const {
    QMap<QString, QByteArray> files;
    for (QDirIterator entry(ProjectsFolder, QDir::Files, QDirIterator::Subdirectories); entry.hasNext();)
      if (const QString file = entry.next(); !file.contains("/Previews/") && !file.contains("/Backup/"))
        files[file] = ReadFile(file);
    return files;
  }
  bool IsProjectsFolderEmpty() const { return QDir(ProjectsFolder).isEmpty(); }

  const TEnvironment Home{"HOME", Folder.path()};
  const std::shared_ptr<TServices> Services = std::make_shared<TServices>();
  const QStringList Journey = WriteJourney(PhotoFolder, 60);
};

TEST_F(AssistantWindows, ANewBookOpensInTheEditorAtThePriceThatWasShown) {
  QString price;
  WhenShown<TfrmSelectAssistantType>([](TfrmSelectAssistantType& choice) {
    SaveShot(choice, "assistant-choice");
    choice.btnAutomatedAssistant->click();
  });
  WhenShown<TWizard>([&](TWizard& wizard) {
    EXPECT_FALSE(wizard.btnForward->isEnabled());
    Add(wizard, {WritePng("<b>Karte.png"), WritePng("2.png"), WritePng("3.png"), WritePng("4.png")});
    wizard.btnForward->click();
    EXPECT_TRUE(Services->Told.value(0).contains("nur Bilder im Dateiformat PNG"));
    Add(wizard, Journey);
    EXPECT_TRUE(
        WaitUntil([&] { return wizard.SelectImagesPage().fraFileSelection->vrtShellList->Count() >= 60; }));
    SaveShot(wizard, "assistant-photos");
    EXPECT_FALSE(wizard.lblPrice->isVisible());
    wizard.btnForward->click();
    EXPECT_TRUE(Services->Told.value(1).contains(
        "<ul><li>&lt;b&gt;Karte.png</li><li>2.png</li><li>3.png</li><li>...</li></ul>"));

    TfraAutoImageDistribution& page = wizard.DistributionPage();
    EXPECT_EQ(page.lblImgCount->text(), "60");
    EXPECT_FALSE(page.pnlPageSelection->isVisible());
    page.trbAvgImages->setValue(0);
    EXPECT_EQ(page.lblPageCount->text(), "60");
    EXPECT_FALSE(page.btnAvgImgMinus->isEnabled());
    page.btnAvgImgPlus->click();
    page.btnAvgImgPlus->click();
    QWheelEvent wheel({9, 9}, page.trbAvgImages->mapToGlobal(QPointF(9, 9)), {}, {0, -120}, {}, {},
                      Qt::NoScrollPhase, false);
    QApplication::sendEvent(page.trbAvgImages, &wheel);
    EXPECT_EQ(page.lblAvgImg->text(), "ca. 4 Bilder pro Doppelseite");
    EXPECT_EQ(page.lblPageCount->text(), "30");
    page.pnlColorSchemes->Swatches[2]->click();
    EXPECT_TRUE(page.pnlColorSchemes->imgSelectedColorBright->isVisible());
    page.pnlColorSchemes->Swatches[1]->click();
    EXPECT_FALSE(page.pnlColorSchemes->imgSelectedColorBright->isVisible());
    WaitForSamples(page);
    SaveShot(wizard, "assistant-layout");
    EXPECT_EQ(wizard.size(), MainWindow()->size());
    wizard.resize(1900, 1000);
    ProcessMessages();
    SaveShot(wizard, "assistant-layout-large");

    // The choices outlast a look back at the photos, and a double click goes on by one step.
    wizard.btnBackward->click();
    ProcessMessages();
    const QPoint place = wizard.btnForward->mapTo(&wizard, wizard.btnForward->rect().center());
    Hand::Point(wizard, place);
    for (int click = 0; click < 2; ++click) {
      Hand::Click(wizard, place);
      for (int round = 0; round < 4; ++round) ProcessMessages();  // the next step is there
    }
    EXPECT_TRUE(wizard.isVisible());
    EXPECT_EQ(wizard.DistributionPage().trbAvgImages->value(), 4);
    price = wizard.lblPrice->text();
    wizard.btnForward->click();
  });
  EXPECT_EQ(StartBook(), barCreativeEditor);
  ASSERT_TRUE(frmCreativeEditor);
  EXPECT_EQ(frmCreativeEditor->Context().Document.GetPageCount(), 16);
  EXPECT_EQ(frmCreativeEditor->findChild<QLabel*>("lblPreis")->text(), price + '*');
  EXPECT_EQ(CreativeEditorTools::FindShapeByName("BACKGROUND", frmCreativeEditor->Context().Page())->Hint(),
            "$00523F1F");
}

TEST_F(AssistantWindows, WhoeverLeavesANewBookLeavesNothingBehind) {
  WhenShown<TfrmSelectAssistantType>([](auto& choice) { choice.close(); });
  EXPECT_EQ(StartBook(), barAborted);
  EXPECT_TRUE(IsProjectsFolderEmpty());

  WhenShown<TfrmSelectAssistantType>([](auto& choice) { choice.btnNoAssistant->click(); });
  EXPECT_EQ(StartBook(), barGotoPool);
  EXPECT_TRUE(IsProjectsFolderEmpty());

  ChooseTheAssistant();
  WhenShown<TWizard>([&](TWizard& wizard) {
    Add(wizard, Journey.first(1));
    wizard.btnForward->click();
    EXPECT_EQ(wizard.DistributionPage().lblImagesPart2->text(), "Bild\nausgewählt");
    for (const TModalResult answer : {mrNo, mrCancel, mrYes}) {
      EXPECT_TRUE(wizard.isVisible());
      Answer(answer, "assistant-close");
      wizard.close();
    }
  });
  EXPECT_EQ(StartBook(), barAborted);
  EXPECT_TRUE(IsProjectsFolderEmpty());
  EXPECT_TRUE(Parts.Controller->GetMainModule()->GetMainPanelVisible());
}

TEST_F(AssistantWindows, WhoDesignsTheBookHimselfAfterAllHasThePhotosThatHeHasChosen) {
  ChooseTheAssistant();
  WhenShown<TWizard>([&](TWizard& wizard) {
    Add(wizard, Journey.first(3));
    wizard.btnBackward->click();
  });
  WhenShown<TfrmSelectAssistantType>([](auto& choice) { choice.btnNoAssistant->click(); });
  ASSERT_EQ(StartBook(), barCreativeEditor);
  EXPECT_EQ(frmCreativeEditor->findChild<TThumbnailList*>("vrtPool")->Count(), 3);
}

TEST_F(AssistantWindows, ChosenPhotosAreKnownInEachStep) {
  WhenShown<TfrmSelectAssistantType>([this](auto& choice) {
    EXPECT_FALSE(HasChosenPhotos());
    choice.btnAutomatedAssistant->click();
  });
  WhenShown<TWizard>([this](TWizard& wizard) {
    EXPECT_FALSE(HasChosenPhotos());
    Add(wizard, Journey.first(2));
    EXPECT_TRUE(HasChosenPhotos());
    wizard.btnForward->click();
    EXPECT_TRUE(HasChosenPhotos());
    wizard.btnBackward->click();
    wizard.btnBackward->click();
  });
  WhenShown<TfrmSelectAssistantType>([this](auto& choice) {
    EXPECT_TRUE(HasChosenPhotos());
    Answer(mrNo);
    choice.close();
  });
  WhenShown<TWizard>([this](TWizard& wizard) {
    EXPECT_TRUE(HasChosenPhotos()) << "who closes the first step goes on with his photos";
    wizard.btnBackward->click();
  });
  WhenShown<TfrmSelectAssistantType>([](auto& choice) {
    Answer(mrYes);
    choice.close();
  });
  EXPECT_EQ(StartBook(), barAborted);
}

TEST_F(AssistantWindows, ATrialWithFewPhotosDecidesNothingForTheNextBook) {
  const auto lookAt = [this](int photos,
                             const std::function<void(TWizard&, TfraAutoImageDistribution&)>& look) {
    ChooseTheAssistant();
    WhenShown<TWizard>([&](TWizard& wizard) {
      Add(wizard, Journey.first(photos));
      wizard.btnForward->click();
      look(wizard, wizard.DistributionPage());
      Answer(mrYes);
      wizard.close();
    });
    EXPECT_EQ(StartBook(), barAborted);
  };
  lookAt(3, [](auto&, auto& page) { EXPECT_EQ(page.trbAvgImages->value(), 1); });
  lookAt(3, [&](TWizard& wizard, auto&) {
    wizard.btnBackward->click();
    Add(wizard, Journey.mid(3, 37));
    wizard.btnForward->click();
    EXPECT_EQ(wizard.DistributionPage().trbAvgImages->value(), 2);
    EXPECT_EQ(wizard.DistributionPage().lblPageCount->text(), "40");
    wizard.DistributionPage().btnAvgImgPlus->click();
  });
  lookAt(3, [](auto&, auto& page) { EXPECT_EQ(page.trbAvgImages->value(), 1); });
  lookAt(40, [](auto&, auto& page) { EXPECT_EQ(page.trbAvgImages->value(), 3) << "his own number"; });
}

TEST_F(AssistantWindows, ANewBookThatCannotBeWrittenLeavesNothingBehind) {
  std::optional<TFullDisk> full;
  ChooseTheAssistant();
  WhenShown<TWizard>([&](TWizard& wizard) {
    Add(wizard, Journey.first(20));
    wizard.btnForward->click();
    full.emplace(2000);
    wizard.btnForward->click();
  });
  EXPECT_EQ(UserErrorOf(StartBook), 37);
  EXPECT_TRUE(IsProjectsFolderEmpty());
}

TEST_F(AssistantWindows, EachFailureReachesTheCustomerUnderItsNumber) {
  ChooseTheAssistant();
  WhenShown<TWizard>([&](TWizard& wizard) {
    Add(wizard, {Journey[0], WritePng("Karte.png")});
    Services->Fails = true;
    EXPECT_EQ(UserErrorOf([&] { wizard.btnForward->click(); }), 43);
    TfraAutoImageDistribution& page = wizard.DistributionPage();
    EXPECT_EQ(UserErrorOf([&] { emit page.PageSelectionChanged(apsUnknown); }), 41);
    EXPECT_EQ(UserErrorOf([&] { emit page.AverageChanged(2); }), 39);
    WaitForSamples(page);
    EXPECT_EQ(UserErrorOf([&] { emit page.ColorSchemeChosen(4711); }), 40);
    Answer(mrYes);
    wizard.close();
  });
  EXPECT_EQ(StartBook(), barAborted);

  RemoveFile(ResourcesFolder() + "KeyAccount/STEP3ACTIVE.png");
  ChooseTheAssistant();
  EXPECT_EQ(UserErrorOf(StartBook), 51);
  EXPECT_TRUE(IsProjectsFolderEmpty());
  EXPECT_EQ(
      UserErrorOf([this] { Parts.Controller->ExecuteOnTop(BookAssistantAction, FileNameParam("no.prj")); }),
      52);
}

TEST_F(AssistantWindows, DesignedPagesBringTheChoiceToKeepThem) {
  WhenShown<TWizard>([&](TWizard& wizard) {
    Add(wizard, Journey.first(58));
    wizard.btnForward->click();
    TfraAutoImageDistribution& page = wizard.DistributionPage();
    EXPECT_TRUE(page.pnlPageSelection->isVisible() && page.rbtAllPages->isChecked());
    EXPECT_EQ(page.lblMaxAvgImg->text(), "Max. 5 Bilder");
    page.rbtUndesignedPages->click();
    // Of sixty photos two are distributed already.
    EXPECT_EQ(page.lblMaxAvgImg->text(), "Max. 4 Bilder");
    WaitForSamples(page);
    SaveShot(wizard, "assistant-designed-pages");
    Answer(mrYes);
    wizard.close();
  });
  const auto project = DefaultProject("ALB000021");
  TProjectImage image;
  QStringList ids = {"A", "B"};
  for (const QString& id : ids) {
    image.SetDuplicateFilename(id + ".JPG");
    project->AddImage(image);
  }
  Parts.Controller->ExecuteOnTop(
      BookAssistantAction, ArticleSelectionParam(*project, ids, {1}, std::nullopt, batAutomatedAssistant));
}

TEST_F(AssistantWindows, AnOpenBookIsDesignedAnewOnlyWithConsent) {
  OpenBook();
  const QString removed = Model.GetImagePool()->GetAllImages()[0]->GetDuplicateFilename();
  const auto title = [] {
    return dynamic_cast<TdtpTextBaseShape*>(CreativeEditorTools::FindShapeByName(
        "COVERTITLEMASTER", *frmCreativeEditor->Context().Document.GetLoadedPages(0)));
  };
  title()->SetText("Noch nicht gespeichert");
  QString price;
  WhenShown<TWizard>([&](TWizard& wizard) {
    ChangePhotos(wizard);
    wizard.DistributionPage().trbAvgImages->setValue(3);
    price = wizard.lblPrice->text();
    for (const TModalResult answer : {mrYes, mrAbort, mrCancel, mrNo}) {
      EXPECT_TRUE(wizard.isVisible() && FileExists(removed));
      Answer(answer, "assistant-redesign");
      wizard.btnForward->click();
    }
  });
  EXPECT_EQ(PressAssistantButton(), 0);
  const std::vector<QStringList> pages = PhotosOnPages(Model.GetPrjFilename());
  ASSERT_EQ(pages.size(), 21U);
  QStringList inside;
  for (size_t index = 1; index < pages.size(); ++index) inside += pages[index];
  EXPECT_EQ(inside, Journey.mid(1));
  EXPECT_FALSE(FileExists(removed));
  EXPECT_EQ(title()->Text(), "Noch nicht gespeichert");
  EXPECT_EQ(frmCreativeEditor->findChild<QLabel*>("lblPreis")->text(), price + '*');
}

TEST_F(AssistantWindows, AnOpenBookIsAsItWasAfterCancelling) {
  OpenBook();
  const auto before = ProjectFiles();
  WhenShown<TWizard>([&](TWizard& wizard) {
    EXPECT_FALSE(HasChosenPhotos()) << "those of the book are stored";
    ChangePhotos(wizard);
    EXPECT_TRUE(HasChosenPhotos());
    wizard.btnBackward->click();
    wizard.btnBackward->click();
  });
  EXPECT_EQ(PressAssistantButton(), 0);
  EXPECT_TRUE(ProjectFiles() == before);
  EXPECT_TRUE(frmCreativeEditor->findChild<QAbstractButton*>("btnAssistant")->isVisible());
}

TEST_F(AssistantWindows, AnOpenBookIsAsItWasAfterAFailure) {
  OpenBook();
  const auto before = ProjectFiles();
  // The first is too little for the project's file, the second for the editor's saving of the document.
  const QString file = Model.GetPrjFilename();
  for (const auto& [room, code] :
       {std::pair{before[file].size() + 200, 37}, {before[ProjectPaths::DatFileOf(file)].size() + 200, 38}}) {
    std::optional<TFullDisk> full;
    WhenShown<TWizard>([&, room = room](TWizard& wizard) {
      ChangePhotos(wizard);
      full.emplace(room);
      Answer(mrNo);
      wizard.btnForward->click();
    });
    EXPECT_EQ(PressAssistantButton(), code);
    full.reset();
    EXPECT_EQ(ProjectFiles().keys(), before.keys());
    EXPECT_TRUE(ProjectFiles() == before);
    EXPECT_EQ(frmCreativeEditor->Context().Document.GetPageCount(), 13);
  }
}

}  // namespace
