#pragma once

#include "platform/graphics/Bitmap32.h"

/// Draws a bitmap onto another, pixel for pixel, its left top corner at the given place. What falls outside
/// is left out. Blend and Merge heed the source's master alpha, Opaque copies its pixels as they are.
void DrawBitmap(TBitmap32& target, QPoint place, const TBitmap32& source, TDrawMode mode);
/// Draws a part of the source.
void DrawBitmap(TBitmap32& target, QPoint place, const TBitmap32& source, const QRect& part, TDrawMode mode);

/// Fills a rectangle, without its right and bottom edge.
void FillRectangle(TBitmap32& target, const QRect& rectangle, TColor32 color,
                   TDrawMode mode = TDrawMode::Opaque);

/// One row onto another; the ground of Blend counts as opaque and keeps its alpha.
void BlendLine(const quint32* source, quint32* ground, int count, int masterAlpha = 255);
void MergeLine(const quint32* source, quint32* ground, int count, int masterAlpha = 255);
TColor32 MergeColor(TColor32 color, TColor32 ground, int masterAlpha = 255);
