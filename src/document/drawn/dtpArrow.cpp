/*
 * Builds the outline of a line's end with its arrow head, and stores the head's style, width and
 * length. DrawArrow places the head along the line and has HalfOfHead compute one side, which it
 * then mirrors to the other. The setters go through Change, so that the parent line is regenerated
 * after each real change.
 */
#include "document/drawn/dtpLineShape.h"
#include "document/drawn/dtpOutlines.h"
#include "document/storage/dtpDefaults.h"

#include <algorithm>
#include <cmath>

using enum TdtpArrowStyle;

namespace {

// The position of a name is the number of its style, in both saving and loading, so the order must
// match TdtpArrowStyle.
const QStringList StyleNames{"NoArrow", "Arrow", "OpenArrow", "StealthArrow", "Diamond", "Oval", "Rectangle"};

/// One half of a head, from the line to the tip: x runs along the line from the head's base, y away from it.
TContour HalfOfHead(TdtpArrowStyle style, double length, double halfWidth, double lineWidth, double scale) {
  TContour half{{0, lineWidth / 2}};
  const auto add = [&](double x, double y) { half.emplace_back(x, y); };
  // How steep the head's sides are, and how deep its back is hollowed so that lines of the same width remain.
  const double steepness = length / halfWidth;
  // With length 10, half width 5 and line width 1 the steepness is 2 and the hollow 10 - (2.236 +
  // 1) * 1 = 6.764. A line too thick for its head gives 0, and the open and stealth heads then
  // become plain triangles.
  const double hollow = std::max(length - (std::hypot(steepness, 1) + steepness / 2) * lineWidth, 0.0);
  switch (style) {
    case asNoArrow:
      return half;
    case asOpenArrow:
      if (hollow > 0) {
        add(hollow, lineWidth / 2);
        // In the same example the back's outer corner lies at 0.5 + 6.764 / 2 = 3.882 from the
        // line's axis.
        add(0, lineWidth / 2 + hollow / steepness);
      }
      break;
    case asStealthArrow:
      if (hollow > 0)
        for (const QPointF c : QuadrantPoints(scale * hollow))
          add(hollow * c.x(), lineWidth / 2 + (halfWidth - 0.75 * lineWidth - hollow / steepness) * c.y() +
                                  hollow * (1 - c.x()) / steepness);
      break;
    case asDiamondArrow:
      add(length / 2, halfWidth);
      add(length, 0);
      return half;
    case asRectangleArrow:
      add(0, halfWidth);
      add(length, halfWidth);
      return half;
    case asOvalArrow: {
      const double middle = length / 2;
      // The larger the head appears at this scale, the larger the radius from which the curve's
      // points are worked out.
      const TContour quarter = QuadrantPoints(scale * std::max(middle, halfWidth));
      // The back half of the oval leaves out points that would lie within the line's own
      // thickness. The top, where x is 0, is left to the second loop, so it does not appear twice.
      for (const QPointF c : quarter)
        if (c.x() > 0 && halfWidth * c.y() > lineWidth / 2) add(middle * (1 - c.x()), halfWidth * c.y());
      for (auto c = quarter.rbegin(); c != quarter.rend(); ++c)
        add(middle * (1 + c->x()), halfWidth * c->y());
      return half;
    }
    case asArrow:
      break;
  }
  // Plain, open and stealth heads differ only at the back and share the outer corner and the tip.
  add(0, halfWidth);
  add(length, 0);
  return half;
}

}  // namespace

template <class T>
void TdtpArrow::Change(T& field, T value) {
  if (field == value) return;
  // Invalidates while the old value still holds, because the old head may cover an area that the
  // new one does not.
  FParent.Invalidate();
  field = value;
  FParent.Regenerate();
  FParent.Changed();
}

void TdtpArrow::SetStyle(TdtpArrowStyle value) { Change(FStyle, value); }
void TdtpArrow::SetWidth(float value) { Change(FWidth, value); }
void TdtpArrow::SetLength(float value) { Change(FLength, value); }

void TdtpArrow::DrawArrow(QPointF tip, QPointF other, double scale, TContour& outline) const {
  const QPointF way = tip - other;
  const double distance = std::hypot(way.x(), way.y());
  // Without a distance there is no direction, and the division below would fail. The outline stays
  // as it was.
  if (distance == 0) return;
  const QPointF along = way / distance, across(-along.y(), along.x());
  // A head narrower than the line could not be seen.
  const TdtpArrowStyle style = FParent.LineWidth() < FWidth ? FStyle : asNoArrow;
  // A head takes at most 70 percent of the line: a length of 20 on a line of 10 becomes 7.
  const double length = style == asNoArrow ? 0 : std::min<double>(FLength, 0.7 * distance);
  const QPointF base = tip - along * length;
  const TContour half = HalfOfHead(style, length, FWidth / 2, FParent.LineWidth(), scale);
  // One side runs from the base to the tip and the other back again, so the points go round the
  // head in one sweep. Points on the axis, such as the tip, are not repeated on the way back.
  for (const QPointF point : half) outline.push_back(base + along * point.x() - across * point.y());
  for (auto point = half.rbegin(); point != half.rend(); ++point)
    if (point->y() != 0) outline.push_back(base + along * point->x() + across * point->y());
}

void TdtpArrow::SaveToXml(TXmlNode node) const {
  WriteText(node, "Style", StyleNames.value(static_cast<int>(FStyle)));
  WriteFloat(node, "Width", FWidth);
  WriteFloat(node, "Length", FLength);
}

void TdtpArrow::LoadFromXml(TXmlNode node) {
  // An unknown style name leaves the present style alone, whereas width and length are overwritten
  // in any case.
  if (const qsizetype style = StyleNames.indexOf(ReadText(node, "Style")); style >= 0)
    FStyle = static_cast<TdtpArrowStyle>(style);
  FWidth = ReadLength(node, "Width");
  FLength = ReadLength(node, "Length");
}
