#include "editors/creative/preview/NavigatorButtons.h"
#include "editors/creative/preview/PageStripList.h"
#include "editors/creative/preview/PreviewPicture.h"
#include "editors/creative/preview/ProjectPreview.h"
#include "editors/creative/preview/StripPictures.h"
#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"
#include "operations/pages/DragDropHints.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"
#include "support/ExamplePhotos.h"
#include "support/FullDisk.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"
#include "support/StandInMainForm.h"
#include "support/WaitUntil.h"

#include <QLabel>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

namespace {

class Preview : public TNewProjectFixture, public IDocumentLender {
 protected:
  using TWindow = TfrmCreativeEditorPreviewAdv;

  Preview() {
    Parts.Settings().SetPrgDirectory(ProgramFolder());
    TMvpRegistry registry;
    registry.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TStandInMainForm>()));
    RegisterPreviewModule(registry);
    for (int index = 0; index < registry.GetCount(); ++index)
      Parts.Controller->AddModule(*registry.GetItems(index));
  }
  TdtpDocument& LentDocument() override { return *Document; }
  bool IsProjectList() const override { return true; }

  static void WhenRendered(const std::function<void(TWindow&)>& act) {
    WhenShown<TWindow>([act](TWindow& window) {
      EXPECT_TRUE(WaitUntil([&] { return !window.ienPreview->Picture().isNull(); }));
      act(window);
    });
  }
  int ShowStored(const QString& file, bool isContinue) {
    const auto param = PreviewProjectParam(file, 1, isContinue);
    Parts.Controller->ExecuteOnTop("CREATIVEEDITORPREVIEW", param);
    return param->GetModalResult();
  }

  std::unique_ptr<TdtpDocument> Document;
};

TEST_F(Preview, TurnsThePagesOfALentBookAndLeadsToTheBasket) {
  const QString file = NewProject("ALB000020");
  Document = OpenDocument(file);
  const QStringList photos = LayOutExamplePhotos(2);
  CreativeEditorTools::ForEachPhotoBox(*Document->GetLoadedPages(0), [&](TdtpCropBitmap& box) {
    if (box.Tag() != -1) return;
    box.SetTag(1);
    CreativeEditorTools::LoadPhoto(box, photos[0]);
  });
  auto& poor = Document->GetLoadedPages(2)->ShapeAddNew(
      CreativeEditorTools::NewPhotoBox(150, {20, 20, 380, 250}, 0, NewPhotos(1)[0].Thumbnail));
  poor.SetName("IMAGE");
  poor.SetTag(1);
  // In a group it is printed no better.
  Document->SetCurrentPageIndex(2);
  Document->AddToSelection(&poor);
  Document->AddToSelection(&Document->GetCurrentPage()->ShapeAddNew(
      CreativeEditorTools::NewPhotoBox(150, {20, 20, 30, 20}, 0, poor.Image().GetFileName())));
  Document->Group();
  ASSERT_EQ(Document->GetCurrentPage()->ShapeIndexOf(&poor), -1);
  Document->ClearSelection();
  RemoveFile(ChangeExtension(file, "") + "/Previews/PREVIEW000.jpg");

  WhenRendered([](TWindow& window) {
    SaveShot(window, "preview-book");
    EXPECT_EQ(window.lblPreis->text(), "34,95 €*");
    EXPECT_EQ(window.btnBackward->text(), "Bearbeiten");
    EXPECT_EQ(window.vrtPages->Count(), 13);
    EXPECT_FALSE(window.Navigator->btnNavigatorLeftPrior->isEnabled());
    EXPECT_FALSE(window.pnlWarning->isVisible());
    QTest::mouseMove(window.ienPreview, {window.ienPreview->width() - 45, 30});
    EXPECT_TRUE(window.Navigator->btnNavigatorRightNext->isVisible());
    EXPECT_FALSE(window.Navigator->btnNavigatorLeftNext->isVisible());
    window.Navigator->btnNavigatorRightNext->click();
    QTest::keyClick(window.vrtPages, Qt::Key_Right);
    EXPECT_EQ(window.ienPreview->lblLeftPage->text(), "Seite 3");
    EXPECT_EQ(window.vrtPages->Selection(), std::vector{2});
    EXPECT_TRUE(window.pnlWarning->isVisible());
    EXPECT_GT(window.pnlWarning->y(), window.ienPreview->lblLeftPage->y()) << "it hides nothing of the page";
    QEvent enter(QEvent::Enter);
    QApplication::sendEvent(window.pnlWarning, &enter);
    SaveShot(window, "preview-warning");
    window.btnForward->click();
  });
  EXPECT_EQ(ShowProjectPreview(*this, file, 1, true), mrOk);
  EXPECT_EQ(Document->CurrentPageIndex(), 2);
  EXPECT_TRUE(FileExists(ChangeExtension(file, "") + "/Previews/PREVIEW000.jpg"));
  EXPECT_EQ(PreviewLender(), nullptr);
}

TEST_F(Preview, ASecondClickOnTheEditorsButtonDoesNotClosePagesThatNobodyHasSeen) {
  WhenRendered([](TWindow& window) {
    QTest::mouseClick(window.btnForward, Qt::LeftButton);
    QTest::mouseDClick(window.btnForward, Qt::LeftButton);
    EXPECT_TRUE(window.isVisible());
    EXPECT_TRUE(WaitUntil([&] {
      QTest::mouseClick(window.btnForward, Qt::LeftButton);
      return !window.isVisible();
    }));
  });
  EXPECT_EQ(ShowStored(NewProject("LIN000001"), true), mrOk);
}

TEST_F(Preview, ThePriceIsWhatTheBasketWillAskFor) {
  const QString file = NewProject("ALB000020");
  const auto project = TXmlDocument::FromFile(file);
  TXmlNode box = project->Root().ChildOrAppend("crosssellings").Append("crossselling");
  for (const auto& [name, value] : {std::pair{"product", "BOX"}, {"article", "BOX000002"}, {"quantity", "2"}})
    box.SetAttribute(name, value);
  project->SaveToFile(file);
  EXPECT_EQ(TPreviewedProject(file, nullptr).Description(3).Price, "130,75 €*");
}

TEST_F(Preview, LoadsStoredProjectsItself) {
  WhenRendered([](TWindow& window) {
    SaveShot(window, "preview-canvas");
    EXPECT_FALSE(window.pnlPages->isVisible());
    EXPECT_FALSE(window.btnForward->isVisible());
    window.btnBackward->click();
  });
  EXPECT_EQ(ShowStored(NewProject("LIN000001"), false), mrNo);

  const QString calendar = NewProject("CAL000001");
  CreateFolder(ChangeExtension(calendar, "") + "/Previews");
  WriteFileSafely(ChangeExtension(calendar, "") + "/Previews/PREVIEW002.bmp", "kaputt");
  WhenRendered([](TWindow& window) {
    SaveShot(window, "preview-calendar");
    EXPECT_EQ(window.vrtPages->Item(1).Caption, "1. Monat");
    EXPECT_FALSE(window.vrtPages->Item(1).Picture.isNull());
    window.close();
  });
  EXPECT_EQ(ShowStored(calendar, true), mrNone);
}

TEST_F(Preview, ItsStripLeavesOutThePromptsThatTheEditorsKeeps) {
  const QString file = NewProject("ALB000020");
  Document = OpenDocument(file);
  TdtpPage& page = *Document->GetLoadedPages(2);
  CreativeEditorTools::SetVisibilityOfDragDropHintOfPage(page);
  const QImage withHint = TStripPictures::Paint(*Document, page);
  const TStripPictures stored(file);
  stored.Save(2, withHint);
  Document->SetModified(false);
  const auto show = [&](const std::function<void()>& open) {
    WhenRendered([&](TWindow& window) {
      const QImage shown = window.vrtPages->Item(2).Picture;
      EXPECT_EQ(shown.size(), withHint.size());
      EXPECT_NE(shown, withHint);
      SaveShot(window, "preview-no-prompts");
      window.close();
    });
    open();
    EXPECT_EQ(stored.Load(2), withHint);
  };
  show([&] { ShowProjectPreview(*this, file, 1, false); });
  // Its file notes the prompt as hidden.
  show([&] { ShowStored(file, false); });
  EXPECT_EQ(TStripPictures::Paint(*Document, page), withHint);
  EXPECT_FALSE(Document->Modified());
}

TEST_F(Preview, ItsStripShowsPhotosThatAreBack) {
  const QString file = NewProject("ALB000020");
  Document = OpenDocument(file);
  const QString photo = LayOutExamplePhotos(1).first(), away = photo + ".away";
  TdtpPage& page = *Document->GetLoadedPages(2);
  page.ShapeAddNew(CreativeEditorTools::NewPhotoBox(150, {20, 20, 380, 250}, 0, photo)).SetTag(1);
  const TPreviewedProject project(file, this);
  const QImage whole = project.StripPicture(2);
  page.SetIsThumbnailModified(true);
  ASSERT_TRUE(QFile::rename(photo, away));
  page.DropPictures();
  EXPECT_NE(project.StripPicture(2), whole);
  TStripPictures(file).DeleteAll();
  ASSERT_TRUE(QFile::rename(away, photo));
  EXPECT_EQ(project.StripPicture(2), whole);
  EXPECT_EQ(TStripPictures(file).Load(2), whole);
}

TEST_F(Preview, ASavedWallIsDescribedByItsElements) {
  const QString element =
      CatalogueDocuments::DefProduct("PWA").Child("articles").FirstChild().AttributeOr("id");
  const QString file = ProjectsFolder + "PWA_1.prj";
  WriteFileSafely(
      file, R"(<project version="3" product="PWA" elementsize="MINI" article=")" + element.toUtf8() + "\"/>");
  Document = std::make_unique<TdtpDocument>();
  Document->New();
  Document->GetCurrentPage()->SetDocSize(1000, 400);
  float left = 20;
  for (const QString& photo : LayOutExamplePhotos(3)) {
    auto box =
        CreativeEditorTools::NewPhotoBox(80, {std::exchange(left, left + 330), 100, 300, 200}, 0, photo);
    box->SetName(element);
    box->SetTag(1);
    Document->ShapeAdd(std::move(box));
  }
  WhenRendered([](TWindow& window) {
    SaveShot(window, "preview-wall");
    EXPECT_EQ(window.lblDescription1->text(), "Fotowand Mini");
    EXPECT_EQ(window.lblDescription2->text(), "3 Elemente");
    EXPECT_FALSE(window.lblPreis->text().startsWith('0'));
    window.close();
  });
  ShowProjectPreview(*this, file, 1, true);
}

TEST_F(Preview, PagesAreShownOnAFullDiskAndStickersEightTimes) {
  const QString file = NewProject("GIF000005");
  const QSize single = TPreviewedProject(file, nullptr).Render(0, {200, 200}).size();
  WriteFileSafely(file, ReadFile(file).replace("GIF000005\"", "GIF000055\""));
  CatalogueDocuments::DefArticle("GIF", "GIF000005").SetAttribute("id", "GIF000055");
  TPreviewedProject stickers(file, nullptr);
  const TFullDisk full(100);
  EXPECT_EQ(stickers.Render(0, {200, 200}).size(), QSize(4 * single.width() + 30, 2 * single.height() + 10));
}

TEST_F(Preview, AProjectWithoutPagesCannotBeOrdered) {
  const QString file = NewProject("ALB000020");
  RemoveFile(ProjectPaths::DatFileOf(file));
  WhenShown<TWindow>([](TWindow& window) {
    EXPECT_FALSE(window.btnForward->isEnabled());
    window.close();
  });
  ShowStored(file, true);
}

}  // namespace
