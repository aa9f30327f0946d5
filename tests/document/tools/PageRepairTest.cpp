/*
 * Runs the repair of a stored page against real files, a local test server and a page built by
 * hand as XML. The tests put pictures into the project folders, add shapes whose file names lead
 * elsewhere, run the repair and then compare three things: the state returned, the names and crops
 * left in the XML, and the files found on disk. Pictures are looked for in the own project, in
 * other projects, in the program's resources and on the server.
 */
#include "ProjectFolderFixture.h"
#include "document/storage/dtpDefaults.h"
#include "document/storage/dtpResource.h"
#include "document/tools/DtpTools.h"
#include "document/tools/PageRepair.h"
#include "platform/application/Messages.h"
#include "platform/images/ImageFile.h"
#include "platform/images/ImageInfo.h"

namespace {

// The page is shared by everything in one test, so cases that need a fresh one clear its root
// first. Files on disk are not cleared with it and stay for the cases that follow.
class PageRepair : public ProjectFolder {
 protected:
  // The square crop of 300 by 300 fits the square shape of 100 by 100, so a shape made here gives
  // the repair no reason of its own to change the crop. Without a file name there is no Image node
  // at all. The node returned refers into the page, which lets a test read from it what the repair
  // has written.
  TXmlNode AddShape(const QString& className, const QString& file = {}) {
    TXmlNode shape = Page->Root().Append("Shape");
    WriteText(shape, "ClassName", className);
    WriteFloat(shape, "DocWidth", 100);
    WriteFloat(shape, "DocHeight", 100);
    WriteInteger(shape, "CropRectRight", 300);
    WriteInteger(shape, "CropRectBottom", 300);
    if (!file.isEmpty()) WriteText(shape.Append("Image"), "FileName", file);
    return shape;
  }
  static QString File(TXmlNode shape) { return ReadText(shape.Child("Image"), "FileName"); }
  // A side that is not stored reads as 0. AddShape writes just the right and the bottom side,
  // which gives "0 0 300 300".
  static QString Crop(TXmlNode shape) {
    QStringList values;
    for (const char* side : {"Left", "Top", "Right", "Bottom"})
      values << ReadText(shape, QString("CropRect") + side, "0");
    return values.join(' ');
  }
  // Each call makes a new TPageRepair, so nothing it remembers from one run reaches the next. The
  // page index 2 matters for the calendar test, where it selects the PREVIEW002 files.
  TPageRepairState Repair() { return TPageRepair(Projects, "4711").RepairPage(2, Page->Root()); }

  const std::shared_ptr<TXmlDocument> Page = CreateXmlForDtp("Page");
};

TEST_F(PageRepair, FindsPicturesThatHaveMoved) {
  AddPicture(Thumbnails + "both.jpg", {300, 200});
  AddPicture(Images + "both.jpg", {1500, 1000});
  // The extension differs in case from the stored name full.jpg, so this photo is found only if
  // case is ignored.
  AddPicture(Images + "full.JPG", {3000, 2000});
  AddPicture(Thumbnails + "small.jpg", {300, 200});
  AddPicture(ResourcesFolder() + "Backgrounds/Sand.jpg", {300, 200});
  // The folder name 47112 begins with 4711. A comparison of paths by their beginning alone would
  // take this file for one of the own project.
  AddPicture(Projects + "47112/Thumbnails/small.jpg", {300, 200});
  AddPicture(Projects + "0815/Thumbnails/other.jpg", {300, 200});
  AddPicture(Projects + "0815/Images/other.jpg", {600, 400});
  const struct {
    const char* Name;
    QString Stored, Wanted;
    TPageRepairState State;
  } cases[] = {
      {"in its place", Thumbnails + "both.jpg", Thumbnails + "both.jpg", pgrSound},
      {"on another computer", R"(C:\Bücher\4711\Thumbnails\both.jpg)", Thumbnails + "both.jpg", pgrMended},
      {"only the full copy", R"(D:\Alt\4711\Thumbnails\full.jpg)", Thumbnails + "full.jpg", pgrMended},
      {"only the working copy", "/gone/small.jpg", Thumbnails + "small.jpg", pgrMended},
      {"in the project next to it", Projects + "47112/Thumbnails/small.jpg", Thumbnails + "small.jpg",
       pgrMended},
      {"only in another project", Projects + "0815/Thumbnails/other.jpg", Thumbnails + "other.jpg",
       pgrMended},
      {"a design of an older installation", R"(C:\Programme\Alt\RESOURCES\Backgrounds\Sand.jpg)",
       ResourcesFolder() + "Backgrounds/Sand.jpg", pgrMended},
      {"a design that is in its place", ResourcesFolder() + "Backgrounds/Sand.jpg",
       ResourcesFolder() + "Backgrounds/Sand.jpg", pgrSound},
      {"a name that leads out of the folder", R"(C:\Resources\..\..\both.jpg)", Thumbnails + "both.jpg",
       pgrMended},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    // Only the page starts anew. The copies made by earlier cases stay on disk, and the checks
    // after the loop look at them.
    Page->Root().Clear();
    const TXmlNode shape = AddShape("TdtpCropBitmap", test.Stored);
    EXPECT_EQ(Repair(), test.State);
    EXPECT_EQ(File(shape), test.Wanted);
    // The crop stays although its bottom, 300, lies below a picture that is 200 high. Reaching
    // past the picture is no reason to renew it.
    EXPECT_EQ(Crop(shape), "0 0 300 300");
  }
  EXPECT_EQ(ReadImageInfo(Thumbnails + "full.jpg").Width, 1024) << "crops count the pixels of that size";
  EXPECT_FALSE(FileExists(Images + "small.jpg")) << "a small copy is no photo to print";
  // The full photo comes along from the other project at its own width, not reduced to a working
  // copy.
  EXPECT_EQ(ReadImageInfo(Images + "other.jpg").Width, 600);
  EXPECT_TRUE(Server.Calls().empty());
}

// The shape's class decides. A TdtpCropBitmap needs the full photo as well, so it keeps pointing
// to the other project while that has just a small copy. A TdtpBitmapShape is content with the
// small one and is brought over at once.
TEST_F(PageRepair, NeverPutsASmallCopyInThePlaceOfALatePhoto) {
  const QString other = Projects + "0815/";
  for (const QString& file :
       {Thumbnails + "own.jpg", other + "Thumbnails/late.jpg", other + "Thumbnails/herz.jpg"})
    AddPicture(file, {300, 200});
  // The folder is there from the start, so the empty listing below shows that no small copy was
  // put into it.
  ASSERT_TRUE(CreateFolder(Images));
  const TXmlNode own = AddShape("TdtpCropBitmap", R"(C:\Alt\4711\Thumbnails\own.jpg)"),
                 late = AddShape("TdtpCropBitmap", other + "Thumbnails/late.jpg"),
                 clipart = AddShape("TdtpBitmapShape", other + "Thumbnails/herz.jpg");
  EXPECT_EQ(Repair(), pgrMended);
  EXPECT_EQ(File(own), Thumbnails + "own.jpg");
  EXPECT_EQ(File(late), other + "Thumbnails/late.jpg") << "there it will be whole";
  EXPECT_EQ(File(clipart), Thumbnails + "herz.jpg");
  EXPECT_EQ(ListFiles(Images), QStringList());

  // Once the full photo has arrived, a second run over the same page brings both files over and
  // changes the name.
  AddPicture(other + "Images/late.jpg", {3000, 2000});
  EXPECT_EQ(Repair(), pgrMended);
  EXPECT_EQ(File(late), Thumbnails + "late.jpg");
  EXPECT_EQ(ReadImageInfo(Images + "late.jpg").Width, 3000);
}

TEST_F(PageRepair, WaitsForPhotosThatAreStillComing) {
  const QByteArray small = EncodeJpeg(PhotoLike(300, 200)), full = EncodeJpeg(PhotoLike(3000, 2000));
  // A photo cut off halfway still begins like a JPEG, so a look at its first bytes does not tell
  // that it is incomplete.
  const auto half = [](const QByteArray& photo) { return photo.first(photo.size() / 2); };
  const QString other = Projects + "0815/";
  const struct {
    const char* Name;
    QString Folder;
    // No value means that there is no working copy; an empty array means a file of 0 bytes.
    std::optional<QByteArray> Small;  ///< as the files are at first
    QByteArray Full;
  } cases[] = {
      {"half a photo", Project, {}, half(full)},
      {"half a photo and an empty copy", Project, QByteArray(), half(full)},
      {"both empty", Project, QByteArray(), QByteArray()},
      {"half a photo of another project", other, small, half(full)},
      {"an empty photo of another project", other, small, QByteArray()},
      {"half a copy in another project", other, half(small), full},
  };
  AddPicture(Thumbnails + "there.jpg", {300, 200});
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    Page->Root().Clear();
    const QString file = test.Folder + "Thumbnails/late.jpg", photo = test.Folder + "Images/late.jpg";
    // When the case plays in the own project, the last two folders are the same as the first two.
    // The folders have to exist before the files can be written.
    for (const QString& folder : {Images, Thumbnails, FolderOf(file), FolderOf(photo)}) CreateFolder(folder);
    if (test.Small) WriteFileSafely(file, *test.Small);
    WriteFileSafely(photo, test.Full);
    const TXmlNode late = AddShape("TdtpCropBitmap", file),
                   next = AddShape("TdtpCropBitmap", R"(C:\Alt\4711\Thumbnails\there.jpg)");
    // The state comes from the second shape, whose picture is in its place. The late photo itself
    // adds nothing to it.
    EXPECT_EQ(Repair(), pgrMended);
    EXPECT_EQ(File(late), file);
    EXPECT_EQ(File(next), Thumbnails + "there.jpg") << "it holds up no other";
    EXPECT_EQ(FileExists(file), test.Small.has_value());
    // At most 0 covers both outcomes: no file at all, and the empty file with which two of the
    // cases begin.
    EXPECT_LE(FileSize(Thumbnails + "late.jpg"), 0) << "it would stay as it is";
    EXPECT_EQ(ReadFile(photo), test.Full);
    // In the own project this is the unfinished photo itself. From another project nothing may
    // have been copied yet.
    EXPECT_EQ(FileExists(Images + "late.jpg"), test.Folder == Project);

    // Now the photo arrives whole, and in another project its working copy too. The same shape is
    // then repaired without being touched in between.
    WriteFileSafely(photo, full);
    if (test.Folder == other) WriteFileSafely(file, small);
    Repair();
    EXPECT_EQ(File(late), Thumbnails + "late.jpg");
    // A working copy of another project is taken over as it is, 300 wide. In the own project it is
    // made anew from the photo, which reduces 3000 pixels to 1024.
    EXPECT_EQ(ReadImageInfo(File(late)).Width, test.Folder == other ? 300 : 1024);
    EXPECT_EQ(ReadFile(Images + "late.jpg"), full);
    // The next case uses the same name and would otherwise find these copies in the own project.
    for (const QString& copy : {Thumbnails, Images}) RemoveFile(copy + "late.jpg");
  }
}

// Two file names and two classes give four shapes, each with a nested memo and a mask whose
// picture is missing too. One name lies in the own project, the other on a foreign drive.
TEST_F(PageRepair, LeavesWhatCannotBeFoundAsItIs) {
  for (const QString& file : {Thumbnails + "IMG1.JPG", QString(R"(C:\weg\IMG1.JPG)")}) {
    for (const char* className : {"TdtpCropBitmap", "TdtpBitmapShape"}) {
      const TXmlNode shape = AddShape(className, file);
      WriteInteger(shape, "Tag", 2);
      // Append is called on a temporary copy because shape is const. The copy refers to the same
      // node, so the children end up in the page.
      TXmlNode memo = TXmlNode(shape).Append("Shape"), mask = TXmlNode(shape).Append("Effect").Append("Mask");
      WriteText(memo, "ClassName", "TdtpMemoShape");
      WriteText(memo, "Text", "Am Strand");
      WriteText(mask.Append("Image"), "FileName", file + ".png");
      WriteText(mask, "Enabled", "True");
    }
  }
  // The comparison of all bytes also covers the memo, the mask and the tag, about which the
  // returned state alone would say little.
  const QByteArray stored = Page->ToBytes(TXmlLayout::Compact);
  EXPECT_EQ(Repair(), pgrSound);
  EXPECT_EQ(Page->ToBytes(TXmlLayout::Compact), stored);
  EXPECT_FALSE(FolderExists(Thumbnails) || FolderExists(Images))
      << "they would not fit in their places any more";
}

TEST_F(PageRepair, LeavesPicturesInsideTheDocumentAlone) {
  for (const char* storage : {"Archive", "Embedded"}) {
    const TXmlNode shape = AddShape("TdtpCropBitmap", R"(C:\weg\IMG1.JPG)");
    // The storage is written beside a file name that leads nowhere, so the name alone must not set
    // off a search.
    WriteText(shape.Child("Image"), "Storage", storage);
  }
  EXPECT_EQ(Repair(), pgrSound);
}

// Confining works on names alone: Secret.jpg is nowhere on disk, and still each path is turned
// into one in the project's Thumbnails. Unlike the repair, it does not spare pictures whose
// storage is Archive or Embedded, for their names could lead out of the project as well.
TEST_F(PageRepair, ConfinesEveryPictureOfAStrangersPages) {
  const QString secret = "/home/anna/Secret.jpg", confined = Thumbnails + "Secret.jpg";
  for (const char* storage : {"External", "Archive", "Embedded"}) {
    const TXmlNode shape = AddShape("TdtpCropBitmap", secret);
    WriteText(shape.Child("Image"), "Storage", storage);
  }
  const TXmlNode drawn = AddShape("TdtpBitmapShape", ".zqm"), preview = AddShape("TdtpBitmapShape"),
                 text = AddShape("TdtpMemoShape");
  WriteText(preview, "Name", "VISUALBACK");
  WriteText(text, "Name", "TITLE");
  // The same path stands in both hints. It counts as a file name in the shape called VISUALBACK
  // and as plain text in the other.
  for (const TXmlNode shape : {preview, text}) WriteText(shape, "Hint", secret);
  TPageRepair(Projects, "4711").ConfinePictures(Page->Root());
  for (const TXmlNode shape : DtpTools::directFindNodes(Page->Root(), "Shape"))
    if (!File(shape).isEmpty()) {
      EXPECT_EQ(File(shape), shape == drawn ? ".zqm" : confined);
    }
  EXPECT_EQ(ReadText(preview, "Hint"), confined);
  EXPECT_EQ(ReadText(text, "Hint"), secret) << "it is a text";
}

TEST_F(PageRepair, RenewsImpossibleCrops) {
  AddPicture(Thumbnails + "photo.jpg", {4000, 3000});
  SaveImageFile(PhotoLike(40, 30), Thumbnails + "photo.png");
  WriteFileSafely(Thumbnails + "torn.jpg", QByteArray("no picture"));
  // A crop is renewed when it is empty, reversed or has a side above 25000. The new one is the
  // largest centred part with the proportions of the shape, here a square: of 4000 by 3000 pixels
  // it takes 3000 by 3000, starting at (4000 - 3000) / 2 = 500. For 40 by 30 pixels the same sum
  // gives 5 to 35. The torn file has no readable size to reckon with, so its empty crop stays.
  const struct {
    const char* File;
    // In the order left, top, right, bottom.
    std::array<int, 4> Stored;
    const char* Wanted;
  } cases[] = {
      {"photo.jpg", {0, 0, 0, 300}, "500 0 3500 3000"}, {"photo.jpg", {0, 0, 25001, 300}, "500 0 3500 3000"},
      {"photo.jpg", {0, 0, 25000, 1}, "0 0 25000 1"},   {"photo.jpg", {9, 9, 5, 20}, "500 0 3500 3000"},
      {"photo.png", {0, 0, 0, 0}, "5 0 35 30"},         {"torn.jpg", {0, 0, 0, 7}, "0 0 0 7"},
  };
  for (const auto& test : cases) {
    Page->Root().Clear();
    const TXmlNode shape = AddShape("TdtpCropBitmap", Thumbnails + test.File);
    int side = 0;
    for (const char* name : {"CropRectLeft", "CropRectTop", "CropRectRight", "CropRectBottom"})
      WriteInteger(shape, name, test.Stored[static_cast<size_t>(side++)]);
    const QString before = Crop(shape);
    const TPageRepairState state = Repair();
    EXPECT_EQ(Crop(shape), test.Wanted);
    // The state has to agree with what happened to the crop: mended exactly when it has changed.
    EXPECT_EQ(state, before == test.Wanted ? pgrSound : pgrMended);
  }
}

TEST_F(PageRepair, FetchesLostDesigns) {
  // The request carries the bare file name, with blanks and the ampersand percent-encoded and the
  // extension in lower case, while the copy on disk keeps the stored spelling .JPG.
  Server.Serve("/portals/REPAIR/Sand%20%26%20See.jpg", {.Content = EncodeJpeg(PhotoLike(60, 40))});
  // The server answers, but with a web page under the name of a picture. That has to count as a
  // failed download, just like the unknown name below.
  Server.Serve("/portals/REPAIR/page.jpg", {.Content = "<html>Bitte anmelden</html>"});
  const TXmlNode first = AddShape("TdtpBitmapShape", R"(C:\Alt\Resources\Backgrounds\Sand & See.JPG)");
  const TXmlNode second = AddShape("TdtpBitmapShape", R"(C:\Alt\Resources\Backgrounds\Sand & See.JPG)");
  EXPECT_EQ(Repair(), pgrMended);
  EXPECT_EQ(File(first), Thumbnails + "Sand & See.JPG");
  EXPECT_EQ(File(second), File(first));
  // A fetched design is put into both folders, as a photo with its working copy would be.
  EXPECT_TRUE(FileExists(Images + "Sand & See.JPG"));
  EXPECT_EQ(Server.Calls().size(), 1u) << "the copy of the first one serves the second";

  for (const char* name : {"page.jpg", "unknown.jpg"}) {
    Page->Root().Clear();
    const TXmlNode lost = AddShape("TdtpBitmapShape", QString(R"(C:\Resources\%1)").arg(name));
    const TXmlNode next = AddShape("TdtpCropBitmap", R"(C:\weg\IMG1.JPG)");
    EXPECT_EQ(Repair(), pgrDownloadFailed) << name;
    EXPECT_EQ(File(lost), QString(R"(C:\Resources\%1)").arg(name));
    EXPECT_EQ(File(next), R"(C:\weg\IMG1.JPG)") << "the page stays as it is";
  }
  // Neither the good download nor the failed ones may leave anything behind in the folder for
  // temporary files.
  EXPECT_TRUE(ListFiles(ProgramFolder() + "Temp").isEmpty());
}

TEST_F(PageRepair, AsksASilentServerOnce) {
  Server.Serve("/portals/REPAIR/a.jpg", {.Fault = TServerFault::HangUp});
  AddShape("TdtpBitmapShape", R"(C:\Resources\a.jpg)");
  // One repair serves all three pages here, because the failure is remembered in the object. The
  // helper Repair would make a new one each time and ask again.
  TPageRepair repair(Projects, "4711");
  for (int page = 0; page < 3; ++page) EXPECT_EQ(repair.RepairPage(page, Page->Root()), pgrDownloadFailed);
  // Three pages report the failure, yet the log shows a single attempt and a single socket error.
  EXPECT_EQ(Log.Count("START|strPath"), 1);
  EXPECT_EQ(Log.Count("SOCKET_Error"), 1);
}

// The server holds back its answer for 300 milliseconds, during which the repair has to let events
// through. The posted function notes whether TdtpCreateTemplate was inactive when it ran. If it
// did not run before the repair returned, or ran while withoutPhotos was still in force, isPainted
// stays false.
TEST_F(PageRepair, LetsWindowsPaintTheirPhotosWhileItWaits) {
  Server.Serve("/portals/REPAIR/a.jpg", {.Fault = TServerFault::HangUp, .DelayMs = 300});
  AddShape("TdtpBitmapShape", R"(C:\Resources\a.jpg)");
  bool isPainted = false;
  PostTo(*qApp, [&] { isPainted = !TdtpCreateTemplate::IsActive(); });
  const TdtpCreateTemplate withoutPhotos;
  Repair();
  EXPECT_TRUE(isPainted);
}

TEST_F(PageRepair, MendsMasks) {
  AddPicture(Thumbnails + "photo.jpg", {300, 300});
  AddPicture(ResourcesFolder() + "Masks/Herz.jpg", {50, 50});
  const auto addMask = [this](const char* file) {
    // The picture of the shape is in its place and its crop is sound, so the state returned
    // depends on the masks alone.
    const TXmlNode shape = AddShape("TdtpCropBitmap", Thumbnails + "photo.jpg");
    const TXmlNode mask = TXmlNode(shape).Append("Effect").Append("Mask");
    WriteText(TXmlNode(mask).Append("Image"), "FileName", file);
    WriteText(mask, "Enabled", "True");
    return mask;
  };
  const TXmlNode shipped = addMask(R"(C:\weg\Herz.jpg)"), lost = addMask(R"(C:\weg\Stern.jpg)");
  // An empty file of the right name must not pass for the mask; the shipped one has to replace it.
  WriteFileSafely(Thumbnails + "Herz.jpg", QByteArray());
  EXPECT_EQ(Repair(), pgrMended);
  EXPECT_GT(FileSize(Thumbnails + "Herz.jpg"), 0);
  EXPECT_EQ(File(shipped), Thumbnails + "Herz.jpg");
  EXPECT_EQ(ReadText(shipped, "Enabled"), "True");
  // A mask that is found nowhere keeps its name and stays enabled.
  EXPECT_EQ(File(lost), R"(C:\weg\Stern.jpg)");
  EXPECT_EQ(ReadText(lost, "Enabled"), "True");
  EXPECT_EQ(Repair(), pgrSound) << "what is mended stays so";
}

TEST_F(PageRepair, FetchesClipartsWhoseCopiesAreGone) {
  for (const char* name : {"Herz.png", "Herz.mas.jpg"})
    AddPicture(ResourcesFolder() + "Cliparts/" + name, {50, 50});
  const TXmlNode clipart = AddShape("TdtpBitmapShape", Thumbnails + "Herz.png");
  const TXmlNode mask = TXmlNode(clipart).Append("Effect").Append("Mask");
  // The mask of a clipart lies beside it in Cliparts, not in Masks, and has to be found there as
  // well.
  WriteText(TXmlNode(mask).Append("Image"), "FileName", Thumbnails + "Herz.mas.jpg");
  Repair();
  EXPECT_FALSE(FolderExists(Thumbnails)) << "the whole project may be away";
  // The same page is repaired again. Now that the folder exists, the project counts as present and
  // both copies are fetched.
  ASSERT_TRUE(CreateFolder(Thumbnails));
  Repair();
  EXPECT_EQ(ListFiles(Thumbnails), QStringList({"Herz.mas.jpg", "Herz.png"}));
  EXPECT_EQ(File(clipart), Thumbnails + "Herz.png");
}

TEST_F(PageRepair, ATextThatHasLeftItsGroupCanBeSelectedAgain) {
  TXmlNode group = AddShape("TdtpGroupShape"), text = AddShape("TdtpPolygonMemo");
  WriteInteger(text, "Tag", 1);
  WriteBool(text, "AllowSelect", false);
  // Both copies are taken after the tag and AllowSelect were written and therefore carry them.
  // What sets them apart from the first text is the group around one and AllowMove on the other,
  // and either is enough to leave the text unselectable.
  const TXmlNode grouped = group.AppendCopy(text), ofDesign = Page->Root().AppendCopy(text);
  WriteBool(ofDesign, "AllowMove", false);
  EXPECT_EQ(Repair(), pgrMended);
  EXPECT_TRUE(ReadBool(text, "AllowSelect"));
  EXPECT_FALSE(ReadBool(grouped, "AllowSelect") || ReadBool(ofDesign, "AllowSelect"));
}

TEST_F(PageRepair, MendsCalendarsAlsoInGroups) {
  for (const char* name : {"PREVIEW002.bmp", "PREVIEW002.jpg", "PREVIEW003.jpg"})
    AddPicture(Project + "Previews/" + name, {8, 8});
  AddPicture(Thumbnails + "months.jpg", {300, 300});
  const TXmlNode calendar = AddShape("TdtpBitmapShape", Thumbnails + "months.jpg");
  WriteText(calendar, "Name", "CALENDER");
  WriteInteger(calendar, "Tag", -1);
  TXmlNode group = AddShape("TdtpGroupShape");
  // The copy is made after name and tag were written, so the calendar in the group starts with the
  // same tag of -1.
  const TXmlNode grouped = group.AppendCopy(calendar);
  EXPECT_EQ(Repair(), pgrMended);
  EXPECT_EQ(ReadText(calendar, "Tag"), "1");
  EXPECT_EQ(ReadText(grouped, "Tag"), "1");
  // Both previews of page 2 are gone, whatever their extension; the one of page 3 is left alone.
  EXPECT_EQ(ListFiles(Project + "Previews"), QStringList("PREVIEW003.jpg"));
}

}  // namespace
