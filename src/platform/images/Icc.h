#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QString>

/// The profile's own description ("sRGB IEC61966-2.1"); empty for damaged profiles.
QString IccDescription(const QByteArray& profile);

/// Converts the pixels in place from one RGB profile to another; alpha stays. False, with nothing changed,
/// when one of them is damaged or not for RGB.
bool ConvertColors(TBitmap32& bitmap, const QByteArray& from, const QByteArray& to);

/// The profile of ordinary screens and photos.
QByteArray SrgbProfile();
