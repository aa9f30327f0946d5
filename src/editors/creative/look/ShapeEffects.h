#pragma once

#include "document/photos/dtpCropBitmap.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/lookdialogs/EffectDialogs.h"

// What the dialogs for frames, shadows and colours do to the pages, each as one step.

/// In millimetres; 0 switches the frames off that there are.
void SetFrame(TEditorContext& context, TShapeScope scope, TColor color, int width);
void SetShadow(TEditorContext& context, TShapeScope scope, bool enabled, TColor color);
/// Tells the customer when photos are no longer enhanced because of it.
void SetSepiaEffect(TEditorContext& context, TShapeScope scope, TColorEffect kind);

void RemoveColorEffectsFromShape(TdtpEffectShape& shape);
/// What frames and shadows are for: photo boxes but for backgrounds. Null for other shapes.
TdtpCropBitmap* AsFramedPhoto(TdtpShape& shape);
