#pragma once

#include "platform/images/ImageInfo.h"

#include <QIODevice>

/// Reads a JPEG up to its first pixels. For the files of this room; everyone else calls ReadImageInfo.
TImageFileInfo ReadJpegHead(QIODevice& source);
