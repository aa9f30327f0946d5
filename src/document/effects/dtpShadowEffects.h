#pragma once

#include "document/drawn/dtpEffect.h"

/// A soft shadow of the shape's outline, behind it. Lengths are millimetres.
class TdtpShadowEffect : public TdtpEffect {
 public:
  QString ClassName() const override { return "TdtpShadowEffect"; }

  float DeltaX() const { return FDeltaX; }  ///< to the right
  void SetDeltaX(float value);
  float DeltaY() const { return FDeltaY; }  ///< downwards
  void SetDeltaY(float value);
  float Intensity() const { return FIntensity; }  ///< 0 is no shadow, 1 a full one
  void SetIntensity(float value);
  float Blur() const { return FBlur; }
  void SetBlur(float value);
  TColor Color() const { return FColor; }
  void SetColor(TColor value);

  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;
  void ValidateCurbSizes(TFloatRect& curbs) const override;
  void SetPropertyByName(const QString& name, const QString& value) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 private:
  void Change(float& field, float value, const char* name);

  float FDeltaX = 2, FDeltaY = 1, FIntensity = 0.7F, FBlur = 1.5F;
  TColor FColor;
};
