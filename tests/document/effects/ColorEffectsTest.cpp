/*
 * Paints single pixels through the colour effects and compares the exact result. With builds an
 * effect and lets a small function set it up; Painted runs it over a bitmap of one pixel. The
 * table pairs such effects with a colour before and after, and the last test checks the display
 * names.
 */
#include "document/effects/dtpColorEffects.h"

#include <gtest/gtest.h>

namespace {

template <class T>
std::unique_ptr<TdtpEffect> With(void (*prepare)(T&)) {
  auto effect = std::make_unique<T>();
  prepare(*effect);
  return effect;
}

quint32 Painted(TdtpEffect& effect, quint32 color) {
  TBitmap32 pixel(1, 1, {color});
  effect.PaintEffect(pixel, {});
  return pixel.Pixel(0, 0).Value;
}

TEST(ColorEffects, ChangeColoursAndLeaveTheirAlpha) {
  using TBright = TdtpBrightContrEffect;
  using THsl = TdtpHSLAdjustEffect;
  using TSepia = TdtpSepiaEffect;
  // Contrast works around 127 and halves round to even: at 0.5, 132 becomes 127 + 2.5 = 129.5 and
  // so 130, or 0x82. Brightness is added and limited: 220 + 50 ends at 255. Sepia adds its depth
  // twice to red and once to green: with -40, a grey of 50 becomes 0, 10, 50.
  const struct {
    const char* Name;
    std::unique_ptr<TdtpEffect> Effect;
    quint32 Before, After;
  } cases[] = {
      {"a new one changes nothing", With<TBright>([](auto&) {}), 0x80123456, 0x80123456},
      {"brighter", With<TBright>([](auto& e) { e.SetBrightness(50); }), 0xFF0064DC, 0xFF3296FF},
      {"no contrast", With<TBright>([](auto& e) { e.SetContrast(0), e.SetBrightness(3); }), 0xFF00FF80,
       0xFF828282},
      {"halves to the even step", With<TBright>([](auto& e) { e.SetContrast(0.5F); }), 0xFF808284,
       0xFF808082},
      {"half round the colours", With<THsl>([](auto& e) { e.SetHue(0.5F); }), 0xFFFF0000, 0xFF00FFFF},
      {"grey", With<THsl>([](auto& e) { e.SetSaturation(-1); }), 0x40FF0000, 0x40808080},
      {"black", With<THsl>([](auto& e) { e.SetLightness(-1); }), 0xFF12AB34, 0xFF000000},
      {"sepia keeps white", With<TSepia>([](auto&) {}), 0xFFFFFFFF, 0xFFFFFFFF},
      {"sepia warms black", With<TSepia>([](auto&) {}), 0xFF000000, 0xFF462300},
      {"sepia the other way", With<TSepia>([](auto& e) { e.SetDepth(-40); }), 0xFF323232, 0xFF000A32},
      {"what cannot be seen keeps its colour", With<TSepia>([](auto&) {}), 0x00123456, 0x00123456},
  };
  for (const auto& [name, effect, before, after] : cases)
    EXPECT_EQ(after, Painted(*effect, before)) << name << std::hex << " " << Painted(*effect, before);
}

TEST(ColorEffects, HaveNamesForPeople) {
  EXPECT_EQ("Brightness/Contrast", TdtpBrightContrEffect().EffectName());
  EXPECT_EQ("HSL Adjustment", TdtpHSLAdjustEffect().EffectName());
  EXPECT_EQ("Sepia", TdtpSepiaEffect().EffectName());
}

}  // namespace
