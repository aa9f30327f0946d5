/*
 * Puts the file selection and the project's photo pool side by side in a window and works them
 * with clicks, keys and drops as a user would. Photos travel from Files to Images, from there to
 * an IPoolEdit, and through it into Pool, whose changes both frames then show. Folders and pool
 * are read in the background and a drop is carried out only after its event, so Settle has to run
 * before anything is counted. The frames' settings outlast the window, which lets a test close it
 * and look at what the next one finds.
 */
#include "operations/photolist/FileDragDrop.h"
#include "operations/photolist/ImageSorter.h"
#include "operations/photolist/PhotoList.h"
#include "operations/photolist/PoolHint.h"
#include "operations/photolist/fraFileSelection.h"
#include "operations/photolist/fraProjectImages.h"
#include "operations/pool/ShowFileErrors.h"
#include "operations/pool/frmCreativeEditorPoolError.h"
#include "platform/application/Application.h"
#include "platform/controls/FolderTree.h"
#include "platform/controls/Picture.h"
#include "platform/images/ImageInfo.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/thumbnails/ThumbnailAlbum.h"
#include "support/Environment.h"
#include "support/PoolFixture.h"
#include "support/Sanitizers.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QBoxLayout>
#include <QDropEvent>
#include <QLabel>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QSplitter>
#include <QTest>
#include <QToolButton>

namespace {
/// As a window that holds the frames gives it to them.
struct TRealPoolEdit : IPoolEdit {
  explicit TRealPoolEdit(TProjectImagePool& pool) : Pool(pool) {}
  int AddNewImages(const QStringList& files) override {
    // Counts the calls, not the photos, so tests can tell when and how often photos are handed
    // over.
    ++Calls;
    TFileErrors errors;
    const int added = Pool.AddNewImages(files, *MainApp.GetUIServices(), errors);
    // Files that fail are gathered and shown together at the end; the others have been added by
    // then.
    TShowFileOpenErrors().ShowErrors(errors);
    return added;
  }
  // Photos are only marked here, yet the frame's list no longer shows them.
  void RemoveImages(const QStringList& ids) override { Pool.MarkImagesToBeDeleted(ids); }

  TProjectImagePool& Pool;
  int Calls = 0;
};

class PoolFrames : public TPoolFixture {
 protected:
  /// Both frames side by side, as far as they have come to rest.
  void Open() {
    // The former window has to be gone before the new one is built. The assignment alone would
    // create the new form while the old one still lives and hasn't stored its state.
    Window.reset();
    Window = std::make_unique<TForm>();
    auto* splitter = new QSplitter;
    splitter->addWidget(Files = new TfraFileSelection);
    splitter->addWidget(Images = new TfraProjectImages);
    splitter->setStretchFactor(0, 1);
    (new QVBoxLayout(Window.get()))->addWidget(splitter);
    Window->layout()->setContentsMargins({});
    Window->resize(1100, 600);
    Files->GetSettings().SetReference(&Parts.Settings());
    Files->InitializeShellList();
    // Images gets the way into the pool first, since Files is then given Images as its own way
    // there.
    Images->SetPoolAccess(Pool, Edit);
    Files->SetPoolAccess(Pool, Images);
    Window->ShowForm();
    Settle();
  }
  void Settle() const {
    // Lets posted work begin. Without this, IsReading could still be false because reading hasn't
    // started, and the wait would end too early.
    ProcessMessages();
    EXPECT_TRUE(
        WaitUntil([&] { return !Files->vrtShellList->IsReading() && !Images->vrtPool->IsReading(); }));
  }
  void Shoot(const QString& name) const {
    Settle();
    // Waits for the thumbnails of visible tiles only, since those are all that the picture shows.
    for (TPhotoList* list : {Files->vrtShellList, Images->vrtPool})
      for (int index = 0; index < list->Count(); ++index)
        if (list->CellRect(index).intersects(list->viewport()->rect())) {
          EXPECT_TRUE(WaitUntil([&] { return list->Loader().Find(list->Item(index).FileName) != nullptr; }));
        }
    SaveShot(*Window, name);
  }
  // Sends both events directly, so when this returns the handlers have run, but not what they have
  // put off until later.
  static void DropOn(QWidget& target, const QMimeData& dragged) {
    QDragEnterEvent enter({20, 20}, Qt::CopyAction, &dragged, Qt::LeftButton, {});
    QCoreApplication::sendEvent(&target, &enter);
    QDropEvent drop({20, 20}, Qt::CopyAction, &dragged, Qt::LeftButton, {});
    QCoreApplication::sendEvent(&target, &drop);
  }
  static void Click(TPhotoList& list, int index) {
    // With Ctrl held, each click adds its tile to the selection, so several calls build up one.
    QTest::mouseClick(list.viewport(), Qt::LeftButton, Qt::ControlModifier, list.CellRect(index).center());
  }
  QStringList InPool() const {
    Settle();
    QStringList captions;
    for (int index = 0; index < Images->vrtPool->Count(); ++index)
      captions << Images->vrtPool->Item(index).Caption;
    // Sorted, so that comparisons don't depend on the order the pool is shown in.
    captions.sort();
    return captions;
  }

  // Keeps the frames away from the home folder and settings of whoever runs the tests. Members are
  // destroyed in reverse order, so both outlive Window.
  const TEnvironment Home{"HOME", Folder.path()}, Configuration{"XDG_CONFIG_HOME", Folder.path()};
  const std::shared_ptr<TRealPoolEdit> Edit = std::make_shared<TRealPoolEdit>(*Pool);
  std::unique_ptr<TForm> Window;
  // Both frames belong to the window through its splitter; the pointers are invalid from
  // Window.reset() until the next Open.
  TfraFileSelection* Files = nullptr;
  TfraProjectImages* Images = nullptr;
};

TEST_F(PoolFrames, CarryTheExamplesIntoAProject) {
  const QString examples = ProgramFolder() + "Examples/";
  ASSERT_TRUE(CopyFolder("examples", examples));
  // Counted before the two broken files are added, so it stands for the photos that can be read.
  const int count = static_cast<int>(ListFiles(examples, "*.jpg").size());
  WriteFileSafely(examples + "leer.jpg", "");
  MoveFileTo(WriteCutOffPhoto("halb.jpg"), examples + "halb.jpg");
  Open();
  TPhotoList &folder = *Files->vrtShellList, &pool = *Images->vrtPool;
  EXPECT_EQ(Files->vrtShellTree->SelectedPath(), examples) << "there is no pictures folder";
  // The folder's label counts the broken files too, as nobody has tried to open them yet.
  EXPECT_EQ(Files->lblShellList->text(), QString("%1 Fotos").arg(count + 2));
  EXPECT_TRUE(Images->pnlPoolHint->isVisible());
  Shoot("pool-empty");

  Files->btnReport->click();
  for (const int index : {1, 2, 4}) Click(folder, index);
  DropOn(*pool.viewport(), TFileDragDrop(folder.SelectedFiles(), pisHardDrive));
  EXPECT_EQ(Edit->Calls, 0) << "not inside the drop";
  // InPool settles first, and only then are the dropped photos added.
  EXPECT_EQ(InPool().size(), 3);
  Shoot("pool-details");

  Files->btnThumbnails->click();
  for (int index = 0; index < folder.Count(); ++index)
    folder.Select(index, folder.Item(index).Caption[0].isDigit());
  // Must be set before the click, because the form comes up while the click is being handled.
  WhenShown<TfrmPleaseWaitProgress>([](TfrmPleaseWaitProgress& form) { form.btnAbort->click(); });
  Files->btnAddImages->click();
  // Aborting keeps what has been added so far, so the number is unknown but below that of all
  // photos.
  EXPECT_LT(InPool().size(), count);
  folder.SelectAll();
  folder.ContextMenu().actions()[1]->trigger();  // now none is selected, which stands for all
  WhenShown<TfrmCreativeEditorPoolError>([&](TfrmCreativeEditorPoolError& form) {
    // Only the empty and the cut-off file are reported; photos that are already in the pool are no
    // errors.
    const QString text = form.memMessage->toPlainText();
    EXPECT_TRUE(text.startsWith("Folgende 2 Dateien") && text.contains(examples + "halb.jpg\n"));
    SaveShot(form, "pool-errors");
    form.btnOK->click();
  });
  Files->btnAddImages->click();
  // The whole folder was handed over again, so the exact count also shows that no photo is in the
  // pool twice.
  ASSERT_EQ(InPool().size(), count);
  int turned = 0;
  for (const auto& image : Pool->GetAllImages()) {
    // Orientation 6 means that the stored picture has to be turned by a quarter. The pool must
    // give the size after turning, so a photo stored wide is higher than wide.
    if (ReadImageInfo(image->GetOriginalFilename()).Orientation != 6) continue;
    ++turned;
    EXPECT_GT(image->GetHeight(), image->GetWidth());
  }
  // Without such a photo among the examples the loop above would check nothing.
  EXPECT_GT(turned, 0);

  for (const int index : {0, 3}) Click(pool, index);
  Images->btnDelete->click();
  EXPECT_EQ(InPool().size(), count - 2);
  Click(pool, 1);
  Shoot("pool-filled");
}

TEST_F(PoolFrames, MarkWhatIsInThePoolAndCountWhatIsSelected) {
  // Only a.jpg and c.jpg count as photos here; .bmp and .tiff are passed over, which is why two
  // thumbnails are awaited below.
  for (const char* name : {"a.jpg", "b.bmp", "c.jpg", "d.tiff"}) WritePhoto(name);
  Parts.Settings().SetPoolPath(PhotoFolder);
  Open();
  // Open has done this already. Doing it again must not make one click hand the photos over twice,
  // as the single call counted below shows.
  Files->SetPoolAccess(Pool, Images);
  int changes = 0;
  const TSubscription counting = Images->GetOnImageCountChange().Add([&] { ++changes; });
  TPhotoList& folder = *Files->vrtShellList;
  // A thumbnail that arrives later would change the tile as well, and the comparison could not
  // tell it from the mark.
  ASSERT_TRUE(WaitUntil([&] { return folder.Loader().Files().size() == 2; }));
  const auto tile = [&] { return folder.viewport()->grab(folder.CellRect(0)).toImage(); };
  const QImage unmarked = tile();

  // Nothing is selected in the folder, so the hint takes all of its photos.
  QTest::mouseClick(Images->pnlPoolHint->imgPool, Qt::LeftButton);
  EXPECT_EQ(InPool(), QStringList({"a.jpg", "c.jpg"}));
  EXPECT_EQ(Edit->Calls, 1);
  EXPECT_NE(tile(), unmarked);
  EXPECT_FALSE(Images->pnlPoolHint->isVisible() || Images->btnDelete->isEnabled());
  Click(*Images->vrtPool, 0);
  EXPECT_EQ(Images->lblPoolSelect->text() + ", " + Images->lblPoolTotal->text(), "1 Foto markiert, 2 Fotos");
  Images->btnDelete->click();
  EXPECT_EQ(Images->lblPoolSelect->text() + ", " + Images->lblPoolTotal->text(), "0 Fotos markiert, 1 Foto");
  // With a.jpg out of the pool its tile must look as before, down to the pixel.
  EXPECT_EQ(tile(), unmarked);
  // One change for the two photos that came together and one for the removal.
  EXPECT_EQ(changes, 2);

  Click(folder, 1);
  // As soon as something is selected, the label counts the selection instead of the folder.
  EXPECT_EQ(Files->lblShellList->text(), "1 Foto");
  // c.jpg is in the pool already, so nothing is added. Had the whole folder been handed over,
  // a.jpg would be back.
  Files->btnAddImages->click();
  EXPECT_EQ(InPool(), QStringList("c.jpg")) << "only the selected one was handed over";
  // The key goes to the tree, but it is the photos in the list that get selected.
  QTest::keyClick(Files->vrtShellTree, Qt::Key_A, Qt::ControlModifier);
  EXPECT_EQ(folder.Selection().size(), 2);
}

TEST_F(PoolFrames, TakeOnlyPhotosFromTheDesktop) {
  Open();
  QMimeData dragged;
  // The ending decides, whatever its case: .TIF is taken, .tiff and .txt are not.
  for (const char* name : {"a.jpg", "b.txt", "c.TIF", "d.tiff"})
    dragged.setUrls(dragged.urls() << QUrl::fromLocalFile(WritePhoto(name)));
  DropOn(*Images->vrtPool->viewport(), dragged);
  EXPECT_EQ(InPool(), QStringList({"a.jpg", "c.TIF"}));
}

TEST_F(PoolFrames, ComeBackAsTheyWereLeft) {
  Open();
  EXPECT_EQ(Images->vrtPool->Order(), TPhotoOrder({isoPictureDate, false}));
  Files->vrtShellTree->BrowseTo(PhotoFolder);
  // The two sizes and the handle add up to the full width, so the splitter has nothing to scale.
  Files->sptShellTree->setSizes(
      {260, Files->sptShellTree->width() - 260 - Files->sptShellTree->handleWidth()});
  qobject_cast<QSplitter*>(Images->parentWidget())->setSizes({760, 340});
  Settle();
  // Measured instead of taken from the numbers above: 760 and 340 already fill the 1100 of the
  // window, so the handle has to be taken off them.
  const int treeWidth = Files->vrtShellTree->width(), poolWidth = Images->width();
  // Smaller photos mean more columns: five clicks lead to 12 here, while one on the pool's plus
  // leads to a single column.
  for (int clicks = 0; clicks < 5; ++clicks) Files->btnMinus->click();
  Images->btnPlus->click();
  Images->vrtPool->SetOrder({isoSize, true});
  Window.reset();
  // Reads the defaults anew from disk, so the next window finds only what the closed one really
  // saved.
  Variables::xmlDefaults = TXmlDocument::FromFile(ResourcesFolder() + "Defaults.xml");
  Open();
  EXPECT_EQ(Files->vrtShellTree->SelectedPath(), PhotoFolder);
  EXPECT_EQ(Files->vrtShellList->Columns(), 12);
  EXPECT_EQ(Images->vrtPool->Columns(), 1);
  EXPECT_EQ(Images->vrtPool->Order(), TPhotoOrder({isoSize, true}));
  EXPECT_EQ(Files->vrtShellTree->width(), treeWidth);
  EXPECT_EQ(Images->width(), poolWidth);
  ASSERT_TRUE(RemoveFolder(ResourcesFolder()));  // that they cannot be saved is no reason to fail
  Window.reset();
}

TEST_F(PoolFrames, DeleteOnlyRecentAlbumsOfTheirOwn) {
  Open();
  // Puts an album of the given origin and age into a folder of its own, visits the folder and
  // tells whether the album is still there.
  const auto survives = [&](const QString& name, bool isOurs, int days) {
    const QString folder = PhotoFolder + name + '/', album = folder + "Thumbnails.db";
    CreateFolder(folder);
    isOurs ? SaveAlbum(TThumbnailLoader(), album) : WriteFileSafely(album, "of another program");
    QFile file(album);
    // The time is set last, since writing the album would make it new again.
    EXPECT_TRUE(file.open(QIODevice::ReadWrite) &&
                file.setFileTime(QDateTime::currentDateTime().addDays(-days), QFile::FileModificationTime));
    // Visiting the folder is what makes the frame look at the album; Settle gives it the time to
    // do so.
    Files->vrtShellTree->BrowseTo(folder);
    Settle();
    return FileExists(album);
  };
  EXPECT_FALSE(survives("recent", true, 3));
  // The limit lies somewhere between 3 and 30 days, and it matters only for albums the program
  // wrote itself.
  EXPECT_TRUE(survives("old", true, 30));
  EXPECT_TRUE(survives("foreign", false, 3));
}

TEST_F(PoolFrames, TurnFailuresIntoUserErrors) {
  struct TFailingEdit : IPoolEdit {
    int AddNewImages(const QStringList&) override { throw std::runtime_error("failed"); }
    void RemoveImages(const QStringList&) override { throw std::runtime_error("failed"); }
  };
  const QString photo = WritePhoto("a.jpg");
  Parts.Settings().SetPoolPath(PhotoFolder);
  Open();
  // Goes through the working Edit, so that there is a photo to select and delete once the failing
  // one takes its place.
  Images->AddNewImages({photo});
  Images->SetPoolAccess(Pool, std::make_shared<TFailingEdit>());
  const TThrowingThroughQt throwing;
  QList<int> codes;
  const auto former = SetExceptionHook([&](const std::exception_ptr& error) {
    try {
      // Rethrown to learn its type; an exception that isn't an EUserException is not caught here
      // and so can't pass for one.
      std::rethrow_exception(error);
    } catch (const EUserException& caught) {
      codes << caught.Usercode();
    }
  });
  Click(*Images->vrtPool, 0);
  QTest::mouseClick(Images->btnDelete, Qt::LeftButton);
  // Drops are carried out later. The Settle below lets both report before the button is clicked,
  // which keeps the codes in order.
  DropOn(*Images->vrtPool->viewport(), TFileDragDrop({photo}, pisHardDrive));
  QMimeData dragged;
  dragged.setUrls({QUrl::fromLocalFile(photo)});
  DropOn(*Images, dragged);
  Settle();
  QTest::mouseClick(Files->btnAddImages, Qt::LeftButton);
  // After a failure the user must be able to go on working with both lists.
  EXPECT_TRUE(Files->vrtShellList->isEnabled() && Files->vrtShellTree->isEnabled());
  EXPECT_TRUE(WaitUntil([&] { return codes.size() == 4; }));
  // The hook writes to codes, a local variable, so it must not outlive this test.
  SetExceptionHook(former);
  // One code for each way in: the delete button, a drop of the program's own kind, a drop of plain
  // files, and the add button.
  EXPECT_EQ(codes, QList<int>({44, 45, 46, 47}));
}

TEST_F(PoolFrames, AFolderThatCannotBeReadSaysSoInPlaceOfItsPhotos) {
  WritePhoto("a.jpg");
  Parts.Settings().SetPoolPath(PhotoFolder);
  Open();
  // Announces a folder that doesn't exist, as happens when a drive is pulled out while it is
  // shown.
  emit Files->vrtShellTree->FolderChanged(PhotoFolder + "pulled out/");
  Settle();
  EXPECT_EQ(Files->lblShellList->text(), "Dieser Ordner kann nicht gelesen werden.");
  Window->resize(1010, 600);  // as on a small screen
  Shoot("pool-unreadable-folder");
  emit Files->vrtShellTree->FolderChanged(PhotoFolder);
  Settle();
  // The message must give way to the count as soon as a readable folder follows.
  EXPECT_EQ(Files->lblShellList->text(), "1 Foto");
}
}  // namespace
