#pragma once

#include "document/effects/dtpGradientEffects.h"
#include "document/storage/dtpBitmapResource.h"

/// Covers the shape with a picture: repeated in its printed size, or stretched over the shape.
class TdtpTextureEffect : public TdtpReplacementEffect {
 public:
  TdtpTextureEffect();
  QString ClassName() const override { return "TdtpTextureEffect"; }

  TdtpBitmapResource& Texture() { return FTexture; }
  float OffsetX() const { return FOffsetX; }  ///< millimetres; for repeated pictures
  void SetOffsetX(float value);
  float OffsetY() const { return FOffsetY; }
  void SetOffsetY(float value);
  float RenderDpm() const { return FRenderDpm; }  ///< pixels of the picture in a printed millimetre
  void SetRenderDpm(float value);
  bool Tiled() const { return FTiled; }
  void SetTiled(bool value);

  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;
  void AddArchiveResourceNames(QStringList& names) const override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void PlacesChanged() override;

 private:
  template <class T>
  void Change(T& field, T value);

  TdtpBitmapResource FTexture;
  float FOffsetX = 0, FOffsetY = 0, FRenderDpm = 5.9055118F;
  bool FTiled = true;
};
