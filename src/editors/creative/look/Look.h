#pragma once

#include "editors/creative/look/EffectCommands.h"
#include "editors/creative/look/EffectsSheet.h"
#include "editors/creative/look/ImageEnhancement.h"
#include "editors/creative/look/PhotoCommands.h"
#include "editors/creative/look/TextTools.h"

/// All that changes how the shapes of a page look. It adds to the tool boxes, so it is made after
/// TInteraction.
struct TLook {
  explicit TLook(TEditorContext& context) : Context(context) {}

  TEditorContext& Context;
  TTextTools Texts{Context};
  TImageEnhancement Enhancement{Context};
  TEffectsSheet Sheet{Context, Enhancement.Panel()};
  TPhotoCommands Photos{Context};
  TEffectCommands Effects{Context};
};
