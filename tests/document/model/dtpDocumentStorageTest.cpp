/*
 * Checks what reaches the container when a document is saved, and what a document makes of a
 * container that is damaged, incomplete or locked by work in progress. Most tests save to File(),
 * load that file into another document and compare pages or raw streams. TnqStorage is used
 * directly where a test has to see or alter the streams without a document in between. Pages that
 * were never read must pass through a save untouched, and a save that fails must leave both the
 * old file and the unsaved state as they were.
 */
#include "DocumentFixture.h"
#include "document/model/dtpPageStreams.h"
#include "platform/files/SafeFile.h"

#include <sys/wait.h>
#include <unistd.h>

#include <QBuffer>

#include <csignal>

namespace {

class DocumentStorage : public DocumentTest {
 protected:
  /// Streams whose content differs between two containers.
  static QStringList Differences(const TnqStorage& left, const TnqStorage& right) {
    QStringList names;
    // Goes through the streams of right, so the later container belongs there: new and changed
    // streams are named, while one that only left holds is not.
    for (int i = 0; i < right.GetStreamCount(); ++i) {
      const QString name = right.GetStreamNames(i);
      if (!left.StreamExists(name) || left.StreamRead(name) != right.StreamRead(name)) names += name;
    }
    return names;
  }
  // Alters the file without the help of a document, so it can hold content that no document would
  // write. A document that is already open has to load the file again to see it.
  void ChangeStream(const QString& name, const QByteArray& content) {
    TnqStorage archive;
    archive.LoadFromFile(File());
    archive.StreamWrite(name, content);
    archive.SaveToFile(File());
  }
};

TEST_F(DocumentStorage, ADocumentWithEveryClassComesBackTheSame) {
  TdtpDocument document;
  const QStringList classes = {
      "TdtpShape",         "TdtpEffectShape",    "TdtpGroupShape",     "TdtpPolygonShape",
      "TdtpEllipseShape",  "TdtpRectangleShape", "TdtpRoundRectShape", "TdtpLineShape",
      "TdtpFreehandShape", "TdtpTextShape",      "TdtpPolygonText",    "TdtpMemoShape",
      "TdtpPolygonMemo",   "TdtpBitmapShape",    "TdtpSnapBitmap",     "TdtpCropBitmap",
      "TdtpCurvedText",    "TdtpWavyText",       "TdtpProjectiveText", "TdtpExposedMetafile"};
  for (const QString& name : classes) {
    const TdtpShapeFactory create = RetrieveShapeClass(name);
    // A class that is not registered gives no factory, and calling it would end the whole test
    // program.
    ASSERT_NE(nullptr, create) << name.toStdString();
    document.ShapeAdd(create());
    document.GetShapes(document.GetShapeCount() - 1)->SetDocBounds(10, 20, 30, 40);
  }
  TdtpPage& page = *document.GetCurrentPage();
  page.SetPageColor({0x8000FF});
  page.BackgroundImage().SetBitmap(TBitmap32(3, 3, {0x80FF0000}));
  page.PageGuides().AddGuideDirect({0, 5}, {210, 5});
  document.SetShowMargins(false);
  document.SetFontEmbedding(true);
  document.SaveToFile(File());

  TdtpDocument first, second;
  first.LoadFromFile(File());
  EXPECT_EQ(classes.size(), first.GetShapeCount());
  EXPECT_EQ(1, first.GetCurrentPage()->PageGuides().GetGuideCount());
  EXPECT_FALSE(first.Settings().ShowMargins);
  EXPECT_FALSE(first.Modified());
  EXPECT_EQ(0, first.UndoCount());
  // Makes the page count as changed, so that it is written from the objects. Otherwise its stream
  // could be handed on unread and the comparison of the two generations would prove nothing.
  first.ForceUpgradeFromPreviousVersion();
  first.SaveToFile(File("second.dat"));
  second.LoadFromFile(File("second.dat"));
  second.ForceUpgradeFromPreviousVersion();
  second.SaveToFile(File("third.dat"));
  EXPECT_EQ(QStringList(), Differences(first.Archive(), second.Archive()));
  EXPECT_EQ(TColor32{0x80FF0000}, second.GetCurrentPage()->GetBackgroundBitmap()->Pixel(1, 1));
}

TEST_F(DocumentStorage, OnlyWhatChangedIsWritten) {
  TdtpDocument document;
  FillWithPages(document, 10);
  document.SaveToFile(File());
  TnqStorage before;
  // The file is overwritten below, so the old state has to be kept as a copy.
  before.LoadCopyFromFile(File());

  TdtpDocument changed;
  changed.LoadFromFile(File());
  changed.SetCurrentPageIndex(2);
  Add(changed, {0, 0, 50, 50});
  EXPECT_TRUE(changed.Modified());
  changed.SaveToFile(File());
  EXPECT_FALSE(changed.Modified());
  // Streams count from 1, so the page at index 2 is Page0003.xml. Its thumbnail changes with it,
  // and nothing else may differ.
  EXPECT_EQ(QStringList({"Page0003.xml", "Thumb0003.bmp"}), Differences(before, changed.Archive()));
  // Neither loading nor saving has read the pages that nobody asked for.
  EXPECT_FALSE(changed.GetPages(5)->IsLoaded());
}

TEST_F(DocumentStorage, ADamagedPageIsReportedEachTimeAndNeverOverwritten) {
  const QByteArray damaged = "<Page Index=\"2\"><Name>B</Na";
  TdtpDocument made;
  FillWithPages(made, 5);
  made.SaveToFile(File());
  ChangeStream("Page0002.xml", damaged);

  TdtpDocument document;
  document.LoadFromFile(File());
  // The second try shows that a failed read does not count as loaded. The current page stays the
  // first one each time.
  for (int i = 0; i < 2; ++i) {
    EXPECT_THROW(document.SetCurrentPageIndex(1), EXmlSyntaxError);
    EXPECT_EQ(0, document.CurrentPageIndex());
  }
  document.ForceUpgradeFromPreviousVersion();
  document.SetThumbnailWidth(100);  // counts as a change of every page
  // The damaged page moves from index 1 to 3, and so from Page0002.xml to Page0004.xml, byte for
  // byte. A moved page normally becomes current, but this one cannot be read, so A stays.
  document.PageMove(1, 3);
  EXPECT_EQ("A", document.GetCurrentPage()->GetName());
  document.SaveToFile(File());
  TnqStorage archive;
  archive.LoadFromFile(File());
  EXPECT_EQ(damaged, archive.StreamRead("Page0004.xml"));
  EXPECT_EQ(5, CountPageStreams(archive));
}

TEST_F(DocumentStorage, GapsInTheNumbersStayGaps) {
  TdtpDocument made;
  FillWithPages(made, 5);
  // The name begins like that of a page but has no number, and must not be counted as one.
  made.Archive().StreamWrite("Pages.xml", "not a page");
  made.SaveChanges();
  // Removed from the archive directly, after the document has written it, so that pages 1, 2, 4
  // and 5 remain.
  made.Archive().StreamDelete("Page0003.xml");
  QBuffer buffer;
  buffer.open(QIODevice::ReadWrite);
  made.Archive().SaveToStream(buffer);

  TdtpDocument document;
  document.LoadFromStream(buffer);
  // The highest number decides, not the number of streams. If the gap were closed, E would move
  // from index 4 to 3.
  EXPECT_EQ(5, document.GetPageCount());
  EXPECT_THROW(document.SetCurrentPageIndex(2), EStorageError);
  document.SaveToFile(File());
  EXPECT_FALSE(document.Archive().StreamExists("Page0003.xml"));
  EXPECT_EQ("E", document.GetLoadedPages(4)->GetName());
}

TEST_F(DocumentStorage, AFailedSaveLeavesEverythingUnsaved) {
  TdtpDocument document;
  FillWithPages(document, 2);
  document.SaveToFile(File());
  document.GetCurrentPage()->SetDocLeft(1);
  TdtpRectangleShape& shape = Add(document, {0, 0, 50, 50});
  shape.AddCmdToUndo(TdtpCommandType::cmdSetProp, "DocLeft", 5);
  // The folder does not exist, so writing fails after the save has begun.
  EXPECT_ANY_THROW(document.SaveToFile(File("missing folder/book.dat")));
  QBuffer copy;
  copy.open(QIODevice::WriteOnly);
  // Writing a copy to a stream succeeds but is no save of the document, so it must not clear the
  // marks either.
  document.SaveToStream(copy);
  EXPECT_TRUE(document.Modified());
  EXPECT_TRUE(document.GetCurrentPage()->Modified());
  EXPECT_TRUE(document.GetCurrentPage()->PageModified());
  EXPECT_EQ(1, document.UndoCount());
  // The document must not stay busy after the exception, or the next save would be refused.
  EXPECT_FALSE(document.IsWorking());
  document.SaveToFile(File());
  EXPECT_FALSE(document.Modified());
  EXPECT_EQ(0, document.UndoCount());
  TdtpDocument again;
  again.LoadFromFile(File());
  EXPECT_EQ(1, again.GetShapeCount());
}

TEST_F(DocumentStorage, ChangesReachTheFileAloneOnlyWhenAsked) {
  TdtpDocument made;
  made.SaveToFile(File());
  // The order matters: the round with direct writing changes the name in the file, and the other
  // one expects to find "Page 1" still there.
  for (const bool direct : {false, true}) {
    TdtpDocument document;
    document.ArchiveDirect = direct;
    document.LoadFromFile(File());
    document.GetCurrentPage()->SetName("new");
    document.SaveChanges();
    EXPECT_EQ(!direct, document.Modified());
    TdtpDocument again;
    again.LoadFromFile(File());
    EXPECT_EQ(direct ? "new" : "Page 1", again.GetCurrentPage()->GetName());
  }
}

TEST_F(DocumentStorage, WhatCannotBeOpenedIsNotReplaced) {
  TdtpDocument document;
  EXPECT_THROW(document.LoadFromFile(File("missing.dat")), std::runtime_error);
  EXPECT_EQ(1, document.GetPageCount()) << "a missing file changes nothing";
  WriteFileSafely(File(), "no container at all");
  EXPECT_ANY_THROW(document.LoadFromFile(File()));
  // After the failed load the document still refuses to write over a file it could not read. New
  // gives up that tie, and the same name can then be saved to.
  EXPECT_ANY_THROW(document.SaveToFile(File()));
  EXPECT_EQ("no container at all", ReadFile(File()));
  document.New();
  document.SaveToFile(File());
  document.LoadFromFile(File());
}

TEST_F(DocumentStorage, NothingElseBeginsWhileADocumentIsLoaded) {
  TdtpDocument document;
  FillWithPages(document, 3);
  document.SaveToFile(File());
  int refused = 0;
  document.OnProgress = [&](TdtpProgressType, int, int, double) {
    EXPECT_THROW(document.New(), EDocumentWorking);
    EXPECT_THROW(document.SaveToFile(File()), EDocumentWorking);
    ++refused;
  };
  document.LoadFromFile(File());
  // Progress is reported four times for three pages. The count also proves that the handler, and
  // with it the checks inside, ran at all.
  EXPECT_EQ(4, refused);
  EXPECT_EQ("ABC", Names(document));
}

TEST_F(DocumentStorage, OnlyPicturesThatNobodyNamesAreDropped) {
  TdtpDocument document;
  FillWithPages(document, 3);
  const auto addPicture = [&](int page) {
    TdtpBitmapResource& background = document.GetLoadedPages(page)->BackgroundImage();
    // The storage is chosen before the picture is loaded, so that the picture goes into the
    // archive and has a name there.
    background.SetStorage(rsArchive);
    background.LoadFromBitmap(TBitmap32(4, 4, {0xFF00FF00}), ".png");
    return background.GetArchiveName();
  };
  const QString first = addPicture(0), third = addPicture(2);
  document.PageCopy(0, 0);
  document.SaveToFile(File());

  TdtpDocument again;
  again.LoadFromFile(File());
  const QString copied = again.GetLoadedPages(1)->BackgroundImage().GetArchiveName();
  EXPECT_NE(first, copied) << "a copy has a picture of its own";
  // The pages are now the original, its copy, B and C. Without the original nobody names the first
  // picture, while the copy has its own and C, still unread, names the third.
  again.PageDelete(0);
  again.SaveToFile(File());
  EXPECT_FALSE(again.Archive().StreamExists(first));
  EXPECT_TRUE(again.Archive().StreamExists(third)) << "its page was never read";
  EXPECT_NE(nullptr, again.GetCurrentPage()->GetBackgroundBitmap());

  // The file now holds the copy, B and C, and B is made unreadable. Deleting the copy would free
  // its picture, but B might name it, so it has to stay.
  ChangeStream("Page0002.xml", "<Page");
  again.LoadFromFile(File());
  again.PageDelete(0);
  again.SaveToFile(File());
  EXPECT_TRUE(again.Archive().StreamExists(copied)) << "a page that cannot be read may name it";
}

/// Each save gives all pages one new name; whoever finds two different ones has found half a document.
TEST_F(DocumentStorage, AKillLeavesTheOldDocumentOrTheNewOne) {
  // Each round starts a child that saves without end, kills it a little later than the round
  // before and looks at what is left in the file.
  constexpr int rounds = 25;
  TdtpDocument made;
  FillWithPages(made, 6);
  for (int i = 0; i < 6; ++i) made.GetPages(i)->SetName("0");
  made.SetStoreThumbnails(false);  // painting shares its work among threads, which a fork does not have
  made.SaveToFile(File());
  int lastSeen = 0;
  for (int round = 0; round < rounds; ++round) {
    int saved[2];
    ASSERT_EQ(pipe(saved), 0);
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
      TdtpDocument document;
      document.LoadFromFile(File());
      // Has no end of its own, so the child never returns into the test framework. The names go on
      // from the last one seen, which keeps them rising over all rounds.
      for (int save = lastSeen + 1;; ++save) {
        for (int i = 0; i < 6; ++i) document.GetLoadedPages(i)->SetName(QString::number(save));
        document.SaveToFile(File());
        // Closed once only, since the number may later belong to another file.
        if (save == lastSeen + 1) close(saved[1]);
      }
    }
    // The pipe ends with the first save, however slow the machine is.
    close(saved[1]);
    // Nothing is ever written to the pipe, so read waits until the child closes its end and then
    // returns 0.
    char nothing;
    ASSERT_EQ(read(saved[0], &nothing, 1), 0);
    close(saved[0]);
    // From 0 to 24 x 1.7 = 40.8 milliseconds, so that the kills strike at different stages of a
    // save.
    usleep(static_cast<useconds_t>(1'700 * round));
    kill(child, SIGKILL);
    // The child must be gone before the file is opened, or it could still be changing it.
    ASSERT_EQ(child, waitpid(child, nullptr, 0));
    TdtpDocument document;
    document.LoadFromFile(File());
    ASSERT_EQ(6, document.GetPageCount());
    const QString name = document.GetPages(0)->GetName();
    for (int i = 1; i < 6; ++i) ASSERT_EQ(name, document.GetLoadedPages(i)->GetName());
    lastSeen = name.toInt();
  }
  EXPECT_GT(lastSeen, 0) << "not one save was finished";
}

}  // namespace
