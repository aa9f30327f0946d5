#pragma once

#include "document/drawn/dtpEffect.h"

/// A frame around the shape, with a mat between both. Lengths are millimetres.
class TdtpFrameEffect : public TdtpEffect {
 public:
  QString ClassName() const override { return "TdtpFrameEffect"; }

  int FillAlpha() const { return FFillAlpha; }  ///< of the mat; 0 leaves it out
  void SetFillAlpha(int value);
  TColor FillColor() const { return FFillColor; }
  void SetFillColor(TColor value);
  float FrameWidth() const { return FFrameWidth; }  ///< 0 is a line of one pixel
  void SetFrameWidth(float value);
  float FrameRadius() const { return FFrameRadius; }  ///< 0 are square corners
  void SetFrameRadius(float value);
  float FrameSpacing() const { return FFrameSpacing; }
  void SetFrameSpacing(float value);
  TColor FrameColor() const { return FFrameColor; }
  void SetFrameColor(TColor value);

  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;
  void ValidateCurbSizes(TFloatRect& curbs) const override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 private:
  template <class T>
  void Change(T& field, T value);

  int FFillAlpha = 255;
  TColor FFillColor{0xFFFFFF}, FFrameColor;
  float FFrameWidth = 1, FFrameRadius = 0, FFrameSpacing = 2;
};
