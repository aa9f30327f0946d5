#include "document/view/dtpHotzone.h"

#include <gtest/gtest.h>

namespace {

TEST(Hotzone, ScrollsFasterTheLongerTheMouseRestsAtTheEdge) {
  const QSize view(1000, 500);
  TdtpHotzone zone;
  zone.Step({500, 250}, view, 50);
  EXPECT_EQ(QPoint(0, 0), zone.Step({5, 250}, view, 50));
  EXPECT_FALSE(zone.IsActive()) << "it only came by";
  QPoint last = zone.Step({5, 250}, view, 50);
  EXPECT_TRUE(zone.IsActive());
  for (int i = 0; i < 20; ++i) {
    const QPoint way = zone.Step({5, 250}, view, 50);
    EXPECT_LE(way.x(), last.x());
    EXPECT_EQ(0, way.y());
    last = way;
  }
  EXPECT_EQ(-86, last.x()) << "full speed: 50 ms by the squared depth, twice";
  EXPECT_EQ(QPoint(0, 0), zone.Step({500, 250}, view, 50));
  EXPECT_FALSE(zone.IsActive());
}

}  // namespace
