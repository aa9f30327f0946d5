/*
 * Drives a photo list widget over a folder of small files and checks how it sorts, selects, marks
 * and searches. The fixture fills the folder and starts the reading, then each test acts through
 * menu actions, header clicks, keys or direct calls and compares captions, indexes or paths. A
 * folder is read in the background, so the captions are fetched through a helper that first waits
 * until the list has finished reading.
 */
#include "operations/photolist/ImageSorter.h"
#include "operations/photolist/PhotoList.h"
#include "platform/images/Png.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "support/PoolFixture.h"
#include "support/WaitUntil.h"

#include <QHeaderView>
#include <QSignalSpy>
#include <QTest>
#include <QToolButton>

namespace {
TEST(PhotoFacts, TellsSizesWithDecimalLimitsAndBinaryDivisors) {
  // The unit changes just above a power of ten, but the division is by 1024: 1001 bytes give 1001
  // / 1024 = 0,98 KB. The decimals follow the byte count and not the result, so 10'000'001 bytes
  // show 9,5 MB with one decimal while 2'500'000 show 2,38 MB with two.
  const std::pair<qint64, const char*> cases[] = {
      {0, "0 Byte"},          {1000, "1000 Byte"},       {1001, "0,98 KB"},      {10'240, "10,0 KB"},
      {100'001, "98 KB"},     {1'000'001, "0,95 MB"},    {2'500'000, "2,38 MB"}, {10'000'001, "9,5 MB"},
      {100'000'001, "95 MB"}, {1'000'000'001, "0,93 GB"}};
  for (const auto& [bytes, text] : cases) EXPECT_EQ(GetFileSizeString(bytes), text);
  EXPECT_EQ(GetFileSizeText(QString("no such file")), "");
}

/// Shows a folder in which name, size, type and date each give another order.
class PhotoList : public TPoolFixture {
 protected:
  PhotoList() {
    // Its Exif time lies in the same minute as the file time of img2.jpg, four seconds later. The
    // sorting by date depends on this pair.
    WritePhoto("IMG10.jpg", EncodeJpeg(PhotoLike(200, 150), {.Exif = MakeExif()}));  // 15.07.2023 18:30:05
    SetChanged(WritePhoto("img2.jpg"), {{2023, 7, 15}, {18, 30, 1}});
    SetChanged(WritePhoto("a.png", EncodePng(PhotoLike(300, 200))), {{2024, 1, 1}, {9, 0}});
    SetChanged(WritePhoto("z.tif", "damaged"), {{2001, 1, 1}, {9, 0}});
    WritePhoto("b.bmp");
    // Matches *.jpg and must still stay out of the list, whereas b.bmp is kept out by the filter.
    WritePhoto("._IMG10.jpg");
    List.resize(640, 400);
    List.show();
    List.ShowFolder(PhotoFolder, "*.jpg;*.png;*.tif");
  }
  static void SetChanged(const QString& name, const QDateTime& time) {
    QFile file(name);
    EXPECT_TRUE(file.open(QIODevice::ReadWrite) && file.setFileTime(time, QFile::FileModificationTime));
  }
  // Index loops over the list are meaningful only after this wait, so some tests call it without
  // using the result.
  QString Shown() {
    EXPECT_TRUE(WaitUntil([&] { return !List.IsReading(); }));
    QStringList captions;
    for (int index = 0; index < List.Count(); ++index) captions << List.Item(index).Caption;
    return captions.join(' ');
  }
  void ClickHeader(int column) {
    QHeaderView& header = *List.DetailHeader();
    // A header gets its mouse events through its viewport. The 30 pixels keep the click off the
    // column's left edge, where a drag would resize.
    QTest::mouseClick(header.viewport(), Qt::LeftButton, {},
                      {header.sectionViewportPosition(column) + 30, 8});
  }

  TPhotoList List;
};

TEST_F(PhotoList, SortsByItsMenuAndByItsHeader) {
  QToolButton button;
  TImageSorter menu(List, button);
  // Finds the action by its visible caption. A caption that matches none triggers nothing, and the
  // order from before is returned.
  const auto choose = [&](const QString& caption) {
    for (QAction* action : menu.actions())
      if (action->text() == caption) action->trigger();
    return Shown();
  };
  // Digits count as numbers and case is ignored: 2 comes before 10 although "IMG10" would precede
  // "img2" letter by letter.
  EXPECT_EQ(Shown(), "a.png img2.jpg IMG10.jpg z.tif");
  // The content of z.tif is the 7 bytes of "damaged", which makes it the smallest.
  EXPECT_EQ(choose("Dateigröße"), "z.tif img2.jpg IMG10.jpg a.png");
  EXPECT_EQ(choose("Dateityp"), "img2.jpg IMG10.jpg a.png z.tif");
  EXPECT_EQ(choose("Aufnahmedatum"), "z.tif img2.jpg IMG10.jpg a.png")
      << "within one minute the captions decide";
  // Turns round the order chosen before, here the one by date.
  EXPECT_EQ(choose("Absteigend"), "a.png IMG10.jpg img2.jpg z.tif");

  List.SetDetailView(true);
  ClickHeader(0);
  // The first click on this column sorts upwards, the second one reverses it.
  ClickHeader(1);
  EXPECT_EQ(List.Order(), TPhotoOrder({isoSize, false}));
  ClickHeader(1);
  EXPECT_EQ(Shown(), "a.png IMG10.jpg img2.jpg z.tif");
  // The header changed the order without the menu, so the check marks are read only after the
  // signal that an opening menu sends.
  emit menu.aboutToShow();
  QStringList checked;
  for (const QAction* action : menu.actions())
    if (action->isChecked()) checked << action->text();
  EXPECT_EQ(checked, QStringList({"Dateigröße", "Absteigend"}));
}

TEST_F(PhotoList, KeepsItsSelectionInTheDetailView) {
  // Indexes from here on: 0 a.png, 1 img2.jpg, 2 IMG10.jpg, 3 z.tif.
  Shown();
  List.Select(1);
  List.SetDetailView(true);
  EXPECT_EQ(List.CellRect(3).left(), 0);
  QTest::mouseClick(List.viewport(), Qt::LeftButton, Qt::ControlModifier,
                    {500, List.CellRect(3).center().y()});
  EXPECT_EQ(List.SelectedFiles(), QStringList({PhotoFolder + "img2.jpg", PhotoFolder + "z.tif"}));
  // Delete must not remove files, which the count of six at the end confirms. Up then moves from
  // row 3 to row 2 and leaves that one alone selected.
  QTest::keyClick(&List, Qt::Key_Delete);
  QTest::keyClick(&List, Qt::Key_Up);
  EXPECT_EQ(List.Selection(), std::vector{2});
  // Inverts the selection: {2} of four becomes {0, 1, 3}.
  List.ContextMenu().actions()[1]->trigger();
  EXPECT_EQ(List.Selection(), std::vector({0, 1, 3}));
  List.ColumnMenu().actions()[2]->trigger();
  EXPECT_FALSE(List.IsDetailColumnVisible(2));
  EXPECT_EQ(ListFiles(PhotoFolder).size(), 6);
}

TEST_F(PhotoList, NeverTouchesAnotherProgramsFileThatIsNamedLikeItsAlbum) {
  const QTemporaryDir own;
  WriteFileSafely(own.filePath("Thumbnails.db"), "of another program");
  CopyFileTo(PhotoFolder + "img2.jpg", own.filePath("photo.jpg"));
  List.ShowFolder(own.path(), "*.jpg");
  // Without a loaded thumbnail the list might have nothing to save, and the test would prove
  // nothing.
  ASSERT_TRUE(WaitUntil([&] { return List.Loader().Find(own.filePath("photo.jpg")) != nullptr; }));
  List.SaveFolderAlbum();
  EXPECT_EQ(ReadFile(own.filePath("Thumbnails.db")), "of another program");
}

TEST_F(PhotoList, KnowsItsChosenPhotosInAnyCaseButTellsTwoFilesApart) {
  // Needs a file system that keeps IMG2.jpg and img2.jpg as two files. The exact spelling wins
  // where both exist, while "A.PNG" still finds a.png.
  WritePhoto("IMG2.jpg");
  TChosenFiles files;
  for (const char* name : {"img2.jpg", "A.PNG"}) files.Insert(PhotoFolder + name);
  List.SetChosenFiles(files);
  List.ShowFolder(PhotoFolder, "*.jpg;*.png");
  Shown();
  QStringList chosen;
  for (int index = 0; index < List.Count(); ++index)
    if (List.IsChosen(List.Item(index))) chosen << List.Item(index).Caption;
  EXPECT_EQ(chosen, QStringList({"a.png", "img2.jpg"}));
}

TEST_F(PhotoList, TakesTheMarkFromAPhotoThatWasReplaced) {
  const QTemporaryDir project;
  TChosenFiles files;
  for (const QString name : {"img2.jpg", "IMG10.jpg"}) {
    CopyFileTo(PhotoFolder + name, project.filePath(name));
    files.Insert(PhotoFolder + name, project.filePath(name));
  }
  // Replaces the photo after its copy was made, so path and copy no longer belong together.
  WritePhoto("img2.jpg", EncodeJpeg(PhotoLike(60, 41)));
  List.ShowFolder(PhotoFolder, "img2.jpg;IMG10.jpg");
  const auto chosen = [&] {
    Shown();
    QStringList captions;
    for (int index = 0; index < List.Count(); ++index)
      if (List.IsChosen(List.Item(index))) captions << List.Item(index).Caption;
    return captions;
  };
  Shown();
  List.SetChosenFiles(files);
  // Right after the call the path alone decides, so both are marked. The comparison with the
  // copies follows in the background and takes the mark from img2.jpg.
  EXPECT_TRUE(List.IsChosen(List.Item(0)) && List.IsChosen(List.Item(1))) << "the disk has not answered yet";
  EXPECT_EQ(chosen(), QStringList("IMG10.jpg"));
  CopyFileTo(PhotoFolder + "img2.jpg", project.filePath("new.jpg"));
  // A second copy for the same path, this time of the new content, brings the mark back.
  files.Insert(PhotoFolder + "img2.jpg", project.filePath("new.jpg"));
  List.SetChosenFiles(files);
  EXPECT_EQ(chosen(), QStringList({"img2.jpg", "IMG10.jpg"}));
}

TEST_F(PhotoList, DropsTheSearchOfAFolderThatWasLeft) {
  QSignalSpy found(&List, &TPhotoList::FolderFound), unreadable(&List, &TPhotoList::FolderUnreadable);
  List.ShowFolder(PhotoFolder + "gone", "*.*");
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(unreadable.size(), 1);
  List.ShowFolder(PhotoFolder, "*.jpg");
  List.ShowFolder(PhotoFolder, "*.png");
  EXPECT_EQ(Shown(), "a.png");
  // One signal for four searches: the fixture's own, which was never waited for, the missing
  // folder and the *.jpg search stay silent.
  EXPECT_EQ(found.size(), 1);
  // The list is destroyed at the end of this statement, possibly in the middle of its search, and
  // must survive that.
  TPhotoList().ShowFolder(PhotoFolder, "*.*");
}
}  // namespace
