#pragma once

#include "platform/graphics/Bitmap32.h"

/// A box blur of plain numbers in one pass that costs the same for any width. Output i is the sum of the
/// inputs from i + ahead - width + 1 to i + ahead, divided by the width; beyond the ends all is 0. A bitmap's
/// rows may stand one behind the other. Numbers stay below 65,536 and the width below 32,768, or sums
/// overflow.
void RunningAverage(std::span<const quint32> source, std::span<quint32> target, int width, int ahead);
/// Averages the columns of a bitmap, one behind the other.
void RunningAverageDown(const TBitmap32& source, TBitmap32& target, int width, int ahead);
