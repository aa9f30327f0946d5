#pragma once

#include "platform/images/ImageInfo.h"

/// Fills in what an EXIF block tells. For the files of this room; everyone else calls ReadImageInfo.
void ReadExif(const QByteArray& block, TImageFileInfo& info);
