#include "platform/controls/Picture.h"
#include "products/windows/ProductSelector.h"

#include <gtest/gtest.h>

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {
class ProductSelector : public testing::Test {
 protected:
  ProductSelector() {
    QImage image(100, 80, QImage::Format_ARGB32);
    image.fill(Qt::white);
    image.save(File);
    Selector.SetImageHeight(80);
    Selector.SetBorderType("RECTANGLE");
  }
  /// Pictures of 100 pixels with 10 free on each side.
  void Fill(int items, int clientWidth) {
    Selector.SetClientWidth(clientWidth);
    Selector.SetImageWidth(100);
    Selector.SetImageOffset(10);
    for (int i = 0; i < items; ++i) Selector.AddItem(File, QString(QChar('A' + i)));
    Selector.ShowSelector();
    Host.show();
  }
  TPicture& Item(int index) {
    return *Selector.findChildren<TPicture*>(Qt::FindDirectChildrenOnly).at(index);
  }
  void WaitForScroll() {
    int x = 0;
    do {
      x = Item(1).x();
      QTest::qWait(60);
      QCoreApplication::processEvents();  // the step that is due, if the machine slept through the wait
    } while (x != Item(1).x());
  }
  /// The items that carry the mark, which is found in their upper left corner.
  QString Marked() {
    QString marked;
    for (int i = 1; i <= Selector.GetItemCount(); ++i)
      if (Item(i).grab().toImage().pixelColor(1, 1) != Qt::white) marked += QString::number(i);
    return marked;
  }

  const QTemporaryDir Folder;
  const QString File = Folder.filePath("product.png");
  QWidget Host;
  TProductSelector Selector{&Host};
};
}  // namespace

TEST_F(ProductSelector, CentresAShortRow) {
  Fill(3, 600);
  EXPECT_EQ(Item(1).pos(), QPoint(120, 4));
  EXPECT_EQ(Item(3).pos(), QPoint(360, 4));
  Selector.Next();
  EXPECT_FALSE(Selector.CanScrollNext());
  QTest::qWait(60);
  EXPECT_EQ(Item(1).x(), 120);
}

TEST_F(ProductSelector, ScrollsByOnePictureAndStopsAtTheEnds) {
  Fill(7, 650);
  QSignalSpy ranges(&Selector, &TProductSelector::ScrollRangeChanged);
  EXPECT_FALSE(Selector.CanScrollPrior());
  Selector.Next();
  Selector.Next();  // ignored while the row moves
  WaitForScroll();
  EXPECT_EQ(Item(1).x(), -120);
  Selector.Next();
  WaitForScroll();
  EXPECT_EQ(Item(7).geometry().right() + 21, Selector.width()) << "the last picture leaves no gap";
  EXPECT_FALSE(Selector.CanScrollNext());
  for (int i = 0; i < 3; ++i) {
    Selector.Prior();
    WaitForScroll();
  }
  EXPECT_EQ(Item(1).x(), 0);
  EXPECT_GE(ranges.count(), 4);
}

TEST_F(ProductSelector, MarksWhatWasClickedOrChosenByCode) {
  Fill(3, 600);
  QSignalSpy clicks(&Selector, &TProductSelector::ItemClicked);
  QTest::mouseClick(&Item(2), Qt::LeftButton);
  EXPECT_EQ(Marked(), "2");
  QTest::keyClick(&Item(3), Qt::Key_Return);
  EXPECT_EQ(Marked(), "3");
  ASSERT_EQ(clicks.count(), 2);
  EXPECT_EQ(clicks[1][0].toString(), "C");

  Selector.SelectItem(1);
  EXPECT_EQ(Marked(), "1");
  Selector.Deselect();
  EXPECT_EQ(Marked(), "");
  EXPECT_EQ(clicks.count(), 2) << "code does not click";
}

TEST_F(ProductSelector, KeepsInSightWhatCodeHasChosen) {
  Fill(7, 650);
  const auto isInSight = [&](int item) {
    return Item(item).x() >= 0 && Item(item).geometry().right() < Selector.width();
  };
  for (const int item : {7, 1, 6}) {
    Selector.SelectItem(item);
    WaitForScroll();
    EXPECT_TRUE(isInSight(item)) << item;
  }
  Selector.SetClientWidth(400);
  WaitForScroll();
  EXPECT_TRUE(isInSight(6));
}

TEST_F(ProductSelector, DrawsABarWhenItIsNotToBeAFrame) {
  Selector.SetBorderType("");
  Selector.SetBorderLeftTop({10, 50});
  Fill(1, 600);
  Selector.SelectItem(1);
  const QImage item = Item(1).grab().toImage();
  for (const auto& [point, marked] :
       {std::pair(QPoint(11, 51), true), std::pair(QPoint(99, 51), true), std::pair(QPoint(10, 51), false),
        std::pair(QPoint(50, 50), false), std::pair(QPoint(50, 52), false)})
    EXPECT_EQ(item.pixelColor(point) != Qt::white, marked) << point.x() << ", " << point.y();
}

TEST_F(ProductSelector, MayBeEmptiedByTheClickOfItsOwnItem) {
  Fill(3, 600);
  QObject::connect(&Selector, &TProductSelector::ItemClicked, &Selector, [this] { Selector.Clear(); });
  QTest::mouseClick(&Item(2), Qt::LeftButton);
  EXPECT_EQ(Selector.GetItemCount(), 0);
  Selector.AddItem(Folder.filePath("missing.png"), "X");
  EXPECT_EQ(Selector.GetItemCount(), 0);
}
