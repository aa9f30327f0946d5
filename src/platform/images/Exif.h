#pragma once

#include <QByteArray>

class QDateTime;

/// What stands before an EXIF block in a JPEG file.
constexpr QByteArrayView ExifMark("Exif\0\0", 6);

/// A block that says nothing but when the photo was taken.
QByteArray ExifWithDateOfTaking(const QDateTime& taken);

/// Changes to an EXIF block as TImageFileInfo::Exif holds it. Everything else stays byte for byte, for
/// cameras keep notes in it whose form only they know.

/// With a new thumbnail behind the block; without any where the block would outgrow its 64 kB.
QByteArray WithExifThumbnail(const QByteArray& exif, const QByteArray& jpeg);

/// For pictures whose pixels have been turned upright: 1. A block without an orientation stays as it is.
QByteArray WithExifOrientation(const QByteArray& exif, int orientation);
