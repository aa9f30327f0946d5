#pragma once

#include "platform/graphics/Bitmap32.h"

/// A quarter turn counter-clockwise; width and height change places.
void TurnLeft(TBitmap32& bitmap);
/// A quarter turn clockwise.
void TurnRight(TBitmap32& bitmap);
void TurnAround(TBitmap32& bitmap);
/// Left becomes right.
void MirrorBitmap(TBitmap32& bitmap);
/// Top becomes bottom.
void FlipBitmap(TBitmap32& bitmap);
