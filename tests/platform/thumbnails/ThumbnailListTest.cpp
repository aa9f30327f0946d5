/*
 * Drives a real thumbnail list with mouse, keyboard, wheel and drag events and checks selection,
 * order, places and pictures. TShownList gives most tests a list of known size, so that tiles can
 * be hit by index through CellRect. Pictures come in two ways: set directly in an item, or loaded
 * by file name in the background, which tests wait for through the Loader. Signals are counted
 * with QSignalSpy, because changes made by code must not be reported like those of the user.
 */
#include "platform/images/Exif.h"
#include "platform/images/Jpeg.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "support/Pictures.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QDrag>
#include <QDropEvent>
#include <QHelpEvent>
#include <QMimeData>
#include <QPainter>
#include <QScrollBar>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QToolTip>

#include <ctime>

namespace {
using TList = TThumbnailList;

// The number turns the hue by 37 degrees each, so neighbouring photos can be told apart on a
// screenshot.
QImage Photo(int number, QSize size) {
  QImage image(size, QImage::Format_RGB32);
  QPainter painter(&image);
  QLinearGradient sky(0, 0, 0, size.height());
  sky.setColorAt(0, QColor::fromHsv(number * 37 % 360, 90, 235));
  sky.setColorAt(1, QColor::fromHsv((number * 37 + 40) % 360, 140, 190));
  painter.fillRect(image.rect(), sky);
  painter.setBrush(QColor(255, 250, 230));
  painter.drawEllipse(size.width() / 5, size.height() / 5, size.width() / 6, size.width() / 6);
  return image;
}

TThumbnailItem Tile(const QString& caption, qint64 tag = 0) {
  TThumbnailItem item;
  item.Caption = caption;
  item.Tag = tag;
  return item;
}

QStringList Captions(const TList& list) {
  QStringList captions;
  for (int index = 0; index < list.Count(); ++index) captions << list.Item(index).Caption;
  return captions;
}

/// 402 pixels wide: four columns of 95.
struct TShownList : TList {
  // The captions count from 1 and the indices from 0, so index 1 is IMG2. The events are processed
  // after show so that the cells have their final places before a test asks for them.
  explicit TShownList(int count) {
    resize(402, 300);
    SetMultiSelect(true);
    for (int i = 0; i < count; ++i) Add(Tile(QString("IMG%1").arg(i + 1)));
    show();
    QCoreApplication::processEvents();
  }
  QPoint Middle(int index) const { return CellRect(index).center(); }
  void Click(int index, Qt::KeyboardModifiers modifiers = {}) {
    QTest::mouseClick(viewport(), Qt::LeftButton, modifiers, Middle(index));
  }
  // The move is built by hand to say that the left button is held down during it, which is what
  // makes it a drag. It goes to the viewport, as the mouse events do, and is handled before the
  // release is sent.
  void DragMouse(QPoint from, QPoint to) {
    QTest::mousePress(viewport(), Qt::LeftButton, {}, from);
    QMouseEvent move(QEvent::MouseMove, to, viewport()->mapToGlobal(to), Qt::NoButton, Qt::LeftButton, {});
    QCoreApplication::sendEvent(viewport(), &move);
    QTest::mouseRelease(viewport(), Qt::LeftButton, {}, to);
  }
};
using TIndices = std::vector<int>;
}  // namespace

// The tile with LastTileTag is added first here and must still end up last after adding, sorting,
// moving and inserting.
TEST(ThumbnailList, KeepsTheLastTileAtTheEndWhateverHappens) {
  TShownList list(0);
  list.Add(Tile("more", TThumbnailItem::LastTileTag));
  for (const QString name : {"IMG10", "img2", "IMG1"}) list.Add(Tile(name));
  list.Sort();
  EXPECT_EQ(Captions(list), QStringList({"IMG1", "img2", "IMG10", "more"}));
  // Longer captions come first. IMG1 and img2 are equally long and have to keep the order of the
  // sort before.
  list.Sort([](const auto& left, const auto& right) { return right.Caption.size() - left.Caption.size(); });
  EXPECT_EQ(Captions(list), QStringList({"IMG10", "IMG1", "img2", "more"}));
  // Place 3 belongs to the last tile, so IMG10 stops in front of it at 2. In the same way the 9 of
  // the next call, far beyond the end, becomes the place just before the last tile.
  list.Move(0, 3);
  list.Insert(9, Tile("IMG11"));
  EXPECT_EQ(Captions(list), QStringList({"IMG1", "img2", "IMG10", "IMG11", "more"}));
  list.SetFilter([](const auto& item) { return item.Caption == "img2"; });
  // The filter hides tiles without renumbering them: a hidden one has an empty cell, and the last
  // tile stays visible although the filter does not match it.
  EXPECT_TRUE(list.CellRect(0).isEmpty());
  EXPECT_FALSE(list.CellRect(4).isEmpty());

  QSignalSpy selected(&list, &TList::SelectionChanged), clicked(&list, &TList::ItemClicked);
  // Takes neither hidden tiles nor the last one, which leaves index 1. Since this is a call from
  // code, SelectionChanged stays silent.
  list.SelectAll();
  EXPECT_EQ(list.Selection(), TIndices({1}));
  // The last tile works like a button: the click is reported, but the selection remains as it was.
  list.Click(4);
  EXPECT_EQ(list.Selection(), TIndices({1}));
  EXPECT_EQ(selected.count(), 0);
  EXPECT_EQ(clicked.value(0).value(0).toInt(), 4);
}

TEST(ThumbnailList, SelectsLikeEveryOtherList) {
  TShownList list(12);
  QSignalSpy selected(&list, &TList::SelectionChanged);
  list.Click(1);
  list.Click(6, Qt::ShiftModifier);
  EXPECT_EQ(list.Selection(), TIndices({1, 2, 3, 4, 5, 6}));
  list.Click(3, Qt::ControlModifier);
  list.Click(9, Qt::ControlModifier);
  EXPECT_EQ(list.Selection(), TIndices({1, 2, 4, 5, 6, 9}));
  list.Click(4);
  EXPECT_EQ(list.Selection(), TIndices({4}));
  // One row down in four columns leads from 4 to 8; the step to the right with Shift then extends
  // the selection to 9.
  QTest::keyClick(&list, Qt::Key_Down);
  QTest::keyClick(&list, Qt::Key_Right, Qt::ShiftModifier);
  EXPECT_EQ(list.Selection(), TIndices({8, 9}));
  // Five clicks and two keys, each of which has changed the selection once.
  EXPECT_EQ(selected.count(), 7);
  // Index 9 lies in the last of three rows, 8 to 11, so the focus has nowhere to go.
  QTest::keyClick(&list, Qt::Key_Down, Qt::ShiftModifier);
  EXPECT_EQ(list.Focused(), 9) << "there is nothing below";
  list.InvertSelection();
  EXPECT_EQ(list.Selection().size(), 10U);
  EXPECT_EQ(selected.count(), 7) << "code is not the user";
}

TEST(ThumbnailList, TakesADoubleClickOnlyWhereBothPressesMetIt) {
  TShownList list(3);
  QSignalSpy activated(&list, &TList::ItemActivated);
  // No press has met this tile in the list yet, so the double click must not activate it. The same
  // event counts further down, once a click on the tile has gone before.
  QTest::mouseDClick(list.viewport(), Qt::LeftButton, {}, list.Middle(1));
  EXPECT_EQ(activated.count(), 0) << "the first press has closed what lay there";
  list.Click(1);
  QTest::mouseDClick(list.viewport(), Qt::LeftButton, {}, list.Middle(1));
  EXPECT_EQ(activated.count(), 1);
}

TEST(ThumbnailList, ARubberBandSelectsWhatItTouches) {
  TShownList list(6);
  list.SelectOnly(0);
  // Six tiles fill the first row and two places of the second, so the band starts where no tile
  // is. It replaces the old selection: index 0 is gone afterwards.
  list.DragMouse({390, 200}, list.Middle(5));  // from the empty space up to the middle of the sixth
  EXPECT_EQ(list.Selection(), TIndices({5}));
  // The band now spans columns 1 to 3 in both rows. That touches 1, 2, 3 and 5, while 0 and 4 in
  // the first column stay out.
  list.DragMouse({395, 290}, list.Middle(1));
  EXPECT_EQ(list.Selection(), TIndices({1, 2, 3, 5}));
  // A band that meets no tile clears the selection.
  list.DragMouse({390, 250}, {391, 251});
  EXPECT_TRUE(list.Selection().empty());
  // Approaches in steps as a real mouse does. The first step makes a band of a single pixel
  // towards the upper left, and that must not spoil what follows.
  QTest::mousePress(list.viewport(), Qt::LeftButton, {}, {390, 200});
  QTest::mouseMove(list.viewport(), {389, 199});
  QTest::mouseMove(list.viewport(), list.Middle(5));
  QTest::mouseRelease(list.viewport(), Qt::LeftButton, {}, list.Middle(5));
  EXPECT_EQ(list.Selection(), TIndices({5})) << "it began with a single pixel up and to the left";
}

TEST(ThumbnailList, ZoomsByColumnsWithinItsLimits) {
  TList list;
  list.resize(422, 300);
  list.SetColumnLimits(1, 5);
  // Four cells of 100 leave 22 of the 422 pixels over; the same 22 are missing from the single
  // cell of 400 further down.
  EXPECT_EQ(list.CellSize(), QSize(100, 100));
  list.SetThumbnailLimits({300, 200});
  // The cell takes the shape of the limits, 3 to 2, and the height is cut to whole pixels: 100 *
  // 200 / 300 is 66, and 400 gives 266.
  EXPECT_EQ(list.CellSize(), QSize(100, 66));
  // Six steps are more than the limits allow in either direction, so the list has to stop at 5
  // columns and then at 1.
  for (int i = 0; i < 6; ++i) list.ZoomOut();
  EXPECT_EQ(list.Columns(), 5);
  for (int i = 0; i < 6; ++i) list.ZoomIn();
  EXPECT_EQ(list.CellSize(), QSize(400, 266));

  const auto turnWheel = [&list](int angle) {
    QWheelEvent event({20, 20}, list.viewport()->mapToGlobal(QPointF(20, 20)), {}, {0, angle}, Qt::NoButton,
                      Qt::ControlModifier, Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(list.viewport(), &event);
  };
  // A notch is 120. The 23 pieces add up to 230, one notch and a rest of 110, which leads from one
  // column to two. The next piece completes the second notch, so the rest must be kept between
  // events.
  for (int i = 0; i < 23; ++i) turnWheel(-10);
  EXPECT_EQ(list.Columns(), 2) << "a touch pad sends a notch in small pieces";
  turnWheel(-10);
  EXPECT_EQ(list.Columns(), 3);
  turnWheel(120);
  EXPECT_EQ(list.Columns(), 2);
}

TEST(ThumbnailList, AsksItsDropTargetForEachPlace) {
  TShownList list(4);
  QStringList told;
  list.SetDropTarget(
      {[](const QMimeData&, QObject*, TDropPlace place) { return place.Index != 1; },
       [&](const QMimeData& data, QObject*, TDropPlace place) {
         told << QString("%1 at %2%3").arg(data.text()).arg(place.Index).arg(place.IsAfter ? "+" : "");
       },
       true});
  QMimeData data;
  data.setText("x");
  // A drop has to be preceded by an enter event, as Qt delivers them.
  const auto drop = [&](QPoint place) {
    QDragEnterEvent enter(place, Qt::MoveAction, &data, Qt::LeftButton, {});
    QCoreApplication::sendEvent(list.viewport(), &enter);
    QDropEvent event(place, Qt::MoveAction, &data, Qt::LeftButton, {});
    QCoreApplication::sendEvent(list.viewport(), &event);
  };
  drop(list.Middle(1));
  // Right of the middle means behind the tile, left of it means before it. Empty space has the
  // index -1, and the refused drop on index 1 leaves no entry.
  drop(list.Middle(2) + QPoint(10, 0));
  drop(list.Middle(3) - QPoint(10, 0));
  drop({395, 290});
  EXPECT_EQ(told, QStringList({"x at 2+", "x at 3", "x at -1"}));
}

TEST(ThumbnailList, ScrollsBelowAMouseThatRestsAtTheEdgeWithWhatItCarries) {
  TShownList list(60);
  int place = -1;
  list.SetDropTarget({[&](const QMimeData&, QObject*, TDropPlace below) {
                        place = below.Index;
                        return true;
                      },
                      [](const QMimeData&, QObject*, TDropPlace) {}, true});
  const QMimeData data;
  const QPoint edge(50, list.viewport()->height() - 5);
  QDragEnterEvent enter(edge, Qt::MoveAction, &data, Qt::LeftButton, {});
  QCoreApplication::sendEvent(list.viewport(), &enter);
  QDragMoveEvent move(edge, Qt::MoveAction, &data, Qt::LeftButton, {});
  // The only move that is sent. From here on the mouse rests, and the list must scroll by itself
  // and keep asking for the place, since other tiles slide below the mouse.
  QCoreApplication::sendEvent(list.viewport(), &move);
  const QScrollBar& bar = *list.verticalScrollBar();
  EXPECT_TRUE(WaitUntil([&] { return bar.value() == bar.maximum(); }));
  EXPECT_EQ(place, list.ItemAt(edge));
  // Sixty tiles in four columns make 15 rows, and the last one begins at 56.
  EXPECT_GE(place, 56);
  list.verticalScrollBar()->setValue(0);
  QDragLeaveEvent leave;
  // Leaving has to end the scrolling. The wait that follows gives a timer still running the time
  // to move the bar away from 0.
  QCoreApplication::sendEvent(list.viewport(), &leave);
  QTest::qWait(100);
  EXPECT_EQ(bar.value(), 0);
}

TEST(ThumbnailList, TellsItsOwnHintWhereAPictureHasNone) {
  TShownList list(2);
  list.setToolTip("Doppelt anklicken");
  // Only the second tile gets a hint of its own. The first tile and the empty space have to fall
  // back on the tool tip of the list.
  list.Item(1).Hint = "IMG2";
  const auto hintAt = [&](QPoint place) {
    QHelpEvent rest(QEvent::ToolTip, place, list.viewport()->mapToGlobal(place));
    QCoreApplication::sendEvent(list.viewport(), &rest);
    return QToolTip::text();
  };
  EXPECT_EQ(hintAt(list.Middle(0)), "Doppelt anklicken");
  EXPECT_EQ(hintAt(list.Middle(1)), "IMG2");
  EXPECT_EQ(hintAt({390, 290}), "Doppelt anklicken");
}

TEST(ThumbnailList, TheMouseCarriesThePictureAlone) {
  /// Without a screen a drag ends as soon as it begins.
  struct TDragWatch : QObject {
    // A filter on the application sees the events of all objects in this thread, and so also those
    // of a drag that the list creates internally.
    TDragWatch() { qApp->installEventFilter(this); }
    bool eventFilter(QObject* watched, QEvent* event) override {
      // The deferred delete is the last moment at which the drag and its pixmap still exist.
      // Returning false lets the deletion go ahead.
      if (const auto* drag =
              event->type() == QEvent::DeferredDelete ? qobject_cast<QDrag*>(watched) : nullptr)
        Carried = drag->pixmap();
      return false;
    }
    QPixmap Carried;
  } watch;
  TShownList list(1);
  list.SetPictureAlignment(Qt::AlignBottom | Qt::AlignHCenter);
  list.Item(0).Picture = QImage(200, 100, QImage::Format_RGB32);
  list.Item(0).Picture.fill(Qt::darkCyan);
  list.SetDragSource([](const TList::TItems&) { return new QMimeData; });
  // 60 pixels are well beyond the distance at which Qt takes a movement for a drag.
  list.DragMouse(list.Middle(0), list.Middle(0) + QPoint(0, 60));
  // No event loop runs here, so the pending deletion is delivered by hand; otherwise the watch
  // would see nothing.
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  ASSERT_FALSE(watch.Carried.isNull());
  // The picture is 200 by 100. The same shape, and its colour right in the corner, show that no
  // margin of the tile is carried along.
  EXPECT_NEAR(watch.Carried.width(), 2 * watch.Carried.height(), 1);
  EXPECT_EQ(watch.Carried.toImage().pixelColor(0, 0), QColor(Qt::darkCyan));
}

TEST(ThumbnailList, LoadsThePicturesInTheBackgroundAndMarksWhatCannotBeShown) {
  // Declared before the list and therefore removed after it, so the files outlive the loading.
  QTemporaryDir folder;
  TList list;
  list.resize(640, 420);
  list.SetCaptionsVisible(true);
  list.SetMultiSelect(true);
  for (int i = 0; i < 9; ++i) {
    TThumbnailItem item = Tile(QString("IMG%1.jpg").arg(i + 1));
    item.FileName = folder.filePath(item.Caption);
    // Creates an empty file, which exists but cannot be read as a picture. Of the others, those
    // with the rest 1 are upright.
    if (i == 4)
      EXPECT_TRUE(QFile(item.FileName).open(QIODevice::WriteOnly));
    else
      EXPECT_TRUE(Photo(i, i % 3 == 1 ? QSize(300, 450) : QSize(600, 400)).save(item.FileName));
    list.Add(std::move(item));
  }
  TThumbnailItem more = Tile("Weitere Fotos", TThumbnailItem::LastTileTag);
  more.Picture = Photo(9, {120, 120});
  list.Add(more);
  list.SelectOnly(1);
  list.Select(3);
  list.show();
  // The empty file is counted as well: it gets an entry with a null picture, as the next check
  // shows. The last tile brings its own picture and no file name, so it is not among the nine.
  ASSERT_TRUE(WaitUntil([&] { return list.Loader().Files().size() == 9; }));
  EXPECT_TRUE(list.Loader().Find(list.Item(4).FileName)->Picture.isNull());
  const QImage landscape = list.Loader().Find(list.Item(0).FileName)->Picture;
  EXPECT_NEAR(landscape.width(), landscape.height() * 1.5, 1);
  SaveShot(list, "ui_thumbnails");
}

TEST(ThumbnailList, TurnsPhotosUprightOnlyForShowingThem) {
  const QTemporaryDir folder;
  TList list;
  list.resize(422, 300);
  list.SetColumns(4);
  // The sky has come to lie on the right side of the first, on the left of the second, below on the third.
  for (const auto& [orientation, sky] : {std::pair{8, QRect(50, 0, 10, 40)},
                                         {6, QRect(0, 0, 10, 40)},
                                         {3, QRect(0, 30, 60, 10)},
                                         {5, QRect(0, 0, 60, 10)}}) {
    TBitmap32 photo(60, 40, {0xFF808080});
    // Paints the sky as a blue strip on grey, ten pixels deep, along the side where the stored
    // photo has it.
    for (int y = sky.top(); y <= sky.bottom(); ++y)
      for (int x = sky.left(); x <= sky.right(); ++x) photo.SetPixel(x, y, {0xFF0000FF});
    TThumbnailItem item = Tile(QString::number(orientation));
    item.FileName = folder.filePath(item.Caption + ".jpg");
    QFile file(item.FileName);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(EncodeJpeg(photo, {.Quality = 95, .Exif = WithExifOrientation(MakeExif(), orientation)}));
    list.Add(std::move(item));
  }
  QList<QRect> pictures;
  // Draws nothing itself but notes where the list puts each picture, so the pixels can be looked
  // up there.
  list.SetTileDrawing({}, [&](QPainter&, const TThumbnailItem&, const TTileState& tile) {
    pictures << tile.Picture;
    return true;
  });
  list.show();
  ASSERT_TRUE(WaitUntil([&] { return list.Loader().Files().size() == 4; }));
  const auto shown = [&] {
    // Forgets the places of earlier paintings; the grab in the next line paints the tiles anew and
    // fills the list again.
    pictures.clear();
    const QImage all = list.viewport()->grab().toImage();
    QStringList photos;
    for (const QRect& picture : pictures) {
      // In a turned photo the strip takes 10 of 60 rows, a sixth of the height, so a twelfth from
      // the top is its middle. In one that lies across it takes a quarter, and the point is inside
      // it too.
      const QColor top = all.pixelColor(picture.center().x(), picture.top() + picture.height() / 12);
      photos << (picture.width() > picture.height() ? "across" : "upright") +
                    QString(top.blue() > top.red() + 100 ? " with its sky above" : "");
    }
    return photos;
  };
  EXPECT_EQ(shown().first(), "across");
  // The first two photos turn by a quarter and become upright, the third is turned upside down.
  // The fourth has a mirrored orientation and is shown as it is stored, with its strip already on
  // top.
  list.SetTurnsUpright(true);
  EXPECT_EQ(shown(), QStringList({"upright with its sky above", "upright with its sky above",
                                  "across with its sky above", "across with its sky above"}));
  // The loader keeps the picture as it is stored, 60 by 40; turning happens only on the way to the
  // screen.
  EXPECT_EQ(list.Loader().Find(list.Item(0).FileName)->Picture.size(), QSize(60, 40));
}

TEST(ThumbnailList, StaysFastWithThousandsOfItems) {
  // Time on the processor, which does not grow on a busy machine.
  const auto milliseconds = [] { return std::clock() * 1000 / CLOCKS_PER_SEC; };
  const auto start = milliseconds();
  TShownList list(20000);
  list.Sort();
  list.SetFilter([](const auto& item) { return !item.Caption.endsWith('7'); });
  // Leads to the far end, so the places of all tiles have to be known within the measured time.
  list.ScrollTo(19999);
  const auto filled = milliseconds() - start;
  int drawn = 0;
  // Set only after the filling, so that just the tiles painted by the loop are counted.
  list.SetTileDrawing({}, [&](QPainter&, const auto&, const TTileState&) { return ++drawn > 0; });
  for (int i = 0; i < 100; ++i) {
    list.Item(i * 100).Picture = Photo(i, {300, 200});
    // The captions of these indices end in 1, so the filter for 7 hides none of them and each can
    // be scrolled to.
    list.ScrollTo(i * 100);
    list.viewport()->grab();
  }
  const auto painted = milliseconds() - start - filled;
  RecordProperty("fill_ms", static_cast<int>(filled));
  RecordProperty("paint_ms", static_cast<int>(painted));
  // For 100 paintings this means at least 12 and fewer than 25 tiles each, about what the small
  // window can show, however many the list holds.
  EXPECT_GE(drawn, 1200);
  EXPECT_LT(drawn, 2500) << "only what is visible is drawn";
  EXPECT_LT(filled, 1500);
  EXPECT_LT(painted, 2000);
}
