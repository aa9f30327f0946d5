/*
 * Shows a sample book of three pages in a real window and works on it with mouse and keyboard as a
 * person would. The result is checked in the document, in a screenshot and in a copy that was
 * saved and loaded again.
 */
#include "ViewFixture.h"
#include "support/SampleDocument.h"

#include <QGridLayout>

namespace {

/// A photo book with rulers around its page, as the editor will show it.
class DocumentWindow : public ViewTest {
 protected:
  DocumentWindow() {
    const TSampleDocument sample{
        .Folder = FFolder.path(),
        .Photo = [](int width, int height, unsigned) { return PhotoLike(width, height); },
        .Pages = 3,
        .Photos = 3};
    auto* layout = new QGridLayout(&Window);
    layout->setSpacing(0);
    Corner.setFixedSize(33, 33);
    Top.setFixedHeight(33);
    Left.setFixedWidth(33);
    layout->addWidget(&Corner, 0, 0);
    layout->addWidget(&Top, 0, 1);
    layout->addWidget(&Left, 1, 0);
    layout->addWidget(&View, 1, 1);
    for (TdtpRsRuler* ruler : {&Top, &Left}) ruler->SetHairLine(true);
    View.SetRulerTop(&Top);
    View.SetRulerLeft(&Left);
    View.SetRulerCorner(&Corner);
    View.AutoWidth = View.AlignLine = true;
    Document.LoadFromFile(sample.Make());
    Document.SetGuidesToFront(true);
    Document.SetHotzoneScrolling(hzsWhenMouseDown);
    Window.resize(1100, 800);
    Window.show();
    // The window has to be shown and laid out before a test can click at places in it.
    QCoreApplication::processEvents();
  }
  // The layout has made these widgets children of the window, which deletes its children when it
  // goes. The view belongs to the base class and outlives the window, so it would be destroyed
  // twice.
  ~DocumentWindow() override {
    for (QWidget* part : {static_cast<QWidget*>(&View), static_cast<QWidget*>(&Top),
                          static_cast<QWidget*>(&Left), static_cast<QWidget*>(&Corner)})
      part->setParent(nullptr);
  }

  QTemporaryDir FFolder;
  QWidget Window;
  TdtpRsRuler Top{nullptr, rdTop}, Left{nullptr, rdLeft};
  TdtpRsRulerCorner Corner;
};

TEST_F(DocumentWindow, APageIsWorkedOn) {
  const TdtpPage& page = *Document.GetCurrentPage();
  Click({40, 30});
  Drag({40, 30}, {44, 34});
  // The drag before has moved the frame by 4 both ways, so the corner is taken at (139, 99), not
  // at (135, 95). Left and top stay at 19.
  Drag({139, 99}, {125, 90});  // its right bottom corner
  Drag({72, 54}, {65, 50});    // the photo below the frame
  DoubleClick({60, 268});
  QTest::keyClicks(&View, "Zwei Wochen ohne Regen");
  Click({410, 150});
  Click({200, 160});
  SaveShot(Window, "document window");
  ExpectRect({19, 19, 125, 90}, *page.GetShapes(0), "dragged", 0.5);
  EXPECT_TRUE(page.GetShapes(4)->Selected());

  const QString file = FFolder.filePath("copy.dat");
  Document.SaveToFile(file);
  TdtpDocument copy;
  copy.LoadFromFile(file);
  ExpectRect({19, 19, 125, 90}, *copy.GetShapes(0), "stored", 0.5);
}

/// For a person and a screen: run it with --gtest_also_run_disabled_tests and try whatever comes to mind.
TEST_F(DocumentWindow, DISABLED_TryIt) {
  while (Window.isVisible()) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

}  // namespace
