/*
 * Generates the contours of a rectangle, an ellipse and a rounded rectangle in the shape's own
 * millimetres. The base class reaches GeneratePoints through Points() for painting, the region and
 * the box; nothing is cached here, so a new size shows at the next call. The corner setters go
 * through the base's Change, which takes care of undo and repainting, while loading writes the
 * fields directly.
 */
#include "document/drawn/dtpOutlinedShapes.h"

#include "document/drawn/dtpOutlines.h"
#include "document/shapes/dtpValues.h"
#include "document/storage/dtpDefaults.h"
#include "platform/text/Text.h"

#include <algorithm>
#include <numbers>

TPolygon TdtpRectangleShape::GeneratePoints() const {
  TPolygon points;
  PolyDrawRect(points, {0, 0, DocWidth(), DocHeight()});
  return points;
}

TPolygon TdtpEllipseShape::GeneratePoints() const {
  const double halfWidth = DocWidth() / 2, halfHeight = DocHeight() / 2;
  const double around = GetScale() * std::max(DocWidth(), DocHeight()) * 2 * std::numbers::pi;
  TContour quarter = QuadrantPoints(around), outline;
  quarter.pop_back();                   // where the next quarter begins
  for (int turn = 0; turn < 4; ++turn)  // from the right over the bottom, the left and the top
    for (QPointF& point : quarter) {
      outline.emplace_back(halfWidth * (1 + point.x()), halfHeight * (1 + point.y()));
      // A quarter turn takes (x, y) to (-y, x), so the next pass draws the next quadrant. (1, 0)
      // becomes (0, 1), which is just the point that was popped.
      point = {-point.y(), point.x()};
    }
  return {outline};
}

// The base constructor has already set 40 by 30 millimetres, so the corners start at 10 and 7.5.
TdtpRoundRectShape::TdtpRoundRectShape() : FCornerWidth(DocWidth() / 4), FCornerHeight(DocHeight() / 4) {
  FInsertCursor = TdtpInsertCursor::Rectangle;
}

void TdtpRoundRectShape::SetCornerWidth(float value) { Change(FCornerWidth, value, "CornerWidth"); }
void TdtpRoundRectShape::SetCornerHeight(float value) { Change(FCornerHeight, value, "CornerHeight"); }
void TdtpRoundRectShape::SetCornerPropertiesArePercentage(bool value) {
  Change(FCornerPropertiesArePercentage, value);
}

void TdtpRoundRectShape::SetPropertyByName(const QString& name, const QString& value) {
  TdtpPolygonShape::SetPropertyByName(name, value);
  // These are the names under which the setters record the old values for undo, so both places
  // must change together.
  if (SameText(name, u"CornerWidth")) SetCornerWidth(static_cast<float>(FloatFrom(value)));
  if (SameText(name, u"CornerHeight")) SetCornerHeight(static_cast<float>(FloatFrom(value)));
}

TPolygon TdtpRoundRectShape::GeneratePoints() const {
  const auto radius = [this](float length, float corner) {
    // On a width of 40, 25 percent gives 10, while 80 percent would give 32 and is cut to 20,
    // because two corners share each side. A negative corner counts as 0.
    return std::max(std::min(FCornerPropertiesArePercentage ? length * corner / 100 : corner, length / 2),
                    0.0F);
  };
  TPolygon points;
  PolyDrawRoundedRect(points, {0, 0, DocWidth(), DocHeight()}, radius(DocWidth(), FCornerWidth),
                      radius(DocHeight(), FCornerHeight), GetScale());
  return points;
}

void TdtpRoundRectShape::SaveToXml(TXmlNode node) {
  TdtpPolygonShape::SaveToXml(node);
  WriteFloat(node, "CornerWidth", FCornerWidth);
  WriteFloat(node, "CornerHeight", FCornerHeight);
  WriteBool(node, "CornerPropertiesArePercentage", FCornerPropertiesArePercentage);
}

void TdtpRoundRectShape::LoadFromXml(TXmlNode node) {
  TdtpPolygonShape::LoadFromXml(node);
  FCornerWidth = ReadLength(node, "CornerWidth");
  FCornerHeight = ReadLength(node, "CornerHeight");
  FCornerPropertiesArePercentage = ReadBool(node, "CornerPropertiesArePercentage");
}
