#include "document/crop/CropFrame.h"

#include <gtest/gtest.h>

TEST(CropFrame, KeepsProportionsAndStaysInThePhoto) {
  const QSizeF photo(600, 400), least(60, 40);
  const QRectF frame(100, 100, 150, 100);
  const struct {
    const char* Case;
    QRectF Old;
    Qt::Edges Edges;
    QPointF Way;
    QRectF Expected;
  } cases[] = {
      {"right", frame, Qt::RightEdge, {30, 99}, {100, 100, 180, 120}},
      {"left, and the right stays", frame, Qt::LeftEdge, {30, 0}, {130, 100, 120, 80}},
      {"a corner, and the opposite one stays",
       frame,
       Qt::LeftEdge | Qt::TopEdge,
       {-30, -5},
       {70, 80, 180, 120}},
      {"smaller by a corner", frame, Qt::RightEdge | Qt::BottomEdge, {-30, -50}, {100, 100, 75, 50}},
      {"not smaller than good quality", frame, Qt::BottomEdge, {0, -90}, {100, 100, 60, 40}},
      {"not larger than the photo", frame, Qt::BottomEdge, {0, 900}, {0, 0, 600, 400}},
      {"pushed in at the edge", {440, 290, 150, 100}, Qt::RightEdge, {60, 0}, {390, 260, 210, 140}},
      {"moved", frame, AllEdges, {-150, 20}, {0, 120, 150, 100}},
  };
  for (const auto& each : cases) {
    const QRectF pulled = PulledCropFrame(each.Old, each.Edges, each.Way, photo, least);
    EXPECT_LT(QLineF(pulled.topLeft(), each.Expected.topLeft()).length(), 1e-6) << each.Case;
    EXPECT_LT(QLineF(pulled.bottomRight(), each.Expected.bottomRight()).length(), 1e-6) << each.Case;
  }
  EXPECT_EQ(PulledCropFrame(frame, Qt::RightEdge, {9, 0}, photo, {900, 600}).size(), photo)
      << "a photo that is too small is shown as a whole";
  EXPECT_TRUE(IsCropFramePoor({99, 49}, {94.49, 47.24}));
  EXPECT_FALSE(IsCropFramePoor({100, 50}, {94.49, 47.24}));
}
