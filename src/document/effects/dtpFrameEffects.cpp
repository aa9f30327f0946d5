/*
 * Draws a filled and outlined rectangle around the parent shape, with round corners if a radius is
 * set. The frame is built in the parent's millimetres, taken to pixels by the parent's transform,
 * painted on a bitmap of its own and merged with the image. ValidateCurbSizes asks for the margin
 * that the frame needs outside the shape, so it has to follow any change to the frame's geometry.
 */
#include "document/effects/dtpFrameEffects.h"

#include "document/drawn/dtpEffectShape.h"
#include "document/drawn/dtpOutlines.h"
#include "document/graphics/dtpUtil.h"
#include "document/storage/dtpDefaults.h"

#include <algorithm>

// The body is visible in this file only, so setters that use it belong here.
template <class T>
void TdtpFrameEffect::Change(T& field, T value) {
  if (field == value) return;
  // Has to come before the assignment, while width and spacing still describe the frame that was
  // painted last.
  Invalidate();
  field = value;
  Changed();
}

void TdtpFrameEffect::SetFillAlpha(int value) { Change(FFillAlpha, std::clamp(value, 0, 255)); }
void TdtpFrameEffect::SetFillColor(TColor value) { Change(FFillColor, value); }
void TdtpFrameEffect::SetFrameWidth(float value) { Change(FFrameWidth, value); }
void TdtpFrameEffect::SetFrameRadius(float value) { Change(FFrameRadius, value); }
void TdtpFrameEffect::SetFrameSpacing(float value) { Change(FFrameSpacing, value); }
void TdtpFrameEffect::SetFrameColor(TColor value) { Change(FFrameColor, value); }

void TdtpFrameEffect::ValidateCurbSizes(TFloatRect& curbs) const {
  // A width of 1 and a spacing of 2 ask for 3.5 millimetres on each side. A strongly negative
  // spacing puts the frame inside the shape and asks for nothing. Larger curbs are kept.
  const float reach = std::max(0.0F, FFrameWidth + FFrameSpacing + 0.5F);
  curbs = {std::max(curbs.Left, reach), std::max(curbs.Top, reach), std::max(curbs.Right, reach),
           std::max(curbs.Bottom, reach)};
}

void TdtpFrameEffect::PaintEffect(TBitmap32& image, const TDeviceContext&) {
  // Size, transform and scale all come from the parent; without one the image stays as it is.
  if (!Parent()) return;
  const double width = Parent()->DocWidth(), height = Parent()->DocHeight(), spacing = FFrameSpacing;
  const TdtpTransform& transform = Parent()->Transform();
  const double scale = Parent()->GetScale();
  // QRectF takes a width and a height, hence twice the spacing: 40 by 30 with a spacing of 2
  // starts at (-2, -2) and measures 44 by 34.
  const QRectF rect(-spacing, -spacing, width + 2 * spacing, height + 2 * spacing);
  TPolygon outline;
  // The limit is half the shorter side of the shape, not of the spaced rectangle.
  if (const double radius = std::min<double>(FFrameRadius, std::min(width, height) / 2); radius > 0)
    PolyDrawRoundedRect(outline, rect, radius, radius, scale);
  else
    PolyDrawRect(outline, rect);
  outline = Transformed(outline, transform);

  TBitmap32 frame(image.Width(), image.Height());
  // The fill goes first, so that the inner half of the line lies over it.
  FillPolygon(frame, outline, TFillRule::EvenOdd, ToColor32(FFillColor, FFillAlpha));
  // The outline is in pixels by now, so the width is scaled to match; a width of 0 gives a
  // hairline.
  PaintOutline(frame, outline, FFrameWidth * scale, true, ToColor32(FFrameColor));
  MergeLayers(image, frame, 255);
}

void TdtpFrameEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  // Loading bypasses SetFillAlpha, so its limits are applied again.
  FFillAlpha = std::clamp(ReadInteger(node, "FillAlpha"), 0, 255);
  FFillColor = ReadColor(node, "FillColor");
  FFrameWidth = ReadLength(node, "FrameWidth");
  FFrameSpacing = ReadLength(node, "FrameSpacing");
  FFrameRadius = ReadLength(node, "FrameRadius");
  FFrameColor = ReadColor(node, "FrameColor");
}

void TdtpFrameEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  WriteInteger(node, "FillAlpha", FFillAlpha);
  WriteColor(node, "FillColor", FFillColor);
  WriteFloat(node, "FrameWidth", FFrameWidth);
  WriteFloat(node, "FrameSpacing", FFrameSpacing);
  WriteFloat(node, "FrameRadius", FFrameRadius);
  WriteColor(node, "FrameColor", FFrameColor);
}
