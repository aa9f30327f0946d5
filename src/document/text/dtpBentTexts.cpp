/*
 * Bends the outlines that stand in FPoly, either round a circle or by sine waves. The constructors
 * set the flags that the base class works with, and PerformTransformationEffect then moves the
 * points in place. Setters leave early when nothing changes and otherwise call DoModification.
 * Loading and saving let the base class go first and then add the values of the bend.
 */
#include "document/text/dtpBentTexts.h"

#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpValues.h"
#include "document/storage/dtpDefaults.h"
#include "platform/text/Text.h"

#include <cmath>
#include <numbers>

TdtpCurvedText::TdtpCurvedText() {
  FTransformMethod = tmGlyphs;
  FScaleToTransform = FBreakupPolygon = true;
}

void TdtpCurvedText::SetCurveAngle(float value) {
  if (FCurveAngle == value) return;
  // The undo step takes the old angle, so it has to be added before the field is overwritten.
  AddCmdToUndo(TdtpCommandType::cmdSetProp, "CurveAngle", FCurveAngle);
  FCurveAngle = value;
  DoModification();
}

void TdtpCurvedText::SetPropertyByName(const QString& name, const QString& value) {
  TdtpTransFormText::SetPropertyByName(name, value);
  if (SameText(name, u"CurveAngle")) SetCurveAngle(static_cast<float>(FloatFrom(value)));
}

void TdtpCurvedText::PerformTransformationEffect(double width, double height) {
  // Without an angle or a width there is no radius to divide by, so the text stays straight.
  if (FCurveAngle == 0 || width * height == 0) return;
  // The width becomes an arc of twice the angle: a width of 100 at 90 degrees gives a radius of
  // about 31.8, half a circle. A negative angle makes the radius negative.
  const double radius = width * 180 / (2 * FCurveAngle * std::numbers::pi);
  if (FTransformMethod == tmGlyphs) return TurnGlyphs(radius, width, height);
  // Upwards the text stands on the arc, downwards it hangs below it.
  const double base = FCurveAngle > 0 ? height : 0;
  for (TContour& contour : FPoly)
    for (QPointF& point : contour) {
      // The new origin is the centre of the circle. In the example above the right edge lies 50
      // from the middle, so it turns by 50 / 31.8, a quarter circle. For negative angles reach is
      // negative, which puts the text below the centre; its absolute value in x keeps the text
      // from being mirrored.
      const double turn = (point.x() - width / 2) / std::abs(radius), reach = radius - (point.y() - base);
      point = {std::sin(turn) * std::abs(reach), -std::cos(turn) * reach};
    }
}

/// Each character keeps its form and is set upon the circle.
void TdtpCurvedText::TurnGlyphs(double radius, double width, double height) {
  for (const TdtpGlyphPlacement& glyph : FGlyphs) {
    const QPointF middle((glyph.Left + glyph.Right) / 2, height * (FCurveAngle > 0 ? 0.7 : 0.3));
    // With a negative radius both the turn and its sine change sign, so s * radius still places
    // later characters further right.
    const double turn = (middle.x() - width / 2) / radius, c = std::cos(turn), s = std::sin(turn);
    for (size_t i = 0; i < glyph.PolygonCount; ++i)
      for (QPointF& point : FPoly[glyph.PolygonIndex + i]) {
        // The offset from the glyph's middle is only rotated, while the middle itself lands on the
        // circle.
        const QPointF way = point - middle;
        point = {s * radius + c * way.x() - s * way.y(), -c * radius + s * way.x() + c * way.y()};
      }
  }
}

void TdtpCurvedText::LoadFromXml(TXmlNode node) {
  TdtpTransFormText::LoadFromXml(node);
  const TdtpNoRecording quiet(FDocument);
  SetCurveAngle(ReadFloat(node, "CurveAngle", FCurveAngle));
}

void TdtpCurvedText::SaveToXml(TXmlNode node) {
  TdtpTransFormText::SaveToXml(node);
  WriteFloat(node, "CurveAngle", FCurveAngle);
}

double TWaveTransform::At(double place) const {
  // Also keeps a wave that was never set from dividing by zero. With a length of 40, no shift and
  // an amplitude of 5, place 10 gives 5 and place 30 gives -5.
  if (WaveLength <= 0) return 0;
  return std::sin((place + WaveShift) * 2 * std::numbers::pi / WaveLength) * Amplitude;
}

TdtpWavyText::TdtpWavyText() { FScaleToTransform = FBreakupPolygon = true; }

void TdtpWavyText::SetWave(TWaveTransform& wave, const TWaveTransform& value) {
  if (wave == value) return;
  wave = value;
  DoModification();
}

void TdtpWavyText::PerformTransformationEffect(double, double) {
  // Both offsets are worked out from the old point before either is subtracted, so one wave does
  // not disturb the other.
  for (TContour& contour : FPoly)
    for (QPointF& point : contour) point -= QPointF(FWaveY.At(point.y()), FWaveX.At(point.x()));
}

void TdtpWavyText::LoadFromXml(TXmlNode node) {
  TdtpTransFormText::LoadFromXml(node);
  const auto read = [&](const char* name) {
    const TXmlNode wave = node.Find(name);
    return TWaveTransform{ReadFloat(wave, "WaveLength"), ReadFloat(wave, "WaveShift"),
                          ReadLength(wave, "Amplitude")};
  };
  SetWaveX(read("WaveX"));
  SetWaveY(read("WaveY"));
}

void TdtpWavyText::SaveToXml(TXmlNode node) {
  TdtpTransFormText::SaveToXml(node);
  for (const auto& [name, value] : {std::pair{"WaveX", FWaveX}, {"WaveY", FWaveY}}) {
    const TXmlNode wave = node.FindOrAppend(name);
    WriteFloat(wave, "WaveLength", value.WaveLength);
    WriteFloat(wave, "WaveShift", value.WaveShift);
    WriteFloat(wave, "Amplitude", value.Amplitude);
  }
}
