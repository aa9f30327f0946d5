#include "catalogue/types/LayoutExceptions.h"
#include "layout/auto/Layouter.h"
#include "layout/auto/PageLayouter.h"
#include "layout/auto/VeririZadude.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QRect>

#include <set>

namespace {

using TBoxes = QList<TLayoutBoxInfo>;

const QList<TLayoutType> AllTypes = {ltFormFitAndRasterFill, ltNotRasterFill,   ltWideFullAndNotRasterFill,
                                     ltWideAndNotRasterFill, ltRotatedPage,     ltRotatedImages,
                                     ltFullWithGaps,         ltFullWithoutGaps, ltNotRectangular};
const TDefVeririZadudeConfig BookConfig{.LayoutTypes = AllTypes,
                                        .AllowedColumnCount = {3, 4, 5},
                                        .ColumnGap = 40,
                                        .RowGap = 40,
                                        .MarginsLayout = {},
                                        .Margins = {100, 100, 100, 100},
                                        .MarginsRotated = {200, 200, 200, 200},
                                        .RotationAngle = 6,
                                        .SplitPercent = 500};
constexpr TPageInfo DoublePage{4260, 3030, {30, 30, 30, 30}, 0, 300, pkSplit};

QList<TInputImage> MixedPhotos(int count) {
  const QSize shapes[] = {{1024, 683}, {683, 1024}, {1024, 768}, {1024, 576}, {800, 800}};
  QList<TInputImage> photos;
  for (int i = 0; i < count; ++i) photos.append({shapes[i % 5].width(), shapes[i % 5].height(), 10 + i});
  return photos;
}

TDefVeririZadudeConfig BareConfig(const QList<int>& columns, int gap = 0) {
  TDefVeririZadudeConfig config;
  config.AllowedColumnCount = columns;
  config.ColumnGap = config.RowGap = gap;
  return config;
}

QRect RectOf(const TLayoutBoxInfo& box) {
  return {QPoint(box.Bounds.Left, box.Bounds.Top), QPoint(box.Bounds.Right - 1, box.Bounds.Bottom - 1)};
}

QRect AreaOf(const TBoxes& boxes) {
  QRect all;
  for (const TLayoutBoxInfo& box : boxes) all |= RectOf(box);
  return all;
}

std::multiset<int> IdsOf(const TBoxes& boxes) {
  std::multiset<int> ids;
  for (const TLayoutBoxInfo& box : boxes) ids.insert(box.InputImageId);
  return ids;
}

TBoxes AnyLayout(const TDefVeririZadudeConfig& config, const TPageInfo& page, int count,
                 TLayoutType type = ltFormFitAndRasterFill, int seed = 1) {
  return TPageLayouter(config, TChance(seed))
      .CreatePageLayout(page, MixedPhotos(count), {count, 0, type, false});
}

TEST(PageLayouter, EveryPhotoGetsOneBoxOnThePageAndApartFromTheOthers) {
  const TPageInfo pages[] = {DoublePage,
                             {4260, 1540, {30, 30, 30, 30}, 0, 300, pkDefault},
                             {4660, 2460, {180, 180, 180, 180}, 100, 300, pkRight},
                             {4260, 2160, {30, 30, 30, 30}, 0, 300, pkLeft}};
  int seed = 0;
  for (const TPageInfo& page : pages)
    for (const TLayoutType type : AllTypes)
      for (const int count : {1, 2, 3, 4, 7, 11, 18, 45}) {
        SCOPED_TRACE(testing::Message()
                     << "kind " << page.PageKind << " type " << type << " count " << count);
        const TBoxes boxes = AnyLayout(BookConfig, page, count, type, ++seed);
        std::multiset<int> ids;
        for (const TInputImage& photo : MixedPhotos(count)) ids.insert(photo.Id);
        ASSERT_EQ(IdsOf(boxes), ids);
        for (const TLayoutBoxInfo& box : boxes) {
          ASSERT_TRUE(HasSize(box.Bounds));
          if (type == ltRotatedPage) continue;
          // Cells are whole tenths of a unit, and their edges are rounded outwards.
          const QRect inner = RectOf(box).adjusted(2, 2, -2, -2);
          ASSERT_TRUE(QRect(0, 0, page.Width, page.Height).contains(inner));
          for (const TLayoutBoxInfo& other : boxes)
            ASSERT_EQ(inner.intersects(RectOf(other)), &other == &box);
        }
      }
}

TEST(PageLayouter, TheAreaFollowsMarginsSpineAndType) {
  TDefVeririZadudeConfig config = BookConfig;
  config.AllowedColumnCount = {2};
  const auto areaOf = [&config](TPageKind kind, TLayoutType type) {
    const TBounds box = AnyLayout(config, {4000, 2000, {30, 30, 30, 30}, 100, 300, kind}, 1, type)[0].Bounds;
    return QList{box.Left, box.Top, box.Right, box.Bottom};
  };
  EXPECT_EQ(areaOf(pkLeft, ltFormFitAndRasterFill), QList({130, 130, 1900, 1870}));
  EXPECT_EQ(areaOf(pkRight, ltFormFitAndRasterFill), QList({2150, 130, 3870, 1870}));
  EXPECT_EQ(areaOf(pkDefault, ltFormFitAndRasterFill), QList({130, 130, 3870, 1870})) << "over both halves";
  EXPECT_EQ(areaOf(pkDefault, ltFullWithGaps), QList({0, 0, 4000, 2000}));
  EXPECT_EQ(areaOf(pkRight, ltFullWithoutGaps), QList({2050, 0, 4000, 2000}));
  config.MarginsLayout = {200, 0, 200, 800};
  EXPECT_EQ(areaOf(pkDefault, ltFormFitAndRasterFill), QList({300, 130, 3700, 1100}))
      << "in place of the page's";
}

TEST(PageLayouter, StrictLayoutsSuitThePhotosOrAreNotGiven) {
  const QList<TInputImage> photos = {
      {1024, 683, 0}, {683, 1024, 1}, {1024, 683, 2}, {683, 1024, 3}, {1024, 683, 4}};
  for (int seed = 0; seed < 50; ++seed) {
    const TBoxes boxes = TPageLayouter(BookConfig, TChance(seed))
                             .CreatePageLayout(DoublePage, photos, {5, 0, ltFullWithGaps, true});
    ASSERT_EQ(boxes.size(), 5);
    for (const TLayoutBoxInfo& box : boxes) {
      const double mismatch =
          RectOf(box).width() / photos[box.InputImageId].AspectRatio() / RectOf(box).height();
      EXPECT_LT(std::max(mismatch, 1 / mismatch), 1.8);
    }
    EXPECT_GE(boxes.front().Bounds.Left, 2130) << "the right half comes first";
    EXPECT_LE(boxes.back().Bounds.Right, 2131);
  }
  TPageInfo upright = DoublePage;
  upright.PageKind = pkLeft;
  EXPECT_TRUE(TPageLayouter(BookConfig)
                  .CreatePageLayout(upright, {{3000, 1000, 0}}, {1, 0, ltFullWithGaps, true})
                  .isEmpty());
}

TEST(PageLayouter, PicksPhotosAndNumbersOfBoxes) {
  TPageLayouter layouter(BookConfig, TChance(5));
  EXPECT_EQ(IdsOf(layouter.CreatePageLayout(DoublePage, MixedPhotos(3), {5})),
            std::multiset({-1, -1, 10, 11, 12}));
  std::set<int> picked;
  std::set<qsizetype> counts;
  for (int run = 0; run < 40; ++run) {
    const auto ids = IdsOf(layouter.CreatePageLayout(DoublePage, MixedPhotos(8), {5}));
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), 5);
    picked.insert(ids.begin(), ids.end());
    counts.insert(layouter.CreatePageLayout(DoublePage, {}, {-1, 3}).size());
  }
  EXPECT_EQ(picked.size(), 8);
  EXPECT_EQ(counts, std::set<qsizetype>({1, 2, 3}));
  EXPECT_EQ(layouter.CreatePageLayout(DoublePage, {}, {-1, -4}).size(), 1);
  const auto isLeft = [](const TLayoutBoxInfo& box) { return box.Bounds.Left < 2130; };
  EXPECT_EQ(std::ranges::count_if(AnyLayout(BookConfig, DoublePage, 20), isLeft), 10);
  EXPECT_THROW(layouter.CreatePageLayout({}, {}, {1}), EPageLayouterException);
}

TEST(PageLayouter, TurnedTypesTurnAsTheShapesDo) {
  for (const TLayoutBoxInfo& box : AnyLayout(BookConfig, DoublePage, 12, ltRotatedImages))
    EXPECT_TRUE(std::abs(box.Angle) >= 5 && std::abs(box.Angle) < 12) << box.Angle;
  // Counter-clockwise about the middle: the right half rises.
  TPageInfo right = DoublePage;
  right.PageKind = pkRight;
  const TLayoutBoxInfo box = AnyLayout(BookConfig, right, 1, ltRotatedPage)[0];
  EXPECT_NEAR(box.Angle, 3, 1e-9);
  EXPECT_NEAR(RectOf(box).center().y(), 1515 - 55, 4);
}

TEST(PageLayouter, OddPagesAndConfigurationsStillGiveBoxesWithASize) {
  const TPageInfo flat{4000, 400, {}, 0, 300, pkDefault};
  const struct {
    const char* Name;
    QList<int> Columns;
    int Gap, Count;
    TLayoutType Type;
  } cases[] = {{"flatter than a cell", {1}, 40, 2, ltFormFitAndRasterFill},
               {"a single column with an inset", {1}, 40, 1, ltNotRasterFill},
               {"narrowed from two cells", {2}, 40, 2, ltNotRectangular},
               {"gaps wider than cells", {12}, 900, 9, ltFormFitAndRasterFill}};
  for (const auto& c : cases)
    for (int seed = 0; seed < 30; ++seed) {
      const TBoxes boxes = AnyLayout(BareConfig(c.Columns, c.Gap), flat, c.Count, c.Type, seed);
      ASSERT_EQ(boxes.size(), c.Count) << c.Name;
      for (const TLayoutBoxInfo& box : boxes) ASSERT_TRUE(HasSize(box.Bounds)) << c.Name;
    }
  const TRecordingLog log;
  for (const QList<int>& columns : {QList<int>(), QList{0}})
    EXPECT_TRUE(AnyLayout(BareConfig(columns), flat, 2).isEmpty());
  EXPECT_EQ(log.Count("False is returned"), 2);
}

TEST(VeririZadude, FallsBackToAPlainGridThatIsNotTilted) {
  const TDefVeririZadudeConfig config = BareConfig({3});
  const TPageInfo strip{3000, 600, {}, 0, 300, pkDefault};  // one row of six cells holds no seven boxes
  TChance chance(1);
  TVeririZadude computation(config, chance);
  TFixedOptions fixed;
  TBoxes boxes(7);
  EXPECT_FALSE(computation.CreatePageLayout(boxes, strip, {}, {7, 0, ltRotatedImages, true}, fixed, 0));
  EXPECT_EQ(boxes, TBoxes(7));
  ASSERT_TRUE(computation.CreatePageLayout(boxes, strip, {}, {7, 0, ltRotatedImages, false}, fixed, 0));
  EXPECT_EQ(boxes[2], (TLayoutBoxInfo{0, {2000, 0, 3000, 200}}));
  EXPECT_EQ(boxes[6], (TLayoutBoxInfo{0, {0, 400, 1000, 600}}));

  fixed.ColumnCount = 5;  // a companion page's
  ASSERT_TRUE(computation.CreatePageLayout(boxes, strip, {}, {7}, fixed, 0));
  for (const TLayoutBoxInfo& box : boxes) EXPECT_EQ(box.Bounds.Left % 300, 0);
  EXPECT_EQ(AreaOf(boxes), QRect(0, 0, 3000, 600));
  boxes[0].InputImageId = 7;
  EXPECT_FALSE(computation.CreatePageLayout(boxes, strip, {}, {7}, fixed, 0)) << "no such photo";
}

TEST(Layouter, GivesTheSameLayoutsForASeedHoweverTheThreadsRun) {
  const auto layoutsOf = [](TBaseLayouter&& layouter) {
    layouter.CreatePageLayouts(BookConfig, DoublePage, MixedPhotos(6), {.BoxCount = 6});
    QList<TBoxes> layouts;
    for (int i = 0; i < layouter.GetBoxInfoCount(); ++i) layouts.append(layouter.GetBoxInfos(i));
    return layouts;
  };
  TChance::SetSource(7);
  const QList<TBoxes> first = layoutsOf(TBaseLayouter());
  ASSERT_EQ(first.size(), 9);
  EXPECT_NE(first[ltRotatedPage][0].Angle, 0) << "in the order of the types";
  EXPECT_NE(layoutsOf(TBaseLayouter()), first);
  TChance::SetSource(7);
  EXPECT_EQ(layoutsOf(TBaseLayouter()), first);
  TChance::SetSource(7);
  EXPECT_EQ(layoutsOf(TBookAssistantLayouter()), first.mid(0, 1));
  EXPECT_EQ(layoutsOf(TBookAssistantSamplePreviewLayouter()).size(), 4);
}

TEST(Layouter, TheAssistantAlwaysGetsALayoutOrAnError) {
  const QList<TInputImage> panoramas = {{9000, 1000, 0}, {9000, 1000, 1}};
  TDefVeririZadudeConfig config = BookConfig;
  config.LayoutTypes = {ltFullWithGaps};
  TBaseLayouter plain;
  plain.CreatePageLayouts(config, DoublePage, panoramas, {.BoxCount = 2, .OnlyValidResult = true});
  EXPECT_EQ(plain.GetBoxInfoCount(), 0);
  plain.CreatePageLayouts(config, DoublePage, panoramas, {.BoxCount = 1, .OnlyValidResult = true});
  EXPECT_EQ(plain.GetBoxInfoCount(), 1);
  TBookAssistantLayouter assistant;
  assistant.CreatePageLayouts(config, DoublePage, panoramas, {.BoxCount = 2, .OnlyValidResult = true});
  EXPECT_EQ(assistant.GetBoxInfoCount(), 1);

  EXPECT_THROW(plain.CreatePageLayouts(BookConfig, {}, {}, {}), ELayoutCreationError);
  try {
    TBookAssistantSamplePreviewLayouter().CreatePageLayouts({}, DoublePage, {}, {2});
    ADD_FAILURE();
  } catch (const ELayoutCreationError& error) {
    EXPECT_THROW(std::rethrow_exception(error.InnerException()), EInternalError);
  }
}

}  // namespace
