#include "ViewFixture.h"

namespace {

class Mouse : public ViewTest {};

TEST_F(Mouse, ClicksSelectAndTheRubberBandTakesWhatItTouches) {
  AddField({10, 10, 40, 30}, "A");
  AddField({50, 10, 80, 30}, "B");
  AddField({50, 50, 80, 70}, "C");
  Click({20, 20});
  EXPECT_EQ("A", SelectedNames());
  Click({60, 60});
  EXPECT_EQ("C", SelectedNames());
  Click({100, 80});
  EXPECT_EQ("", SelectedNames());
  Press({45, 5});
  MoveTo({90, 60});
  SaveShot(View, "view with a rubber band");
  Release({90, 60});
  EXPECT_EQ("B C", SelectedNames());
  Click({60, 60});
  EXPECT_EQ("B C", SelectedNames()) << "the body of a selected shape holds all of them";
}

TEST_F(Mouse, DragsMoveResizeAndTurn) {
  const struct {
    const char* What;
    QPointF From, To;
    TFloatRect Place;
    float Angle;
  } cases[] = {
      {"body", {40, 35}, {50, 45}, {30, 30, 80, 60}, 0},
      {"right bottom", {70, 50}, {80, 60}, {20, 20, 80, 60}, 0},
      {"left top", {20, 20}, {10, 15}, {10, 15, 70, 50}, 0},
      {"right side", {70, 30}, {60, 30}, {20, 20, 60, 50}, 0},
      {"top side", {50, 20}, {50, 30}, {20, 30, 70, 50}, 0},
      {"a hand that trembles", {40, 35}, {40.4, 35.4}, {20, 20, 70, 50}, 0},
  };
  for (const auto& [what, from, to, place, angle] : cases) {
    TdtpRectangleShape& field = AddField({20, 20, 70, 50});
    Click({40, 35});
    Drag(from, to);
    ExpectRect(place, field, what);
    EXPECT_EQ(angle, field.DocAngle()) << what;
    Document.GetCurrentPage()->ShapeClear();
  }
}

}  // namespace
