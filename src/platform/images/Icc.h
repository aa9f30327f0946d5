#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QString>

/// The profile's own description ("sRGB IEC61966-2.1"); empty for damaged profiles.
QString IccDescription(const QByteArray& profile);

/// Converts the pixels in place from one RGB profile to another; alpha stays. False, with nothing changed,
/// when one of them is damaged or not for RGB.
bool ConvertColors(TBitmap32& bitmap, const QByteArray& from, const QByteArray& to);

/// For pictures and folders without a profile of their own.
QByteArray SrgbProfile();   ///< of ordinary screens and photos
QByteArray GreyProfile();   ///< as bright as sRGB
QByteArray PrintProfile();  ///< of four inks on coated paper
