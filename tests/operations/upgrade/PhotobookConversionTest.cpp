/*
 * Runs the upgrade on old photo books and checks what is left on disk: books thicker than their
 * article allows become several projects, and covers are fitted to their new spine. Tests on whole
 * books make a project in the fixture's folder, alter it, call Upgrade() and read the saved files
 * again, so a result counts only once it is stored. Page counts and the moves of cover shapes are
 * also checked alone, by direct calls.
 */
#include "UpgradeFixture.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/PageSnapshot.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/upgrade/PhotobookConversion.h"
#include "operations/upgrade/PhotobookCover.h"

#include <QDir>

namespace {

class PhotobookConversion : public TUpgradeFixture {
 protected:
  /// An album of which one volume holds 40 pages at most.
  QString ThickAlbum(int pages) {
    Pages = CreativeEditorTools::AdditiveOf(OldProjects::AddArticle("ALB000015", "ALB000020"), "PAGES");
    const QString file = OldProjects::Book("ALB000015", pages);
    // The limit is set last, so the book is made before it applies and exceeds it only at the
    // upgrade.
    Pages.SetAttribute("max", "40");
    return file;
  }

  /// The numbers that the double pages had in the old book.
  static QList<int> FormerPagesOf(const QString& file) {
    QList<int> numbers;
    const auto document = OpenDocument(file);
    // Page 0 is the cover, so the double pages start at 1. A box called PAGE12 gives 12; photo
    // boxes with other names are passed over.
    for (int index = 1; index < document->GetPageCount(); ++index)
      CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
        if (!box.GetName().startsWith("PAGE")) return;
        numbers << box.GetName().mid(4).toInt();
        // Parts of a split book must show the thumbnail in their own folder, as the old book's
        // folder goes.
        EXPECT_EQ(box.Image().GetFileName(), ProjectPaths::ProjectFolderOf(file) + "Thumbnails/IMG1.JPG");
      });
    return numbers;
  }

  TXmlNode Pages;
};

TEST(SplitSizes, AreNearlyEqual) {
  using Counts = std::vector<int>;
  EXPECT_EQ(PortalTools::GetSplitBookPageCounts(120, 100), Counts({60, 60}));
  // Two parts of 65 would be odd, so they get 66 and 64. Likewise a third of 250 is 83.3, which
  // gives 84, 84 and the remaining 82.
  EXPECT_EQ(PortalTools::GetSplitBookPageCounts(130, 100), Counts({66, 64}));
  EXPECT_EQ(PortalTools::GetSplitBookPageCounts(250, 100), Counts({84, 84, 82}));
  EXPECT_EQ(PortalTools::GetSplitBookPageCounts(120, 0), Counts());
}

TEST_F(PhotobookConversion, EveryPageOfASplitBookIsInOnePart) {
  const QString book = ThickAlbum(94);
  // The project file now claims 90 pages while the document holds 94. The note must say 94, so the
  // count has to come from the pages themselves.
  OldProjects::ChangeFile(book, [](TXmlNode root) { root.SetAttribute("pages", "90"); });
  const QStringList notes = Upgrade();
  ASSERT_EQ(notes.size(), 1);
  EXPECT_TRUE(notes[0].contains("(94 Seiten)") && notes[0].endsWith("Zusatz \r\n\"Teil 2\", \"Teil 3\"."))
      << qPrintable(notes[0]);
  EXPECT_FALSE(FileExists(book) || FolderExists(ProjectPaths::ProjectFolderOf(book)));

  const QStringList parts = ListFiles(ProjectsFolder);
  ASSERT_EQ(parts.size(), 3);
  // 94 pages are 47 double pages. Their numbers are collected part by part, so the final
  // comparison fails if one is lost, doubled or out of order.
  QList<int> found, all(47);
  std::iota(all.begin(), all.end(), 1);
  for (int i = 0; i < 3; ++i) {
    const QString part = ProjectsFolder + parts[i];
    found << FormerPagesOf(part);
    EXPECT_EQ(Value(part, "description"), QString("Oma & Opa <3 Teil %1").arg(i + 1));
    EXPECT_EQ(AdditivesOf(part), i < 2 ? "PAGES=32 SURFACE=MAT" : "PAGES=30 SURFACE=MAT");
    EXPECT_EQ(Value(part, "images/image/duplicate"), ProjectPaths::ProjectFolderOf(part) + "Images/IMG1.JPG");
    EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(part)->GetVersion(), 2);
    const auto document = OpenDocument(part);
    // The spines fit 5 mm plus 0.2 mm a page: 5 + 6.4 = 11.4 for 32 pages, 5 + 6 = 11 for 30. Each
    // part thus has a cover of its own width.
    const float spine = i < 2 ? 11.4F : 11;
    EXPECT_NEAR(document->PageWidth(), 456 + spine, 0.01);
    EXPECT_NEAR(Shape(*document, 0, "SPINERIGHT").DocLeft() - Shape(*document, 0, "SPINELEFT").DocLeft(),
                spine + 0.2, 0.01);
  }
  EXPECT_EQ(found, all);
}

TEST_F(PhotobookConversion, AFailureInAnyPartLeavesTheBookAlone) {
  ThickAlbum(94);
  const QStringList before = Everything();
  for (int failing = 1; failing <= 3; ++failing) {
    // A folder at the path of the part's page file makes saving it fail. This needs
    // Variables::Project to name the new part already, and not the book.
    Display.OnPart = [failing](int number) {
      if (number == failing) CreateFolder(ProjectPaths::DatFileOf(Variables::Project.FileName));
    };
    Upgrade();
    EXPECT_EQ(Everything(), before) << failing;
    // Everything() lists files only, so an empty folder left behind would show just here. When
    // part 2 or 3 fails, the parts finished before it have to go as well.
    EXPECT_EQ(ListFolders(ProjectsFolder).size(), 1);
  }
}

TEST_F(PhotobookConversion, ABookIsSplitOnlyWithItsPhotos) {
  const QString book = ThickAlbum(94), images = ProjectPaths::ProjectFolderOf(book) + "Images";
  ASSERT_TRUE(QDir().rename(images, Folder.filePath("Away")));
  EXPECT_EQ(Upgrade(), QStringList());
  EXPECT_EQ(Value(book, "version"), "1");
  ASSERT_TRUE(QDir().rename(Folder.filePath("Away"), images));
  EXPECT_EQ(Upgrade().size(), 1);
  EXPECT_EQ(ListFiles(ProjectsFolder).size(), 3);
}

TEST_F(PhotobookConversion, LatePhotosOfASplitBookComeToItsParts) {
  const QString book = ThickAlbum(94), folder = ProjectPaths::ProjectFolderOf(book);
  OldProjects::ChangePages(book, [](TdtpDocument& document) {
    for (int index = 0; index < document.GetPageCount(); index += 2) {
      auto& box = dynamic_cast<TdtpCropBitmap&>(Shape(document, index, QString("PAGE%1").arg(index)));
      box.Image().SetFileName(box.Image().GetFileName().replace("IMG1", "IMG2"));
      document.GetLoadedPages(index)->SetModified(true);
    }
  });
  const QStringList late = {"Images/IMG1.JPG", "Images/IMG2.JPG", "Thumbnails/IMG2.JPG"};
  const QString onNoPage = folder + "Images/IMG3.JPG";
  const QByteArray photo = ReadFile(folder + late[0]);
  for (const QString& name : late) RemoveFile(folder + name);
  RemoveFile(onNoPage);
  // IMG1 is cut to half its bytes, as if it were still being copied. The Images folder itself is
  // there, so unlike in the test above the split goes ahead.
  WriteFileSafely(folder + late[0], photo.first(photo.size() / 2));
  WriteFileSafely(folder + "Images/unlisted.JPG", QByteArray());
  Upgrade();
  EXPECT_FALSE(FileExists(book));
  for (const QString& name : late) WriteFileSafely(folder + name, photo);
  WriteFileSafely(onNoPage, photo);

  const QStringList parts = ListFiles(ProjectsFolder);
  ASSERT_EQ(parts.size(), 3);
  for (const QString& part : parts) {
    const QString file = ProjectsFolder + part;
    for (const char* copy : {"duplicate", "thumbnail"})
      EXPECT_TRUE(FileExists(Value(file, QString("images/image/") + copy)));
    // The photos have meanwhile come to the old book's folder. After mending, the boxes must find
    // them in the part's own folder.
    MendPagesForUse(file);
    CreativeEditorTools::ForEachPhotoBox(*OpenDocument(file)->GetLoadedPages(1), [&](TdtpCropBitmap& box) {
      EXPECT_TRUE(box.Image().GetFileName().startsWith(ProjectPaths::ProjectFolderOf(file)) &&
                  !box.IsPictureMissing());
    });
    for (const QString& name : late) EXPECT_EQ(ReadFile(ProjectPaths::ProjectFolderOf(file) + name), photo);
    EXPECT_FALSE(FileExists(ProjectPaths::ProjectFolderOf(file) + "Images/unlisted.JPG")) << "still to come";
  }

  // This run has to bring the rest, such as IMG3, which is on no page. Removing the old folder
  // then proves that no part still depends on it.
  Upgrade();
  RemoveFolder(folder);
  for (const QString& part : parts) {
    const auto project = TXmlDocument::FromFile(ProjectsFolder + part);
    for (const TXmlNode image : project->Root().Child("images"))
      for (const char* copy : {"duplicate", "thumbnail"})
        EXPECT_TRUE(FileExists(image.AttributeOr(copy))) << image.AttributeOr(copy).toStdString();
  }
}

TEST_F(PhotobookConversion, ABookWithAPartThatIsNotOfferedIsNotSplit) {
  const QString book = ThickAlbum(42);  // the second part would have 20 pages
  EXPECT_EQ(Upgrade(), QStringList());
  EXPECT_EQ(Value(book, "version"), "2");
  EXPECT_EQ(FormerPagesOf(book).size(), 21);
}

TEST_F(PhotobookConversion, TheSpineTitleStandsWhereTheEditorHasItInLettersThatFit) {
  const QString book = OldProjects::Book();
  OldProjects::ChangePages(book, [](TdtpDocument& document) {
    dynamic_cast<TdtpTextBaseShape&>(Shape(document, 0, "COVERTITLESLAVE")).SetFontHeightPts(30);
  });
  Upgrade();
  const auto document = OpenDocument(book);
  TdtpPage& cover = *document->GetLoadedPages(0);
  const auto& title = dynamic_cast<TdtpTextBaseShape&>(Shape(*document, 0, "COVERTITLESLAVE"));
  EXPECT_NEAR(title.GetFontHeightPts(), 18, 0.01);
  EXPECT_NEAR(title.DocHeight(), 10, 0.01);
  // Or the editor would ask a customer who has only looked at the book whether to save it.
  const TPageSnapshot stored(cover);
  CreativeEditorTools::FitSpineTitle(cover);
  EXPECT_TRUE(TPageSnapshot(cover) == stored);
}

TEST_F(PhotobookConversion, ABookOfALostArticleGetsTheCoverOfItsSuccessor) {
  const QString book = OldProjects::Book("ALB000020", 40);
  OldProjects::ChangeFile(book, [](TXmlNode root) { root.SetAttribute("article", "ALB000007"); });
  const TCropRect cut{100, 200, 700, 600};
  OldProjects::ChangePages(book, [&](TdtpDocument& document) {
    TdtpPage& cover = *document.GetLoadedPages(0);
    auto& photo = dynamic_cast<TdtpCropBitmap&>(Shape(document, 0, "PAGE0"));
    photo.SetName("BACKGROUND");
    photo.SetDocBounds(0, 0, cover.DocWidth(), cover.DocHeight());
    photo.SetCropRect(cut);
    cover.SetModified(true);
  });
  EXPECT_EQ(Upgrade(), QStringList("spine"));
  EXPECT_EQ(Value(book, "article"), "ALB000020");
  EXPECT_EQ(AdditivesOf(book), "PAGES=40 SURFACE=GLO COVER=GLO");
  // The spine is stored in tenths of a millimetre: 130 is the 13 in the page width of 456 + 13 =
  // 469.
  EXPECT_EQ(Value(book, "sections/section/spine"), "130");
  const auto document = OpenDocument(book);
  EXPECT_NEAR(document->PageWidth(), 456 + 13, 0.01);
  const auto& photo = dynamic_cast<TdtpCropBitmap&>(Shape(*document, 0, "BACKGROUND"));
  EXPECT_NEAR(photo.DocWidth(), 469, 0.01);
  const TCropRect& now = photo.CropRect();
  // The cover grows in width only, so the crop changes evenly at left and right: their sum stays
  // 800, while top and bottom stay at 200 and 600. Its proportions then match the box again.
  EXPECT_NEAR(now.Left + now.Right, cut.Left + cut.Right, 1);
  EXPECT_EQ(std::pair(now.Top, now.Bottom), std::pair(cut.Top, cut.Bottom));
  EXPECT_NEAR(1.0 * now.Width() / now.Height(), photo.DocWidth() / photo.DocHeight(), 0.01);
}

TEST_F(PhotobookConversion, ShapesFollowTheCover) {
  // From 400 mm with a spine of 10 to 440 mm with one of 20.
  const struct {
    // Template artwork is only scaled: 300 * 1.1 = 330. Fixed shapes are scaled and moved by 5,
    // half the growth of the spine: 330 - 5 = 325 on the front, 110 + 5 = 115 on the back. Other
    // shapes keep their size; one on the front moves by 10, and one starting exactly at the old
    // middle of 200 stays.
    const char* Name;
    bool IsTemplate, IsFixed;
    float Left, Width, NewLeft, NewWidth, Angle = 0;
  } cases[] = {{"BACKGROUND", true, false, 0, 400, 0, 440},
               {"with artwork", true, true, 300, 50, 330, 55},
               {"fixed, front", false, true, 300, 50, 325, 55},
               {"fixed, back", false, true, 100, 50, 115, 55},
               {"fixed, as wide as the page", false, true, 0, 399.95F, 15, 440},
               {"front", false, false, 300, 50, 310, 50},
               {"from the middle on", false, false, 200, 50, 200, 50},
               {"upside down, from the back on", false, false, 150, 100, 250, 100, 180}};
  for (const auto& each : cases) {
    TdtpPage cover;
    // The page has its new width before the shapes are converted; the old one is known only from
    // the 200 in the call, half of 400.
    cover.DocResize(440, 300);
    auto& box = cover.ShapeAddNew(std::make_unique<TdtpCropBitmap>());
    box.SetName(each.Name);
    box.SetDocBounds(each.Left, 0, each.Width, 100);
    box.DocRotate(each.Angle);
    PortalTools::ConvertSplittedPhotobookCover(cover,
                                               {each.IsTemplate, each.IsFixed, 1.1F, 200, 220, 10, 20});
    EXPECT_NEAR(box.DocLeft(), each.NewLeft, 0.001) << each.Name;
    EXPECT_NEAR(box.DocWidth(), each.NewWidth, 0.001) << each.Name;
  }
}

}  // namespace
