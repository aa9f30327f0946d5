/*
 * Keeps, paints, stores and measures filled and stroked contours. Painting, the region and the
 * bounding box all start from Points(), which hands out either the stored FPts or what
 * GeneratePoints makes. Setters go through Change, which records a named property for undo and
 * shows the shape again; loading and the point editing methods write the fields directly. The
 * curb, the margin around the shape, follows the outline width and has to be renewed whenever that
 * width changes.
 */
#include "document/drawn/dtpPolygonShape.h"

#include "document/drawn/dtpOutlines.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpValues.h"
#include "document/storage/dtpDefaults.h"
#include "platform/graphics/Lines.h"
#include "platform/text/Text.h"

#include <algorithm>

namespace {

/// Four light steps and three dark ones.
const std::vector<TColor32> StipplePattern{{0xFFFFFFFF}, {0xFFFFFFFF}, {0xFFFFFFFF}, {0xFFFFFFFF},
                                           {0xFF000000}, {0xFF000000}, {0xFF000000}};

// Half of a stroke lies outside its contour, so an outline of 0.5 needs 0.25. The lower limit
// leaves some margin for a hairline of width 0.
float CurbFor(float outlineWidth) { return std::max(0.1F, outlineWidth / 2); }

}  // namespace

TdtpPolygonShape::TdtpPolygonShape() {
  FDocWidth = 40;
  FDocHeight = 30;
  TdtpShape::SetCurbSize(CurbFor(FOutlineWidth));
}

void TdtpPolygonShape::SetFillAlpha(int value) { Change(FFillAlpha, std::clamp(value, 0, 255), "FillAlpha"); }
void TdtpPolygonShape::SetFillColor(TColor value) { Change(FFillColor, value, "FillColor"); }
void TdtpPolygonShape::SetOutlineColor(TColor value) { Change(FOutlineColor, value, "OutlineColor"); }
void TdtpPolygonShape::SetUseFill(bool value) { Change(FUseFill, value, "UseFill"); }
void TdtpPolygonShape::SetUseOutline(bool value) { Change(FUseOutline, value, "UseOutline"); }
void TdtpPolygonShape::SetIsClosed(bool value) { Change(FIsClosed, value, "IsClosed"); }
// Without a name Change records nothing for undo, so neither stipple setting leaves an undo step.
void TdtpPolygonShape::SetUseStipple(bool value) { Change(FUseStipple, value); }
void TdtpPolygonShape::SetStippleSize(float value) { Change(FStippleSize, value); }

void TdtpPolygonShape::SetOutlineWidth(float value) {
  // Invalidates while the old curb still stands. The Invalidate inside Change comes only after the
  // curb has been replaced, and not at all for an unchanged width.
  Invalidate();
  SetCurbSize(CurbFor(value));
  Change(FOutlineWidth, value, "OutlineWidth");
}

void TdtpPolygonShape::SetStorePoints(bool value) {
  if (FStorePoints == value) return;
  // Takes a snapshot of the generated outline, so the shape looks the same right after the switch.
  // From then on SetDocSize has to scale these points. Switching off leaves FPts as they are, but
  // a class with its own GeneratePoints no longer shows them.
  if (value) FPts = GeneratePoints();
  FStorePoints = value;
  Refresh();
  Changed();
}

void TdtpPolygonShape::SetPropertyByName(const QString& name, const QString& value) {
  TdtpEffectShape::SetPropertyByName(name, value);
  const auto is = [&](const char16_t* property) { return SameText(name, property); };
  // Change records a colour as a signed int, so it is read as one and cast back; a value with the
  // top bit set arrives here as a negative number.
  const auto color = [&] { return TColor{static_cast<quint32>(value.toInt())}; };
  if (is(u"IsClosed")) SetIsClosed(BoolFrom(value));
  if (is(u"OutlineWidth")) SetOutlineWidth(static_cast<float>(FloatFrom(value)));
  if (is(u"FillAlpha")) SetFillAlpha(value.toInt());
  if (is(u"FillColor")) SetFillColor(color());
  if (is(u"OutlineColor")) SetOutlineColor(color());
  if (is(u"UseFill")) SetUseFill(BoolFrom(value));
  if (is(u"UseOutline")) SetUseOutline(BoolFrom(value));
  if (is(u"UseStipple")) SetUseStipple(BoolFrom(value));
}

bool TdtpPolygonShape::IsEmpty() const {
  const TPolygon points = Points();
  // One contour without points is what ClearPolygon leaves behind, so it counts as empty too.
  return points.empty() || (points.size() == 1 && points.front().empty());
}

TFloatRect TdtpPolygonShape::BoundingBox() const {
  const QRectF box = BoxOf(Points());
  return {float(box.left()), float(box.top()), float(box.right()), float(box.bottom())};
}

void TdtpPolygonShape::Add(QPointF point) {
  // Points go to the last contour, and NewLine starts another. Like Offset and ScaleBy, this
  // changes FPts without a refresh or an undo step, which are left to the caller.
  if (FPts.empty()) FPts.emplace_back();
  FPts.back().push_back(point);
}

void TdtpPolygonShape::Offset(double dx, double dy) {
  for (TContour& contour : FPts)
    for (QPointF& point : contour) point += QPointF(dx, dy);
}

void TdtpPolygonShape::ScaleBy(double sx, double sy) {
  for (TContour& contour : FPts)
    for (QPointF& point : contour) point = {point.x() * sx, point.y() * sy};
}

void TdtpPolygonShape::FitToRectangle(const TFloatRect& rect) {
  const QRectF box = BoxOf(FPts);
  // ScaleBy works from the origin, so the box is moved there first; otherwise its position would
  // be scaled along with its size. A box from (10, 10) to (30, 20) fitted to 40 by 30 is scaled by
  // 2 and 3.
  Offset(-box.left(), -box.top());
  // A flat box, such as that of a horizontal line, is moved but not scaled, as its height of 0
  // cannot be a divisor.
  if (box.width() > 0 && box.height() > 0 && rect.Width() > 0 && rect.Height() > 0)
    ScaleBy(rect.Width() / box.width(), rect.Height() / box.height());
  Offset(rect.Left, rect.Top);
}

void TdtpPolygonShape::SetDocSize(float width, float height) {
  const float oldWidth = FDocWidth, oldHeight = FDocHeight;
  // Going from a width of 40 to 80 doubles every stored x. A size of 0 is left out on either side:
  // as the old one it would be a divisor, as the new one it would collapse the points for good.
  // Points that are fitted already or being edited must not be scaled again.
  if (FStorePoints && !FAdjusting && !IsEditing() && std::min({width, height, oldWidth, oldHeight}) > 0)
    ScaleBy(width / oldWidth, height / oldHeight);
  TdtpEffectShape::SetDocSize(width, height);
}

QRegion TdtpPolygonShape::ShapeRegion() const {
  TPolygon onScreen = Points();
  for (TContour& contour : onScreen)
    for (QPointF& point : contour) point = ShapeToScreen(dtpPoint(point));
  const auto area = [](const TContour& contour) {
    QPolygon pixels;
    for (const QPointF point : contour) pixels << RoundPoint(point);
    return QRegion(pixels, Qt::WindingFill);
  };
  QRegion region;
  // Exclusive or turns a contour inside another into a hole, in keeping with the even-odd fill of
  // PaintDib.
  for (const TContour& contour : onScreen) region ^= area(contour);
  // A straight stroke encloses nothing, and must be found all the same.
  if (!FIsClosed)
    for (const TContour& stroke :
         OutlinePolygon(onScreen, std::max(FOutlineWidth * ScreenDpm(), 2.0F), false))
      region |= area(stroke);
  return region;
}

void TdtpPolygonShape::ValidateCurbSizes(TFloatRect& curbs) const {
  // Allows the full outline width on each side, and at least half a millimetre, though only half
  // of the stroke lies outside.
  const float line = FUseOutline ? std::max(0.5F, FOutlineWidth) : 0;
  const TFloatRect box = InflateRect(BoundingBox(), line, line);
  // Curbs only grow here. With a width of 40, a point at 45 and an outline of 0.5, the box ends at
  // 45.5 and the right curb becomes at least 5.5.
  curbs = {std::max(curbs.Left, -box.Left), std::max(curbs.Top, -box.Top),
           std::max(curbs.Right, box.Right - FDocWidth), std::max(curbs.Bottom, box.Bottom - FDocHeight)};
  TdtpEffectShape::ValidateCurbSizes(curbs);
}

void TdtpPolygonShape::PaintDib(TBitmap32& target, const TDeviceContext&) {
  // From here on the points are pixels, so the outline width has to be multiplied by the scale
  // separately.
  const TPolygon polygon = Transformed(Points(), Transform());
  if (FUseFill) FillPolygon(target, polygon, TFillRule::EvenOdd, ToColor32(FFillColor, FFillAlpha));
  const double scale = GetScale();
  // A hairline is left out under a stipple, which runs along the same line; a wider outline stays
  // visible on both sides of it.
  if (FUseOutline && (FOutlineWidth > 0 || !FUseStipple))
    PaintOutline(target, polygon, FOutlineWidth * scale, FIsClosed, ToColor32(FOutlineColor));
  // The step through the pattern shrinks as the scale grows, so the dashes keep their length in
  // millimetres. At a scale of 4 and a StippleSize of 2 it is 8 / 8 = 1.
  if (FUseStipple)
    DrawStippled(target, polygon, FIsClosed, {.Pattern = StipplePattern, .Step = 8 / (scale * FStippleSize)});
}

void TdtpPolygonShape::Clear() {
  ClearPolygon();
  TdtpEffectShape::Clear();
}

void TdtpPolygonShape::SaveToXml(TXmlNode node) {
  TdtpEffectShape::SaveToXml(node);
  WriteFloat(node, "OutlineWidth", FOutlineWidth);
  WriteInteger(node, "FillAlpha", FFillAlpha);
  WriteColor(node, "FillColor", FFillColor);
  WriteColor(node, "OutlineColor", FOutlineColor);
  WriteBool(node, "UseFill", FUseFill);
  WriteBool(node, "UseOutline", FUseOutline);
  WriteBool(node, "UseStipple", FUseStipple);
  WriteFloat(node, "StippleSize", FStippleSize);
  WriteBool(node, "IsClosed", FIsClosed);
  WriteBool(node, "StorePoints", FStorePoints);
  // Generated points are not written, since they can be made again from the size.
  if (!FStorePoints) return;
  TXmlNode polygon = node.Append("Polygon");
  for (const TContour& contour : FPts) {
    TXmlNode line = polygon.Append("Line");
    for (const QPointF point : contour) {
      const TXmlNode place = line.Append("Point");
      WriteFloat(place, "X", point.x());
      WriteFloat(place, "Y", point.y());
    }
  }
}

void TdtpPolygonShape::LoadFromXml(TXmlNode node) {
  TdtpEffectShape::LoadFromXml(node);
  // The fields are set without the setters, so loading leaves no undo steps. The limits that
  // setters apply have to be repeated here, as for the alpha.
  FOutlineWidth = ReadLength(node, "OutlineWidth");
  FFillAlpha = std::clamp(ReadInteger(node, "FillAlpha"), 0, 255);
  FFillColor = ReadColor(node, "FillColor");
  FOutlineColor = ReadColor(node, "OutlineColor");
  FUseFill = ReadBool(node, "UseFill");
  FUseOutline = ReadBool(node, "UseOutline");
  FUseStipple = ReadBool(node, "UseStipple");
  FStippleSize = ReadFloat(node, "StippleSize", 2);
  FIsClosed = ReadBool(node, "IsClosed", true);
  FStorePoints = ReadBool(node, "StorePoints");
  // StorePoints has to be read before this. If it is set but there is no Polygon node, FPts stay
  // as they were.
  if (const TXmlNode polygon = node.Find("Polygon"); FStorePoints && polygon) {
    FPts.clear();
    for (const TXmlNode line : polygon) {
      if (!line.HasName("Line")) continue;
      TContour& contour = FPts.emplace_back();
      for (const TXmlNode point : line)
        if (point.HasName("Point")) contour.emplace_back(ReadLength(point, "X"), ReadLength(point, "Y"));
    }
    // A Polygon without lines still leaves one empty contour, the same state as after
    // ClearPolygon.
    if (FPts.empty()) ClearPolygon();
  }
  // SetOutlineWidth was bypassed, so the curb has to be brought in line with the loaded width.
  SetCurbSize(CurbFor(FOutlineWidth));
}
