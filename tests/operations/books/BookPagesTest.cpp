/*
 * Checks that a photo book whose pages are inserted, deleted or moved ends up like one made in
 * that size, and that the customer's shapes on the cover follow the changing spine. A test opens a
 * new book, which loads the project's XML and its document and hands both to the page editor. It
 * then places shapes on the cover, changes the pages and reads the results back from the same XML
 * and document. Some tests alter the catalogue first, because sizes and furniture are looked up
 * there.
 */
#include "document/photos/dtpCropBitmap.h"
#include "operations/books/BookPages.h"
#include "operations/books/CoverAdaptation.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/NewProjectFixture.h"

namespace {

class BookPages : public TNewProjectFixture {
 protected:
  // Opening another book replaces the document, so references to shapes or pages of the previous
  // one must not be used afterwards.
  void OpenBook(const QString& article, int pages = 24) {
    File = NewProject(article, 0, "pages;", QString::number(pages) + ';');
    Project = TXmlDocument::FromFile(File);
    Document = OpenDocument(File);
    Book.emplace(*Project, File, *Document);
  }
  TdtpPage& Cover() const { return *Document->GetLoadedPages(0); }
  TXmlNode CoverSection() const {
    return CreativeEditorTools::SectionOf(Project->Root(), CreativeEditorTools::PageTypeOf(Cover()));
  }
  // The box is 40 high and starts at 30 from the top; only its place across the cover matters to
  // the tests.
  TdtpShape& AddToCover(float left, float width) const {
    return Cover().ShapeAddNew(CreativeEditorTools::NewPhotoBox(
        150, {left, 30, width, 40}, 0, CreativeEditorTools::PlaceholderPictureFile()));
  }
  // Lists what the program itself has put on a page, which is told by tags from 10000 upwards,
  // each with its left edge. The hint for dropping photos is left out of the comparison.
  QStringList FurnitureOf(int index) const {
    QStringList names;
    const TdtpPage& page = *Document->GetLoadedPages(index);
    for (int i = 0; i < page.GetShapeCount(); ++i)
      if (const TdtpShape& shape = *page.GetShapes(i);
          shape.Tag() >= 10000 && shape.GetName() != "DRAGDROPHINT")
        names << shape.GetName() + '@' + QString::number(shape.DocLeft(), 'f', 1);
    return names;
  }
  /// All that depends on the number of pages.
  QStringList Outline() const {
    // The cover must have this title, as the result of the search is used without a check.
    const TdtpShape& title = *CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", Cover());
    QStringList lines = {QString::number(Cover().DocWidth(), 'f', 2), CoverSection().AttributeOr("spine"),
                         Project->Root().AttributeOr("pages"),
                         CreativeEditorTools::AdditiveOf(Project->Root(), "PAGES").AttributeOr("value"),
                         QString::number(title.DocLeft(), 'f', 1)};
    // One line for each page makes the number of pages part of the comparison too.
    for (int index = 0; index < Document->GetPageCount(); ++index) lines << FurnitureOf(index).join(' ');
    return lines;
  }

  QString File;
  std::shared_ptr<TXmlDocument> Project;
  std::unique_ptr<TdtpDocument> Document;
  // Declared last, so it is destroyed before the project and the document it was given.
  std::optional<TBookPages> Book;
};

TEST_F(BookPages, GrownAndShrunkBooksAreLikeNewOnesOfThatSize) {
  for (const QString article : {"ALB000020", "DPB000002"}) {
    // Two new books of 32 and 24 pages supply the expected outlines. The thin one stays open and
    // is then changed.
    OpenBook(article, 32);
    const QStringList thick = Outline();
    OpenBook(article, 24);
    const QStringList thin = Outline();
    // The last position is the one after the final page, where pages are appended.
    for (const int index : {1, 5, Document->GetPageCount()}) {
      SCOPED_TRACE(article.toStdString() + " at " + std::to_string(index));
      // One page of the document holds two pages of the book, so inserting 4 leads from 24 to 32.
      // Deleting starts from the returned index, not from the one asked for.
      const int first = Book->Insert(index, 4);
      EXPECT_TRUE(Book->HasSpineChanged());
      EXPECT_EQ(Outline(), thick);
      // The indices are out of order on purpose; the order in which they are named must not
      // matter.
      Book->Delete({first + 1, first, first + 3, first + 2});
      EXPECT_EQ(Outline(), thin);
    }
  }
}

TEST_F(BookPages, ShapesOnTheFrontFollowTheSpineOnceAndComeBack) {
  for (const QString article : {"ALB000020", "DPB000002"}) {
    SCOPED_TRACE(article.toStdString());
    OpenBook(article);
    const float width = Cover().DocWidth(), middle = width / 2;
    // One box lies wholly on the back, one across the spine, and two on the front, of which one is
    // locked to the right edge.
    TdtpShape &back = AddToCover(20, 50), &across = AddToCover(middle - 30, 60),
              &front = AddToCover(middle + 6, 50), &locked = AddToCover(middle + 40, 50);
    locked.SetAnchors(TShapeAnchors(saRightLock));
    Book->Insert(1, 38);
    const float growth = Cover().DocWidth() - width;
    // A clear growth is needed to tell the cases apart: a shape that stayed, or moved twice, would
    // then miss by far more than the tolerance.
    ASSERT_GT(growth, 7);
    EXPECT_FLOAT_EQ(back.DocLeft(), 20);
    EXPECT_FLOAT_EQ(across.DocLeft(), middle - 30);
    // The left edge stays on the back while the right one follows the front, so the box widens by
    // the full growth.
    EXPECT_NEAR(across.DocWidth(), 60 + growth, 0.01);
    EXPECT_NEAR(front.DocLeft(), middle + 6 + growth, 0.01);
    EXPECT_NEAR(locked.DocLeft(), middle + 40 + growth, 0.01);

    // The new pages went in at index 1, so they are numbers 1 to 38.
    std::vector<int> added(38);
    std::iota(added.begin(), added.end(), 1);
    Book->Delete(added);
    EXPECT_NEAR(across.DocWidth(), 60, 0.01);
    EXPECT_NEAR(front.DocLeft(), middle + 6, 0.01);
    EXPECT_NEAR(locked.DocLeft(), middle + 40, 0.01);
  }
}

TEST_F(BookPages, WhereATurnedPhotoIsSeenDecidesHowItFollowsTheSpine) {
  OpenBook("ALB000020");
  const float width = Cover().DocWidth(), middle = width / 2;
  std::vector<int> added(38);
  std::iota(added.begin(), added.end(), 1);
  for (const float angle : {0.0F, 90.0F, 180.0F, 270.0F}) {
    SCOPED_TRACE(angle);
    // All three are 60 wide and 40 high: one ends 10 before the middle, one lies evenly over it,
    // one starts 10 behind it.
    TdtpShape *back = &AddToCover(middle - 70, 60), *across = &AddToCover(middle - 30, 60),
              *front = &AddToCover(middle + 10, 60);
    std::vector<std::pair<TdtpShape*, TFloatRect>> before;
    for (TdtpShape* shape : {back, across, front}) {
      shape->DocRotate(angle);
      // The bounds as seen are kept, because a quarter turn shows a box of 60 by 40 as 40 by 60,
      // and its own left edge and width no longer tell which side it is on.
      before.emplace_back(shape, shape->RealRect());
    }
    const auto expectMoved = [&](float growth) {
      // The left edge moves only for the front box and the right edge for all but the back one, so
      // the box across the spine is stretched in the direction seen, whatever its angle. Heights
      // must not change. A growth of zero checks the way back.
      for (const auto& [shape, old] : before) {
        const TFloatRect now = shape->RealRect();
        EXPECT_NEAR(now.Left, old.Left + (shape == front ? growth : 0), 0.01);
        EXPECT_NEAR(now.Right, old.Right + (shape == back ? 0 : growth), 0.01);
        EXPECT_NEAR(now.Top, old.Top, 0.01);
        EXPECT_NEAR(now.Bottom, old.Bottom, 0.01);
      }
    };
    Book->Insert(1, 38);
    expectMoved(Cover().DocWidth() - width);
    Book->Delete(added);
    expectMoved(0);
  }
}

TEST_F(BookPages, APhotoOnTheSpineStaysLargeEnoughToBeCaught) {
  OpenBook("ALB000020", 100);
  const float middle = Cover().DocWidth() / 2;
  TdtpShape &small = AddToCover(middle - 6, 12), &smallest = AddToCover(middle - 2, 4);
  std::vector<int> removed(38);
  std::iota(removed.begin(), removed.end(), 1);
  Book->Delete(removed);
  // The cover has to lose more than 6 here. The box of 12 would then fall below 6, but stops at
  // the smallest size, while the one of 4 keeps its width and is not enlarged.
  ASSERT_LT(Cover().DocWidth() / 2, middle - 3);
  EXPECT_EQ(small.DocWidth(), TdtpShape::SmallestSize);
  EXPECT_EQ(smallest.DocWidth(), 4);
}

TEST_F(BookPages, APhotoAcrossTheCoverKeepsWhatTheCustomerHasCut) {
  OpenBook("ALB000020");
  const float width = Cover().DocWidth(), height = Cover().DocHeight();
  // Adds a box over the whole cover, with the cut a photo gets by default.
  const auto addPhoto = [&](const QString& name) -> TdtpCropBitmap& {
    auto& box = dynamic_cast<TdtpCropBitmap&>(AddToCover(0, width));
    box.SetName(name);
    box.SetDocBounds(0, 0, width, height);
    box.SetCropRect(box.GetDefaultCropRect());
    return box;
  };
  TdtpCropBitmap &photo = addPhoto("IMAGE"), &background = addPhoto("BACKGROUND"), &uncut = addPhoto("IMAGE");
  const QSize size = photo.Image().GetPictureSize();
  // The cut has half the picture's height and the proportions of the cover, so the photo starts
  // undistorted.
  const int cutHeight = size.height() / 2, cutWidth = static_cast<int>(Round(cutHeight * width / height));
  const TCropRect cut{50, 20, 50 + cutWidth, 20 + cutHeight};
  // With 50 pixels free on the left and more than 50 on the right, the cut has room to widen on
  // both sides.
  ASSERT_LT(cut.Right, size.width() - 50);
  for (TdtpCropBitmap* box : {&photo, &background}) box->SetCropRect(cut);

  Book->Insert(1, 38);
  for (TdtpCropBitmap* box : {&photo, &background}) {
    const TCropRect& now = box->CropRect();
    // Height and centre of the cut stay, and its width grows in step with the box: a box one tenth
    // wider shows one tenth more, half of it on each side.
    EXPECT_EQ(std::pair(now.Top, now.Bottom), std::pair(cut.Top, cut.Bottom));
    EXPECT_NEAR(now.Left + now.Right, cut.Left + cut.Right, 1);
    EXPECT_NEAR(now.Width(), cutWidth * box->DocWidth() / width, 1);
  }
  // A box the customer has not cut gets the default cut for its new shape, not a widened old one.
  EXPECT_EQ(uncut.CropRect(), uncut.GetDefaultCropRect());
  Book->Delete({1, 2, 3, 4, 5});
  EXPECT_EQ(uncut.CropRect(), uncut.GetDefaultCropRect());

  // At the photo's edge there is nothing more to show, so it becomes lower instead.
  photo.SetCropRect({0, 20, cutWidth, 20 + cutHeight});
  Book->Insert(1, 5);
  const TCropRect& now = photo.CropRect();
  EXPECT_EQ(std::pair(now.Left, now.Right), std::pair(0, cutWidth));
  // The cut cannot move left of 0, so its width stays and its height gives way until it has the
  // proportions of the box again.
  EXPECT_NEAR(1.0 * now.Height() / now.Width(), photo.DocHeight() / photo.DocWidth(), 0.01);
}

TEST_F(BookPages, APhotoThatIsAwayIsNotDistorted) {
  TdtpCropBitmap box;
  box.SetDocBounds(0, 0, 400, 100);
  box.SetCropRect({100, 0, 900, 200});
  // No picture has been loaded into this box. The cut of 800 by 200 has the ratio 4 and the new
  // box the ratio 5, so the height falls to 160 and the cut stays centred, from 20 to 180.
  PlaceKeepingCut(box, 0, box.DocTop(), 500, 100);
  EXPECT_EQ(box.CropRect(), (TCropRect{100, 20, 900, 180}));
  EXPECT_EQ(box.AspectRatio(), 5) << "in which its corners are pulled";
}

TEST_F(BookPages, AllStretchesWithTheArtworkOfADesign) {
  OpenBook("ALB000020");
  const float width = Cover().DocWidth(), height = Cover().DocHeight();
  AddToCover(0, width).SetDocBounds(0, 0, width, height);
  // Covering the full cover is not enough to count as a design.
  EXPECT_FALSE(PortalTools::CoverWithCreativeTemplate(&Cover())) << "a photo box is no artwork";
  EXPECT_FALSE(PortalTools::CoverWithCreativeTemplate(nullptr));
  // The picture ends 0.05 before the edge and is still taken as covering the cover; after the
  // change it fills the width exactly.
  TdtpShape& artwork =
      Cover().ShapeAddNew(CreativeEditorTools::NewPicture(150, {0, 0, width - 0.05F, height}, 0, {}));
  TdtpShape& photo = AddToCover(300, 100);
  photo.SetAnchors(TShapeAnchors(saRightLock));
  Book->Insert(1, 20);
  EXPECT_EQ(artwork.DocWidth(), Cover().DocWidth());
  // Everything is scaled rather than shifted, despite the lock. Were the cover to grow from 600 to
  // 630, the photo would go from 300 to 315, not to 330.
  EXPECT_NEAR(photo.DocLeft(), 300 * Cover().DocWidth() / width, 0.01);
}

TEST_F(BookPages, ACoverOfFixedSizeChangesItsMarginsAndKeepsThemWhereTheCatalogueIsSilent) {
  OpenBook("ALB000020");
  CoverSection().SetAttribute("fixedsize", "1");
  // The catalogue's values are tenths of the document's unit, so the spine grows by 4 and a margin
  // of 150 is read as 15.
  TXmlNode item = CreativeEditorTools::GetPagesItem("ALB", "ALB000020", 26);
  item.SetAttribute("margin_left", "150");
  item.SetAttribute("margin_right", "160");
  item.SetAttribute("spine", QString::number(CoverSection().AttributeOr("spine").toInt() + 40));
  // The first insertion leads to 26 pages, which are listed, and the second to 28, which no longer
  // are.
  item.Parent().Remove(CreativeEditorTools::GetPagesItem("ALB", "ALB000020", 28));
  const float width = Cover().DocWidth();
  TdtpShape &back = AddToCover(20, 50), &front = AddToCover(width - 100, 50);

  for (const bool isListed : {true, false}) {
    Book->Insert(1, 1);
    // The order of the two rounds matters: the second must find all values as the first has left
    // them, with only a log entry added.
    EXPECT_EQ(Book->HasSpineChanged(), isListed);
    EXPECT_NEAR(Cover().DocWidth(), width, 0.01);
    EXPECT_EQ(Cover().GetMarginLeft(), 15);
    EXPECT_EQ(CoverSection().AttributeOr("margin_right"), "160");
    EXPECT_EQ(CoverSection().AttributeOr("spine"), item.AttributeOr("spine"));
    // The cover's width is fixed, so the 4 of the spine are split: the back moves 2 to the left
    // and the front 2 to the right.
    EXPECT_NEAR(back.DocLeft(), 18, 0.01);
    EXPECT_NEAR(front.DocLeft(), width - 98, 0.01);
    EXPECT_EQ(Log.Count("invalid page number"), isListed ? 0 : 1);
  }
}

TEST_F(BookPages, ABookGrowsFromItsOwnMeasuresWhenTheShopHasOthersByNow) {
  // Raises the spine for 24 and 26 pages and the width of the cover by the same amount. A negative
  // amount takes this back.
  const auto addToCatalogue = [](int tenths) {
    const auto add = [=](TXmlNode node, const char* name) {
      node.SetAttribute(name, QString::number(node.AttributeOr(name).toInt() + tenths));
    };
    for (const int pages : {24, 26})
      add(CreativeEditorTools::GetPagesItem("ALB", "ALB000020", pages), "spine");
    add(CreativeEditorTools::SectionOf(CatalogueDocuments::DefArticle("ALB", "ALB000020"), ptPhotobookCover),
        "width");
  };
  for (const bool isFixed : {false, true}) {
    OpenBook("ALB000020", 24);
    CoverSection().SetAttribute("fixedsize", isFixed ? "1" : "0");
    const float width = Cover().DocWidth();
    const int spine = CoverSection().AttributeOr("spine").toInt();
    const TdtpShape& front = AddToCover(width - 100, 50);
    // The book already exists, so it still has the old measures when the catalogue changes.
    addToCatalogue(40);
    Book->Insert(1, 1);
    // The growth is measured on the book's own spine. It includes the raise of 40 tenths, hence at
    // least 4, and the cover must grow by just this much.
    const float growth = static_cast<float>(CoverSection().AttributeOr("spine").toInt() - spine) / 10;
    EXPECT_GE(growth, 4);
    EXPECT_NEAR(Cover().DocWidth(), isFixed ? width : width + growth, 0.01);
    EXPECT_NEAR(front.DocLeft(), width - 100 + (isFixed ? growth / 2 : growth), 0.01);
    // Without this the second book would be made from the raised measures.
    addToCatalogue(-40);
  }
}

TEST_F(BookPages, TheFurnitureOfTheLastPageStaysAtTheEnd) {
  // The mark must be in the catalogue before the book is made, because the furniture of new pages
  // comes from there.
  TXmlNode mark =
      CatalogueDocuments::DefArticle("ALB", "ALB000020").ChildOrAppend("components").Append("component");
  for (const auto& [name, value] : {std::pair{"owner", "PHOTOBOOKPAGE"},
                                    {"index", "LAST"},
                                    {"type", "BITMAP"},
                                    {"name", "ENDMARK"},
                                    {"reference", "RIGHT"},
                                    {"width", "100"},
                                    {"height", "100"},
                                    {"image", "KeyAccount\\LOGO.png"}})
    mark.SetAttribute(name, value);
  OpenBook("ALB000020");
  const QStringList outline = Outline();
  // Guards against an empty proof: without the mark on the last page, the comparisons below would
  // say nothing about it.
  ASSERT_TRUE(outline.last().contains("ENDMARK"));
  const int last = Document->GetPageCount() - 1;
  // The moves build on one another: the last page moves forward by one, then to the front, and
  // finally an inner page becomes the last. The furniture belongs to the position, so the outline
  // stays the same each time.
  for (const auto& [from, to] : {std::pair{last, last - 1}, {last, 1}, {3, last}}) {
    Book->Move(from, to);
    EXPECT_EQ(Outline(), outline);
  }
}

}  // namespace
