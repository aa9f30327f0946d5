// A hand that does anything at any time, on pages with every class of shape. Nothing may break, least of all
// under the sanitizers, and what is saved comes back the same.
#include "ViewFixture.h"
#include "document/drawn/dtpFreehandShape.h"
#include "document/drawn/dtpLineShape.h"
#include "document/model/dtpPageStreams.h"

#include <QTimer>

#include <random>

namespace {

// Every choice is drawn from FRandom, so the seed shown with a failure brings back the same row of
// choices.
class RandomHand : public ViewTest {
 protected:
  RandomHand() {
    WriteFileSafely(File("beach.jpg"), EncodeJpeg(PhotoLike(600, 400)));
    // An empty document of three pages is saved first, to get a valid archive. Then the streams of
    // the first and the last page are replaced with the page of every class; the middle one stays
    // empty.
    TdtpDocument empty;
    empty.SetStoreThumbnails(false);
    for (int i = 0; i < 3; ++i) empty.PageAdd();
    empty.SaveToFile(File());
    TnqStorage archive;
    archive.LoadFromFile(File());
    for (const int page : {0, 2})
      archive.StreamWrite(PageStream(page), ReadFile("tests/document/model/every-class.xml"));
    archive.SaveToFile(File());

    View.AlignLine = View.AutoWidth = true;
    Document.SetUseClipboard(false);
    Prepare(Document);
    // What can no longer be undone is told in a box that waits for an answer.
    FAnswer.callOnTimeout([] {
      if (QWidget* box = QApplication::activeModalWidget()) box->close();
    });
    // A modal box runs its own event loop, in which this timer goes on firing. Without it the
    // first box would stop the test for good.
    FAnswer.start(1);
  }

  // Needed for each document that loads the file. Stored paths may use either slash, so both are
  // cut: of C:\a/beach.jpg only beach.jpg is left, which is then looked for in the test's folder.
  // A load error fails the test.
  void Prepare(TdtpDocument& document) {
    document.OnLocateFilename = [this](QString& name) {
      name = File(name.section('\\', -1).section('/', -1));
    };
    document.OnLoadError = [](TdtpShape&, const QString& reason) { ADD_FAILURE() << reason.toStdString(); };
  }

  // Gives 0 to count - 1; count must be above 0.
  int Below(int count) { return static_cast<int>(FRandom() % static_cast<unsigned>(count)); }
  int AnyPage() { return Below(Document.GetPageCount()); }
  /// Mostly a corner, a side or the middle of a shape.
  QPointF AnyPlace() {
    // A page without shapes is caught first, as Below(0) would divide by zero. Otherwise one time
    // in three the place is free, from 10 before the page's origin onwards.
    if (Document.GetShapeCount() == 0 || Below(3) == 0) return {Below(320) - 10.0, Below(230) - 10.0};
    const TFloatRect box = Document.GetShapes(Below(Document.GetShapeCount()))->ParentRect(false);
    // Below(3) / 2.0 is 0, 0.5 or 1, which makes nine points on the box.
    return {box.Left + box.Width() * Below(3) / 2.0, box.Top + box.Height() * Below(3) / 2.0};
  }
  Qt::KeyboardModifiers AnyKeys() {
    const Qt::KeyboardModifier keys[] = {Qt::ControlModifier, Qt::ShiftModifier, Qt::AltModifier};
    return Below(4) == 0 ? keys[Below(3)] : Qt::NoModifier;
  }
  void Key(Qt::Key key, Qt::KeyboardModifiers keys = {}) { QTest::keyClick(&View, key, keys); }

  void MoveHand() {
    const int gesture = Below(6);
    // Of six gestures, 0 presses, 1 releases and the other four move, with the button held if it
    // is down.
    if (gesture >= 2) return MoveTo(AnyPlace(), AnyKeys(), FIsDown ? Qt::LeftButton : Qt::NoButton);
    const bool presses = gesture == 0;
    // The old state is swapped for the new one. If they are equal nothing is sent, so a press
    // cannot follow a press.
    if (std::exchange(FIsDown, presses) == presses) return;
    if (presses)
      Press(AnyPlace(), AnyKeys());
    else
      Release(AnyPlace(), AnyKeys());
  }
  void DoAnything() {
    const std::function<void()> deeds[] = {
        [this] {
          // A double click brings its own presses and releases, which would contradict FIsDown
          // during a drag.
          if (!FIsDown) DoubleClick(AnyPlace());
        },
        [this] { QTest::keyClicks(&View, "ab c"); },
        [this] { Key(Qt::Key_Escape); },
        [this] { Key(Qt::Key_Delete); },
        [this] { Key(Qt::Key_C, Qt::ControlModifier); },
        [this] { Key(Qt::Key_X, Qt::ControlModifier); },
        [this] { Key(Qt::Key_V, Qt::ControlModifier); },
        [this] { Document.Undo(); },
        [this] { Document.Redo(); },
        [this] { Document.Group(); },
        [this] { Document.Ungroup(); },
        [this] { Document.SetCurrentPageIndex(AnyPage()); },
        [this] { Document.PageMove(AnyPage(), AnyPage()); },
        [this] {
          // Keeps the document at eight pages or fewer, however often pages are copied.
          if (Document.GetPageCount() < 8) Document.PageCopy(AnyPage(), AnyPage());
        },
        [this] {
          // The last page stays, since AnyPage needs at least one to choose from.
          if (Document.GetPageCount() > 1) Document.PageDelete(AnyPage());
        },
        [this] { View.InsertShapeByClick(std::make_unique<TdtpFreehandShape>()); },
        [this] { View.InsertShapeByDrag(std::make_unique<TdtpLineShape>()); },
        [this] { View.ZoomIn(); },
        [this] { Document.SaveToFile(File("new.dat")); },
    };
    deeds[Below(std::size(deeds))]();
  }

  QByteArrayList SavedPages(TdtpDocument& document) {
    document.ForceUpgradeFromPreviousVersion();
    // Each call overwrites new.dat. A document that is to be loaded from it has to be loaded
    // before the next call.
    document.SaveToFile(File("new.dat"));
    TnqStorage archive;
    archive.LoadFromFile(File("new.dat"));
    QByteArrayList pages;
    for (int i = 0; i < document.GetPageCount(); ++i) pages += archive.StreamRead(PageStream(i));
    return pages;
  }

  std::mt19937 FRandom;
  bool FIsDown = false;
  QTimer FAnswer;
};

TEST_F(RandomHand, BreaksNothing) {
  for (unsigned seed = 0; seed < 8; ++seed) {
    SCOPED_TRACE(seed);
    FRandom.seed(seed);
    Document.LoadFromFile(File());
    for (int step = 0; step < 150; ++step) {
      if (Below(2) == 0)
        MoveHand();
      else
        DoAnything();
      // Painting now and then, between any two steps, meets the states that a half-finished
      // gesture leaves.
      if (Below(4) == 0) View.grab();
    }
    // A button still held would carry its drag into the saving and into the next seed.
    if (std::exchange(FIsDown, false)) Release({0, 0});
    const QByteArrayList saved = SavedPages(Document);
    TdtpDocument again;
    Prepare(again);
    again.LoadFromFile(File("new.dat"));
    const QByteArrayList once = SavedPages(again);
    // The loop below uses one index for both lists, so a different length has to end the test
    // here.
    ASSERT_EQ(saved.size(), once.size());
    // The number of shapes on each page is compared, not the bytes.
    for (int i = 0; i < saved.size(); ++i) EXPECT_EQ(saved[i].count("<Shape "), once[i].count("<Shape "));
  }
}

}  // namespace
