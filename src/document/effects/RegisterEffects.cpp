/*
 * Ties class names, as strings, to the effect and mask classes of the program. For the colour
 * effects the string is the same that ClassName returns, so renaming one means renaming the other.
 */
#include "document/effects/RegisterEffects.h"

#include "document/drawn/dtpEffectClasses.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpShadowEffects.h"
#include "document/effects/dtpTextureEffects.h"

void RegisterEffects() {
  // Only classes for direct use are listed. TdtpColorLUTEffect and TdtpColorFunctionEffect, the
  // bases of the first three, are left out; the second is abstract and could not be created.
  RegisterEffectClass<TdtpBrightContrEffect>("TdtpBrightContrEffect");
  RegisterEffectClass<TdtpHSLAdjustEffect>("TdtpHSLAdjustEffect");
  RegisterEffectClass<TdtpSepiaEffect>("TdtpSepiaEffect");
  RegisterEffectClass<TdtpMaskEffect>("TdtpMaskEffect");
  RegisterEffectClass<TdtpShadowEffect>("TdtpShadowEffect");
  RegisterEffectClass<TdtpFrameEffect>("TdtpFrameEffect");
  RegisterEffectClass<TdtpGradientEffect>("TdtpGradientEffect");
  RegisterEffectClass<TdtpAlphaToColorEffect>("TdtpAlphaToColorEffect");
  RegisterEffectClass<TdtpTextureEffect>("TdtpTextureEffect");
  RegisterMaskClass<TdtpMask>("TdtpMask", false);
  RegisterMaskClass<TdtpFeatherMask>("TdtpFeatherMask");
  RegisterMaskClass<TdtpBitmapMask>("TdtpBitmapMask");
  RegisterMaskClass<TdtpPolygonMask>("TdtpPolygonMask");
}
