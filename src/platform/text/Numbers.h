#pragma once

#include <QString>

#include <optional>

/// Rounds to the nearest whole number, halves to the even neighbour (2.5 gives 2, 3.5 gives 4).
qint64 Round(double value);

/// Cuts toward zero.
qint64 Trunc(double value);

/// A whole number in decimal or as "$" and hex digits; blanks around it are allowed, anything else is not.
std::optional<qint64> TextToInteger(QStringView text);
std::optional<qint32> TextToInt32(QStringView text);
/// A number in UTF-8, as files hold it. Catalogues hold tens of thousands: no text is made of a plain
/// number.
std::optional<qint32> TextToInt32(const char* utf8);

/// A number with the point as separator.
std::optional<double> TextToFloat(QStringView text);

/// Any number (not 0 is true), or "true" and "false" in any letter case.
std::optional<bool> TextToBoolean(QStringView text);

/// As documents store it: the point as separator and at most six significant digits.
QString FloatToText(double value);

/// "true" or "false".
QString BooleanToText(bool value);

/// The user's decimal separator, as the settings of the portal give it; "," until then.
QChar UserDecimalSeparator();
void SetUserDecimalSeparator(QChar separator);
