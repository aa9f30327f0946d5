/*
 * Tests the list of design templates: its cell size, the deletion of templates and the album that
 * stores thumbnails between two lives of a view. The fixture writes four pictures with a data file
 * beside each, and the tests change or remove these files. In the album test a first view fills
 * and saves the album. Later lists on the same folder must take from it just the thumbnails whose
 * pictures are unchanged.
 */
#include "foundation/core/Exceptions.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Form.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "shell/thumbnails/ThumbnailListView.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QLabel>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>

namespace {
class ThumbnailListView : public testing::Test {
 protected:
  ThumbnailListView() {
    for (int i = 0; i < 4; ++i) {
      QImage image(300, 200, QImage::Format_RGB32);
      image.fill(QColor::fromHsv(40 + i * 70, 60, 230));
      EXPECT_TRUE(image.save(File(i)));
      // The data file shares the picture's name apart from the ending, and opening it for writing
      // is enough to create it.
      QFile data(File(i).replace(".jpg", ".xml"));
      EXPECT_TRUE(data.open(QIODevice::WriteOnly));
    }
  }
  QString File(int index) const { return Folder.filePath(QString("Design%1.jpg").arg(index)); }
  void SetChanged(int index, const QDateTime& time) const {
    QFile file(File(index));
    EXPECT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(time, QFile::FileModificationTime));
  }
  bool WaitForPictures(TThumbnailListView& view) {
    // Pictures arrive while the program waits, so the view is complete once its loader holds as
    // many files as the view has items.
    return WaitUntil([&] { return view.Loader().Files().size() == view.Count(); });
  }
  TProgramParts Parts;
  QTemporaryDir Folder;
};
}  // namespace

TEST_F(ThumbnailListView, TakesTheProportionsOfAPicture) {
  TThumbnailListView view;
  view.resize(422, 300);
  view.SetColumns(4);
  // Four cells of 100 take 400 of the 422 pixels in width. Without a picture as a model the cell
  // is square.
  EXPECT_EQ(view.CellSize(), QSize(100, 100));
  view.SetThumbsManagerAspectRatio(File(0));
  EXPECT_EQ(view.ThumbnailLimits(), QSize(300, 200));
  // The height follows the picture: 100 * 200 / 300 = 66.7, cut to 66.
  EXPECT_EQ(view.CellSize(), QSize(100, 66));
  // A missing file is ignored and the former limits stay, whereas a file that exists but is no
  // picture throws.
  view.SetThumbsManagerAspectRatio("/missing.jpg");
  EXPECT_EQ(view.ThumbnailLimits(), QSize(300, 200));
  EXPECT_THROW(view.SetThumbsManagerAspectRatio(File(0).replace(".jpg", ".xml")), EReadException);
  try {
    view.SetThumbsManagerAspectRatio(0, 100);
    ADD_FAILURE();
  } catch (const EInvalidParamException& error) {
    EXPECT_EQ(error.Message(), "Param has wrong value");
    EXPECT_EQ(error.ParamName(), "BitmapWidth");
  }
}

TEST_F(ThumbnailListView, DeletesSelectedTemplatesWithTheirDataAfterAYes) {
  TThumbnailListView view;
  for (int i = 0; i < 4; ++i) view.AddItem(File(i));
  view.DeleteItems();  // nothing is selected, so nothing is asked
  view.Select(1);
  view.Select(3);
  // The answer No comes first and must keep the selection too, because the second round expects
  // the same question about 2 templates. After Yes, 4 - 2 = 2 remain.
  for (const char* answer : {"btnNo", "btnYes"}) {
    // The answer is prepared before DeleteItems is called, since that call returns only after the
    // question has been answered.
    WhenShown([&](TForm& form) {
      EXPECT_EQ(form.findChild<QLabel*>("lblMessage")->text(),
                "Wollen Sie die 2 ausgewählten Vorlagen löschen?");
      form.findChild<QPushButton*>(answer)->click();
    });
    view.DeleteItems();
    EXPECT_EQ(view.Count(), QString(answer) == "btnNo" ? 4 : 2);
  }
  // Items 1 and 3 have lost both their picture and their data file.
  EXPECT_EQ(QDir(Folder.path()).entryList({"Design*"}),
            QStringList({"Design0.jpg", "Design0.xml", "Design2.jpg", "Design2.xml"}));
}

TEST_F(ThumbnailListView, KeepsItsThumbnailsInAnAlbumAndDeletesADamagedOne) {
  const QString album = Folder.filePath("Thumbnails.db");
  {
    TThumbnailListView view;
    view.resize(500, 400);
    view.SetColumns(2);
    for (int i = 0; i < 4; ++i) view.AddItem(File(i));
    view.SelectOnly(1);
    view.show();
    ASSERT_TRUE(WaitForPictures(view));
    SaveShot(view, "thumbnail_list_view");
    // The picture becomes 60 seconds newer after its thumbnail was loaded, but before the view
    // goes and the album is checked. The album must keep the time at which it was read, or the old
    // thumbnail would later pass as current.
    SetChanged(3, QDateTime::currentDateTime().addSecs(60));
  }
  ASSERT_TRUE(QFile::exists(album));
  EXPECT_FALSE(ReadFile(album).contains("PNG")) << "photos take many times the room and the time";
  {
    TThumbnailListView next;
    next.AddItem(File(0));
    // Nothing has waited for loading yet, so the thumbnail can only come from the album.
    EXPECT_TRUE(next.Loader().Find(File(0))) << "at once";
  }

  TThumbnailLoader turned, loaded;
  turned.Insert(File(1), {QImage(File(1)), {300, 300}, 6, QFileInfo(File(1)).lastModified()});
  SaveAlbum(turned, Folder.filePath("turned"));
  LoadAlbum(loaded, Folder.filePath("turned"));
  ASSERT_TRUE(loaded.Find(File(1)));
  // The orientation is stored beside the picture and not applied to it: a picture turned on its
  // side would measure 200 by 300.
  EXPECT_EQ(loaded.Find(File(1))->Picture.size(), QSize(300, 200)) << "as it is stored";
  EXPECT_EQ(loaded.Find(File(1))->Orientation, 6);

  QImage changed(60, 60, QImage::Format_RGB32);
  changed.fill(Qt::red);
  // The short wait gives the new file a different modification time from the one in the album.
  QTest::qWait(5);
  ASSERT_TRUE(changed.save(File(2)));
  TMustangPeakHelper helper(Folder.path() + '/');
  TExplorerList list;
  list.RootFolder = Folder.path();
  helper.LoadThumbnailsAlbum(&list);
  EXPECT_TRUE(list.Loader().Find(File(0)));
  EXPECT_FALSE(list.Loader().Find(File(2))) << "the picture has changed since";
  EXPECT_FALSE(list.Loader().Find(File(3))) << "it had changed while the album's list was open";

  QFile file(album);
  // Half an album cannot be read. Loading it must not throw but delete the file, so that it can be
  // built anew.
  ASSERT_TRUE(file.resize(file.size() / 2));
  helper.LoadThumbnailsAlbum(&list);
  EXPECT_FALSE(QFile::exists(album));
  EXPECT_THROW(helper.LoadThumbnailsAlbum(nullptr), EParamNotAssignedException);
}
