#pragma once

#include "platform/images/ImageInfo.h"

/// What tells the picture of one file from that of another, in a few letters. It stays the same when the file
/// is copied, renamed or dated anew, or gets a rating; two photos of one name, size and minute differ in it.
/// `info` is that of the file. Raises EFileError.
QByteArray PictureMark(const QString& file, const TImageFileInfo& info);

/// A copy that was encoded anew shares no byte with its photo, so it bears the photo's mark behind its own
/// picture, where readers of pictures do not look.
QByteArray WithMarkOfSource(QByteArray copy, const QByteArray& mark);
/// Empty when the file bears none. Raises EFileError.
QByteArray ReadMarkOfSource(const QString& copy);
