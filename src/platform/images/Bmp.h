#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>

/// Any Windows bitmap. Of 32-bit ones the fourth byte is alpha, unless it is 0 throughout. Raises
/// EImageError.
TBitmap32 LoadBmp(const QByteArray& bytes);

enum class TBmpDepth { Bits24 = 24, Bits32 = 32 };

/// Bottom-up; 24 bits drop the alpha.
QByteArray EncodeBmp(const TBitmap32& bitmap, TBmpDepth depth);
