#pragma once

#include "platform/graphics/Bitmap32.h"

#include <span>

/// Reads a bitmap along a straight way, between its pixels, to 1/256 of them. Each result is the average of
/// the places at all offsets from its own; beyond the edge stands the outer colour. Colours count by their
/// alpha. Places are those of PixelBilinear.
void SampleLine(const TBitmap32& bitmap, QPointF start, QPointF step, std::span<const QPointF> offsets,
                std::span<quint32> result);
