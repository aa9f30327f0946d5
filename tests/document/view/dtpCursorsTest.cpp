#include "document/view/dtpCursors.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QLabel>
#include <QPainter>

TEST(Cursors, EachHasAPictureOfItsOwn) {
  using enum TdtpInsertCursor;
  QList<QCursor> cursors{dtpCursors::Rotation(), dtpCursors::SizeCopy(), dtpCursors::MoveAll(),
                         dtpCursors::ForGuide(true), dtpCursors::ForGuide(false)};
  for (const auto kind : {Cross, Line, Arrow, Rectangle, Ellipse, Text, Image})
    cursors << dtpCursors::ForInserting(kind);

  // On a bright ground and on a dark one, three times as large.
  QPixmap sheet(12 * 96, 2 * 96);
  sheet.fill(QColor(235, 230, 215));
  QPainter painter(&sheet);
  painter.fillRect(0, 96, sheet.width(), 96, QColor(30, 60, 50));
  QList<QImage> seen;
  for (const QCursor& cursor : cursors) {
    const QImage picture = cursor.pixmap().toImage();
    EXPECT_TRUE(picture.rect().contains(cursor.hotSpot())) << seen.size();
    EXPECT_FALSE(seen.contains(picture)) << seen.size();
    for (const int top : {0, 96})
      painter.drawImage(QRect(static_cast<int>(seen.size()) * 96, top, 96, 96), picture);
    seen << picture;
  }
  painter.end();
  QLabel label;
  label.setPixmap(sheet);
  label.setFixedSize(sheet.size());
  SaveShot(label, "cursors");
}
