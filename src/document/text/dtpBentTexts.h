#pragma once

#include "document/text/dtpTransFormText.h"

/// A text on the arc of a circle, bulging upwards for positive angles.
class TdtpCurvedText : public TdtpTransFormText {
 public:
  TdtpCurvedText();
  QString ClassName() const override { return "TdtpCurvedText"; }

  /// Half of the arc that the text covers, in degrees.
  float CurveAngle() const { return FCurveAngle; }
  void SetCurveAngle(float value);

  void SetPropertyByName(const QString& name, const QString& value) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void PerformTransformationEffect(double width, double height) override;

 private:
  void TurnGlyphs(double radius, double width, double height);

  float FCurveAngle = 0;
};

/// A sine wave, in millimetres; without length or amplitude it bends nothing.
struct TWaveTransform {
  float WaveLength = 0, WaveShift = 0, Amplitude = 0;
  bool operator==(const TWaveTransform&) const = default;
  double At(double place) const;
};

/// A text on waves that run along it (X) and across it (Y).
class TdtpWavyText : public TdtpTransFormText {
 public:
  TdtpWavyText();
  QString ClassName() const override { return "TdtpWavyText"; }

  const TWaveTransform& WaveX() const { return FWaveX; }
  void SetWaveX(const TWaveTransform& value) { SetWave(FWaveX, value); }
  const TWaveTransform& WaveY() const { return FWaveY; }
  void SetWaveY(const TWaveTransform& value) { SetWave(FWaveY, value); }

  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void PerformTransformationEffect(double width, double height) override;

 private:
  void SetWave(TWaveTransform& wave, const TWaveTransform& value);

  TWaveTransform FWaveX, FWaveY;
};
