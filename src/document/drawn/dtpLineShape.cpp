/*
 * Stores a line's ends as fractions of its box, so that they follow when the shape is moved or
 * resized. Ends turns them into millimetres from the shape's origin; SetEnds does the reverse and
 * refits the box. Changes to points, angle, handles and the inserted rectangle all pass through
 * this pair. The flag asSeen tells whether the ends include mirroring and flipping, and both calls
 * of one change must use the same value.
 */
#include "document/drawn/dtpLineShape.h"

#include "document/storage/dtpDefaults.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

/// A level or upright line has no height or width; its rectangle gets this much, in millimetres.
constexpr float ThinnestBox = 1;

}  // namespace

TdtpLineShape::TdtpLineShape() {
  FInsertCursor = TdtpInsertCursor::Line;
  FFillColor = {};
  FUseOutline = false;
  FMinDocHeight = ThinnestBox;  // else a level line would become a slanted one when it is moved
}

void TdtpLineShape::SetLineWidth(float value) {
  if (FLineWidth == value) return;
  Invalidate();
  FLineWidth = value;
  Regenerate();
  Changed();
}

// Its own inverse: in a box from 0 to 10 an x of 3 becomes 7, and 7 becomes 3 again. So Ends and
// SetEnds can share it.
void TdtpLineShape::Mirror(TContour& points, const QRectF& box) const {
  for (QPointF& point : points) {
    if (Mirrored()) point.setX(box.left() + box.right() - point.x());
    if (Flipped()) point.setY(box.top() + box.bottom() - point.y());
  }
}

TContour TdtpLineShape::Ends(bool asSeen) const {
  TContour ends;
  for (const QPointF point : FPoints) ends.emplace_back(point.x() * DocWidth(), point.y() * DocHeight());
  if (asSeen) Mirror(ends, {0, 0, DocWidth(), DocHeight()});
  return ends;
}

void TdtpLineShape::SetEnds(TContour ends, bool asSeen) {
  QRectF box = QPolygonF(QList<QPointF>(ends.begin(), ends.end())).boundingRect();
  // Keeps the divisions below from dividing by zero. A level line from (0, 0) to (50, 0) gets a
  // box of 50 by 1 and the fractions (0, 0) and (1, 0).
  if (box.width() <= 0) box.setWidth(ThinnestBox);
  if (box.height() <= 0) box.setHeight(ThinnestBox);
  // Uses the widened box, the same one in which Ends will mirror back; otherwise a flipped level
  // line would shift.
  if (asSeen) Mirror(ends, box);
  FPoints.clear();
  for (const QPointF end : ends)
    FPoints.emplace_back((end.x() - box.left()) / box.width(), (end.y() - box.top()) / box.height());
  // The box is relative to the old origin: with the origin at 20 and ends at 5 and 15, the shape
  // moves to 25 and is 10 wide.
  SetDocBounds(static_cast<float>(DocLeft() + box.left()), static_cast<float>(DocTop() + box.top()),
               static_cast<float>(box.width()), static_cast<float>(box.height()));
}

TFloatPoint TdtpLineShape::GetPoints(int index) const {
  if (index < 0 || index >= GetPointCount()) return {};
  return dtpPoint(Ends(false)[static_cast<size_t>(index)] + QPointF(DocLeft(), DocTop()));
}

void TdtpLineShape::SetPoints(int index, TFloatPoint value) {
  if (index < 0 || index >= GetPointCount()) return;
  TContour ends = Ends(false);
  ends[static_cast<size_t>(index)] = QPointF(value) - QPointF(DocLeft(), DocTop());
  // Moving one end refits the box, so the fractions of the other change too while its place stays.
  SetEnds(ends, false);
  Regenerate();
  Changed();
}

void TdtpLineShape::PointAdd(TFloatPoint point) {
  if (FPoints.size() >= FArrows.size()) return;
  // A placeholder, so that SetPoints accepts the new index and puts the real place there.
  FPoints.emplace_back();
  SetPoints(GetPointCount() - 1, point);
}

/// The ends turn about the shape's origin; the angle itself stays 0.
void TdtpLineShape::SetDocAngle(float value) {
  if (value == 0) return;
  // Turns the ends from where they are now, so 30 degrees twice makes 60. At 90 degrees the end
  // (10, 0) goes to (0, -10).
  const double angle = value * std::numbers::pi / 180, c = std::cos(angle), s = std::sin(angle);
  TContour ends = Ends(true);
  for (QPointF& end : ends) end = {c * end.x() + s * end.y(), c * end.y() - s * end.x()};
  SetEnds(ends, true);
}

void TdtpLineShape::AcceptDragBorder() {
  // CreateHandles makes one handle for each end in the same order, so the handle's index is also
  // that of the point. Other drags are left to the base.
  if (FDragHandle < 0 || FDragHandle >= GetPointCount() || !FHandles)
    return TdtpPolygonShape::AcceptDragBorder();
  TContour ends = Ends(true);
  ends[static_cast<size_t>(FDragHandle)] = FHandles->Handles()[static_cast<size_t>(FDragHandle)].Drag;
  SetEnds(ends, true);
  Regenerate();
  Changed();
}

/// From where the mouse was pressed to where it was released.
void TdtpLineShape::AcceptInsertBorder(const TFloatRect& rect) {
  const QPointF origin(DocLeft(), DocTop());
  // Left may be greater than Right. The ends keep their order, so a line drawn leftwards gets the
  // fractions 1 and 0.
  SetEnds({QPointF(rect.Left, rect.Top) - origin, QPointF(rect.Right, rect.Bottom) - origin}, true);
}

void TdtpLineShape::CreateHandles() {
  // A copy, taken before the handles are rebuilt, because the Drag places are carried over below.
  const std::vector<TdtpHandle> before = FHandles ? FHandles->Handles() : std::vector<TdtpHandle>();
  TdtpPolygonShape::CreateHandles();
  std::vector<TdtpHandle>& handles = FHandles->Handles();
  handles.clear();
  FHandles->DragLines().clear();
  for (const QPointF end : Ends(true)) {
    const int index = static_cast<int>(handles.size());
    const TFloatPoint place = dtpPoint(end);
    // The view asks for handles also while one is being dragged.
    const bool goesOn = before.size() == FPoints.size();
    handles.push_back({THitTestInfo::htPoint, place, goesOn ? before[handles.size()].Drag : place, 0});
    if (index > 0) FHandles->DragLines().push_back({index - 1, index, THitTestInfo::htShape});
  }
}

void TdtpLineShape::PaintInsertBorder(TCanvas& canvas, const QRect& rect, TColor color) {
  canvas.SetPen(color, 1, Qt::DotLine);
  // The bottomRight() of a QRect lies one pixel short of its width and height, hence the sum.
  canvas.Line(rect.topLeft(), rect.topLeft() + QPoint(rect.width(), rect.height()));
}

TPolygon TdtpLineShape::GeneratePoints() const {
  const TContour ends = Ends(false);
  // Ends that coincide give the arrows no direction, so nothing is drawn.
  if (ends.size() < 2 || ends[0] == ends[1]) return {};
  TContour outline;
  FArrows[0].DrawArrow(ends[0], ends[1], GetScale(), outline);
  // The second arrow gets the ends swapped and continues the same outline, so both share one
  // contour.
  FArrows[1].DrawArrow(ends[1], ends[0], GetScale(), outline);
  return {outline};
}

void TdtpLineShape::SaveToXml(TXmlNode node) {
  FArrows[0].SaveToXml(node.FindOrAppend("Arrow0"));
  FArrows[1].SaveToXml(node.FindOrAppend("Arrow1"));
  TXmlNode points = node.FindOrAppend("Points");
  for (int i = 0; i < GetPointCount(); ++i) {
    const TXmlNode point = points.Append("Point");
    // Stored with the shape's origin added, not as fractions; LoadFromXml subtracts it again, for
    // which the base must have loaded the bounds first.
    WriteFloat(point, "X", GetPoints(i).X);
    WriteFloat(point, "Y", GetPoints(i).Y);
  }
  WriteFloat(node, "LineWidth", FLineWidth);
  TdtpPolygonShape::SaveToXml(node);
}

void TdtpLineShape::LoadFromXml(TXmlNode node) {
  TdtpPolygonShape::LoadFromXml(node);
  // A document may hold 0 here, which would undo what the constructor set.
  if (FMinDocHeight == 0) FMinDocHeight = ThinnestBox;
  if (const TXmlNode arrow = node.Find("Arrow0")) FArrows[0].LoadFromXml(arrow);
  if (const TXmlNode arrow = node.Find("Arrow1")) FArrows[1].LoadFromXml(arrow);
  FLineWidth = ReadLength(node, "LineWidth");
  TContour ends;
  for (const TXmlNode point : node.Find("Points"))
    if (point.HasName("Point") && ends.size() < FArrows.size())
      ends.emplace_back(ReadLength(point, "X") - DocLeft(), ReadLength(point, "Y") - DocTop());
  FPoints.clear();
  // The box is refitted to the stored ends. Without points it stays as the base loaded it.
  if (!ends.empty()) SetEnds(ends, false);
}
