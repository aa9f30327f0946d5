#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>

/// Decodes what Qt's readers know; they go by the content. For the files of this room.
TBitmap32 LoadByQt(const QByteArray& bytes);
