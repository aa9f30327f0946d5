#pragma once

#include <QtGlobal>

/// Raises std::bad_alloc for a picture that this computer cannot hold. A small file may hold one, and the
/// system hands out the memory all the same, only to end the program while it is being filled.
void CheckRoomFor(qint64 pixels, int bytesPerPixel);
