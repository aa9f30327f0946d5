#include "foundation/net/NetTransfer.h"
#include "operations/newproject/ProductRoutes.h"
#include "operations/newproject/ProductStart.h"
#include "operations/photowall/SpecialEditors.h"
#include "operations/pool/PoolImages.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/ProjectLookups.h"
#include "projects/files/EditorParams.h"
#include "projects/model/NonPrintProject.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "support/FullDisk.h"
#include "support/NewProjectFixture.h"
#include "support/TestContentLibrary.h"
#include "support/TestNetwork.h"

namespace {

/// Stands in for everything to which the start of a product can lead, and notes what it is asked.
struct TRouteRecorder : IPoolWindow, IBookAssistant, IDesignSelection, ISpecialCreators, IBasketProjects {
  bool ChoosePhotos(TPoolImages& images) override {
    Steps << "pool";
    for (const TNewProjectImage& photo : TSampleProgram::NewPhotos(2)) {
      const auto image = std::make_shared<TPoolImage>();
      image->SetOriginalFilename(photo.File);
      image->SetImagesFilename(photo.Duplicate);
      image->SetThumbnailsFilename(photo.Thumbnail);
      image->SetWidth(photo.Width);
      image->SetHeight(photo.Height);
      images.AddItem(image);
    }
    return ConfirmsPhotos;
  }
  TBookAssistantResult Run(TNonPrintProject& project) override {
    Steps << "assistant " + project.GetArticleId();
    return AssistantResult;
  }
  void ShowDesignSelection(const QString& foreignId, bool newProject) override {
    Steps << (newProject && !foreignId.isEmpty() ? "designs" : "wrong designs");
  }
  void ProjectCreatePWA() override { Steps << "wall"; }
  void ProjectCreateLAS(const QString&, const QString&) override { Steps << "laser"; }
  QStringList GetProjectIds(TProductGroup) override { return {}; }

  QStringList Steps;
  bool ConfirmsPhotos = true;
  TBookAssistantResult AssistantResult = barAborted;
};

struct TRecordingController : TApplicationController {
  bool HasModule(const QString& actionName) const override { return Modules.contains(actionName); }
  void ExecuteOnTop(const QString& actionName, const TActionParam& param) override {
    Recorder->Steps << actionName;
    Param = param;
    WasWaiting = frmPleaseWaitProgress && frmPleaseWaitProgress->isVisible();
  }

  std::shared_ptr<TRouteRecorder> Recorder = std::make_shared<TRouteRecorder>();
  QStringList Modules = {"POSTEREDITOR", "PHOTOWALLEDITOR", "LASEREDITOR"};
  TActionParam Param;
  bool WasWaiting = false;
};

class ProductRoutes : public TNewProjectFixture {
 protected:
  ProductRoutes() {
    MainApp.SetController(Controller);
    Slots.Store<IPoolWindow>(Controller->Recorder);
    Slots.Store<IBookAssistant>(Controller->Recorder);
    Slots.Store<IDesignSelection>(Controller->Recorder);
    Slots.Store<ISpecialCreators>(Controller->Recorder);
    Slots.Store<IBasketProjects>(Controller->Recorder);
    Slots.Store<INetTransferFactory>(Network);
  }

  static void SetAction(const QString& article, const QString& action) {
    CatalogueDocuments::DefArticle(article.left(3), article).SetAttribute("action", action);
    TakeOverCatalogue();
  }

  /// What happened, and how many projects there are afterwards.
  QString Start(const QString& article) {
    RemoveFolder(ProjectsFolder);
    CreateFolder(ProjectsFolder);
    Recorder.Steps.clear();
    Messages->Shown.clear();
    ProductStart.StartArticle(article.left(3), article);
    EXPECT_FALSE(frmPleaseWaitProgress) << "no editor has opened that could close it";
    return (Recorder.Steps + Messages->Shown).join(", ") + " | " +
           QString::number(ListFolders(ProjectsFolder).size());
  }

  QString OpenedFile() const { return dynamic_cast<IFileNameParam&>(*Controller->Param).GetFilename(); }
  QString StartDesign() const {
    return dynamic_cast<IStartDesignParam&>(*Controller->Param).GetStartDesign();
  }

  const std::shared_ptr<TRecordingController> Controller = std::make_shared<TRecordingController>();
  const std::shared_ptr<TTestNetwork> Network = std::make_shared<TTestNetwork>();
  TRouteRecorder& Recorder = *Controller->Recorder;
  TProductStart ProductStart;
};

}  // namespace

TEST_F(ProductRoutes, WhatTheShopNoLongerHasStartsNothing) {
  const QString gone = "Dieses Produkt wird im Sortiment dieser Software nicht angeboten. | 0";
  // Their price lists have stayed in the currency of former times.
  for (const char* article : {"CAL000001", "GIF000001"})
    CatalogueDocuments::SpecArticle(QString(article).left(3), article)
        .Child("prices")
        .SetAttribute("currency", "DEM");
  for (const char* article : {"ALB999999", "XYZ000001", "PHO999999", "CAL000001"})
    EXPECT_EQ(Start(article), gone);
  CatalogueDocuments::DefArticle("GIF", "GIF000001").SetAttribute("link", "file:///bin/sh");
  EXPECT_NE(Start("GIF000001"), gone) << "what is sold elsewhere needs no price here";
}

TEST_F(ProductRoutes, FollowModuleAndAction) {
  const std::tuple<QString, QString, QString> cases[] = {
      {"ALB000020", "EDITOR", "CREATIVEEDITOR | 1"},
      {"ALB000020", "POOL", "pool, CREATIVEEDITOR | 1"},
      {"ALB000020", "BOOKASSISTANT", "assistant ALB000020 | 0"},
      {"CAL000001", "DESIGNSELECTION", "designs | 0"},
      {"ALB000020", "NOTHING", " | 0"},
      {"PHO000001", "EDITOR", "POSTEREDITOR | 0"},
      {"PWA000001", "EDITOR", "wall, PHOTOWALLEDITOR | 1"},
      {"PWA000001", "POOL", " | 0"},
      {"LAS000001", "POOL", "laser, LASEREDITOR | 1"}};
  for (const auto& [article, action, expected] : cases) {
    SetAction(article, action);
    EXPECT_EQ(Start(article), expected) << action.toStdString();
  }
}

TEST_F(ProductRoutes, CreateNothingForAProductWithoutEditor) {
  Controller->Modules.clear();
  for (const char* article : {"PHO000001", "PWA000001", "LAS000001"})
    EXPECT_EQ(Start(article), "Dieses Produkt kann mit diesem Programm nicht gestaltet werden. | 0");
}

TEST_F(ProductRoutes, ALinkThatCannotBeOpenedIsReported) {
  CatalogueDocuments::DefArticle("GIF", "GIF000001").SetAttribute("link", "file:///bin/sh");
  EXPECT_EQ(Start("GIF000001"), "Internetseite konnte nicht geöffnet werden! | 0");
}

TEST_F(ProductRoutes, ThePoolsPhotosEnterTheProjectUnlessTheCustomerGivesUp) {
  SetAction("ALB000020", "POOL");
  Start("ALB000020");
  EXPECT_TRUE(Controller->WasWaiting);
  const auto project = TXmlDocument::FromFile(OpenedFile());
  const TXmlNode images = project->Root().Child("images");
  ASSERT_EQ(images.ChildCount(), 2);
  EXPECT_EQ(images.ChildAt(1).AttributeOr("file"), "/Urlaub/Foto 2.jpg");
  EXPECT_TRUE(FileExists(images.ChildAt(1).AttributeOr("duplicate")));

  Recorder.ConfirmsPhotos = false;
  EXPECT_EQ(Start("ALB000020"), "pool | 0");
}

TEST_F(ProductRoutes, TheAssistantMayHandOverToTheEditor) {
  SetAction("ALB000020", "BOOKASSISTANT");
  Recorder.AssistantResult = barGotoPool;
  EXPECT_EQ(Start("ALB000020"), "assistant ALB000020, CREATIVEEDITOR | 1");
  Recorder.AssistantResult = barCreativeEditor;
  EXPECT_EQ(Start("ALB000020"), "assistant ALB000020 | 0");
  Recorder.AssistantResult = static_cast<TBookAssistantResult>(3);
  EXPECT_THROW(Start("ALB000020"), EBaseException);
  EXPECT_FALSE(ProductStart.IsUpdating());
}

TEST_F(ProductRoutes, TheContentLibraryChoosesTheFirstDesign) {
  SetAction("CRD000003", "TESSARY");
  TTestContentLibrary::ForgetLibrary();
  EXPECT_EQ(Start("CRD000003"), "CREATIVEEDITOR, Mehr herunterladen ist nicht verfügbar | 1");

  const TTestContentLibrary library;
  library.Answer("1000010;;;;;Taufe.xml;;");
  EXPECT_EQ(Start("CRD000003"), "CREATIVEEDITOR | 1");
  EXPECT_EQ(StartDesign(), ResourcesFolder() + "Designs/CRD/Taufe.xml");
  EXPECT_EQ(library.Asked(),
            QStringList({"CRD", "CRD000003", "Designs", "LST", "CRD000003", "CARDFRONTSHEET", "Velmora",
                         ProgramFolder(), "de", OpenedFile(), "", "Weiter", "111110"}));

  library.Answer("1000010;;;;;..\\..\\..\\Projects\\x.xml;;");
  Start("CRD000003");
  EXPECT_EQ(StartDesign(), "");
  library.Answer("0000000;;;;;;;");
  EXPECT_EQ(Start("CRD000003"), " | 0");

  // Without the library the customer's choice on the tile counts all the same.
  Network->IsOnline = false;
  Variables::Select.Additives = {"quantity;surface;", "20;MAT;"};
  ProductStart.GetProduct();
  EXPECT_TRUE(Messages->Shown.value(0).startsWith("Der Computer ist nicht mit dem Internet verbunden."));
  EXPECT_TRUE(ReadFile(OpenedFile()).contains(R"(id="QUANTITY" value="20")"));
}

TEST_F(ProductRoutes, AFailureLeavesNoTrace) {
  SetAction("ALB000020", "EDITOR");
  {
    const TFullDisk full(300);
    EXPECT_EQ(Start("ALB000020"),
              "Das Projekt konnte nicht angelegt werden.\r"
              "Bitte prüfen Sie das Projektverzeichnis und den freien Speicherplatz. | 0");
  }
  EXPECT_TRUE(ListEntries(ProjectsFolder).empty());
  EXPECT_TRUE(Recorder.Steps.isEmpty());

  Messages->Shown.clear();

  // No folder can be made below a file.
  RemoveFolder(ProjectsFolder);
  WriteFileSafely(ProjectsFolder.chopped(1), QByteArray("x"));
  Parts.Settings().SetProjectsPath({});
  ProductStart.StartArticle("ALB", "ALB000020");
  EXPECT_EQ(Messages->Shown,
            QStringList("Das Projekt konnte nicht angelegt werden.\r"
                        "Bitte prüfen Sie das Projektverzeichnis und den freien Speicherplatz."));
}

TEST_F(ProductRoutes, ALinkFindsAnArticleWhoseIdHasSmallLetters) {
  using namespace CatalogueDocuments;
  for (TXmlNode article : {DefArticle("CRD", "CRD000001"), SpecArticle("CRD", "CRD000001")})
    article.SetAttribute("id", "CRD0000xl");
  TakeOverCatalogue();
  EXPECT_EQ(Start("CRD0000xl"), "CREATIVEEDITOR | 1");
}

TEST_F(ProductRoutes, EverySampleArticleOfThePageEditorMakesAProjectThatLoadsAgain) {
  Recorder.AssistantResult = barGotoPool;
  int count = 0;
  for (const QString& article : DesignedArticles()) {
    if (Start(article) == "designs | 0") continue;
    SCOPED_TRACE(article.toStdString());
    ASSERT_EQ(Recorder.Steps.value(Recorder.Steps.size() - 1), "CREATIVEEDITOR");
    EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(OpenedFile())->GetArticleId(), article);
    EXPECT_GT(OpenDocument(OpenedFile())->GetPageCount(), 0);
    ++count;
  }
  EXPECT_GT(count, 10);
}
