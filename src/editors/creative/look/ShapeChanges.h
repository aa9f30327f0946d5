#pragma once

#include "document/drawn/dtpEffectShape.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/lookdialogs/ScopeDialogs.h"

// The two ways in which this room walks over shapes. Each makes one step of the undo log, and shows the
// result.

using TShapeChange = std::function<void(TdtpShape&)>;

/// The selected shapes; groups are not entered.
void ChangeSelectedShapes(TEditorContext& context, const TShapeChange& change);
/// The shapes of the scope that can be selected, and all that lies in such groups.
void ChangeShapesInScope(TEditorContext& context, TShapeScope scope, const TShapeChange& change);

/// The shape's first effect of that class, switched on; it gets one where it has none.
template <class TEffect>
TEffect& EnabledEffect(TdtpEffectShape& shape) {
  TEffect* effect = shape.EffectByClass<TEffect>();
  if (!effect) return shape.EffectAddClass<TEffect>();
  effect->SetEnabled(true);
  return *effect;
}

/// A photo is corrected either by hand or by the shop. True when that has switched the shop's correction off.
bool GiveUpEnhancement(TdtpShape& shape);
