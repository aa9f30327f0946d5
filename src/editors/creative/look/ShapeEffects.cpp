/*
 * Applies frames, shadows and the sepia or grey tone to the shapes of a scope. A setter writes its
 * log line, then hands ChangeShapesInScope a lambda that narrows the shape to a type that can
 * carry the effect and leaves others alone. Effects are switched on through EnabledEffect and off
 * through DisableEffect. RemoveColorEffectsFromShape works on a single shape and starts no walk
 * itself.
 */
#include "editors/creative/look/ShapeEffects.h"

#include "document/crop/EnhancementPanel.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpShadowEffects.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/ShapeChanges.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/EditorDialogs.h"

namespace {

constexpr int SepiaDepth = 25;

void LogEffect(const QString& method, TShapeScope scope, const QString& more) {
  TDefaultLogger::GetInstance()->Info("frmCreativeEditor." + method,
                                      "effSelect:" + QString::number(scope) + more);
}

template <class TEffect>
void DisableEffect(TdtpEffectShape& shape) {
  // The effect stays in the shape's list, so EnabledEffect finds the same one later. A shape
  // without it gets none.
  if (auto* effect = shape.EffectByClass<TEffect>()) effect->SetEnabled(false);
}

}  // namespace

TdtpCropBitmap* AsFramedPhoto(TdtpShape& shape) {
  return ShapeRoles::IsBackground(&shape) ? nullptr : ShapeRoles::AsPhotoBox(&shape);
}

void SetFrame(TEditorContext& context, TShapeScope scope, TColor color, int width) {
  LogEffect("SetFrame", scope, "|fraWidth:" + QString::number(width));
  ChangeShapesInScope(context, scope, [&](TdtpShape& shape) {
    TdtpCropBitmap* box = AsFramedPhoto(shape);
    if (!box) return;
    if (width <= 0) return DisableEffect<TdtpFrameEffect>(*box);
    // Must be asked before EnabledEffect, which adds a missing frame. Only a new frame gets
    // spacing 0; one that was there, even switched off, keeps its own.
    const bool isNew = !box->HasEffect<TdtpFrameEffect>();
    auto& frame = EnabledEffect<TdtpFrameEffect>(*box);
    if (isNew) frame.SetFrameSpacing(0);
    frame.SetFrameColor(color);
    frame.SetFrameWidth(static_cast<float>(width));
  });
}

void SetShadow(TEditorContext& context, TShapeScope scope, bool enabled, TColor color) {
  LogEffect("SetShadow", scope, enabled ? "|shdEnabled-1" : "|shdEnabled0");
  ChangeShapesInScope(context, scope, [&](TdtpShape& shape) {
    // Inside a group a photo box is taken without the background test that AsFramedPhoto makes.
    const bool isInGroup = ShapeRoles::IsGroup(shape.Parent());
    TdtpCropBitmap* box = isInGroup ? ShapeRoles::AsPhotoBox(&shape) : AsFramedPhoto(shape);
    if (!box) return;
    if (enabled)
      EnabledEffect<TdtpShadowEffect>(*box).SetColor(color);
    else
      DisableEffect<TdtpShadowEffect>(*box);
  });
}

void SetSepiaEffect(TEditorContext& context, TShapeScope scope, TColorEffect kind) {
  LogEffect("SetSepiaEffect", scope, "|effIdx:" + QString::number(kind));
  // No choice is logged but starts no walk.
  if (kind == ceNone) return;
  bool isEnhancementOff = false;
  ChangeShapesInScope(context, scope, [&](TdtpShape& shape) {
    TdtpBitmapShape* picture = ShapeRoles::AsBitmap(&shape);
    if (!picture) return;
    if (kind == ceOriginal) return DisableEffect<TdtpSepiaEffect>(*picture);
    // Grey is the same effect with depth 0, so going from sepia to grey changes the depth from 25
    // to 0 and adds nothing.
    EnabledEffect<TdtpSepiaEffect>(*picture).SetDepth(kind == ceSepia ? SepiaDepth : 0);
    if (GiveUpEnhancement(shape)) isEnhancementOff = true;
  });
  // Asked after the walk, so ten photos that lose their correction give one message.
  if (isEnhancementOff) CreativeEditorTools::ShowImageEnhancementMessage(*context.xmlProject);
}

void RemoveColorEffectsFromShape(TdtpEffectShape& shape) {
  // Counts down because a deletion moves later effects forward: going up with colour effects at 1
  // and 2, the second would slip to 1 and be missed.
  for (int index = shape.GetEffectCount() - 1; index >= 0; --index)
    if (IsColorEffect(shape.GetEffects(index))) shape.EffectDelete(index);
}
