#include "platform/images/Inks.h"

#include <lcms2.h>

#include <array>

TInks::TInks(const QByteArray& profile, TInkSense sense) : FSense(sense) {
  const cmsHPROFILE from =
      cmsOpenProfileFromMem(profile.constData(), static_cast<cmsUInt32Number>(profile.size()));
  if (!from) return;
  const cmsHPROFILE to = cmsCreate_sRGBProfile();
  if (cmsGetColorSpace(from) == cmsSigCmykData)
    FTransform = cmsCreateTransform(from, sense == TInkSense::Missing ? TYPE_CMYK_8_REV : TYPE_CMYK_8, to,
                                    TYPE_BGRA_8, INTENT_PERCEPTUAL, 0);
  cmsCloseProfile(to);
  cmsCloseProfile(from);
}

TInks::~TInks() {
  if (FTransform) cmsDeleteTransform(FTransform);
}

void TInks::ToColors(quint32* pixels, int count) const {
  if (FTransform) {
    cmsDoTransform(FTransform, pixels, pixels, static_cast<cmsUInt32Number>(count));
    for (int i = 0; i < count; ++i) pixels[i] |= 0xFF000000;
    return;
  }
  for (int i = 0; i < count; ++i) {
    std::array<unsigned char, 4> ink;
    std::memcpy(ink.data(), &pixels[i], ink.size());
    if (FSense == TInkSense::Present)
      for (unsigned char& value : ink) value = static_cast<unsigned char>(255 - value);
    const auto color = [&](int index) {
      return static_cast<quint32>((ink[static_cast<size_t>(index)] * ink[3] + 127) / 255);
    };
    pixels[i] = 0xFF000000 | color(0) << 16 | color(1) << 8 | color(2);
  }
}
