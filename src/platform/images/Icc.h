#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QString>

/// The profile's own description ("sRGB IEC61966-2.1"); empty for damaged profiles.
QString IccDescription(const QByteArray& profile);

/// Converts the pixels in place from their profile to one for RGB; alpha stays. Grey pixels may have one for
/// greys. False, with nothing changed, when a profile is damaged or for other colours.
bool ConvertColors(TBitmap32& bitmap, const QByteArray& from, const QByteArray& to);

/// For pictures and folders without a profile of their own.
QByteArray SrgbProfile();   ///< of ordinary screens and photos
QByteArray GreyProfile();   ///< as bright as sRGB
QByteArray PrintProfile();  ///< of four inks on coated paper
