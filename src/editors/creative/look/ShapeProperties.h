#pragma once

#include "editors/creative/context/EditorContext.h"

// What the sheet "Bildkorrektur" does to the selected shapes, each as one step. Shapes that have no such
// property are passed over.

/// Opacity, brightness, contrast and saturation are the positions of their bars. Brightness and contrast tell
/// the customer when a photo is no longer enhanced because of them.
void SetOpacity(TEditorContext& context, int position);
void SetBrightness(TEditorContext& context, int position);
void SetContrast(TEditorContext& context, int position);
void SetSaturation(TEditorContext& context, int position);

/// Millimetres and degrees; what is not given stays as each shape has it. Positions are those of the edges as
/// they are seen, and shapes turn on the spot.
void SetDimensions(TEditorContext& context, std::optional<float> width, std::optional<float> height);
void SetPositions(TEditorContext& context, std::optional<float> left, std::optional<float> top);
void SetAngle(TEditorContext& context, std::optional<float> angle);

/// Photo boxes but for backgrounds, cliparts and text boxes: those whose size and place can be typed.
bool TakesMeasures(TdtpShape& shape);
