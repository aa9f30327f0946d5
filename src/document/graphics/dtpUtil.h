#pragma once

#include "document/graphics/dtpGraphics.h"

#include <span>
#include <vector>

/// Whole-bitmap operations of the effects and masks. Turning, mirroring, drawing and stretching lie in
/// platform/graphics.

/// Between these two a bitmap holds plain numbers instead of colours, alpha × 256 × factor, which the blurs
/// work on without rounding to whole alphas.
void AlphaShr16Intensity(TBitmap32& bitmap, double factor);
/// Numbers below 256 stay as they are: too faint to be seen.
void AlphaShl16Color(TBitmap32& bitmap, TColor32 color);

/// Softens intensities; radii that round below 2 change nothing. The rows count as one long line, so what
/// must not run from one edge into the other needs a margin.
void BlurRecursive(TBitmap32& intensities, double radius);
/// Blurs with a single pass in each direction.
void Feather(TBitmap32& intensities, double radius);

/// Moves all pixels right and down as one long line; what becomes free is 0.
void Roll(TBitmap32& bitmap, int dx, int dy);

/// Lays the bitmap over another of the same size and keeps the result; nothing when the sizes differ.
void MergeLayers(TBitmap32& bitmap, const TBitmap32& under, int masterAlpha);

/// An empty bitmap counts as being of any colour.
bool IsBitmapSingleColor(const TBitmap32& bitmap, TColor32 color);

/// The squared distance, in pixels, from a point to the line between two others.
double LineDistanceSquared(QPoint point, QPoint a, QPoint b);

/// Shares a total evenly among cells of whole numbers: where each begins, and at the end the total.
std::vector<int> CreateDivision(int total, int count);
