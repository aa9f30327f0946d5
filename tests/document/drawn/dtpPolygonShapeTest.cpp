/*
 * Exercises the polygon-based shapes through their stored XML, their points, their curbs, undo,
 * hit testing and a painted page. Saved turns a shape into compact XML, which the undo test
 * compares as a whole and OwnPart cuts down to what follows the common elements. The storage test
 * has to register the drawn shapes before it can create them by class name; the other tests
 * construct their types directly. Where a page, an undo list or screen coordinates are needed, a
 * TTestShapeHost supplies them.
 */
#include "document/drawn/RegisterDrawnShapes.h"
#include "document/drawn/dtpFreehandShape.h"
#include "document/drawn/dtpLineShape.h"
#include "document/drawn/dtpOutlinedShapes.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpDefaults.h"
#include "support/ReferencePicture.h"

namespace {

QByteArray Saved(TdtpShape& shape) {
  const auto document = CreateXmlForDtp("shape");
  shape.SaveToXml(document->Root());
  return document->ToBytes(TXmlLayout::Compact);
}

/// What the shape stores of its own, behind the elements that all shapes have.
QByteArray OwnPart(TdtpShape& shape) {
  // Relies on MasterAlpha being the last of the common elements. If it were missing, indexOf would
  // give -1 and the cut would start at 13, inside the common part, so the comparisons would fail
  // rather than pass unnoticed.
  const QByteArray xml = Saved(shape), end = "</MasterAlpha>";
  const qsizetype start = xml.indexOf(end) + end.size();
  return xml.mid(start, xml.lastIndexOf("</shape>") - start);
}

TEST(PolygonShapes, AreStoredWhole) {
  RegisterDrawnShapes();
  const QByteArray place =
      "<DocLeft>5</DocLeft><DocTop>6</DocTop><DocHeight>30</DocHeight><DocWidth>40</DocWidth>";
  // Elements stand in the order in which they are saved, because the results are compared byte by
  // byte.
  const auto colors = [](const char* width, const char* alpha, const char* fill, const char* stipple) {
    return QByteArray("<OutlineWidth>") + width + "</OutlineWidth><FillAlpha>" + alpha +
           "</FillAlpha><FillColor>" + fill +
           "</FillColor><OutlineColor>$000000FF</OutlineColor><UseFill>true</UseFill>" +
           "<UseOutline>false</UseOutline><UseStipple>true</UseStipple><StippleSize>" + stipple +
           "</StippleSize>";
  };
  const QByteArray given = colors("1.5", "128", "$00FFFF00", "3");
  // What an empty element leaves behind: numbers are zero and flags false, apart from StippleSize,
  // which becomes 2, and IsClosed, which becomes true.
  const QByteArray missing =
      "<OutlineWidth>0</OutlineWidth><FillAlpha>0</FillAlpha><FillColor>$00000000</FillColor>"
      "<OutlineColor>$00000000</OutlineColor><UseFill>false</UseFill><UseOutline>false</UseOutline>"
      "<UseStipple>false</UseStipple><StippleSize>2</StippleSize><IsClosed>true</IsClosed>"
      "<StorePoints>false</StorePoints>";
  // With StorePoints false no Polygon element is expected, since these shapes work out their
  // points from their size.
  const QByteArray generated = "<IsClosed>true</IsClosed><StorePoints>false</StorePoints>";
  // The second line has no points and must still come back as an empty Line element, so the number
  // of lines survives.
  const QByteArray drawn =
      "<IsClosed>false</IsClosed><StorePoints>true</StorePoints><Polygon>"
      "<Line><Point><X>1</X><Y>2.5</Y></Point><Point><X>-3</X><Y>4</Y></Point></Line><Line/></Polygon>";
  const struct {
    const char* ClassName;
    QByteArray Content, Missing;
  } cases[] = {
      {"TdtpPolygonShape", given + drawn, missing},
      {"TdtpEllipseShape", given + generated, missing},
      {"TdtpRectangleShape", given + generated, missing},
      {"TdtpRoundRectShape",
       given + generated +
           "<CornerWidth>25</CornerWidth><CornerHeight>10</CornerHeight>"
           "<CornerPropertiesArePercentage>true</CornerPropertiesArePercentage>",
       missing + "<CornerWidth>0</CornerWidth><CornerHeight>0</CornerHeight>"
                 "<CornerPropertiesArePercentage>false</CornerPropertiesArePercentage>"},
      {"TdtpFreehandShape", given + drawn + "<AutoRestart>true</AutoRestart>",
       missing + "<AutoRestart>false</AutoRestart>"},
  };
  for (const auto& [name, content, nothing] : cases) {
    // RetrieveShapeClass returns a factory, hence the second pair of parentheses.
    const auto shape = RetrieveShapeClass(name)();
    EXPECT_EQ(name, shape->ClassName());
    shape->LoadFromXml(TXmlDocument::FromBytes("<shape>" + place + content + "</shape>")->Root());
    EXPECT_EQ(content, OwnPart(*shape)) << name;
    // A fresh shape, so that nothing from the first load can pass for a value read from the empty
    // element.
    const auto empty = RetrieveShapeClass(name)();
    empty->LoadFromXml(TXmlDocument::FromBytes("<shape/>")->Root());
    EXPECT_EQ(nothing, OwnPart(*empty)) << name;
  }
}

// A new shape measures 40 by 30. The ellipse starts at its rightmost point, halfway down, at (40,
// 15). For the round rectangle a corner width of 500 is cut to 20, half of 40, and the first point
// lies on the left edge just below a corner of height 1.
TEST(PolygonShapes, HaveAsManyPointsAsTheirSizeNeeds) {
  TdtpEllipseShape ellipse;
  EXPECT_EQ(160U, ellipse.Points().front().size());
  EXPECT_EQ(QPointF(40, 15), ellipse.Points().front().front());
  EXPECT_EQ((TFloatRect{0, 0, 40, 30}), ellipse.BoundingBox());
  TdtpRoundRectShape round;
  round.SetCornerWidth(500), round.SetCornerHeight(1);
  EXPECT_EQ(QPointF(0, 1), round.Points().front().front()) << "the new corners show at once";
  EXPECT_EQ((TFloatRect{0, 0, 40, 30}), round.BoundingBox()) << "never more than half the width";
}

// StorePoints is switched on first, so the shape keeps the added points instead of generating its
// own. The triangle spans 40 by 30; new bounds of 80 by 15 double it across and halve it
// downwards.
TEST(PolygonShapes, DrawnPointsGrowWithTheShape) {
  TdtpPolygonShape drawn;
  drawn.SetStorePoints(true);
  for (const QPointF point : {QPointF(0, 0), QPointF(40, 0), QPointF(20, 30)}) drawn.Add(point);
  drawn.SetDocBounds(0, 0, 80, 15);
  EXPECT_EQ((TFloatRect{0, 0, 80, 15}), drawn.BoundingBox());
  drawn.FitToRectangle({10, 10, 20, 30});
  EXPECT_EQ((TFloatRect{10, 10, 20, 30}), drawn.BoundingBox());
  drawn.ClearPolygon();
  EXPECT_TRUE(drawn.IsEmpty());
}

// At width 4 the stored curb is half the outline, 2, and the effective one is the full 4. Thin
// outlines do not follow that ratio: 0.1 is stored as 0.1, not 0.05, and takes effect as 0.5.
TEST(PolygonShapes, KeepRoomForTheirOutline) {
  TdtpRectangleShape rectangle;
  rectangle.SetOutlineWidth(0.1F);
  EXPECT_EQ(0.1F, rectangle.StoredCurbs().Left);
  EXPECT_EQ(0.5F, rectangle.EffectiveCurbs().Left) << "smooth edges need a little more";
  rectangle.SetOutlineWidth(4);
  EXPECT_EQ(2, rectangle.StoredCurbs().Top);
  EXPECT_EQ(4, rectangle.EffectiveCurbs().Bottom);
}

TEST(PolygonShapes, UndoBringsBackEachValue) {
  TTestShapeHost host;
  auto& shape = host.Add<TdtpRoundRectShape>();
  const QByteArray before = Saved(shape);
  // Switched on after the shape was added and saved, so the list holds the setter calls below and
  // nothing else.
  host.UndoOn = true;
  shape.SetFillAlpha(1), shape.SetFillColor({0x123456}), shape.SetOutlineColor({0x80000005});
  shape.SetUseFill(false), shape.SetUseOutline(false), shape.SetIsClosed(false);
  shape.SetCornerWidth(1), shape.SetCornerHeight(2), shape.SetOutlineWidth(3);
  // The second change of the outline colour counts as a step of its own: nine different setters
  // and this repeat make ten.
  shape.SetOutlineColor({0x654321});
  EXPECT_EQ(10U, host.Undos.size());
  // Undo does the work in the condition and returns false once the list is empty, which ends the
  // loop.
  while (host.Undo()) {
  }
  EXPECT_EQ(before, Saved(shape));
}

TEST(PolygonShapes, AreHitWhereTheyAre) {
  TTestShapeHost host;
  // Hit testing takes whole screen pixels, so document coordinates are converted and rounded
  // first.
  const auto hits = [&](const TdtpShape& shape, double x, double y) {
    return shape.GetHitTestInfoAt(RoundPoint(host.DocToScreen({x, y}))) == THitTestInfo::htShape;
  };
  auto& ellipse = host.Add<TdtpEllipseShape>();
  ellipse.SetDocBounds(10, 10, 40, 30);
  EXPECT_TRUE(hits(ellipse, 30, 25));
  // The point is inside the bounds, which begin at (10, 10), but outside the curve: measured in
  // half axes from the centre (30, 25) it is 19/20 across and 14/15 up, and the squares add up to
  // about 1.8, more than 1.
  EXPECT_FALSE(hits(ellipse, 11, 11)) << "in the corner there is nothing";
  auto& stroke = host.Add<TdtpFreehandShape>();
  stroke.AddPoint({0, 10});
  stroke.AddPoint({40, 10});
  EXPECT_TRUE(hits(stroke, 20, 10)) << "a straight line has no inside";
  EXPECT_FALSE(hits(stroke, 20, 12));
}

TEST(PolygonShapes, LookRight) {
  TTestShapeHost host;
  for (int i = 0; i < 7; ++i) {
    auto& line = host.Add<TdtpLineShape>();
    line.SetPoints(0, {10, 8.0F + i * 9});
    line.SetPoints(1, {50, 8.0F + i * 9 + (i % 2 == 0 ? 0 : 5)});
    line.Arrows(0).SetStyle(static_cast<TdtpArrowStyle>(i));
    line.Arrows(1).SetStyle(static_cast<TdtpArrowStyle>((i + 1) % 7));
    line.SetMirrored(i == 5);
  }
  auto& ellipse = host.Add<TdtpEllipseShape>();
  ellipse.SetDocBounds(60, 5, 30, 20);
  ellipse.SetOutlineWidth(1);
  auto& rectangle = host.Add<TdtpRectangleShape>();
  rectangle.SetDocBounds(60, 30, 30, 15);
  rectangle.SetOutlineWidth(0);
  rectangle.SetFillColor({0xC0FFFF});
  auto& dotted = host.Add<TdtpRoundRectShape>();
  dotted.SetDocBounds(60, 50, 30, 18);
  dotted.SetUseFill(false);
  dotted.SetOutlineWidth(0);
  dotted.SetUseStipple(true);
  TBitmap32 painted = PaintPage(host.Page, 100, 75, 4);
  ExpectLooksAs(painted, "tests/document/drawn/pictures/Outlines.png");
}

}  // namespace
