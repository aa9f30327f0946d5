/*
 * Paints a shifted, softened and coloured copy of a picture's opacity behind it, and keeps the
 * settings for this. The setters hand the old value to the undo list as text, under the names that
 * SetPropertyByName understands, so names and number formats have to agree on both sides.
 */
#include "document/effects/dtpShadowEffects.h"

#include "document/graphics/dtpUtil.h"
#include "document/shapes/dtpValues.h"
#include "document/storage/dtpDefaults.h"
#include "platform/text/Numbers.h"

#include <algorithm>

void TdtpShadowEffect::Change(float& field, float value, const char* name) {
  if (field == value) return;
  // This runs while the field still holds the old value, because the margins in ValidateCurbSizes
  // depend on it; Changed follows with the new one.
  Invalidate();
  AddCmdToUndo(name, FloatAsString(field));
  field = value;
  Changed();
}

void TdtpShadowEffect::SetDeltaX(float value) { Change(FDeltaX, value, "DeltaX"); }
void TdtpShadowEffect::SetDeltaY(float value) { Change(FDeltaY, value, "DeltaY"); }
void TdtpShadowEffect::SetBlur(float value) { Change(FBlur, value, "Blur"); }
void TdtpShadowEffect::SetIntensity(float value) { Change(FIntensity, value, "Intensity"); }

void TdtpShadowEffect::SetColor(TColor value) {
  if (FColor == value) return;
  // The colour goes out as a signed int because SetPropertyByName reads it with toInt, which fails
  // on values above the signed range.
  AddCmdToUndo("Color", QString::number(static_cast<int>(FColor.Value)));
  FColor = value;
  Changed();
}

void TdtpShadowEffect::SetPropertyByName(const QString& name, const QString& value) {
  const auto number = [&] { return static_cast<float>(FloatFrom(value)); };
  if (name == "DeltaX")
    SetDeltaX(number());
  else if (name == "DeltaY")
    SetDeltaY(number());
  else if (name == "Intensity")
    SetIntensity(number());
  else if (name == "Blur")
    SetBlur(number());
  else if (name == "Color")
    SetColor({static_cast<quint32>(value.toInt())});
  else
    TdtpEffect::SetPropertyByName(name, value);
}

void TdtpShadowEffect::ValidateCurbSizes(TFloatRect& curbs) const {
  // With a blur of 1.5 the reach is 2.25; a DeltaX of 2 then adds 0.25 on the left and 4.25 on the
  // right. A shift beyond the reach adds nothing on the far side, rather than a negative margin.
  const float reach = 1.5F * FBlur;
  curbs.Left += std::max(0.0F, reach - FDeltaX);
  curbs.Right += std::max(0.0F, reach + FDeltaX);
  curbs.Top += std::max(0.0F, reach - FDeltaY);
  curbs.Bottom += std::max(0.0F, reach + FDeltaY);
}

void TdtpShadowEffect::PaintEffect(TBitmap32& image, const TDeviceContext& context) {
  const auto pixels = [&](float length) { return static_cast<int>(Round(length * context.ActualDpm)); };
  // Between AlphaShr16Intensity and AlphaShl16Color the copy holds intensities instead of colours,
  // so shifting and blurring must stay between these two calls.
  TBitmap32 shadow = image;
  // The blur adds up a row of these intensities in 32 bits.
  const double strongest = 32000 / (std::clamp<double>(FBlur * context.ActualDpm, 0, 30000) + 3);
  // The limit falls from about 10667 without blur to about 1.07 at 30000 pixels, so an intensity
  // up to 1 is never cut.
  AlphaShr16Intensity(shadow, std::min<double>(FIntensity, strongest));
  Roll(shadow, pixels(FDeltaX), pixels(FDeltaY));
  BlurRecursive(shadow, FBlur * context.ActualDpm);
  AlphaShl16Color(shadow, ToColor32(FColor));
  MergeLayers(image, shadow, 255);
}

void TdtpShadowEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  FDeltaX = ReadLength(node, "DeltaX");
  FDeltaY = ReadLength(node, "DeltaY");
  FIntensity = ReadFloat(node, "Intensity");
  FBlur = ReadLength(node, "Blur");
  FColor = ReadColor(node, "Color");
}

void TdtpShadowEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  WriteFloat(node, "DeltaX", FDeltaX);
  WriteFloat(node, "DeltaY", FDeltaY);
  WriteFloat(node, "Intensity", FIntensity);
  WriteFloat(node, "Blur", FBlur);
  WriteColor(node, "Color", FColor);
}
