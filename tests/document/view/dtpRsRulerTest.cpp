#include "document/view/dtpRsRuler.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QGridLayout>

namespace {

/// The places of ticks that reach this far into the ruler.
std::vector<int> Ticks(TdtpRsRuler& ruler, int reach) {
  ruler.SetFlat(true);
  ruler.SetTickColor(TColor::FromRgb(255, 0, 0));
  const QImage image = ruler.grab().toImage();
  std::vector<int> places;
  for (int x = 0; x < image.width(); ++x)
    if (image.pixelColor(x, image.height() - reach) == QColor(Qt::red)) places.push_back(x);
  return places;
}

TEST(Ruler, DividesItsUnitsAsFarAsTheyCanBeRead) {
  const struct {
    const char* What;
    TRulerUnit Unit;
    double Offset;
    std::vector<int> Long, All;  // the first ones
  } cases[] = {
      {"half a centimetre", ruMilli, 0, {0, 18, 35, 53}, {0, 4, 7, 11}},
      {"the same in centimetres", ruCenti, 0, {0, 18, 35, 53}, {0, 4, 7, 11}},
      {"sixteenths of an inch", ruInch, 0, {0, 23, 45, 68}, {0, 6, 11, 17}},
      {"scrolled", ruMilli, -100, {11, 29, 47, 65}, {1, 4, 8, 11}},
  };
  for (const auto& [what, unit, offset, longTicks, all] : cases) {
    TdtpRsRuler ruler;
    ruler.SetUnits(unit);
    ruler.SetOffset(offset);
    std::vector<int> found = Ticks(ruler, 7), every = Ticks(ruler, 5);
    found.resize(4);
    every.resize(4);
    EXPECT_EQ(longTicks, found) << what;
    EXPECT_EQ(all, every) << what;
  }
}

TEST(Ruler, LeavesOutALabelThatItsCornerWouldCut) {
  TdtpRsRuler ruler;
  ruler.SetScreenDpm(5);
  const int below = ruler.height() - 8, above = below - ruler.fontMetrics().height() + 2;
  for (int offset = -500; offset < -440; ++offset) {
    ruler.SetOffset(offset);
    const QImage shown = ruler.grab().toImage();
    for (int y = above; y < below; ++y)
      ASSERT_EQ(shown.pixel(3, y), ToColor32(ruler.ScaleColor()).Value) << offset;
  }
}

TEST(Ruler, TurnsWithItsDirection) {
  TdtpRsRuler ruler;
  EXPECT_EQ(QSize(200, 33), ruler.size());
  ruler.SetDirection(rdLeft);
  EXPECT_EQ(QSize(33, 200), ruler.size());
  ruler.SetDirection(rdRight);
  EXPECT_EQ(QSize(33, 200), ruler.size());
}

TEST(Ruler, StandsAroundTheView) {
  QWidget window;
  QGridLayout layout(&window);
  layout.setSpacing(0);
  TdtpRsRuler top(nullptr, rdTop), bottom(nullptr, rdBottom), left(nullptr, rdLeft), right(nullptr, rdRight);
  TdtpRsRulerCorner corners[] = {
      TdtpRsRulerCorner(nullptr, cpLeftTop), TdtpRsRulerCorner(nullptr, cpRightTop),
      TdtpRsRulerCorner(nullptr, cpLeftBottom), TdtpRsRulerCorner(nullptr, cpRightBottom)};
  const auto add = [&](QWidget& part, int row, int column, QSize size) {
    part.setFixedSize(size);
    layout.addWidget(&part, row, column);
  };
  add(corners[0], 0, 0, {33, 33});
  add(top, 0, 1, {400, 33});
  add(corners[1], 0, 2, {33, 33});
  add(left, 1, 0, {33, 250});
  add(right, 1, 2, {33, 250});
  add(corners[2], 2, 0, {33, 33});
  add(bottom, 2, 1, {400, 33});
  add(corners[3], 2, 2, {33, 33});
  for (TdtpRsRuler* ruler : {&top, &bottom, &left, &right}) {
    ruler->SetUnits(ruMilli);
    ruler->SetOffset(-60);
    ruler->SetHairLine(true);
    ruler->SetHairLinePos(150);
  }
  left.SetHairLineStyle(hlsRect);
  for (TdtpRsRulerCorner& corner : corners) corner.SetUnits(ruMilli);
  EXPECT_EQ("millimeter", corners[0].toolTip());
  SaveShot(window, "rulers");
}

}  // namespace
