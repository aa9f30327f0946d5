/*
 * Recolours the visible pixels of an image and leaves their alpha alone. Brightness and contrast
 * are worked out beforehand into tables, which PaintEffect only looks up, whereas the hue and
 * sepia effects compute each pixel in Transform. Setters ignore an unchanged value and otherwise
 * report through Changed; loading writes the fields without doing so.
 */
#include "document/effects/dtpColorEffects.h"

#include "document/effects/dtpPixels.h"
#include "document/storage/dtpDefaults.h"
#include "platform/graphics/Hsl.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <numeric>

TdtpColorLUTEffect::TdtpColorLUTEffect() {
  // Each value maps to itself, so the effect changes no colour until a derived class fills the
  // tables.
  std::iota(FRLut.begin(), FRLut.end(), uchar(0));
  FGLut = FBLut = FRLut;
}

void TdtpColorLUTEffect::PaintEffect(TBitmap32& image, const TDeviceContext&) {
  const auto in = [](const TLut8& table, int value) { return table[static_cast<size_t>(value)]; };
  ChangeVisiblePixels(image, [&](TColor32 pixel) {
    return TColor32::FromArgb(pixel.Alpha(), in(FRLut, pixel.Red()), in(FGLut, pixel.Green()),
                              in(FBLut, pixel.Blue()));
  });
}

void TdtpBrightContrEffect::SetBrightness(float value) {
  if (FBrightness == value) return;
  FBrightness = value;
  Changed();
}

void TdtpBrightContrEffect::SetContrast(float value) {
  if (FContrast == value) return;
  FContrast = value;
  Changed();
}

void TdtpBrightContrEffect::Update() {
  for (int i = 0; i < 256; ++i) {
    // Contrast turns around 127, which it leaves in place. With a contrast of 2 and a brightness
    // of 10, 150 becomes 23 * 2 + 127 + 10 = 183. 227 would become 337 and is cut to 255, since a
    // uchar could not hold it.
    const double value = (i - 127) * static_cast<double>(FContrast) + 127 + FBrightness;
    FRLut[static_cast<size_t>(i)] = static_cast<uchar>(Round(std::clamp(value, 0.0, 255.0)));
  }
  // PaintEffect reads nothing but the tables, so a new brightness or contrast shows only once they
  // have been rebuilt here.
  FGLut = FBLut = FRLut;
}

void TdtpBrightContrEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  FBrightness = ReadFloat(node, "Brightness");
  FContrast = ReadFloat(node, "Contrast");
}

void TdtpBrightContrEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  WriteFloat(node, "Brightness", FBrightness);
  WriteFloat(node, "Contrast", FContrast);
}

void TdtpColorFunctionEffect::PaintEffect(TBitmap32& image, const TDeviceContext&) {
  ChangeVisiblePixels(image, [this](TColor32 pixel) { return Transform(pixel); });
}

void TdtpHSLAdjustEffect::SetHue(float value) {
  if (FHue == value) return;
  FHue = value;
  Changed();
}

void TdtpHSLAdjustEffect::SetSaturation(float value) {
  if (FSaturation == value) return;
  FSaturation = value;
  Changed();
}

void TdtpHSLAdjustEffect::SetLightness(float value) {
  if (FLightness == value) return;
  FLightness = value;
  Changed();
}

TColor32 TdtpHSLAdjustEffect::Transform(TColor32 pixel) const {
  THsl hsl = ToHsl(pixel);
  hsl.Hue += FHue;
  // Hue is a circle, so it wraps: 1.2 becomes 0.2 and -0.1 becomes 0.9. Saturation and lightness
  // have ends and are clamped instead.
  if (hsl.Hue < 0 || hsl.Hue > 1) hsl.Hue -= std::floor(hsl.Hue);
  hsl.Saturation = std::clamp(hsl.Saturation + FSaturation, 0.0F, 1.0F);
  hsl.Lightness = std::clamp(hsl.Lightness + FLightness, 0.0F, 1.0F);
  return FromHsl(hsl, pixel.Alpha());
}

void TdtpHSLAdjustEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  FHue = ReadFloat(node, "Hue");
  FSaturation = ReadFloat(node, "Saturation");
  FLightness = ReadFloat(node, "Lightness");
}

void TdtpHSLAdjustEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  WriteFloat(node, "Hue", FHue);
  WriteFloat(node, "Saturation", FSaturation);
  WriteFloat(node, "Lightness", FLightness);
}

void TdtpSepiaEffect::SetDepth(int value) {
  if (FDepth == value) return;
  FDepth = value;
  Changed();
}

TColor32 TdtpSepiaEffect::Transform(TColor32 pixel) const {
  // The weights add up to 256, so the shift by 8 divides by their sum and white stays at 255.
  const int grey = (pixel.Red() * 61 + pixel.Green() * 174 + pixel.Blue() * 21) >> 8;
  // The field keeps whatever was set or loaded. Limiting it here keeps twice the depth from
  // overflowing, and 255 is already enough to push any grey to the end of the range.
  const int depth = std::clamp(FDepth, -255, 255);
  // Red moves twice as far as green, and blue stays. A grey of 100 at depth 35 gives 170, 135 and
  // 100; a negative depth lowers red and green instead.
  return TColor32::FromArgb(pixel.Alpha(), std::clamp(grey + 2 * depth, 0, 255),
                            std::clamp(grey + depth, 0, 255), grey);
}

void TdtpSepiaEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  FDepth = ReadInteger(node, "Depth");
}

void TdtpSepiaEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  WriteInteger(node, "Depth", FDepth);
}
