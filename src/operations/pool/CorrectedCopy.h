#pragma once

#include <QSize>
#include <QString>

#include <stop_token>

class TOutsideConverter;

/// Of the thumbnails in a project's folder.
constexpr int ThumbnailSide = 1024;

struct TCopyRules {
  bool Rotate = true;       ///< turn it upright, as the camera has noted
  bool EncodeAnew = false;  ///< also a JPEG that needs nothing
};

/// Writes the copy of a customer's photo that a project works with, and gives its size in pixels: a PNG that
/// states its resolution when the target's name says so, else a baseline JPEG in sRGB. A photo that needs
/// nothing is copied byte for byte, any other is decoded once and encoded once. The copy keeps camera data,
/// resolution and time of change; the photo itself is only read. For any thread.
///
/// Raises EFileError, EImageError, std::bad_alloc and EImportStopped; the caller removes the target then.
QSize MakeCorrectedCopy(const QString& photo, const QString& target, TCopyRules rules,
                        TOutsideConverter& converter, const std::stop_token& stop = {});

/// Whether the copy still is that of the photo, for another one may lie under that name by now. Reads the
/// heads and ends of both files; one that is away or cannot be read gives true. Never raises, for any thread.
bool IsCopyOf(const QString& copy, const QString& photo);

/// From "Temp" to its final name, which must be free. Raises EFileError.
void MoveCopy(const QString& tempFile, const QString& target);
