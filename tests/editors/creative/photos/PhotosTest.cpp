#include "../context/EditorFixture.h"
#include "document/effects/dtpColorEffects.h"
#include "editors/creative/context/DefaultImage.h"
#include "editors/creative/context/SinglePages.h"
#include "editors/creative/photos/NewBoxPlaces.h"
#include "editors/creative/photos/PhotoPlacement.h"
#include "editors/creative/photos/PhotosController.h"
#include "editors/creative/poolwindow/TooManyImagesDialog.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "operations/photolist/PhotoList.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Folders.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "support/ExamplePhotos.h"
#include "support/FullDisk.h"
#include "support/KeptMessages.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QDir>
#include <QDropEvent>
#include <QMimeData>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

#include <cmath>

namespace {

class Photos : public TEditorFixture {
 protected:
  Photos() {
    Panel.setFixedWidth(220);
    Row->insertWidget(0, &Panel);
    Context.Offers.QualityDialog = [this](const std::optional<QStringList>&, int) { ++QualityMessages; };
  }

  void OpenBook(int photoCount) {
    OpenFile(NewProject("ALB000020", photoCount));
    ShowEmptyPage();
    Context.View.ZoomPage();
  }
  void Choose(std::initializer_list<int> items) {
    List.SelectOnly(-1);
    for (const int item : items) List.Select(item);
    emit List.SelectionChanged();
  }
  static void Send(QWidget& target, const QMimeData& data, QPoint pos) {
    QDragEnterEvent enter(pos, Qt::CopyAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(&target, &enter);
    QDropEvent drop(pos, Qt::CopyAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(&target, &drop);
    ProcessMessages();
  }
  void DropFromPool(std::initializer_list<int> items, float x, float y) {
    Choose(items);
    Send(*Context.View.viewport(), *Context.Drops.MimeDataOf(List), PixelOf(x, y));
  }
  void DropFiles(const QStringList& files, QWidget& over, QPoint pos) {
    QList<QUrl> addresses;
    for (const QString& file : files) addresses << QUrl::fromLocalFile(file);
    QMimeData data;
    data.setUrls(addresses);
    Send(over, data, pos);
  }
  std::vector<TdtpCropBitmap*> Boxes() const {
    std::vector<TdtpCropBitmap*> boxes;
    for (TdtpShape* shape : ShapesOf(Context.Page()))
      if (shape->GetName() == "IMAGE") boxes.push_back(ShapeRoles::AsPhotoBox(shape));
    return boxes;
  }
  QString Shown() const {
    QStringList names;
    for (TdtpCropBitmap* box : Boxes()) names << ChangeExtension(FileNameOf(box->Image().GetFileName()), "");
    return names.join(' ');
  }
  int StoredPhotos() const {
    return TXmlDocument::FromFile(Variables::Project.FileName)->Root().Find("images").ChildCount();
  }

  TPhotosController Controller{Context};
  TPoolPanel& Panel = Controller.Panel();
  TPhotoList& List = *Panel.vrtPool;
  int QualityMessages = 0;
};

TEST_F(Photos, NewBoxesLandUnderTheMouseAndAreOneStep) {
  OpenBook(3);
  DropFromPool({0, 2}, 60, 40);
  ASSERT_EQ(Shown(), "IMG1 IMG3");
  EXPECT_NEAR(Boxes()[0]->DocLeft(), 60, 1);
  EXPECT_NEAR(Boxes()[0]->DocTop(), 40, 1);
  EXPECT_NEAR(Boxes()[1]->DocLeft() - Boxes()[0]->DocLeft(), 15, 0.01);
  EXPECT_EQ(Boxes()[0]->Tag(), 1);
  EXPECT_EQ(Context.UseCounts.CountOf("IMG3"), 1);
  EXPECT_EQ(Context.Offers.GetDistributedImages(), (QStringList{"IMG1", "IMG3"}));
  EXPECT_FALSE(CreativeEditorTools::FindShapeByName("DRAGDROPHINT", Context.Page())->Visible());
  EXPECT_TRUE(Document.Modified());
  Context.UndoObj.Undo();
  EXPECT_EQ(Shown(), "");
  EXPECT_FALSE(Context.UndoObj.CanUndo());
}

TEST_F(Photos, TheBoxUnderTheMouseComesFirstThenTheEmptyOnesAndNeverABackground) {
  OpenBook(5);
  TdtpCropBitmap& ground = AddPhotoBox(NewPhoto("ground.jpg"), {0, 0, 420, 290});
  ground.SetName("BACKGROUND");
  for (const float left : {10.F, 100.F, 200.F, 300.F}) {
    Context.Commands.acShapeAddCropBitmap.trigger();
    Boxes().back()->SetDocBounds(left, 10, left == 100 ? 5000 : 60, left == 100 ? 2 : 40);
  }
  Boxes()[3]->SetTag(NeverFilledTag);
  Context.Offers.IsImageEnhancementActivated = [](const QString&) { return PlainPictureTag; };
  DropFromPool({0, 1, 2, 3}, 230, 30);
  EXPECT_EQ(Shown(), "IMG2 IMG3 IMG1 IMG4 Default");
  EXPECT_EQ(Boxes()[2]->Tag(), 2);
  EXPECT_EQ(Boxes()[3]->DocLeft(), 215);
  EXPECT_EQ(QualityMessages, 1) << "the poor one was not the last";

  DropFromPool({4}, 20, 250);
  EXPECT_EQ(FileNameOf(ground.Image().GetFileName()), "ground.jpg");
  EXPECT_EQ(Boxes().size(), 6U);
}

TEST_F(Photos, TheNextPhotoIsNotMirroredAndDoesNotTurnTheBox) {
  OpenBook(2);
  DropFromPool({0}, 60, 40);
  TdtpCropBitmap& box = *Boxes()[0];
  box.SetMirrored(true);
  box.DocRotate(10);
  DropFromPool({1}, 80, 60);
  EXPECT_EQ(Shown(), "IMG2");
  EXPECT_FALSE(box.Mirrored());
  EXPECT_EQ(box.DocAngle(), 10);
}

TEST_F(Photos, APhotoInABoxWhoseLightWasCorrectedIsPrintedAsItIs) {
  OpenBook(2);
  DropFromPool({0}, 60, 40);
  TdtpCropBitmap& box = *Boxes()[0];
  auto& light = box.EffectAddClass<TdtpBrightContrEffect>();
  DropFromPool({1}, 65, 45);
  EXPECT_EQ(box.Tag(), 1) << "nothing is corrected yet";
  light.SetContrast(1.5);
  DropFromPool({0}, 65, 45);
  EXPECT_EQ(Shown(), "IMG1");
  EXPECT_EQ(box.Tag(), 2);
}

TEST_F(Photos, EnterPlacesAPhotoWithoutTheMouse) {
  OpenBook(2);
  List.SelectOnly(0);
  QTest::keyClick(&List, Qt::Key_Return);
  Select({Boxes().at(0)});
  List.SelectOnly(1);
  QTest::keyClick(&List, Qt::Key_Return);
  EXPECT_EQ(Shown(), "IMG2");

  Select({});
  QTest::keyClick(&List, Qt::Key_Return);
  EXPECT_GT(Boxes().at(1)->DocLeft(), Boxes().at(0)->DocLeft() + 5) << "or it would hide the first";
}

TEST_F(Photos, ThePhotoThatWasJustCutStaysWhenAnEmptyBoxWaits) {
  OpenBook(2);
  for (int box = 0; box < 2; ++box) Context.Commands.acShapeAddCropBitmap.trigger();
  Select({});
  for (const int photo : {0, 1}) {
    List.SelectOnly(photo);
    QTest::keyClick(&List, Qt::Key_Return);
    Select({Boxes().at(0)});
  }
  EXPECT_EQ(Shown(), "IMG1 IMG2");
}

TEST_F(Photos, AMarkedBoxIsFilledAndExchangedAboveAnEmptyOne) {
  OpenBook(2);
  for (int box = 0; box < 2; ++box) Context.Commands.acShapeAddCropBitmap.trigger();
  for (const int photo : {0, 1}) {
    Select({Boxes().at(1)});
    List.SelectOnly(photo);
    QTest::keyClick(&List, Qt::Key_Return);
    EXPECT_EQ(Shown(), photo == 0 ? "Default IMG1" : "Default IMG2");
    Boxes().at(1)->SetDocRect(Boxes().at(0)->DocRect());  // and hides that one
  }
}

TEST_F(Photos, TheViewStaysWithAFilledBoxThoughThePhotoAlsoStandsElsewhere) {
  OpenBook(2);
  DropFromPool({0}, 10, 10);
  DropFromPool({1}, Context.Page().DocWidth() - 50, 100);
  Context.View.ZoomByFactor(3);
  Context.View.ScrollBy(-10000, -10000);
  Select({Boxes().at(0)});
  List.SelectOnly(1);
  QTest::keyClick(&List, Qt::Key_Return);
  EXPECT_EQ(Shown(), "IMG2 IMG2");
  EXPECT_EQ(Context.View.ScrollPosition(), QPoint(0, 0));
}

TEST_F(Photos, BoxesAreHalfAsLargeAsTheirSideOfThePage) {
  const struct {
    TPageType Type;
    QSizeF Page;
    QSize Photo;
    QPointF Drop;
    QRectF Expected;
  } cases[] = {
      {ptCanvas, {200, 150}, {4000, 3000}, {20, 30}, {20, 30, 100, 75}},
      {ptCanvas, {200, 150}, {4000, 3000}, {150, 110}, {100, 75, 100, 75}},
      {ptPhotobookPage, {400, 150}, {4000, 3000}, {-5, -5}, {0, 0, 100, 75}},
      {ptPhotobookPage, {400, 150}, {2000, 3000}, {410, 160}, {350, 75, 50, 75}},
      {ptCanvas, {40, 40}, {1000, 50}, {0, 0}, {0, 0, 200, 10}},
      {ptCanvas, {40, 40}, {50, 1000}, {0, 0}, {0, 0, 10, 200}},
      {ptCollage, {200, 150}, {4000, 3000}, {5, 5}, {50, 37.5, 100, 75}},
  };
  for (const auto& [type, size, photo, drop, expected] : cases) {
    TdtpPage page;
    page.SetTag(TPageTypeHelper::ToPageTag(type));
    page.SetDocSize(float(size.width()), float(size.height()));
    const TSingleRect box =
        GetDefaultCropBitmapSize(page, {{}, QSizeF(size)}, photo, float(drop.x()), float(drop.y()));
    const auto tenths = [](QRectF r) { return QRectF(r.topLeft() * 10, r.size() * 10).toRect(); };
    EXPECT_EQ(tenths({box.Left, box.Top, box.Width, box.Height}), tenths(expected));
  }
}

TEST_F(Photos, PhotosInACornerStayOnThePageAndCanAllBeTaken) {
  const QSize shapes[] = {{900, 1200}, {1200, 900}, {1200, 800}, {800, 1200}, {1000, 1000}};
  for (const char* article : {"ALB000019", "GIF000002", "DPB000002"}) {
    OpenFile(NewProject(article));
    const bool isSoftcover = QString(article) == "DPB000002";
    ShowEmptyPage(isSoftcover ? Document.GetPageCount() - 1 : 0);
    const TdtpPage& page = Context.Page();
    const float right = isSoftcover ? page.DocWidth() / 2 : page.DocWidth();  // the rest is not printed
    const TFloatPoint corner{right - 5, page.DocHeight() - 5}, beside{corner.X + 10, corner.Y};
    QStringList photos;
    for (const QSize shape : shapes) photos << NewPhoto(QString("%1.jpg").arg(photos.size()), shape);
    TPhotoPlacement placement(Context);
    placement.DropImagesToDocument(photos, corner, nullptr);
    for (const QString& photo : photos) placement.DropImagesToDocument({photo}, beside, nullptr);
    Context.View.ZoomPage();
    CreativeEditorTools::UnselectAll(Document);
    ASSERT_EQ(Boxes().size(), 10U);
    for (const TdtpCropBitmap* box : Boxes()) {
      const TFloatRect place = box->DocRect();
      EXPECT_GE(std::min(place.Left, place.Top), 0);
      EXPECT_LE(place.Right, right + 0.01);
      EXPECT_LE(place.Bottom, page.DocHeight() + 0.01);
      bool canBeTaken = false;
      for (float x = place.Left + 4; x < place.Right && !canBeTaken; x += 4)
        for (float y = place.Top + 4; y < place.Bottom && !canBeTaken; y += 4) {
          TdtpShape* hit = nullptr;
          Context.View.GetHitTestInfoAt(PixelOf(x, y), hit);
          canBeTaken = hit == box;
        }
      EXPECT_TRUE(canBeTaken);
    }
    Context.Close();
  }
}

TEST_F(Photos, TheLastOfARowDoesNotHideThePhotoInTheCorner) {
  OpenBook(0);
  const TdtpPage& page = Context.Page();
  const TFloatPoint corner{page.DocWidth() - 5, page.DocHeight() - 5};
  TPhotoPlacement placement(Context);
  placement.DropImagesToDocument({NewPhoto("a.jpg")}, corner, nullptr);
  placement.DropImagesToDocument({NewPhoto("b.jpg"), NewPhoto("c.jpg")}, corner, nullptr);
  ASSERT_EQ(Boxes().size(), 3U);
  const TdtpCropBitmap &first = *Boxes()[0], &last = *Boxes()[2];
  EXPECT_GE(std::hypot(first.DocLeft() - last.DocLeft(), first.DocTop() - last.DocTop()), 8);
}

TEST_F(Photos, ARowThatWouldReachOverTheEdgeIsMovedAsAWhole) {
  OpenBook(0);
  const TdtpPage& page = Context.Page();
  const QStringList photos{NewPhoto("a.jpg"), NewPhoto("b.jpg"), NewPhoto("c.jpg")};
  TPhotoPlacement(Context).DropImagesToDocument(photos, {page.DocWidth() - 5, page.DocHeight() - 5}, nullptr);
  ASSERT_EQ(Boxes().size(), 3U);
  for (const int box : {0, 1, 2}) {
    EXPECT_NEAR(page.DocWidth() - Boxes()[box]->DocRight(), 15 * (2 - box), 0.01);
    EXPECT_NEAR(page.DocHeight() - Boxes()[box]->DocBottom(), 15 * (2 - box), 0.01);
  }
}

TEST_F(Photos, NoPhotoHidesAnotherOnAPoster) {
  OpenFile(NewProject("GIF000002", 3));
  ShowEmptyPage(0);
  DropFromPool({0, 1}, 20, 20);
  DropFromPool({2}, 20, 20);
  const TdtpPage& page = Context.Page();
  const auto corner = [this](size_t box) { return QPointF(Boxes()[box]->DocLeft(), Boxes()[box]->DocTop()); };
  ASSERT_EQ(Boxes().size(), 3U);
  EXPECT_NEAR(corner(0).x(), (page.DocWidth() - Boxes()[0]->DocWidth()) / 2, 0.01);
  EXPECT_NEAR(corner(0).y(), (page.DocHeight() - Boxes()[0]->DocHeight()) / 2, 0.01);
  for (const size_t box : {1U, 2U}) {
    EXPECT_NEAR(corner(box).x() - corner(box - 1).x(), 15, 0.01);
    EXPECT_NEAR(corner(box).y() - corner(box - 1).y(), 15, 0.01);
  }

  for (int drop = 0; drop < 10; ++drop) DropFromPool({0, 1, 2}, 20, 20);
  std::set<std::pair<int, int>> corners;
  for (size_t box = 0; box < Boxes().size(); ++box) {
    EXPECT_TRUE(QRectF(0, 0, page.DocWidth() - 5, page.DocHeight() - 5).contains(corner(box)));
    corners.emplace(corner(box).toPoint().x(), corner(box).toPoint().y());
  }
  EXPECT_EQ(corners.size(), 33U);
}

TEST_F(Photos, EmptyBoxesCascadeAndStayOnThePage) {
  Open("DPB000002");
  ShowEmptyPage(1);
  Context.Commands.acShapeAddCropBitmap.trigger();
  Context.Commands.acShapeAddCropBitmap.trigger();
  EXPECT_EQ(Boxes()[0]->DocLeft(), Context.Page().DocWidth() / 2);
  EXPECT_EQ(Boxes()[1]->DocLeft(), Boxes()[0]->DocLeft() + 10);
  EXPECT_EQ(Boxes()[1]->Tag(), -1);
  Variables::Rec_LastShapePos last;
  for (int box = 0; box < 500; ++box)
    ASSERT_LT(NextEmptyBoxPlace(Context.Page(), PrintedPartOfPage(Context), last).Left,
              Context.Page().DocWidth());
}

TEST_F(Photos, ThePictureOfEmptyBoxesMayBeMissingButNotDamaged) {
  EXPECT_FALSE(GetDefaultImage().IsEmpty());
  WriteFileSafely(CreativeEditorTools::PlaceholderPictureFile(), "kaputt");
  EXPECT_THROW(GetDefaultImage(), EUserException);
  RemoveFile(CreativeEditorTools::PlaceholderPictureFile());
  EXPECT_TRUE(GetDefaultImage().IsEmpty());
}

TEST_F(Photos, WhatCannotBePlacedIsNamed) {
  OpenBook(2);
  WriteFileSafely(List.Item(0).FileName, "kein Foto");
  List.AddPhoto(NewPhoto("IMG9.PNG"), "Stern.png");
  DropFromPool({0, 1, 2}, 60, 40);
  EXPECT_EQ(Shown(), "IMG2");
  ASSERT_EQ(Messages->Shown.size(), 1);
  EXPECT_TRUE(Messages->Shown[0].endsWith("Foto 1.jpg"));

  QPointF clipart;
  Context.Offers.AddClipart = [&](const QString&, std::optional<QPointF> place, int) { clipart = *place; };
  DropFromPool({2}, 250, 200);
  EXPECT_NEAR(clipart.x(), 250, 1);
  EXPECT_EQ(Messages->Shown.size(), 1);
}

TEST_F(Photos, FilesOfTheDesktopEnterThePoolOnceAndThePageOnRequest) {
  OpenBook(0);
  SaveShot(Window, "editor-pool-empty");
  const QStringList files = LayOutExamplePhotos(5);
  DropFiles(files, List, {20, 20});
  EXPECT_EQ(StoredPhotos(), 5);
  EXPECT_EQ(Shown(), "");
  DropFiles(files.first(2) << files[0], *Context.View.viewport(), PixelOf(30, 30));
  EXPECT_EQ(List.Count(), 5);
  ASSERT_EQ(Boxes().size(), 3U);
  EXPECT_NEAR(Boxes()[0]->DocLeft(), 30, 1);
  EXPECT_TRUE(WaitUntil([&] { return List.Loader().Files().size() == 5; }));
  SaveShot(Window, "editor-pool");

  WhenShown<TfrmDragDropTooManyImagesMessageDialog>([](auto& dialog) { dialog.btnOnlyApplyToPool->click(); });
  DropFiles(QStringList(21, files[0]), *Context.View.viewport(), PixelOf(30, 30));
  EXPECT_EQ(Boxes().size(), 3U);
  EXPECT_FALSE(Context.Busy);

  const QString firstPhoto = Boxes()[0]->Image().GetFileName();
  ASSERT_TRUE(CopyFileTo(files[4], files[0]));
  DropFiles({files[0]}, *Context.View.viewport(), PixelOf(300, 220));
  EXPECT_EQ(StoredPhotos(), 6) << "another photo of the same name";
  ASSERT_EQ(Boxes().size(), 4U);
  EXPECT_NE(Boxes()[3]->Image().GetFileName(), firstPhoto);
  EXPECT_EQ(Boxes()[0]->Image().GetFileName(), firstPhoto);
}

TEST_F(Photos, APhotoInAGroupLeavesThePoolButKeepsItsFiles) {
  OpenBook(3);
  const QString used = List.Item(0).FileName, unused = List.Item(2).FileName;
  DropFromPool({0, 1}, 60, 40);
  Select({Boxes()[0], Boxes()[1]});
  Document.Group();
  Document.SetCurrentPageIndex(5);
  Choose({0});
  Panel.mniPoolListFind->trigger();
  EXPECT_EQ(Document.CurrentPageIndex(), 2);
  EXPECT_TRUE(ShapeRoles::IsGroup(Document.GetSelection(0)));

  Choose({0, 2});
  Panel.btnImagePoolRemove->click();
  EXPECT_TRUE(List.Count() == 3 && Document.Modified()) << "nobody has agreed to it";
  TKeptMessages messages;
  {
    const TFullDisk full(100);
    Panel.btnImagePoolRemove->click();
  }
  EXPECT_EQ(List.Count(), 3) << "nothing leaves while the pages cannot be saved";
  EXPECT_EQ(messages.Take().first(), "Wollen Sie die 2 markierten Fotos aus der Bildauswahl entfernen?");
  Panel.btnImagePoolRemove->click();
  EXPECT_EQ(StoredPhotos(), 1);
  EXPECT_EQ(List.Count(), 1);
  EXPECT_TRUE(FileExists(used));
  EXPECT_FALSE(FileExists(unused));
  EXPECT_FALSE(Context.UndoObj.CanUndo());
}

TEST_F(Photos, ATurnedPhotoAndOneAroundACardAreFoundInBothDirections) {
  OpenBook(3);
  TdtpCropBitmap& turned = AddPhotoBox(NewPhoto("IMG2_090.JPG"), {20, 20, 120, 95});
  TdtpCropBitmap& ground = AddPhotoBox(NewPhoto("IMG3F-2.JPG"), {0, 0, 420, 290});
  ground.SetName("BACKGROUND");
  for (const auto& [item, box] : {std::pair{1, &turned}, {2, &ground}}) {
    CreativeEditorTools::UnselectAll(Document);
    Choose({item});
    Panel.mniPoolListFind->trigger();
    ASSERT_EQ(Document.GetSelectionCount(), 1);
    EXPECT_EQ(Document.GetSelection(0), box);
    List.SelectOnly(-1);
    Context.Offers.ShowInPool(UseKeyOf(*box));
    EXPECT_EQ(List.Selection(), std::vector{item});
  }
  Context.Offers.ShowInPool(turned.Image().GetFileName());
  EXPECT_EQ(List.Selection(), std::vector{1});
}

TEST_F(Photos, ThePoolWindowHandsItsPhotosBack) {
  OpenBook(3);
  WhenShown<TfrmCreativeEditorPool>([](TfrmCreativeEditorPool& window) {
    QTest::keyClick(window.vrtPool, Qt::Key_Home);
    window.btnImagePoolDelete->click();
    window.btnBackward->click();
  });
  Panel.btImagePoolAppend->click();
  EXPECT_EQ(List.Count(), 2);
  EXPECT_EQ(StoredPhotos(), 2);
  Context.Offers.ShowInPool("C:\\Anderswo\\img3.jpg");
  EXPECT_EQ(List.Selection(), std::vector{1});
}

TEST_F(Photos, WorkCanBeTakenBackAfterAVisitToThePoolWindowUnlessAPhotoHasLeftThere) {
  OpenBook(2);
  const auto visit = [this](bool removes) {
    WhenShown<TfrmCreativeEditorPool>([removes](TfrmCreativeEditorPool& window) {
      QTest::keyClick(window.vrtPool, Qt::Key_Home);
      if (removes) window.btnImagePoolDelete->click();
      window.btnBackward->click();
    });
    Panel.btImagePoolAppend->click();
  };
  DropFromPool({0}, 60, 40);
  visit(false);
  EXPECT_FALSE(Document.Modified());
  Context.UndoObj.Undo();
  EXPECT_EQ(Shown(), "");
  visit(false);
  EXPECT_TRUE(Context.UndoObj.CanReddo());
  visit(true);
  EXPECT_EQ(List.Count(), 1);
  EXPECT_FALSE(Context.UndoObj.CanReddo());

  DropFromPool({0}, 60, 40);
  Context.UndoObj.Undo();
  visit(false);
  Choose({0});
  Panel.btnImagePoolRemove->click();
  EXPECT_EQ(List.Count(), 0);
  EXPECT_FALSE(Context.UndoObj.CanReddo());
}

TEST_F(Photos, PagesThatTheCustomerMayGoBackToFindTheirPhotosAlsoWhenTheseHaveLeftThePool) {
  OpenBook(2);
  Variables::Project.Saved = true;
  DropFromPool({0, 1}, 60, 40);
  ASSERT_TRUE(Context.acFileSaveExecute());
  const QStringList photos = {Boxes()[0]->Image().GetFileName(), Boxes()[1]->Image().GetFileName()};
  for (TdtpCropBitmap* box : Boxes()) {
    const TUndoBracket step(Context.UndoObj);
    Context.Page().ShapeRemove(box);
  }
  Choose({0});
  Panel.btnImagePoolRemove->click();
  WhenShown<TfrmCreativeEditorPool>([](TfrmCreativeEditorPool& window) {
    QTest::keyClick(window.vrtPool, Qt::Key_Home);
    window.btnImagePoolDelete->click();
    window.btnBackward->click();
  });
  Panel.btImagePoolAppend->click();
  EXPECT_EQ(List.Count(), 0);
  EXPECT_TRUE(Context.RefuseChanges());
  ASSERT_EQ(Boxes().size(), 2U);
  for (const QString& photo : photos) EXPECT_TRUE(FileExists(photo)) << photo.toStdString();
}

TEST_F(Photos, SmallCopiesOfEarlierVersionsGetTheTimeOfTheirPhotos) {
  const QString file = NewProject("ALB000020", 2), folder = ProjectPaths::ProjectFolderOf(file);
  const QDateTime taken(QDate(2019, 7, 14), QTime(9, 30));
  const QString half = folder + "Images/IMG2.JPG", late = folder + "Thumbnails/IMG2.JPG";
  WriteFileSafely(half, ReadFile(half).first(2000));
  WriteFileSafely(late, QByteArray());
  for (const QString& name : {folder + "Images/IMG1.JPG", half}) {
    QFile photo(name);
    ASSERT_TRUE(photo.open(QIODevice::ReadWrite) && photo.setFileTime(taken, QFile::FileModificationTime));
  }
  OpenFile(file);
  EXPECT_EQ(QFileInfo(folder + "Thumbnails/IMG1.JPG").lastModified(), taken);
  EXPECT_NE(QFileInfo(late).lastModified(), taken) << "an empty file is not touched";
}

TEST_F(Photos, ThePoolOfAMovedProjectIsMended) {
  for (const bool areEmpty : {false, true}) {
    const QString file = NewProject("ALB000020", 3);
    const QString folder = ChangeExtension(file, "");
    WriteFileSafely(file, ReadFile(file).replace(folder.toUtf8(), "C:\\Users\\Anna\\Projekt"));
    for (const char* lost : {"/Images/IMG1.JPG", "/Thumbnails/IMG2.JPG"})
      areEmpty ? WriteFileSafely(folder + lost, QByteArray()) : void(RemoveFile(folder + lost));
    OpenFile(file);
    EXPECT_EQ(StoredPhotos(), 3) << "the lost one may come back";
    ASSERT_EQ(List.Count(), 2);
    EXPECT_EQ(List.Item(0).FileName, folder + "/Thumbnails/IMG2.JPG");
    EXPECT_GT(FileSize(List.Item(0).FileName), 0);
  }
}

TEST_F(Photos, ThatAreAwayKeepTheirPlacesUntilTheyAreReplaced) {
  OpenBook(2);
  DropFromPool({0}, 60, 40);
  DropFromPool({1}, 250, 40);
  const QString images = Context.ProjectFolder() + "Images", away = Context.ProjectFolder() + "Away";
  const auto readAgain = [this] {
    Context.Notices.ProjectRead.Call();
    Context.Notices.Loaded.Call();
  };
  ASSERT_TRUE(QDir().rename(images, away));
  readAgain();
  EXPECT_EQ(List.Count(), 0);
  EXPECT_TRUE(LacksPictures(Context.Page()));

  // The same photo can be fetched again. A box that waits for its own takes it only when it is dropped there.
  DropFiles({Context.ProjectFolder() + "Thumbnails/IMG1.JPG"}, *List.viewport(), {20, 20});
  ASSERT_EQ(List.Count(), 1);
  EXPECT_EQ(StoredPhotos(), 3);
  const QString added = ChangeExtension(FileNameOf(List.Item(0).FileName), "");
  DropFromPool({0}, 60, 200);
  EXPECT_EQ(Shown(), "IMG1 IMG2 " + added);
  DropFromPool({0}, 70, 50);
  EXPECT_EQ(Shown(), added + " IMG2 " + added);

  for (const QString& name : ListFiles(away)) MoveFileTo(away + '/' + name, images + '/' + name);
  readAgain();
  EXPECT_EQ(List.Count(), 3);
  EXPECT_EQ(StoredPhotos(), 3);
  EXPECT_FALSE(LacksPictures(Context.Page()));
}

}  // namespace
