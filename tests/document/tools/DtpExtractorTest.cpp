/*
 * Checks what the extractor reads from a page of a document: its measures, the stacking positions
 * for new shapes, the photos in use and shapes found by name. Each test fills pages of the
 * fixture's document and asks an extractor made afresh by Reader, so that it sees the page as it
 * is then. Shapes are told apart by name and tag, and positions count from 0 at the bottom.
 */
#include "ProjectFolderFixture.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/drawn/dtpOutlinedShapes.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/DtpExtractor.h"
#include "foundation/core/Context.h"

namespace {

class Extractor : public ProjectFolder {
 protected:
  Extractor() {
    Document.ClearDoc();
    for (int i = 0; i < 4; ++i) Document.PageAdd();
  }

  TdtpPage& Page(int index = 0) const { return *Document.GetPages(index); }
  TDtpExtractor Reader() const { return TDtpExtractor(Page()); }
  static TdtpShape& Add(TdtpShape& parent, const QString& name, int tag = 0) {
    // Customer photos and backgrounds are photo boxes, page furniture is not.
    const bool isBox = name.startsWith("IMAGE", Qt::CaseInsensitive) || name.startsWith("BACKGROUND");
    TdtpShape& shape = isBox ? static_cast<TdtpShape&>(parent.ShapeAddNew(std::make_unique<TdtpCropBitmap>()))
                             : parent.ShapeAddNew(std::make_unique<TdtpRectangleShape>());
    shape.SetName(name);
    shape.SetTag(tag);
    return shape;
  }
  /// From the bottom up, each "name" or "name:tag".
  void Fill(const QString& shapes) const {
    // Cleared first, so that no case inherits shapes from the one before. A shape without ":tag"
    // gets 0, as the empty section converts to that.
    Page().ShapeClear();
    for (const QString& shape : shapes.split(' ', Qt::SkipEmptyParts))
      Add(Page(), shape.section(':', 0, 0), shape.section(':', 1).toInt());
  }

  TdtpDocument Document;
};

TEST_F(Extractor, MeasuresThePageForTheLayout) {
  const struct {
    TPageType Type;
    int Page;
    TPageKind Kind;
  } kinds[] = {{ptPrintbookCover, 0, pkRight},       {ptPrintbookPage, 1, pkRight},
               {ptPrintbookPage, 2, pkSplit},        {ptPrintbookPage, 3, pkLeft},
               {ptCalendarMonthSheet, 2, pkDefault}, {ptPhotobookPage, 3, pkDefault}};
  for (const auto& [type, index, kind] : kinds) {
    TdtpPage& page = Page(index);
    page.SetTag(TPageTypeHelper::ToPageTag(type));
    page.SetMarginLeft(12.25F);
    const TPageInfo info = TDtpExtractor(page).GetPageInfo();
    EXPECT_EQ(info.PageKind, kind) << index;
    EXPECT_EQ(info.Width, 2100);
    EXPECT_EQ(info.Height, 2970);
    // Measures are tenths of a millimetre: 12.25 gives 122.5, which becomes 122 and not 123.
    EXPECT_EQ(info.Margins.Left, 122);
    EXPECT_EQ(info.Dpi, 300);
  }
  Page().SetTag(TPageTypeHelper::ToPageTag(ptPhotobookFirstPage));
  EXPECT_THROW(Reader().GetPageInfo(), EUnexpectedCaselabel);
}

TEST_F(Extractor, FindsThePlacesBetweenGroundAndFurniture) {
  const struct {
    const char* Shapes;
    // In the second row the ground lies at 0, the photos at 1 and 2 and the mark at 3. Back is 1,
    // the place above the ground; Front is 2, the topmost photo; Insert is 3, above the photos but
    // below the mark. Back may also exceed Front, as in the fourth row, where it is 4, past the
    // margin.
    int Back, Front, Insert;
  } cases[] = {{"", 0, 0, 0},
               {"BACKGROUND IMAGE IMAGE MARK:10099", 1, 2, 3},
               {"BACKGROUND:10099 IMAGE", 0, 1, 2},
               {"Background1 visualback IMAGE Margin:100", 4, 2, 3},
               {"IMAGE MARGIN:100 MARK:100", 2, 1, 2},
               {"MARK:100 MARK:100", 0, 0, 0}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Shapes);
    Fill(test.Shapes);
    EXPECT_EQ(Reader().GetBackPosition(), test.Back);
    EXPECT_EQ(Reader().GetFrontPosition(false), test.Front);
    EXPECT_EQ(Reader().GetFrontPosition(true), test.Insert);
    EXPECT_EQ(Reader().GetBackgroundPosition(nullptr), test.Back);
  }
}

TEST_F(Extractor, FindsThePlacesBetweenTheLayersOfADesign) {
  // The factory is shared by the whole program. It has to be in place before Init runs, and the
  // last line of the test removes it so that other tests do not find it.
  TContext<TPageTypeLayerTypesFactory>::SetInstance(std::make_shared<TPageTypeLayerTypesFactory>());
  TPageTypeLayerPositionsConfiguration().Init();
  Page().SetTag(TPageTypeHelper::ToPageTag(ptCalendarMonthSheet));
  const auto designWith = [](std::initializer_list<TLayerType> types) {
    TDesign design;
    for (const TLayerType type : types) {
      const auto layer = std::make_shared<TDesignLayer>();
      layer->SetLayerType(type);
      design.AddLayer(layer);
    }
    return design;
  };
  const TDesign whole =
      designWith({ltBackground, ltCoverBackground, ltVeririZadude, ltCalendar, ltForeground});
  const TDesign photosOnly = designWith({ltVeririZadude});
  const struct {
    const char* Shapes;
    const TDesign& Design;
    // In the second row the photos between the layers lie at 1 and 2, so these are Back and Front.
    // A single photo is both at once, as the third row shows with 2 and 2.
    int Back, Front;
  } cases[] = {{"", whole, 0, 0},
               {"DESIGNBACKGROUND IMAGE IMAGE DESIGNCALENDAR DESIGNFOREGROUND", whole, 1, 2},
               {"DESIGNBACKGROUND BACKGROUND IMAGE DESIGNCALENDAR", whole, 2, 2},
               {"BACKGROUND IMAGE IMAGE MARK:100", photosOnly, 1, 2}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Shapes);
    Fill(test.Shapes);
    EXPECT_EQ(Reader().GetVeririZadudeLayerBackPos(test.Design), test.Back);
    EXPECT_EQ(Reader().GetBackgroundPosition(&test.Design), test.Back);
    EXPECT_EQ(Reader().GetVeririZadudeLayerFrontPos(test.Design), test.Front);
  }
  Fill("DESIGNBACKGROUND IMAGE IMAGE DESIGNMEMO");
  EXPECT_EQ(Reader().GetDesignLayerBackPosition(ltVeririZadude), 1);
  EXPECT_EQ(Reader().GetDesignLayerFrontPosition(ltVeririZadude), 2);
  EXPECT_EQ(Reader().GetDesignLayerFrontPosition(ltCalendar), 3) << "without such a layer the front";
  TContext<TPageTypeLayerTypesFactory>::SetInstance(nullptr);
}

TEST_F(Extractor, TellsThePhotosOfThePage) {
  AddPicture(Thumbnails + "a.jpg", {60, 40});
  AddPicture(Thumbnails + "b.jpg", {30, 40});
  const auto addPhoto = [this](TdtpShape& parent, const char* name, int tag, const char* file) -> TdtpShape& {
    // The cast relies on Add, which makes photo boxes only for names that begin with IMAGE or
    // BACKGROUND; with another name it throws.
    auto& box = dynamic_cast<TdtpCropBitmap&>(Add(parent, name, tag));
    box.Image().SetFileName(Thumbnails + file);
    return box;
  };
  addPhoto(Page(), "BACKGROUNDIMAGE", 1, "a.jpg");
  auto& group = Page().ShapeAddNew(std::make_unique<TdtpGroupShape>());
  TdtpShape& grouped = addPhoto(group, "IMAGE", 2, "b.jpg");
  addPhoto(Page(), "IMAGE", 1, "a.jpg");
  addPhoto(Page(), "IMAGE", 3, "a.jpg");
  addPhoto(Page(), "image", -1, "a.jpg");

  EXPECT_EQ(Reader().GetImageBoxCount(), 3);
  TImageFilenameResolver resolver;
  // This old entry has to vanish when the resolver is filled. Of the five boxes three count, in
  // the order of the page and not of their tags: b.jpg inside the group, then a.jpg twice. The
  // file used twice gets one entry, which leaves the keys 0 and 1.
  resolver.AddImageInfo(7, {});
  Reader().FillResolver(resolver);
  ASSERT_EQ(resolver.GetImageInfoKeys(), QList<int>({0, 1}));
  EXPECT_EQ(resolver.GetImageInfo(0).FileName, Thumbnails + "b.jpg");
  EXPECT_EQ(resolver.GetImageInfo(0).ShapeTag, 2);
  EXPECT_EQ(resolver.GetImageInfo(0).Size, QSize(30, 40));
  EXPECT_EQ(resolver.GetImageInfo(0).GetBitmap()->Bounds().size(), QSize(30, 40));
  EXPECT_EQ(resolver.GetImageInfo(1).FileName, Thumbnails + "a.jpg");

  grouped.SetTag(1);
  Reader().UpdateResolver(resolver);
  EXPECT_EQ(resolver.GetImageInfo(0).ShapeTag, 1);
}

TEST_F(Extractor, FindsShapesByName) {
  auto& group = Page().ShapeAddNew(std::make_unique<TdtpGroupShape>());
  // The group bears the wanted name too, but the strip inside it has to be found, whatever the
  // case of its letters. Its width of 12.5 is the left margin, the height of 7 the top one; sides
  // without a strip count as 0.
  group.SetName("MARGINLEFT");
  TdtpShape& strip = Add(group, "MarginLeft");
  strip.SetDocSize(12.5, 297);
  Add(Page(), "MARGINTOP").SetDocSize(210, 7);
  EXPECT_EQ(Reader().GetShapeByName("MARGINLEFT"), &strip);
  EXPECT_EQ(Reader().GetShapeByName("SPINE"), nullptr);
  EXPECT_EQ(Reader().GetPageMargins(), TFloatRect(12.5, 7, 0, 0));
}

}  // namespace
