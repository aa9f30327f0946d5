#include "document/drawn/dtpLineShape.h"
#include "document/storage/dtpDefaults.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

TdtpLineShape& Line(TTestShapeHost& host, TFloatPoint from, TFloatPoint to) {
  auto& line = host.Add<TdtpLineShape>();
  line.SetPoints(0, from);
  line.SetPoints(1, to);
  return line;
}

void ExpectEnds(const TdtpLineShape& line, TFloatPoint first, TFloatPoint second) {
  EXPECT_NEAR(first.X, line.GetPoints(0).X, 1e-3);
  EXPECT_NEAR(first.Y, line.GetPoints(0).Y, 1e-3);
  EXPECT_NEAR(second.X, line.GetPoints(1).X, 1e-3);
  EXPECT_NEAR(second.Y, line.GetPoints(1).Y, 1e-3);
}

TEST(LineShape, TheRectangleFollowsTheEnds) {
  TTestShapeHost host;
  auto& line = Line(host, {10, 20}, {50, 20});
  EXPECT_EQ((TFloatRect{10, 20, 50, 21}), line.DocRect());
  ExpectEnds(line, {10, 20}, {50, 20});
  line.DocMove(0, 0);
  line.AcceptDocBounds(0, 5, 40, 1);
  ExpectEnds(line, {0, 5}, {40, 5});
  line.SetDocAngle(90);
  EXPECT_EQ(0, line.DocAngle());
  ExpectEnds(line, {0, 5}, {0, -35});
  line.AcceptInsertBorder({30, 40, 10, 60});
  ExpectEnds(line, {30, 40}, {10, 60});
}

TEST(LineShape, EndsAreDraggedWhereTheyAreSeen) {
  TTestShapeHost host;
  for (const bool mirrored : {false, true}) {
    auto& line = Line(host, {10, 10}, {50, 40});
    line.SetMirrored(mirrored);
    line.CreateHandles();
    ASSERT_EQ(2U, line.Handles()->Handles().size());
    const TFloatPoint seen = line.Handles()->Handles()[0].Pos;
    EXPECT_EQ((TFloatPoint{mirrored ? 40.0F : 0.0F, 0}), seen);

    line.SetSelected(true);
    const QPoint pressed = RoundPoint(line.ShapeToScreen(seen));
    host.Hit = line.GetHandleHitTestInfoAt(pressed);
    ASSERT_EQ(THitTestInfo::htPoint, host.Hit);
    line.CalculateBounds({mirrored ? 20.0 : -20.0, 0}, false, host.Hit);
    line.GetInvalidationRect();  // as the view asks in between
    line.AcceptDragBorder();
    EXPECT_EQ((mirrored ? TFloatRect{10, 10, 70, 40} : TFloatRect{-10, 10, 50, 40}), line.DocRect());
    line.CreateHandles();
    const TFloatPoint other = line.Handles()->Handles()[1].Pos;
    EXPECT_FLOAT_EQ(mirrored ? 10 : 50, line.DocLeft() + other.X) << "the other end stays";
  }
}

TEST(LineShape, HeadsFitTheLine) {
  TTestShapeHost host;
  auto& line = Line(host, {0, 0}, {10, 0});
  const auto head = [&](float x) {  // how far the outline reaches to the side at a place
    const TContour outline = line.Points().front();
    double reach = 0;
    for (const QPointF point : outline)
      if (std::abs(point.x() - x) < 0.01) reach = std::max(reach, point.y());
    return reach;
  };
  EXPECT_EQ(4U, line.Points().front().size());
  line.Arrows(1).SetStyle(TdtpArrowStyle::asArrow);
  EXPECT_EQ(2.5, head(3)) << "7 mm long";
  line.SetPoints(1, {5, 0});
  EXPECT_EQ(2.5, head(1.5F)) << "no more than seven tenths of the line";
  line.SetLineWidth(6);
  EXPECT_EQ(4U, line.Points().front().size()) << "a head narrower than the line is not drawn";
  line.SetPoints(1, {0, 0});
  EXPECT_TRUE(line.Points().empty());
}

TEST(LineShape, IsStoredWithItsEndsInThePage) {
  const QByteArray own =
      "<Arrow0><Style>Oval</Style><Width>4</Width><Length>5</Length></Arrow0>"
      "<Arrow1><Style>StealthArrow</Style><Width>5</Width><Length>7</Length></Arrow1>"
      "<Points><Point><X>50</X><Y>40</Y></Point><Point><X>10</X><Y>20</Y></Point></Points>"
      "<LineWidth>2</LineWidth>";
  TdtpLineShape line;
  const auto load = [&](const QByteArray& xml) { line.LoadFromXml(TXmlDocument::FromBytes(xml)->Root()); };
  load("<shape><DocLeft>10</DocLeft><DocTop>20</DocTop><DocWidth>40</DocWidth><DocHeight>20</DocHeight>" +
       own + "</shape>");
  ExpectEnds(line, {50, 40}, {10, 20});
  const auto saved = CreateXmlForDtp("shape");
  line.SaveToXml(saved->Root());
  EXPECT_TRUE(saved->ToBytes(TXmlLayout::Compact).contains("<shape>" + own + "<ClassName>TdtpLineShape"));

  load("<shape><Arrow0><Style>Comet</Style></Arrow0></shape>");
  EXPECT_EQ(TdtpArrowStyle::asOvalArrow, line.Arrows(0).Style()) << "an unknown head changes nothing";
  EXPECT_EQ(0, line.LineWidth());
  EXPECT_EQ(0, line.GetPointCount());
  EXPECT_TRUE(line.Points().empty());
}

}  // namespace
