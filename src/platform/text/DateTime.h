#pragma once

#include <QDateTime>
#include <QString>

#include <optional>

/// Days since 1899-12-30 with the time of day as fraction, in local time. 0 means no date.
using TDateTime = double;

TDateTime Now();
TDateTime ToDateTime(const QDateTime& value);
QDateTime FromDateTime(TDateTime value);

/// Formats with the placeholders yyyy, yy, mm, dd, hh, nn, ss and zzz in any letter case, whatever the
/// system's language; text in double quotes stays as it is.
QString FormatDateTime(const QString& pattern, TDateTime value);

/// "DD.MM.YYYY", optionally with " hh:nn" or " hh:nn:ss". Nothing for an impossible date.
std::optional<TDateTime> TextToDateTime(QStringView text);
