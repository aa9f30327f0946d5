#pragma once

#include "platform/images/ImageInfo.h"

class QIODevice;

/// Fills in what Qt's reader keeps to itself: profile, orientation, resolution and date of taking. What is
/// damaged counts as missing, and other kinds of files change nothing. For the files of this room.
void ReadTiffTags(QIODevice& source, TImageFileInfo& info);
