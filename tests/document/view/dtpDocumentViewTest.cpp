#include "ViewFixture.h"
#include "document/model/dtpDocumentBrackets.h"
#include "foundation/core/Context.h"
#include "platform/images/Png.h"
#include "shell/state/Translation.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QScrollBar>

namespace {

class DocumentView : public ViewTest {
 protected:
  QPoint Corner() const { return Pixel({0, 0}); }
  QImage Shown() { return View.viewport()->grab().toImage().convertToFormat(QImage::Format_RGB32); }
  /// Pixels that look different when the whole page is painted anew, with none of the pictures that it keeps.
  int StalePixels() {
    const QImage kept = Shown();
    Document.GetCurrentPage()->CacheDrop();
    Document.Repaint();
    const QImage fresh = Shown();
    const auto differ = [](QColor a, QColor b) {
      return std::abs(a.red() - b.red()) > 2 || std::abs(a.green() - b.green()) > 2 ||
             std::abs(a.blue() - b.blue()) > 2;
    };
    int count = 0;
    for (int y = 0; y < fresh.height(); ++y)
      for (int x = 0; x < fresh.width(); ++x) count += differ(kept.pixel(x, y), fresh.pixel(x, y));
    return count;
  }
  void Wheel(int delta, Qt::KeyboardModifiers keys = {}) {
    QWheelEvent event(QPointF(50, 50), View.mapToGlobal(QPoint(50, 50)), {}, {0, delta}, {}, keys,
                      Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(View.viewport(), &event);
  }
};

TEST_F(DocumentView, PutsThePageOnItsGround) {
  Document.SetPageWidth(210);
  Document.SetPageHeight(297);
  Document.SetScreenDPI(150);
  Document.AdjustSizeToPage();
  EXPECT_EQ(QSize(1260, 1774), View.ScrollSize());
  EXPECT_EQ(QPoint(10, 10), Corner());
  Document.SetViewStyle(vsNormal);
  EXPECT_EQ(QSize(1240, 1754), View.ScrollSize());
  EXPECT_EQ(QPoint(0, 0), Corner());
  View.ScrollBy(5000, 100);
  EXPECT_EQ(QPoint(1240 - View.viewport()->width(), 100), View.ScrollPosition())
      << "no further than to the end";
  EXPECT_EQ(-100, Corner().y());
}

TEST_F(DocumentView, ScrollsNoFurtherThanItTakesToShowAPlace) {
  Document.SetScreenDpm(20);
  Document.AdjustSizeToPage();
  const QSize room = View.viewport()->size();
  const int width = room.width(), height = room.height();
  const struct {
    const char* Name;
    QRect Place;
    QPoint Way;
  } cases[] = {{"seen already", {0, 0, width, height}, {0, 0}},
               {"beyond the left top", {-50, -30, 100, 60}, {-60, -40}},
               {"beyond the right", {width - 50, 20, 100, 60}, {60, 0}},
               {"beyond the bottom", {20, height + 5, 100, 60}, {0, 75}},
               {"all that the view shows", {-20, -20, width + 40, height + 40}, {0, 0}},
               {"larger, and it begins below", {-5, 100, width + 10, height + 200}, {0, 90}},
               {"larger, and it ends above", {-5, -400, width + 10, height + 300}, {0, -90}},
               {"beyond the page", {20, 9000, 100, 60}, {0, 1820 - height - 300}}};
  for (const auto& [name, place, way] : cases) {
    View.SetScrollBounds({300, 300}, View.ScrollSize());
    View.ScrollTo(place);
    EXPECT_EQ(View.ScrollPosition() - QPoint(300, 300), way) << name;
  }
  View.ZoomPage();
  View.ScrollTo({-50, -50, 2000, 100});
  EXPECT_EQ(View.ScrollPosition(), QPoint(0, 0));
}

TEST_F(DocumentView, AWindowThatWasNeverShownSaysNothingAboutTheZoom) {
  TdtpDocumentView hidden;
  EXPECT_NEAR(5.9055, hidden.Document().ScreenDpm(), 0.001);
  hidden.resize(440, 300);
  hidden.show();
  EXPECT_NEAR((hidden.viewport()->width() - 22) / 211.0, hidden.Document().ScreenDpm(), 0.001);
}

TEST_F(DocumentView, AZoomThatIsSetBeforeItShowsHolds) {
  TdtpDocumentView hidden;
  hidden.resize(440, 300);
  for (const float percent : {200.0F, 150.0F, 150.0F}) hidden.SetZoomPercent(percent);
  hidden.show();
  EXPECT_EQ(150, hidden.Document().ZoomPercent);
  EXPECT_NEAR(1.5 * (hidden.viewport()->width() - 22) / 211, hidden.Document().ScreenDpm(), 0.001);
}

TEST_F(DocumentView, ABarOfTheHostScrollsIt) {
  QScrollBar bar(Qt::Vertical);
  View.SetExternalScrollBar(Qt::Vertical, &bar);
  View.ZoomByFactor(2);
  EXPECT_FALSE(View.verticalScrollBar()->isVisible());
  bar.setValue(120);
  EXPECT_EQ(120, View.ScrollPosition().y());
  View.ScrollBy(0, 10000);
  EXPECT_EQ(bar.maximum(), bar.value());
  View.SetExternalScrollBar(Qt::Vertical, nullptr);
  bar.setValue(0);
  EXPECT_GT(View.ScrollPosition().y(), 120);
}

TEST_F(DocumentView, AShapesOwnMenusComeFirst) {
  QMenu general, own, editing;
  for (QMenu* menu : {&general, &own, &editing}) menu->addAction("item");
  const auto opened = [this] {
    QContextMenuEvent event(QContextMenuEvent::Mouse, {5, 5}, {5, 5});
    QCoreApplication::sendEvent(View.viewport(), &event);
    QWidget* menu = QApplication::activePopupWidget();
    if (menu) menu->close();
    return menu;
  };
  auto& text = Add<TdtpPolygonMemo>(Document, {10, 10, 50, 30});
  text.SetAllowEdit(true);
  text.PopupMenu = &own;
  text.EditPopupMenu = &editing;
  View.SetPopupMenu(&general);
  EXPECT_EQ(&general, opened());
  Document.SetFocusedShape(&text);
  EXPECT_EQ(&own, opened());
  Document.DoEditStart(&text);
  EXPECT_EQ(&editing, opened());
  QTest::mousePress(View.viewport(), Qt::LeftButton, {}, Pixel({20, 20}));
  EXPECT_EQ(nullptr, opened()) << "it would take the release";
  QTest::mouseRelease(View.viewport(), Qt::LeftButton, {}, Pixel({20, 20}));
  EXPECT_NE(nullptr, opened());
}

TEST_F(DocumentView, TheMenuOfATextIsTranslated) {
  struct TGerman : ITranslations {
    const QHash<QString, QString>& GetTranslations() override { return Texts; }
    QHash<QString, QString> Texts{{"Cut", "Ausschneiden"}, {"Copy", "Kopieren"}, {"Paste", "Einfügen"}};
  };
  TContext<ITranslations>::SetInstance(std::make_shared<TGerman>());
  TdtpDocumentView view;
  TContext<ITranslations>::SetInstance(nullptr);
  auto& text = Add<TdtpPolygonMemo>(view.Document(), {10, 10, 50, 30});
  text.SetAllowEdit(true);
  view.Document().DoEditStart(&text);
  QContextMenuEvent event(QContextMenuEvent::Mouse, {5, 5}, {5, 5});
  QCoreApplication::sendEvent(view.viewport(), &event);
  QWidget* menu = QApplication::activePopupWidget();
  ASSERT_TRUE(menu);
  QStringList items;
  for (const QAction* item : menu->actions()) items << item->text();
  menu->close();
  EXPECT_EQ(items.join(' '), "Ausschneiden Kopieren Einfügen");
}

TEST_F(DocumentView, TheCornerOfTheRulersTakesClicks) {
  TdtpRsRulerCorner corner;
  int clicks = 0;
  corner.OnClick = [&] { ++clicks; };
  for (const Qt::MouseButton button : {Qt::LeftButton, Qt::RightButton}) QTest::mouseClick(&corner, button);
  EXPECT_EQ(1, clicks);
}

TEST_F(DocumentView, ZoomKeepsTheMiddleInPlace) {
  View.ZoomIn();
  EXPECT_EQ(QPoint(0, 0), View.ScrollPosition()) << "at the page's corner it stays there";
  for (int i = 0; i < 10; ++i) View.ZoomIn();
  View.ScrollBy(200, 150);
  const QPointF middle = View.viewport()->rect().center(), place = Document.ScreenToDoc(middle);
  View.ZoomIn();
  EXPECT_LT((Document.ScreenToDoc(middle) - place).manhattanLength(), 0.1);
  for (int i = 0; i < 12; ++i) View.ZoomOut();
  EXPECT_NEAR(100, Document.ZoomPercent, 0.01);
  EXPECT_NEAR(5, Document.ScreenDpm(), 0.001);
}

TEST_F(DocumentView, FitsThePageToTheWindow) {
  View.SetZoomPercent(150);
  EXPECT_EQ(100, Document.ZoomPercent) << "only with AutoWidth";
  View.AutoWidth = true;
  View.resize(522, 500);
  EXPECT_NEAR(500 / 121.0, Document.ScreenDpm(), 0.001) << "with the shadow";
  EXPECT_FALSE(View.horizontalScrollBar()->isVisible());
  View.SetZoomPercent(150);
  EXPECT_NEAR(750 / 121.0, Document.ScreenDpm(), 0.001);
  View.resize(700, 500);
  EXPECT_NEAR(750 / 121.0, Document.ScreenDpm(), 0.001) << "another zoom was chosen";
  Document.SetPageHeight(400);
  View.ZoomWidth();
  EXPECT_TRUE(View.verticalScrollBar()->isVisible());
  EXPECT_FALSE(View.horizontalScrollBar()->isVisible()) << "the page makes room for the bar";
  View.ZoomPage();
  EXPECT_NEAR(460 / 400.0, Document.ScreenDpm(), 0.001);
  EXPECT_NEAR(120 * 1.15 / 660 * 100, Document.ZoomPercent, 0.01);
}

TEST_F(DocumentView, PaintsOnlyWhatHasChangedButNothingLess) {
  AddField({10.03F, 10.07F, 50.01F, 40.09F}).SetSelected(true);
  AddPhoto({60, 10, 100, 40}, "photo").DocRotate(20);
  auto& text = Add<TdtpPolygonMemo>(Document, {10, 50, 60, 80});
  text.SetText("Ein Sommer am Meer");
  Shown();
  int paintings = 0;
  Document.OnPaintBackground = [&](auto&&...) { ++paintings; };
  text.SetFontHeight(9);
  Document.GetShapes(0)->DocMove(13, 17);
  EXPECT_EQ(0, StalePixels());
  paintings = 0;
  Document.GetShapes(1)->SetSelected(true);
  Shown();
  EXPECT_EQ(0, paintings) << "handles lie over the page";
  for (int i = 0; i < 8; ++i) View.ZoomIn();
  Shown();
  for (const QPoint way : {QPoint(37, 0), QPoint(0, 41), QPoint(-12, -11), QPoint(300, 400)}) {
    View.ScrollBy(way.x(), way.y());
    EXPECT_EQ(0, StalePixels()) << way.x();
  }
}

TEST_F(DocumentView, NothingStaysWhereAShapeWas) {
  AddField({100, 70, 135, 99}, "beside the page").SetSelected(true);
  Shown();
  Document.Cut();
  EXPECT_EQ(0, StalePixels());

  WriteFileSafely(File("mark.png"), EncodePng({32, 32, {0xFFFF0000}}));
  Document.SetPictQuality(File("mark.png"));
  TdtpCropBitmap& photo = AddPhoto({20, 20, 50.2F, 22.2F}, "lower than its mark");
  photo.SetLowresDpm(1000);
  Shown();
  photo.DocMove(60, 60);
  EXPECT_EQ(0, StalePixels());
  TdtpShape& cover = AddField({76, 50, 100, 70}, "over the right half of the mark");
  Shown();
  cover.DocMove(90, 10);
  EXPECT_EQ(0, StalePixels());

  auto& title = Add<TdtpPolygonText>(Document, {10, 30, 30, 40}, "longer than its box");
  title.SetAutoSize(false);
  title.SetDocRect({10, 30, 30, 40});
  title.SetText("Ein Sommer am Meer");
  Shown();
  title.SetAlignment(taRightJustify);
  EXPECT_EQ(0, StalePixels());
  title.SetAlignment(taLeftJustify);
  Document.DoEditStart(&title);
  QTest::keyClick(&View, Qt::Key_End);
  Shown();
  QTest::keyClick(&View, Qt::Key_Backspace);
  EXPECT_EQ(0, StalePixels());
  Document.DoEditClose(true);
  Shown();
  title.SetText("Ein");
  EXPECT_EQ(0, StalePixels());

  auto& memo = Add<TdtpPolygonMemo>(Document, {10, 45, 50, 50}, "higher than its box");
  memo.SetAutoSize(false);
  memo.SetText("Ein\nSommer\nam Meer");
  Document.DoEditStart(&memo);
  Shown();
  memo.SetText("Ein");
  EXPECT_EQ(0, StalePixels());
  Document.DoEditClose(false);
  Document.ClearSelection();
  memo.SetSelected(true);
  Document.Group();
  Shown();
  Document.GetSelection(0)->DocMove(60, 60);
  EXPECT_EQ(0, StalePixels()) << "in a group";
}

TEST_F(DocumentView, ATurnedTextIsNoLongerMarkedAfterItWasEdited) {
  auto& text = Add<TdtpPolygonMemo>(Document, {10, 50, 60, 80});
  text.SetText("Ein Sommer am Meer");
  text.DocRotate(10);
  Document.DoEditStart(&text);
  Shown();
  Document.DoEditClose(true);
  EXPECT_EQ(0, StalePixels());
}

TEST_F(DocumentView, ShowsThePageAsItWasWhileItIsLocked) {
  AddField({10, 10, 50, 40});
  const QImage before = Shown();
  {
    const TdtpPaintLock outer(Document);
    { const TdtpPaintLock inner(Document); }
    Document.GetCurrentPage()->ShapeClear();
    EXPECT_EQ(before, Shown());
  }
  EXPECT_NE(before, Shown());
  Document.Clear();
  EXPECT_EQ(ToColor32(Document.Color()).Value, Shown().pixel(50, 50)) << "no page";
}

TEST_F(DocumentView, TheWheelScrollsAndCollectsPieces) {
  Document.SetPageHeight(400);
  Document.SetPageWidth(400);
  const int lines = QApplication::wheelScrollLines(), way = lines * (lines + 1) / 2;
  Wheel(-120);
  EXPECT_EQ(QPoint(0, way), View.ScrollPosition());
  for (int i = 0; i < 7; ++i) Wheel(-30);
  EXPECT_EQ(QPoint(0, 2 * way), View.ScrollPosition());
  Wheel(-30, Qt::ShiftModifier);
  EXPECT_EQ(QPoint(way, 2 * way), View.ScrollPosition());
}

TEST_F(DocumentView, RulersFollowThePage) {
  TdtpRsRuler top, left(nullptr, rdLeft);
  TdtpRsRulerCorner corner;
  View.SetRulerTop(&top);
  View.SetRulerLeft(&left);
  View.SetRulerCorner(&corner);
  EXPECT_EQ(ruMilli, corner.Units());
  EXPECT_NEAR(-10, top.Offset(), 0.01);
  EXPECT_EQ(5, top.PixPerUnit());
  Document.SetPageHeight(400);
  View.ScrollBy(0, 110);
  EXPECT_NEAR(100, left.Offset(), 0.01);
  MoveTo({20, 30}, {}, Qt::NoButton);
  EXPECT_EQ(110, top.HairLinePos());
  View.SetRulerUnits(ruCenti);
  EXPECT_EQ(50, left.PixPerUnit());
}

}  // namespace
