#include "ViewFixture.h"
#include "document/drawn/dtpFreehandShape.h"
#include "document/drawn/dtpLineShape.h"
#include "document/view/dtpCursors.h"
#include "platform/application/Application.h"
#include "platform/images/Png.h"
#include "support/Sanitizers.h"

#include <QMimeData>

namespace {

class Mouse : public ViewTest {
 protected:
  struct TPress {
    const char* What;
    QPointF Place;
    QString Taken;
    THitTestInfo Hit;
  };
  void ExpectTaken(const std::vector<TPress>& presses) const {
    for (const auto& [what, place, taken, hit] : presses) {
      TdtpShape* shape = nullptr;
      EXPECT_EQ(hit, View.GetHitTestInfoAt(Pixel(place), shape)) << what;
      EXPECT_EQ(taken, shape->GetName()) << what;
    }
  }
};

TEST_F(Mouse, ClicksSelectAndTheRubberBandTakesWhatItTouches) {
  AddField({10, 10, 40, 30}, "A");
  AddField({50, 10, 80, 30}, "B");
  AddField({50, 50, 80, 70}, "C");
  AddField({60, 35, 70, 45}, "hidden").SetVisible(false);
  Click({20, 20});
  EXPECT_EQ("A", SelectedNames());
  Click({60, 60});
  EXPECT_EQ("C", SelectedNames());
  Click({65, 40});
  EXPECT_EQ("", SelectedNames());
  Press({45, 5});
  MoveTo({90, 60});
  SaveShot(View, "view with a rubber band");
  int reports = 0;
  Document.OnSelectionChanged = [&] { ++reports; };
  Release({90, 60});
  EXPECT_EQ("B C", SelectedNames());
  EXPECT_EQ(1, reports);
  Click({60, 60});
  EXPECT_EQ("B C", SelectedNames()) << "the body of a selected shape holds all of them";
  View.MultiSelectMethod = msmCtrl;
  Click({60, 60}, Qt::ControlModifier);
  EXPECT_EQ("B", SelectedNames());
  Press({100, 80});
  EXPECT_EQ("", SelectedNames()) << "at once, when keys add to the selection";
}

TEST_F(Mouse, DragsMoveResizeAndTurn) {
  const struct {
    const char* What;
    QPointF From, To;
    TFloatRect Place;
  } cases[] = {
      {"body", {40, 35}, {50, 45}, {30, 30, 80, 60}},
      {"right bottom", {70, 50}, {80, 60}, {20, 20, 80, 60}},
      {"left top", {20, 20}, {10, 15}, {10, 15, 70, 50}},
      {"left bottom", {20, 50}, {30, 60}, {30, 20, 70, 60}},
      {"right side", {70, 30}, {60, 30}, {20, 20, 60, 50}},
      {"top side", {50, 20}, {50, 30}, {20, 30, 70, 50}},
      {"too small to be caught again", {70, 50}, {22, 22}, {20, 20, 30, 30}},
      {"a hand that trembles", {40, 35}, {40.4, 35.4}, {20, 20, 70, 50}},
  };
  for (const auto& [what, from, to, place] : cases) {
    TdtpRectangleShape& field = AddField({20, 20, 70, 50});
    Click({40, 35});
    Drag(from, to);
    ExpectRect(place, field, what);
    Document.GetCurrentPage()->ShapeClear();
  }

  TdtpRectangleShape& field = AddField({30, 20, 80, 60});
  Click({40, 35});
  Document.SetStepAngle(15);
  Press({81.5, 40});
  for (double y = 39.8; y > 26; y -= 0.2) MoveTo({78, y});  // a slow hand
  EXPECT_EQ(30, field.DocAngle());
  SaveShot(View, "view while turning");
  MoveTo({55, 12});
  Release({55, 12});
  EXPECT_EQ(90, field.DocAngle());
  EXPECT_NEAR(55, (field.Left() + field.Right()) / 2, 0.01) << "about its middle";
}

TEST_F(Mouse, TheEndsOfALineGoTheirOwnWay) {
  auto line = std::make_unique<TdtpLineShape>();
  line->AcceptInsertBorder({20, 20, 60, 40});
  auto& added = static_cast<TdtpLineShape&>(*line);
  Document.ShapeAdd(std::move(line));
  Click({40, 30});
  Drag({60, 40}, {30, 70});
  EXPECT_NEAR(30, added.GetPoints(1).X, 0.01);
  EXPECT_NEAR(70, added.GetPoints(1).Y, 0.01);
  EXPECT_NEAR(20, added.GetPoints(0).Y, 0.01);
  Press({20, 20});
  MoveTo({90, 80});
  QTest::keyClick(&View, Qt::Key_Escape);
  EXPECT_NEAR(20, added.GetPoints(0).X, 0.01);
  EXPECT_NEAR(70, added.GetPoints(1).Y, 0.01);
  Release({90, 80});
}

TEST_F(Mouse, PullingATitleChangesItsFont) {
  auto& title = Add<TdtpPolygonText>(Document, {30, 20, 60, 30}, "TEXT");
  title.SetAlignment(taCenter);
  title.SetFontHeight(10);
  title.SetText("Toskana");
  const TFloatRect before = title.DocRect();
  Click({(before.Left + before.Right) / 2, (before.Top + before.Bottom) / 2});
  Press({before.Right, before.Bottom});
  for (int i = 1; i <= 10; ++i) MoveTo({before.Right + i, before.Bottom + i});
  const float larger = title.GetFontHeight();
  EXPECT_NEAR(10 * (before.Height() + 10) / before.Height(), larger, 0.3);
  EXPECT_NEAR(before.Left, title.DocLeft(), 0.01) << "the other side stays";
  QTest::keyClick(&View, Qt::Key_Escape);
  EXPECT_NEAR(10, title.GetFontHeight(), 0.01);
  ExpectRect(before, title, "as it was", 0.05);
  Release({before.Right, before.Bottom});
}

TEST_F(Mouse, PullingATextBoxBreaksItsLinesAnew) {
  auto& memo = Add<TdtpPolygonMemo>(Document, {20, 20, 100, 30}, "MEMO");
  memo.SetWordWrap(true);
  memo.SetFontHeight(8);
  memo.SetText("Ein Sommer am Meer");
  memo.SetDocWidth(80);
  const float line = memo.DocHeight();
  Click({30, 22});
  Drag({100, 20 + line}, {65, 60});
  EXPECT_EQ(2U, memo.Spans().size());
  EXPECT_NEAR(2 * line, memo.DocHeight(), 0.1);
  EXPECT_NEAR(65, memo.DocRight(), 0.1);
  Drag({20, 20 + line}, {10, 20 + line});
  ExpectRect({10, 20, 65, 20 + memo.DocHeight()}, memo, "by its left side", 0.1);
  Drag({40, 20}, {40, 30});
  EXPECT_NEAR(30, memo.DocTop(), 0.1) << "its height is that of the lines, so the upper side moves it";
}

TEST_F(Mouse, SeveralTextsAreDraggedByAnyOfThem) {
  AddField({0, 0, 120, 90}, "BACKGROUND").SetAllowMove(false);
  const auto addText = [this](float top) -> TdtpShape& {
    auto& text = Add<TdtpPolygonMemo>(Document, {20, top, 60, top + 10}, "MEMO");
    text.SetFontHeight(4);
    text.SetText("Sommer");
    return text;
  };
  TdtpShape &first = addText(20), &second = addText(40);
  Drag({-1, -1}, {70, 60});
  EXPECT_EQ("BACKGROUND MEMO MEMO", SelectedNames());
  Drag({25, 40}, {35, 45});
  EXPECT_EQ("MEMO MEMO", SelectedNames());
  for (const TdtpShape* text : {&first, &second}) {
    EXPECT_NEAR(30, text->DocLeft(), 0.01);
    EXPECT_NEAR(text == &first ? 25 : 45, text->DocTop(), 0.01);
  }
  Click({32, second.DocBottom()});
  EXPECT_EQ("MEMO MEMO", SelectedNames()) << "the edge is the text";
  Drag({80, 70}, {90, 75});
  ExpectRect({0, 0, 120, 90}, *Document.GetShapes(0), "held by itself");
}

TEST_F(Mouse, TheCursorOverATextTellsWhatItsEdgesDo) {
  auto& text = Add<TdtpPolygonText>(Document, {30, 40, 90, 50}, "TEXT");
  text.SetText("Ein Sommer am Meer");
  text.SetSelected(true);
  for (const float angle : {0.0F, 90.0F}) {
    text.SetDocAngle(angle);
    const auto cursorAt = [&](float x, float y) {
      const QPointF place = text.ShapeToScreen({x * text.DocWidth(), y * text.DocHeight()});
      Send(QEvent::MouseMove, place.toPoint(), Qt::NoButton, Qt::NoButton, {});
      return View.viewport()->cursor().shape();
    };
    EXPECT_EQ(Qt::PointingHandCursor, cursorAt(0.3F, 0)) << angle;
    EXPECT_EQ(angle == 0 ? Qt::SizeHorCursor : Qt::SizeVerCursor, cursorAt(0, 0)) << angle;
  }
}

TEST_F(Mouse, WhatTheProgramPlacesDoesNotAskTheMouse) {
  TdtpRectangleShape& field = AddField({20, 20, 70, 50});
  Click({40, 35});
  Drag({70, 50}, {80, 60});
  Hover({80, 60});
  field.AcceptDocBounds(10, 10, 30, 25);
  ExpectRect({10, 10, 40, 35}, field);
  Document.Group();
  ExpectRect({10, 10, 40, 35}, *Document.GetShapes(0), "the group around it");
}

TEST_F(Mouse, ADragIsSavedAndReportedOnceWhenItEnds) {
  TdtpRectangleShape& field = AddField({20, 20, 70, 50});
  AddField({20, 60, 70, 80}, "other").SetAllowMove(false);
  Document.SetModified(false);
  QString reports;
  Document.OnShapeChanged = [&](TdtpShape* shape) { reports += shape->GetName() + " "; };
  Press({40, 35});
  MoveTo({50, 45});
  EXPECT_EQ("", reports);
  MoveTo({52, 45});
  Release({52, 45});
  EXPECT_EQ("IMAGE ", reports);
  EXPECT_TRUE(Document.GetCurrentPage()->Modified());

  Drag({40, 70}, {50, 75});
  ExpectRect({20, 60, 70, 80}, *Document.GetShapes(1), "must not be moved");

  Press({50, 45});
  MoveTo({70, 60});
  QTest::keyClick(&View, Qt::Key_Escape);
  ExpectRect({32, 30, 82, 60}, field, "back where it was");
  MoveTo({80, 70});
  Release({80, 70});
  ExpectRect({32, 30, 82, 60}, field, "the drag is over");
}

TEST_F(Mouse, WhoseReleaseWasTakenByAnotherWindowEndsWithTheNextMovement) {
  TdtpRectangleShape& field = AddField({20, 20, 70, 50});
  int reports = 0;
  Document.OnShapeChanged = [&](TdtpShape*) { ++reports; };
  Press({40, 35});
  MoveTo({50, 45});
  Hover({100, 80});
  Hover({90, 80});
  ExpectRect({30, 30, 80, 60}, field, "where it was seen last");
  EXPECT_EQ(1, reports);
  Press({10, 10});
  MoveTo({40, 40});
  Hover({100, 80});
  EXPECT_EQ("IMAGE", SelectedNames()) << "by the rubber band";
  EXPECT_EQ(vsNone, Document.Interaction.State);
  Press({40, 45});
  MoveTo({50, 55});
  QEvent activate(QEvent::WindowActivate);
  QCoreApplication::sendEvent(&View, &activate);
  EXPECT_FALSE(Document.IsDragging()) << "the other window has closed, and the mouse rests";
  ExpectRect({40, 40, 90, 70}, field);
}

TEST_F(Mouse, ATextThatIsNoLongerEditedDoesNotHangOnTheMouse) {
  auto& text = Add<TdtpPolygonMemo>(Document, {20, 20, 90, 50}, "MEMO");
  text.SetText("Ein Sommer am Meer");
  const TFloatRect place = text.DocRect();
  DoubleClick({30, 23});
  Press({30, 23});
  MoveTo({40, 23});
  QTest::keyClick(&View, Qt::Key_Tab);
  MoveTo({60, 40});
  Release({60, 40});
  ExpectRect(place, text);
}

TEST_F(Mouse, ShapesLeaveTheWindowOnlyWhereSomeoneTakesThem) {
  TdtpRectangleShape& field = AddField({20, 20, 70, 50});
  Drag({40, 35}, {-10, 35});
  ExpectRect({-30, 20, 20, 50}, field, "it stays on its page");
  int asked = 0;
  View.DragSource = [&]() -> QMimeData* {
    ++asked;
    return nullptr;
  };
  Press({10, 35});
  MoveTo({5, 40});
  MoveTo({-10, 40});
  EXPECT_EQ(1, asked);
  ExpectRect({-30, 20, 20, 50}, field, "back where it was");
  MoveTo({10, 70});
  Release({10, 70});
  ExpectRect({-30, 20, 20, 50}, field, "the drag is over");
}

TEST_F(Mouse, WhatIsDraggedOutOfSightGoesBack) {
  const TFloatRect place{40, 20, 80, 40};
  const struct {
    const char* What;
    QPointF From, To;
    bool IsText, GoesBack;
  } cases[] = {
      {"below the window", {50, 30}, {50, 110}, false, true},
      {"a text by its upper edge", {50, 20}, {50, 110}, true, true},
      {"beside the page, in sight", {50, 30}, {135, 30}, false, false},
      {"a part is still on the page", {45, 30}, {-3, 30}, false, false},
  };
  for (const auto& [what, from, to, isText, goesBack] : cases) {
    if (isText)
      Add<TdtpPolygonMemo>(Document, place, "MEMO").SetText("Sommer");
    else
      AddField(place);
    TdtpShape& shape = *Document.GetShapes(0);
    const TFloatRect before = shape.DocRect();
    shape.SetSelected(true);
    Drag(from, to);
    EXPECT_EQ(goesBack, shape.DocRect() == before) << what;
    EXPECT_EQ(vsNone, Document.Interaction.State);
    Document.GetCurrentPage()->ShapeClear();
  }
}

TEST_F(Mouse, WhatIsHeldComesToTheGrid) {
  Document.SetSnapToGrid(true);  // of 5 mm
  const struct {
    const char* What;
    QPointF From, To;
    Qt::KeyboardModifiers Keys;
    TFloatRect Place;
  } cases[] = {
      {"the corner, wherever the body is pressed", {41, 33}, {53.4, 44}, {}, {35, 30, 85, 60}},
      {"the right side", {72, 30}, {83, 30}, {}, {22, 22, 85, 52}},
      {"not with Alt", {41, 33}, {51, 34}, Qt::AltModifier, {32, 23, 82, 53}},
  };
  for (const auto& [what, from, to, keys, place] : cases) {
    TdtpRectangleShape& field = AddField({22, 22, 72, 52});
    Click({40, 35});
    Drag(from, to, keys);
    ExpectRect(place, field, what);
    Document.GetCurrentPage()->ShapeClear();
  }
}

TEST_F(Mouse, MovedShapesCatchAtOthers) {
  View.AlignLine = true;
  AddField({10, 10, 40, 30});
  TdtpRectangleShape& field = AddField({60, 40, 90, 60});
  const auto isLineShown = [this](size_t line) { return Document.GetCurrentPage()->LineArray[line].Visible; };
  Press({70, 50});
  MoveTo({72, 30});
  MoveTo({72, 20.2});
  EXPECT_EQ(10, field.DocTop());
  EXPECT_TRUE(isLineShown(0));
  SaveShot(View, "view with align lines");
  MoveTo({72, 21});
  EXPECT_NEAR(10.8, field.DocTop(), 0.01);
  EXPECT_FALSE(isLineShown(0));
  MoveTo({72, 20.2});
  Release({72, 20.2});
  EXPECT_EQ(10, field.DocTop());
  EXPECT_FALSE(isLineShown(0));

  field.SetName("IMAGE1");
  field.SetDocTop(40);
  Document.GetShapes(0)->SetName("IMAGE1");
  Drag({70, 50}, {72, 20.2});
  EXPECT_NEAR(10.2, field.DocTop(), 0.01) << "only some are looked at";
}

TEST_F(Mouse, SeveralShapesCatchTogetherWhenTheyAreDropped) {
  View.AlignLine = true;
  AddField({10, 10, 40, 30});
  TdtpRectangleShape &other = AddField({95, 50, 110, 70}), &focused = AddField({60, 40, 90, 60});
  other.SetSelected(true);
  focused.SetSelected(true);
  Document.SetFocusedShape(&focused);
  Drag({70, 50}, {72, 20.2});
  ExpectRect({62, 10, 92, 30}, focused);
  ExpectRect({97, 20, 112, 40}, other);
}

// Photos. ---------------------------------------------------------------------------------------------------

TEST_F(Mouse, TheHandleInTheMiddleMovesThePhotoAndTheWheelZoomsIt) {
  TdtpCropBitmap& photo = AddPhoto({20, 20, 60, 60});
  const TCropRect start = photo.CropRect();
  EXPECT_EQ((TCropRect{100, 0, 500, 400}), start);
  Click({30, 30});
  Hover({40, 40});
  SaveShot(View, "view with a photo");
  Drag({40, 40}, {45, 40});
  EXPECT_EQ((TCropRect{50, 0, 450, 400}), photo.CropRect());
  ExpectRect({20, 20, 60, 60}, photo);
  Hover({40, 40});
  QWheelEvent wheel(Pixel({40, 40}), View.mapToGlobal(Pixel({40, 40})), {}, {0, -120}, {}, {},
                    Qt::NoScrollPhase, false);
  QCoreApplication::sendEvent(View.viewport(), &wheel);
  EXPECT_NEAR(364, photo.CropRect().Width(), 1);
  Press({40, 40});
  MoveTo({30, 40});
  QTest::keyClick(&View, Qt::Key_Escape);
  EXPECT_NEAR(364, photo.CropRect().Width(), 1);
  EXPECT_NEAR(68, photo.CropRect().Left, 1) << "back where it was";
  Release({30, 40});
}

TEST_F(Mouse, ASmallPhotoIsMovedByItsMiddle) {
  TdtpCropBitmap& photo = AddPhoto({20, 20, 31, 31});
  photo.SetSelected(true);
  Drag({25.5, 25.5}, {45.5, 35.5});
  ExpectRect({40, 30, 51, 41}, photo);
  Document.SetScreenDpm(15);
  Document.AdjustSizeToPage();
  const int left = photo.CropRect().Left;
  Drag({45.5, 35.5}, {47.5, 35.5});
  ExpectRect({40, 30, 51, 41}, photo, "larger on the screen it has a handle for its photo again");
  EXPECT_LT(photo.CropRect().Left, left);
}

TEST_F(Mouse, ASmallMarkedShapeIsHeldWhereItShowsNothingButNotThroughOthers) {
  TdtpCropBitmap& photo = AddPhoto({10, 10, 110, 80});
  TdtpRectangleShape& ribbon = AddField({30, 30, 80, 36}, "ribbon");
  ribbon.SetFillColor({});
  ribbon.SetDocAngle(10);
  AddField({52, 20, 62, 36}, "heart");
  for (const QPointF way : {QPointF(3, 4), QPointF(-3, -4)}) {
    const TFloatPoint before{ribbon.DocLeft(), ribbon.DocTop()};
    Document.ClearSelection();
    ribbon.SetSelected(true);
    const QPointF middle = ribbon.ShapeToParent({10, 3});
    Drag(middle, middle + way);
    EXPECT_NEAR(before.X + way.x(), ribbon.DocLeft(), 0.01);
    ExpectRect({10, 10, 110, 80}, photo);
  }
  Click(ribbon.ShapeToParent({26, 3}));
  EXPECT_EQ("heart", SelectedNames());
}

TEST_F(Mouse, APhotoInAGroupKeepsTheCropThatItHasNow) {
  TdtpCropBitmap& photo = AddPhoto({20, 20, 60, 60});
  TdtpRectangleShape& field = AddField({60, 20, 100, 60});
  Click({30, 30});
  Drag({40, 40}, {45, 40});
  const TCropRect moved = photo.CropRect();
  field.SetSelected(true);
  Document.Group();
  Click({80, 40});
  Drag({100, 60}, {80, 50});
  ExpectRect({20, 20, 80, 50}, *Document.GetShapes(0));
  EXPECT_EQ(moved, photo.CropRect()) << "a corner";

  Document.GetShapes(0)->SetPreserveAspect(false);
  Press({80, 35});
  MoveTo({60, 35});
  MoveTo({50, 35});
  EXPECT_EQ((TCropRect{150, 0, 350, 400}), photo.CropRect()) << "a side, around the same middle";
  QTest::keyClick(&View, Qt::Key_Escape);
  EXPECT_EQ(moved, photo.CropRect());
}

TEST_F(Mouse, ASideThatItCrossedOnItsWayOutIsForgotten) {
  AddPhoto({20, 20, 60, 60});
  Click({30, 30});
  Hover({60, 30});
  EXPECT_EQ(THitTestInfo::htRight, Document.HitInfo());
  QEvent leave(QEvent::Leave);
  QCoreApplication::sendEvent(View.viewport(), &leave);
  EXPECT_EQ(THitTestInfo::htNone, Document.HitInfo());
}

TEST_F(Mouse, TheHostMayBringThePicturesOfTheCropHandle) {
  AddPhoto({20, 20, 60, 60});
  // As fine as for a screen of double density, and as large on the screen as any.
  const auto picture = [](Qt::GlobalColor color) {
    QImage image(40, 40, QImage::Format_RGB32);
    image.fill(color);
    image.setDevicePixelRatio(2);
    return image;
  };
  View.SetCropHandlePictures(picture(Qt::red), picture(Qt::green));
  const auto middle = [this] { return View.viewport()->grab().toImage().pixel(Pixel({40, 40})); };
  Click({30, 30});
  Hover({40, 40});
  EXPECT_EQ(0xFF00FF00, middle());
  Hover({30, 30});
  EXPECT_EQ(0xFFFF0000, middle());
  const QImage shown = View.viewport()->grab().toImage();
  for (const int way : {8, 12})
    EXPECT_EQ(shown.pixel(Pixel({40, 40}) + QPoint(way, way)) == 0xFFFF0000, way < 10) << way;
  View.SetCropHandlePictures({}, {});
  EXPECT_FALSE(Document.CropHandlePicture()->isNull());
}

TEST_F(Mouse, PhotosDroppedOnOtherBoxesAreToSwap) {
  AddPhoto({10, 10, 40, 40}, "A");
  AddPhoto({60, 10, 90, 40}, "B");
  AddField({60, 50, 90, 80}, "field");
  const struct {
    const char* What;
    QPointF Grip, To;
    Qt::KeyboardModifiers Keys;
    QString Swaps;
  } cases[] = {
      {"by the handle", {25, 25}, {75, 25}, {}, "A B "},
      {"with Ctrl", {12, 35}, {75, 25}, Qt::ControlModifier, "A B "},
      {"no other photo there", {12, 35}, {75, 65}, Qt::ControlModifier, ""},
      {"on itself", {12, 35}, {15, 39}, Qt::ControlModifier, ""},
  };
  for (const auto& [what, grip, to, keys, expected] : cases) {
    QString swaps;
    View.OnShapeExchange = [&](TdtpShape& source, TdtpShape& target) {
      swaps += source.GetName() + " " + target.GetName() + " ";
    };
    Click({12, 35});
    Drag(grip, to, keys);
    EXPECT_EQ(expected, swaps) << what;
    ExpectRect({10, 10, 40, 40}, *Document.GetShapes(0), what);
  }
}

TEST_F(Mouse, ABackgroundKeepsItsPhotoAndStopsNoOther) {
  TdtpCropBitmap& ground = AddPhoto({0, 0, 120, 60}, "BACKGROUNDLEFT");
  TdtpCropBitmap& photo = AddPhoto({20, 10, 40, 50});
  AddPhoto({90, 10, 110, 50}).SetTag(20000);  // a picture of the shop
  int swaps = 0;
  View.OnShapeExchange = [&](TdtpShape&, TdtpShape&) { ++swaps; };
  Click({25, 15});
  Press({30, 30});
  for (const double x : {35, 41, 45}) MoveTo({x, 30});
  EXPECT_EQ(Qt::PointingHandCursor, View.viewport()->cursor().shape());
  EXPECT_EQ(50, photo.CropRect().Left) << "it follows the mouse out of its box";
  Release({45, 30});
  EXPECT_EQ(50, photo.CropRect().Left);
  Drag({30, 30}, {95, 30});
  Drag({25, 15}, {60, 15}, Qt::ControlModifier);
  ExpectRect({20, 10, 40, 50}, photo);

  Click({5, 5});
  const int top = ground.CropRect().Top;
  Drag({60, 30}, {35, 25});
  EXPECT_GT(ground.CropRect().Top, top);
  EXPECT_EQ(0, swaps);
}

TEST_F(Mouse, ThePhotoInAWreathIsReachedThroughIt) {
  TdtpCropBitmap& photo = AddPhoto({20, 20, 60, 60});
  TBitmap32 ring(50, 50, TColor32{0xFF508050});
  for (int y = 10; y < 40; ++y)
    for (int x = 10; x < 40; ++x) ring.SetPixel(x, y, {});
  WriteFileSafely(File("wreath.png"), EncodePng(ring));
  auto& wreath = Add<TdtpBitmapShape>(Document, {15, 15, 65, 65}, "CLIPART");
  wreath.Image().LoadFromFile(File("wreath.png"));
  wreath.SetDocRect({15, 15, 65, 65});
  const auto taken = [this](QPointF place) {
    Document.ClearSelection();
    Click(place);
    return SelectedNames();
  };
  EXPECT_EQ("IMAGE", taken({40, 40}));
  EXPECT_EQ("CLIPART", taken({20, 40})) << "a leaf";
  EXPECT_EQ("CLIPART", taken({25.8, 40})) << "beside a leaf";
  EXPECT_EQ("IMAGE", taken({27, 40}));
  int opened = 0;
  photo.SetAllowEdit(false);
  photo.OnDblClick = [&](TdtpShape&) { ++opened; };
  DoubleClick({35, 30});
  EXPECT_EQ(1, opened);

  Document.ClearSelection();
  wreath.SetSelected(true);
  Drag({40, 30}, {41, 32});
  ExpectRect({16, 17, 66, 67}, wreath, "one that is marked is held anywhere");
  photo.SetName("BACKGROUND");
  EXPECT_EQ("CLIPART", taken({40, 40}));
  photo.SetName("IMAGE");
  auto& words = Add<TdtpPolygonMemo>(Document, {30, 35, 50, 45}, "words");
  words.SetText("Oma");
  Document.ShapeExchange(1, 2);
  EXPECT_EQ("words", taken({35, 40})) << "they lie between them";
  DoubleClick({35, 40});
  EXPECT_TRUE(words.IsEditing());
}

TEST_F(Mouse, WhatShowsBesideAMarkedPhotoIsTakenBeforeItsSides) {
  const auto addWords = [this](const QString& name, float height, const TFloatRect& place) -> TdtpShape& {
    auto& text = Add<TdtpPolygonMemo>(Document, place, name);
    text.SetFontHeight(height);
    text.SetWordWrap(true);
    text.SetText("Oma");
    text.SetDocBounds(place.Left, place.Top, place.Width(), text.DocHeight());
    return text;
  };
  AddPhoto({0, 0, 120, 90}, "large");
  for (const float top : {20.0F, 35.0F}) AddPhoto({2, top, 20, top + 15}).SetSelected(true);
  Document.Group();
  Document.ClearSelection();
  AddPhoto({20, 20, 60, 50}, "marked").SetSelected(true);
  AddPhoto({60, 20, 100, 50}, "right");
  static_cast<TdtpPolygonMemo&>(addWords("on the right", 3, {60, 25, 100, 30})).SetAlignment(taRightJustify);
  AddField({55, 45, 65, 55}, "heart");
  addWords("caption", 3, {30, 50, 50, 55});
  TdtpShape& title = addWords("title", 12, {20, 0, 60, 20});
  title.SetDocTop(20 - title.DocHeight());
  ExpectTaken({
      {"words below it", {30.5, 51}, "caption", THitTestInfo::htShape},
      {"a heart on its corner", {57, 48.5}, "heart", THitTestInfo::htShape},
      {"but its handle comes first", {60, 50}, "marked", THitTestInfo::htRB},
      {"a photo that touches it", {61, 40}, "marked", THitTestInfo::htRight},
      {"between the words on that photo", {61, 27}, "marked", THitTestInfo::htRight},
      {"photos in a group", {19, 30}, "marked", THitTestInfo::htLeft},
      {"the photo on which it stands", {52, 51}, "marked", THitTestInfo::htBottom},
      {"large letters further away", {24, 18.9}, "marked", THitTestInfo::htTop},
      {"these letters", {24, 14}, "title", THitTestInfo::htShape},
  });
  SaveShot(View, "view with a marked photo among others");
}

TEST_F(Mouse, WordsAcrossTheEdgeOfAMarkedPhotoAreTakenInEachRow) {
  TdtpShape& photo = AddPhoto({20, 20, 100, 80}, "photo");
  photo.SetSelected(true);
  auto& words = Add<TdtpPolygonMemo>(Document, {30, 18, 90, 22}, "words");
  words.SetFontHeight(4);
  words.SetText("Oma");
  words.SetDocTop(20 - words.DocHeight() / 2);
  const QPoint edge = Pixel({30, 20});
  for (int x = 2; x < 15; ++x)
    for (int y = -3; y <= 3; ++y) {
      TdtpShape* taken = nullptr;
      View.GetHitTestInfoAt(edge + QPoint(x, y), taken);
      EXPECT_EQ(&words, taken) << x << " " << y;
    }
}

TEST_F(Mouse, TheFrameOfAMarkedPhotoIsHeldAlsoWhereATwigIsNear) {
  TdtpShape& photo = AddPhoto({20, 20, 60, 50}, "photo");
  photo.SetSelected(true);
  const QRect box = photo.BoundsRect();
  const float gap = 3 / Document.ScreenDpm();
  for (const TFloatRect& twig : {TFloatRect{20, 10, 60, 20 - gap},
                                 {20, 50 + gap, 60, 60},
                                 {10, 20, 20 - gap, 50},
                                 {60 + gap, 20, 70, 50}})
    AddField(twig, "twig");
  const struct {
    QPoint Place;
    THitTestInfo Hit;
  } sides[] = {{{box.center().x() + 20, Pixel({0, 20}).y()}, THitTestInfo::htTop},
               {{box.center().x() + 20, Pixel({0, 50}).y()}, THitTestInfo::htBottom},
               {{Pixel({20, 0}).x(), box.center().y() + 20}, THitTestInfo::htLeft},
               {{Pixel({60, 0}).x(), box.center().y() + 20}, THitTestInfo::htRight}};
  for (const auto& [place, hit] : sides) {
    TdtpShape* taken = nullptr;
    EXPECT_EQ(hit, View.GetHitTestInfoAt(place, taken));
    EXPECT_EQ(&photo, taken);
  }
}

/// The lines of a caption stand below its small photo, and its box reaches over the photos beside it.
TEST_F(Mouse, TheSidesOfAMarkedTextWidenItAlsoOverAPhoto) {
  const auto addText = [this](const QString& words, const TFloatRect& place) -> TdtpShape& {
    auto& text = Add<TdtpPolygonMemo>(Document, place, words.left(3));
    text.SetFontHeight(5);
    text.SetWordWrap(true);
    text.SetAlignment(taCenter);
    text.SetText(words);
    text.SetDocBounds(place.Left, place.Top, place.Width(), text.DocHeight());
    return text;
  };
  const TdtpShape &left = AddPhoto({0, 0, 45, 90}, "left"), &right = AddPhoto({75, 0, 120, 90}, "right");
  AddPhoto({50, 5, 70, 30}, "small");
  TdtpShape& caption = addText("Oma\nOpa\nIda\nEva", {30, 35, 90, 60});
  addText("Tom\nTim\nTom\nTim", {75, 35, 120, 60});
  AddField({28, 45, 32, 49}, "heart");
  caption.SetSelected(true);
  ExpectTaken({
      {"a photo", {30, 41}, "Oma", THitTestInfo::htLeft},
      {"just beside the box", {28.8, 41}, "Oma", THitTestInfo::htLeft},
      {"the empty box of that photo's caption", {90, 44}, "Oma", THitTestInfo::htRight},
      {"a heart", {30, 47}, "heart", THitTestInfo::htShape},
      {"a photo at its upper edge, which does not widen it", {37, 35}, "left", THitTestInfo::htShape},
  });
  SaveShot(View, "view with a marked caption between photos");
  const float top = caption.DocTop();
  Drag({30, 41}, {40, 41});
  Drag({90, 41}, {80, 41});
  ExpectRect({40, top, 80, caption.DocBottom()}, caption);
  ExpectRect({0, 0, 45, 90}, left);
  ExpectRect({75, 0, 120, 90}, right);
}

TEST_F(Mouse, WhatAMarkedPhotoHidesIsNotTakenBesideItsEdge) {
  auto& words = Add<TdtpPolygonMemo>(Document, {30, 44, 50, 50}, "hidden");
  words.SetFontHeight(4);
  words.SetText("ggg");
  words.SetDocTop(50 - words.DocHeight());
  TdtpShape& photo = AddPhoto({20, 20, 60, 50}, "photo");
  photo.SetSelected(true);
  for (int x = 2; x < 15; ++x) {
    TdtpShape* taken = nullptr;
    EXPECT_EQ(THitTestInfo::htBottom, View.GetHitTestInfoAt(Pixel({30, 50}) + QPoint(x, 2), taken));
    EXPECT_EQ(&photo, taken);
  }
}

/// Two names in one week of a calendar, in boxes as wide as the week, and a photo whose caption reaches over
/// the next.
class Names : public ViewTest {
 protected:
  Names() {
    AddPhoto({30, 0, 120, 90}, "hidden");
    AddPhoto({30, 0, 120, 90}, "BACKGROUNDRIGHT");
    AddPhoto({10, 40, 50, 80}, "left");
    AddPhoto({60, 40, 110, 80}, "right");
    TBitmap32 red(20, 20, TColor32{0xFFC02030});
    WriteFileSafely(File("heart.png"), EncodePng(red));
    auto& heart = Add<TdtpBitmapShape>(Document, {56, 18, 64, 26}, "heart");
    heart.Image().LoadFromFile(File("heart.png"));
    heart.SetDocRect({56, 18, 64, 26});
    heart.SetMasterAlpha(40);
    AddText("Meer", {12, 60, 108, 70}, taLeftJustify);
    AddText("Oma", {14, 20, 114, 28}, taLeftJustify);
    AddText("Opa", {10, 20, 110, 28}, taRightJustify);
  }

  TdtpPolygonMemo& AddText(const QString& words, const TFloatRect& place, TAlignment alignment) {
    auto& text = Add<TdtpPolygonMemo>(Document, place, words);
    text.SetWordWrap(true);
    text.SetFontHeight(3);
    text.SetAlignment(alignment);
    text.SetText(words);
    text.SetDocBounds(place.Left, place.Top, place.Width(), text.DocHeight());
    return text;
  }
  TdtpShape& Find(const QString& name) {
    for (int i = 0;; ++i)
      if (Document.GetShapes(i)->GetName() == name) return *Document.GetShapes(i);
  }
};

TEST_F(Names, AreTakenWhereTheyStand) {
  const struct {
    const char* What;
    QPointF Place;
    QString Taken;
  } cases[] = {
      {"letters below another box", {15.5, 22}, "Oma"},
      {"letters of the front box", {108.5, 22}, "Opa"},
      {"a pale heart between them", {60, 22}, "heart"},
      {"neither shows anything, though a name is near", {22.6, 22}, "Opa"},
      {"a photo below the words of its caption", {45, 62}, "Meer"},
      {"the photo beside it", {80, 62}, "right"},
  };
  for (const char* marked : {"heart", "Oma", "Opa", "Meer"})
    for (const auto& [what, place, taken] : cases) {
      Document.ClearSelection();
      Find(marked).SetSelected(true);
      Click(place);
      const bool isHeld = taken == "Opa" && marked == QString("Oma") && place.x() < 40;
      EXPECT_EQ(isHeld ? "Oma" : taken, SelectedNames()) << what << ", marked: " << marked;
    }
}

TEST_F(Names, AreOpenedByWhoPointsALittleBelowTheirBox) {
  TdtpShape& eva = AddText("Eva", {14, 30, 114, 34}, taLeftJustify);
  AddText("Tom", {10, 31.5, 110, 35.5}, taRightJustify);
  TdtpShape* opened = nullptr;
  View.GetHitTestInfoDblClickAt({Pixel({15.5, 30}).x(), eva.BoundsRect().bottom() + 1}, opened);
  EXPECT_EQ(&eva, opened);
}

TEST_F(Names, InAGroupOnAPhotoAreHeldBetweenTheirLines) {
  AddPhoto({0, 0, 120, 90}, "photo");
  for (const float top : {20.0F, 34.0F})
    AddText("Ida", {20, top, 60, top + 4}, taLeftJustify).SetSelected(true);
  Document.Group();
  Document.GetSelection(0)->SetName("group");
  Document.ClearSelection();
  Click({40, 29});
  EXPECT_EQ("group", SelectedNames());
}

TEST_F(Names, ThatAreMarkedAreHeldByTheirBoxesOnTheirPhotoAlone) {
  AddPhoto({0, 0, 120, 50}, "photo");
  TdtpShape& eva = AddText("Eva", {20, 30, 80, 34}, taLeftJustify);
  AddText("Tom", {20, 30, 80, 34}, taRightJustify);
  TdtpShape& below = AddText("Ida", {20, 49.65F, 80, 54}, taLeftJustify);
  TdtpShape* taken = nullptr;
  View.GetHitTestInfoAt(Pixel({20.8, 50}) - QPoint(0, 2), taken);
  EXPECT_EQ("photo", taken->GetName()) << "the letters that were missed stand below it";
  below.SetSelected(true);
  View.GetHitTestInfoAt(Pixel({50, 50}) - QPoint(0, 2), taken);
  EXPECT_EQ("photo", taken->GetName()) << "the marked box lies below it, too";
  Document.ClearSelection();
  eva.SetSelected(true);
  View.GetHitTestInfoAt(Pixel({50, 32}), taken);
  EXPECT_EQ(&eva, taken) << "another box lies in front";
  View.GetHitTestInfoAt({Pixel({50, 32}).x(), eva.BoundsRect().top() - 3}, taken);
  EXPECT_EQ(&eva, taken) << "its edge is held also from outside";
}

/// As on the spine of a cover, where photos are dropped, too.
TEST_F(Names, ThatAreTurnedLeaveThePhotoBesideThemFree) {
  AddPhoto({0, 0, 120, 90}, "photo");
  TdtpShape& title = AddText("Ida", {20, 40, 100, 44}, taLeftJustify);
  title.SetDocAngle(90);
  title.SetDocCenter(60, 45);
  const QPointF middle(60, 45);
  Click(middle);
  EXPECT_EQ("photo", SelectedNames());
  Document.ClearSelection();
  title.SetSelected(true);
  Click(middle);
  EXPECT_EQ("Ida", SelectedNames()) << "a marked one is held by its middle";
}

TEST_F(Names, BesideAMarkedOneAreOpenedByTheirBoxes) {
  TdtpShape& eva = AddText("Eva", {10, 30, 110, 34}, taLeftJustify);
  TdtpShape& tom = AddText("Tom", {10, eva.DocBottom(), 110, 39}, taLeftJustify);
  eva.SetSelected(true);
  DoubleClick({60, eva.DocBottom() + 0.6});
  EXPECT_TRUE(tom.IsEditing());
}

TEST_F(Names, AreCorrectedOneAfterTheOther) {
  Click({15.5, 22});
  DoubleClick({30, 22});  // beside the name that is marked
  ASSERT_EQ(&Find("Oma"), Document.Interaction.EditedShape);
  QTest::keyClicks(&View, "Omi");
  for (const QPointF place : {QPointF(40, 22), QPointF(60, 22)}) {
    Click(place);
    EXPECT_TRUE(Find("Oma").IsEditing()) << "the box belongs to the caret";
  }
  TdtpShape* below = nullptr;
  View.GetHitTestInfoAt(Pixel({108.5, 22}), below);
  EXPECT_EQ(&Find("Oma"), below) << "and to its menu";
  DoubleClick({108.5, 22});
  ASSERT_EQ(&Find("Opa"), Document.Interaction.EditedShape);
  EXPECT_EQ("Opa", SelectedNames());
  QTest::keyClicks(&View, "Opi");
  Document.DoEditClose(true);
  for (const auto& [name, words] : {std::pair("Oma", "Omi"), std::pair("Opa", "Opi")})
    EXPECT_EQ(words, static_cast<TdtpPolygonMemo&>(Find(name)).Text());
}

TEST_F(Names, KeepTheirCaretInAGroupToo) {
  TdtpShape& name = Find("Oma");
  for (TdtpShape* grouped : {&name, &Find("left")}) Document.AddToSelection(grouped);
  Document.Group();
  DoubleClick({15.5, 22});
  ASSERT_TRUE(name.IsEditing());
  Click({40, 22});
  EXPECT_TRUE(name.IsEditing()) << "the other box shows nothing there";
  Click({108.5, 22});
  EXPECT_EQ("Opa", SelectedNames());
}

TEST_F(Names, AreTakenAlsoWhereAnOpenTextHasHandlesThatNobodySees) {
  AddText("Ben", {109, 20, 130, 28}, taLeftJustify);
  Click({108.5, 22});
  DoubleClick({108.5, 22});
  ASSERT_EQ(&Find("Opa"), Document.Interaction.EditedShape);
  Drag({111, 22}, {111, 50});
  EXPECT_EQ("Ben", SelectedNames());
  EXPECT_NEAR(48, Find("Ben").DocTop(), 0.5);
}

// New shapes. -----------------------------------------------------------------------------------------------

TEST_F(Mouse, NewShapesWaitForTheirPlace) {
  const auto makeField = [] {
    auto field = std::make_unique<TdtpRectangleShape>();
    field->SetDocBounds(0, 0, 30, 20);
    return field;
  };
  QString log;
  View.OnShapeInsertStart = [&](TdtpShape*) { log += "start "; };
  View.OnShapeInsertClosed = [&](TdtpShape* shape) { log += shape ? "placed " : "dropped "; };
  View.InsertShapeByClick(makeField());
  Hover({40, 40});
  EXPECT_EQ(dtpCursors::ForInserting(TdtpInsertCursor::Rectangle), View.viewport()->cursor());
  Press({40, 30});
  ExpectRect({40, 30, 70, 50}, *Document.GetShapes(0));
  EXPECT_TRUE(Document.GetShapes(0)->Selected());
  MoveTo({60, 60});
  Release({60, 60});
  ExpectRect({40, 30, 70, 50}, *Document.GetShapes(0), "the press has placed it");

  View.InsertShapeByDrag(makeField());
  Click({20, 20});  // and now the other corner
  MoveTo({5, 8}, {}, Qt::NoButton);
  SaveShot(View, "view with a new shape");
  Click({5, 8});
  ExpectRect({5, 8, 20, 20}, *Document.GetShapes(1));

  View.InsertShapeByDrag(makeField());
  Press({20, 20});
  MoveTo({50, 50});
  QTest::keyClick(&View, Qt::Key_Escape);
  Release({50, 50});
  EXPECT_EQ(2, Document.GetShapeCount());
  EXPECT_EQ("start placed start placed start dropped ", log);

  View.InsertShapeByClick(std::make_unique<TdtpFreehandShape>());
  Click({60, 60});
  Drag({60, 60}, {80, 75});
  ExpectRect({60, 60, 80, 75}, *Document.GetShapes(2), "drawn at once");
  QTest::keyClick(&View, Qt::Key_Return);
  EXPECT_EQ(vsNone, Document.Interaction.State);

  View.OnShapeInsertClosed = [this](TdtpShape* shape) { Document.ShapeRemove(*shape); };
  View.InsertShapeByClick(std::make_unique<TdtpFreehandShape>());
  Click({30, 60});
  EXPECT_EQ(3, Document.GetShapeCount()) << "the host did not want it";
  EXPECT_EQ(nullptr, Document.Interaction.EditedShape);
}

// Guides. ---------------------------------------------------------------------------------------------------

TEST_F(Mouse, GuidesComeOutOfTheRulers) {
  TdtpRsRuler top(nullptr, rdTop), left(nullptr, rdLeft);
  View.move(left.width(), top.height());
  top.setGeometry(left.width(), 0, View.width(), top.height());
  left.setGeometry(0, top.height(), left.width(), View.height());
  View.SetRulerTop(&top);
  View.SetRulerLeft(&left);
  const auto pull = [this](TdtpRsRuler& ruler, QPoint from, QPoint to) {
    const auto send = [&](QEvent::Type type, QPoint pos, Qt::MouseButtons buttons) {
      const auto button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
      QMouseEvent event(type, pos, View.viewport()->mapToGlobal(pos), button, buttons, {});
      QCoreApplication::sendEvent(&ruler, &event);
    };
    send(QEvent::MouseButtonPress, from, Qt::LeftButton);
    send(QEvent::MouseMove, to, Qt::LeftButton);
    EXPECT_EQ(dtpCursors::ForGuide(ruler.IsHorizontal()), ruler.cursor());
    send(QEvent::MouseButtonRelease, to, Qt::NoButton);
    EXPECT_EQ(Qt::ArrowCursor, ruler.cursor().shape());
  };
  TdtpPageGuides& guides = Document.GetCurrentPage()->PageGuides();
  pull(top, {200, -10}, {200, Pixel({0, 40}).y()});
  ASSERT_EQ(1, guides.GetGuideCount()) << "a straight pull";
  EXPECT_NEAR(40, guides.GuideByIndex(0)->StartPoint.Y, 0.01);
  pull(left, {-10, 100}, {Pixel({70, 0}).x(), 110});
  pull(left, {-10, 100}, {-12, 102});
  ASSERT_EQ(2, guides.GetGuideCount()) << "a click is no pull";

  // They lie over the shapes for the mouse, but below the handles.
  AddField({50, 30, 100, 60});
  QString log;
  View.OnMouseDown = [&](const QMouseEvent&) { log += "down "; };
  View.OnMouseUp = [&](const QMouseEvent&) { log += "up "; };
  Document.SetGuidesToFront(true);
  Drag({70, 80}, {80, 80});
  EXPECT_NEAR(80, guides.GuideByIndex(1)->StartPoint.X, 0.01);
  SaveShot(View, "view with guides");
  Drag({80, 45}, {-5, 45});
  EXPECT_EQ(1, guides.GetGuideCount()) << "dropped beside the page";
  EXPECT_EQ("", log);
  EXPECT_EQ(vsNone, Document.Interaction.State);
}

// The host. -------------------------------------------------------------------------------------------------

TEST_F(Mouse, TheHostHearsInOrder) {
  AddField({10, 10, 40, 30}, "A");
  QString log;
  const auto tell = [&](const char* what) { return [&log, what](auto&&...) { log += QString(what) + " "; }; };
  Document.OnSelectionChanged = tell("selection");
  Document.OnFocusShape = tell("focus");
  Document.OnShapeChanged = tell("changed");
  View.OnMouseDown = tell("down");
  View.OnClick = tell("click");
  View.OnMouseUp = tell("up");
  Click({20, 20});
  EXPECT_EQ("selection focus down click up ", log);
  log.clear();
  Drag({20, 20}, {30, 20});
  EXPECT_EQ("down click changed up ", log);

  View.OnMouseDown = [this](const QMouseEvent&) { Document.GetCurrentPage()->ShapeClear(); };
  Drag({30, 20}, {60, 20});
  EXPECT_EQ(0, Document.GetShapeCount()) << "whatever the host does, nothing else happens";

  View.OnMouseDown = nullptr;
  AddField({10, 10, 40, 30}, "A");
  log.clear();
  const TThrowingThroughQt throwing;
  Document.OnSelectionChanged = [] { throw std::runtime_error("no memory"); };
  const auto hook = SetExceptionHook([&](const std::exception_ptr& error) { log += ExceptionText(error); });
  Drag({5, 5}, {50, 50});
  SetExceptionHook(hook);
  EXPECT_EQ("click up no memory", log);
}

TEST_F(Mouse, DoubleClicksOpenWhatLiesThere) {
  TdtpRectangleShape& hint = AddField({10, 10, 40, 30}, "HINT_1");
  hint.SetAllowSelect(false);
  hint.SetAllowEdit(false);
  int opened = 0;
  hint.OnDblClick = [&](TdtpShape&) { ++opened; };
  DoubleClick({20, 20});
  Document.SetReadOnly(true);
  DoubleClick({20, 20});
  EXPECT_EQ(2, opened);
  View.OnDblClick = [](const QMouseEvent&) { return true; };
  DoubleClick({20, 20});
  EXPECT_EQ(2, opened) << "the host has dealt with it";
}

TEST_F(Mouse, TheTextThatADoubleClickOpensIsMarked) {
  View.MultiSelectMethod = msmShift;
  const auto addText = [this](float top, const QString& name) -> TdtpShape& {
    auto& text = Add<TdtpPolygonMemo>(Document, {20, top, 80, top + 10}, name);
    text.SetWordWrap(true);
    text.SetFontHeight(5);
    text.SetText("Ein Sommer am Meer");
    text.SetDocBounds(20, top, 60, text.DocHeight());
    return text;
  };
  TdtpShape &upper = addText(20, "upper"), &lower = addText(upper.DocBottom() + 0.5F, "lower");
  TdtpShape &inGroup = addText(50, "child"), &field = AddField({20, 60, 80, 80}, "field");
  inGroup.SetSelected(true);
  field.SetSelected(true);
  Document.Group();
  TdtpShape& group = *Document.GetShapes(2);
  group.SetName("group");
  const float between = lower.DocTop() + 0.5F;
  const struct {
    const char* What;
    std::vector<TdtpShape*> Marked;
    QPointF Place;
    Qt::KeyboardModifiers Keys;
    const TdtpShape* Opened;
    QString Names;
  } cases[] = {
      {"the first click hits the handle of the text above", {&upper}, {50, between}, {}, &lower, "lower"},
      {"the first click lets it go", {&lower}, {50, 27}, Qt::ShiftModifier, &lower, "lower"},
      {"one of several", {&upper, &lower}, {50, 22}, {}, &upper, "upper lower"},
      {"one more", {&upper}, {50, 29}, Qt::ShiftModifier, &lower, "upper lower"},
      {"in a group", {&upper}, {50, 52}, {}, &inGroup, "group"},
      {"in a group that it lets go", {&group}, {50, 52}, Qt::ShiftModifier, &inGroup, "group"},
      {"nothing opens", {&upper, &group}, {50, 70}, Qt::ShiftModifier, nullptr, "upper"},
  };
  for (const auto& [what, marked, place, keys, opened, names] : cases) {
    Document.ClearSelection();
    for (TdtpShape* shape : marked) shape->SetSelected(true);
    DoubleClick(place, keys);
    EXPECT_EQ(opened, Document.Interaction.EditedShape) << what;
    EXPECT_EQ(names, SelectedNames()) << what;
    Document.DoEditClose(true);
  }
}

TEST_F(Mouse, DroppedFilesBecomePictures) {
  WriteFileSafely(File("a.jpg"), EncodeJpeg(PhotoLike(60, 40)));
  WriteFileSafely(File("letter.txt"), "Liebe Oma");
  View.AcceptFileDrop(File("letter.txt"), Pixel({20, 20}));
  EXPECT_EQ(0, Document.GetShapeCount());
  View.AcceptFileDrop(File("a.jpg"), Pixel({20, 20}));
  ASSERT_EQ(1, Document.GetShapeCount());
  EXPECT_NEAR(20, Document.GetShapes(0)->DocLeft(), 0.01);
  TdtpCropBitmap& photo = AddPhoto({60, 60, 90, 80});
  View.AcceptFileDrop(File("letter.txt"), Pixel({65, 65}));
  EXPECT_EQ("IMAGE.jpg", QFileInfo(photo.Image().GetFileName()).fileName()) << "the photo stays";
  View.AcceptFileDrop(File("a.jpg"), Pixel({65, 65}));
  EXPECT_EQ("a.jpg", QFileInfo(photo.Image().GetFileName()).fileName());
}

}  // namespace
