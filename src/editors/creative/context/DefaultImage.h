#pragma once

#include "platform/graphics/Bitmap32.h"

/// What an empty photo box shows, for those who paint such boxes themselves. Empty when the portal has no
/// such picture; a damaged one raises EUserException. Read at every call, so keep it.
TBitmap32 GetDefaultImage();
