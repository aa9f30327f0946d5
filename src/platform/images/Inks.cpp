/*
 * Converts four-ink pixels to opaque sRGB in place, through a Little CMS transform that is built
 * once per object. The constructor tries the picture's own profile, then the one from
 * PrintProfile, and throws if neither gives a transform, so ToColors never has to check for null.
 */
#include "platform/images/Inks.h"

#include "platform/images/Icc.h"

#include <lcms2.h>

#include <new>

namespace {
/// Null where the profile is damaged or for other inks.
cmsHTRANSFORM MakeTransform(const QByteArray& profile, TInkSense sense) {
  const cmsHPROFILE from =
      cmsOpenProfileFromMem(profile.constData(), static_cast<cmsUInt32Number>(profile.size()));
  if (!from) return nullptr;
  cmsHTRANSFORM transform = nullptr;
  if (cmsGetColorSpace(from) == cmsSigCmykData) {
    const cmsHPROFILE to = cmsCreate_sRGBProfile();
    transform = cmsCreateTransform(from, sense == TInkSense::Missing ? TYPE_CMYK_8_REV : TYPE_CMYK_8, to,
                                   TYPE_BGRA_8, INTENT_PERCEPTUAL, 0);
    cmsCloseProfile(to);
  }
  cmsCloseProfile(from);
  return transform;
}
}  // namespace

TInks::TInks(const QByteArray& profile, TInkSense sense) : FTransform(MakeTransform(profile, sense)) {
  if (!FTransform) FTransform = MakeTransform(PrintProfile(), sense);
  if (!FTransform) throw std::bad_alloc();
}

TInks::~TInks() { cmsDeleteTransform(FTransform); }

void TInks::ToColors(quint32* pixels, int count) const {
  cmsDoTransform(FTransform, pixels, pixels, static_cast<cmsUInt32Number>(count));
  // The transform skips the fourth byte, which would otherwise still hold black ink where alpha
  // belongs.
  for (int i = 0; i < count; ++i) pixels[i] |= 0xFF000000;
}
