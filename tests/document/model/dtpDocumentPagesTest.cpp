/*
 * Checks how a document keeps its pages, their order, the current page and the streams in the
 * archive in step. Pages are named with single letters, so Names gives the whole order as one
 * string, and tests repeat each operation on a plain string to know what to expect. Pages are read
 * from the archive when they are needed, which is why several tests save, load again and mix pages
 * that were read with pages that were not. The rest covers what a page takes over from its
 * document, the grid and the guides.
 */
#include "DocumentFixture.h"
#include "document/model/dtpPageStreams.h"

#include <random>

namespace {

class DocumentPages : public DocumentTest {};

TEST_F(DocumentPages, ANewDocumentHasOneEmptyPage) {
  TdtpDocument document;
  ASSERT_EQ(1, document.GetPageCount());
  EXPECT_FALSE(document.Modified());
  EXPECT_EQ(document.GetPages(0), document.GetCurrentPage());
  EXPECT_EQ(210, document.GetCurrentPage()->DocWidth());
  EXPECT_EQ("Page 1", document.GetCurrentPage()->GetName());
  EXPECT_EQ(nullptr, document.GetPages(-1));
  EXPECT_EQ(nullptr, document.GetPages(1));
  // Clear leaves no page at all, unlike New. Index 0 then selects nothing, position 1 lies past
  // the end for an insertion, and 26 pages are more than a document accepts.
  document.Clear();
  document.SetCurrentPageIndex(0);
  EXPECT_EQ(-1, document.CurrentPageIndex()) << "there is none, also when one comes later";
  EXPECT_THROW(document.PageInsert(1), std::out_of_range);
  EXPECT_THROW(document.SetPageCount(26), std::out_of_range);
  document.SetPageCount(3);
  EXPECT_EQ(3, document.GetPageCount());
}

TEST_F(DocumentPages, OperationsKeepTheRightPageCurrent) {
  // Each case starts with ABC and the page at Current. Pages is the order expected afterwards, and
  // NowCurrent is the name of the page that must then be current.
  struct TCase {
    const char* What;
    int Current;
    std::function<void(TdtpDocument&)> Do;
    QString Pages, NowCurrent;
  };
  // Deleting the current page passes to its successor, or to the one before if it was the last. A
  // page that is really moved becomes current: PageMove(0, 99) on ABC takes A out, limits the
  // target to the end and gives BCA with A current. Positions outside the range are limited for
  // moves and copies but ignored for a deletion.
  const TCase cases[] = {
      {"delete before", 2, [](TdtpDocument& d) { d.PageDelete(0); }, "BC", "C"},
      {"delete the current one", 1, [](TdtpDocument& d) { d.PageDelete(1); }, "AC", "C"},
      {"delete the last", 2, [](TdtpDocument& d) { d.PageDelete(2); }, "AB", "B"},
      {"delete nothing", 1, [](TdtpDocument& d) { d.PageDelete(3); }, "ABC", "B"},
      {"move nowhere", 1, [](TdtpDocument& d) { d.PageMove(0, 0); }, "ABC", "B"},
      {"move past the end", 1, [](TdtpDocument& d) { d.PageMove(0, 99); }, "BCA", "A"},
      {"move forward", 0, [](TdtpDocument& d) { d.PageMove(2, 0); }, "CAB", "C"},
      {"copy", 0, [](TdtpDocument& d) { d.PageCopy(1, 1); }, "ABBC", "B"},
      {"copy to the front", 0, [](TdtpDocument& d) { d.PageCopy(1, -5); }, "BABC", "B"},
      {"extract", 0, [](TdtpDocument& d) { EXPECT_EQ("B", d.PageExtract(1)->GetName()); }, "AC", "A"},
  };
  for (const TCase& each : cases) {
    SCOPED_TRACE(each.What);
    TdtpDocument document;
    FillWithPages(document, 3);
    document.SetCurrentPageIndex(each.Current);
    each.Do(document);
    EXPECT_EQ(each.Pages, Names(document));
    EXPECT_EQ(each.NowCurrent, document.GetCurrentPage()->GetName());
  }
}

TEST_F(DocumentPages, StreamsFollowTheirPages) {
  // The fixed seed repeats the same operations in each run, so a failing round can be reproduced.
  std::mt19937 random(7);
  const auto below = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
  TdtpDocument made;
  FillWithPages(made, 12);
  made.SaveToFile(File());
  QString expected = Names(made);
  // New pages get small letters, which cannot be mistaken for the capitals of the pages made at
  // the start.
  QChar next = 'a';
  // Each round starts from the file that the round before has saved, so a stream that goes astray
  // is carried on and shows up later at the latest.
  for (int round = 0; round < 8; ++round) {
    TdtpDocument document;
    document.LoadFromFile(File());
    for (int i = 0; i < 5; ++i) {
      const int count = document.GetPageCount(), from = below(count), to = below(count);
      switch (below(4)) {
        case 0: {
          const QChar moved = expected[from];
          document.PageMove(from, to);
          // The target counts after the removal, as in PageMove: moving 0 to 2 in ABC leaves BC,
          // and position 2 is then its end, which gives BCA.
          expected.remove(from, 1).insert(to, moved);
          break;
        }
        case 1:
          document.PageInsert(to);
          document.GetPages(to)->SetName(next);
          expected.insert(to, next);
          next = QChar(next.unicode() + 1);
          break;
        case 2:
          // The last page stays, because below(0) in the next step would divide by zero.
          if (count == 1) break;
          document.PageDelete(from);
          expected.remove(from, 1);
          break;
        default:
          document.SetCurrentPageIndex(from);  // some pages are read, others are not
      }
    }
    document.SaveToFile(File());
    // The names alone would not show a stream that a deletion or move has left behind, so the
    // streams are counted as well.
    ASSERT_EQ(document.GetPageCount(), CountPageStreams(document.Archive())) << "no stream is left over";
    TdtpDocument again;
    again.LoadFromFile(File());
    ASSERT_EQ(expected, Names(again)) << "round " << round;
  }
}

TEST_F(DocumentPages, WhoeverIsToldOfAChangeFindsEachPageWithItsOwnContent) {
  constexpr int count = 5;
  TdtpDocument made;
  FillWithPages(made, count);
  made.SaveToFile(File());
  // Runs the work for each current page, source and target, with and without a curious listener: 5
  // x 5 x 5 x 2 = 250 documents for one operation.
  const auto expectAll = [&](const char* what,
                             const std::function<void(TdtpDocument&, QString&, int, int)>& work) {
    for (int current = 0; current < count; ++current)
      for (int from = 0; from < count; ++from)
        for (int to = 0; to < count; ++to)
          for (const bool isCurious : {false, true}) {
            TdtpDocument document;
            document.LoadFromFile(File());
            document.SetCurrentPageIndex(current);
            if (isCurious)
              document.OnPageChanged = [](TdtpPage* page) {
                // Reading a page in the middle of the operation takes the stream that belongs to
                // it at that moment. If pages and streams were out of step when the event is sent,
                // the page would come up with the content of another.
                if (page) page->LoadPageAsNeeded();
              };
            QString expected = Names(made);
            work(document, expected, from, to);
            ASSERT_EQ(expected, Names(document)) << what << ' ' << from << " to " << to << ", current "
                                                 << current << ", curious " << isCurious;
          }
  };
  expectAll("move", [](TdtpDocument& document, QString& names, int from, int to) {
    const QChar moved = names[from];
    document.PageMove(from, to);
    names.remove(from, 1).insert(to, moved);
  });
  expectAll("delete and insert", [](TdtpDocument& document, QString& names, int from, int to) {
    document.PageDelete(from);
    auto page = std::make_unique<TdtpPage>();
    page->SetName("x");
    // Four pages are left after the deletion, so the highest target, 4, appends the new page
    // behind them.
    document.PageInsert(std::min(to, count - 1), std::move(page));
    names.remove(from, 1).insert(std::min(to, count - 1), 'x');
  });
}

TEST_F(DocumentPages, ADefaultPageFollowsItsDocument) {
  TdtpDocument document;
  TdtpPage& page = *document.GetCurrentPage();
  document.SetDefaultMarginLeft(7);
  document.SetDefaultPageColor({0x0000FF});
  document.DefaultBackgroundImage().SetBitmap(TBitmap32(2, 2, {0xFF112233}));
  document.SetDefaultPageWidth(300);
  EXPECT_EQ(7, page.GetMarginLeft());
  EXPECT_EQ(300, page.DocWidth());
  // Setting the value that the page already has must not cut its tie to the document.
  page.SetMarginLeft(7);
  EXPECT_TRUE(page.GetIsDefaultPage()) << "nothing new was set";

  // A real change does cut it. From here on the page keeps all it had at that moment, the margin
  // of 7, the colour and the background picture, whatever the document's defaults become.
  page.SetMarginTop(3);
  EXPECT_FALSE(page.GetIsDefaultPage());
  document.SetDefaultMarginLeft(20);
  document.SetDefaultPageColor({});
  EXPECT_EQ(7, page.GetMarginLeft());
  EXPECT_EQ(TColor{0x0000FF}, page.GetPageColor());
  ASSERT_NE(nullptr, page.GetBackgroundBitmap());
  EXPECT_EQ(TColor32{0xFF112233}, page.GetBackgroundBitmap()->Pixel(0, 0));
  // Tied again, the page drops its own 7 for the document's present 20.
  page.SetIsDefaultPage(true);
  EXPECT_EQ(20, page.GetMarginLeft());
}

TEST_F(DocumentPages, PointsSnapToTheGrid) {
  TdtpDocument document;
  TdtpPage& page = *document.GetCurrentPage();
  EXPECT_EQ((TFloatPoint{10, 5}), page.AdjustToGrid({12.5F, 7.4F}));
  // A grid size of 0 switches snapping off, and the point comes back unchanged.
  page.SetGridSize(0);
  EXPECT_EQ((TFloatPoint{12.5F, 7.4F}), page.AdjustToGrid({12.5F, 7.4F}));
}

TEST_F(DocumentPages, Guides) {
  TdtpDocument document;
  TTestView view;
  document.SetView(&view);
  TdtpPage& page = *document.GetCurrentPage();
  TdtpPageGuides& guides = page.PageGuides();
  const auto pixels = [&](QPointF point) { return RoundPoint(page.ShapeToScreen(dtpPoint(point))); };

  // The pull starts in the ruler, 2 units above the page. The guide lies at 60, where the last
  // Move left it, and not at 100, where the button was released. The small tolerance allows for
  // rounding to whole pixels.
  page.RulerOnEvent(true, TRulerMouse::Down, pixels({50, -2}));
  page.RulerOnEvent(true, TRulerMouse::Move, pixels({50, 60}));
  page.RulerOnEvent(true, TRulerMouse::Up, pixels({50, 100}));
  ASSERT_EQ(1, guides.GetGuideCount()) << "a straight pull is a pull";
  EXPECT_EQ(0, guides.GuideByIndex(0)->StartPoint.X);
  EXPECT_EQ(210, guides.GuideByIndex(0)->EndPoint.X);
  EXPECT_NEAR(60, guides.GuideByIndex(0)->EndPoint.Y, 0.1);

  int started = 0, ended = 0;
  document.OnGuideStart = [&](TdtpPage*) { ++started; };
  document.OnGuideEnd = [&](TdtpPage*) { ++ended; };
  // Down and Up without a Move between them leave no guide, but the start and end events still
  // come as a pair and the page is painted again.
  page.RulerOnEvent(false, TRulerMouse::Down, {0, 50});
  view.Repaints.clear();
  page.RulerOnEvent(false, TRulerMouse::Up, {4, 52});
  EXPECT_EQ(1, guides.GetGuideCount()) << "let go at once";
  EXPECT_EQ("page ", view.Repaints) << "it is no longer to be seen";
  EXPECT_EQ(1, started);
  EXPECT_EQ(1, ended);

  guides.AddGuideDirect({30, 0}, {30, 297});
  // Guides reach across the whole page, so their ends follow its new size: the level one to 200,
  // the upright one to 300.
  page.SetDocBounds(page.DocLeft(), page.DocTop(), 200, 300);
  EXPECT_EQ(200, guides.GuideByIndex(0)->EndPoint.X);
  EXPECT_EQ(300, guides.GuideByIndex(1)->EndPoint.Y);
  // A guide is caught within 4 screen pixels. Dividing by the dots per unit gives page units, so
  // at 4 dots per unit the reach would be 1.
  const float reach = 4 / document.ScreenDpm();
  EXPECT_EQ(1, guides.GuideByPoint({30 + 0.9F * reach, 150}));
  EXPECT_EQ(-1, guides.GuideByPoint({30 + 1.1F * reach, 150}));

  // Cleared so that only the removal of the guide can set it again.
  document.SetModified(false);
  ASSERT_TRUE(page.StartGuideMove({30, 150}));
  page.MoveSelectedGuide({-1, 20});
  page.FinishGuideMove({-1, 20});
  EXPECT_EQ(1, guides.GetGuideCount()) << "dropped beside the page";
  EXPECT_TRUE(document.Modified());
  EXPECT_FALSE(page.StartGuideMove({30, 150}));
}

}  // namespace
