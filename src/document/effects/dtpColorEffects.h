#pragma once

#include "document/drawn/dtpEffect.h"

#include <array>

/// One output value for each input value.
using TLut8 = std::array<uchar, 256>;

/// Recolours by tables, one for each channel. Transparent pixels keep their colour.
class TdtpColorLUTEffect : public TdtpEffect {
 public:
  TdtpColorLUTEffect();
  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;

 protected:
  TLut8 FRLut, FGLut, FBLut;
};

class TdtpBrightContrEffect : public TdtpColorLUTEffect {
 public:
  QString ClassName() const override { return "TdtpBrightContrEffect"; }
  QString EffectName() const override { return "Brightness/Contrast"; }

  float Brightness() const { return FBrightness; }  ///< steps that are added, -255 to 255
  void SetBrightness(float value);
  float Contrast() const { return FContrast; }  ///< a factor around the middle grey; 1 changes nothing
  void SetContrast(float value);

  void Update() override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 private:
  float FBrightness = 0, FContrast = 1;
};

/// Recolours pixel by pixel. Transparent pixels keep their colour.
class TdtpColorFunctionEffect : public TdtpEffect {
 public:
  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;

 protected:
  /// Several threads call it at once.
  virtual TColor32 Transform(TColor32 pixel) const = 0;
};

class TdtpHSLAdjustEffect : public TdtpColorFunctionEffect {
 public:
  QString ClassName() const override { return "TdtpHSLAdjustEffect"; }
  QString EffectName() const override { return "HSL Adjustment"; }

  // Each is added to the pixel's own, which goes from 0 to 1.
  float Hue() const { return FHue; }
  void SetHue(float value);
  float Saturation() const { return FSaturation; }
  void SetSaturation(float value);
  float Lightness() const { return FLightness; }
  void SetLightness(float value);

  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  TColor32 Transform(TColor32 pixel) const override;

 private:
  float FHue = 0, FSaturation = 0, FLightness = 0;
};

class TdtpSepiaEffect : public TdtpColorFunctionEffect {
 public:
  QString ClassName() const override { return "TdtpSepiaEffect"; }

  int Depth() const { return FDepth; }  ///< 0 is grey
  void SetDepth(int value);

  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  TColor32 Transform(TColor32 pixel) const override;

 private:
  int FDepth = 35;
};
