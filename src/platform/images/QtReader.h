#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>

/// Decodes what Qt's readers know; they go by the content. For the files of this room, which say how much
/// memory it takes.
TBitmap32 LoadByQt(const QByteArray& bytes, int bytesPerPixel);
