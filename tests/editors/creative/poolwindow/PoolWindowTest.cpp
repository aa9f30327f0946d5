#include "editors/creative/context/UseCounts.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "operations/photolist/PhotoList.h"
#include "operations/shapes/PictureShapes.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "support/ExamplePhotos.h"
#include "support/KeptMessages.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QLabel>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

namespace {

class PoolWindow : public TNewProjectFixture {
 protected:
  PoolWindow() { Parts.Settings().SetPrgDirectory(ProgramFolder()); }

  static void WaitForPictures(TPhotoList& list, int count) {
    ASSERT_TRUE(WaitUntil([&] {
      list.viewport()->repaint();
      return list.Count() == count && list.Loader().Files().size() >= std::min(count, 4);
    }));
  }
};

TEST_F(PoolWindow, PhotosAreChosenBeforeTheProjectIsMade) {
  LayOutExamplePhotos(9);
  BeginProject("GIF000002");
  Parts.Settings().SetPoolPath("/nicht/mehr/da/");
  WhenShown<TfrmCreativeEditorPool>([](TfrmCreativeEditorPool& window) {
    WaitForPictures(*window.vrtShellList, 9);
    SaveShot(window, "pool-window-empty");
    EXPECT_EQ(window.lblShellList->text(), "9 Fotos");
    QTest::keyClick(window.vrtShellList, Qt::Key_Right);
    EXPECT_EQ(window.lblShellList->text(), "1 Foto");
    window.btnShellList->click();
    EXPECT_EQ(window.lblPoolTotal->text(), "1 Foto");
    window.vrtShellList->SelectOnly(-1);
    window.btnShellList->click();
    EXPECT_EQ(window.lblPoolTotal->text(), "9 Fotos");
    WaitForPictures(*window.vrtPool, 9);
    window.findChild<QToolButton*>("btnShellListThumbnailsPlus")->click();
    QTest::keyClick(window.vrtPool, Qt::Key_Right);
    QTest::keyClick(window.vrtPool, Qt::Key_Delete);
    SaveShot(window, "pool-window");
    window.btnForward->click();
  });
  TPoolImages images;
  EXPECT_TRUE(TPoolWindow().ChoosePhotos(images));
  ASSERT_EQ(images.GetItemCount(), 9);
  EXPECT_TRUE(FileExists(images.GetItemByIndex(8)->GetThumbnailsFilename()));
  EXPECT_EQ(Parts.Settings().GetPoolPath(), ProgramFolder() + "Examples/");

  Variables::SetSettings();
  WhenShown<TfrmCreativeEditorPool>([](TfrmCreativeEditorPool& window) {
    EXPECT_EQ(window.vrtShellList->Columns(), 4);
    window.btnBackward->click();
  });
  EXPECT_FALSE(TPoolWindow().ChoosePhotos(images));
}

TEST_F(PoolWindow, DeletesOnlyUnusedFilesOfItsOwnProject) {
  const auto document = OpenDocument(NewProject("ALB000020"));
  std::vector<TNewProjectImage> photos = NewPhotos(3);
  photos[2].Duplicate =
      Variables::Project.GetPatch() + Variables::Project.GetName() + "/Images/../../Brief.txt";
  WriteFileSafely(photos[2].Duplicate, "wichtig");
  TPoolImages images;
  for (const TNewProjectImage& photo : photos) {
    const auto image = std::make_shared<TPoolImage>();
    image->SetImagesFilename(photo.Duplicate);
    image->SetThumbnailsFilename(photo.Thumbnail);
    images.AddItem(image);
  }
  document->ShapeAdd(CreativeEditorTools::NewPhotoBox(150, {10, 10, 50, 50}, 0, photos[1].Thumbnail));
  TUseCounts counts;
  counts.Recount(*document);

  TfrmCreativeEditorPool window(nullptr, images, &counts);
  window.ShowForm();
  EXPECT_FALSE(window.btnImagePoolDelete->isEnabled());
  QTest::keyClick(window.vrtPool, Qt::Key_A, Qt::ControlModifier);
  window.btnImagePoolDelete->click();
  EXPECT_EQ(window.PoolImages().GetItemCount(), 3) << "nobody has agreed to it";
  TKeptMessages messages;
  window.btnImagePoolDelete->click();
  EXPECT_EQ(messages.Take(), QStringList("Wollen Sie die 3 markierten Fotos aus der Bildauswahl entfernen?"));
  EXPECT_EQ(window.PoolImages().GetItemCount(), 0);
  EXPECT_TRUE(window.vrtPool->HintPanel()->isVisible());
  EXPECT_FALSE(FileExists(photos[0].Duplicate) || FileExists(photos[0].Thumbnail));
  EXPECT_TRUE(FileExists(photos[1].Duplicate) && FileExists(photos[1].Thumbnail));
  EXPECT_TRUE(FileExists(photos[2].Duplicate));
}

}  // namespace
