#include "editors/creative/content/Ornaments.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/content/PageTemplates.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/MarginStrips.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/dialogs/PriceText.h"
#include "editors/creative/extras/OptionsFrames.h"
#include "editors/creative/extras/QrCodeShapes.h"
#include "editors/creative/extras/frmCreativeEditorOptions.h"
#include "editors/creative/frame/AssistantButton.h"
#include "editors/creative/frame/frmCreativeEditor.h"
#include "editors/creative/lookdialogs/ScopeDialogs.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "editors/creative/preview/PageStripList.h"
#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"
#include "editors/creative/questions/AdditivesDialog.h"
#include "editors/creative/questions/DescriptionDialog.h"
#include "editors/creative/questions/ProjectGaps.h"
#include "operations/pages/DragDropHints.h"
#include "operations/photolist/PhotoList.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/forms/Guards.h"
#include "platform/forms/MainWindow.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/MessagePages.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/skin/DesignTools.h"
#include "support/ExamplePhotos.h"
#include "support/FullDisk.h"
#include "support/KeptMessages.h"
#include "support/Shots.h"
#include "support/StandInModule.h"
#include "support/WaitUntil.h"
#include "support/WayToBasketFixture.h"

#include <QBuffer>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMimeData>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QRegularExpression>
#include <QScrollArea>
#include <QScrollBar>
#include <QTest>
#include <QToolButton>

#include <random>
#include <set>

namespace {

class EditorWindow : public TWayToBasketFixture {
 protected:
  EditorWindow() {
    PortalTools::DisableMessage("spineadjustment");
    TMvpRegistry registry;
    RegisterCreativeEditorModule(registry);
    AddModules(registry);
    for (const char* neighbour : {"CROSSSELLING", "SHOPPINGBASKET"})
      AddStandInModule(*Parts.Controller, neighbour, [this, neighbour](const TActionParam& param) {
        Visited << neighbour;
        if (const auto offer = std::dynamic_pointer_cast<IModalResultParam>(param))
          offer->SetModalResult(OfferResult);
        Parts.Controller->Back();
      });
    MainWindow()->show();
  }
  void TearDown() override {
    if (frmCreativeEditor) Parts.Controller->Back();
    DestroyReleased();
  }

  void OpenFile(const QString& file) {
    Parts.Controller->ExecuteOnTop("CREATIVEEDITOR", FileNameParam(file));
    ProcessMessages();
  }
  static TEditorContext& Context() { return frmCreativeEditor->Context(); }
  template <class T = QAbstractButton>
  static T& Control(const char* name) {
    return *frmCreativeEditor->findChild<T*>(name);
  }
  static void Click(const char* name) {
    const TCallScope scope;
    Control(name).click();
  }
  static void Shot(const QString& name) {
    ProcessMessages();
    ProcessMessages();
    SaveShot(*MainWindow(), name);
  }
  static void TryDesign() {
    Click("btnDesigns");
    auto& designs = Control<TThumbnailList>("vrtCreativeTemplates");
    designs.SelectOnly(1);
    QTest::keyClick(&designs, Qt::Key_Return);
    EXPECT_TRUE(IsPageLockedByDesign(Context()));
  }
  static void OrderDespiteGaps(const QString& price) {
    WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { question.Buttons.btnNo->click(); });
    WhenShown<TfrmCreativeEditorPreviewAdv>([price](TfrmCreativeEditorPreviewAdv& preview) {
      EXPECT_EQ(preview.lblPreis->text(), price);
      preview.btnForward->click();
    });
  }

  QStringList Visited;  ///< the other modules that the editor has led to
  TModalResult OfferResult = mrOk;
};

TEST_F(EditorWindow, ACardIsDecoratedFromItsSheets) {
  OpenFile(NewProject("CRD000001"));
  for (const auto& [tab, name] : {std::pair{"btnTemplates", "vrtTemplates"},
                                  {"btnBackgrounds", "vrtBackgrounds"},
                                  {"btnCliparts", "vrtCliparts"},
                                  {"btnMasks", "vrtMasks"},
                                  {"btnDesigns", "vrtCreativeTemplates"}}) {
    Click(tab);
    auto& list = Control<TThumbnailList>(name);
    ASSERT_TRUE(list.isVisible() && list.isEnabled()) << name;
    EXPECT_FALSE(list.HasLastTile()) << name << ": the sample shop hides the buttons that do the same";
    EXPECT_TRUE(WaitUntil([&] { return list.Loader().Files().size() >= 4; }));
    if (list.objectName() != "vrtMasks") {
      const TPageSnapshot before(Context().Page());
      list.SelectOnly(list.ItemAt({50, 50}));
      QTest::keyClick(&list, Qt::Key_Return);
      EXPECT_FALSE(TPageSnapshot(Context().Page()) == before) << name;
    }
    Shot(QString("editor-") + name);
  }
  EXPECT_FALSE(Control("btnBackgrounds").isEnabled() || Control("btnImageBox").isEnabled());
  EXPECT_FALSE(Control("btnCreativeTemplateLoad").isVisible());
  Click("btnDesignDelete");
  EXPECT_TRUE(Control("btnBackgrounds").isEnabled() && Control("btnImageBox").isEnabled());
  EXPECT_TRUE(Context().acFileSaveExecute());
}

TEST_F(EditorWindow, ASheetThatWasSeenOnceHasItsPicturesAtOnceTheNextTime) {
  const QString file = NewProject("CRD000001");
  const auto showMasks = [&] {
    OpenFile(file);
    Click("btnMasks");
    return &Control<TThumbnailList>("vrtMasks");
  };
  TThumbnailList* list = showMasks();
  const QString first = list->Item(0).FileName;
  EXPECT_FALSE(list->Loader().Find(first));
  ASSERT_TRUE(WaitUntil([&] { return list->Loader().Find(first) != nullptr; }));
  Parts.Controller->Back();
  DestroyReleased();

  list = showMasks();
  ASSERT_TRUE(list->Loader().Find(first));
  EXPECT_FALSE(list->Loader().Find(first)->Picture.isNull());
}

TEST_F(EditorWindow, ABooksBackgroundReachesItsStripAndItsFile) {
  const QString file = NewProject("ALB000021");
  OpenFile(file);
  Context().Document.SetCurrentPageIndex(1);
  Click("btnBackgrounds");
  auto& list = Control<TThumbnailList>("vrtBackgrounds");
  ProcessMessages();
  WhenShown([](TForm& scope) {
    scope.findChild<QAbstractButton*>("rbtAllPages")->click();
    scope.findChild<QAbstractButton*>("btNext")->click();
  });
  const QPoint darkLinen = list.CellRect(3).center();
  QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, darkLinen);
  QTest::mouseDClick(list.viewport(), Qt::LeftButton, {}, darkLinen);
  QTest::mouseRelease(list.viewport(), Qt::LeftButton, {}, darkLinen);
  EXPECT_TRUE(WaitUntil([] {
    const QImage& page = Control<TPageStripList>("vrtPages").Item(2).Picture;
    return !page.isNull() && qGray(page.pixel(page.width() / 4, page.height() / 4)) < 128;
  }));
  Click("btnTemplates");
  Shot("editor-book-background");
  ASSERT_TRUE(Context().acFileSaveExecute());
  EXPECT_TRUE(CreativeEditorTools::FindShapeByName("BACKGROUND", *OpenDocument(file)->GetLoadedPages(5)));
}

TEST_F(EditorWindow, ABookGoesFromExamplePhotosIntoTheBasket) {
  LayOutExamplePhotos(12);
  const QString file = NewProject("ALB000021");
  OpenFile(file);
  Shot("editor-empty");
  EXPECT_FALSE(Context().Document.Modified());
  WhenShown<TfrmCreativeEditorPool>([](TfrmCreativeEditorPool& window) {
    EXPECT_TRUE(WaitUntil([&] { return window.btnShellList->isEnabled(); }));
    window.btnShellList->click();
    window.btnForward->click();
  });
  Click("btImagePoolAppend");
  auto& pool = Control<TPhotoList>("vrtPool");
  auto& strip = Control<TPageStripList>("vrtPages");
  for (int photo = 0; photo < 3; ++photo) {
    pool.SelectOnly(photo);
    QTest::keyClick(&pool, Qt::Key_Return);
    if (photo < 2) QTest::keyClick(&strip, Qt::Key_Right);
  }
  ASSERT_EQ(Context().Offers.GetDistributedImages().size(), 3);

  TdtpShape& photo = *CreativeEditorTools::FindShapeByName("IMAGE", Context().Page());
  photo.DocMove(1.5, 30);
  QTest::mouseClick(Context().View.viewport(), Qt::LeftButton, {}, photo.ShapeToScreen({15, 15}).toPoint());
  EXPECT_TRUE(Control<QWidget>("pnlToolsImage").isVisible());
  EXPECT_TRUE(Control<QWidget>("pnlRandMessage").isVisible());
  EXPECT_TRUE(WaitUntil([&] { return pool.Loader().Files().size() >= 4; }));
  Shot("editor-photo-selected");
  Click("btnTextBox");
  Shot("editor-text");

  const QString thin = Control<QLabel>("lblPreis").text();
  emit strip.ItemClicked(13, strip.CellRect(13).topRight());
  const QString price = Control<QLabel>("lblPreis").text();
  EXPECT_NE(price, thin);
  MainWindow()->resize(1920, 1080);
  QTest::keyClick(&strip, Qt::Key_Home);
  Shot("editor-full-hd");

  OrderDespiteGaps(price);
  Click("btnForward");
  EXPECT_FALSE(frmCreativeEditor);
  EXPECT_EQ(Visited, QStringList({"CROSSSELLING", "SHOPPINGBASKET"}));
  EXPECT_EQ(Container->Basket.GetProjectReference(Variables::Project.GetName()).GetQuantity(), 1);
}

TEST_F(EditorWindow, WhatStillWaitsForADesignOfTheShopStaysOutOfTheBasket) {
  struct TNoneChosen : IDesignCatalogue {
    bool IsDesignServiceActive() override { return true; }
  } designs;
  OpenFile(NewProject("CRD000001"));
  Context().PlugIn(designs);
  TKeptMessages messages;
  Click("btnForward");
  EXPECT_EQ(messages.Take(), QStringList("Bitte wählen Sie zuerst ein Design für Ihren Kalender."));
  EXPECT_EQ(Container->Basket.GetProjectReferencesCount(), 0);
  Parts.Controller->Back();
}

TEST_F(EditorWindow, WhatACalendarsBoxesShowIsTakenOverOnEachWayThatSaves) {
  struct TChosen : IDesignCatalogue {
    bool HasNewCalendarSettings() override { return IsNew; }
    bool TakeNewCalendarSettings(TRefused) override {
      FoundAllSaved = !Context().Document.Modified();
      return ++Asked, false;
    }
    bool IsNew = false, FoundAllSaved = false;
    int Asked = 0;
  } designs;
  struct TUser : TMessages {
    TConfirmationType GetUserConfirmationAdv(const QString&) override { return ctYes; }
  };
  MainApp.SetUIServices(std::make_shared<TUser>());
  OpenFile(NewProject("CRD000001"));
  Variables::Project.Saved = true;  // has its title
  Context().PlugIn(designs);
  designs.IsNew = true;
  Context().UpdateMenu();
  EXPECT_TRUE(frmCreativeEditor->IsModified());
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"button", [] { Click("btnSave"); }},
      {"key", [] { QTest::keyClick(&Context().View, Qt::Key_S, Qt::ControlModifier); }},
      {"basket", [] { Click("btnForward"); }},
      {"back", [] { Click("btnBackward"); }},
      {"window", [] { EXPECT_FALSE(frmCreativeEditor->SaveProject()); }}};
  for (const auto& [name, save] : ways) {
    designs.Asked = 0;
    save();
    EXPECT_EQ(designs.Asked, 1) << name;
    ASSERT_TRUE(frmCreativeEditor) << name;
  }
  EXPECT_EQ(Container->Basket.GetProjectReferencesCount(), 0);
  Context().Document.SetModified(true);
  Click("btnBackward");
  EXPECT_TRUE(designs.FoundAllSaved) << "a logout does not wait for a slow shop";
  Parts.Controller->Back();
}

TEST_F(EditorWindow, TheTabKeyGoesFromTheToolsOverPhotosPageAndSheetsToTheFooter) {
  OpenFile(NewProject("ALB000021"));
  const QWidgetList wanted = {&Control<QWidget>("btnSave"),      &Control<QWidget>("btImagePoolAppend"),
                              &Control<QWidget>("btnAssistant"), &Context().View,
                              &Control<QWidget>("vrtPages"),     &Control<QWidget>("btnCliparts"),
                              &Control<QWidget>("btnForward")};
  QWidgetList met = {wanted.first()};
  for (QWidget* at = met.first()->nextInFocusChain(); at != met.first(); at = at->nextInFocusChain())
    if (wanted.contains(at)) met << at;
  EXPECT_EQ(met, wanted);
}

TEST_F(EditorWindow, OtherProductsTakeTheSameRoadAndKeepTheirQuantityInTheBasket) {
  for (const QString article : {"DPB000002", "CRD000001", "LIN000001", "GIF000003"}) {
    const QString file = NewProject(article);
    for (const int quantity : {1, 4}) {
      SCOPED_TRACE(testing::Message() << article.toStdString() << ' ' << quantity);
      OpenFile(file);
      if (quantity == 1) Shot("editor-" + article);
      if (article.startsWith("CRD"))
        WhenShown<TfrmCreativeEditorAdditives>([quantity](TfrmCreativeEditorAdditives& dialog) {
          EXPECT_EQ(dialog.edtQuantity->text(), QString::number(quantity));
          dialog.btnForward->click();
        });
      OrderDespiteGaps(PriceText(quantity * GetProjectPrice(*Context().xmlProject)) + '*');
      Click("btnForward");
      TBasketProjectReference& entry = Container->Basket.GetProjectReference(Variables::Project.GetName());
      EXPECT_EQ(entry.GetQuantity(), quantity);
      entry.SetQuantity(4);
    }
  }
}

TEST_F(EditorWindow, TheCopiesOfCardsAreStillChosenAfterALookAtAnEmptyPage) {
  OpenFile(NewProject("CRD000001"));
  for (const char* shown : {"1", "3"}) {
    WhenShown<TfrmCreativeEditorAdditives>([shown](TfrmCreativeEditorAdditives& dialog) {
      EXPECT_EQ(dialog.edtQuantity->text(), shown);
      dialog.edtQuantity->setText("3");
      dialog.btnForward->click();
    });
    WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { QTest::keyClick(&question, Qt::Key_Escape); });
    Click("btnForward");
    ASSERT_TRUE(frmCreativeEditor);
  }
}

TEST_F(EditorWindow, ClosingTheOfferOfABoxTurnsBack) {
  OpenFile(NewProject("ALB000020"));
  OfferResult = mrNone;
  WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { question.Buttons.btnNo->click(); });
  Click("btnForward");
  EXPECT_EQ(Visited, QStringList("CROSSSELLING"));
  EXPECT_TRUE(frmCreativeEditor);
}

TEST_F(EditorWindow, GoingBackFromThePreviewShowsItsPageAndOrdersNothing) {
  OpenFile(NewProject("ALB000020"));
  Click("btnTextBox");
  WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { QTest::keyClick(&question, Qt::Key_Escape); });
  Click("btnForward");
  WhenShown<TfrmCreativeEditorPreviewAdv>([](TfrmCreativeEditorPreviewAdv& preview) {
    QTest::keyClick(preview.vrtPages, Qt::Key_End);
    preview.btnBackward->click();
  });
  Click("btnDocumentPreview");
  ASSERT_TRUE(frmCreativeEditor);
  EXPECT_TRUE(Control("btnUndo").isEnabled()) << "here he sees what he did wrong";
  EXPECT_EQ(Control<TPageStripList>("vrtPages").Selection(), std::vector{12});
  EXPECT_FALSE(Context().Document.Modified());
  EXPECT_ANY_THROW(Container->Basket.GetProjectReference(Variables::Project.GetName()));
}

TEST_F(EditorWindow, TheSaveButtonAsksForATitleOnceItHasSaved) {
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  Click("btnTextBox");
  QTest::keyClicks(&Context().View, "Am ");
  {
    const TFullDisk full(100);
    Click("btnSave");
  }
  EXPECT_EQ(Messages->Shown.size(), 1);
  EXPECT_TRUE(frmCreativeEditor->IsModified());
  WhenShown<TfrmCreativeEditorDescription>([](TfrmCreativeEditorDescription& dialog) {
    dialog.edDescription->setText("Sommer");
    dialog.btnNextTwo->click();
  });
  Click("btnSave");
  EXPECT_EQ(TXmlDocument::FromFile(file)->Root().AttributeOr("description"), "Sommer");
  QTest::keyClicks(frmCreativeEditor->window()->focusWidget(), "Meer");
  EXPECT_EQ(ShapeRoles::AsText(Context().Document.GetSelection(0))->Text(), "Am Meer");
  Click("btnSave");
  Click("btnBackward");
  EXPECT_FALSE(frmCreativeEditor);
}

TEST_F(EditorWindow, ADamagedProjectIsNotOpenedAndNotWrittenOver) {
  const QString file = NewProject("ALB000020"), pages = ProjectPaths::DatFileOf(file);
  WriteFileSafely(pages, "kaputt");
  OpenFile(file);
  EXPECT_FALSE(frmCreativeEditor);
  EXPECT_EQ(Messages->Shown.size(), 1);
  EXPECT_EQ(ReadFile(pages), "kaputt");
}

TEST_F(EditorWindow, AProductChangeIsSavedWholeOrTakenBack) {
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  AddQrCode(Context(), {qrText, 4, {}, "Hallo"});
  const auto chooseLandscape = [] {
    WhenShown<TfrmCreativeEditorOptions>([](TfrmCreativeEditorOptions& dialog) {
      dialog.Groups[0]->Item("A5")->click();
      dialog.Groups[1]->Item("GLO")->click();
      EXPECT_EQ(dialog.lblPrice->text(), "21,95 €*");
      dialog.btnForward->click();
    });
  };
  TEditorCommand& change = Context().Commands.acProductChange;
  EXPECT_TRUE(change.isVisible());
  chooseLandscape();
  const float height = Context().Page().DocHeight();
  {
    const TFullDisk full(100);
    change.trigger();
  }
  EXPECT_EQ(Context().Article(), "ALB000020");
  EXPECT_EQ(Context().Page().DocHeight(), height);
  chooseLandscape();
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) { note.close(); });
  change.trigger();
  EXPECT_EQ(Control<QLabel>("lblPreis").text(), "21,95 €*");
  const TdtpShape* code = CreativeEditorTools::FindShapeByName("QRCODE", Context().Page());
  EXPECT_EQ(code->DocWidth(), code->DocHeight());
  EXPECT_NEAR(code->DocWidth(), 30, 0.01);
  EXPECT_EQ(TXmlDocument::FromFile(file)->Root().AttributeOr("article"), "ALB000019");
  EXPECT_LT(OpenDocument(file)->PageHeight(), height);
  Shot("editor-other-product");
}

TEST_F(EditorWindow, EveryCommandAndTheRightPanelFitIntoTheSmallestWindow) {
  // Between the making of the window and its opening, as controllers would.
  TfrmCreativeEditor editor;
  TEditorCommands& commands = editor.Context().Commands;
  commands.acContact.setVisible(true);
  editor.Embed(*MainWindow());
  LoadDesign(editor);
  editor.SetParams(FileNameParam(NewProject("ALB000020")));
  editor.ShowForm();
  for (QAction* command : {&commands.acAssistant, &commands.acProductChange}) command->setVisible(true);
  Shot("editor-every-command");
  for (const QAbstractButton* button : editor.findChildren<QAbstractButton*>()) {
    if (!button->isVisible() || button->text().isEmpty()) continue;
    EXPECT_TRUE(button->parentWidget()->rect().contains(button->geometry()))
        << button->objectName().toStdString();
    if (button->parent()->objectName() != "pnlHeader" && button->parent()->objectName() != "pnlTabButtons")
      continue;
    EXPECT_GE(button->width(), button->sizeHint().width()) << button->objectName().toStdString();
  }
  EXPECT_GT(editor.Context().View.width(), editor.width() / 2);
  for (const char* name : {"btnFrame", "btnOptimize", "btnProductChange"})
    EXPECT_NE(editor.findChild<QToolButton*>(name)->toolButtonStyle(), Qt::ToolButtonIconOnly) << name;
}

TEST_F(EditorWindow, NoToolBoxHidesItsShapeAndTheSheetOfBarsNeedsNoScrolling) {
  OpenFile(NewProject("ALB000021"));
  Click("btnColorCorrection");
  for (const auto& [name, box] : {std::pair{"IMAGE", "pnlToolsImage"},
                                  {"BACKGROUND", "pnlToolsImage"},
                                  {"COVERTITLEMASTER", "pnlToolsText"},
                                  {"COVERTITLESLAVE", "pnlToolsText"}}) {
    SCOPED_TRACE(name);
    TdtpShape* shape = CreativeEditorTools::FindShapeByName(name, Context().Page());
    ASSERT_TRUE(shape);
    Context().Document.ClearSelection();
    Context().Document.AddToSelection(shape);
    Shot(QString("editor-tools-") + name);
    const QRect place =
        shape->BoundsRect().translated(Context().View.viewport()->mapTo(frmCreativeEditor, QPoint()));
    EXPECT_TRUE(Control<QWidget>(box).isVisible());
    EXPECT_FALSE(Control<QWidget>(box).geometry().intersects(place));
    EXPECT_EQ(Control<QScrollArea>("shtEffects").verticalScrollBar()->maximum(), 0);
  }
}

TEST_F(EditorWindow, ANewSizeOfTheWindowEndsTheSelection) {
  OpenFile(NewProject("ALB000020"));
  Click("btnImageBox");
  ASSERT_TRUE(Context().Document.HasSelection());
  frmCreativeEditor->resize(frmCreativeEditor->size() + QSize(200, 100));
  EXPECT_TRUE(WaitUntil([] { return !Context().Document.HasSelection(); }));
}

TEST_F(EditorWindow, GoingBackAsksAboutChangesAndStaysWhenTheyCannotBeSaved) {
  struct TUser : TMessages {
    TConfirmationType GetUserConfirmationAdv(const QString&) override { return Answer; }
    TConfirmationType Answer = ctAbort;
  };
  const auto user = std::make_shared<TUser>();
  MainApp.SetUIServices(user);
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  Click("btnTextBox");
  const int shapes = Context().Page().GetShapeCount();
  Click("btnBackward");
  ASSERT_TRUE(frmCreativeEditor);
  user->Answer = ctYes;
  {
    const TFullDisk full(100);
    Click("btnBackward");
  }
  ASSERT_TRUE(frmCreativeEditor);
  Click("btnBackward");
  EXPECT_FALSE(frmCreativeEditor);
  EXPECT_EQ(OpenDocument(file)->GetShapeCount(), shapes);
}

TEST_F(EditorWindow, ACardsRefusedDesignIsNotInItsProjectWhateverWasStoredMeanwhile) {
  struct TRefusing : TMessages {
    TConfirmationType GetUserConfirmationAdv(const QString&) override { return ctNo; }
  };
  MainApp.SetUIServices(std::make_shared<TRefusing>());
  const QStringList photos = LayOutExamplePhotos(1);
  const QString file = NewProject("CRD000001");
  OpenFile(file);
  Context().Offers.AddClipart(ResourcesFolder() + "Cliparts/herz.png", {}, PlainPictureTag);
  const auto storedDesign = [file] {
    const auto project = TXmlDocument::FromFile(file);
    return CreativeEditorTools::SectionOf(project->Root(), ptCardFrontSheet).AttributeOr("templatename");
  };
  TryDesign();
  ASSERT_TRUE(Context().acFileSaveExecute(TUndoSteps::Kept));  // for a look at the preview
  EXPECT_NE(storedDesign(), "");
  Click("btnUndo");

  TryDesign();
  QMimeData dragged;
  dragged.setUrls({QUrl::fromLocalFile(photos.first())});
  QDragEnterEvent enter({20, 20}, Qt::CopyAction, &dragged, Qt::LeftButton, {});
  QDropEvent drop({20, 20}, Qt::CopyAction, &dragged, Qt::LeftButton, {});
  for (QEvent* event : {static_cast<QEvent*>(&enter), static_cast<QEvent*>(&drop)})
    QApplication::sendEvent(&Control<TPhotoList>("vrtPool"), event);
  ProcessMessages();
  Context().Commands.acOptimize.menu()->findChild<QAction*>("mimEditedIeON")->trigger();
  WhenShown<TfrmCreativeEditorDescription>([](TfrmCreativeEditorDescription& dialog) {
    dialog.edDescription->setText("Paul wird 5");
    dialog.btnNextTwo->click();
  });
  {
    const TFullDisk full(ReadFile(ProjectPaths::DatFileOf(file)).size() / 2);
    EXPECT_FALSE(frmCreativeEditor->SaveProject()) << "the title still finds room, the pages do not";
  }
  Click("btnBackward");
  EXPECT_FALSE(frmCreativeEditor);

  const auto project = TXmlDocument::FromFile(file);
  EXPECT_EQ(project->Root().Find("images").ChildCount(), 1);
  EXPECT_EQ(project->Root().AttributeOr("ieedited"), "1");
  EXPECT_EQ(project->Root().AttributeOr("description"), "Paul wird 5");
  EXPECT_EQ(storedDesign(), "");
  EXPECT_TRUE(CreativeEditorTools::FindShapeByName("CLIPART", *OpenDocument(file)->GetLoadedPages(0)));
}

TEST_F(EditorWindow, ADesignThatWasOnlyLookedAtCanBeRefusedOnEachWayOut) {
  struct TRefusing : TMessages {
    TConfirmationType GetUserConfirmationAdv(const QString&) override { return ++Asked, ctNo; }
    int Asked = 0;
  };
  const auto user = std::make_shared<TRefusing>();
  MainApp.SetUIServices(user);
  const QString file = NewProject("CRD000001");
  const auto storedFront = [file] { return TPageSnapshot(*OpenDocument(file)->GetLoadedPages(0)); };
  const auto look = [] {
    WhenShown<TfrmCreativeEditorPreviewAdv>([](TfrmCreativeEditorPreviewAdv& preview) { preview.reject(); });
    Click("btnDocumentPreview");
  };
  OpenFile(file);
  Context().Offers.AddClipart(ResourcesFolder() + "Cliparts/herz.png", {}, PlainPictureTag);
  Context().Commands.acFileSave.trigger();  // by the key, which asks for no title
  const TPageSnapshot own = storedFront();
  const std::function<void()> ways[] = {
      [&] {
        EXPECT_FALSE(frmCreativeEditor->HasUnsavedWork()) << "a logout would lose nothing";
        Click("btnBackward");
        EXPECT_EQ(user->Asked, 1);
      },
      [file] {
        Click("btnUndo");
        const qsizetype room = ReadFile(ProjectPaths::DatFileOf(file)).size() * 2;
        TXmlNode project = Context().xmlProject->Root();
        project.SetAttribute("note", QString(room, 'x'));
        {
          const TFullDisk full(room);
          EXPECT_FALSE(Context().acFileSaveExecute(TUndoSteps::Kept)) << "only the pages find room";
        }
        project.SetAttribute("note", {});
        Click("btnBackward");
      },
      [this] {
        EXPECT_ANY_THROW({
          const TProjectTransaction transaction(Context());
          throw std::runtime_error("no room for another page");
        });
        Click("btnTextBox");
        QTest::keyClicks(&Context().View, "Paul wird 5");
        EXPECT_TRUE(frmCreativeEditor->RefuseChanges()) << "by the window's cross, with the text still open";
        Parts.Controller->Back();
      }};
  for (const auto& leave : ways) {
    look();
    EXPECT_FALSE(frmCreativeEditor->IsModified() || Control("btnSave").isEnabled());
    TryDesign();
    look();
    EXPECT_FALSE(storedFront() == own);
    EXPECT_TRUE(frmCreativeEditor->IsModified() && Control("btnSave").isEnabled());
    leave();
    EXPECT_TRUE(storedFront() == own);
    DestroyReleased();
    OpenFile(file);
    EXPECT_FALSE(IsPageLockedByDesign(Context()));
  }
}

TEST_F(EditorWindow, ASizeJustTypedForATextIsSavedWithItAndSeenInThePreview) {
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  MainWindow()->activateWindow();
  Variables::Project.Saved = true;
  Click("btnTextBox");
  QTest::keyClicks(&Context().View, "Am Meer");
  auto& sizes = Control<QComboBox>("cboFontSize");
  const auto ctrlS = [&] { QTest::keyClick(&sizes, Qt::Key_S, Qt::ControlModifier); };
  const auto preview = [] {
    WhenShown<TfrmCreativeEditorPreviewAdv>([](TfrmCreativeEditorPreviewAdv& shown) { shown.reject(); });
    Click("btnDocumentPreview");
  };
  const std::pair<QString, std::function<void()>> ways[] = {
      {"31", [] { Click("btnSave"); }}, {"32", ctrlS}, {"33", preview}};
  for (const auto& [size, save] : ways) {
    SCOPED_TRACE(size.toStdString());
    sizes.setFocus();
    ASSERT_TRUE(WaitUntil([&] { return sizes.hasFocus(); }));
    sizes.lineEdit()->selectAll();
    QTest::keyClicks(&sizes, size);
    save();
    const auto stored = OpenDocument(file);
    const auto* text =
        ShapeRoles::AsText(CreativeEditorTools::FindShapeByName("MEMO", *stored->GetLoadedPages(0)));
    EXPECT_NEAR(text->GetFontHeightPts(), size.toFloat(), 0.01);
  }
}

TEST_F(EditorWindow, ANewProjectIsSavedSoonButNotWhileTheEditorIsBusy) {
  const QString file = NewProject("ALB000020");
  const auto isSaved = [&] { return TXmlDocument::FromFile(file)->Root().AttributeIs("saved", "1"); };
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR", FileNameParam(file));
  const auto firstPage = [&] { return TPageSnapshot(*OpenDocument(file)->GetLoadedPages(0)); };
  const TPageSnapshot untouched = firstPage();
  Context().Offers.AddClipart(ResourcesFolder() + "Cliparts/herz.png", {}, PlainPictureTag);
  {
    const TBusyFlag busy(Context().Busy);
    EXPECT_FALSE(QTest::qWaitFor(isSaved, 1300));
  }
  EXPECT_TRUE(WaitUntil(isSaved));
  EXPECT_FALSE(firstPage() == untouched);
  EXPECT_FALSE(frmCreativeEditor->IsModified()) << "it has no other state to go back to";
  EXPECT_TRUE(Control("btnSave").isEnabled()) << "it waits for its title";
  Click("btnUndo");
  EXPECT_TRUE(frmCreativeEditor->RefuseChanges());
  EXPECT_TRUE(firstPage() == untouched) << "what he did before can still be taken back";
}

TEST_F(EditorWindow, AStartDesignIsLaidOnTheCover) {
  const QString file = NewProject("ALB000020"), folder = ResourcesFolder() + "Designs/ALB/";
  const QStringList designs = ListFiles(folder, "ALB000020_D*.xml");
  ASSERT_FALSE(designs.isEmpty());
  const TPageSnapshot before(*OpenDocument(file)->GetCurrentPage());
  Parts.Controller->ExecuteOnTop("CREATIVEEDITOR",
                                 StartDesignAndFilenameParam(file, folder + designs.first()));
  EXPECT_FALSE(TPageSnapshot(Context().Page()) == before);
  EXPECT_GT(CountShapeTypes(Context().Page()).BlankShapes, 0);
  EXPECT_TRUE(frmCreativeEditor->IsModified());
  EXPECT_FALSE(Context().UndoObj.CanUndo());
}

TEST_F(EditorWindow, AStartDesignThatFindsNoRoomIsToldAndLeavesThePageAsItWas) {
  const QString file = NewProject("ALB000020"), folder = ResourcesFolder() + "Designs/ALB/";
  const int shapes = OpenDocument(file)->GetCurrentPage()->GetShapeCount();
  {
    const TFullDisk full(200);
    Parts.Controller->ExecuteOnTop(
        "CREATIVEEDITOR",
        StartDesignAndFilenameParam(file, folder + ListFiles(folder, "ALB000020_D*.xml").first()));
  }
  ASSERT_TRUE(frmCreativeEditor);
  EXPECT_EQ(Context().Page().GetShapeCount(), shapes);
  EXPECT_TRUE(WaitUntil([&] { return Messages->Shown.join("").contains("Dieses Motiv"); }));
}

TEST_F(EditorWindow, AtMostFiveEmptyPagesAreNamedAndGroupedPhotosFillAPage) {
  OpenFile(NewProject("ALB000020"));
  TdtpDocument& document = Context().Document;
  document.SetCurrentPageIndex(1);
  for (int i = 0; i < 2; ++i) Click("btnImageBox");
  EXPECT_TRUE(IsPageEmpty(Context().Page()));
  CreativeEditorTools::SelectAll(document);
  for (TdtpShape* box : document.SelectedShapes()) box->SetTag(ContentTag);
  document.Group();
  EXPECT_EQ(GetStringsOfEmptyPagesOrShapes(document, Context().Offers.PageCaptions()),
            (QStringList{"Einband", "Seite 3-4", "Seite 5-6", "Seite 7-8", "Seite 9-10", "…"}));

  ForEachShape(Context().Page(), [](TdtpShape& shape) {
    TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(&shape);
    if (!box) return;
    box->Image().Clear();
    box->Image().SetFileName("/weg/IMG1.JPG");
  });
  EXPECT_EQ(CountShapeTypes(Context().Page()).BlankShapes, 2) << "nor does a photo that is missing fill one";
}

TEST_F(EditorWindow, ABookFromTheAssistantReplacesTheOpenOneUnlessItIsDamaged) {
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  MainApp.SetUIServices(std::make_shared<TUIServices>());
  TAssistantButton assistant(Context(), *frmCreativeEditor);
  const int pages = Context().Document.GetPageCount();
  QBuffer stream;
  stream.open(QIODevice::ReadWrite);
  EXPECT_ANY_THROW(assistant.ReloadCreativeEditor(stream));
  EXPECT_EQ(Context().Document.GetPageCount(), pages);

  const auto book = OpenDocument(file);
  book->PageCopy(1, 2);
  book->SaveToStream(stream);
  stream.seek(0);
  assistant.ReloadCreativeEditor(stream);
  EXPECT_EQ(Context().Offers.PageCaptions().size(), pages + 1);
  EXPECT_EQ(OpenDocument(file)->GetPageCount(), pages + 1);
}

TEST_F(EditorWindow, ABookThatIsTakenBackLeavesThePoolAsItWas) {
  const QString file = NewProject("ALB000020", 3);
  OpenFile(file);
  MainApp.SetUIServices(std::make_shared<TUIServices>());
  const auto rewritten = TXmlDocument::FromFile(file);
  TXmlNode images = rewritten->Root().Child("images");
  images.Remove(images.FirstChild());
  WriteFileSafely(file, rewritten->ToBytes());
  TAssistantButton assistant(Context(), *frmCreativeEditor);
  QBuffer damaged;
  damaged.open(QIODevice::ReadWrite);
  EXPECT_ANY_THROW(assistant.ReloadCreativeEditor(damaged));

  auto& pool = Control<TPhotoList>("vrtPool");
  ASSERT_EQ(pool.Count(), 3);
  Context().Offers.ShowInPool("IMG3.JPG");
  Click("btnImagePoolRemove");
  EXPECT_EQ(pool.Count(), 2);
  EXPECT_TRUE(ReadFile(file).contains("IMG1.JPG"));
  EXPECT_EQ(ReadFile(file).count("<image "), 2);
}

TEST_F(EditorWindow, TheListsGoBackWithAnArticleThatIsTakenBack) {
  OpenFile(NewProject("CRD000001"));
  const auto firstDesign = [] { return Control<TThumbnailList>("vrtCreativeTemplates").Item(0).FileName; };
  const QString before = firstDesign();
  try {
    const TProjectTransaction transaction(Context());
    Context().xmlProject->Root().SetAttribute("article", Variables::Select.Article = "CRD000002");
    Context().Notices.ArticleChanged.Call();
    EXPECT_NE(firstDesign(), before);
    throw std::runtime_error("no room");
  } catch (const std::runtime_error&) {
    EXPECT_EQ(firstDesign(), before);
  }
}

TEST_F(EditorWindow, TemplatesTakeThePlaceOfSuggestionsWhenTheOtherArticleHasNone) {
  OpenFile(NewProject("ALB000020"));
  const auto changeTo = [](const QString& article) {
    Context().xmlProject->Root().SetAttribute("product", Variables::Select.Product = article.left(3));
    Context().xmlProject->Root().SetAttribute("article", Variables::Select.Article = article);
    Context().Notices.ArticleChanged.Call();
  };
  changeTo("DPB000002");
  EXPECT_TRUE(Control<QWidget>("vrtTemplates").isVisible());
  EXPECT_FALSE(Control("btnLayouts").isVisible());
  changeTo("ALB000020");
  EXPECT_TRUE(Context().Sheets.IsInFront(tabLayouts));
  EXPECT_FALSE(Control("btnTemplates").isVisible());
}

TEST_F(EditorWindow, ABookThatIsNoLongerSoldHasNeitherAPriceNorTheAssistant) {
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  EXPECT_TRUE(Context().Commands.acAssistant.isVisible());
  Parts.Controller->Back();
  CatalogueDocuments::SpecArticle("ALB", "ALB000020").Child("prices").SetAttribute("currency", "DEM");
  OpenFile(file);
  EXPECT_FALSE(Context().Commands.acAssistant.isVisible());
  EXPECT_EQ(Control<QLabel>("lblPreis").text(), "");
}

TEST_F(EditorWindow, PanelsAreDraggedAndFoldedAndTheRulersChangeTheirUnit) {
  OpenFile(NewProject("ALB000020"));
  auto &splitter = Control<QWidget>("splLeft"), &left = Control<QWidget>("pnlLeft");
  const auto dragTo = [&](int x) {
    QTest::mousePress(&splitter, Qt::LeftButton, {}, {2, 50});
    const QPoint to(x + 2 - splitter.x(), 50);
    QMouseEvent move(QEvent::MouseMove, to, splitter.mapToGlobal(to), Qt::NoButton, Qt::LeftButton, {});
    QApplication::sendEvent(&splitter, &move);
    QTest::mouseRelease(&splitter, Qt::LeftButton);
    ProcessMessages();
    return left.width();
  };
  QTest::mouseDClick(&Control<QWidget>("splRight"), Qt::LeftButton);
  EXPECT_FALSE(Context().Sheets.isVisible());
  EXPECT_EQ(dragTo(300), 300);
  EXPECT_EQ(dragTo(900), frmCreativeEditor->width() - 601);
  EXPECT_EQ(dragTo(10), 170);
  for (const bool isShown : {false, true}) {
    QTest::mouseDClick(&Control<QWidget>("splPages"), Qt::LeftButton);
    EXPECT_EQ(Control<QWidget>("vrtPages").isVisible(), isShown);
  }

  Control<QWidget>("pnlPreview").show();
  QTest::mouseDClick(&Control<QWidget>("splPages"), Qt::LeftButton);
  EXPECT_TRUE(Control<QWidget>("vrtPages").isVisible());

  for (const auto& [unit, hint] : {std::pair{ruCenti, "Zentimeter"}, {ruMilli, "Millimeter"}}) {
    QTest::mouseClick(&Control<QWidget>("rsrCorner"), Qt::LeftButton);
    EXPECT_EQ(Context().View.RulerUnits(), unit);
    EXPECT_EQ(Control<QWidget>("rsrCorner").toolTip(), hint);
  }
}

TEST_F(EditorWindow, WhatIsSavedAfterAnyRunOfWorkIsWhatTheEditorShows) {
  PortalTools::DisableMessage("qualityeditor");
  const QString file = NewProject("ALB000020", 3);
  for (const char* note : {"IMAGEENHANCEMENTINFO", "IMAGEENHANCEMENTOFF"})
    RemoveFolder(ResourcesFolder() + "Html/" + note);
  WriteFileSafely(file, ReadFile(file).replace("saved=\"0\"", "saved=\"1\""));
  OpenFile(file);
  TEditorContext& context = Context();
  TdtpDocument& document = context.Document;
  TEditorCommands& commands = context.Commands;
  auto& pool = Control<TPhotoList>("vrtPool");
  auto& strip = Control<TPageStripList>("vrtPages");
  ASSERT_GT(pool.Count(), 0);
  std::mt19937 dice(8);
  const auto below = [&](int limit) { return static_cast<int>(dice() % static_cast<unsigned>(limit)); };
  const auto selectAny = [&] {
    CreativeEditorTools::UnselectAll(document);
    std::vector<TdtpShape*> shapes = ShapesOf(context.Page());
    std::erase_if(shapes,
                  [](TdtpShape* shape) { return shape->Tag() >= FurnitureTag || !shape->AllowSelect(); });
    if (!shapes.empty()) document.AddToSelection(shapes[dice() % shapes.size()]);
  };
  const auto onAny = [&](QAction& command) {
    return [&] {
      selectAny();
      command.trigger();
    };
  };
  const auto clickOnAny = [&](std::vector<const char*> buttons) {
    return [&, buttons] {
      selectAny();
      Click(buttons[dice() % buttons.size()]);
    };
  };
  // Whole pages, but for one shape on the first.
  const auto contentOf = [](TdtpDocument& from, const TdtpShape* except = nullptr) {
    const auto xml = TXmlDocument::Create();
    xml->SetRoot("Book");
    const int left = except ? from.GetPages(0)->ShapeIndexOf(except) : -1;
    for (int index = 0; index < from.GetPageCount(); ++index) {
      TXmlNode page = xml->Root().AppendCopy(TPageSnapshot(*from.GetLoadedPages(index)).Xml());
      // Where the view has put it.
      for (const char* place : {"DocLeft", "DocTop"}) page.Remove(page.Find(place));
      // Red warns of what is selected at the moment.
      for (const TXmlNode shape : page)
        if (shape.Find("Name").Text().startsWith("MARGIN")) TXmlNode(shape).Remove(shape.Find("FillColor"));
      if (index > 0 || left < 0) continue;
      std::vector<TXmlNode> shapes;
      for (const TXmlNode child : page)
        if (child.HasName("Shape")) shapes.push_back(child);
      page.Remove(shapes[static_cast<size_t>(left)]);
    }
    // Focusing a photo box sets this, which is no work. Texts are measured anew, which shows in the last
    // digit.
    return QString(xml->ToBytes())
        .remove(QRegularExpression("\\s*<PreserveAspect>.*</PreserveAspect>"))
        .replace(QRegularExpression("(\\.\\d\\d)\\d+"), "\\1")
        .toStdString();
  };
  const auto turnTo = [&](int page) {
    strip.SelectOnly(page);
    emit strip.SelectionChanged();
  };
  bool isLook = false;
  const auto look = [&] {
    const TBusyFlag quiet(isLook);
    context.acFileSaveExecute(TUndoSteps::Kept);
  };
  const std::function<void()> works[] = {
      clickOnAny({"btnShapeCropPlus", "btnShapeCropMinus", "btnShapeRotateLeft", "chbEnhancement"}),
      clickOnAny({"btnOpacityMin", "btnBrightnessMax", "btnContrastMin", "btnSaturationMax", "btnTextBold"}),
      [&] {
        selectAny();
        QWidget& field =
            Control<QWidget>(std::array{"edtShapeWidth", "edtShapeTop", "edtShapeAngle"}[dice() % 3]);
        for (const Qt::Key key : {Qt::Key_PageUp, Qt::Key_Return}) QTest::keyClick(&field, key);
      },
      [&] {
        selectAny();
        WhenShown<TScopeDialog>([&](TScopeDialog& dialog) {
          const auto choices = dialog.findChildren<QRadioButton*>();
          for (int i = 0; i < 2; ++i) choices[below(static_cast<int>(choices.size()))]->click();
          dialog.findChild<QPushButton*>("btNext")->click();
        });
        Click(std::array{"btnFrame", "btnShadow", "btnImageEffects"}[dice() % 3]);
      },
      [&] {
        const QString name = std::array{"BACKGROUND", "BACKGROUNDLEFT", "BACKGROUNDRIGHT"}[dice() % 3];
        const QString kind = std::array{"COLORS", "CROP", "CLEANING"}[dice() % 3];
        SetBackground(context, {ResourcesFolder() + "Backgrounds/strand.jpg", kind}, {name, 1, 1 + below(2)});
      },
      [&] { context.Offers.AddClipart(ResourcesFolder() + "Cliparts/herz.png", {}, PlainPictureTag); },
      [&] { SetMask(context, scopePage, below(2), ResourcesFolder() + "Masks/maske-kreis.png"); },
      [&] {
        const QString name = document.CurrentPageIndex() == 0 ? "C02" : "P03";
        ApplyTemplate(context, ResourcesFolder() + "Templates/ALB/ALB000020_" + name + ".xml", {});
      },
      [&] {
        AddQrCode(context, {qrText, 3, {}, "Hallo"});
      },
      [&] { turnTo(below(4)); },
      [&] {
        pool.SelectOnly(below(pool.Count()));
        QTest::keyClick(&pool, Qt::Key_Return);
      },
      [&] {
        Click("btnTextBox");
        QTest::keyClicks(&context.View, "Urlaub");
      },
      [&] {
        turnTo(0);
        const char* title = below(2) ? "COVERTITLEMASTER" : "COVERTITLESLAVE";
        TdtpShape* text = CreativeEditorTools::FindShapeByName(title, context.Page());
        if (!text) return;
        CreativeEditorTools::UnselectAll(document);
        document.AddToSelection(text);
        Click("btnTextEdit");
        const std::string others = contentOf(document, text);
        const QKeyCombination keys[] = {Qt::CTRL | Qt::Key_A, Qt::CTRL | Qt::Key_Left, Qt::CTRL | Qt::Key_Up,
                                        Qt::CTRL | Qt::Key_X, Qt::CTRL | Qt::Key_V,    Qt::Key_Delete,
                                        Qt::Key_Backspace,    Qt::SHIFT | Qt::Key_Home};
        for (int key = 0; key < 4; ++key) {
          const QKeyCombination pressed = keys[dice() % std::size(keys)];
          QTest::keyClicks(&context.View, QString("Paul %1").arg(below(100)));
          QTest::keyClick(&context.View, pressed.key(), pressed.keyboardModifiers());
        }
        EXPECT_EQ(contentOf(document, text), others);
      },
      [&] {
        selectAny();
        QTest::keyClick(&context.View, Qt::Key_Down);
      },
      [&] {
        const QPoint from(below(context.View.width()), below(context.View.height()));
        const QPoint to = from + QPoint(below(80) - 40, below(80) - 40);
        QWidget* viewport = context.View.viewport();
        QTest::mousePress(viewport, Qt::LeftButton, {}, from);
        for (const QPoint at : {(from + to) / 2, to}) QTest::mouseMove(viewport, at);
        QTest::mouseRelease(viewport, Qt::LeftButton, {}, to);
      },
      [&] { QTest::keyClick(&context.View, Qt::Key_Escape); },
      [&] { QTest::keyClick(&context.View, Qt::Key_A, Qt::ControlModifier); },
      [&] { QTest::keyClick(&context.View, Qt::Key_Up, Qt::ControlModifier); },
      onAny(commands.acDelete),
      onAny(commands.acCut),
      onAny(commands.acMoveToBg),
      [&] { commands.acPaste.trigger(); },
      look,
      [&] { commands.acUndo.trigger(); },
      [&] { commands.acUndo.trigger(); },
      [&] { commands.acRedo.trigger(); },
      [&] { Click(below(2) ? "btnPageLeft" : "btnPageRight"); },
      [&] {
        const int tile = strip.Count() - 1;
        if (below(3) == 0) emit strip.ItemClicked(tile, strip.CellRect(tile).topRight());
      }};
  const auto storedContent = [&] {
    const auto stored = OpenDocument(file);
    // Which pages invite to drag photos there is the screen's, and only stored with other changes.
    for (int index = 0; index < stored->GetPageCount(); ++index)
      CreativeEditorTools::SetVisibilityOfDragDropHintOfPage(*stored->GetLoadedPages(index));
    return contentOf(*stored);
  };
  std::string own = storedContent();
  const TSubscription follow = context.Notices.Saved.Add([&] {
    if (!isLook) own = storedContent();
  });
  const auto work = [&] {
    for (int step = 0; step < 8; ++step) {
      works[dice() % std::size(works)]();
      ProcessMessages();
    }
  };
  for (int round = 0; round < 20; ++round) {
    SCOPED_TRACE(round);
    work();
    CreativeEditorTools::UnselectAll(document);
    const std::string shown = contentOf(document);
    int steps = 0;
    for (; context.UndoObj.CanUndo(); ++steps) commands.acUndo.trigger();
    ASSERT_EQ(contentOf(document), own);
    look();
    ASSERT_FALSE(frmCreativeEditor->IsModified());
    while (steps-- > 0) commands.acRedo.trigger();
    {
      const TBusyFlag quiet(isLook);
      ASSERT_TRUE(frmCreativeEditor->RefuseChanges());
    }
    ASSERT_EQ(storedContent(), own);
    if (contentOf(document) != shown) commands.acUndo.trigger();
    ASSERT_EQ(contentOf(document), shown) << "he may stay, for his logout was called off";
    // As on leaving: what does not count as modified is not saved.
    if (frmCreativeEditor->IsModified()) context.SaveDocument();
    ASSERT_EQ(storedContent(), shown);
  }

  struct TNo : TMessages {
    TConfirmationType GetUserConfirmationAdv(const QString&) override { return ctNo; }
  };
  MainApp.SetUIServices(std::make_shared<TNo>());
  work();
  isLook = true;
  Click("btnBackward");
  DestroyReleased();
  OpenFile(file);
  EXPECT_EQ(contentOf(Context().Document), own);
}

TEST_F(EditorWindow, AStepOverManyPagesIsUndoneBehindAWaitWindowAndThePageKeepsTheKeyboard) {
  OpenFile(NewProject("ALB000020"));
  (new QPushButton(MainWindow()))->show();
  MainWindow()->activateWindow();
  Context().View.setFocus();
  ASSERT_TRUE(WaitUntil([] { return Context().View.hasFocus(); }));
  SetBackground(Context(), {{}, "COLORS"}, {"BACKGROUND", 1, 5});
  SetBackground(Context(), {{}, "COLORS"}, {"BACKGROUND", 6, 6});
  std::vector<int> shown;
  const TSubscription heard = Context().Notices.PagesEdited.Add([&](const std::vector<int>&) {
    shown.push_back(frmPleaseWait ? frmPleaseWait->pgbPleaseWait->value() : -1);
  });
  frmCreativeEditor->Undo();
  frmCreativeEditor->Undo();
  frmCreativeEditor->Redo();
  EXPECT_EQ(shown, (std::vector{-1, 5, 5}));
  EXPECT_FALSE(frmPleaseWait || Context().Busy);
  EXPECT_EQ(MainWindow()->focusWidget(), &Context().View);
}

TEST_F(EditorWindow, TypingAloneCountsAsUnsavedWork) {
  const QString file = NewProject("ALB000020");
  OpenFile(file);
  Click("btnTextBox");
  ASSERT_TRUE(Context().acFileSaveExecute());
  Click("btnTextEdit");
  QTest::keyClicks(&Context().View, "Urlaub");
  EXPECT_TRUE(frmCreativeEditor->IsModified());
  Variables::Project.Saved = true;
  ASSERT_TRUE(frmCreativeEditor->SaveProject());
  const auto stored = OpenDocument(file);
  const auto* text =
      ShapeRoles::AsText(CreativeEditorTools::FindShapeByName("MEMO", *stored->GetLoadedPages(0)));
  EXPECT_EQ(text->Text(), "Urlaub");
  EXPECT_EQ(text->Tag(), ContentTag);
}

TEST_F(EditorWindow, WorkIsKeptWithoutAQuestionWhenTheSystemEndsTheProgram) {
  const QString file = NewProject("ALB000020");  // without a title, which saving by hand would ask for
  OpenFile(file);
  Click("btnTextBox");
  Click("btnTextEdit");
  QTest::keyClicks(&Context().View, "Urlaub");
  frmCreativeEditor->KeepWork();
  const auto stored = OpenDocument(file);
  const auto* text =
      ShapeRoles::AsText(CreativeEditorTools::FindShapeByName("MEMO", *stored->GetLoadedPages(0)));
  ASSERT_TRUE(text);
  EXPECT_EQ(text->Text(), "Urlaub");
}

TEST_F(EditorWindow, ABookCostsWhatItsPagesDoAlsoAfterAKillBetweenItsTwoFiles) {
  for (const QString article : {"ALB000020", "DPB000002"}) {
    SCOPED_TRACE(article.toStdString());
    const QString file = NewProject(article);
    const QByteArray thin = ReadFile(file);
    OpenFile(file);
    EXPECT_EQ(ReadFile(file), thin);
    auto& strip = Control<TPageStripList>("vrtPages");
    emit strip.ItemClicked(strip.Count() - 1, strip.CellRect(strip.Count() - 1).topRight());
    const QString price = Control<QLabel>("lblPreis").text();
    Click("btnBackward");
    DestroyReleased();
    const QByteArray thick = ReadFile(file);
    WriteFileSafely(file, QByteArray(thin).replace("saved=\"0\"", "saved=\"1\""));
    OpenFile(file);
    EXPECT_EQ(Control<QLabel>("lblPreis").text(), price);
    EXPECT_EQ(ReadFile(file).toStdString(), thick.toStdString());
    Click("btnBackward");
  }
}

TEST_F(EditorWindow, APackThatCannotBeSavedIsToldAndNotShownAsChosen) {
  OpenFile(NewProject("CRD000001"));
  const QString price = Control<QLabel>("lblPreis").text();
  std::optional<TFullDisk> full;
  WhenShown<TfrmCreativeEditorAdditives>([&](TfrmCreativeEditorAdditives& dialog) {
    dialog.findChild<QWidget*>("pnlQuantity")->findChildren<QRadioButton*>().back()->click();
    EXPECT_FALSE(dialog.lblTotal->text().contains(price.chopped(1)));
    full.emplace(100);
    dialog.btnForward->click();
  });
  Click("btnForward");
  full.reset();
  ASSERT_TRUE(frmCreativeEditor);
  EXPECT_EQ(Messages->Shown.size(), 1);
  EXPECT_EQ(Control<QLabel>("lblPreis").text(), price);
}

TEST_F(EditorWindow, NewTextBoxesNeverLeaveThePage) {
  OpenFile(NewProject("CRD000003"));
  for (int box = 0; box < 60; ++box) {
    Click("btnTextBox");
    const TdtpShape& text = *Context().Document.GetSelection(0);
    ASSERT_LT(text.DocLeft(), Context().Page().DocWidth() - 5) << box;
    ASSERT_LT(text.DocTop(), Context().Page().DocHeight() - 5) << box;
  }
}

TEST_F(EditorWindow, DesignsThatTheShopCannotSupplyAgainAreNotDeleted) {
  OpenFile(NewProject("PRP000001"));
  Click("btnDesigns");
  EXPECT_TRUE(Control("btnDesignDelete").isVisible());
  EXPECT_FALSE(Control("btnCreativeTemplateDelete").isVisible());
}

TEST_F(EditorWindow, TheUnprintedSideOfASoftcoversFirstPageHidesNothingNew) {
  OpenFile(NewProject("DPB000002"));
  TEditorContext& context = Context();
  for (const char* button : {"btnTextBox", "btnImageBox"}) {
    context.Document.SetCurrentPageIndex(2);
    Click(button);
    TdtpShape& copied = *context.Document.GetSelection(0);
    // Its copy reaches over the fold.
    copied.DocMove(context.Page().DocWidth() / 2 - copied.DocWidth() - 15, 20);
    context.Commands.acCopy.trigger();
    context.Document.SetCurrentPageIndex(1);
    for (const bool isPasted : {false, true}) {
      isPasted ? context.Commands.acPaste.trigger() : Click(button);
      EXPECT_GE(context.Document.GetSelection(0)->DocLeft(), context.Page().DocWidth() / 2) << button;
    }
    std::set<std::pair<float, float>> corners;
    for (int i = 0; i < 60; ++i) {
      Click(button);
      const TdtpShape& added = *context.Document.GetSelection(0);
      EXPECT_GE(added.DocLeft(), context.Page().DocWidth() / 2) << button;
      EXPECT_TRUE(corners.emplace(added.DocLeft(), added.DocTop()).second) << button << " hides another";
    }
  }
}

TEST_F(EditorWindow, OnAnEnlargedPageWhatNoMouseHasPlacedIsSeenAndWhatIsDroppedStaysUnderTheHand) {
  OpenFile(NewProject("ALB000021", 3));
  TEditorContext& context = Context();
  TdtpDocumentView& view = context.View;
  context.Offers.QualityDialog = [](const std::optional<QStringList>&, int) {};
  context.Offers.IsImageEnhancementActivated = [](const QString&) { return ContentTag; };
  context.Document.SetCurrentPageIndex(2);
  emit Control<TChoiceBox>("cbxZoom").activated(0);  // 300%
  ProcessMessages();
  const auto newest = [&]() -> TdtpShape& {
    const std::vector<TdtpShape*> shapes = ShapesOf(context.Page());
    return **std::ranges::max_element(shapes, {}, &TdtpShape::SessionRef);
  };
  const auto expectSeen = [&view](const TdtpShape& shape, const char* what) {
    const QRect room = view.viewport()->rect(), whole = shape.BoundsRect();
    const QSize seen = (whole & room).size(), wanted = whole.size().boundedTo(room.size() - QSize(20, 20));
    EXPECT_EQ(seen.expandedTo(wanted), seen) << what;
  };
  const std::pair<const char*, std::function<void()>> commands[] = {
      {"text", [] { Click("btnTextBox"); }},
      {"box", [] { Click("btnImageBox"); }},
      {"clipart",
       [] {
         Click("btnCliparts");
         auto& list = Control<TThumbnailList>("vrtCliparts");
         list.SelectOnly(0);
         QTest::keyClick(&list, Qt::Key_Return);
       }},
      {"code",
       [&] {
         AddQrCode(context, {qrText, 3, {}, "Hallo"});
       }},
      {"copy", [&] {
         context.Document.AddToSelection(&newest());
         context.Commands.acCopy.trigger();
         context.Commands.acPaste.trigger();
       }}};
  for (const int way : {10000, -10000})
    for (const auto& [name, command] : commands) {
      view.ScrollBy(way, way);
      const int before = newest().SessionRef();
      command();
      ASSERT_GT(newest().SessionRef(), before) << name;
      expectSeen(newest(), name);
    }

  auto& pool = Control<TPhotoList>("vrtPool");
  const QString star = context.ProjectFolder() + "Thumbnails/IMG4.PNG";
  CopyFileTo(ResourcesFolder() + "Cliparts/herz.png", star);
  pool.AddPhoto(star, "Stern.png");
  for (const char* file : {"IMG1.JPG", "IMG2.JPG", "IMG3.JPG", "IMG4.PNG"}) {  // two fill the empty boxes
    view.ScrollBy(10000, 10000);
    pool.SelectOnly(file[3] - '1');
    QTest::keyClick(&pool, Qt::Key_Return);
    const std::vector<TdtpShape*> shapes = ShapesOf(context.Page());
    const auto photo = std::ranges::find_if(shapes, [file](TdtpShape* shape) {
      TdtpBitmapShape* picture = ShapeRoles::AsBitmap(shape);
      return picture && FileNameOf(picture->Image().GetFileName()) == file;
    });
    ASSERT_NE(photo, shapes.end()) << file;
    expectSeen(**photo, file);
  }

  view.ScrollBy(-10000, -10000);
  const int before = newest().SessionRef();
  const auto dragged = context.Drops.MimeDataOf(Control<TThumbnailList>("vrtCliparts"));
  const QPoint corner = view.viewport()->rect().bottomRight();
  QDragEnterEvent enter(corner, Qt::CopyAction, dragged.get(), Qt::LeftButton, {});
  QApplication::sendEvent(view.viewport(), &enter);
  QDropEvent drop(corner, Qt::CopyAction, dragged.get(), Qt::LeftButton, {});
  QApplication::sendEvent(view.viewport(), &drop);
  ProcessMessages();
  EXPECT_GT(newest().SessionRef(), before);
  EXPECT_EQ(view.ScrollPosition(), QPoint(0, 0));
}

TEST_F(EditorWindow, TheRedMarginOfASelectedPhotoIsNotInTheStrip) {
  OpenFile(NewProject("ALB000020"));
  Click("btnImageBox");
  Context().Document.GetSelection(0)->DocMove(8, 30);
  Context().SaveDocument();
  EXPECT_EQ(MarginStrips::Find(Context().Page(), 0)->FillColor(), MarginStrips::Alarmed);
  const QImage& picture = Control<TPageStripList>("vrtPages").Item(0).Picture;
  const auto isRed = [&] {
    const QColor margin = picture.pixelColor(picture.width() / 40, picture.height() / 2);
    return margin.red() > margin.green() + 50;
  };
  EXPECT_FALSE(isRed());

  const qint64 painted = picture.cacheKey();
  Context().Offers.AllPagesChanged();
  ASSERT_TRUE(WaitUntil([&] { return picture.cacheKey() != painted; }));
  EXPECT_FALSE(isRed());
  EXPECT_FALSE(frmCreativeEditor->IsModified());
}

}  // namespace
