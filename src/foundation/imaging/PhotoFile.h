#pragma once

#include "platform/images/ImageInfo.h"
#include "platform/images/Jpeg.h"

#include <QString>

constexpr int BestQuality = 100;

/// What a JPEG made of a photo takes over from it: resolution, camera data and, where it still fits, the
/// profile.
TJpegOptions KeptFrom(const TImageFileInfo& photo, int quality);

/// As PNG where the name says so, else as JPEG, whatever the extension. Written safely.
void SavePhoto(const TBitmap32& bitmap, const QString& file, const TJpegOptions& options);

/// Gives what was made of a photo its time of change, where the volume keeps such a thing.
void CopyFileTime(const QString& from, const QString& to);
